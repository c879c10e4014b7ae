/*
 * Shows the buttons that lead out of a finished battle, and starts the battle again by itself
 * during autoplay. ShowAfterClear and ShowAfterFail are the two ways in. Each plays its clip
 * through Appear, wires and shows the buttons that fit the result through Offer, and may start a
 * coroutine that retries after a delay. The same buttons serve victory and defeat, so each way in
 * also hides what doesn't apply to it.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The buttons that end a result screen. Whichever of its panels comes last shows them.</summary>
public sealed class ResultButtons : Component
{
    const string ClearClip = "UI_Animation_Adventrue(Clear_Button)",
        FailClip = "UI_Animation_Adventrue(Fail_Button)";

    /// <summary>Seconds until a repeated battle begins anew after a victory.</summary>
    const float ClearRetryDelay = 3;

    public ClipPlayer buttonsAnim;
    public Button goLobbyButton,
        goWorldButton,
        goSecretStageButton,
        goSummonButton,
        retryButton,
        nextStageButton,
        nextFloorButton;

    public void Hide() => Object.SetActive(false);

    /// <param name="reward">An item that can be used elsewhere brings a button that leads there.</param>
    public void ShowAfterClear(UIStageClearCtrl screen, UTable_Item? reward = null)
    {
        Appear(ClearClip, screen.OnButtonAnimationEnd);
        var hasNext = UIStageClearCtrl.IsNextStageAnFloor();
        var isTower = StageResult.Kind == UTable_ThemaGroup.EStageType.INFINITYTOWER;
        var itemType = (eItemType)(reward?.type ?? 0);
        Offer(goLobbyButton, UIStageClearCtrl.GoLobby);
        Offer(goWorldButton, UIStageClearCtrl.GoWorldMap);
        Offer(retryButton, UIStageClearCtrl.RetryStage, UIStageClearCtrl.IsEnableRetryStage());
        // Both buttons lead to NextMission and at most one is shown: the floor button in the
        // tower, the stage button elsewhere, neither when nothing follows.
        Offer(nextStageButton, UIStageClearCtrl.NextMission, hasNext && !isTower);
        Offer(nextFloorButton, UIStageClearCtrl.NextMission, hasNext && isTower);
        Offer(goSummonButton, UIStageClearCtrl.GoSummon, itemType is eItemType.TICKET or eItemType.UNIT_PIECE);
        Offer(goSecretStageButton, UIStageClearCtrl.GoSecretStage, itemType == eItemType.DUNGEON_PIECE);
        if (!hasNext)
            CloseRanks();
        if (Player.playerSceneData.isAutoPlay)
            StartTask(ActiveAutoRetry());
    }

    /// <param name="retryDelay">Seconds until a repeated battle begins anew.</param>
    public void ShowAfterFail(UIStageFailCtrl screen, float retryDelay)
    {
        Appear(FailClip, screen.OnButtonAnimationEnd);
        Offer(goLobbyButton, UIStageFailCtrl.GoLobby);
        Offer(goWorldButton, UIStageFailCtrl.GoWorldMap);
        Offer(retryButton, UIStageFailCtrl.RetryStage, UIStageClearCtrl.IsEnableRetryStage());
        // A defeat offers none of these, so they are switched off here in case an earlier showing
        // left them on.
        foreach (var button in (Button[])[nextStageButton, nextFloorButton, goSummonButton, goSecretStageButton])
            button.Object.SetActive(false);
        CloseRanks();
        if (Player.playerSceneData.isAutoPlay && !UIStageFailCtrl.bUserCanGiveup && !UIStageFailCtrl.bTimeOver)
            StartTask(AutoplayingResult(retryDelay));
    }

    static void Offer(Button button, Action exit, bool isShown = true)
    {
        // Whether the battle is being left is checked at the click, so a second tap during the
        // exit does nothing. With no UGameplayInfo the exit still runs.
        button.Clicked.Set(() =>
        {
            if (UGameplayInfo.instance is not { IsLeaving: true })
                exit();
        });
        button.Object.SetActive(isShown);
    }

    /// <summary>Where no way leads on, the retry takes its corner.</summary>
    void CloseRanks()
    {
        // Half the difference in width lines up the outer edges of centred widgets. With widths of
        // 200 and 160 and the next button at X 300, the retry goes to 320, and both end at 400.
        // Only the next button's place is read, so repeated calls give the same result.
        var narrower = nextStageButton.Get<Widget>()!.Width - retryButton.Get<Widget>()!.Width;
        retryButton.Transform.LocalPosition = retryButton.Transform.LocalPosition with
        {
            X = nextStageButton.Transform.LocalPosition.X + narrower / 2,
        };
    }

    void Appear(string clip, Action appeared)
    {
        Object.SetActive(true);
        // A clip that is already running isn't started over, but each call still starts its own
        // wait and so its own callback.
        if (!buttonsAnim.IsPlaying(clip))
            buttonsAnim.Play(clip);
        StartTask(WaitForClip(appeared));
    }

    IEnumerator WaitForClip(Action then)
    {
        while (buttonsAnim.IsPlaying())
            yield return null;
        then();
    }

    static IEnumerator ActiveAutoRetry()
    {
        yield return Wait.Seconds(ClearRetryDelay);
        UIStageClearCtrl.RetryStage();
    }

    static IEnumerator AutoplayingResult(float delay)
    {
        // Checked once, before the delay: a tutorial running at this moment cancels the automatic
        // retry altogether.
        if (Player.isTutorialRunning)
            yield break;
        yield return Wait.Seconds(delay);
        UIStageFailCtrl.RetryStage();
    }
}
