/*
 * Drives a UIMailItem through InitMailItem and checks the words it shows for each reason, reward
 * and deadline. The constructor prepares tables, player and clock, then gives the item labels that
 * the tests can read. Show is the one way in: it wraps the mail record and supplies empty
 * callbacks where a test needs none. The last test lets the world run instead, to see the item end
 * by itself.
 */
using Kestrin.Client.MailBox;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class MailItemTests : WorldTest
{
    readonly UIMailItem mailItem;

    static ULocalPlayer Player => ULocalPlayer.Instance;

    public MailItemTests()
    {
        GameTables.Use();
        ULocalPlayer.Reset();
        // The deadlines below are counted from Clock.UtcNow, so the player's time has to start
        // from it too.
        Player.SetNowTimeDistance(Clock.UtcNow, 0);
        mailItem = new SceneObject("mailItem").AddWithBlanks<UIMailItem>();
        mailItem.mailTitleLabel = Text("title");
        mailItem.mailContentLabel = Text("text");
        mailItem.mailRemainTimeLabel = Text("left");
    }

    Label Text(string name) => new SceneObject(name, mailItem.Object).Add<Label>();

    void Show(_MAIL_INFO mail, Action? expired = null) =>
        mailItem.InitMailItem(new UNetworkMailData(mail), () => { }, expired ?? (() => { }));

    /// <summary>
    /// Item 38 comes twice as friendship points: from a friend the text names the sender, while for
    /// attendance it is the greeting and the points. So the reason picks the opening and the mail
    /// kind the wording of the reward. The unknown item 99999999 keeps its title but leaves the
    /// text empty.
    /// </summary>
    [Theory]
    [InlineData(eMailRecv.NOTIFY, eTableType.ITEM, 3, 1200, eMail.OTHERS, "News", "News from the ship. Rough Crystal x1,200")]
    [InlineData(
        eMailRecv.FRIEND,
        eTableType.ITEM,
        38,
        10,
        eMail.FRIENDSHIP_POINT,
        "From a friend",
        "Bram · 10 friendship points"
    )]
    [InlineData(
        eMailRecv.ATTENDANCE,
        eTableType.ITEM,
        38,
        100,
        eMail.FRIENDSHIP_POINT,
        "Attendance",
        "Good to have you aboard today. 100 friendship points"
    )]
    [InlineData(
        eMailRecv.ATTENDANCE,
        eTableType.UNIT,
        111,
        1,
        eMail.OTHERS,
        "Attendance",
        "Good to have you aboard today. 1★ Tansy"
    )]
    [InlineData(eMailRecv.CS, eTableType.ITEM, 3, 5, eMail.OTHERS, null, "Sorry for the fog. Rough Crystal x5")]
    [InlineData(
        eMailRecv.SUMMON_POINT_REWARD,
        eTableType.ITEM,
        19,
        1,
        eMail.OTHERS,
        "A gift of miles",
        "Summon of Your Choice x1"
    )]
    [InlineData(eMailRecv.NOTIFY, eTableType.ITEM, 99999999, 5, eMail.OTHERS, "News", "")]
    public void A_mail_says_why_it_came_and_what_it_brings(
        eMailRecv why,
        eTableType table,
        int item,
        int count,
        eMail kind,
        string? title,
        string text
    )
    {
        // Attendance mails come without a sender, so their text has to do without a name. Title is
        // filled in all cases, but only the CS case expects it in the text.
        Show(
            new _MAIL_INFO
            {
                RecvType = why,
                TableType = table,
                ItemId = item,
                ItemQty = count,
                MailType = kind,
                FromUserName = why == eMailRecv.ATTENDANCE ? "" : "Bram",
                Title = "Sorry for the fog.",
                DelDateTime = Clock.UtcNow.AddDays(1),
            }
        );
        // The CS case passes null because its title isn't checked.
        if (title != null)
            Assert.Equal(title, mailItem.mailTitleLabel.Text);
        Assert.Equal(text, mailItem.mailContentLabel.Text);
    }

    [Fact]
    public void Every_kind_of_mail_has_a_title()
    {
        // Walks the enum itself, so a reason added later is tested without a change here. NONE is
        // left out, as it needs no title.
        Assert.All(
            Enum.GetValues<eMailRecv>().Where(why => why != eMailRecv.NONE),
            why =>
            {
                // The mail has a reason and a deadline only, so the title can't lean on an item or
                // a sender.
                Show(new _MAIL_INFO { RecvType = why, DelDateTime = Clock.UtcNow.AddDays(1) });
                Assert.NotEqual("", mailItem.mailTitleLabel.Text);
            }
        );
    }

    /// <summary>
    /// At most the two largest units are expected: 82800 s beyond 364 days is 23 h, and 59 s stays
    /// in seconds.
    /// </summary>
    [Theory]
    [InlineData(3600, "1 h")]
    [InlineData(59, "59 s")]
    [InlineData(86400 * 364 + 82800, "364 d 23 h")]
    public void Time_left_is_told_in_full(int seconds, string text)
    {
        Show(new _MAIL_INFO { DelDateTime = Clock.UtcNow.AddSeconds(seconds) });
        Assert.Equal(text, mailItem.mailRemainTimeLabel.Text);
    }

    [Fact]
    public void A_mail_goes_when_its_time_is_over()
    {
        var isGone = false;
        // The callback and the hidden object are checked together, since the item must do both
        // when the 1.5 s are over.
        Show(new _MAIL_INFO { DelDateTime = Clock.UtcNow.AddSeconds(1.5) }, () => isGone = true);
        for (var i = 0; i < 150; i++)
            World.Step();
        Assert.True(isGone && !mailItem.Object.ActiveSelf);
    }
}
