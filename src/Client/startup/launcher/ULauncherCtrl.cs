using System.Collections;
using System.Globalization;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>
/// Brings the game up to date before anybody can play: what the server wants, whether it is open, whether this program is new
/// enough, then the downloads and the tables. The steps come in this order, and each can end in a dialog that leads on when its
/// cause is gone.
/// </summary>
public sealed partial class ULauncherCtrl : Component
{
    /// <summary>The screen stays on while the player thinks of a name.</summary>
    internal const int SecondsAwakeAtLogin = 5000;

    const string FirstScene = "Logo",
        Steps = nameof(ProcessLauncher);

    public Label versionLabel,
        updateCheckLabel;
    public SceneObject rootUpdateCheck;

    /// <summary>The steps begin when it has ended.</summary>
    public ClipPlayer? introAnimation;

    Action? onFinished;
    FConfigDownload? cdnKestrinConfigWWW;
    Transfer? cdnManifestWWW;
    FKestrinConfig? localConfig; // as it was when the last launcher had ended
    FManifestInfo? localManifestInfo,
        cdnManifestInfo;
    bool bWaitHandShake,
        bLastSendHandShake;

    /// <summary>In this start. It doesn't when a patch comes as well; the login does so then.</summary>
    internal static bool HasRecommendedUpdate { get; private set; }

    static FKestrinConfig Config => SettingConfigScript.KestrinConfig!;

    static string Text(EStrID id) => Tables.GetAppStringTableText((int)id);

    /// <summary>Calls back when the game can begin.</summary>
    public void OnStartLauncher(Action finished)
    {
        onFinished = finished;
        HasRecommendedUpdate = false;
        PlayBGM();
        rootUpdateCheck.SetActive(true);
        rootDownloadObject.SetActive(false);
        LauncherObject?.SetActive(false);
        BackGroundObject?.SetActive(false);
        Device.SleepTimeout = -1;
        RestartTask(Steps);
    }

    void ShowVersion(FVersion version)
    {
        versionLabel.Text = $"Ver.{version}";
    }

    void Say(string text)
    {
        updateCheckLabel.Text = text;
    }

    IEnumerator ProcessLauncher()
    {
        while (introAnimation.Lives() && introAnimation.IsPlaying())
            yield return null;
        while (Device.Network == Reachability.NotReachable)
            yield return AskToRetry($"ChangeNetworkType : Old_NetworkType ({Device.Network})", "there is no network");

        Say(Text(EStrID.Str_Check_GameVersion));
        yield return LoadLauncherData();
        yield return CheckMaintenance();
        if (Number(IOSPlugin.GetBundleVersionString()).CompareTo(Number(Config.forceUpdateVersion)) < 0)
        {
            DemandUpdate();
            yield break;
        }
        yield return CheckClientVersion();
        OnCheckPatchDatas();
        yield return OnDownloadGamePatch();
        yield return OnFinishedPatch();
        if (!Tables.bLoadDefaultCompleted)
            yield return Tables.LoadTableToAssetBundle();
        if (!Tables.bLoadDefaultCompleted)
        {
            ShowProcessError("the tables can't be read");
            yield break;
        }

        Say(Text(EStrID.Str_Authentication_AccountInfo));
        yield return null;
        UResourceDelegator.GC_Collect();
        OnHandShake();
    }

    /// <summary>Once more when the server had a newer patch, which is installed now.</summary>
    void OnHandShake()
    {
        if (bLastSendHandShake)
            AWebClientModule.instance!.ConnectServerHandShake(OnSuccess_HandShake, OnFail_HandShake);
        else
            OnFinishedLauncher();
    }

    void OnSuccess_HandShake(ResultCode code, HandShakeRes response) => OnFinishedLauncher();

    /// <summary>The game can't go on without the server, so the start is tried anew.</summary>
    void OnFail_HandShake(ResultCode code, HandShakeRes response) =>
        UISystemDialog.ShowPopupDialog_One(
            Text(EStrID.Str_Notification),
            AWebClientModule.Explain(code),
            Text(EStrID.Confirm),
            OnGotoLogo
        );

    /// <summary>Of a program; patches don't count.</summary>
    static (int, int) Number(string version)
    {
        var parts = FVersion.Parse(version);
        _ = int.TryParse(parts.vMajor, CultureInfo.InvariantCulture, out var major);
        _ = int.TryParse(parts.vAppBuild, CultureInfo.InvariantCulture, out var build);
        return (major, build);
    }

    void OnFinishedLauncher()
    {
        Device.SleepTimeout = SecondsAwakeAtLogin;
        onFinished?.Invoke();
    }

    // --- configuration and maintenance ---

    /// <summary>Ends only when the configuration is there. Otherwise the player comes back by way of the first scene.</summary>
    public IEnumerator DownloadCDNKestrinConfig()
    {
        cdnKestrinConfigWWW = new FConfigDownload();
        yield return cdnKestrinConfigWWW.Run();
        if (cdnKestrinConfigWWW.Error is { } error)
            yield return Fail(error);
    }

    /// <summary>Stays until the server is open, and looks each time the player has read the dialog.</summary>
    IEnumerator CheckMaintenance()
    {
        while (
            SettingConfigScript.ActiveSetting is { maintenance: true } setting
            && !setting.maintenanceSkipPID.Contains(HVSDKController.Instance.GetPlayerIDFromSession())
        )
        {
            yield return UISystemDialog.AppString_PopupDialog_Waiting(
                Text(EStrID.Str_Notification),
                MaintenanceNotice,
                Text(EStrID.Confirm)
            );
            yield return DownloadCDNKestrinConfig();
            // A server often opens with a new patch.
            yield return LoadLauncherData();
        }
    }

