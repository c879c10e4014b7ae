using System.Numerics;
using System.Runtime.InteropServices;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>For developers: outlines in the world, plain pictures, and notes of when something began.</summary>
public static partial class UGameStatices
{
    /// <param name="time">Seconds since the start.</param>
    public readonly record struct FDebuggingTime(string name, float time);

    public static readonly List<FDebuggingTime> debuggingTimes = [];

    public static void Debugging_StartTime(string name) => debuggingTimes.Add(new(name, (float)Clock.SinceStart));

    /// <summary>Ends the oldest one.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static void Debugging_EndTime()
    {
        if (debuggingTimes.Count > 0)
            debuggingTimes.RemoveAt(0);
    }

    public static void DebugDrawSector(
        Transform owner,
        float near,
        float far,
        float minHeight,
        float maxHeight,
        float centerAngle,
        float angle,
        Vector3 offset,
        float duration = 0
    ) =>
        DebugDrawSector(
            owner,
            owner.Position,
            owner.Forward,
            owner.Rotation,
            near,
            far,
            minHeight,
            maxHeight,
            centerAngle,
            angle,
            offset,
            duration
        );

    /// <summary>Outlines what lies between two distances and two heights, and within an angle to both sides. Sizes follow the owner's.</summary>
    /// <param name="centerAngle">Degrees from the forward direction to the sector's middle.</param>
    /// <param name="duration">Seconds; with 0 for one frame.</param>
    public static void DebugDrawSector(
        Transform owner,
        Vector3 position,
        Vector3 forward,
        Quaternion rotation,
        float near,
        float far,
        float minHeight,
        float maxHeight,
        float centerAngle,
        float angle,
        Vector3 offset,
        float duration = 0
    )
    {
        var origin = position + Vector3.Transform(offset * owner.LocalScale, rotation);
        var scale = owner.LocalScale.X;
        var faces = new List<Vector3[]>();
        for (var step = 0; step <= 2 * (int)angle; step++)
        {
            var outwards = Vector3.Transform(forward, Angles.Turn(0, centerAngle + angle - step, 0));
            faces.Add(UprightFace(origin, outwards * scale, near, far, minHeight * scale, maxHeight * scale));
        }
        DrawOutline(faces, duration);
    }

    /// <summary>As a sector, but with straight sides that are a width apart.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static void DebugDrawBox(
        Transform owner,
        Vector3 position,
        Vector3 forward,
        Quaternion rotation,
        float near,
        float far,
        float minHeight,
        float maxHeight,
        float centerAngle,
        float width,
        Vector3 offset,
        float duration = 0
    )
    {
        var origin = position + Vector3.Transform(offset * owner.LocalScale, rotation);
        var scale = owner.LocalScale.X;
        var outwards = Vector3.Transform(forward, Angles.Turn(0, centerAngle, 0)) * scale;
        var aside = Vector3.Cross(Vector3.UnitY, outwards) * width / 2;
        DrawOutline([Side(origin - aside), Side(origin + aside)], duration);

        Vector3[] Side(Vector3 from) => UprightFace(from, outwards, near, far, minHeight * scale, maxHeight * scale);
    }

    static Vector3[] UprightFace(Vector3 origin, Vector3 outwards, float near, float far, float low, float high) =>
        [
            origin + outwards * near + Vector3.UnitY * low,
            origin + outwards * far + Vector3.UnitY * low,
            origin + outwards * far + Vector3.UnitY * high,
            origin + outwards * near + Vector3.UnitY * high,
        ];

    /// <summary>Draws the first and the last face, and joins the corners of each face to those of the next.</summary>
    static void DrawOutline(List<Vector3[]> faces, float duration)
    {
        for (var i = 0; i < faces.Count; i++)
        {
            var face = faces[i];
            for (var corner = 0; corner < face.Length; corner++)
            {
                if (i == 0 || i == faces.Count - 1)
                    DebugLines.Draw(face[corner], face[(corner + 1) % face.Length], Color.Yellow, duration);
                if (i > 0)
                    DebugLines.Draw(faces[i - 1][corner], face[corner], Color.Yellow, duration);
            }
        }
    }

    /// <summary>Draws a circle on the ground plane.</summary>
    /// <returns>The point at this share of the way round.</returns>
    [Obsolete(Uncalled.SoFar)]
    public static Vector3 DrawGizmosCircleXZ(Vector3 position, float radius, int steps, float ratio = 0)
    {
        for (var i = 0; i < steps; i++)
            DebugLines.Draw(At((float)i / steps), At((i + 1f) / steps), Color.White);
        return At(ratio);

        Vector3 At(float share) => position + radius * new Vector3(MathF.Sin(MathF.Tau * share), 0, MathF.Cos(MathF.Tau * share));
    }

    /// <param name="headAngle">Degrees between the shaft and each line of the head.</param>
    [Obsolete(Uncalled.SoFar)]
    public static void DrawArrowGizmo(Vector3 position, Vector3 direction, Color color, float headLength, float headAngle)
    {
        var tip = position + direction;
        DebugLines.Draw(position, tip, color);
        foreach (var turn in (float[])[180 + headAngle, 180 - headAngle])
            DebugLines.Draw(
                tip,
                tip + headLength * Vector3.Transform(Vector3.UnitZ, Angles.Look(direction) * Angles.Turn(0, turn, 0)),
                color
            );
    }

    public static Picture MakeTex(int width, int height, Color color) => MakeTex(width, height, color, default, color);

    /// <summary>A rectangle of this size with a border around it.</summary>
    public static Picture MakeTex(
        int width,
        int height,
        Color color,
        (int Left, int Right, int Top, int Bottom) border,
        Color borderColor
    )
    {
        var wholeWidth = border.Left + width + border.Right;
        var wholeHeight = border.Top + height + border.Bottom;
        var pixels = new uint[wholeWidth * wholeHeight];
        pixels.AsSpan().Fill(borderColor.Packed);
        for (var row = border.Top; row < border.Top + height; row++)
            pixels.AsSpan(row * wholeWidth + border.Left, width).Fill(color.Packed);
        return new Picture(wholeWidth, wholeHeight, MemoryMarshal.AsBytes(pixels.AsSpan()).ToArray());
    }

    [Obsolete(Uncalled.SoFar)]
    public static void ChangeTexColor(Picture texture, Color color)
    {
        MemoryMarshal.Cast<byte, uint>(texture.Pixels.AsSpan()).Fill(color.Packed);
        texture.Touch();
    }
}
