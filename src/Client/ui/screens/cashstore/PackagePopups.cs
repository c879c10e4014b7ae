/*
 * Shows the windows in which packages are offered, and the one with what a box has brought. The
 * monthly window builds its own cells from a list of goods, while the other offers are opened on a
 * filled cell and read its goods, items and price. Monthly cells are bought through
 * OnSelectProduct, the other offers through the inherited OnBtnPurchase. MonthlyCtrl keeps the
 * course of the monthly window and replaces the steps that lead out of it: terms, purchase and
 * closing.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>The three monthly packages, side by side.</summary>
public class PackageProductMonthlyCtrl : ProductPopupCtrl
{
    public SceneObject preMonthlyInSlot;
    public SceneObject[] itemSpot;
    public Label titleLabel;
    public AddressedPicture bgTexture;
    public SmallPrint smallPrint;

    readonly List<CashStoreSlotBase> makedProductList = [];
    List<_GOODS> productList = [];

    public virtual void OpenPop(List<_GOODS> list)
    {
        // An empty list opens nothing, and productList[0] below relies on that.
        if (list.Count == 0)
            return;
        // Sorting makes a new list, so the caller's keeps its order. Goods with the same OrderNo
        // stay in the order in which they came.
        productList = [.. list.OrderBy(goods => goods.OrderNo)];
        Open();
        MakeSlot();
        titleLabel.Text = Text(TextKey.PackageProduct_Title_Monthly_TexOlny);
        // The window has one background, taken from the goods that come first after sorting.
        bgTexture.Show(productList[0].PackageUrl);
        smallPrint.Show(OnBtnCashDetail);
    }

    public virtual void MakeSlot()
    {
        makedProductList.DestroyCells();
        // Goods and spots are paired by position, and the shorter side ends the loop: of four
        // goods with three spots, the last gets no cell.
        foreach (var (goods, spot) in productList.Zip(itemSpot))
        {
            var cell = makedProductList.AddSlot(spot.Transform, preMonthlyInSlot);
            cell.MakeSlot(null, goods, false);
            // Each pass has its own cell variable, so each button keeps the cell it was made with.
            cell.GetPurchaseBtn()?.Clicked.Set(() => OnSelectProduct(cell));
        }
    }

    /// <summary>
    /// The window was opened without a cell, so selectStoreSlotBase is null and OnBtnPurchase would
    /// return at once. The pressed cell is therefore passed on directly.
    /// </summary>
    public virtual void OnSelectProduct(CashStoreSlotBase cell) => Router?.productPurchaseCtrl.PurchaseProduct(cell);

    /// <summary>
    /// Subclasses change what follows the closing through OnClosed, and so can't lose the closing
    /// itself.
    /// </summary>
    public override void CloseWindow()
    {
        base.CloseWindow();
        OnClosed();
    }

    /// <summary>The store doesn't offer the packages by itself again today.</summary>
    protected virtual void OnClosed()
    {
        // What is kept is the name of the weekday, such as "Monday", and not a date; compare it
        // with Packages.Today. It must be set before the save, or the save would miss it.
        Settings.packageProductMonthly = Packages.Today;
        UClientGameDataUtil.SaveClientData();
    }
}

/// <summary>The monthly packages as a window of the package scene.</summary>
public sealed class MonthlyCtrl : PackageProductMonthlyCtrl
{
    public PackageProduct.Ctrl.MainCtrl mainCtrl;

    public override void OnBtnCashDetail() => mainCtrl.LinkClauseWindow();

    /// <summary>
    /// The package scene buys by the code of the goods and not by the cell.
    /// </summary>
    public override void OnSelectProduct(CashStoreSlotBase cell) => mainCtrl.OnBtnPurchaseMonthly(cell.productServerData.Code);

    /// <summary>
    /// This takes the place of the base method, so closing the window here doesn't write the day to
    /// the settings.
    /// </summary>
    protected override void OnClosed() => mainCtrl.LinkCloseWindow();
}

/// <summary>A package with a picture of its own.</summary>
public sealed class PackageProductSpecialCtrl : ProductPopupCtrl
{
    /// <summary>
    /// The keys are compared with the goods id itself, cast to the enum.
    /// </summary>
    static readonly Dictionary<ePackageCate, (int Title, int Desc)> texts = new()
    {
        [ePackageCate.PACKAGE_SPECIAL] = (TextKey.PackageProduct_Title_Special, TextKey.PackageProduct_Desc_Special),
        [ePackageCate.PACKAGE_CLASS_UP] = (TextKey.PackageProduct_Title_Evolution, TextKey.PackageProduct_Desc_Evolution),
        [ePackageCate.PACKAGE_ULTIMATE_UP] = (TextKey.PackageProduct_Title_WakeUp, TextKey.PackageProduct_Desc_WakeUp),
        [ePackageCate.PACKAGE_SKILL] = (TextKey.PackageProduct_Title_Skill, TextKey.PackageProduct_Desc_Skill),
    };

    public Label titleLabel,
        descLabel;
    public GoodsPrice price;
    public GoodsContents contents;
    public AddressedPicture bgTexture;
    public SmallPrint smallPrint;

    public void OpenPop(CashStoreSlotBase cell)
    {
        Open(cell);
        var goods = cell.productServerData;
        if (texts.TryGetValue((ePackageCate)goods.GoodsId, out var text))
        {
            titleLabel.Text = Text(text.Title);
            // The price in money is filled into the text. Without one, Describe passes an empty
            // string and trims the end.
            descLabel.Text = Packages.Describe(text.Desc, goods);
        }
        price.Show(cell);
        // The window doesn't gather items itself; the cell must have its HaveItemList before it is
        // passed in.
        contents.Show(cell.HaveItemList);
        bgTexture.Show(goods.PackageUrl);
        smallPrint.Show(OnBtnCashDetail, hasTaiwanRule: false);
    }
}

/// <summary>A box, and what may be in it.</summary>
public sealed class PackageProductLuckyBoxCtrl : ProductPopupCtrl
{
    public Sprite itemIcon;
    public Label titleLabel,
        descLabel;
    public Button purchaseBtn;
    public GoodsPrice price;
    public GoodsContents contents;

    public void OpenPop(CashStoreSlotBase cell)
    {
        Open(cell);
        var goods = cell.productServerData;
        contents.Show(cell.HaveItemList);
        // Goods that are none of the three boxes get an empty title, which also clears the title
        // of the box shown before.
        titleLabel.Text = (ePackageCate)goods.GoodsId switch
        {
            ePackageCate.PACKAGE_LUCKY_BOX_SILVER => Text(TextKey.PackageProduct_SilverBox),
            ePackageCate.PACKAGE_LUCKY_BOX_GOLD => Text(TextKey.PackageProduct_GoldBox),
            ePackageCate.PACKAGE_LUCKY_BOX_PREMIUM => Text(TextKey.PackageProduct_PremiumBox),
            _ => "",
        };
        UGameStatices.SetImage(goods.IconId, itemIcon);
        if (Tables.GetGoodsLimit(goods.GoodsId) is { } limit)
            descLabel.Text = Text(TextKey.PackageProduct_LuckyBox_Desc, limit.limit_value);
        // Boxes are sold here for rubies or gold only; with any other price the button is hidden.
        purchaseBtn.Object.SetActive(cell.PriceType is eShopPriceType.RUBY or eShopPriceType.GOLD);
        price.Show(cell);
    }
}

/// <summary>What a box has brought.</summary>
public sealed class LuckyBoxResultCtrl : UIPopupCtrl
{
    public override bool IsNotice => true;

    public SceneObject preProductSlot;
    public Grid grid;

    readonly List<MailBox.MailReceiveSlotSpec> productList = [];

    public void OpenPop(List<_OBTAIN_ITEM> items)
    {
        Open();
        productList.DestroyCells();
        foreach (var item in items)
            productList.AddSlot(grid, preProductSlot).Init(item);
        grid.Reposition();
    }
}

/// <summary>A small package with its contents.</summary>
public sealed class PackageProductLowCostCtrl : ProductPopupCtrl
{
    /// <summary>
    /// The one package here whose small print may include Taiwan's note. The id also lies within
    /// the ranges of Packages.IsLowCost.
    /// </summary>
    const int HeroPackage = 521;

    public Label productNameLabel,
        haveCountLabel;
    public GoodsPrice price;
    public GoodsContents contents;
    public SmallPrint smallPrint;

    public void OpenPop(CashStoreSlotBase cell)
    {
        Open(cell);
        var id = cell.productServerData.GoodsId;
        smallPrint.Show(OnBtnCashDetail, hasTaiwanRule: id == HeroPackage);
        // Entries of the same item become one cell with the sum: 10 and 20 of one item show as 30.
        // The table type comes from the first entry of the group.
        contents.Show(
            cell.HaveItemList.GroupBy(item => item.ItemId)
                .Select(same => new _GOODS_ITEM(id, same.Key, same.First().eTableType, same.Sum(item => item.ItemQty)))
        );
        productNameLabel.Text = Text(cell.productServerData.StringId);
        // The count is shown only if the table has a limit and marks it as monthly. Otherwise the
        // label is emptied, so no count of an earlier package remains.
        haveCountLabel.Text = Tables.GetGoodsLimit(id) is { IsMonthly: true } limit ? Packages.Left(id, limit.limit_value) : "";
        price.Show(cell);
    }
}
