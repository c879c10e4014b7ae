using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public sealed class USkillSystemRemote : USkillSystemBase
{
    public FSkillDateRemote MainSkill { get; } = new();
    public FSkillDateRemote SubSkill { get; } = new();
    public FSkillDateRemote ChainSkill { get; } = new();
    public FSkillDateRemote? currentActiveSkill { get; private set; }
    public EFlowSkillType flowSkillType { get; private set; }
    public bool isPlayChainSkill { get; private set; }
    public bool IsReserveSkill => false;
    public bool IsDragReserveSkill => false;

    public FSkillDateRemote? GetRemoteSkill(ESkillEnumType inType) =>
        inType switch
        {
            ESkillEnumType.Main => MainSkill,
            ESkillEnumType.Sub => SubSkill,
            ESkillEnumType.ChainSkill => ChainSkill,
            _ => null,
        };

    public FSkillDateRemote? GetSkillDataToEnum(ESkillEnumType inType) => GetRemoteSkill(inType);

    public ESkillEnumType GetUsingSkillEnumType() => ESkillEnumType.None;

    public bool IsEnableReserveSkill() => false;

    public bool IsEnableReserveSkill(ESkillEnumType inType) => false;

    public void SubtractCooltime(ESkillEnumType inType, float inSeconds) { }

    public void AddCooltime(ESkillEnumType inType, float inSeconds) { }

    public void InitAllSkillCoolTime() { }

    public void LockSkillIcon(EPriorityLockSkillIconType inLockType, ESkillEnumType inSlotType) { }

    public void UnlockSkillIcon(EPriorityLockSkillIconType inLockType, ESkillEnumType inSlotType) { }
}
