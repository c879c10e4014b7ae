/*
 * Checks how a monster's AI file steers it, by writing tiny files in the test and watching what is
 * played. Play turns shorthand into JSON, registers it under a fresh path, points a table row at
 * it and spawns the monster; it has to come before everything else in a battle test. Played then
 * steps the battle and collects the labels of the actions begun, in a list that lives as long as
 * the test case. Other tests read the pattern and AI state directly after running for a set time.
 * The last test parses an action without any battle.
 */
using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

/// <summary>Small AI files, played by a monster that stands before a party that does nothing.</summary>
public sealed class PatternTests : CombatFixture
{
    const int Actor = 99100;

    /// <summary>In a file, this stands for a plain blow that no global cool time blocks.</summary>
    const string Blow = "BLOW";
    /// <summary>
    /// Lasts 30 s, longer than any wait in the tests that use it, so what happens there happens
    /// during the stun.
    /// </summary>
    const string Stun = "Uncontrol Stun 0 0 0 0 -1 time_value=30000";

    /// <summary>
    /// Grows over all calls of Played in one test case, so a later call returns the earlier labels
    /// too. xUnit makes a new instance for each case, which starts it empty.
    /// </summary>
    readonly List<string> played = [];

    /// <summary>
    /// Gives every Play its own path, so that no test meets the file of another; Interlocked keeps
    /// the numbers distinct even if tests run in parallel.
    /// </summary>
    static int files;

    /// <param name="keys">Of the file, with ' for quotes. It has one band, 20 m wide, unless they name others.</param>
    AMonsterPawn Play(string keys, string cells = "", float ahead = 2, string bands = "'NearValue1': [0, 20]")
    {
        var path = $"test/ai{Interlocked.Increment(ref files)}";
        // BLOW has to be replaced before the quotes, because its own text brings more of them:
        // {BLOW, 'Cool': 5} ends as {"Name": "Attack_01", "Rate": 1, "GlobalCool": [], "Cool": 5}.
        // No value may contain an apostrophe.
        var text = $"{{'SearchArea': 12.0, {bands}, {keys}}}"
            .Replace(Blow, "'Name': 'Attack_01', 'Rate': 1, 'GlobalCool': []")
            .Replace('\'', '"');
        SetRow("monster", Actor, $"monster_ai={path}; first_attack=true; attack=1; {cells}", like: Dummy);
        Begin();
        // Registered before Spawn, since callers use the Patterns of the returned monster at once.
        Resources.Add(new MemorySource((path + ".json", text)));
        foreach (var bystander in (AMonsterPawn[])[Foe, Other])
            bystander.ActorPosition += Leader.ActorDirection * 2;
        Leader.IsGod = true;
        return Spawn(Actor, ahead);
    }

    /// <summary>The labels ("DebugSkillName") of the actions that are begun in so many seconds.</summary>
    string Played(AMonsterPawn monster, double seconds)
    {
        // Starts with no name, so an animation that is already running when the method is called
        // counts as begun in its first frame.
        var last = (Name: (string?)null, Time: 0f);
        for (var time = 0.0; time < seconds && !monster.IsDeath; time += Frame)
        {
            Steps(1);
            var now = (Name: monster.GetPlayingAnimName(), Time: monster.MyAnimComp!.CurrentAnimTime);
            // A new start shows as a change of name or, when the same animation is repeated, as a
            // clock that jumps back: Attack_01 at 0.9 and then at 0.03 counts twice. Other
            // animations, such as walking, are passed over.
            if (now.Name is "Attack_01" or "Skill_01" && (now.Name != last.Name || now.Time < last.Time))
                played.Add(monster.Patterns!.CurAction!.DebugSkillName);
            last = now;
        }
        return string.Join(' ', played);
    }

