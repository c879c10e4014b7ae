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
        display = $":{Start("Xvfb", "-displayfd 1 -screen 0 1600x1000x24").StandardOutput.ReadLine()}";
        Start("openbox", "");
        var game = Start("dotnet", $"\"{typeof(Game).Assembly.Location}\" --data \"{data}\"");
        game.BeginOutputReadLine();
        var window = Tool("search --sync --onlyvisible --name ^Kestrin$");

        // A checkout's first start builds the content.
        Repeat(() => { }, until: () => Exists("assethierarchy"), seconds: 480);
        // A touchpad's tap: down and up at once. It means the OK of the question about the download.
        Repeat(() => Tool($"mousemove --window {window} 640 446 mousedown 1 mouseup 1"), until: () => Exists("kestrinconfig"));
        Repeat(() => Tool("key --delay 0 ctrl+a A d a Return"), until: HasLoggedIn);

        Tool($"windowactivate --sync {window} key alt+F4");
        Assert.True(game.WaitForExit(TimeSpan.FromSeconds(30)), "The game stayed when its window was closed.");
        game.WaitForExit();
        Assert.DoesNotContain(log, line => line.StartsWith("error") || line.Contains("Exception"));
        Assert.Equal(0, game.ExitCode);
    }

    bool Exists(string file) => File.Exists(Path.Combine(data, file));

    /// <summary>The field may appear in the midst of the typing, so any name will do.</summary>
    bool HasLoggedIn() =>
        Exists("preferences.json") && File.ReadAllText(Path.Combine(data, "preferences.json")).Contains("LastNickName");

    /// <summary>The test can't see the screen, so it does a thing again until that has had its effect.</summary>
    void Repeat(Action act, Func<bool> until, double seconds = 120, [CallerArgumentExpression(nameof(until))] string what = "")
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
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        Directory.Delete(data, recursive: true);
    }
}
