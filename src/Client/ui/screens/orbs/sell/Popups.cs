/*
 * Leads from the selling screen to its sorting, choosing and confirming popups. OpenWindow turns a
 * type into one of the popups, which share a base that ties them to the screen. Choosing many
 * replaces the screen's choice; the question about valuable items leads to the confirmation, and
 * that starts the sale on the screen.
 */
using Kestrin.Client.Orbs;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.OrbMultiSell.Popup;

/// <summary>Opens the selling screen's popups.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        SortOrb,
        SortEmblem,
        AllReg,
        SellConfirm,
        HighGradeSellConfirm,
    }

    public SortOrbCtrl sortOrbCtrl;
    public SortEmblemCtrl sortEmblemCtrl;
    public AllRegCtrl allRegCtrl;
    public SellConfirmCtrl sellConfirmCtrl;
    public HighLevelWarringCtrl highLevelWarringCtrl;

    /// <summary>Titles the popups for the kind on sale.</summary>
    public void Init()
    {
        var title = Gear.Text(TextKey.Orb_Sell, TextKey.Emblem_Sell);
        sellConfirmCtrl.titleLabel.Text = title;
        highLevelWarringCtrl.titleLabel.Text = title;
    }

    public void OpenWindow(POPUP_TYPE type)
    {
        // A value without a popup gives null, and then nothing opens.
        SalePopup? popup = type switch
        {
            POPUP_TYPE.SortOrb => sortOrbCtrl,
            POPUP_TYPE.SortEmblem => sortEmblemCtrl,
            POPUP_TYPE.AllReg => allRegCtrl,
            POPUP_TYPE.SellConfirm => sellConfirmCtrl,
            POPUP_TYPE.HighGradeSellConfirm => highLevelWarringCtrl,
            _ => null,
        };
        popup?.OpenWindow();
    }
}

public abstract class SalePopup : UIPopupCtrl
{
    /// <summary>
    /// The full name is needed because MainCtrl alone means the popups' opener here.
    /// </summary>
    public OrbMultiSell.MainCtrl mainCtrl;

    public virtual void OpenWindow() => Open();
}

/// <summary>Chooses all items of some slots and grades. The ticks stay until the screen is left.</summary>
public sealed class AllRegCtrl : SalePopup
{
    public Toggle[] slotTypeToggles,
        gradeTypeToggles;

    /// <summary>By slot, then by grade, as far as these are ticked; then as listed.</summary>
    public List<_ORB_INFO> GetRegOrbInfoList()
    {
        // A group without a tick sets no limit: with one slot ticked and no grade, items of that
        // slot are taken whatever their grade.
        var bySlot = slotTypeToggles.Any(toggle => toggle.Value);
        var byGrade = gradeTypeToggles.Any(toggle => toggle.Value);
        // Without this, two groups without ticks would let everything through.
        if (!bySlot && !byGrade)
            return [];
        // Slots count from 0 but grades from 1, hence the minus one. The sort is stable, so equal
        // items keep the list's order. The cut comes after it: with both slots ticked, 15 items of
        // slot 0 and 10 of slot 1 give all 15 and the first five of slot 1.
        return
        [
            .. mainCtrl
                .sellItemCtrl.OrbDataList.Where(item => !bySlot || slotTypeToggles[item.SlotIndex].Value)
                .Where(item => !byGrade || gradeTypeToggles[(int)item.itemGrade - 1].Value)
                .OrderBy(item => bySlot ? item.SlotIndex : 0)
                .ThenBy(item => byGrade ? (int)item.itemGrade : 0)
                .Take(ITEM_SELL_REG_MAX_COUNT)
                .Select(item => item.Record),
        ];
    }

    public void OnBtnReg()
    {
        // The ticked items replace the earlier choice. Clearing first also keeps RegSlot from
        // refusing them because the places are full. With nothing ticked the choice ends up empty.
        mainCtrl.ClearRegSlot();
        mainCtrl.RegSlot(GetRegOrbInfoList());
        CloseWindow();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var toggle in slotTypeToggles.Concat(gradeTypeToggles))
            toggle.Value = false;
    }
}

/// <summary>One more question when valuable items are among the chosen.</summary>
public sealed class HighLevelWarringCtrl : SalePopup
{
    public Label titleLabel;

    public void OnBtnConfirm()
    {
        CloseWindow();
        mainCtrl.popupMainCtrl.OpenWindow(MainCtrl.POPUP_TYPE.SellConfirm);
    }
}

/// <summary>Names the sum. The screen closes it when the sale has gone through.</summary>
public sealed class SellConfirmCtrl : SalePopup
{
    public Label titleLabel,
        contentLabel,
        sellCostLabel;

    public override void OpenWindow()
    {
        Open();
        // One item is asked about in the words for its kind, several by a text that takes their
        // number.
        var count = mainCtrl.RegOrbInfoList.Count;
        contentLabel.Text =
            count == 1
                ? Gear.Text(TextKey.Orb_Sell_Confirm, TextKey.Emblem_Sell_Confirm)
                : string.Format(Tables.GetGameStringTableText(TextKey.GearSellMany), count);
        StartNumberingOnce(mainCtrl.GetSellCost(), 0, sellCostLabel, true, UGameStatices.LABEL_NUMBERING_TIME);
    }

    /// <summary>
    /// The window stays open while the request runs, so after a failure the player can press again.
    /// </summary>
    public void OnBtnSell() => mainCtrl.Sell();
}
