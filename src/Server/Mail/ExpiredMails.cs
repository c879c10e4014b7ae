using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The mails that expired last. If only a wrong clock made them expire, they come back when it is corrected.</summary>
[Stored("ExpiredMails")]
public sealed class ExpiredMails
{
    /// <summary>Of each category, so that friends' many letters push out nothing of worth.</summary>
    const int Kept = 200;

    public List<_MAIL_INFO> Mails { get; set; } = [];

    /// <summary>Takes the expired mails out of a mailbox, and puts back those that no longer are.</summary>
    public void Exchange(List<_MAIL_INFO> mailbox, DateTime now)
    {
        var all = Mails.Concat(mailbox).OrderBy(mail => mail.MailNo).ToList();
        mailbox.Clear();
        mailbox.AddRange(all.Where(mail => mail.DelDateTime > now));
        Mails =
        [
            .. all.Where(mail => mail.DelDateTime <= now).GroupBy(mail => mail.MailType).SelectMany(kind => kind.TakeLast(Kept)),
        ];
    }
}
