/*
 * Builds the cells of the store's tabs from the goods that the store already holds, without a
 * request of its own. MakeContent clears the old cells, filters the goods, makes and wires a cell
 * for each, sorts them and then marks the tab as current. The subclasses name their tab through
 * Toggle and replace only the steps that differ: which goods are listed, which template is used or
 * how they are sorted. The cells and the grid belong to the store, so one tab's list replaces
 * another's.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.CashStore.CashStoreMainCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>Makes the list of one tab from the store's last answer.</summary>
public abstract class CashStoreCategoryCtrl : UIBaseCtrl
{
    public CashStoreMainCtrl store;

    /// <summary>
    /// Unless Lists is replaced, the name must also exist in PRODUCT_CATEGORY, or the parse there
    /// throws.
    /// </summary>
    protected abstract CATEGORY_TOGGLE Toggle { get; }

    /// <summary>
    /// Starts the list from a reset scroll position.
    /// </summary>
    public void MakeContent() => MakeContent(false);

    /// <param name="inEnableRefresh">The list stays scrolled to where it is.</param>
    public virtual void MakeContent(bool inEnableRefresh)
    {
        CreateProductList(inEnableRefresh);
        store.SetCurrentCategoryToggle((int)Toggle);
    }

    /// <summary>
    /// Tabs and categories are matched by name, not by number: the toggle Ruby becomes the text
    /// "Ruby" and then the category of that name, so the two enums may be numbered differently.
    /// </summary>
    protected virtual bool Lists(_GOODS goods) => goods.GoodsCateId == (int)Enum.Parse<PRODUCT_CATEGORY>($"{Toggle}");

    /// <summary>More places for heroes are sold until the account has as many as it can.</summary>
    static bool IsUseful(_GOODS goods) =>
        goods.GoodsId != UNIT_INVENTORY_EXTENSTION_GOODS_ID
        || Player.netPlayerData.unitInvenMaxCount < Tables.GetDefineTableValue(DEFINE_VALUE.UNIT_INVEN_MAX);

    protected virtual SceneObject TemplateOf(_GOODS goods) => store.preProductSlot;

    protected virtual void Sort() => store.SortDrawProductList();

    void CreateProductList(bool keepsPlace)
    {
        // The former cells must go first, or the new ones would be added to them.
        store.ResetDrawProductList();
        foreach (var goods in store.CategoryInProductList.Where(goods => Lists(goods) && IsUseful(goods)))
        {
            var cell = store.DrawProductList.AddSlot(store.mainGrid, TemplateOf(goods));
            // Set before MakeSlot, because TakeGoods looks up the items of the goods through the
            // store.
            cell.cashStoreMainCtrl = store;
            cell.MakeSlot(null, goods, false);
            // Price button and card lead to the same purchase, and a cell may lack either.
            cell.GetPurchaseBtn()?.Clicked.Set(() => store.PurchaseItem(cell));
            cell.cardBtn?.Clicked.Set(() => store.PurchaseItem(cell));
        }
        // Sorted before the grid is laid out, so that the places follow the final order.
        Sort();
        if (keepsPlace)
            store.mainGrid.Reposition();
        else
            store.ResetScroll();
    }
}

public sealed class CashStoreRecommendProductCtrl : CashStoreCategoryCtrl
{
    protected override CATEGORY_TOGGLE Toggle => CATEGORY_TOGGLE.Recommend;

    /// <summary>
    /// Takes goods of any category, so the same goods can appear here and in their own tab.
    /// </summary>
    protected override bool Lists(_GOODS goods) => goods.RecommendValue != 0;

    protected override void Sort() => store.SortDrawProductListByRecommendValue();
}

/// <summary>One cell stands for the three monthly packages, and most packages leave the list when they are sold out.</summary>
public sealed class CashStorePackageProductCtrl : CashStoreCategoryCtrl
{
    protected override CATEGORY_TOGGLE Toggle => CATEGORY_TOGGLE.Package;

    protected override bool Lists(_GOODS goods) =>
        base.Lists(goods)
        && (ePackageCate)goods.GoodsId switch
        {
            ePackageCate.PACKAGE_14_DAY
            or ePackageCate.PACKAGE_7_DAY
            or ePackageCate.PACKAGE_LOW_KEY
            or ePackageCate.PACKAGE_HIGH_KEY
            or ePackageCate.PACKAGE_MONTHLY_1 => true,
            ePackageCate.PACKAGE_MONTHLY_2 or ePackageCate.PACKAGE_MONTHLY_3 => false,
            _ => Tables.GetGoodsLimit(goods.GoodsId) is not { } limit || Packages.Bought(goods.GoodsId) < limit.limit_value,
        };

    protected override SceneObject TemplateOf(_GOODS goods) =>
        goods.GoodsId == (int)ePackageCate.PACKAGE_MONTHLY_1 ? store.prePackageMonthlySlot : store.preProductSlot;
}

public sealed class CashStoreSummonProductCtrl : CashStoreCategoryCtrl
{
    protected override CATEGORY_TOGGLE Toggle => CATEGORY_TOGGLE.Summon;
}

public sealed class CashStoreFunctionProductCtrl : CashStoreCategoryCtrl
{
    protected override CATEGORY_TOGGLE Toggle => CATEGORY_TOGGLE.Function;

    public override void MakeContent(bool inEnableRefresh)
    {
        base.MakeContent(inEnableRefresh);
        // Runs after the list is made, on refreshes too, since both forms of MakeContent end up
        // here.
        store.OpenInventroyExpand();
    }
}

public sealed class CashStoreChargeProductCtrl : CashStoreCategoryCtrl
{
    protected override CATEGORY_TOGGLE Toggle => CATEGORY_TOGGLE.Charge;
}

public sealed class CashStoreRubyProductCtrl : CashStoreCategoryCtrl
{
    protected override CATEGORY_TOGGLE Toggle => CATEGORY_TOGGLE.Ruby;
}

public sealed class CashStoreRegionRaidProductCtrl : CashStoreCategoryCtrl
{
    protected override CATEGORY_TOGGLE Toggle => CATEGORY_TOGGLE.RegionRaid;
}

/// <summary>
/// Uses the shared rules unchanged, so goods are not dropped for a reached limit as they are in the
/// package tab.
/// </summary>
public sealed class CashStoreOperationEventProductCtrl : CashStoreCategoryCtrl
{
    protected override CATEGORY_TOGGLE Toggle => CATEGORY_TOGGLE.OperationEvent;
}
