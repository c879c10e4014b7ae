namespace Kestrin.Engine;

/// <summary>Makes a button look disabled while its object is active. The button still takes clicks, to say why.</summary>
public sealed class GreyButton : Component
{
    /// <summary>Otherwise the one around this object.</summary>
    public Button? button;

    public override void OnEnabled() => Show(true);

    public override void OnDisabled() => Show(false);

    void Show(bool isGrey)
    {
        if ((button.Alive() ?? Above<Button>()) is { } shown)
            shown.IsGrey = isGrey;
    }
}
