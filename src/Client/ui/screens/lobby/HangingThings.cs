using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>Lets things of a place that bear one name swing in the wind, each in its own time.</summary>
public sealed class HangingThings : Component
{
    public string thing = "paperlantern";

    /// <summary>Degrees to each side, and seconds there and back.</summary>
    public float angle = 4,
        time = 3.2f;

    (Transform Place, Quaternion Still)[] things = [];

    public override void OnCreated() =>
        things = [
            .. Object
                .Children.Where(child => child.Name == thing)
                .Select(child => (child.Transform, child.Transform.LocalRotation)),
        ];

    public override void OnFrame()
    {
        for (var i = 0; i < things.Length; i++)
        {
            var phase = (float)Clock.GameTime * MathF.Tau / (time + 0.23f * i) + i;
            things[i].Place.LocalRotation =
                things[i].Still * Angles.Turn(MathF.Sin(phase * 0.7f) * angle / 2, 0, MathF.Sin(phase) * angle);
        }
    }
}
