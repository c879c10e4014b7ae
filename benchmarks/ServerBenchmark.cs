/*
 * Times requests between a real client and a real server in one process. The class is the client's
 * handler: Ask sends a request, and Wait pumps the client until a callback has put the response
 * into the answer field. Start has to shake hands, authenticate and log in, in this order, before
 * it fills the account on the server's side.
 */
using BenchmarkDotNet.Attributes;
using Kestrin.Data;
using Kestrin.Server;

namespace Kestrin.Benchmarks;

/// <summary>
/// From the click to the callback, with client and server on one machine and an account of 300 heroes and 1,000 orbs: the aims
/// are 5 ms for a small operation and 30 ms for the whole account.
/// </summary>
public class ServerBenchmark : BinaryWebClientHandler
{
    const int Heroes = 300;
    const int Orbs = 1000;

    readonly string folder = Directory.CreateTempSubdirectory("kestrin-benchmark-").FullName;
    LocalServer server = null!;
    BinaryWebClient client = null!;
    /// <summary>
    /// Null while a response is awaited.
    /// </summary>
    Protocol? answer;
    /// <summary>
    /// The hero added last, which LockHero locks and unlocks.
    /// </summary>
    long hero;
    /// <summary>
    /// Flipped by each LockHero, so that no request repeats the state that the one before it asked
    /// for.
    /// </summary>
    bool isLocked;

    [GlobalSetup]
    public void Start()
    {
        server = LocalServer.Start(
            new ServerOptions { Data = folder, Tables = new TableFolder(Kestrin.Tests.Checkout.Path("content/tables")) }
        );
        client = new BinaryWebClient(server.GateUrl) { Handler = this };
        client.RequestHandShake();
        Wait();
        client.RequestAuth4PC("Ada");
        Wait();
        Ask(
            new LogInReq
            {
                HalvornPID = "Ada",
                UserName = "Ada",
                OSType = eOSType.OS_PC,
                Region = "",
            }
        );
        server.Game.Run(() =>
        {
            var call = new Call(server.Game, server.Game.Store.FindAccount(NetGlobalData.Suid)!);
            // Starts at 3 and so adds 297 heroes.
            for (var n = 3; n < Heroes; n++)
                hero = call.Gifts.AddHero(701)._nUnitNo;
            for (var n = 0; n < Orbs; n++)
                call.Gifts.AddOrb(1015);
        });
        LoadAccount();
    }

    [GlobalCleanup]
    public void Stop()
    {
        client.Dispose();
        server.Dispose();
        Directory.Delete(folder, true);
    }

    /// <summary>It changes one hero, which is stored before the answer leaves.</summary>
    [Benchmark]
    public Protocol LockHero() => Ask(new UnitLockReq { nUnitNo = hero, bLock = isLocked = !isLocked });

    [Benchmark]
    public Protocol LoadAccount()
    {
        // Each load sends the packet number 1 again, however many requests went before; its
        // success raises the number in OnProcess.
        NetGlobalData.PacketNo = 1;
        return Ask(new LoadUserInfoReq { UserNo = NetGlobalData.Suid });
    }

    Protocol Ask(Protocol request)
    {
        client.Request(request);
        return Wait();
    }

    Protocol Wait()
    {
        // Cleared first, or the previous response would end the wait at once.
        answer = null;
        // There is no pause between the calls, as it would be part of the measured time.
        while (answer is null)
            client.Process();
        return answer;
    }

    void BinaryWebClientHandler.OnHandShaked(HandShakeRes response, ResultCode result, DateTime serverTime) => answer = response;

    void BinaryWebClientHandler.OnAuthenticated(AuthRes response, ResultCode result) => answer = response;

    /// <summary>
    /// Failures throw, because no answer would ever come and Wait would go on for good.
    /// </summary>
    void BinaryWebClientHandler.OnConnectionError(string message) => throw new IOException(message);

    void BinaryWebClientHandler.OnProcessTimeOut(Protocol request) => throw new TimeoutException(request.Packet.ToString());

    void BinaryWebClientHandler.OnProcess(ReqAndRes exchange)
    {
        // A refusal must not pass for a quick success in the figures.
        if (exchange.Res.Result != ResultCode.Success)
            throw new InvalidOperationException(exchange.Res.Result.ToString());
        NetGlobalData.PacketNo++;
        answer = exchange.Res.Protocol;
    }
}
