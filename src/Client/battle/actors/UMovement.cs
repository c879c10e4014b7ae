using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Turns and moves a pawn: by its own will, as its actions carry it, and when it is pushed or rushes forward.</summary>
public class UMovement : Component
{
    const float SlowestTurn = 5,
        FullTurn = 360;

    /// <summary>From the tables in degrees; once they are read, the share of a turn that is made in one frame.</summary>
    public float rotationSpeed { get; protected set; } = 200;

    /// <summary>Notifies change it; at 0 the pawn doesn't turn.</summary>
    public float rotationSpeedRate { get; set; } = 1;

    // In metres a second.
    public float tableGroundSpeed { get; protected set; } = 5;
    public float groundSpeed { get; set; } = 5;

    public APawn? MyPawn { get; private set; }
    public AAIPawn? MyAIPawn => MyPawn as AAIPawn;

    /// <summary>It neither turns nor walks by itself.</summary>
    public bool isDisableMovement { get; set; }

    /// <summary>The same, while the AI moves it in a chain skill.</summary>
    public bool isChainSkillTagMove { get; set; }

    /// <summary>It turns, but doesn't walk.</summary>
    public bool IsDisableMove { get; set; }
    public bool IsUpdateRootMotion { get; set; } = true;
    public bool isForceMove { get; protected set; }
    public bool isSkillRush { get; protected set; }

    public virtual Vector3 Velocity => Vector3.Zero;
    public virtual Vector3 Direction => Transform.Forward;
    public virtual Vector3 Destination => Vector3.Zero;

    /// <summary>Roots hold it where it stands. Nothing holds the tag hero.</summary>
    public bool IsBound => MyPawn is { IsRemoteTagActor: false } pawn && pawn.HasOnceBuff(EOnceApplyType.Binding);

    public virtual void PreStart() => MyPawn = Get<APawn>();

    public virtual void PreStart_InitializeCSV() => rotationSpeed = Math.Clamp(rotationSpeed, SlowestTurn, FullTurn) / FullTurn;

    public override void OnDestroyed() => MyPawn = null;

    public virtual void UpdateMovement(float DeltaTime)
    {
        if (MyPawn is { IsDisableMovement: false } && !isDisableMovement && !isChainSkillTagMove)
        {
            var direction = CalcActorDirection();
            ApplyActorRotation(DeltaTime, direction);
            if (!IsDisableMove)
                ApplyActorMove(DeltaTime, direction);
        }
        UpdateImposedMoves(DeltaTime);
    }

    /// <summary>All that moves the pawn without its will.</summary>
    protected void UpdateImposedMoves(float DeltaTime)
    {
        if (IsUpdateRootMotion)
        {
            CalcRootMotion(DeltaTime, out var rootMotionDelta);
            if (!IsBound)
                ApplyRootMotion(rootMotionDelta);
        }
        if (isForceMove)
            TickForceMoveing();
        else if (isSkillRush)
            TickSkillRush();
    }

    public void ApplyActorRotation(float DeltaTime, Vector3 NewDirection)
    {
        if (MyPawn is not { } pawn || Vectors.IsZero(NewDirection) || rotationSpeedRate <= 0)
            return;
        var share = rotationSpeed * pawn.InGameActorSpeed * rotationSpeedRate;
        pawn.ActorRotation = Angles.Blend(pawn.ActorRotation, Angles.Look(NewDirection), share);
    }

    /// <param name="RMDelta">How far its action has carried the pawn in this frame, on the ground and in the world's axes.</param>
    public void CalcRootMotion(float DeltaTime, out Vector3 RMDelta)
    {
        RMDelta = (MyPawn?.MyAnimComp?.GetRootMotionDelta() ?? Vector3.Zero).Flat();
        if (RMDelta != Vector3.Zero)
            RMDelta = Transform.DirectionToWorld(RMDelta);
    }

    /// <summary>Where it wants to look; nothing for no wish.</summary>
    public virtual Vector3 CalcActorDirection() => Vector3.Zero;

    public virtual void ApplyActorMove(float DeltaTime, Vector3 NewDirection) { }

    public virtual void ApplyRootMotion(Vector3 inDelta) { }

    public virtual void StartForceMoving(Vector3 inEndPos, float inDuration, Action? inFinished) { }

    public virtual void TickForceMoveing() { }

    public virtual void EndForceMoving(bool bIgnoreDelegate) { }

    public virtual void StartSkillRush(float inVelocity, float inAccel, float inMaxSpeed) { }

    public virtual void TickSkillRush() { }

    public virtual void EndSkillRush() { }
}
