/*
 * Carries a costume from the price check to the hero who wears it. CheckPurchase tests the wallet
 * and either buys or first opens a window for a player without a fitting hero. The answer opens a
 * dialog, is logged and then written to the wallet, and the dialog's buttons lead on to putting
 * the costume on or to PurchaseEnd. Putting on and taking off share one request that also ends in
 * PurchaseEnd, which redraws the list. The cell noted in selectedCostumeSlot links a request to
 * these later steps.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Costume.Shop;

/// <summary>Buying a costume, putting it on and taking it off.</summary>
public sealed partial class MainCtrl
{
    /// <summary>From where a costume was put on, as the game events count it.</summary>
    enum EquipType
    {
        Unknown,
        Collection,
        HeroPage,
    }

    /// <summary>The cell that the latest request is for.</summary>
    CostumeSlot? selectedCostumeSlot;

    readonly SingleRequest request = new();

    static UPlayerRsourceWallet Wallet => Player.playerWallet;

    public void CheckPurchase(CostumeSlot? slot)
    {
        // A short wallet needs no message here, as IsShortUserResource has already shown one.
        if (slot == null || IsShortUserResource(slot))
            return;
        if (HasUnitForCostume)
        {
            PurchaseCostume(slot);
            return;
        }
        popupCtrl.CloseAllWindow();
        popupCtrl.OpenWindow(PopupCtrl.POPUP_TYPE.PurchaseNoHaveUnit, slot);
    }

    /// <summary>Also tells the player where to get the first thing that is missing.</summary>
    public bool IsShortUserResource(CostumeSlot slot)
    {
        // A cell without goods counts as short, which stops the purchase without a message.
        if (slot.Goods is not { } goods)
            return true;
        // Finds the first price above what the wallet holds; an exact match is enough. With 250
        // rubies, a price of 300 gives RUBY as missing, while a price of 250 lets the purchase go
        // on.
        if (goods.Price.Find(price => price.Price > Wallet.GetUserReource(price.PriceType))?.PriceType is not { } missing)
            return false;
        // Rubies and gold have a guide window of their own; other currencies get a dialog with a
        // way to the store.
        if (missing is eShopPriceType.RUBY or eShopPriceType.GOLD)
        {
            popupCtrl.CloseAllWindow();
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(
                missing == eShopPriceType.RUBY ? GetOperatorContentType.GuideRubyCharge : GetOperatorContentType.GuideGoldCharge
            );
            return true;
        }
        var currency = Tables.GetGameStringTableText(UGameStatices.GetResourceStringID(missing));
        var message = string.Format(Tables.GetGameStringTableText(TextKey.Short_Resource), currency);
        UISystemDialog.ShowPopupDialog_Two(
            TextKey.Product_Purchase_Err,
            message,
            TextKey.Goto_Store,
            TextKey.Cancel,
            GoToCashStore
        );
        return true;
    }

    public void GoToCashStore()
    {
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.Ruby;
        ChangeScene(ESceneModeType.Scene_CashStore, "Shop", UGameStatices.CONST_CostumeShop);
    }

    public void PurchaseCostume(CostumeSlot? slot)
    {
        if (slot?.Goods is not { GoodsId: var goods })
            return;
        var server = UGameProtocol.instance;
        request.Send<ShopGoodsBuyResultRes>(
            (bought, refused) =>
            {
                // Noted as the request goes out, since the answer, the dialogs and PurchaseEnd
                // come later and take the cell from here.
                selectedCostumeSlot = slot;
                // The purchase itself is sent from the callback of this first request, and both
                // share the same refusal.
                server.RequestCashStoreInvalidPurchase(
                    () => server.RequestCashStorePurchase(bought, refused, goods, null),
                    refused,
                    goods
                );
            },
            ResponseCashStorePurchaseSuccess
        );
    }

    public void ResponseCashStorePurchaseSuccess(ShopGoodsBuyResultRes answer)
    {
        if (HasUnitForCostume)
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.Product_Purchase_Info,
                TextKey.Costume_Purchase_End_Can_Equip,
                TextKey.Confirm,
                TextKey.Cancel,
                OpenWindowEquipCostume,
                PurchaseEnd
            );
        else if (Tables.GetUnitTable(selectedCostumeSlot?.UnitData.unitTableID ?? 0) is { } hero)
            UISystemDialog.ShowPopupDialog_One(
                TextKey.Product_Purchase_Info,
                string.Format(Tables.GetGameStringTableText(TextKey.Costume_Purchase_End_Cannot_Equip), hero.GetUnitName()),
                TextKey.Confirm,
                PurchaseEnd
            );
        // Must run before UpdateUserResource: what was spent is the old wallet less the amounts in
        // the answer, and would come out as 0 afterwards.
        LogPurchase(answer);
        UpdateUserResource(answer);
    }

    /// <summary>Before the wallet changes.</summary>
    static void LogPurchase(ShopGoodsBuyResultRes answer)
    {
        var now = answer.UserBase;
        KestrinLogAPI.BuyCostume([
            HVSDKController.Instance.GetCountryCodeFromSession(),
            .. Spent(EWalletType.Cash, now.Ruby + now.FreeRuby),
            .. Spent(EWalletType.Gold, now.Gold),
            .. Spent(EWalletType.Honor, now.HonorPoint),
            answer.Costume.CostumeId,
        ]);

        // Gives spent, before and after: a wallet of 1000 and an answer of 700 make 300, 1000,
        // 700.
        static object[] Spent(EWalletType type, int left) =>
            [Wallet.GetUserReource(type) - left, Wallet.GetUserReource(type), left];
    }

    /// <summary>
    /// Sets the totals from the answer instead of subtracting the price, so the wallet ends at the
    /// server's amounts whatever it held before.
    /// </summary>
    public static void UpdateUserResource(ShopGoodsBuyResultRes answer)
    {
        var now = answer.UserBase;
        Wallet.SetUserResource(EWalletType.Gold, now.Gold);
        Wallet.SetUserResource(EWalletType.Cash, now.Ruby, now.FreeRuby);
        Wallet.SetUserResource(EWalletType.Honor, now.HonorPoint);
        Wallet.SetUserResource(EWalletType.FriendShip, now.FriendshipPoint);
        Wallet.SetUserResource(EWalletType.DragonCrystal, now.DragonCrystal);
        Player.WebClientMode_UpdateCostumeInfo(answer.Costume);
    }

    /// <summary>Puts the costume that was just bought on the screen's hero, or asks on whom.</summary>
    public void OpenWindowEquipCostume()
    {
        if (selectedCostumeSlot is not { } slot)
            return;
        if (slot.UnitData.unitNo != 0)
        {
            popupCtrl.CloseAllWindow();
            costumeListCtrl.UpdateContent();
        }
        else
            PurchaseEnd();
        CheckEquipCostume(slot);
    }

    /// <summary>
    /// A kind of hero has no unit number to send, so the window has to find out who is meant.
    /// </summary>
    public void CheckEquipCostume(CostumeSlot slot)
    {
        if (slot.UnitData.unitNo != 0)
            EquipCostume(slot);
        else
            popupCtrl.OpenWindow(PopupCtrl.POPUP_TYPE.EquipCostume, slot);
    }

    public void EquipCostume(CostumeSlot slot) => EquipCostume(slot, slot.UnitData.unitNo, slot.CostumeData.costumeNo);

    /// <summary>
    /// Unit number 0 takes the costume off: hero 12 putting on costume 34 sends 12 and 34, and
    /// taking it off sends 0 and 34.
    /// </summary>
    public void UnEquipCostume(CostumeSlot slot) => EquipCostume(slot, 0, slot.UnitData.EquipCostumeNo);

    public void EquipCostume(CostumeSlot slot, long unitNo, long costumeNo)
    {
        var from = GetLobbyMenuData().GetCurrentTopMenuStack() switch
        {
            ECommonTopMenuType.CostumeShop => EquipType.HeroPage,
            ECommonTopMenuType.CostumeMain => EquipType.Collection,
            _ => EquipType.Unknown,
        };
        request.Send<object>(
            (done, refused) =>
            {
                selectedCostumeSlot = slot;
                UGameProtocol.instance.RequestCostumeEquip(done, refused, unitNo, costumeNo, (int)from);
            },
            _ => PurchaseEnd()
        );
    }

    /// <summary>The lobby is dropped, so that it builds its figures anew.</summary>
    public void PurchaseEnd()
    {
        // The list destroys its cells when it is disabled, which can happen before the answer
        // comes. The redraw is then skipped, but the lobby is still dropped.
        if (selectedCostumeSlot.Alive() is { } slot)
        {
            popupCtrl.CloseAllWindow();
            costumeListCtrl.UpdateContent();
            // Follows UpdateContent, so that the selection works with the cell's new data.
            SelectCostume(slot);
        }
        CommonSceneManager.Instance.DestroyScene(SceneName.Lobby);
    }
}
