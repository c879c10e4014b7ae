/*
 * Shows a house's output at its level, raises that level for gold, confirms the opening of a
 * house, and tells when there is too little to gather. The level popups share ResourceLevelPopup,
 * which opens the window and fills in the current figures before the upgrade popup adds the next
 * level, cost and account limit. A press on upgrade passes the checks in OnBtnUpgrade, sends the
 * request, and on the answer applies it to screen.resourceCtrl, logs it and opens the same popup
 * again with the new level.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Expedition;

/// <summary>A popup that shows a house and what it makes at its level.</summary>
public abstract class ResourceLevelPopup : ExpeditionPopup
{
    /// <summary>Gold, ruby, stamina.</summary>
    public SceneObject[] currentCardType;
    public Label currentCountLabel,
        currentMaxLabel;

    public virtual void OpenWindow(ExpeditionSlotBase slot)
    {
        Open(slot);
        // A slot without a resource row, or with a card of no known kind, still opens the popup,
        // but its figures are not written.
        if (slot.LocalExpeditionResource is not { } level || ResourceKind.Of(slot.ServerCardData) is not { } kind)
            return;
        ShowOnly(currentCardType, kind.Index);
        currentCountLabel.Text = kind.Amount(level.create_item_hour);
        currentMaxLabel.Text = kind.Amount(level.create_item_max);
    }
}

/// <summary>Shows a house at its top level.</summary>
public sealed class ResourceCardUpGradeMaxCtrl : ResourceLevelPopup;

/// <summary>Raises a house's level for gold, and stays open for the next one.</summary>
public sealed class ResourceCardUpGradeCtrl : ResourceLevelPopup
{
    public SceneObject nextLevelRoot,
        maxLevelRoot,
        needAccountBox,
        upgradeBtnDisable,
        learEffect,
        frontEffectAttacheZone,
        preFrontEffect;
    public Label nextCountLable,
        nextMaxLable,
        needGoldLabel,
        titleLabel,
        currentLevelLabel,
        nextLevelLabel,
        needtAccountLevelLabel,
        maintitleLabel;

    /// <summary>
    /// Holds the effect spawned by the last upgrade, so that it can be removed before the next one
    /// and when the popup vanishes.
    /// </summary>
    readonly List<Transform> frontEffectList = [];

    public override void OpenWindow(ExpeditionSlotBase slot)
    {
        base.OpenWindow(slot);
        // Comes before the early return, so an effect left on from an earlier upgrade is off for
        // whatever slot is shown.
        learEffect.SetActive(false);
        if (slot.LocalExpeditionResource is not { } level || ResourceKind.Of(slot.ServerCardData) is not { } kind)
            return;
        titleLabel.Text = Say(kind.Description);
        maintitleLabel.Text = Say(kind.Title);
        currentLevelLabel.Text = $"Lv.{level.card_level}";
        // The next level is the row with the following id, so a house's levels must have
        // consecutive ids. No such row means the top level, and the next-level part gives way to
        // maxLevelRoot.
        var next = Tables.GetExpeditionResourceTable(level.id + 1);
        maxLevelRoot.SetActive(next == null);
        nextLevelRoot.SetActive(next != null);
        if (next != null)
        {
            nextCountLable.Text = kind.Amount(next.create_item_hour);
            nextMaxLable.Text = kind.Amount(next.create_item_max);
            nextLevelLabel.Text = $"Lv.{next.card_level}";
        }
        // An upgrade_id of 0 marks a level that cannot be raised, so a dash stands in place of a
        // cost.
        needGoldLabel.Text = level.upgrade_id == 0 ? "-       " : $"{level.upgrade_item_cost:N0}";
        // Gold equal to the cost is enough: 1,000 held against 1,000 keeps the normal colour, 999
        // takes the loss colour.
        needGoldLabel.Color = Held(EWalletType.Gold) < level.upgrade_item_cost ? Palette.LossLight : Palette.Parchment;
        var isTooEarly = !ResourceCtrl.IsOpenAccountLevel(level.upgrade_account_level);
        needAccountBox.SetActive(isTooEarly);
        upgradeBtnDisable.SetActive(isTooEarly);
        needtAccountLevelLabel.Text = Say(TextKey.Expedition_Upgrade_AccountLevel, level.upgrade_account_level);
    }

    public void OnBtnUpgrade()
    {
        // The card is captured here and handed on to the answer, so the answer is matched to the
        // card that was paid for.
        if (selectSlotBase is not { LocalExpeditionResource: { } level, ServerCardData: var card })
            return;
        // The first check that fails decides what the player sees: gold, then account level, then
        // top level. The request goes out when none of them stops it.
        if (Held(EWalletType.Gold) < level.upgrade_item_cost)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        else if (!ResourceCtrl.CheckLevel(level.upgrade_account_level))
            return;
        else if (level.upgrade_id == 0)
            UISystemDialog.ShowSlideMessage(TextKey.Expedition_ResourceUpgardeMax);
        else
            screen.Request.Send<ExpeditionUpgradeCardRes>(
                (done, failed) => Requests.RequestExpeditionResourceCardUpgrade(done, failed, card.CardNo),
                answer => ResponseUpgradeSuccess(answer, card)
            );
    }

    void ResponseUpgradeSuccess(ExpeditionUpgradeCardRes answer, _EXPEDITION_CARD card)
    {
        UGameStatices.Play2DSound(ESoundID.UI_Supply_LevelUp);
        // Must be read before Apply takes in the answer's UserBase, or the log could no longer
        // tell what was spent.
        var goldBefore = Held(EWalletType.Gold);
        screen.resourceCtrl.Apply(answer.Card, answer.UserBase);
        // Searched by CardNo after Apply, so the logged level is the one the list holds by then. A
        // card missing from the list logs level 0.
        var cell = screen.resourceCtrl.CardList.Find(cell => cell.ServerCardData.CardNo == card.CardNo);
        ResourceKind.Of(card)?.LogUpgrade(cell?.LocalExpeditionResource?.card_level ?? 0, goldBefore, answer.UserBase.Gold);
        // If the popup is no longer the active one, the upgrade has still been applied and logged;
        // just the redraw and the effect are left out.
        if (cell != null && IsActivePopup())
        {
            // OpenWindow switches learEffect off, so the effects have to start after it.
            OpenWindow(cell);
            frontEffectList.DestroyCells();
            learEffect.SetActive(true);
            frontEffectList.Add(UGameStatices.AddWidgetChild(frontEffectAttacheZone, preFrontEffect).Transform);
        }
        TutorialCheck();
    }

    public void OnBtnClose() => CloseWindow();

    protected override void Vanish()
    {
        frontEffectList.DestroyCells();
        learEffect.SetActive(false);
        base.Vanish();
    }
}

/// <summary>Asks before a house is opened.</summary>
public sealed class ResourceCardOpenConfirmCtrl : ExpeditionPopup
{
    public Label accountLevelLabel;

    public void OpenWindow(ExpeditionSlotBase slot)
    {
        Open(slot);
        accountLevelLabel.Text = Say(TextKey.Expedition_ResourceCardOpen, slot.LocalExpedition?.open_account_level ?? 0);
    }

    public void OnBtnConfirmBtn()
    {
        // Goes before CloseWindow, while the popup still has its slot.
        if (selectSlotBase is { } slot)
            screen.resourceCtrl.OpenCard(slot);
        CloseWindow();
    }
}

/// <summary>Says for a moment that a house holds too little to gather.</summary>
public sealed class ResourceWrongGatherCtrl : UIBaseCtrl
{
    public SceneObject rootWindow;
    public Label descLabel;

    public void OpenWindow(ExpeditionSlotBase slot)
    {
        // A call while the notice is up changes nothing: its text stays and no second closing is
        // scheduled.
        if (rootWindow.ActiveSelf)
            return;
        rootWindow.SetActive(true);
        if (slot.LocalExpeditionResource is { } level)
            descLabel.Text = Say(TextKey.TheresTooLittleYet, level.acquire_limit_qty);
        CallLater(nameof(CloseWindow), 1.5);
    }

    public void CloseWindow() => rootWindow.SetActive(false);

    /// <summary>
    /// A notice left up would keep rootWindow active, and OpenWindow turns calls away as long as it
    /// is.
    /// </summary>
    public override void OnDisabled() => CloseWindow();
}
