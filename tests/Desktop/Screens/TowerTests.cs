/*
 * Plays the infinity tower's screens with scripted input and then checks the open view, the floor
 * slots, the team and the wallet. OpenTower brings a test from the map to the floor list; two
 * tests come in by another way, one from the lobby and one by a goal's link. From there the path
 * leads from the floor list to the boss's view, then to the team and into battle, and the escape
 * key leads back one step at a time. Between scripts the tests read or change the client's state
 * directly, while changes to the account go through a server call.
 */
using Kestrin.Client;
using Kestrin.Client.Achievements;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;
using TowerCtrl = Kestrin.Client.InfinityTower.MainCtrl;

namespace Kestrin.Desktop.Tests;

public sealed class TowerTests : MapTest
{
    /// <summary>
    /// Starts at the floor list and ends in the team view. The closing line break is needed because
    /// tests append their own steps directly; without it the next command would run into "sleep
    /// 0.5".
    /// </summary>
    const string ToTeam = "click enterBtn1\nsleep 1\nclick nextBtn\nsleep 0.5\n";

    static TowerCtrl Tower => World.Find<TowerCtrl>()!;
    /// <summary>
    /// Read afresh at each use, so a test that compares before and after has to keep the first
    /// value in a local.
    /// </summary>
    static int TowerStamina => Player.playerWallet.GetStaminaCount(EStaminaType.Stamina_Tower);

    /// <summary>
    /// The optional action changes the account through the server's call and is handed on to
    /// OpenMap. The wait for enterBtn1 comes before CloseMessages, so that the tower is already
    /// there when its messages are closed.
    /// </summary>
    void OpenTower(Action<Call>? given = null)
    {
        OpenMap(20051, given);
        Play("click Button (InfinityTower)\nwait enterBtn1");
        CloseMessages();
    }

    [Fact]
    public void AClearedFloorOpensTheNextAndCanBeClearedQuickly()
    {
        OpenTower();
        var stamina = TowerStamina;
        // Floor 2 must be missing now, or finding its slot after the battle would prove nothing.
        Assert.Null(Tower.floorCtrl.GetFloorSlot(2));
        Play("check texts\nclick enterBtn1\nsleep 1\nexpect not Quick play\ncheck texts\nclick nextBtn\nsleep 0.5\ncheck texts");
        Play("click gameStartBtn\nwait Next floor 400\nsleep 1\nclick Next floor\nwait enterBtn2");
        CloseMessages();
        Assert.True(Tower.floorCtrl.GetFloorSlot(2)!.selectMark.ActiveSelf);
        // Choosing floor 1 again takes the mark off floor 2, which Next floor had selected.
        Play("click 0001/again");
        Assert.False(Tower.floorCtrl.GetFloorSlot(2)!.selectMark.ActiveSelf);

        // Taken after the fought battle, so that only the quick clear can account for the gain.
        var gold = Gold;
        Play("click enterBtn1\nsleep 0.5\nclick quickPlayBtn\nclick YesButton\nwait acceptBtn\nclick acceptBtn");
        CloseMessages();
        Assert.True(Gold > gold);
        // The stamina was read before both clears, so the 2 covers the fought and the quick one
        // together: from 10 it would go to 8.
        Assert.Equal(stamina - 2, TowerStamina);
        Play("key escape\nsleep 0.5\nkey escape");
        WaitForMap();
        Play("key escape\nwait Lobby");
    }

    [Fact]
    public void WhoLeavesAVisitThatStillLoadsCanGoOnAtOnce()
    {
        Open("Lobby", progress: 20051);
        Play("wait weekWindow 60");
        CloseMessages();
        Menus.GoTo(SceneName.InfinityTowerInterMission);
        Play("wait enterBtn1");
        CloseMessages();
        UGameProtocol.instance.RequestVisitUserInfo(
            () =>
            {
                // The menus' shared list has to be loaded anew, and the way back comes first.
                World.Destroy(World.FindByTag(UGameStatices.CONST_TAG_UnitScrollView)!.Root);
                Visits.ResponseVisitSuccess(nameof(SceneName.InfinityTowerInterMission), isAllStackRemove: false);
                World.Find<CommonTopMenuCtrl>()!.OnBtnBack();
            },
            Neighbours.Of(Server.Game.Store).Steps.Keys.Last()
        );
        // The button answers again only if the tower is back and nothing left from the visit
        // covers it.
        Play("sleep 1\nclick enterBtn1");
        AssertNothingBlocks();
    }

