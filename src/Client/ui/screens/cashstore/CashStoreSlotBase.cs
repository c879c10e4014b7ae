using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>What a cell needs of the store that lists it. Cells of other screens have none.</summary>
public interface ICashStore
{
    List<_GOODS_ITEM> productList { get; }

    /// <summary>How often an event's goods may be bought, and have been; null without a limit.</summary>
    (int MaxBuyCount, int BuyCount)? LimitOf(int goodsId);

    void PurchaseItem(CashStoreSlotBase inSlotBase);
}

/// <summary>A cell that shows goods and carries them to the purchase.</summary>
public abstract class CashStoreSlotBase : UIBaseCtrl
{
    static readonly int[] categories = [1, 2, 3, 4, 5, 6, 7, 10, 201, 1000];

    /// <summary>Currencies and stamina, whose amount belongs to the name.</summary>
    static readonly int[] countedItems = [27, 30, 35, 36, 37, 38, 39];

    public SceneObject[] iconRoot = [];

    string? skuData;

    public int category { get; private set; }
    public ICashStore? cashStoreMainCtrl { get; set; }
    public _GOODS productServerData { get; protected set; } = new();
    public List<_GOODS_ITEM> HaveItemList { get; set; } = [];
    public string changeNickName { get; set; } = "";

    public eShopPriceType PriceType => productServerData.Price.FirstOrDefault()?.PriceType ?? eShopPriceType.NONE;

    protected UTable_Item? FirstItem => HaveItemList is [var first, ..] ? Tables.GetItemTable(first.ItemId) : null;

    /// <summary>Lucky boxes and packages.</summary>
    bool IsShownByNameOnly =>
        productServerData.GoodsId is >= 101 and <= 103 or >= 501 and <= 505 or 508 or >= 525 and <= 531 or 546 or 547;

    public abstract void MakeSlot(CSVData? inLocalData, object inServerData, bool isNotAttached);

    public abstract void ResetPriceLabel();

    public _GOODS GetProductServerData() => productServerData;

    public void SetHaveItemList(List<_GOODS_ITEM> items) =>
        HaveItemList.AddRange(items.Where(item => item.GoodsId == productServerData.GoodsId));

    /// <param name="displayAmount">The price as the platform's store writes it.</param>
    public void AddAIPSkuData(string displayAmount)
    {
        skuData = displayAmount;
        ResetPriceLabel();
    }

    public string? GetIAPSku() => skuData;

    public virtual void SetCategoryType()
    {
        if (categories.Contains(productServerData.GoodsCateId))
            category = productServerData.GoodsCateId;
    }

    public virtual void SetProductName(Label label)
    {
        if (PriceType == eShopPriceType.EVENT_MONEY)
            label.Text = FirstItem is { } row ? Text(row.ui_string) : "";
        else if (!IsShownByNameOnly && HaveItemList is [var only] && countedItems.Contains(only.ItemId))
            label.Text = $"{Text(productServerData.StringId)} x{only.ItemQty:N0}";
        else
            label.Text = Text(productServerData.StringId);
    }

    public virtual void SetDesc(Label label)
    {
        if (PriceType == eShopPriceType.EVENT_MONEY)
            label.Text = FirstItem is { } row ? $"{Text(row.ui_string)} x{HaveItemList[0].ItemQty:N0}" : "";
        else
            label.Text = Text(productServerData.DetailStringId);
    }

    public virtual void SetIcon()
    {
        foreach (var icon in iconRoot)
            icon.SetActive(icon.Name.Trim() == productServerData.IconPrefab.Trim());
    }

    public virtual void SetButtonIcon() { }

    public virtual void SetCoast(Label? label)
    {
        if (PriceType != eShopPriceType.CASH)
            Write(label, $"{productServerData.Price.FirstOrDefault()?.Price:N0}");
        else if (skuData != null)
            Write(label, skuData);
        else if (Tables.GetGoodsClientPrice(productServerData.GoodsId) is { } row)
            Write(label, $"{Text(TextKey.CashMark)}  {row.goods_price}");
    }

    public virtual void SetSubDesc(SceneObject? inParent, Label? label)
    {
        inParent?.SetActive(productServerData.EventStringId != 0);
        if (productServerData.EventStringId != 0)
            Write(label, Text(productServerData.EventStringId));
    }

    public virtual void SetEventMark(Sprite? sprite)
    {
        if (productServerData.EventType == 0)
            sprite?.Object.SetActive(false);
        if (productServerData.ShowLimitYn)
            sprite?.Object.SetActive(true);
    }

    public virtual Button? GetPurchaseBtn() => null;

    public virtual void AddDeleteTime(DateTime time) { }

    public virtual void StartSpecialTime() { }
}
