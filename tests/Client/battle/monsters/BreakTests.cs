/*
 * Plays losses of control on monsters and heroes and checks their actions, the guard, the stage's
 * counts and the widgets that show them. Most tests call Meet, which writes the monster's row,
 * begins the battle and waits for the bars to settle; Stun or Apply then strikes it, and Actions
 * or Cells turns the outcome into a string to compare. Points strike the guard while a weak moment
 * is open, so a test opens one before the blow when it wants a break. Rows have to be written
 * before the pawn that uses them is spawned.
 */
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Losses of control, the guard, and what the screen shows of them.</summary>
public sealed class BreakTests : CombatFixture
{
    /// <summary>
    /// Strong is the row that the tests write for their own monster. Bramble is a row that it can
    /// be modelled on.
    /// </summary>
    const int Strong = 99300,
        Bramble = 17525;

    /// <summary>With a guard that is broken for 3 s; a stagger lasts 1 s.</summary>
    AMonsterPawn Meet(string grade, int guard = 6, string cells = "")
    {
        // Both writes come before Begin and Spawn, so that the battle and the monster start from
        // them. The extra cells stand last in the row's text.
        SetClientData(EClientGameDataID.GUARDCANCEL_Time, 1000);
        SetRow("monster", Strong, $"monster_grade={grade}; guard_stack={guard}; guard_brake_time=3000; {cells}", like: Dummy);
        Begin();
        var monster = Spawn(Strong, ahead: 4);
        HoldStill();
        // A boss has its guard on the big bar of the HUD, which is connected by hand here; other
        // grades carry a bar of their own.
        if (monster is ABossMonsterPawn boss)
        {
            Battle.gameplayHUD!.SettingBossHUD(boss);
            Battle.gameplayHUD.SettingBreakTimeMsg(boss);
            boss.bossHud!.StartGaurdStackAnim();
        }
        // Gives the opening animation of the guard time to end, since the cells are compared from
        // here on.
        Run(3);
        return monster;
    }

    /// <summary>A new cast of a stun of 2 s.</summary>
    void Stun(APawn target, int points, string kind = "Stun")
    {
        // A guard counts a cast once, so without this a second stun by the leader could be taken
        // for the first.
        Leader.ClearSubtractBreakStack();
        Apply(Leader, target, $"Uncontrol {kind} 0 0 {points} 0 -1 time_value=2000");
    }

    /// <summary>The actions that it plays until it has control again.</summary>
    static string Actions(APawn pawn)
    {
        List<string?> names = [];
        // The loop ends after two frames without a buff, which leaves a frame for the closing
        // action to show. Frames with a buff don't count down, and a name is noted when it differs
        // from the last.
        for (var left = 2; left > 0; left -= Buffs(pawn) == "" ? 1 : 0)
        {
            // Makes a pawn that stays out of control fail the test instead of looping for ever.
            Assert.True(Clock.RealTime < 60, "It never got its control back");
            Steps(1);
            if (names.LastOrDefault() != pawn.GetPlayingAnimName())
                names.Add(pawn.GetPlayingAnimName());
        }
        // An action may blend into Idle for the one frame in which the next is asked for.
        return string.Join(' ', names.Where(name => name != "Idle").Append(names[^1]));
    }

    /// <summary>The guard as a bar shows it: R and B for the two colours, a dash for a lost point.</summary>
    static string Cells(Grid grid) =>
        string.Concat(
            grid.Object.Children.Where(cell => cell.ActiveSelf)
                .Select(cell => cell.Child("Icon/Sprite")!)
                .Select(point => point.ActiveSelf ? point.Get<Sprite>()!.Shown!.Name["UI_Ingame_BreakNum(".Length] : '-')
        );

