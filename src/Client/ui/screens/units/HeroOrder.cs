using Kestrin.Data;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Units;

/// <summary>How the hero list is sorted: by the first key, within it by the second, and so on.</summary>
public static class HeroOrder
{
    delegate int Key(ScrollHero hero);

    readonly record struct Rule(EStrID Name, Key[] Keys);

    // Smaller values come first; a minus turns that round.
    static readonly Key TeamFirst = hero => hero.IsInTeam ? 0 : 1,
        TeamLast = hero => hero.IsInTeam ? 1 : 0,
        Grade = hero => -hero.Unit.unitGrade,
        Awakened = hero => -hero.Unit.ultimateGrade,
        Level = hero => -hero.Unit.unitLevel,
        LowLevel = hero => hero.Unit.unitLevel,
        Born = hero => -hero.Row!.grade,
        LowBorn = hero => hero.Row!.grade,
        HelpersFirst = hero => -hero.Row!.unit_exclusive,
        HelpersLast = hero => hero.Row!.unit_exclusive,
        Realm = hero => hero.Row!.unit_group,
        Kind = hero => -hero.Row!.unit_category_ID,
        Id = hero => -hero.Unit.unitTableID;

    static readonly Key[] last = [Realm, Kind, Id];

    static readonly int[] realms = [1, 2, 3, 4, 5, 7, 0],
        grades = [6, 5, 4, 3, 2, 1];

    static readonly Dictionary<ESortType, Rule> rules = new()
    {
        [ESortType.TeamUp] = new(EStrID.Sort, [TeamFirst, Grade, Level, HelpersLast, .. last]),
        [ESortType.TeamDown] = new(EStrID.Sort, [TeamLast, Grade, Level, HelpersLast, .. last]),
        [ESortType.GradeUp] = new(EStrID.Grade_OrderBy, [Born, Grade, Awakened, Level, HelpersLast, .. last]),
        [ESortType.GradeDown] = new(EStrID.Grade_OrderByDescending, [LowBorn, Grade, Awakened, Level, HelpersLast, .. last]),
        [ESortType.LevelUp] = new(EStrID.Level_OrderBy, [Level, Grade, Born, Awakened, HelpersLast, .. last]),
        [ESortType.LevelDown] = new(EStrID.Level_OrderByDescending, [LowLevel, Grade, Born, Awakened, HelpersLast, .. last]),
        [ESortType.Selvas] = OfRealm(EStrID.Selvas, 0),
        [ESortType.Myers] = OfRealm(EStrID.Myers, 1),
        [ESortType.Inua] = OfRealm(EStrID.Inua, 2),
        [ESortType.Jin] = OfRealm(EStrID.Jin, 3),
        [ESortType.Traga] = OfRealm(EStrID.Traga, 4),
        [ESortType.Stun] = Controlling(EStrID.Stun, EOnceApplyType.Stun),
        [ESortType.Aerial] = Controlling(EStrID.Arial, EOnceApplyType.Aerial),
        [ESortType.Down] = Controlling(EStrID.Down, EOnceApplyType.Down),
        [ESortType.Knockback] = Controlling(EStrID.Knockback, EOnceApplyType.Knockback),
        [ESortType.Position] = Controlling(EStrID.ChangePosition, EOnceApplyType.Pull),
        [ESortType.Support] = OfStyle(EStrID.BattleType_Support, 2, 1, 0),
        [ESortType.Attack] = OfStyle(EStrID.BattleType_Attack, 1, 0, 2),
        [ESortType.Defence] = OfStyle(EStrID.BattleType_Defence, 0, 2, 1),
        [ESortType.Evolution] = new(
            EStrID.Sort,
            [TeamLast, hero => hero.Row!.ExclusiveType == EXCLUSIVE_TYPE.ClassUp ? 0 : 1, .. last]
        ),
        [ESortType.RaidUseUnitDown] = new(EStrID.Sort, [hero => hero.IsRaidLock() ? 1 : 0, TeamFirst, Grade, Level, Realm, Kind]),
        [ESortType.Grade_1] = OfGrade(EStrID.Grade_1, 5),
        [ESortType.Grade_2] = OfGrade(EStrID.Grade_2, 4),
        [ESortType.Grade_3] = OfGrade(EStrID.Grade_3, 3),
        [ESortType.Grade_4] = OfGrade(EStrID.Grade_4, 2),
        [ESortType.Grade_5] = OfGrade(EStrID.Grade_5, 1),
        [ESortType.Grade_6] = OfGrade(EStrID.Grade_6, 0),
        [ESortType.GoAndStop] = new(
            EStrID.Grade_OrderBy,
            [hero => hero.IsActiveLockMark() ? 1 : 0, Born, Grade, Awakened, Level, .. last]
        ),
    };

