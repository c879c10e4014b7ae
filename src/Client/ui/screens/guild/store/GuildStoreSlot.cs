/*
 * Shows one product of the guild's shop on a slot and keeps its purchase button off while a wait
 * runs. GuildGoodsDTO joins the product to its rows from the shop's answer, and MakeSlot hands it
 * to the slot. From the limit rows the slot derives productLimitType and dayLimitTime, on which
 * the condition box, its text and the countdown depend. The derived slot supplies the button and
 * passes the same product to GuildGoodsLook for icon and price.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Guild;

/// <summary>A product with its rows from the shop's answer.</summary>
public sealed class GuildGoodsDTO(_GOODS goods, ShopGoodsRes shop)
{
    public _GOODS Goods => goods;
    public List<_GOODS_CATE> GoodsCate { get; } = shop.GoodsCate.FindAll(row => row.GoodsCateId == goods.GoodsCateId);
    public List<_GOODS_ITEM> GoodsItem { get; } = shop.GoodsItem.FindAll(row => row.GoodsId == goods.GoodsId);
    public List<_GOODS_LIMIT> GoodsLimit { get; } = shop.GoodsLimit.FindAll(row => row.GoodsId == goods.GoodsId);

    /// <summary>Only the first price counts.</summary>
    public _GOODS_PRICE Price => goods.Price.FirstOrDefault() ?? new();
}

/// <summary>A product's icon and price, on its slot and in the question before the purchase.</summary>
public sealed class GuildGoodsLook : Component
{
    /// <summary>Rows of the image table.</summary>
    static readonly Dictionary<eShopPriceType, int> currencies = new()
    {
        [eShopPriceType.GUILD_POINT] = 3807,
        [eShopPriceType.GUILD_MEMBER_POINT] = 3808,
        [eShopPriceType.DOMINION_POINT] = 3809,
        [eShopPriceType.RUBY] = 16022,
    };

    /// <summary>Its children are named as the server names the icons.</summary>
    public SceneObject iconRootObj;
    public Sprite productPurchaseResourceIconSprite;
    public Label productCoastLabel;

    public void Show(GuildGoodsDTO product)
    {
        // Icons are matched by exact name, so a name without such a child leaves all of them
        // hidden.
        foreach (var icon in iconRootObj.Children)
            icon.SetActive(icon.Name == product.Goods.IconPrefab);
        // For a price type that is not listed, image becomes 0 and the sprite is hidden, while the
        // amount below is still written.
        var hasCurrency = currencies.TryGetValue(product.Price.PriceType, out var image);
        productPurchaseResourceIconSprite.Object.SetActive(hasCurrency);
        UGameStatices.SetImage(image, productPurchaseResourceIconSprite);
        productCoastLabel.Text = $"{product.Price.Price:N0}";
    }
}

/// <summary>A product of the guild's shop: who may buy it, and when again.</summary>
public abstract class GuildStoreSlotBase : UIBaseCtrl
{
    public enum PRODUCT_LIMIT_TYPE
    {
        NoneLimit,
        DayLimit,
        GuildAdminOnly,
        GuildMasterOnly,
        DayLimitAndGuildAdmin,
        DayLimitAndGuildMasterOnly,
    }

    /// <summary>Types of limits: a wait in seconds, and a position.</summary>
    const int LIMIT_TYPE_DAY = 1,
        LIMIT_AUTH = 2;

    /// <summary>Values of a position's limit.</summary>
    const int LIMIT_AUTH_ADMIN = 2,
        LIMIT_AUTH_MASTER = 3;

    public Label productTitleLabel,
        productDescLabel,
        productPurchaseConditionLabel;
    public SceneObject conditionBox;

    /// <summary>
    /// Seconds of the day limit, or null without one. A limit of 0 seconds still counts, because
    /// HasDayLimit tests for null.
    /// </summary>
    int? dayLimitTime;

    public GuildGoodsDTO ProductServerData { get; private set; } = new(new(), new());
    public PRODUCT_LIMIT_TYPE productLimitType { get; private set; }
    public bool HasDayLimit => dayLimitTime != null;
    public bool IsDayLimitEnd { get; private set; }

    /// <summary>Only of the product that renames the guild.</summary>
    public string ChangeGuildName { get; set; } = "";

    public abstract Button GetPurchaseBtn();

    public virtual void MakeSlot(GuildGoodsDTO serverProductData)
    {
        ProductServerData = serverProductData;
        // Comes before the condition text and OnEnabled, since both read the limit that is worked
        // out here.
        SetLimitType();
        productTitleLabel.Text = Text(serverProductData.Goods.StringId);
        productDescLabel.Text = Text(serverProductData.Goods.DetailStringId);
        SetProductPurchaseCondition();
        // Called by hand because a slot that is already enabled needs its countdown started for
        // the new product.
        OnEnabled();
    }

    public override void OnEnabled()
    {
        if (HasDayLimit)
            RestartTask(nameof(EnableProductPurchaseTImeLeft));
    }

    void SetLimitType()
    {
        var limits = ProductServerData.GoodsLimit;
        dayLimitTime = limits.FindLast(limit => limit.LimitType == LIMIT_TYPE_DAY)?.LimitTypeValue;
        // The first matching arm decides, so the combined cases stand before the single ones, and
        // admin goes before master when rows name both. A row of type 1 with 86400 and a row of
        // type 2 with value 3 give (true, false, true), hence DayLimitAndGuildMasterOnly.
        productLimitType = (HasDayLimit, Needs(LIMIT_AUTH_ADMIN), Needs(LIMIT_AUTH_MASTER)) switch
        {
            (true, true, _) => PRODUCT_LIMIT_TYPE.DayLimitAndGuildAdmin,
            (true, _, true) => PRODUCT_LIMIT_TYPE.DayLimitAndGuildMasterOnly,
            (true, _, _) => PRODUCT_LIMIT_TYPE.DayLimit,
            (_, true, _) => PRODUCT_LIMIT_TYPE.GuildAdminOnly,
            (_, _, true) => PRODUCT_LIMIT_TYPE.GuildMasterOnly,
            _ => PRODUCT_LIMIT_TYPE.NoneLimit,
        };

        bool Needs(int position) => limits.Exists(limit => limit.LimitType == LIMIT_AUTH && limit.LimitTypeValue == position);
    }

    void SetProductPurchaseCondition()
    {
        conditionBox.SetActive(productLimitType != PRODUCT_LIMIT_TYPE.NoneLimit);
        productPurchaseConditionLabel.Text = Text(ProductServerData.Goods.EventStringId, MakeTimeLeftStr(dayLimitTime ?? 0));
    }

    IEnumerator EnableProductPurchaseTImeLeft()
    {
        // TimeSince is negative for a moment still to come: with 90 seconds to go it gives -90,
        // and left becomes 90. The rest is measured anew on each pass, so pauses that run long do
        // not add up to an error. A rebuy time already past skips the loop.
        while (-TimeSince(ProductServerData.Goods.RebuyTime).TotalSeconds is > 0 and var left)
        {
            ShowWaiting(true);
            productPurchaseConditionLabel.Text = Text(TextKey.Product_Buy_TimeLeft) + MakeTimeLeftStr(left);
            yield return Wait.Seconds(1);
        }
        ShowWaiting(false);
        // Puts back the condition that the countdown had overwritten in the same label.
        SetProductPurchaseCondition();
        IsDayLimitEnd = true;
    }

    void ShowWaiting(bool isWaiting)
    {
        productPurchaseConditionLabel.Color = isWaiting ? Palette.LossLight : Palette.Note;
        GetPurchaseBtn().IsEnabled = !isWaiting;
    }
}

public sealed class GuildStoreSlotSpec : GuildStoreSlotBase
{
    public GuildGoodsLook look;
    public Button productPurchaseBtn;

    public override Button GetPurchaseBtn() => productPurchaseBtn;

    public override void MakeSlot(GuildGoodsDTO serverProductData)
    {
        // The base may reach for the button during this call through the countdown, so
        // productPurchaseBtn must be set beforehand.
        base.MakeSlot(serverProductData);
        look.Show(serverProductData);
    }
}
