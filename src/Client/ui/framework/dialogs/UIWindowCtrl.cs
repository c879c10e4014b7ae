using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A window that has a scene of its own. It is open as long as the scene is there.</summary>
public abstract class UIWindowCtrl : UIBasePopupCtrl
{
    public override void OnCreated() => SetActivePopupID();

    public override void CloseWindow()
    {
        SetReleasePoupID();
        World.Unload(Object);
    }
}