    /// <summary>
    /// The cast gives null for a monster that is no boss, and the bar over its head is used then.
    /// </summary>
    static Grid GridOf(AMonsterPawn monster) => (monster as ABossMonsterPawn)?.bossHud!.grid ?? monster.MonsterStatusBar!.grid;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Automatic_play_strikes_a_broken_boss_while_its_escorts_live(bool isAutomatic)
    {
        var boss = Meet("Boss");
        var escort = Spawn(Dummy, ahead: 2);
        HoldStill();
        // The heroes were told to hold still, and this test needs them to pick their enemies
        // themselves.
        foreach (var hero in World.FindAll<ARemotePawn>())
            hero.MyVuzuAI!.RestartAI();
        Stage.isAutoReserveSkill = isAutomatic;
        // The escort stands at 2 and the boss at 4, so the leader starts on the escort. Without
        // this wait a later change of enemy would prove nothing.
        RunUntil(() => Leader.GetEnemy() == escort, 5);

        boss.StartSpotNC(5);
        // 9 points are more than the guard of 6, so the break is full.
        Stun(boss, points: 9);
        RunUntil(() => boss.MyActiveSkillBuff!.IsFullBreakTime, 2);
        Steps(2);
        // With automatic play the leader turns to the broken boss, otherwise he stays with the
        // escort. Once the break is over both cases end at the escort.
        Assert.Equal(isAutomatic ? boss : escort, Leader.GetEnemy());

        RunUntil(() => !boss.MyActiveSkillBuff!.IsFullBreakTime, 10);
        Steps(2);
        Assert.Equal(escort, Leader.GetEnemy());
    }

    [Theory]
    [InlineData("Normal", "Stun", "Stun Idle")]
    [InlineData("Normal", "Aerial", "Aerial Down_Loop Down_Wake Idle")]
    [InlineData("Boss", "Down", "Down Down_Loop Down_Wake Idle")]
    [InlineData("Elite", "Knockback", "Knockback Stun Idle")]
    [InlineData("Normal", "TimeStop", "Idle")]
    [InlineData("Gimmick", "Aerial", "UnControl UnControl_Loop UnControl_Wake Idle")]
    [InlineData("Gigantes", "Pull", "UnControl UnControl_Loop UnControl_Wake Idle")]
    public void Outside_a_weak_moment_each_kind_plays_its_chain_and_leaves_the_guard(string grade, string kind, string expected)
    {
        var monster = Meet(grade);
        // The blow carries 3 points, but no weak moment is open, so the guard has to keep its 6.
        // Gimmick and Gigantes play the UnControl chain where other grades play the action of the
        // kind, and TimeStop changes no action at all.
        Apply(Leader, monster, $"Uncontrol {kind} 0 200 3 0 -1 time_value=2000");
        Assert.True(monster.IsAIUncontrolState);

        Assert.Equal(expected, Actions(monster));
        Assert.Equal((6, false), (monster.CurrentGuardStackPoint, monster.IsAIUncontrolState));
    }

    [Theory]
    [InlineData("Knockback 2", 6)]
    [InlineData("Pull 1", 3)]
    [InlineData("Pull 9", 0)]
    public void Pushes_and_pulls_go_their_distance_but_not_past_the_hit(string ability, float expected)
    {
        var monster = Meet("Normal");
        // The monster stands at 4, so a push of 2 ends at 6 and a pull of 1 at 3. The hit is
        // placed at the leader, and a pull of 9 has to stop there instead of carrying the monster
        // out behind him.
        Hit(Leader, monster, Row($"Uncontrol {ability} 500 0 0 -1"), hit => hit.hitPosition = Leader.ActorPosition);
        Run(0.55);

        var distance = UGameStatices.GetDistance2D(Leader.ActorPosition, monster.ActorPosition);
        // An expected 0 stands for a pull that reaches the leader. The bodies take up room, so the
        // distance is checked against their radii and not against zero.
        if (expected > 0)
            Assert.Equal(expected, distance, 0.1);
        else
            Assert.InRange(distance, monster.NavRadius - 0.05, monster.NavRadius + Leader.NavRadius + 0.1);
    }

