using System.Runtime.CompilerServices;

namespace Kestrin.Desktop.Tests;

/// <summary>The real program in a real window, without a script: a virtual screen, a window manager, a mouse and a keyboard.</summary>
public sealed class WindowTests : IDisposable
{
    readonly string data = Directory.CreateTempSubdirectory("kestrin-window-").FullName;
    readonly VirtualScreen screen = new();

    [Fact]
    public void ANewPlayerTapsThroughDownloadAndNameAndClosesTheWindow()
    {
        // Only a window manager gives the game the keyboard; this answers once it runs.
        Repeat(() => { }, until: () => Tool("get_num_desktops") != "");
        var game = screen.StartGame($"--data \"{data}\"");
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
        Assert.DoesNotContain(screen.Log, line => line.StartsWith("error") || line.Contains("Exception"));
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
            Assert.True(
                DateTime.UtcNow < end,
                $"Waited {seconds} s in vain for {what}. The log:\n{string.Join('\n', screen.Log)}"
            );
            act();
        }
    }

    string Tool(string command)
    {
        var tool = screen.Start("xdotool", command);
        // The search for the window lasts until the game has one, which takes its time while all the other tests run.
        Assert.True(tool.WaitForExit(TimeSpan.FromSeconds(240)), $"Waited in vain for xdotool {command}");
        return tool.StandardOutput.ReadLine() ?? "";
    }

    public void Dispose()
    {
        screen.Dispose();
        Directory.Delete(data, recursive: true);
    }
}
