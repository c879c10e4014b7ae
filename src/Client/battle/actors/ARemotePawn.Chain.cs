using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What a chain skill and its camera keep on the hero.</summary>
public partial class ARemotePawn
{
    // The line of sight begins so far behind the camera and is so long.
    const float SightBehindCamera = 500,
        SightLength = 3000;

    const float DefaultActionBlend = 0.1f;

    readonly List<APawn> pickingHiddenPawns = [],
        tempPickingPawns = [];
    readonly List<Hit> sightHits = [];
    bool bActivatePickingHidden;

    /// <summary>Where the leader stood before it made room for the tag hero, and where it steps to.</summary>
    public Vector3 TagCurrentPosition { get; protected set; }
    public Vector3 TagTargetPosition { get; protected set; }

    /// <summary>Effects that belong to the camera's film; skipping that ends them.</summary>
    public List<SceneObject> chainCameraEffect { get; } = [];
    public float chainCameraSkipFrame { get; set; }
    public bool isChainSkillCameraSkip { get; set; }

    /// <summary>Whether its chain skill is shown as a film.</summary>
    public bool IsChainSkillDirector() => IsLocalPlayer && UClientGameDataUtil.clientData.isChainSkillDirector;

    public void RestartDefaultAction() => MyAnimComp?.SetNextTickAction(MyAnimComp.defaultActionName, DefaultActionBlend);

    /// <summary>Slows the world for so many seconds, once a hero of its party has set off a chain skill.</summary>
    public void OnChainSkillGameSpeed(float inTime)
    {
        var hasActuator =
            LeaderPawnForRemote is { chainSkillActuatorSlotType: not ETeamSlotType.TeamSlot_INVALID and var slot }
            && Battle?.GetRemotePawn(this, slot) != null;
        // A tag hero who is called directly starts the chain skill itself, and its leader notes no slot.
        if (hasActuator || Battle is { isTagChainSkill: true } && Battle.ActuatorChainSkillPawn == this)
            Battle?.SetRemainingWorldSpeed(inTime, EPriorityType.ChainSkill_NotifySlow);
    }

    // --- those who stand between it and the camera ---

    public void StartPickingHidden() => bActivatePickingHidden = true;

    public void EndPickingHidden()
    {
        bActivatePickingHidden = false;
        ShowAllButPicked();
    }

    void UpdatePickingHidden()
    {
        if (Battle?.localCamera?.Transform.Position is not { } eye)
            return;
        var direction = UGameStatices.GetDirection(eye, ActorCenterPosition);
        var sight = new Ray(eye - direction * SightBehindCamera, direction);
        foreach (var hit in Physics.RayAll(sight, SightLength, 1 << Object.Layer, sightHits))
        {
            if (hit.Object.Get<APawn>() is not { } pawn || pawn == this)
                continue;
            tempPickingPawns.Add(pawn);
            if (pickingHiddenPawns.Contains(pawn))
                continue;
            pawn.MyActorMatColor?.PushHiddenMesh();
            pickingHiddenPawns.Add(pawn);
        }
        ShowAllButPicked();
    }

    void ShowAllButPicked()
    {
        for (var i = pickingHiddenPawns.Count - 1; i >= 0; i--)
        {
            if (tempPickingPawns.Contains(pickingHiddenPawns[i]))
                continue;
            pickingHiddenPawns[i].MyActorMatColor?.PopHiddenMesh();
            pickingHiddenPawns.RemoveAt(i);
        }
        tempPickingPawns.Clear();
    }
}