    /// <summary>
    /// In these cases ~a labels an action "a", and ONCE_CUSTOM adds a first band that starts the
    /// custom list a single time. Each case runs for 12 s, so a 'Cool' of 60000 ms lets an action
    /// come only once. 'UseCount' limits the uses and 'Loop' repeats within one use: a count of 1
    /// with a loop of 3 gives "a a a". An empty expectation means that nothing may be played at
    /// all.
    /// </summary>
    [Theory]
    // The higher priority goes first, as often as it may.
    [InlineData("a a b", "'Range1': [{BLOW, ~b, 'UseCount': 1}, {BLOW, ~a, 'Priority': 2, 'UseCount': 2}]")]
    [InlineData("a a a", "'Range1': [{BLOW, ~a, 'UseCount': 1, 'Loop': 3}]")]
    [InlineData(
        "b a",
        "'Range1': [{BLOW, ~b, 'UseCount': 1}, {BLOW, ~a, 'Priority': 2, 'UseCount': 1, 'StartTime': [500, 500]}]"
    )]
    [InlineData("a b", "'Range1': [{BLOW, ~b, 'UseCount': 1}, {BLOW, ~a, 'Priority': 2, 'Cool': 60000}]")]
    [InlineData("b", "'Range1': [{BLOW, ~b, 'UseCount': 1}, {BLOW, ~a, 'Priority': 2, 'HpRange': [0.0, 0.5]}]")]
    [InlineData("b", "'Range1': [{BLOW, ~b, 'UseCount': 1}, {BLOW, ~a, 'Priority': 2, 'ReqBuff': [5, 1]}]")]
    [InlineData("", "'Range1': [{'Name': 'Attack_01', ~a}, {'Name': 'Attack_01', ~b}]")]
    // Without the key, both belong to group 0.
    [InlineData(
        "a",
        "'GlobalCoolTime': [60000], 'Range1': [{'Name': 'Attack_01', ~a, 'Priority': 1}, {'Name': 'Attack_01', ~b}]"
    )]
    [InlineData("s a", "'Skill': [{'Type': 'Skill', ~s, 'Priority': 1, 'Cool': 60000}], 'Range1': [{BLOW, ~a, 'UseCount': 1}]")]
    [InlineData("", "'Skill': [{'Type': 'Skill', ~s, 'Range': [8, 9]}]")]
    // Custom lists.
    [InlineData("a s c", "ONCE_CUSTOM, 'Custom1': [{BLOW, ~a}, {BLOW, ~b, 'Chance': -1}, {'Type': 'Skill', ~s}, {BLOW, ~c}]")]
    [InlineData("a", "ONCE_CUSTOM, 'Custom1': [{BLOW, ~a}, {BLOW, ~b, 'Range': [8, 9]}, {BLOW, ~c}]")]
    [InlineData(
        "a r c",
        "ONCE_CUSTOM, 'Custom1': [{BLOW, ~a}, {'Type': 'Random'}, {BLOW, ~c}], 'RandomCount': 1, 'Random1': [{BLOW, ~r}]"
    )]
    [InlineData(
        "a b",
        "ONCE_CUSTOM, 'Custom1': [{'Type': 'Assault'}, {BLOW, ~a}, {BLOW, ~b}], 'AssaultCount': 1, 'Assault1': [{'Time': 3000}]"
    )]
    // A random group draws by rate alone.
    [InlineData(
        "b b",
        "'RandomCount': 1, 'Range1': [{'Type': 'Random', 'UseCount': 2}], 'Random1': [{'Name': 'Attack_01', ~a}, {BLOW, ~b, 'Cool': 60000}]"
    )]
    // An assault ends with one of its own actions.
    [InlineData(
        "a",
        "'AssaultCount': 1, 'Range1': [{'Type': 'Assault', 'UseCount': 1}], 'Assault1': [{'Time': 9000}, {BLOW, ~a, 'Range': [0, 0.9]}]"
    )]
    // Each round of a loop begins anew: a run, which nothing but its time ends here, and a list with a loop in it.
    [InlineData(
        "a",
        "'AssaultCount': 1, 'Range1': [{'Type': 'Assault', 'Priority': 1, 'UseCount': 2, 'Loop': 2}, {BLOW, ~a, 'UseCount': 1}],"
            + " 'Assault1': [{'Time': 1000}, {BLOW, ~b, 'Range': [8, 9]}]"
    )]
    [InlineData(
        "a a b a a b",
        "'CustomCount': 1, 'Range1': [{'Type': 'Custom', 'UseCount': 2, 'Loop': 2}], 'Custom1': [{BLOW, ~a, 'Loop': 2}, {BLOW, ~b}]"
    )]
    // Nobody is there for it: it ends once, in spite of its loop.
    [InlineData(
        "b",
        "'Range1': [{BLOW, ~a, 'Priority': 1, 'Target': 'Ally', 'Loop': 5, 'Cool': 60000}, {BLOW, ~b, 'UseCount': 1}]"
    )]
    public void Actions_are_played_as_the_file_says(string expected, string keys)
    {
        // Only the labels and ONCE_CUSTOM are expanded here; BLOW is left to Play.
        keys = keys.Replace("ONCE_CUSTOM", "'CustomCount': 1, 'Range1': [{'Type': 'Custom', 'UseCount': 1}]");
        var monster = Play(System.Text.RegularExpressions.Regex.Replace(keys, @"~(\w)", "'DebugSkillName': '$1'"), ahead: 3);

        Assert.Equal(expected, Played(monster, 12));
        // A list, group or run that has ended must not stay behind as the parent of later actions.
        Assert.Equal((null, null), (monster.Patterns!.CustomAction, monster.Patterns.MasterAction));
    }