    [Fact]
    public void ALostFloorIsTriedAgainAndOnlyAVictoryOpensTheNext()
    {
        // Both attempts at floor 2 share these steps; each adds what it waits for, the battle's
        // buttonAuto or the result's Next floor.
        const string enterSecond = "click enterBtn2\nsleep 1\nclick nextBtn\nsleep 0.5\nclick gameStartBtn\n";
        OpenTower();
        Player.remainTutorialConditionTypeList.Clear();
        Play(ToTeam + "click gameStartBtn\nwait Next floor 400\nsleep 1\nclick Next floor\nwait enterBtn2");
        CloseMessages();

        Play(enterSecond + "wait buttonAuto");
        // The pattern is also false while there is no battle yet, so this waits for the battle and
        // for the end of its cinematic.
        Until(() => UGameplayInfo.instance is { gameplayHUD.IsPlayingCinematic: false });
        ((UGameplayInfo_Adventrue)UGameplayInfo.instance!).LeaderRemotePawn!.SubtractHealthPoint(int.MaxValue, false, true);
        Play("wait giveupButton\nclick giveupButton");
        Play("wait retryButton\nsleep 1\nexpect not Next floor\nclick retryButton\nwait enterBtn2");
        CloseMessages();
        Assert.True(Tower.floorCtrl.GetFloorSlot(2)!.selectMark.ActiveSelf);
        Assert.Null(Tower.floorCtrl.GetFloorSlot(3));

        // After a victory the retry button keeps floor 2 selected although floor 3 is now open,
        // whereas Next floor moves the mark on.
        Play(enterSecond + "wait Next floor 400\nsleep 1\nclick retryButton\nwait enterBtn3");
        CloseMessages();
        Assert.True(Tower.floorCtrl.GetFloorSlot(2)!.selectMark.ActiveSelf);
        Assert.False(Tower.floorCtrl.GetFloorSlot(3)!.selectMark.ActiveSelf);
        Play("key escape");
        WaitForMap();
        AssertNothingBlocks();
    }

    [Fact]
    public void AHeroIsOnlyPutBackIntoAListThatIsShown()
    {
        OpenTower();
        Play("click enterBtn1\nsleep 1");
        var team = Player.netPlayerData.CurrStageTeamData;
        // A copy is needed, since comparing the live team with itself could not show a change.
        var before = team.AllUnitNos.ToArray();
        Play("drag 866,260 400,400\nsleep 0.5");
        Assert.Equal(before, team.AllUnitNos);
        // The same drag as before, now in the team view: here it empties the slot, while in the
        // view before it left the team alone.
        Play("click nextBtn\nsleep 0.5\ndrag 866,260 400,400\nsleep 0.5");
        Assert.Equal(0, team[ETeamSlotType.TeamSlot_Secondary_1]);
    }

    [Fact]
    public void AHeroIsPulledSteeplyUpToATeamBesideALongList()
    {
        const int Linnet = 701;
        // Forty copies make the list long, so the pull has to be told apart from scrolling it.
        OpenTower(call => Enumerable.Range(0, 40).ToList().ForEach(_ => call.Gifts.AddHero(Linnet, 1)));
        // The first move goes 18 across and 30 up, steeper than it is wide, and the whole pull
        // goes 185 across and 300 up. Tab 2 belongs to index 1 of the teams.
        Play(ToTeam + "click teamTab2\nsleep 0.5\npress 542,500\nmove 560,470\nmove 727,200\nrelease\nsleep 1");
        Assert.True(Player.netPlayerData.stageTeamDatas[1].IsValid());
    }

    [Fact]
    public void AFloorsStatisticsOpenOnThatFloor()
    {
        OpenTower();
        Play(ToTeam + "click statisticsBtn\nwait kind2\nsleep 1\nexpect Doormat\nexpect not Boiler Room");
    }

