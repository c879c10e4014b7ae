using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Directions, distances and curves. "2D" is the ground plane, without heights.</summary>
public static partial class UGameStatices
{
    /// <summary>Length 1; no direction between points that (almost) coincide.</summary>
    public static Vector3 GetDirection(Vector3 start, Vector3 end) => Vectors.Unit(end - start);

    public static Vector3 GetDirection2D(Vector3 start, Vector3 end) => Vectors.Unit((end - start).Flat());

    public static float GetDistance(Vector3 a, Vector3 b) => Vector3.Distance(a, b);

    public static float GetDistance2D(Vector3 a, Vector3 b) => (b - a).Flat().Length();

    /// <summary>From body to body; below 0 when they overlap.</summary>
    public static float GetDistanceActor2D(AActor a, AActor b, bool useHitRadius) =>
        GetDistance2D(a.ActorPosition, b.ActorPosition) - (useHitRadius ? a.HitRadius + b.HitRadius : a.NavRadius + b.NavRadius);

    /// <summary>Goes on beyond both ends.</summary>
    public static Vector3 OverLerp(Vector3 a, Vector3 b, float factor) => a + (b - a) * factor;

    public static float OverLerp(float a, float b, float factor) => a + (b - a) * factor;

    /// <summary>On the curve that leaves p0 along t0 and arrives at p1 along t1.</summary>
    public static Vector3 CubicInterp(Vector3 p0, Vector3 t0, Vector3 p1, Vector3 t1, float a)
    {
        float a2 = a * a,
            a3 = a2 * a;
        return (2 * a3 - 3 * a2 + 1) * p0 + (a3 - 2 * a2 + a) * t0 + (a3 - a2) * t1 + (3 * a2 - 2 * a3) * p1;
    }

    /// <summary>For a throw that rises and falls the more, the farther it goes.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static (Vector3 Start, Vector3 End) GetCurveTangent(Vector3 start, Vector3 end, float amplitude)
    {
        var up = new Vector3(0, GetDistance(start, end) * amplitude, 0);
        return (up, -up);
    }

    /// <summary>Where two lines from end to end cross, by their x and y; not for parallel ones.</summary>
    public static bool GetIntersectLocation2D(Vector3 a1, Vector3 a2, Vector3 b1, Vector3 b2, out Vector3 point)
    {
        point = Vector3.Zero;
        Vector3 a = a2 - a1,
            b = b2 - b1,
            between = a1 - b1;
        var slant = b.Y * a.X - b.X * a.Y;
        if (slant == 0)
            return false;
        float onA = (b.X * between.Y - b.Y * between.X) / slant,
            onB = (a.X * between.Y - a.Y * between.X) / slant;
        if (onA is < 0 or > 1 || onB is < 0 or > 1)
            return false;
        point = a1 + onA * a;
        return true;
    }
}