    [Fact]
    public void Rates_weigh_the_draw_among_the_highest_priority()
    {
        var patterns = Play(
            "'Range1': [{'Name': 'Attack_01', 'Priority': 5, 'Rate': 3}, {'Name': 'Attack_01', 'Priority': 5, 'Rate': 1},"
                + " {'Name': 'Attack_01', 'Priority': 4, 'Rate': 9}]"
        ).Patterns!;
        // Lets the pattern begin to run before AIUpdate is called by hand.
        RunUntil(() => patterns.PrecessTime > 0);

        // Indexed by rate, which tells the three actions apart: 3 and 1 share the top priority, 9
        // has the lower one.
        var drawn = new int[10];
        for (var i = 0; i < 2000; i++)
        {
            // Empties the queue so that AIUpdate has to draw again; no frame passes, so no drawn
            // action is played or cools down.
            patterns.ClearPlayQueueList();
            patterns.AIUpdate();
            drawn[patterns.PlayQueue[0].Rate]++;
        }
        // Rates of 3 and 1 give 2000 * 3 / 4 = 1500 expected draws. The margin of 80 is about four
        // standard deviations, so a chance failure is rare.
        Assert.InRange(drawn[3], 1420, 1580);
        Assert.Equal(0, drawn[9]);
    }

    [Fact]
    public void Silence_stops_only_skills_that_are_not_immune()
    {
        var monster = Play(
            "'Skill': [{'Type': 'Skill', 'Priority': 2}, {BLOW, 'DebugSkillName': 'immune', 'Priority': 1, 'UseCount': 1, 'Immune': ['SILENCE']}],"
                + " 'Range1': [{BLOW, 'DebugSkillName': 'blow', 'UseCount': 1}]"
        );
        Give(monster, "DeBuff Silence");

        // The skill of priority 2 would go first but is silenced. The immune one is played once,
        // and then the plain blow, which is no skill, has its turn.
        Assert.Equal("immune blow", Played(monster, 6));
    }

    [Fact]
    public void A_monster_waits_then_looks_farther_and_gives_up_beyond_its_last_band()
    {
        // The wait is 1500 ms: after 1.3 s there is no enemy yet, after 1.7 s there is.
        var monster = Play("'Range1': []", "first_attack=false; attack_wait_time=1500");
        Run(1.3);
        Assert.Null(monster.GetEnemy());
        Run(0.4);
        // The search radius is now the outer edge of the only band, 20, and no longer the
        // 'SearchArea' of 12.
        Assert.Equal((true, 20), (monster.Patterns!.Active, monster.MyVuzuAI!.findEnemyRadius));

        // 24 m farther on is beyond the 20 m of the band, whatever the distance was before.
        monster.ActorPosition += Leader.ActorDirection * 24;
        Steps(3);
        Assert.Equal((false, null), (monster.Patterns.Active, monster.GetEnemy()));
    }

