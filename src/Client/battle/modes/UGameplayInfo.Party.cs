using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Who fights on a side. Arrays by team slot have nothing in empty slots; all arrays stay the controller's own, to be read and not
/// changed.
/// </summary>
public partial class UGameplayInfo
{
    const float RingHeight = 0.1f;

    /// <summary>Degrees from the leader's facing at which partners follow, and metres between them.</summary>
    float secondaryRemoteMovingOffsetAngle,
        secondaryRemoteMovingOffset;

    public virtual ARemotePawn? GetLocalRemotePawn(ETeamSlotType inTeamSlot) => null;

    public virtual ARemoteLeaderPawn? GetLocalLeaderRemote() => null;

    /// <summary>The player's six slots.</summary>
    public virtual ARemotePawn?[] GetLocalRemotes() => [];

    /// <summary>The opponent's six slots; none where monsters are fought.</summary>
    public virtual ARemotePawn?[] GetMatchRemotes() => [];

    /// <summary>Whose party the player fights; nobody where monsters are fought.</summary>
    public virtual UNetworkUserData? Opponent => null;

    /// <summary>The player's first five slots: all but the tag hero's.</summary>
    public virtual ARemotePawn?[] GetLocalGameplayingRemotes() => [];

    public virtual ARemotePawn? GetRemotePawn(ARemotePawn inBelongToRemote, ETeamSlotType inTeamSlot) => null;

    /// <summary>The six slots of this hero's side.</summary>
    public virtual ARemotePawn?[] GetRemotes(ARemotePawn inBelongToRemote) => [];

    /// <summary>The partners on this hero's side, without gaps.</summary>
    public virtual ARemotePawn[] GetRemoteSecondarys(ARemotePawn inBelongToRemote) => [];

    /// <summary>A hero has been built.</summary>
    public virtual void StaticVar_AddRemotePawn(ARemotePawn inRemote) { }

    public int GetGamePlayingRemoteCount(ARemotePawn inBelongToRemote) =>
        inBelongToRemote.LeaderPawnForRemote?.GameplayingRemoteCount ?? 0;

    /// <summary>Partners 1 and 3 stand in a line on one side of the leader, 2 and 4 on the other.</summary>
    public void CalculateFollowPosition(ARemoteLeaderPawn? inLeaderRemote)
    {
        if (!inLeaderRemote.Lives())
            return;
        var position = inLeaderRemote.ActorPosition;
        var step = inLeaderRemote.ActorDirection * secondaryRemoteMovingOffset;
        var left = Vector3.Transform(step, Angles.Turn(0, -secondaryRemoteMovingOffsetAngle, 0));
        var right = Vector3.Transform(step, Angles.Turn(0, secondaryRemoteMovingOffsetAngle, 0));
        inLeaderRemote.followRemotePosition1 = position + left;
        inLeaderRemote.followRemotePosition2 = position + right;
        inLeaderRemote.followRemotePosition3 = position + 2 * left;
        inLeaderRemote.followRemotePosition4 = position + 2 * right;
    }

    /// <summary>
    /// A hero with its figure and its ring, yet to be sent its phases. Nothing, and a line in the log, when its rows or its figure are
    /// missing.
    /// </summary>
    protected ARemotePawn? CreateRemotePawn(
        UNetworkUnitData unit,
        int visualID,
        Vector3 position,
        Quaternion rotation,
        ESpawnActorType spawnType,
        ETeamSlotType slot,
        string objectName
    )
    {
        var figure = UGameStatices.SpawnUnitPrefabToGameObject(visualID, position, rotation, objectName);
        if (
            figure?.Get<UGameUnitPackage>()?.BuildRemotePawn(unit, visualID, spawnType, slot) != true
            || figure.Get<ARemotePawn>() is not { } hero
        )
        {
            Log.Error($"The hero {unit.unitTableID} can't be built: its rows or its figure are missing");
            World.Destroy(figure);
            return null;
        }
        var ring = (spawnType == ESpawnActorType.Spawn_MatchRemote, slot == ETeamSlotType.TeamSlot_Leader) switch
        {
            (false, true) => gameplayRes.leaderBottomRingPrefab,
            (false, false) => gameplayRes.remoteBottomRingPrefab,
            (true, true) => gameplayRes.enemyLeaderBottomRingPrefab,
            (true, false) => gameplayRes.enemyBottomRingPrefab,
        };
        hero.BottomRingObj = CreateAttachBottomRingMesh(figure, ring);
        return hero;
    }

    public static SceneObject? CreateAttachBottomRingMesh(SceneObject? parent, SceneObject? template)
    {
        if (!parent.Lives() || !template.Lives())
            return null;
        var ring = World.Copy(template, parent);
        ring.Transform.LocalRotation = Quaternion.Identity;
        ring.Transform.LocalPosition = new Vector3(0, RingHeight, 0);
        return ring;
    }
}