    [Theory]
    [InlineData("Elite", "Spot", 2, 4, "Knockback Idle")]
    [InlineData("Boss", "Spot", 2, 4, "Knockback Idle")]
    [InlineData("Gimmick", "Spot", 2, 4, "UnControl UnControl_Loop UnControl_Wake Idle")]
    [InlineData("Elite", "NC", 2, 4, "Idle")]
    [InlineData("Elite", "Cancel", 9, 6, "Knockback Stun Idle")]
    [InlineData("Elite", "NC", 9, 0, "Stun Idle")]
    [InlineData("Boss", "Spot", 6, 0, "Stun Idle")]
    [InlineData("Gimmick", "NC", 6, 0, "GuardBreak GuardBreak_Loop GuardBreak_Wake Idle")]
    [InlineData("Gigantes", "Spot", 6, 0, "GuardBreak GuardBreak_Loop GuardBreak_Wake Idle")]
    [InlineData("Normal", "Spot", 6, 6, "Stun Idle")]
    public void In_a_weak_moment_a_stun_strikes_the_guard(string grade, string spot, int points, int left, string expected)
    {
        var monster = Meet(grade);
        var buffs = monster.MyActiveSkillBuff!;
        // Cancel, Spot and NC are three separate states, and one is open per case. Under Cancel
        // even 9 points leave the guard at 6, while under Spot and NC 2 points make it 4. A Normal
        // monster loses no points in any case here.
        monster.SetCancelSpot(spot == "Cancel");
        monster.SetSkillSpot(spot == "Spot", 5);
        if (spot == "NC")
            monster.StartSpotNC(5);

        Stun(monster, points);
        // 9 points on a guard of 6 leave 0 and not -3. Reaching 0 is what makes the break full and
        // raises the stage's count by one.
        Assert.Equal(
            (left, left == 0, left == 0 ? 1 : 0),
            (monster.CurrentGuardStackPoint, buffs.IsFullBreakTime, Stage.breakCount)
        );
        // A full break is counted with the 3 s of guard_brake_time, not with the 2 s of the stun.
        Assert.Equal(left == 0 ? 3 : 0, Totals.total_my_uncontrol, 0.001);

        Assert.Equal(expected, Actions(monster));
        // By now a broken guard is whole again at 6, while one that lost 2 points stays at 4.
        Run(3);
        Assert.Equal(
            (left == 0 ? 6 : left, false, false),
            (monster.CurrentGuardStackPoint, buffs.IsFullBreakTime, buffs.IsBreakTime)
        );
        Assert.False(Battle.IsActiveGameSpeed(EPriorityType.GuardCancel));
        // The index gives the worth of a cell: a dash is 0, R is 1 and B is 2. RRRR with dashes
        // makes 4, and BRRRR makes 2 + 4 = 6.
        if (grade != "Normal")
            Assert.Equal(monster.CurrentGuardStackPoint, Cells(GridOf(monster)).Sum(cell => "-RB".IndexOf(cell)));
    }

    /// <summary>What would tint it for ever and stagger it outside of its weak moments.</summary>
    [Theory]
    [InlineData("Uncontrol Knockback 1 200 2 0 -1 time_value=2000")]
    [InlineData("Uncontrol TimeStop 0 0 0 0 -1 time_value=2000")]
    [InlineData("Buff DeBuffClear")]
    [InlineData("DeBuff BurstDebuff 1 0 3")]
    public void A_stagger_that_is_cut_short_leaves_nothing_behind(string ability)
    {
        var monster = Meet("Elite");
        // The weak moment is open for the first blow, so that it staggers, and closed right after,
        // so that the second ability meets a stagger outside of one.
        monster.SetSkillSpot(true, 5);
        Apply(Leader, monster, "Uncontrol Knockback 1 200 2 0 -1 time_value=2000");
        monster.SetSkillSpot(false, 0);
        Steps(3);
        // Makes sure that the stagger is still running when it is cut short.
        Assert.True(monster.MyActiveSkillBuff!.IsBreakTime);
        Apply(Leader, monster, ability);
        // 4 s are longer than the 2 s of either blow, so whatever is left then would have stayed.
        Run(4);
        Assert.Equal(
            ("", false, EMatPriorityImpactType.None),
            (Buffs(monster), monster.MyActiveSkillBuff.IsBreakTime, monster.MyActorMatColor!.currImpactType)
        );
    }

