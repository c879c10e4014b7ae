/*
 * Plays stages through the client and checks what the HUD, the clock and the result panels make of
 * them. A test usually changes table rows, loads or enters a stage, forces an event such as a
 * death or the end of a zone, lets time run and reads the state of the clear or fail panel. The
 * zone's end is reported by calling OnFinishedSpawnKismet, so no real fight is needed. Several
 * tests put two events close together, because their order decides whether victory, defeat or a
 * revival comes first. The later ones judge clear conditions, stars and reward cards without
 * playing a zone out.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UIStageClearCtrl;
using static Kestrin.Client.Battle.UIStageFailCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>A stage's course within the client: openings, clock, the ends of zones, and the judging of its conditions.</summary>
public class StageCourseTests : BattleFixture
{
    /// <summary>Three zones; a boss stands in the last one.</summary>
    const int BossStage = 10091,
        BossZone = 10093;

    /// <summary>
    /// xUnit builds the class anew for each case, so every case begins with this client value at 1,
    /// whatever an earlier one did.
    /// </summary>
    public StageCourseTests() => SetClientData(EClientGameDataID.Adventrue_GameSpeed, 1);

    /// <summary>
    /// These shortcuts look the objects up at each use instead of keeping them, so they stay right
    /// after Restart or a new Load. They need a loaded stage, since the HUD is taken as present.
    /// </summary>
    static UGameplayHUD_Adventrue Hud => Battle.GAMEPLAYHUD_ADVENTRUE!;
    static UIObjects_Adventrue Widgets => Hud.uiObjects_Adventrue!;
    static UIStageClearCtrl Clear => Hud.StageClearCtrl!;
    static UIStageFailCtrl Fail => Hud.StageFailCtrl!;

    static void KillLeader() => Leader.SubtractHealthPoint(int.MaxValue, false, true);

    /// <summary>
    /// Calls the handler of a successful answer directly, so no button is pressed and no request is
    /// sent.
    /// </summary>
    static void Revive() => Fail.Get<Fail_YouDiedCtrl>()!.ReviveServerSuccess();

    /// <summary>
    /// Between two zones there may be no instance or no table yet. The null then differs from the
    /// zone's number, and the wait goes on.
    /// </summary>
    static void WaitForZone(int zone) => RunUntil(() => UGameplayInfo.instance?.StageSceneTable?.id == zone);

    /// <summary>
    /// Leaves zones 10091 and 10092 without spawns, so that they end when a test says so. The rows
    /// must be set before the load that reads them.
    /// </summary>
    static void EnterEmptyZones()
    {
        SetRow("stage_scene", BossStage, "spawn_prefeb=None");
        SetRow("stage_scene", BossStage + 1, "spawn_prefeb=None");
        Load(BossStage, Trio);
        WaitForOpening();
    }

    [Fact]
    public void The_opening_holds_the_clock_and_ends_even_without_its_rig()
    {
        Load(FirstStage, Trio);
        Run(1);
        Assert.True(Hud.IsPlayingCinematic);
        // A second has passed, but at most 0.2 of it may count as play time while the opening
        // runs.
        Assert.InRange(Stage.playTime, 0, 0.2);
        Assert.Equal("Fern Gate", Hud.CinematicFirstScene!.titleName!.Text);

        Restart();
        Load(FirstStage, Trio);
        // Takes away the object the opening moves towards. The opening must then end by itself,
        // within half a second, and still send the leader to the zone's destination.
        World.Destroy(World.FindByTag(UGameStatices.CONST_TAG_PlayerCinemaMoveTarget));
        Run(0.5);
        Assert.False(Hud.IsPlayingCinematic);
        Assert.Same(Battle.SceneMoveDestination, Leader.MoveGoalTarget);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_boss_is_introduced_and_then_all_goes_on(bool skips)
    {
        SetRow("stage_scene", FirstStage, "boss_intro_animation_delay=3");
        SetRow("stage_scene", FirstStage, $"boss_camanim_prefab=camera/boss_intro; spawn_prefeb=spawn/spawn_{BossZone}");
        Load(FirstStage, Trio);
        var skip = Hud.CinematicFirstScene!.skipButton!;
        // The button appears during the opening, not at its start, so the click has to wait for
        // it.
        RunUntil(() => skip.IsActive, 2);
        if (skips)
            skip.Click();
        else
        {
            // Without a skip the introduction is still running 2.5 seconds after the button
            // appeared, with camera shakes held back, and is over 2 seconds later.
            Run(2.5);
            Assert.True(Battle.localCamera!.isShakeStop);
            Assert.True(Hud.IsPlayingCinematic);
            Run(2);
        }
        // Both ways must leave the same state behind: shakes allowed again, the boss tied to its
        // bar, the stage progress hidden and the monsters back on the Actor layer. A skip that
        // left one of these out would fail here.
        Assert.False(Hud.IsPlayingCinematic);
        Assert.False(skip.IsActive);
        Assert.False(Battle.localCamera!.isShakeStop);
        Assert.Same(Widgets.bossHUD, Battle.SceneSpawnBoss[0].bossHud);
        Assert.False(Widgets.rootStageProgress!.ActiveSelf);
        Assert.All(Battle.SceneSpawnMonsters, monster => Assert.Equal(Layers.Named("Actor"), monster.Object.Layer));
    }

    [Fact]
    public void The_bar_of_a_boss_that_fell_before_its_escorts_stays_away_after_a_revival()
    {
        SetRow("stage_scene", FirstStage, $"spawn_prefeb=spawn/spawn_{BossZone}");
        Load(FirstStage, Trio);
        WaitForOpening();
        HoldStill();
        // The bar is judged by its place, not by being active: below 1 it stands on the screen,
        // above that it has slid away.
        var isSeen = () => Widgets.bossHUDGameObj!.Transform.LocalPosition.Y < 1;
        Assert.True(isSeen());
        Battle.SceneSpawnBoss[0].SubtractHealthPoint(int.MaxValue);
        RunUntil(() => !isSeen(), 5);
        Assert.NotEmpty(Battle.SceneSpawnMonsters);

        KillLeader();
        Run(3);
        Revive();
        Run(2);
        // The revival brings the top of the HUD back. The boss is dead although escorts still
        // live, so its bar must not return along with the rest.
        Assert.True(Widgets.topObject!.Transform.LocalPosition.Y < 1);
        Assert.False(isSeen());
    }

    [Theory]
    [InlineData(59.2f, "1:00")]
    [InlineData(0.5f, "0:01")]
    public void The_time_that_is_left_is_rounded_up(float seconds, string shown)
    {
        Enter(111);
        Stage.saveInGameplayRemainTime = seconds;
        // One step takes a little off the time. 59.2 seconds still round up to 60, shown as 1:00,
        // and half a second shows as 0:01, so the label does not read zero while time is left.
        Steps(1);
        Assert.Equal(shown, Widgets.adventureLimitTimeLabel!.Text);
    }

    [Fact]
    public void Time_runs_out_again_after_a_revival_and_a_limit_of_zero_is_none()
    {
        SetRow("stage_enter", FirstStage, "time_limit=4000; alarm_time=2000");
        Enter(Trio);
        // The limit is 4 seconds and the alarm starts at 2. After 2.5 seconds 1.5 are left and the
        // alarm plays; after 4.1 the time is over. The second round proves that a revival resets
        // both the clock and the alarm.
        for (var round = 0; round < 2; round++)
        {
            Run(2.5);
            Assert.True(Stage.isPlayingAlarm);
            Run(1.6);
            Assert.Equal(EStageFailState.EState_YouDied, Fail.State);
            Assert.Equal("TIME OVER", Fail.Get<Fail_YouDiedCtrl>()!.titleLabel.Text);
            Assert.True(Leader.IsDeath);
            Run(2);
            Revive();
            Assert.Equal(4, Stage.saveInGameplayRemainTime);
            Assert.False(Stage.isPlayingAlarm || Stage.IsGameplayOver || Leader.IsDeath);
        }

        Restart();
        // Zero must mean no limit. Read as a length, it would end the stage at once.
        SetRow("stage_enter", FirstStage, "time_limit=0");
        Enter(111);
        Run(1);
        Assert.False(Stage.IsGameplayOver);
    }

    [Fact]
    public void The_last_blow_is_slowed_for_two_real_seconds_and_ends_the_stage_once()
    {
        SetClientData((EClientGameDataID)21, 0.3f);
        Enter(Trio);
        var straggler = Spawn(ahead: 9);
        // Ending the zone also kills monsters that are still standing, here one 9 ahead of the
        // party.
        Battle.OnFinishedSpawnKismet();
        Assert.True(straggler.IsDeath);
        // Run counts real seconds: 1.9 of them at a scale of 0.3 are about 0.57 of game time. The
        // panel must therefore wait on real time to open between 1.9 and 2.1.
        Run(1.9);
        Assert.Equal(0.3, Clock.Scale, 1e-6);
        Assert.Equal(EStageClearState.EState_Inactive, Clear.State);
        // A second report during the slow motion must neither restart the wait, which would delay
        // the state checked below, nor enter the scene twice in clearSceneIDs.
        Battle.OnFinishedSpawnKismet();
        Run(0.2);
        Assert.Equal(EStageClearState.EState_Move, Clear.State);
        Assert.Equal([FirstStage], Stage.clearSceneIDs);
        RunUntil(() => Clear.State == EStageClearState.EState_Title, 6);
        Assert.True(UGameStatices.GetDistance2D(Leader.ActorPosition, Battle.leaderVictoryTarget!.Position) < 0.2f);
    }

    /// <summary>A chain skill that kills the last monsters keeps the leader alive for a moment after the time has run out.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_zone_that_ends_while_the_leader_is_down_waits_for_the_revival(bool isOutOfTime)
    {
        Enter(Trio);
        if (isOutOfTime)
        {
            // IsGod keeps the leader alive through the time over, so the zone can end before the
            // death. In the other case the death comes first and the zone ends after it.
            Leader.IsGod = true;
            Battle.OnTimeOver();
            Battle.OnFinishedSpawnKismet();
            Leader.IsGod = false;
        }
        KillLeader();
        if (!isOutOfTime)
            Battle.OnFinishedSpawnKismet();
        // Three seconds are longer than the slow motion of the last blow, so a panel that is still
        // inactive is waiting for the revival and not for the clock.
        Run(3);
        Assert.Equal(EStageClearState.EState_Inactive, Clear.State);
        Assert.Empty(Stage.clearSceneIDs);
        Revive();
        Run(2.1);
        Assert.Equal(EStageClearState.EState_Move, Clear.State);
    }

    /// <summary>Deaths wait for the chain skill's end. No heal undoes them, and the monsters', which came first, end the zone.</summary>
    [Fact]
    public void A_leader_who_falls_with_the_last_monsters_in_a_chain_skill_is_revived_before_the_victory()
    {
        const int zoneOfOneGroup = 10022;
        SetRow("stage_scene", FirstStage, $"spawn_prefeb=spawn/spawn_{zoneOfOneGroup}");
        Load(FirstStage, Trio);
        WaitForOpening();
        Battle.isTagChainSkill = true;
        // While isTagChainSkill is set, deaths are held back. The monsters fall first and the
        // leader second, and the negative damage below is a heal that must not cancel the death.
        Battle.OnAllKillMonster(true, false);
        KillLeader();
        Leader.SubtractHealthPoint(-100);
        // The flag is cleared before the call that settles the deaths held back. The leader's
        // death then opens the fail panel, and the victory follows once the leader is revived.
        Battle.isTagChainSkill = false;
        Battle.OnFinishedChainSkillKillPawns();
        Run(3);
        Assert.Equal(EStageFailState.EState_YouDied, Fail.State);
        Assert.Equal(EStageClearState.EState_Inactive, Clear.State);
        Revive();
        Run(2.1);
        Assert.Equal(EStageClearState.EState_Move, Clear.State);
    }

    [Fact]
    public void The_portal_leads_on_with_the_health_and_the_time_of_the_party()
    {
        EnterEmptyZones();
        // The way out stays switched off until the zone has ended.
        Assert.False(Battle.SceneMoveDestination!.Object.ActiveSelf);
        Leader.SubtractHealthPoint(Leader.Union_HealthPointMax / 2);
        Battle.OnFinishedSpawnKismet();
        WaitForZone(BossStage + 1);
        // Read after the change of zone, so the range below shows that the time runs on from its
        // old value, without a new opening to hold it.
        var played = Stage.playTime;
        Run(0.5);
        Assert.False(Hud.IsPlayingCinematic);
        Assert.Equal([BossStage], Stage.clearSceneIDs);
        Assert.Equal(0.5, Leader.MyActorStat!.Union_HealthRatio, 0.01);
        Assert.InRange(Stage.playTime, played + 0.3, played + 0.6);
        var bar = Widgets.stageProg3Scene!;
        // In the second of three zones its own mark alone is lit, and so is the stretch that leads
        // to it.
        Assert.Equal([false, true, false], [bar._1wave_Active.IsActive, bar._2wave_Active.IsActive, bar._3wave_Active.IsActive]);
        Assert.True(bar._2wave_Progress_Active[0].ActiveInHierarchy);
    }

    [Fact]
    public void A_party_that_falls_while_the_zone_goes_dark_stays_until_it_is_revived()
    {
        EnterEmptyZones();
        Battle.OnInGameScene_Finish();
        // The change of zone has begun but is not done. The death must stop it and lift the dark,
        // or the fail panel would be covered and the next zone would start with a fallen party.
        KillLeader();
        Run(3);
        Assert.Equal(BossStage, Stage.CurrPlayingSceneTableID);
        Assert.False(Battle.gameplayHUD!.UIFullScreenFade!.Object.ActiveSelf);
        Revive();
        WaitForZone(BossStage + 1);
        Assert.False(Leader.IsDeath);
    }

    [Fact]
    public void A_pause_while_the_zone_goes_dark_holds_the_next_one_back_until_it_ends()
    {
        EnterEmptyZones();
        Battle.OnInGameScene_Finish();
        // Losing the focus pauses the game in the middle of the fade. Three seconds pass, and the
        // zone must still be the old one.
        Battle.OnFocus(false);
        Run(3);
        Assert.Equal(BossStage, Battle.StageSceneTable!.id);
        Battle.OnContinueGameplay();
        WaitForZone(BossStage + 1);
        var played = Stage.playTime;
        Run(1);
        // The next zone must not inherit the stopped clock: in one second more than half a second
        // of play time is added.
        Assert.True(Stage.playTime > played + 0.5);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_battle_that_ends_while_it_is_paused_goes_on_to_its_result(bool isWon)
    {
        Enter(Trio);
        Battle.OnFocus(false);
        Assert.Equal(0, Clock.Scale);
        if (isWon)
            Battle.OnFinishedSpawnKismet();
        else
            KillLeader();
        // The pause set the clock's scale to 0, and nobody continues the game by hand. The result
        // must open all the same within 10 seconds, and the pause menu must be gone by then.
        RunUntil(
            () => isWon ? Clear.State == EStageClearState.EState_Title : Fail.Get<Fail_YouDiedCtrl>()!.reviveButton.IsActive,
            10
        );
        Assert.False(Hud.uiPauseMenu!.IsShow);
    }

    [Theory]
    [InlineData(1, false, false)]
    [InlineData(2, true, false)]
    [InlineData(9, true, true)]
    public void The_bar_of_four_zones_lights_only_the_way_behind_the_party(int zone, bool toSecond, bool toThird)
    {
        Enter(111);
        var bar = Widgets.stageProg4Scene!;
        // A stretch is lit once the party has reached the zone at its end: zone 2 lights the
        // stretch to the second mark but not the one to the third. The 9 lies past the last of
        // four zones and must light the bar like the fourth.
        bar.SetupProgressUI(zone, 4);
        bar.Object.SetActive(true);
        Steps(4);
        Assert.Equal(toSecond, bar._2wave_Progress_Active[0].ActiveSelf);
        Assert.Equal(toThird, bar._3wave_Progress_Active[0].ActiveSelf);
        Assert.Equal(zone > 3, bar._4wave_Active.IsActive);
    }

    [Fact]
    public void The_mark_follows_an_enemy_until_it_dies_and_can_be_set_again()
    {
        Enter(111);
        var monster = Spawn(ahead: 6);
        HoldStill();
        Steps(2);
        var mark = Hud.EnemyTargetAim!;
        // Start, end and start come within one frame, so the ending must not switch off the mark
        // that was set after it.
        mark.StartAimTarget(monster);
        mark.EndAimTarget();
        mark.StartAimTarget(monster);
        Steps(3);
        Assert.True(mark.IsActive);
        monster.SubtractHealthPoint(int.MaxValue);
        Steps(3);
        Assert.False(mark.IsActive);
    }

    [Fact]
    public void The_mark_and_the_ring_of_a_weak_moment_go_along_when_their_enemy_leaps()
    {
        const int bat = 5010;
        Enter(111);
        var monster = Spawn(bat, ahead: 5);
        HoldStill();
        var mark = Hud.EnemyTargetAim!;
        mark.StartAimTarget(monster);
        monster.StartSpotNC(10);
        Steps(3);
        Transform[] signs = [mark.Transform, World.FindAll<UISkillSpotTimer>().Single().timerSlider.Transform];
        // Remembers where the signs stand while the monster is still. HoldStill matters here,
        // since a walking monster would move them as well.
        var places = signs.Select(sign => sign.Position).ToList();
        monster.PlayAnim("Attack_01", 0);
        // The leap shifts the body, not the actor itself. Both signs must have left their places
        // once the shift passes 0.4 on the ground, and must be back exactly when the animation is
        // over.
        RunUntil(() => monster.BodyShift.Flat().Length() > 0.4f, 2);
        Assert.All(signs.Zip(places), sign => Assert.NotEqual(sign.Second, sign.First.Position));
        Run(2);
        Assert.Equal(places, signs.Select(sign => sign.Position));
    }

    [Fact]
    public void The_panel_of_a_chronicle_waits_hidden_and_leads_out()
    {
        Enter(111);
        var panel = Templates.Place("battle/result/chronicle")!.Get<UIInGameChronicleStageClear>()!;
        panel.PreStart();
        // PreStart has to hide the button; playing the result shows it, and its click chooses the
        // lobby as the next scene.
        Assert.False(panel.gotoLobby!.IsActive);
        panel.OnPlayChronicleStageClearUI();
        panel.gotoLobby.Click();
        Assert.Equal(ESceneModeType.Scene_Lobby, Player.loadingToNextSceneMode);
    }

    [Theory]
    [InlineData(STAGE_CLEAR_TYPE.LimitTime, 90000, 89999)]
    [InlineData(STAGE_CLEAR_TYPE.CountryCount, 3, 4)]
    [InlineData(STAGE_CLEAR_TYPE.HeroCount, 3, 4)]
    [InlineData(STAGE_CLEAR_TYPE.HeroCount, 3, 2)]
    [InlineData(STAGE_CLEAR_TYPE.HeroGrade, 3, 4)]
    [InlineData(STAGE_CLEAR_TYPE.BreakCount, 2, 3)]
    [InlineData(STAGE_CLEAR_TYPE.ChainCount, 1, 2)]
    [InlineData(STAGE_CLEAR_TYPE.DragSkillCount, 5, 6)]
    [InlineData(STAGE_CLEAR_TYPE.TeamHpPercent, 75, 76)]
    public void A_condition_is_met_up_to_its_limit(STAGE_CLEAR_TYPE type, int met, int missed)
    {
        Enlist(slot: 5, unit: 211, grade: 1);
        Enter(Trio);
        // Takes a quarter of the health, which leaves 75 percent: a demand of 75 is met and one of
        // 76 is missed.
        Leader.SubtractHealthPoint(Leader.Union_HealthPointMax / 4);
        // The time is counted from the default DateTime. The fraction matters: 89999.9
        // milliseconds keep a limit of 90000 but break one of 89999, which they would meet if they
        // were cut to whole numbers.
        Stage.saveFlowInGameplayTime = default(DateTime).AddMilliseconds(89999.9);
        Stage.breakCount = 2;
        Stage.useChainCount = 1;
        Stage.Achieve_DraggableSkillCount = 5;
        // The sense of the limit depends on the type. Time must stay below it, most counts must
        // reach it, and HeroCount must match exactly: 3 is met, while 4 and 2 are both missed.
        Assert.True(Clear_TitleCtrl.IsAchieveStageClearType(type, met));
        Assert.False(Clear_TitleCtrl.IsAchieveStageClearType(type, missed));
    }

    /// <summary>The conditions are: clear, no chain skill, no revival.</summary>
    [Theory]
    [InlineData(false, 0, 1, 0, 5, 2, "1,0,11")]
    [InlineData(true, 3, 1, 0, 4, 3, "1,5,11")]
    [InlineData(true, 7, 0, 0, 0, 3, "1,5,11")]
    [InlineData(true, 1, 1, 1, 0, 1, "1,0,0")]
    public void Only_new_stars_are_reported_and_all_are_shown(
        bool wasCleared,
        int held,
        int chains,
        int revivals,
        int reported,
        int shown,
        string logged
    )
    {
        SetRow("stage_enter", FirstStage, "clear1_type=1; clear2_type=5; clear3_type=11");
        Enter(111);
        Player.playerSceneData.stageClearStage[10000] = wasCleared ? FirstStage : 0;
        // The held stars are bits: 1, 2 and 4 for the three conditions, so 3 means that the first
        // two were won before.
        Player.playerSceneData.selectStageClearTypeData = (STAGE_CLEAR_TYPE_ORDER)held;
        Stage.useChainCount = chains;
        Stage.reviveCount = revivals;
        var title = Clear.Get<Clear_TitleCtrl>()!;
        // Reported are the bits met now and not held before. Holding 3, with a chain skill used
        // and no revival, conditions one and three are met, which is 5; 4 of it is new. Shown and
        // logged is the union, 7, so three stars and 1,5,11. A condition neither met nor held is
        // logged as 0.
        Assert.Equal(reported, title.JudgeConditions());
        Assert.Equal(shown, title.stageRank);
        Assert.Equal(logged, title.clearInfo);
    }

    [Theory]
    [InlineData(1000, 1000, 1029, true)]
    [InlineData(1000, 1000, 1030, false)]
    [InlineData(10000, 10000, 10081, true)]
    [InlineData(10000, 10000, 10091, false)]
    [InlineData(120000, 120010, 120012, true)]
    [InlineData(120000, 120010, 120013, false)]
    [InlineData(0, 0, 10011, false)]
    public void The_last_stage_of_a_group_has_no_next_one(int theme, int group, int stage, bool hasNext)
    {
        var progress = Player.playerSceneData;
        progress.stageThemaButtonID = theme;
        progress.stageGroupID = group;
        progress.firstStageSceneTableID = stage;
        // The check takes no arguments and reads the choice from playerSceneData, so all three
        // numbers must be set first. With no theme and no group chosen there is no next stage,
        // even for a stage number such as 10011.
        Assert.Equal(hasNext, IsNextStageAnFloor());
    }

    [Fact]
    public void The_notice_of_a_lock_keeps_its_time_unless_another_replaces_it()
    {
        Enter(111);
        var notice = Widgets.autoSkillLockNoticePopup!;
        Widgets.AutoSkillLockPopup(TextKey.AutoSkillLockDesc);
        Run(2);
        // Asking again after 2 seconds for the notice already shown must not prolong it: it is
        // gone 3.1 seconds after the first call.
        Widgets.AutoSkillLockPopup(TextKey.AutoSkillLockDesc);
        Run(1.1);
        Assert.False(notice.ActiveSelf);
        Widgets.AutoSkillLockPopup(TextKey.AutoSkillLockDesc);
        Run(2);
        // A different notice takes over after 2 seconds and gets its full time, so it is still
        // there 2.9 seconds later, when the first would have ended.
        Widgets.GameSpeedLockPopup();
        Run(2.9);
        Assert.True(notice.ActiveSelf);
    }

    [Fact]
    public void A_card_shows_one_kind_of_reward_and_how_many_pieces_are_missing()
    {
        const int mapPiece = 101;
        SetRow("item", mapPiece, "type=8", like: 61);
        SetRow("item_combine", mapPiece, "require_qty=5");
        Enter(111);
        var card = Clear.Get<Clear_RewardCtrl>()!.rootReward[0];
        var pieces = new _COLLECT_ITEM_INFO { Id = mapPiece };
        Player.netPlayerData.collectItemInfoList.Add(pieces);
        foreach (var (held, text) in new[] { (3, $"Owned : {Palette.Loss.Code}3[-]/5"), (5, "Owned : 5/5") })
        {
            // The list holds this same object, so changing its quantity is enough for the next
            // Show to see it. With 3 of 5 the held number takes the colour of a loss; with 5 of 5
            // it is plain.
            pieces.Qty = held;
            card.Show(
                new()
                {
                    TableType = eTableType.ITEM,
                    ItemID = mapPiece,
                    ItemQty = 1,
                }
            );
            Assert.Equal(text, card.itemAmount.Text);
        }
        // The same card showed an item before, so the item's icon must be switched off and not
        // merely covered.
        card.Show(new() { TableType = eTableType.UNIT, ItemID = 111 });
        Assert.True(card.unit_IconRoot.ActiveSelf && !card.item_IconRoot.ActiveSelf);
        // No orb has the number -1, so neither an icon nor a description may appear.
        card.Show(new() { TableType = eTableType.ORB, ItemID = -1 });
        Assert.False(card.orb_IconRoot.ActiveSelf || card.item_DescRoot.ActiveSelf);

        // With a full box the server sends the orb by mail, and gives it no number.
        var orb = Tables.GetOrbAllList()[0];
        card.Show(new() { TableType = eTableType.ORB, ItemID = orb.id });
        Assert.True(card.orb_IconRoot.ActiveSelf && card.item_DescRoot.ActiveSelf);
        Assert.Equal((orb.GetOrbName(0), "No room left, so this waits in your mail."), (card.itemName.Text, card.itemDesc.Text));
    }

    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    [InlineData(7)]
    public void Every_reward_gets_a_card(int count)
    {
        Enter(111);
        Clear.Get<Clear_ResultCtrl>()!.protocolRes = new()
        {
            Rewards =
            [
                .. Enumerable.Range(1, count).Select(qty => new _REWARD_ITEM { TableType = eTableType.ITEM, ItemQty = qty }),
            ],
        };
        // The rewards must be in protocolRes before the state changes, because the panel lays out
        // its cards from them.
        Clear.OnChangeState(EStageClearState.EState_Reward);
        var panel = Clear.Get<Clear_MultiRewardCtrl>()!;
        // The cards stand in two sets. Counting those active in the hierarchy leaves out cards
        // whose own set is hidden, so the sum must equal the number of rewards.
        Assert.Equal(count, panel.rootReward.Concat(panel.narrowReward).Count(card => card.Object.ActiveInHierarchy));
    }

    /// <summary>
    /// Below 16:9 the vertical angle grows to keep the horizontal view. At 4:3 the tangent of 19
    /// degrees, 0.3443, is multiplied by 4/3 to 0.4591, which is 24.66 degrees, and twice that is
    /// 49.32. A wider screen keeps 38.
    /// </summary>
    [Theory]
    [InlineData(16f / 9, 38)]
    [InlineData(4f / 3, 49.32)]
    [InlineData(2.2f, 38)]
    public void A_narrow_screen_sees_as_much_of_the_winners(float aspect, double degrees) =>
        Assert.Equal(degrees, Clear_MoveCtrl.FieldOfViewFor(38, aspect), 0.01);
}
