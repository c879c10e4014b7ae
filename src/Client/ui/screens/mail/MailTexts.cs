using Kestrin.Data;

namespace Kestrin.Client.MailBox;

/// <summary>The texts of a mail: why it came, and what it brings. The tables hold a text for each kind of gift.</summary>
static class MailTexts
{
    const int HeroAtTheTop = TextKey.MailHeroTopLevelText;

    /// <summary>Title and first words by <see cref="eMailRecv"/>.</summary>
    static readonly (int Title, int Lead)[] reasons =
    [
        (0, 0),
        (TextKey.FromAFriend, TextKey.MailGiftFriendText),
        (TextKey.ThankYouForWaiting, TextKey.MailAfterMaintenanceText),
        (TextKey.Attendance, TextKey.MailAttendanceText),
        (TextKey.News, TextKey.MailNoticeText),
        (TextKey.VersusRank, TextKey.MailVersusRankText),
        (TextKey.Achievement, TextKey.MailAchievementText),
        (TextKey.TitleEvent, TextKey.MailEventText),
        (TextKey.FromTheShop, TextKey.MailShopGoodsText),
        (TextKey.ANoteFromTheHarbourOffice, 0),
        (TextKey.ASharedSecret, TextKey.MailSecretStageText),
        (TextKey.TopOfTheClass, HeroAtTheTop),
        (TextKey.VersusLeague, TextKey.MailVersusLeagueText),
        (TextKey.AnInvitedFriend, TextKey.MailInvitedFriendText),
        (TextKey.BestTimes, TextKey.MailStageRankingText),
        (TextKey.GuildRaid, TextKey.Str_ClassUpReusltText_1),
        (TextKey.AGiftOfMiles, 0),
        (TextKey.Mileage, 0),
        (TextKey.CarollName, TextKey.MailEncoreText),
        (TextKey.Coupon, TextKey.MailCouponText),
        (TextKey.RegionRaid, TextKey.MailRegionRaidText),
        (TextKey.Puzzle, TextKey.MailPuzzleText),
        (TextKey.FestivalShop, TextKey.MailFestivalShopText),
        (TextKey.SpecialMission, TextKey.MailSpecialMissionText),
        (TextKey.TerritoryWarToday, TextKey.MailTerritoryWarDayText),
        (TextKey.TerritoryWarSeason, TextKey.MailTerritoryWarSeasonText),
        (TextKey.FromTheShop, TextKey.MailShopGoodsText),
    ];

    static (int Title, int Lead) ReasonOf(UNetworkMailData mail) => reasons.ElementAtOrDefault((int)mail.mailReceiveType);

    public static string TitleOf(UNetworkMailData mail) => Text(ReasonOf(mail).Title);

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
        if (RowOf(mail.mailItemType, mail.mailItemID) is not { } row)
            return null;
        var text = Text(row.get);
        var lead = LeadOf(mail);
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

    static string? ItemContent(UNetworkMailData mail, string text, string lead)
    {
        if (Tables.GetItemTable(mail.mailItemID) is not { } item)
            return null;
        var name = Text(item.ui_string);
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
        if (RowOf(gift.TableType, gift.ItemId) is not { } row || Tables.GetItemTable(gift.ItemId) is not { } item)
            return null;
        var text = Text(row.get_all);
        var name = Text(item.ui_string);
        var count = $"{gift.ItemQty:N0}";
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
