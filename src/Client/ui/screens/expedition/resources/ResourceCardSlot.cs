/*
 * Shows one house from its server card and keeps its stock counting up. MakeSlot finds the table
 * rows, sets the closed, locked and upgrade marks, then starts ItemCount if the house is
 * producing. That task refreshes ResourceCount and IsEnableHaveItem once a second; ResourceCtrl
 * reads them when the player gathers.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;

namespace Kestrin.Client.Expedition;

/// <summary>A house, which fills while the player looks on.</summary>
public sealed class ResourceCardSlot : ExpeditionSlotBase
{
    public SceneObject lockRoot,
        upgradeLockRoot,
        upgradeBtnDisableObj,
        mainBodyRoot,
        gatheringRoot,
        fullMark,
        closedAnimation;
    public Button upgradeBtn,
        getheringBtn;
    public Label nameLabel,
        resourceCountLabel,
        lockAccountLevelLabel,
        upgradeBtnLabel;
    public Sprite fillSprite;

    public int ResourceCount { get; private set; }
    public bool IsEnableHaveItem { get; private set; }

    public override void MakeSlot(object data)
    {
        var card = ServerCardData = (_EXPEDITION_CARD)data;
        var level = LocalExpeditionResource = Tables.GetExpeditionResourceTable(card.CardId);
        // Without a resource row, CardId itself is taken as the expedition id.
        LocalExpedition = Tables.GetExpeditionResourceAndSystemCardTable(level?.expedition_id ?? card.CardId);
        if (LocalExpedition is not { } kind)
            return;
        nameLabel.Text = level == null ? Say(kind.name_ui_string) : $"Lv.{level.card_level} {Say(kind.name_ui_string)}";
        lockAccountLevelLabel.Text = Say(TextKey.Expedition_Upgrade_AccountLevel, kind.open_account_level);

        var isClosed = card.CardStatusType == eCardStatusType.CLOSE;
        // Locked means closed with the account level too low. A closed house that the player's
        // level allows plays closedAnimation instead.
        var isLocked = isClosed && !ResourceCtrl.IsOpenAccountLevel(kind.open_account_level);
        var canUpgrade = level is { upgrade_id: not 0 } && ResourceCtrl.IsOpenAccountLevel(level.upgrade_account_level);
        lockRoot.SetActive(isClosed);
        mainBodyRoot.SetActive(!isClosed);
        gatheringRoot.SetActive(false);
        closedAnimation.SetActive(isClosed && !isLocked);
        upgradeLockRoot.SetActive(isLocked);
        upgradeBtn.Object.SetActive(!isLocked);
        upgradeBtnLabel.Text = Say(isClosed ? TextKey.Clear : TextKey.Enhance);
        upgradeBtnDisableObj.SetActive(!isClosed && !canUpgrade);
        if (IsProducing(card) && IsActive)
            RestartTask(nameof(ItemCount));
    }

    IEnumerator ItemCount()
    {
        if (LocalExpeditionResource is not { } level)
            yield break;
        while (true)
        {
            // Worked out from the start time at each pass, not added up, so a late or missed
            // second loses nothing.
            ResourceCount = ExpeditionRules.Produced(
                level,
                Player.GetNowTime() - Player.GetServerUtcTimeToNow(ServerCardData.BeginDateTime)
            );
            // With acquire_limit_qty 10 and create_item_max 200, a count of 50 can be gathered and
            // fills the bar to 0.25.
            IsEnableHaveItem = ResourceCount >= level.acquire_limit_qty;
            var isFull = ResourceCount >= level.create_item_max;
            gatheringRoot.SetActive(IsEnableHaveItem);
            fullMark.SetActive(isFull);
            resourceCountLabel.Text = $"+{ResourceCount:N0}";
            fillSprite.FillAmount = (float)ResourceCount / level.create_item_max;
            // A full house needs no more ticks; the next MakeSlot on a producing card starts the
            // count again.
            if (isFull)
                yield break;
            yield return Wait.Seconds(1);
        }
    }
}