    [Fact]
    public void TheTeamViewSurvivesRefusalsAndAHerosPage()
    {
        OpenTower();
        Play(
            ToTeam
                + "click detailBtn\nexpect Recommended power\nkey escape\nclick leader\nsleep 3\nkey escape\nwait gameStartBtn\nsleep 1"
        );
        Assert.Equal(INFINITY_TOWER_VIEW.TeamSetting, Tower.currentViewType);
        Play("click goToStore\nsleep 3\nkey escape\nsleep 1\nkey escape\nwait gameStartBtn\nsleep 1");
        Assert.Equal(INFINITY_TOWER_VIEW.TeamSetting, Tower.currentViewType);

        // Only the client is told of floor 5, which this account has not reached, so starting ends
        // in a dialog instead of a battle.
        Player.selectInfinityTowerFloor = 5;
        Play("click gameStartBtn\nwait oneBtn_Dialog\nsleep 0.3\nkey escape\nsleep 0.5");
        AssertNothingBlocks();
        Player.playerWallet.SetStamina(EStaminaType.Stamina_Tower, 0, Clock.UtcNow);
        Play("click gameStartBtn\nexpect Not enough stamina\nkey escape\nsleep 0.5\nkey escape");
        // The first escape closes the message and the second goes one step back, from the team to
        // the boss.
        Assert.Equal(INFINITY_TOWER_VIEW.BossInfo, Tower.currentViewType);
        Play("sleep 0.5\nkey escape\nexpect Lamp Stair");
    }

    [Fact]
    public void TheWayBackEndsInTheStepThatWasLeft()
    {
        OpenTower();
        Play("click enterBtn1\nsleep 1\nclick statisticsBtn\nwait kind2\nsleep 1\nkey escape\nwait nextBtn\nsleep 1");
        Assert.Equal(INFINITY_TOWER_VIEW.BossInfo, Tower.currentViewType);
        Play("click nextBtn\nsleep 0.5\nclick unitSell\nwait registerBtn\nsleep 1\nkey escape\nwait gameStartBtn\nsleep 1");
        Assert.Equal(INFINITY_TOWER_VIEW.TeamSetting, Tower.currentViewType);
    }

    [Fact]
    public void FromAFloorsBattleOnePressOnTheMapLeadsHome()
    {
        OpenTower();
        Play(ToTeam + "click gameStartBtn\nwait buttonAuto\nsleep 3");
        UGameplayInfo.instance!.OnUserGiveupGameplay();
        Play("wait goWorldButton\nsleep 1\nclick goWorldButton");
        WaitForMap();
        // One press has to do: a tower step left on the way back would be shown instead of the
        // lobby.
        Play("key escape\nsleep 1");
        Assert.Equal(SceneName.Lobby, CommonSceneManager.Instance.CurrentActiveScene());
    }

    [Fact]
    public void AGoalsLinkShowsThePresentFloorThoughAStageWasLeftAtItsTeam()
    {
        OpenMap(20051, call => call.Info._dicClearedStage[(int)STAGE_THEME_GROUP_ID.Infinity] = 1001);
        // A stale choice of floor 1, so that the mark on floor 2 at the end must come from
        // following the link.
        Player.selectInfinityTowerFloor = 1;
        Play("click goOnBtn\nsleep 0.5\nclick nextStepBtn\nsleep 1\nclick teamManagerBtn\nwait teamInform\nsleep 1");
        GoalLinks.Follow(
            World.Find<CommonTopMenuCtrl>()!,
            nameof(ESceneModeType.Scene_InfinityTowerInterMission),
            page: "",
            stage: 0,
            backTo: SceneName.Achievements
        );
        Play("wait enterBtn2\nsleep 1");
        Assert.True(Tower.floorCtrl.GetFloorSlot(2)!.selectMark.ActiveSelf);
    }

    [Fact]
    public void AFriendOfTheRankingCanBeVisited()
    {
        OpenTower(call =>
            call.Get<Friendships>().Bonds = [Friendships.Bond(call, call.Store.FindAccount("Hazel")!.No, eFriendState.FRIEND)]
        );
        Play("click buddyRankBtn\nexpect Hazel\ncheck texts\nclick visitButton\nwait Lobby\nsleep 3");
        Assert.Equal(EUnitNetworkType.Friend, Player.currentNetworkType);
        Play("key escape\nwait enterBtn1");
        Assert.Equal(EUnitNetworkType.Player, Player.currentNetworkType);

        // The friends go on meanwhile.
        OnServer(call => call.Get<Friendships>().Bonds.Clear());
        // Hazel was listed at the first opening, so this text appears only if the list is asked
        // for again.
        Play("sleep 1\nclick buddyRankBtn\nexpect None of your friends has climbed");
    }
}
