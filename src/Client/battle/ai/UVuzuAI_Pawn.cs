using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What heroes and monsters do alike: find the nearest enemy, walk up to it, wait a moment, and strike.</summary>
public class UVuzuAI_Pawn : UVuzuAI
{
    /// <summary>How far an enemy may step out of reach before a pawn of scale 1 follows it.</summary>
    public const float constSlackDistance = 0.4f;

    protected const float ActionBlend = 0.1f;

    const float FarthestEnemy = 9999;

    /// <summary>A raid's giant counts from so far before its skin: its middle lies beyond every search.</summary>
    const float RaidBossMargin = 0.5f;

    static readonly List<Collider> nearby = [];

    TaskHandle? attackTimer;

    // In metres.
    public float findEnemyRadius { get; set; } = 6.5f;
    public float distanceMaintenanceEnemy { get; set; } = 1.5f;
    public float slackEnemyDistance { get; set; }

    // The pause before a normal attack, in seconds: its bounds, and the one that was drawn.
    public float minRemainingAttackTime { get; set; }
    public float maxRemainingAttackTime { get; set; } = 1;
    public float decisionAttackTime { get; set; }

    // The blows of a combination.
    public EDefaultAttackType defaultAtkType { get; set; }
    public List<string> attackAnimNames { get; } = [];
    public int currAttackAnimIndex { get; set; }
    public string? decisionAttackAnimName { get; set; }

    public bool isPlayCinematicMode { get; set; }

    /// <summary>Setting it also holds or releases the pawn. Who is still stunned when the film ends stays so.</summary>
    public bool IsPlayCinematicMode
    {
        get => isPlayCinematicMode;
        set
        {
            isPlayCinematicMode = value;
            NextAIState =
                value ? VuzuAI_Cinematic
                : MyPawn?.MyActiveSkillBuff?.GetAppliedUncontrolType() >= 0 ? VuzuAI_UncontrolDebuffState
                : VuzuAI_Idle;
        }
    }

    static bool CanBeFought(APawn? pawn) => pawn.Lives() && !pawn.IsDeath && !pawn.IsGhostMode;

    bool IsEnemyInReach => NavMovement?.TargetDistance(MyPawn?.GetEnemy()) < distanceMaintenanceEnemy + slackEnemyDistance;

    /// <summary>The nearest within its radius. A leader's choice also moves the HUD's mark.</summary>
    public override APawn? FindEnemy()
    {
        var hud = UGameplayInfo.instance?.gameplayHUD;
        if (MyPawn is not { } self || hud is { IsPlayingCinematic: true })
            return null;

        APawn? best = null;
        var bestDistance = FarthestEnemy;
        foreach (var collider in Physics.OverlapSphere(self.ActorPosition, findEnemyRadius, 1 << Object.Layer, nearby))
        {
            if (collider.Get<APawn>() is not { } other || other == self || !CanBeFought(other) || !self.IsEnemy(other))
                continue;
            var distance = UGameStatices.GetDistance2D(self.ActorPosition, other.ActorPosition);
            if (other.IsRegionRaidBoss && collider is CapsuleCollider body)
                distance -= body.Radius + RaidBossMargin;
            if (distance >= bestDistance)
                continue;
            best = other;
            bestDistance = distance;
        }
        nearby.Clear();

        if (self is ARemoteLeaderPawn && self.GetEnemy() != best)
            hud?.EnemyTargetAim?.StartAimTarget(best);
        return best;
    }

    // --- finding and following ---

    protected override void Update_Idle()
    {
        if (MyPawn?.GetEnemy() == null)
        {
            if (FindEnemy() is not { } found)
                return;
            MyPawn?.SetEnemy(found);
        }
        NextAIState = VuzuAI_EnemyFollow;
    }

    protected override void Enter_EnemyFollow(EVuzuAIState inPrevState)
    {
        MyPawn?.notifyDisableDefaultAnim = false;
        NavMovement?.SetDestination(MyPawn?.GetEnemy());
    }

    protected override void Update_EnemyFollow() => WaitForArrival(distanceMaintenanceEnemy);

    protected override void Leave_EnemyFollow(EVuzuAIState inNextState) => NavMovement?.StopDestination();

    protected override void Enter_DashApproach(EVuzuAIState inPrevState) => NavMovement?.SetDestination(MyPawn?.GetEnemy());

    protected override void Update_DashApproach() =>
        WaitForArrival(distanceMaintenanceEnemy + (UGameplayInfo.instance?.gameplayRes.dashStopOffset ?? 0));

    protected override void Leave_DashApproach(EVuzuAIState inNextState) => NavMovement?.StopDestination();

    void WaitForArrival(float stopOffset)
    {
        if (MyPawn?.GetEnemy() is not { } enemy)
        {
            NextAIState = VuzuAI_Idle;
            return;
        }
        // Given another enemy on its way, it must not run on to where the last one fell.
        if (NavMovement?.destinationActor is { } followed && followed != enemy)
            NavMovement.SetDestination(enemy);
        if (NavMovement?.IsReachedDestination(stopOffset) == true)
            NextAIState = VuzuAI_AttackWait;
    }

    // --- striking ---

    protected override void Enter_AttackWait(EVuzuAIState inPrevState)
    {
        decisionAttackTime = maxRemainingAttackTime <= 0 ? 0 : Rng.Float(minRemainingAttackTime, maxRemainingAttackTime);
        StopTask(attackTimer);
        attackTimer = StartTask(AttackTime(), nameof(AttackTime));
    }

    protected IEnumerator AttackTime()
    {
        yield return Wait.Seconds(decisionAttackTime);
        if (NextAIState == VuzuAI_AttackWait)
            NextAIState = VuzuAI_Attack;
    }

    protected override void Update_AttackWait()
    {
        if (!CanBeFought(MyPawn?.GetEnemy()))
            NextAIState = VuzuAI_Idle;
        else if (!IsEnemyInReach)
            NextAIState = VuzuAI_EnemyFollow;
    }

    protected override void Leave_AttackWait(EVuzuAIState inNextState) => StopTask(attackTimer);

    protected override void Enter_Attack(EVuzuAIState inPrevState)
    {
        if (currAttackAnimIndex < attackAnimNames.Count)
            PlayNextBlow();
    }

    protected void PlayNextBlow()
    {
        decisionAttackAnimName = attackAnimNames[currAttackAnimIndex++];
        MyPawn?.PlayAnim(decisionAttackAnimName, ActionBlend);
    }

    protected override void Update_Attack()
    {
        if (MyPawn?.IsStateType(EStateType.State_Attack) != true)
            NextAIState = VuzuAI_AttackWait;
    }

    protected override void Leave_Attack(EVuzuAIState inNextState)
    {
        if (MyPawn?.IsStateType(EStateType.State_Attack) == true)
            MyPawn.StopAnim(false);
    }

    /// <summary>Whether another blow may follow the one that is being played; subclasses play it.</summary>
    public virtual bool OnNextAction(string inCurrentName) =>
        IsAIState(VuzuAI_Attack) && CanBeFought(MyPawn?.GetEnemy()) && IsEnemyInReach;

    // --- being held ---

    protected override void Enter_UncontrolDebuffState(EVuzuAIState inPrevState) => Halt();

    protected override void Enter_Cinematic(EVuzuAIState inPrevState)
    {
        if (MyPawn is { IsAISkillState: true })
            MyPawn.EndSkill(true);
        Halt();
    }

    void Halt()
    {
        NavMovement?.StopDestination();
        if (MyPawn != null)
            UGameplayInfo.instance?.spraySkillDecalMng?.DestroyDecal(MyPawn);
    }
}