    /// <summary>How long it will take; no time at all when nobody knows or it should be over.</summary>
    public static string MaintenanceNotice
    {
        get
        {
            var left =
                DateTime.TryParseExact(
                    SettingConfigScript.ActiveSetting?.maintenanceUTC0,
                    "yyyy-M-d-H-m",
                    CultureInfo.InvariantCulture,
                    DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal,
                    out var end
                )
                && end > UGameStatices.GetNetworkTime()
                    ? end - UGameStatices.GetNetworkTime()
                    : default;
            return GetMaintenanceMsg().Replace("{0}", $"{(int)left.TotalHours}").Replace("{1}", $"{left.Minutes}");
        }
    }

    /// <summary>With places for hours and minutes, in the player's language or else in English.</summary>
    static string GetMaintenanceMsg() =>
        SettingConfigScript.ActiveSetting?.maintenanceMsg is not { } texts
            ? ""
            : texts.ElementAtOrDefault((int)UGameStatices.CurrentLanguage) ?? texts[(int)Language.English] ?? "";

    // --- versions ---

    IEnumerator CheckClientVersion()
    {
        // The server compares with what is installed, not with what is about to be.
        var version = PatchFiles.VersionWith(localConfig);
        ULocalPlayer.GlobalAppVersion = version;
        ShowVersion(version);
        Player.CreateNetwork(GameServers.Of(SettingConfigScript.ActiveSetting));
        bWaitHandShake = true;
        AWebClientModule.instance!.ConnectServerHandShake(OnSuccess_Version, OnFail_Version);
        while (bWaitHandShake)
            yield return null;
    }

    void OnSuccess_Version(ResultCode code, HandShakeRes response)
    {
        if (DEFINE_COMMON.VersionBuild < response.VersionBuild)
            RecommendUpdate();
        else
            bWaitHandShake = false;
    }

    /// <summary>The question comes back after the market, whose page may not have opened.</summary>
    void RecommendUpdate()
    {
        HasRecommendedUpdate = true;
        UISystemDialog.ShowPopupDialog_TwoEX(
            Text(EStrID.Str_Notification),
            Text(EStrID.Str_RecommendAppUpdate),
            Text(EStrID.Confirm),
            Text(EStrID.Cancel),
            () =>
            {
                OnGotoMarket();
                RecommendUpdate();
            },
            OnCurrVersionContinue
        );
    }

    void OnCurrVersionContinue()
    {
        Player.isReturnMarket = false;
        bWaitHandShake = false;
    }

    void OnFail_Version(ResultCode code, HandShakeRes response)
    {
        if (code == ResultCode.eHANDSHAKE_VERSION_DIFF && response.VersionMajor > DEFINE_COMMON.VersionMajor)
            DemandUpdate();
        else if (code == ResultCode.eHANDSHAKE_VERSION_DIFF && response.VersionPatch > DEFINE_COMMON.VersionPatch)
        {
            bWaitHandShake = false;
            bLastSendHandShake = true;
        }
        else
            OnFail_HandShake(code, response);
    }

    /// <summary>The steps go no further; the dialog comes back as long as the program is too old.</summary>
    void DemandUpdate() =>
        UISystemDialog.ShowPopupDialog_One(
            Text(EStrID.Str_Notification),
            Text(EStrID.Str_ForceAppUpdate),
            Text(EStrID.Confirm),
            () =>
            {
                OnGotoMarket();
                DemandUpdate();
            }
        );

    static void OnGotoMarket()
    {
        Device.Open(Config.marketURL);
        Player.isReturnMarket = true;
    }

    // --- failures ---

    /// <summary>Ends when the player wants to try again; the other answer leads back to the first scene.</summary>
    /// <param name="detail">For the event log.</param>
    /// <param name="reason">For the game's own log.</param>
    IEnumerator AskToRetry(string detail, string reason, bool lacksRoom = false)
    {
        PatchFiles.LogConnectionError(detail);
        Log.Warn($"The launcher has to wait: {reason}");
        var text = lacksRoom ? Tables.GetAppStringTableText(NoRoomText) : Text(EStrID.Str_Instability_Communication);
        yield return UISystemDialog.PopupDialog_Waiting_TwoBtnEX(
            Text(EStrID.Str_Notification),
            text,
            Text(EStrID.Str_Retry),
            Text(EStrID.Cancel),
            null,
            OnGotoLogo
        );
        yield return Wait.Seconds(0.1);
    }

    /// <summary>Shows the failure; the task never ends, so no later step runs.</summary>
    IEnumerator Fail(string detail)
    {
        PatchFiles.LogConnectionError(detail);
        Log.Warn($"The launcher begins anew: {detail}");
        yield return UISystemDialog.AppString_PopupDialog_Waiting(
            EStrID.Str_Notification,
            EStrID.Str_Instability_Communication,
            EStrID.Str_Retry,
            OnGotoLogo
        );
        while (true)
            yield return null;
    }

    void ShowProcessError(string error)
    {
        PatchFiles.LogConnectionError("네트워크 불안정");
        UISystemDialog.AppString_PopupDialog_One(
            EStrID.Str_Notification,
            EStrID.Str_Instability_Communication,
            EStrID.Confirm,
            OnGotoLogo
        );
        Log.Error($"The launcher can't go on: {error}");
    }

    void OnGotoLogo()
    {
        StopAllTasks();
        ReturnToLogo();
    }

    public static void ReturnToLogo()
    {
        UResourceDelegator.Reset();
        UResourceDelegator.UnusedAssets();
        World.Load(FirstScene);
    }
}
