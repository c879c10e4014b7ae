/*
 * Routes goods to the popup or window that sells them, and lets the same popups work over screens
 * other than the store. Offer picks the target from the goods id, and OpenPop hands the cell or
 * list to the popup of that kind. PurchaseCounter.Sell opens a root of its own, fills a hidden
 * cell and passes it to the same Offer. From then on its OnFrame watches the purchase and the
 * popups, and destroys the root when neither is active.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>Opens the store's popups by their kind.</summary>
public sealed class CashStorePopupCtrl : UIBaseCtrl
{
    public enum POP_TYPE
    {
        SingleProduct,
        NickNameDuplicateCheck,
        UnitInventoryExtention,
        PackageProductMonthly,
        PackageProductSpecial,
        PackageProductLuckyBox,
        Clause,
        LuckyBoxResult,
        LowCostPackageConfirm,
    }

    public CashStoreProductPurchaseCtrl productPurchaseCtrl;
    public PurchaseSingleProductPopupCtrl purchaseSingleProductPopupCtrl;
    public NickNameDuplicatePopupCtrl nickNameDuplicateCheckPopupCtrl;
    public UnitInventoryAfterCtrl unitInventoryAfterPopupCtrl;
    public PackageProductMonthlyCtrl monthlyCtrl;
    public PackageProductSpecialCtrl specialCtrl;
    public PackageProductLuckyBoxCtrl luckyBoxCtrl;
    public LuckyBoxResultCtrl luckyBoxResultCtrl;
    public PackageProductLowCostCtrl lowCostCtrl;
    public ClauseCtrl clauseCtrl;

    /// <summary>Opens what sells these goods: one of the popups, or a package's window.</summary>
    /// <param name="all">The shop's goods, among which the monthly packages are.</param>
    public void Offer(CashStoreSlotBase cell, List<_GOODS> all)
    {
        var id = cell.productServerData.GoodsId;
        // The cast cannot fail: an id that names no package matches neither package test unless
        // HasWindow accepts it, and goes on to PopupOf.
        var package = (ePackageCate)id;
        // The first monthly package stands for its whole group, so its popup gets a list picked
        // from all the goods instead of the cell.
        if (package == ePackageCate.PACKAGE_MONTHLY_1)
            OpenPop(POP_TYPE.PackageProductMonthly, Packages.Monthly(all));
        else if (PackageProduct.Ctrl.MainCtrl.HasWindow(package))
            OpenWindowOnce(
                UGameStatices.CONST_PackageProduct,
                UGameStatices.CONST_TAG_PackageProduct,
                window => ((PackageProduct.Ctrl.MainCtrl)window).MakeContent(package, true)
            );
        else
            OpenPop(PopupOf(id), cell);
    }

    /// <summary>
    /// The first matching arm wins, so the fixed ids come before the tests by group. An id that
    /// nothing claims still gets the plain single product popup.
    /// </summary>
    static POP_TYPE PopupOf(int id) =>
        id switch
        {
            CashStoreMainCtrl.UNIT_INVENTORY_EXTENSTION_GOODS_ID => POP_TYPE.UnitInventoryExtention,
            CashStoreMainCtrl.NICK_NAME_CHANGE_GOODS_ID => POP_TYPE.NickNameDuplicateCheck,
            (int)ePackageCate.PACKAGE_SPECIAL or (int)ePackageCate.PACKAGE_CLASS_UP or (int)ePackageCate.PACKAGE_ULTIMATE_UP =>
                POP_TYPE.PackageProductSpecial,
            _ when Packages.IsLuckyBox(id) => POP_TYPE.PackageProductLuckyBox,
            _ when Packages.IsLowCost(id) => POP_TYPE.LowCostPackageConfirm,
            _ => POP_TYPE.SingleProduct,
        };

    /// <summary>
    /// Opens a popup only when the kind and the type of the object both fit. A mismatch, such as
    /// PackageProductMonthly with a cell instead of a list, opens nothing and raises no error. Only
    /// Clause takes any object, null included.
    /// </summary>
    public void OpenPop(POP_TYPE inType, object? inObject = null)
    {
        switch (inType, inObject)
        {
            case (POP_TYPE.SingleProduct, CashStoreSlotBase cell):
                purchaseSingleProductPopupCtrl.OpenPop(cell);
                break;
            case (POP_TYPE.NickNameDuplicateCheck, CashStoreSlotBase cell):
                nickNameDuplicateCheckPopupCtrl.OpenWindow(cell);
                break;
            case (POP_TYPE.UnitInventoryExtention, CashStoreSlotBase cell):
                unitInventoryAfterPopupCtrl.OpenWindow(cell);
                break;
            case (POP_TYPE.PackageProductMonthly, List<_GOODS> goods):
                monthlyCtrl.OpenPop(goods);
                break;
            case (POP_TYPE.PackageProductSpecial, CashStoreSlotBase cell):
                specialCtrl.OpenPop(cell);
                break;
            case (POP_TYPE.PackageProductLuckyBox, CashStoreSlotBase cell):
                luckyBoxCtrl.OpenPop(cell);
                break;
            case (POP_TYPE.Clause, _):
                clauseCtrl.OpenWindow();
                break;
            case (POP_TYPE.LuckyBoxResult, List<_OBTAIN_ITEM> items):
                luckyBoxResultCtrl.OpenPop(items);
                break;
            case (POP_TYPE.LowCostPackageConfirm, CashStoreSlotBase cell):
                lowCostCtrl.OpenPop(cell);
                break;
        }
    }

    public void AllClosePop()
    {
        UIBasePopupCtrl[] popups =
        [
            purchaseSingleProductPopupCtrl,
            nickNameDuplicateCheckPopupCtrl,
            unitInventoryAfterPopupCtrl,
            monthlyCtrl,
            specialCtrl,
            lowCostCtrl,
        ];
        // The filter runs lazily, so each popup is asked just before its turn, and one that an
        // earlier CloseWindow has already closed is skipped.
        foreach (var popup in popups.Where(popup => popup.IsActivePopup()))
            popup.CloseWindow();
    }
}

/// <summary>The store's popups over any other screen, for one purchase. It goes when that is over.</summary>
public sealed class PurchaseCounter : UIBaseCtrl
{
    public CashStorePopupCtrl popupCtrl;

    /// <summary>Never shown: it carries the goods through the purchase.</summary>
    public CashStoreItemSlot cell;

    /// <summary>
    /// Starts as an empty answer, so that a reader before Sell has filled it finds an object and
    /// not null.
    /// </summary>
    public ShopGoodsRes Shop { get; private set; } = new();

    /// <summary>
    /// Does nothing when the counter cannot be opened. The counts and the cell must be filled
    /// before Offer, which reads the goods id from the cell and may open a popup at once.
    /// </summary>
    public static void Sell(_GOODS goods, ShopGoodsRes shop)
    {
        if (OpenOver<PurchaseCounter>("Root Purchase", "shop/counter") is not { } counter)
            return;
        counter.Shop = shop;
        Packages.TakeCounts(shop.OperationEventGoodsLimit);
        counter.cell.MakeSlot(goods, shop.GoodsItem);
        counter.popupCtrl.Offer(counter.cell, shop.Goods);
    }

    public override void OnFrame()
    {
        // IsBusy covers the time when a request is out but no popup shows; without it the root
        // would go before the answer came. A missing system dialog counts as a closed one, because
        // null is not true.
        if (
            !popupCtrl.productPurchaseCtrl.IsBusy
            && UISystemDialog.instance?.IsActivePopup() != true
            && !popupCtrl.Object.AllBelow<UIBasePopupCtrl>().Any(popup => popup.IsActivePopup())
        )
            World.Destroy(Object.Root);
    }
}
