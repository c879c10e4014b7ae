using System.Numerics;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public abstract class USkillSystemBase
{
    public delegate void DelegateSkillVar();

    public APawn? SkillTarget { get; set; }
    public Vector3 SkillTargetPosition { get; set; }
    public Vector3 SkillTargetDirection { get; set; }
    public bool IsFinishedActiveSkill => false;
    public virtual int ActiveSkillTableID => 0;
    public virtual bool IsActiveSkill => false;

    public void SetUpdateTargetSpawnCountKey() { }

    public bool IsSameTarget() => false;

    public virtual void Dispose() { }

    public virtual bool InitializeCSV(AActor inOwner) => false;

    public virtual void UpdateSystem() { }

    public virtual bool StartSkill(DelegateSkillVar? inFinished) => false;

    public virtual bool StartSkill(int inSlotIndex, DelegateSkillVar? inFinished) => false;

    public virtual void EndSkill(bool isCancel) { }

    public virtual int GetProperties_ActiveAbilityTableID(int inSkillTableID, EAbilityGroupType inGroup) => 0;

    public virtual void GetProperties_AbilityConditionID(int inSkillTableID, out int conditionID1, out int conditionID2) =>
        conditionID1 = conditionID2 = 0;

    public virtual int GetProperties_InstantAbilityID(int inSkillTableID, int inArray) => 0;

    public virtual void ReserveAnimForInstantBuff(string inAnimName) { }

    public virtual void OnNotify_TargetCheckImmedEndAnim(string inAnimName) { }
}
