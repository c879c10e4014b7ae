using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>On something that folds out without being a window of its own: while it shows, the back key is for it.</summary>
public sealed class ClosesOnBack : UIBasePopupCtrl
{
    /// <summary>Runs after the back key has hidden the object.</summary>
    public EventList closed = new();

    public override void OnEnabled() => SetActivePopupID();

    public override void OnDisabled() => SetReleasePoupID();

    public override void CloseWindow()
    {
        Object.SetActive(false);
        closed.Fire();
    }
}