    /// <summary>
    /// An elite's bar has 5 cells and a boss's 8. Points beyond that turn cells from R to B,
    /// beginning at the left: 7 on 5 cells gives two B and three R. With 3 points lost 4 remain,
    /// which is RRRR and a dash.
    /// </summary>
    [Theory]
    [InlineData("Elite", 7, "BBRRR", "RRRR-")]
    [InlineData("Elite", 10, "BBBBB", "BBRRR")]
    [InlineData("Boss", 10, "BBRRRRRR", "RRRRRRR-")]
    [InlineData("Boss", 16, "BBBBBBBB", "BBBBBRRR")]
    public void Lost_points_leave_the_bar_after_a_stop_and_one_cast_counts_once(
        string grade,
        int guard,
        string full,
        string struck
    )
    {
        var monster = Meet(grade, guard);
        Assert.Equal(full, Cells(GridOf(monster)));

        // Both calls carry the number 77 and count as one cast, so 3 points go and not 6.
        monster.GuardStackCounting(3, Leader, 77);
        monster.GuardStackCounting(3, Leader, 77);
        Steps(2);
        // The points are already lost, but the bar keeps its old look as long as the stop lasts.
        Assert.Equal((true, full), (Battle.IsActiveGameSpeed(EPriorityType.GuardCancel), Cells(GridOf(monster))));
        // The stop must not feel like a hang.
        Run(1.5);
        Assert.Equal((false, struck), (Battle.IsActiveGameSpeed(EPriorityType.GuardCancel), Cells(GridOf(monster))));
    }

    /// <summary>
    /// The elite goes 5 - 3 + 2 = 4, which is RRRR and a dash. The boss goes 10 - 3 + 2 = 9 on 8
    /// cells, so one of them is B.
    /// </summary>
    [Theory]
    [InlineData("Elite", 5, "RRRR-")]
    [InlineData("Boss", 10, "BRRRRRRR")]
    public void Points_that_a_guard_gets_back_return_to_its_bar(string grade, int guard, string expected)
    {
        var monster = Meet(grade, guard);
        monster.GuardStackCounting(3, Leader, 77);
        Run(1.5);
        Give(monster, "Buff Brake_Recovery 2");
        Run(0.5);
        Assert.Equal((guard - 1, expected), (monster.CurrentGuardStackPoint, Cells(GridOf(monster))));
    }

    [Theory]
    [InlineData(10, true)]
    [InlineData(0.5f, false)]
    public void A_break_that_begins_during_a_result_follows_it_unless_it_is_over(float seconds, bool isShown)
    {
        var boss = Meet("Boss");
        var panel = UIBreakTimeMsg.Instance!;
        // The result comes first, so that the break has to wait for it. One of 10 s is still
        // running when the result closes, and one of 0.5 s is over by then.
        panel.ShowResult();
        panel.SetBreakTimeMsgInfo(boss, seconds);
        panel.StartBreakMsg();
        RunUntil(() => !panel.showResult, 5);
        Assert.Equal(isShown, panel.objCombo.ActiveSelf);
    }

    [Fact]
    public void A_break_counts_for_the_stage_also_when_another_monster_falls_last()
    {
        var elite = Meet("Elite");
        elite.StartSpotNC(5);
        // 6 points are just enough to break the guard before the elite is killed.
        Stun(elite, 6);
        elite.SubtractHealthPoint(FullHealth);
        Steps(2);
        // Foe and Other are still alive, so the stage has no rank yet. It comes when the last of
        // them falls, although neither of them was broken.
        Assert.Equal(BREAK_RANK.None, Stage.breakRank);

        Foe.SubtractHealthPoint(FullHealth);
        Other.SubtractHealthPoint(FullHealth);
        Steps(2);
        Assert.Equal((true, BREAK_RANK.C), (UIBreakTimeMsg.Instance!.showResult, Stage.breakRank));
    }

    [Theory]
    [InlineData("Elite")]
    [InlineData("Boss")]
    public void A_stun_on_an_immune_monster_closes_its_weak_moment_with_a_word_and_takes_no_points(string grade)
    {
        var monster = Meet(grade);
        var word = UIWeakBreakDirecter.instance!.weakBreakImg!.Object;
        // Outside of a weak moment the check shows no word.
        monster.CheckResistWeakBreak(Leader, false);
        Assert.False(word.ActiveSelf);

        monster.StartSpotNC(3);
        // The monster becomes immune after the weak moment has opened, so that the stun has
        // something to close.
        monster.SetSkillImmune(true, ERimColorPriority.SkillImmune_Red);
        Stun(monster, points: 2);
        Assert.True(word.ActiveSelf);
        Assert.False(monster.IsSpotNCState);
        Assert.Equal(6, monster.CurrentGuardStackPoint);
        // The larger scene is played for a boss alone, while the word appears for both grades.
        // Both must have ended within 15 s.
        Assert.Equal(grade == "Boss", UIWeakBreakDirecter.instance.isDirection_WeakBreak);
        RunUntil(() => !word.ActiveSelf && !UIWeakBreakDirecter.instance.isDirection_WeakBreak, 15);
    }

