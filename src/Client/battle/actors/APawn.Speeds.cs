using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>How fast a pawn moves and plays its actions, and what it plays when it has nothing to do.</summary>
public partial class APawn
{
    /// <summary>Metres a second. What is slower passes for shifting one's weight.</summary>
    const float FirstStep = 0.6f,
        SlowestStep = 0.3f;

    // Factors; 1 is the usual speed.
    public float RateMoveSpeed { get; set; } = 1;
    public float RateAttackSpeed { get; set; } = 1;
    public float RateSkillSpeed { get; set; } = 1;

    /// <summary>Of attacks, from instant buffs.</summary>
    public float RateAttackSpeed_Inst { get; set; } = 1;

    /// <summary>Of all actions, in the short stop after a blow.</summary>
    public float RateStiffenSpeed { get; set; } = 1;

    /// <summary>Of a monster's walk, as its pattern asks.</summary>
    public float RateAISpeed
    {
        get => IsMonsterActor ? field : 1;
        set;
    } = 1;

    /// <summary>Buffs don't change the speed of its actions.</summary>
    public bool bIgnoreStausAnimSpeed { get; set; }

    /// <summary>It is in bullet time: it keeps its speed while all others are slowed.</summary>
    public bool IgnoreInGameSpeed { get; private set; }

    /// <summary>It neither stands nor walks by itself.</summary>
    public bool DisableDefaultAnim { get; set; }

    /// <summary>The same, said by a notify; it lasts until the default action is asked for.</summary>
    public bool notifyDisableDefaultAnim { get; set; }

    public override float InGameActorSpeed =>
        !IgnoreInGameSpeed && UGameplayInfo.instance is { } battle ? battle.ActorSpeed : UQuorvinGameSpeed.GameSpeed;

    public override bool IsPlayDefaultAnimation =>
        base.IsPlayDefaultAnimation && !DisableDefaultAnim && !notifyDisableDefaultAnim;

    /// <summary>Instant buffs outlast this: they keep their own factor.</summary>
    void ResetSpeedRates()
    {
        RateMoveSpeed = RateAISpeed = RateAttackSpeed = RateSkillSpeed = RateStiffenSpeed = 1;
        bIgnoreStausAnimSpeed = false;
    }

    public void ActiveBulletTime(BulletTimeType type)
    {
        if (IgnoreInGameSpeed)
            return;
        IgnoreInGameSpeed = true;
        UGameplayInfo.instance?.AddActorSpeedCount(type);
    }

    public void DeactiveBulletTime()
    {
        if (!IgnoreInGameSpeed)
            return;
        IgnoreInGameSpeed = false;
        UGameplayInfo.instance?.SubtractActorSpeedCount();
    }

    public override float GetActorAnimSpeedRate() => StatusAnimSpeed * base.GetActorAnimSpeedRate() * RateStiffenSpeed;

    float StatusAnimSpeed =>
        StateType switch
        {
            _ when bIgnoreStausAnimSpeed => 1,
            _ when HasOnceBuff(EOnceApplyType.TimeStop) => 0,
            EStateType.State_Skill => RateSkillSpeed,
            EStateType.State_Attack => RateAttackSpeed * RateAttackSpeed_Inst,
            // Who is twice as large takes half as many steps for the same way, or it would scurry.
            EStateType.State_Move => 1 / ActorScale.X,
            _ => 1,
        };

    public virtual float GetActorMoveSpeedRate() => HasOnceBuff(EOnceApplyType.TimeStop) ? 0 : RateMoveSpeed * RateAISpeed;

    protected override void ApplyDefaultAnimation()
    {
        if (!IsPlayDefaultAnimation)
            return;
        if (MyMovement != null && !Vectors.IsZero(MyMovement.Velocity))
            MyAnimComp?.PlayMoveAction();
        else if (IsStepping)
            MyAnimComp!.PlayStepAction();
        else
            MyAnimComp?.PlayDefaultAction(false);
    }

    /// <summary>It gives way to others or takes up its post, and has an action for that.</summary>
    bool IsStepping =>
        MyMovementForNav is { } movement
        && MyAnimComp is { } actions
        && movement.Drift > (actions.IsPlayingAction(actions.StepAction) ? SlowestStep : FirstStep)
        && actions.IsExist(actions.StepAction);

    protected internal override void OnPlayDefaultAction() => notifyDisableDefaultAnim = false;
}
