using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Levels follow from experience, by the same rows that the client reads.</summary>
public static class Levels
{
    public static int OfAccount(UGameTableManager tables, int exp)
    {
        var level = 1;
        foreach (var row in tables.GetAccountTableList().Rows)
            if (exp >= row.exp_min)
                level = Math.Max(level, row.level);
        return level;
    }

    /// <summary>Experience beyond the top level is lost. True when the hero has just arrived there.</summary>
    public static bool Train(UGameTableManager tables, _UNIT_INFO hero, int exp)
    {
        var top = LevelRules.MaxHeroLevel(tables, hero._nGrade);
        var wasBelow = hero._nLevel < top;
        var rows = tables.GetUnitExpTableList().FindAll(row => row.grade == hero._nGrade && row.level <= top);
        hero._nExp = (int)Math.Min((long)hero._nExp + exp, rows[^1].exp_min);
        hero._nLevel = rows.FindLast(row => hero._nExp >= row.exp_min)!.level;
        return wasBelow && hero._nLevel == top;
    }
}
