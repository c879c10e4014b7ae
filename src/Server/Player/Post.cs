using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Puts mails into mailboxes, also into those of others.</summary>
public sealed class Post(Call call)
{
    static readonly TimeSpan KeptFor = TimeSpan.FromDays(30);

    /// <param name="why">Chooses the mail's text.</param>
    /// <param name="option">Grade of a hero, where it isn't its starting grade.</param>
    public void Send(Account to, eMailRecv why, eTableType table, int id, int count, int option = 0, Account? from = null)
    {
        // Friends go on writing to somebody who no longer plays and never opens the box.
        if (to.Mails is [{ DelDateTime: var oldest }, ..] && oldest <= call.Now)
            to.Get<ExpiredMails>().Exchange(to.Mails, call.Now);
        to.Mails.Add(
            new _MAIL_INFO
            {
                MailNo = call.Store.NextNo(),
                RecvUserNo = to.No,
                FromUserNo = from?.No ?? 0,
                FromUserName = from?.Info.UserName ?? "",
                MailType =
                    table != eTableType.ITEM
                        ? eMail.OTHERS
                        : (eItemType)(call.Tables.GetItemTable(id)?.type ?? 0) switch
                        {
                            eItemType.FRIENDSHIP_POINT => eMail.FRIENDSHIP_POINT,
                            eItemType.STAMINA => eMail.STAMINA,
                            _ => eMail.OTHERS,
                        },
                RecvType = why,
                TableType = table,
                ItemId = id,
                ItemQty = count,
                ItemOpt = option,
                DelDateTime = call.Now + KeptFor,
            }
        );
        to.Info.IsExistsMail = true;
    }
}
