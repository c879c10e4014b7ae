/*
 * Plays the festival's waves from choosing teams, through the fights, to the question whether to
 * go on or stop and the mail that pays the rewards. OpenTeams reaches the team screen, Begin
 * builds on it to start a run with one team, and ClearAtOnce ends the current wave early. Tests
 * act through scripted input, by calling the battle or the question directly, or by changing the
 * server's Encore, and then compare what the screen and the server hold.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.GoAndStop.OutGame;
using Kestrin.Client.HowToGet;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;
using Confirm = Kestrin.Client.GoAndStop.InGame.Confirm;

namespace Kestrin.Desktop.Tests;

/// <summary>Runs of the festival's waves, from the teams to the mailbox.</summary>
public sealed class WaveTests : ScreenTest
{
    const string Screen = "GoAndStopInterMission";

    /// <summary>
    /// Read afresh at each use, and only during a run: the instance turns null once the player is
    /// back at the festival, and another kind of battle would fail the cast.
    /// </summary>
    static UGamePlayInfo_GoAndStop Battle => (UGamePlayInfo_GoAndStop)UGameplayInfo.instance!;
    static Confirm.MainCtrl Question => UInGamePlayerData.instance!.goAndStopConfirmAndResultMainCtrl!;
    static RegUnitListCtrl Teams => World.Find<RegUnitListCtrl>()!;

    void OpenTeams(Action<Call>? given = null, int progress = 20071)
    {
        Open(Screen, given, progress);
        Play("wait Team1\nsleep 1");
    }

    void Begin(Action<Call>? given = null)
    {
        OpenTeams(given);
        // regBtn fills the team; without a hero the start is refused. The panel of the next team
        // is awaited so that tests begin with the wave under way.
        Play("click regBtn\nclick startReadBtn\nwait nextTeamPanel");
    }

    /// <summary>Skips the fight, but for the seconds that the server asks of a wave.</summary>
    void ClearAtOnce()
    {
        Play("sleep 3");
        Battle.OnInGameScene_Finish();
        Play("wait waveClear\nsleep 1.8");
    }

    /// <summary>The game began here, so nothing says where the player came from.</summary>
    [Fact]
    public void BackLeadsToTheMap()
    {
        OpenTeams();
        Play("key escape");
        Until(() => CommonSceneManager.Instance.CurrentActiveScene() == SceneName.WorldMap);
    }

    Dictionary<int, int> WaveMail()
    {
        Dictionary<int, int> mail = [];
        // ToDictionary throws on a repeated key, so two letters with the same item would fail the
        // test instead of being summed.
        OnServer(call =>
            mail = call
                .Account.Mails.Where(letter => letter.RecvType == eMailRecv.STAGE_WAVE_REWARD)
                .ToDictionary(letter => letter.ItemId, letter => letter.ItemQty)
        );
        return mail;
    }

    static void ExpectFestival()
    {
        Until(() => UGameplayInfo.instance == null);
        Assert.Equal(UPlayerSceneData.EReturnLobbyType.GoAndStopLobby, Player.playerSceneData.stageReturnType);
        Steps(2);
        Assert.Null(World.Find<Confirm.MainCtrl>());
    }

    [Fact]
    public void TwoWavesAreFoughtAndTheMailHoldsWhatTheResultShows()
    {
        Begin();
        // The blows of a break are counted below the team that waits.
        var count = Battle.gameplayHUD!.BreakTimeObject!.Below<Sprite>(inactive: true)!;
        var waiting = UInGamePlayerData.instance!.nextTeamMainCtrl!.root.Below<Sprite>()!;
        Assert.True(count.Corners.Max(corner => corner.Y) < waiting.Corners.Min(corner => corner.Y));
        // The question would count down behind an open chat.
        Play("click chattingButton\nexpect Send");
        Play(
            "wait waveClear 200\nsleep 2\nexpect not Send\ncheck texts\nclick goBtn\nwait waveBanner\nwait waveClear 200\nsleep 2\nexpect 02"
        );
        Assert.Single(World.FindAll<Confirm.MainCtrl>());
        // Beside each other they have one scale: Linnet shares her picture with a long lamp, Pipit fills hers.
        var figures = Question.heroes.ToDictionary(hero => hero.UnitTable!.unit_category_ID, hero => hero.figureTexture!.Height);
        Assert.True(figures[70] > figures[72] * 1.2);

        // Nobody chooses, so the countdown stops the run.
        Play("wait goAndStopLobbyBtn 12\nkey escape\nsleep 6\ncheck texts");
        var shown = World.FindAll<Confirm.ItemSlot>().ToDictionary(cell => cell.itemID, cell => cell.count);
        // The coins' entry is written from the clear's data, whether or not a cell gave one. Both
        // sides are then sorted by item, since a dictionary promises no order.
        shown[(int)FIXED_ITEM_ID.FestivalCoin] = Question.ClearServerData!.Rewards.Find(Confirm.MainCtrl.IsCoin)!.ItemQty;
        Assert.NotEmpty(Question.ClearServerData.KilledExMonster);
        Assert.Equal(WaveMail().OrderBy(item => item.Key), shown.OrderBy(item => item.Key));
        Play("key escape");
        ExpectFestival();
    }

    [Fact]
    public void WhoLooksAwayWhileAWaveIsAnnouncedFindsTheBreakAloneOnTheScreen()
    {
        OpenTeams();
        Play("click regBtn\nclick startReadBtn\nwait waveBanner");
        // Losing the focus brings up the pause menu, and the banner must be gone while it is
        // shown. Afterwards escape has to let the fight go on to a real clear.
        World.SetFocus(false);
        Until(() => Battle.gameplayHUD!.uiPauseMenu is { IsShow: true });
        Assert.False(UInGamePlayerData.instance!.waveStartMainCtrl!.IsShown);
        World.SetFocus(true);
        Play("key escape\nwait waveClear 200");
    }

    [Fact]
    public void WhoLeavesBeforeAWaveIsAnnouncedSeesNoBanner()
    {
        Begin();
        // The pause menu is opened first and the end of the cinematic's fade is reported behind
        // it, so the wave's announcement comes due just before the player quits.
        Play("key escape\nsleep 0.3");
        ((UGameplayHUD_GoAndStop)Battle.gameplayHUD!).OnFinishedCinematicFadeOut();
        Play("click Button (Quit)\nwait waveFail\nsleep 0.5");
        Assert.False(UInGamePlayerData.instance!.waveStartMainCtrl!.IsShown);
    }

    [Fact]
    public void AJackpotRaisesTheNextWaveAndGivingUpKeepsOnlyTheCoins()
    {
        Begin();
        ClearAtOnce();
        // The same clear once more, as if the server had drawn the jackpot.
        OnServer(call => call.Get<Encore>().Multiple = 200);
        var clear = Question.ClearServerData!;
        clear.Multiple = 200;
        Question.Make(clear);
        Play("sleep 3.5\nexpect x200%\ncheck texts");
        clear.Rewards.Add(
            new()
            {
                TableType = eTableType.ORB,
                ItemID = 1011,
                ItemQty = 1,
            }
        );
        Question.MakeOrb();
        Assert.Equal([true, false], Question.orbSlot.Select(cell => cell.Object.ActiveInHierarchy));
        Play("check texts");
        var cell = World.Find<Confirm.ItemSlot>()!;
        cell.UpgradeItem(item: 1, nextCount: 5);
        Assert.Equal("x1", cell.countLabel.Text);
        // Two presses in a row may start one wave only, which the wave count of 2 confirms.
        Question.OnBtnGo();
        Question.OnBtnGo();
        Play("wait waveBanner\nwait nextTeamPanel");
        Assert.Equal(2, Player.currentWaveCount);
        // The last entry of the history is the level now being fought. The multiple is added to
        // its percentage, not multiplied with it, so a level of 100 with a jackpot of 200 would
        // read 300%.
        var level = UGameTableManager.Instance.GetGoAndStopBattleLevel(Player.goAndStopWaveHistory[^1])!;
        Play($"expect Rewards {level.reward_percent + 200}%");

        Play("key escape\nsleep 0.3\nclick Button (Quit)\nwait waveFail\nkey escape\nsleep 1.5\ncheck texts");
        // Giving up must leave a single kind of item in the mail, the coins; Assert.Single checks
        // this and hands back that entry for the checks below.
        var coins = Assert.Single(WaveMail());
        Assert.Equal((int)FIXED_ITEM_ID.FestivalCoin, coins.Key);
        Play($"expect x{coins.Value}\nclick goAndStopLobbyBtn");
        ExpectFestival();
    }

    [Fact]
    public void TheNextTeamTakesOverAndTheLastOnesFallEndsTheRun()
    {
        OpenTeams();
        var rubies = Player.playerWallet.GetUserReource(EWalletType.Cash);
        Play("click Team2/teamUnLockBtn\nsleep 1");
        Assert.Equal(rubies - 30, Player.playerWallet.GetUserReource(EWalletType.Cash));
        var heroes = Player.netPlayerData.unitDatas.Keys.ToList();
        // The arguments are hero, place and team, with place 0 for the leader. Team 2 gets places
        // 0, 1 and 3, so the takeover is also tried with a gap at 2.
        Teams.RegUnitForce(heroes[0], 0, 1);
        Teams.RegUnitForce(heroes[1], 0, 2);
        Teams.RegUnitForce(heroes[2], 1, 2);
        Teams.RegUnitForce(heroes[3], 3, 2);
        Play("click startReadBtn\nwait nextTeamPanel\nsleep 3\ncheck texts");

        var card = World.Find<UnitSlotSpec>()!;
        card.MakeSlot(new _WAVE_RANKER_INFO { LeaderUnitId = 551, LeaderUnitGrade = 5 });
        Assert.Equal(551, card.card.UnitTable!.id);

        // As while the chain skill is aimed.
        var buttons = Battle.gameplayHUD!.PlayerSkillHUDs[0]!.Transform;
        var place = buttons.LocalPosition;
        Battle.gameplayHUD.SetHidePlayerSkillHUD(true);

        // Nearly all of the first team's time is taken away, so the second takes over almost at
        // once. It must come with its own leader, at full health, and with the hidden skill
        // buttons back in place.
        UInGamePlayerData.instance!.saveInGameplayRemainTime = 0.1f;
        Until(() => Battle.LeaderRemotePawn?.NetUnitData?.unitNo == heroes[1]);
        Assert.Equal(place, buttons.LocalPosition);
        Assert.Equal(1, Battle.LeaderRemotePawn!.MyActorStat!.Union_HealthRatio);
        Assert.Equal(2, World.FindAll<ARemotePawn>().Count(hero => !hero.IsTagRemote));
        Play("sleep 8\nexpect No team is waiting");
        Assert.True(Player.gameplayBattleLog.total_attack > 0);

        Battle.FailTest();
        Play("wait waveFail\nsleep 1.5\nexpect not Left on the stage\nkey escape");
        Assert.Empty(WaveMail());
        ExpectFestival();
    }

    [Fact]
    public void TheFinalWaveStopsByItself()
    {
        // The run starts at wave 30, the last, so a single clear must end it without the offer to
        // play on, and its rewards must be mailed without a choice.
        OpenTeams(call => call.Get<Encore>().FirstWave = 30, progress: 50091);
        Play("expect 30\nclick regBtn\nclick startReadBtn\nwait waveBanner\nsleep 0.5\nexpect Final wave\nwait nextTeamPanel");
        ClearAtOnce();
        Play("expect That was the last wave\nexpect not Play on\nwait mainLobbyBtn");
        Assert.NotEmpty(WaveMail());
    }

    [Fact]
    public void AClearThatTheServerRefusesLeadsBackToTheFestival()
    {
        Begin();
        // A changed token makes the server refuse the clear. Asking for the pause menu right after
        // the clear must do nothing, so that the refusal's popup is the one that escape closes.
        OnServer(call => call.Get<Encore>().Token = "another");
        Battle.OnInGameScene_Finish();
        Battle.OnShowPauseMenu();
        Assert.False(Battle.gameplayHUD!.uiPauseMenu!.IsShow);
        Until(() => UIBaseCtrl.GetActivePopup() != null);
        Play("sleep 0.5\nkey escape");
        ExpectFestival();
    }

    [Fact]
    public void ARefusedClearGivesThePortalBackAndGivingUpEndsAChainSkill()
    {
        Begin();
        var battle = Battle;
        // Our server refuses a clear only for its token, so another refusal is handed in.
        battle.IsCalledClear = true;
        // Calls the refusal's handler by name, with IsCalledClear set as if a clear had been sent.
        // Afterwards the flag must be down and the portal active, so that the player can clear
        // again.
        battle.Object.Send("OnResponseClearCheckFail", ResultCode.eSTAGE_ACCESS_DENIED, required: true);
        Play("sleep 1.5");
        Assert.True(battle.SceneMoveDestination!.Object.ActiveSelf);
        Assert.False(battle.IsCalledClear);

        var leader = battle.LeaderRemotePawn!;
        // The chain skill is reserved once the leader has an enemy and a full gauge, and the run
        // is given up only after the skill's camera has taken over, so the quit falls in the
        // middle of it.
        Until(() => leader.GetEnemy() != null);
        leader.SetChainGauge(leader.ChainGaugeMax, false);
        battle.GetLocalRemotePawn(ETeamSlotType.TeamSlot_TagForLeader)!.ReserveSkill(ESkillEnumType.ChainSkill, false);
        Until(() => battle.isChainSkillCamera);
        Play("sleep 0.5");
        battle.OnUserGiveupGameplay();
        Play("wait waveFail\nsleep 3");
        Assert.False(battle.isTagChainSkill || battle.isChainSkillCamera);
        Assert.Equal("2", $"{LastEvent("GoAndStopGameEnd")["EndType"]}");
        Play("click goAndStopLobbyBtn");
        ExpectFestival();
    }

    [Fact]
    public void WithoutGoldOrRubiesThePlayerLearnsWhereToGetThem()
    {
        OpenTeams();
        // One short of each price: the start costs 2,000 gold and unlocking a team 30 rubies. Both
        // clicks must bring up the popup, and team 2 must stay locked.
        Player.playerWallet.SetUserResource(EWalletType.Gold, 1999);
        Player.playerWallet.SetUserResource(EWalletType.Cash, 29, 0);
        Play("click regBtn");
        foreach (var button in (string[])["startReadBtn", "Team2/teamUnLockBtn"])
        {
            Play($"click {button}\nsleep 1");
            Assert.IsType<GetOperatorPopupCtrl>(UIBaseCtrl.GetActivePopup());
            Play("key escape\nsleep 1");
        }
        Assert.True(Teams.GetRegSlotSpec(2)!.IsLock());
    }

    [Fact]
    public void LostRequestsStrandNobodyAndADoubleClickPaysOnce()
    {
        OpenTeams();
        var gold = Player.playerWallet.GetUserReource(EWalletType.Gold);
        Play("click regBtn");
        LoseRequest(() =>
        {
            // Both starts fall before any answer. After Try again the server must hold exactly
            // 2,000 gold less, so neither the second call nor the repeated request may charge
            // again.
            World.Find<MainCtrl>()!.OnStartGame();
            World.Find<MainCtrl>()!.OnStartGame();
        });
        Play("expect you may have paid for nothing\ncheck texts\nclick Try again\nwait nextTeamPanel");
        OnServer(call => Assert.Equal(gold - 2000, call.Info.Gold));

        ClearAtOnce();
        LoseRequest(() => Play("click goBtn"));
        Play("expect its rewards may be lost\nclick Try again\nwait waveBanner\nwait nextTeamPanel\nsleep 3");
        ClearAtOnce();
        LoseRequest(() => Play("click stopBtn"));
        Play("expect Everything is saved\nclick Try again\nwait mainLobbyBtn");
    }

    [Fact]
    public void WithoutTheServersAnswerNoRunBeginsAndTheNextVisitAsksAgain()
    {
        // Another scene is opened first, so that the request made on entering the waves can be
        // refused. Without an answer a start must not even send a request; the second visit asks
        // anew, and the gold is paid once.
        Open("Preparing", progress: 20071);
        RefuseRequest(() => Menus.GoTo(SceneName.GoAndStopInterMission, backTo: SceneName.FestivalLobby));
        var gold = Player.playerWallet.GetUserReource(EWalletType.Gold);
        Play("wait Team1\nsleep 1\ncheck texts\nclick regBtn");
        World.Find<MainCtrl>()!.OnStartGame();
        Assert.False(UGameProtocol.instance.AwaitsAnswer);
        Play("key escape\nwait puzzleBtn\nsleep 1\nclick waveInterMissionBtn\nwait Team1\nsleep 1");
        Play("click regBtn\nclick startReadBtn\nwait nextTeamPanel");
        Assert.Equal(gold - 2000, Player.playerWallet.GetUserReource(EWalletType.Gold));
    }

    [Fact]
    public void HeroesAreCarriedToPlacesAndARunNeedsALeader()
    {
        OpenTeams();
        Play("click startReadBtn\nexpect Choose at least one hero\nsleep 3");
        Play("carry 718,210 320,214\nsleep 0.5\ncheck texts");
        // The list counts its six places from 0, the leader's first, while the buttons count from
        // 1: the hero at index 1 is later taken out with place2. The choice must also outlast a
        // restart.
        var hero = Teams.GetRegSlotSpec(1)!.GetUnitNoList()[1];
        Assert.NotEqual(0, hero);
        Play("click startReadBtn\nexpect A team needs a leader\nsleep 3");
        Play("carry 718,210 220,214\nexpect already serves");

        Restart(Screen);
        Play("wait Team1\nsleep 1");
        Assert.Equal([0, hero, 0, 0, 0, 0], Teams.GetRegSlotSpec(1)!.GetUnitNoList());
        Play("click Team1/place2");
        Assert.False(Teams.IsTeamRegUnit(hero));

        World.Find<UnitListCtrl>()!.ChangeUnitInformScene(hero, ETeamSlotType.TeamSlot_INVALID);
        Play("wait detailBtn\nsleep 1");
    }

    /// <summary>
    /// With kind 1, 150 gives 150 and 0 is raised to 1; with kind 2, 25 brings a fresh stat to 125.
    /// 2.1e9 would still fit an int, yet the result is cut to 2,000,000,000.
    /// </summary>
    [Theory]
    [InlineData(1, 150, 150)]
    [InlineData(1, 0, 1)]
    [InlineData(2, 25, 125)]
    [InlineData(2, 2.1e9, 2_000_000_000)]
    public void ALevelStrengthensAMonsterWithinBounds(int kind, float health, int expected)
    {
        var stat = new SceneObject("monster").Add<AStatBase>();
        UGamePlayInfo_GoAndStop.Strengthen(stat, new() { value_type = kind, health = health });
        Assert.Equal((expected, expected), (stat.HealthPoint, stat.HealthPointMax));
    }
}
