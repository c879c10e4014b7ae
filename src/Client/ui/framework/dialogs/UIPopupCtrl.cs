using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A popup of a screen that is there all the time and shows its root while it is open.</summary>
public abstract class UIPopupCtrl : UIBasePopupCtrl
{
    public SceneObject rootObj;

    protected void Open()
    {
        SetActivePopupID();
        rootObj.SetActive(true);
    }

    public override void CloseWindow() => Vanish();

    /// <summary>Closes the popup without running its action when its screen is left.</summary>
    public override void OnDisabled() => Vanish();

    void Vanish()
    {
        SetReleasePoupID();
        rootObj.SetActive(false);
    }
}
