using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;

namespace Kestrin.Client.Battle;

/// <summary>The game all but stands still for a moment when a guard loses points; then these are counted off.</summary>
static class GuardCancelStop
{
    /// <summary>Seconds for both together.</summary>
    public const float GUARD_CANCEL_DELAY_TIME = 0.7f;

    static float Stiffen => Tables.GetClientDataToFloat(EClientGameDataID.GUARDCANCEL_StiffenTime) * 0.001f;
    static float StiffenDelay => Tables.GetClientDataToFloat(EClientGameDataID.GUARDCANCEL_StiffenDelayTime) * 0.001f;

    public static void Release() => UGameplayInfo.instance?.SetGameSpeed(EPriorityType.GuardCancel, false);

    public static IEnumerator Play(APawn monster)
    {
        if (UGameplayInfo.instance is not { } battle)
            yield break;
        battle.ShowUnitEffect(
            monster,
            battle.gameplayRes.skillGuardCancelFXPrefab,
            battle.gameplayRes.skillWeakBreakEffectBoneName
        );
        battle.SetGameSpeed(EPriorityType.GuardCancel, true);
        yield return Wait.Seconds(Stiffen);
        Release();
        yield return Wait.Seconds(StiffenDelay);
    }

    /// <summary>The time from one lost point to the next.</summary>
    public static Wait Step(int points) => Wait.Seconds((GUARD_CANCEL_DELAY_TIME - Stiffen - StiffenDelay) / Math.Max(1, points));
}
