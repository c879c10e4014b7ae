/*
 * Writes the parts that the friend lists' rows have in common. A derived row passes a friend entry
 * or a search result to its ShowWho overload, which first hands number, level, name and last login
 * to the basic one and then shows or hides the leader.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Friends;

/// <summary>Another player in a list: level and name, leader, and when the player was last here.</summary>
public abstract class FriendRow : UIBaseCtrl
{
    const int JustNow = TextKey.Last_Connect_Time_Zero,
        LastSeen = TextKey.LastConnectTimePrefix;

    /// <summary>
    /// Largest unit first, as the text is joined in this order. Hours and minutes are remainders:
    /// 26 hours and 5 minutes give 1, 2 and 5.
    /// </summary>
    static readonly (Func<TimeSpan, int> Part, int Unit)[] parts =
    [
        (time => time.Days, TextKey.Day),
        (time => time.Hours, TextKey.Hour),
        (time => time.Minutes, TextKey.Minute),
    ];

    public UICharacterStatInform unitInform;
    public Label userName,
        lastLoginTime;

    public long friendUserNo { get; protected set; }
    public int userLevel { get; protected set; } = 1;

    /// <summary>For the list's order.</summary>
    public TimeSpan loginTime { get; private set; }

    /// <summary>A narrow label would otherwise break between a number and its unit.</summary>
    protected virtual bool HasTimeOnOwnLine => false;

    protected void ShowWho(long no, int level, string name, DateTime lastLogin)
    {
        friendUserNo = no;
        userLevel = level;
        Write(userName, $"Lv.{level} {name}");
        loginTime = Player.GetNowTime() - Player.GetServerUtcTimeToNow(lastLogin);
        // Up to 60 seconds, or a negative span, reads as just now. Beyond that at least one part
        // is above zero, and zero parts are left out: 1 day and 5 minutes shows no hours.
        var text =
            loginTime.TotalSeconds <= 60
                ? $"{Text(JustNow)} "
                : string.Concat(
                    parts.Where(part => part.Part(loginTime) > 0).Select(part => $"{part.Part(loginTime)}{Text(part.Unit)} ")
                ) + Text(TextKey.Before);
        Write(lastLoginTime, string.Format(Text(LastSeen), HasTimeOnOwnLine ? $"\n{text}" : text));
    }

    protected void ShowWho(UFriendData friend)
    {
        ShowWho(friend.userNo, friend.userLevel, friend.userNick, friend.friendLastLoginTime);
        // A null or empty list, or a number without unit data, gives no leader and hides the unit.
        var leader = friend.teamLeaderUnitNos is [var first, ..] ? friend.FindUnitData(first) : null;
        unitInform.Object.SetActive(leader != null);
        if (leader != null)
            unitInform.SetCharacterStatByData(leader);
    }

    protected void ShowWho(_FRIEND_SEARCH_INFO found)
    {
        // A search result carries experience instead of a level, so the level is calculated from
        // it.
        ShowWho(found.UserNo, UGameStatices.CalculUserLevel(found.UserExp).Level, found.UserName, found.LoginDateTime);
        var leader = found.Unit;
        unitInform.Object.SetActive(leader.ID > 0);
        if (leader.ID > 0)
            unitInform.SetCharacterStatByData(
                new UNetworkUnitData(
                    leader.NO,
                    leader.ID,
                    leader.Grade,
                    leader.UltimateGrade,
                    leader.Exp,
                    costumeNo: leader.Costume.CostumeNo,
                    costumeTableID: leader.Costume.CostumeId
                )
            );
    }

    protected static string Text(int id) => Tables.GetGameStringTableText(id);
}
