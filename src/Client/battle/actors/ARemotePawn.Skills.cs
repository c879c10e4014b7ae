using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A hero's normal attack, the skill that it will cast next, and whom its buffs reach.</summary>
public partial class ARemotePawn
{
    // --- reserving ---

    public bool IsReserveSkill => MySkillSystemForRemote is { IsReserveSkill: true };
    public bool IsDragReserveSkill => MySkillSystemForRemote is { IsDragReserveSkill: true };

    /// <summary>It has a reserved skill that may be cast now.</summary>
    public bool IsEnableReserveSkill => MySkillSystemForRemote?.IsEnableReserveSkill() == true && !IsChainSkillRunning;

    public bool ReserveSkill(ESkillEnumType inType, bool isDragSkill) =>
        MySkillSystemForRemote?.ReserveSkill(inType, isDragSkill, IsTagRemote) == true;

    /// <summary>Aimed at this pawn, or without one at this place.</summary>
    public bool ReserveDragSkill(ESkillEnumType inType, APawn? inResultTarget, Vector3 inResultPosition)
    {
        if (MySkillSystemForRemote is not { } skills)
            return false;
        if (inResultTarget != null)
            skills.SkillTarget = inResultTarget;
        else
            skills.SkillTargetPosition = inResultPosition;
        skills.SetUpdateTargetSpawnCountKey();
        return ReserveSkill(inType, true);
    }

    public void BeginSkillDragging(ESkillEnumType inType) => MySkillSystemForRemote?.BeginSkillDragging(inType);

    public void UnReserveSkill(bool isForce) => MySkillSystemForRemote?.UnReserveSkill(isForce);

    public ESkillEnumType GetReserveSkillEnumType() =>
        MySkillSystemForRemote is { IsReserveSkill: true } skills ? skills.GetUsingSkillEnumType() : ESkillEnumType.None;

    /// <summary>The first skill that one of the player's five fighters has reserved.</summary>
    public static ESkillArrayType AlreadyLocalReserveSkillArrayType() => FirstReserved(Battle?.GetLocalRemotes() ?? []);

    public static ESkillArrayType AlreadyMatchReserveSkillArrayType() => FirstReserved(Battle?.GetMatchRemotes() ?? []);

    static ESkillArrayType FirstReserved(ARemotePawn?[] party)
    {
        foreach (var hero in party)
            if (hero is { IsTagRemote: false, IsReserveSkill: true })
                return UGameStatices.ConvertSkillArrayType(hero.TeamSlotType, hero.GetReserveSkillEnumType());
        return ESkillArrayType.Invalid;
    }

    // --- the normal attack ---

    public UTable_RemoteSkillLevel? NormalAttackTable { get; private set; }

    /// <summary>The row of the buff that has changed it: its first value is a row of the AI, its second a level.</summary>
    public UTable_InstantAbility? ChangedNormalAttack =>
        MyInstantBuff?.IsAppliedInstantBuff(EInstantBuff.ChgNormalAtk) == true
            ? MyInstantBuff.GetInstantBuff(EInstantBuff.ChgNormalAtk)?.Table
            : null;

    public void SettingNormalAttack(int inLevel)
    {
        if (Tables.GetRemoteSkillTable(Tables.GetRemoteStatTable(UnitTableID)?.normal_attack_id ?? 0) is { } skill)
            NormalAttackTable = Tables.GetRemoteSkillLevelTable(skill.GetRemoteSkillLevelTableID(Math.Max(1, inLevel)));
    }

    public void ChangeNormalAttackForInstantBuff(int NewAITableID, int NewLevel)
    {
        SettingNormalAttack(NewLevel);
        (MyVuzuAI as UVuzuAI_Remote)?.SettingNormalAttackAI(NewAITableID);
    }

    public override int GetNormalAttackAbility(EAbilityGroupType inGroup) => NormalAttackTable?.AbilityID(inGroup, 0) ?? 0;

    public override int GetNormalInstantAbilityID(int inArray) => NormalAttackTable?.InstantAbilityID(inArray, 0) ?? 0;

    public override void GetNormalAbilityConditionID(out int ref_ConditionID1, out int ref_ConditionID2) =>
        (ref_ConditionID1, ref_ConditionID2) = NormalAttackTable?.ConditionIDs(0) ?? (0, 0);

    // --- whom and what its buffs reach ---

    public List<ARemotePawn> GetInstantApplyRemotes(EInstantTarget inType)
    {
        var heroes = Fighters();
        switch (inType)
        {
            case EInstantTarget.Self:
                return [this];
            case EInstantTarget.Random1:
                return heroes.Count < 2 ? heroes : [heroes[Rng.Int(0, heroes.Count)]];
            case EInstantTarget.Random2:
                if (heroes.Count >= 3)
                    heroes.RemoveAt(Rng.Int(0, 2));
                return heroes;
            case EInstantTarget.Self_Random1:
                heroes.Remove(this);
                if (heroes.Count >= 2)
                    heroes.RemoveAt(Rng.Int(0, 100) < 51 ? 1 : 0);
                return heroes;
            case EInstantTarget.Ally:
                heroes.Remove(this);
                return heroes;
            default:
                return inType == EInstantTarget.All ? heroes : [];
        }
    }

    /// <summary>The skills whose cool-downs a buff changes.</summary>
    /// <param name="inApplyType">0 for both, 1 the main skill, 2 the sub skill, 3 one of them.</param>
    /// <param name="inIgnoreType">Even the skill that is casting this very buff.</param>
    public void ApplySkillSlotToBuff(
        int inApplyType,
        bool inIgnoreType,
        APawn? inInstigator,
        out List<ESkillEnumType> out_SlotTypes
    )
    {
        out_SlotTypes = inApplyType switch
        {
            0 => [ESkillEnumType.Main, ESkillEnumType.Sub],
            1 => [ESkillEnumType.Main],
            2 => [ESkillEnumType.Sub],
            3 => [Rng.Int(0, 100) > 49 ? ESkillEnumType.Sub : ESkillEnumType.Main],
            _ => [],
        };
        if (!inIgnoreType && inInstigator == this && MySkillSystemForRemote is { IsActiveSkill: true } skills)
            out_SlotTypes.Remove(skills.GetSkillEnumType(skills.ActiveSkillTableID));
    }
}
