using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UIPauseMenu : Component
{
    public bool IsShow
    {
        get => Object.ActiveSelf;
        set => Object.SetActive(value);
    }

    public void UpdateFlowTime() { }
}
