/*
 * Plays the game's start inside the test process, against a server on a folder of its own and a
 * fixture that publishes the downloads. The constructor points the shared settings (storage,
 * network, server address) at these, and CleanUp points them elsewhere again. A test calls Start
 * to load a new world at the first scene, then feeds it script lines through Play or PlayFile, and
 * reaches into scene objects where it needs a state that the script doesn't bring about. A further
 * Start in the same test stands for the next launch, since files, accounts and downloads stay.
 */
using Kestrin.Client;
using Kestrin.Client.CashStore;
using Kestrin.Client.Tests;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

/// <summary>Plays the normal start through the game's own scenes: title, download, name, lobby.</summary>
public sealed class StartTests : GameTest
{
    /// <summary>
    /// Holds the client's storage and, under "server", the server's accounts, so a second Start in
    /// a test finds what the first one left.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-start-").FullName;
    readonly ContentFixture downloads = new();
    /// <summary>
    /// Some tests put another server here. CleanUp disposes only the one that the field holds at
    /// the end, so a test disposes the old one before it replaces it.
    /// </summary>
    LocalServer server;

    public StartTests()
    {
        Storage.Use(folder);
        Device.Network = Reachability.ReachableViaLocalAreaNetwork;
        // Everything is at hand but for one small bundle.
        downloads.AlsoListed = [.. "linnet rook pipit unit_701 unit_711 unit_721".Split(' ').Select(name => $"figures/{name}")];
        downloads.Publish("1.0.0", ("outgameres.bundle", "downloaded"));
        server = StartServer();
        GameServers.Use($"{server.Address}");
    }

    /// <summary>
    /// Every server of a test uses the same data folder. A second one can't start there while the
    /// first still runs, which one test relies on. Without a version, ClientVersion stays null.
    /// </summary>
    LocalServer StartServer(Version? clients = null) =>
        LocalServer.Start(
            new ServerOptions
            {
                ClientVersion = clients,
                Time = new ServerClock(followsFrames: true),
                Data = Path.Combine(folder, "server"),
                Tables = new TableFolder(Checkout.Path("content/tables")),
            }
        );

    /// <summary>
    /// Replaces the world but leaves server, storage and downloads as they are.
    /// </summary>
    void Start()
    {
        StartWorld();
        World.Load("Logo");
    }

    [Fact]
    public void ThePlayerReachesTheLobbyAndIsAskedForDownloadsOnlyOnce()
    {
        Start();
        PlayFile("first-start.drive");
        Play("wait weekWindow");
        var settings = UClientGameDataUtil.clientData;
        Assert.Equal(("English", Language.Japanese), (settings.gameLanguage, settings.gameVoice));
        // The session ends: back to the title, and in again.
        AWebClientModule.instance!.GotoLogin();
        // The same script has to fit both ways back in: GotoLogin within the running world here,
        // and a new world further down.
        PlayFile("second-start.drive");
        Play("wait optionBtn");
        // The sparks below the finger outlast the session.
        Assert.Single(World.FindAll<UIMainCameraTouch>());
        Start();
        PlayFile("second-start.drive");
    }

    [Fact]
    public void WhoeverPlaysThePuzzleDuringTheDownloadLeavesItWhenTheyLike()
    {
        Start();
        Play("wait oneBtn_Dialog");
        // The puzzle opens while the question about the download still stands; the first click of
        // the script then confirms that question.
        World.Find<ULauncherCtrl>()!.OnBtnPlayPuzzle();
        // Escape has to take away the help without asking whether to leave. Both rounds expect
        // "29." after three seconds, so the second shows that a retry begins afresh. The finished
        // download only offers its button, and the login comes after the click on it.
        Play(
            """
            click confirmButton
            wait downloadDoneBtn
            key escape
            expect not How to play
            expect not Leave the game?
            sleep 3
            expect 29.
            wait retryBtn
            sleep 0.3
            click retryBtn
            sleep 3
            expect 29.
            click downloadDoneBtn
            wait LocalLogin
            """
        );
    }

    [Fact]
    public void AnotherLanguageHoldsFromTheNextTitleOn()
    {
        Start();
        PlayFile("first-start.drive");
        PlayFile("language.drive");
        PlayFile("second-start.drive");
        ExpectKorean();
        // The second new start shows that the choice was stored and didn't just last for one
        // world.
        Start();
        PlayFile("second-start.drive");
        ExpectKorean();
        // Chosen on another page just before.
        Assert.Equal(UPlayerSystemData.EQualityLevel.Low, UClientGameDataUtil.clientData.eQualityLevel);

        // Reads the text from the loaded table, so it tells which language was loaded, whatever
        // the screen shows.
        static void ExpectKorean() => Assert.Equal("우편", UGameTableManager.Instance.GetGameStringTableText(280));
    }