    [Fact]
    public void The_ring_of_a_weak_moment_isnt_cut_off_at_the_edge_of_the_screen()
    {
        var monster = Meet("Elite");
        monster.StartSpotNC(5);
        Steps(2);
        var ring = World.FindAll<UISkillSpotTimer>().Single().timerSlider.Transform;
        var places = new List<float>();
        for (var i = 0; i < 60; i++)
        {
            // Moves the monster a little each frame, so that it crosses the narrow strip before
            // the edge of the screen.
            monster.ActorPosition += Leader.ActorDirection * 0.3f;
            Steps(1);
            var view = Battle.localCamera!.WorldCamera!.WorldToViewport(monster.ActorCenterPosition);
            // Takes the frames in which the monster's centre is close to the right edge but still
            // in view.
            if (view.X is > 0.93f and < 0.99f)
                places.Add(ring.LocalPosition.X);
        }
        // Assert.All passes on an empty list, so this makes sure that the strip was met at all.
        Assert.NotEmpty(places);
        Assert.All(places, x => Assert.Equal(540, x, 2f));
    }

    [Fact]
    public void The_ring_of_a_weak_moment_stays_below_the_bosss_health_when_it_leaps()
    {
        var boss = Meet("Boss");
        boss.StartSpotNC(5);
        boss.Get<ClipPlayer>()!.Enabled = false; // it would put the body back
        // Lifts the body far up while the pawn stays on the ground, as in a leap. The ring has to
        // stop at a height of 160.
        boss.MyAnimComp!.rootBone!.Position += Vector3.UnitY * 20;
        Steps(2);
        Assert.Equal(160, World.FindAll<UISkillSpotTimer>().Single().timerSlider.Transform.LocalPosition.Y, 1f);
    }

    [Fact]
    public void The_ring_of_a_weak_moment_isn_t_seen_while_the_battle_is_over()
    {
        Meet("Elite").StartSpotNC(5);
        Steps(2);
        // Hidden widgets are included, so that none of the ring's parts escapes the check.
        var ring = World.FindAll<UISkillSpotTimer>().Single().Object.AllBelow<Widget>(inactive: true);
        Assert.All(ring, widget => Assert.True(widget.Enabled));

        UInGamePlayerData.instance!.IsGameplayOver = true;
        Steps(1);
        Assert.All(ring, widget => Assert.False(widget.Enabled));
    }

    [Fact]
    public void A_monster_that_dies_in_its_weak_moment_leaves_nothing_behind()
    {
        var monster = Meet("Elite");
        monster.StartSpotNC(5);
        // 2 of 6 points are lost, so the monster dies in a stagger with the stop running and the
        // ring on the screen. All of that has to end with it.
        Stun(monster, 2);
        Steps(2);
        Assert.Single(World.FindAll<UISkillSpotTimer>());

        monster.SubtractHealthPoint(FullHealth);
        Steps(1);
        Assert.False(Battle.IsActiveGameSpeed(EPriorityType.GuardCancel));
        Assert.Empty(World.FindAll<UISkillSpotTimer>());
        Assert.Equal(1, Stage.Achieve_KillElitMonsterCount);
        // The next spawn hands out the same pawn again, so its guard, weak moment and bar must
        // have been set back.
        Assert.Same(monster, Spawn(Strong));
        Assert.Equal((false, 6), (monster.IsSpotNCState, monster.CurrentGuardStackPoint));
        Assert.NotNull(monster.MonsterStatusBar);
    }

