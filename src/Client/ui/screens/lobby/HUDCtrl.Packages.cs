/*
 * Opens the package windows from their lobby buttons. Each handler passes its category to
 * OpenPackage, some with an action that marks the package as touched in Player. The window loads
 * first and is filled in the callback, by which time the player may already be elsewhere.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;
using PackageScene = Kestrin.Client.CashStore.PackageProduct.Ctrl.MainCtrl;

namespace Kestrin.Client.Lobby;

/// <summary>The buttons of the packages; each opens the package's window over the lobby.</summary>
public sealed partial class HUDCtrl
{
    public void OnBtnPackageProduct7Day() => OpenPackage(ePackageCate.PACKAGE_7_DAY, () => Player.isTouchedPackage7 = true);

    public void OnBtnPackageProduct14Day() => OpenPackage(ePackageCate.PACKAGE_14_DAY);

    public void OnBtnPackageProductLevelUp() => OpenPackage(ePackageCate.PACKAGE_LEVEL_UP);

    public void OnBtnPackageOnePlusOne() =>
        OpenPackage(ePackageCate.PACKAGE_RUBY_PLUS, () => Player.isTouchedPackageOnePlusOne = true);

    public void OnBtnPackageMonth() => OpenPackage(ePackageCate.PACKAGE_MONTHLY_1, () => Player.isTouchedPackageMonth = true);

    public void OnBtnPackageSkill() => OpenPackage(ePackageCate.PACKAGE_SKILL, () => Player.isTouchedPackageSkill = true);

    public void OnBtnPackage10Day() => OpenPackage(ePackageCate.PACKAGE_10_DAY);

    /// <param name="shown">Doesn't run when the player has left the lobby before the window is there.</param>
    void OpenPackage(ePackageCate category, Action? shown = null) =>
        OpenWindowOnce(
            UGameStatices.CONST_PackageProduct,
            UGameStatices.CONST_TAG_PackageProduct,
            ctrl =>
            {
                var window = (PackageScene)ctrl;
                // Checked only now, because the player can leave while the window loads; it is
                // then destroyed before it gets any content.
                if (HasLeft)
                {
                    window.DestroyScene();
                    return;
                }
                // The monthly package has a builder of its own, which takes no category.
                if (category == ePackageCate.PACKAGE_MONTHLY_1)
                    window.MakeMonthlyContent();
                else
                    window.MakeContent(category, false);
                // Runs last, so a package is marked as touched only once its window has been
                // filled.
                shown?.Invoke();
            }
        );
}
