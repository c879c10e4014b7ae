using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Orbs.Popup.MainCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>
/// A popup about one item. It shows the item in a slot of its own and never keeps the one that it was given: the list fills its
/// cells with other items whenever it is redrawn.
/// </summary>
public abstract class ItemPopup : UIPopupCtrl
{
    public MainCtrl router;
    public OrbAndEmblemSlotBase item;

    /// <summary>For the game events: the gold when the request was sent.</summary>
    protected int logOldGold;

    /// <summary>Its request is under way: another press sends nothing.</summary>
    protected bool isRequesting;

    protected _ORB_INFO Record => item.ServerData;
    protected EquipCtrl Panel => router.screen.equipCtrl;

    protected string SlotName =>
        (item.itemType == EEquipItemType.Orb ? item.LocalData?.GetOrbSlotName() : item.LocalData?.GetEmblemSlotName()) ?? "";

    public void OpenWindow(OrbAndEmblemSlotBase inSlotBase)
    {
        Open();
        isRequesting = false;
        item.MakeSlot(Player.netPlayerData.FindOrbData(inSlotBase.ServerData.OrbNo)?.Record ?? inSlotBase.ServerData);
        Show();
    }

    /// <summary>Fills what the item's slot doesn't.</summary>
    protected virtual void Show() { }

    /// <summary>False while a request is under way.</summary>
    protected bool BeginRequest()
    {
        if (isRequesting)
            return false;
        isRequesting = true;
        logOldGold = Gear.Gold;
        return true;
    }

    /// <summary>Closes without what <see cref="UIPopupCtrl.CloseWindow"/> leads to.</summary>
    protected void Shut() => base.CloseWindow();

    protected void LeadTo(POPUP_TYPE next)
    {
        Shut();
        router.OpenWindow(next, item);
    }

    /// <summary>After work on the item: back to the popup that offers what can be done with it.</summary>
    protected void ReturnToItem()
    {
        Shut();
        Panel.UpdateEquipInfo();
        if (Record.UnitNo == 0)
        {
            router.screen.sortCtrl.ApplySort();
            router.OpenWindow(POPUP_TYPE.NoneEquipSelect, item);
        }
        else if (Panel.EquipItemList.Find(slot => slot.ServerData.OrbNo == Record.OrbNo) is { } worn)
            router.OpenWindow(POPUP_TYPE.Clear, worn);
    }
}
