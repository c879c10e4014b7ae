/*
 * Runs BinaryWebClient against an HttpListener on the loopback address and checks order, keys,
 * packet numbers and failures. A test sets answer and status, queues requests, and calls Pump,
 * which drives client.Process until the expected events have come. Serve reads each request with
 * the key that its head asks for, records it in received and sends what answer returns. The class
 * is also the client's handler and notes the callbacks as short texts in events. NetGlobalData is
 * shared by the whole process, so the constructor sets its numbers back before each test.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Kestrin.Data.Tests;

/// <summary>The client against a small game server on this machine.</summary>
public sealed class BinaryWebClientTests : IDisposable, BinaryWebClientHandler
{
    readonly HttpListener listener = new();
    /// <summary>
    /// Filled by server tasks that may run side by side, so additions are made under a lock on the
    /// list.
    /// </summary>
    readonly List<(RequestHead Head, ProtocolReq Request)> received = [];
    readonly List<string> events = [];
    readonly BinaryWebClient client;
    XXTEA? handshakeKey;
    /// <summary>
    /// The server's own idea of the session key. It must equal the client's, so tests that skip the
    /// login set it to NetGlobalData.xxtea2 before they send.
    /// </summary>
    XXTEA? sessionKey;
    HttpStatusCode status = HttpStatusCode.OK;
    /// <summary>
    /// Gives the bytes of the HTTP answer for a request; null makes the server break the connection
    /// instead.
    /// </summary>
    Func<ProtocolReq, Task<byte[]?>> answer;

    public BinaryWebClientTests()
    {
        answer = request => Task.FromResult<byte[]?>(WebBody.WriteAnswer(Answer(request, new EmptyRes())));
        var url = $"http://127.0.0.1:{FreePort()}/";
        listener.Prefixes.Add(url);
        listener.Start();
        // Not awaited, since the loop lasts as long as the listener. The call returns at its first
        // wait for a request.
        _ = Serve();
        client = new BinaryWebClient(url + "Gate.aspx") { Handler = this };
        NetGlobalData.Suid = 0;
        NetGlobalData.PacketNo = 0;
    }

    public void Dispose()
    {
        client.Dispose();
        listener.Close();
    }

    /// <summary>
    /// Port 0 lets the system choose a free port. The probe is closed on return, which frees the
    /// port for the listener.
    /// </summary>
    static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    /// <summary>
    /// Echoes the user and packet numbers of the request, so an event that shows the answer's
    /// packet number also shows what the client had sent.
    /// </summary>
    static ProtocolRes Answer(ProtocolReq request, Protocol message) =>
        new()
        {
            UserNo = request.UserNo,
            PacketNo = request.PacketNo,
            Result = ResultCode.Success,
            Protocol = message,
        };

    async Task Serve()
    {
        while (listener.IsListening)
        {
            var context = await listener.GetContextAsync();
            // Each request is handled in its own task, so an answer that is held back does not
            // keep the loop from accepting the next request.
            _ = Task.Run(async () =>
            {
                var body = new MemoryStream();
                await context.Request.InputStream.CopyToAsync(body);
                // The head can be read without a key and must come first, because its mode tells
                // which key opens the rest.
                var head = WebBody.ReadHead(body.ToArray());
                var key = head.Mode switch
                {
                    CipherMode.Plain => null,
                    CipherMode.HandshakeKey => handshakeKey,
                    _ => sessionKey,
                };
                var request = WebBody.ReadRequest(body.ToArray(), key);
                lock (received)
                    received.Add((head, request));
                context.Response.StatusCode = (int)status;
                if (await answer(request) is { } bytes)
                    context.Response.Close(bytes, false);
                else
                    context.Response.Abort();
            });
        }
    }

    /// <summary>
    /// Calls Process from the test's own thread until the condition holds. After ten seconds it
    /// fails and lists the events so far, so a lost answer cannot hang the run.
    /// </summary>
    void Pump(Func<bool> until)
    {
        var clock = Stopwatch.StartNew();
        while (!until())
        {
            Assert.True(clock.ElapsedMilliseconds < 10_000, "no answer: " + string.Join(", ", events));
            client.Process();
            Thread.Sleep(1);
        }
    }

    void BinaryWebClientHandler.OnHandShaked(HandShakeRes response, ResultCode result, DateTime serverTime) =>
        events.Add($"shaken {result}");

    void BinaryWebClientHandler.OnAuthenticated(AuthRes response, ResultCode result) => events.Add($"authenticated {result}");

    void BinaryWebClientHandler.OnProcess(ReqAndRes exchange)
    {
        // The handler, not the test, moves the packet number on. Queued requests come out as 0, 1,
        // 2 only if the client takes the number when it sends and not when the request is queued.
        NetGlobalData.PacketNo++;
        events.Add($"{exchange.Res.Protocol!.Packet} {exchange.Res.PacketNo}");
        // The event is noted before the throw, so a test sees both the answer and what the client
        // makes of the exception.
        if (exchange.Res.Protocol is SummonRes)
            throw new InvalidOperationException("a handler's mistake");
    }

    void BinaryWebClientHandler.OnProcessTimeOut(Protocol request) => events.Add($"lost {request.Packet}");

    void BinaryWebClientHandler.OnConnectionError(string message) => events.Add("broken");

    [Fact]
    public void LoginInstallsTheKeysAndQueuedRequestsGetTheirOwnNumbers()
    {
        answer = request =>
        {
            switch (request.Protocol)
            {
                case HandShakeReq:
                    handshakeKey = new XXTEA(1, 2, 3, 0xFFFFFFFF);
                    return Reply(
                        new HandShakeRes
                        {
                            Key1 = 1,
                            Key2 = 2,
                            Key3 = 3,
                            Key4 = 0xFFFFFFFF,
                        }
                    );
                case AuthReq:
                    return Reply(new AuthRes());
                case LogInReq:
                    // The client can build the same session key only from the Hash in this answer,
                    // so the answer itself still goes out under the handshake key.
                    sessionKey = handshakeKey!.With(77);
                    return Reply(new LogInRes { UserNo = 42, Hash = 77 }, CipherMode.HandshakeKey, handshakeKey);
                default:
                    return Reply(new EmptyRes(), CipherMode.SessionKey, sessionKey);
            }

            Task<byte[]?> Reply(Protocol message, CipherMode mode = CipherMode.Plain, XXTEA? key = null) =>
                Task.FromResult<byte[]?>(WebBody.WriteAnswer(Answer(request, message), mode, key));
        };
        client.RequestHandShake();
        Pump(() => events.Count == 1);
        // Four requests are queued without waiting. The later ones need the key and the user
        // number that the login answer brings, so they must not be made ready for sending too
        // early.
        client.RequestAuth4PC("Ada");
        client.Request(new LogInReq { Region = "" });
        client.Request(new EmptyReq());
        client.Request(new EmptyReq());
        Pump(() => events.Count == 5);

        Assert.Equal(["shaken Success", "authenticated Success", "LogInRes 0", "EmptyRes 1", "EmptyRes 2"], events);
        // The handshake goes out plain (0), authentication and login under the handshake key (1),
        // the rest under the session key (2). User number 42 appears once the login is answered.
        Assert.Equal([0, 1, 1, 2, 2], received.Select(request => (int)request.Head.Mode));
        Assert.Equal([0, 0, 0, 42, 42], received.Select(request => request.Head.UserNo));
        Assert.Equal([0, 0, 0, 42, 42], received.Select(request => request.Request.UserNo));
    }

    [Fact]
    public void TimeOutDropsTheQueueAndTheLateAnswerIsIgnored()
    {
        sessionKey = NetGlobalData.xxtea2;
        var calls = 0;
        var late = new TaskCompletionSource();
        // Holds back the first answer until late is set; later requests are answered at once.
        answer = async request =>
        {
            if (Interlocked.Increment(ref calls) == 1)
                await late.Task;
            return WebBody.WriteAnswer(Answer(request, new EmptyRes()));
        };
        client.Request(new SummonListReq());
        client.Request(new EmptyReq());
        client.Request(new EmptyReq());
        Pump(() => calls == 1);
        // Shortened only after the first request has reached the server, so that a request under
        // way is what times out. The limit is raised again before the new requests, which would
        // otherwise be lost too.
        client.TimeOut = 1;
        Pump(() => events.Count == 1);
        client.TimeOut = 10_000;
        late.SetResult();
        client.Request(new EmptyReq());
        client.Request(new EmptyReq());
        Pump(() => events.Count == 3);
        // Three requests give one loss, because the two waiting behind the first are dropped
        // unsent. The loss never reached OnProcess, so the new requests start again at packet
        // number 0.
        Assert.Equal(["lost SummonListReq", "EmptyRes 0", "EmptyRes 1"], events);
        // The request that timed out and the two new ones; the dropped ones never arrived.
        Assert.Equal(3, received.Count);
    }

    [Theory]
    [InlineData(HttpStatusCode.InsufficientStorage)]
    [InlineData(HttpStatusCode.BadRequest)]
    public void ServerThatCannotHelpIsToldFromALostLineAndAtOnce(HttpStatusCode refusal)
    {
        status = refusal;
        client.Request(new EmptyReq());
        Pump(() => events.Count > 0);
        Assert.Equal("lost EmptyReq", events[^1]);
        // 507 sets LacksRoom and 400 sets HasUnknownKey, and neither sets the other.
        Assert.Equal(
            (refusal == HttpStatusCode.InsufficientStorage, refusal == HttpStatusCode.BadRequest),
            (client.LacksRoom, client.HasUnknownKey)
        );
        events.Clear();
        status = HttpStatusCode.InternalServerError;
        client.Request(new EmptyReq());
        Pump(() => events.Count == 1);
        // A later failure of another kind, here 500, must clear the flag of the earlier refusal.
        Assert.False(client.LacksRoom || client.HasUnknownKey);
    }

    /// <summary>
    /// Spaces only part the fields: two bytes of head, then user number (8 bytes), packet number
    /// (4), result (2) and message id (2), low byte first. So 0B00 is id 11, which has no message.
    /// </summary>
    public static TheoryData<string, string> UselessAnswers =>
        new()
        {
            { "no answer", "" },
            { "one byte", "00" },
            { "an unknown message", "0000 0000000000000000 00000000 0100 0B00" },
            { "another key", "0200 00000000000000000000000000000000" },
            { "no packed bytes", "0001 0000000000000000 00000000 0100 0F01" },
        };

    [Theory]
    [MemberData(nameof(UselessAnswers))]
    public void UselessAnswerIsReportedAndEndsAsTimeOut(string what, string bytes)
    {
        sessionKey = NetGlobalData.xxtea2;
        answer = _ => Task.FromResult(bytes == "" ? null : Convert.FromHexString(bytes.Replace(" ", "")));
        client.Request(new EmptyReq());
        Pump(() => events.Count == 1);
        // The useless answer must first be reported while the time limit is still long; shortening
        // it then brings on the loss.
        client.TimeOut = 1;
        Pump(() => events.Count == 2);
        Assert.True(events is ["broken", "lost EmptyReq"], what);
    }

    [Fact]
    public void ServerThatIsStartedAnewGetsTheRequestOnceAndWithoutATimeOut()
    {
        sessionKey = NetGlobalData.xxtea2;
        listener.Stop();
        client.Request(new EmptyReq());
        Pump(() => events.Count == 1);
        listener.Start();
        // Stopping the listener ended the first loop, so a new one is needed. The test does not
        // call Request again: the client must repeat the request by itself, and the server must
        // see it once.
        _ = Serve();
        Pump(() => events.Count == 2);
        Assert.Equal(["broken", "EmptyRes 0"], events);
        Assert.Single(received);
    }

    [Fact]
    public void HandlersMistakeCountsAsLostRequest()
    {
        sessionKey = NetGlobalData.xxtea2;
        answer = request => Task.FromResult<byte[]?>(WebBody.WriteAnswer(Answer(request, new SummonRes())));
        client.Request(new SummonReq());
        Pump(() => events.Count == 2);
        Assert.Equal(["SummonRes 0", "lost SummonReq"], events);
    }
}
