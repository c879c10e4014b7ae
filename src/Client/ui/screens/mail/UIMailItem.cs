/*
 * Fills one row of the mail list and keeps its countdown running. InitMailItem stores the mail and
 * the expiry callback, writes the texts and starts the TimeLeft task. That task rewrites the
 * remaining time once a second until the mail's deltime has passed, then invokes the callback and
 * switches the row off.
 */
using System.Collections;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.MailBox;

/// <summary>A mail in the list, with the time until it expires.</summary>
public sealed class UIMailItem : UIBaseCtrl
{
    const int MoreThanAYear = TextKey.Infinity;

    public UIItemStatInform gift;
    public Label mailTitleLabel,
        mailContentLabel,
        mailItemCountLabel,
        mailRemainTimeLabel;
    public Button mailReceiveButton;

    /// <summary>The colour of the time for mails that expire within a day.</summary>
    public Color soonColor = Color.White;

    /// <summary>
    /// Read in OnCreated, before TimeLeft can recolour the label, so that the normal colour can be
    /// restored.
    /// </summary>
    Color usualColor;
    Action? expired;

    public UNetworkMailData MailData { get; private set; } = null!;

    public override void OnCreated() => usualColor = mailRemainTimeLabel.Color;

    public void InitMailItem(UNetworkMailData mail, Action receive, Action onExpired)
    {
        MailData = mail;
        expired = onExpired;
        Write(mailTitleLabel, MailTexts.TitleOf(mail));
        if (MailTexts.ContentOf(mail) is { } content)
            Write(mailContentLabel, content);
        Write(mailItemCountLabel, $"x{mail.mailItemCount:N0}");
        gift.SetItemStat(mail.mailItemType, mail.mailItemID, 1);
        mailReceiveButton.Clicked.Set(receive);
        // TimeLeft reads MailData and expired, so both are set before it starts.
        RestartTask(nameof(TimeLeft));
    }

    IEnumerator TimeLeft()
    {
        var player = Player;
        while (!player.IsPassedDateTime(MailData.deltime))
        {
            var left = player.GetServerUtcTimeToNow(MailData.deltime) - player.GetNowTime();
            Write(
                mailRemainTimeLabel,
                left.Days >= 365
                    ? Tables.GetGameStringTableText(MoreThanAYear)
                    : MakeTimeStrFromSeconds(left.TotalSeconds, true, true, true, true).Trim()
            );
            // Days counts whole days: 23 hours left gives 0 and soonColor, 25 hours gives 1 and
            // usualColor.
            mailRemainTimeLabel.Color = left.Days == 0 ? soonColor : usualColor;
            yield return Wait.Seconds(1);
        }
        expired?.Invoke();
        Object.SetActive(false);
    }
}
