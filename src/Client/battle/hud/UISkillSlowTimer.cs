using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UISkillSlowTimer : Component
{
    public float currentSlowTime { get; private set; }
    public bool isOverload { get; private set; }

    public void SetSlowTimer(float inSlowTime, bool inOverload) { }

    public bool isAbleSkillSlow => false;

    public void StartSkillSlowTime() { }

    public void EndSkillSlowTime() { }
}
