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
        Player.playerSceneData.isPopupOpen = Player.achieveManager.isDisableNotice = true;
        World.Find<WorldMap.Popup.AutoPlayCtrl>()?.CheckPopupClose();
    }

    public override void CloseWindow()
    {
        if (!IsActivePopup())
            return;
        root.SetActive(false);
        SetReleasePoupID();
        Player.playerSceneData.isPopupOpen = Player.achieveManager.isDisableNotice = false;
        OnClosed();
    }

    protected virtual void OnClosed() { }
}
