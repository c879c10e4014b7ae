using Kestrin.Data;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EOverlapApplyType;

namespace Kestrin.Client.Battle;

/// <summary>A buff that stacks; each stack has its own clock.</summary>
public class UActiveBuffOverlap : UActiveBuffBase
{
    int overlapID = -1;

    /// <summary>Seconds since a kind that acts again and again last did.</summary>
    protected float flowCycleTime;

    public EOverlapApplyType OverlapType { get; private set; } = Max;
    public override bool IsOverlapBuff => true;

    /// <summary>The same on a leader's stack and on its partners' copies.</summary>
    public override int OverlapID => overlapID;

    protected float cycleTime => IValue5 / 1000;

    /// <summary>The second value in percent of the source that the first names.</summary>
    protected float Share => ShareOf(Nearest(IValue1), IValue2);

    public static UActiveBuffOverlap? Create(EOverlapApplyType kind) =>
        kind switch
        {
            Heal_Dot => new UActiveBuffOverlap_Heal(),
            List_TeamMaxHp_Heal_Dot => new UActiveBuffOverlap_ListHeal(),
            LagBuff => new UActiveBuffOverlap_LagBuff(),
            LagDebuff => new UActiveBuffOverlap_LagDebuff(),
            Burn or Poison or Bleed => new UActiveBuffOverlap_Damage(),
            Shock => new UActiveBuffOverlap_Shock(),
            _ => null,
        };

    public void SetOverlapID(int inID) => overlapID = inID;

    public override void Initialize(AActiveSkillBuff inOwner, FSkillAbilityData inAbilityData, APawn? inInstigator)
    {
        base.Initialize(inOwner, inAbilityData, inInstigator);
        OverlapType = inAbilityData.OverlapForActiveBuffType;
        if (OwnerPawn is { IsBuffHolder: true })
            overlapID = inOwner.GetNextOverlapID;
    }

    public override void OnEnter()
    {
        owner?.Count_OverlapType[(int)OverlapType] += 1;
        base.OnEnter();
    }

    public override void OnLeave()
    {
        Base_OnLeave();
        if (!IsForcedClear)
            Process_LinkedAbility();
        Dispose();
    }

    protected void Base_OnLeave() => base.OnLeave();

    public override void Dispose()
    {
        // Its linked ability may have killed the owner, whose counts are 0 then.
        if (owner?.Stacks(OverlapType) > 0)
            owner.Count_OverlapType[(int)OverlapType]--;
        base.Dispose();
    }

    /// <summary>Acts when a cycle is full. The time beyond it is dropped.</summary>
    protected void RunCycle()
    {
        if (cycleTime <= 0 || (flowCycleTime += DeltaTime) <= cycleTime)
            return;
        flowCycleTime = 0;
        ApplyCycle();
    }

    protected void Hurt(APawn pawn, float amount)
    {
        var result = EApplyAbilityResult.Damage;
        if (!pawn.IsGod && pawn.BlockingShield is { } shield && shield.IsIgnore_Ability(ESkillAbilityCategory.Damage, ref result))
        {
            if (shield is UActiveBuffOnce_ShieldInvincible && pawn.IsLocalPlayer)
                Player.gameplayBattleLog.total_shield_invincible += (int)amount;
            amount = APawn.ImmuneDamage;
            result = EApplyAbilityResult.Damage;
        }
        pawn.DamageForSubtractHealthPoint(
            instigator,
            amount,
            1,
            out _,
            false,
            0,
            ref result,
            false,
            EDamageFixedType.None,
            false
        );
    }

    /// <summary>A leader's stacks act for the whole party.</summary>
    protected void HealOwner(float amount)
    {
        if (OwnerPawn is { IsBuffHolder: true } pawn)
            pawn.HealForHealthPoint(instigator, amount, out _, false);
    }
}

/// <summary>Burns, poison and bleeding. The third value is added damage; for poison it is what each stack takes off the resist.</summary>
public sealed class UActiveBuffOverlap_Damage : UActiveBuffOverlap
{
    public override void OnEnter()
    {
        base.OnEnter();
        if (OverlapType == Poison)
            owner?.UpdateResistPercent();
    }

    public override void OnTick()
    {
        RunCycle();
        base.OnTick();
    }

    public override void OnLeave()
    {
        if (OverlapType == Poison)
            owner?.UpdateResistPercent();
        base.OnLeave();
    }

    public override void ApplyCycle()
    {
        base.ApplyCycle();
        if (OwnerPawn is { IsBuffHolder: true } pawn)
            Hurt(pawn, Math.Max(1, OverlapType == Poison ? Share : IValue3 + Share));
    }
}

/// <summary>Heals again and again, first after as many milliseconds as the fourth value says.</summary>
public sealed class UActiveBuffOverlap_Heal : UActiveBuffOverlap
{
    float delayTime;