    [Theory]
    [InlineData(5, 0, BREAK_RANK.C)]
    [InlineData(30, 0, BREAK_RANK.B)]
    [InlineData(35, 0, BREAK_RANK.A)]
    [InlineData(1, 5100, BREAK_RANK.SS)]
    public void The_blows_of_a_break_get_a_rank_and_the_boss_drops_its_items(int blows, int damage, BREAK_RANK expected)
    {
        // Rank 1 needs 10, rank 2 needs 20 and so on up to 60. A bound has to be passed and not
        // just reached: 30 blows still give B, and 35 give A.
        for (var rank = 1; rank <= 6; rank++)
            SetRow("break_rank", rank, $"condition_combo={rank * 10}; condition_damage={rank * 10}");
        // One item is certain at a ratio of 100 and the other two ids are 0, so exactly one drop
        // is expected.
        var boss = Meet("Boss", cells: "drop_item_1_id=1; drop_item_1_ratio=100; drop_item_2_id=0; drop_item_3_id=0");
        var panel = UIBreakTimeMsg.Instance!;
        var bar = ((ABossMonsterPawn)boss).bossHud!;
        boss.StartSpotNC(5);
        Stun(boss, 6);
        Assert.True(panel.objCombo.ActiveInHierarchy && bar.slider_BreakHpGaugeBar.Object.ActiveInHierarchy);

        for (var i = 0; i < blows; i++)
            panel.UpdateData(boss, damage);
        // The call doesn't open the result at once, so the test waits for showResult before it
        // reads the rank and the drop.
        panel.ShowResult();
        Assert.False(panel.showResult);
        RunUntil(() => panel.showResult);
        Assert.Equal(expected, Stage.breakRank);
        Assert.Single(World.FindAll<ADropItem>());
        // The break gauge on the boss's bar closes together with the panel.
        RunUntil(() => !panel.objCombo.ActiveSelf, 5);
        Assert.False(bar.slider_BreakHpGaugeBar.Object.ActiveInHierarchy);
    }

    [Fact]
    public void The_bosss_bar_trails_its_damage_shows_a_shield_and_passes_to_the_next_boss()
    {
        var boss = (ABossMonsterPawn)Meet("Boss");
        var bar = boss.bossHud!;
        boss.SubtractHealthPoint(2000);
        Give(boss, "Shield Shield_HP 1 100 time_value=2500");
        Run(0.2);
        // 2,000 of 10,000 are gone. The front bar shows it at once, and the middle bar still
        // stands at 1.
        Assert.Equal(
            ("8,000 / 10,000", 0.8f, 1),
            (bar.label_GaugeText!.Text, bar.slider_GaugeBar!.Value, bar.slider_MiddleGaugeBar.Value)
        );
        Run(0.3);
        // Half a second of the shield's 2.5 s is over, and with 2 s left the animation runs at
        // about 3.5.
        Assert.Equal(3.5, bar.animation_HPShield![0]!.Speed, 0.1);
        Run(2.5);
        Assert.Equal((false, false), (bar.slider_MiddleGaugeBar.Object.ActiveSelf, bar.object_HPShield!.ActiveSelf));

        SetRow("monster", Strong + 1, "guard_stack=3", like: Strong);
        // The next boss is there before the first one dies, so the bar can pass straight to it.
        // Its guard of 3 shows as three cells without a dash.
        var next = Spawn(Strong + 1, ahead: 9);
        boss.SubtractHealthPoint(FullHealth);
        Run(1);
        Assert.Equal((next, "RRR"), (bar.BossPawn, Cells(bar.grid)));
        Assert.Equal(0, bar.Object.Parent!.Transform.LocalPosition.Y);
    }

