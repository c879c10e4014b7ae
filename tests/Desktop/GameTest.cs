using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>A world with the game's own content, played by drive scripts. <see cref="ScreenTest"/> adds a server.</summary>
public abstract class GameTest : WorldTest
{
    /// <summary>Tests begin on a weekend, when the server's boosts run.</summary>
    static readonly DateTime Saturday = new(2026, 1, 3, 12, 0, 0, DateTimeKind.Utc);

    protected GameTest()
    {
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        StartWorld(Saturday);
    }

    /// <summary>Ends the world and begins an empty one, as a new start of the game does. Time goes on.</summary>
    protected void StartWorld(DateTime? at = null) =>
        GameWorld.Start(new WorldSettings { StartsAt = at ?? Clock.UtcNow }, BuiltContent.Files);

    /// <summary>Fails with the first line that does, or at which an error is logged.</summary>
    protected void Play(string script)
    {
        if (DriveScript.Play(script, Watch) is { } failure)
            Assert.Fail(failure);
    }

    /// <summary>Plays a script of tests/drive.</summary>
    protected void PlayFile(string name) => Play(File.ReadAllText(Checkout.Path($"tests/drive/{name}")));

    protected override void CleanUp()
    {
        SceneTexts.Find = null;
    }
}
