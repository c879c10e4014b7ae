using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Preview;

/// <summary>
/// Moves the camera on its object so that whoever stands on a spot is seen whole, with all that it carries, and has its feet at
/// the same place of the viewport. Camera and spot have the same parent.
/// </summary>
[Order(HookOrder.Framing)]
public sealed class FigureFraming : Component
{
    /// <summary>Degrees by which the camera looks down, as on the plinth's picture.</summary>
    const float Pitch = 7;

    /// <summary>Room for breathing and swaying, as a factor of the figure's size.</summary>
    const float Margin = 1.07f;

    public SceneObject spot;

    /// <summary>Where the floor lies, as a share of the viewport's height from below.</summary>
    public float floor = 0.1f;

    /// <summary>Metres that are seen above the floor at least, so that small heroes stay small.</summary>
    public float leastHeight = 2.3f;

    /// <summary>The shares of the viewport's width and height that stay free, for gestures that reach further than the pose at rest.</summary>
    public float sideRoom,
        headRoom;

    SkinnedRenderer? framed;

    public override void OnLate()
    {
        if (spot.Below<SkinnedRenderer>() is not { } figure || figure == framed || Get<Camera>() is not { } camera)
            return;
        framed = figure;
        var reach = Reach(figure) * Margin;
        var height = MathF.Max(
            MathF.Max(leastHeight, reach.Y) / (1 - floor - headRoom),
            2 * reach.X / camera.Aspect / (1 - sideRoom)
        );
        var distance = height / 2 / MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        Transform.LocalRotation = Angles.Turn(Pitch, 0, 0);
        Transform.LocalPosition =
            spot.Transform.LocalPosition + Vector3.Transform(new(0, height * (0.5f - floor), -distance), Transform.LocalRotation);
    }

    /// <summary>How far the figure reaches from the spot in its present pose: to either side, and up.</summary>
    Vector2 Reach(SkinnedRenderer figure)
    {
        var reach = Vector2.Zero;
        foreach (var corner in figure.Bake()?.Positions ?? [])
        {
            var way = (figure.Transform.ToWorld(corner) - spot.Transform.Position) / spot.Transform.WorldScale.Y;
            reach = Vector2.Max(reach, new Vector2(MathF.Abs(way.X), way.Y));
        }
        return reach;
    }
}
