/*
 * Sends a figure back and forth across the arena in one endless coroutine. OnStarted looks up the
 * parts and the starting side, then Cross repeats the run, the blow and the pause, calling back
 * into Arena for the next target and for the strike's effects.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Runs to the other side of the field, strikes there so that the ground shakes, and runs back, for ever.</summary>
public sealed class ArenaRunner : Component
{
    public Arena? Arena;

    NavAgent? agent;
    ClipPlayer? clips;
    float side;

    public override void OnStarted()
    {
        agent = Get<NavAgent>();
        clips = Below<ClipPlayer>();
        // The arena places runners at x of plus or minus Width, so a start at -4.5 gives -1, and
        // Cross flips it to 1 before the first run.
        side = MathF.Sign(Transform.Position.X);
        StartTask(nameof(Cross));
    }

    IEnumerator Cross()
    {
        while (true)
        {
            side = -side;
            agent!.Destination = Arena!.Somewhere(side);
            clips?.CrossFade("Run", 0.15f);
            // A frame passes before HasPath is first asked, so the destination set above has time
            // to take effect.
            do
            {
                yield return null;
                if (agent.Velocity != Vector3.Zero)
                    Transform.Rotation = Angles.Towards(
                        Transform.Rotation,
                        Angles.Look(agent.Velocity),
                        540 * (float)Clock.Delta
                    );
            } while (agent.HasPath);
            clips?.CrossFade("Attack_01", 0.1f);
            yield return Wait.Seconds(0.4);
            Arena.Strike(Transform.Position + Transform.Forward);
            yield return Wait.Seconds(0.6);
        }
    }
}
