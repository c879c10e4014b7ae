using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Tells when the server will be back, after a look at the newest configuration.</summary>
public sealed partial class UISystemDialog
{
    /// <summary>The text of the server's answer "under maintenance".</summary>
    const int MaintenanceText = 1168;

    static void ShowMaintenance(GameText title, GameText button, Action? confirmed) =>
        instance?.RestartTask(nameof(DownloadConfig), title, button, confirmed);

    IEnumerator DownloadConfig(GameText title, GameText button, Action? confirmed)
    {
        var address = ULauncherCtrl.ConfigAddress;
        using var file = Transfer.Get(address);
        var watch = new FWatchedTransfer(file);
        yield return watch;
        if (watch.Error == null && SettingConfigScript.LoadSettingConfig(file.Text) is { } config)
        {
            SettingConfigScript.KestrinConfig = config;
            Inform(title.ShownByLauncher, ULauncherCtrl.MaintenanceNotice, button.ShownByLauncher, confirmed);
            yield break;
        }
        KestrinLogAPI.ConnectionError(UGameStatices.GetNetworkTime(), "cdn_config", $"{Device.Network}", $"fail download URL : {address}",
            Device.Model, Device.System);
        yield return AppString_PopupDialog_Waiting(EStrID.Str_Notification, EStrID.Str_Instability_Communication, EStrID.Str_Retry, OnGotoLogo);
    }

    void OnGotoLogo()
    {
        StopAllTasks();
        UResourceDelegator.Reset();
        World.Load(UGameStatices.CONST_Logo);
    }
}
