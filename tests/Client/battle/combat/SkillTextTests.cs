/*
 * Compares the texts of skills with what happens in battle: regular expressions pull the promised
 * numbers out, and a staged fight shows whether they hold. For hero skills, Play casts one and
 * records a Course, then Lies cuts each known promise out of the text with Take and reports what
 * differs. A digit that remains in the text is reported too, so a new phrase needs a pattern here.
 * Leader skills are read from the heroes' passive values, boss skills from numbers seen while they
 * run, and weak points from a hit before and after a debuff.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Kestrin.Client.Battle;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>
/// What a player reads about a skill is what it does in a battle. Sentences that need a certain state of the target or of the hero
/// have their cases in <see cref="SkillComboTests"/>.
/// </summary>
public partial class SkillTextTests : CombatFixture
{
    /// <summary>
    /// The hero in this slot casts the chain skill, while slot 0 holds the leader, who casts the
    /// main and sub skills.
    /// </summary>
    const int TagSlot = 5;

    /// <summary>No skill gives these, so that those which are gone after a skill have been taken off by it.</summary>
    static readonly string[] weaknesses = ["CritDown", "CritDmgDown", "AccuDown", "ResDown"],
        strengths = ["CritUp", "CritDmgUp", "AccuUp", "ResUp"];

    /// <summary>Buffs, and the words that promise them: {n} stands for their strength, {s} for their seconds.</summary>
    static readonly (string Kind, string Words)[] buffs =
    [
        ("Binding", "binds them for {s} s"),
        ("Blind", "blinds them for {s} s, so that {n}% of attacks miss"),
        ("Silence", "[Ss]ilences (them|it|enemies in an area) for {s} s"),
        ("Knockback", "knocks them back for {s} s"),
        ("Down", "knocks (them|it) down for {s} s"),
        ("Aerial", "launches them for {s} s"),
        ("Pull", "pulls (them|it) in for {s} s"),
        ("Stun", "stuns them for {s} s"),
        ("TimeStop", "stops time for them for {s} s"),
        ("SpeedDown", "slows them by {n}% for {s} s"),
        ("AtkDown", "owers (their attack|the attack of enemies in a cone) by {n}% for {s} s"),
        ("DefDown", "owers (their defence|the defence of enemies in a cone) by {n}% for {s} s"),
        ("TakenDmgUp", "Makes enemies in an area take {n}% more damage for {s} s"),
        ("TakenDmgDown", "owers the damage our side takes by {n}% for {s} s"),
        ("SpeedUp", "akes our side {n}% faster for {s} s"),
        ("AtkUp", "aises our attack by {n}% for {s} s"),
        ("CoolAcc", "peeds up our cooldowns by {n}% for {s} s"),
        ("Shield_HP", "ives our side a shield of {n}% of the hero's full health for {s} s"),
        ("Shield_Invincible", "makes our side invincible for {s} s"),
        ("Shield_DmgReflection", "Reflects {n}% of the damage for {s} s"),
        ("Shock", "shocks it for {s} s, {n}% damage whenever it attacks"),
    ];

    /// <summary>
    /// The first pattern is lazy and ends at a full stop followed by a space or the end of the
    /// text, so the point in "1.5" doesn't cut it short. The other patterns are greedy and take the
    /// rest of the line with them.
    /// </summary>
    [GeneratedRegex(
        @"Deals [\d.]+% more .*?\.( |$)|A critical hit brings .*|The hero then attacks .*|They attack .*"
            + "|Each burn, poison and bleed .*|Saves up to .*"
    )]
    private static partial Regex ToldElsewhere { get; }

    /// <summary>One hero for each set of skills: a hero's other looks share them.</summary>
    public static TheoryData<int, int> Heroes =>
        [
            .. HeroSkillTests
                .Heroes.Select(row => row.Data)
                .DistinctBy(id => EditedTables.Shared.Manager.GetRemoteStatTable(id)!.main_skill_id)
                .SelectMany(id => new[] { (id, 1), (id, Const_MaxSkillLevel) }),
        ];

    [Theory, MemberData(nameof(Heroes))]
    public void ASkillDoesWhatItsTextSays(int unit, int level)
    {
        // Takes the normal attacks away, so that the health the target loses comes from the skill.
        SetRow("remote_ai", unit, "attack_anim_1=None; attack_anim_2=None; attack_anim_3=None");
        SetRow("remote_stat", unit, "leader_skill_id=0");
        // Hearts that monsters and chain skills leave behind.
        SetRow("monster_drop", 1, "count=0");
        SetRow("monster_drop", 2, "count=0");
        // The same unit fills both slots, so one battle covers its main, sub and chain skills.
        foreach (var slot in new[] { 0, TagSlot })
        {
            var record = Enlist(slot, unit, skillLevel: level);
            // With these stats a point of damage is 1% of attack, and ten points of health are 1%
            // of full health. The divisions by 10 further down rest on that.
            record.health = 1000;
            record.strengthPower = 100;
            record.criticalChance = 0;
        }
        Enter();
        // Collected over all three skills, so that a failure lists every broken promise of this
        // hero at once.
        List<string> lies = [];
        foreach (var type in new[] { ESkillEnumType.Main, ESkillEnumType.Sub, ESkillEnumType.ChainSkill })
        {
            var hero = Hero(type == ESkillEnumType.ChainSkill ? TagSlot : 0);
            var text = hero.MySkillSystemForRemote!.GetRemoteSkill(type)!.levelTable!.GetSkillDec();
            lies.AddRange(Lies(text, Play(hero, type)).Select(lie => $"{type}: {text} But: {lie}"));
        }
        Assert.True(lies.Count == 0, string.Join('\n', lies));
    }

    /// <summary>What a skill has done, in percent of the hero's 100 attack and 1000 health.</summary>
    sealed class Course
    {
        /// <summary>
        /// SecondsCooled is the sum over all cooldowns, not what each of them lost.
        /// </summary>
        public float Dealt,
            Healed,
            SecondsCooled;

        /// <summary>Whether it also struck the monster behind its target.</summary>
        public bool IsWide;
        /// <summary>
        /// How many of the planted kinds are missing at the end.
        /// </summary>
        public int WeaknessesLost,
            StrengthsLost;
        /// <summary>
        /// Seconds add up over the steps in which a kind is held; the strength is the one seen
        /// last.
        /// </summary>
        public readonly Dictionary<string, (float Seconds, float Strength)> Buffs = [];
    }

    /// <summary>Casts the skill on a monster that does nothing, and waits until all that it leaves on anybody is over.</summary>
    Course Play(ARemotePawn hero, ESkillEnumType type)
    {
        var target = Spawn(Dummy, ahead: 3);
        target.MyVuzuAI!.StopAI();
        // The leader may walk before it settles, so the distance for the neighbour is measured
        // only after it waits to attack.
        RunUntil(() => Leader.GetEnemy() == target && Leader.MyVuzuAI!.IsAIState(EVuzuAIState.VuzuAI_AttackWait), 10);
        var distance = Vector3.Distance(Leader.ActorPosition, target.ActorPosition);
        // Stands 1.5 behind the target in the leader's line: with the target 2.2 away, the
        // neighbour is put at 3.7. Damage or a buff on it shows that the skill strikes more than
        // one.
        var neighbour = Spawn(Dummy, ahead: distance + 1.5f);
        neighbour.MyVuzuAI!.StopAI();
        Leader.IsGod = false;
        // Planted with strength 0, so that they can be taken off without changing the figures
        // measured here.
        Give(Leader, [.. weaknesses.Select(kind => $"DeBuff {kind} 0 time_value=60000")]);
        Give(target, [.. strengths.Select(kind => $"Buff {kind} 0 time_value=60000")]);
        // Some skills raise the critical chance themselves. At a rate of 1 a critical blow deals
        // no more than a plain one, which keeps the damage independent of luck.
        hero.MyActorStat!.CriticalDamageRate = 1;
        // Leaves 900 points for healing to show in; the 100 are deducted again when Healed is
        // worked out.
        Leader.Union_HealthPoint = 100;
        Leader.SetChainGauge(Leader.ChainGaugeMax, false);
        var skills = hero.MySkillSystemForRemote!;
        skills.SubtractCooltime(type, 60);
        RunUntil(() => hero.ReserveSkill(type, false), 5);
        RunUntil(() => hero.IsActiveSkill, 10);
        // Puts another of the leader's skills on cooldown, since a skill that shortens running
        // cooldowns needs some to work on.
        Leader.MySkillSystemForRemote!.AddCooltime(type == ESkillEnumType.Main ? ESkillEnumType.Sub : ESkillEnumType.Main, 20);

        var course = new Course();
        var cooledBefore = Totals.total_cool_subt;
        // The condition is also the observer. It adds one step's time to each buff held, so the
        // seconds are right only while it is called once per step, and nothing that has to be
        // recorded may come after its return.
        RunUntil(
            () =>
            {
                Leader.IsGod = true;
                course.IsWide |= Health(neighbour) < FullHealth || Buffs(neighbour) != "";
                // Buffs on the target and on the leader are pooled and the planted kinds left out.
                // Each kind counts once a step, or a buff that both hold, or one that is stacked,
                // would seem to last twice as long.
                var held = new[] { target, (APawn)Leader }
                    .SelectMany(pawn => pawn.MyActiveSkillBuff!.TickBuffDatas)
                    .Where(buff =>
                        buff.IsValid && !weaknesses.Contains(buff.stringEffectType) && !strengths.Contains(buff.stringEffectType)
                    )
                    .DistinctBy(buff => buff.stringEffectType)
                    .ToArray();
                foreach (var buff in held)
                {
                    // A kind seen for the first time starts from zero seconds, which is the
                    // default of the tuple.
                    var seconds = course.Buffs.GetValueOrDefault(buff.stringEffectType).Seconds + Battle.ActorDeltaTime;
                    course.Buffs[buff.stringEffectType] = (seconds, StrengthOf(buff));
                }
                // Waiting for the buffs as well as the skill lets damage and healing over time run
                // out before the totals are taken.
                return held.Length == 0 && !hero.IsActiveSkill && !Battle.isTagChainSkill;
            },
            30
        );
        course.Dealt = FullHealth - Health(target);
        // A leader that rises from 100 to 150 health has gained 50 points, which is 5% of 1000.
        course.Healed = (Health(Leader) - 100) / 10f;
        course.SecondsCooled = Totals.total_cool_subt - cooledBefore;
        // Counts the planted kinds that the leader's list of buffs, split at the spaces, no longer
        // names.
        course.WeaknessesLost = weaknesses.Except(Buffs(Leader).Split(' ')).Count();
        course.StrengthsLost = strengths.Except(Buffs(target).Split(' ')).Count();

        // The next skill is cast in the same battle, so this one's monsters have to be gone before
        // it spawns its own.
        Battle.OnAllKillMonster(true, true);
        Run(2);
        return course;
    }

    /// <summary>
    /// Brings each kind to the number its text uses. A shield of 200 points becomes 20, its share
    /// of 1000 health in percent; SpeedUp and Shock carry their percentage in the second value, the
    /// others in the first.
    /// </summary>
    static float StrengthOf(UActiveBuffBase buff) =>
        buff switch
        {
            UActiveBuffOnce_ShieldHP shield => shield.ShieldHPMax / 10f,
            { stringEffectType: "SpeedUp" or "Shock" } => buff.IValue2,
            _ => buff.IValue1,
        };

    /// <summary>Takes one promise after the other out of the text, and answers those that weren't kept.</summary>
    static IEnumerable<string> Lies(string text, Course course)
    {
        // Works on a copy that shrinks with each promise found. The full text stays at hand for
        // the checks that look for words already cut out.
        var rest = ToldElsewhere.Replace(text, "");
        foreach (var (kind, words) in buffs)
        {
            // Without the promising words the kind is skipped here, whatever the battle showed.
            if (Take(ref rest, words) is not { } promise)
                continue;
            // A promised buff that never appeared answers 0 seconds and so fails the time check.
            var (seconds, strength) = course.Buffs.GetValueOrDefault(kind);
            // Who was knocked over also has to get up.
            var gettingUp = kind is "Aerial" or "Down" ? 0.8 : 0;
            // A promise of 3 s accepts 2.9 to 3.1 seconds, and up to 3.9 for Aerial and Down.
            if (seconds < promise.Seconds - 0.1 || seconds > promise.Seconds + gettingUp + 0.1)
                yield return $"{kind} for {seconds} s";
            // Strength is 0 when the words have no {n}, and then only the time is checked.
            if (promise.Strength > 0 && Math.Abs(strength - promise.Strength) > 0.1)
                yield return $"{kind} {strength}";
        }

        // Sums what the text promises, damage over time first: "burns it for 20% damage a second
        // over 3 s" adds 60. A text may hold several such phrases, hence the loops.
        var dealt = 0f;
        while (
            Take(
                ref rest,
                "(makes (them|it) bleed|burns (them|it)|Poisons enemies in an area) for {n}% damage a second over {s} s"
            )
                is { } dot
        )
            dealt += dot.Strength * dot.Seconds;
        // Leaves out the first letter, so that the verb matches at the start of a sentence and
        // within one.
        while (Take(ref rest, "eals {n}% damage") is { } blow)
            dealt += blow.Strength;
        // Looks in the full text, because ToldElsewhere has already cut this sentence out of the
        // rest.
        if (text.Contains("Saves up to 3 charges and spends them all at once"))
            dealt *= 3;
        // What raises the damage holds for the skill's own blows already.
        var raised =
            1 + (course.Buffs.GetValueOrDefault("AtkUp").Strength + course.Buffs.GetValueOrDefault("TakenDmgUp").Strength) / 100;
        // With 200 promised, AtkUp 20 and TakenDmgUp 10, raised is 1.3 and anything from 199 to
        // 265 passes. It's a range because only blows that fall after the buff gain from it.
        if (course.Dealt < dealt - 1 || course.Dealt > dealt * raised + 5)
            yield return $"{course.Dealt}% damage";

        // The phrase covers both "enemies in an area" and "enemies in a cone". A skill that
        // strikes the neighbour without saying so fails just like one that promises it and
        // doesn't.
        if (course.IsWide != text.Contains("enemies in a"))
            yield return course.IsWide ? "it strikes others, too" : "it strikes one enemy only";

        var healed = 0f;
        // The share of the damage is in points of health, so it is divided by 10 to become a
        // percentage: 25% of 200 damage is 50 points, or 5% of 1000.
        if (Take(ref rest, "{n}% of it coming back as health") is { } stolen)
            healed += dealt * stolen.Strength / 100 / 10;
        // Has to run before the next loop, which would also match "eals our side by 3% a second
        // for 5 s" and count 3 instead of 15.
        while (Take(ref rest, "by {n}% a second for {s} s") is { } dot)
            healed += dot.Strength * dot.Seconds;
        while (Take(ref rest, "eals our side by {n}%") is { } heal)
            healed += heal.Strength;
        if (Math.Abs(course.Healed - healed) > 0.5)
            yield return $"{course.Healed}% healed";

        // A missing promise counts as 0, so debuffs that vanish without a word in the text are
        // reported too.
        if ((Take(ref rest, @"cleanses debuffs \({n}\)")?.Strength ?? 0) != course.WeaknessesLost)
            yield return $"{course.WeaknessesLost} debuffs cleansed";
        if ((Take(ref rest, "Takes {n} buffs off one enemy")?.Strength ?? 0) != course.StrengthsLost)
            yield return $"{course.StrengthsLost} buffs taken";
        // Both skills of the leader and of the tag hero.
        if (Math.Abs((Take(ref rest, "takes {n} s off running cooldowns")?.Strength ?? 0) - course.SecondsCooled / 4) > 0.01)
            yield return $"{course.SecondsCooled} s off four cooldowns";

        // Chance and defence have their own cases in DamageTests.
        Take(ref rest, "with {n}% more critical chance");
        // The answer is dropped; the call only removes the number, which the digit check below
        // would otherwise report.
        Take(ref rest, "past {n}% of their defence");
        if (rest.Any(char.IsDigit))
            yield return $"no check for \"{rest}\"";
    }

    /// <summary>
    /// Cuts the first match out of the text and answers its numbers, or null if there is none.
    /// Since each call uses up a match, loops over it come to an end. A placeholder that the words
    /// don't contain answers 0.
    /// </summary>
    static (float Strength, float Seconds)? Take(ref string text, string words)
    {
        // Has to end in a digit, so that the full stop after "3." stays out of the number.
        const string number = @"[\d.]*\d";
        var match = Regex.Match(text, words.Replace("{n}", $"(?<n>{number})").Replace("{s}", $"(?<s>{number})"));
        if (!match.Success)
            return null;
        text = text.Remove(match.Index, match.Length);
        return (Number("n"), Number("s"));

        float Number(string group) =>
            match.Groups[group] is { Success: true } found ? float.Parse(found.Value, CultureInfo.InvariantCulture) : 0;
    }

    /// <summary>What a leader skill's text names, and where a hero has it in a battle.</summary>
    static readonly Dictionary<string, string> leaderValues = new()
    {
        ["Health"] = "Percent_HealthMax",
        ["Attack"] = "Percent_Strength",
        ["Defence"] = "Percent_Defence",
        ["Critical chance"] = "Percent_Critical",
        ["Critical damage"] = "Percent_CriAddDamage",
        ["Resistance"] = "Percent_Resist",
        ["Accuracy"] = "Percent_Accu",
        ["Buff time"] = "Percent_AddBuffTime",
        ["Debuff time"] = "Percent_AddDebuffTime",
        ["Control time"] = "Percent_AddUncontrolTime",
        ["Cooldown speed"] = "Rate_CoolTimeSpeed",
        ["Damage taken"] = "Percent_FinalDamageDown",
    };

    /// <summary>
    /// The order matters: battle_type is the index into styles, and unit_group less 1 the index
    /// into realms, so unit_group 1 is "Selvas".
    /// </summary>
    static readonly string[] realms = ["Selvas", "Myers", "Inua", "Jin", "Traga"],
        styles = ["Defence", "Attack", "Support"];

    /// <summary>
    /// One hero for each leader skill, paired with that skill's id; heroes with id 0, who have
    /// none, are left out.
    /// </summary>
    public static TheoryData<int, int> Leaders =>
        [
            .. HeroSkillTests
                .Heroes.Select(row =>
                    (Hero: row.Data, Skill: EditedTables.Shared.Manager.GetRemoteStatTable(row.Data)!.leader_skill_id)
                )
                .Where(leader => leader.Skill != 0)
                .DistinctBy(leader => leader.Skill),
        ];

    [Theory, MemberData(nameof(Leaders))]
    public void ALeaderSkillHelpsThoseWhomItsTextNames(int unit, int skill)
    {
        SetRow("remote_stat", unit, $"leader_skill_id={skill}");
        // The unit under test leads from slot 0, and three fixed heroes fill the slots after it.
        foreach (var (slot, id) in new[] { unit, 111, 521, 431 }.Index())
            Enlist(slot, id);
        Enter();
        var text = Tables.GetPassiveSkillTable(skill)!.GetLeaderSkillDec();
        // "Attack of Jin heroes +20%" gives "Attack", "Jin" and 20. The sign isn't captured, so a
        // text that lowers something is compared as a positive number as well.
        var promise = Regex.Match(text, @"^(?<what>.+) (of|by) (?<who>.+?)( heroes)? [+-](?<n>\d+)%$");
        Assert.True(promise.Success, text);
        var who = promise.Groups["who"].Value;
        var value = leaderValues[promise.Groups["what"].Value];
        for (var slot = 0; slot < 4; slot++)
        {
            var kind = Tables.GetUnitTable(Hero(slot).NetUnitData!.unitTableID)!;
            // Matches the whole team, the hero's style or its realm. A unit_group outside the list
            // yields null, which equals no name.
            var isMeant =
                who == "the whole team"
                || who == styles[kind.battle_type]
                || who == realms.ElementAtOrDefault((int)kind.unit_group - 1);
            // Passing buffs have values of the same names.
            var gained = Convert.ToSingle(typeof(APassiveSkillBuff).GetProperty(value)!.GetValue(Hero(slot).MyPassiveSkillBuff));
            // Rates are factors around 1, so 1.2 becomes 20 before it is compared with the
            // percentage in the text.
            if (value.StartsWith("Rate"))
                gained = (gained - 1) * 100;
            // Heroes the text doesn't name must have gained nothing, so a skill that reaches too
            // many fails too.
            var expected = isMeant ? int.Parse(promise.Groups["n"].Value) : 0;
            Assert.True(Math.Abs(expected - gained) < 0.01, $"{text}: {gained} for {kind.id}");
        }
    }

    /// <summary>The skills that a boss's bar explains.</summary>
    public static TheoryData<int, int, int> BossSkills =>
        [
            .. File.ReadLines(Checkout.Path("content/tables/CSVTable/stage_scene.csv"))
                .Skip(2)
                .Select(line => EditedTables.Shared.Manager.GetStageScene(int.Parse(line.Split(';')[0]))!)
                .SelectMany(stage =>
                    new[]
                    {
                        (stage.boss_id, Slot: stage.skill_slot1, Text: stage.boss_skill_detail1),
                        (stage.boss_id, Slot: stage.skill_slot2, Text: stage.boss_skill_detail2),
                        (stage.boss_id, Slot: stage.skill_slot3, Text: stage.boss_skill_detail3),
                    }
                )
                .Where(skill => skill.Slot != 0)
                .DistinctBy(skill => skill.Text),
        ];

    /// <summary>
    /// A number in the text passes if some recorded value equals it or exceeds it by less than
    /// 0.45: for "3", 3.4 will do, but 2.9 and 3.5 won't.
    /// </summary>
    [Theory, MemberData(nameof(BossSkills))]
    public void EachNumberInABosssSkillTextIsApplied(int boss, int slot, int text)
    {
        const int trial = 99002;
        // A copy of the boss with 100 attack and no critical hits, so that its damage can be read
        // as the percentages in the text.
        SetRow("monster", trial, "attack=100; critical=0", like: boss);
        var record = Enlist(0, Trio[0]);
        // Enough health to outlast the skill. Without defence and resistance, neither damage nor
        // debuffs are weakened.
        record.health = 10000;
        record.defencePower = record.resist = 0;
        Enter();
        var monster = Spawn(trial, ahead: 5);
        HoldStill();
        monster.SetEnemy(Leader);
        // The stage table counts skill slots from 1, StartSkill from 0.
        Assert.True(monster.MySkillSystem!.StartSkill(slot - 1, () => monster.EndSkill(false)));

        // Gathers health losses and buff values in one set, without noting which is which.
        HashSet<float> applied = [];
        var health = Health(Leader);
        RunUntil(
            () =>
            {
                // Records the loss of a single step, so blows that fall in the same step appear as
                // one sum.
                applied.Add(health - Health(Leader));
                health = Health(Leader);
                var held = new[] { monster, (APawn)Leader }
                    .SelectMany(pawn => pawn.MyActiveSkillBuff!.TickBuffDatas)
                    .Where(buff => buff.IsValid)
                    .ToArray();
                foreach (var buff in held)
                    applied.UnionWith([buff.IValue1, buff.IValue2, buff.TimeValue]);
                return held.Length == 0 && !monster.IsActiveSkill;
            },
            30
        );
        // Damage over time lasts a little longer, so that its last strike falls.
        foreach (Match number in Regex.Matches(Tables.GetGameStringTableText(text), @"\d+(\.\d+)?"))
            Assert.Contains(
                applied,
                value => value - float.Parse(number.Value, CultureInfo.InvariantCulture) is >= 0 and < 0.45f
            );
    }

    /// <summary>The words in a boss's guide, and what makes it take more damage then.</summary>
    static readonly (string Words, string Debuff)[] weakPoints =
    [
        ("While (she|he) (burns|does)", "DeBuff_Dot Burn 0 0 0 3"),
        ("A slow ", "DeBuff SpeedDown 1"),
        ("A quiet ", "DeBuff Silence"),
        ("Shocked, ", "DeBuff_Dot Shock 0 0 0 3 1000"),
        ("With less defence, ", "DeBuff DefDown 0"),
        ("Poisoned, ", "DeBuff_Dot Poison 0 0 0 3"),
        ("Bleeding, ", "DeBuff_Dot Bleed 0 0 0 3"),
    ];

    [Fact]
    public void EveryBossHasTheWeakPointThatItsGuideNames()
    {
        Begin();
        var bosses = File.ReadLines(Checkout.Path("content/tables/CSVTable/stage_enter.csv"))
            .Skip(2)
            .Select(line => Tables.GetStageEnterTable(int.Parse(line.Split(';')[0]))!)
            .Where(stage => stage.boss_guide_string != 0)
            .Select(stage => (stage.boss_mon_id, Guide: Tables.GetGameStringTableText(stage.boss_guide_string)))
            .Distinct()
            .ToArray();
        // Without a boss the loop below would pass without checking anything.
        Assert.NotEmpty(bosses);
        foreach (var (id, guide) in bosses)
        {
            // Set before the spawn, so that armor doesn't shrink the hits and resistance doesn't
            // turn the debuff away.
            SetRow("monster", id, "armor=0; resist=0");
            var boss = Spawn(id, ahead: 8);
            boss.MyVuzuAI!.StopAI();
            var before = Hit(Leader, boss, "Damage Damage 100");
            // Single throws unless exactly one entry fits the guide, so a new wording needs its
            // own entry and the patterns mustn't overlap.
            var (words, debuff) = weakPoints.Single(point => Regex.IsMatch(guide, point.Words));
            Give(boss, debuff);
            var after = Hit(Leader, boss, "Damage Damage 100");
            // A guide without this phrase gives an empty string, and int.Parse then fails the
            // test.
            var promise = Regex.Match(guide, @"takes (\d+)% more damage").Groups[1].Value;
            // There is no tolerance: a first hit of 100 and a promise of 30% call for exactly 130.
            Assert.True(after == before * (100 + int.Parse(promise)) / 100, $"{id}, {guide}: {before}, then {after}");
            // Clears the field, so that the next boss is alone when it is hit.
            Battle.OnAllKillMonster(true, true);
            Steps(1);
        }
    }
}
