using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// A message that the player closes. While it is open, repeated battles stop and achievement notices are held back.
/// </summary>
public abstract class UISystemMessage : UIBasePopupCtrl
{
    public SceneObject root;
    public Button confirmBtn;

    protected UISystemMessageManager Queue => Above<UISystemMessageManager>()!;

    public virtual void Init() => root.SetActive(false);

    protected void Open()
    {
        root.SetActive(true);
        SetActivePopupID();
        HoldOthersBack(true);
        World.Find<WorldMap.Popup.AutoPlayCtrl>()?.CheckPopupClose();
    }

    public override void CloseWindow()
    {
        if (!IsActivePopup())
            return;
        root.SetActive(false);
        SetReleasePoupID();
        HoldOthersBack(false);
        OnClosed();
    }

    /// <summary>The player has left the menus with the message open.</summary>
    public override void OnDestroyed()
    {
        if (IsActivePopup())
            HoldOthersBack(false);
        base.OnDestroyed();
    }

    internal static void HoldOthersBack(bool isHeld)
    {
        // The player may have gone already when the whole world ends.
        Player?.playerSceneData.isPopupOpen = isHeld;
        Player?.achieveManager.isDisableNotice = isHeld;
    }

    protected virtual void OnClosed() { }
}
