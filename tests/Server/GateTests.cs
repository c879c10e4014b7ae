/*
 * Tests the way from a web request to a session: logging in, accounts and sessions across
 * restarts, requests that arrive twice or damaged, and closing while a request is still open.
 * Player.Ask and Refused send well-formed requests, while Body, Post and Read are used apart where
 * a test has to keep, repeat or spoil the bytes. Restart keeps the accounts, so what a test finds
 * afterwards comes from what was saved.
 */
using System.Collections.Concurrent;
using System.Net;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Server.Tests;

public sealed class GateTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void NewPlayerHasHeroesAndFindsItAgain()
    {
        var account = server.LogIn().Load();
        Assert.Equal(3, account._listUnitInfo.Count);
        Assert.Equal(61, account.StageStamina);

        server.Restart();
        // The name is matched without regard to case, yet the account keeps the spelling of its
        // first login.
        var again = server.LogIn("ADA").Load();
        Assert.Equal(account.UserNo, again.UserNo);
        Assert.Equal("Ada", again.UserName);
        Assert.Equal(account._listUnitInfo.Select(hero => hero._nUnitNo), again._listUnitInfo.Select(hero => hero._nUnitNo));
    }

    [Fact]
    public async Task PlayersOfOneMachineLogInAtOnce()
    {
        // All shake hands before the first logs in.
        var players = Enumerable.Range(0, 200).Select(_ => new Player(() => server.Server.GateUrl).ShakeHands()).ToList();
        using var together = new Barrier(players.Count);
        // Each login blocks at the barrier until all 200 have arrived, so each asks for a thread
        // of its own; on the thread pool they could wait long for one another. The query is lazy,
        // and WhenAll starts the tasks by running through it once.
        var logins = players.Select(
            (player, n) =>
                Task.Factory.StartNew(
                    () =>
                    {
                        together.SignalAndWait();
                        player.LogInAfterHandshake($"Ada{n}");
                    },
                    TaskCreationOptions.LongRunning
                )
        );
        await Task.WhenAll(logins);
        Assert.Equal(200, players.Select(player => player.UserNo).Distinct().Count());
    }

    [Fact]
    public async Task ARequestThatComesWhileTheServerClosesIsNoError()
    {
        // The two events fix the order: the request is inside the handler, the server closes, and
        // only then does the handler go on and throw. Dispose must return without waiting for the
        // handler, or Set would never be reached.
        using var hasArrived = new ManualResetEventSlim();
        using var hasClosed = new ManualResetEventSlim();
        var closing = new HttpServer(IPAddress.Loopback, 0, largestBody: 0, WaitForTheEnd);
        using var client = new HttpClient();
        var answer = client.GetAsync($"http://{closing.Address}/");
        hasArrived.Wait(TestContext.Current.CancellationToken);
        closing.Dispose();
        hasClosed.Set();
        await Assert.ThrowsAsync<HttpRequestException>(() => answer);

        HttpAnswer WaitForTheEnd(HttpRequest request)
        {
            hasArrived.Set();
            hasClosed.Wait();
            throw new ObjectDisposedException(nameof(GameServer));
        }
    }

    [Fact]
    public void SecondLoginSendsTheFirstClientBackToTheLogin()
    {
        var first = server.LogIn();
        server.LogIn();
        var last = server.LogIn();
        Assert.Equal(ResultCode.eSESSION_TIMEOUT, first.Read(first.Post(first.Body(new KestrinTimeSyncReq()))).Result);
        last.Ask<KestrinTimeSyncRes>(new KestrinTimeSyncReq());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RepeatedPurchaseIsPaidOnceAlsoAfterARestart(bool isCombined)
    {
        var player = server.LogIn();
        server.Change(player, call => call.Info.FestivalCoin = 100);
        // In the combined request a refusal follows the purchase, and the purchase is named twice.
        Protocol purchase = isCombined
            ? new LoadSelectingPacketReq
            {
                LoadingPacketList = [Packet.FestivalStoreBuyReq, Packet.StageEnterReq, Packet.FestivalStoreBuyRes],
            }
            : new FestivalStoreBuyReq();
        // The body is kept so that copies can be posted later, once after the restart and once
        // behind another request. Of 100 coins 70 remain at the end, so the price of 30 was taken
        // a single time.
        var body = player.Body(purchase);
        player.Send(purchase);
        server.Restart();
        Assert.Equal(ResultCode.Success, player.Read(player.Post(body)).Result);

        // A copy that arrives behind a later request isn't carried out either.
        player.Ask<AttendanceInfoRes>(new AttendanceInfoReq());
        player.Post(body);
        Assert.Equal(70, player.Load().FestivalCoin);
    }

    [Fact]
    public void VisitorSeesHeroesButNoPurse()
    {
        var host = server.LogIn("Ben").UserNo;
        var guest = server.LogIn();
        var seen = guest.Ask<LoadUserInfoRes>(new LoadUserInfoReq { UserNo = host })._userInfo;
        Assert.Equal(("Ben", 3, 0), (seen.UserName, seen._listUnitInfo.Count, seen.Gold));
        Assert.Equal(3, guest.Ask<VisitUserInfoRes>(new VisitUserInfoReq { UserNo = host }).VisitUser._listUnitInfo.Count);
        guest.Refused(ResultCode.eUSER_SEARCH_NOT_FOUND_USER, new VisitUserInfoReq { UserNo = 1 });
    }

    [Fact]
    public void SessionGoesOnAfterARestart()
    {
        var player = server.LogIn();
        server.Restart();
        Assert.Equal(server.Clock.Now.UtcDateTime, player.Ask<KestrinTimeSyncRes>(new KestrinTimeSyncReq()).KestrinDateTime);
    }

    [Fact]
    public void UnknownSessionLeadsBackToTheLogin()
    {
        var player = server.LogIn();
        // Replaces the key that the server holds for the session, while the client goes on using
        // its own.
        server.Change(player, call => call.Get<Session>().Key = []);
        Assert.Equal(ResultCode.eSESSION_TIMEOUT, player.Read(player.Post(player.Body(new KestrinTimeSyncReq()))).Result);
    }

    [Fact]
    public void SecondServerOnTheSameAccountsIsRefused()
    {
        var error = Assert.Throws<SavedGamesException>(() => server.StartAnother());
        Assert.Contains("Another server", error.Message);
    }

    /// <summary>
    /// Each case turns a valid body, whose first byte is the mode, into a bad one. The ~ flips
    /// every bit of the last byte, so the altered body surely differs, and LargestRequest + 1 is
    /// the smallest size over the limit. The text is the message shown when the status is wrong.
    /// </summary>
    public static TheoryData<string, Func<byte[], byte[]>, HttpStatusCode> BadBodies =>
        new()
        {
            { "empty", _ => [], HttpStatusCode.BadRequest },
            { "truncated", body => body[..^5], HttpStatusCode.BadRequest },
            { "only a head", body => body[..16], HttpStatusCode.BadRequest },
            { "altered", body => [.. body[..^1], (byte)~body[^1]], HttpStatusCode.BadRequest },
            { "unknown mode", body => [9, .. body[1..]], HttpStatusCode.BadRequest },
            { "plain where it must be enciphered", body => [0, .. body[1..]], HttpStatusCode.BadRequest },
            { "under the handshake's key", body => [1, .. body[1..]], HttpStatusCode.BadRequest },
            { "oversized", _ => new byte[WebBody.LargestRequest + 1], HttpStatusCode.RequestEntityTooLarge },
        };

    [Theory]
    [MemberData(nameof(BadBodies))]
    public void BadBodyGetsAnErrorAndTheOthersAreServedOn(string what, Func<byte[], byte[]> spoil, HttpStatusCode status)
    {
        var player = server.LogIn();
        var other = server.LogIn("Ben");
        var refusals = new ConcurrentQueue<string>();
        // The event calls Note on the thread that writes the line, so the queue has to stand
        // concurrent writes. The handler is taken off after the request, or it would go on
        // collecting lines of later tests.
        void Note(LogLine line)
        {
            if (line.Text.StartsWith("request from"))
                refusals.Enqueue(line.Text);
        }
        Log.Written += Note;
        Assert.True(status == player.Post(spoil(player.Body(new KestrinTimeSyncReq()))).StatusCode, what);
        Log.Written -= Note;
        Assert.Single(refusals);
        player.Ask<KestrinTimeSyncRes>(new KestrinTimeSyncReq());
        other.Ask<KestrinTimeSyncRes>(new KestrinTimeSyncReq());
    }

    [Theory]
    [InlineData("nonsense\r\n\r\n", "400")]
    [InlineData("POST /Gate.aspx HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n", "411")]
    [InlineData("POST /Gate.aspx HTTP/1.1\r\nContent-Length: -4\r\n\r\n", "400")]
    [InlineData("GET /nothing HTTP/1.1\r\n\r\n", "404")]
    public void BadWebRequestGetsItsStatus(string text, string status)
    {
        // A plain socket sends the text exactly as it stands, malformed requests included.
        using var connection = new System.Net.Sockets.TcpClient(
            server.Server.Address.Address.ToString(),
            server.Server.Address.Port
        );
        connection.GetStream().Write(System.Text.Encoding.ASCII.GetBytes(text));
        // The status line is enough, and the space after the number makes sure that the whole
        // number is compared.
        var line = new StreamReader(connection.GetStream()).ReadLine();
        Assert.StartsWith($"HTTP/1.1 {status} ", line);
    }
}
