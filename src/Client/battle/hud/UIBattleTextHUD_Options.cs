using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UIBattleTextHUD_Options : Component
{
    public string hudTextPivotName = "HUDText_Pivot";
    public float duration = 1;
}
