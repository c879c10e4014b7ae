/*
 * Decides for OnApplyBuff, before a buff object is made, whether the owner accepts an ability.
 * IsApplyAbility screens out a dead owner, then Refusal runs the rules in order and hands debuffs
 * to DebuffRefusal and losses of control to UncontrolRefusal; null from these means no objection.
 * Replace and ReplaceUncontrol are reached only once an ability is accepted. The order matters
 * because some rules also act: they count against a monster's guard or lengthen its break. The
 * copies for partners and the tag hero are made without this check.
 */
using Kestrin.Data;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EOnceApplyType;
using Category = Kestrin.Data.UGameDefine.ESkillAbilityCategory;
using Result = Kestrin.Data.UGameDefine.EApplyAbilityResult;

namespace Kestrin.Client.Battle;

/// <summary>Whether an ability takes hold, and what has to go for it. The first rule that decides ends the check.</summary>
public sealed partial class AActiveSkillBuff
{
    /// <summary>
    /// Asked once for each use, and never just to look: it makes room at the same time. What the ability replaces ends, and the guard
    /// is struck.
    /// </summary>
    bool IsApplyAbility(FSkillAbilityData inAbilityData, ref Result ref_ResultType, APawn? inInstigator)
    {
        var refusal = OwnerPawn is { IsDeath: false, IsPlayDeathAct: false } pawn
            ? Refusal(pawn, inAbilityData, inInstigator)
            : Result.Death;
        // On success the caller's value stays as it was. A refusal may itself be Result.None, so
        // only the returned bool tells whether the ability took hold.
        ref_ResultType = refusal ?? ref_ResultType;
        return refusal == null;
    }

    /// <summary>Nothing for an ability that takes hold.</summary>
    Result? Refusal(APawn pawn, FSkillAbilityData ability, APawn? instigator)
    {
        var category = ability.category;
        // Max stands for "not a once buff" from here on.
        var once = ability.IsOnceForActiveBuff ? ability.OnceForActiveBuffType : Max;
        var isDebuff = category is Category.DeBuff or Category.DeBuff_Dot;
        var clearsShield = ability.IsImmediate(EImmedApplyType.ShieldClear);
        var result = Result.None;

        // Comes before the god and shield rules, so a buff of this kind is accepted even where
        // those would refuse.
        if (once == Invalid)
            return Replace(once);
        if (pawn.IsGod && (isDebuff || category == Category.Uncontrol))
            return Result.None;
        // Only abilities with an invalidValue of 0 can be stopped here, and loss of control passes
        // by to its own rules.
        if (
            ability.invalidValue == 0
            && category != Category.Uncontrol
            && InForce(Invalid) is UActiveBuffOnce_Invalid invalid
            && invalid.IsInvalidAbility(ability, instigator, ref result)
        )
            return result;
        // An ability that clears shields must not be swallowed by the shield it is meant for, so
        // it skips this rule.
        if (
            !clearsShield
            && InForce(GetAppliedShieldType(false)) is UActiveBuffOnce_Shield shield
            && shield.IsIgnore_Ability(category, ref result)
        )
        {
            // The shield stops the loss of control, but a monster still gets its resist check.
            if (category == Category.Uncontrol)
                (pawn as AMonsterPawn)?.CheckResistWeakBreak(instigator, false);
            return result;
        }
        if (category is Category.Buff or Category.Shield && !ability.IsImmedForActiveBuff && IsAppliedOnceBuff(BanBuff))
            return Result.None;
        if (isDebuff && DebuffRefusal(pawn, ability, once) is { } refusal)
            return refusal;

        // Looks only for a shield that can be cleared. If there is one, the roll against its
        // IValue5 settles the matter; if not, the ability goes on to the rules below.
        if (clearsShield && InForce(GetAppliedShieldType(true)) is { } target)
            return APawn.IsApplyAbilityPercent(
                ability.skillTableID,
                ability.percentValue,
                instigator,
                pawn,
                Nearest(target.IValue5)
            )
                ? null
                : Result.Debuff_Resist;
        // Overlap and immediate abilities are done here: they have no slot in which something
        // would have to be replaced.
        if (once == Max)
            return null;
        if (HasPassive(ResistOf(once)))
            return Result.Debuff_Resist;
        if (category == Category.Uncontrol)
            return UncontrolRefusal(pawn, ability, instigator) ?? ReplaceUncontrol();
        // A new shield ends the first one in force other than that of resurrection, whatever its
        // kind. Shield_Resurrection falls through to the last line and ends only its own kind.
        if (category == Category.Shield && once != Shield_Resurrection)
            return Replace(GetReplacementAppliedShieldType());
        // Must be read before Replace ends the old buff. OnApplyBuff writes it back once the new
        // maximum has been worked out.
        if (once == HPMaxPer && pawn.IsRemoteLeader && IsAppliedOnceBuff(once))
            oldHealthPointCurrent = pawn.MyActorStat?.Union_HealthPoint;
        return Replace(once);
    }

