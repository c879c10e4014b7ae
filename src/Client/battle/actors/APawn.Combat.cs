using System.Numerics;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(combat)
/// <summary>How a pawn is hit, loses and gains health, and falls.</summary>
public partial class APawn
{
    public virtual void OnTakeHitted(FHitData inHitData) { }

    public bool ApplyAbility(
        APawn? inFromPawn,
        float inValueRate,
        FSkillAbilityData? inAbilityData,
        Vector3 inHitPosition,
        int inArrayIndex
    ) => false;

    public void ApplyAbilityDamage(
        APawn inFromPawn,
        float inValueRate,
        FSkillAbilityData inAbilityData,
        Vector3 inHitPosition,
        int inArrayIndex
    ) { }

    public void ApplyAbilityBuffSystem(
        APawn inFromPawn,
        float inValueRate,
        FSkillAbilityData inAbilityData,
        Vector3 inHitPosition,
        int inArrayIndex,
        bool isIgnoreReflect
    ) { }

    public virtual void ApplyReflectDebuff(
        APawn inFromPawn,
        float inValueRate,
        FSkillAbilityData inAbilityData,
        EApplyAbilityResult inResultType
    ) { }

    public virtual void ApplyAreaExplosionToActiveBuff(
        APawn? inFromPawn,
        float inValueRate,
        FSkillAbilityData inAbilityData,
        int inUniqueID,
        Vector3 inHitPosition
    ) { }

    public virtual void ApplyInstantBuff(APawn? inFromPawn, int inInstantAbilityID) { }

    public virtual float GetAbilityFinalRate(float inFinalRate, APawn inDefencePawn) => inFinalRate;

    public virtual void DamageForSubtractHealthPoint(
        APawn? inFromPawn,
        float inSubtract,
        float inValueRate,
        out int out_Damage,
        bool isCritical,
        int inHitSoundFXID,
        ref EApplyAbilityResult ref_ResultType,
        bool inReflectDamage,
        EDamageFixedType inFixedDamage,
        bool inFromSkillDamage
    ) => out_Damage = 0;

    public virtual void PostTakeHittedInFrom(FHitResult inHitResult, APawn inTarget, float inValueRate) { }

    public void SubtractHealthPoint(int inSubtract, bool isIgnoreGameOver = false, bool isIgnorePassiveBuff = false) =>
        SetHealthPoint((MyActorStat?.Union_HealthPoint ?? 0) - inSubtract, isIgnoreGameOver, isIgnorePassiveBuff);

    public void SetHealthPoint(int inHealth, bool isIgnoreGameOver = false, bool isIgnorePassiveBuff = false)
    {
        if (MyActorStat is not { Union_HealthPoint: > 0 } stat)
            return;
        stat.Union_HealthPoint = inHealth;
        if (inHealth < 1)
            OnDie();
    }

    public void SetHealthPointMax(int inMax) { }

    public virtual void HealForHealthPoint(APawn? inFromPawn, float inHeal, out int out_Heal, bool isVampire) => out_Heal = 0;

    public virtual void ForceHealForHealthPoint(APawn? inFromPawn, float inHeal, out int out_Heal) => out_Heal = 0;

    public virtual void OnPassive_ModifyHP(int inOldHP) { }

    public virtual void OnDie() { }

    public virtual void OnRevivie() { }
}
