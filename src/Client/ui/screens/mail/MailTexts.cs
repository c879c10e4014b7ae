using Kestrin.Data;

namespace Kestrin.Client.MailBox;

/// <summary>What a letter says: why it came, and what it brings. The tables hold a text for each kind of gift.</summary>
static class MailTexts
{
    const int HeroAtTheTop = 765;

    /// <summary>Title and first words by <see cref="eMailRecv"/>.</summary>
    static readonly (int Title, int Lead)[] reasons =
    [
        (0, 0),
        (80301, 372),
        (80302, 373),
        (80303, 374),
        (80304, 375),
        (80305, 376),
        (80306, 377),
        (80307, 378),
        (80203, 379),
        (12152, 0),
        (80309, 80228),
        (80310, HeroAtTheTop),
        (80311, 13068),
        (80312, 683),
        (80648, 80649),
        (17174, 556),
        (92001, 0),
        (92002, 0),
        (97001, 97022),
        (853, 854),
        (96028, 96029),
        (80313, 18800),
        (80314, 18801),
        (80315, 18802),
        (80316, 18804),
        (80317, 18805),
        (80203, 379),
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
        var (text, lead) = (Text(row.get), LeadOf(mail));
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
        return content != null && mail.mailCategory == eMail.FRIENDSHIP_POINT ? mail.fromUser + content : content;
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
        var (text, name, count) = (Text(row.get_all), Text(item.ui_string), $"{gift.ItemQty:N0}");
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
