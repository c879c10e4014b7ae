using Kestrin.Engine;
using Kestrin.Studio;

namespace Kestrin.Desktop.Tests;

/// <summary>Plays the scripts of tests/drive in the scenes that they are for, without a window.</summary>
public sealed class DriveTests : IDisposable
{
    readonly ContentOnDemand content = Workshop.OnDemand(Checkout.Path("content"), Checkout.Path("out/content"));
    readonly List<string> errors = [];

    public DriveTests()
    {
        World.Start();
        Resources.Add(content);
        Resources.Add(new FolderSource(Checkout.Path("content"), "scenes", "templates"));
        World.AddScenes(new SceneFiles());
        Log.Written += Note;
    }

    void Note(LogLine line)
    {
        if (line.Level == LogLevel.Error)
            errors.Add(line.Text);
    }

    public void Dispose()
    {
        Log.Written -= Note;
        World.Quit();
        content.Dispose();
    }

    [Theory]
    [InlineData("Story", "story.drive")]
    [InlineData("Figures", "figures.drive")]
    [InlineData("Arena", "arena.drive")]
    [InlineData("Gallery", "gallery.drive")]
    [InlineData("Menus", "menus.drive")]
    [InlineData("Dialogs", "dialogs.drive")]
    public void PlaysToItsEnd(string scene, string script)
    {
        World.Load(scene);
        Assert.Null(DriveScript.Play(File.ReadAllText(Checkout.Path($"tests/drive/{script}"))));
        Assert.Empty(errors);
    }
}
