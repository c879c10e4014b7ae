using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Client.Tests;

/// <summary>A world whose game server runs in the same process.</summary>
public abstract class OnlineTest : WorldTest
{
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-online-").FullName;

    protected LocalServer Server { get; private set; }

    protected static ULocalPlayer Player => ULocalPlayer.Instance;
    protected static UNetworkPlayerData Account => Player.netPlayerData;
    protected static UGameProtocol Game => UGameProtocol.instance;

    protected OnlineTest()
    {
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        GameTables.Use();
        ULocalPlayer.Reset();
        Server = Start();
        Connect();
    }

    LocalServer Start(int port = 0) =>
        LocalServer.Start(
            new ServerOptions
            {
                Data = folder,
                Tables = new TableFolder(Checkout.Path("content/tables")),
                Random = new Random(7),
                WarMatching = TimeSpan.Zero,
                Port = port,
            }
        );

    /// <summary>Stops the server; the same address answers again when it is started anew.</summary>
    protected void Restart()
    {
        var port = Server.Address.Port;
        Server.Dispose();
        Server = Start(port);
    }

    protected void Connect() => ULocalPlayer.Instance.CreateNetwork($"{Server.Address}");

    /// <summary>Asks the server and waits: the answer, or the code with which it refused.</summary>
    protected static object Ask(Action<UGameProtocol.OnParamDelegate, UGameProtocol.NonParamDelegate> request)
    {
        object? told = null;
        request(answer => told = answer, () => told = "refused");
        Until(() => told != null, "the answer");
        return told!;
    }

    protected static bool Ask(Action<UGameProtocol.NonParamDelegate, UGameProtocol.NonParamDelegate> request)
    {
        bool? told = null;
        request(() => told = true, () => told = false);
        Until(() => told != null, "the answer");
        return told!.Value;
    }

    /// <summary>As if the server had answered the request that was made last.</summary>
    protected static void Answer(Protocol answer, ResultCode result) =>
        Game.Receive(answer, result, AWebClientModule.instance!.client.Waiting.Last());

    /// <summary>The whole sign-in: handshake, name, login, account.</summary>
    protected static void LogIn(string name = "Ada")
    {
        var isIn = false;
        AccountEntry.Enter(name, () => isIn = true, code => Assert.Fail($"{(ResultCode)code}"));
        Until(() => isIn, "the account");
    }

    protected override void CleanUp()
    {
        Server.Dispose();
        Directory.Delete(folder, true);
    }
}
