/*
 * Carries a shop screen from request to purchase for the shops that derive from it.
 * RequestStoreInfo waits for the server, keeps the shop in StoreInfo, lets the derived class read
 * it in OnGoods, builds the cells and starts CheckTimeLeft, which asks again once the renewal time
 * has passed. Buying goes through PurchaseProduct, Purchase and OnPurchased and ends in
 * ResetScene, so the cells are rebuilt from a fresh answer. sceneRefreshType must be set before
 * ResetScene, because it decides how the new cells appear; isRequesting keeps purchases and
 * renewals apart.
 */
using System.Collections;
using Kestrin.Client.CashStore;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.TimeStore;

/// <summary>What the time store and the ruby shop share: two shelves of goods that change when a clock runs out.</summary>
public abstract class StallCtrl : UIScreenCtrl
{
    /// <summary>Why the shelves are filled anew. Only new goods slide in.</summary>
    public enum SCENE_REFRESH_TYPE
    {
        None,
        Purchased,
        Refreshed,
        SlotAdded,
    }

    /// <summary>From so many seconds on a clock is red.</summary>
    const int LastSeconds = 600;

    /// <summary>Seconds between two questions for new goods, when this clock is ahead of the server's.</summary>
    const float RenewalPause = 5;

    /// <summary>
    /// Indexes into productList: the first shelf fills from its last place back to its first, the
    /// second in rising order. Indexes beyond the goods are skipped, so seven goods play 4, 3, 2,
    /// 1, 0, 5, 6.
    /// </summary>
    static readonly int[][] slideOrder =
    [
        [4, 3, 2, 1, 0],
        [5, 6, 7, 8, 9],
    ];

    public Label productRefreshTimeLabel;
    public Grid grid;
    public SceneObject preTimeStoreSlot;
    public Popup.MainCtrl popupMainCtrl;

    readonly List<ProductItemSlot> productList = [];
    /// <summary>
    /// Set by BeginRequest and cleared by EndRequest, by the next store answer or when the screen
    /// is disabled. While it is set no second payment leaves and the clock asks for no new goods.
    /// </summary>
    bool isRequesting;

    public _TIMESHOP? StoreInfo { get; private set; }
    public SCENE_REFRESH_TYPE sceneRefreshType { get; set; }

    public abstract TIMESHOP_ID ShopId { get; }
    protected abstract LogEvent BuyEvent { get; }

    static UPlayerRsourceWallet Wallet => Player.playerWallet;

    /// <summary>A cell that isn't for sale was pressed.</summary>
    protected abstract void OnClosedSlot(ProductItemSlot slot);

    /// <summary>The hero whose statistics the confirmation offers; 0 for none.</summary>
    public abstract int HeroOf(_TIMESHOP_GOODS goods);

    /// <summary>The server has refused, or has no such shop. The goods that lie here stay, and so does their clock.</summary>
    protected virtual void OnNoGoods() => RestartTask(nameof(CheckTimeLeft));

    protected virtual void OnGoods(_TIMESHOP shop) { }

    protected virtual void OnBought(_TIMESHOP_GOODS goods) { }

    /// <summary>Runs every second; false ends the clock.</summary>
    protected virtual bool Tick() => true;

    protected virtual int OpenSlots(_TIMESHOP shop) => shop.Goods.Count;

    protected override IEnumerator SetUp()
    {
        sceneRefreshType = SCENE_REFRESH_TYPE.None;
        return RequestStoreInfo();
    }

    /// <summary>Fills the shelves from a fresh answer.</summary>
    public void ResetScene()
    {
        if (this.Lives() && IsActiveScene())
            RestartTask(nameof(RequestStoreInfo));
    }

    /// <remarks>The wait indicator takes the touches meanwhile, so a lost request leaves no blocker.</remarks>
    protected IEnumerator RequestStoreInfo()
    {
        StopTask(nameof(CheckTimeLeft));
        popupMainCtrl.CloseAllPopup();
        UISystemDialog.SetNoTouch(false);
        List<_TIMESHOP>? shops = null;
        // Null means that no answer has come yet, and an empty list that the request failed. A
        // failure thus ends the wait too and takes the same way as an answer without this shop.
        UGameProtocol.instance.RequestTimeStoreProduct(answer => shops = ((TimeShopGoodsRes)answer).TimeShop, () => shops = []);
        while (shops == null)
            yield return null;
        isRequesting = false;
        if (shops.Find(shop => shop.TimeShopId == (int)ShopId) is not { } found)
        {
            OnNoGoods();
            yield break;
        }
        StoreInfo = found;
        OnGoods(found);
        MakeProductSlot(found);
        RestartTask(nameof(CheckTimeLeft));
    }

