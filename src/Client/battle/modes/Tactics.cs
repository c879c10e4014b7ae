/*
 * Keeps a unit's conditions for using skills in two sets and picks one by skill type.
 */
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(modes)
/// <summary>When a tactic lets a skill be used.</summary>
public sealed class SkillUseConditionData
{
    /// <summary>
    /// Only the array reference is fixed; its four elements start at zero and stay writable.
    /// </summary>
    public readonly SkillUseConditionType[] conditionType = new SkillUseConditionType[4];
    public readonly int[] conditionValue = new int[4];
}

public sealed class Unit_SkillUseControlData
{
    public readonly SkillUseConditionData skillCondition_Main = new(),
        skillCondition_Sub = new();

    /// <summary>
    /// Main and ChainSkill share one object, so changing it affects both; types other than these
    /// and Sub give null.
    /// </summary>
    public SkillUseConditionData? GetSkillConditionData(ESkillEnumType inType) =>
        inType switch
        {
            ESkillEnumType.Main or ESkillEnumType.ChainSkill => skillCondition_Main,
            ESkillEnumType.Sub => skillCondition_Sub,
            _ => null,
        };
}
