using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A barrier that moves into the way, after some time or when the leader reaches it, and then blocks it for good.</summary>
public class ANavObstacle : Component
{
    public NavObstacle? navMeshObstacle;

    /// <summary>Its local position is where the visible barrier ends up.</summary>
    public Transform destination;
    public SceneObject? visualObject;
    public Collider? triggerCollider;

    /// <summary>The share of the movement in a second of battle time.</summary>
    public float obstacleMoveSpeed = 0.5f;

    /// <summary>Seconds of fighting after which it comes by itself.</summary>
    public float activeTime = 5;

    float lerpTime;

    public bool isTriggerEnter { get; private set; }

    static bool IsFighting =>
        UGameplayInfo.instance is { gameplayHUD: not { IsPlayingCinematic: true } } battle
        && battle.GetLocalLeaderRemote() is { MyVuzuAI: not { isPlayCinematicMode: true } };

    public override void OnCreated()
    {
        visualObject?.SetActive(false);
        SetCarving(false);
    }

    public override void OnStarted() => StartTask(ActiveTimeCheck());

    public override void OnTriggerEnter(Collider other)
    {
        if (StageScript.IsLeader(other))
            OnActive();
    }

    public void OnActive()
    {
        if (isTriggerEnter || visualObject == null)
            return;
        visualObject.SetActive(true);
        triggerCollider?.Enabled = false;
        isTriggerEnter = true;
        StartTask(MoveObstacle(visualObject.Transform));
    }

    IEnumerator ActiveTimeCheck()
    {
        while (activeTime > 0)
        {
            if (IsFighting)
                activeTime -= StageScript.Delta;
            yield return null;
        }
        OnActive();
    }

    IEnumerator MoveObstacle(Transform barrier)
    {
        while (lerpTime < 1)
        {
            barrier.LocalPosition = Vectors.Lerp(barrier.LocalPosition, destination.LocalPosition, lerpTime);
            lerpTime = MathF.Min(lerpTime + StageScript.Delta * obstacleMoveSpeed, 1);
            yield return null;
        }
        barrier.LocalPosition = destination.LocalPosition;
        SetCarving(true);
    }

    void SetCarving(bool carves)
    {
        navMeshObstacle?.Carving = carves;
        navMeshObstacle?.CarvingOnlyStationary = carves;
    }
}
