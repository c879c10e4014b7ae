using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(combat)
public sealed class APassiveSkillBuff : Component
{
    public sealed class FPassiveData
    {
        public UTable_PassiveSkill? passiveTable;
        public bool bChainLeader;
    }

    public List<FPassiveData> passiveDatas { get; } = [];
    public float Percent_HealthMax => 0;
    public float Percent_Strength => 0;
    public float Percent_Defence => 0;
    public float Percent_Critical => 0;
    public float Percent_CriAddDamage => 0;
    public float Percent_Resist => 0;
    public float Percent_AddAgainstDefenceDmgUp => 0;
    public float Percent_AddAgainstAttackDmgUp => 0;
    public float Percent_AddAgainstSupportDmgUp => 0;
    public float Percent_AddAgainstDefenceDmgDown => 0;
    public float Percent_AddAgainstAttackDmgDown => 0;
    public float Percent_AddAgainstSupportDmgDown => 0;
    public float Rate_CoolTimeSpeed => 1;

    public void InitializeCSV(APawn inOwner) { }

    public void Shutdown() { }

    public bool IsAppliedAbility(EPassiveAbilityType inType) => false;

    public void OnEvent_ModifyHP(int inOldHP, out bool isReflashUnionStat) => isReflashUnionStat = false;

    public void SetActiveStageMasterBonus() { }

    public void SetActiveGuildDominionBonus(ESpawnActorType inSpawnType) { }
}
