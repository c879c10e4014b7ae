/*
 * Fills one friend row through SetFriendMineItem and reads back its labels, its send flag and its
 * reward mark. Before each test the constructor puts the tables in place, resets the shared local
 * player and sets that player's time from Clock.UtcNow. The row is built after that, so logins and
 * sent points are measured against the same clock the tests use.
 */
using Kestrin.Client.Friends;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class FriendRowTests : WorldTest
{
    readonly UIFriendMineItem row;

    static ULocalPlayer Player => ULocalPlayer.Instance;

    public FriendRowTests()
    {
        GameTables.Use();
        ULocalPlayer.Reset();
        Player.SetNowTimeDistance(Clock.UtcNow, 0);
        row = new SceneObject("friend").AddWithBlanks<UIFriendMineItem>();
        row.lastLoginTime = row.Object.Add<Label>();
        row.userName = row.Object.Add<Label>();
        row.rankExpPercent = row.Object.Add<Label>();
        row.rewardIconMark = new SceneObject("mark", row.Object);
    }

    /// <summary>
    /// A login in the future (-600) still reads as just now. In the last case 86400 + 300 s is 1 d
    /// 0 h 5 min, and the empty hours are left out.
    /// </summary>
    [Theory]
    [InlineData(59, "Last seen: \njust now ")]
    [InlineData(-600, "Last seen: \njust now ")]
    [InlineData(3600, "Last seen: \n1 h ago")]
    [InlineData(86400 + 300, "Last seen: \n1 d 5 min ago")]
    public void Says_when_the_friend_was_here(int secondsAgo, string text)
    {
        row.SetFriendMineItem(
            new UFriendData(new _FRIEND_USER_INFO { UserName = "Bram", LoginDateTime = Clock.UtcNow.AddSeconds(-secondsAgo) }),
            false,
            false
        );
        Assert.Equal((text, "Lv.1 Bram"), (row.lastLoginTime.Text, row.userName.Text));
    }

    [Fact]
    public void Points_are_sent_once_a_day_until_the_friendship_has_grown()
    {
        // Rank 1 is full at this amount, so the percent label must then show 100%.
        var full = UGameTableManager.Instance.GetFriendRankTable(1)!.exp_;
        bool CanSend(int exp, DateTime sent)
        {
            row.SetFriendMineItem(
                new UFriendData(
                    new _FRIEND_USER_INFO
                    {
                        nUserFRank = 1,
                        nUserFRankExp = exp,
                        pointSendDateTime = sent,
                    }
                ),
                false,
                false
            );
            return row.isAbleSendPoint;
        }
        Assert.True(CanSend(0, Clock.UtcNow.AddDays(-1)));
        Assert.False(CanSend(0, Clock.UtcNow));
        Assert.False(CanSend(full, Clock.UtcNow.AddDays(-1)));
        // Reads what the last CanSend call left on the shared row, the one with full points.
        Assert.Equal(("100%", true), (row.rankExpPercent.Text, row.rewardIconMark.ActiveSelf));
    }
}
