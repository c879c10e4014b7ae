using Kestrin.Engine;

namespace Kestrin.Tests;

/// <summary>Makes a logged error fail the test that caused it.</summary>
static class TestLog
{
    /// <summary>Watches for the running test; what the threads of other tests log is theirs.</summary>
    public static ErrorWatch Watch()
    {
        var own = TestContext.Current.Test?.UniqueID;
        return new ErrorWatch(() => TestContext.Current.Test is not { } logging || logging.UniqueID == own);
    }

    /// <summary>Ends the watch and fails on what it has found.</summary>
    public static void Judge(this ErrorWatch watch)
    {
        watch.Dispose();
        if (watch.Verdict is { } verdict)
            Assert.Fail(verdict);
    }
}
