/*
 * Opening marks the popup as the exit question, numbers it among the open popups and shows its
 * window; closing undoes all three, and confirming quits without closing first.
 */
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Asks whether to leave the game.</summary>
public sealed class GameExitPopupCtrl : UIBasePopupCtrl
{
    public SceneObject rootWindow;

    public override bool CoversEverything => true;

    public void OpenWindow()
    {
        activeIsExitPopup = true;
        SetActivePopupID();
        rootWindow.SetActive(true);
    }

    public override void CloseWindow()
    {
        activeIsExitPopup = false;
        SetReleasePoupID();
        rootWindow.SetActive(false);
    }

    public void OnBtnConfirm() => Device.Quit();
}
