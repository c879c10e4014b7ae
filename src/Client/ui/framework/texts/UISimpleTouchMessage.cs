using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Runs a list of callbacks when its object is clicked.</summary>
public sealed class UISimpleTouchMessage : Component, IClick
{
    /// <summary>The one whose callbacks are running.</summary>
    public static UISimpleTouchMessage? current { get; private set; }

    public EventList onClick = new();

    void IClick.OnClick()
    {
        if (Get<Collider>() is not { Enabled: true })
            return;
        current = this;
        onClick.Fire();
        current = null;
    }

    public override void OnDestroyed() => current = null;
}
