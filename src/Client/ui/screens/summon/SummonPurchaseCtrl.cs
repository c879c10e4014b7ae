/*
 * Lists the ruby products in a window and takes a chosen one through confirmation to purchase.
 * OpenWindow requests the goods and MakeProductSlot builds a cell for each. A cell's button stores
 * the cell in selectSlotBase and opens SummonPurchaseConfirmCtrl, whose purchase button calls back
 * into PurchaseProcess. From there the guest login check and the buy limit terms may each come in
 * between before SelectProduct hands the cell to the base class.
 */
using Kestrin.Client.CashStore;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>The ruby shop's products, for a player who lacks the rubies to summon again. Nothing is sold for money.</summary>
public sealed class SummonPurchaseCtrl : PurchaseResponseBase
{
    public SceneObject root,
        preProductSlot,
        emptyNote;
    public Grid grid;
    public SummonPurchaseConfirmCtrl confirmCtrl;

    readonly List<CashStoreItemSlot> attachedList = [];
    CashStoreSlotBase? selectSlotBase;

    public void OpenWindow()
    {
        // The old cells go before the request, since MakeProductSlot appends to the list and would
        // otherwise show products twice.
        attachedList.DestroyCells();
        emptyNote.SetActive(false);
        UGameProtocol.instance.RequestStoreInfo(ResponseStoreInfoSuccess, null, eShopCateType.RUBY);
        root.SetActive(true);
        SetActivePopupID();
    }

    public void ResponseStoreInfoSuccess(object answer)
    {
        // The answer can arrive after this control is gone, and another kind of answer is ignored.
        if (this.Lives() && answer is ShopGoodsRes shop)
            MakeProductSlot(shop);
    }

    void MakeProductSlot(ShopGoodsRes shop)
    {
        foreach (var goods in shop.Goods.OrderBy(goods => goods.OrderNo))
        {
            var cell = attachedList.AddSlot(grid, preProductSlot);
            cell.MakeSlot(null, goods, false);
            cell.SetHaveItemList(shop.GoodsItem);
            // The count includes the cell just added, so names run 001, 002 and on in the order of
            // OrderNo.
            cell.Object.Name = $"{attachedList.Count:000}";
            cell.GetPurchaseBtn()?.Clicked.Set(() => OnBtnPurchaseConfirm(cell));
        }
        emptyNote.SetActive(attachedList.Count == 0);
        // The cells are laid out before the scroll view is reset, so that it works with their
        // final places.
        grid.Reposition();
        grid.Above<ScrollView>()?.ResetPosition();
    }

    public override void CloseWindow()
    {
        root.SetActive(false);
        SetReleasePoupID();
    }

    public void OnBtnPurchaseConfirm(CashStoreSlotBase cell)
    {
        if (isPurchaseRun)
            return;
        // Stored before the popup opens, because SelectProduct reads it after the player has
        // confirmed.
        selectSlotBase = cell;
        confirmCtrl.OpenPop(cell);
    }

    public void PurchaseProcess()
    {
        // A true result means that the check has taken over and holds PurchaseRequest as its way
        // to go on. Calling it here as well would ask twice.
        if (!IsGuestLoginWithPurchaseProduct(PurchaseRequest))
            PurchaseRequest();
    }

    public void PurchaseRequest()
    {
        if (HVSDKController.Instance.IsShowBuyLimitUI())
            HVSDKController.Instance.ShowTermsOfServiceBuyLimit(SelectProduct);
        else
            SelectProduct();
    }

    /// <summary>An age question that was left unanswered ends the purchase.</summary>
    void SelectProduct()
    {
        // Runs directly or after the terms, so the limit is asked about again. Nothing is selected
        // while it still applies, or when the price isn't CASH.
        if (!HVSDKController.Instance.IsShowBuyLimitUI() && selectSlotBase?.PriceType == eShopPriceType.CASH)
            selectProduct = selectSlotBase;
    }

    public override void ResponsePurchaseSuccessCashItem(object? inResultData, object? inDirectItem)
    {
        isPurchaseRun = false;
        if (inDirectItem is List<_GOODS_ITEM> items)
        {
            var wallet = Player.playerWallet;
            var bought = items
                .Where(item => item is { eTableType: eTableType.ITEM, ItemId: (int)EItemID.Ruby })
                .Sum(item => item.ItemQty);
            // Bought rubies are added to the purchased part and the free part is passed on
            // unchanged: 100 purchased, 40 free and 50 bought give 150 and 40. Other items in the
            // list don't touch the wallet.
            wallet.SetUserResource(
                EWalletType.Cash,
                wallet.GetUserReource(EWalletType.PurchasedCash) + bought,
                wallet.GetUserReource(EWalletType.FreeCash)
            );
        }
        // The window closes through the notice's callback, not when the answer arrives.
        Notify(TextKey.Product_Purchase_Info, TextKey.Product_Purchase_End_Short, CheckProductPurchaseAfter);
    }

    public override void ResponsePurchaseFailCashItem(int inErrorCode) => isPurchaseRun = false;

    public void CheckProductPurchaseAfter() => CloseWindow();

    public void OnTryConnectCallBack(bool isConnected) => OpenWindow();
}

/// <summary>Asks once more about a ruby product.</summary>
public sealed class SummonPurchaseConfirmCtrl : PurchaseSingleProductPopupCtrl
{
    public SummonPurchaseCtrl purchaseCtrl;
    public ClauseCtrl clauseCtrl;

    /// <summary>The terms can be read here in every country.</summary>
    public override void OpenPop(CashStoreSlotBase cell)
    {
        base.OpenPop(cell);
        // Follows the base call, so that these two settings prevail over what it has set.
        cashPopup.Object.SetActive(true);
        cashPopup.clauseRoot.SetActive(true);
    }

    public override void OnBtnPurchase()
    {
        // The confirmation closes first, so it isn't left open beneath a login or terms question.
        CloseWindow();
        purchaseCtrl.PurchaseProcess();
    }

    public override void OnBtnCashDetail() => clauseCtrl.OpenWindow();
}
