/*
 * Turns a preview row, a type with an id, or an event's money into a picture, a name and a
 * tooltip. The preview overload looks up type and id and passes them to the other one. That one
 * and ShowEventMoney both go through Keep, which resets what the other may have left in a reused
 * slot, before they fill the card.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.WorldMap;

/// <summary>A reward's picture with its name and its tooltip. All reward lists of the world map are made of it.</summary>
public sealed class UIPreviewRewardSlot : UIBaseCtrl
{
    /// <summary>The numbers of a preview row's type.</summary>
    public enum EItemType
    {
        /// <summary>
        /// Table numbers are cast to this enum, and its values up to Orb are cast on to eTableType,
        /// so the order must not change.
        /// </summary>
        None,
        Item,
        Unit,
        Orb,

        /// <summary>An item without a tooltip.</summary>
        Title,
    }

    public UIItemStatInform card;
    public TextureWidget eventMoneyTexture;
    public ToolTipSender toolTipSender;
    public Label? label_ItemName;

    public EItemType itemType { get; private set; }
    public int itemID { get; private set; }
    public string RewardName { get; private set; } = "";

    public void SetPreviewSlot(int previewID)
    {
        var row = Tables.GetStagePreviewTable(previewID);
        // A missing row becomes None with id 0, which has no name.
        SetPreviewSlot((EItemType)(row?.table_type ?? 0), row?.reward_id ?? 0);
    }

    public void SetPreviewSlot(EItemType type, int id)
    {
        var name = type switch
        {
            EItemType.Item or EItemType.Title => Tables.GetItemTable(id)?.GetItemName(),
            EItemType.Unit => Tables.GetUnitTable(id)?.GetUnitName(),
            EItemType.Orb => Tables.GetOrbTable(id)?.GetOrbName(0),
            _ => null,
        };
        Keep(type, id, name ?? "", isEventMoney: false);
        card.SetItemStat(type == EItemType.Title ? eTableType.ITEM : (eTableType)type, id, 0);
        // Titles, and rewards without a name in the tables, lose the click on their tooltip
        // button.
        if (type == EItemType.Title || name == null)
            toolTipSender.toolTipBtn.Clicked.Clear();
    }

    public void ShowEventMoney()
    {
        const int Money = (int)UGameDefine.EItemID.OperationEventMoney;
        Keep(EItemType.Item, Money, Player.EventMoneyName, isEventMoney: true);
        // Reads the itemID that Keep has just set.
        card.SetItemStat(eTableType.ITEM, itemID, 0);
        // The item's own icon stands in until the event's picture has come.
        Player.SetOperationEventItemTexture(
            eventMoneyTexture,
            () => card.Alive()?.itemRoot.SetActive(eventMoneyTexture.Picture == null)
        );
    }

    void Keep(EItemType type, int id, string name, bool isEventMoney)
    {
        itemType = type;
        itemID = id;
        RewardName = name;
        Write(label_ItemName, name);
        // Switched off for ordinary rewards, so a slot that showed event money before doesn't keep
        // its picture.
        eventMoneyTexture.Object.SetActive(isEventMoney);
        toolTipSender.CustomToolTipTitle = isEventMoney ? name : "";
    }
}
