/*
 * Lets Ada misbehave on raw chat, guild chat and war connections while Ben plays the bystander who
 * must still be served. The constructor puts both in one guild, so either can open all three kinds
 * in Channels. After the misbehaviour, most tests finish with AssertOthersAreServed, which
 * connects as Ben and needs a chat line to come back; the flood test instead listens through Ben's
 * own connection.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>Whatever one client does on the chat and war connections, the others are served on and no error is logged.</summary>
public sealed class HostileChannelTests : IDisposable
{
    readonly TestServer server = new();
    readonly Player ada;
    readonly Player ben;

    public HostileChannelTests()
    {
        ada = server.LogIn();
        ben = server.LogIn("Ben");
        server.Change(ada, call => call.Info.Exp = call.Info.Gold = 50_000);
        // The guild must exist before Ben can join, since its number comes from this answer;
        // bAutoJoin lets him in without Ada's consent.
        var guild = ada.Ask<GuildCreateRes>(
            new GuildCreateReq
            {
                szGuildName = "Lamps",
                nGuildEmblem = [11, 1],
                bAutoJoin = true,
            }
        ).Guild;
        ben.Ask<GuildJoinRes>(new GuildJoinReq { GuildNo = guild.GuildNo });
        ada.Ask<GuildDominationJoinRes>(new GuildDominationJoinReq());
    }

    public void Dispose() => server.Dispose();

    static Func<Player, Listener>[] Channels => [player => Listener.Chat(player), Listener.GuildChat, Listener.War];

    void AssertOthersAreServed()
    {
        foreach (var connect in Channels)
            connect(ben).Dispose();
        // Uses a channel of its own, 9, so that lines from Ada's connections cannot be heard in
        // place of Ben's.
        using var chat = Listener.Chat(ben, 9);
        chat.Say("still here");
        Assert.Equal("still here", chat.Hear<PROTOCOL_CHAT_RECEIVE_MESSAGE>().chatInfo.szMessage);
    }

    [Fact]
    public void BrokenFrameEndsOnlyItsConnection()
    {
        var frame = new DataWriter(
            new PROTOCOL_CHAT_SEND_MESSAGE { chatInfo = new() { szMessage = "hello" } },
            ada.UserNo
        ).GetStream();
        // The first four are bare length fields: zero, negative, one too large, and one that
        // covers only itself. The fifth is a frame of correct length whose content ends three
        // bytes early. The last keeps its length but puts int.MaxValue into the four bytes before
        // the final five, as many as "hello" has letters.
        byte[][] broken =
        [
            BitConverter.GetBytes(0),
            BitConverter.GetBytes(-1),
            BitConverter.GetBytes(Frames.Largest + 1),
            BitConverter.GetBytes(Frames.LengthSize),
            [.. BitConverter.GetBytes(frame.Length - 3), .. frame[4..^3]],
            [.. frame[..^9], .. BitConverter.GetBytes(int.MaxValue), .. frame[^5..]],
        ];
        foreach (var connect in Channels)
        {
            foreach (var bytes in broken)
            {
                using var hostile = connect(ada);
                hostile.Send(bytes);
                Assert.True(hostile.IsClosed());
            }
            using var cut = connect(ada);
            // Here the length promises three bytes more than arrive. The server may wait for them,
            // so closing is not asserted; the connection simply ends with the loop.
            cut.Send(frame[..^3]);
        }
        AssertOthersAreServed();
    }

    [Fact]
    public void AnyMessageWithAnyValuesIsSurvived()
    {
        // A fixed seed makes each run draw the same values.
        var random = new Random(1);
        var maker = new RequestMaker(random);
        maker.Learn(ada.Load());
        // Found by reflection, so new message types are covered without a change here, including
        // those that normally only the server sends.
        var kinds = typeof(Protocol).Assembly.GetTypes().Where(type => type.Name.StartsWith("PROTOCOL_") && !type.IsAbstract);
        foreach (var kind in kinds.Where(kind => kind.Name.Contains("CHAT") || kind.Name.Contains("DOMINATION")))
        foreach (var connect in Channels)
        {
            using var hostile = connect(ada);
            hostile.Send([.. Enumerable.Range(0, 6).SelectMany(_ => FrameOf(maker.Make(kind, 0.4)))]);
            hostile.Finish();
            Assert.True(hostile.IsClosed());
        }
        // Whatever Ada's messages left in the guild's chat, another member must still be able to
        // fetch its history.
        using var late = Listener.GuildChat(ben);
        late.Send(new PROTOCOL_GUILD_CHAT_HISTORY_REQUEST());
        late.Hear<PROTOCOL_GUILD_CHAT_HISTORY_RESPONSE>();
        AssertOthersAreServed();

        byte[] FrameOf(Protocol message)
        {
            // An oversized message contributes no bytes, so a batch may hold fewer than six
            // frames.
            try
            {
                return new DataWriter(message, ada.UserNo).GetStream();
            }
            catch (InvalidOperationException)
            {
                // Too large for a frame.
                return [];
            }
        }
    }

    [Fact]
    public void ClientThatNeverReadsIsDropped()
    {
        using var deaf = Listener.Chat(ada, 5);
        // 5000 lines of 16,000 characters make 80 million, far more than can wait unread on a
        // connection.
        var line = new string('x', 16_000);
        for (var n = 0; n < 5000; n++)
            server.Game.Run(() => server.Game.Chat.Say(5, new Account(1), line));
        AssertOthersAreServed();
        Assert.True(deaf.IsClosed());
    }

    [Fact]
    public void FloodReachesTheOthersSlowly()
    {
        using var flooder = Listener.Chat(ada);
        using var reader = Listener.Chat(ben);
        var frame = new DataWriter(
            new PROTOCOL_CHAT_SEND_MESSAGE { chatInfo = new() { szMessage = "again" } },
            ada.UserNo
        ).GetStream();
        flooder.Send([.. Enumerable.Repeat(frame, 1000).SelectMany(bytes => bytes)]);
        Thread.Sleep(500);
        // Ben's line marks the end of the count. At most 200 of the 1000 lines may arrive before
        // it, so the rest must have been held back or dropped.
        reader.Say("enough");
        var heard = 0;
        while (reader.Hear<PROTOCOL_CHAT_RECEIVE_MESSAGE>().chatInfo.szMessage != "enough")
            heard++;
        Assert.InRange(heard, 0, 200);
    }

    [Fact]
    public void OnePlayerCannotTakeAllConnections()
    {
        // ToList opens the ten connections at once and in order. The oldest has to give way while
        // the newest works.
        var links = Enumerable.Range(0, 10).Select(_ => Listener.Chat(ada)).ToList();
        Assert.True(links[0].IsClosed());
        links[^1].Say("hello");
        links[^1].Hear<PROTOCOL_CHAT_RECEIVE_MESSAGE>();
        links.ForEach(link => link.Dispose());
    }
}