    [Fact]
    public void A_giant_shows_the_skills_that_its_zone_names()
    {
        SetRow("monster", Strong, "monster_grade=Gigantes; first_attack=true; attack=1", like: Bramble);
        // The value of a slot is the number of a skill counted from 1, and 0 leaves the slot out.
        // The list thus shows skill 2 and then skill 1, and the title of slot 3 lands in the
        // second place.
        SetRow(
            "stage_scene",
            FirstStage,
            $"boss_id={Strong}; skill_slot1=2; skill_slot2=0; skill_slot3=1; boss_skill_title3=11657"
        );
        Begin();
        var giant = (ABossMonsterPawn)Spawn(Strong, ahead: 4);
        Battle.gameplayHUD!.SettingBossHUD(giant);
        var slots = giant.bossHud!.bossSkillSlotList;
        Assert.Equal([true, true, false], slots.Select(slot => slot.Object.ActiveInHierarchy));
        Assert.Equal(11657, slots[1].bossSkillSlot.tooltip_title_id);

        // OrgIndex counts from 0, so this is skill 1, which stands in the second place of the
        // list.
        var first = giant.Patterns!.SkillInfos.Single(skill => skill.OrgIndex == 0);
        // The remaining time is rounded up, so 7.2 s are shown as 8.
        giant.Patterns.skillCools[first.ID] = 7.2f;
        Give(giant, "DeBuff Silence");
        Steps(1);
        Assert.Equal(("8", true), (slots[1].numberCoolTime!.Text, slots[1].markDeactiveSkill!.Object.ActiveSelf));
        Assert.True(slots[1].statusFXSilence!.ActiveSelf);
        // The other skill isn't cooling, so its place stays without a fill.
        Assert.False(slots[0].markCoolTimeFill.Object.ActiveSelf);
    }

    [Fact]
    public void A_monsters_bar_shows_while_it_is_near_and_can_be_hit()
    {
        var monster = Meet("Normal");
        var gauge = monster.MonsterStatusBar!.normalHpProgressBar;
        // 2,500 of 10,000 leave a share of 0.75.
        monster.SubtractHealthPoint(2500);
        Steps(1);
        Assert.Equal((true, 0.75f), (gauge.Object.ActiveInHierarchy, gauge.Value));

        monster.IsGhostMode = true;
        Steps(1);
        Assert.False(gauge.Object.ActiveInHierarchy);
    }

    [Fact]
    public void A_death_waits_for_the_end_of_the_chain_skill()
    {
        var monster = Meet("Normal");
        Battle.isTagChainSkill = true;
        // The blow is deadly, but during a chain skill the monster neither dies nor counts. The
        // flag is taken down first, and OnFinishedChainSkillKillPawns then carries the death out.
        monster.SubtractHealthPoint(FullHealth);
        Assert.Equal((false, 0), (monster.IsDeath, Stage.Achieve_KillMonsterCount));

        Battle.isTagChainSkill = false;
        Battle.OnFinishedChainSkillKillPawns();
        Assert.Equal((true, 1), (monster.IsDeath, Stage.Achieve_KillMonsterCount));
    }

    [Fact]
    public void A_guild_raids_boss_begins_with_the_health_that_is_left()
    {
        SetRow("monster", Strong, "monster_grade=Boss", like: Dummy);
        Begin();
        // Set before the spawns, since a pawn gets its health when it appears. The boss starts
        // with the 1234 that are left and the ordinary monster with full health.
        Player.playerSceneData.stageGroupID = (int)STAGE_THEME_GROUP_ID.Guild_Raid;
        Player.playerSceneData.ingameStartBossHP = 1234;

        Assert.Equal((1234, FullHealth), (Health(Spawn(Strong)), Health(Spawn(Dummy))));
    }

    [Fact]
    public void A_monster_that_drops_gold_is_marked_and_glitters_once()
    {
        SetRow("monster_drop", 99, "type=GOLD", like: 1);
        // At a ratio of 0 nothing need drop: having gold in the row is enough for the mark.
        var monster = Meet("Normal", cells: "drop_item_1_id=99; drop_item_1_ratio=0");
        // Counted with the glitter already there, so a second one made by the call below would
        // raise the number.
        var parts = monster.Object.Children.Count;
        Assert.True(monster.MonsterStatusBar!.goldMonsterMark.ActiveInHierarchy);
        Assert.NotNull(monster.Object.Children.Last().Get<ParticleSystem>());

        monster.CheckBonusMonsterEffect();
        Run(3);
        Assert.Equal(parts, monster.Object.Children.Count);
    }

