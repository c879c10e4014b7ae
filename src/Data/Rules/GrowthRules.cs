using static Kestrin.Data.UGameDefine;

namespace Kestrin.Data;

/// <summary>What it takes to grow a hero, and what comes of it.</summary>
public static class GrowthRules
{
    const float SameStyleFactor = 1.5f;

    public static bool IsReinforceMaterial(UTable_Unit material) =>
        material.ExclusiveType is EXCLUSIVE_TYPE.None or EXCLUSIVE_TYPE.Reinfore;

    /// <summary>Material units for a class-up serve only heroes of their own battle style.</summary>
    public static bool IsClassUpMaterial(UTable_Unit material, int targetStyle) =>
        material.ExclusiveType == EXCLUSIVE_TYPE.None
        || material.ExclusiveType == EXCLUSIVE_TYPE.ClassUp && material.battle_type == targetStyle;

    public static bool IsSkillMaterial(UTable_Unit material, UTable_Unit target) =>
        material.ExclusiveType == EXCLUSIVE_TYPE.Skill_Level_Up || material.unit_category_ID == target.unit_category_ID;

    /// <summary>What a class-up from this grade takes; nothing at the last grade, whose row has no materials.</summary>
    public static UTable_UnitClassUp? ClassUpStep(UGameTableManager tables, int grade) =>
        tables.GetUnitClassUpTable(grade) is { count: > 0 } row ? row : null;

    /// <summary>What training a skill from this level takes. It depends on the grade that the kind of hero is born with.</summary>
    public static UTable_UnitSKillLvUp? SkillStep(UGameTableManager tables, UTable_Unit kind, int level) =>
        tables.GetUnitSkillLvUpTableList().Find(row => row.grade == kind.grade && row.skillLv == level);

    /// <summary>Gold before discounts; it depends on the target's grade and level, not on the materials' own.</summary>
    public static int ReinforcePrice(UGameTableManager tables, int grade, int level, int materialCount)
    {
        if (tables.GetConsumeExpCostTable(level) is not { } row)
            return 0;
        int[] byGrade = [row.grade_1, row.grade_2, row.grade_3, row.grade_4, row.grade_5, row.grade_6];
        return byGrade.ElementAtOrDefault(grade - 1) * materialCount;
    }

    /// <summary>The experience that one material gives to a target of this battle style.</summary>
    /// <param name="rarity">The material's exp_grade in the table of base values.</param>
    public static int MaterialExp(UGameTableManager tables, int unitId, int rarity, int grade, int exp, int targetStyle)
    {
        var worth =
            (tables.GetConsumeExpBonusTable(rarity)?.value_bonus ?? 0)
            + (int)(exp * Const_UnitExpPercent)
            + (tables.GetConsumeExpBonusTable(grade)?.grade_bonus ?? 0);
        var isSameStyle = tables.GetUnitTable(unitId)?.battle_type == targetStyle;
        return isSameStyle ? (int)MathF.Round(worth * SameStyleFactor) : worth;
    }
}

/// <summary>How well a reinforce went.</summary>
public enum ESuccess_Type
{
    Noraml = 2,
    Good,
    Great,
}
