using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>
/// Downloads what has changed. The configuration and the manifest of what is installed are replaced last: after a cut the next
/// start compares with the old ones, and finds what has already come.
/// </summary>
public sealed partial class ULauncherCtrl
{
    const int NoRoomText = TextKey.ThereIsNoRoomLeft;

    // What the event log is told of a download that fails.
    const string HierarchyFailed = "AssetHierarchyDonwloading";
    const string BundleFailed = "PatchDownloading";

    /// <summary>How far a download has come, for the event log.</summary>
    enum FunnelType
    {
        Asked,
        Accepted,
        TenthBundle,
        Finished,
        Failed,
    }

    /// <summary>Where downloads lie that were installed with the program, if any.</summary>
    static readonly string installed = Path.Combine(AppContext.BaseDirectory, "streaming");

    public SceneObject rootDownloadObject;
    public ProgressBar mainProgress,
        subProgress;
    public Label downloadPercentLabel,
        downloadSubPercentLabel;

    /// <summary>A game for the time of the download, if there is one; and what asks to leave it when all is done.</summary>
    public Festival.Puzzle.Play.MainCtrl? puzzleMiniGameCtrl;
    public ProgressBar? puzzleProgress;
    public SceneObject? downloadCDNDoneRoot;
    public Button? downloadDoneBtn;

    Transfer? patchWWW;
    int currDownloading,
        maxDownloading;

    bool isChangedPatch;
    bool isEnableMiniGame;
    bool isDownLoadDoneTouch;

    IEnumerator LoadLauncherData()
    {
        localConfig = PatchFiles.ReadConfig(PatchFiles.ReadLocalOrBuiltIn(SettingConfigScript.ConfigFile));
        localManifest = PatchFiles.ReadManifest(PatchFiles.ReadLocalOrBuiltIn(PatchFiles.Manifest));
        cdnManifestWWW?.Dispose();
        cdnManifestWWW = Transfer.Get(UAssetBundleManager.GetVersionURL + PatchFiles.Manifest);
        var watch = new FWatchedTransfer(cdnManifestWWW, FConfigDownload.TimeLimit);
        yield return watch;
        cdnManifest = watch.Error == null ? PatchFiles.ReadManifest(cdnManifestWWW.Bytes) : null;
        if (cdnManifest == null)
            yield return Fail(watch.Error ?? "the manifest is damaged");
    }

    /// <summary>The bundles that have to be downloaded.</summary>
    List<FDownloadInfoExt> OnCheckPatchDatas()
    {
        ULocalPlayer.GlobalAppVersion = PatchFiles.VersionWith(Config);
        ShowVersion(ULocalPlayer.GlobalAppVersion);
        if (localConfig?.forceDownCount < Config.forceDownCount)
        {
            PatchFiles.ForgetDownloads(localManifest);
            localManifest = null;
        }
        isChangedPatch = localConfig?.gameVersion != Config.gameVersion;
        return UStatices.ChangeCheckVersion(localManifest, cdnManifest!, isChangedPatch);
    }

    IEnumerator OnDownloadGamePatch(List<FDownloadInfoExt> missing)
    {
        KestrinLogAPI._pathcCount = missing.Count;
        KestrinLogAPI.PatchStart(Clock.UtcNow, missing.Count);
        PatchFiles.KeepInCache(cdnManifest!, Config);

        UAssetHierarchy? hierarchy = null;
        while (isChangedPatch || missing.Count > 0 || (hierarchy = UAssetHierarchy.LoadAssetHierarchy()) == null)
        {
            yield return DownloadFile(UAssetHierarchy.AssetHierarchyFileName, UAssetHierarchy.AssetHierarchyFileName);
            if ((hierarchy = UAssetHierarchy.LoadAssetHierarchy()) != null)
                break;
            yield return AskToRetry(HierarchyFailed, "assetHierarchyInfo == null");
        }
        LauncherObject?.SetActive(true);
        if (missing.Count > 0)
            yield return PatchDonwloading(missing, hierarchy.GetTotalMByte(missing));
        KestrinLogAPI.PatchEnd(Clock.UtcNow, KestrinLogAPI._pathcCount);
        Funnel(FunnelType.Finished, currDownloading);
    }

    IEnumerator PatchDonwloading(List<FDownloadInfoExt> missing, float megabytes)
    {
        rootUpdateCheck.SetActive(false);
        Funnel(FunnelType.Asked, 0);
        yield return UISystemDialog.AppString_PopupDialog_Waiting(
            Text(EStrID.Str_Notification),
            $"{Text(EStrID.Str_Carrier_Charges_Apply)}\n({megabytes:0.##} MB)",
            Text(EStrID.Confirm),
            OnBtnPatchApply
        );
        HiddenMainTitle();
        LauncherObject?.SetActive(false);
        rootDownloadObject.SetActive(true);
        maxDownloading = missing.Count;
        for (currDownloading = 0; currDownloading < maxDownloading; currDownloading++)
        {
            puzzleProgress?.Value = (float)currDownloading / maxDownloading;
            yield return DownloadBundle(missing[currDownloading]);
            if (currDownloading % 10 == 0)
                Funnel(FunnelType.TenthBundle, currDownloading);
        }
    }

    static void OnBtnPatchApply() => Funnel(FunnelType.Accepted, 0);

    static void Funnel(FunnelType type, int file) => KestrinLogAPI.Funnel(Clock.UtcNow, (int)type, file);

