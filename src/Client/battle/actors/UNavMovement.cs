using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Why others may walk through a pawn.</summary>
[Flags]
public enum EPassableType
{
    None = 0,

    /// <summary>Its AI, and the formation that edges it to its post, let it pass between others.</summary>
    Moving = 1,

    /// <summary>A notify of its action says so.</summary>
    Action = 2,
    Death = 4,
    BattleOver = 8,
}

/// <summary>Walks a pawn over the navigation mesh, to a point or after an actor. The world's origin stands for no point.</summary>
public class UNavMovement : UMovement
{
    /// <summary>The higher number gives way.</summary>
    public const int CNav_GigantesPrority = 43,
        CNav_GhostModePriority = 44,
        CNav_LeaderAutoPriority = 45,
        CNav_BossMobPriority = 46,
        CNav_ElitMobPriority = 47,
        CNav_DefaultPriority = 49,
        CNav_LeaderJoystickPriority = 50,
        CNav_LeaderSkillPriority = 50,
        CNav_SecondRemotePriority = 51,
        CNav_NoBlockingPriority = 80;

    const float WalkAcceleration = 100,
        AgentAngularSpeed = 500;

    /// <summary>So near to an actor always counts as there.</summary>
    const float ClosestApproach = 0.5f;

    const int BestAvoidance = 4,
        WalkableArea = 1;

    Vector3 destinationPosition;

    /// <summary>What the agent was told last.</summary>
    Vector3 navGoalPosition;
    int sourceNavPriority = CNav_NoBlockingPriority;
    EPassableType passableTypes;

    Vector3 lastPosition;

    Vector3 forceBeginPos,
        forceDestPos;
    float forceTime,
        forceFlowTime;
    Action? onForceMoveFinished;

    float fRushSpeed,
        fRushAccel,
        fRushMaxSpeed;

    public NavAgent? MyNavAgent { get; private set; }
    public AActor? destinationActor { get; private set; }

    /// <summary>While it stands it faces whom it has in view.</summary>
    public bool isAutoFocusDirection { get; set; } = true;
    public bool isAutoFocusDirectionDefault { get; set; } = true;

    NavAgent? EnabledAgent => MyNavAgent is { Enabled: true } agent ? agent : null;

    public override Vector3 Velocity => MyNavAgent?.Velocity ?? Vector3.Zero;
    public override Vector3 Destination => destinationActor.Lives() ? destinationActor.ActorPosition : destinationPosition;

    /// <summary>Metres a second at which it is edged or pushed along while it stands.</summary>
    public float Drift { get; private set; }
    public bool IsNavMoving => destinationActor.Lives() || destinationPosition != Vector3.Zero;

    /// <summary>The agent has walked as near to its point as it can get.</summary>
    public bool IsAtEndOfWay => navGoalPosition != Vector3.Zero && MyNavAgent is { HasPath: false };

    /// <summary>Counts only while it blocks.</summary>
    public virtual int BlockingPriority
    {
        get => sourceNavPriority;
        set
        {
            sourceNavPriority = value;
            MyNavAgent?.AvoidancePriority = ActiveBlocking ? value : CNav_NoBlockingPriority;
        }
    }

    /// <summary>It walks round others, and they round it.</summary>
    public bool ActiveBlocking => MyNavAgent is { AvoidanceQuality: > 0 };

    /// <summary>Each reason is switched by itself: the pawn blocks while none is on.</summary>
    public void SetPassable(EPassableType inType, bool isPassable) =>
        SetPassableTypes(isPassable ? passableTypes | inType : passableTypes & ~inType);

    void SetPassableTypes(EPassableType types)
    {
        passableTypes = types;
        MyNavAgent?.AvoidanceQuality = types == EPassableType.None ? BestAvoidance : 0;
        BlockingPriority = sourceNavPriority;
    }

    // --- life ---

    public override void PreStart()
    {
        base.PreStart();
        Get<CapsuleCollider>()?.IsTrigger = true;
        MyNavAgent = Get<NavAgent>();
    }

    public override void PreStart_InitializeCSV()
    {
        if (MyPawn == null)
            return;
        lastPosition = Transform.Position;
        if (MyPawn is AMonsterPawn { LevelMonsterTable.table: { } row })
        {
            Prepare(row.move_speed, row.rotation_speed, PriorityOf(row.monster_grade), row.collision_check);
            // Else heroes who are pulled to a boss would shove it a little farther each time, at last out of the arena.
            MyNavAgent?.IsFirm = row.monster_grade is EMonsterGradeType.Boss or EMonsterGradeType.Gigantes;
        }
        else if (MyPawn.IsRemoteLeader)
            PrepareHero(EClientGameDataID.GAME_Leader_MoveSpeed, CNav_LeaderAutoPriority, blocks: true);
        else
            PrepareHero(EClientGameDataID.GAME_Secondary_MoveSpeed, CNav_SecondRemotePriority, blocks: false);
    }

