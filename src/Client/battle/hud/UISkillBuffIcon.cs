using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UISkillBuffIcon : Component
{
    public void UpdateTimer(float inRemainTime, float inTotalTime) { }
}