    [Fact]
    public void TheNameFieldHasTheFocusTakesEnterAndOffersTheLastName()
    {
        Start();
        Play("wait oneBtn_Dialog\nclick confirmButton\nwait enterButton\nexpect 0/12");
        // Enter on an empty field brings a message, and escape closes only that: the field must
        // still have the focus afterwards.
        Play("key enter\nexpect Enter a name first\nkey escape\nexpect not Enter a name first");
        Assert.NotNull(TextInput.Focused);
        // The name has 13 letters. The field takes them all and counts 13/12; only enter refuses
        // them, and the text stays for correction.
        Play("type Persephonessa\nexpect 13/12\nkey enter\nexpect A name takes 2 to 12\nkey escape\nexpect Persephonessa");
        // Selecting all first makes the three letters replace the long name, hence 3/12.
        Play("key leftcontrol+a\ntype Ada\nexpect 3/12\nkey enter\nkey enter\nwait Lobby");

        // This saved flag serves as a marker for the client's data: it must outlast a start under
        // the same name and be false again under another.
        UClientGameDataUtil.clientData.selvasThemeIntroShow = true;
        UClientGameDataUtil.SaveClientData();
        Start();
        Play("wait enterButton\nexpect Ada\nkey enter\nwait Lobby");
        Assert.Equal("Ada", ULocalPlayer.Instance.netPlayerData.userNick);
        Assert.True(UClientGameDataUtil.clientData.selvasThemeIntroShow);

        Start();
        // Nothing is selected by hand here. The typed letters must still replace the offered name,
        // or the account would be called AdaBo.
        Play("wait enterButton\nexpect Ada\ntype Bo\nkey enter\nwait Lobby");
        Assert.Equal("Bo", ULocalPlayer.Instance.netPlayerData.userNick);
        Assert.False(UClientGameDataUtil.clientData.selvasThemeIntroShow);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ANameFromTheStoreIsOfferedAtTheNextStartAndOpensTheSameAccount(bool endsBeforeTheAnswer)
    {
        Start();
        Play("wait oneBtn_Dialog\nclick confirmButton\nwait enterButton\ntype Ada\nkey enter\nwait Lobby");
        var number = ULocalPlayer.Instance.netPlayerData.userNo;
        // The money for the purchase is set in the server's store, inside Run; the client logs in
        // again before it goes to the shop.
        server.Game.Run(() => server.Game.Store.FindAccount(number)!.Info.FreeRuby = 100);

        Start();
        Play("wait enterButton\nkey enter\nwait Lobby");
        Menus.GoTo(SceneName.Shop);
        Play("wait spot1\nsleep 0.6\nkey escape\nclick tab4Function\nsleep 0.2");
        World.Find<CashStoreMainCtrl>()!.GetProduct(CashStoreMainCtrl.NICK_NAME_CHANGE_GOODS_ID)!.GetPurchaseBtn()!.Click();
        Play(
            """
            sleep 0.2
            type Minto
            click checkBtn
            wait This name is free. It suits you.
            click nameConfirmBtn
            sleep 0.1
            """
        );
        if (endsBeforeTheAnswer)
        {
            // Here the session ends between the server's rename and the client's news of it. Once
            // the request is queued, the client is processed by hand, and then only the server is
            // polled, for up to ten seconds, until it knows Minto.
            World.Find("buyBtn")!.Get<Button>()!.Click();
            var client = AWebClientModule.instance!.client;
            Until(() => client.Waiting.Any(request => request.Packet == Packet.ShopGoodsBuyResultReq));
            client.Process();
            SpinWait.SpinUntil(() => server.Game.Run(() => server.Game.Store.FindAccount("Minto") != null), 10_000);
        }
        else
            Play("click buyBtn\nwait It's yours. Have fun with it.");

        Start();
        Play("wait enterButton\nexpect Minto\nkey enter\nwait Lobby");
        // The same number under the new name shows that the old account was opened and no second
        // one made.
        Assert.Equal(
            (number, "Minto"),
            (ULocalPlayer.Instance.netPlayerData.userNo, ULocalPlayer.Instance.netPlayerData.userNick)
        );
    }

    [Fact]
    public void AServerThatCannotStartIsNamedAndCanBeTriedAgain()
    {
        // The fixture's server is the other game on the same folder.
        GameServers.Use(() => $"{(server = StartServer()).Address}");
        Start();
        Play("wait twoBtn_DialogEx\nexpect Is the game running already?\nclick Try again\nsleep 1\nexpect running already");
        // StartServer threw before the assignment, so the field still holds the fixture's server.
        // With that gone the folder is free, and the next try runs the function again and stores
        // the new server.
        server.Dispose();
        Play("click Try again\nwait oneBtn_Dialog\nexpect MB");
    }

    [Fact]
    public void TheCauseIsToldInThePlayersLanguage()
    {
        // The message must be made from the kind of fault and the file name: the file is to be
        // shown, the exception's English sentence isn't.
        GameServers.Use(() => throw new SavedGamesException(SavedGamesFault.Damaged, "accounts.db", "It is damaged."));
        // CleanUp doesn't restore the languages, so the test does it itself, even when an
        // expectation fails.
        var languages = Device.Languages;
        Device.Languages = ["Korean"];
        try
        {
            Start();
            Play("wait twoBtn_DialogEx\nexpect 파일이 손상됐어요\nexpect accounts.db\nexpect not It is damaged\ncheck texts");
        }
        finally
        {
            Device.Languages = languages;
        }
    }

    [Fact]
    public void AServerThatCannotStartLetsThePlayerQuit()
    {
        // Unlike a fault in the saved games, this exception's own message is shown as it is.
        GameServers.Use(() => throw new IOException("The disk is read-only."));
        Start();
        Play("wait twoBtn_DialogEx\nexpect The disk is read-only.\nclick Quit");
        Until(() => World.IsQuitting, seconds: 5);
    }

    [Fact]
    public void ThePublishersSignInLeadsFromTheChannelsThroughANameToTheLobby()
    {
        Start();
        // This first start gets the download out of the way, so that the next one comes to the
        // lookup without a question.
        Play("wait oneBtn_Dialog\nclick confirmButton\nwait LocalLogin");
        // Without an SDK the launcher always goes on to the login by name, so it is stopped before its last step.
        Start();
        Until(() => Driver.Shows("Looking you up"));
        World.Find<ULauncherCtrl>()!.StopAllTasks();
        var screen = World.Find<ULoginCtrl>()!;
        HVSDKController.Instance.IsNewUser = true;

        // With the launcher stopped, the test sets the login's states by hand, beginning with the
        // data that the loading dialog shows.
        screen.LoadDlg.SetData("abc", 7);
        screen.SetState(LoginController.LoginState.LoadUserInfo);
        Play("expect Lv.7 abc");
        screen.SetState(LoginController.LoginState.SelectChannel);
        Play(
            """
            expect not Lv.7
            expect not Game centre
            click btnGuest
            wait loginButton
            expect not Sail as a guest
            key escape
            expect Stop choosing a name?
            click OK
            click btnGuest
            wait loginButton
            type A
            click loginButton
            expect 2 to 12
            key escape
            type Ada
            """
        );
        // The script has clicked btnGuest twice, and 30 is counted twice; the refused name "A"
        // adds none.
        Assert.Equal(2, GameEventLog.Events.Count(sent => sent.Values.GetValueOrDefault("CheckPoint") is "30"));
        // The stand-in for the SDK has no player number; the server is told who logs in by name instead.
        var isKnown = false;
        // The answer must be there before the script goes on to click the login button.
        AWebClientModule.instance!.OnRequestAuth4PC(_ => isKnown = true, null, "Ada");
        Until(() => isKnown);
        Play("click answer1\nclick answer2\nclick answer1\nexpect Fresh Aboard\nclick loginButton\nwait Lobby");
        Assert.Single(GameEventLog.Events, sent => sent.Values.GetValueOrDefault("CheckPoint") is "31");
        Assert.NotNull(ULocalPlayer.Instance.netPlayerData.FindTitleItem(6002));

        // A player whose account is known types no name.
        AWebClientModule.instance!.GotoLogin();
        Until(() => Driver.Shows("Looking you up"));
        World.Find<ULauncherCtrl>()!.StopAllTasks();
        HVSDKController.Instance.IsNewUser = false;
        ULocalPlayer.Instance.netPlayerData.userNick = "Ada";
        World.Find<ULoginCtrl>()!.SetState(LoginController.LoginState.SelectChannel);
        Play("click btnGuest\nwait Lobby");
    }

    [Fact]
    public void TheBackKeyAsksAtTheNameWhetherToLeave()
    {
        StartWorld();
        World.Load("LocalLogin");
        Play("wait nickNameRoot\nkey escape\nexpect Leave the game\nkey escape\nexpect not Leave the game");
        // On the way in the question would lie over what comes next.
        Play("type Ada\nkey enter\nkey escape\nsleep 3\nexpect not Leave the game");
        Assert.Null(World.Find<UQuorvin_Login>());
    }

    /// <summary>
    /// With patch 0 the question comes before the download, is dismissed and must not return at the
    /// name. With patch 1 nothing is played before the download, and the question must stand at the
    /// name. The last argument is the script's verb, put before the same text.
    /// </summary>
    [Theory]
    [InlineData(0, "wait cancelButton\nexpect A newer version is out\nclick cancelButton", "expect not")]
    [InlineData(1, "", "expect")] // with a patch
    public void ANewerVersionIsOfferedOnceInAStart(int patch, string before, string atTheName)
    {
        server.Dispose();
        server = StartServer(clients: new(1, 1, patch));
        GameServers.Use($"{server.Address}");
        downloads.Publish($"1.0.{patch}", ("outgameres.bundle", "downloaded"));
        Start();
        Play(before);
        Play($"wait oneBtn_Dialog\nclick confirmButton\nwait enterButton\nsleep 1\n{atTheName} A newer version is out");
    }

    [Fact]
    public void APatchThatComesDuringTheLoginLeadsBackToTheStart()
    {
        server.Dispose();
        // The server now wants 1.0.1 while the downloads stay at 1.0.0. Loading the login scene
        // directly skips the launcher, so the difference first shows in the handshake.
        server = StartServer(clients: new(1, 0, 1));
        GameServers.Use($"{server.Address}");
        StartWorld();
        World.Load("LocalLogin");
        Play(
            "wait oneBtn_Dialog\nexpect Your version is older\nexpect eHANDSHAKE_VERSION_DIFF\ncheck texts\nclick confirmButton\nwait Certification"
        );
    }

    /// <summary>The game's own texts aren't loaded yet.</summary>
    [Fact]
    public void ALineThatDropsAtTheStartIsAskedAboutInWords()
    {
        // The address stays set, but nobody answers there any more.
        server.Dispose();
        Start();
        Until(() => AWebClientModule.instance?.client.Waiting.Any() == true);
        // Shortened only once a request is waiting, so that the failure comes at once.
        AWebClientModule.instance!.client.TimeOut = 50; // milliseconds
        Until(() => UISystemDialog.instance?.IsActivePopup() == true, "the question");
        Play("sleep 0.5\nexpect The line dropped\nexpect Try again\nexpect To the title");
    }

    [Fact]
    public void ThePlainLauncherDownloadsAndLeadsStraightToTheLobby()
    {
        StartWorld();
        World.Load("PlainLauncher");
        Play("sleep 1.9\nexpect not New charts\nwait oneBtn_Dialog\nexpect not MB\nclick confirmButton\nwait loginButton");
        // Taking the list also empties it. That is why the second start can expect an empty one
        // when nothing is downloaded again.
        Assert.Equal(["outgameres.bundle"], downloads.TakeBundles());
        Play("click endFilm\nexpect not Play film\ntype Ada\nclick loginButton\nwait Lobby");

        StartWorld();
        World.Load("PlainLauncher");
        Play("wait loginButton");
        Assert.Empty(downloads.TakeBundles());
    }

    [Fact]
    public void ThePlainLauncherQuitsAfterAFailedDownload()
    {
        ExpectError("Don't Not Load cdnSetting == null");
        // The configuration names a server called Nobody, for which the launcher finds no
        // settings; the error this logs is announced beforehand.
        downloads.Configure("""<select_server value="Nobody" />""");
        StartWorld();
        World.Load("PlainLauncher");
        Play("wait oneBtn_Dialog\nexpect The line dropped\nclick confirmButton");
        Until(() => World.IsQuitting, seconds: 5);
    }

    /// <summary>
    /// Server and storage both use the folder, so the one is disposed and the other moved to memory
    /// before it is deleted.
    /// </summary>
    protected override void CleanUp()
    {
        SettingConfigScript.KestrinConfig = null;
        ULanguageSetting.SetLanguage("english");
        server.Dispose();
        downloads.Dispose();
        base.CleanUp();
        // Some of these tests leave a server that can't start.
        GameServers.Use("");
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Directory.Delete(folder, recursive: true);
    }
}
