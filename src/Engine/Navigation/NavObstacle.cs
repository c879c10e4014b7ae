using System.Numerics;

namespace Kestrin.Engine;

public enum ObstacleShape
{
    Box,
    Capsule,
}

/// <summary>Cuts a hole into the walkable ground while it carves. Agents that stand there are put beside it.</summary>
public sealed class NavObstacle : Component
{
    /// <summary>So far from it agents keep their middle, in metres.</summary>
    const float Clearance = 0.3f;

    public ObstacleShape Shape;
    public Vector3 Center,
        Size = Vector3.One;

    /// <summary>Of a capsule.</summary>
    public float Radius = 0.5f;

    public bool Carving = true;

    /// <summary>Carves only while it stands still.</summary>
    public bool CarvingOnlyStationary;

    int version;
    bool still;
    (bool, ObstacleShape, Vector3, Vector3, float) shown;

    /// <summary>Right now there is a hole.</summary>
    public bool IsCarving => Carving && (!CarvingOnlyStationary || still || version == 0);

    internal override void Attend(bool present) => Navigation.Attend(this, present);

    /// <summary>Once a frame.</summary>
    internal void Watch()
    {
        var was = version;
        version = Transform.Version;
        still = was == version;
        var now = (IsCarving, Shape, Center, Size, Radius);
        if (now != shown || !still && IsCarving)
            Navigation.Change();
        shown = now;
    }

    internal Vector2[] Outline()
    {
        var middle = Transform.ToWorld(Center);
        var scale = Vector3.Abs(Transform.WorldScale);
        return Shape == ObstacleShape.Capsule
            ? Round(middle, Radius * Math.Max(scale.X, scale.Z))
            : Square(middle, new Vector2(Size.X * scale.X, Size.Z * scale.Z) / 2, Transform.Rotation);
    }

    /// <summary>Eight corners around a circle and its clearance.</summary>
    internal static Vector2[] Round(Vector3 middle, float radius)
    {
        var outer = (radius + Clearance) / MathF.Cos(MathF.PI / 8);
        return
        [
            .. Enumerable
                .Range(0, 8)
                .Select(i => MathF.SinCos(MathF.PI / 4 * (i + 0.5f)))
                .Select(turn => new Vector2(middle.X + turn.Cos * outer, middle.Z + turn.Sin * outer)),
        ];
    }

    internal static Vector2[] Square(Vector3 middle, Vector2 half, Quaternion turn)
    {
        half += new Vector2(Clearance);
        return [Corner(-1, -1), Corner(1, -1), Corner(1, 1), Corner(-1, 1)];

        Vector2 Corner(int right, int forward)
        {
            var away = Vector3.Transform(new Vector3(right * half.X, 0, forward * half.Y), turn);
            return new(middle.X + away.X, middle.Z + away.Z);
        }
    }
}
