using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Shows nothing itself: it gives the particles of its object the place among the widgets that its depth says.</summary>
public sealed class UIParticleWidget : Widget
{
    public override void OnCreated()
    {
        Resize(4, 4);
        // A material of its own gives it a place of its own in the drawing order.
        OwnMaterial ??= new Material(Shaders.Widget);
        BeforeDraw = call =>
        {
            if (Get<Renderer>() is { } renderer)
                renderer.Queue = call.Queue;
        };
    }
}
