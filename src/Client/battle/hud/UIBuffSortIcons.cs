using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UIBuffSortIcons : Component
{
    public UISkillBuffIcon? AddBuffIcon(int inBuffVisualID, float inBuffTime) => null;

    public void ReleaseEntry(UISkillBuffIcon inEntry, bool isForce) { }
}
