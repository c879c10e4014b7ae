using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Growth;

/// <summary>
/// Keeps the discounts current on a screen with prices. The server's events change at its midnight, and the lobby, which asks for
/// them, may not have been shown since.
/// </summary>
public static class DailyEvents
{
    /// <summary>The game's clock may be a little ahead of the server's, which would still answer with yesterday's events.</summary>
    static readonly TimeSpan clockMargin = TimeSpan.FromSeconds(5);

    public static DateTime ServerDay => (Player.GetServerTime() - clockMargin).Date;

    /// <summary>
    /// Closes a confirm popup that was opened before midnight: the server would take another price than the player saw there.
    /// </summary>
    public static bool CloseOutdated(UIPopupCtrl popup, DateTime openedOn)
    {
        if (openedOn == ServerDay)
            return false;
        popup.CloseWindow();
        UISystemDialog.ShowSlideMessage(TextKey.ANewDayHasNewPrices);
        return true;
    }

    /// <summary>A task for as long as the screen is shown. It waits while the player is in a popup or for an answer.</summary>
    public static IEnumerator Watch()
    {
        DateTime? askedOn = null;
        while (true)
        {
            var today = ServerDay;
            var isBusy = UGameProtocol.instance.IsUsingDelegate || UIBaseCtrl.GetActivePopup() != null;
            if (Player.BoostsDay != today && askedOn != today && !isBusy)
            {
                askedOn = today;
                UGameProtocol.instance.RequestBoostList(UIBaseCtrl.RunningSceneInPlayerResourceUpdate, null);
            }
            yield return Wait.Seconds(1);
        }
    }
}