    [Fact]
    public void The_tutorials_second_introduction_shows_its_later_boss()
    {
        Begin();
        var intro = UIBossIntroCtrl.instance!;
        var first = Tables.GetUnitTable(9171)!;
        Player.isTutorialRunning = true;
        intro.OpenWindow(first);
        Assert.Equal((first.GetUnitName(), true), (intro.bossNameTutorialLabel.Text, intro.topSpriteBoss.ActiveSelf));

        intro.CloseWindow();
        // The same unit is passed again, so the other name comes from the tutorial's second
        // opening and not from the argument.
        intro.OpenWindow(first);
        Assert.Equal(Tables.GetUnitTable(2525)!.GetUnitName(), intro.bossNameTutorialLabel.Text);
        Assert.Equal(
            (true, true, false),
            (intro.topSpriteChain.ActiveSelf, intro.rootTutorial.ActiveSelf, intro.root.ActiveSelf)
        );
    }

    [Fact]
    public void A_monster_that_dies_winding_up_takes_its_ground_along_and_comes_back_at_full_speed()
    {
        var monster = Meet("Elite");
        monster.SetEnemy(Leader);
        monster.MySkillSystem!.StartSkill(0, null);
        // Waits until the skill opens a weak moment, so that the monster dies in the middle of it.
        RunUntil(() => monster.IsSpotNCState);

        monster.SubtractHealthPoint(FullHealth);
        Assert.False(Battle.spraySkillDecalMng!.IsUsedDecal(monster));
        // The same pawn comes back, and nothing of the broken-off skill may remain: neither its
        // speed nor its action nor its weak moment.
        Assert.Same(monster, Spawn(Strong, ahead: 30));
        Steps(3);
        Assert.Equal((1, "Idle"), (monster.GetActorAnimSpeedRate(), monster.GetPlayingAnimName()));
        Assert.Equal((false, false), (monster.IsActiveSkill, monster.IsSpotNCState));
    }

    [Fact]
    public void A_stunned_party_gets_its_control_back()
    {
        Begin();
        // Down lasts 2 s, and the total below is 3 x 2 = 6 although the leader alone is struck.
        Apply(Foe, Leader, "Uncontrol Down 0 0 0 0 -1 time_value=2000");

        Assert.Equal("Down Down_Loop Down_Wake Idle", Actions(Leader));
        // Each of the three heroes counts.
        Assert.Equal((6, false), (Totals.total_enemy_uncontrol_no_brake, Leader.IsAIUncontrolState));
    }

    [Fact]
    public void The_ground_of_a_skill_is_shown_where_it_was_aimed_until_the_blow()
    {
        SetRow("drag_decal", 11, "drag_type=Touch; scale=true; drag_effect_offset=0/0/1; drag_effect_scale=2/1/3");
        var monster = Meet("Elite", cells: "scale=2");
        var decals = Battle.spraySkillDecalMng!;
        // Without a running skill there is no ground to show, so the call has to refuse.
        Assert.False(decals.SpawnDecal(monster, Vector3.Zero));

        monster.SetEnemy(Leader);
        // The callback ends the skill, which lets the ground go again at the end of the test.
        monster.MySkillSystem!.StartSkill(0, () => monster.EndSkill(false));
        RunUntil(() => decals.IsUsedDecal(monster));
        var decal = decals.Object.FindBelow("decal_11")!.Transform;
        // Width and length grow with the monster and the height doesn't: at a scale of 2 the row's
        // 2/1/3 becomes 4/1/6. The offset of 1 is stretched too and points along the monster's
        // direction.
        Assert.Equal(new Vector3(2 * monster.ActorScale.X, 1, 3 * monster.ActorScale.Z), decal.LocalScale);
        Assert.Equal(
            0,
            Vector3.Distance(Leader.ActorPosition + monster.ActorDirection * monster.ActorScale.Z, decal.Position),
            0.05
        );
        // Nothing of it may lie under the result of a defeat.
        foreach (var isOver in (bool[])[true, false])
        {
            // True comes first, so the second round proves that the ground returns. It counts as
            // used all along and is merely hidden.
            UInGamePlayerData.instance!.IsGameplayOver = isOver;
            Steps(1);
            Assert.Equal((true, !isOver), (decals.IsUsedDecal(monster), decal.Object.ActiveInHierarchy));
        }
        RunUntil(() => !decals.IsUsedDecal(monster), 3);
    }
}
