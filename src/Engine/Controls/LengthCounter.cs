namespace Kestrin.Engine;

/// <summary>On a label: shows how much of a text field's limit is used, like "3/12".</summary>
public sealed class LengthCounter : Component
{
    public TextInput? Field;

    int shown = -1;

    public override void OnLate()
    {
        if (!Field.Lives() || Field.Value.Length == shown || Get<Label>() is not { } label)
            return;
        shown = Field.Value.Length;
        label.Text = $"{shown}/{Field.Limit}";
    }
}
