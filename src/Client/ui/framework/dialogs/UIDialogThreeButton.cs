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

    Label?[] descLabelArr => [titleLabel, descLabel, confirmButtonLabel, cancelButtonLabel];

    /// <param name="inDescStr">By <see cref="DESC_TYPE"/>.</param>
    public void MakePopup(string[] inDescStr)
    {
        foreach (var type in Enum.GetValues<DESC_TYPE>())
            Write(descLabelArr[(int)type], inDescStr[(int)type]);
    }

    /// <summary>The left button confirms, for the service that shows the dialog.</summary>
    public override void Say(string title, string text, string left, string right) => MakePopup([title, text, left, right]);
}
