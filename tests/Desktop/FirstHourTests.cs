/*
 * Runs the built game as a child process without a window and with a fixed seed, has it play one
 * drive script, and passes if it exits with code 0.
 */
using System.Diagnostics;

namespace Kestrin.Desktop.Tests;

/// <summary>The real program without a window, with its own server and its real downloads.</summary>
public sealed class FirstHourTests : IDisposable
{
    /// <summary>A checkout's first start builds the content.</summary>
    static readonly TimeSpan Limit = TimeSpan.FromMinutes(9);

    readonly string data = Directory.CreateTempSubdirectory("kestrin-first-hour-").FullName;

    [Fact]
    public async Task TheGuideMissionsLeadANewPlayerThroughTheFirstHour()
    {
        var script = Checkout.Path("tests/drive/first-hour.drive");
        string[] arguments = [typeof(Game).Assembly.Location, "--data", data, "--headless", "--seed", "1", "--drive", script];
        var info = new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        using var game = Process.Start(info)!;
        var stop = TestContext.Current.CancellationToken;
        // Both pipes are drained while the game runs, since a child blocks once a pipe that nobody
        // reads is full.
        var said = Task.WhenAll(game.StandardOutput.ReadToEndAsync(stop), game.StandardError.ReadToEndAsync(stop));
        if (!game.WaitForExit(Limit))
            game.Kill(entireProcessTree: true);
        // Kill returns before the process has ended, and ExitCode can be read only afterwards.
        await game.WaitForExitAsync(stop);
        Assert.True(game.ExitCode == 0, string.Concat(await said));
    }

    public void Dispose() => Directory.Delete(data, recursive: true);
}
