/*
 * Drives a battle's controller through its public calls, the back key and the window's focus, and
 * reads the outcome mostly from the clock's scale, where 0 means paused. The constructor fixes the
 * normal speed at 1, so the scales expected here are absolute numbers. Most tests enter the first
 * stage without its waves; those about the opening or a raid load their stage as it is. Rows that
 * set speeds are written before the battle is entered.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>What the controllers of all battles share: speeds, the list of monsters, the pause and the ways out.</summary>
public class ControllerTests : BattleFixture
{
    /// <summary>
    /// Runs after the fixture's constructor has built the new world and before the test enters, so
    /// each battle here begins with this speed.
    /// </summary>
    public ControllerTests() => SetClientData(EClientGameDataID.Adventrue_GameSpeed, 1);

    /// <summary>
    /// The same sign is read twice: in the middle while there is no battle, and lower once there is
    /// one. It is hidden and shown again in between, so that the second showing can place it anew.
    /// </summary>
    [Fact]
    public void The_wait_indicator_stands_below_the_heroes()
    {
        World.Copy(Resources.Load<SceneObject>("templates/ui/Dialogs")!).Send("PostAwake");
        var sign = UISystemDialog.instance!.waitSign.Transform;
        UISystemDialog.ShowDelayUI(true);
        Assert.Equal(0, sign.LocalPosition.Y);
        UISystemDialog.ShowDelayUI(false);
        Enter(111);
        UISystemDialog.ShowDelayUI(true);
        Assert.InRange(sign.LocalPosition.Y, -316, -250);
    }

    /// <summary>
    /// The steps build on one another, so their order counts. Guard cancel changes nothing while
    /// the dragged skill is on, and its 0.5 shows only after that slot is cleared. The slot Max
    /// leaves the speed as it was. Quarters and halves are exact in binary, so the scales can be
    /// compared without a tolerance.
    /// </summary>
    [Fact]
    public void The_first_slot_that_is_on_sets_the_clock()
    {
        SetClientData(EClientGameDataID.SPEED_PressedSkill, 0.25f);
        SetClientData(EClientGameDataID.GUARDCANCEL_StiffenSpeed, 0.5f);
        Enter(111);
        (EPriorityType Slot, bool On, double Scale)[] steps =
        [
            (EPriorityType.DraggingSkill, true, 0.25),
            (EPriorityType.GuardCancel, true, 0.25),
            (EPriorityType.GamePause, true, 0),
            (EPriorityType.GamePause, false, 0.25),
            (EPriorityType.DraggingSkill, false, 0.5),
            (EPriorityType.Max, true, 0.5),
            (EPriorityType.GuardCancel, false, 1),
        ];
        foreach (var (slot, on, scale) in steps)
        {
            Battle.SetGameSpeed(slot, on);
            Assert.Equal(scale, Clock.Scale);
        }
    }

    /// <summary>
    /// At half speed, 0.6 real seconds are 0.3 seconds of game time. The second call starts a fresh
    /// second, which ends at 0.3 + 1 = 1.3; slow-downs that add up would end at 2.
    /// </summary>
    [Fact]
    public void Slow_downs_that_overlap_do_not_add_up_and_timers_feel_the_speed_twice()
    {
        SetClientData(EClientGameDataID.TAG_Skill_GameSpeed, 0.5f);
        Enter(111);
        var begun = Clock.GameTime;
        Battle.SetRemainingWorldSpeed(1, EPriorityType.ChainSkill_NotifySlow);
        Run(0.6);
        // The actors' time has the speed applied twice: half of a half is a quarter of a frame.
        Assert.Equal(Frame / 4, Battle.ActorDeltaTime, 1e-6);
        Battle.SetRemainingWorldSpeed(1, EPriorityType.ChainSkill_NotifySlow);
        RunUntil(() => Clock.Scale == 1);
        Assert.Equal(1.3, Clock.GameTime - begun, 0.02);
    }

    /// <summary>
    /// Hero 1 asks twice, yet a single withdrawal is enough. The leader never asked, so its
    /// withdrawal takes nothing from the count.
    /// </summary>
    [Fact]
    public void Bullet_time_slows_all_but_those_who_asked_and_counts_each_once()
    {
        SetClientData(EClientGameDataID.SPEED_NotifyBulletTime, 0.5f);
        SetClientData(EClientGameDataID.SPEED_ChainBulletTime, 0.25f);
        Enter(Trio);
        Hero(1).ActiveBulletTime(BulletTimeType.Notify);
        Hero(1).ActiveBulletTime(BulletTimeType.Notify);
        Assert.Equal((0.5f, 1), (Leader.InGameActorSpeed, Hero(1).InGameActorSpeed));
        Hero(2).ActiveBulletTime(BulletTimeType.ChainSkill);
        Hero(2).DeactiveBulletTime();
        Leader.DeactiveBulletTime();
        // The speed of the last request stays in force although hero 2 has withdrawn: 0.25, not
        // 0.5, until hero 1 withdraws as well.
        Assert.Equal(0.25f, Leader.InGameActorSpeed);
        Hero(1).DeactiveBulletTime();
        Assert.Equal(1, Leader.InGameActorSpeed);
    }

    /// <summary>The HUD's widget; a bare one where its templates bring none.</summary>
    static T HudWidget<T>(string property)
        where T : Component, new()
    {
        // The property is found by its name and has to be public with a setter; a wrong name fails
        // at the next line. Call this only after the battle is entered, because the HUD belongs to
        // it.
        var member = typeof(UGameplayHUD).GetProperty(property)!;
        if (member.GetValue(Battle.gameplayHUD) is T own)
            return own;
        var widget = new SceneObject(property).Add<T>();
        widget.Object.SetActive(false);
        member.SetValue(Battle.gameplayHUD, widget);
        return widget;
    }

    /// <summary>
    /// Until the required stage is cleared a press leaves the default mode. After that the presses
    /// go through Mode1 and Mode2 and back to the default.
    /// </summary>
    [Fact]
    public void The_speed_button_goes_round_once_it_is_earned()
    {
        SetClientData(EClientGameDataID.GameSpeedMode1, 0.8f);
        SetClientData(EClientGameDataID.GameSpeedMode2, 2);
        SetClientData(EClientGameDataID.GameSpeedEnableStageID, FirstStage);
        Enter(111);
        HudWidget<Button>(nameof(UGameplayHUD.UiGameSpeedButton));
        Assert.Equal((EBattleGameSpeedType.Default, 1), Press());
        Player.playerSceneData.SetClearStages(new() { [Player.playerSceneData.stageGroupID] = FirstStage });
        // The row says 0.8, but the clock stays at 1: this mode does not slow the battle down.
        Assert.Equal((EBattleGameSpeedType.Mode1, 1), Press());
        Assert.Equal((EBattleGameSpeedType.Mode2, 2), Press());
        // A cinematic plays at normal speed without forgetting the chosen mode, so the 2 returns
        // when it ends.
        Battle.gameplayHUD!.IsPlayingCinematic = true;
        Assert.Equal(1, Clock.Scale);
        Battle.gameplayHUD.IsPlayingCinematic = false;
        Assert.Equal(2, Clock.Scale);
        Assert.Equal((EBattleGameSpeedType.Default, 1), Press());

        static (EBattleGameSpeedType, double) Press()
        {
            Battle.OnPressGameSpeedButton();
            return (Settings.battleGameSpeedType, Clock.Scale);
        }
    }

    [Fact]
    public void The_back_key_and_a_lost_focus_pause_a_battle_that_is_not_over()
    {
        Enter(111);
        HudWidget<UIPauseMenu>(nameof(UGameplayHUD.uiPauseMenu));
        Assert.Equal(0, ScaleAfterBackKey());
        Assert.Equal(1, ScaleAfterBackKey());

        // Losing the focus pauses, but getting it back does not resume; that takes the back key.
        World.SetFocus(false);
        World.SetFocus(true);
        Assert.Equal(0, Clock.Scale);
        // With a popup open the back key closes only the popup and the pause remains. The next
        // stroke ends the pause.
        UISystemDialog.ShowPopupDialog_ErrorCode(TextKey.Reinforce);
        Run(0.5);
        Assert.Equal(0, ScaleAfterBackKey());
        Assert.Null(UIBaseCtrl.GetActivePopup());
        Assert.Equal(1, ScaleAfterBackKey());

        // During a tutorial the key does not pause; it brings up the question about leaving the
        // game.
        Player.isTutorialRunning = true;
        Assert.Equal(1, ScaleAfterBackKey());
        Assert.IsType<GameExitPopupCtrl>(UIBaseCtrl.GetActivePopup());

        Stage.IsGameplayOver = true;
        World.SetFocus(false);
        Assert.Equal(1, Clock.Scale);

        static double ScaleAfterBackKey()
        {
            Hand.Strike(Key.Escape);
            // Counted in real time, so the key is handled even while the clock stands at 0.
            Run(0.5);
            return Clock.Scale;
        }
    }

    /// <summary>
    /// The focus is gone before the stage loads, so the pause has to be made up for once the battle
    /// can take it. Load is used because it returns before the opening has played.
    /// </summary>
    [Fact]
    public void A_battle_that_begins_while_the_player_looks_elsewhere_waits()
    {
        World.SetFocus(false);
        Load(10011, Trio);
        Run(20);
        Assert.True(Battle.gameplayHUD!.uiPauseMenu!.IsShow);
        Assert.Equal(0, Clock.Scale);
        World.SetFocus(true);
        Battle.OnContinueGameplay();
        Run(1);
        Assert.Equal(1, Clock.Scale);
        Assert.False(Battle.gameplayHUD.IsPlayingCinematic);
    }

    [Fact]
    public void A_region_raid_that_is_out_of_time_is_not_paused_over_its_result()
    {
        Load(1200001, Trio);
        WaitForOpening();
        UIRegionRaid_Result.bTimeOver = true;
        World.SetFocus(false);
        Assert.NotEqual(0, Clock.Scale);
        // The flag is static and would outlive this test. Once it is cleared the same battle can
        // be paused, which shows that the flag alone had prevented it.
        UIRegionRaid_Result.bTimeOver = false;
        Battle.OnShowPauseMenu();
        Assert.Equal(0, Clock.Scale);
    }

    /// <summary>
    /// The return type decides first, and for some types the stage group decides further: Retry
    /// leads to the raid's intermission for 300000 but to the map for 10000. The target's name is
    /// set within the call, so one battle can try all ways without a frame in between.
    /// </summary>
    [Fact]
    public void A_battle_returns_to_where_its_result_says()
    {
        Enter(111);
        (EReturnLobbyType Type, int Group, string Scene)[] ways =
        [
            (EReturnLobbyType.NextStage, 1000, "InfinityTowerInterMission"),
            (EReturnLobbyType.Retry, 300000, "GuildRaidIntermission"),
            (EReturnLobbyType.Retry, 10000, "WorldMap"),
            (EReturnLobbyType.World, 1000, "WorldMap"),
            (EReturnLobbyType.GuildRaidRetry, 0, "GuildRaidIntermission"),
            (EReturnLobbyType.GuildRaid, 300000, "Guild"),
            (EReturnLobbyType.GoAndStopLobby, 0, "FestivalLobby"),
            (EReturnLobbyType.None, 1000, "Lobby"),
        ];
        foreach (var (type, group, scene) in ways)
        {
            Player.playerSceneData.stageReturnType = type;
            Player.playerSceneData.stageGroupID = group;
            Battle.OnGotoLobbyMenu();
            Assert.Equal(scene, Player.loadingToNextSceneName);
        }
        Assert.True(Stage.Object.Dying);
    }

    [Fact]
    public void The_nearest_monster_is_found_on_the_ground_and_only_bosses_outlive_the_end()
    {
        SetRow("monster", 9001, "monster_grade=Boss", like: Mossling);
        Enter(111);
        // The ghost is nearest but does not count. The next one is lifted by 50 metres and must
        // still win with 4 metres along the ground against 6; measured in space it would be some
        // 50 metres away.
        var (far, near, ghost, boss) = (Spawn(ahead: 6), Spawn(ahead: 4), Spawn(ahead: 2), Spawn(9001, ahead: 9));
        ghost.IsGhostMode = true;
        far.IsGod = true;
        near.ActorPosition += new Vector3(0, 50, 0);
        Assert.Same(near, Battle.FindBestEnemy(Leader.ActorPosition));
        // Spawn has already put it on the list, so a second entry is refused.
        Assert.False(Battle.AddMonsterList(near));

        // Taken before the kill, in order of spawning, because the dead leave the list in later
        // frames. The first monster is invulnerable and dies all the same; only the boss keeps its
        // health.
        var before = Battle.SceneSpawnMonsters;
        Battle.OnAllKillMonster(isKillBoss: false, isIgnoreGameOver: false);
        Assert.Equal([0, 0, 0, 1], before.Select(monster => monster.MyActorStat!.HealthRatio));
        RunUntil(() => Battle.SceneSpawnMonsters.Length == 1);
        Assert.Same(boss, Assert.Single(Battle.SceneSpawnBoss));
    }

    [Fact]
    public void Only_the_walkable_ground_can_be_reached()
    {
        Enter(111);
        var ahead = Leader.ActorPosition + 3 * Leader.ActorDirection;
        Assert.True(Battle.IsReachedNavPositionToObserver(ahead));
        Assert.False(Battle.IsReachedNavPositionToObserver(ahead + new Vector3(80, 0, 0)));
    }

    /// <summary>
    /// A break goes before a critical hit, and a label before both a critical hit and a miss. Slot
    /// 5 shares the leader's styles, slots 1 and 3 the others'. A relation that is no damage rate,
    /// or a slot of -1, gives no style.
    /// </summary>
    [Theory]
    [InlineData(true, true, false, 0, EClientGameDataID.ATTR_Neutral_DamageRate, false, "Leader 5")]
    [InlineData(false, true, true, 5, EClientGameDataID.ATTR_Neutral_DamageRate, true, "Leader 3")]
    [InlineData(false, true, false, 3, EClientGameDataID.ATTR_Neutral_DamageRate, false, "Sub 4")]
    [InlineData(false, false, true, 1, EClientGameDataID.ATTR_Neutral_DamageRate, false, "Sub 6")]
    [InlineData(false, false, false, 1, EClientGameDataID.ATTR_Advantage_DamageRate, false, "Sub 2")]
    [InlineData(false, false, false, 1, EClientGameDataID.SPEED_Cinematic, false, null)]
    [InlineData(true, false, false, -1, EClientGameDataID.ATTR_Neutral_DamageRate, false, null)]
    public void A_number_gets_the_style_of_its_blow(
        bool isBreak,
        bool isCritical,
        bool isMiss,
        int slot,
        EClientGameDataID relation,
        bool isLabel,
        string? expected
    )
    {
        var datas = new SceneObject().Add<UGameplayUIDatas>();
        datas.damage_Enemy_Leader_Prefabs = Styles("Leader");
        datas.damage_Enemy_Sub_1_Prefabs = Styles("Sub");
        Assert.Equal(
            expected,
            datas.GetDamageFontPrefab(isBreak, isCritical, isMiss, true, (ETeamSlotType)slot, relation, isLabel)?.Name
        );

        // Each template carries its index in its name, so the name that comes back tells which set
        // and which place were chosen.
        static UIBattleTextHUD_Options[] Styles(string name) =>
            [.. Enumerable.Range(0, 7).Select(i => SceneObject.Template($"{name} {i}").Add<UIBattleTextHUD_Options>())];
    }
}
