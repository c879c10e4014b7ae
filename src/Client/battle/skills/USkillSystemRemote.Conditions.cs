/*
 * Answers whether a skill may be cast and whether automatic use wants it. IsEnableReserveSkill
 * holds the basic rules, and both forms of IsAutoEnableReserveSkill ask it first. One then weighs
 * the party's health or the hero's shield; the other goes through a tactic's conditions with
 * Holds. The answers rest on the slots, the owner and the flow state that the rest of the class
 * keeps.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>When a skill may be used, and when automatic play or a tactic wants to.</summary>
public sealed partial class USkillSystemRemote
{
    /// <summary>Whether its reserved skill may be cast now.</summary>
    public bool IsEnableReserveSkill() => IsReserveSkill && IsEnableReserveSkill(GetUsingSkillEnumType());

    public bool IsEnableReserveSkill(ESkillEnumType inType)
    {
        if (ownerPawn is not { IsDeath: false } owner || IsActiveSkill || UCutSceneManager.isActive)
            return false;
        if (GetRemoteSkill(inType) is not { IsValid: true, IsCurrentLockSkillIcon: false, IsSpent: false })
            return false;
        // Without a battle the answer is no, while missing player data alone does not forbid the
        // skill.
        if (
            UInGamePlayerData.instance is { IsGameplayOver: true }
            || UGameplayInfo.instance is not { isTagChainSkill: false } battle
        )
            return false;
        // The chain skill depends on a living leader with a full gauge, so a silence on this hero
        // does not stop it. The others need a hero under control and not silenced.
        return inType == ESkillEnumType.ChainSkill
            ? Leader is { ChainGaugeRatio: >= 1, IsDeath: false } && !battle.IsTutorialChainSkill
            : !owner.IsAIUncontrolState && !owner.HasOnceBuff(EOnceApplyType.Silence);
    }

    /// <summary>Automatic play heals only a party that needs it, and puts no shield over another.</summary>
    public bool IsAutoEnableReserveSkill(ESkillEnumType inType)
    {
        if (
            !IsEnableReserveSkill(inType)
            || GetRemoteSkill(inType) is not { IsUseAutoSkillToEnableSkill: true, table: { } row } skill
        )
            return false;
        // A heal waits until the health, rounded down, is no higher than the row's value: with 50,
        // it comes at 50.9 percent but not at 51. Another skill is held back only if it brings a
        // shield while the hero wears one.
        return skill.isHealSKill
            ? (int)row.ai_type_value >= Math.Floor(HealthPercent)
            : !skill.IsContainBuffShield || !WearsShield(ownerPawn?.MyActiveSkillBuff);
    }

    /// <summary>All conditions of the tactic must hold.</summary>
    public bool IsAutoEnableReserveSkill(ESkillEnumType inType, Unit_SkillUseControlData? inControlData)
    {
        // No data for this skill means no, but an empty list of conditions means yes.
        if (!IsEnableReserveSkill(inType) || inControlData?.GetSkillConditionData(inType) is not { } conditions)
            return false;
        // Types and values are paired by index, so each type needs its value. The index into
        // skillDatas is in range, because GetRemoteSkill has already found a skill for this type.
        for (var i = 0; i < conditions.conditionType.Length; i++)
            if (!Holds(conditions.conditionType[i], conditions.conditionValue[i], skillDatas[(int)inType]))
                return false;
        return true;
    }

    /// <summary>Of the party. Multiplied first, so that whole percents come out exact.</summary>
    double HealthPercent =>
        ownerPawn?.MyActorStat is { Union_HealthPointMax: > 0 } stat
            ? stat.Union_HealthPoint * 100.0 / stat.Union_HealthPointMax
            : 0;

    /// <summary>
    /// Missing buffs compare as null, which gives false, so they count as no shield, as does a
    /// negative type.
    /// </summary>
    static bool WearsShield(AActiveSkillBuff? buffs) => buffs?.GetAppliedShieldType(false) >= 0;

    bool Holds(SkillUseConditionType condition, double value, FSkillDateRemote skill)
    {
        var own = ownerPawn?.MyActiveSkillBuff;
        var enemy = Leader?.GetEnemy()?.MyActiveSkillBuff;
        // A count compared with a missing enemy or missing buffs gives false, even for a value of
        // 0. Both health limits include the value itself. A type not listed here holds, so it does
        // not block the others.
        return condition switch
        {
            SkillUseConditionType.MaxHP_Over => HealthPercent >= value,
            SkillUseConditionType.MaxHP_Less => HealthPercent <= value,
            SkillUseConditionType.CoolTime_Count => SpentSkillsOfOthers() >= value,
            SkillUseConditionType.Shield_Enable => own != null && !WearsShield(own),
            SkillUseConditionType.OurDebuff_Count => own?.GetAppliedDebuffCount() >= value,
            SkillUseConditionType.EnemyDebuff_Count => enemy?.GetAppliedDebuffCount() >= value,
            SkillUseConditionType.SkillStack_Count => skill.HasStacks && skill.currentCooltimeStack >= value,
            SkillUseConditionType.EnemyShield_Enable => WearsShield(enemy),
            SkillUseConditionType.EnemyDebuff_Uncontrol => enemy?.GetAppliedUncontrolType() >= 0,
            SkillUseConditionType.EnemyDebuff_Bleeding => enemy?.Stacks(EOverlapApplyType.Bleed) > 0,
            SkillUseConditionType.EnemyDebuff_Burn => enemy?.Stacks(EOverlapApplyType.Burn) > 0,
            SkillUseConditionType.EnemyDebuff_Freeze => enemy != null && IsFrozen(enemy),
            _ => true,
        };
    }

    /// <summary>A stop of time counts only when it is the icy kind.</summary>
    static bool IsFrozen(AActiveSkillBuff buffs) =>
        buffs.IsAppliedOnceBuff(EOnceApplyType.TimeStop)
            ? buffs.GetAppliedOnceBuff(EOnceApplyType.TimeStop)?.IValue1 == 1
            : buffs.IsAppliedOnceBuff(EOnceApplyType.SpeedDown);

    /// <summary>
    /// Counts skills, not heroes: another hero with main and sub both spent adds 2.
    /// </summary>
    int SpentSkillsOfOthers()
    {
        if (ownerPawn == null || UGameplayInfo.instance is not { } battle)
            return 0;
        var count = 0;
        foreach (var hero in battle.GetRemotes(ownerPawn))
            if (hero != ownerPawn && hero is { IsTagRemote: false, MySkillSystemForRemote: { } skills })
                count += (skills.MainSkill.IsSpent ? 1 : 0) + (skills.SubSkill.IsSpent ? 1 : 0);
        return count;
    }
}
