using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Runs the title screen: it fetches the configuration, lets the launcher work, and leads on to the login.</summary>
public sealed class ULoginCtrl : LoginController
{
    public ULauncherCtrl launcherCtrl;

    const string LoginByName = "LocalLogin";

    static readonly string[] testServers = ["DEV", "Stable", "Update", "Hotfix", "Live", "HV_QA_Update", "HV_QA_Hotfix"];

    /// <summary>From the launcher's first step on the back key asks whether to leave the game.</summary>
    bool isEnableGameExitPopup;

    /// <summary>A player whom the publisher doesn't know yet chooses a name.</summary>
    public override void SetState(LoginState state)
    {
        if (state is LoginState.SelectChannel or LoginState.Login)
            World.Load(LoginByName);
    }

    public override void ShowAccountInfo() => HVSDKController.Instance.OtherPIDLoadPopup();

    /// <summary>Sent by the scene's bootstrap.</summary>
    public void PostAwake()
    {
        Tables.LoadLauncherCSV();
        ABGMModuleComponent.instance?.OnPlayLoginBGM();
        StartTask(nameof(StartingKestrinConfig));
    }

    IEnumerator StartingKestrinConfig()
    {
        yield return launcherCtrl.DownloadCDNKestrinConfig();
        HVSDKController.Instance.LoginCtrl = this;
        HVSDKController.Instance.InitSession();
        UGameStatices.isLauncherEnter = true;
        Player.currentSceneMode = ESceneModeType.Scene_Launcher;
        launcherCtrl.OnStartLauncher(OnSuccessLauncher);
        isEnableGameExitPopup = true;
    }

    public override void OnFrame()
    {
        if (Device.Platform != "Android" || !Input.Down(Key.Escape))
            return;
        if (GetActivePopup() is { } popup)
            popup.CloseWindow();
        else if (isEnableGameExitPopup)
            UISystemDialog.ShowPopupDialog_TwoEX(
                Text(EStrID.Str_Notification),
                Text(EStrID.Str_QuitGame),
                Text(EStrID.Confirm),
                Text(EStrID.Cancel),
                Device.Quit
            );
    }

    static string Text(EStrID id) => Tables.GetAppStringTableText((int)id);

    /// <summary>Shows the name of a test server, so that testers see which one they are on.</summary>
    public override void OnOverlay()
    {
        if (SettingConfigScript.KestrinConfig is { } config && testServers.Contains(config.select_server))
            Overlay.Label(
                new(10, 2, 900, 22),
                $"<color=#00FF00>{config.select_server}: {GameServers.Of(config.ActiveSetting)}</color>"
            );
    }

    static void OnSuccessLauncher() => World.Load(LoginByName);
}
