/*
 * Leads from the opening pause through patching to the lobby. After two seconds OnStartingLauncher
 * starts ProcessLauncher, which runs the steps as coroutines one after another and stops at the
 * first that leaves a text in processErrorString. The server is greeted before the patch, and once
 * more after it only if its first answer was that a newer patch exists. OnStartLogin then swaps
 * the download view for the login view, and after a login the user, the tutorials and the locked
 * heroes are loaded in a chain of callbacks that ends in the lobby.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>
/// A plain launcher and the login by a nickname in one scene; <c>./play --scene PlainLauncher</c> shows it. Unlike
/// <see cref="ULauncherCtrl"/> it knows no maintenance and no forced update, quits where that one tries again, and leads straight
/// to the lobby. The downloads are in the other file of this class.
/// </summary>
public sealed partial class ULauncherFramework : LoginController
{
    const double SecondsBeforeStart = 2;
    const int NeverSleep = -1;
    const int SleepAsTheSystemWants = -2;

    public SceneObject rootDownloadObj;
    public ProgressBar downloadProgressbar;

    /// <summary>Names the current step.</summary>
    public Label downloadProcess;
    public Label downloadCount;

    public SceneObject rootLoginObj;
    public TextInput loginInput;
    public Label loginIDLabel;
    public Button loginButton;

    /// <summary>Set by the step that fails.</summary>
    string? processErrorString;
    /// <summary>
    /// Cleared by a good first handshake, or by one refused just for an older patch. Any other
    /// refusal leaves it true, so the launcher stays in CheckClientVersion behind a dialog that
    /// quits.
    /// </summary>
    bool bWaitHandShake = true;
    /// <summary>
    /// Set if the first handshake found a newer patch; OnHandShake then repeats the handshake with
    /// the patch installed.
    /// </summary>
    bool bLastSendHandShake;

    bool isProcessError => processErrorString != null;

    /// <summary>Sent by the scene's bootstrap.</summary>
    public void PostAwake()
    {
        Device.VerticalSync = false;
        Device.TargetFrameRate = 60;
        ShowProgress(false);
        downloadProcess.Object.SetActive(false);
        rootLoginObj.SetActive(false);
        DisableSystemUI.DisableNavUI();
    }

    public override void OnStarted() => StartTask(nameof(Cor_WaitForSecond));

    IEnumerator Cor_WaitForSecond()
    {
        yield return Wait.Seconds(SecondsBeforeStart);
        OnStartingLauncher();
    }

    void OnStartingLauncher()
    {
        Tables.LoadLauncherCSV();
        Player.currentSceneMode = ESceneModeType.Scene_Launcher;
        downloadProcess.Object.SetActive(true);
        downloadProcess.Text = "버전 검사 중...";
        // Stays in force during the downloads, until OnStartLogin sets another value.
        Device.SleepTimeout = NeverSleep;
        StartTask(nameof(ProcessLauncher));
    }

    IEnumerator ProcessLauncher()
    {
        yield return GameServers.WaitForGate();
        while (!DownloadCache.IsReady)
            yield return null;
        // The order matters: CheckClientVersion needs the localConfig that the first step reads,
        // OnCheckPatchVersion needs the server's manifest, and OnFinishedPatch clears both fields
        // when it is done.
        Func<IEnumerator>[] steps = [OnLoadLauncherData, CheckClientVersion, OnCheckPatchVersion, OnFinishedPatch, CorLoadTable];
        foreach (var step in steps)
        {
            yield return step();
            if (!isProcessError)
                continue;
            ShowProcessError();
            yield break;
        }
        OnHandShake();
    }

    IEnumerator CorLoadTable()
    {
        if (!Tables.bLoadDefaultCompleted)
            yield return Tables.LoadTableToAssetBundle();
        // The flag is read again because it is the only sign used here of whether the loading
        // succeeded.
        if (!Tables.bLoadDefaultCompleted)
            processErrorString = "the tables can't be read";
    }

    void ShowProcessError()
    {
        PatchFiles.LogConnectionError("네트워크불안정");
        UISystemDialog.AppString_PopupDialog_One(
            EStrID.Str_Notification,
            EStrID.Str_Instability_Communication,
            EStrID.Confirm,
            AppQuit
        );
        Log.Error($"The launcher can't go on: {processErrorString}");
    }

    // --- handshakes ---

    IEnumerator CheckClientVersion()
    {
        // The version rests on the configuration that is installed now; OnFinishedPatch sets it
        // again from the server's.
        ULocalPlayer.GlobalAppVersion = PatchFiles.VersionWith(localConfig);
        Player.CreateNetwork(GameServers.Of(setting: null));
        AWebClientModule.instance!.ConnectServerHandShake(OnSuccess_Version, OnFail_Version);
        while (bWaitHandShake)
            yield return null;
    }

    void OnSuccess_Version(ResultCode code, HandShakeRes response) => bWaitHandShake = false;

    /// <summary>Only a newer patch is no obstacle: it is about to be downloaded.</summary>
    void OnFail_Version(ResultCode code, HandShakeRes response)
    {
        // With major 1, build 4 and patch 7 in the program, an answer of 1, 4, 8 goes on to the
        // download. An answer of 1, 5, 8 means an old program, and 1, 4, 7 means that the refusal
        // has some other cause, so both end in the dialog.
        var isProgramOld =
            response.VersionMajor > DEFINE_COMMON.VersionMajor || response.VersionBuild > DEFINE_COMMON.VersionBuild;
        if (isProgramOld || response.VersionPatch <= DEFINE_COMMON.VersionPatch)
        {
            OnFail_HandShake(code, response);
            return;
        }
        bWaitHandShake = false;
        bLastSendHandShake = true;
    }

    void OnHandShake()
    {
        if (bLastSendHandShake)
            AWebClientModule.instance!.ConnectServerHandShake(OnSuccess_HandShake, OnFail_HandShake);
        else
            OnStartLogin();
    }

    void OnSuccess_HandShake(ResultCode code, HandShakeRes response) => OnStartLogin();

    /// <summary>The game's own texts may not be downloaded yet. Nothing leads on from here.</summary>
    static void OnFail_HandShake(ResultCode code, HandShakeRes response) =>
        UISystemDialog.AppString_PopupDialog_One(
            EStrID.Str_Notification,
            GameText.Find($"{AWebClientModule.GetServerErrorCodeToStringID(code)}") ?? $"{code}",
            EStrID.Confirm,
            AppQuit
        );

    // --- login ---

    void OnStartLogin()
    {
        Device.SleepTimeout = ULauncherCtrl.SecondsAwakeAtLogin;
        rootDownloadObj.SetActive(false);
        rootLoginObj.SetActive(true);
        loginInput.Submitted.Set(OnClickLoginButton);
        // A nickname that the device keeps needs no typing, so the entry and its label are hidden.
        if (UUserNickID.IsAlreadyUserNickID)
        {
            loginIDLabel.Object.SetActive(false);
            loginInput.Object.SetActive(false);
        }
        else
            loginInput.Focus();
        UResourceDelegator.GC_Collect();
    }

    public void OnClickLoginButton()
    {
        Device.SleepTimeout = SleepAsTheSystemWants;
        LogInByName(loginInput.Value.Trim(), OnLoadUser, OnFailedServerMessage);
    }

    /// <summary>A name that can't be used may be corrected; every other refusal ends the game.</summary>
    static void OnFailedServerMessage(int result)
    {
        // Only the low 16 bits count: in C#'s default unchecked context, -1 becomes 65535.
        var code = (ResultCode)(ushort)result;
        UISystemDialog.ShowPopupDialog_ErrorCode(
            AWebClientModule.GetServerErrorCodeToStringID(code),
            code == ResultCode.eAUTH_INVALID_NICK ? null : AppQuit
        );
        UISystemDialog.ShowDelayUI(false);
    }

    /// <summary>
    /// Each load starts in the callback of the one before, so the lobby opens only after all three
    /// have answered.
    /// </summary>
    static void OnLoadUser(int result) => AccountEntry.LoadUser(OnLoadTutorialInfo);

    static void OnLoadTutorialInfo() => AccountEntry.LoadTutorials(_ => AccountEntry.LoadLockedHeroes(OnCompleteBaseSetting));

    static void OnCompleteBaseSetting(object response) =>
        Player.SetLoadingToNextScene(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);
}
