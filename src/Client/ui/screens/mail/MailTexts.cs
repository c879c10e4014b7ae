/*
 * Builds the texts for mails and for gifts collected together. A title comes from the reasons
 * table alone. A content text is a format from the mail table, picked by RowOf for the kind of
 * gift and filled with names and amounts from the hero, orb and item tables; for a mail, LeadOf
 * adds the first words. Both versions of ContentOf return null when there is no fitting text, and
 * callers must be ready for that.
 */
using Kestrin.Data;

namespace Kestrin.Client.MailBox;

/// <summary>The texts of a mail: why it came, and what it brings. The tables hold a text for each kind of gift.</summary>
static class MailTexts
{
    /// <summary>
    /// A format with a place for the hero's name, which LeadOf fills in.
    /// </summary>
    const int HeroAtTheTop = TextKey.MailHeroTopLevelText;

    /// <summary>Title and first words.</summary>
    static readonly Dictionary<eMailRecv, (int Title, int Lead)> reasons = new()
    {
        [eMailRecv.FRIEND] = (TextKey.FromAFriend, TextKey.MailGiftFriendText),
        [eMailRecv.DOWNTIME] = (TextKey.ThankYouForWaiting, TextKey.MailAfterMaintenanceText),
        [eMailRecv.ATTENDANCE] = (TextKey.Attendance, TextKey.MailAttendanceText),
        [eMailRecv.NOTIFY] = (TextKey.News, TextKey.MailNoticeText),
        [eMailRecv.PVP_RANK] = (TextKey.VersusRank, TextKey.MailVersusRankText),
        [eMailRecv.ACHIVEMENT] = (TextKey.Achievement, TextKey.MailAchievementText),
        [eMailRecv.EVENT] = (TextKey.TitleEvent, TextKey.MailEventText),
        [eMailRecv.SHOP] = (TextKey.FromTheShop, TextKey.MailShopGoodsText),
        [eMailRecv.CS] = (TextKey.ANoteFromTheHarbourOffice, 0),
        [eMailRecv.SECRET_FRIEND] = (TextKey.ASharedSecret, TextKey.MailSecretStageText),
        [eMailRecv.UNIT_MAX_LEVEL] = (TextKey.TopOfTheClass, HeroAtTheTop),
        [eMailRecv.PVP_LEAGUE] = (TextKey.VersusLeague, TextKey.MailVersusLeagueText),
        [eMailRecv.FACEBOOK_REWARD] = (TextKey.AnInvitedFriend, TextKey.MailInvitedFriendText),
        [eMailRecv.DYNAMIC_STAGE_RANK] = (TextKey.BestTimes, TextKey.MailStageRankingText),
        [eMailRecv.GUILD_RAID_REWARD] = (TextKey.GuildRaid, TextKey.Str_ClassUpReusltText_1),
        [eMailRecv.SUMMON_POINT_REWARD] = (TextKey.AGiftOfMiles, 0),
        [eMailRecv.MILEAGE_POTION_REWARD] = (TextKey.Mileage, 0),
        [eMailRecv.STAGE_WAVE_REWARD] = (TextKey.CarollName, TextKey.MailEncoreText),
        [eMailRecv.COUPON] = (TextKey.Coupon, TextKey.MailCouponText),
        [eMailRecv.DRAGON_RAID_RANK] = (TextKey.RegionRaid, TextKey.MailRegionRaidText),
        [eMailRecv.PUZZLE_REWARD] = (TextKey.Puzzle, TextKey.MailPuzzleText),
        [eMailRecv.CAROL_SHOP] = (TextKey.FestivalShop, TextKey.MailFestivalShopText),
        [eMailRecv.SPECIAL_QUEST] = (TextKey.SpecialMission, TextKey.MailSpecialMissionText),
        [eMailRecv.GUILD_DOMINATION_DAILY] = (TextKey.TerritoryWarToday, TextKey.MailTerritoryWarDayText),
        [eMailRecv.GUILD_DOMINATION_SEASON] = (TextKey.TerritoryWarSeason, TextKey.MailTerritoryWarSeasonText),
        [eMailRecv.SHOP_FREE] = (TextKey.FromTheShop, TextKey.MailShopGoodsText),
    };

    /// <summary>
    /// A reason without an entry gives (0, 0) instead of an exception, so Text is then asked for id
    /// 0, as it is for the entries above that have no first words.
    /// </summary>
    static (int Title, int Lead) ReasonOf(UNetworkMailData mail) => reasons.GetValueOrDefault(mail.mailReceiveType);

    public static string TitleOf(UNetworkMailData mail) => Text(ReasonOf(mail).Title);

    /// <summary>
    /// Mails of type CS bring their first words along in mailTitle, so their Lead in the table
    /// isn't read. For UNIT_MAX_LEVEL, mailItemOption is the id of the hero to name.
    /// </summary>
    static string LeadOf(UNetworkMailData mail) =>
        mail.mailReceiveType switch
        {
            eMailRecv.CS => mail.mailTitle,
            eMailRecv.UNIT_MAX_LEVEL when Tables.GetUnitTable(mail.mailItemOption) is { } hero => string.Format(
                Text(HeroAtTheTop),
                hero.GetUnitName()
            ),
            _ => Text(ReasonOf(mail).Lead),
        };

