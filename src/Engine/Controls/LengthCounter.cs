namespace Kestrin.Engine;

/// <summary>On a label: shows how long a text field's text is, and how long it may be, like "3/12".</summary>
public sealed class LengthCounter : Component
{
    public TextInput? Field;
    public int Most;

    int shown = -1;

    public override void OnLate()
    {
        if (!Field.Lives() || Field.Value.Length == shown || Get<Label>() is not { } label)
            return;
        shown = Field.Value.Length;
        label.Text = $"{shown}/{Most}";
    }
}
