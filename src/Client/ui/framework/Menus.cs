using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>Navigation between the menu screens.</summary>
public static class Menus
{
    /// <summary>Shows a screen. The back button will lead to <paramref name="backTo"/>, or else to the screen that is shown now.</summary>
    public static void GoTo(SceneName screen, SceneName? backTo = null)
    {
        var back = backTo ?? CommonSceneManager.Instance.CurrentActiveScene();
        if (back == SceneName.None)
            back = SceneName.Lobby;
        UIBaseCtrl.GetLobbyMenuData().ChangeScene(CommonSceneManager.TransSceneName(screen), $"{screen}", $"{back}");
    }
}
