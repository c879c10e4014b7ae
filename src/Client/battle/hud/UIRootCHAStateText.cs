using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UIRootCHAStateText : BattleSingle<UIRootCHAStateText>
{
    public void AddStateText(Transform? inTarget, string inText, Color inTextColor, Color inEffectColor, int inDepth) { }

    public void AddStateTextDelay(
        Transform? inTarget,
        string inText,
        Color inTextColor,
        Color inEffectColor,
        int inDepth,
        float inDelay
    ) { }

    public void AllReleaseEntry() { }
}
