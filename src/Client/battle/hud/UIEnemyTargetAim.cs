using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The mark on the enemy that the leader has chosen.</summary>
public sealed class UIEnemyTargetAim : Component
{
    public APawn? enemyTarget { get; private set; }

    public void StartAimTarget(APawn? inEnemyTarget)
    {
        if (inEnemyTarget == enemyTarget)
            return;
        Object.SetActive(inEnemyTarget != null);
        enemyTarget = inEnemyTarget;
        if (inEnemyTarget != null && Object.ActiveInHierarchy)
            RestartTask(nameof(Cor_UpdateAimPositon));
    }

    public void EndAimTarget()
    {
        StopTask(nameof(Cor_UpdateAimPositon));
        Object.SetActive(false);
    }

    public override void OnDisabled()
    {
        enemyTarget = null;
        Object.SetActive(false);
    }

    /// <summary>Until the enemy is gone.</summary>
    IEnumerator Cor_UpdateAimPositon()
    {
        while (enemyTarget.Alive() is { IsDeath: false, IsGhostMode: false })
            yield return null;
        yield return null;
        Object.SetActive(false);
    }

    /// <summary>After the camera has moved, or the mark would trail behind its enemy.</summary>
    public override void OnLate()
    {
        if (enemyTarget.Lives())
            Transform.PlaceOver(enemyTarget.BodyCenter);
    }
}