    /// <summary>Accepts an ability in the place of this buff.</summary>
    Result? Replace(EOnceApplyType kind)
    {
        InForce(kind)?.OnShutdown(true);
        return null;
    }

    /// <summary>Who was staggered meets the next loss of control as such.</summary>
    Result? ReplaceUncontrol()
    {
        // Read before the shutdown and written back after it, so that nothing the shutdown does to
        // the flag lasts.
        var wasStaggered = IsBreakTime;
        EndUncontrol();
        IsBreakTime = wasStaggered;
        return null;
    }

    /// <summary>
    /// Reflection is asked first, then resistance, then the limit on stacks. Null lets Refusal go
    /// on with its remaining rules.
    /// </summary>
    Result? DebuffRefusal(APawn pawn, FSkillAbilityData ability, EOnceApplyType once)
    {
        var overlap = ability.IsOverlapForActiveBuff ? ability.OverlapForActiveBuffType : EOverlapApplyType.Max;
        if (pawn.MyPassiveSkillBuff?.IsDebuffReflect(once, overlap) == true)
            return Result.ReflectDebuff;

        // Only the reflecting shield's own verdict counts here; any other result it gives is
        // dropped.
        var result = Result.None;
        (InForce(Shield_EffReflection) as UActiveBuffOnce_Shield)?.IsIgnore_Ability(ability, ref result);
        if (result == Result.ReflectDebuff_Shield)
            return result;

        // These two get past the general resistance, but not past the reflections above.
        var isIrresistible =
            ability.IsImmediate(EImmedApplyType.God_BuffClear) || ability.IsImmediate(EImmedApplyType.God_ShieldClear);
        if (!isIrresistible && HasPassive(EPassiveAbilityType.DeBuffResist))
            return Result.Debuff_Resist;
        if (ability.category != Category.DeBuff_Dot)
            return null;
        // With a limit of 3 in iValue4, a third stack is let in and a fourth refused; a limit of 0
        // refuses even the first. A damage-over-time debuff that isn't an overlap buff is refused
        // as well.
        if (overlap == EOverlapApplyType.Max || Stacks(overlap) >= Nearest(ability.iValue4))
            return Result.DebuffDot_FullCount;
        return HasPassive(ResistOf(overlap)) ? Result.Debuff_Resist : null;
    }

    bool HasPassive(EPassiveAbilityType kind) => OwnerPawn?.MyPassiveSkillBuff?.IsAppliedAbility(kind) == true;

    static EPassiveAbilityType ResistOf(EOnceApplyType kind) =>
        kind switch
        {
            Silence => EPassiveAbilityType.SilenceResist,
            Blind => EPassiveAbilityType.BlindResist,
            Binding => EPassiveAbilityType.BindingResist,
            SpeedDown => EPassiveAbilityType.SpeedDownResist,
            TimeStop => EPassiveAbilityType.TimeStopResist,
            _ => EPassiveAbilityType.None,
        };

    /// <summary>
    /// Counts on both enums listing their kinds in the same order from Burn on: the kind two places
    /// after Burn gets the resistance two places after BurnResist.
    /// </summary>
    static EPassiveAbilityType ResistOf(EOverlapApplyType kind) =>
        kind >= EOverlapApplyType.Burn
            ? EPassiveAbilityType.BurnResist + (kind - EOverlapApplyType.Burn)
            : EPassiveAbilityType.None;

    // --- loss of control ---

