/*
 * Drives the package scene from the request for its data to its closing. MakeContent and
 * MakeMonthlyContent go through Begin, which notes the category, and then ask the server; the
 * answer is stored and Distribution shows and fills the window that belongs to the category. The
 * windows read serverData from here and hand their button presses back. Closing notes the day for
 * the package, destroys the scene and lets the lobby go on with its messages.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.ePackageCate;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore.PackageProduct.Ctrl;

/// <summary>Shows the window of one package over the lobby or the store. The packages cost money, which the game doesn't take.</summary>
public sealed class MainCtrl : PurchaseResponseBase
{
    /// <summary>
    /// Used by OnBtnPurchase in place of the text table when the game's language is Chinese; the
    /// monthly button takes its notice from the table.
    /// </summary>
    const string PaymentNoticeInChinese = "支付功能尚未开启，将按客户需求接入所需支付平台。";

    /// <summary>Each package's place in <see cref="contentsRoot"/>.</summary>
    static readonly Dictionary<ePackageCate, int> places = new()
    {
        [PACKAGE_14_DAY] = 0,
        [PACKAGE_FIRST_BUY] = 1,
        [PACKAGE_LEVEL_UP] = 2,
        [PACKAGE_SPEED] = 3,
        [PACKAGE_UNIT_BOOK] = 4,
        [PACKAGE_SKILL] = 5,
        [PACKAGE_EVENT] = 6,
        [PACKAGE_7_DAY] = 7,
        [PACKAGE_LEVEL_TWENTY] = 8,
        [PACKAGE_LEVEL_TWENTY_FIVE] = 8,
        [PACKAGE_LEVEL_FIVE] = 9,
        [PACKAGE_LEVEL_TEN] = 10,
        [PACKAGE_LEVEL_FIFTEEN] = 11,
        [PACKAGE_MONTHLY_1] = 12,
        [PACKAGE_RUBY_PLUS] = 13,
        [PACKAGE_10_DAY] = 14,
        [PACKAGE_SPECIAL_SALE] = 15,
        [PACKAGE_TOP_10] = 16,
    };

    public SceneObject root,
        blackBG;
    /// <summary>
    /// The order must match the numbers in places, which run from 0 to 16.
    /// </summary>
    public SceneObject[] contentsRoot;
    public MonthlyCtrl monthlyCtrl;
    public Popup.MainCtrl popupCtrl;

    /// <summary>
    /// Set by Begin before the request, because Distribution reads it when the answer comes and
    /// SaveToday when the window closes.
    /// </summary>
    ePackageCate currentPackageType;

    /// <summary>
    /// Null until the answer is in. In the monthly window it stays null until a product's button is
    /// pressed.
    /// </summary>
    public _GOODS? serverData { get; private set; }
    public ShopGoodsRes? MonthlyServerData { get; private set; }
    public string monthlyProductCode { get; private set; } = "";

    public static bool HasWindow(ePackageCate category) => places.ContainsKey(category);

    public override void OnCreated() => HVSDKController.Instance.GetBuyLimitLevel();

    /// <param name="isOpenStore">The store or the popup with the sources asks, not the lobby. The window is the same.</param>
    public void MakeContent(ePackageCate inType, bool isOpenStore)
    {
        if (Begin(inType))
            UGameProtocol.instance.RequestPackageProductInfo(OnPackageInfo, CloseWindow, inType);
    }

    public void MakeMonthlyContent()
    {
        if (Begin(PACKAGE_MONTHLY_1))
            UGameProtocol.instance.RequestStoreInfo(OnMonthlyInfo, CloseWindow, eShopCateType.NORMAL);
    }

    bool Begin(ePackageCate category)
    {
        if (Player.IsCashProductOff)
        {
            DestroyScene();
            return false;
        }
        currentPackageType = category;
        blackBG.SetActive(true);
        SetActivePopupID();
        return true;
    }

    void OnPackageInfo(object answer)
    {
        // The answer may come after the window was closed; then neither the goods nor the player's
        // progress is touched.
        if (!this.Lives() || answer is not ShopGoodsPackageRes package)
            return;
        serverData = package.Goods;
        // Must be stored before Distribution, since the reward cells look up their progress in
        // this list.
        Player.netPlayerData.exAchievementList = package.ExAchieve;
        Distribution();
    }

    void OnMonthlyInfo(object answer)
    {
        // An answer of another type becomes null, and the monthly window then opens with an empty
        // list.
        MonthlyServerData = answer as ShopGoodsRes;
        if (this.Lives())
            Distribution();
    }

    void Distribution()
    {
        var isKnown = places.TryGetValue(currentPackageType, out var place);
        ShowOnly(contentsRoot, place);
        // An error while filling is logged and goes no further, so the scene stays open with
        // whatever was set up until then.
        try
        {
            if (currentPackageType == PACKAGE_MONTHLY_1)
                monthlyCtrl.OpenPop(Packages.Monthly(MonthlyServerData?.Goods ?? []));
            else if (isKnown)
                contentsRoot[place].Get<PackageWindow>()?.MakeContent(this, currentPackageType);
        }
        catch (Exception e)
        {
            Log.Error($"The window of {currentPackageType}", e);
        }
    }

    /// <summary>
    /// Tells whether the account has the package: either the server's list holds its number as a
    /// goods id, or it was added to the purchased list.
    /// </summary>
    public static bool IsOpenPackage(ePackageCate category) =>
        Player.netPlayerData.packageProductInfoList.Exists(info => info.GoodsId == (int)category)
        || Player.netPlayerData.purchasedPackageProductList.Contains(category);

    public string GetCost() => CashStoreMainCtrl.GetCost(serverData);

    public void SetPacakageBG(AddressedPicture texture)
    {
        if (serverData != null)
            texture.Show(serverData.PackageUrl);
    }

    // --- buying ---

    public void OnBtnPurchase() =>
        TellThatNothingIsSold(
            Packages.IsChinese(UGameStatices.GetLanguage(Settings.gameLanguage))
                ? PaymentNoticeInChinese
                : Text(TextKey.CashPaymentNotReady)
        );

    public void OnBtnPurchaseMonthly(string code)
    {
        // Becomes null when the list is missing or has no such code; the code itself is kept in
        // either case.
        serverData = MonthlyServerData?.Goods.Find(goods => goods.Code == code);
        monthlyProductCode = code;
        TellThatNothingIsSold(Text(TextKey.CashPaymentNotReadyForCode, code));
    }

    void TellThatNothingIsSold(string notice)
    {
        // Process runs here only if the guest check returns false. The check gets it as an
        // argument and decides about it otherwise.
        if (!isPurchaseRun && !IsGuestLoginWithPurchaseProduct(Process))
            Process();

        void Process() =>
            RegionalRules.AskAge(() => UISystemDialog.ShowPopupDialog_One(TextKey.Product_Purchase_Err, notice, TextKey.Confirm));
    }

    public override void ResponsePurchaseSuccessCashItem(object? inResultData, object? inDirectItem)
    {
        EndCashPurchase(serverData, CheckProductPurchaseAfter);
        var bought = (ePackageCate)(serverData?.GoodsId ?? 0);
        // Added at once, so that IsOpenPackage is true without a new answer from the server. The
        // three packages named here are left out, so buying them doesn't mark them as owned.
        if (HasWindow(bought) && bought is not (PACKAGE_MONTHLY_1 or PACKAGE_RUBY_PLUS or PACKAGE_10_DAY))
            Player.netPlayerData.purchasedPackageProductList.Add(bought);
    }

    public void CheckProductPurchaseAfter()
    {
        if (Bar is not { } bar)
            return;
        // Outside the store the window just closes. In the store the scene is entered anew
        // instead, with the lobby as the way back.
        if (bar.currentTopMenuType != ECommonTopMenuType.Shop)
        {
            CloseWindow();
            return;
        }
        // This path doesn't go through CloseWindow, so the day is saved here. Unlike on closing,
        // the special sale and the top 10 are saved too.
        if (currentPackageType != PACKAGE_10_DAY)
            SaveToday();
        Menus.GoTo(SceneName.Shop, backTo: SceneName.Lobby);
    }

    // --- closing ---

    public void LinkClauseWindow() => popupCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.Clause);

    public void LinkCloseWindow() => CloseWindow();

    public void OnTryConnectCallBack(bool isSuccess) => CloseWindow();

    public override void CloseWindow()
    {
        // Several callbacks lead here. Once the window is gone, a late one must not save the day
        // or move the lobby on again.
        if (!this.Lives())
            return;
        World.Find<Lobby.HUDCtrl>()?.isActiveLobbyContent = false;
        World.Find<Lobby.HUDAlarmCtrl>()?.UdpatePackageProductAlarmMark();
        OnlyCloseWindow();
        // Comes last: the lobby's next step should find this window's popup ID already released.
        SaveDoNotNoticeToday();
    }

    public void OnlyCloseWindow()
    {
        SetReleasePoupID();
        World.Destroy(root);
    }

    /// <summary>
    /// Skips what CloseWindow does for the lobby: no day is saved and its messages aren't moved on.
    /// </summary>
    public void DestroyScene()
    {
        UISystemDialog.ShowDelayUI(false);
        OnlyCloseWindow();
    }

    /// <summary>The lobby goes on with its messages; they may have opened this window.</summary>
    void SaveDoNotNoticeToday()
    {
        if (currentPackageType is not (PACKAGE_SPECIAL_SALE or PACKAGE_TOP_10))
            SaveToday();
        World.Find<Lobby.UISystemMessageManager>()?.MoveNextStep_PackageProduct();
    }

    /// <summary>The lobby doesn't offer this package by itself again today.</summary>
    void SaveToday()
    {
        // ClosedOn returns a reference, so the assignment writes into the stored day of this
        // package; the next call saves it.
        Packages.ClosedOn(currentPackageType) = Packages.Today;
        UClientGameDataUtil.SaveClientData();
    }
}
