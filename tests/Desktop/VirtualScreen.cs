using System.Collections.Concurrent;
using System.Diagnostics;

namespace Kestrin.Desktop.Tests;

/// <summary>An X11 screen without a monitor, with a window manager, and the programs that a test starts there.</summary>
sealed class VirtualScreen : IDisposable
{
    readonly Stack<Process> started = [];
    readonly string display = "";

    public VirtualScreen()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "The virtual screen is an X11 server.");
        // By default the screen begins anew whenever its last client leaves, and drops those that are just connecting.
        display = $":{Start("Xvfb", "-displayfd 1 -noreset -screen 0 1600x1000x24").StandardOutput.ReadLine()}";
        Start("openbox", "");
    }

    /// <summary>What the programs have written to their error output.</summary>
    public ConcurrentQueue<string> Log { get; } = [];

    public Process Start(string program, string arguments)
    {
        var info = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        info.Environment["DISPLAY"] = display;
        info.Environment.Remove("WAYLAND_DISPLAY");
        var process = Process.Start(info)!;
        process.ErrorDataReceived += (_, line) => Log.Enqueue(line.Data ?? "");
        process.BeginErrorReadLine();
        started.Push(process);
        return process;
    }

    public Process StartGame(string arguments)
    {
        var game = Start("dotnet", $"\"{typeof(Game).Assembly.Location}\" {arguments}");
        game.OutputDataReceived += (_, line) => Log.Enqueue(line.Data ?? "");
        game.BeginOutputReadLine();
        return game;
    }

    public void Dispose()
    {
        foreach (var process in started)
        {
            process.Kill(entireProcessTree: true);
            process.WaitForExit();
            process.Dispose();
        }
    }
}
