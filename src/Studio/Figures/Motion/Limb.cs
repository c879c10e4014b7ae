namespace Kestrin.Studio.Figures;

/// <summary>Two-bone inverse kinematics: an arm or a leg that reaches for a point.</summary>
readonly record struct Limb(Quaternion UpperTurn, Quaternion LowerTurn, Vector3 Middle, Vector3 End)
{
    public Vector3 LowerDirection => Vector3.Normalize(End - Middle);

    /// <param name="pole">The direction in which the joint between them bends.</param>
    /// <param name="isLeg">Knees are hinged the other way than elbows.</param>
    public static Limb Reach(Vector3 start, Vector3 target, float upper, float lower, Vector3 pole, bool isLeg)
    {
        var way = target - start;
        float length = Math.Clamp(way.Length(), MathF.Abs(upper - lower) + .06f, (upper + lower) * .998f);
        var direction = Geometry.NormalizeOr(way, -Vector3.UnitY);
        float along = (upper * upper - lower * lower + length * length) / (2 * length);
        float aside = MathF.Sqrt(MathF.Max(0, upper * upper - along * along));
        var bend = Across(pole, direction, Vector3.UnitZ);
        var middle = start + direction * along + bend * aside;
        var end = start + direction * length;
        var hinge = Vector3.Cross(direction, bend) * (isLeg ? -1 : 1);
        return new(Hanging(middle - start, hinge), Hanging(end - middle, hinge), middle, end);
    }

    /// <summary>The turn of a bone that hangs down at rest and now points this way.</summary>
    static Quaternion Hanging(Vector3 direction, Vector3 hinge)
    {
        var up = -Vector3.Normalize(direction);
        var side = Across(hinge, up, Vector3.UnitX);
        return Basis(side, up, Vector3.Cross(side, up));
    }

    /// <summary>The part of a direction that stands square to the axis.</summary>
    public static Vector3 Across(Vector3 direction, Vector3 axis, Vector3 otherwise)
    {
        var across = direction - axis * Vector3.Dot(direction, axis);
        if (across.LengthSquared() < 1e-6f)
            across = otherwise - axis * Vector3.Dot(otherwise, axis);
        return Vector3.Normalize(across);
    }

    /// <summary>The turn that takes the axes to these three directions.</summary>
    public static Quaternion Basis(Vector3 x, Vector3 y, Vector3 z) =>
        Quaternion.Normalize(
            Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1))
        );
}
