/*
 * Takes over when ChangeVoice finds a language whose voices aren't enabled yet. AskForDownload
 * compares the manifest with the cache and either finishes at once through Arrived or asks the
 * player and starts VoiceDownLOad as a task. That task fetches the bundles one after another,
 * while OnFrame reads the shared fields patchWWW, pathchCount and bundleCount to draw the
 * progress. Cancelling stops the task by its name, drops the transfer and hides the popup, and the
 * chosen voice stays as it was.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.GameOptions;

/// <summary>Downloads a language's voices when the player chooses them.</summary>
public sealed partial class UILocalizeOption
{
    public SceneObject downloadPopup;
    public Button button_downloadCancel;
    public Label label_DownloadDesc,
        label_ProgressBar;
    public ProgressBar downloadProgress;

    /// <summary>
    /// The transfer under way, held in a field so that OnFrame can read its progress and a cancel
    /// or the end of the page can dispose of it.
    /// </summary>
    Transfer? patchWWW;
    int pathchCount,
        bundleCount;

    static string Text(int id) => Tables.GetGameStringTableText(id);

    void AskForDownload(Language language)
    {
        if (
            UAssetHierarchy.LoadAssetHierarchy() is not { } hierarchy
            || UAssetBundleManager.AssetBundleManifest is not { } manifest
        )
            return;
        var all = manifest.Names.Where(name => UStatices.IsCurrentVoiceAssetBundle($"{language}", name)).ToList();
        // This must come before the test for missing bundles: a language without any bundles has
        // none missing either, and would count as arrived.
        if (all.Count == 0)
            return;
        // Name and hash must both match, so a bundle cached under another hash is fetched again.
        var missing = all.Where(name => !DownloadCache.Holds(name, manifest.HashOf(name)))
            .Select(name => new FDownloadInfoExt(name, manifest.HashOf(name), DownloadMethod.StreamAssets))
            .ToList();
        if (missing.Count == 0)
            Arrived(language);
        else
            UISystemDialog.ShowPopupDialog_TwoEX(
                TextKey.Str_Notice,
                $"{string.Format(Text(TextKey.Voice_DownloadConfirm), GetLanguageString(language))}\n({hierarchy.GetTotalMByte(missing):0.##} MB)",
                TextKey.Confirm,
                TextKey.Cancel,
                () => RestartTask(nameof(VoiceDownLOad), missing, language)
            );
    }

    void Arrived(Language language)
    {
        // Enables the voices first, then makes them the current choice and redraws the marks.
        UStatices.SetEnableVoice(language);
        SetVoice(language);
    }

    IEnumerator VoiceDownLOad(List<FDownloadInfoExt> missing, Language language)
    {
        downloadPopup.SetActive(true);
        Write(label_DownloadDesc, string.Format(Text(TextKey.Voice_DownloadProgress), GetLanguageString(language)));
        bundleCount = missing.Count;
        // The loop has no step of its own: the count grows after a success, so going round again
        // after a failure retries the same bundle. If the third of 5 fails, the count stays at 2,
        // the label reads "2 / 5" and the retry takes missing[2] again.
        for (pathchCount = 0; pathchCount < missing.Count; )
        {
            var bundle = missing[pathchCount];
            var address = $"{UAssetBundleManager.GetVersionURL}{bundle.assetBundleName}";
            // The local disposes of the transfer at the end of each round, and the field lets the
            // other methods reach it meanwhile.
            using var transfer = patchWWW = Transfer.GetCached(address, bundle.hash128);
            var watch = new FWatchedTransfer(transfer);
            yield return watch;
            if (watch.Error == null)
            {
                UAssetBundleManager.LoadAssetBundle(bundle.assetBundleName);
                pathchCount++;
                continue;
            }
            KestrinLogAPI.ConnectionError(
                UGameStatices.GetNetworkTime(),
                "voice_download",
                Device.Network,
                $"fail download URL : {address}",
                Device.Model,
                Device.System
            );
            var isGivenUp = false;
            // The task waits here for the answer. Retry has no handler and leaves the flag false;
            // Cancel sets it.
            yield return UISystemDialog.PopupDialog_Waiting_TwoBtnEX(
                TextKey.Str_Notification,
                TextKey.Str_Instability_Communication,
                TextKey.Str_Retry,
                TextKey.Cancel,
                null,
                () => isGivenUp = true
            );
            if (!isGivenUp)
                continue;
            OnClick_DownloadCancel();
            yield break;
        }
        downloadPopup.SetActive(false);
        // Reached when every bundle has been loaded, so a voice is never enabled with a part of it
        // missing.
        Arrived(language);
        UISystemDialog.ShowPopupDialog_One(
            TextKey.Str_Notice,
            string.Format(Text(TextKey.Voice_DownloadComplate), GetLanguageString(language)),
            TextKey.Confirm
        );
    }

    public override void OnFrame()
    {
        if (!downloadPopup.ActiveSelf)
            return;
        // Shows 0 until the first transfer exists.
        downloadProgress.Value = patchWWW?.Progress ?? 0;
        Write(label_ProgressBar, $"{pathchCount} / {bundleCount}");
    }

    void OnClick_DownloadCancel()
    {
        StopTask(nameof(VoiceDownLOad));
        patchWWW?.Dispose();
        downloadPopup.SetActive(false);
    }

    public override void OnDestroyed() => patchWWW?.Dispose();
}
