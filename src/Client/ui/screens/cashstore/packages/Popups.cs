namespace Kestrin.Client.CashStore.PackageProduct.Popup;

/// <summary>Opens the popups of the package scene by their kind.</summary>
public sealed class MainCtrl : UIBaseCtrl
{
    public enum POPUP_TYPE
    {
        Clause,
        WindowCloseConfirm,
    }

    public ClauseCtrl clauseCtrl;
    public CloseWindowCtrl closeWindowCtrl;

    public void OpenWindow(POPUP_TYPE type)
    {
        if (type == POPUP_TYPE.Clause)
            clauseCtrl.OpenWindow();
        else
            closeWindowCtrl.OpenWindow();
    }
}

/// <summary>Asks whether the package's window shall close.</summary>
public sealed class CloseWindowCtrl : UIPopupCtrl
{
    public void OpenWindow() => Open();
}
