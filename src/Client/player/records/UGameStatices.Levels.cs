using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Levels from experience: the level, the experience within it, and the share of it that is done.</summary>
public static partial class UGameStatices
{
    /// <summary>Row of the constants that holds the highest account level.</summary>
    const int AccountLevelCap = 1;

    public static (int Level, int Exp, float Percent) CalculUnitLevel(int exp, int grade)
    {
        var tables = UGameTableManager.Instance;
        var cap = Math.Min(grade * Const_GradeMaxLevelValue, tables.GetDefineTableValue(DEFINE_VALUE.UNIT_LEVEL_MAX_COUNT));
        var rows = tables.GetUnitExpTableList().FindAll(row => row.grade == grade);
        if (rows.Find(row => row.level == cap) is { } last && exp >= last.exp_min) return (cap, 0, 0);
        var place = rows.FindIndex(row => row.exp_max >= exp);
        return place < 0 ? (rows.Count, 0, 0) : Within(exp, place + 1, rows[place].exp_min, rows[place].exp_max + 1);
    }

    public static (int Level, int Exp, float Percent) CalculUserLevel(int exp)
    {
        var tables = UGameTableManager.Instance;
        var cap = tables.GetDefineTableValue(AccountLevelCap);
        if (tables.GetAccountTable(cap) is { } last && exp >= last.exp_min) return (cap, 0, 0);
        var rows = tables.GetAccountTableList().GetAllDatas();
        var place = rows.FindIndex(row => row.exp_max >= exp);
        return place < 0 ? (rows.Count, 0, 0) : Within(exp, place + 1, rows[place].exp_min, rows[place].exp_max);
    }

    static (int Level, int Exp, float Percent) Within(int exp, int level, int from, int to) =>
        (level, exp - from, to > from ? (exp - from) / (float)(to - from) : 0);
}
