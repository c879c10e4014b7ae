/*
 * Plays the region raid through the game's own menus: a script clicks, waits and expects texts,
 * and assertions then read the client's state. Nearly all tests start from a map opened at a
 * chosen progress. OpenRaidWorld leads on to the raid islands in the following week, and OpenLobby
 * then selects the boss that is open, from where the team step and the battle are reached. The
 * steps depend on each other, since a click needs the screen that the step before it opened.
 * Seasons follow the calendar week, so tests move the clock with "later" to reach a season's
 * counting or the season after it.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Preview;
using Kestrin.Client.RegionRaid;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class RegionRaidTests : MapTest
{
    /// <summary>
    /// Holds only while the raid islands are loaded; elsewhere the world is null and the read
    /// throws.
    /// </summary>
    static MainCtrl Lobby => Map.RegionRaidWorld!.lobby;
    static UNetworkTeamData RaidTeam => Player.netPlayerData.regionRaidTeamData;
    static int Pearls => Player.playerWallet.GetUserReource(EWalletType.DragonCrystal);
    /// <summary>
    /// Read from the map at each use, so it changes when a new season arrives. A test that compares
    /// two seasons has to copy it into a local first.
    /// </summary>
    static int OpenBoss => Map.RegionRaidWorldMapInfo!.OpenDragon.Id;

    /// <param name="day">Of the next week: usually its Monday's noon, so that the season's end is far.</param>
    void OpenRaidWorld(double day = 0.5)
    {
        Open("Lobby", progress: 40051);
        var now = Clock.UtcNow;
        // Counts the minutes from now to the chosen day of the next week. On a Wednesday noon the
        // week began on Monday at 0:00, so 7.5 days after that is the next Monday noon, five days
        // or 7200 minutes ahead. The clock moves before the map opens, so the islands load with
        // the new week's season.
        Play($"later {(int)(Tally.Week(now).AddDays(7 + day) - now).TotalMinutes}m");
        Menus.GoTo(SceneName.WorldMap);
        WaitForMap();
        Play("click regionRaidBtn\nsleep 2\ncheck texts");
    }

    /// <summary>
    /// Needs the raid islands on screen, because the boss's button carries its id in its name. The
    /// fixed sleep doesn't prove that the server has answered, so the method also waits until the
    /// lobby holds its response.
    /// </summary>
    void OpenLobby()
    {
        Play($"click Button ({OpenBoss})\nsleep 2.5");
        Until(() => Lobby.RegionRaidLobbyRes != null);
    }

    [Fact]
    public void WhoLeavesTheMapWhileTheRaidIslandsAreLoadedFindsAUsableLobby()
    {
        Open("Lobby", progress: 40051);
        Menus.GoTo(SceneName.WorldMap);
        // The back key falls at five different moments of the loading, from at once to a tenth of
        // a second in. Each round must end in a lobby whose adventure button still works, and that
        // click opens the map for the next round.
        foreach (var seconds in new[] { 0, 0.02, 0.04, 0.06, 0.1 })
        {
            WaitForMap();
            Play($"click regionRaidBtn\nsleep {seconds}\nkey escape\nwait adventureBtn\nsleep 1");
            CloseMessages();
            Play("click adventureBtn");
        }
    }

    /// <summary>The step notes that it will open again, and lay over the islands.</summary>
    [Fact]
    public void TheShortcutToTheRaidShowsItsIslandsThoughASecretStageWasLeftAtItsTeam()
    {
        // Gives just the quantity that the combine table asks for, so that the piece can be opened
        // into a secret stage.
        OpenMap(50091, call => call.Gifts.Give(eTableType.ITEM, 100, call.Tables.GetItemCombineTable(100)!.require_qty));
        Play(
            "click secretStageBtn\nclick piece001/openBtn\nclick YesButton\nclick secret0/selectBtn\nclick secretNextBtn\nsleep 1"
        );
        Play("click teamManagerBtn\nsleep 2\nclick riruVivCallBtn\nwait shortCutBtn\nsleep 1\nclick shortCutBtn\nsleep 1");
        Play("click shortcuts/regionRaidBtn\nsleep 1");
        WaitForMap();
        // Waiting for the next button proves that the island takes the click, which a secret stage
        // left on top would swallow.
        Play($"sleep 2\nclick Button ({OpenBoss})\nwait goNextBtn");
    }

    [Fact]
    public void ARaidLeadsFromTheMapThroughItsBattleToFeatsAndTheSeasonsReward()
    {
        OpenRaidWorld();
        Assert.NotNull(World.Find("Button (InfinityTower)"));
        OpenLobby();
        // The tower's button belongs to the map, so its absence shows that the lobby has taken the
        // map's place.
        Assert.Null(World.Find("Button (InfinityTower)"));
        Play("check texts\nclick goNextBtn\nwait Linnet\nsleep 1\nclick btn_RegionRaidStart\nsleep 0.5");
        // The start button was pressed before a hero was carried into the team, and that must not
        // begin a battle.
        Assert.Null(UGameplayInfo.instance);
        Play("carry 90,220 732,260\nsleep 0.5\ncarry 190,220 1164,394\nsleep 0.5\ncheck texts");
        Assert.NotEqual(0, RaidTeam[ETeamSlotType.TeamSlot_Secondary_4]);
        Play("click btn_BossGuidePopup\nsleep 0.3\ncheck texts\nkey escape");
        // Saved before the battle, so that the checks during it can tell whether the battle
        // changed the setting in memory or in storage.
        UClientGameDataUtil.clientData.binGameplay_CameraZoomOut = false;
        UClientGameDataUtil.SaveClientData();

        Play("click btn_RegionRaidStart\nwait buttonPauseMenu\nsleep 12");
        var battle = Assert.IsType<UGameplayInfo_RegionRaid>(UGameplayInfo.instance);
        Assert.NotNull(battle.GetLocalRemotePawn(ETeamSlotType.TeamSlot_Secondary_4));
        Assert.False(UClientGameDataUtil.clientData.binGameplay_CameraZoomOut);
        // Loading replaces the settings in memory with the stored ones, so the same assertion now
        // tests what was written.
        UClientGameDataUtil.LoadClientData();
        Assert.False(UClientGameDataUtil.clientData.binGameplay_CameraZoomOut);
        Assert.True(Player.gameplayBattleLog.total_regionraid_attack_damage > 0);
        // The boss never falls, so its bar tells of the player's own record.
        var bar = battle.gameplayHUD!.GetBossHUD()!;
        Assert.Equal("Every blow counts", bar.label_GaugeText!.Text);
        Assert.True(bar.slider_GaugeBar!.Value < 1);
        // The log is set by hand, and the bar only follows when ReflashGauge is called. The
        // largest int stands above any record that an int can hold.
        Player.gameplayBattleLog.total_regionraid_attack_damage = int.MaxValue;
        bar.ReflashGauge(false);
        Assert.Equal("A new record!", bar.label_GaugeText.Text);
        // The bar shows what is still missing: 200,000 - 123,456 = 76,544. The second number is
        // also the damage that the result and the damage tab must show after the battle ends.
        Player.gameplayBattleLog.high_regionraid_attack_damage = 200_000;
        Player.gameplayBattleLog.total_regionraid_attack_damage = 123_456;
        bar.ReflashGauge(false);
        Assert.Equal("76,544 to your record", bar.label_GaugeText.Text);
        battle.OnTimeOver();
        Play("wait goRetryButton\nsleep 0.5\nexpect 123,456\nexpect New\nexpect x 2\ncheck texts");
        var result = World.Find<UIRegionRaid_Result>()!;
        // The best of before stays beside the new one, and the fallen party stays down.
        Assert.Equal("0", result.regionRaidBestDamageScoreText.Text);
        Assert.False(battle.LeaderRemotePawn!.IsPlayingAnim("Victory"));
        // Kept as the base for the feats below: a reward that isn't due must leave it unchanged,
        // and the first one of zone1 must add 10.
        var earned = Pearls;
        Assert.True(earned > 0);
        // Both events carry the same play key, which ties the start and the end to one battle.
        Assert.All(["ThemeBossStart", "ThemeBossEnd"], name => Assert.Equal(Player.stageToken, LastEvent(name)["PlayKey"]));

        Play("click goRetryButton\nwait btn_RegionRaidStart");
        CloseMessages();
        Play("sleep 1\nkey escape\nsleep 0.5\nexpect Tries left: 2/3\nclick damageTab\nexpect 123,456\ncheck texts");
        Play("click raidAchievementBtn\nsleep 0.5\ncheck texts\nclick zone2/002/rewardBtn\nsleep 0.3");
        Assert.Equal(earned, Pearls);
        Play("click zone1/001/rewardBtn\nwait rewardsConfirmBtn\nsleep 0.3\ncheck texts\nkey escape\nkey escape\nsleep 0.3");
        Assert.Equal(earned + 10, Pearls);
        Assert.False(Lobby.rankingInfoCtrl.raidAchieveAlarm.ActiveSelf);

        Play("key escape\nsleep 0.5\nkey escape\nsleep 2");
        Assert.Equal(EAdventureType.NormalMode, Map.currentWorldType);
        // A week later the season is over, so entering the raid first shows its closing window.
        // The enter key must dismiss it and leave nothing over the map.
        Play("later 7d\nclick regionRaidBtn\nwait seasonCloseBtn\nsleep 1\ncheck texts\nkey enter\nsleep 0.3");
        AssertNothingBlocks();
    }

    [Fact]
    public void ARefusedRaidBeginsAtTheNextTryAndARefusedOutcomeLeadsHome()
    {
        OpenRaidWorld();
        OpenLobby();
        Play("click goNextBtn\nwait Linnet\nsleep 1\ncarry 90,220 732,260\nsleep 0.5");
        // The refusal covers only this press. The same button is pressed again below without a new
        // team, so the team step must have stayed usable.
        RefuseRequest(() => Play("click btn_RegionRaidStart"), Packet.StageDragonRaidStartRes);
        Assert.Null(UGameplayInfo.instance);
        Play("click btn_RegionRaidStart\nwait buttonPauseMenu\nsleep 8");
        // Here the battle's end is refused, so there is no result to show and the player must
        // arrive in the lobby instead.
        RefuseRequest(() => ((UGameplayInfo_RegionRaid)UGameplayInfo.instance!).OnTimeOver(), Packet.StageDragonRaidEndRes);
        Play("wait guildBtn 30\nsleep 2");
        CloseMessages();
        AssertNothingBlocks();
        Play("click adventureBtn");
        WaitForMap();
        Assert.NotNull(World.Find("Button (InfinityTower)"));
    }

    [Fact]
    public void TheTriesAreFullAgainAtMidnightWhileTheLobbyIsOpen()
    {
        OpenRaidWorld();
        // Paid on the server alone, so the raid is left and entered again for the client to learn
        // of it. Two of three tries are gone and 1/3 is left; a day later the open lobby must show
        // 3/3 by itself.
        OnServer(call => call.Staminas.Pay(eStaminaType.DragonRaid, 2, ResultCode.eSTAGE_NOT_ENOUGH_STAMINA));
        Play("key escape\nsleep 2\nclick regionRaidBtn\nsleep 2");
        OpenLobby();
        Play("expect Tries left: 1/3\nlater 1d\nsleep 8\nexpect Tries left: 3/3");
    }

    [Fact]
    public void TheLobbyComesBackAfterOtherScreensAndGivingUpEndsTheBattle()
    {
        OpenRaidWorld();
        // Picks whichever of the two ids isn't open, so the refusal is tested in any week.
        Play($"click Button ({(OpenBoss == 1200001 ? 1200002 : 1200001)})\nexpect This giant comes by in another week.");
        OpenLobby();
        Play(
            "click rewardsTab\ncheck texts\nclick rankingTab\nclick rankRows/001\nsleep 0.3\ncheck texts\nclick visitBtn\nwait Lobby"
        );
        Play("sleep 2\nclick buddySceneUnitBtn\nwait teamInform\nsleep 1\nkey escape\nwait profile\nsleep 2");
        Play("key escape\nwait goNextBtn\nsleep 3");
        // The visit showed another player's lobby and heroes; on return the client must count as
        // the player's own again.
        Assert.Equal(EUnitNetworkType.Player, Player.currentNetworkType);
        Play("click goNextBtn\nwait Linnet\nsleep 1\ncarry 90,220 732,260\nsleep 0.5\nclick leader\nwait detailBtn\nsleep 1");
        Play("key escape\nwait btn_RegionRaidStart\nsleep 3\nclick btn_RegionRaidStart\nwait buttonPauseMenu\nsleep 8");
        // The battle's chat tells who is talking, but a visit would end the battle.
        UIPreviewPopupManager.instance!.SetPreviewInform(UIPreviewPopupManager.EPreviewType.User, 0, 0, 1, "Siskin");
        Play("expect Siskin");
        Assert.False(World.Find<UIChattingPreview_User>()!.visitBtn.IsEnabled);
        Play("key escape");
        // And who the hero is that somebody has got, with its skills.
        UIPreviewPopupManager.instance.SetPreviewInform(UIPreviewPopupManager.EPreviewType.Unit, 221);
        Play("sleep 1\nexpect Maud\nclick main\nsleep 0.3\nexpect Silence, Please\nkey escape\nkey escape\nexpect not Maud");
        // When the battle ends, neither lies over its result.
        UIPreviewPopupManager.instance.SetPreviewInform(UIPreviewPopupManager.EPreviewType.Unit, 221);
        Play("sleep 1\nclick main");
        // Gives up while the hero's preview and its detail are still open, so the click on the
        // result's button fails if either stays on top.
        UGameplayInfo.instance!.OnUserGiveupGameplay();
        Play("wait goLobbyButton\nsleep 0.5\nclick goLobbyButton");
        WaitForMap();
        Play("sleep 1");
        Assert.Equal(EAdventureType.RegionRaidMode, Map.currentWorldType);
        // The return leads to the raid islands, with no boss selected and the lobby closed.
        Assert.Null(Lobby.StageSlot);
        AssertNothingBlocks();
    }

    [Fact]
    public void ASeasonThatHasEndedShutsTheLobbyAndTheNextBossComes()
    {
        OpenRaidWorld();
        var boss = OpenBoss;
        Play($"later 7d\nclick Button ({boss})\nsleep 2\nexpect The region raid is being counted. Come back a little later.");
        Play("key escape\nsleep 0.5");
        Assert.Null(Lobby.StageSlot);
        AssertNothingBlocks();
        // The new boss must come to the open map without leaving it.
        Until(() => OpenBoss != boss, "the next season's boss");
        Play("key escape\nsleep 2");
        Assert.Equal(EAdventureType.NormalMode, Map.currentWorldType);
    }

    [Fact]
    public void ATryAgainWhileTheSeasonIsCountedEndsOnTheMap()
    {
        OpenRaidWorld();
        // The normal map's goOnBtn is used and left before the raid, so the last assertion can
        // show that no step of that map opens again on the way back.
        Play("key escape\nsleep 2\nclick goOnBtn\nsleep 1\nkey escape\nsleep 1\nclick regionRaidBtn\nsleep 2");
        OpenLobby();
        Play(
            "click goNextBtn\nwait Linnet\nsleep 1\ncarry 90,220 732,260\nsleep 0.5\nclick btn_RegionRaidStart\nwait buttonPauseMenu\nsleep 8"
        );
        UGameplayInfo.instance!.OnUserGiveupGameplay();
        Play("wait goRetryButton\nsleep 0.5");
        PassToTheCounting();
        Play("click goRetryButton");
        WaitForMap();
        Assert.Equal((EAdventureType.NormalMode, INTERMISSION_STEP.None), (Map.currentWorldType, Step));
    }

    /// <summary>In the week's last quarter of an hour the season is counted.</summary>
    void PassToTheCounting()
    {
        // On Sunday noon 720 minutes are left, so the clock moves 705 and stops at 23:45. More
        // than a quarter of an hour must be left, or the result isn't a move forward.
        var now = Server.Game.Now;
        Play($"later {(int)(Tally.Week(now).AddDays(7) - now).TotalMinutes - 15}m");
    }

    [Fact]
    public void WhoStaysOnTheMapOverTheSeasonsEndFightsInTheNewSeason()
    {
        // Day 6.5 is Sunday noon, so the team is made in the old season with half a day to go.
        OpenRaidWorld(day: 6.5);
        OpenLobby();
        Play("click goNextBtn\nwait Linnet\nsleep 1\ncarry 90,220 732,260\nsleep 0.5");
        var old = OpenBoss;
        PassToTheCounting();
        Play("click btn_RegionRaidStart\nsleep 1\nexpect The region raid is being counted. Come back a little later.");
        Play("key escape\nsleep 0.5\nkey escape\nsleep 0.5\nkey escape\nsleep 0.5\nkey escape\nsleep 2");
        Assert.Equal(EAdventureType.NormalMode, Map.currentWorldType);

        Play("click regionRaidBtn\nsleep 0.5\nexpect The region raid is being counted. Come back a little later.\nsleep 3");
        Assert.Equal(EAdventureType.NormalMode, Map.currentWorldType);
        // Twenty minutes outlast the remaining quarter of an hour, so the new week has begun.
        Play("later 20m\nclick regionRaidBtn\nsleep 2");
        CloseMessages();
        Assert.NotEqual(old, OpenBoss);
        OpenLobby();
        // No hero is carried this time: the team made in the old season must still stand for the
        // battle to start.
        Play("click goNextBtn\nwait Linnet\nsleep 1\nclick btn_RegionRaidStart\nwait buttonPauseMenu");
        Assert.IsType<UGameplayInfo_RegionRaid>(UGameplayInfo.instance);
    }

    [Fact]
    public void TheBossStepAndTheSeasonsOpeningAreReady()
    {
        // Opens the widgets on a screen of their own, without a raid. No active popup at the end
        // shows that the confirm button closed the season window.
        Open("RaidWidgets");
        Play("click Boss step\nsleep 1\nexpect Lv.60 Moon Jelly\nclick New season\nsleep 1\nclick confirmButton");
        Assert.Null(UIBaseCtrl.GetActivePopup());
    }
}
