using Kestrin.Client.HeroBook;
using Kestrin.Engine;

namespace Kestrin.Client.HeroInformation.Popup;

/// <summary>Opens the popups of a hero's page.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        SellHighGradeConfirm,
        HeroIllust,
    }

    public SceneObject popupRoot,
        preHeroIllust;
    public SellHighGradeConfirmCtrl sellHighGradeConfirmCtrl;

    /// <param name="illustID">The row of the hero's picture.</param>
    public void OpenWindow(POPUP_TYPE type, int illustID = 0)
    {
        if (type == POPUP_TYPE.SellHighGradeConfirm)
            sellHighGradeConfirmCtrl.OpenWindow();
        else
            UGameStatices.AddWidgetChild<HeroIllustCtrl>(popupRoot, preHeroIllust)?.MakeContent(illustID);
    }
}

/// <summary>Asks once more before a hero with many stars is sold.</summary>
public sealed class SellHighGradeConfirmCtrl : UIPopupCtrl
{
    public UnitInformationCtrl page;

    public void OpenWindow() => Open();

    public void OnBtnConfirm()
    {
        CloseWindow();
        page.UnitSell();
    }
}
