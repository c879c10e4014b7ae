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

    static bool IsBusy(UIBasePopupCtrl? besides = null) =>
        UGameProtocol.instance.IsUsingDelegate || UIBaseCtrl.GetActivePopup() is { } popup && popup != besides;

    /// <summary>
    /// For a screen that shows what is different each day: waits for the next one, and while the player is in a popup or for an answer.
    /// </summary>
    /// <param name="shownDay">The <see cref="ServerDay"/> that is shown.</param>
    /// <param name="window">The popup that shows it, when it is no screen.</param>
    public static IEnumerator NextDay(DateTime shownDay, UIBasePopupCtrl? window = null)
    {
        while (ServerDay == shownDay || IsBusy(besides: window))
            yield return Wait.Seconds(1);
    }

    /// <summary>
    /// Closes a confirm popup that shows yesterday's price: from midnight on the server takes another. The new prices are asked for
    /// here, since the popup may lead back to one that keeps <see cref="Watch"/> waiting.
    /// </summary>
    public static bool CloseOutdated(UIPopupCtrl popup, DateTime openedOn)
    {
        var today = Player.GetServerTime().Date;
        if (openedOn == today && Player.BoostsDay == today)
            return false;
        popup.CloseWindow();
        UISystemDialog.ShowSlideMessage(TextKey.ANewDayHasNewPrices);
        UGameProtocol.instance.RequestBoostList(UIBaseCtrl.RunningSceneInPlayerResourceUpdate, null);
        return true;
    }

    /// <summary>A task for as long as the screen is shown. It waits while the player is in a popup or for an answer.</summary>
    public static IEnumerator Watch()
    {
        DateTime? askedOn = null;
        while (true)
        {
            var today = ServerDay;
            if (Player.BoostsDay != today && askedOn != today && !IsBusy())
            {
                askedOn = today;
                UGameProtocol.instance.RequestBoostList(UIBaseCtrl.RunningSceneInPlayerResourceUpdate, null);
            }
            yield return Wait.Seconds(1);
        }
    }
}
