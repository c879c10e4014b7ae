using Kestrin.Engine;

namespace Kestrin.Client.Chat;

/// <summary>Other objects come and go with this one.</summary>
public sealed class ActiveHierarchyInObjectListener : Component
{
    public SceneObject?[] onoffObject = [];

    public override void OnCreated() => Show(false);

    public override void OnEnabled() => ForcedShow();

    public override void OnDisabled() => Show(false);

    /// <summary>Also while this one is hidden.</summary>
    public void ForcedShow() => Show(true);

    void Show(bool on)
    {
        foreach (var other in onoffObject)
            other.Alive()?.SetActive(on);
    }
}