    void MakeProductSlot(_TIMESHOP shop)
    {
        // The slide reads productList between its waits, so it has to end before the cells are
        // destroyed.
        StopTask(nameof(ProductInAnimation));
        productList.DestroyCells();
        foreach (var (index, goods) in shop.Goods.Index())
        {
            var slot = productList.AddSlot(grid, preTimeStoreSlot);
            slot.MakeSlot(goods, StateOf(shop, index), index, this);
            slot.purchaseBtn.Clicked.Set(() => PurchaseProduct(slot));
        }
        grid.Reposition();
        if (sceneRefreshType is SCENE_REFRESH_TYPE.None or SCENE_REFRESH_TYPE.Refreshed)
        {
            RestartTask(nameof(ProductInAnimation));
            return;
        }
        foreach (var slot in productList)
        {
            // These goods don't slide, so ProductInAnimation won't write their prices and it is
            // done here.
            slot.SetCostLabel();
            slot.StartSlotAddAnimation();
        }
    }

    /// <summary>
    /// Places beyond the open ones come first: with 7 open, index 7 gives 0 and is for sale as a
    /// place, and index 8 gives 1 and stays locked. Below that, purchases are keyed by place from
    /// 1, so index 2 looks up 3. The goods count as sold only if the id bought there is the id that
    /// lies there now; another id leaves them open.
    /// </summary>
    ProductItemSlot.SLOT_STATE StateOf(_TIMESHOP shop, int index) =>
        (index - OpenSlots(shop)) switch
        {
            0 => ProductItemSlot.SLOT_STATE.SlotAdd,
            > 0 => ProductItemSlot.SLOT_STATE.SlotAddLock,
            _ when shop.PuchasedGoodsIds.GetValueOrDefault(index + 1) == shop.Goods[index].nGoodsId => ProductItemSlot
                .SLOT_STATE
                .Lock,
            _ => ProductItemSlot.SLOT_STATE.Open,
        };

    protected IEnumerator ProductInAnimation()
    {
        UISystemDialog.SetNoTouch(true);
        UGameStatices.Play2DSound(ESoundID.UI_TimeShop_NewItem_02_In);
        productList.ForEach(slot => slot.ReadyInAnimation());
        foreach (var row in slideOrder)
        {
            foreach (var index in row.Where(index => index < productList.Count))
            {
                productList[index].StartInAnimation();
                yield return Wait.Seconds(0.15f);
            }
            // The comparison is by reference and tells the shelves apart. Ten goods take 10 × 0.15
            // + 0.1 + 0.7 = 2.3 seconds, with touches blocked throughout.
            yield return Wait.Seconds(row == slideOrder[0] ? 0.1f : 0.7f);
        }
        foreach (var slot in productList)
        {
            slot.StartSlotAddAnimation();
            slot.CostLabelNumbering();
        }
        UGameStatices.Play2DSound(ESoundID.UI_TimeShop_Setting_Price_Loop);
        UISystemDialog.SetNoTouch(false);
    }

    protected IEnumerator ProductOutAnimation()
    {
        UGameStatices.Play2DSound(ESoundID.UI_TimeShop_NewItem_01_Out);
        UISystemDialog.SetNoTouch(true);
        productList.ForEach(slot => slot.StartOutAnimation());
        yield return Wait.Seconds(0.6f);
        // Touches are still blocked here; RequestStoreInfo releases them when it starts.
        ResetScene();
    }

    // --- the clock ---

    protected IEnumerator CheckTimeLeft()
    {
        if (StoreInfo is not { } shop)
            yield break;
        // Goods that are already due right after the answer would make the loop below ask at once,
        // and again after the next answer. The pause limits that to about one question in five
        // seconds.
        if (ShowTimeLeft(productRefreshTimeLabel, shop.RenewalTime) <= 0)
            yield return Wait.Seconds(RenewalPause);
        // Tick comes before the renewal check, so a shop that has just closed asks for no more
        // goods.
        while (Tick())
        {
            // An answer that is still to come belongs to the goods that lie here now.
            if (ShowTimeLeft(productRefreshTimeLabel, shop.RenewalTime) <= 0 && !isRequesting)
            {
                sceneRefreshType = SCENE_REFRESH_TYPE.Refreshed;
                ResetScene();
                yield break;
            }
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Gives the seconds that are left.</summary>
    protected static double ShowTimeLeft(Label label, DateTime serverEnd)
    {
        var left = (Player.GetServerUtcTimeToNow(serverEnd) - Player.GetNowTime()).TotalSeconds;
        var time = MakeTimeStrFromSeconds(left, true, true, true, true).Trim();
        label.Text = left <= LastSeconds ? $"[FD5B5BFF]{time}[-]" : time;
        return left;
    }

    // --- buying ---

    public void PurchaseProduct(ProductItemSlot slot)
    {
        if (slot.slotState != ProductItemSlot.SLOT_STATE.Open)
            OnClosedSlot(slot);
        else if (slot.ServerData.nItemType == eTableType.ORB)
            popupMainCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.OrbPurchaseConfirm, slot);
        else
            popupMainCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.PurchaseConfirm, slot);
    }