    IEnumerator OnFinishedPatch()
    {
        rootDownloadObject.SetActive(false);
        if (isEnableMiniGame)
            yield return LeavePuzzle();
        yield return SetMainTitleImage();
        LauncherObject?.SetActive(true);
        rootUpdateCheck.SetActive(true);
        Say(Text(EStrID.Str_Load_ClientData));
        yield return null;
        yield return InstallPatch();
        localConfig = null;
    }

    /// <summary>The puzzle is only offered, because most downloads are over before its help is read.</summary>
    public void OnBtnPlayPuzzle()
    {
        if (puzzleMiniGameCtrl == null || isEnableMiniGame)
            return;
        isEnableMiniGame = true;
        Logo.SetActive(false);
        puzzleMiniGameCtrl.Active();
        puzzleMiniGameCtrl.Restart();
    }

    /// <summary>The player ends the puzzle when they like.</summary>
    IEnumerator LeavePuzzle()
    {
        puzzleProgress?.Value = 1;
        if (downloadCDNDoneRoot != null && downloadDoneBtn != null)
        {
            isDownLoadDoneTouch = false;
            downloadDoneBtn.Clicked.Set(OnDownLoadDoneTouch);
            downloadCDNDoneRoot.SetActive(true);
            while (!isDownLoadDoneTouch)
                yield return null;
            downloadCDNDoneRoot.SetActive(false);
        }
        puzzleMiniGameCtrl?.Hide();
        Logo.SetActive(true);
    }

    void OnDownLoadDoneTouch() => isDownLoadDoneTouch = true;

    /// <summary>Ends when the bundle is there; the player decides how often it is tried.</summary>
    IEnumerator DownloadBundle(FDownloadInfoExt entry)
    {
        if (UStatices.IsEncryptAssetBundle(entry.assetBundleName))
        {
            yield return DownloadFile(entry.assetBundleName, UStatices.GetLocalDiskAssetBundleName(entry.assetBundleName), entry);
            yield break;
        }
        while (true)
        {
            using var transfer = patchWWW = Transfer.GetCached(AddressOf(entry), entry.hash128);
            var watch = new FWatchedTransfer(transfer);
            yield return watch;
            if (watch.Error == null)
                break;
            Funnel(FunnelType.Failed, currDownloading);
            yield return AskToRetry(BundleFailed, $"Failed Downloading Patch: {watch.Error}", transfer.LacksRoom);
        }
        var voice = UClientGameDataUtil.clientData.gameVoice;
        if (UStatices.IsCurrentVoiceAssetBundle($"{voice}", entry.assetBundleName))
            UStatices.SetEnableVoice(voice);
    }

    static string AddressOf(FDownloadInfoExt entry) =>
        entry.method == DownloadMethod.StreamAssets
        && Path.Combine(installed, entry.assetBundleName) is var file
        && File.Exists(file)
            ? file
            : UAssetBundleManager.GetVersionURL + entry.assetBundleName;

    /// <param name="entry">Of a bundle; what arrives must have its hash.</param>
    IEnumerator DownloadFile(string name, string localName, FDownloadInfoExt? entry = null)
    {
        while (true)
        {
            using var transfer = patchWWW = Transfer.Get(
                entry == null ? UAssetBundleManager.GetVersionURL + name : AddressOf(entry)
            );
            var watch = new FWatchedTransfer(transfer);
            yield return watch;
            var error = watch.Error;
            if (error == null && entry != null && Hash128.Of(transfer.Bytes) != entry.hash128)
                error = $"{name} arrived damaged";
            var hasArrived = error == null;
            error ??= PatchFiles.Write(localName, transfer.Bytes);
            if (error == null)
                yield break;
            if (entry != null)
                Funnel(FunnelType.Failed, currDownloading);
            var detail = entry == null ? HierarchyFailed : BundleFailed;
            yield return AskToRetry(detail, $"Failed Downloading Patch: {error}", lacksRoom: hasArrived);
        }
    }

    public override void OnFrame() => UpdateDownloadStateUI();

    void UpdateDownloadStateUI()
    {
        if (!rootDownloadObject.ActiveInHierarchy || maxDownloading == 0)
            return;
        var share = (float)currDownloading / maxDownloading;
        mainProgress.Value = share;
        downloadPercentLabel.Text = $"{MathF.Ceiling(share * 100)}%";
        subProgress.Value = patchWWW?.Progress ?? 0;
        downloadSubPercentLabel.Text = $"{currDownloading} / {maxDownloading}";
    }

    /// <summary>Loads the resident bundles; when one is damaged it is fetched again.</summary>
    IEnumerator InstallPatch()
    {
        for (var tries = 0; ; tries++)
        {
            UAssetBundleManager.Initialize(cdnManifest!, UAssetHierarchy.LoadAssetHierarchy()!);
            while (!UAssetBundleManager.IsIdle)
                yield return null;
            var errors = UAssetBundleManager.DownloadingErrors;
            if (errors.Count == 0)
                break;
            if (tries > 0)
                yield return AskToRetry(BundleFailed, string.Join(", ", errors.Select(error => $"{error.Key}: {error.Value}")));
            foreach (var entry in UStatices.ChangeCheckVersion(localManifest, cdnManifest!, isChangedPatch: false))
                yield return DownloadBundle(entry);
        }
        while (WriteLocalCopies() is { } error)
            yield return AskToRetry(BundleFailed, error, lacksRoom: true);
    }

    string? WriteLocalCopies() =>
        PatchFiles.Write(PatchFiles.Manifest, cdnManifestWWW!.Bytes)
        ?? PatchFiles.Write(SettingConfigScript.ConfigFile, cdnKestrinConfig!.File);
}
