using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A leader's movement: while the joystick is held the player steers, else the AI. Only one leader is ever steered.</summary>
public sealed class UInputNavMovement : UNavMovement
{
    static ESwitchInput curSwitchInputType,
        oldSwitchInputType;

    /// <inheritdoc cref="UGameplayInfo.LockJoystick"/>
    public static bool DisableJoystickInput => UGameplayInfo.instance is { IsJoystickLocked: true };
    public static bool IsActiveJoystick => curSwitchInputType == ESwitchInput.ESwitch_Joystick;

    /// <summary>Steps that the AI may take before a place is no longer the player's, in metres.</summary>
    const float PlaceSize = 1;

    Vector3? steeredTo;

    /// <summary>The leader stands where the player has steered it.</summary>
    public bool IsPlacedByPlayer => steeredTo != null;

    public ARemoteLeaderPawn? MyPawnForLeaderRemote => MyPawn as ARemoteLeaderPawn;

    public override void PreStart()
    {
        base.PreStart();
        if (MyPawn is not { IsLocalPlayer: true })
            return;
        // The leader before may have left in the middle of a skill, or of a run.
        UGameplayInfo.instance?.LockJoystick(EJoystickLock.LeaderIsBusy, false);
        curSwitchInputType = oldSwitchInputType = ESwitchInput.ESwitch_Nav;
    }

    bool IsSteered =>
        !DisableJoystickInput && MyPawn is { IsLocalPlayer: true } && UGameplayInfo.instance?.IsJoystickMoving() == true;

    public override void UpdateMovement(float DeltaTime)
    {
        // One blow follows the other without a moment in which the leader could move: the player must be able to break them off.
        if (IsSteered && MyAIPawn?.MyVuzuAI is { NextAIState: VuzuAI_Attack } ai)
            ai.NextAIState = VuzuAI_JoystickMoving;
        base.UpdateMovement(DeltaTime);
    }

    public override Vector3 CalcActorDirection()
    {
        var battle = UGameplayInfo.instance;
        var isSteered = IsSteered;
        if (isSteered)
            steeredTo = Transform.Position;
        else if (steeredTo is { } place && UGameStatices.GetDistance2D(place, Transform.Position) > PlaceSize)
            steeredTo = null;
        oldSwitchInputType = curSwitchInputType;
        curSwitchInputType = isSteered ? ESwitchInput.ESwitch_Joystick : ESwitchInput.ESwitch_Nav;
        if (curSwitchInputType != oldSwitchInputType)
            SwitchingInput();

        if (MyAIPawn?.MyVuzuAI is { } ai && isSteered != ai.IsAIState(VuzuAI_JoystickMoving))
        {
            if (isSteered)
                ai.NextAIState = VuzuAI_JoystickMoving;
            // What has just taken the joystick away keeps the state that it asked for.
            else if (ai.NextAIState == VuzuAI_JoystickMoving)
                ai.NextAIState = VuzuAI_Idle;
        }
        var direction = isSteered ? AsSeenOnScreen(battle?.joystickInput?.position ?? Vector2.Zero) : base.CalcActorDirection();
        battle?.CalculateFollowPosition(MyPawnForLeaderRemote);
        return direction;
    }

    static Vector3 AsSeenOnScreen(Vector2 stick)
    {
        UGameStatices.GetMainCameraAxes(out var forward, out var right);
        return Vectors.Unit(right * stick.X + forward * stick.Y);
    }

    public void SwitchingInput()
    {
        BlockingPriority = IsActiveJoystick ? CNav_LeaderJoystickPriority : CNav_LeaderAutoPriority;
        if (!IsActiveJoystick)
            return;
        MyNavAgent?.ResetPath();
        MyNavAgent?.Resume();
    }

    public override void ApplyActorMove(float DeltaTime, Vector3 NewDirection)
    {
        if (!IsActiveJoystick)
            base.ApplyActorMove(DeltaTime, NewDirection);
        else if (MyNavAgent is { } agent)
        {
            agent.Speed = WalkSpeed;
            agent.Velocity = NewDirection.Flat() * agent.Speed;
        }
    }
}
