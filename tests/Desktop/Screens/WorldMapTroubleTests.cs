/*
 * Disturbs the map's requests and its auto play and checks that the player can go on. LoseRequest
 * and RefuseRequest wrap just the clicks that ask the server; the tests then try again, give up or
 * walk back, and AssertNothingBlocks finds any mask or indicator left over. Other tests end auto
 * play by full cabins, spent stamina or a top level, or leave a step for good and make sure that a
 * later visit doesn't open it again. All build on the waiting and reading that MapTest offers.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>Requests of the world map that get no answer, and what ends auto play.</summary>
public sealed class WorldMapTroubleTests : MapTest
{
    /// <summary>
    /// Goes by the realm Selvas and not by the next stage to play, so with the progress used here
    /// it ends at a stage that is already won.
    /// </summary>
    const string ToTeamStep = "click Button (Selvas)\nsleep 0.5\nclick nextStepBtn\nsleep 1\n";

    /// <summary>
    /// Each row has the way to the place, the clicks that send the request, and a script that
    /// succeeds when the answer has arrived. That last script doesn't repeat the asking clicks, so
    /// its result can come from the resent request alone.
    /// </summary>
    [Theory]
    [InlineData("click stageRankBtn", "click rewardBtn201", "wait starResultCloseBtn")]
    [InlineData(
        "",
        "click realmGift10000/selectBtn",
        "wait skipBtn\nwait confirmBtn\nsleep 1\nclick confirmBtn\nwait stageRankBtn"
    )]
    [InlineData(ToTeamStep, "click goToRankBtn", "wait usesTab")]
    [InlineData(ToTeamStep + "click goToRankBtn\nwait usesTab", "click usesTab", "expect Used")]
    [InlineData(ToTeamStep, "carry 728,258 866,258", "click nextBtn\nwait enterBtn")]
    [InlineData(ToTeamStep + "click nextBtn", "click enterBtn", "wait buttonAuto 60")]
    public void ALostRequestIsSentAgain(string before, string asks, string after)
    {
        OpenMap(20021);
        // The way there sends requests of its own. The pause lets them finish, so that the one
        // lost next is the one the row is about. An empty way leaves just the pause.
        Play(before + "\nsleep 0.5");
        LoseRequest(() => Play(asks));
        Play($"click Try again\nsleep 1\n{after}\nsleep 2");
        AssertNothingBlocks();
    }

    const string ToDailyStage =
        "click reverseWorldBtn\nsleep 3\nclick Button (Weekly)\nsleep 0.5\nclick reward001/selectBtn\nclick nextStepBtn\nsleep 1\n";

    /// <summary>Of everything that the map and its steps ask the server for: the way there, and the clicks that ask.</summary>
    static readonly (string Way, string Asks)[] requests =
    [
        ("click stageRankBtn", "click rewardBtn201"),
        ("", "click realmGift10000/selectBtn"),
        (ToTeamStep, "click goToRankBtn"),
        (ToTeamStep + "click goToRankBtn\nwait usesTab", "click usesTab"),
        (ToTeamStep, "carry 728,258 866,258"),
        (ToTeamStep + "click autoPlayBtn", "click startBtn"),
        (ToTeamStep + "click nextBtn", "click enterBtn"),
        ("click secretStageBtn", "click piece001/openBtn\nsleep 0.5\nclick YesButton"),
        ("click secretStageBtn", "click createBtn\nsleep 0.5\nclick twoBtn_Dialog/confirmButton\nsleep 0.5"),
        (ToDailyStage + "click quickPlayBtn", "click YesButton"),
        (ToDailyStage + "click nextBtn", "click enterBtn"),
    ];

    /// <summary>The player can open two secret doors, and has all stars of the daily stages.</summary>
    static void GiveKeys(Call call)
    {
        // Gives exactly what one opening takes. That is enough, because a refused opening spends
        // nothing and the lost one goes through once.
        call.Gifts.Give(eTableType.ITEM, 100, call.Tables.GetItemCombineTable(100)!.require_qty);
        call.Info.StagePoint = (short)call.Tables.GetDefineTableValue(DEFINE_VALUE.SECRET_STAGE_GAUGE_MAX_COUNT);
        foreach (var stage in call.Tables.GetStageAttributeTableList().Where(row => row.stage_type == (int)eStageType.Daily))
            call.Get<StageProgress>().Stars[stage.id] = 7;
    }

    /// <summary>
    /// Runs all the requests on one and the same map, so whatever a refusal leaves behind would
    /// also disturb the rows after it. The last escape shows that the key still leads out of the
    /// map itself.
    /// </summary>
    [Fact]
    public void AfterARefusalTheBackKeyStillLeadsToTheMap()
    {
        OpenMap(50291, GiveKeys);
        foreach (var (way, asks) in requests)
        {
            Play(way + "\nsleep 0.5");
            RefuseRequest(() => Play(asks));
            AssertNothingBlocks();
            GoBackToTheMap(asks);
        }
        Play("key escape\nwait Lobby");
    }

    [Fact]
    public void ALostRequestOfTheOtherWorldsIsSentAgain()
    {
        // 50291 ends the third layer as 50091 ends the first, so no stage is closed for want of
        // progress.
        OpenMap(50291, GiveKeys);
        (string Way, string Asks, string Then)[] lost =
        [
            ("click secretStageBtn", "click piece001/openBtn\nsleep 0.5\nclick YesButton", "expect Opened by : Ada"),
            (ToDailyStage + "click quickPlayBtn", "click YesButton", "wait acceptBtn"),
            (ToDailyStage + "click nextBtn", "click enterBtn", "wait buttonAuto 60"),
        ];
        foreach (var (way, asks, then) in lost)
        {
            // Stands at the start of the round to leave what the one before has opened. The first
            // round finds the map at rest already, and the battle of the last row never has to be
            // left.
            GoBackToTheMap(asks);
            Play(way + "\nsleep 0.5");
            LoseRequest(() => Play(asks));
            Play($"click Try again\nsleep 1\n{then}\nsleep 1");
            AssertNothingBlocks();
        }
    }

    void GoBackToTheMap(string asked)
    {
        // Presses the key as often as needed, or not at all when the map is at rest. The limit
        // turns a window that ignores the key into a failure that names the request, where the
        // loop would otherwise run on.
        for (var presses = 0; !IsMapAtRest; presses++)
        {
            Assert.True(presses < 8, $"After '{asked}' the back key doesn't lead to the map");
            Play("key escape\nsleep 1");
        }
        // The way back from the other worlds ends with an animation.
        Play("sleep 1");
        AssertNothingBlocks();
    }

    /// <summary>
    /// An open popup, an open step and another world each need their own way back, so the map is at
    /// rest when all three are gone.
    /// </summary>
    static bool IsMapAtRest =>
        UIBaseCtrl.GetActivePopup() == null
        && Step == INTERMISSION_STEP.None
        && Map.currentWorldType == EAdventureType.NormalMode;

    [Fact]
    public void TheMapOpensWhenItsLostRequestIsSentAgain()
    {
        Open("Preparing");
        // The request is lost while the map is still being opened, so the question whether to try
        // again has to work before there is a map to return to.
        LoseRequest(() => Menus.GoTo(SceneName.WorldMap));
        Play("click Try again");
        WaitForMap();
        AssertNothingBlocks();
    }

    /// <summary>
    /// The click on startBtn has already prepared the auto play when its request is lost. Giving up
    /// must undo that, or the next session would begin with auto play on or return to the stage as
    /// after a retry.
    /// </summary>
    [Fact]
    public void AfterALostRequestIsGivenUpTheNextSessionFindsTheMapAtRest()
    {
        OpenMap(20021);
        Play(ToTeamStep + "click autoPlayBtn\nsleep 0.5");
        LoseRequest(() => Play("click startBtn"));
        Play("click To the title\nsleep 3");
        // The protocol may be gone together with the session; that counts as no longer waiting for
        // an answer.
        Assert.False(UGameProtocol.Existing?.IsUsingDelegate ?? false);
        Assert.False(Player.playerSceneData.isAutoPlay);
        Assert.NotEqual(UPlayerSceneData.EReturnLobbyType.Retry, Player.playerSceneData.stageReturnType);
    }

    [Fact]
    public void AutoPlayDoesNotStartWithFullCabins()
    {
        OpenMap(20021);
        // Lowers the limit to the number of heroes on board, so there is no room for one more.
        Player.netPlayerData.unitInvenMaxCount = Player.netPlayerData.unitDatas.Count;
        Play(
            ToTeamStep
                + "click autoPlayBtn\nsleep 0.5\nclick startBtn\nwait oneBtn_Dialog\nsleep 0.3\ncheck texts\nkey escape\nsleep 2"
        );
        Assert.False(Player.playerSceneData.isAutoPlay);
        Assert.Null(UGameplayInfo.instance);
    }

    [Fact]
    public void AutoPlayEndsWhenTheStaminaIsSpent()
    {
        OpenMap(20051);
        Play(ToTeamStep + "click autoPlayBtn\nclick startBtn\nwait countDownCloseBtn 400");
        // Set during the countdown, after the first battle was paid for, so it is the repetition
        // that can't be paid. Auto play must then end at the team step and not try again.
        Player.playerWallet.SetStamina(EStaminaType.Stamina_Stage, 0, Clock.UtcNow);
        Play("wait Root HowToGet\nkey escape\nsleep 1");
        Assert.False(Player.playerSceneData.isAutoPlay);
        Assert.Equal(INTERMISSION_STEP.TeamSetting, Step);
        AssertNothingBlocks();
    }

    [Fact]
    public void AutoPlayEndsAtATopLevelWhenThePlayerWantsThat()
    {
        OpenMap(20051);
        Play(ToTeamStep + "click autoPlayBtn\nsleep 0.5\nclick stop6\nclick startBtn\nwait buttonAuto 60\nsleep 2");
        // Stands in for a hero reaching the top level. It is set once the battle is running, so
        // that it is there when the battle ends and auto play decides whether to go on; stop6 is
        // what makes it matter.
        Player.playerSceneData.isUnitLevelMax = true;
        Play("wait oneBtn_Dialog 400\ncheck texts");
        Assert.False(Player.playerSceneData.isAutoPlay);
        Assert.Equal(INTERMISSION_STEP.TeamSetting, Step);
    }

    /// <summary>
    /// Two ways to leave: closing the step after auto play was refused for want of a leader, or
    /// going to the team screen and from there to the map by a link. After both, a new visit from
    /// the lobby must begin without a step.
    /// </summary>
    [Theory]
    [InlineData(
        ToTeamStep + "click teamTab3\nclick autoPlayBtn\nsleep 0.5\nclick startBtn\nexpect A team needs a leader\nkey escape",
        false
    )]
    [InlineData(ToTeamStep + "click teamManagerBtn\nwait teamInform", true)]
    public void AStepThatWasLeftForGoodDoesNotComeBack(string leaves, bool byLink)
    {
        OpenMap(20051);
        Play(leaves + "\nsleep 1");
        if (byLink)
        {
            // The link comes with a way back of its own, to the lobby. WaitForMap closes the
            // popups it finds, so the one escape below is enough to get there.
            Player.currentRiruVivSceneDetail = MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Secret;
            Menus.GoTo(SceneName.WorldMap, backTo: SceneName.Lobby);
            WaitForMap();
        }
        else
            Play("click closeBtn\nsleep 1");
        Play("key escape\nwait Lobby\nsleep 2");
        CloseMessages();
        Play("click adventureBtn");
        WaitForMap();
        Assert.Equal(INTERMISSION_STEP.None, Step);
    }

    /// <summary>
    /// Trying a skill runs in the battle scene, and the team step was open before it. The shortcut
    /// to the map must take neither of them for a stage to return to.
    /// </summary>
    [Fact]
    public void AfterTryingSkillsTheShortcutToTheMapOpensNoOtherStage()
    {
        OpenMap(20051);
        Play(ToTeamStep + "click teamManagerBtn\nwait teamInform\nsleep 1\nclick leader\nwait heroBookInformation\nsleep 1");
        Play("click heroBookInformation\nwait skillPreviewBtn\nsleep 1\nclick skillPreviewBtn\nwait Battle\nsleep 2");
        Play("key escape\nsleep 0.5\nclick Back\nwait skillPreviewBtn\nsleep 2\nclick riruVivCallBtn\nwait shortCutBtn");
        Play("sleep 1\nclick shortCutBtn\nsleep 1\nclick shortcuts/adventureBtn\nsleep 1");
        WaitForMap();
        Assert.Equal(INTERMISSION_STEP.None, Step);
    }

    /// <summary>
    /// The friend step is left by way of the team screen and a link. A later battle ends with
    /// retry, which leads to the team step; the friend step remembered from before must not open in
    /// its place.
    /// </summary>
    [Fact]
    public void AFriendStepThatWasLeftForGoodDoesNotFollowALaterBattle()
    {
        OpenMap(20051);
        Play(ToTeamStep + "click nextBtn\nclick teamManagerBtn\nwait teamInform\nsleep 1");
        Player.currentRiruVivSceneDetail = MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_StageRankPopup;
        Menus.GoTo(SceneName.WorldMap, backTo: SceneName.Lobby);
        WaitForMap();
        Play(ToTeamStep + "click nextBtn\nclick enterBtn\nwait buttonAuto 60\nsleep 8\nclick buttonAuto");
        Play("wait retryButton 400\nsleep 1\nclick retryButton\nwait GameLoading");
        WaitForMap();
        Assert.Equal(INTERMISSION_STEP.TeamSetting, Step);
    }

    [Fact]
    public void TheTouchBlockerBlocksWithoutDarkeningTheMap()
    {
        OpenMap(20021);
        UISystemDialog.SetNoTouch(true);
        // The error for the click names what lay over the button, which proves that it was the
        // blocker and not a missing button.
        Assert.Contains("noTouchSprite", Assert.ThrowsAny<Exception>(() => Play("click goOnBtn")).Message);
        Assert.False(UISystemDialog.instance!.dialogShade!.ActiveSelf);
    }

    [Fact]
    public void TheRealmOfTheWeekShowsItsBuff()
    {
        Open("Lobby", progress: 50091);
        // The list of realms with a buff arrives some time after the lobby has opened, and its
        // first entry is read below.
        Until(() => Player.buffNationList.Count > 0);
        Play("sleep 5");
        CloseMessages();
        Play("click adventureBtn");
        WaitForMap();
        var realm = Player.buffNationList[0].BuffNation;
        // Realms count from 1 and the icons from 0, so realm 1 is element 0. The icon is moved to
        // the centre first, because the realm changes and may lie outside the view.
        Map.normalStageCtrl.LayerIcons.ElementAt(realm - 1).AdjustIconToCenter();
        Play("sleep 2\nclick regionBuff001/Button\nwait buffWindow\ncheck texts");
    }
}
