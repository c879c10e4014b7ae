/*
 * Implements the buffs that a pawn holds one of per kind, among them stat changes, cool-down
 * speed, bans, voiding, hit damage and silence. Create picks the class from the kind. OnLeave
 * starts the linked ability unless the end was forced, then calls Dispose, which takes the buff
 * off its owner's list. Status marks are set in OnReflashBuffVisual and taken back on Dispose, so
 * they also go when a buff is disposed without leaving. Overrides of OnLeave and Dispose do their
 * own work first and call the base last.
 */
using Kestrin.Data;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EOnceApplyType;

namespace Kestrin.Client.Battle;

/// <summary>
/// A buff of which a pawn holds one of each kind. Blindness, a weak point and binding need no more than this: others ask for them.
/// </summary>
public class UActiveBuffOnce : UActiveBuffBase
{
    public EOnceApplyType OnceApplyType => applyType;
    public override bool IsOnceBuff => true;

    /// <summary>Nothing for kinds that no pawn can hold.</summary>
    public static UActiveBuffOnce? Create(EOnceApplyType kind, bool isForMonster) =>
        kind switch
        {
            >= AtkUp and <= ResUp or >= AtkDown and <= ResDown or SpeedUp or SpeedDown => new UActiveBuffOnce_Stat(),
            CoolAcc or CoolDeacc => new UActiveBuffOnce_CoolAcc(),
            Shield_HP => new UActiveBuffOnce_ShieldHP(),
            Shield_Invincible => new UActiveBuffOnce_ShieldInvincible(),
            Shield_DmgReflection => new UActiveBuffOnce_ShieldDmgReflection(),
            Shield_EffReflection => new UActiveBuffOnce_ShieldEffReflection(),
            Shield_Resurrection => new UActiveBuffOnce_ShieldResurrection(),
            Shield_Avenge => new UActiveBuffOnce_ShieldAvenge(),
            Shield_DeBuff => new UActiveBuffOnce_ShieldDebuff(),
            Hit_Damage => new UActiveBuffOnce_HitDamage(),
            Silence => new UActiveBuffOnce_Silence(),
            Blind or WeakPoint or Binding => new UActiveBuffOnce(),
            BanBuff => new UActiveBuffOnce_BanBuff(),
            BanHeal => new UActiveBuffOnce_BanHeal(),
            Invalid => new UActiveBuffOnce_Invalid(),
            >= Stun and <= TimeStop => isForMonster ? new UActiveBuffOnce_MonsterUnControl() : new UActiveBuffOnce_UnControl(),
            _ => null,
        };

    public override void OnLeave()
    {
        base.OnLeave();
        if (!IsForcedClear)
            Process_LinkedAbility();
        Dispose();
    }

    public override void Dispose()
    {
        owner?.DeleteTickBuffDatas(this);
        base.Dispose();
    }

    public override void OnActiveCycle() => ApplyCycle();
}

/// <summary>Raises or lowers a value. Final damage, damage taken and accuracy have no sums: they are read where they count.</summary>
public class UActiveBuffOnce_Stat : UActiveBuffOnce
{
    public override void OnEnter()
    {
        base.OnEnter();
        OnUpdateStat(true);
    }

    /// <summary>
    /// The value is worked out anew before the base call, because that call disposes the buff and
    /// the owner is needed here.
    /// </summary>
    public override void OnLeave()
    {
        OnUpdateStat(false);
        base.OnLeave();
    }

    /// <summary>
    /// No amount is passed: the owner is only told which value to work out again, so entering and
    /// leaving can share a call. HPMaxPer alone looks at isEnter, and kinds without a case change
    /// nothing.
    /// </summary>
    public virtual void OnUpdateStat(bool isEnter)
    {
        switch (OnceApplyType)
        {
            case AtkUp or AtkDown:
                owner?.UpdateStrength();
                break;
            case DefUp or DefDown:
                owner?.UpdateDefenceRate();
                break;
            case CritUp or CritDown:
                owner?.UpdateCriticalChancePercent();
                break;
            case CritDmgUp or CritDmgDown:
                owner?.UpdateCriDamageRate();
                break;
            case ResUp or ResDown:
                owner?.UpdateResistPercent();
                break;
            case SpeedUp or SpeedDown:
                OwnerPawn?.MyActorStat?.ReflashSpeedRate();
                break;
            case HPMaxPer when isEnter && OwnerPawn is { IsMonsterActor: true, MyActorStat: { } stat }:
                // A monster keeps the amount of health it lacks, so this must be read before the
                // maximum changes. At 700 of 1000 it lacks 300, and a new maximum of 1300 gives
                // 1000. A new maximum of 200 would give -100 and is held at 1, so the change can't
                // kill it.
                var missing = stat.HealthPointMax - stat.HealthPoint;
                owner?.UpdateHealthMax();
                stat.HealthPoint = Math.Max(1, stat.HealthPointMax - missing);
                break;
            // Heroes, and monsters on leaving, come here, where current health is not set.
            case HPMaxPer:
                owner?.UpdateHealthMax();
                break;
        }
    }
}