    public bool CheckPlayerResouece(eShopPriceType priceType, int price) =>
        Payment.CanPay(priceType, price, popupMainCtrl.CloseAllPopup);

    /// <summary>Whether a request with this price may leave: one at a time, so that a double click pays once.</summary>
    public bool BeginRequest(eShopPriceType priceType, int price)
    {
        // After true the flag is set, and the caller has to send a request whose failure calls
        // EndRequest; otherwise the stall would sell nothing more until the goods are fetched
        // again or the screen is disabled.
        if (isRequesting || !CheckPlayerResouece(priceType, price))
            return false;
        isRequesting = true;
        return true;
    }

    public void EndRequest() => isRequesting = false;

    public void Purchase(ProductItemSlot slot)
    {
        var goods = slot.ServerData;
        if (BeginRequest(goods.nPriceType, goods.nPriceQty))
            UGameProtocol.instance.RequestTimeStorePurchase(
                answer => OnPurchased(goods, (TimeShopBalanceRes)answer),
                EndRequest,
                (int)ShopId,
                goods.nGoodsId,
                (byte)(slot.SlotIndex + 1)
            );
    }

    void OnPurchased(_TIMESHOP_GOODS goods, TimeShopBalanceRes answer)
    {
        EndRequest();
        sceneRefreshType = SCENE_REFRESH_TYPE.Purchased;
        // Has to come before SetWallet, which replaces the old balances that the spent amounts are
        // reckoned against.
        BuyEvent([
            goods.nGoodsId,
            $"{(int)goods.nItemType}-{goods.nItemId}-{goods.nItemQty}",
            .. Payment.Spent(EWalletType.Gold, answer.BalanceGold),
            .. SpentRubies(answer),
            .. Payment.Spent(EWalletType.Honor, answer.BalanceHornorPoint),
            .. Payment.Spent(EWalletType.FriendShip, Wallet.GetUserReource(EWalletType.FriendShip)),
            Progress.GetFarAwayWorldMapStage(),
        ]);
        SetWallet(answer);
        Player.netPlayerData.isHasMail = true;
        popupMainCtrl.CloseAllPopup();
        // ResetScene runs from the notice's callback, so the old cells stay until then; the
        // Purchased type set above makes the new ones appear without a slide.
        Notify(TextKey.Product_Purchase_Info, TextKey.Product_Purchase_End, CheckProductPurchaseAfter);
        OnBought(goods);
    }

    public void CheckProductPurchaseAfter() => ResetScene();

    /// <summary>For the log, before the wallet changes.</summary>
    public static object[] SpentRubies(TimeShopBalanceRes answer) =>
        Payment.Spent(EWalletType.Cash, answer.BalanceRuby + answer.BalanceFreeRuby);

    public static void SetWallet(TimeShopBalanceRes answer)
    {
        Wallet.SetUserResource(EWalletType.Gold, answer.BalanceGold);
        Wallet.SetUserResource(EWalletType.Honor, answer.BalanceHornorPoint);
        Wallet.SetUserResource(EWalletType.Cash, answer.BalanceRuby, answer.BalanceFreeRuby);
    }

    public void GoToCashStore() => GoToStore(CASH_STORE_DIRECT_CATEGORY.Ruby);

    public void GoToChargeStore() => GoToStore(CASH_STORE_DIRECT_CATEGORY.Charge);

    static void GoToStore(CASH_STORE_DIRECT_CATEGORY category)
    {
        UISystemDialog.SetNoTouch(false);
        Player.goToCashStoreCategory = category;
        Menus.GoTo(SceneName.Shop);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        EndRequest();
        // A slide that is cut off leaves the touches blocked, and slides need cells, so the list
        // is asked before it is emptied.
        if (productList.Count > 0)
            UISystemDialog.SetNoTouch(false);
        productList.DestroyCells();
    }
}
