/*
 * Runs the store screen: it loads the goods, chooses a tab, keeps the lists fresh and starts
 * purchases. SetUp requests the data, TakeStoreInfo puts it into the shared lists, and
 * SetProductCategoryToggle then opens a tab, whose CashStoreCategoryCtrl builds the content.
 * DrawProductList holds the cells on show; sorting, searching and choosing work on it alone.
 * Refreshes after a change or at midnight pass through RefreshProductList, which rebuilds the open
 * tab. A press on a product goes through the regional rules before the popup offers it.
 */
using System.Collections;
using Kestrin.Client.Growth;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>The store: the normal shop's goods on eight tabs, below a strip of banners.</summary>
public sealed class CashStoreMainCtrl : UIScreenCtrl
{
    /// <summary>
    /// The values index the arrays of toggles, labels and contents, so their order is bound to the
    /// scene.
    /// </summary>
    public enum CATEGORY_TOGGLE
    {
        Recommend,
        Package,
        Summon,
        Function,
        Charge,
        Ruby,
        RegionRaid,
        OperationEvent,
    }

    /// <summary>As the server numbers the categories of goods.</summary>
    public enum PRODUCT_CATEGORY
    {
        Recommend = 1,
        Package = 2,
        Summon = 3,
        Function = 4,
        Charge = 5,
        Ruby = 6,
        RegionRaid = 7,
        Special = 10,
        DirectRuby = 201,
        OperationEvent = 1000,
    }

    /// <summary>For the pictures of the banners, in seconds.</summary>
    const double LongestWait = 0.5;

    public const int UNIT_INVENTORY_EXTENSTION_GOODS_ID = 20;
    public const int NICK_NAME_CHANGE_GOODS_ID = 21;

    /// <summary>
    /// Hidden when cash products are off; whoever was sent to one of them lands on Summon.
    /// </summary>
    static readonly CATEGORY_TOGGLE[] cashTabs = [CATEGORY_TOGGLE.Recommend, CATEGORY_TOGGLE.Package, CATEGORY_TOGGLE.Ruby];

    public SceneObject preProductSlot,
        prePackageMonthlySlot,
        japanRuleBtn;
    public SceneObject? taiwanRuleDesc;
    public Grid toggleGrid,
        mainGrid;
    public ScrollView mainScrollView;

    /// <summary>These three by <see cref="CATEGORY_TOGGLE"/>.</summary>
    public AGToggleEvent[] categoryToggle;
    public Label[] categoryNameLabel;
    public CashStoreCategoryCtrl[] productCtrls;
    public CashStoreBannerCtrl bannerCtrl;
    public CashStorePopupCtrl popupCtrl;
    public JapanPurchaseRulePopup japanRulePopup;
    public BoxChancesPopup chancesPopup;

    List<_GOODS_CATE> categoryList = [];
    /// <summary>
    /// Remembered for the callbacks of the request, which run after RefreshStoreInfo has returned.
    /// </summary>
    CASH_STORE_DIRECT_CATEGORY refreshCashStoreType;

    public List<_GOODS_ITEM> ProductList { get; set; } = [];
    public List<_GOODS> CategoryInProductList { get; set; } = [];
    public List<_SHOP_OPERATION_EVENT_GOODS_LIMIT> OperationEventGoodsLimit { get; set; } = [];
    public List<CashStoreSlotBase> DrawProductList { get; set; } = [];
    public CATEGORY_TOGGLE CurrentCategoryToggle { get; private set; }
    public CashStoreSlotBase? selectedSlotBase { get; private set; }

    public static int GetNickNameProductID => NICK_NAME_CHANGE_GOODS_ID;
    public static int GetUnitInvenProductID => UNIT_INVENTORY_EXTENSTION_GOODS_ID;

    protected internal override int TitleKey => TextKey.Shop;

    protected internal override CommonTopMenuCtrl.HONOR_FRIEND_TYPE? TopMenuCurrency =>
        CurrentCategoryToggle switch
        {
            CATEGORY_TOGGLE.Summon => CommonTopMenuCtrl.HONOR_FRIEND_TYPE.Friend,
            CATEGORY_TOGGLE.RegionRaid => CommonTopMenuCtrl.HONOR_FRIEND_TYPE.DragonCrystal,
            CATEGORY_TOGGLE.OperationEvent => CommonTopMenuCtrl.HONOR_FRIEND_TYPE.EventMoeny,
            _ => null,
        };

