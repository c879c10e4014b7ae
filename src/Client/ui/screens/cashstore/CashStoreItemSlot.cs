/*
 * Draws one product: its name, price, purchase limit, icon and the time until it can be bought
 * again. MakeSlot takes the goods first, and the steps after it read them from the base class. The
 * price type picks the button and label to use, and event money also changes how the icon and
 * amount are shown. Inside the store a press goes to PurchaseItem, and the limits come from the
 * store's list. Widgets that a template lacks are null and are passed over.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>A product in a list. A template has the buttons and labels of those prices that its list can hold.</summary>
public sealed class CashStoreItemSlot : CashStoreSlotBase
{
    public Label productNameLabel,
        productDescLabel;
    public Label? productCashCoastLabel,
        productRubyCoastLabel,
        productGoldCostLabel,
        productHonorPointLabel,
        productFriendShipLabel,
        productDragonCrystalLabel,
        productOperationEventMoneyLabel,
        eventLabel,
        amountLabel,
        rebuyLeftTimeLabel,
        goodsLimitCount,
        goodsLimitDesc;
    public Button? purchaseCashBtn,
        purchaseRubyBtn,
        purchaseHonorPointBtn,
        purchaseGoldBtn,
        purchaseFriendShipBtn,
        purchaseDragonCrystalBtn,
        purchaseOperationEventMoneyBtn;
    public Sprite? eventIconSprite,
        eventProductItemIcon;
    public TextureWidget? operationEventItemIconTexture;
    public SceneObject? eventTextParent,
        rebuyRoot,
        goodsLimitRoot,
        eventProductMainRoot,
        eventProductUnitPieceRoot,
        eventProductUnitRoot,
        eventProductOrbEmblemRoot,
        eventProductItemRoot;

    /// <summary>
    /// Built anew at each read from the widgets the template has. A price type that isn't listed
    /// yields a pair of nulls.
    /// </summary>
    Dictionary<eShopPriceType, (Button? Button, Label? Label)> Prices =>
        new()
        {
            [eShopPriceType.CASH] = (purchaseCashBtn, productCashCoastLabel),
            [eShopPriceType.RUBY] = (purchaseRubyBtn, productRubyCoastLabel),
            [eShopPriceType.GOLD] = (purchaseGoldBtn, productGoldCostLabel),
            [eShopPriceType.HONOR] = (purchaseHonorPointBtn, productHonorPointLabel),
            [eShopPriceType.FRIENDSHIP_POINT] = (purchaseFriendShipBtn, productFriendShipLabel),
            [eShopPriceType.DRAGON_CRYSTAL] = (purchaseDragonCrystalBtn, productDragonCrystalLabel),
            [eShopPriceType.EVENT_MONEY] = (purchaseOperationEventMoneyBtn, productOperationEventMoneyLabel),
        };

    public override void MakeSlot(CSVData? inLocalData, object inServerData, bool isNotAttached)
    {
        TakeGoods(inServerData);
        // Such a cell only carries the goods, so no widget is touched.
        if (isNotAttached)
            return;
        Describe(productNameLabel, productDescLabel);
        SetSubDesc(eventTextParent, eventLabel);
        SetEventMark(eventIconSprite);
        SetLimit();
        SetPrice();
        // The amount is shown only for a single item whose name doesn't state it and whose price
        // isn't event money. One item of quantity 3 gives "x3"; quantity 1, or two different
        // items, gives an empty label.
        var amount = HaveItemList is [var only] && !HasAmountInName && PriceType != eShopPriceType.EVENT_MONEY ? only.ItemQty : 0;
        Write(amountLabel, amount > 1 ? $"x{amount:N0}" : "");
    }

    /// <summary>Fills a cell outside the store, which may have shown other goods before.</summary>
    public void MakeSlot(_GOODS goods, List<_GOODS_ITEM> items)
    {
        // The items come before the call, because drawing the cell already reads HaveItemList.
        // Only those that belong to these goods are kept.
        HaveItemList = items.FindAll(item => item.GoodsId == goods.GoodsId);
        MakeSlot(null, goods, false);
    }

    /// <summary>A purchase changes how many are left, also where it doesn't rebuild the list.</summary>
    public override void ReDrawRunningPlayerResource() => SetLimit();

    public override void SetIcon()
    {
        if (PriceType != eShopPriceType.EVENT_MONEY)
        {
            // The base class has to choose first: the test after it looks at which icon it turned
            // on.
            base.SetIcon();
            // Goods that the cell holds no icon for show their own picture.
            var isUnknown = !iconRoot.Any(icon => icon.ActiveSelf);
            eventProductItemRoot?.SetActive(isUnknown);
            if (isUnknown)
                UGameStatices.SetImage(productServerData.IconId, eventProductItemIcon);
            return;
        }
        // Event goods skip the base class's choice and show the picture of their first item, with
        // the roots of units, pieces and orbs hidden.
        eventProductMainRoot?.SetActive(true);
        eventProductOrbEmblemRoot?.SetActive(false);
        eventProductUnitPieceRoot?.SetActive(false);
        eventProductUnitRoot?.SetActive(false);
        if (FirstItem is not { } item)
            return;
        eventProductItemRoot?.SetActive(true);
        UGameStatices.SetImage(item.icon_id, eventProductItemIcon);
    }

    void SetLimit()
    {
        // No entry, a maximum of 0 and a cell outside the store all mean no limit. With a maximum
        // of 5 and 2 bought, the label gets 3 and 5 and the button stays normal; at 5 bought it
        // gets 0 and 5 and the button turns grey.
        var limit = cashStoreMainCtrl?.OperationEventGoodsLimit.Find(one => one.GoodsId == productServerData.GoodsId);
        var most = limit?.MaxBuyCount ?? 0;
        goodsLimitRoot?.SetActive(most != 0);
        // A press still goes to the server, which says why not.
        GetPurchaseBtn()?.IsGrey = most != 0 && limit!.BuyCount >= most;
        if (limit == null || most == 0)
            return;
        goodsLimitDesc?.Object.SetActive(false);
        Write(goodsLimitCount, Text(TextKey.PackageProduct_Monthly_BuyCount, most - limit.BuyCount, most));
    }

    void SetPrice()
    {
        // Hides the buttons of the other prices too, since a reused cell may have shown one of
        // them.
        foreach (var (type, widgets) in Prices)
            widgets.Button?.Object.SetActive(type == PriceType);
        var (button, label) = Prices.GetValueOrDefault(PriceType);
        SetCoast(label);
        // Without a store nothing is attached here, so whoever uses the cell elsewhere has to
        // handle the press.
        if (cashStoreMainCtrl is { } store)
            button?.Clicked.Set(() => store.PurchaseItem(this));
        if (PriceType != eShopPriceType.EVENT_MONEY)
            return;
        Player.SetOperationEventItemTexture(operationEventItemIconTexture);
        Get<Collider>()?.Enabled = false;
    }

    /// <summary>
    /// Falls back to the cash button when the price type isn't listed or the template has no button
    /// for it.
    /// </summary>
    public override Button? GetPurchaseBtn() => Prices.GetValueOrDefault(PriceType).Button ?? purchaseCashBtn;

    /// <summary>
    /// Prices in the game's own currencies are left as they were drawn.
    /// </summary>
    public override void ResetPriceLabel()
    {
        if (PriceType == eShopPriceType.CASH)
            SetCoast(productCashCoastLabel);
    }

    public override void OnEnabled()
    {
        // A template without this root has no countdown to run.
        if (rebuyRoot == null)
            return;
        rebuyRoot.SetActive(false);
        RestartTask(nameof(CheckRebuyTime));
    }

    IEnumerator CheckRebuyTime()
    {
        // The cell can be enabled before it is filled; until the goods arrive their number is 0
        // and there is no rebuy time to count.
        while (productServerData.GoodsId == 0)
            yield return null;
        yield return CountDown(productServerData.RebuyTime, rebuyRoot, rebuyLeftTimeLabel, withSeconds: true);
    }
}