/// <summary>Speeds up or slows the cool-downs by the first value, in percent. The second and third choose a hero's skills.</summary>
public sealed class UActiveBuffOnce_CoolAcc : UActiveBuffOnce
{
    /// <summary>
    /// Stays empty for a monster, so ActsOn is false for both slots and no status is shown.
    /// </summary>
    SkillSlots slots;

    public bool IsAppliedMain => slots.Main;
    public bool IsAppliedSub => slots.Sub;
    bool isCoolAcc => OnceApplyType == CoolAcc;

    public bool ActsOn(ESkillEnumType slot) => slots.Has(slot);

    public override void OnEnter()
    {
        // The slots are chosen before the speed is worked out, so that ActsOn and the two flags
        // are already right when asked.
        ApplySlot();
        owner?.Update_CooltimeSpeed();
        base.OnEnter();
    }

    void ApplySlot() => slots = OwnerPawn is ARemotePawn hero ? SkillSlots.Choose(hero, IValue2, IValue3, instigator) : default;

    public override void OnTick()
    {
        base.OnTick();
        // The base tick may have ended the buff, and the log is kept for the local player alone.
        if (IsShutDown || OwnerPawn is not { IsLocalPlayer: true })
            return;
        // Adds up the seconds gained or lost over the chosen slots: a tick of 0.1 seconds at 30
        // percent gives 0.03 for one slot and 0.06 for both.
        var seconds = DeltaTime * Percent(IValue1) * ((IsAppliedMain ? 1 : 0) + (IsAppliedSub ? 1 : 0));
        if (isCoolAcc)
            Player.gameplayBattleLog.total_cool_acc += seconds;
        else
            Player.gameplayBattleLog.total_cool_deacc += seconds;
    }

    public override void OnReflashBuffVisual()
    {
        base.OnReflashBuffVisual();
        ShowStatus(true);
    }

    public override void OnLeave()
    {
        owner?.Update_CooltimeSpeed();
        ShowStatus(false);
        base.OnLeave();
    }

    public override void Dispose()
    {
        // A hero's fall ends it without a leave.
        if (!IsShutDown)
            ShowStatus(false);
        base.Dispose();
    }

    void ShowStatus(bool isShown)
    {
        // Slots that this buff doesn't act on are not touched, so a mark set there by another buff
        // stays.
        foreach (var slot in SkillSlots.Both)
            if (ActsOn(slot) && isCoolAcc)
                SkillHud?.ShowStatus_CooltimeAcce(slot, isShown);
            else if (ActsOn(slot))
                SkillHud?.ShowStatus_CooltimeDece(slot, isShown);
    }
}

/// <summary>No new buffs and shields take hold.</summary>
public sealed class UActiveBuffOnce_BanBuff : UActiveBuffOnce
{
    /// <summary>
    /// The class turns nothing away itself; it only keeps the mark on the leader's gauge, while the
    /// ban rests on the buff being held.
    /// </summary>
    public override void OnReflashBuffVisual()
    {
        base.OnReflashBuffVisual();
        LeaderHealthGauge?.SetBuffDisableStatus(true);
    }

    public override void Dispose()
    {
        LeaderHealthGauge?.SetBuffDisableStatus(false);
        base.Dispose();
    }
}

/// <summary>Heals are cut by the first value, in percent; with 0 there are none at all.</summary>
public sealed class UActiveBuffOnce_BanHeal : UActiveBuffOnce
{
    public override void OnReflashBuffVisual()
    {
        base.OnReflashBuffVisual();
        LeaderHealthGauge?.SetGaugeStatus(IValue1 == 0 ? EGaugeStatusType.NoRecovery : EGaugeStatusType.DecreaseRecovery);
    }

    /// <summary>
    /// The gauge goes back to None whichever of the two states was shown.
    /// </summary>
    public override void Dispose()
    {
        LeaderHealthGauge?.SetGaugeStatus(EGaugeStatusType.None);
        base.Dispose();
    }
}

/// <summary>Voids the abilities of those whom the first value names: 1 all, 2 friends, 3 enemies.</summary>
public sealed class UActiveBuffOnce_Invalid : UActiveBuffOnce
{
    /// <summary>
    /// Read in two places: as TimeValue it skips the ticking, as PercentValue it voids without a
    /// roll.
    /// </summary>
    const int Always = -1;

    public override void OnTick()
    {
        if (TimeValue != Always)
            base.OnTick();
    }

    /// <summary>Without chance or exceptions: for losses of control, instant buffs and stolen health.</summary>
    public bool IsInvalidAbility(APawn? instigatorPawn, ref EApplyAbilityResult ref_ResultType) =>
        Answer(instigatorPawn == null || Blocks(instigatorPawn), out ref_ResultType);

