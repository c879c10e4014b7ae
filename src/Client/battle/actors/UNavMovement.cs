using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public class UNavMovement : UMovement
{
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

    public NavAgent? MyNavAgent => Get<NavAgent>();
    public bool isAutoFocusDirection { get; set; } = true;
    public bool isAutoFocusDirectionDefault { get; set; } = true;
    public bool IsNavMoving => false;
    public virtual int BlockingPriority { get; set; }
    public virtual bool ActiveBlocking { get; set; }

    public void SetDestination(Vector3 inDest) { }

    public void SetDestination(AActor? inActor) { }

    public void StopDestination() { }

    public float TargetDistance(AActor? inTarget) => 0;

    public float TargetDistance(Vector3 inTarget, bool ignoreRadius) => 0;

    public bool IsReachedDestination(float inStopOffset) => false;

    public void BeginDashGroundSpeed(float inAccelerSpeed) { }

    public void EndDashGroundSpeed() { }
}
