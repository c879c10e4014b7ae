/*
 * Runs TcpProcess against a plain socket on the loopback address that plays the chat server. The
 * constructor connects the two and registers a handler that collects the texts of notices in
 * lines. Tests then send raw frames, whole, cut or malformed, and call Pump, which drives
 * client.Update until the expected state is reached.
 */
using System.Net;
using System.Net.Sockets;

namespace Kestrin.Data.Tests;

/// <summary>The client against a small chat server on this machine.</summary>
public sealed class TcpClientTests : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly TcpProcess client = new();
    readonly List<string> lines = [];
    readonly Socket server;

    public TcpClientTests()
    {
        listener.Start();
        // Receive is static, so the handler is registered anew for each test and adds to the list
        // of the current one.
        TcpProcess.Receive<PROTOCOL_AGENT_CHAT_NOTIFY_REQ>((message, _) => lines.Add(message.NotifyMessage));
        Assert.True(client.Connect("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port));
        server = listener.AcceptSocket();
        // Connect returns before the connection is ready for use, so the test must wait here.
        Assert.True(SpinWait.SpinUntil(client.IsConnected, 10_000));
    }

    public void Dispose()
    {
        client.Disconnect();
        server.Dispose();
        listener.Stop();
    }

    static byte[] Notice(string text) =>
        new DataWriter(ResultCode.Success, new PROTOCOL_AGENT_CHAT_NOTIFY_REQ { NotifyMessage = text }).GetStream();

    void Pump(Func<bool> until) =>
        Assert.True(
            SpinWait.SpinUntil(
                () =>
                {
                    client.Update();
                    return until();
                },
                10_000
            )
        );

    [Fact]
    public void BurstsAndPiecesArriveWhole()
    {
        // Every third text has 16,000 letters, and each text has a letter of its own, so mixed or
        // swapped messages show up.
        var texts = Enumerable.Range(1, 12).Select(i => new string((char)('a' + i), i % 3 == 0 ? 16_000 : i)).ToList();
        var bytes = texts.SelectMany(Notice).ToArray();
        // The cut falls inside the sixth message, one of the long ones. The pause lets the client
        // receive the first piece by itself.
        server.Send(bytes.AsSpan(0, 20_001));
        Thread.Sleep(20);
        server.Send(bytes.AsSpan(20_001));
        Pump(() => lines.Count == texts.Count);
        Assert.Equal(texts, lines);
    }

    [Fact]
    public void UnknownMessagesAndBytesBehindAMessageAreSkipped()
    {
        byte[] unknown = [.. Notice("")];
        // Overwrites the message id, which follows the frame's length (4), one more byte and the
        // 14 bytes of user number, packet number and result.
        BitConverter.TryWriteBytes(unknown.AsSpan(4 + 1 + 14), (ushort)11);
        byte[] longer = [.. Notice("one"), 1, 2, 3];
        // The length at the front counts itself and the three extra bytes, so the reader must go
        // by it to find the next frame.
        BitConverter.TryWriteBytes(longer, longer.Length);
        server.Send([.. unknown, .. longer, .. Notice("two")]);
        Pump(() => lines.Count == 2);
        Assert.Equal(["one", "two"], lines);
    }

    [Fact]
    public void RequestsArriveInOrderAndATooLargeOneDisconnects()
    {
        for (var i = 0; i < 200; i++)
            client.SendRequest(new PROTOCOL_GUILD_CHAT_LOGIN_REQ { GuildNo = i, Region = "" }, 42);
        var buffer = new BufferStream();
        for (var i = 0; i < 200; )
        {
            buffer.OnWrite(server.Receive(buffer.WritableArraySegment));
            // One receive may bring several frames or part of one, so i moves on for each whole
            // frame and not for each receive.
            for (; buffer.TryTake(out var frame); i++)
            {
                var request = Frames.ReadRequest(frame);
                Assert.Equal((42, i), (request.UserNo, ((PROTOCOL_GUILD_CHAT_LOGIN_REQ)request.Protocol!).GuildNo));
            }
        }
        client.SendRequest(new PROTOCOL_GUILD_CHAT_LOGIN_REQ { Region = new string('a', 20_000) }, 42);
        Assert.True(client.IsDisconnected());
    }

    /// <summary>
    /// The lengths, low byte first, are 3, less than the length field itself; 16,385, one above 16
    /// times 1024; and 6, which leaves too little for a message.
    /// </summary>
    [Theory]
    [InlineData("03000000 00")]
    [InlineData("01400000 00")]
    [InlineData("06000000 00 00")]
    public void MalformedFrameDisconnectsAndTheClientCanConnectAgain(string bytes)
    {
        // A second Connect is refused while the first connection stands.
        Assert.False(client.Connect("127.0.0.1", 1));
        server.Send(Convert.FromHexString(bytes.Replace(" ", "")));
        Pump(client.IsDisconnected);
        Assert.True(client.Connect("localhost", ((IPEndPoint)listener.LocalEndpoint).Port));
        // No one accepts this connection; the listener's backlog is enough to complete it.
        Pump(client.IsConnected);
    }
}
