using System.Diagnostics;
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>
/// A server in a process of its own, killed in the middle of a player's purchases. KILLS=50 in the environment sets the
/// number of times.
/// </summary>
public sealed class KillTests : IDisposable
{
    const int SackOfGold = 113;
    const int Price = 40;
    const int Content = 20_000;

    /// <summary>From the guild's shop, so that two stores change together: the guild keeps its members' points.</summary>
    const int TicketFromGuild = 6108;
    const int PriceInPoints = 50;

    const int Rich = 100_000_000;

    readonly string folder = Directory.CreateTempSubdirectory("kestrin-kill-").FullName;
    readonly Random random = new(1);
    Process? process;
    string gate = "";

    public void Dispose()
    {
        process?.Kill();
        process?.WaitForExit();
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// What the player owns, as the answers said. A purchase turns rubies or points into a mail, and receiving that adds gold or
    /// tickets.
    /// </summary>
    readonly record struct State(int Rubies, int Points, int Sacks, int NewTickets, int Gold, int Tickets)
    {
        public State Bought() => this with { Rubies = Rubies - Price, Sacks = Sacks + 1 };

        public State BoughtFromGuild() => this with { Points = Points - PriceInPoints, NewTickets = NewTickets + 1 };

        public State Received() =>
            this with
            {
                Sacks = 0,
                NewTickets = 0,
                Gold = Gold + Sacks * Content,
                Tickets = Tickets + NewTickets,
            };
    }

    [Fact]
    public void AnsweredOperationsAreThereOnceAndOthersWhollyOrNotAtAll()
    {
        var kills = int.Parse(Environment.GetEnvironmentVariable("KILLS") ?? "4");
        Start();
        var player = new Player(() => gate).LogIn("Ada");
        Stop();
        MakeRich(player);
        Start();
        var answered = 0;
        var done = 0;
        var state = Look(player);
        for (var kill = 0; kill < kills; kill++)
        {
            var doomed = process!;
            // A server's first answer takes long on a busy machine, so the time to the kill counts from there.
            player.Ask<ShopGoodsBuyResultRes>(new ShopGoodsBuyResultReq { GoodsId = SackOfGold });
            state = state.Bought();
            answered++;
            using var timer = new Timer(_ => doomed.Kill(), null, random.Next(5, 150), Timeout.Infinite);
            var lost = Play(player, ref state, ref answered);
            doomed.WaitForExit();
            Start();

            if (kill % 2 == 0)
            {
                // The client repeats what got no answer: now it has to be there, and no second time.
                Assert.Equal(ResultCode.Success, player.Read(player.Post(lost.Body)).Result);
                state = lost.After;
                // That request is answered now. Once more, after another kill, it changes nothing.
                Stop();
                Start();
                Assert.Equal(ResultCode.Success, player.Read(player.Post(lost.Body)).Result);
                Assert.Equal(state, Look(player));
            }
            else
            {
                var found = Look(player);
                Assert.Contains(found, (State[])[state, lost.After]);
                if (found == lost.After)
                    done++;
                state = found;
            }
        }
        TestContext.Current.SendDiagnosticMessage($"{kills} kills, {answered} answers, {done} operations done without an answer");
    }

    /// <summary>Buys and unpacks until the server is gone.</summary>
    (byte[] Body, State After) Play(Player player, ref State state, ref int answered)
    {
        while (true)
        {
            (Protocol request, var after) = random.Next(4) switch
            {
                0 when state.Sacks + state.NewTickets > 0 => (
                    new ReceiveAlotMailReq { mailType = eMail.OTHERS },
                    state.Received()
                ),
                1 => (new ShopGoodsBuyResultReq { GoodsId = TicketFromGuild }, state.BoughtFromGuild()),
                _ => ((Protocol)new ShopGoodsBuyResultReq { GoodsId = SackOfGold }, state.Bought()),
            };
            var body = player.Body(request);
            try
            {
                Assert.Equal(ResultCode.Success, player.Send(request).Result);
            }
            catch (AggregateException)
            {
                return (body, after);
            }
            state = after;
            answered = answered + 1;
        }
    }

    static State Look(Player player)
    {
        var account = player.Load();
        var letters = player.Ask<LoadMailListRes>(new LoadMailListReq()).mail;
        var newTickets = letters.Count(letter => letter.ItemId == Items.SummonTicket);
        return new State(
            account.FreeRuby,
            player.Ask<GuildInfoRes>(new GuildInfoReq()).GuildMember.Point,
            letters.Count - newTickets,
            newTickets,
            account.Gold,
            account._listCollectItemInfo.Find(item => item.Id == Items.SummonTicket)?.Qty ?? 0
        );
    }

    void MakeRich(Player player)
    {
        using var server = LocalServer.Start(new ServerOptions { Data = folder, Tables = TestServer.Tables });
        server.Game.Run(() =>
        {
            var account = server.Game.Store.FindAccount(player.UserNo)!;
            account.Info.FreeRuby = Rich;
            account.Mails.Clear();
            var guild = Guild.Found(server.Game.Store, "Lamps");
            guild.Add(account, server.Game.Now);
            guild.Members[0].Points = Rich;
        });
    }

    void Start()
    {
        process = Process.Start(
            new ProcessStartInfo(
                "dotnet",
                [
                    Path.Combine(AppContext.BaseDirectory, "Kestrin.Server.dll"),
                    "--data",
                    folder,
                    "--port",
                    "0",
                    "--tables",
                    Checkout.Path("content/tables"),
                ]
            )
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            }
        )!;
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginErrorReadLine();
        gate = $"http://{process.StandardOutput.ReadLine()!.Split(' ')[^1]}{Gate.Path}";
    }

    void Stop()
    {
        process!.Kill();
        process.WaitForExit();
    }
}
