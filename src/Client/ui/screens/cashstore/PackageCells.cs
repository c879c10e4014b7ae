/*
 * Fills the cells in which packages and their contents are shown. MakeSlot receives the server's
 * record as a plain object, casts it or hands it to TakeGoods, and then writes the labels from it
 * and from the tables. The monthly popup's cell also gathers its items and passes them to
 * GoodsContents, which makes an item cell for each. ResetPriceLabel writes the price alone and
 * reads the goods of the cell, so MakeSlot calls it only after these are set.
 */
using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>One item inside goods.</summary>
public sealed class CashStoreLuckyBoxInItemSlot : CashStoreSlotBase
{
    public UIItemStatInform picture;
    public Label descLabel,
        rewardCountLabel;

    public override void MakeSlot(CSVData? inLocalData, object inServerData, bool isNotAttached)
    {
        var item = (_GOODS_ITEM)inServerData;
        // The table type decides in which table the id is looked up. If no name is found, the
        // label keeps the text it already has.
        descLabel.Text =
            item.eTableType switch
            {
                eTableType.ORB => Tables.GetOrbTable(item.ItemId)?.GetOrbName(0),
                eTableType.UNIT => Tables.GetUnitTable(item.ItemId)?.GetUnitName(),
                _ => Tables.GetItemTable(item.ItemId)?.GetItemName(),
            } ?? descLabel.Text;
        rewardCountLabel.Text = $"x{item.ItemQty:N0}";
        picture.SetItemStat(item.eTableType, item.ItemId, 1);
    }

    /// <summary>
    /// An item has no price of its own; the price belongs to the goods around it.
    /// </summary>
    public override void ResetPriceLabel() { }
}

/// <summary>The items inside goods, a cell for each.</summary>
public sealed class GoodsContents : Component
{
    public Grid grid;
    public SceneObject preItemSlot;

    readonly List<CashStoreLuckyBoxInItemSlot> itemList = [];

    public void Show(IEnumerable<_GOODS_ITEM> items)
    {
        // The old cells go first, so that showing other goods replaces the contents instead of
        // adding to them.
        itemList.DestroyCells();
        foreach (var item in items)
            itemList.AddSlot(grid, preItemSlot).MakeSlot(null, item, false);
        // The layout waits until the last cell is in the grid. The list may also stand outside a
        // scroll view, in which case there is nothing to reset.
        grid.Reposition();
        grid.Above<ScrollView>()?.ResetPosition();
    }
}

/// <summary>One of the three packages in the monthly popup.</summary>
public sealed class CashStoreMonthlyPopupInItemSlot : CashStoreSlotBase
{
    public Label productNameLabel,
        haveCountLabel;
    public GoodsPrice price;
    public GoodsContents contents;
    public Button purchaseCashBtn;

    public override void MakeSlot(CSVData? inLocalData, object inServerData, bool isNotAttached)
    {
        productServerData = (_GOODS)inServerData;
        // The sources are tried in this order, and only null leads on to the next: an empty list
        // from the first one ends the search. This must come before contents.Show, which reads
        // HaveItemList.
        SetHaveItemList(
            World.Find<CashStoreMainCtrl>()?.ProductList
                ?? World.Find<PackageProduct.Ctrl.MainCtrl>()?.MonthlyServerData?.GoodsItem
                ?? World.Find<PurchaseCounter>()?.Shop.GoodsItem
                ?? []
        );
        SetCategoryType();
        SetProductName(productNameLabel);
        ResetPriceLabel();
        contents.Show(HaveItemList);
        var id = productServerData.GoodsId;
        // With a limit of 3 and one package bought, the text gets 2 and 3. Goods without a row in
        // the limit table count as limited to UsualLimit.
        haveCountLabel.Text = Packages.Left(id, Tables.GetGoodsLimit(id)?.limit_value ?? Packages.UsualLimit);
    }

    public override void ResetPriceLabel() => price.Show(this);

    public override Button GetPurchaseBtn() => purchaseCashBtn;
}

/// <summary>A package for money whose sale ends.</summary>
public sealed class CashStoreSpecialPackageItemSlot : CashStoreSlotBase
{
    public Label productNameLabel,
        productDescLabel,
        productCashCostLabel,
        productBuyCountLabel,
        productReBuyTimeLabel;
    public Sprite eventIconSprite;
    public Button purchaseCashBtn;

    public override void MakeSlot(CSVData? inLocalData, object inServerData, bool isNotAttached)
    {
        TakeGoods(inServerData);
        Describe(productNameLabel, productDescLabel);
        SetEventMark(eventIconSprite);
        ResetPriceLabel();
        // The button and the cost label both depend on the price being in money; ResetPriceLabel
        // makes the same check.
        purchaseCashBtn.Object.SetActive(PriceType == eShopPriceType.CASH);
        purchaseCashBtn.Clicked.Set(() => cashStoreMainCtrl?.PurchaseItem(this));
        productBuyCountLabel.Text = Packages.Left(productServerData.GoodsId, Packages.UsualLimit);
        // The task is restarted and not just started because the cell can be filled again, and the
        // countdown must then follow the end time of the new goods.
        RestartTask(nameof(CheckBuyEndTime));
    }

    IEnumerator CheckBuyEndTime() =>
        CountDown(productServerData.BuyEndTime, productReBuyTimeLabel.Object.Parent, productReBuyTimeLabel, withSeconds: false);

    public override void ResetPriceLabel()
    {
        // For other currencies the label is left untouched.
        if (PriceType == eShopPriceType.CASH)
            SetCoast(productCashCostLabel);
    }

    public override Button GetPurchaseBtn() => purchaseCashBtn;
}

/// <summary>Stands for the three monthly packages in the store's list, and so has no price.</summary>
public sealed class CashStoreMonthlyItemSlot : CashStoreSlotBase
{
    public SceneObject eventTextParent;
    public Label productNameLabel,
        productDescLabel,
        eventLabel;
    public Button purchaseBtn;

    public override void MakeSlot(CSVData? inLocalData, object inServerData, bool isNotAttached)
    {
        TakeGoods(inServerData);
        Describe(productNameLabel, productDescLabel);
        SetSubDesc(eventTextParent, eventLabel);
    }

    public override void ResetPriceLabel() { }

    public override Button GetPurchaseBtn() => purchaseBtn;
}
