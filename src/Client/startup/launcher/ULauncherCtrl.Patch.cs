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

    /// <summary>Where downloads lie that were installed with the program, if any.</summary>
    static readonly string installed = Path.Combine(AppContext.BaseDirectory, "streaming");

    public SceneObject rootDownloadObject;
    public ProgressBar mainProgress,
        subProgress;
    public Label downloadPercentLabel,
        downloadSubPercentLabel;

    /// <summary>A game for the time of the download, if there is one; and what asks to leave it when all is done.</summary>
    public UIBaseCtrl? puzzleMiniGameCtrl;
    public SceneObject? downloadCDNDoneRoot;
    public Button? downloadDoneBtn;

    Transfer? patchWWW;
    int currDownloading,
        maxDownloading;

    static string Manifest => Device.Platform;

    IEnumerator LoadLauncherData()
    {
        localConfig = Storage.Data.Read(SettingConfigScript.ConfigFile) is { } config
            ? SettingConfigScript.LoadSettingConfig(System.Text.Encoding.ASCII.GetString(config))
            : null;
        localManifest = ReadManifest(Storage.Data.Read(Manifest));
        cdnManifestWWW?.Dispose();
        cdnManifestWWW = Transfer.Get(UAssetBundleManager.GetVersionURL + Manifest);
        var watch = new FWatchedTransfer(cdnManifestWWW, FConfigDownload.TimeLimit);
        yield return watch;
        cdnManifest = watch.Error == null ? ReadManifest(cdnManifestWWW.Bytes) : null;
        if (cdnManifest == null)
            yield return Fail(watch.Error ?? "the manifest is damaged");
    }

    static BundleManifest? ReadManifest(byte[]? file)
    {
        if (file == null || Bundle.Load(file, Manifest) is not { } bundle)
            return null;
        var manifest = bundle.Load<BundleManifest>(BundleManifest.AssetName);
        bundle.Unload(withObjects: false);
        return manifest;
    }

    IEnumerator DownloadGamePatch()
    {
        var installing = FVersion.Parse(Config.gameVersion);
        ULocalPlayer.GlobalAppVersion = FVersion.Parse(Device.Version) with { vPatchBuild = installing.vPatchBuild };
        ShowVersion(ULocalPlayer.GlobalAppVersion);
        if (localConfig?.forceDownCount < Config.forceDownCount)
            ForgetDownloads();

        var isChangedPatch = localConfig?.gameVersion != Config.gameVersion;
        var missing = UStatices.ChangeCheckVersion(localManifest, cdnManifest!, isChangedPatch);
        KestrinLogAPI.PatchStart(Clock.UtcNow, missing.Count);
        // What this version needs is the last to leave when the device's share is used up.
        foreach (var name in cdnManifest!.Names)
            DownloadCache.MarkUsed(name, cdnManifest.HashOf(name));
        DownloadCache.Limit = Config.cacheMemory * (1L << 20);

        UAssetHierarchy? hierarchy = null;
        while (isChangedPatch || missing.Count > 0 || (hierarchy = UAssetHierarchy.LoadAssetHierarchy()) == null)
        {
            yield return DownloadFile(UAssetHierarchy.AssetHierarchyFileName, UAssetHierarchy.AssetHierarchyFileName);
            if ((hierarchy = UAssetHierarchy.LoadAssetHierarchy()) != null)
                break;
            yield return AskToRetry("the list of assets is damaged");
        }
        if (missing.Count > 0)
            yield return DownloadBundles(missing, hierarchy.GetTotalMByte(missing));
        KestrinLogAPI.PatchEnd(Clock.UtcNow, missing.Count);
    }

    void ForgetDownloads()
    {
        DownloadCache.Clear();
        Storage.Data.Delete(UAssetHierarchy.AssetHierarchyFileName);
        foreach (var name in localManifest?.Names ?? [])
            if (UStatices.IsEncryptAssetBundle(name))
                Storage.Data.Delete(UStatices.GetLocalDiskAssetBundleName(name));
        localManifest = null;
    }

    IEnumerator DownloadBundles(List<FDownloadInfoExt> missing, float megabytes)
    {
        Funnel(0, 0);
        yield return UISystemDialog.AppString_PopupDialog_Waiting(
            Text(EStrID.Str_Notification),
            $"{Text(EStrID.Str_Carrier_Charges_Apply)}\n({megabytes:0.##} MB)",
            Text(EStrID.Confirm)
        );
        Funnel(1, 0);
        rootUpdateCheck.SetActive(false);
        rootDownloadObject.SetActive(true);
        if (puzzleMiniGameCtrl.Lives())
        {
            titleObject.SetActive(false);
            puzzleMiniGameCtrl.Active();
            puzzleMiniGameCtrl.Object.Send("Restart");
        }
        maxDownloading = missing.Count;
        for (currDownloading = 0; currDownloading < maxDownloading; currDownloading++)
        {
            yield return DownloadBundle(missing[currDownloading]);
            if (currDownloading % 10 == 0)
                Funnel(2, currDownloading);
        }
        Funnel(3, currDownloading);
        rootDownloadObject.SetActive(false);
        rootUpdateCheck.SetActive(true);
        if (puzzleMiniGameCtrl.Lives())
            yield return LeavePuzzle(puzzleMiniGameCtrl);
    }

    static void Funnel(int type, int file) => KestrinLogAPI.Funnel(Clock.UtcNow, type, file);

    /// <summary>The player ends the game when they like.</summary>
    IEnumerator LeavePuzzle(UIBaseCtrl puzzle)
    {
        if (downloadCDNDoneRoot.Lives() && downloadDoneBtn.Lives())
        {
            var isTouched = false;
            downloadDoneBtn.Clicked.Set(() => isTouched = true);
            downloadCDNDoneRoot.SetActive(true);
            while (!isTouched)
                yield return null;
            downloadCDNDoneRoot.SetActive(false);
        }
        puzzle.Hide();
        titleObject.SetActive(true);
    }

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
                yield break;
            Funnel(4, currDownloading);
            yield return AskToRetry($"Failed Downloading Patch: {watch.Error}", transfer.LacksRoom);
        }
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
            var lacksRoom = false;
            if (error == null && entry != null && Hash128.Of(transfer.Bytes) != entry.hash128)
                error = $"{name} arrived damaged";
            if (error == null)
                (error, lacksRoom) = Write(localName, transfer.Bytes);
            if (error == null)
                yield break;
            yield return AskToRetry($"Failed Downloading Patch: {error}", lacksRoom);
        }
    }

    static (string? Error, bool LacksRoom) Write(string name, byte[] content)
    {
        try
        {
            Storage.Data.Write(name, content);
            return default;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return (e.Message, true);
        }
    }

    public override void OnFrame()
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
                yield return AskToRetry(string.Join(", ", errors.Select(error => $"{error.Key}: {error.Value}")));
            foreach (var entry in UStatices.ChangeCheckVersion(localManifest, cdnManifest!, isChangedPatch: false))
                yield return DownloadBundle(entry);
        }
        while (
            Write(Manifest, cdnManifestWWW!.Bytes) is (not null, _)
            || Write(SettingConfigScript.ConfigFile, cdnKestrinConfig!.File) is (not null, _)
        )
            yield return AskToRetry("the patch can't be written down", lacksRoom: true);
    }
}