    Result? UncontrolRefusal(APawn pawn, FSkillAbilityData ability, APawn? instigator)
    {
        var kind = ability.OnceForActiveBuffType;
        var skill = ability.skillTableID;
        var monster = pawn as AMonsterPawn;
        // The same skill from the same instigator can't renew a hold of these kinds that is still
        // in force. Knockback and Pull are left out and may follow themselves.
        if (
            kind is Stun or Aerial or Down or TimeStop
            && GetAppliedUncontrolType() == kind
            && InForce(kind) is { } held
            && held.instigator == instigator
            && held.instigatorSkillTableID == skill
        )
            return Result.AlreadyUncontrol;

        if (pawn.MyPassiveSkillBuff?.IsUncontrolResist(kind) == true)
        {
            if (monster != null)
                ResistByPassive(monster, instigator, skill);
            return Result.Debuff_Resist;
        }
        // Stands before the roll because it also counts the hit against the guard, whatever the
        // roll would have given.
        if (monster != null && IsGuarded(monster, ability, instigator))
            return Result.Debuff_Resist;
        // In these two states a monster gets no roll: the loss of control takes hold.
        if (monster is { IsBreakSpotState: true } or { IsSpotNCState: true })
            return null;
        return APawn.IsApplyAbilityPercent(skill, Nearest(ability.iValue5), instigator, pawn, 0) ? null : Result.Debuff_Resist;
    }

    void ResistByPassive(AMonsterPawn monster, APawn? instigator, int skill)
    {
        // Asked before anything else, since CountBreak also records the skill and a second call
        // would answer false.
        var isFirst = CountBreak(monster, instigator, skill);
        monster.GuardStackCounting(0, null, skill);
        if (isFirst && monster.IsEliteMonster)
            BreakTimeRecovery(instigator);
        if (GetAppliedUncontrolType() == None)
            monster.DrawResistWeakBreak(instigator, false);
    }

    /// <summary>A monster that is immune or broken takes no further loss of control; each new skill lengthens its break.</summary>
    bool IsGuarded(AMonsterPawn monster, FSkillAbilityData ability, APawn? instigator)
    {
        var skill = ability.skillTableID;
        if (IsNotifySkillImmune)
        {
            monster.CheckResistWeakBreak(instigator, true);
            return true;
        }
        // Refused each time, but only a skill not yet counted lengthens the break.
        if (IsFullBreakTime)
        {
            if (CountBreak(monster, instigator, skill))
                FullBreakTimeRecovery(
                    Tables.GetClientDataToFloat(EClientGameDataID.GUARDBREAK_Full_Break_Recovery_Time),
                    instigator
                );
            return true;
        }
        if (!IsBreakTime)
            return false;

        // Only looks, unlike CountBreak. It has to come before GuardStackCounting, which is handed
        // the same skill and instigator.
        var wasCounted = instigator?.IsSubtractBreakStack(monster, skill) == true;
        monster.GuardStackCounting(Nearest(ability.iValue3), instigator, skill);
        // False lets the loss of control go on to its roll. With 2 guard points left after the
        // count, a new skill is refused and lengthens the break; with 0 left it goes through.
        if (wasCounted || monster.CurrentGuardStackPoint < 1)
            return false;
        BreakTimeRecovery(instigator);
        return true;
    }

    /// <summary>False when this use of the skill has been counted against the monster before.</summary>
    static bool CountBreak(AMonsterPawn monster, APawn? instigator, int skill)
    {
        // Without an instigator nothing can be recorded, so each use counts as the first.
        var wasCounted = instigator?.IsSubtractBreakStack(monster, skill) == true;
        instigator?.AddSubtractBreakStack(monster, skill);
        return !wasCounted;
    }

    /// <summary>
    /// This table value goes through Seconds first, while the one for a full break is passed on as
    /// it is.
    /// </summary>
    void BreakTimeRecovery(APawn? instigator) =>
        FullBreakTimeRecovery(Seconds(Tables.GetClientDataToFloat(EClientGameDataID.GUARDCANCEL_RecoveryTime)), instigator);

    /// <summary>
    /// Does nothing unless a loss of control is in force, so the battle log gains time only when
    /// there was something to lengthen.
    /// </summary>
    void FullBreakTimeRecovery(float inTime, APawn? instigator)
    {
        if (InForce(GetAppliedUncontrolType()) is not { } uncontrol)
            return;
        uncontrol.RecoveryTime(inTime);
        if (instigator is { IsLocalPlayer: true })
            Player.gameplayBattleLog.total_my_uncontrol += inTime;
    }
}
