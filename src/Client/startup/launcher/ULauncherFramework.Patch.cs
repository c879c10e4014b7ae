/*
 * Brings the local game data up to the content server's state, in three steps that ProcessLauncher
 * runs in order, with the version check between the first two. OnLoadLauncherData reads the local
 * and the server's configuration and manifest, OnCheckPatchVersion compares them and downloads
 * what is missing, and OnFinishedPatch records the new state and loads the bundles. The steps hand
 * their results on in fields and report failure by setting processErrorString, which
 * ProcessLauncher checks after each. OnFinishedPatch writes the manifest and configuration only
 * after the downloads have succeeded, so a patch cut short is compared with the old ones at the
 * next start.
 */
using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

// The plain launcher's downloads. Each is tried once.
public sealed partial class ULauncherFramework
{
    const string DownloadFailed = "Failed Downloading Patch: ";

    readonly FConfigDownload cdnSettingWWW = new();
    /// <summary>
    /// The manifest as it arrived, kept because OnFinishedPatch writes these bytes to disk once the
    /// patch is complete.
    /// </summary>
    byte[] cdnManifestFile = [];
    FKestrinConfig? localConfig;
    FManifestInfo? localManifestInfo,
        cdnManifestInfo;
    /// <summary>
    /// The transfer under way, or null between downloads; OnLate reads its progress, and
    /// OnDestroyed disposes of it if the scene goes first.
    /// </summary>
    Transfer? patchWWW;
    bool bWaitPopupMenu;
    int currDownloading,
        maxDownloading;

    static FKestrinConfig cdnConfig => SettingConfigScript.KestrinConfig!;

    /// <summary>The folder from which the bundles are loaded later, too.</summary>
    static string gameDataRootURL => UAssetBundleManager.GetVersionURL;

    public override void OnLate()
    {
        if (!rootDownloadObj.ActiveInHierarchy)
            return;
        if (patchWWW != null)
            downloadProgressbar.Value = patchWWW.Progress;
        if (downloadCount.Object.ActiveSelf)
            downloadCount.Text = $"{currDownloading} / {maxDownloading}";
    }

    public override void OnDestroyed()
    {
        patchWWW?.Dispose();
        base.OnDestroyed();
    }

    void ShowProgress(bool isShown)
    {
        downloadProgressbar.Object.SetActive(isShown);
        downloadCount.Object.SetActive(isShown);
    }

    IEnumerator OnLoadLauncherData()
    {
        localConfig = PatchFiles.ReadConfig(UStatices.ReadLocalFile(SettingConfigScript.ConfigFile));
        // Without a readable local configuration the local manifest is not read either and stays
        // null, so the comparison has nothing to start from.
        if (localConfig != null)
            localManifestInfo = PatchFiles.ReadManifest(UStatices.ReadLocalFile(UStatices.GetPlatformName));
        yield return cdnSettingWWW.Run();
        processErrorString = cdnSettingWWW.IsUnreadable ? "Don't Not Load cdnSetting == null" : cdnSettingWWW.Error;
        if (isProcessError)
            yield break;
        yield return Download(Transfer.Get(gameDataRootURL + UStatices.GetPlatformName), ReadServerManifest);
    }

    string? ReadServerManifest(Transfer transfer)
    {
        cdnManifestFile = transfer.Bytes;
        cdnManifestInfo = PatchFiles.ReadManifest(cdnManifestFile);
        return cdnManifestInfo == null ? "the manifest is damaged" : null;
    }

    IEnumerator OnCheckPatchVersion()
    {
        // With no local configuration the comparison with null is false and nothing is forgotten.
        // With 3 here and 4 on the server, the old downloads are forgotten and the local manifest
        // counts as absent.
        if (localConfig?.forceDownCount < cdnConfig.forceDownCount)
        {
            PatchFiles.ForgetDownloads(localManifestInfo);
            localManifestInfo = null;
        }
        var missing = new List<FDownloadInfoExt>();
        // Both checks get the same list, but only the second one's answer decides whether the
        // notice about carrier charges is shown.
        UStatices.ChangeCheckVersion_AssetBundles(localManifestInfo, cdnManifestInfo!, missing);
        if (UStatices.ChangeCheckVersion_LanguageAssetBundles(localManifestInfo, cdnManifestInfo!, missing))
        {
            bWaitPopupMenu = true;
            UISystemDialog.AppString_PopupDialog_One(
                EStrID.Str_Notification,
                EStrID.Str_Carrier_Charges_Apply,
                EStrID.Confirm,
                OnPopupMenuConfirm
            );
            while (bWaitPopupMenu)
                yield return null;
        }
        PatchFiles.KeepInCache(cdnManifestInfo!, cdnConfig);
        downloadProcess.Text = "모험에 앞서 영웅 강화 중....";
        // After a cut just before the end, only the list of assets is missing or old.
        var isChangedPatch = localConfig?.gameVersion != cdnConfig.gameVersion;
        if (isChangedPatch || missing.Count > 0 || UAssetHierarchy.LoadAssetHierarchy() == null)
        {
            ShowProgress(true);
            yield return PatchDonwloading(missing);
        }
        localManifestInfo = null;
    }

