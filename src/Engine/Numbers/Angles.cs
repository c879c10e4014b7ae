/*
 * Converts between angles in degrees and quaternions, and compares and steps rotations. Turn
 * builds a quaternion, and Of reads equivalent angles back out of one, passing them through Wrap.
 * Look builds three axes from a direction with Vectors.Unit, whose zero result marks a direction
 * or cross product too short to use. Towards measures with Between before it moves.
 */
using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Turns in degrees: about z, then x, then y.</summary>
public static class Angles
{
    public const float ToRadians = MathF.PI / 180,
        ToDegrees = 180 / MathF.PI;

    public static Quaternion Turn(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Quaternion Turn(float x, float y, float z) => Turn(new Vector3(x, y, z));

    /// <summary>Each angle from 0 to 360.</summary>
    public static Vector3 Of(Quaternion q)
    {
        q = Quaternion.Normalize(q);
        var sine = 2 * (q.W * q.X - q.Y * q.Z);
        float x,
            y,
            z;
        // Near 90 degrees up or down, y and z turn about the same axis, so z becomes 0 and y takes
        // the whole turn. The limit also keeps Asin below within its domain.
        if (MathF.Abs(sine) > 0.99999f)
        {
            x = MathF.CopySign(90, sine);
            y = 2 * MathF.Atan2(q.Y, q.W) * ToDegrees;
            z = 0;
        }
        else
        {
            x = MathF.Asin(sine) * ToDegrees;
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) * ToDegrees;
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) * ToDegrees;
        }
        // Asin and Atan2 also give negative angles; -30 comes out as 330.
        return new Vector3(Wrap(x), Wrap(y), Wrap(z));
    }

    /// <summary>The rotation whose forward is this direction; no turn for the zero vector.</summary>
    public static Quaternion Look(Vector3 forward, Vector3? up = null)
    {
        var z = Vectors.Unit(forward);
        if (z == Vector3.Zero)
            return Quaternion.Identity;
        var x = Vectors.Unit(Vector3.Cross(up ?? Vector3.UnitY, z));
        // Looking along the default up leaves no cross product, so the z axis stands in for up.
        if (x == Vector3.Zero)
            x = Vectors.Unit(Vector3.Cross(z.Y > 0 ? -Vector3.UnitZ : Vector3.UnitZ, z));
        // Both are perpendicular and of length 1, so this needs no normalising.
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(
            new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1)
        );
    }

    /// <summary>Normalised linear, the factor clamped to 0..1.</summary>
    public static Quaternion Blend(Quaternion a, Quaternion b, float t) => Quaternion.Lerp(a, b, Math.Clamp(t, 0, 1));

    /// <summary>The angle between two rotations, 0 to 180.</summary>
    public static float Between(Quaternion a, Quaternion b) =>
        2 * MathF.Acos(MathF.Min(1, MathF.Abs(Quaternion.Dot(a, b)))) * ToDegrees;

    public static Quaternion Towards(Quaternion from, Quaternion to, float degrees)
    {
        var all = Between(from, to);
        // A step that reaches the target returns it exactly; otherwise 10 of 40 degrees is a
        // factor of 0.25.
        return all <= degrees || all == 0 ? to : Quaternion.Slerp(from, to, degrees / all);
    }

    public static float Wrap(float degrees)
    {
        degrees %= 360;
        return degrees < 0 ? degrees + 360 : degrees;
    }
}
