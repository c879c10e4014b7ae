using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>Tells when the server will be back.</summary>
public sealed partial class UISystemDialog
{
    /// <summary>The text of the server's answer "under maintenance". In its place the player reads until when.</summary>
    const int MaintenanceText = 1168;

    static void ShowMaintenance(GameText title, GameText button, Action? confirmed) =>
        instance?.Inform(title.ShownByLauncher, UGameTableManager.Instance.GetAppStringTableText(MaintenanceText), button.ShownByLauncher, confirmed);
}
