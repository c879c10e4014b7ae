using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Gives heroes experience.</summary>
public static class Levels
{
    /// <summary>Experience beyond the top level is lost. True when the hero has just arrived there.</summary>
    public static bool Train(UGameTableManager tables, _UNIT_INFO hero, int exp)
    {
        var top = LevelRules.MaxHeroLevel(tables, hero._nGrade);
        var wasBelow = hero._nLevel < top;
        hero._nExp = (int)Math.Min((long)hero._nExp + exp, LevelRules.MaxHeroExp(tables, hero._nGrade) ?? int.MaxValue);
        hero._nLevel = LevelRules.OfHero(tables, hero._nExp, hero._nGrade).Level;
        return wasBelow && hero._nLevel == top;
    }
}
