namespace Kestrin.Server.Tests;

/// <summary>A clock that tests set forward.</summary>
sealed class Clock : TimeProvider
{
    public DateTimeOffset Now = new(2026, 3, 2, 10, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;
}
