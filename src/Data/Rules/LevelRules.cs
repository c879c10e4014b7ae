using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>Levels from experience.</summary>
public static class LevelRules
{
    /// <summary>The highest level of a hero of this grade.</summary>
    public static int MaxHeroLevel(UGameTableManager tables, int grade) =>
        Math.Min(grade * Const_GradeMaxLevelValue, tables.GetDefineTableValue(DEFINE_VALUE.UNIT_LEVEL_MAX_COUNT));
}
