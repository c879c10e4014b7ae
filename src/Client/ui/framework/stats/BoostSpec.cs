/*
 * Shows one boost or one world event as an icon whose slider drains as time passes. Both MakeSlot
 * overloads keep their own record, clear the other and hand over to Show, which passes both to the
 * tooltip and starts CountDown if asked. CountDown then refreshes the slider once a second and
 * hides the object when the time is over.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The icon of a boost or world event that runs out, and goes when it has.</summary>
public sealed class BoostSpec : UIBaseCtrl
{
    public Sprite iconSprite;

    /// <summary>Filled by the share of time that is left.</summary>
    public Sprite timeLeftSlider;
    public ToolTipSender toolTipSender;

    DateTime begins,
        ends;

    public _BOOST? BoostData { get; private set; }
    public _WORLD_EVENT? WorldEventData { get; private set; }

    /// <param name="isShowTime">Without, it stays as long as its screen wants it.</param>
    public void MakeSlot(_BOOST inBoostData, bool isShowTime)
    {
        BoostData = inBoostData;
        WorldEventData = null;
        Show(inBoostData.IconID, inBoostData.BeginDateTime, inBoostData.EndDateTime, isShowTime);
    }

    public void MakeSlot(_WORLD_EVENT inWorldEventData, bool isShowTime)
    {
        BoostData = null;
        WorldEventData = inWorldEventData;
        Show(inWorldEventData.IconID, inWorldEventData.BeginDateTime, inWorldEventData.EndDateTime, isShowTime);
    }

    public void SetScale(float x, float y) => Transform.LocalScale = Transform.LocalScale with { X = x, Y = y };

    void Show(int icon, DateTime from, DateTime to, bool isShowTime)
    {
        toolTipSender.BoostServerInfo = BoostData;
        toolTipSender.WorldEventServerInfo = WorldEventData;
        begins = from;
        ends = to;
        Tables.GetGameImgTable(icon)?.SettingSpriteImg(iconSprite);
        timeLeftSlider.FillAmount = 0;
        // A slot may be filled again while it still counts, and the old countdown must not run on
        // beside the new one.
        StopTask(nameof(CountDown));
        if (isShowTime)
            StartTask(nameof(CountDown));
    }

    IEnumerator CountDown()
    {
        var player = Player;
        // The end is converted to the clock of GetNowTime before the two are subtracted.
        while (player.GetServerUtcTimeToNow(ends) - player.GetNowTime() is var left && left > TimeSpan.Zero)
        {
            // Both ends of the span are on the server's clock, so their difference needs no
            // conversion. With 4 of 10 hours left this gives 0.4.
            timeLeftSlider.FillAmount = (float)(left / (ends - begins));
            yield return Wait.Seconds(1);
        }
        Object.SetActive(false);
    }
}
