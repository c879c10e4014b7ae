/*
 * Drives the chat window against a running chat server: sending, keeping what could not be sent,
 * changing channels, and showing announcements and notices. The constructor logs in, wires the
 * window while it is inactive, switches it on, asks for the chat servers and waits for the first
 * line, so every test starts with one line already there. Answers arrive later, so tests use Say
 * to enter text and Until to wait for the result. Lines reads the grid from oldest to newest, and
 * that order is what the indexes in the tests rely on.
 */
using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>The chat window on a real chat server, with the least widgets.</summary>
public sealed class ChatWindowTests : OnlineTest
{
    readonly UIChattingManager window;

    static AChattingModule Chat => AChattingModule.instance!;

    public ChatWindowTests()
    {
        LogIn();
        var root = new SceneObject("Chat");
        // Inactive while its fields are filled, so the window does not start before its parts
        // exist.
        root.SetActive(false);
        window = root.AddWithBlanks<UIChattingManager>();
        T Part<T>(string name)
            where T : Component, new() => new SceneObject(name, root).AddWithBlanks<T>();
        window.chattingWindow = new SceneObject("window", root);
        window.chattingInput = Part<TextInput>("entry");
        window.channelInput = Part<TextInput>("channel");
        window.channelSelectButton = Part<Button>("select");
        window.channelGroupBtn = [Part<Button>("sky1"), Part<Button>("sky2")];
        window.currentChannelLabel = Part<Label>("current");
        window.chatGrid = Part<UIUpVerticalGrid>("lines");
        // A line holds three bodies, for normal words, announcements and notices, each with a
        // label of its own; the kind of message decides which is shown.
        var line = SceneObject.Template("line");
        var holder = line.AddWithBlanks<UIChattingTypeText>();
        holder.chatObject_Noraml = new SceneObject("words", line).AddWithBlanks<UIChatting_Normal>();
        holder.chatObject_Noraml.contentLabel = holder.chatObject_Noraml.Object.Add<Label>();
        holder.chatObjectAnnouncement = new SceneObject("news", line).AddWithBlanks<UIChatting_Announcement>();
        holder.chatObjectAnnouncement.contentLabel = holder.chatObjectAnnouncement.Object.Add<Label>();
        holder.chatObject_Notice = new SceneObject("notice", line).AddWithBlanks<UIChatting_Notice>();
        holder.chatObject_Notice.contentLabel = holder.chatObject_Notice.Object.Add<Label>();
        window.normalChatPrafab = line;
        window.quickChatWindow = new SceneObject("phrases", root);
        window.quickChatGrid = Part<Grid>("phraseGrid");
        window.preQuickChatSlot = SceneObject.Template("phrase");
        window.preQuickChatSlot.AddWithBlanks<ChattingInQuickSlot>().selectBtn = window.preQuickChatSlot.Add<Button>();
        root.SetActive(true);
        Chat.GetChattingServerInfoList();
        // The connection is ready once the first line is there. The line counts in the tests
        // include it.
        Until(() => Lines.Count == 1, "the chat");
    }

    /// <summary>
    /// Lines are named by numbers that fall as they get newer, so sorting downwards puts the oldest
    /// first and the newest at the end.
    /// </summary>
    List<SceneObject> Lines => [.. window.chatGrid.Object.Children.OrderByDescending(line => long.Parse(line.Name))];

    /// <summary>
    /// Reads the message the line was given, not the label, so added names or colours do not
    /// matter.
    /// </summary>
    static string TextOf(SceneObject line) => line.Get<UIChattingTypeText>()!.ChatInfo!.szMessage;

    void Say(string text)
    {
        window.chattingInput.Value = text;
        window.OnInputChattingText();
    }

    [Fact]
    public void The_newest_lines_stay_and_the_oldest_are_used_again()
    {
        for (var i = 1; i <= 52; i++)
        {
            // A line said before the chat is ready again would stay in the entry and never arrive.
            Until(() => Chat.eChatState is eCHAT_STATE.Login or eCHAT_STATE.Receive);
            Say($"line {i}");
            Until(() => Lines.Exists(line => TextOf(line) == $"line {i}"));
        }
        Assert.Equal(51, Lines.Count);
        Assert.DoesNotContain("line 1", Lines.Select(TextOf));
        Assert.Equal("line 52", TextOf(Lines[^1]));
    }

    [Fact]
    public void Others_hear_of_rare_new_heroes_one_by_one()
    {
        var hero = Account.unitDatas.Values.First().unitTableID;
        _UNIT_INFO Owned(long number, byte grade) =>
            new()
            {
                _nUnitNo = number,
                _nUnitId = hero,
                _nGrade = grade,
                _nLevel = 1,
            };
        // Of the four numbers sent below, 77 is not owned and 9 has only grade 3, so just the
        // heroes of grade 5 and 6 are announced.
        Account.SetUserUnitData([Owned(8, 5), Owned(9, 3), Owned(10, 6)]);
        var heard = new List<(int Grade, double Time)>();
        Chat.SetEventCallBackMethod(line => heard.Add((line.nGainGrade, Clock.SinceStart)), null);

        Player.SendUnitChatMsg([8L, 77L, 9L, 10L], 98001);
        Until(() => heard.Count == 2, "both announcements");

        Assert.Equal([5, 6], heard.Select(line => line.Grade));
        // The announcements follow each other with more than a second between them, not in one
        // burst.
        Assert.True(heard[1].Time - heard[0].Time > 1);
    }

