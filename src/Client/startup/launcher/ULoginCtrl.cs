using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>
/// Runs the title screen: it fetches the configuration, lets the launcher work, and leads on to the login by name. The screens of
/// the publisher's sign-in are in the other file of this class.
/// </summary>
public sealed partial class ULoginCtrl : LoginController
{
    const string LoginByName = "LocalLogin";

    static readonly string[] testServers = ["DEV", "Stable", "Update", "Hotfix", "Live", "HV_QA_Update", "HV_QA_Hotfix"];

    public ULauncherCtrl launcherCtrl;

    /// <summary>From the launcher's first step on the back key asks whether to leave the game.</summary>
    bool isEnableGameExitPopup;

    /// <summary>Sent by the scene's bootstrap.</summary>
    public void PostAwake()
    {
        DisableSystemUI.DisableNavUI();
        Tables.LoadLauncherCSV();
        ABGMModuleComponent.instance?.OnPlayLoginBGM();
        SetState(LoginState.SDKSignIn);
        StartTask(nameof(StartingKestrinConfig));
    }

    public override void OnStarted() => HVSDKController.Instance.LoginCtrl = this;

    public override void OnDestroyed()
    {
        if (HVSDKController.Instance is { } sdk && sdk.LoginCtrl == this)
            sdk.LoginCtrl = null;
        base.OnDestroyed();
    }

    IEnumerator StartingKestrinConfig()
    {
        yield return GameServers.WaitForGate();
        yield return launcherCtrl.DownloadCDNKestrinConfig();
        InitializeHalvornSDK();
        OnStartingLauncher();
        isEnableGameExitPopup = true;
    }

    /// <summary>The scene's bootstrap has loaded the settings and chosen the language.</summary>
    void InitializeHalvornSDK()
    {
        HVSDKController.Instance.InitSession();
        InitComponent();
        InitLoadDlg();
    }

    void OnStartingLauncher()
    {
        Player.currentSceneMode = ESceneModeType.Scene_Launcher;
        SetState(LoginState.Launcher);
        launcherCtrl.OnStartLauncher(OnSuccessLauncher);
    }

    static void OnSuccessLauncher()
    {
        UISystemDialog.instance?.CloseWindow();
        World.Load(LoginByName);
    }

    /// <summary>The puzzle of the download listens to the back key itself.</summary>
    public override void OnFrame()
    {
        if (launcherCtrl.puzzleMiniGameCtrl?.IsActiveScene() != true)
            base.OnFrame();
    }

    protected override void OnBackKey()
    {
        if (loginInput.Object.ActiveInHierarchy)
            Ask(EStrID.Str_NickName_Cancel, ReturnToAuth);
        else if (isEnableGameExitPopup)
            Ask(EStrID.Str_QuitGame, AppQuit);
    }

    /// <summary>Shows the name of a test server, so that testers see which one they are on.</summary>
    public override void OnOverlay()
    {
        if (SettingConfigScript.KestrinConfig is { } config && testServers.Contains(config.select_server))
            Overlay.Label(
                new(10, 2, 900, 22),
                $"<color=#00FF00>{config.select_server}: {GameServers.Of(config.ActiveSetting)}</color>"
            );
    }
}
