using Kestrin.Data;
using Microsoft.Data.Sqlite;

namespace Kestrin.Server.Tests;

/// <summary>A server of a test's own, with its accounts in a folder that goes with it.</summary>
public sealed class TestServer : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-server-").FullName;
    internal readonly Clock Clock = new();
    readonly Engine.ErrorWatch errors = TestLog.Watch();

    HostileVariants variants = new();

    public TestServer() => Server = Start();

    public LocalServer Server { get; private set; }

    public GameServer Game => Server.Game;

    /// <summary>Counts from the next start on.</summary>
    public TimeSpan ChatPause { get; set; } = TimeSpan.FromHours(1);
    public TimeSpan WarMatching { get; set; }

    public string Language { get; set; } = "english";

    public static ITableSource Tables { get; } = new TableFolder(Checkout.Path("content/tables"));

    /// <summary>Whether the players' valid requests are tried with hostile values first.</summary>
    public bool TriesHostileVariants { get; init; }

    public Player LogIn(string name = "Ada")
    {
        var player = new Player(() => Server.GateUrl).LogIn(name);
        if (TriesHostileVariants)
            player.BeforeAsking = request => variants.Try(Game, player.UserNo, request);
        return player;
    }

    /// <summary>Changes an account behind the player's back.</summary>
    public void Change(Player player, Action<Call> change) =>
        Game.Run(() => change(new Call(Game, Game.Store.FindAccount(player.UserNo)!)));

    public void Pass(TimeSpan time) => Clock.Now += time;

    /// <summary>Stops it and starts it again with what it has stored.</summary>
    public void Restart()
    {
        Server.Dispose();
        Server = Start();
    }

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(folder, true);
        errors.Judge();
    }

    /// <summary>An error that contains this text must be logged; any other fails the test.</summary>
    public void ExpectError(string text) => errors.Expect(text);

    /// <summary>The file of the accounts.</summary>
    public string File => Path.Combine(folder, "accounts.db");

    /// <summary>Changes the file while the server is stopped.</summary>
    public void Restart(Action meanwhile)
    {
        Server.Dispose();
        meanwhile();
        Server = Start();
    }

    /// <summary>Runs a statement on the file of a stopped server, or on another file.</summary>
    public object? Sql(string sql, string? path = null)
    {
        using var file = new SqliteConnection($"Data Source={path ?? File};Pooling=false");
        file.Open();
        using var command = file.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    public LocalServer StartAnother() => Start();

    /// <param name="ports">Of the gate, the chat and the wars; 0 chooses a free one.</param>
    public LocalServer Start((int Gate, int Chat, int War) ports = default)
    {
        var started = LocalServer.Start(
            new ServerOptions
            {
                Port = ports.Gate,
                ChatPort = ports.Chat,
                WarPort = ports.War,
                Data = folder,
                Tables = Tables,
                Time = Clock,
                Random = variants = new HostileVariants(),
                ChatPause = ChatPause,
                WarMatching = WarMatching,
                PlayersLanguage = () => Language,
            }
        );
        started.Game.Store.FindsLostChanges = true;
        return started;
    }
}
