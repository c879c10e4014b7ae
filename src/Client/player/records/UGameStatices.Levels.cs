using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Levels from experience: the level, the experience gathered in it, and which share of the level that is.</summary>
public static partial class UGameStatices
{
    public static (int Level, int Exp, float Percent) CalculUnitLevel(int exp, int grade)
    {
        var highest = Math.Min(grade * Const_GradeMaxLevelValue, Tables.GetDefineTableValue(DEFINE_VALUE.UNIT_LEVEL_MAX_COUNT));
        var rows = Tables.GetUnitExpTableList().FindAll(row => row.grade == grade);
        return LevelOf(
            exp,
            highest,
            rows.Find(row => row.level == highest)?.exp_min,
            rows.Select(row => (row.exp_min, row.exp_max)),
            whole: 1
        );
    }

    public static (int Level, int Exp, float Percent) CalculUserLevel(int exp)
    {
        var highest = Tables.GetDefineTableValue(HighestUserLevel);
        return LevelOf(
            exp,
            highest,
            Tables.GetAccountTable(highest)?.exp_min,
            Tables.GetAccountTableList().Rows.Select(row => (row.exp_min, row.exp_max))
        );
    }

    public static (int Level, int Exp, float Percent) CalculGuildLevel(int exp)
    {
        var highest = Tables.GetGuildTableValue(HighestGuildLevel);
        return LevelOf(
            exp,
            highest,
            Tables.GetGuildLevelTable(highest)?.guild_exp_min,
            Tables.GetGuildLevelTableList().Select(row => (row.guild_exp_min, row.guild_exp_max))
        );
    }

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
        return (level, 0, 0);
    }
}
