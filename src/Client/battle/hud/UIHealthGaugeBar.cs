using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public class UIHealthGaugeBar : Component
{
    public virtual void ReflashGauge(bool isIgnoreHealthEffect) { }

    public virtual void DisableHpWarningHud() { }

    public virtual bool ShowGaugeBar(APawn? inTarget) => false;
}
