/*
 * Holds one entry of goods and writes it into the parts of a cell. A concrete cell implements
 * MakeSlot, where TakeGoods has to come before Describe, since name, description, icon and price
 * are all read from the kept goods and items. The virtual setters can be replaced one by one, and
 * those for optional parts do nothing by default. The purchase code later reads the price, the
 * goods and the new name back from the same cell.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>A cell that shows goods and carries them to the purchase.</summary>
public abstract class CashStoreSlotBase : UIBaseCtrl
{
    /// <summary>Currencies and stamina, whose amount belongs to the name.</summary>
    static readonly int[] countedItems = [27, 30, 35, 36, 37, 38, 39];

    public SceneObject[] iconRoot = [];

    /// <summary>Frames the cell that was pressed last.</summary>
    public SceneObject? chosenMark;

    /// <summary>The whole cell sells too, not only the button with the price.</summary>
    public Button? cardBtn;

    /// <summary>
    /// The platform's price text, null until AddAIPSkuData brings one.
    /// </summary>
    string? skuData;

    public int category { get; private set; }

    /// <summary>The store that lists the cell; cells of other screens have none.</summary>
    public CashStoreMainCtrl? cashStoreMainCtrl { get; set; }
    public _GOODS productServerData { get; protected set; } = new();
    public List<_GOODS_ITEM> HaveItemList { get; set; } = [];
    public string changeNickName { get; set; } = "";

    /// <summary>
    /// Only the first price counts. Goods without a price give NONE here and 0 in Price.
    /// </summary>
    public eShopPriceType PriceType => productServerData.Price.FirstOrDefault()?.PriceType ?? eShopPriceType.NONE;

    public int Price => productServerData.Price.FirstOrDefault()?.Price ?? 0;

    /// <summary>
    /// Null when the cell has no items, which the name and description of event goods answer with
    /// an empty text.
    /// </summary>
    public UTable_Item? FirstItem => HaveItemList is [var first, ..] ? Tables.GetItemTable(first.ItemId) : null;

    /// <summary>Lucky boxes and packages.</summary>
    bool IsShownByNameOnly =>
        productServerData.GoodsId is >= 101 and <= 103 or >= 501 and <= 505 or 508 or >= 525 and <= 531 or 546 or 547;

    /// <summary>
    /// Needs exactly one item, and a counted one: item 27 alone passes, items 27 and 30 together do
    /// not, and goods 101 fail whatever they hold.
    /// </summary>
    protected bool HasAmountInName => !IsShownByNameOnly && HaveItemList is [var only] && countedItems.Contains(only.ItemId);

    public abstract void MakeSlot(CSVData? inLocalData, object inServerData, bool isNotAttached);

    public abstract void ResetPriceLabel();

    /// <summary>The cell that was pressed last has a frame and a green price.</summary>
    public void ShowChosen(bool isChosen)
    {
        // Frame and button are both optional, so a cell that lacks either still shows the other.
        chosenMark?.SetActive(isChosen);
        GetPurchaseBtn()?.NormalSprite = isChosen ? "button-primary-normal" : "button-secondary-normal";
    }

    public _GOODS GetProductServerData() => productServerData;

    /// <summary>Keeps the goods, and the items that the store knows of them.</summary>
    protected void TakeGoods(object inServerData)
    {
        // The cast throws for any other type, so callers must pass goods.
        productServerData = (_GOODS)inServerData;
        // A cell without a store finds no items here, so its list has to be filled by other means.
        // The store must be set before this call.
        SetHaveItemList(cashStoreMainCtrl?.ProductList ?? []);
    }

    protected void Describe(Label name, Label description)
    {
        SetCategoryType();
        SetProductName(name);
        SetDesc(description);
        SetIcon();
    }

    /// <summary>Shows the time until a moment of the server, and hides it then.</summary>
    protected static IEnumerator CountDown(DateTime serverEnd, SceneObject? root, Label? label, bool withSeconds)
    {
        // The time left is worked out anew on each pass, so a change of the clock is followed.
        // With 2.5 seconds left the label is written at about 2.5, 1.5 and 0.5, and hidden on the
        // next pass. A moment already past hides the root without showing it.
        while ((Player.GetServerUtcTimeToNow(serverEnd) - Player.GetNowTime()).TotalSeconds is > 0 and var left)
        {
            root?.SetActive(true);
            var time = withSeconds ? MakeTimeStrFromSeconds(left, true, true, true, true) : MakeTimeLeftStr(left);
            Write(label, Text(TextKey.Product_Buy_TimeLeft) + time);
            yield return Wait.Seconds(1);
        }
        root?.SetActive(false);
    }

    /// <summary>
    /// Adds to the list and does not empty it first, so a second call with the same items would
    /// double them.
    /// </summary>
    public void SetHaveItemList(List<_GOODS_ITEM> items) =>
        HaveItemList.AddRange(items.Where(item => item.GoodsId == productServerData.GoodsId));

    /// <param name="displayAmount">The price as the platform's store writes it.</param>
    [Obsolete(Uncalled.SoFar)]
    public void AddAIPSkuData(string displayAmount)
    {
        // Stored before the label is reset, because SetCoast reads this text for cash goods.
        skuData = displayAmount;
        ResetPriceLabel();
    }

    public string? GetIAPSku() => skuData;

    public virtual void SetCategoryType()
    {
        // A category number that the enum does not know leaves the former value, which is 0 on a
        // new cell.
        if (Enum.IsDefined((CashStoreMainCtrl.PRODUCT_CATEGORY)productServerData.GoodsCateId))
            category = productServerData.GoodsCateId;
    }

    public virtual void SetProductName(Label label)
    {
        // Goods paid with event money are named after their first item, not after their own text;
        // SetDesc adds the amount to that name.
        if (PriceType == eShopPriceType.EVENT_MONEY)
            label.Text = FirstItem is { } row ? Text(row.ui_string) : "";
        else if (HasAmountInName)
            label.Text = $"{Text(productServerData.StringId)} x{HaveItemList[0].ItemQty:N0}";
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
        // Matches the whole name apart from spaces at the ends. If no name fits, every icon is
        // hidden.
        foreach (var icon in iconRoot)
            icon.SetActive(icon.Name.Trim() == productServerData.IconPrefab.Trim());
    }

    public virtual void SetButtonIcon() { }

    /// <summary>
    /// Prices in game currency are written as numbers, 1500 with a group separator. For cash the
    /// platform's text goes before the one from Packages, and with neither the label keeps what it
    /// had.
    /// </summary>
    public virtual void SetCoast(Label? label)
    {
        if (PriceType != eShopPriceType.CASH)
            Write(label, $"{Price:N0}");
        else if (skuData != null)
            Write(label, skuData);
        else if (Packages.CashPrice(productServerData) is { } price)
            Write(label, price);
    }

    public virtual void SetSubDesc(SceneObject? inParent, Label? label)
    {
        inParent?.SetActive(productServerData.EventStringId != 0);
        if (productServerData.EventStringId != 0)
            Write(label, Text(productServerData.EventStringId));
    }

    public virtual void SetEventMark(Sprite? sprite)
    {
        // The order matters: goods without an event are hidden first, but a limit to show turns
        // the mark on again. With an event and no limit the mark stays as it was.
        if (productServerData.EventType == 0)
            sprite?.Object.SetActive(false);
        if (productServerData.ShowLimitYn)
            sprite?.Object.SetActive(true);
    }

    /// <summary>
    /// Null means a cell without a button, so callers must check before they attach a click.
    /// </summary>
    public virtual Button? GetPurchaseBtn() => null;

    public virtual void AddDeleteTime(DateTime time) { }

    public virtual void StartSpecialTime() { }
}
