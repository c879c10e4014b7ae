using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The launcher and the login by a nickname in one scene.</summary>
public sealed class ULauncherFramework : LoginController
{
    public ULauncherCtrl? launcherCtrl;

    /// <summary>Shown when the game is up to date.</summary>
    public SceneObject? rootLoginObj;
    public TextInput? loginInput;
    public Button? loginButton;

    /// <summary>Sent by the scene's bootstrap.</summary>
    public void PostAwake()
    {
        rootLoginObj.Alive()?.SetActive(false);
        UGameStatices.isLauncherEnter = true;
        StartTask(nameof(OnStartingLauncher));
    }

    IEnumerator OnStartingLauncher()
    {
        Tables.LoadLauncherCSV();
        Player.currentSceneMode = ESceneModeType.Scene_Launcher;
        yield return launcherCtrl!.DownloadCDNKestrinConfig();
        launcherCtrl.OnStartLauncher(OnStartLogin);
    }

    void OnStartLogin()
    {
        rootLoginObj.Alive()?.SetActive(true);
        loginInput.Alive()?.Object.SetActive(!UUserNickID.IsAlreadyUserNickID);
        loginButton.Alive()?.Clicked.Set(() => LogInByName(loginInput.Alive()?.Value ?? ""));
    }
}
