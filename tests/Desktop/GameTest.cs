using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>A world with the game's own content, played by drive scripts. <see cref="ScreenTest"/> adds a server.</summary>
public abstract class GameTest : WorldTest
{
    /// <summary>Tests begin on a weekend, when the server's boosts run.</summary>
    static readonly DateTime Saturday = new(2026, 1, 3, 12, 0, 0, DateTimeKind.Utc);

    static GameTest() => GameEventLog.Written += CheckAmounts;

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

    /// <summary>What a game event says of an amount adds up, unless its values were given in a wrong order.</summary>
    static void CheckAmounts(GameEvent report)
    {
        var name = KestrinLogAPI.NameOf(report.LogId, report.DetailId);
        // Gear that is lost with a consumed hero tells the hero's price as a gain.
        if (name == "OrbDelete")
            return;
        foreach (var what in report.Values.Keys.Where(key => key.StartsWith("Bef")).Select(key => key[3..]))
            if (Amount($"My{what}") - Amount($"Bef{what}") is { } gain && (Amount($"Get{what}") ?? -Amount($"Use{what}")) != gain)
                Log.Error($"event {name}: {what} went from {Amount($"Bef{what}")} to {Amount($"My{what}")}, but says otherwise");

        int? Amount(string key) => int.TryParse(report.Values.GetValueOrDefault(key) as string, out var amount) ? amount : null;
    }

    protected override void CleanUp()
    {
        SceneTexts.Find = null;
        Graphics.FitTo(Graphics.Width, Graphics.DesignHeight);
    }
}