    /// <summary>
    /// Decides whether the event tab is shown and may be opened. It reads the goods from the last
    /// answer, so it is false before the first one.
    /// </summary>
    bool HasEventGoods => CategoryInProductList.Exists(goods => goods.GoodsCateId == (int)PRODUCT_CATEGORY.OperationEvent);

    protected override IEnumerator SetUp()
    {
        World.Find<PackageProduct.Ctrl.MainCtrl>()?.OnlyCloseWindow();
        // Also keeps the wait below honest: if the request fails, no banner is left and the loop
        // ends at once.
        bannerCtrl.RemoveBanner();
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        // Whoever lacked something at a hero or a raid comes back to the same one.
        if (UGameStatices.IsLobbyScene(GetLobbyMenuData().GetGoBackScene()))
            GetLobbyMenuData().ClearReserve();
        HVSDKController.Instance.GetBuyLimitLevel();
        japanRuleBtn.SetActive(RegionalRules.IsJapan);
        taiwanRuleDesc?.SetActive(RegionalRules.IsTaiwan);
        // Filling the lists comes before the tabs, which read from them which categories exist.
        yield return UGameProtocol.instance.RequestStoreInfo(TakeStoreInfo, null, eShopCateType.NORMAL);
        // The banners' pictures get a moment to arrive before the mask lifts.
        for (var last = Clock.GameTime + LongestWait; bannerCtrl.AwaitsPictures && Clock.GameTime < last; )
            yield return null;
        // Runs even if pictures are still missing, as the wait ends after half a second at the
        // latest.
        SetProductCategoryToggle();
        if (!Player.IsCashProductOff)
            RecommendPackageProduct();
        RestartTask(nameof(WatchLimits));
    }

    /// <summary>What was sold out for the day or the month is back after midnight.</summary>
    IEnumerator WatchLimits()
    {
        while (true)
        {
            yield return DailyEvents.NextDay(DailyEvents.ServerDay);
            // Recommend is one of the types that RefreshProductList accepts, so whichever tab is
            // open gets rebuilt.
            RefreshStoreInfo(CASH_STORE_DIRECT_CATEGORY.Recommend, true);
        }
    }

    void TakeStoreInfo(object answer)
    {
        // The answer can come after the player has left the screen. It is then dropped, as is one
        // of another type, and the lists keep their former content.
        if (!this.Lives() || !IsActiveScene() || answer is not ShopGoodsRes shop)
            return;
        ProductList = shop.GoodsItem;
        CategoryInProductList = shop.Goods;
        OperationEventGoodsLimit = shop.OperationEventGoodsLimit;
        Packages.TakeCounts(OperationEventGoodsLimit);
        // Has to be set before the banners are built, because they look up their titles in it.
        categoryList = shop.GoodsCate;
        bannerCtrl.Init(shop.ShopBanner);
    }

    /// <summary>Shows the tabs that have a use, and opens the one that the player was sent to.</summary>
    public void SetProductCategoryToggle()
    {
        foreach (var (index, toggle) in categoryToggle.Index())
        {
            toggle.Object.SetActive(true);
            // The tab calls MakeContent by its name, so that method must stay on
            // CashStoreCategoryCtrl.
            toggle.SetUp(productCtrls[index], nameof(CashStoreCategoryCtrl.MakeContent));
        }
        // The stored number is one ahead of the tab's: 3 opens Summon, while 0 and 1 both open
        // Recommend.
        var wanted = (CATEGORY_TOGGLE)Math.Max(0, (int)Player.goToCashStoreCategory - 1);
        // Used up here, so that the next call doesn't send the player to the same tab again.
        Player.goToCashStoreCategory = CASH_STORE_DIRECT_CATEGORY.None;
        // This check comes before the one for cash products: an event tab without goods becomes
        // Recommend, and with cash products off that in turn becomes Summon.
        if (wanted == CATEGORY_TOGGLE.OperationEvent && !HasEventGoods)
            wanted = CATEGORY_TOGGLE.Recommend;
        if (Player.IsCashProductOff && cashTabs.Contains(wanted))
            wanted = CATEGORY_TOGGLE.Summon;
        SetToggleFocus((int)wanted);
        foreach (var tab in cashTabs)
            categoryToggle[(int)tab].Object.SetActive(!Player.IsCashProductOff);
        SetToggleValue();
    }

