/*
 * Lays out the rewards of a won stage on cards, then brings in the closing buttons. OnActive fills
 * the cards through ActiveRewardItem, which starts PlayAnimation; that leads through
 * DelayShowButtons to ShowButtons and then to a tutorial, if one is due. The rewards are read from
 * Clear_ResultCtrl at each use, so the server's answer must be there before OnActive. If event
 * money is among them and no event is enabled yet, the event is requested, and its answer refills
 * the cards without repeating the animation.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using EStageType = Kestrin.Data.UTable_ThemaGroup.EStageType;

namespace Kestrin.Client.Battle;

/// <summary>The last step of a victory: a card for each reward, and then the buttons.</summary>
public abstract class RewardPanel : UIBaseCtrl
{
    /// <summary>The item whose name and picture come from the running event.</summary>
    const int EventMoney = 72;

    const float BeforeButtons = 0.35f;

    public SceneObject rootRewardPopup;

    public RewardCard[] rootReward;

    /// <summary>Take their place when they are too few. Rewards beyond these aren't shown.</summary>
    public RewardCard[] narrowReward = [];
    public ClipPlayer rewardAnimation,
        bottomAnimation;
    public Label stageName;
    public ResultButtons endButtons;

    /// <summary>
    /// A missing screen or answer counts as no rewards: no card is shown, but the buttons still
    /// follow.
    /// </summary>
    List<_REWARD_ITEM> Rewards => Get<Clear_ResultCtrl>()?.protocolRes?.Rewards ?? [];
    /// <summary>
    /// With three wide cards, three rewards use the wide set and four the narrow one, provided the
    /// panel has narrow cards.
    /// </summary>
    RewardCard[] Cards => Rewards.Count > rootReward.Length && narrowReward.Length > 0 ? narrowReward : rootReward;

    public void OnActive()
    {
        rootRewardPopup.SetActive(true);
        ActiveRewardItem(isItemSettingOnly: false);
        if (
            !Player.IsEnableOperationEvent
            && Rewards.Exists(reward => reward is { TableType: eTableType.ITEM, ItemID: EventMoney })
        )
            UGameProtocol.instance.Req_OperationEventReq(ResponseOperationEventInfoSuccess, null);
    }

    public void OnInactive()
    {
        rootRewardPopup.SetActive(false);
        endButtons.Hide();
    }

    public void ActiveRewardItem(bool isItemSettingOnly)
    {
        // Both sets are cleared, since only cards that receive a reward are switched on again.
        foreach (var card in rootReward.Concat(narrowReward))
            card.Object.SetActive(false);
        foreach (var (i, reward) in Rewards.Index())
            SetRewardItem(i, reward);
        // Comes after the cards are switched on or off, so that the grid lays out their final
        // state. The set in use needs at least one card, even without rewards.
        Cards[0].Above<Grid>()?.Reposition();
        stageName.Text = StageResult.Row is { } row ? Tables.GetGameStringTableText(row.ui_string) : "";
        // A refill must not start the sequence again, or the buttons and the tutorial would come
        // twice.
        if (!isItemSettingOnly)
            StartTask(PlayAnimation());
    }

    public void SetRewardItem(int inIndex, _REWARD_ITEM inRewardItem) => Cards.ElementAtOrDefault(inIndex)?.Show(inRewardItem);

    public void ResponseOperationEventInfoSuccess()
    {
        // The answer may arrive after the panel is gone.
        if (this.Lives())
            ActiveRewardItem(isItemSettingOnly: true);
    }

    IEnumerator PlayAnimation()
    {
        rewardAnimation.Play();
        while (rewardAnimation.IsPlaying())
            yield return null;
        yield return DelayShowButtons();
    }

    IEnumerator DelayShowButtons()
    {
        yield return Wait.Seconds(BeforeButtons);
        ShowButtons();
        TUTORIAL_ID? ownTutorial = StageResult.Kind switch
        {
            EStageType.DAILY => TUTORIAL_ID.ConditionAwaken,
            EStageType.INFINITYTOWER => TUTORIAL_ID.ConditionPromissTower,
            _ => null,
        };
        // A stage kind with a tutorial of its own doesn't fall back to the general check, even
        // when its own can't be started.
        if (ownTutorial is not { } tutorial)
            TutorialCheck();
        // While awakening is closed, its button would only say what opens it.
        else if (
            (tutorial != TUTORIAL_ID.ConditionAwaken || ContentsLocks.IsOpen(CONTENTS_LOCK.Awake))
            && Player.EnableCondtionTypeTutorial(tutorial)
        )
            AdditiveTutorial();
    }

    public void ShowButtons()
    {
        // Only the first item decides which extra button appears; orbs and heroes before it are
        // passed over.
        var firstItem = Rewards.Find(reward => reward.TableType == eTableType.ITEM);
        if (Get<UIStageClearCtrl>() is { } screen)
            endButtons.ShowAfterClear(screen, Tables.GetItemTable(firstItem?.ItemID ?? 0));
        bottomAnimation.Play();
    }
}

/// <summary>For one reward.</summary>
public sealed class Clear_RewardCtrl : RewardPanel;

/// <summary>For two or more.</summary>
public sealed class Clear_MultiRewardCtrl : RewardPanel;
