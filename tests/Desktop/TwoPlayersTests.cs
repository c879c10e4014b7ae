/*
 * Starts two game processes on a virtual screen, both connected to one server in the test process.
 * The server's store is first prepared with accounts, a guild and a running war; then each game
 * follows its own script. The scripts wait for each other's moves, so both can end only if the
 * server passes these on.
 */
using System.Diagnostics;
using Kestrin.Data;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

/// <summary>Two of the real program on one server, each in a window of its own.</summary>
public sealed class TwoPlayersTests : IDisposable
{
    /// <summary>
    /// The empty last line ends the text with a line break, so that a player's own script can be
    /// appended directly.
    /// </summary>
    const string IntoTheWar = """
        wait pvpBtn 240
        click pvpBtn
        wait helpWindow 120
        sleep 0.5
        key escape
        wait enterBtn 120
        click enterBtn
        wait StartBanner 120
        sleep 5

        """;

    /// <summary>The tile that one of them marks and the other builds on.</summary>
    const string Plot = "0002_0001";

    readonly string folder = Directory.CreateTempSubdirectory("kestrin-two-players-").FullName;
    /// <summary>
    /// Fields are set before the constructor's body runs, so where there is no X11 the test is
    /// skipped before a server starts.
    /// </summary>
    readonly VirtualScreen screen = new();
    readonly LocalServer server;

    public TwoPlayersTests() =>
        server = LocalServer.Start(
            new ServerOptions
            {
                Data = Path.Combine(folder, "server"),
                Tables = new TableFolder(Checkout.Path("content/tables")),
                WarMatching = TimeSpan.Zero,
            }
        );

    [Fact]
    public void MembersOfAGuildSeeEachOthersMovesInAWar()
    {
        SendToWar("Ada", "Bo");
        // Ada marks the tile and waits for a building; Bo waits for the mark and then builds.
        Process[] games =
        [
            Play("Ada", $"click markingBtn\nclick defenseMark1\nclick {Plot}\nwait {Plot}/Standing/building 240"),
            Play(
                "Bo",
                $"wait {Plot}/Standing/marking 240\nclick {Plot}\nwait TilePanel\nsleep 1\nclick buildBtn\nwait acceptBtn\nclick acceptBtn\nwait {Plot}/Standing/building 60"
            ),
        ];
        foreach (var game in games)
        {
            Assert.True(game.WaitForExit(TimeSpan.FromMinutes(8)), "A game hasn't come to the end of its script.");
            // The wait with a time limit can return before all output has been read. This one
            // waits for the rest, so the log is complete.
            game.WaitForExit();
            Assert.True(game.ExitCode == 0, string.Join('\n', screen.Log));
        }
    }

    /// <summary>
    /// For Ada, the script is Ada.drive and the data folder Ada, side by side.
    /// </summary>
    Process Play(string name, string script)
    {
        var home = Path.Combine(folder, name);
        File.WriteAllText($"{home}.drive", IntoTheWar + script);
        return screen.StartGame(
            $"--server {server.Address} --account {name} --scene Guild --data \"{home}\" --size 640x360 --drive \"{home}.drive\""
        );
    }

    /// <summary>The first is the master. The neighbours keep still.</summary>
    void SendToWar(params string[] players)
    {
        foreach (var player in players)
            HeadStart.CreateAccount(server.Game, player, 20051);
        server.Game.Run(() =>
        {
            var calls = Array.ConvertAll(players, name => new Call(server.Game, server.Game.Store.FindAccount(name)!));
            var guild = Guild.Of(calls[0].Store, calls[0].Store.World.Get<Guilds>().Find("SoupClub"));
            // The guild's present master steps down first, as the first player takes that place.
            guild.Members[0].Position = eGuildPosition.Member;
            foreach (var call in calls)
                guild.Add(call.Account, call.Now).Position = call == calls[0] ? eGuildPosition.Master : eGuildPosition.Member;
            War.Start(calls[0], guild);
            var war = War.Of(calls[0])!;
            // Puts the next move off until the war's end.
            war.NextMove = war.End;
        });
    }

    public void Dispose()
    {
        // The games go before the server they talk to, and the folder goes last, when nobody uses
        // it.
        screen.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
