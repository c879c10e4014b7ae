using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A dialog with two ways to go on, and a cross that takes neither.</summary>
public sealed class UIDialogThreeButton : UIDialog
{
    public enum DESC_TYPE
    {
        Title,
        Desc,
        Left,
        Right,
    }

    public enum BUTTON_TYPE
    {
        Close,
        Left,
        Right,
    }

    /// <summary>By <see cref="BUTTON_TYPE"/>.</summary>
    public Button?[] eventLinkBtn => [xButton, confirmButton, cancelButton];

    Label?[] descLabelArr => [titleLabel, descLabel, confirmButtonLabel, cancelButtonLabel];

    /// <param name="inDescStr">By <see cref="DESC_TYPE"/>.</param>
    public void MakePopup(string[] inDescStr)
    {
        foreach (var type in Enum.GetValues<DESC_TYPE>())
            Write(descLabelArr[(int)type], inDescStr[(int)type]);
    }

    /// <summary>The left button confirms, for the service that shows the dialog.</summary>
    public override void Say(string title, string text, string left, string right) => MakePopup([title, text, left, right]);

    public override void Link(Action left, Action right, Action close)
    {
        Set(BUTTON_TYPE.Left, left);
        Set(BUTTON_TYPE.Right, right);
        Set(BUTTON_TYPE.Close, close);
    }

    void Set(BUTTON_TYPE button, Action pressed) => eventLinkBtn[(int)button].Alive()?.Clicked.Set(pressed);
}