    [Theory]
    [InlineData("Near", 1, 0)]
    [InlineData("Near", 2, 1)]
    [InlineData("Far", 1, 1)]
    [InlineData("Far", 3, -1)]
    public void An_ally_is_picked_by_its_distance(string pick, int rank, int expected)
    {
        var monster = Play($"'Range1': [{{BLOW, 'Target': 'Ally', 'Ally': [30, 'Back', -1, '{pick}', {rank}]}}]");
        RunUntil(() => monster.Patterns!.CurAction != null);

        // The index counts from the nearer ally: 0 is Foe, 1 is Other. For -1 ElementAtOrDefault
        // gives null, which is right for rank 3 when there are only two allies.
        Assert.Equal(new APawn[] { Foe, Other }.ElementAtOrDefault(expected), monster.Patterns!.TargetPawn);
    }

    [Fact]
    public void A_monster_aims_at_once_but_its_figure_turns_round_to_an_ally_without_a_jump()
    {
        var monster = Play("'Range1': [{BLOW, 'Target': 'Ally', 'Ally': [30, 'Back', -1, 'Near', 1], 'StartTime': [500, 500]}]");
        var body = monster.MyAnimComp!.rootBone!;
        float aims = 0,
            turns = 0;
        for (var i = 0; i < 120; i++)
        {
            // Both are read before the step, so the maxima below are turns within a single frame.
            var (aim, pose) = (monster.ActorRotation, body.Rotation);
            Steps(1);
            aims = Math.Max(aims, Angles.Between(aim, monster.ActorRotation));
            turns = Math.Max(turns, Angles.Between(pose, body.Rotation));
        }
        // The pawn itself swings round in one frame, by 90 degrees or more.
        Assert.InRange(aims, 90, 180);
        // The root bone never turns more than 30 degrees in a frame, yet more than 5 in at least
        // one, so it does follow. By the end it has nearly caught up.
        Assert.InRange(turns, 5, 30);
        Assert.InRange(Angles.Between(body.Rotation, monster.ActorRotation), 0, 30);
    }

    [Fact]
    public void Buffs_change_running_cool_times_and_a_stun_may_stop_them()
    {
        var monster = Play(
            "'Skill': [{BLOW, 'Priority': 2, 'Cool': 30000, 'UnCtrl_CoolStop': 1}, {BLOW, 'Priority': 1, 'Cool': 30000, 'Immune': ['cooltime']}]"
        );
        var patterns = monster.Patterns!;
        // Both skills have to be cooling before the stun, or there would be no two values to
        // compare.
        RunUntil(() => patterns.skillCools.Count == 2);
        Give(monster, "Uncontrol Stun 0 0 0 0 -1");
        float[] before = [.. patterns.skillCools.Values];

        Run(1);
        patterns.AddCoolTimeAll(5);
        patterns.SubCoolTimeAll(2);
        // The first skill's clock stands still during the stun, so it changes by 5 - 2 = 3. The
        // second runs on for 1 s and is immune to the 5 but not to the 2, which makes -1 - 2 = -3.
        Assert.Equal([3, -3], patterns.skillCools.Values.Zip(before, (now, then) => MathF.Round(now - then, 1)));
        patterns.AddCoolTimeOne(9);
        // The extra 9 s can't lift a cool time above its full 30 s.
        Assert.Equal(30, patterns.skillCools.Values.First());
    }

    [Fact]
    public void Abilities_follow_the_start_and_the_end_of_a_stun()
    {
        var monster = Play(
            $"'Unctrl_Start_Apply1': [{Row("Buff DefUp 10")}, 500], 'Unctrl_End_Apply1': [{Row("Buff AtkUp 10")}, 0]"
        );
        Give(monster, "Uncontrol Stun 0 0 0 0 -1 time_value=1000");

        // The checks fall at 0.3, 0.7 and 1.2 s. The first ability comes 500 ms after the stun
        // starts, the second with no delay once the stun of 1 s is over.
        Run(0.3);
        Assert.Equal("Stun", Buffs(monster));
        Run(0.4);
        Assert.Equal("Stun DefUp", Buffs(monster));
        Run(0.5);
        Assert.Equal("DefUp AtkUp", Buffs(monster));
    }