    static int PriorityOf(EMonsterGradeType grade) =>
        grade switch
        {
            EMonsterGradeType.Gigantes => CNav_GigantesPrority,
            EMonsterGradeType.Boss => CNav_BossMobPriority,
            EMonsterGradeType.Elite => CNav_ElitMobPriority,
            _ => CNav_DefaultPriority,
        };

    void PrepareHero(EClientGameDataID speed, int priority, bool blocks) =>
        Prepare(
            Tables.GetClientDataToFloat(speed),
            Tables.GetClientDataToFloat(EClientGameDataID.GAME_Remote_RotationSpeed),
            priority,
            blocks
        );

    void Prepare(float speed, float turnSpeed, int priority, bool blocks)
    {
        groundSpeed = tableGroundSpeed = speed;
        rotationSpeed = turnSpeed;
        base.PreStart_InitializeCSV();
        if (MyNavAgent is not { } agent)
            return;
        if (Get<UGameUnitPackage>() is { } unit)
        {
            agent.Radius = unit.navRadius * Transform.LocalScale.X;
            agent.Height = unit.navHeight;
        }
        agent.Acceleration = WalkAcceleration;
        agent.AngularSpeed = AgentAngularSpeed;
        agent.StoppingDistance = 0;
        agent.AreaMask = WalkableArea;
        sourceNavPriority = priority;
        SetPassableTypes(blocks ? EPassableType.None : EPassableType.Moving);
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        onForceMoveFinished = null;
        destinationActor = null;
        MyNavAgent = null;
    }

    // --- where to ---

    public void SetDestination(Vector3 inDest) => HeadFor(null, inDest);

    public void SetDestination(AActor? inActor) => HeadFor(inActor, Vector3.Zero);

    void HeadFor(AActor? actor, Vector3 point)
    {
        destinationActor = actor;
        destinationPosition = point;
        navGoalPosition = Vector3.Zero;
        MyNavAgent?.Resume();
    }

    public void StopDestination()
    {
        if (EnabledAgent is not { } agent)
            return;
        HeadFor(null, Vector3.Zero);
        // Else it would take up its old way for a frame when it is sent somewhere again.
        agent.ResetPath();
        agent.Stop();
    }

    /// <summary>On the ground, from body to body.</summary>
    public float TargetDistance(AActor? inTarget) =>
        inTarget.Lives() && MyPawn != null ? Math.Max(0, UGameStatices.GetDistanceActor2D(MyPawn, inTarget, false)) : 0;

    public float TargetDistance(Vector3 inTarget, bool ignoreRadius)
    {
        if (inTarget == Vector3.Zero || MyPawn == null)
            return 0;
        return Math.Max(0, UGameStatices.GetDistance2D(MyPawn.ActorPosition, inTarget) - (ignoreRadius ? 0 : MyPawn.NavRadius));
    }

    public bool IsReachedDestination(float inStopOffset) =>
        destinationActor.Lives()
            ? TargetDistance(destinationActor) < Math.Max(inStopOffset, ClosestApproach)
            : TargetDistance(destinationPosition, false) < inStopOffset;

    public void BeginDashGroundSpeed(float inAccelerSpeed)
    {
        groundSpeed = tableGroundSpeed + Tables.GetClientDataToFloat(EClientGameDataID.GAME_Skill_DashSpeed);
        MyNavAgent?.Acceleration = inAccelerSpeed;
    }

    public void EndDashGroundSpeed()
    {
        groundSpeed = tableGroundSpeed;
        MyNavAgent?.Acceleration = WalkAcceleration;
    }

    // --- a frame ---

    public override void UpdateMovement(float DeltaTime)
    {
        MeasureDrift(DeltaTime);
        if (EnabledAgent != null)
            base.UpdateMovement(DeltaTime);
        else
            UpdateImposedMoves(DeltaTime);
    }

