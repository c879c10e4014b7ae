using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UIBattleTextHUD : Component
{
    public void AddDetailText(
        string inText,
        float inDuration,
        UIBattleTextHUD_Options inOptions,
        int inDepth,
        Transform? inTarget,
        float inHeightOffset
    ) { }
}
