/*
 * Walks through menus with scripted clicks and back-key presses, and checks the texts on screen
 * and, for some walks, the scene that is active at the end. Each test opens a scene by name with
 * Open, which can also prepare the player's data on the server. Play then runs a script with one
 * command a line, in order, so a wait or sleep has to precede a command that needs the next
 * screen. Some tests also change the server or the client's tables between two scripts.
 */
using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

public sealed class MenuWalkTests : ScreenTest
{
    [Fact]
    public void TheBackKeyLeadsOutOfEveryDepth()
    {
        Open("Ways");
        Play(
            """
            click ReinforceLeader
            wait heroListPlace
            sleep 0.5
            click SortButton
            expect Knock back
            key escape
            expect not Knock back
            click getOperatorPopupBtn
            expect Find heroes
            key escape
            sleep 0.2
            expect After reinforcing
            key escape
            wait airshipIntroSkipBtn
            key escape
            wait weekWindow 5
            key escape
            wait monthWindow
            key escape
            sleep 1
            key escape
            expect Leave the game?
            key escape
            expect not Leave the game?
            """
        );
        // The last escape only closes the question about leaving, so the walk ends in the lobby.
        Assert.Equal(SceneName.Lobby, CommonSceneManager.Instance.CurrentActiveScene());
    }

    [Fact]
    public void AWindowThatIsClosedAsItOpensIsNoError()
    {
        Open("HeroUpgrade");
        Play("wait optionBtn\nsleep 3\nclick optionBtn\nkey escape\nsleep 1");
    }

    [Fact]
    public void TheBackKeyWaitsForAScreenThatIsOnItsWay()
    {
        Open("HeroUpgrade");
        // The first escape follows the click at once, before spot1 has appeared.
        Play("wait optionBtn\nsleep 3\nclick goldChargeBtn\nkey escape\nwait spot1\nsleep 0.6\nkey escape\nsleep 0.5");
        Play("key escape\nsleep 2\nexpect not Leave the game?");
        Assert.Equal(SceneName.Lobby, CommonSceneManager.Instance.CurrentActiveScene());
    }

    [Fact]
    public void ALostConnectionIsToldAndTheScreenGoesOn()
    {
        Open("Ways", call => call.Gifts.AddHero(701));
        Play(
            """
            click ReinforceLeader
            wait heroListPlace
            click autoSelectBtn
            click reinforceBtn
            """
        );
        var startAgain = StopServer();
        var client = AWebClientModule.instance!.client;
        var usualTimeOut = client.TimeOut;
        // Attempts fail quickly this way. The usual limit returns before the server does, so that
        // the retry has its full time.
        client.TimeOut = 50; // milliseconds of each attempt
        Play("click confirmBtn");
        Until(() => UIBaseCtrl.GetActivePopup() == UISystemDialog.instance);
        Play("expect The line dropped");
        client.TimeOut = usualTimeOut;
        startAgain();
        Play("click Try again");
        Until(() => World.Find("closeBtn") != null);
    }

    /// <summary>The server went on with a backup, for instance. To send the request again wouldn't help.</summary>
    [Fact]
    public void AServerThatDoesNotKnowTheGamesKeyAsksToSignInAgain()
    {
        Open("Ways");
        // Only the server's key changes. The client goes on with the old one.
        OnServer(call => call.Get<Session>().Key = Session.NewKey());
        Play("click ReinforceLeader\nwait oneBtn_Dialog\nexpect Please sign in again\nclick confirmButton\nwait Certification");
    }

    [Fact]
    public void ScreensSpeakTheLanguageInWhichTheyAreMade()
    {
        Open("Ways");
        Play("click ReinforceLeader\nexpect After reinforcing");
        ULanguageSetting.SetLanguage("Korean");
        // The tables are loaded again for the new language, and the old scenes go, so that
        // World.Load makes the screen from Korean texts.
        UGameTableManager.Reset();
        Assert.True(UGameTableManager.Instance.LoadFullCSV());
        CommonSceneManager.Instance.DestoryAllScene();
        UIBaseCtrl.DestroyDontDestroyObject();
        World.Load("Ways");
        Play("sleep 0.2\nclick ReinforceLeader\nexpect 강화 뒤\nexpect not After reinforcing");
    }
}
