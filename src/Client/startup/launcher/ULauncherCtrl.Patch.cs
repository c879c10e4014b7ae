/*
 * Carries a patch from comparison to installation, as coroutines that ProcessLauncher runs in
 * order. LoadLauncherData reads the installed manifest and fetches the server's, OnCheckPatchDatas
 * compares them and fills canDownloadAssetBundles, OnDownloadGamePatch fetches what that list
 * names, and OnFinishedPatch stores and loads it. The steps hand on their results in fields, so
 * none can run before the one ahead of it. A failed download waits in AskToRetry and loops, while
 * a failed manifest ends in Fail, which never returns. Meanwhile OnFrame draws the progress from
 * the two counters and the current transfer.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>
/// Downloads what has changed. The configuration of what is installed is replaced last: after a cut the next start compares with
/// the old one, looks through all bundles once more, and finds what has already come.
/// </summary>
public sealed partial class ULauncherCtrl
{
    const int NoRoomText = TextKey.ThereIsNoRoomLeft;

    /// <summary>What the event log is told of a bundle that fails.</summary>
    const string BundleFailed = "PatchDownloading";
    const string DownloadFailed = "Failed Downloading Patch: ";

    /// <summary>How far a download has come, for the event log.</summary>
    enum FunnelType
    {
        /// <summary>
        /// The event log gets these as numbers, from Asked as 0 to Failed as 4, so a new entry
        /// anywhere but at the end shifts the meaning of those after it.
        /// </summary>
        Asked,
        Accepted,
        TenthBundle,
        Finished,
        Failed,
    }

    /// <summary>Where downloads lie that were installed with the program, if any.</summary>
    static readonly string gameDataRootStream = Path.Combine(AppContext.BaseDirectory, "streaming");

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

    /// <summary>
    /// OnCheckPatchDatas fills it and OnDownloadGamePatch works on this same list, not on a copy;
    /// InstallPatch fills it again for bundles that turn out damaged.
    /// </summary>
    readonly List<FDownloadInfoExt> canDownloadAssetBundles = [];
    /// <summary>
    /// Kept in fields so that the progress bar can read patchWWW, and OnDestroyed can dispose a
    /// transfer whose coroutine was stopped midway. They still refer to a transfer that its own
    /// using has disposed, so Dispose has to bear a second call.
    /// </summary>
    Transfer? assetHierarchyWWW,
        patchWWW;
    /// <summary>
    /// The first is both the index of the bundle on its way and the number of those that have
    /// arrived.
    /// </summary>
    int currDownloading,
        maxDownloading;

    /// <summary>
    /// Also makes OnDownloadGamePatch fetch the asset hierarchy anew, even if no bundle is missing.
    /// </summary>
    bool isChangedPatch;
    bool isEnableMiniGame;
    bool isDownLoadDoneTouch;

    IEnumerator LoadLauncherData()
    {
        localConfig = PatchFiles.ReadConfig(PatchFiles.ReadLocalOrBuiltIn(SettingConfigScript.ConfigFile));
        localManifestInfo = PatchFiles.ReadManifest(PatchFiles.ReadLocalOrBuiltIn(UStatices.GetPlatformName));
        // CheckMaintenance runs this method again after each look at the server, so the transfer
        // of the round before is given back first. The new one stays open, because InstallPatch
        // writes its bytes to the disk much later.
        cdnManifestWWW?.Dispose();
        cdnManifestWWW = Transfer.Get(UAssetBundleManager.GetVersionURL + UStatices.GetPlatformName);
        var watch = new FWatchedTransfer(cdnManifestWWW, FConfigDownload.TimeLimit);
        yield return watch;
        cdnManifestInfo = watch.Error == null ? PatchFiles.ReadManifest(cdnManifestWWW.Bytes) : null;
        // Fail never ends, so the later steps can rely on a manifest from the server.
        if (cdnManifestInfo == null)
            yield return Fail(watch.Error ?? "the manifest is damaged");
    }

    /// <summary>Finds the bundles that have to be downloaded.</summary>
    void OnCheckPatchDatas()
    {
        // CheckClientVersion showed the patch number of what is installed; from here on it is the
        // one being installed.
        ULocalPlayer.GlobalAppVersion = PatchFiles.VersionWith(Config);
        ShowVersion(ULocalPlayer.GlobalAppVersion);
        // With 2 stored here and 3 from the server all is downloaded anew. Without a local
        // configuration the comparison is false, and the differing gameVersion below marks the
        // patch as changed instead.
        var isForced = localConfig?.forceDownCount < Config.forceDownCount;
        if (isForced)
        {
            // Must come before the manifest is dropped, since its names tell which enciphered
            // files to delete. The comparisons below then get no installed manifest.
            PatchFiles.ForgetDownloads(localManifestInfo);
            localManifestInfo = null;
        }
        // Another copy of the game counts its patches anew: the same number may then stand for other bundles.
        var isOfAnotherCopy = localManifestInfo != null && !localManifestInfo.datas.SequenceEqual(cdnManifestInfo!.datas);
        // What was lost on the disk, or is to be downloaded anew, would come unasked otherwise, with no sign of its progress: the game
        // would stand still before the lobby until its deck is there.
        isChangedPatch =
            isForced
            || isOfAnotherCopy
            || localConfig?.gameVersion != Config.gameVersion
            || PatchFiles.IsAnyLost(cdnManifestInfo!);
        canDownloadAssetBundles.Clear();
        // If nothing has changed, IsAnyLost has already looked through the cache, which leaves the
        // enciphered bundles: they lie outside it as local files.
        if (isChangedPatch)
        {
            UStatices.ChangeCheckVersion_AssetBundles(localManifestInfo, cdnManifestInfo!, canDownloadAssetBundles);
            UStatices.ChangeCheckVersion_LanguageAssetBundles(localManifestInfo, cdnManifestInfo!, canDownloadAssetBundles);
        }
        else
            UStatices.ChangeCheckVersion_EncryptAssetBundles(localManifestInfo, cdnManifestInfo!, canDownloadAssetBundles);
    }

    IEnumerator OnDownloadGamePatch()
    {
        var missing = canDownloadAssetBundles;
        KestrinLogAPI._pathcCount = missing.Count;
        KestrinLogAPI.PatchStart(Clock.UtcNow, missing.Count);
        // Done before the first bundle is requested, so that the marks and the limit already hold
        // while new ones come in.
        PatchFiles.KeepInCache(cdnManifestInfo!, Config);

        UAssetHierarchy.FAssetHierarchyInfo? hierarchy = null;
        // The stored hierarchy is tried only when nothing has changed and nothing is missing.
        // Otherwise the condition stays true and the break below is the way out, so hierarchy is
        // never null after the loop.
        while (isChangedPatch || missing.Count > 0 || (hierarchy = UAssetHierarchy.LoadAssetHierarchy()) == null)
        {
            yield return AssetHierarchyDonwloading();
            if ((hierarchy = UAssetHierarchy.LoadAssetHierarchy()) != null)
                break;
            // The file came and was written but can't be read, so it is fetched again once the
            // player agrees.
            yield return AskToRetry(nameof(AssetHierarchyDonwloading), "assetHierarchyInfo == null");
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
        // Moves on only when DownloadBundle has ended, which means success; a bundle that is tried
        // five times counts once.
        for (currDownloading = 0; currDownloading < maxDownloading; currDownloading++)
        {
            puzzleProgress?.Value = (float)currDownloading / maxDownloading;
            yield return DownloadBundle(missing[currDownloading]);
            // Tests the index, not the count: of 25 bundles it reports 0, 10 and 20, the first as
            // soon as one bundle is there.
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
        // Leaves a frame for the new text to appear before the installation begins.
        yield return null;
        yield return InstallPatch();
        localConfig = null;
    }

    /// <summary>The puzzle is only offered, because most downloads are over before its help is read.</summary>
    public void OnBtnPlayPuzzle()
    {
        // A second press must not restart a puzzle that is being played.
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
        // The download loop sets the share before each bundle, so with 4 of them the bar would
        // stay at 0.75.
        puzzleProgress?.Value = 1;
        // Without both there is nothing to press, and the wait would never end.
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
    IEnumerator DownloadBundle(FDownloadInfoExt entry) =>
        UStatices.IsEncryptAssetBundle(entry.assetBundleName) ? PatchDownloadEncrypt(entry) : PatchDownloadAssetBundle(entry);

    IEnumerator PatchDownloadAssetBundle(FDownloadInfoExt entry)
    {
        while (true)
        {
            using var transfer = patchWWW = Transfer.GetCached(AddressOf(entry), entry.hash128);
            var watch = new FWatchedTransfer(transfer);
            yield return watch;
            if (watch.Error == null)
                break;
            Funnel(FunnelType.Failed, currDownloading);
            yield return AskToRetry(BundleFailed, DownloadFailed + watch.Error, transfer.LacksRoom);
            // If the installed copy was the cause, trying it again would fail in the same way;
            // from now on AddressOf gives the server's address.
            entry = WithoutInstalledCopy(entry);
        }
        var voice = UClientGameDataUtil.clientData.gameVoice;
        // Only now is the bundle there, so the chosen voice can be switched on.
        if (UStatices.IsCurrentVoiceAssetBundle($"{voice}", entry.assetBundleName))
            UStatices.SetEnableVoice(voice);
    }

    IEnumerator PatchDownloadEncrypt(FDownloadInfoExt entry)
    {
        while (true)
        {
            using var transfer = patchWWW = Transfer.Get(AddressOf(entry));
            var watch = new FWatchedTransfer(transfer);
            yield return watch;
            var error = watch.Error ?? PatchFiles.DamageOf(entry, transfer.Bytes);
            // Taken between the two kinds of failure: if transfer and hash were in order, whatever
            // goes wrong next comes from writing, and the player is told about room. Damaged bytes
            // never reach the disk, because the write is skipped once there is an error.
            var lacksRoom = error == null;
            error ??= UStatices.WriteLocalFile(UStatices.GetLocalDiskAssetBundleName(entry.assetBundleName), transfer.Bytes);
            if (error == null)
                yield break;
            Funnel(FunnelType.Failed, currDownloading);
            yield return AskToRetry(BundleFailed, DownloadFailed + error, lacksRoom);
            entry = WithoutInstalledCopy(entry);
        }
    }

    IEnumerator AssetHierarchyDonwloading()
    {
        const string name = UAssetHierarchy.AssetHierarchyFileName;
        while (true)
        {
            using var transfer = assetHierarchyWWW = Transfer.Get(UAssetBundleManager.GetVersionURL + name);
            var watch = new FWatchedTransfer(transfer);
            yield return watch;
            // The file is written only if the transfer succeeded. Its content isn't checked here;
            // OnDownloadGamePatch does that by loading it.
            if ((watch.Error ?? UStatices.WriteLocalFile(name, transfer.Bytes)) is not { } error)
                yield break;
            yield return AskToRetry(nameof(AssetHierarchyDonwloading), DownloadFailed + error, lacksRoom: watch.Error == null);
        }
    }

    /// <summary>The copy may be older than the patch.</summary>
    static FDownloadInfoExt WithoutInstalledCopy(FDownloadInfoExt entry) => entry with { method = DownloadMethod.CDN };

    /// <summary>
    /// An installed copy is used only if the entry asks for it and the file exists; in all other
    /// cases the address is the server's.
    /// </summary>
    static string AddressOf(FDownloadInfoExt entry) =>
        entry.method == DownloadMethod.StreamAssets
        && Path.Combine(gameDataRootStream, entry.assetBundleName) is var file
        && File.Exists(file)
            ? file
            : UAssetBundleManager.GetVersionURL + entry.assetBundleName;

    public override void OnFrame() => UpdateDownloadStateUI();

    void UpdateDownloadStateUI()
    {
        if (!rootDownloadObject.ActiveInHierarchy || maxDownloading == 0)
            return;
        var share = (float)currDownloading / maxDownloading;
        mainProgress.Value = share;
        // Rounded up: 1 of 3 shows 34%, and 199 of 200 already shows 100% while the last bundle is
        // on its way.
        downloadPercentLabel.Text = $"{MathF.Ceiling(share * 100)}%";
        subProgress.Value = patchWWW?.Progress ?? 0;
        downloadSubPercentLabel.Text = $"{currDownloading} / {maxDownloading}";
    }

    /// <summary>Loads the resident bundles; when one is damaged it is fetched again.</summary>
    IEnumerator InstallPatch()
    {
        yield return Keep(UStatices.GetPlatformName, cdnManifestWWW!.Bytes);
        yield return UAssetBundleManager.InitializeManifest();
        UAssetBundleManager.InitializeAssetBundles();
        for (var tries = 0; ; tries++)
        {
            yield return UAssetBundleManager.LoadAllAssetBundles();
            var errors = UAssetBundleManager.DownloadingErrors;
            if (errors.Count == 0)
                break;
            // The first failure is repaired without a question; from the second round on the
            // player is asked before each new try.
            if (tries > 0)
                yield return AskToRetry(BundleFailed, string.Join(", ", errors.Select(error => $"{error.Key}: {error.Value}")));
            canDownloadAssetBundles.Clear();
            UStatices.ChangeCheckVersion_EncryptAssetBundles(localManifestInfo, cdnManifestInfo!, canDownloadAssetBundles);
            foreach (var entry in canDownloadAssetBundles)
                yield return DownloadBundle(entry);
        }
        // OnDownloadGamePatch didn't end before this file could be loaded, hence no check for
        // null.
        UAssetBundleManager.InitializeAssetHierarchy(UAssetHierarchy.LoadAssetHierarchy()!);
        yield return Keep(SettingConfigScript.ConfigFile, cdnKestrinConfigWWW!.File);
    }

    /// <summary>Ends when there was room for the file.</summary>
    IEnumerator Keep(string name, byte[] content)
    {
        // WriteLocalFile returns null on success. Any error is shown as a lack of room, and the
        // same content is written again after each retry.
        while (UStatices.WriteLocalFile(name, content) is { } error)
            yield return AskToRetry(BundleFailed, error, lacksRoom: true);
    }
}