    [Fact]
    public void What_is_not_sent_stays_in_the_entry()
    {
        Say("first");
        // Said straight after "first", before the chat is ready for more, so the text must not be
        // lost.
        Say("too early");
        Assert.Equal("too early", window.chattingInput.Value);
        window.OpenQuickChatWIndow();
        var phrase = window.quickChatGrid.Object.Children[0].Get<Button>()!;
        phrase.Clicked.Fire();
        // The phrase is refused for the same reason, and the window stays open for another try.
        // Once "first" has come back, the same click sends it and closes the window.
        Assert.True(window.quickChatWindow.ActiveSelf);
        Until(() => Lines.Exists(line => TextOf(line) == "first"));
        phrase.Clicked.Fire();
        Assert.False(window.quickChatWindow.ActiveSelf);
        // The first line, "first" and the phrase make three; "too early" was never sent.
        Until(() => Lines.Count == 3, "the phrase");

        Server.Game.Chat.CloseLinks();
        Until(() => Chat.eChatState == eCHAT_STATE.Disconnected, "the end of the connection");
        Say("while away");
        Assert.Equal("while away", window.chattingInput.Value);
        Until(() => Chat.eChatState == eCHAT_STATE.Login, "the next connection");

        // The connection is gone, but nobody has noticed yet.
        Server.Game.Chat.CloseLinks();
        Say("into the void");
        // The entry is emptied because the text seemed to go out. When the loss is noticed, the
        // text is put back so that it can be sent again.
        Assert.Equal("", window.chattingInput.Value);
        Until(() => window.chattingInput.Value == "into the void");
        Until(() => Chat.eChatState == eCHAT_STATE.Login, "one more connection");

        // 51 characters are too many; the text stays whole in the entry and is not cut.
        Say(new string('x', 51));
        Assert.Equal(51, window.chattingInput.Value.Length);

        // The end of a block is kept as text in sortable form and compared with the player's time.
        // While it lies ahead nothing is sent; once it has passed, the next message goes out and
        // the text is cleared.
        Account.blockChatEndTime = $"{Player.GetNowTime().AddHours(1):s}";
        Say("blocked");
        Assert.Equal("blocked", window.chattingInput.Value);
        Account.blockChatEndTime = $"{Player.GetNowTime().AddHours(-1):s}";
        Say("free again");
        Assert.Equal(("", ""), (window.chattingInput.Value, Account.blockChatEndTime));
    }

    /// <summary>
    /// Only the digits of an entry count, so "a1b2" means 12. Zero, 100, no digits at all and a
    /// number too large for an integer are refused with a hint, and channel 1 stays.
    /// </summary>
    [Theory]
    [InlineData("a1b2", 12, "1 - 12")]
    [InlineData("0", 1, "Enter a channel from 1 to 99.")]
    [InlineData("100", 1, "Enter a channel from 1 to 99.")]
    [InlineData("no number", 1, "Enter a channel from 1 to 99.")]
    [InlineData("99999999999999999999", 1, "Enter a channel from 1 to 99.")]
    public void Channels_are_entered_as_numbers(string entry, int channel, string told)
    {
        // The channel group is chosen first; it gives the 1 in "1 - 12".
        window.channelGroupBtn[0].Clicked.Fire();
        window.channelInput.Value = entry;
        window.channelInput.Submitted.Fire();
        Until(() => Lines.Count == 2, "what the chat says to it");
        Assert.Contains(told, TextOf(Lines[1]));
        Assert.Equal(channel, Chat.chatChannel);
    }

    /// <summary>
    /// A notice needs all four fields and a number in the second. The third decides whether the
    /// request to finish the battle is added; a message that cannot be read shows nothing.
    /// </summary>
    [Theory]
    [InlineData(EChattingType.Notice, "0/360/true/12", "[ d] Please finish your battle before that.")]
    [InlineData(EChattingType.Notice, "0/360/false/12", "[ d]")]
    [InlineData(EChattingType.Notice, "0/360/true", null)]
    [InlineData(EChattingType.Notice, "0/soon/true/12", null)]
    [InlineData(EChattingType.GuildWarNotice, "0/1", null)] // only above the screen
    public void News_of_the_server_are_read_or_left_out(EChattingType kind, string message, string? shown)
    {
        var line = World.Copy(window.normalChatPrafab, window.Object).Get<UIChattingTypeText>()!;
        line.SetChattingText(
            new _CHAT_INFO { nGainType = (int)kind, szMessage = message },
            UIChattingTypeText.EShowType.Chatting
        );
        var notice = line.chatObject_Notice!;
        // A hidden notice counts as null, so a case can tell a message left out from one shown
        // empty.
        Assert.Equal(shown, notice.Object.ActiveSelf ? notice.contentLabel.Text : null);
    }
}
