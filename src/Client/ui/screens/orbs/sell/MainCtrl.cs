/*
 * Runs the sale of several items and owns the choice that the list, the places and the popups
 * read. A press on an item or the popup for choosing many changes the choice through RegSlot and
 * UnRegSlot, which redraw the sum, the count and both halves. The sell button opens a
 * confirmation, and that calls Sell. The server's answer then empties the choice or leaves it as
 * it was for another try.
 */
using System.Collections;
using Kestrin.Client.Orbs;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.OrbMultiSell;

/// <summary>Sells up to twenty orbs or emblems at once.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    public SellItemCtrl sellItemCtrl;
    public SellRegItemCtrl sellRegItemCtrl;
    public Popup.MainCtrl popupMainCtrl;
    public SceneObject disableSellObj;
    public Label titleLabel,
        regCountLabel,
        sellCostLabel;

    /// <summary>
    /// The gold before the sale, kept from the request until the answer so that the log can have
    /// it.
    /// </summary>
    int logOldGold;

    /// <summary>The sale is under way: another press sends nothing.</summary>
    bool isSelling;

    public EEquipItemType CurrentEquipItemType { get; private set; } = EEquipItemType.None;

    /// <summary>What will be sold, in the order in which it was chosen.</summary>
    public List<_ORB_INFO> RegOrbInfoList { get; } = [];

    protected internal override int TitleKey => TextKey.Orb_Sell;
    protected internal override string TopMenuTitle => Gear.Text(TextKey.Orb_Sell, TextKey.Emblem_Sell);

    Popup.SortPopup Sorter => Gear.ByKind<Popup.SortPopup>(popupMainCtrl.sortOrbCtrl, popupMainCtrl.sortEmblemCtrl);

    protected override IEnumerator SetUp()
    {
        CurrentEquipItemType = Gear.Kind;
        titleLabel.Text = Gear.Text(TextKey.Orb_List, TextKey.Emblem_List);
        popupMainCtrl.Init();
        // The places must exist before ShowRegistration fills them, and sorting must come before
        // it too, because sorting is what fills the list.
        sellRegItemCtrl.MakeSlot();
        sellItemCtrl.SetRoot(GearList.SavedView);
        Sorter.SortByDefault();
        ShowRegistration();
        yield break;
    }

    protected override void Run() { }

    public override void ReDrawRunningPlayerResource()
    {
        // The kind is None before SetUp and after the screen is left; there is nothing to redraw
        // then.
        if (CurrentEquipItemType == EEquipItemType.None)
            return;
        // Sorting reads the unworn items anew, so that sold ones leave the list.
        Sorter.Sort();
        ShowRegistration();
    }

    /// <summary>From 0; -1 for an item that isn't chosen. By number, because answers of the server replace the records.</summary>
    public int PlaceOf(_ORB_INFO item) => RegOrbInfoList.FindIndex(chosen => chosen.OrbNo == item.OrbNo);

    public void RegSlot(_ORB_INFO item) => RegSlot([item]);

    public void RegSlot(List<_ORB_INFO> items)
    {
        // The limit is checked against what is already chosen, not against the sum with the new
        // items. One more is accepted at 19 and refused at 20. A caller with several items must
        // keep within the limit itself, as the popup for choosing many does by clearing first and
        // taking no more than the maximum.
        if (RegOrbInfoList.Count >= ITEM_SELL_REG_MAX_COUNT)
        {
            UISystemDialog.ShowSlideMessage(TextKey.ItemSellMaxNoti);
            return;
        }
        RegOrbInfoList.AddRange(items);
        ShowRegistration();
    }

    public void UnRegSlot(_ORB_INFO item)
    {
        RegOrbInfoList.RemoveAll(chosen => chosen.OrbNo == item.OrbNo);
        ShowRegistration();
    }

    /// <summary>
    /// Draws nothing; whoever calls it while the screen is in use has to bring about a redraw
    /// afterwards.
    /// </summary>
    public void ClearRegSlot() => RegOrbInfoList.Clear();

    void ShowRegistration()
    {
        UpdateSellCost();
        regCountLabel.Text = $"{RegOrbInfoList.Count}/{ITEM_SELL_REG_MAX_COUNT}";
        sellItemCtrl.UpdateSlot();
        sellRegItemCtrl.UpdateSlot();
    }

    /// <summary>
    /// Items without a table row count as 0.
    /// </summary>
    public int GetSellCost() => RegOrbInfoList.Sum(item => Tables.GetOrbTable(item.OrbID)?.sell_cost ?? 0);

    public void UpdateSellCost()
    {
        StartNumberingOnce(GetSellCost(), 0, sellCostLabel, true, UGameStatices.LABEL_NUMBERING_TIME);
        // The object covers an empty choice as well as one whose items bring nothing.
        disableSellObj.SetActive(GetSellCost() == 0);
    }

    public void OnBtnSell()
    {
        if (RegOrbInfoList.Count == 0)
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Msg_OrbMultiSell);
        else if (RegOrbInfoList.Exists(item => Tables.GetOrbTable(item.OrbID)?.grade >= Gear.HighGrade))
            popupMainCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.HighGradeSellConfirm);
        else
            popupMainCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.SellConfirm);
    }

    public void OnBtnRegister() => popupMainCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.AllReg);

    public void OnBtnThumbnail() => sellItemCtrl.SetRoot(Orbs.MainCtrl.VIEW_TYPE.Thumnail);

    public void OnBtnList() => sellItemCtrl.SetRoot(Orbs.MainCtrl.VIEW_TYPE.List);

    /// <summary>The button that opens the window also closes it.</summary>
    public void OnBtnSort()
    {
        if (Sorter.IsActivePopup())
            Sorter.CloseWindow();
        else
            popupMainCtrl.OpenWindow(Gear.ByKind(Popup.MainCtrl.POPUP_TYPE.SortOrb, Popup.MainCtrl.POPUP_TYPE.SortEmblem));
    }

    public void Sell()
    {
        if (isSelling || RegOrbInfoList.Count == 0)
            return;
        // Set before sending, so that a second press during the request returns above.
        isSelling = true;
        logOldGold = Gear.Gold;
        UGameProtocol.instance.Req_ItemSellReq(
            ResponseItemSell_Success,
            ResponseItemSell_Fail,
            EServerSellItemType.Orb,
            RegOrbInfoList.ConvertAll(item => item.OrbNo)
        );
    }

    public void ResponseItemSell_Fail() => isSelling = false;

    public void ResponseItemSell_Success()
    {
        isSelling = false;
        // The log needs the sold items, so it has to run before the choice is cleared.
        OrbLog.Sold(RegOrbInfoList, logOldGold);
        ClearRegSlot();
        popupMainCtrl.sellConfirmCtrl.CloseWindow();
        RunningSceneInPlayerResourceUpdate();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        CurrentEquipItemType = EEquipItemType.None;
        isSelling = false;
        ClearRegSlot();
    }
}
