using Kestrin.Engine;

namespace Kestrin;

/// <summary>The clock of the game's own server. It jumps when a drive script sets the game's clock forward.</summary>
/// <param name="followsFrames">Without a window frames run faster than real time, and the server keeps up with them.</param>
sealed class ServerClock(bool followsFrames) : TimeProvider
{
    public override DateTimeOffset GetUtcNow() => followsFrames ? Clock.UtcNow : DateTime.UtcNow + Clock.Skipped;
}
