using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Asks a new player whether to go on with the account that a channel belongs to already.</summary>
public sealed class UPIDLoadDlg : Component
{
    public Label? lblName;
    public Button btnOK;
    public Button btnCancel;

    public Action? onAcceptFn { get; set; }
    public Action? onCancelFn { get; set; }

    public void SetData(string nick, int level) => lblName?.Text = $"Lv.{level} {nick}";

    public void OnAccept() => onAcceptFn?.Invoke();

    public void OnCancel() => onCancelFn?.Invoke();
}
