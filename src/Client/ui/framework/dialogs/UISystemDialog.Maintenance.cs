using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Tells when the server will be back, after a look at the newest configuration.</summary>
public sealed partial class UISystemDialog
{
    /// <summary>The text of the server's answer "under maintenance".</summary>
    const int MaintenanceText = TextKey.ErrorRegionBlock;

    TaskHandle? tellingMaintenance;

    /// <summary>A second request takes the place of one that still waits for the configuration.</summary>
    static void ShowMaintenance(GameText title, GameText button, Action? confirmed)
    {
        if (instance is not { } dialogs)
            return;
        dialogs.tellingMaintenance?.Stop();
        dialogs.tellingMaintenance = dialogs.StartTask(TellMaintenance(title.ShownByLauncher, button.ShownByLauncher, confirmed));
    }

    /// <summary>The end of the maintenance stands in the configuration as it is now.</summary>
    static IEnumerator TellMaintenance(string title, string button, Action? confirmed)
    {
        var config = new FConfigDownload();
        yield return config.Run();
        if (config.Error == null)
        {
            instance?.Inform(title, ULauncherCtrl.MaintenanceNotice, button, confirmed);
            yield break;
        }
        KestrinLogAPI.ConnectionError(
            UGameStatices.GetNetworkTime(),
            "cdn_config",
            Device.Network,
            config.Error,
            Device.Model,
            Device.System
        );
        AppString_PopupDialog_One(
            EStrID.Str_Notification,
            EStrID.Str_Instability_Communication,
            EStrID.Str_Retry,
            ULauncherCtrl.ReturnToLogo
        );
    }
}