    /// <summary>Nothing for a gift that the tables don't know.</summary>
    public static string? ContentOf(UNetworkMailData mail)
    {
        // RowOf takes the first row that fits: by gift kind for heroes and orbs, by item type for
        // items. An item that isn't in the item table has no row.
        if (RowOf(mail.mailItemType, mail.mailItemID) is not { } row)
            return null;
        // This text is still a format. Its {0} is mostly the first words, and what the other
        // places mean depends on the kind of gift.
        var text = Text(row.get);
        var lead = LeadOf(mail);
        // Orbs fill {1} with the name. Heroes fill {1} with the grade and {2} with the name. Items
        // have several layouts of their own, which ItemContent sorts out.
        var content = mail.mailItemType switch
        {
            eTableType.ORB => Tables.GetOrbTable(mail.mailItemID) is { } orb
                ? string.Format(text, lead, orb.GetOrbName(0))
                : null,
            eTableType.UNIT => Tables.GetUnitTable(mail.mailItemID) is { } hero
                ? string.Format(text, lead, hero.grade, hero.GetUnitName())
                : null,
            _ => ItemContent(mail, text, lead),
        };
        // Some reasons have no first words.
        if (content == null || mail.mailCategory != eMail.FRIENDSHIP_POINT)
            return content?.TrimStart();
        // The ship gives friendship points, too.
        return mail.fromUser == "" ? $"{lead} {content}" : $"{mail.fromUser} · {content}";
    }

    /// <summary>
    /// Fills the format for an item, or returns null when the item table doesn't know it.
    /// </summary>
    static string? ItemContent(UNetworkMailData mail, string text, string lead)
    {
        if (Tables.GetItemTable(mail.mailItemID) is not { } item)
            return null;
        var name = Text(item.ui_string);
        // The arguments must match the places in each type's text, as string.Format throws when a
        // place has no argument. Types without an amount get first words and name; MILEAGE_POTION
        // gets only the sender, as {0}. For the rest the text decides: if it contains {2}, the
        // name is {1} and the amount {2}, otherwise the amount is {1}. An amount of 1500 is
        // written with a group separator, as in "1,500".
        return (eItemType)item.type switch
        {
            eItemType.BOOST or eItemType.UNIT_TITLE or eItemType.COSTUME or eItemType.RANDOMBOX => string.Format(
                text,
                lead,
                name
            ),
            eItemType.MILEAGE_POTION => string.Format(text, mail.fromUser),
            eItemType.TICKET => string.Format(text, lead, name, mail.mailItemCount),
            eItemType.UNIT_PIECE => string.Format(text, lead, name, $"{mail.mailItemCount:N0}"),
            _ when text.Contains("{2}") => string.Format(text, lead, name, $"{mail.mailItemCount:N0}"),
            _ => string.Format(text, lead, $"{mail.mailItemCount:N0}"),
        };
    }

    /// <summary>For the list of everything that was collected at once.</summary>
    public static string? ContentOf(_OBTAIN_ITEM gift)
    {
        // The item row is needed here for every kind of gift, because its type chooses the layout
        // below.
        if (RowOf(gift.TableType, gift.ItemId) is not { } row || Tables.GetItemTable(gift.ItemId) is not { } item)
            return null;
        // The column get_all has no place for first words, so its numbering differs from that of
        // get: {0} is already the name or the amount.
        var text = Text(row.get_all);
        var name = Text(item.ui_string);
        var count = $"{gift.ItemQty:N0}";
        // The listed types name the item and count it, a costume is only named, and the rest show
        // just the amount as {0}. If such a text has a {1} as well, one argument can't fill it, so
        // the result is null rather than an exception.
        return (eItemType)item.type switch
        {
            eItemType.TICKET
            or eItemType.MATERIAL
            or eItemType.STAMINA
            or eItemType.DUNGEON_PIECE
            or eItemType.UNIT_PIECE
            or eItemType.COIN
            or eItemType.ORB_OPTION_CHANGE_TICKET
            or eItemType.DRAGON_CRYSTAL
            or eItemType.GUILD_MEMBER_POINT => string.Format(text, name, count),
            eItemType.COSTUME => string.Format(text, name),
            _ => text.Contains("{1}") ? null : string.Format(text, count),
        };
    }

    /// <summary>Heroes and orbs have one text each, items one for each type.</summary>
    static UTable_Mail? RowOf(eTableType kind, int id) =>
        kind is eTableType.UNIT or eTableType.ORB ? Tables.GetMailTableList().Find(row => row.item_category == (int)kind)
        : Tables.GetItemTable(id) is { } item ? Tables.GetMailTableList().Find(row => row.item_type == (int)item.type)
        : null;

    static string Text(int id) => Tables.GetGameStringTableText(id);
}
