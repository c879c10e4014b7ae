/*
 * Plays the world map as a player would and checks the state behind it. A test opens a scene at a
 * given progress, waits until the map is ready, runs text scripts of clicks, waits and expected
 * texts through Play, and then compares what the client holds, or by way of OnServer what the
 * server holds. MapTest has the shared way in, the shortcuts to the client's state and the check
 * that nothing blocks the screen. That state is global, so the shortcuts look it up afresh at
 * every read, and WaitForMap must have run before a test relies on the map.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.WorldMap;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;
using MapCtrl = Kestrin.Client.WorldMap.MainCtrl;

namespace Kestrin.Desktop.Tests;

/// <summary>What the tests of the world map share.</summary>
public abstract class MapTest : ScreenTest
{
    /// <summary>
    /// Null as long as the scene manager has no controller for the map. WaitForMap's pattern allows
    /// for that; the other shortcuts that go through Map don't.
    /// </summary>
    protected static MapCtrl Map => (MapCtrl)CommonSceneManager.Instance.GetSceneMainCtrl(SceneName.WorldMap)!;
    protected static INTERMISSION_STEP Step => Map.intermissionCtrl.currentStep;
    protected static int ChosenStage => Map.intermissionCtrl.teamSettingCtrl.selectStageSlot.StageID;
    /// <summary>
    /// The count that the client shows, which FirstRealmTests holds against the server's.
    /// </summary>
    protected static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);
    protected static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);
    protected static int Stamina => Player.playerWallet.GetStaminaCount(EStaminaType.Stamina_Stage);
    protected static UNetworkTeamData Team => Player.netPlayerData.CurrStageTeamData;

    /// <summary>
    /// The progress is the last stage the player has finished, so 10021 makes 10031 the next one,
    /// shown as 1 - 3. What a test needs beyond that, such as friends or rankings, it sets up on
    /// the server's data in given.
    /// </summary>
    protected void OpenMap(int? progress, Action<Call>? given = null)
    {
        Open("WorldMap", given, progress);
        WaitForMap();
    }

    /// <summary>
    /// Call it after every way that leads to the map, not just the first. A map that exists may
    /// still be loading or belong to a scene that isn't active yet, so both are awaited, and then
    /// the messages that would cover its buttons are closed.
    /// </summary>
    protected void WaitForMap()
    {
        Until(() => Map is { IsReady: true } && Map.IsActiveScene());
        CloseMessages();
    }

    /// <summary>Reads what the game has to tell, such as a new level.</summary>
    protected void CloseMessages()
    {
        // The first second gives messages time to appear, and the one after each key lets the next
        // come up. The auto play window counts as the end, since an escape there would stop the
        // auto play that a test may be about.
        for (Play("sleep 1"); UIBaseCtrl.GetActivePopup() is not (null or AutoPlayCtrl); )
            Play("key escape\nsleep 1");
    }

    /// <summary>A request or a fade may be under way at this very moment; what lasts is the fault.</summary>
    protected static void AssertNothingBlocks()
    {
        // Looks again after each step of the world and returns at the first moment when nothing
        // blocks. A mask that lifts after two seconds passes; one that is still up after five
        // fails with its name, the scene and the popup.
        for (var end = Clock.SinceStart + 5; Blocking() is { } what; World.Step())
            Assert.True(
                Clock.SinceStart < end,
                $"{what} on {CommonSceneManager.Instance.CurrentActiveScene()}, popup: {UIBaseCtrl.GetActivePopup()?.GetType().Name}"
            );
    }

    /// <summary>
    /// Names the first blocker it finds, for the failure message, and gives null when the screen is
    /// free. The mask and the touch blocker are read from the dialog's instance, so that has to
    /// exist.
    /// </summary>
    static string? Blocking() =>
        UISystemDialog.IsWaitIndicatorShown ? "The wait indicator shows"
        : UISystemDialog.instance!.blackMaskCtrl.rootWindow.ActiveSelf ? "The black mask is up"
        : UISystemDialog.instance.noTouchSprite.Object.ActiveSelf ? "Touches are blocked"
        : null;
}

public sealed class WorldMapTests : MapTest
{
    /// <summary>
    /// Goes by the button for the next stage to play, so the progress decides where it ends: 20051
    /// leads to the team of 2 - 6. The sleeps let one window settle before the next click.
    /// </summary>
    const string ToTeamStep = "click goOnBtn\nsleep 0.5\nclick nextStepBtn\nsleep 1\n";

    /// <summary>
    /// Remembers which lent hero stands in the first zone and looks for the same one in the next.
    /// In between the friendship ends on both sides, which must not take the hero out of a battle
    /// under way.
    /// </summary>
    [Fact]
    public void ALentHeroStaysToTheEndThoughTheFriendshipEndsMeanwhile()
    {
        OpenMap(20051, call => Friendships.Of(call).Bonds.ForEach(bond => bond.nState = eFriendState.FRIEND));
        Play(ToTeamStep + "click nextBtn\nsleep 0.5\nclick 0000002/hero1\nsleep 0.5\nclick teamMountBtn\nsleep 0.5");
        Play("click enterBtn\nwait buttonAuto 60\nsleep 3\nclick buttonAuto");
        var lent = UGameplayInfo.instance!.GetLocalRemotePawn(ETeamSlotType.TeamSlot_TagForLeader)!.UnitTableID;
        // The battle's chat asks for the friends when somebody's name is clicked.
        OnServer(call => Friendships.Of(call).Bonds.Clear());
        // Clearing the bonds changes the server's data; this request is what brings the shortened
        // list to the client.
        UGameProtocol.instance.Req_FriendListReq(null, null);
        var zone = UGameplayInfo.instance;
        // A new zone comes with a new UGameplayInfo. Null between two zones, or a zone whose
        // leader isn't there yet, counts as not arrived.
        Until(() => UGameplayInfo.instance is { } next && next != zone && next.GetLocalLeaderRemote() != null, seconds: 60);
        Assert.Equal(lent, UGameplayInfo.instance!.GetLocalRemotePawn(ETeamSlotType.TeamSlot_TagForLeader)?.UnitTableID);
    }

    [Fact]
    public void TheBackKeyLeavesEveryStepAndThenTheMap()
    {
        OpenMap(20051);
        // Choosing Last seen has to close the sort list by itself, because the one escape after it
        // must already lead from the friend step back to the team step.
        Play(ToTeamStep + "check texts\nexpect 2 - 6\nclick nextBtn\nclick sortBtn\ncheck texts\nclick Last seen\nkey escape");
        Assert.Equal(INTERMISSION_STEP.TeamSetting, Step);
        Play("sleep 0.5\nkey escape\nexpect World map\ncheck texts");
        Assert.Equal(INTERMISSION_STEP.SelectStage, Step);
        Play("key escape\nexpect Secret stage\ncheck texts");
        AssertNothingBlocks();
        Play("key escape\nwait Lobby");
    }

    /// <summary>
    /// Progress 20051 would suggest 2 - 6. The test picks 2 - 5 instead, so finding 2 - 5 again
    /// after the escape shows that the player's choice was kept.
    /// </summary>
    [Fact]
    public void WhoComesBackFromAStagesTeamFindsThatStageChosen()
    {
        OpenMap(20051);
        Play("click goOnBtn\nsleep 0.5\nclick 005/selectBtn\nclick nextStepBtn\nsleep 1\nexpect 2 - 5\nkey escape\nsleep 0.5");
        Play("click nextStepBtn\nsleep 1\nexpect 2 - 5");
    }

    [Fact]
    public void ALowerWindowStillShowsTheStageToPlayNext()
    {
        Graphics.FitTo(1024, 768);
        OpenMap(10071);
        Play("click Button (Selvas)\nsleep 1");
        // The list has been laid out for a height of 768 by now. It must bring the next stage back
        // into view by itself when the window drops to 720.
        Graphics.FitTo(1280, 720);
        Play("sleep 0.2");
        var row = World.FindAll<StageListInSlot>().Single(row => row.StageID == 10081);
        var list = Map.intermissionCtrl.selectStageCtrl.scrollView.Panel!;
        // Converts the row's position into the space of the list's panel, where the clip is
        // measured, and asks for 30 units of distance from both edges, so that a row half cut off
        // doesn't pass.
        Assert.InRange(list.Transform.FromWorld(row.Transform.Position).Y, list.ClipRect.Y + 30, list.ClipRect.W - 30);
    }

    [Fact]
    public void WhatIsClosedSaysWhy()
    {
        OpenMap(10021);
        // Events are all closed. The dot waits for the first that opens, also when the player has looked in before.
        Assert.False(World.Find<Client.WorldMap.HUD.MainCtrl>()!.reverseWorldNotiBtn.ActiveSelf);
        // Goes in to the events and back out again, which is the looking in that must not count as
        // having seen the news.
        Play("click reverseWorldBtn\nsleep 3\nclick reverseWorldBtn\nsleep 3");
        Assert.False(UClientGameDataUtil.clientData.isReverseWorldNoticed);
        // Three closed things are tried in turn: a realm, a layer and a stage. The refused click
        // on stage 4 must leave the choice where it was, on the stage after 10021, so the next
        // step shows 1 - 3.
        Play(
            """
            click Button (Myers)
            expect First finish Selvas, then Myers opens.
            click normalWorldDifficultyBtn
            click difficultyHardBtn
            expect Dusk opens when all of Day is done.
            click Button (Selvas)
            sleep 0.5
            click 004/selectBtn
            expect Clear the stage before this one first.
            click nextStepBtn
            expect 1 - 3
            """
        );
    }

    /// <summary>
    /// Progress 10041 puts the boss of 1 - 5 on the team step. An explanation has to be closed
    /// before the click on the next sign can get through, hence the escapes and sleeps between
    /// them.
    /// </summary>
    [Fact]
    public void ABossPanelExplainsItsSigns()
    {
        OpenMap(10041);
        Play(
            ToTeamStep
                + """
                click breaks
                sleep 0.5
                expect Elites and bosses have break points.
                check texts
                key escape
                sleep 0.5
                click resists/4
                expect Pushed away a few steps.
                key escape
                sleep 0.5
                click master
                expect All three stars bring 10% more attack
                """
        );
    }

    /// <summary>
    /// 50091 is the last stage of the first layer. Here goOnBtn turns the map to the next layer,
    /// number 1, and opens no window, so the step stays None.
    /// </summary>
    [Fact]
    public void FromAFinishedLayerTheWayLeadsToTheNext()
    {
        OpenMap(50091);
        Play("click goOnBtn\nsleep 3\nexpect 1 - 1  Moth Lane");
        Assert.Equal((1, INTERMISSION_STEP.None), (Player.playerSceneData.selectDifficult, Step));
    }

    /// <summary>
    /// The player has finished 10121, so 10131 is next and opens with its team. 10171 and 30131 lie
    /// further on in the same layer, so the choice of stages opens instead. 30021 is in the layer
    /// already done. 10211 belongs to a layer that isn't open yet and 77 doesn't look like a stage
    /// at all; both leave the plain map.
    /// </summary>
    [Theory]
    [InlineData(10131, INTERMISSION_STEP.TeamSetting, 1)]
    [InlineData(10171, INTERMISSION_STEP.SelectStage, 1)]
    [InlineData(30131, INTERMISSION_STEP.SelectStage, 1)]
    [InlineData(30021, INTERMISSION_STEP.TeamSetting, 0)]
    [InlineData(10211, INTERMISSION_STEP.None, 0)]
    [InlineData(77, INTERMISSION_STEP.None, 0)]
    public void ALinkOpensItsStageAsFarAsThePlayerHasCome(int stage, INTERMISSION_STEP step, int layer)
    {
        Open("Preparing", progress: 10121);
        // The map takes the link while it opens, so it is set on another screen before going
        // there. It must be back at 0 afterwards, or a later visit would follow it again.
        Player.linkStageTableID = stage;
        Menus.GoTo(SceneName.WorldMap);
        WaitForMap();
        Assert.Equal((step, layer, 0), (Step, Player.playerSceneData.selectDifficult, Player.linkStageTableID));
        // The chosen stage is read from the team step's slot, so it is compared just for the links
        // that open that step.
        if (step == INTERMISSION_STEP.TeamSetting)
            Assert.Equal(stage, ChosenStage);
        AssertNothingBlocks();
    }

    /// <summary>
    /// The link leads to 10251 both times. After 10221 the next stage is 10231, so the link gets no
    /// further than the choice of stages; after 10241 it is the next one itself, and its team
    /// opens.
    /// </summary>
    [Theory]
    [InlineData(10221, INTERMISSION_STEP.SelectStage)]
    [InlineData(10241, INTERMISSION_STEP.TeamSetting)]
    public void ALinkOpensItsOwnLayerThoughAnotherWasSeenLast(int progress, INTERMISSION_STEP step)
    {
        Open("Preparing", progress: progress);
        // Saves Hard as the layer seen last, which competes with the link's own layer, Hell, when
        // the map opens.
        UClientGameDataUtil.clientData.adventureLevelOfDifficulty = (int)NormalStageCtrl.DIFFICULTY_TYPE.Hard;
        UClientGameDataUtil.SaveClientData();
        Player.linkStageTableID = 10251;
        Menus.GoTo(SceneName.WorldMap);
        WaitForMap();
        // Time for the saved layer to arrive late, which is when it could push the link's layer
        // aside.
        Play("sleep 3");
        Assert.Equal((step, (int)NormalStageCtrl.DIFFICULTY_TYPE.Hell), (Step, Player.playerSceneData.selectDifficult));
    }

    /// <summary>A layer that comes late doesn't take the place of the one chosen meanwhile.</summary>
    [Fact]
    public void TheLayerChosenLastIsShown()
    {
        OpenMap(10241);
        var hud = World.Find<Client.WorldMap.HUD.MainCtrl>()!;
        // Both handlers are called directly, with no step of the world between them, so the second
        // choice falls while the first layer is still on its way. Clicks through Play would let
        // time pass.
        hud.OnBtnChangeDifficultyToHard();
        hud.OnBtnChangeDifficultyToHell();
        Play("sleep 3");
        Assert.Equal(NormalStageCtrl.DIFFICULTY_TYPE.Hell, Map.normalStageCtrl.currentDifficulty);
        // After the race a plain change must still work, so that the guard against late layers
        // doesn't hold on to Hell.
        Play("click normalWorldDifficultyBtn\nclick difficultyHardBtn\nsleep 1\nexpect Dusk");
        Assert.Equal(NormalStageCtrl.DIFFICULTY_TYPE.Hard, Map.normalStageCtrl.currentDifficulty);
    }

    /// <summary>
    /// Leaves from the friend step for the team screen and comes back by the key. The text 1 - 3 is
    /// the same in every layer, so the id 10131 is what tells that the map is still in Dusk and not
    /// at 10031.
    /// </summary>
    [Fact]
    public void TheWayBackFromTheHeroesEndsInTheSameStepOfTheSameLayer()
    {
        OpenMap(10121);
        Play("click normalWorldDifficultyBtn\nclick difficultyHardBtn\nsleep 1\n" + ToTeamStep);
        Play("click nextBtn\nclick teamManagerBtn\nwait teamInform\nsleep 0.5\nkey escape\nwait enterBtn\nexpect 1 - 3");
        Assert.Equal((INTERMISSION_STEP.FriendSetting, 10131), (Step, ChosenStage));
    }

    /// <summary>
    /// The player leaves the team step for the team screen, but goes on from there by goldChargeBtn
    /// instead of coming back. The remembered step must be forgotten on that way, so that a new
    /// visit begins with the plain map.
    /// </summary>
    [Fact]
    public void AStepThatWasLeftForHomeDoesNotOpenAgain()
    {
        OpenMap(10021);
        Play(ToTeamStep + "click teamManagerBtn\nwait teamInform\nsleep 0.5\nclick goldChargeBtn\nsleep 2");
        // A message left open would take the escape that is meant for the screen below it.
        CloseMessages();
        Play("key escape\nwait bottom\nsleep 2");
        CloseMessages();
        Play("click adventureBtn");
        WaitForMap();
        Assert.Equal(INTERMISSION_STEP.None, Step);
    }

    /// <summary>
    /// The map was entered from the achievements. The first escape leaves the raid and the second
    /// the map, which must still know where the player came from.
    /// </summary>
    [Fact]
    public void TheRegionRaidLeavesTheWayBackFromTheMapAsItIs()
    {
        Open("Achievements", progress: 40051);
        Menus.GoTo(SceneName.WorldMap);
        WaitForMap();
        Play("click regionRaidBtn\nsleep 3");
        Assert.Equal(EAdventureType.RegionRaidMode, Map.currentWorldType);
        Play("key escape\nsleep 3\nkey escape\nsleep 1");
        Assert.Equal(SceneName.Achievements, CommonSceneManager.Instance.CurrentActiveScene());
    }

    [Fact]
    public void HeroesChangePlacesAndAFriendsHeroLiesOverTheTagSlot()
    {
        OpenMap(10021);
        var before = Team.AllUnitNos;
        // Carries the hero by 4 units each way, which ends over the same place and so must change
        // nothing.
        Play(ToTeamStep + "carry 728,258 732,262");
        HoldAnswer(Packet.UpdateTeamInfoReq, () => Play("sleep 0.1"));
        Play("sleep 0.5");
        Assert.Equal(before, Team.AllUnitNos);
        // The places lie 138 apart: 728 is the first, 866 the second, 1004 the third. Dropping one
        // hero on another swaps them, so a team of [a, b, c] becomes [b, a, c].
        Play("carry 728,258 866,258\nsleep 0.5");
        Assert.Equal((before[1], before[0]), (Team[0], Team[1]));
        // With the third hero removed the team is [b, a, 0]. Carrying the leader to the empty
        // place would leave the first one empty instead of swapping, so it is refused.
        Play("click partner2\nclick teamRemoveBtn\nsleep 0.5\ncarry 728,258 1004,258\nexpect A team needs its leader");
        // An ordinary member may go to the empty place: a moves from the second to the third,
        // which gives [b, 0, a].
        Play("click partner1\nclick teamMountBtn\nclick partner2\nsleep 0.5");
        Assert.Equal((before[1], 0, before[0]), (Team[0], Team[1], Team[2]));

        // The lent hero is kept apart in joinFriendUnitData. The player's own hero stays in slot 5
        // of the team beneath it, ready for when the lent one goes.
        Play("click nextBtn\nclick 0000000/hero2\nclick teamMountBtn\nsleep 0.5");
        Assert.True(Player.joinFriendUnitData.IsValid());
        Assert.Equal(before[5], Team[5]);
        Assert.True(ComparesStyles());
        // Changing to a team without a leader must send the lent hero away and end the comparison
        // with the leader's style. Entering is refused then, without leaving anything that blocks.
        Play("click teamTab2\nexpect A team needs a leader");
        Assert.False(ComparesStyles());
        Assert.False(Player.joinFriendUnitData.IsValid());
        Play("click enterBtn\nsleep 1");
        AssertNothingBlocks();
        Assert.Equal(INTERMISSION_STEP.FriendSetting, Step);
    }

    /// <summary>
    /// A step without the sprite gives null, which counts as not comparing. ActiveInHierarchy is
    /// also false when the sprite is on but something above it is hidden.
    /// </summary>
    bool ComparesStyles() =>
        World.FindAll<WorldMapStageInterMission>().Any(step => step.leaderStyleSprite?.Object.ActiveInHierarchy == true);

    [Fact]
    public void AFriendLendsAHeroOnceADay()
    {
        // Replaces the bonds with a single one, so that Hazel is the one friend the list can show
        // and the clicks below can mean.
        OpenMap(
            20051,
            call =>
                call.Get<Friendships>().Bonds = [Friendships.Bond(call, call.Store.FindAccount("Hazel")!.No, eFriendState.FRIEND)]
        );
        Play(
            "click Button (Selvas)\nsleep 0.5\nclick nextStepBtn\nsleep 1\nclick nextBtn\nexpect Hazel\nexpect not Find friends"
        );
        Play("click 0000002/hero1\nclick teamMountBtn\ncheck texts\nclick enterBtn\nwait buttonAuto");
        // The lent hero does the most. The own one in that place stays at home, and isn't praised for it.
        UInGamePlayerData.instance!.AddMvpPoint(ETeamSlotType.TeamSlot_TagForLeader, EMvpType.DamagePoint, 1_000_000);
        Play("sleep 8\nclick buttonAuto\nwait retryButton 400\nsleep 1");
        Assert.False(World.Find<Clear_ResultCtrl>()!.tagUnit.mvpMarkIcon.ActiveSelf);
        // Retry leads back to the team step and not straight into a battle, so nextBtn is there to
        // click. Hazel now stands under today's helpers, and a click on her hero must neither open
        // a popup nor lend it again.
        Play("click retryButton\nwait GameLoading");
        WaitForMap();
        Play("click nextBtn\nexpect Helped today:\nclick 0010002/hero1\nsleep 0.5");
        Assert.Null(UIBaseCtrl.GetActivePopup());
        Assert.False(Player.joinFriendUnitData.IsValid());
    }

    /// <summary>
    /// The friendship ends on the server while the client still shows the lent hero, so it comes
    /// out on entering. The first click brings the message and a list without Hazel; the second
    /// must start the battle without any further choice.
    /// </summary>
    [Fact]
    public void AHeroWhoseOwnerIsNoLongerAFriendGoesHomeAndTheBattleBeginsWithout()
    {
        OpenMap(
            20051,
            call =>
                call.Get<Friendships>().Bonds = [Friendships.Bond(call, call.Store.FindAccount("Hazel")!.No, eFriendState.FRIEND)]
        );
        Play("click Button (Selvas)\nsleep 0.5\nclick nextStepBtn\nsleep 1\nclick nextBtn\nexpect Hazel");
        Play("click 0000002/hero1\nclick teamMountBtn\nsleep 0.5");
        OnServer(call => call.Get<Friendships>().Bonds.Clear());
        Play(
            "click enterBtn\nexpect isn't your friend any more\nsleep 0.3\nkey escape\nexpect not Hazel\nclick enterBtn\nwait buttonAuto"
        );
    }

    /// <summary>
    /// A time of 5.5 makes the player the fastest on 10031, the stage that follows 10021. The
    /// single letter x is too short and is refused; Catch me has 8 characters and passes.
    /// </summary>
    [Fact]
    public void TheFastestPlayerWritesAMotto()
    {
        OpenMap(10021, call => StageRanking.Of(call, 10031).Add(call, [], null, 5.5));
        Play(
            ToTeamStep
                + "click goToRankBtn\nexpect 00:05.50\nclick chatInput\ntype x\nkey enter\nexpect 2 to 15\nclick confirmButton"
        );
        Play("click chatInput\ntype Catch me\nkey enter\nsleep 0.5");
        OnServer(call => Assert.Equal("Catch me", StageRanking.Of(call, 10031).Records[0].Comment));
        // Somebody is faster before the next one is written.
        OnServer(call =>
            StageRanking.Of(call, 10031).Add(new Call(call.Server, call.Store.FindAccount("Hazel")!), [], null, 4.5)
        );
        // The client still believes it is first. Still here has 10 characters, so the message is
        // about the lost first place and not the length, and the list must then show Hazel's 4.5
        // seconds.
        Play(
            "click chatInput\ntype Still here\nkey enter\nwait oneBtn_Dialog\nsleep 0.3\nkey escape\nexpect 00:04.50\nkey escape\nsleep 0.5"
        );
        AssertNothingBlocks();
    }

    [Fact]
    public void AStageThatTheServerRefusesLeavesThePlayerInTheStep()
    {
        OpenMap(10021);
        Play(ToTeamStep + "click nextBtn");
        // Without its stars the server takes the stage before as not done and refuses the battle,
        // though the client still shows the stage as open.
        OnServer(call => call.Get<StageProgress>().Stars.Clear());
        Play("click enterBtn\nwait oneBtn_Dialog\nsleep 0.3\nkey escape\nsleep 0.5");
        AssertNothingBlocks();
        // Empties the client's stamina, so that the same button now leads to the window that tells
        // how to get more. The escapes after it close what was opened and go from the friend step
        // back to the team.
        Player.playerWallet.SetStamina(EStaminaType.Stamina_Stage, 0, Clock.UtcNow);
        // The expedition isn't open yet.
        Play(
            "click enterBtn\nwait Root HowToGet\nclick go1\nexpect Expeditions open after\nsleep 0.5\nkey escape\nkey escape\nkey escape"
        );
        Assert.Equal(INTERMISSION_STEP.TeamSetting, Step);
    }

    [Fact]
    public void ARefusedMapLeadsBackToTheLobby()
    {
        Open("Preparing");
        Menus.GoTo(SceneName.WorldMap);
        var client = AWebClientModule.instance!.client;
        // Steps until the map's own request is the newest one waiting. An empty queue gives null
        // and goes on waiting too. The refusal is then handed to exactly that request while it is
        // still open.
        while (client.Waiting.LastOrDefault() is not StageWorldMapReq)
            World.Step();
        UGameProtocol.instance.Receive(new StageWorldMapRes(), ResultCode.eSTAGE_ACCESS_DENIED, client.Waiting.Last());
        Play("wait oneBtn_Dialog\nwait Lobby\nsleep 3");
        Assert.Equal(SceneName.Lobby, CommonSceneManager.Instance.CurrentActiveScene());
        // What the lobby has opened below the message meanwhile waits until that is read.
        Play("key escape\nsleep 0.3\nexpect not This stage isn't open yet");
        Assert.NotNull(UIBaseCtrl.GetActivePopup());
        Assert.False(UISystemDialog.instance!.blackMaskCtrl.IsVisible);
    }

    [Fact]
    public void GiftsForStarsAndRealmsAreClaimedOnce()
    {
        OpenMap(20021);
        var rubies = Rubies;
        // 20021 means nine stages of the first realm and two of the second, at three stars each:
        // 11 times 3 is 33. That is enough for the gift at 30, while the next one is still out of
        // reach.
        Play("click stageRankBtn\nexpect Stars 33/\ncheck texts\nclick Not yet\nexpect A few stars are missing");
        Play("click rewardBtn201\nwait starResultCloseBtn\nexpect x30\nsleep 0.3\nkey escape\nkey escape\nexpect 33 / 30");
        Assert.Equal(rubies + 30, Rubies);

        CloseMessages();
        // Counted before the first realm's gift, which brings a hero. The second realm's gift is
        // refused as its last stage isn't done. The final count comes after a second try at the
        // first gift, so it also shows that nothing was given twice.
        var heroes = Player.netPlayerData.unitDatas.Count;
        Play("click realmGift20000/selectBtn\nexpect Clear the last stage here\nkey escape");
        Play(
            "click realmGift10000/selectBtn\nwait skipBtn\nwait confirmBtn\nsleep 1\ncheck texts\nclick confirmBtn\nwait stageRankBtn\nsleep 2"
        );
        CloseMessages();
        Play("click realmGift10000/selectBtn\nexpect You've already collected this.");
        Assert.Equal(heroes + 1, Player.netPlayerData.unitDatas.Count);
    }

    /// <summary>
    /// Opens the team step's windows one after another, each closed by the key before the next. One
    /// that stayed open would catch the following click.
    /// </summary>
    [Fact]
    public void TheTeamStepsPopupsOpenAndClose()
    {
        OpenMap(10091);
        Play(
            """
            click Button (Selvas)
            sleep 0.5
            click nextStepBtn
            sleep 1
            click rewardBtn
            expect Every time
            check texts
            key escape
            click bossClearGuideBtn
            check texts
            key escape
            click detailBtn
            expect Recommended power
            check texts
            key escape
            click goToRankBtn
            expect For the best time
            check texts
            click usesTab
            expect Used
            sleep 0.3
            check texts
            key escape
            click autoPlayBtn
            check texts
            key escape
            click partner1
            wait teamMountBtn
            sleep 1
            """
        );
        var figures = World.FindAll<ALobbyPawn>().ConvertAll(figure => figure.Transform.Position);
        Assert.True(figures.Count >= 2, "The boss or the hero is missing");
        // Compares each figure with the whole list, itself included. Its distance to itself is 0,
        // which is why the forbidden range begins above 0.
        Assert.All(
            figures,
            one => Assert.All(figures, two => Assert.False((one - two).Length() is > 0 and < 10, "Figures mingle"))
        );
        Play("key escape\nsleep 0.5");
        Assert.Null(UIBaseCtrl.GetActivePopup());
        Assert.Equal(INTERMISSION_STEP.TeamSetting, Step);
    }

    /// <summary>
    /// Selvas is finished at progress 20051, so its last stage, 10091, is the one chosen, and the
    /// player must be back there once auto play has ended.
    /// </summary>
    [Fact]
    public void AutoPlayRepeatsAStageUntilItsCountdownIsCancelled()
    {
        OpenMap(20051);
        Play("click Button (Selvas)\nsleep 0.5\nclick nextStepBtn\nsleep 1");
        // The first countdown comes after the first battle. The loading within five seconds and
        // the second countdown prove that the stage was repeated without a click.
        Play("click autoPlayBtn\nclick startBtn\nwait countDownCloseBtn 400\nwait GameLoading 5\nwait countDownCloseBtn 400");
        Play("sleep 0.5");
        // An escape may come before the countdown takes keys, so it is pressed until auto play is
        // off. A battle that begins all the same ends the loop too, and the check for null below
        // then fails.
        while (Player.playerSceneData.isAutoPlay && UGameplayInfo.instance == null)
            Play("key escape");
        // Long enough for a countdown that was still running to start the next battle.
        Play("sleep 5");
        Assert.Null(UGameplayInfo.instance);
        Assert.Equal((INTERMISSION_STEP.TeamSetting, 10091, false), (Step, ChosenStage, Player.playerSceneData.isAutoPlay));
    }

    /// <summary>
    /// The amount in the window must equal what the wallet has gained by then, so the gold is
    /// booked before the player accepts. The stamina shows that the clear costs 5, as a battle
    /// would be paid for too.
    /// </summary>
    [Fact]
    public void AQuickClearPaysWithoutABattle()
    {
        Open("StageWidgets", progress: 10021);
        var gold = Gold;
        var stamina = Stamina;
        Play(
            "click right\nclick left\nclick ShowNoRewards\nexpect nothing but glory\nclick confirmBtn\nclick ShowRewards\nclick confirmBtn"
        );
        Play("click AskQuickPlay\nclick YesButton\nwait acceptBtn\ncheck texts");
        Play($"expect x{Gold - gold:N0}\nclick acceptBtn\nsleep 0.5");
        Assert.Equal(stamina - 5, Stamina);
    }

    [Fact]
    public void TheMapTellsOfALevelThatAQuickClearHasBrought()
    {
        // Puts the experience at the upper end of the level, so that what one quick clear brings
        // is enough for the next.
        Open("StageWidgets", call => call.Info.Exp = call.Tables.GetAccountTable(call.Level)!.exp_max, progress: 10021);
        var level = Player.netPlayerData.userLevel;
        Play("click AskQuickPlay\nclick YesButton\nwait acceptBtn\nclick acceptBtn\nsleep 0.5");
        // Doesn't use WaitForMap, because that would close the very message the test is waiting
        // for.
        Menus.GoTo(SceneName.WorldMap);
        Play($"wait levelUpWindow\nexpect Lv.{level + 1}");
    }
}

/// <summary>The first realm from a new account, with clicks only.</summary>
public sealed class FirstRealmTests : MapTest
{
    /// <summary>
    /// The stars come from the map's controller, so this can be read just while the map is open. As
    /// a tuple the three are compared in one go, before and after the restart.
    /// </summary>
    static (int Stars, int Gold, int Experience) Belongings =>
        (Map.normalStageCtrl.GetStageRankAmount(), Gold, Player.netPlayerData.userExp);

    /// <summary>
    /// Goes from a new account through 10011 to 10091 in steps of 10, which makes nine stages, with
    /// no progress given.
    /// </summary>
    [Fact]
    public void ANewPlayerGetsThroughAllNineStagesAndKeepsEverything()
    {
        Open("Lobby");
        Play("wait airshipIntroSkipBtn\nkey escape\nsleep 2");
        CloseMessages();
        Play("click adventureBtn");
        WaitForMap();
        Play("click Button (Selvas)\nsleep 0.5\nclick nextStepBtn");
        for (var stage = 10011; stage <= 10091; stage += 10)
        {
            // From the second round on this checks where nextStageButton has led: the stage chosen
            // must be the one after the battle just won.
            Assert.Equal(stage, ChosenStage);
            Play("sleep 0.5\nclick nextBtn\nclick enterBtn\nwait buttonAuto 60");
            // Full auto play opens with the second stage, and stays on.
            if (stage == 10031)
                Play("sleep 1\nclick buttonAuto");
            Play("wait goWorldButton 400\nsleep 1");
            // Checked on the result screen, so that a lost battle is reported with its stage and
            // not as some button missing later.
            Assert.True(Player.playerSceneData.IsClearStage(stage), $"The stage {stage} was lost");
            // After the ninth stage the way leads out to the map, and the question that comes up
            // is declined.
            Play(stage < 10091 ? "click nextStageButton" : "click goWorldButton\nclick Not now");
            Play("wait GameLoading");
            WaitForMap();
        }
        // A look at the next stage's team doesn't turn her away.
        Play("click Button (Myers)\nsleep 1\nclick nextStepBtn\nwait nextBtn\nkey escape\nsleep 0.5\nkey escape\nsleep 0.5");
        // With the realm done, goOnBtn first brings the new hero aboard; the next stage, 2 - 1, is
        // shown after that.
        Play(
            "expect Sorrel comes aboard\nclick goOnBtn\nwait skipBtn\nwait confirmBtn\nsleep 1\nclick confirmBtn\nwait goOnBtn\nsleep 2"
        );
        WaitForMap();
        Play("expect 2 - 1");

        var (shown, stamina) = (Belongings, Stamina);
        // Nine stages won with one to three stars each give 9 to 27.
        Assert.InRange(shown.Stars, 9, 27);
        OnServer(call =>
            Assert.Equal(
                (shown.Stars, shown.Gold, shown.Experience),
                (call.Get<StageProgress>().TotalStars, call.Info.Gold, call.Info.Exp)
            )
        );
        // Starts a new session, so what is shown afterwards has to come from what was stored and
        // not from the client's memory.
        Restart("WorldMap");
        WaitForMap();
        Assert.Equal(shown, Belongings);
        Assert.InRange(Stamina, stamina, stamina + 1); // it grows with time
    }
}