    [Theory]
    [InlineData("s", "'Skill': [{'Type': 'Skill', 'DebugSkillName': 's', 'Loop': 3, 'UseCount': 1}]")]
    [InlineData(
        "a s",
        "'CustomCount': 1, 'Range1': [{'Type': 'Custom', 'Priority': 1, 'UseCount': 1}],"
            + " 'Custom1': [{BLOW, 'DebugSkillName': 'a'}, {BLOW, 'DebugSkillName': 'b'}],"
            + " 'Skill': [{'Type': 'Skill', 'DebugSkillName': 's', 'Cool': 60000}]"
    )]
    [InlineData(
        "a a s",
        "'RandomCount': 1, 'Range1': [{'Type': 'Random', 'Priority': 1, 'Cool': 60000}], 'Random1': [{BLOW, 'DebugSkillName': 'a'}],"
            + " 'Skill': [{'Type': 'Skill', 'DebugSkillName': 's', 'Cool': 60000}]"
    )]
    public void A_stun_ends_loops_and_lists_and_the_next_skill_needs_its_cool_time(string expected, string keys)
    {
        var monster = Play(keys);
        RunUntil(() => monster.GetPlayingAnimName() is "Attack_01" or "Skill_01");
        // Noted by hand, because this action began before Played was watching.
        played.Add(monster.Patterns!.CurAction!.DebugSkillName);
        Give(monster, "Uncontrol Stun 0 0 0 0 -1 time_value=3000");
        Steps(1);

        // 2.8 s still lie within the stun of 3 s, so nothing may be added to the first label.
        Assert.Equal(played[0], Played(monster, 2.8));
        // Includes the label from before the stun. In the second case "b" is missing, as the list
        // was dropped; in the third the group is drawn again after the stun in spite of its 60 s,
        // and only then comes the skill.
        Assert.Equal(expected, Played(monster, 10));
    }

    [Fact]
    public void Two_shocks_in_one_frame_leave_a_monster_its_rest()
    {
        var monster = Play("'Range1': [{BLOW, 'DelayTime': [3000, 3000]}]");
        RunUntil(() => monster.GetPlayingAnimName() == "Attack_01");
        Give(monster, "DeBuff_Dot Shock 0 0 0 2 9000, DeBuff_Dot Shock 0 0 0 2 9000");
        var buffs = monster.MyActiveSkillBuff!;
        // Both shocks are processed with no frame between them; the second call is made only if
        // the first returned true.
        Assert.True(buffs.AttackProcessingShock() && buffs.AttackProcessingShock());

        Run(2.5);
        // 2.5 s later the monster must still be in the rest of 3 s that follows its blow.
        Assert.Equal(EVuzuAIState.VuzuAI_Delay, monster.MyVuzuAI!.currentAIState);
    }

    /// <summary>
    /// The first case stuns half a second before the deadly hit, the second within that hit, after
    /// the damage.
    /// </summary>
    [Theory]
    [InlineData(Stun, "Damage Damage 100000")]
    [InlineData("", "Damage Damage 100000", Stun)]
    public void A_stunned_monster_plays_its_death_act_at_once(string before, params string[] deadly)
    {
        var monster = Play("'DeathAct': [{BLOW, 'DebugSkillName': 'a'}]");
        Run(0.2);
        Give(monster, before);
        Run(0.5);
        Hit(Leader, monster, deadly);

        // The stun lasts 30 s, so an act played within 4 s hasn't waited for its end.
        Assert.Equal("a", Played(monster, 4));
        Assert.True(monster.IsDeath);
    }

