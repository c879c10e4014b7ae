using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// On something that folds out without being a window of its own: while it shows, the back key is for it, and a click elsewhere
/// folds it in again.
/// </summary>
public sealed class ClosesOnBack : UIBasePopupCtrl
{
    /// <summary>Runs after the back key or a click elsewhere has hidden the object.</summary>
    public EventList closed = new();

    /// <summary>A question that lies over all screens and windows: the key answers it also while a tutorial runs.</summary>
    public bool coversEverything;

    bool isPressedElsewhere;

    public override bool CoversEverything => coversEverything;

    public override void OnEnabled()
    {
        SetActivePopupID();
        isPressedElsewhere = false;
    }

    public override void OnDisabled() => SetReleasePoupID();

    /// <summary>It waits for the release, since the click may be for the button that opens and closes it.</summary>
    public override void OnFrame()
    {
        if (Input.ButtonDown())
            isPressedElsewhere =
                !Player.isTutorialRunning
                && GetActivePopup() == this
                && UICamera.Hovered is var touched
                && touched != Object
                && touched?.IsBelow(Object) != true;
        if (!isPressedElsewhere || Input.ButtonHeld())
            return;
        isPressedElsewhere = false;
        CloseWindow();
    }

    public override void CloseWindow()
    {
        Object.SetActive(false);
        closed.Fire();
    }
}
