/*
 * Lists a player's mails and hands out their contents, one mail at a time or a category at once.
 * The operations get the mailbox through Mails, which first moves expired mails out, so that those
 * can't be received. HasRoom is asked before Take removes a mail and gives its content: without
 * room a single mail is refused, while ReceiveAll passes over it and leaves it in the mailbox.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class MailOperations
{
    static LoadMailListRes List(Call call, LoadMailListReq request) => new() { mail = Mails(call) };

    static ReceiveMailRes Receive(Call call, ReceiveMailReq request)
    {
        // A mail that has expired or was already received is no longer in the list, so it gets the
        // same refusal as an unknown number.
        var mail = Mails(call).Find(mail => mail.MailNo == request.mailNo) ?? throw new Refusal(ResultCode.MAIL_INVALID_NO);
        Refusal.Unless(
            HasRoom(call, mail),
            mail.TableType switch
            {
                eTableType.UNIT => ResultCode.eUNIT_INVEN_FULL,
                eTableType.ORB => call.Gifts.NoRoomForOrb(mail.ItemId),
                _ => ResultCode.eFRIENDSHIP_FULL,
            }
        );
        var items = Take(call, mail);
        // The book, the goals and the snapshot are read after Take, so that the answer reflects
        // what the mail gave.
        var book = new BookRewards(call);
        return new ReceiveMailRes
        {
            receiveMailNo = mail.MailNo,
            listObtainItem = [.. items.Select(Shown)],
            listAchieve = call.Goals.Changed(),
            userInfo = call.Snapshot(),
            nUnitBookGradeAchieveUnitMaxLevelCateId = book.ReadyCategories().FirstOrDefault(),
            bUnitBookUnitAchieveComplete = book.HasReadyCollection(),
        };
    }

    /// <summary>Receives all mails of a category but those that must be opened singly: heroes, orbs, boxes, mileage.</summary>
    static ReceiveAlotMailRes ReceiveAll(Call call, ReceiveAlotMailReq request)
    {
        var obtained = new Dictionary<int, _OBTAIN_ITEM>();
        // FindAll copies the matches into a new list; looping over the mailbox itself would throw
        // once Take removes a mail from it.
        foreach (var mail in Mails(call).FindAll(mail => mail.MailType == request.mailType && mail.TableType == eTableType.ITEM))
        {
            // Asked again for each mail, after the ones before it were taken, so a limit reached
            // midway stops only the mails that no longer fit.
            if (
                Kind(call, mail) is eItemType.RANDOMBOX or eItemType.MILEAGE_POTION
                || !HasRoom(call, mail)
                || LacksGuild(call, mail)
            )
                continue;
            // Items with the same id share one entry: the first creates it, later ones add to its
            // quantity.
            foreach (var item in Take(call, mail))
                if (obtained.TryGetValue(item.ItemID, out var sum))
                    Purse.Add(ref sum.ItemQty, item.ItemQty);
                else
                    obtained[item.ItemID] = Shown(item);
        }
        return new ReceiveAlotMailRes
        {
            obtainItem = obtained,
            listAchieve = call.Goals.Changed(),
            userInfo = call.Snapshot(),
            mail = Mails(call),
        };
    }

    static List<_MAIL_INFO> Mails(Call call)
    {
        // Exchange refills the same list object, sorted by number, so what is returned is the
        // account's live mailbox and removals from it last.
        call.Get<ExpiredMails>().Exchange(call.Account.Mails, call.Now);
        return call.Account.Mails;
    }

    static List<_REWARD_ITEM> Take(Call call, _MAIL_INFO mail)
    {
        call.Account.Mails.Remove(mail);
        // The option is passed on only for heroes; other contents get 0.
        return call.Gifts.Give(mail.TableType, mail.ItemId, mail.ItemQty, mail.TableType == eTableType.UNIT ? mail.ItemOpt : 0);
    }

    /// <summary>A mail whose content would exceed a limit is not received.</summary>
    static bool HasRoom(Call call, _MAIL_INFO mail) =>
        mail.TableType switch
        {
            eTableType.UNIT => call.Gifts.HasRoomForHeroes(mail.ItemQty),
            eTableType.ORB => call.Gifts.HasRoomForOrb(mail.ItemId),
            _ => Kind(call, mail) switch
            {
                eItemType.FRIENDSHIP_POINT => call.Gifts.HasRoomForFriendship(mail.ItemQty),
                eItemType.MILEAGE_POTION => call.Info.SummonPoint
                    < call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.MILEAGE_MAX_COUNT),
                _ => true,
            },
        };

    /// <summary>Points that only a member can spend wait for the next guild.</summary>
    static bool LacksGuild(Call call, _MAIL_INFO mail) =>
        Guild.Own(call) == null && Kind(call, mail) is eItemType.GUILD_MEMBER_POINT or eItemType.DOMINION_POIONT;

    static eItemType Kind(Call call, _MAIL_INFO mail) => (eItemType)(call.Tables.GetItemTable(mail.ItemId)?.type ?? 0);

    static _OBTAIN_ITEM Shown(_REWARD_ITEM item) =>
        new()
        {
            TableType = item.TableType,
            ItemId = item.ItemID,
            ItemQty = item.ItemQty,
        };
}