    /// <summary>Names the tabs one after the other, so the server has to list every category.</summary>
    void SetToggleValue()
    {
        categoryToggle[(int)CATEGORY_TOGGLE.OperationEvent].Object.SetActive(HasEventGoods);
        // Comes after the tabs are shown or hidden, so that the row closes up over the hidden
        // ones.
        toggleGrid.Reposition();
        // Enum values come in the order of their numbers. Without the two that have no tab, 1 to 7
        // fall on the first seven labels and 1000 on the eighth.
        var listed = Enum.GetValues<PRODUCT_CATEGORY>()
            .Except([PRODUCT_CATEGORY.Special, PRODUCT_CATEGORY.DirectRuby])
            .Select(category => GetCategoryToggleData((int)category))
            .OfType<_GOODS_CATE>();
        foreach (var (label, category) in categoryNameLabel.Zip(listed))
            label.Text = Text(category.StringId);
    }

    /// <summary>Offers the monthly packages once a day to who doesn't hold all three.</summary>
    void RecommendPackageProduct()
    {
        var held = Player.netPlayerData.packageProductInfoList.Count(info => Packages.IsMonthly(info.GoodsId));
        // The offer doesn't cover an open inventory popup, and it needs the first monthly package
        // among the goods. The day is only compared here, not recorded.
        if (
            !popupCtrl.unitInventoryAfterPopupCtrl.IsActivePopup()
            && held <= 2
            && Settings.packageProductMonthly != Packages.Today
            && CategoryInProductList.Exists(goods => goods.GoodsId == (int)ePackageCate.PACKAGE_MONTHLY_1)
        )
            popupCtrl.OpenPop(CashStorePopupCtrl.POP_TYPE.PackageProductMonthly, Packages.Monthly(CategoryInProductList));
    }

    /// <summary>
    /// A number without a tab is ignored.
    /// </summary>
    public void SetToggleFocus(int inType) => categoryToggle.ElementAtOrDefault(inType)?.OnSelectToggle();

    public void SetCurrentCategoryToggle(int inType)
    {
        CurrentCategoryToggle = (CATEGORY_TOGGLE)inType;
        // The top bar asks TopMenuCurrency, which depends on the tab, so it is refreshed after the
        // change.
        TopBar?.RefreshTopMenuItems();
    }

    public _GOODS_CATE? GetCategoryToggleData(int inCategoryID) =>
        categoryList.Find(category => category.GoodsCateId == inCategoryID);

    /// <summary>
    /// Searches only the cells drawn at present, so goods that lie on another tab give null.
    /// </summary>
    public CashStoreSlotBase? GetProduct(int id) => DrawProductList.Find(cell => cell.productServerData.GoodsId == id);

    public static string GetCost(_GOODS? goods) => Packages.CashPrice(goods) ?? "0";

    // --- the list ---

    public void RefreshStoreInfo(CASH_STORE_DIRECT_CATEGORY inCashStoreType, bool inEnableRefreshStoreInfo)
    {
        // Set on both paths, as RequestRefreshStoreInfo can also be called by itself and then uses
        // the last type.
        refreshCashStoreType = inCashStoreType;
        if (inEnableRefreshStoreInfo)
            RequestRefreshStoreInfo();
        else
            RefreshProductList(inCashStoreType);
    }

    public void RequestRefreshStoreInfo() =>
        UGameProtocol.instance.RequestStoreInfo(
            answer =>
            {
                // The new lists must be in place before the tab is rebuilt from them.
                TakeStoreInfo(answer);
                RefreshProductList(refreshCashStoreType);
            },
            () =>
            {
                // After a failed request only event goods are redrawn, from the lists already
                // held; for other types the tab stays untouched.
                if (refreshCashStoreType == CASH_STORE_DIRECT_CATEGORY.OperationEvent)
                    RefreshProductList(refreshCashStoreType);
            },
            eShopCateType.NORMAL
        );

