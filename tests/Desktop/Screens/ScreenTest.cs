using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

/// <summary>The game's own screens and server: a player who signed in, and a script that does what a person would.</summary>
public abstract class ScreenTest : GameTest
{
    protected const string Name = "Ada";

    readonly string folder = Directory.CreateTempSubdirectory("kestrin-screens-").FullName;

    protected LocalServer Server { get; private set; }

    protected static ULocalPlayer Player => ULocalPlayer.Instance;

    /// <summary>A territory war begins as soon as the guild has signed up, unless a test wants to see the matching.</summary>
    protected virtual TimeSpan WarMatching => TimeSpan.Zero;

    protected ScreenTest()
    {
        Server = Start(0);
        GameServers.Use($"{Server.Address}");
    }

    LocalServer Start(int port) =>
        LocalServer.Start(
            new ServerOptions
            {
                Data = folder,
                Tables = new TableFolder(Checkout.Path("content/tables")),
                Random = new Random(7),
                ChatPause = TimeSpan.FromHours(1),
                WarMatching = WarMatching,
                Port = port,
                Time = new ServerClock(followsFrames: true),
            }
        );

    /// <summary>Gives back what starts it again at the same address.</summary>
    protected Action StopServer()
    {
        var port = Server.Address.Port;
        Server.Dispose();
        return () => Server = Start(port);
    }

    /// <summary>The server is away until the dialog about the lost request is shown.</summary>
    protected void LoseRequest(Action ask)
    {
        var startAgain = StopServer();
        var client = AWebClientModule.instance!.client;
        var usualTimeOut = client.TimeOut;
        client.TimeOut = 50; // milliseconds of each attempt
        ask();
        Until(() => UIBaseCtrl.GetActivePopup() == UISystemDialog.instance);
        Play("sleep 0.5\nexpect The line dropped");
        client.TimeOut = usualTimeOut;
        startAgain();
    }

    /// <summary>What the player asks for is refused, and the dialog that says so is closed.</summary>
    /// <param name="only">The answer that is refused, when several come.</param>
    protected void RefuseRequest(Action ask, Packet? only = null)
    {
        var operations = Server.Game.Operations;
        operations.Refuses = request => only == null || request + 1 == only;
        ask();
        Until(() => UIBaseCtrl.GetActivePopup() == UISystemDialog.instance, "the dialog about the refusal");
        operations.Refuses = _ => false;
        Play("sleep 0.5\nkey escape\nsleep 0.5");
    }

    /// <summary>
    /// The server does what was just asked, but too late; the player presses the back key all the while, and then asks again.
    /// </summary>
    protected void LoseAnswerImpatiently()
    {
        var module = AWebClientModule.instance!;
        var usualTimeOut = module.client.TimeOut;
        // While the test has the server's turn, the request arrives and waits until nobody listens any more.
        Server.Game.Run(() =>
        {
            module.client.Process();
            module.Enabled = false;
            Play("key escape\nkey escape\nsleep 0.5");
            module.client.TimeOut = 50; // milliseconds of each attempt
            module.Enabled = true;
            Until(() => UIBaseCtrl.GetActivePopup() == UISystemDialog.instance);
        });
        module.client.TimeOut = usualTimeOut;
        Play("sleep 0.5\nexpect The line dropped");
        UISystemDialog.ShowDelayUI(false);
        UISystemDialog.instance!.CloseWindow();
        Assert.True(UISystemDialog.IsWaitIndicatorShown, "The screen lies open while the request is sent again");
    }

    /// <summary>The server has answered the next request of this kind, but the answer arrives only after what happens meanwhile.</summary>
    protected static void HoldAnswer(Packet request, Action meanwhile)
    {
        var module = AWebClientModule.instance!;
        Until(() => module.client.Waiting.FirstOrDefault()?.Packet == request, $"{request}");
        module.Enabled = false;
        module.client.SendNext();
        module.client.Await();
        meanwhile();
        module.Enabled = true;
    }

    /// <summary>As in the options. It counts from the next sign-in, which loads the texts: call it before <see cref="Open"/>.</summary>
    protected static void ChooseLanguage(string language)
    {
        UClientGameDataUtil.LoadClientData();
        UClientGameDataUtil.clientData.gameLanguage = language;
        UClientGameDataUtil.SaveClientData();
    }

    /// <summary>Signs in and shows the scene.</summary>
    /// <param name="given">What the server's side gives the player beforehand.</param>
    /// <param name="progress">The last stage that the player has cleared, as with <c>--progress</c>.</param>
    /// <param name="tutorial">The current tutorial, as with <c>--tutorial</c>.</param>
    protected void Open(string scene, Action<Call>? given = null, int? progress = null, int? tutorial = null)
    {
        if (progress is { } stage)
            HeadStart.CreateAccount(Server.Game, Name, stage);
        if (given != null)
        {
            SignInTo("Preparing");
            OnServer(given);
        }
        SignInTo(scene, tutorial);
    }

    static void SignInTo(string scene, int? tutorial = null)
    {
        SignIn.Run(Name, scene, tutorial);
        Until(() => World.Active?.Name == scene, $"the scene {scene}");
    }

    /// <summary>The game ends and begins again; the server goes on.</summary>
    protected void Restart(string scene)
    {
        StartWorld();
        SignInTo(scene);
    }

    /// <summary>The values of the latest game event of this name.</summary>
    protected static JsonMap LastEvent(string name) =>
        GameEventLog.Events.Last(report => KestrinLogAPI.NameOf(report.LogId, report.DetailId) == name).Values;

    protected void OnServer(Action<Call> act) =>
        Server.Game.Run(() => act(new Call(Server.Game, Server.Game.Store.FindAccount(Name)!)));

    /// <summary>A hero joins from a letter that is opened over the screen.</summary>
    protected void ReceiveHero(int hero)
    {
        OnServer(call =>
        {
            call.Account.Mails.Clear();
            call.Post.Send(call.Account, eMailRecv.NOTIFY, eTableType.UNIT, hero, 1);
        });
        Play(
            "click mailBtn\nwait receive\nsleep 0.5\nclick receive\nclick unitSummonBtn\nexpect No mail\nclick CloseButton\nsleep 0.5"
        );
    }

    protected override void CleanUp()
    {
        base.CleanUp();
        Server.Dispose();
        Directory.Delete(folder, true);
    }
}