    void MeasureDrift(float seconds)
    {
        // Nobody drifts faster; who is set down elsewhere, as after a victory, must not take steps there.
        const float attention = 12,
            fastest = 2;
        if (seconds <= 0)
            return;
        var speed = Math.Min(fastest, (Transform.Position - lastPosition).Flat().Length() / seconds);
        Drift = isForceMove || !Vectors.IsZero(Velocity) ? 0 : Drift + (speed - Drift) * Math.Min(1, attention * seconds);
        lastPosition = Transform.Position;
    }

    public override Vector3 CalcActorDirection()
    {
        if (IsNavMoving)
            return Vectors.Unit(Velocity.Flat());
        if (!isAutoFocusDirection || MyAIPawn is not { } pawn || !pawn.FocusActor.Lives())
            return Direction;
        if (pawn is { IsAISkillState: true, MySkillSystem: { } skills } && !IsStillTarget(pawn.FocusActor, skills))
            return Direction;
        return UGameStatices.GetDirection2D(pawn.ActorPosition, pawn.FocusActor.ActorPosition);
    }

    static bool IsStillTarget(AActor actor, USkillSystemBase skills) =>
        skills.SkillTarget is { IsDeath: false } target && target == actor && skills.IsSameTarget();

    protected float WalkSpeed =>
        MyPawn is { } pawn && !IsBound ? groundSpeed * pawn.InGameActorSpeed * pawn.GetActorMoveSpeedRate() : 0;

    public override void ApplyActorMove(float DeltaTime, Vector3 NewDirection)
    {
        if (MyNavAgent is not { } agent)
            return;
        agent.Speed = WalkSpeed;
        if (destinationActor.Lives())
        {
            var middle = destinationActor.ActorPosition;
            navGoalPosition = middle - UGameStatices.GetDirection2D(Transform.Position, middle) * destinationActor.NavRadius;
            agent.Destination = navGoalPosition;
        }
        else if (destinationPosition != Vector3.Zero && !Vectors.IsZero(destinationPosition - navGoalPosition))
            agent.Destination = navGoalPosition = destinationPosition;
    }

    public override void ApplyRootMotion(Vector3 inDelta) => Shift(inDelta);

    /// <summary>As far as the ground reaches; without an agent, anywhere.</summary>
    void Shift(Vector3 way)
    {
        if (Vectors.IsZero(way))
            return;
        if (EnabledAgent is { } agent)
            agent.Move(way);
        else
            Transform.Position += way;
    }

    // --- being pushed ---

    public override void StartForceMoving(Vector3 inEndPos, float inDuration, Action? inFinished)
    {
        isForceMove = isDisableMovement = true;
        forceBeginPos = Transform.Position;
        forceDestPos = inEndPos;
        forceTime = inDuration;
        forceFlowTime = 0;
        onForceMoveFinished = inFinished ?? onForceMoveFinished;
    }

    /// <summary>Fast at first, then slower. Neither a long frame nor a duration of 0 carries it past its end.</summary>
    public override void TickForceMoveing()
    {
        forceFlowTime += MyPawn?.InGameActorDeltaTime ?? 0;
        var isOver = forceFlowTime > forceTime || forceTime <= 0;
        var share = isOver ? 1 : MathF.Sin(forceFlowTime / forceTime * MathF.PI / 2);
        var place = Vectors.Lerp(forceBeginPos, forceDestPos, share);
        if (isOver)
            EndForceMoving(false);
        Shift((place - Transform.Position).Flat());
    }

    public override void EndForceMoving(bool bIgnoreDelegate)
    {
        isForceMove = isDisableMovement = false;
        var finished = onForceMoveFinished;
        onForceMoveFinished = null;
        if (!bIgnoreDelegate)
            finished?.Invoke();
    }

    // --- rushing ---

    /// <param name="inMaxSpeed">0 keeps it at its first speed.</param>
    public override void StartSkillRush(float inVelocity, float inAccel, float inMaxSpeed)
    {
        fRushSpeed = inVelocity;
        fRushAccel = inAccel;
        fRushMaxSpeed = inMaxSpeed == 0 ? inVelocity : inMaxSpeed;
        isSkillRush = IsDisableMove = true;
    }

    public override void TickSkillRush()
    {
        var passed = (float)Clock.RealDelta * (MyPawn?.InGameActorSpeed ?? 0);
        fRushSpeed = Math.Min(fRushSpeed + passed * fRushAccel, fRushMaxSpeed);
        if (!IsBound)
            Shift(Vectors.Unit(Direction.Flat()) * (passed * fRushSpeed));
    }

    public override void EndSkillRush() => isSkillRush = IsDisableMove = false;
}
