using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A count of blows in a row, which hides at 0.</summary>
public sealed class UIHitComboText : Component
{
    public Label? uiComboNumberic,
        uiComboText;

    public void PostAwake() => SetChangeCombo(0, false);

    public void SetChangeCombo(int inComboValue, bool inUseTweener = true)
    {
        Object.SetActive(inComboValue != 0);
        uiComboNumberic?.Text = inComboValue.ToString();
        if (inUseTweener)
            UGameStatices.ReplayTweeners(uiComboNumberic?.Object);
    }
}
