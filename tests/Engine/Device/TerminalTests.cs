using System.Diagnostics;

namespace Kestrin.Engine.Tests;

/// <summary>The terminal in which the program was started may go before the program does.</summary>
public sealed class TerminalTests : WorldTest
{
    [Fact]
    public void AClosedTerminalAsksTheProgramToEnd()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There are no signals to send.");
        Assert.SkipWhen(StaysWithoutTerminal(), "Whoever started the tests with nohup wants them to go on.");
        using var asked = new ManualResetEventSlim();
        using var requests = new EndRequests(asked.Set);
        using var kill = Process.Start("kill", $"-HUP {Environment.ProcessId}");
        Assert.True(asked.Wait(TimeSpan.FromSeconds(30), TestContext.Current.CancellationToken));
    }

    /// <summary>The signal of a closed terminal is the first one. Linux names the ignored ones as bits.</summary>
    static bool StaysWithoutTerminal() =>
        OperatingSystem.IsLinux()
        && File.ReadLines("/proc/self/status").First(line => line.StartsWith("SigIgn:")) is var ignored
        && Convert.ToInt32(ignored[^1..], 16) % 2 == 1;

    [Fact]
    public void ALogThatNobodyCanReadAnyMoreStopsNothing()
    {
        var terminal = Console.Error;
        Console.SetError(new ClosedTerminal());
        try
        {
            Log.Warn("Nobody is there.");
        }
        finally
        {
            Console.SetError(terminal);
        }
        Assert.Equal("Nobody is there.", Log.Lines.Last().Text);
    }

    sealed class ClosedTerminal : StringWriter
    {
        public override void Write(string? value) => throw new IOException("Input/output error");
    }
}
