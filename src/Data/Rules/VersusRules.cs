/*
 * Decides which heroes a versus league lists, lets into a team and lets start. Of turns the
 * league's limit row into a list of rules, which callers pass to the checks. IsListed and MayJoin
 * look at a single hero; MayStart repeats MayJoin for the whole team and adds the rules that only
 * a team can meet.
 */
using static Kestrin.Data.UTable_PVPTeamLimit;

namespace Kestrin.Data;

/// <summary>What the rules of a league look at in a hero.</summary>
public sealed record LeagueHero(UTable_Unit Row, int Awakening);

/// <summary>Who may fight in a versus league.</summary>
public static class VersusRules
{
    /// <summary>Rules that each hero keeps to by itself. The first that a league has decides who is listed.</summary>
    static readonly LimitType[] attributes =
    [
        LimitType.UnitGroup,
        LimitType.BattbleType,
        LimitType.BornGrade,
        LimitType.Ultimate,
    ];

    /// <summary>
    /// An empty list, from no league, an unused limit or a missing row, lets every hero and team
    /// pass.
    /// </summary>
    public static List<SpecialTeamLimitData> Of(UGameTableManager tables, UTable_SpecialPVP? league) =>
        league == null || league.IsNotUseTeamLimit()
            ? []
            : tables.GetPVPTeamLimitTable(league.team_limit_id)?.GetLimitData() ?? [];

    /// <summary>
    /// Asks only the first rule in the order of attributes: beside a UnitGroup rule, a BornGrade
    /// rule is left to MayJoin. Without such rules every hero is listed.
    /// </summary>
    public static bool IsListed(List<SpecialTeamLimitData> rules, LeagueHero hero) =>
        attributes.SelectMany(type => rules.Where(rule => rule.limitType == type)).Take(1).All(rule => Keeps(rule, hero));

    public static bool MayJoin(List<SpecialTeamLimitData> rules, LeagueHero hero, bool asLeader) =>
        rules.TrueForAll(rule => Keeps(rule, hero)) && (!asLeader || MayLead(rules, hero));

    /// <param name="team">By place, the leader first; nothing for an empty one.</param>
    public static bool MayStart(List<SpecialTeamLimitData> rules, IReadOnlyList<LeagueHero?> team)
    {
        // Without rules, even a team whose leader's place is empty may start.
        if (rules.Count == 0 || team.Count == 0)
            return true;
        var heroes = team.OfType<LeagueHero>().ToList();
        return team[0] is { } leader
            && MayLead(rules, leader)
            && heroes.TrueForAll(hero => MayJoin(rules, hero, asLeader: false))
            && rules.TrueForAll(rule => KeepsTogether(rule, heroes));
    }

    /// <summary>
    /// Rules about the leader or the whole team pass here, so callers can run through all rules.
    /// </summary>
    static bool Keeps(SpecialTeamLimitData rule, LeagueHero hero) =>
        rule.limitType switch
        {
            LimitType.UnitGroup => hero.Row.unit_group == rule.limitValue,
            LimitType.BattbleType => hero.Row.battle_type == rule.limitValue,
            LimitType.BornGrade => hero.Row.grade == rule.limitValue,
            LimitType.Ultimate => hero.Awakening == rule.limitValue,
            _ => true,
        };

    /// <summary>Several rules about the leader name several heroes to choose from.</summary>
    static bool MayLead(List<SpecialTeamLimitData> rules, LeagueHero hero) =>
        !rules.Exists(rule => rule.limitType == LimitType.SpecificLeaderUnit)
        || rules.Exists(rule => rule.limitValue == hero.Row.unit_category_ID);

    /// <summary>
    /// The pairs must equal limitValue exactly: with 1, a team without a pair fails too.
    /// </summary>
    static bool KeepsTogether(SpecialTeamLimitData rule, List<LeagueHero> heroes) =>
        rule.limitType switch
        {
            LimitType.SpecificUnit => heroes.Exists(hero => hero.Row.unit_category_ID == rule.limitValue),
            LimitType.AllowDuplicateUnit => !HasCopies(heroes) && PairsOfVersions(heroes) == rule.limitValue,
            _ => true,
        };

    /// <summary>
    /// Copies share both ids; versions share only unit_category_ID.
    /// </summary>
    static bool HasCopies(List<LeagueHero> heroes) =>
        heroes.DistinctBy(hero => (hero.Row.unit_category_ID, hero.Row.max_level_category_id)).Count() < heroes.Count;

    /// <summary>
    /// Two heroes of one category make 1 pair, three make 3, a single one 0.
    /// </summary>
    static int PairsOfVersions(List<LeagueHero> heroes) =>
        heroes.CountBy(hero => hero.Row.unit_category_ID).Sum(character => character.Value * (character.Value - 1) / 2);
}