    /// <summary>Another such debuff passes, and so does an ability that is marked to.</summary>
    public bool IsInvalidAbility(
        FSkillAbilityData inSkillAbilityData,
        APawn? instigatorPawn,
        ref EApplyAbilityResult ref_ResultType
    )
    {
        // An ability without an instigator is voided before the exceptions or the chance are
        // looked at.
        if (instigatorPawn == null)
            return Answer(true, out ref_ResultType);
        var passes =
            inSkillAbilityData.invalidValue == 1
            || inSkillAbilityData.category == ESkillAbilityCategory.DeBuff && inSkillAbilityData.IsOnce(Invalid);
        // The roll comes last, and only when the rest agrees. With a chance of 30, a roll of 12
        // voids the ability and a roll of 55 lets it through.
        return Answer(
            !passes && Blocks(instigatorPawn) && (PercentValue == Always || PercentValue >= Roll()),
            out ref_ResultType
        );
    }

    /// <summary>
    /// Without an owner pawn both comparisons are false, so 2 and 3 block nobody, while 1 still
    /// blocks everyone.
    /// </summary>
    bool Blocks(APawn other) =>
        IValue1 switch
        {
            1 => true,
            2 => OwnerPawn?.IsEnemy(other) == false,
            3 => OwnerPawn?.IsEnemy(other) == true,
            _ => false,
        };

    /// <summary>
    /// Writes the result on a no as well, so whatever the caller had in ref_ResultType is lost.
    /// </summary>
    static bool Answer(bool isVoid, out EApplyAbilityResult result)
    {
        result = isVoid ? EApplyAbilityResult.Invalid : EApplyAbilityResult.None;
        return isVoid;
    }

    public override void OnReflashBuffVisual()
    {
        base.OnReflashBuffVisual();
        RefreshStatus();
    }

    public override void Dispose()
    {
        // The gauges ask whether it is still in force.
        IsShutDown = true;
        RefreshStatus();
        base.Dispose();
    }

    void RefreshStatus()
    {
        LeaderHealthGauge?.Reflash_BuffInvalidStatus();
        BossHud?.Reflash_BuffInvalidStatus();
    }
}

/// <summary>Every blow on its owner does the second value: as points when the first is 0, in percent when it is 1.</summary>
public sealed class UActiveBuffOnce_HitDamage : UActiveBuffOnce
{
    /// <summary>
    /// The result takes the place of the blow's damage. A missing or dead attacker does 0, whatever
    /// the values. With a first value of 1 and a second of 50, a blow of 301 does 150, as the cast
    /// drops the fraction. A first value other than 0 or 1 leaves the damage as it came.
    /// </summary>
    public int CalculateDamage(APawn? attackerPawn, int final_damage) =>
        Nearest(IValue1) switch
        {
            _ when attackerPawn is null or { IsDeath: true } => 0,
            0 => Nearest(IValue2),
            1 => (int)(Percent(Nearest(IValue2)) * final_damage),
            _ => final_damage,
        };
}

/// <summary>Locks the skills that the first value names: 0 both, 1 main, 2 sub, 3 one of the two by chance.</summary>
public sealed class UActiveBuffOnce_Silence : UActiveBuffOnce
{
    /// <summary>
    /// Chosen once on entering and then kept, so that Dispose unlocks the same slots that were
    /// locked.
    /// </summary>
    SkillSlots slots;

    public bool isApplied_Main => slots.Main;
    public bool isApplied_Sub => slots.Sub;

    public override void OnEnter()
    {
        slots = default;
        if (OwnerPawn is ARemotePawn hero)
        {
            var choice = Nearest(IValue1);
            // A roll of 49 gives main, a roll of 50 sub.
            if (choice == 3)
                choice = Roll() < 50 ? 1 : 2;
            // A value outside 0 to 3 sets neither slot, so nothing is locked or interrupted.
            slots = new(Main: choice is 0 or 1, Sub: choice is 0 or 2);
            Interrupt(hero);
        }
        base.OnEnter();
    }

    void Interrupt(ARemotePawn hero)
    {
        if (slots.Has(hero.GetReserveSkillEnumType()))
            hero.UnReserveSkill(false);
        // A running skill is cut off only if its slot is locked and the leader has no chain skill
        // slot set. Without a leader the comparison is false, and the skill runs on.
        if (
            hero is { IsActiveSkill: true, MySkillSystemForRemote: { } skills }
            && hero.LeaderPawnForRemote?.chainSkillActuatorSlotType == ETeamSlotType.TeamSlot_INVALID
            && slots.Has(skills.GetUsingSkillEnumType())
        )
            hero.EndSkill(true);
    }

    public override void OnReflashBuffVisual()
    {
        base.OnReflashBuffVisual();
        SetLocked(true);
    }

    public override void Dispose()
    {
        SetLocked(false);
        base.Dispose();
    }

    /// <summary>
    /// Does nothing for a monster or for a hero without a skill system. For each chosen slot the
    /// icon lock and the HUD mark change together, so the two stay in step.
    /// </summary>
    public void SetLocked(bool isLocked)
    {
        if (OwnerPawn is not ARemotePawn { MySkillSystemForRemote: { } skills })
            return;
        foreach (var slot in SkillSlots.Both)
        {
            if (!slots.Has(slot))
                continue;
            if (isLocked)
                skills.LockSkillIcon(EPriorityLockSkillIconType.Silence, slot);
            else
                skills.UnlockSkillIcon(EPriorityLockSkillIconType.Silence, slot);
            SkillHud?.ShowStatus_Silence(slot, isLocked);
        }
    }
}
