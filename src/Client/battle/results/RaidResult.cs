using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What the results of both raids have: a score above, rewards below, and buttons that slide in.</summary>
public abstract class RaidResult : Component
{
    const int EventItemType = 27;

    public SceneObject mainRoot,
        rootCollider,
        topUIRoot,
        bottomUIRoot,
        eventRewardRoot;

    public ClipPlayer animResultScore;
    public TweenPosition tweenPosButtonGroupComplete;
    public Button goLobbyButton,
        goRetryButton;
    public TextureWidget eventRewardTexture;
    public Sprite eventRewardIcon;
    public Label eventRewardName,
        eventRewardCount;

    /// <summary>The server takes the end of a battle only once.</summary>
    protected bool IsReported { get; set; }
    public bool IsPlayEndButtonAnimation { get; protected set; }
    public bool IsStageFail { get; set; }

    protected static UGameplayHUD_Adventrue? BattleHud => UGameplayInfo.instance?.gameplayHUD as UGameplayHUD_Adventrue;

    public void OnButtonAnimationEnd() => IsPlayEndButtonAnimation = true;

    public virtual void OnInactive()
    {
        mainRoot.SetActive(false);
        tweenPosButtonGroupComplete.Object.SetActive(false);
        eventRewardRoot.SetActive(false);
        ShowSections(false);
    }

    /// <summary>Clears the screen for the next state.</summary>
    protected void Reset(bool isShown)
    {
        Object.Send(nameof(OnInactive));
        mainRoot.SetActive(isShown);
        rootCollider.SetActive(isShown);
        if (isShown)
            ShowJoystick(false);
    }

    /// <summary>For good: nobody is revived after this.</summary>
    protected void HideBattle()
    {
        IsPlayEndButtonAnimation = false;
        BattleHud?.DisAppearEffect();
        BattleHud?.PlayerHealthBar?.DisableHpWarningHud();
        // The time may have run out while the boss was broken.
        BattleHud?.BreakTimeObject?.SetActive(false);
    }

    protected static void ShowJoystick(bool isShown) => UGameplayInfo.instance?.joystickInput?.Object.SetActive(isShown);

    protected void ShowSections(bool isShown)
    {
        topUIRoot.SetActive(isShown);
        bottomUIRoot.SetActive(isShown);
    }

    protected static void SlideIn(TweenPosition buttons)
    {
        buttons.Object.SetActive(true);
        buttons.Replay();
    }

    protected void PlayScoreAnimation()
    {
        animResultScore.Stop();
        animResultScore.Play();
    }

    /// <summary>How much of the running event's money the rewards hold.</summary>
    protected static int EventMoneyIn(List<_REWARD_ITEM> rewards) =>
        rewards.Find(reward => Tables.GetItemTable(reward.ItemID)?.type == EventItemType)?.ItemQty ?? 0;

    protected void ShowEventReward(int count)
    {
        eventRewardRoot.SetActive(true);
        eventRewardName.Text = Player.EventMoneyName;
        eventRewardCount.Text = $"x {count:N0}";
        // The item's own icon stands in until the event's picture has come.
        Tables.GetItemTable((int)UGameDefine.EItemID.OperationEventMoney)?.SetItemIcon(eventRewardIcon);
        Player.SetOperationEventItemTexture(
            eventRewardTexture,
            () => eventRewardIcon.Alive()?.Object.SetActive(eventRewardTexture.Picture == null)
        );
    }
}
