using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Kestrin.Desktop.Tests;

/// <summary>The real program in a real window, without a script: a virtual screen, a window manager, a mouse and a keyboard.</summary>
public sealed class WindowTests : IDisposable
{
    readonly string data = Directory.CreateTempSubdirectory("kestrin-window-").FullName;
    readonly ConcurrentQueue<string> log = [];
    readonly Stack<Process> started = [];
    string display = "";

    [Fact]
    public void ANewPlayerTapsThroughDownloadAndNameAndClosesTheWindow()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "The virtual screen is an X11 server.");
        // By default the screen begins anew whenever its last client leaves, and drops those that are just connecting.
        display = $":{Start("Xvfb", "-displayfd 1 -noreset -screen 0 1600x1000x24").StandardOutput.ReadLine()}";
        Start("openbox", "");
        // Only a window manager gives the game the keyboard; this answers once it runs.
        Repeat(() => { }, until: () => Tool("get_num_desktops") != "");
        var game = Start("dotnet", $"\"{typeof(Game).Assembly.Location}\" --data \"{data}\"");
        game.OutputDataReceived += (_, line) => log.Enqueue(line.Data ?? "");
        game.BeginOutputReadLine();
        var window = Tool("search --sync --onlyvisible --name ^Kestrin$");

        // A checkout's first start builds the content.
        Repeat(() => { }, until: () => Exists("assethierarchy"), seconds: 480);
        // A touchpad's tap: down and up at once. It means the OK of the question about the download.
        Repeat(() => Tool(Tap(640, 446)), until: () => Exists("kestrinconfig"));
        // On a busy machine the last of those taps comes late and takes the focus from the name field, so the field gets one, too.
        Repeat(() => Tool($"{Tap(1056, 520)} sleep 0.5 key --delay 0 ctrl+a A d a sleep 0.5 key Return"), until: HasLoggedIn);

        Tool($"windowactivate --sync {window} key alt+F4");
        Assert.True(game.WaitForExit(TimeSpan.FromSeconds(60)), "The game stayed when its window was closed.");
        game.WaitForExit();
        Assert.DoesNotContain(log, line => line.StartsWith("error") || line.Contains("Exception"));
        Assert.Equal(0, game.ExitCode);

        string Tap(int x, int y) => $"mousemove --window {window} {x} {y} mousedown 1 mouseup 1";
    }

    bool Exists(string file) => File.Exists(Path.Combine(data, file));

    /// <summary>The field may appear in the midst of the typing, so any name will do.</summary>
    bool HasLoggedIn() =>
        Exists("preferences.json") && File.ReadAllText(Path.Combine(data, "preferences.json")).Contains("LastNickName");

    /// <summary>The test can't see the screen, so it does a thing again until that has had its effect.</summary>
    void Repeat(Action act, Func<bool> until, double seconds = 240, [CallerArgumentExpression(nameof(until))] string what = "")
    {
        for (var end = DateTime.UtcNow.AddSeconds(seconds); !until(); Thread.Sleep(500))
        {
            Assert.True(DateTime.UtcNow < end, $"Waited {seconds} s in vain for {what}. The log:\n{string.Join('\n', log)}");
            act();
        }
    }

    string Tool(string command)
    {
        var tool = Start("xdotool", command);
        Assert.True(tool.WaitForExit(TimeSpan.FromSeconds(60)), $"Waited in vain for xdotool {command}");
        return tool.StandardOutput.ReadLine() ?? "";
    }

    Process Start(string program, string arguments)
    {
        var info = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        info.Environment["DISPLAY"] = display;
        info.Environment.Remove("WAYLAND_DISPLAY");
        var process = Process.Start(info)!;
        process.ErrorDataReceived += (_, line) => log.Enqueue(line.Data ?? "");
        process.BeginErrorReadLine();
        started.Push(process);
        return process;
    }

    public void Dispose()
    {
        foreach (var process in started)
        {
            process.Kill(entireProcessTree: true);
            process.WaitForExit();
            process.Dispose();
        }
        Directory.Delete(data, recursive: true);
    }
}
