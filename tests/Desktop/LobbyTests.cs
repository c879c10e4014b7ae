/*
 * Drives the lobby by scripts of clicks, keys and waits, and then checks the client's or the
 * server's state directly. The constructor signs a player in for each test, so each begins with
 * the windows that greet a newcomer; most tests close these with Greeting first. What a script
 * expects or waits for is a check as well, which is why some tests assert little or nothing
 * themselves. Visits go to neighbours taken from the server's own store.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Chat;
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>The real lobby with its real server, without a window.</summary>
public sealed class LobbyTests : ScreenTest
{
    public LobbyTests() => SignIn.Run(Name, "Lobby");

    /// <summary>What a new player reads first.</summary>
    const string Greeting = """
        wait weekWindow 60
        key escape
        wait monthWindow
        key escape
        sleep 1
        """;

    /// <summary>
    /// Sorted, so that two looks can be compared whatever order the pawns are found in. Each use
    /// looks again; a test that needs the earlier team has to keep it.
    /// </summary>
    static string[] Heroes => [.. World.FindAll<ALobbyPawn>().Select(pawn => pawn.Object.Parent!.Name).Order()];

    [Fact]
    public void A_new_player_is_greeted_and_finds_every_window()
    {
        PlayFile("lobby.drive");
    }

    [Fact]
    public void A_ship_sails_round_in_the_distance()
    {
        Play("wait weekWindow 60");
        var ship = UGameStatices.FindChildrenGameObject(World.Find<AAirshipActor>()!.Object, "passing-ship")!;
        // The direction is kept before time passes. 20 degrees in 10 seconds is 2 a second, or a
        // full round in three minutes.
        var before = ship.Forward;
        Play("sleep 10");
        Assert.Equal(20, Vectors.Angle(before, ship.Forward), 1f);
    }

    [Fact]
    public void Mail_is_received_words_are_said_and_settings_stay()
    {
        PlayFile("social.drive");
        Assert.Equal($"{NetGlobalData.Suid}", GameEventLog.Events.Last().PcSeq);
        // Mail that has been received must be gone from the server's account, not just from the
        // screen.
        Assert.Empty(Server.Game.Run(() => Server.Game.Store.FindAccount("Ada")!.Mails));

        // As at the next start.
        UClientGameDataUtil.LoadClientData();
        // Taken after loading, so the values come from what was stored and not from what the
        // windows left in memory.
        var settings = UClientGameDataUtil.clientData;
        Assert.Equal(
            (UPlayerSystemData.EQualityLevel.Low, false, false, true),
            (settings.eQualityLevel, settings.isClearVibration, settings.noticePush, settings.bgmVolume < 1)
        );
    }

    [Fact]
    public void Its_windows_outlast_a_screen_that_had_to_be_loaded_anew()
    {
        Play(Greeting);
        // As after a battle, which drops the menus.
        CommonSceneManager.Instance.DestroyScene(SceneName.Help);
        // Help has to be loaded again at the click. The clicks after the way back are the real
        // check: the lobby's boost window must still open and close.
        Play(
            """
            click etcBtn
            sleep 0.3
            click helpBtn
            wait btnGoBack
            sleep 1
            click btnGoBack
            wait bottom
            sleep 1
            click boostBtn
            sleep 0.5
            click boosts/Window/CloseButton
            """
        );
    }

    [Fact]
    public void A_locked_way_says_when_it_opens_also_after_another_screen()
    {
        // Played once before and once after another screen, so it must leave the lobby as it found
        // it: the key closes the message and nothing else.
        const string Locked = "click pvpBtn\nwait lockDescLabel\nsleep 0.5\nkey escape\nsleep 0.5\n";
        Play(
            Greeting
                + "\n"
                + Locked
                + "click composeBtn\nwait btnGoBack\nsleep 1\nclick btnGoBack\nwait bottom\nsleep 1\n"
                + Locked
        );
        // Had the key done more than close the message, another screen would be active here.
        Assert.Equal(SceneName.Lobby, CommonSceneManager.Instance.CurrentActiveScene());
    }

    [Fact]
    public void Windows_spring_up_and_settle()
    {
        Play($"{Greeting}\nclick boostBtn");
        var window = World.Find("boosts")!.Below<PopupScaleShowInEffect>()!.Transform;
        // The window must first grow beyond its size, to over 1.04, which is seen only if the
        // frames are watched right after the click.
        Until(() => window.LocalScale.X > 1.04f);
        Play("sleep 0.3");
        // Compared exactly: the effect has to end on 1 and not merely near it.
        Assert.Equal(1, window.LocalScale.X);
    }

    [Theory]
    [InlineData("click boostBtn")]
    [InlineData("click composeBtn\nwait btnGoBack")]
    public void The_back_key_sounds_like_the_back_button(string way)
    {
        // The two ways lead to a window over the lobby and to a screen of its own.
        Play($"{Greeting}\n{way}\nsleep 1");
        var played = ((NoSound)Audio.Device).Played;
        // Forgets the sounds of the greeting and of the way there. The device goes on filling this
        // same list, so afterwards it holds only what the key caused.
        played.Clear();
        Play("key escape");
        Assert.Equal(["press_back"], played.Select(clip => clip.Name));
    }

    /// <summary>
    /// The script runs after the services have been opened once; the number is how far right the
    /// boost button must stand at its end. Two more clicks close and open them, which gives 24, and
    /// one more click only closes them, which gives 0. Pauses of 0.08 seconds click again well
    /// before the 0.4 that the others allow for settling.
    /// </summary>
    [Theory]
    [InlineData("sleep 0.4", 24)]
    [InlineData("sleep 0.08\nclick googlePlusBtn\nsleep 0.08\nclick googlePlusBtn\nsleep 0.4", 24)]
    [InlineData("sleep 0.08\nclick googlePlusBtn\nsleep 0.4", 0)]
    [InlineData("sleep 0.4\nkey escape\nsleep 0.4", 0)]
    [InlineData("sleep 0.4\nkey escape\nsleep 0.4\nclick etcBtn\nsleep 0.4", 24)]
    [InlineData("sleep 0.08\nclick helpBtn\nwait btnGoBack\nsleep 1\nclick btnGoBack\nwait bottom\nsleep 1", 0)]
    public void The_boosts_stand_aside_only_while_the_game_services_are_shown(string script, int way)
    {
        Play(Greeting);
        var hud = World.Find<Client.Lobby.HUDCtrl>()!;
        // Single throws unless the button is seen exactly once, so it must be visible whenever it
        // is measured.
        float Place() => Driver.Seen().Single(widget => widget.Object == hud.boostBtn).X;
        var home = Place();
        // Hidden after its home place is measured, so it is away while the services open and must
        // find the right place when it comes back.
        hud.boostBtn.SetActive(false);
        Play($"click etcBtn\nsleep 0.4\nclick googlePlusBtn\n{script}");
        // A boost may begin meanwhile.
        hud.SetBoost();
        Assert.Equal(home + way, Place(), 0.1f);
    }

    [Fact]
    public void What_others_talk_about_is_introduced()
    {
        Play(Greeting);
        // The windows are opened directly by kind and number, without anybody having to write in
        // the chat.
        UIPreviewPopupManager.instance!.SetPreviewInform(UIPreviewPopupManager.EPreviewType.Unit, 221);
        // The first key closes the skill's text and the second the hero's window; the last line
        // fails if either stays.
        Play(
            """
            sleep 1
            expect Maud
            click main
            sleep 0.3
            expect Silence, Please
            key escape
            key escape
            expect not Maud
            """
        );
        UIPreviewPopupManager.instance.SetPreviewInform(UIPreviewPopupManager.EPreviewType.Orb, 11085, 1051);
        Play("expect Cup Emblem\nexpect +0.6%\nkey escape");
        // Taken from the server's store, so that the visit at the end has somebody to go to. The
        // name shown is the one given here.
        var neighbour = Neighbours.Of(Server.Game.Store).Steps.Keys.First();
        UIPreviewPopupManager.instance.SetPreviewInform(UIPreviewPopupManager.EPreviewType.User, 0, 0, neighbour, "Siskin");
        Play(
            """
            expect Siskin
            sleep 0.5
            click inviteBtn
            sleep 0.5
            expect or about to become one
            click visitBtn
            wait profile
            """
        );
    }

    [Fact]
    public void A_visit_shows_the_other_team_and_the_way_home()
    {
        Play(Greeting);
        // A copy from before the visit, for both comparisons below.
        var own = Heroes;
        // The chat is left open with its list of channels, so that the visit has something to
        // close.
        Play("click chattingBtn\nsleep 0.5\nclick channelSelectButton\nsleep 0.3");
        Visits.VisitLobby(Neighbours.Of(Server.Game.Store).Steps.Keys.Last());
        Play(
            """
            wait profile
            sleep 2
            expect Add friend
            expect not Adventure
            """
        );
        Assert.Equal(EUnitNetworkType.Friend, Player.currentNetworkType);
        Assert.False(UIChattingManager.instance!.IsOpen);
        Assert.NotEqual(own, Heroes);
        // Two steps back: from the team to the friend's ship, and from there home.
        Play(
            """
            click buddySceneUnitBtn
            wait teamInform
            sleep 1
            click btnGoBack
            wait profile
            sleep 2
            click btnGoBack
            wait left
            sleep 2
            expect Adventure
            """
        );
        Assert.Equal(EUnitNetworkType.Player, Player.currentNetworkType);
        // The own team has to stand there again, not just the own lobby's buttons.
        Assert.Equal(own, Heroes);
    }

    [Fact]
    public void A_visit_after_a_versus_battle_leads_back_to_the_versus_lobby_from_its_first_moment()
    {
        Play(Greeting);
        // Set by hand in place of a battle; it is what sends the way back to the versus lobby.
        Player.isVisitFriendFromPVPScene = true;
        UGameProtocol.instance.RequestVisitUserInfo(
            () =>
            {
                // As after a battle: the menus' shared list has to be loaded anew, and the back key comes first.
                World.Destroy(World.FindByTag(UGameStatices.CONST_TAG_UnitScrollView)!.Root);
                // The back button is pressed in the same callback, with no frame between, so the
                // way back must be known as soon as this returns.
                Visits.ResponseVisitSuccess(null, isAllStackRemove: true);
                World.Find<CommonTopMenuCtrl>()!.OnBtnBack();
            },
            Neighbours.Of(Server.Game.Store).Steps.Keys.Last()
        );
        Play("wait normalBanner");
        // The mark must be used up by this one return.
        Assert.False(Player.isVisitFriendFromPVPScene);
    }
}
