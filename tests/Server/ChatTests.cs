/*
 * Tests the open chat and the guild chat of a server from the side of its clients. A Player logs
 * in and asks the game for the chat's address and key, and a Listener talks to the chat itself,
 * sending protocol messages and waiting for those it expects. The server is a field, so each test
 * gets its own and Dispose ends it. Where neighbours are to talk, ChatPause is shortened first and
 * the server restarted.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class ChatTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void LinesReachTheChannelUnderTheirSendersOwnName()
    {
        var ada = server.LogIn();
        var ben = server.LogIn("Ben");
        using var speaker = Listener.Chat(ada);
        using var listener = Listener.Chat(ben, 2);
        listener.Send(new PROTOCOL_CHAT_CHANGE_CHANNEL_REQ { nChannelId = 1 });
        // Waiting for the answer makes sure that Ben has moved from channel 2 to 1 before Ada
        // speaks. Otherwise her line might go out before he is there.
        Assert.Equal(1, listener.Hear<PROTOCOL_CHAT_CHANGE_CHANNEL_RES>().nChannelId);

        // Ada sends Ben's number with her line, yet both listeners must get it under her own
        // number and name.
        speaker.Say("hello", ben.UserNo);
        foreach (var ear in (Listener[])[speaker, listener])
        {
            var line = ear.Hear<PROTOCOL_CHAT_RECEIVE_MESSAGE>().chatInfo;
            // Nobody speaks for somebody else, or as the server.
            Assert.Equal((ada.UserNo, "Ada", 1, "hello"), (line.nUserNo, line.szUserName, line.nGainType, line.szMessage));
        }
    }

    /// <summary>Behind a router or in a rented machine the server doesn't know the address under which it is reached.</summary>
    [Theory]
    [InlineData("localhost")]
    [InlineData("127.0.0.1")]
    public void TheChatIsWhereThePlayerHasFoundTheServer(string host)
    {
        var player = new Player(() => server.Server.GateUrl.Replace("127.0.0.1", host)).LogIn("Ada");
        Assert.Equal(host, player.Ask<ChatServerInfoRes>(new ChatServerInfoReq()).chatServer.PublicIp);
        using var chat = Listener.Chat(player);
    }

    [Fact]
    public void NobodyChatsWithoutTheKeyOfTheLogin()
    {
        var ada = server.LogIn();
        var info = ada.Ask<ChatServerInfoRes>(new ChatServerInfoReq());
        using var stranger = new Listener(ada, info.chatServer);
        // The user number is right and the key is off by one, so the key alone decides. The second
        // connection speaks without any login and must be closed as well.
        stranger.Send(
            new PROTOCOL_CHAT_LOGIN_REQ
            {
                nUserNo = ada.UserNo,
                nLoginKey = info.nLoginKey + 1,
                nChannelId = 1,
            }
        );
        Assert.True(stranger.IsClosed());
        using var mute = new Listener(ada, info.chatServer);
        mute.Say("hello");
        Assert.True(mute.IsClosed());
    }

    /// <summary>
    /// Ada sends a line and a notice, but her tally for the guild chat must stand at 1, so the
    /// notice doesn't count.
    /// </summary>
    [Fact]
    public void GuildKeepsWhatWasSaid()
    {
        var ada = server.LogIn();
        var ben = server.LogIn("Ben");
        // Both join the guild that comes first, whichever it is, because they have to share one
        // chat.
        foreach (var player in (Player[])[ada, ben])
            server.Change(
                player,
                call => Guild.Of(call.Store, call.Store.World.Get<Guilds>().Names.Keys.First()).Add(call.Account, call.Now)
            );
        using (var speaker = Listener.GuildChat(ada))
        using (var listener = Listener.GuildChat(ben))
        {
            speaker.Send(
                new PROTOCOL_GUILD_CHAT_SEND_MESSAGE
                {
                    chatInfo = new()
                    {
                        UserNo = ada.UserNo,
                        Message = new() { Message = "soup?" },
                    },
                }
            );
            // The message was sent without a position, so the rank heard here was filled in by the
            // server.
            Assert.Equal((ada.UserNo, eGuildPosition.Member), Heard(speaker));
            Assert.Equal((ada.UserNo, eGuildPosition.Member), Heard(listener));
            // A notice has no sender, but its sender waits for it.
            speaker.Send(new PROTOCOL_GUILD_CHAT_SEND_MESSAGE { chatInfo = new() { Message = new() { Message = "21/Ada" } } });
            Assert.Equal((ada.UserNo, eGuildPosition.None), Heard(speaker));
            Assert.Equal((0, eGuildPosition.None), Heard(listener));
            // A mission asks for a greeting of the player's own.
            server.Change(ada, call => Assert.Equal(1, call.Get<Tally>().Count(Goal.GuildChat, 0, default)));
        }
        // After the restart the history has to come from what the server has stored. The
        // connections of both speakers were closed at the end of the block above.
        server.Restart();
        using var late = Listener.GuildChat(ben);
        late.Send(new PROTOCOL_GUILD_CHAT_HISTORY_REQUEST());
        var lines = late.Hear<PROTOCOL_GUILD_CHAT_HISTORY_RESPONSE>().chatInfo;
        // The notice has no member name, hence the text that begins with a colon.
        Assert.Equal(["Ada: soup?", ": 21/Ada"], lines.Take(2).Select(line => $"{line.MemberName}: {line.Message}"));
        Assert.Equal(server.Clock.Now.UtcDateTime, lines[0].RegDateTime);

        // Waits for the next guild message and takes it, so the order of the calls has to match
        // the order of sending.
        static (long, eGuildPosition) Heard(Listener ear)
        {
            var line = ear.Hear<PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE>().chatInfo;
            return (line.UserNo, line.Message.MemberPosition);
        }
    }

    [Fact]
    public void NeighboursTalkWhereSomebodyListens()
    {
        // The server has been running since the field was set up, so the new pause is followed by
        // a restart. Being short, it keeps the wait for a line short too.
        server.ChatPause = TimeSpan.FromMilliseconds(20);
        server.Restart();
        using var listener = Listener.Chat(server.LogIn(), 7);
        var line = listener.Hear<PROTOCOL_CHAT_RECEIVE_MESSAGE>().chatInfo;
        Assert.Equal(7, line.nChannelId);
        Assert.NotEmpty(line.szMessage);
        // A neighbour has to hold up as a player: the number leads to a profile of the same name,
        // and a search by that name shows a login at most 25 seconds old and not in the future.
        Assert.Equal(
            line.szUserName,
            server.LogIn().Ask<VisitUserInfoRes>(new VisitUserInfoReq { UserNo = line.nUserNo }).VisitUser._szUserName
        );
        var speaker = server.LogIn().Ask<UserSearchRes>(new UserSearchReq { UserName = line.szUserName }).User;
        Assert.InRange(server.Game.Now - speaker.LoginDateTime, TimeSpan.Zero, TimeSpan.FromSeconds(25));
    }

    [Fact]
    public void GuildmatesDoNotRepeatEachOther()
    {
        server.ChatPause = TimeSpan.FromMilliseconds(20);
        server.Restart();
        var ada = server.LogIn();
        server.Change(ada, call => Guild.Of(call.Store, Guild.All(call.Store).First()).Add(call.Account, call.Now));
        using var listener = Listener.GuildChat(ada);
        // Takes five messages one after the other, and no text may occur twice among them.
        string[] said =
        [
            .. Enumerable.Range(0, 5).Select(_ => listener.Hear<PROTOCOL_GUILD_CHAT_RECEIVE_MESSAGE>().chatInfo.Message.Message),
        ];
        Assert.Distinct(said);
    }

    [Fact]
    public void WhoDoesNotAnswerIsDisconnected()
    {
        var ada = server.LogIn();
        using var awake = Listener.Chat(ada);
        using var asleep = Listener.Chat(server.LogIn("Ben"));
        var chat = server.Game.Chat;
        // The first call asks both, and the second disconnects whoever is still silent from the
        // first.
        chat.AskWhoIsThere();
        awake.Hear<PROTOCOL_CHAT_ALIVE_REQ>();
        awake.Send(new PROTOCOL_CHAT_ALIVE_RES());
        // The answer is handled while the test runs on. Without this wait the second call could
        // find Ada still among the silent and close her connection too.
        Assert.True(SpinWait.SpinUntil(() => !chat.Silent.Contains(ada.UserNo), 20_000));
        chat.AskWhoIsThere();
        Assert.True(asleep.IsClosed());
        awake.Hear<PROTOCOL_CHAT_ALIVE_REQ>();
        // Who plays for hours isn't listed as last seen at the login.
        server.Pass(TimeSpan.FromHours(3));
        awake.Send(new PROTOCOL_CHAT_ALIVE_RES());
        Assert.True(SpinWait.SpinUntil(() => !chat.Silent.Contains(ada.UserNo), 20_000));
        var seen = server.LogIn("Ben").Ask<UserSearchRes>(new UserSearchReq { UserName = "Ada" }).User;
        // Ada logged in three hours ago, so the time equals the present only because her answer
        // has renewed it.
        Assert.Equal(server.Game.Now, seen.LoginDateTime);
    }

    [Fact]
    public void NeighboursFollowThePlayersLanguage()
    {
        server.ChatPause = TimeSpan.FromMilliseconds(20);
        server.Restart();
        var player = server.LogIn();
        var read = new UnitCommentReadReq { UnitMaxLevelCateID = server.Game.Tables.GetUnitTable(701)!.max_level_category_id };
        // The range covers the composed Hangul syllables, so a match means that there is Korean in
        // the text.
        Assert.DoesNotMatch("[가-힣]", player.Ask<UnitCommentReadRes>(read).Comment[0].Comment);
        // Changed on the running server after the login. The same request must now be answered in
        // Korean, with no restart and no second login.
        server.Language = "korean";
        Assert.Matches("[가-힣]", player.Ask<UnitCommentReadRes>(read).Comment[0].Comment);
        using var listener = Listener.Chat(player);
        Assert.Matches("[가-힣]", listener.Hear<PROTOCOL_CHAT_RECEIVE_MESSAGE>().chatInfo.szMessage);
    }

    /// <summary>
    /// The name belongs to a neighbour, so the login is refused as a duplicate and doesn't open
    /// that account.
    /// </summary>
    [Fact]
    public void NobodyLogsInAsANeighbour() =>
        server
            .LogIn()
            .Refused(
                ResultCode.eAUTH_DUPLICATE_NICK,
                new LogInReq
                {
                    HalvornPID = "Clover",
                    UserName = "Clover",
                    Region = "",
                }
            );
}