    /// <summary>Rebuilds the tab that is open: goods of any category also lie among the recommended ones.</summary>
    public void RefreshProductList(CASH_STORE_DIRECT_CATEGORY inCashStoreCategory)
    {
        // The category only decides whether anything happens; it doesn't choose the tab. The four
        // types listed here leave the open tab as it is.
        if (
            !this.Lives()
            || !IsActiveScene()
            || inCashStoreCategory
                is CASH_STORE_DIRECT_CATEGORY.None
                    or CASH_STORE_DIRECT_CATEGORY.Charge
                    or CASH_STORE_DIRECT_CATEGORY.Ruby
                    or CASH_STORE_DIRECT_CATEGORY.RegionRaid
        )
            return;
        // The last event goods may have gone with the new lists. The tabs are then set up again,
        // which hides this one and opens another.
        if (CurrentCategoryToggle == CATEGORY_TOGGLE.OperationEvent && !HasEventGoods)
            SetProductCategoryToggle();
        else
            productCtrls[(int)CurrentCategoryToggle].MakeContent(true);
    }

    public void SortDrawProductList() => SortBy(goods => goods.OrderNo);

    public void SortDrawProductListByRecommendValue() => SortBy(goods => goods.RecommendValue);

    /// <summary>The grid orders the cells by their names.</summary>
    void SortBy(Func<_GOODS, int> key)
    {
        // The sort is stable, so goods with equal keys keep their order; smaller values come
        // first.
        DrawProductList = [.. DrawProductList.OrderBy(cell => key(cell.productServerData))];
        // The zeros make the order of the names that of the numbers: "002" sorts before "010",
        // whereas "2" would come after "10".
        foreach (var (index, cell) in DrawProductList.Index())
            cell.Object.Name = $"{index + 1:000}";
    }

    public void ResetDrawProductList() => DrawProductList.DestroyCells();

    public void ResetScroll()
    {
        // The cells are laid out first, so that the scroll position is reset against the new
        // content.
        mainGrid.Reposition();
        mainScrollView.ResetPosition();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        ResetDrawProductList();
    }

    // --- buttons ---

    public void OpenInventroyExpand()
    {
        if (!Player.openInventoryExpand)
            return;
        // Cleared before the search, so the request is used up even when the cell isn't on the
        // open tab.
        Player.openInventoryExpand = false;
        if (GetProduct(UNIT_INVENTORY_EXTENSTION_GOODS_ID) is { } cell)
            popupCtrl.OpenPop(CashStorePopupCtrl.POP_TYPE.UnitInventoryExtention, cell);
    }

    public void OnBtnProbabilityDetail()
    {
        var pages = GameSettings.Current;
        // Languages without a page of their own get the English one. If the settings hold no
        // address for the chosen page, the popup in the game opens instead.
        var address = UGameStatices.GetLanguage(Settings.gameLanguage) switch
        {
            Language.Korean => pages.chancesKorean,
            Language.Thai => pages.chancesThai,
            Language.Japanese => pages.chancesJapanese,
            var language when Packages.IsChinese(language) => pages.chancesChinese,
            _ => pages.chancesEnglish,
        };
        if (address != "")
            Device.Open(address);
        else
            chancesPopup.OpenWindow();
    }

    public void OnBtnJapanRule() => japanRulePopup.OpenWindow();

    public void PurchaseItem(CashStoreSlotBase inSlotBase)
    {
        // A second press during a running purchase must not change the selected cell.
        if (popupCtrl.productPurchaseCtrl.IsBusy)
            return;
        // Stored before the rules are asked, because they are handed only the callback for their
        // consent, and that reads the cell from here.
        selectedSlotBase = inSlotBase;
        foreach (var cell in DrawProductList)
            cell.ShowChosen(cell == inSlotBase);
        RegionalRules.Admit(inSlotBase, PurchaseItemProcess);
    }

    public void PurchaseItemProcess()
    {
        // The list may have been rebuilt while the rules were being answered, which destroys the
        // cell; nothing is offered then.
        if (selectedSlotBase.Alive() is { } cell)
            popupCtrl.Offer(cell, CategoryInProductList);
    }
}
