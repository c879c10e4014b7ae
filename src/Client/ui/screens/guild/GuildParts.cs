using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>What several of the guild's tabs and popups need.</summary>
static class GuildParts
{
    public static UGameProtocol Server => UGameProtocol.instance;

    /// <summary>Shows why something can't be done, and is always false.</summary>
    public static bool Toast(int text)
    {
        UISystemDialog.ShowSlideMessage(text);
        return false;
    }

    /// <summary>Tells the guild's chat.</summary>
    public static void Announce(GuildNotice notice, string name) =>
        AChattingModule.instance?.REQ_PROTOCOL_CHAT_SEND_MESSAGE_GUILD_NOTICE(
            new _GUILD_CHAT_INFO
            {
                Message = new _GUILD_BOARD { MemberName = name, Message = NoticeOf(notice, name) },
            }
        );

    public static string NoticeOf(GuildNotice notice, string name) => GuildNotices.Write(Tables, notice, name);

    /// <summary>A guild as the game's events name it.</summary>
    public static object[] Logged(_GUILD guild) =>
        [guild.Name, guild.GuildNo, $"{UGameStatices.CalculGuildLevel(guild.Exp).Level}"];

    public static string LevelAndName(_GUILD guild) => $"Lv.{UGameStatices.CalculGuildLevel(guild.Exp).Level} {guild.Name}";

    public static string JoinTypeText(bool isAuto) =>
        isAuto ? $"[A1DDFF]{Text(TextKey.Guild_Join_Auto)}[-]" : $"[CDFF6F]{Text(TextKey.Guild_Join_Menu)}[-]";

    public static string PositionText(eGuildPosition position) =>
        position switch
        {
            eGuildPosition.Master => Text(TextKey.Guild_Member_Grade_Master),
            eGuildPosition.DeputyMaster => Text(TextKey.Guild_Member_Grade_Second),
            eGuildPosition.Member => Text(TextKey.Guild_Member_Grade_Member),
            _ => "",
        };

    /// <param name="row">Of the table of member icons.</param>
    public static void ShowPosition(int row, Sprite sprite) =>
        UGameStatices.SetImage(Tables.GetGuildMemberIconTable(row)?.guild_member_icon ?? 0, sprite);

    public static TimeSpan TimeSince(DateTime serverTime) => Player.GetNowTime() - Player.GetServerUtcTimeToNow(serverTime);

    /// <summary>Says what is wrong with a guild's name.</summary>
    public static bool IsGoodName(string name)
    {
        var verdict = UGameStatices.IsIncludeFilteringID(name);
        if (verdict == ECheckSpecialCharType.None)
            return true;
        var reason = verdict switch
        {
            ECheckSpecialCharType.NoticeStringLength => TextKey.Guild_Name_Insert,
            ECheckSpecialCharType.Filtering => TextKey.Str_InappropriateWords,
            _ => TextKey.Str_NoSpecialCharAndSpace,
        };
        Notify(TextKey.Str_Notification, reason);
        return false;
    }

    /// <summary>Tests a name by the rules and then on the server, and gives the verdict's text and whether the name is free.</summary>
    public static void TestName(string name, Action<int, bool> judged)
    {
        var verdict = UGameStatices.IsIncludeFilteringID(name);
        if (verdict == ECheckSpecialCharType.NoticeStringLength)
            judged(TextKey.Guild_Name_Insert, false);
        else if (verdict != ECheckSpecialCharType.None)
            judged(TextKey.Str_InappropriateWords, false);
        else
            Server.RequestGuildNameDuplicateCheck(
                _ => judged(TextKey.Guild_Name_Enable, true),
                code =>
                {
                    if (code is ResultCode.eGUILD_DUPLICATE_GUILD_NAME)
                        judged(TextKey.Guild_Name_Duplicate, false);
                },
                name
            );
    }

    /// <summary>Says so when a text is too long or holds a forbidden word.</summary>
    public static bool IsDecent(string text, int longest = GuildTexts.LongestNotice)
    {
        if (!IsShort(text, longest))
            return false;
        if (!UGameStatices.IsIncludeFilteringText(text))
            return true;
        Notify(TextKey.Str_Notification, TextKey.Str_InappropriateWords);
        return false;
    }

    /// <summary>Says so when a text is too long.</summary>
    public static bool IsShort(string text, int longest)
    {
        if (text.Length <= longest)
            return true;
        UISystemDialog.ShowPopupDialog_One(
            TextKey.Str_Notification,
            Text(TextKey.TextTakesAtMost, longest, text.Length),
            TextKey.Confirm
        );
        return false;
    }

    /// <summary>The first master, the deputies, then all others, each in the order given.</summary>
    public static IEnumerable<_GUILD_MEMBER> ByPosition(List<_GUILD_MEMBER> members) =>
        [
            .. members.Where(member => member.Position == eGuildPosition.Master).Take(1),
            .. members.Where(member => member.Position == eGuildPosition.DeputyMaster),
            .. members.Where(member => member.Position is not (eGuildPosition.Master or eGuildPosition.DeputyMaster)),
        ];

    /// <summary>Arranges a list and scrolls to its start.</summary>
    public static void LayOut(Layout grid)
    {
        // Cells that have never been shown still hold the keys of their texts, and would be measured by those.
        if (!grid.Object.ActiveInHierarchy)
            return;
        grid.Reposition();
        grid.Above<ScrollView>()?.ResetPosition();
    }

    /// <summary>Shows the cells that fit, in the list's order; the others are named so that they sort behind them.</summary>
    public static void ShowSome<T>(List<T> cells, Grid grid, Func<T, bool> fits)
        where T : Component
    {
        foreach (var (index, cell) in cells.Index())
        {
            cell.Object.Name = $"{index + (fits(cell) ? 1 : 101):0000}";
            cell.Object.SetActive(fits(cell));
        }
        LayOut(grid);
    }
}