    public override void Initialize(AActiveSkillBuff inOwner, FSkillAbilityData inAbilityData, APawn? inInstigator)
    {
        base.Initialize(inOwner, inAbilityData, inInstigator);
        flowCycleTime = cycleTime;
        delayTime = IValue4 / 1000;
    }

    public override void OnTick()
    {
        if (delayTime > 0)
            delayTime -= DeltaTime;
        else
            RunCycle();
        base.OnTick();
    }

    public override void ApplyCycle()
    {
        base.ApplyCycle();
        HealOwner(IValue3 + Share);
    }
}

/// <summary>Heals the listed percent of the party's maximum health again and again, first at once.</summary>
public sealed class UActiveBuffOverlap_ListHeal : UActiveBuffOverlap
{
    public override void Initialize(AActiveSkillBuff inOwner, FSkillAbilityData inAbilityData, APawn? inInstigator)
    {
        base.Initialize(inOwner, inAbilityData, inInstigator);
        flowCycleTime = cycleTime;
    }

    public override void OnTick()
    {
        RunCycle();
        base.OnTick();
    }

    public override void ApplyCycle()
    {
        base.ApplyCycle();
        HealOwner(GetListBuffToIValue(ListValue) * ownerFinalStat.Union_HealthPointMax / 100);
    }
}

/// <summary>
/// Waits for the end of the buff whose row and place are its second and third value. With a first value of 1 its linked ability then
/// runs, if the party's health in percent lies between the fourth and the fifth.
/// </summary>
public sealed class UActiveBuffOverlap_LagBuff : UActiveBuffOverlap
{
    ESkillAbilityCategory targetAbilityCategory;
    string stringTargetEffectType = "";

    bool isEnableCheckActiveBuff => targetAbilityCategory != ESkillAbilityCategory.None && stringTargetEffectType != "";

    public override void Initialize(AActiveSkillBuff inOwner, FSkillAbilityData inAbilityData, APawn? inInstigator)
    {
        base.Initialize(inOwner, inAbilityData, inInstigator);
        var row = IValue1 == 0 ? null : Tables.GetActiveSkillAbility((int)IValue2);
        if (FSkillAbilityData.GetUseSkillAbilityData(row, 0, (EArraySkillAbility)((int)IValue3 - 1)) is not { } awaited)
            return;
        targetAbilityCategory = awaited.category;
        stringTargetEffectType = awaited.stringEffectType;
        awaited.UnuseSkillAbilityData();
    }

    public void Check_ActiveBuff(UActiveBuffBase target)
    {
        if (!isEnableCheckActiveBuff || target.SkillAbilityTable?.id != (int)IValue2)
            return;
        if (target.category != targetAbilityCategory || target.stringEffectType != stringTargetEffectType)
            return;
        var health = Nearest((OwnerPawn?.MyActorStat?.Union_HealthRatio ?? 0) * 100);
        if (IValue1 == 1 && IValue4 <= health && health <= IValue5)
            Process_LinkedAbility();
        OnShutdown(false);
    }

    /// <summary>When it just runs out, nothing follows.</summary>
    public override void OnLeave()
    {
        Base_OnLeave();
        Dispose();
    }
}

/// <summary>A fuse: all that it does is its linked ability when it runs out.</summary>
public sealed class UActiveBuffOverlap_LagDebuff : UActiveBuffOverlap;

/// <summary>Hurts its owner and spoils the attack whenever it attacks, with a pause of the fifth value's milliseconds.</summary>
public sealed class UActiveBuffOverlap_Shock : UActiveBuffOverlap
{
    float remainingActiveShock = -1;

    public bool IsRemainingActiveShock => remainingActiveShock > 0;

    public override void OnTick()
    {
        if (IsRemainingActiveShock)
            remainingActiveShock -= DeltaTime;
        base.OnTick();
    }

    public override void OnActiveCycle()
    {
        if (IsRemainingActiveShock || OwnerPawn is not { } pawn)
            return;
        remainingActiveShock = cycleTime;
        ApplyCycle();

        pawn.EndSkill(true);
        // A monster rests as after any other action; a second shock in the same frame finds nothing left to end.
        if (pawn is AMonsterPawn monster)
            monster.Patterns?.EndAction();
        else
            (pawn as AAIPawn)?.MyVuzuAI?.NextAIState = EVuzuAIState.VuzuAI_AttackWait;
        UGameplayInfo.instance?.spraySkillDecalMng?.DestroyDecal(pawn);

        var damage = IValue3 + Share;
        // Each hero of a party is shocked by its own copy.
        if (damage > 0 && pawn is ARemotePawn { LeaderPawnForRemote: { } leader })
            damage /= Math.Max(1, leader.GameplayingRemoteCount);
        Hurt(pawn, damage);
    }
}
