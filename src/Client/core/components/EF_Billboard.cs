/*
 * Turns an effect towards the main camera frame by frame. OnStarted draws one angle per axis and
 * applies the mirror; OnFrame then picks the way of turning by Axis, and with none it leaves the
 * pose alone. The angle is drawn just once, so the tilt does not jitter.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

public enum Billboard_type
{
    none,
    ALL,
    X,
    Y,
    Z,
    LocalY,
    Bar,
}

/// <summary>Turns an effect towards the main camera, about all axes or one, with an angle of its own drawn at the start.</summary>
public sealed class EF_Billboard : Component
{
    public Billboard_type Axis;
    public bool Mirror;

    /// <summary>From and to, in degrees.</summary>
    public Vector2 RandomRotX,
        RandomRotY,
        RandomRotZ;

    /// <summary>The drawn angle counts; a bar always takes it.</summary>
    public bool random;

    Vector3 rotate;
    bool bBarstate;

    public override void OnStarted()
    {
        rotate = new Vector3(Draw(RandomRotX), Draw(RandomRotY), Draw(RandomRotZ));
        if (Mirror)
            Transform.LocalScale = -Transform.LocalScale;

        static float Draw(Vector2 range) => Rng.Float(range.X, range.Y);
    }

    public override void OnFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var way = camera.Transform.Position - Transform.Position;
        switch (Axis)
        {
            case Billboard_type.ALL:
                Look(way);
                break;
            case Billboard_type.X:
                Look(way with { X = 0 });
                break;
            case Billboard_type.Y:
                Look(way with { Y = 0 });
                break;
            case Billboard_type.Z:
                Look(way with { Z = 0 });
                break;
            case Billboard_type.LocalY:
                var own = Vectors.Unit(Transform.DirectionFromWorld(way));
                var angle = Vectors.Angle(own.Flat(), Vector3.UnitX);
                // The turn is relative to the present pose. A camera along the effect's own Z
                // gives -90 + 90 = 0, so an effect that faces it stays still.
                Transform.Rotate(new Vector3(0, (own.Z > 0 ? -angle : angle) + 90 + (random ? rotate.Y : 0), 0));
                break;
            case Billboard_type.Bar:
                // The flag lets the scale flip once; otherwise its sign would change with each
                // frame.
                if (!bBarstate)
                    Transform.LocalScale = -Transform.LocalScale;
                bBarstate = true;
                Transform.WorldAngles = camera.Transform.WorldAngles + rotate;
                break;
        }
    }

    void Look(Vector3 way)
    {
        // The rotation is set anew here, so the drawn angle added below does not pile up.
        Transform.Rotation = Angles.Look(way);
        if (random)
            Transform.Rotate(rotate);
    }
}
