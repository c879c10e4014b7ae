using Kestrin.Client.Battle;
using Kestrin.Client.Simulator;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>In a simulated battle: lays a chain skill's backdrop over the field, in one colour after the other, and takes it away.</summary>
public sealed class BackdropBench : Component
{
    static readonly Color[] colors = [Palette.Plum, Palette.Selvas, Palette.Traga];

    public SceneObject backdrop;

    UIRootSetupChainSkillBG? shown;
    int next;

    public override void OnOverlay()
    {
        if (UGameplayInfo.instance?.uiMainCamera is not { } eye || !SimulatorPanel.Pressed(460, "Backdrop"))
            return;
        if (!shown.Lives())
        {
            shown = World.Copy(backdrop, eye.Object.Parent).Get<UIRootSetupChainSkillBG>()!;
            shown.Initialize();
            next = 0;
        }
        shown.IsActiveChainSkillBG = next < colors.Length;
        shown.SetColor(colors[next % colors.Length]);
        next = (next + 1) % (colors.Length + 1);
    }
}
