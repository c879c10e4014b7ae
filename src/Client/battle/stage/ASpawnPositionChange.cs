using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>On a point or its parent, while it is enabled: the point lies beside a monster or the leader, wherever they are.</summary>
public class ASpawnPositionChange : Component
{
    public enum TargetType
    {
        Monster,
        Player,
    }

    public TargetType targetType;

    /// <summary>The monster's spawn key.</summary>
    public int targetUniqueKey;

    /// <summary>Along the target's own axes.</summary>
    public Vector3 add_position;

    public APawn? GetTargetPawn() =>
        targetType == TargetType.Monster ? StageScript.FindLiving(targetUniqueKey)
        : UGameplayInfo.instance is UGameplayInfo_Adventrue stage
        && stage.GetLocalLeaderRemote() is ARemoteLeaderPawn { IsDeath: false } leader
            ? leader
        : null;

    /// <summary>False without a target. The position stays on ground that the target could walk to in a straight line.</summary>
    public bool CalculatePosition(out Vector3 position)
    {
        position = Vector3.Zero;
        if (GetTargetPawn() is not { } target)
            return false;
        position = target.ActorPosition + target.Transform.DirectionToWorld(add_position);
        if (target.Get<NavAgent>() is { IsOnMesh: true } agent && agent.Ray(position, out var blocked))
            position = blocked;
        return true;
    }
}

/// <summary>A point that may follow a pawn, and that keeps the position of one spawn from its circle to its arrival.</summary>
public abstract class AMovableSpawnPoint : ASpawnPointBase
{
    Vector3 targetPositionTemp;

    public ASpawnPositionChange? SpawnPositionChange { get; private set; }
    public bool IsEnableSpwanPositinChange => SpawnPositionChange is { Enabled: true };

    public override void OnCreated()
    {
        base.OnCreated();
        SpawnPositionChange = Get<ASpawnPositionChange>() ?? Object.Parent?.Get<ASpawnPositionChange>();
    }

    public override Vector3 GetSpawnPosition(bool isRefresh)
    {
        if (!isRefresh)
            return targetPositionTemp;
        IsUpdatePosition = true;
        return targetPositionTemp = ChoosePosition() ?? targetPositionTemp;
    }

    /// <summary>Nothing keeps the position of the last spawn.</summary>
    protected virtual Vector3? ChoosePosition() =>
        SpawnPositionChange is { Enabled: true } change && change.CalculatePosition(out var beside)
            ? beside
            : base.GetSpawnPosition(true);
}
