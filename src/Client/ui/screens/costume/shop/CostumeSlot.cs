/*
 * Shows one costume, or the hero's own look, in the state that the player's data and the shop's
 * goods give it. UpdateSlot is the one path to that state: it reads the data again, hides the
 * state marks and then turns on those that fit. A limited offer also starts a countdown, which
 * changes the cell by itself when the time runs out. Presses go to the screen, whose list calls
 * UpdateSlot again once the data has changed. CostumePrice fills the button for one or two prices.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Costume.Shop;

/// <summary>A costume, or the hero's own look: with its price and the time left to buy it, or with the way to wear it.</summary>
public sealed class CostumeSlot : UIBaseCtrl
{
    public SceneObject limitedBadgeObj,
        newMarkObj,
        possessionRibbonObj,
        limitedFinishRibbonObj,
        wearingObj,
        noPurchaseObj,
        noPossessionObj,
        selectObj,
        wearBtn,
        changeBtn;
    public TextureWidget thumbnailTexture;
    public Label nameLabel,
        limitedTimeLabel;
    public ProgressBar limitedTimeSlider;
    public CostumePrice price;

    MainCtrl? mainCtrl;

    /// <summary>The screen's hero; its number is 0 when it stands for a kind of hero.</summary>
    public UNetworkUnitData UnitData { get; private set; } = new();

    /// <summary>Its number is 0 while the costume isn't owned.</summary>
    public UNetworkCostumeData CostumeData { get; set; } = new();
    public UTable_CostumeInfo CostumeInfoTable { get; private set; } = new();
    public _GOODS? Goods { get; private set; }
    public _GOODS_ITEM? GoodsItem { get; private set; }
    public bool HasCostume { get; private set; }
    public bool IsDefaultSlot { get; private set; }
    public bool IsLimitedFinish { get; private set; }
    /// <summary>
    /// Without the test for 0, a kind of hero (number 0) would seem to wear a costume that nobody
    /// wears (also 0).
    /// </summary>
    public bool IsWearingSlot => UnitData.unitNo != 0 && UnitData.unitNo == CostumeData.useUnitNo;

    public UTable_Item? Item => Tables.GetItemTable(CostumeInfoTable.item_id);

    /// <summary>
    /// The row is made up here and carries the hero's unit id, by which SetNameAndThumbnail finds
    /// name and picture.
    /// </summary>
    public void MakeDefaultSlot(UNetworkUnitData hero, MainCtrl screen) =>
        MakeSlot(hero, new UTable_CostumeInfo { unit_visual_id = hero.unitTableID }, screen, true);

    public void MakeSlot(UNetworkUnitData hero, UTable_CostumeInfo row, MainCtrl screen, bool isDefault)
    {
        UnitData = hero;
        CostumeInfoTable = row;
        mainCtrl = screen;
        IsDefaultSlot = isDefault;
        price.SetClick(OnBtnBuy);
        UpdateSlot();
    }

    public void UpdateSlot()
    {
        // Takes the player's current record of the hero, so a changed EquipCostumeNo is seen; if
        // none is found, as may be for a kind of hero, the old one stays.
        UnitData = Player.netPlayerData.FindUnitData(UnitData.unitNo) ?? UnitData;
        SetLocalData();
        // Must stand between reading the data and SetSlotState: run later, it would hide the marks
        // just shown and stop the countdown just started.
        InitComponent();
        SetNameAndThumbnail();
        SetSlotState();
    }

    void SetLocalData()
    {
        var owned = Player.netPlayerData.costumeDatas.Values.FirstOrDefault(costume =>
            costume.costumeTableID == CostumeInfoTable.id
        );
        HasCostume = IsDefaultSlot || owned != null;
        CostumeData = owned ?? new UNetworkCostumeData(0, CostumeInfoTable.id, 0, true);
        // Without the shop's answer both of these are null, and a costume not owned then shows no
        // price.
        GoodsItem = Wardrobe.GoodsItemOf(CostumeInfoTable, mainCtrl?.ShopGoodsRes);
        Goods = Wardrobe.GoodsOf(CostumeInfoTable, mainCtrl?.ShopGoodsRes);
        // Starts over with each refresh; the countdown sets it again if the offer has ended.
        IsLimitedFinish = false;
    }

    /// <summary>Also stops the countdown, which would else cover a costume that was bought meanwhile.</summary>
    void InitComponent()
    {
        StopTask(nameof(CorBuyEndTime));
        // The selection mark isn't among these, so a refresh leaves the selected cell marked.
        SceneObject[] marks =
        [
            limitedBadgeObj,
            newMarkObj,
            possessionRibbonObj,
            limitedFinishRibbonObj,
            wearingObj,
            noPurchaseObj,
            noPossessionObj,
            wearBtn,
            changeBtn,
        ];
        foreach (var mark in marks)
            mark.SetActive(false);
        price.Show(null);
        HideTime();
    }

    void HideTime()
    {
        limitedTimeLabel.Text = "";
        limitedTimeSlider.Value = 0;
        limitedTimeSlider.Object.SetActive(false);
    }

    void SetNameAndThumbnail()
    {
        if (IsDefaultSlot && Tables.GetUnitTable(CostumeInfoTable.unit_visual_id) is { } hero)
        {
            nameLabel.Text = $"{Tables.GetGameStringTableText(TextKey.Default_Costume)} {hero.GetUnitName()}";
            thumbnailTexture.Picture = hero.GetUnitIconTexture();
        }
        else
            ShowCostume(nameLabel, thumbnailTexture);
    }

    public void ShowCostume(Label name, TextureWidget thumbnail)
    {
        name.Text = Item?.GetItemName() ?? "";
        thumbnail.Picture = Tables.GetGameImgTable(Item?.icon_id ?? 0)?.GetImgTexture();
    }

    /// <summary>
    /// The hero's own look offers the wear button while the hero has a costume on, since putting on
    /// the own look means taking that off. A costume that is neither owned nor on sale shows none
    /// of these marks.
    /// </summary>
    void SetSlotState()
    {
        if (IsDefaultSlot)
            (UnitData.EquipCostumeNo != 0 ? wearBtn : wearingObj).SetActive(true);
        else if (HasCostume)
        {
            OwnedState().SetActive(true);
            possessionRibbonObj.SetActive(true);
        }
        else if (Goods is { } goods)
        {
            price.Show(goods);
            newMarkObj.SetActive(goods.ShowNewYn);
            limitedBadgeObj.SetActive(goods.ShowLimitYn);
            if (goods.ShowLimitYn)
                RestartTask(nameof(CorBuyEndTime), goods);
        }
    }

    /// <summary>
    /// A costume on nobody can be worn if the player has a hero for it. One that is in use gives a
    /// kind of hero the wear button, which leads to the choice of hero. For an owned hero it
    /// depends on the wearer: if hero 12 wears it, hero 12 sees the wearing mark and hero 15 the
    /// change button.
    /// </summary>
    SceneObject OwnedState()
    {
        if (CostumeData.useUnitNo == 0)
            return mainCtrl?.HasUnitForCostume == true ? wearBtn : noPossessionObj;
        if (UnitData.unitNo == 0)
            return wearBtn;
        return IsWearingSlot ? wearingObj : changeBtn;
    }

    IEnumerator CorBuyEndTime(_GOODS goods)
    {
        // The end is converted so that it can be compared with GetNowTime. The length below is a
        // difference of two times from the same source and needs no conversion.
        var end = Player.GetServerUtcTimeToNow(goods.BuyEndTime);
        var length = goods.BuyEndTime - goods.BuyStarttime;
        limitedTimeSlider.Object.SetActive(true);
        // An offer that is already over skips the loop and goes straight to the finished state.
        while (end - Player.GetNowTime() is { Ticks: > 0 } left)
        {
            limitedTimeLabel.Text = MakeTimeLeftStr(left.TotalSeconds);
            // The share of the sale still left: 2.5 days of a 10-day offer give 0.25, so the bar
            // runs down towards 0.
            limitedTimeSlider.Value = (float)left.Ticks / length.Ticks;
            yield return Wait.Seconds(1);
        }
        HideTime();
        price.Show(null);
        limitedFinishRibbonObj.SetActive(true);
        noPurchaseObj.SetActive(true);
        // Nothing is sorted here; the cell moves to the ended ones at the list's next Sort.
        IsLimitedFinish = true;
    }

    public void SetSelectMark(bool isSelected) => selectObj.SetActive(isSelected);

    public void OnBtnSelect() => mainCtrl?.SelectCostume(this);

    public void OnBtnBuy() => mainCtrl?.popupCtrl.OpenWindow(PopupCtrl.POPUP_TYPE.Purchase, this);

    public void OnBtnWear()
    {
        if (IsDefaultSlot)
            mainCtrl?.UnEquipCostume(this);
        else
            mainCtrl?.CheckEquipCostume(this);
    }

    /// <summary>
    /// This button shows while another hero wears the costume, so the player is asked before it is
    /// taken from that hero.
    /// </summary>
    public void OnBtnChange() =>
        UISystemDialog.ShowPopupDialog_Two(
            TextKey.Costume_Change,
            TextKey.Costume_Change_Desc,
            TextKey.Change,
            TextKey.Cancel,
            ChangeCostume
        );

    void ChangeCostume() => mainCtrl?.CheckEquipCostume(this);
}

/// <summary>The button that buys a costume, in two forms: for one price, and for two that are due together.</summary>
public sealed class CostumePrice : Component
{
    public Button buy1Btn,
        buy2Btn;
    public Sprite buy1CostSprite,
        buy2Cost1Sprite,
        buy2Cost2Sprite;
    public Label buy1CostLabel,
        buy2Cost1Label,
        buy2Cost2Label;

    /// <summary>
    /// Both forms get the same action, so it doesn't matter which of them Show turns on.
    /// </summary>
    public void SetClick(Action buy)
    {
        buy1Btn.Clicked.Set(buy);
        buy2Btn.Clicked.Set(buy);
    }

    /// <summary>Without goods there is no button.</summary>
    public void Show(_GOODS? goods)
    {
        // Null goods compare as false in both lines, so both buttons go off; the same happens for
        // a count other than 1 or 2.
        buy1Btn.Object.SetActive(goods?.Price.Count == 1);
        buy2Btn.Object.SetActive(goods?.Price.Count == 2);
        if (goods?.Price is [var only])
            Show(only, buy1CostSprite, buy1CostLabel);
        else if (goods?.Price is [var first, var second])
        {
            Show(first, buy2Cost1Sprite, buy2Cost1Label);
            Show(second, buy2Cost2Sprite, buy2Cost2Label);
        }
    }

    static void Show(_GOODS_PRICE price, Sprite currency, Label amount)
    {
        UGameStatices.SetImage(UGameStatices.GetResourceID(price.PriceType), currency);
        amount.Text = $"{price.Price:N0}";
    }
}
