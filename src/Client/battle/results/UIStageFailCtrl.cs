/*
 * Runs the defeat screen, which a give-up or a time-out opens at EState_YouDied. OnChangeState
 * records the step, keeps isGameOver in line with it, closes the panels by message and opens the
 * one that belongs to the step. The flags are static, so they can be read without a reference to
 * the screen, and OnDestroyed clears the two that tell how the battle ended. The exits go through
 * StopAndLeave, apart from the retry, which has its own condition.
 */
using Kestrin.Engine;
using static Kestrin.Client.UPlayerSceneData;

namespace Kestrin.Client.Battle;

/// <summary>The screen of a defeat. Each step is a panel on the same object; a revival leads back into the battle.</summary>
public sealed class UIStageFailCtrl : Component
{
    public enum EStageFailState
    {
        EState_Inactive,
        EState_YouDied,
        EState_StageFailExp,
        EState_FirstFailreward,
        EState_DeadGuide,
        EState_Max,
    }

    public SceneObject rootResultObject,
        rootCollider;

    /// <summary>The player has given up.</summary>
    public static bool bUserCanGiveup { get; set; }
    public static bool bTimeOver { get; set; }

    /// <summary>The screen is open.</summary>
    public static bool isGameOver { get; set; }

    /// <summary>
    /// Begins on a value that stands for no step, so that the first change always differs from it.
    /// </summary>
    public EStageFailState State { get; private set; } = EStageFailState.EState_Max;

    /// <summary>The last buttons have appeared.</summary>
    public bool IsPlayEndButtonAnimation { get; private set; }

    public void OnChangeState(EStageFailState newState)
    {
        if (newState == State)
            return;
        State = newState;
        // The steps in between leave the flag alone: it rises with EState_YouDied, stays up
        // through the experience and reward steps, and falls with EState_Inactive.
        if (newState is EStageFailState.EState_Inactive or EStageFailState.EState_YouDied)
            isGameOver = newState == EStageFailState.EState_YouDied;
        // Closes the former panel before the switch opens the next; the other way round, the new
        // one would be closed as well.
        Object.Send(nameof(Fail_YouDiedCtrl.OnInactive));
        rootResultObject.SetActive(newState != EStageFailState.EState_Inactive);
        rootCollider.SetActive(newState != EStageFailState.EState_Inactive);
        switch (newState)
        {
            case EStageFailState.EState_YouDied:
                Get<Fail_YouDiedCtrl>()?.OnActive();
                break;
            case EStageFailState.EState_StageFailExp:
                Get<Fail_ResultCtrl>()?.OnActive();
                break;
            case EStageFailState.EState_FirstFailreward:
                Get<Fail_FirstFailrewardCtrl>()?.OnActive();
                break;
            case EStageFailState.EState_DeadGuide:
                Get<Fail_DeadGuideCtrl>()?.OnActive();
                break;
        }
    }

    public void OnPauseMenu_UserGiveup()
    {
        // Set first, because the panel opens within the next call and can then already read the
        // reason.
        bUserCanGiveup = true;
        OnChangeState(EStageFailState.EState_YouDied);
    }

    public void OnTimeOver()
    {
        // Only the first time-out acts; later calls would otherwise bring the screen back to its
        // first step.
        if (bTimeOver)
            return;
        bTimeOver = true;
        EndAlarm();
        OnChangeState(EStageFailState.EState_YouDied);
    }

    /// <summary>
    /// Shared with the region raid's result, which stops the same alarm. Without player data, or
    /// with another kind of HUD, that part is skipped.
    /// </summary>
    internal static void EndAlarm()
    {
        UInGamePlayerData.instance?.isPlayingAlarm = false;
        (UGameplayInfo.instance?.gameplayHUD as UGameplayHUD_Adventrue)?.StopAlarm();
    }

    public void OnButtonAnimationEnd()
    {
        // Counts only while a step is showing, not for an animation that runs out after closing.
        if (State is not (EStageFailState.EState_Inactive or EStageFailState.EState_Max))
            IsPlayEndButtonAnimation = true;
    }

    public override void OnDestroyed()
    {
        // Static values survive the screen, and a leftover bTimeOver would make OnTimeOver ignore
        // the next battle's time-out.
        bUserCanGiveup = false;
        bTimeOver = false;
    }

    // --- the ways out; all but the retry end repeated battles ---

    public static void GoSummonPage() => StopAndLeave(EReturnLobbyType.Summon);

    public static void GoHeroPage() => StopAndLeave(EReturnLobbyType.HeroManage);

    public static void GoLobby() => StopAndLeave(EReturnLobbyType.Lobby);

    public static void GoWorldMap() => StopAndLeave(EReturnLobbyType.World);

    public static void RetryStage()
    {
        // During the tutorial the button does nothing.
        if (!Player.isTutorialRunning)
            StageResult.Leave(EReturnLobbyType.Retry);
    }

    static void StopAndLeave(EReturnLobbyType where)
    {
        // Switched off before leaving, so that Leave already finds the repetition ended.
        Player.playerSceneData.isAutoPlay = false;
        StageResult.Leave(where);
    }
}
