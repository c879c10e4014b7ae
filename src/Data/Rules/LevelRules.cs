using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>Levels from experience: the level, the experience gathered in it, and which share of the level that is.</summary>
public static class LevelRules
{
    /// <summary>The highest level of a hero of this grade.</summary>
    public static int MaxHeroLevel(UGameTableManager tables, int grade) =>
        Math.Min(grade * Const_GradeMaxLevelValue, tables.GetDefineTableValue(DEFINE_VALUE.UNIT_LEVEL_MAX_COUNT));

    public static int MaxAccountLevel(UGameTableManager tables) =>
        tables.GetDefineTableValue(DEFINE_VALUE.ACCOUNT_LEVEL_MAX_COUNT);

    /// <summary>The experience at which a hero's highest level begins; what goes beyond it is lost.</summary>
    public static int? MaxHeroExp(UGameTableManager tables, int grade) => HeroExpAt(tables, grade, MaxHeroLevel(tables, grade));

    /// <summary>The experience at which a hero's level begins.</summary>
    public static int? HeroExpAt(UGameTableManager tables, int grade, int level) =>
        tables.GetUnitExpTableList().Find(row => row.grade == grade && row.level == level)?.exp_min;

    public static int? MaxAccountExp(UGameTableManager tables) => tables.GetAccountTable(MaxAccountLevel(tables))?.exp_min;

    public static (int Level, int Exp, float Percent) OfHero(UGameTableManager tables, int exp, int grade)
    {
        var levels = tables.GetUnitExpTableList().Where(row => row.grade == grade).Select(row => (row.exp_min, row.exp_max));
        return LevelOf(exp, MaxHeroLevel(tables, grade), MaxHeroExp(tables, grade), levels, whole: 1);
    }

    public static (int Level, int Exp, float Percent) OfAccount(UGameTableManager tables, int exp)
    {
        var levels = tables.GetAccountTableList().Rows.Select(row => (row.exp_min, row.exp_max));
        return LevelOf(exp, MaxAccountLevel(tables), MaxAccountExp(tables), levels);
    }

    public static (int Level, int Exp, float Percent) OfGuild(UGameTableManager tables, int exp)
    {
        var highest = tables.GetGuildTableValue(GUILD_VALUE.LEVEL_MAX_COUNT);
        var levels = tables.GetGuildLevelTableList().Select(row => (row.guild_exp_min, row.guild_exp_max));
        return LevelOf(exp, highest, tables.GetGuildLevelTable(highest)?.guild_exp_min, levels);
    }

    /// <summary>All 0 for experience that no level has.</summary>
    /// <param name="top">Where the highest level begins; nothing is gathered in it.</param>
    /// <param name="levels">The first and the last experience of each level.</param>
    /// <param name="whole">How far behind its last experience a level is whole.</param>
    static (int Level, int Exp, float Percent) LevelOf(
        int exp,
        int highest,
        int? top,
        IEnumerable<(int From, int To)> levels,
        int whole = 0
    )
    {
        if (exp >= top)
            return (highest, 0, 0);
        var level = 0;
        foreach (var (from, to) in levels)
        {
            level++;
            if (exp <= to)
                return (level, exp - from, to + whole > from ? (exp - from) / (float)(to + whole - from) : 0);
        }
        return default;
    }
}
