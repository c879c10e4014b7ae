/*
 * Decides what a loss of control does to a monster before the general chain of steps may run.
 * OnEnter first lets ApplySkillSpotTime strike the guard, which can rewrite Duration, TimeValue
 * and applyType; only then does it drop the buff, shrug it off or pass it to base.OnEnter, which
 * comes back through UnControlTypeEnter to pick the first step. Two flags on the owner,
 * IsBreakTime for a stagger and IsFullBreakTime for a broken guard, are shared with its other
 * buffs. Steps clear them when the time runs out, and OnLeave clears what is left.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Data.EClientGameDataID;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EOnceApplyType;

namespace Kestrin.Client.Battle;

/// <summary>
/// A monster's loss of control. In the weak moment of a strong one it strikes as many points of the guard as the third value says,
/// and becomes a stagger ("guard cancel"), the end of the skill ("skill cancel") or, with the last point, the full break.
/// </summary>
public class UActiveBuffOnce_MonsterUnControl : UActiveBuffOnce_UnControl
{
    // Of giants and gimmicks, which can't be moved.
    const string FixedMobUncontrolStartAnimName = "UnControl",
        FixedMobUncontrolAnimName = "UnControl_Loop",
        FixedMobUncontrolEndAnimName = "UnControl_Wake",
        FixedMobBreakStartAnimName = "GuardBreak",
        FixedMobBreakAnimName = "GuardBreak_Loop",
        FixedMobBreakEndAnimName = "GuardBreak_Wake";

    const float StaggerBlend = 0.2f;

    AMonsterPawn? Monster => OwnerPawn as AMonsterPawn;
    /// <summary>
    /// Read from the owner, so it also holds for a later buff on a monster that an earlier one has
    /// broken; false without an owner.
    /// </summary>
    bool IsFullBreak => owner is { IsFullBreakTime: true };

    static float Tuning(EClientGameDataID id) => Tables.GetClientDataToFloat(id);

    public override void OnEnter()
    {
        if (Monster is not { } monster)
        {
            Dispose();
            return;
        }
        // Taken before the guard is struck, so that the log below can tell the hit that breaks it
        // from hits on a guard already broken.
        var wasBroken = IsFullBreak;
        // Must come before IsNullified, which answers false during a full break: a hit that takes
        // the last point is thus not nullified.
        ApplySkillSpotTime(monster);
        if (IsNullified())
            Drop();
        else if (monster is { MonsterGradeType: not EMonsterGradeType.Normal, IsSpotNCState: true })
            ShrugOff(monster);
        else
        {
            if (instigator is { IsLocalPlayer: true } && IsFullBreak && !wasBroken)
                Player.gameplayBattleLog.total_my_uncontrol += TimeValue;
            else if (instigator is { IsLocalPlayer: true })
                Player.gameplayBattleLog.total_my_uncontrol_no_brake += TimeValue;
            base.OnEnter();
        }
    }

    /// <summary>No step would end the stagger that has just begun.</summary>
    void Drop()
    {
        EndGuardCancel();
        Dispose();
    }

    /// <summary>Its skill goes on until the guard is down.</summary>
    void ShrugOff(AMonsterPawn monster)
    {
        if (OnceApplyType == TimeStop && UGameplayInfo.instance?.gameplayRes is { } res)
            BuffVisuals.ShowWord(monster, TextKey.InGame_Resist, res.resistSkillColor, res.resistSkillEffectColor, null);
        Drop();
        if (monster.IsBossMonster)
            UIWeakBreakDirecter.instance?.DiableGuardCancelTimer_Delay();
        else
            monster.MonsterStatusBar?.DiableGuardCancelTimer_Delay();
    }

    // --- what it does to the guard ---

    void ApplySkillSpotTime(AMonsterPawn monster)
    {
        // It may take the place of a stagger, whose guard then goes on being struck.
        var wasStaggered = owner is { IsBreakTime: true };
        owner?.IsBreakTime = false;
        if (OnceApplyType == TimeStop || monster.MonsterGradeType == EMonsterGradeType.Normal)
            return;
        // The cancel spot wins over the others: the guard isn't struck, and the buff's own length
        // and type give way to the tuned ones.
        if (monster.IsCancelSpot)
        {
            Duration = TimeValue = Seconds(Tuning(SKILL_Cancel_Time));
            applyType = SkillCancel;
        }
        else if (monster.IsBreakSpotState || wasStaggered)
        {
            // A monster that resists isn't struck, since the || below skips StrikeGuard, yet it
            // still staggers. So does one whose guard holds; only a break goes without the
            // stagger.
            var resists = monster.MyPassiveSkillBuff?.IsUncontrolResist(OnceApplyType) == true;
            if (resists && monster.IsBossMonster)
                monster.GuardStackCounting(0, null, SkillTableID);
            if (resists || !StrikeGuard(monster))
                StartGuardCancel(monster, keepsType: resists && !monster.IsBossMonster && monster.IsSpotNCState);
        }
        else if (monster.IsSpotNCState)
            StrikeGuard(monster);
    }

    /// <summary>True when that has broken it.</summary>
    bool StrikeGuard(AMonsterPawn monster)
    {
        // The count comes first and the check after it: with 1 point left after the blow the guard
        // holds and the buff keeps its values, with 0 it takes the length of the break from the
        // monster's table.
        var points = Nearest(IValue3);
        monster.GuardStackCounting(points, instigator, SkillTableID);
        if (monster.CurrentGuardStackPoint > 0)
            return false;
        Duration = TimeValue = Seconds(monster.LevelMonsterTable.table?.guard_brake_time ?? 0);
        owner?.IsFullBreakTime = true;
        UIBreakTimeMsg.instance?.SetBreakTimeMsgInfo(monster, Duration);
        monster.StartWeakBreak(instigator, points);
        return true;
    }

    /// <summary>
    /// With keepsType the buff stays, say, a Stun instead of a GuardCancel, while its length and
    /// the owner's flag change all the same.
    /// </summary>
    void StartGuardCancel(AMonsterPawn monster, bool keepsType)
    {
        Duration = TimeValue = Seconds(Tuning(GUARDCANCEL_Time));
        owner?.IsBreakTime = true;
        if (!keepsType)
            applyType = GuardCancel;
        monster.StartBreak();
    }

    /// <summary>
    /// The flag guards the call to EndBreak: a step may have ended the stagger already, and then
    /// OnLeave passes here without a second one.
    /// </summary>
    void EndGuardCancel()
    {
        if (owner is not { IsBreakTime: true })
            return;
        owner.IsBreakTime = false;
        Monster?.EndBreak();
    }

    void EndFullBreak()
    {
        owner?.IsFullBreakTime = owner.IsBreakTime = false;
        Monster?.EndWeakBreak();
        Monster?.EndBreak();
    }

    protected override void UpdateDuration()
    {
        base.UpdateDuration();
        if (!IsFullBreak)
            return;
        // Both values are set alike when the guard breaks, so the gauge starts full and falls with
        // the time: 3 of 4 seconds left show 0.75.
        BossHud?.UpdateGuardBreakTimeGauge(Duration / TimeValue);
        if (Monster is { IsEliteOrGimmick: true } elite)
            elite.MonsterStatusBar?.UpdateGuardBreakTimeGauge(Duration / TimeValue);
    }

    // --- monsters that can be moved ---

    protected override void UnControlTypeEnter(APawn pawn)
    {
        // Giants and gimmicks are sorted out before SkillCancel is tested, so they go through
        // their own chains and aren't pushed; TimeStop alone is left to the base.
        var isFixed = pawn is AMonsterPawn { MonsterGradeType: EMonsterGradeType.Gigantes or EMonsterGradeType.Gimmick };
        if (isFixed && OnceApplyType == GuardCancel)
            OnEnter_FixedMobBreak();
        else if (isFixed && OnceApplyType != TimeStop)
            OnEnter_FixedMobUnControl();
        else if (OnceApplyType == SkillCancel)
            OnEnter_Break(pawn);
        else
            base.UnControlTypeEnter(pawn);
    }

    /// <summary>A large monster would otherwise end up standing on the hero.</summary>
    protected override void OnEnter_ChangePosition(APawn pawn) =>
        PullIn(pawn, pawn.NavRadius + (Monster?.MonsterGradeType == EMonsterGradeType.Normal ? 0 : instigator?.NavRadius ?? 0));

    /// <summary>
    /// The StartBreak here is undone in OnLeave, which needs no flag for this type. StunTick turns
    /// the knockback into the stun once the knockback has left the queue.
    /// </summary>
    void OnEnter_Break(APawn pawn)
    {
        Monster?.StartBreak();
        PushAway(pawn, Tuning(SKILL_Cancel_KnockbackOffset), Seconds(Tuning(SKILL_Cancel_KnockbackTime)));
        Begin(knockBackAnimName, StunTick);
    }

    protected override void OnEnter_GuardCanel(APawn pawn)
    {
        PushAway(pawn, Tuning(GUARDCANCEL_Knockback_Distance), Seconds(Tuning(GUARDCANCEL_Knockback_SpeedTime)));
        Begin(guardCancelAnimName, GuardCancelTick, StaggerBlend);
    }

    protected override void GuardCancelTick()
    {
        UpdateStagger();
        if (Duration >= 0)
            return;
        EndGuardCancel();
        StandUp();
    }

    void UpdateStagger()
    {
        UpdateDuration();
        if (Monster is { IsBossMonster: true })
            UIWeakBreakDirecter.instance?.UpdateGuardCancelTimer(Duration, TimeValue);
    }

    // --- giants and gimmicks: each of the three chains has a start, a loop and a waking ---

    protected virtual void OnEnter_FixedMobUnControl()
    {
        if (IsFullBreak)
            Begin(FixedMobBreakStartAnimName, PreFixedMobFullBreakTick);
        else
            Begin(FixedMobUncontrolStartAnimName, PreFixedMobUncontrolTick);
    }

    /// <summary>
    /// The time runs during the start action too. If that lasts 1.5 seconds and Duration is 1, the
    /// loop begins with about -0.5 left and the next tick wakes the monster.
    /// </summary>
    void PreFixedMobUncontrolTick()
    {
        UpdateDuration();
        if (IsActionOver)
            Begin(FixedMobUncontrolAnimName, FixedMobUnControlTick);
    }

    void FixedMobUnControlTick()
    {
        UpdateDuration();
        if (Duration < 0)
            Begin(FixedMobUncontrolEndAnimName, AfterTick);
    }

    protected virtual void OnEnter_FixedMobBreak() => Begin(FixedMobUncontrolStartAnimName, PreFixedMobBreakTick);

    void PreFixedMobBreakTick()
    {
        UpdateStagger();
        if (IsActionOver)
            Begin(FixedMobUncontrolAnimName, FixedMobBreakTick);
    }

    void FixedMobBreakTick()
    {
        UpdateStagger();
        if (Duration >= 0)
            return;
        // The stagger ends as the waking begins, not when it is over; AfterTick then waits for the
        // action alone.
        Begin(FixedMobUncontrolEndAnimName, AfterTick);
        EndGuardCancel();
    }

    void PreFixedMobFullBreakTick()
    {
        UpdateDuration();
        if (IsActionOver)
            Begin(FixedMobBreakAnimName, FixedMobFullBreakTick);
    }

    void FixedMobFullBreakTick()
    {
        UpdateDuration();
        if (Duration >= 0)
            return;
        Begin(FixedMobBreakEndAnimName, AfterTick);
        EndFullBreak();
    }

    public override void OnLeave()
    {
        // Monsters that can be moved have no step that ends a full break, and a buff may be
        // cleared early, so it is ended here if the flag still stands.
        if (IsFullBreak)
            EndFullBreak();
        if (OnceApplyType == SkillCancel)
            Monster?.EndBreak();
        else
            EndGuardCancel();
        base.OnLeave();
    }

    /// <summary>A task that takes the boss's counter away after a while.</summary>
    [Obsolete(Uncalled.SoFar)]
    public static IEnumerator DIsableBreakImg()
    {
        yield return Wait.Seconds(2);
        UIWeakBreakDirecter.instance?.DiableGuardCancelTimer();
    }
}