    static Rule OfRealm(EStrID name, int first) =>
        new(name, [hero => Turn(realms, first, hero.Row!.unit_group), Grade, Kind, Id]);

    static Rule OfGrade(EStrID name, int first) =>
        new(name, [hero => Turn(grades, first, hero.Unit.unitGrade), Born, Awakened, Level, HelpersLast, .. last]);

    static Rule OfStyle(EStrID name, params int[] styles) =>
        new(name, [hero => Turn(styles, 0, hero.Row!.battle_type), Grade, Level, HelpersLast, .. last]);

    static Rule Controlling(EStrID name, EOnceApplyType kind) =>
        new(name, [hero => hero.Controls(kind) ? 0 : 1, Grade, Level, .. last]);

    /// <summary>Its place when the round begins with the given one; what is not in it comes last.</summary>
    static int Turn(int[] round, int first, int value) =>
        Array.IndexOf(round, value) is >= 0 and var at ? (at - first + round.Length) % round.Length : round.Length;

    /// <summary>The order for reinforcing: material units first, then heroes of the target's style.</summary>
    static Rule BuildUp(UTable_Unit target) =>
        new(
            EStrID.Sort,
            [
                TeamLast,
                hero => hero.Row!.ExclusiveType == EXCLUSIVE_TYPE.Reinfore ? 0 : 1,
                hero => hero.Row!.battle_type == target.battle_type ? 0 : 1,
                Born,
                .. last,
            ]
        );

    public static EStrID NameOf(ESortType type) =>
        rules.GetValueOrDefault(type) is { Keys: not null } rule ? rule.Name : EStrID.Sort;

    /// <summary>
    /// Equal heroes keep their order, those without a row come last. Without a rule nothing moves.
    /// </summary>
    /// <param name="forGrowth">Helpers come before others of the same kind.</param>
    /// <param name="target">Who is to be trained.</param>
    public static List<ScrollHero> Sort(List<ScrollHero> heroes, ESortType type, bool forGrowth, UTable_Unit? target = null)
    {
        var keys = type == ESortType.BuildUp && target != null ? BuildUp(target).Keys : rules.GetValueOrDefault(type).Keys;
        if (keys == null)
            return heroes;
        if (forGrowth)
            keys = ForGrowth(type, keys);
        return [.. heroes.OrderBy(hero => hero, Comparer<ScrollHero>.Create((a, b) => Compare(a, b, keys)))];
    }

    static Key[] ForGrowth(ESortType type, Key[] keys) =>
        type switch
        {
            ESortType.Support or ESortType.Attack or ESortType.Defence =>
            [
                .. keys.Select(key => key == HelpersLast ? HelpersFirst : key),
            ],
            ESortType.GradeUp or ESortType.GradeDown => [HelpersFirst, .. keys.Where(key => key != HelpersLast)],
            >= ESortType.Grade_1 and <= ESortType.Grade_6 =>
            [
                keys[0],
                HelpersFirst,
                .. keys.Skip(1).Where(key => key != HelpersLast),
            ],
            _ => keys,
        };

    static int Compare(ScrollHero a, ScrollHero b, Key[] keys)
    {
        if (a.Row == null || b.Row == null)
            return (a.Row == null).CompareTo(b.Row == null);
        foreach (var key in keys)
            if (key(a).CompareTo(key(b)) is not 0 and var order)
                return order;
        return 0;
    }
}
