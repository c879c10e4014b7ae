/*
 * Holds one window's widgets: Say fills in the texts and Link ties the buttons to actions, and a
 * subclass with another layout overrides both.
 */
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The widgets of one of the <see cref="UISystemDialog"/>'s windows; any may be missing.</summary>
public class UIDialog : UIBaseCtrl
{
    public Label titleLabel,
        descLabel,
        confirmButtonLabel;
    public Label? cancelButtonLabel;
    public Button confirmButton;
    public Button? cancelButton,
        xButton;

    public override void OnCreated() => UGameStatices.ZeroTransform(Transform);

    public virtual void Say(string title, string text, string confirm, string cancel)
    {
        Write(titleLabel, title);
        Write(descLabel, text);
        Write(confirmButtonLabel, confirm);
        Write(cancelButtonLabel, cancel);
    }

    /// <summary>
    /// Each button gets its own action, so the cross can differ from cancel; a missing button is
    /// skipped, and its action is then tied to nothing here.
    /// </summary>
    public virtual void Link(Action confirm, Action cancel, Action close)
    {
        confirmButton.Alive()?.Clicked.Set(confirm);
        cancelButton.Alive()?.Clicked.Set(cancel);
        xButton.Alive()?.Clicked.Set(close);
    }
}