    void OnPopupMenuConfirm() => bWaitPopupMenu = false;

    IEnumerator PatchDonwloading(List<FDownloadInfoExt> entries)
    {
        // With three entries the label runs from 0 / 3 to 2 / 3, then shows 0 / 1 and 1 / 1 for
        // the list of assets.
        maxDownloading = entries.Count;
        foreach (var entry in entries)
        {
            yield return UStatices.IsEncryptAssetBundle(entry.assetBundleName)
                ? PatchDownloadEncrypt(entry)
                : PatchDownloadAssetBundle(entry);
            if (isProcessError)
                yield break;
            currDownloading++;
        }
        currDownloading = 0;
        maxDownloading = 1;
        const string hierarchy = UAssetHierarchy.AssetHierarchyFileName;
        yield return Download(Transfer.Get(gameDataRootURL + hierarchy), done => UStatices.WriteLocalFile(hierarchy, done.Bytes));
        if (!isProcessError)
            currDownloading = 1;
        // The full count is seen.
        yield return null;
        yield return null;
    }

    IEnumerator PatchDownloadAssetBundle(FDownloadInfoExt entry) =>
        Download(Transfer.GetCached(gameDataRootURL + entry.assetBundleName, entry.hash128), _ => null);

    /// <summary>
    /// The bytes are written only if DamageOf returns null, so a damaged download does not replace
    /// the local file.
    /// </summary>
    IEnumerator PatchDownloadEncrypt(FDownloadInfoExt entry) =>
        Download(
            Transfer.Get(gameDataRootURL + entry.assetBundleName),
            done =>
                PatchFiles.DamageOf(entry, done.Bytes)
                ?? UStatices.WriteLocalFile(UStatices.GetLocalDiskAssetBundleName(entry.assetBundleName), done.Bytes)
        );

    /// <param name="keep">Takes what has arrived; answers what is wrong with it, or nothing.</param>
    IEnumerator Download(Transfer transfer, Func<Transfer, string?> keep)
    {
        patchWWW = transfer;
        var watch = new FWatchedTransfer(transfer);
        yield return watch;
        // The keep function runs only if the transfer had no error, and before Dispose, because it
        // reads the transfer's bytes.
        if ((watch.Error ?? keep(transfer)) is { } error)
            processErrorString = DownloadFailed + error;
        transfer.Dispose();
        patchWWW = null;
    }

    IEnumerator OnFinishedPatch()
    {
        // The configuration goes last and only if the manifest was written: as long as an old
        // gameVersion stands on disk, the next start sees a changed patch.
        processErrorString =
            UStatices.WriteLocalFile(UStatices.GetPlatformName, cdnManifestFile)
            ?? UStatices.WriteLocalFile(SettingConfigScript.ConfigFile, cdnSettingWWW.File);
        if (isProcessError)
            yield break;
        ShowProgress(false);
        downloadProcess.Text = "메모리 로드 중...";
        yield return null;
        if (UAssetHierarchy.LoadAssetHierarchy() is not { } hierarchy)
        {
            processErrorString = "the list of assets is damaged";
            yield break;
        }
        yield return UAssetBundleManager.InitializeManifest();
        UAssetBundleManager.InitializeAssetBundles();
        yield return UAssetBundleManager.LoadAllAssetBundles();
        UAssetBundleManager.InitializeAssetHierarchy(hierarchy);
        // The first bundle error, or null if there is none, becomes the result of the whole step.
        processErrorString = UAssetBundleManager.DownloadingErrors.Values.FirstOrDefault();
        ULocalPlayer.GlobalAppVersion = PatchFiles.VersionWith(cdnConfig);
        localConfig = null;
        cdnManifestInfo = null;
    }
}
