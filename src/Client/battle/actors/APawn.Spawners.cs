using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(notifies)
/// <summary>What a pawn sends into the world.</summary>
public partial class APawn
{
    public bool SpawnProjectile(
        SceneObject? inPrefab,
        Vector3 inPosition,
        Vector3 inDirection,
        bool isTargetDirection,
        FHitData inHitData
    ) => false;

    public bool SpawnAreaExplosion(
        SceneObject? inPrefab,
        Vector3 inPosition,
        Vector3 inOffset,
        FHitData inHitData,
        bool isAutoTarget,
        bool isTraceGround,
        bool isNotifyCall,
        EAreaExplosionPositionType inPositionType
    ) => false;

    public bool SpawnAreaExplosion(
        SceneObject? inPrefab,
        Vector3 inPosition,
        Vector3 inOffset,
        FHitData inHitData,
        AActor? inTarget,
        bool isAutoTarget,
        bool isTraceGround,
        bool isNotifyCall,
        EAreaExplosionPositionType inPositionType
    ) => false;

    public bool SpawnSpiritPawn(
        SceneObject? inPrefab,
        Vector3 inPosition,
        Quaternion inRotation,
        Vector3 inScale,
        string inStartAnimName,
        bool isAutoTarget,
        bool isBillboard,
        bool isHittedStop
    ) => false;
}
