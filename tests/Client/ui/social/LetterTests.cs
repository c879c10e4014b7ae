/*
 * Shows one mail item with made-up mails and compares its title, text and remaining time with what
 * a player should read. Show wraps a _MAIL_INFO and hands it to InitMailItem, which fills the
 * three labels put in by the constructor. The player's clock is set from Clock.UtcNow first, as
 * deadlines are given relative to it.
 */
using Kestrin.Client.MailBox;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class LetterTests : WorldTest
{
    readonly UIMailItem letter;

    static ULocalPlayer Player => ULocalPlayer.Instance;

    public LetterTests()
    {
        GameTables.Use();
        ULocalPlayer.Reset();
        Player.SetNowTimeDistance(Clock.UtcNow, 0);
        letter = new SceneObject("letter").AddWithBlanks<UIMailItem>();
        letter.mailTitleLabel = Text("title");
        letter.mailContentLabel = Text("text");
        letter.mailRemainTimeLabel = Text("left");
    }

    /// <summary>
    /// Each label gets a scene object of its own under the letter.
    /// </summary>
    Label Text(string name) => new SceneObject(name, letter.Object).Add<Label>();

    /// <summary>
    /// A test that passes no expired callback gets an empty one, so only the test of the deadline
    /// notices the end.
    /// </summary>
    void Show(_MAIL_INFO mail, Action? expired = null) =>
        letter.InitMailItem(new UNetworkMailData(mail), () => { }, expired ?? (() => { }));

    /// <summary>
    /// Amounts get a thousands separator (1200 is 1,200). Friendship points name the sender instead
    /// of the item, and a unit shows its stars and name without a count. The CS letter opens with
    /// the mail's own Title. An item id with no known item empties the whole text, greeting
    /// included.
    /// </summary>
    [Theory]
    [InlineData(eMailRecv.NOTIFY, eTableType.ITEM, 3, 1200, eMail.OTHERS, "News", "News from the ship. Rough Crystal ×1,200")]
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
        eTableType.UNIT,
        111,
        1,
        eMail.OTHERS,
        "Attendance",
        "Good to have you aboard today. 1★ Tansy"
    )]
    [InlineData(eMailRecv.CS, eTableType.ITEM, 3, 5, eMail.OTHERS, null, "Sorry for the fog. Rough Crystal ×5")]
    [InlineData(eMailRecv.NOTIFY, eTableType.ITEM, 99999999, 5, eMail.OTHERS, "News", "")]
    public void Letters_say_why_they_came_and_what_they_bring(
        eMailRecv why,
        eTableType table,
        int item,
        int count,
        eMail kind,
        string? title,
        string text
    )
    {
        Show(
            new _MAIL_INFO
            {
                RecvType = why,
                TableType = table,
                ItemId = item,
                ItemQty = count,
                MailType = kind,
                FromUserName = "Bram",
                Title = "Sorry for the fog.",
                DelDateTime = Clock.UtcNow.AddDays(1),
            }
        );
        // A null title means that the case checks the text alone.
        if (title != null)
            Assert.Equal(title, letter.mailTitleLabel.Text);
        Assert.Equal(text, letter.mailContentLabel.Text);
    }

    /// <summary>
    /// 86400 * 364 + 82800 s is 364 days and 23 hours.
    /// </summary>
    [Theory]
    [InlineData(3600, "1 h")]
    [InlineData(59, "59 s")]
    [InlineData(86400 * 364 + 82800, "364 d 23 h")]
    public void Time_left_is_told_in_full(int seconds, string text)
    {
        Show(new _MAIL_INFO { DelDateTime = Clock.UtcNow.AddSeconds(seconds) });
        Assert.Equal(text, letter.mailRemainTimeLabel.Text);
    }

    [Fact]
    public void A_letter_goes_when_its_time_is_over()
    {
        var isGone = false;
        // Nothing here ends the letter by hand: the steps of the world must run out its 1.5 s,
        // call back and hide the object.
        Show(new _MAIL_INFO { DelDateTime = Clock.UtcNow.AddSeconds(1.5) }, () => isGone = true);
        for (var i = 0; i < 150; i++)
            World.Step();
        Assert.True(isGone && !letter.Object.ActiveSelf);
    }
}
