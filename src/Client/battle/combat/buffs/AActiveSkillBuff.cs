using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(combat)
public sealed class AActiveSkillBuff : Component
{
    public bool isBreakTime { get; set; }
    public bool isFullBreakTime { get; set; }
    public bool isNotifySkillImmune { get; set; }
    public List<UActiveBuffBase> tickBuffDatas { get; } = [];
    public float Percent_HealthMax => 0;
    public float Percent_Strength => 0;
    public float Fix_Strength => 0;
    public float Percent_Defence => 0;
    public float Fix_Defence => 0;
    public float Percent_Critical => 0;
    public float Percent_CriDmg => 0;
    public float Percent_Resist => 0;
    public float Rate_MainCoolSpeed => 1;
    public float Rate_SubCoolSpeed => 1;

    public void InitializeCSV(APawn inOwner) { }

    public void Shutdown() { }

    public bool IsAppliedOnceBuff(EOnceApplyType inType) => false;

    public UActiveBuffOnce? GetAppliedOnceBuff(EOnceApplyType inType) => null;

    public EOnceApplyType GetAppliedShieldType(bool isSkipUnclearable) => EOnceApplyType.None;

    public void SetCopyOnceBuffData(UActiveBuffOnce inBuff) { }

    public void OnApplyBuff_RemoteSecondary(UActiveBuffBase inLeaderBuffData, FSkillAbilityData inAbilityData) { }

    public void OnDeleteBuff_RemoteSecondary(UActiveBuffBase inBuffData) { }

    public void OnDeleteUniqueIDForBuff(int inUniqueID) { }

    public void SetNotifyLagBuff(UActiveBuffBase inBuffData) { }

    public float GetImmuneCoolTimeSpeed() => 1;

    public void UpdateAttackSpeedRate() { }

    public void UpdateMovingSpeedRate() { }

    public void UpdateSkillSpeedRate() { }
}
