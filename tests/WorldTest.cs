using System.Runtime.CompilerServices;
using Kestrin.Engine;

namespace Kestrin.Tests;

/// <summary>
/// The base of every test that needs the engine: a fresh world, and a failure for each logged error that the test has not named
/// with <see cref="ExpectError"/>.
/// </summary>
public abstract class WorldTest : IDisposable
{
    protected const double Frame = 1 / 60.0;

    protected WorldTest() => World.Start();

    protected ErrorWatch Watch { get; } = TestLog.Watch();

    /// <summary>The errors that were logged so far.</summary>
    protected IReadOnlyList<string> Errors => Watch.Logged;

    /// <summary>An error that contains this text must be logged before the test ends.</summary>
    protected void ExpectError(string text) => Watch.Expect(text);

    protected static void Steps(int count, double seconds = Frame)
    {
        for (var i = 0; i < count; i++)
            World.Step(seconds);
    }

    /// <summary>Runs frames in real time until the condition holds, for what comes from a server or another thread.</summary>
    protected static void Until(
        Func<bool> condition,
        [CallerArgumentExpression(nameof(condition))] string what = "",
        double seconds = 30
    )
    {
        for (var end = DateTime.UtcNow.AddSeconds(seconds); !condition(); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < end, $"Waited {seconds} s in vain for {what}");
            World.Step();
        }
    }

    /// <summary>Releases what the test has opened. The world has ended by then.</summary>
    protected virtual void CleanUp() { }

    public void Dispose()
    {
        World.Quit();
        CleanUp();
        GC.SuppressFinalize(this);
        Watch.Judge();
    }
}
