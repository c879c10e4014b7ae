/*
 * Shows a text with the time left, refreshed about once a second, then hides the row and reports
 * to its owner.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>One boost and the time that is left of it.</summary>
public sealed class BoostListSlot : UIBaseCtrl
{
    public Label descLabel,
        remainTimeLabel;

    public void MakeSlot(string text, DateTime end, Action ended)
    {
        descLabel.Text = text;
        StartTask(CountDown(end, ended));
    }

    IEnumerator CountDown(DateTime end, Action ended)
    {
        var player = Player;
        // An end that has already passed skips the loop, and the row goes at once.
        while ((player.GetServerUtcTimeToNow(end) - player.GetNowTime()).TotalSeconds is > 0 and var left)
        {
            remainTimeLabel.Text =
                Tables.GetGameStringTableText(TextKey.Remain_Time_With_Colon)
                + MakeTimeStrFromSeconds(left, true, true, true, true);
            yield return Wait.Seconds(1);
        }
        // Hidden before the call, because CheckList in BoostListCtrl looks for rows that are still
        // active.
        Object.SetActive(false);
        ended();
    }
}
