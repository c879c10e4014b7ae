/*
 * Copies a server mail record into readonly fields once, at construction, so a changed mail needs
 * a new object; UNetworkPlayerData.DeleteMail builds such objects for the mails that remain in the
 * box.
 */
using Kestrin.Data;

namespace Kestrin.Client;

public sealed class UNetworkMailData(_MAIL_INFO info)
{
    public readonly long mailNo = info.MailNo;
    public readonly eMail mailCategory = info.MailType;
    public readonly eMailRecv mailReceiveType = info.RecvType; // why it came
    public readonly string mailTitle = info.Title;
    public readonly string fromUser = info.FromUserName;
    public readonly long fromUserNo = info.FromUserNo;
    public readonly DateTime deltime = info.DelDateTime; // when it goes by itself

    // What it brings.
    public readonly eTableType mailItemType = info.TableType;
    public readonly int mailItemID = info.ItemId,
        mailItemCount = info.ItemQty,
        mailItemOption = info.ItemOpt;
}
