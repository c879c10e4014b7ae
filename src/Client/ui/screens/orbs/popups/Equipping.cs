/*
 * Puts an item on the hero shown, into a free slot or in place of what is worn there.
 * NoneEquipSelectCtrl looks for a worn item of the same slot: without one it sends the request
 * itself, otherwise it opens ChangeCtrl, where RegOrb sends it. Both ask CanWear before
 * RequestEquip, and the answer ends in ResponseRegOrbSuccess.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Orbs.Popup.MainCtrl;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>A popup from which an item is put on.</summary>
public abstract class EquipPopup : ItemPopup
{
    public Label titleLabel;

    /// <summary>Tells the player if the item's slot is closed.</summary>
    protected bool CanWear()
    {
        // Without a hero the answer is no, and no message shows.
        if (Panel.UnitInfoData is not { } hero)
            return false;
        // Orbs pass at once. Emblem slots count from 0: with two open, 0 and 1 pass and 2 is
        // refused.
        if (
            item.itemType == EEquipItemType.Orb
            || (int)item.emblemSlotNo < OrbRules.OpenEmblemSlots(Tables, hero.unitTableID, hero.ultimateGrade)
        )
            return true;
        UISystemDialog.ShowPopupDialog_One(TextKey.Equip_Emblem, TextKey.Not_Open_Emblem_Slot, TextKey.Confirm);
        return false;
    }

    protected void RequestEquip()
    {
        if (!BeginRequest())
            return;
        UGameProtocol.instance.Req_EquipOrbReq(
            ResponseRegOrbSuccess,
            ResponseRegOrbFail,
            Panel.UnitInfoData?.unitNo ?? 0,
            Record.OrbNo,
            (int)item.emblemSlotNo
        );
    }

    /// <summary>
    /// The popup stays open, and the player can try again.
    /// </summary>
    public void ResponseRegOrbFail() => isRequesting = false;

    /// <summary>
    /// Leaves isRequesting set; the next OpenWindow clears it.
    /// </summary>
    public void ResponseRegOrbSuccess(object result)
    {
        if (result is not EquipOrbRes answer)
            return;
        // Set before the redraw below, so that the redraw can already find it.
        Panel.EquipEffectNo = answer.equipOrb.OrbNo;
        UGameStatices.Play2DSound(ESoundID.OrbAndEmblem_Equip);
        router.screen.ReDrawRunningPlayerResource();
        OrbLog.Equipped(answer, logOldGold);
        // Not CloseWindow, which the popups override to sort the list or to lead back to the
        // choice.
        Shut();
        router.screen.TutorialCheck();
    }
}

/// <summary>An item that nobody wears, and what can be done with it.</summary>
public sealed class NoneEquipSelectCtrl : EquipPopup, ITakesAnswer<EquipOrbRes>
{
    protected override void Show() => titleLabel.Text = SlotName;

    /// <summary>
    /// An item without local data has no grade to compare, so it takes the plain sale.
    /// </summary>
    public void OnBtnSell() =>
        LeadTo(item.LocalData?.grade >= Gear.HighGrade ? POPUP_TYPE.HighGradeConfirm : POPUP_TYPE.SellConfirm);

    public void OnBtnUpgrade() => LeadTo(POPUP_TYPE.BuildUp);

    public void OnBtnOptionChange() => LeadTo(POPUP_TYPE.OptionChange);

    public void OnBtnEquip()
    {
        if (!CanWear())
            return;
        if (Panel.EquipItemList.Find(slot => slot.LocalData?.slot == item.LocalData?.slot) is not { } worn)
        {
            RequestEquip();
            return;
        }
        Shut();
        router.OpenWindow(POPUP_TYPE.Change, item, worn);
    }

    void ITakesAnswer<EquipOrbRes>.Take(EquipOrbRes answer) => ResponseRegOrbSuccess(answer);

    public override void CloseWindow()
    {
        router.screen.sortCtrl.ApplySort();
        Shut();
        // A tutorial also goes on when the player would rather keep what is worn.
        router.screen.TutorialCheck();
    }
}

/// <summary>An item beside the one whose slot it would take. The worn one is lost by the change.</summary>
public sealed class ChangeCtrl : EquipPopup
{
    public OrbAndEmblemSlotBase equipSlotBase;

    public void OpenWindow(OrbAndEmblemSlotBase inSlotBase, OrbAndEmblemSlotBase inEquipSlotBase)
    {
        // Fills the new item's slot and clears isRequesting; the worn item then goes into the
        // second slot.
        OpenWindow(inSlotBase);
        equipSlotBase.MakeSlot(inEquipSlotBase.ServerData);
        titleLabel.Text = $"{Gear.Text(TextKey.Orb, TextKey.Emblem)} {Tables.GetGameStringTableText(TextKey.Change)}";
    }

    public void RegOrb()
    {
        if (CanWear())
            RequestEquip();
    }

    /// <summary>
    /// Giving up the change leads back to the choice for the same item.
    /// </summary>
    public override void CloseWindow() => LeadTo(POPUP_TYPE.NoneEquipSelect);
}
