/*
 * Carries a purchase from the click to the updated account. PurchaseProduct checks the payment and
 * sends a first request, whose answer leads to Pay and the purchase request;
 * ResponsePurchaseSuccess then logs the answer, takes over the changed goods, shows what was
 * bought and updates the wallet. The chosen cell stays in selectProduct between these steps, and
 * isRequesting stays true across both requests. CheckProductPurchaseAfter is the last step, which
 * renews the store's tab and closes the popups.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.CashStore.CashStoreMainCtrl;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>Buys goods from the server, and lets account, log and store know.</summary>
public sealed class CashStoreProductPurchaseCtrl : PurchaseResponseBase
{
    public CashStorePopupCtrl popupCtrl;

    /// <summary>
    /// The first flag is set by each successful answer and handed to RefreshStoreInfo later; the
    /// second is true from PurchaseProduct until EndRequest or OnDisabled.
    /// </summary>
    bool isEnableRefreshStoreInfo,
        isRequesting;

    /// <summary>A purchase is under way, so that a double click starts no second one.</summary>
    public bool IsBusy => isPurchaseRun || isRequesting;

    static UPlayerRsourceWallet Wallet => Player.playerWallet;

    /// <summary>
    /// Looked up anew at each use, and null when the purchase is made over another screen, so
    /// callers must do without it.
    /// </summary>
    static CashStoreMainCtrl? Store => World.Find<CashStoreMainCtrl>();

    /// <summary>
    /// Stays false even during a purchase, so a search for open popups does not find this control;
    /// IsBusy has to be asked as well.
    /// </summary>
    public override bool IsActivePopup() => false;

    public override void CloseWindow() { }

    /// <summary>
    /// A flag left true would make PurchaseProduct return at once after the control is enabled
    /// again.
    /// </summary>
    public override void OnDisabled() => isRequesting = false;

    public void PurchaseProduct(CashStoreSlotBase inProduct)
    {
        if (IsBusy)
            return;
        selectProduct = inProduct;
        // Goods for real money end here with a notice, and no request goes out.
        if (inProduct.PriceType == eShopPriceType.CASH)
        {
            Notify(TextKey.Product_Purchase_Err, TextKey.CashPaymentNotReady);
            return;
        }
        if (!Payment.CanPay(inProduct.PriceType, inProduct.Price, popupCtrl.AllClosePop))
            return;
        // Set only after the checks above, so that a refused payment does not leave the control
        // busy.
        isRequesting = true;
        // The first callback goes on to pay, the second only ends the request. The new name is
        // read from the cell when the callback runs, not when the request is sent.
        UGameProtocol.instance.RequestCashStoreInvalidPurchase(
            () => Pay(inProduct.productServerData.GoodsId, inProduct.changeNickName),
            EndRequest,
            inProduct.productServerData.GoodsId
        );
    }

    void Pay(int goods, string newName)
    {
        // Login hears of the new name before the request leaves; UpdateUserResource reports the
        // finished change once the answer holds a different name.
        if (goods == NICK_NAME_CHANGE_GOODS_ID)
            UQuorvin_Login.OnRenaming(newName);
        UGameProtocol.instance.RequestCashStorePurchase(ResponsePurchaseSuccess, EndRequest, goods, newName);
    }

    void EndRequest() => isRequesting = false;

    public void ResponsePurchaseSuccess(object response)
    {
        // Comes before the check of the answer, so that an answer of another type still frees the
        // control for the next purchase.
        EndRequest();
        if (response is not ShopGoodsBuyResultRes answer || selectProduct is not { } cell)
            return;
        PurchaseLog.Write(cell, answer);
        TakeOverGoods(answer);
        var goods = cell.productServerData;
        // The flag is only ever raised here: goods that do not come by mail must not clear a mark
        // set by earlier mail.
        Player.netPlayerData.isHasMail |= goods.IsSendMail;
        // The result popup needs this control to be alive still, as the answer can arrive after
        // its screen has gone.
        if (goods.IsSendMail && Packages.IsLuckyBox(goods.GoodsId) && this.Lives())
            popupCtrl.OpenPop(CashStorePopupCtrl.POP_TYPE.LuckyBoxResult, answer.BuyGoodsList);
        else
            ShowBought(goods, CheckProductPurchaseAfter);
        UpdateUserResource(answer);
    }

    public override void ResponsePurchaseSuccessCashItem(object? inResultData, object? inDirectItem)
    {
        // This path brings no list of changed goods to take over, so the flag is set outright.
        isEnableRefreshStoreInfo = true;
        EndCashPurchase(selectProduct?.productServerData, CheckProductPurchaseAfter);
    }

    /// <summary>The answer's changed goods and counts take the place of the known ones.</summary>
    void TakeOverGoods(ShopGoodsBuyResultRes answer)
    {
        Packages.TakeCounts(answer.CurrentOperationEventGoodsLimit);
        // The counts are taken in any case. Without changed goods the known list stays as it is
        // and the flag is raised instead.
        isEnableRefreshStoreInfo = answer.CurrentGoods.Count == 0;
        if (isEnableRefreshStoreInfo || Store is not { } store)
            return;
        foreach (var goods in answer.CurrentGoods)
        {
            // All three ids must agree, so the same goods id in another category or group keeps
            // its entry. The new entry goes to the end of the list; the tabs sort their cells when
            // they are made.
            store.CategoryInProductList.RemoveAll(old =>
                old.GoodsId == goods.GoodsId && old.GoodsCateId == goods.GoodsCateId && old.GoodsGroupId == goods.GoodsGroupId
            );
            store.CategoryInProductList.Add(goods);
        }
        foreach (var limit in answer.CurrentOperationEventGoodsLimit)
        {
            store.OperationEventGoodsLimit.RemoveAll(old => old.GoodsId == limit.GoodsId);
            store.OperationEventGoodsLimit.Add(limit);
        }
    }

    /// <summary>
    /// Writes the amounts as the answer gives them and computes no differences, so the price is not
    /// subtracted here.
    /// </summary>
    public static void UpdateUserResource(ShopGoodsBuyResultRes answer)
    {
        var now = answer.UserBase;
        Wallet.SetUserResource(EWalletType.Gold, now.Gold);
        Wallet.SetUserResource(EWalletType.Cash, now.Ruby, now.FreeRuby);
        Wallet.SetUserResource(EWalletType.Honor, now.HonorPoint);
        Wallet.SetUserResource(EWalletType.FriendShip, now.FriendshipPoint);
        Wallet.SetUserResource(EWalletType.DragonCrystal, now.DragonCrystal);
        Wallet.SetStamina(EStaminaType.Stamina_Stage, now.StageStamina, now.StageStaminaDateTime);
        Wallet.SetStamina(EStaminaType.Stamina_PVP, now.PvpStamina, now.PvpStaminaDateTime);
        Wallet.SetStamina(EStaminaType.Stamina_Tower, now.TowerStamina, now.TowerStaminaDateTime);
        if (SpecialStamina(answer) is { } special)
            Wallet.SetStamina(special);
        if (answer.OperationEventMoney.Id != 0)
            Player.WebClientMode_UpdateCollectItemInfo(answer.OperationEventMoney);
        // Must run before the assignment below, which overwrites the old name that is both
        // compared and passed on.
        if (now.UserName != Player.netPlayerData.userNick)
            UQuorvin_Login.OnRenamed(Player.netPlayerData.userNick, now.UserName);
        Player.netPlayerData.userNick = now.UserName;
        Player.netPlayerData.unitInvenMaxCount = now.UnitSlotMaxCount;
        RunningSceneInPlayerResourceUpdate();
    }

    public static _STAMINA_INFO? SpecialStamina(ShopGoodsBuyResultRes answer) =>
        answer.Stamina.Find(stamina => stamina.StaminaType == eStaminaType.SpecialPvp);

    /// <summary>
    /// Without a store or a chosen cell only the popups are closed. Categories that no case names,
    /// such as Ruby, also leave the list alone.
    /// </summary>
    public void CheckProductPurchaseAfter()
    {
        if (selectProduct is { } cell && Store is { } store)
            switch ((PRODUCT_CATEGORY)cell.category)
            {
                case PRODUCT_CATEGORY.Function when cell.productServerData.GoodsId == UNIT_INVENTORY_EXTENSTION_GOODS_ID:
                case PRODUCT_CATEGORY.Special:
                    // Remakes the open tab from the goods already held, without going through
                    // RefreshStoreInfo.
                    store.productCtrls[(int)store.CurrentCategoryToggle].MakeContent();
                    break;
                case PRODUCT_CATEGORY.Function when cell.productServerData.GoodsId == NICK_NAME_CHANGE_GOODS_ID:
                case PRODUCT_CATEGORY.Recommend or PRODUCT_CATEGORY.Package or PRODUCT_CATEGORY.Summon:
                    store.RefreshStoreInfo((CASH_STORE_DIRECT_CATEGORY)cell.category, isEnableRefreshStoreInfo);
                    break;
                case PRODUCT_CATEGORY.OperationEvent:
                    store.RefreshStoreInfo(CASH_STORE_DIRECT_CATEGORY.OperationEvent, isEnableRefreshStoreInfo);
                    break;
            }
        popupCtrl.Alive()?.AllClosePop();
    }
}
