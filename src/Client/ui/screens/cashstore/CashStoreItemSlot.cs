using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.WorldMap.MapParts;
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
        productServerData = (_GOODS)inServerData;
        if (cashStoreMainCtrl != null)
            SetHaveItemList(cashStoreMainCtrl.productList);
        if (isNotAttached)
            return;
        SetCategoryType();
        SetProductName(productNameLabel);
        SetDesc(productDescLabel);
        SetSubDesc(eventTextParent, eventLabel);
        SetEventMark(eventIconSprite);
        SetIcon();
        SetLimit();
        SetPrice();
    }

    public override void SetIcon()
    {
        if (PriceType != eShopPriceType.EVENT_MONEY)
        {
            base.SetIcon();
            return;
        }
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
        var (most, bought) = cashStoreMainCtrl?.LimitOf(productServerData.GoodsId) ?? default;
        goodsLimitRoot?.SetActive(most != 0);
        if (most == 0)
            return;
        goodsLimitDesc?.Object.SetActive(false);
        Write(goodsLimitCount, Text(TextKey.PackageProduct_Monthly_BuyCount, most - bought, most));
    }

    void SetPrice()
    {
        foreach (var (type, widgets) in Prices)
            widgets.Button?.Object.SetActive(type == PriceType);
        var (button, label) = Prices.GetValueOrDefault(PriceType);
        SetCoast(label);
        if (cashStoreMainCtrl is { } store)
            button?.Clicked.Set(() => store.PurchaseItem(this));
        if (PriceType != eShopPriceType.EVENT_MONEY)
            return;
        Player.SetOperationEventItemTexture(operationEventItemIconTexture);
        Get<Collider>()?.Enabled = false;
    }

    public override Button? GetPurchaseBtn() => Prices.GetValueOrDefault(PriceType).Button ?? purchaseCashBtn;

    public override void ResetPriceLabel()
    {
        if (PriceType == eShopPriceType.CASH)
            SetCoast(productCashCoastLabel);
    }

    public override void OnEnabled()
    {
        if (rebuyRoot == null)
            return;
        rebuyRoot.SetActive(false);
        RestartTask(nameof(CheckRebuyTime));
    }

    IEnumerator CheckRebuyTime()
    {
        while (productServerData.GoodsId == 0)
            yield return null;
        while ((Player.GetServerUtcTimeToNow(productServerData.RebuyTime) - Player.GetNowTime()).TotalSeconds is > 0 and var left)
        {
            rebuyRoot?.SetActive(true);
            Write(
                rebuyLeftTimeLabel,
                $"{Text(TextKey.Product_Buy_TimeLeft)} {MakeTimeStrFromSeconds(left, true, true, true, true)}"
            );
            yield return Wait.Seconds(1);
        }
        rebuyRoot?.SetActive(false);
    }
}
