using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(combat)
public class UActiveBuffBase
{
    public ESkillAbilityCategory category;
    public UTable_ActiveSkillAbility? skillAbilityTable;
    public EArraySkillAbility arrayAbilityType;
    public APawn? instigator;
    public int instigatorSkillTableID;
    public bool isForcedClear;
    public float IValue1 => 0;
    public float IValue2 => 0;
    public float IValue5 => 0;
    public float Duration => 0;

    public virtual void OnActiveCycle() { }

    public static void ToTargetApplyAbility(
        APawn? inInstigator,
        APawn? inTarget,
        int inActiveAbilityTableID,
        int inSkillTableID,
        bool isUsingInstigatorPosition,
        bool isNonReflection
    ) { }
}
