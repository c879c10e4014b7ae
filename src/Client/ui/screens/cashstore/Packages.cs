using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>What the store, its popups and the package windows know about packages.</summary>
public static class Packages
{
    /// <summary>How often a package may be bought when the table doesn't say.</summary>
    public const int UsualLimit = 3;

    static string notKept = "";

    /// <summary>As the settings keep the day on which an offer was closed.</summary>
    public static string Today => $"{Player.GetNowTime().DayOfWeek}";

    /// <summary>The setting with the day on which the player last closed a package's window; that of other packages isn't kept.</summary>
    public static ref string ClosedOn(ePackageCate package)
    {
        var settings = UClientGameDataUtil.clientData;
        switch (package)
        {
            case ePackageCate.PACKAGE_FIRST_BUY:
                return ref settings.packageProductFirstPaymentToday;
            case ePackageCate.PACKAGE_SPEED:
                return ref settings.packageProductSpeed;
            case ePackageCate.PACKAGE_UNIT_BOOK:
                return ref settings.packageProductUnitBook;
            case ePackageCate.PACKAGE_SKILL:
                return ref settings.packageProductSkillRagoon;
            case ePackageCate.PACKAGE_EVENT:
                return ref settings.packageProductEvent;
            case >= ePackageCate.PACKAGE_LEVEL_FIVE and <= ePackageCate.PACKAGE_LEVEL_TWENTY_FIVE:
                return ref settings.packageProductAccountLevel;
            case ePackageCate.PACKAGE_10_DAY:
                return ref settings.package10DayToday;
            case ePackageCate.PACKAGE_SPECIAL_SALE:
                return ref settings.packageBigSale;
            case ePackageCate.PACKAGE_TOP_10:
                return ref settings.packageTop10;
            default:
                notKept = "";
                return ref notKept;
        }
    }

    public static bool IsLuckyBox(int goodsId) =>
        (ePackageCate)goodsId is >= ePackageCate.PACKAGE_LUCKY_BOX_SILVER and <= ePackageCate.PACKAGE_LUCKY_BOX_PREMIUM;

    public static bool IsMonthly(int goodsId) =>
        (ePackageCate)goodsId is >= ePackageCate.PACKAGE_MONTHLY_1 and <= ePackageCate.PACKAGE_MONTHLY_3;

    public static bool IsLowCost(int goodsId) => goodsId is >= 514 and <= 523 or >= 541 and <= 544;

    public static List<_GOODS> Monthly(List<_GOODS> all) => all.FindAll(goods => IsMonthly(goods.GoodsId));

    public static int Bought(int goodsId) =>
        Player.netPlayerData.packageProductInfoList.Find(info => info.GoodsId == goodsId)?.BuyCount ?? 0;

    /// <summary>The server's counts replace the account's, which may be of a day or a month that is over.</summary>
    public static void TakeCounts(List<_SHOP_OPERATION_EVENT_GOODS_LIMIT> limits)
    {
        var held = Player.netPlayerData.packageProductInfoList;
        foreach (var limit in limits)
        {
            held.RemoveAll(info => info.GoodsId == limit.GoodsId);
            if (limit.BuyCount > 0)
                held.Add(new _PACKAGE_INFO { GoodsId = limit.GoodsId, BuyCount = limit.BuyCount });
        }
    }

    /// <summary>"Left: 2/3".</summary>
    public static string Left(int goodsId, int limit) =>
        Text(TextKey.PackageProduct_Monthly_BuyCount, limit - Bought(goodsId), limit);

    /// <summary>Null for goods that have no price in money.</summary>
    public static string? CashPrice(_GOODS? goods) =>
        Tables.GetGoodsClientPrice(goods?.GoodsId ?? 0) is { } row ? $"{Text(TextKey.CashMark)}  {row.goods_price}" : null;

    /// <summary>A description that ends with the price in money, if there is one.</summary>
    public static string Describe(int text, _GOODS? goods) => Text(text, CashPrice(goods) ?? "").TrimEnd();

    public static bool IsChinese(Language language) => language is Language.SimplifiedChinese or Language.TraditionalChinese;
}

/// <summary>What the publisher's session demands of a purchase, by the player's country and region.</summary>
public static class RegionalRules
{
    static HVSDKController Sdk => HVSDKController.Instance;

    public static bool IsJapan => Is(Sdk.GetRegionFromSession(), "japan");
    public static bool IsTaiwan => Is(Sdk.GetJoinedCountryCodeFromSession(), "tw");

    /// <summary>Links to the terms of purchase are shown.</summary>
    public static bool ShowsClause =>
        Is(Sdk.GetJoinedCountryCodeFromSession(), "kr") && SettingConfigScript.ActiveSetting?.visibleClauseButton == true;

    static bool Is(string code, string wanted) => code.Equals(wanted, StringComparison.OrdinalIgnoreCase);