    /// <summary>
    /// An action with a 'Chance' of -1 is passed over for the next. If none is left, or the group
    /// doesn't exist, the monster has to die without an act. 30 m is outside the only band, where
    /// it would otherwise have no enemy.
    /// </summary>
    [Theory]
    [InlineData("{BLOW, 'DebugSkillName': 'a'}", 2, "a")]
    [InlineData("{BLOW, 'DebugSkillName': 'a'}", 30, "a")]
    [InlineData("{BLOW, 'Chance': -1}, {'Type': 'Skill', 'DebugSkillName': 'b'}", 2, "b")]
    [InlineData("{BLOW, 'Chance': -1}", 2, "")]
    [InlineData("{'Type': 'Random', 'Slot': 7}", 2, "")]
    public void A_monster_dies_once_after_its_death_act_also_far_from_everybody(string acts, float ahead, string expected)
    {
        var monster = Play($"'DeathAct': [{acts}]", ahead: ahead);
        Run(0.2);
        monster.SubtractHealthPoint(FullHealth);
        if (expected != "")
        {
            // Between the last health point and the end of the act the monster isn't dead yet but
            // is a ghost, and it must refuse both ways of opening a spot.
            Assert.Equal((false, true), (monster.IsDeath, monster.IsGhostMode));
            monster.SetSkillSpot(true, 1);
            monster.StartSpotNC(1);
            Assert.False(monster.IsBreakSpotState || monster.IsSpotNCState, "Nobody can break it any more");
        }

        Assert.Equal(expected, Played(monster, 6));
        // A count of 1 shows that health running out and the end of the act don't both score the
        // kill.
        Assert.Equal((true, 1), (monster.IsDeath, Stage.Achieve_KillMonsterCount));
        Assert.DoesNotContain(monster, Battle.SceneSpawnMonsters);
    }

    [Fact]
    public void The_stages_script_asks_for_a_skill_by_its_priority()
    {
        // The monster stands 2 m away and both ranges begin at 8, so neither skill would come
        // without the script.
        var monster = Play(
            "'Skill': [{BLOW, 'DebugSkillName': 'low', 'Range': [8, 9]}, {BLOW, 'DebugSkillName': 'high', 'Priority': 1, 'Range': [8, 9]}]"
        );
        var ai = (UVuzuAI_Monster)monster.MyVuzuAI!;
        // This request must survive the next two: no skill has priority 2, and the one for 0 must
        // not bring "low".
        ai.OnPlaySkillForKismet(1, immediate: false);
        ai.OnPlaySkillForKismet(2, immediate: true);
        ai.OnPlaySkillForKismet(0, immediate: true);

        Assert.Equal("high", Played(monster, 4));
    }

    [Theory]
    [InlineData("{BLOW, 'Cool': 1.5}", "\"Cool\" must be a whole number")]
    [InlineData("{'Type': 'Dance'}", "\"Type\" knows no \"Dance\"")]
    [InlineData("{'Type': 'Assault', 'Slot': 3}", "\"Slot\" names no assault")]
    [InlineData("{'Type': 'Skill', 'Slot': 3}", "\"Slot\" names no skill")]
    [InlineData("{'Name': 'Dance'}", "\"Name\" is no action")]
    [InlineData("7", "\"Range1\" needs an object")]
    public void A_wrong_action_costs_one_line_and_itself(string wrong, string error)
    {
        ExpectError(error);
        // The wrong entry stands first, so "a" is played only if reading goes on behind it.
        var monster = Play($"'Range1': [{wrong}, {{BLOW, 'DebugSkillName': 'a', 'UseCount': 1}}]");
        // A second monster from the same row shares the AI file.
        Spawn(Actor, ahead: 5);

        Assert.Equal("a", Played(monster, 3));
    }

    [Theory]
    [InlineData("[2000, 2000]", "2")]
    [InlineData("[0, 50]", "0")]
    [InlineData("[150, 380]", "0.1 0.2")]
    public void Times_are_drawn_in_tenths(string bounds, string expected)
    {
        var file = Json.ReadMap($$"""{"StartTime": {{bounds}}}""")!;
        // A new action is parsed for each draw, because the time is drawn while parsing. With 50
        // draws it's next to impossible to miss one of two values.
        var drawn = Enumerable
            .Range(0, 50)
            .Select(_ =>
            {
                var act = new AIActBase();
                act.Parse(file, 1, false, 0);
                return act.StartTime;
            });
        // Milliseconds become whole tenths of a second, and the upper one is left out unless both
        // are equal: 150 and 380 give 1 and 3, so 0.1 and 0.2 are drawn but never 0.3.
        Assert.Equal(expected, string.Join(' ', drawn.Distinct().Order()));
    }
}
