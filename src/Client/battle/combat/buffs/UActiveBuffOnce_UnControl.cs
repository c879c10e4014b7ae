/*
 * Runs a loss of control from the blow until the pawn stands again. OnEnter breaks off what the
 * pawn is doing and lets UnControlTypeEnter choose the first step; Begin plays an action and
 * stores the step in onBuffTick, which OnTick calls. Steps count Duration down and hand over to
 * the next, until the last one calls OnShutdown. OnLeave and Dispose give back what entering took,
 * such as the hero's skill icons. Subclasses change the course by overriding the enter methods and
 * steps.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.Amounts;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UGameDefine.EOnceApplyType;

namespace Kestrin.Client.Battle;

/// <summary>
/// A loss of control: stunned, thrown up, knocked down, pushed, pulled or stopped in time. It runs as a chain of steps, each of which
/// plays an action and names the next. A push or pull goes as far as the first value, in the milliseconds of the second.
/// </summary>
public class UActiveBuffOnce_UnControl : UActiveBuffOnce
{
    protected delegate void BuffTickDelegate();

    protected const string aerialAnimName = "Aerial",
        downAnimName = "Down",
        stunAnimName = "Stun",
        downLoopAnimName = "Down_Loop",
        downWakeAnimName = "Down_Wake",
        idleAnimName = "Idle",
        knockBackAnimName = "Knockback",
        pullAnimName = "Pull",
        guardCancelAnimName = "Knockback";

    protected const float QuickBlend = 0.1f;
    const float SlowBlend = 0.5f;

    /// <summary>
    /// The step that runs now; null before a chain starts and after the buff has left. Dispose
    /// reads that to know whether a hero must still be released.
    /// </summary>
    protected BuffTickDelegate? onBuffTick;

    /// <summary>Seconds left of the push or pull.</summary>
    float preTickTime;
    /// <summary>
    /// False when the pawn lacks the action of the current step; IsActionOver is then true at once,
    /// so the chain moves on instead of waiting.
    /// </summary>
    bool isActionPlayed;

    /// <summary>The action that was asked for begins only with the pawn's next frame; one that the pawn lacks is over at once.</summary>
    protected bool IsActionOver =>
        !isActionPlayed
        || OwnerPawn is not { MyAnimComp: { } actions } pawn
        || !pawn.IsStateType(EStateType.State_Uncontrol) && !IsOwnActionQueued(actions);

    // --- entering ---

    public override void OnEnter()
    {
        if (OwnerPawn is not { } pawn || IsNullified())
        {
            // No step is set yet, so Dispose skips the release, which fits as nothing has been
            // locked.
            Dispose();
            return;
        }
        base.OnEnter();
        if (pawn.IsActiveSkill)
            pawn.EndSkill(true);
        if (pawn is AMonsterPawn { Patterns: { CustomAction: not null } patterns })
            patterns.ClearPlayQueueList();
        (pawn as AAIPawn)?.MyVuzuAI?.NextAIState = VuzuAI_UncontrolDebuffState;
        if (pawn is ARemotePawn hero)
            HoldHero(hero);
        UnControlTypeEnter(pawn);
    }

    /// <summary>
    /// A full break overrides immunity: with IsFullBreakTime set, or no owner, the answer is false
    /// before the Invalid buff is looked up. The result passed by ref is needed only for the call.
    /// </summary>
    protected bool IsNullified()
    {
        var result = EApplyAbilityResult.None;
        return InvalidValue == 0
            && owner is { IsFullBreakTime: false }
            && owner.GetAppliedOnceBuff(Invalid) is UActiveBuffOnce_Invalid { IsValid: true } invalid
            && invalid.IsInvalidAbility(invalid.instigator, ref result);
    }

    void HoldHero(ARemotePawn hero)
    {
        if (hero.IsLocalPlayer)
            Player.gameplayBattleLog.total_enemy_uncontrol_no_brake += TimeValue;
        if (instigator is { IsLocalPlayer: true })
            Player.gameplayBattleLog.total_my_uncontrol_no_brake += TimeValue;
        foreach (var slot in SkillSlots.Both)
            hero.MySkillSystemForRemote?.LockSkillIcon(EPriorityLockSkillIconType.Uncontrol, slot);
        if (hero.IsReserveSkill)
            hero.UnReserveSkill(false);
    }

    /// <summary>
    /// A type without a case starts no chain, so onBuffTick stays null and OnTick does nothing; the
    /// monster's class handles SkillCancel before it gets here.
    /// </summary>
    protected virtual void UnControlTypeEnter(APawn pawn)
    {
        switch (OnceApplyType)
        {
            case Stun:
                OnEnter_Stun();
                break;
            case Aerial:
                OnEnter_Aerial();
                break;
            case Down:
                OnEnter_Down();
                break;
            case Knockback:
                OnEnter_Knockback(pawn);
                break;
            case Pull:
                OnEnter_ChangePosition(pawn);
                break;
            case TimeStop:
                OnEnter_TimeStop();
                break;
            case GuardCancel:
                OnEnter_GuardCanel(pawn);
                break;
        }
    }

    protected virtual void OnEnter_Stun() => Begin(stunAnimName, StunTick);

    void OnEnter_Aerial() => Begin(aerialAnimName, PreAerialDownTick);

    void OnEnter_Down() => Begin(downAnimName, PreAerialDownTick);

    void OnEnter_Knockback(APawn pawn)
    {
        // With a second value of 300 the push lasts 0.3 seconds; a Duration of 2 leaves about 1.7
        // of them for the stun that follows.
        preTickTime = Seconds(IValue2);
        PushAway(pawn, IValue1, preTickTime);
        Begin(knockBackAnimName, PreKnockBackTick);
    }

    protected virtual void OnEnter_ChangePosition(APawn pawn) => PullIn(pawn, pawn.NavRadius);

    protected virtual void OnEnter_TimeStop() => onBuffTick = TimeStopTick;

    /// <summary>Heroes have no guard.</summary>
    protected virtual void OnEnter_GuardCanel(APawn pawn) => OnShutdown(false);

    protected void PushAway(APawn pawn, float distance, float seconds)
    {
        // Without an instigator there is no direction, and the pawn is sent to the spot where it
        // stands.
        var away = instigator is { } from ? UGameStatices.GetDirection2D(from.ActorPosition, pawn.ActorPosition) : Vector3.Zero;
        pawn.MyMovement?.StartForceMoving(pawn.ActorPosition + away * distance, seconds, null);
    }

    /// <param name="gap">So far before the place of the hit it stops at the latest.</param>
    protected void PullIn(APawn pawn, float gap)
    {
        var towards = UGameStatices.GetDirection2D(pawn.ActorPosition, hitPostion);
        var pulled = pawn.ActorPosition + towards * IValue1;
        var nearest = hitPostion - towards * gap;
        // True when the way from the full pull back to the nearest spot points against the pull.
        // With the pawn at 0, the hit at 5 and a gap of 1, nearest is 4: a pull of 10 ends past it
        // and is cut to 4, a pull of 3 ends at 3.
        var overshoots = Vector3.Dot(towards, UGameStatices.GetDirection2D(pulled, nearest)) < -0.999f;
        preTickTime = Seconds(IValue2);
        pawn.MyMovement?.StartForceMoving(overshoots ? nearest : pulled, preTickTime, null);
        Begin(pullAnimName, PrePullTick);
    }

    protected void Begin(string action, BuffTickDelegate step, float blend = QuickBlend)
    {
        isActionPlayed = Play(OwnerPawn, action, blend);
        onBuffTick = step;
    }

    protected static bool Play(APawn? pawn, string action, float blend = QuickBlend)
    {
        if (pawn?.IsExistAnim(action) != true)
            return false;
        pawn.PlayAnim(action, blend);
        return true;
    }

    // --- the steps ---

    public override void OnTick()
    {
        if (!IsShutDown && !IsImmedBuff)
            onBuffTick?.Invoke();
    }

    /// <summary>
    /// Only counts; ending is up to the steps, which test for below 0, so a Duration of exactly 0
    /// lasts one more tick.
    /// </summary>
    protected virtual void UpdateDuration()
    {
        Duration -= DeltaTime;
        buffIcon.Alive()?.UpdateTimer(Duration, TimeValue);
    }

    void PreAerialDownTick()
    {
        UpdateDuration();
        if (IsActionOver)
            Begin(downLoopAnimName, DownTick);
    }

    void DownTick()
    {
        UpdateDuration();
        if (Duration < 0)
            Begin(downWakeAnimName, AfterTick);
    }

    /// <summary>
    /// Duration isn't counted here: the waking action plays to its end, even though the time is
    /// already up.
    /// </summary>
    protected void AfterTick()
    {
        if (IsActionOver)
            StandUp();
    }

    void PreKnockBackTick()
    {
        UpdateDuration();
        preTickTime -= DeltaTime;
        if (preTickTime < 0)
            Begin(stunAnimName, StunTick, SlowBlend);
    }

    void PrePullTick() => PreKnockBackTick();

    /// <summary>
    /// Keeps the stun going: if another action has taken its place and nothing but a default or
    /// move action is queued, it is played again.
    /// </summary>
    protected void StunTick()
    {
        UpdateDuration();
        if (Duration < 0)
            StandUp();
        else if (
            OwnerPawn is { MyAnimComp: { } actions } pawn
            && !pawn.IsPlayingAnim(stunAnimName)
            && !IsOwnActionQueued(actions)
        )
            Play(pawn, stunAnimName, SlowBlend);
    }

    static bool IsOwnActionQueued(UAnimComponent actions) =>
        actions.IsExistNextTickAction() && !actions.IsExistNextTickDefaultOrMoveAction();

    protected virtual void TimeStopTick()
    {
        UpdateDuration();
        if (Duration >= 0)
            return;
        // Only the stun is replaced by idle; whatever else is playing goes on.
        if (OwnerPawn?.IsPlayingAnim(stunAnimName) == true)
            Play(OwnerPawn, idleAnimName);
        OnShutdown(false);
    }

    protected virtual void GuardCancelTick() { }

    protected void StandUp()
    {
        Play(OwnerPawn, idleAnimName);
        OnShutdown(false);
    }

    // --- leaving ---

    public override void OnReflashBuffVisual()
    {
        base.OnReflashBuffVisual();
        ShowTimeStop(true);
    }

    /// <summary>
    /// Other types stop here, so the end of a stun doesn't switch off the sign of a time stop.
    /// </summary>
    void ShowTimeStop(bool isShown)
    {
        if (OnceApplyType != TimeStop)
            return;
        foreach (var slot in SkillSlots.Both)
            SkillHud?.ShowStatus_TimeStop(slot, isShown);
    }

    public override void OnLeave()
    {
        var pawn = OwnerPawn;
        // Cleared before the release below, so a Dispose after this leave doesn't release the hero
        // a second time.
        onBuffTick = null;
        // A buff that ends in its first frame finds the AI still idle, and about to lose control for good.
        if (pawn is AAIPawn { MyVuzuAI: { } ai } && (!ai.IsAIState(VuzuAI_Idle) || ai.NextAIState == VuzuAI_UncontrolDebuffState))
            ai.NextAIState = ai.isPlayCinematicMode ? VuzuAI_Cinematic : VuzuAI_Idle;
        if (OnceApplyType is Knockback or Pull)
            pawn?.MyMovement?.EndForceMoving(false);
        ReleaseHero();
        base.OnLeave();
        // A partner's copy ends with the leader's buff, before it has stood the partner up.
        if (IsForcedClear || pawn is ARemotePawn { IsSecondaryRemote: true, IsDeath: false })
            Play(pawn, idleAnimName);
    }

    public override void Dispose()
    {
        // A hero's fall ends it without a leave.
        if (onBuffTick != null)
            ReleaseHero();
        onBuffTick = null;
        base.Dispose();
    }

    /// <summary>
    /// Undoes HoldHero's lock on the same slots. The cast makes it harmless for a monster, where
    /// only the time-stop sign can be touched.
    /// </summary>
    void ReleaseHero()
    {
        foreach (var slot in SkillSlots.Both)
            (OwnerPawn as ARemotePawn)?.MySkillSystemForRemote?.UnlockSkillIcon(EPriorityLockSkillIconType.Uncontrol, slot);
        ShowTimeStop(false);
    }
}