    /// <summary>Goes on unless the goods need a rest, or the player may not buy them.</summary>
    public static void Admit(CashStoreSlotBase cell, Action then)
    {
        var goods = cell.productServerData;
        var isRestricted =
            cell.PriceType == eShopPriceType.CASH
            || (
                goods.GoodsCateId == (int)CashStoreMainCtrl.PRODUCT_CATEGORY.Function
                && goods.GoodsId
                    is not (CashStoreMainCtrl.UNIT_INVENTORY_EXTENSTION_GOODS_ID or CashStoreMainCtrl.NICK_NAME_CHANGE_GOODS_ID)
            );
        if (isRestricted && UIBaseCtrl.IsGuestLoginWithPurchaseProduct(() => AskAge(then)))
            return;
        if (
            goods.GoodsId == CashStoreMainCtrl.NICK_NAME_CHANGE_GOODS_ID
            && Player.GetServerUtcTimeToNow(goods.RebuyTime) > Player.GetNowTime()
        )
            UISystemDialog.ShowSlideMessage(TextKey.RebuyErr_0);
        else
            AskAge(then);
    }

    /// <summary>Goes on once the age is known. A question that is left unanswered ends the purchase.</summary>
    public static void AskAge(Action then)
    {
        if (!Sdk.IsShowBuyLimitUI())
        {
            then();
            return;
        }
        Sdk.ShowTermsOfServiceBuyLimit(() =>
        {
            if (!Sdk.IsShowBuyLimitUI())
                then();
        });
    }
}

/// <summary>The small print of a window that sells something: the link to the terms, and Taiwan's note.</summary>
public sealed class SmallPrint : Component
{
    public SceneObject clauseRoot,
        taiwanRuleDesc;
    public Button clauseLinkBtn;

    public void Show(Action openClause, bool hasTaiwanRule = true)
    {
        clauseRoot.SetActive(RegionalRules.ShowsClause);
        taiwanRuleDesc.SetActive(hasTaiwanRule && RegionalRules.IsTaiwan);
        clauseLinkBtn.Clicked.Set(openClause);
    }
}

/// <summary>A price of any currency: its icon and its amount.</summary>
public sealed class GoodsPrice : Component
{
    /// <summary>The item that stands for each currency.</summary>
    static readonly Dictionary<eShopPriceType, int> currencies = new()
    {
        [eShopPriceType.RUBY] = 27,
        [eShopPriceType.GOLD] = 30,
        [eShopPriceType.FRIENDSHIP_POINT] = 38,
        [eShopPriceType.HONOR] = 39,
        [eShopPriceType.DRAGON_CRYSTAL] = 70,
        [eShopPriceType.EVENT_MONEY] = 72,
    };

    public Sprite icon;
    public Label amount;

    public void Show(eShopPriceType type, int price)
    {
        var currency = Tables.GetItemTable(currencies.GetValueOrDefault(type));
        icon.Object.SetActive(currency != null);
        UGameStatices.SetImage(currency?.icon_id ?? 0, icon);
        amount.Text = currency == null ? "" : $"{price:N0}";
    }

    public void Show(CashStoreSlotBase cell)
    {
        Show(cell.PriceType, cell.Price);
        cell.SetCoast(amount);
    }
}

/// <summary>The check before a purchase, and the values that its log event holds.</summary>
public static class Payment
{
    static UPlayerRsourceWallet Wallet => Player.playerWallet;

    /// <summary>Whether the wallet holds the price; if not, the player is told where to get more.</summary>
    /// <param name="makeWay">Closes what would stand before the popup with the sources of rubies or gold.</param>
    public static bool CanPay(eShopPriceType type, int price, Action? makeWay = null)
    {
        var notice = type switch
        {
            eShopPriceType.HONOR => TextKey.Honor_Short,
            eShopPriceType.FRIENDSHIP_POINT => TextKey.Friend_Point_Short,
            eShopPriceType.DRAGON_CRYSTAL => TextKey.Dragon_Crystal_Short,
            _ => 0,
        };
        var hasSources = type is eShopPriceType.RUBY or eShopPriceType.GOLD;
        if ((notice == 0 && !hasSources) || Wallet.GetUserReource(type) >= price)
            return true;
        if (hasSources)
        {
            makeWay?.Invoke();
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(
                type == eShopPriceType.RUBY ? GetOperatorContentType.GuideRubyCharge : GetOperatorContentType.GuideGoldCharge
            );
        }
        else
            Notify(TextKey.Product_Purchase_Err, notice);
        return false;
    }

    /// <summary>What was used, what the wallet still shows, and what is left.</summary>
    public static object[] Spent(EWalletType type, int left) =>
        [Wallet.GetUserReource(type) - left, Wallet.GetUserReource(type), left];
}
