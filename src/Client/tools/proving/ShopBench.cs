/*
 * Brings up shop parts with hand-made goods or by direct calls. The cell is filled on start, while
 * the other methods open the package window through Open and act on it in the callback, once it
 * exists.
 */
using Kestrin.Client.CashStore;
using Kestrin.Data;
using Kestrin.Engine;
using PackagePopups = Kestrin.Client.CashStore.PackageProduct.Popup.MainCtrl;
using PackageScene = Kestrin.Client.CashStore.PackageProduct.Ctrl.MainCtrl;

namespace Kestrin.Client.Proving;

/// <summary>Shows the cell and the windows of the shops that no goods lead to.</summary>
public sealed class ShopBench : Component
{
    public CashStoreSpecialPackageItemSlot cell;

    /// <summary>
    /// The end time is five hours ahead of the moment of starting, so the offer is still running
    /// while it is looked at.
    /// </summary>
    public override void OnStarted() =>
        cell.MakeSlot(
            null,
            new _GOODS
            {
                GoodsId = (int)ePackageCate.PACKAGE_SPECIAL,
                StringId = TextKey.PackageProduct_Title_Special,
                DetailStringId = TextKey.OddsAndEndsText,
                Price = [new _GOODS_PRICE { PriceType = eShopPriceType.CASH }],
                BuyEndTime = Clock.UtcNow.AddHours(5),
                ShowLimitYn = true,
            },
            false
        );

    public void ShowMonthly() => Open(scene => scene.MakeMonthlyContent());

    public void AskBeforeClosing() =>
        Open(scene =>
        {
            // The content is made first, so that the question about closing appears over a filled
            // window.
            scene.MakeContent(ePackageCate.PACKAGE_SPEED, false);
            scene.popupCtrl.OpenWindow(PackagePopups.POPUP_TYPE.WindowCloseConfirm);
        });

    static void Open(Action<PackageScene> then) =>
        OpenWindowOnce(
            UGameStatices.CONST_PackageProduct,
            UGameStatices.CONST_TAG_PackageProduct,
            scene => then((PackageScene)scene)
        );
}
