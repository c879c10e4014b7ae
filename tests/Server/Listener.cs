/*
 * Connects a test player to the chat, guild chat or territory war server over a plain TCP socket.
 * Each factory asks for the address through the player's ordinary requests, connects, sends the
 * matching login message and hears its answer, so the listener it returns is logged in. Hear and
 * Receive share one buffer: Receive appends what the socket brings, and Hear takes whole messages
 * out of it. IsClosed reads past that buffer, so what it swallows can't be heard afterwards.
 */
using System.Net.Sockets;
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>A player's end of a chat or territory war connection.</summary>
sealed class Listener : IDisposable
{
    readonly Player player;
    /// <summary>
    /// A read that waits for more than five seconds throws, so a message that never comes fails the
    /// test instead of hanging it.
    /// </summary>
    readonly Socket socket = new(SocketType.Stream, ProtocolType.Tcp) { ReceiveTimeout = 5000 };
    readonly BufferStream buffer = new();

    public Listener(Player player, _CHAT_SERVER_INFO server)
    {
        this.player = player;
        socket.Connect(server.PublicIp, (ushort)server.Port);
    }

    public static Listener Chat(Player player, int channel = 1)
    {
        var info = player.Ask<ChatServerInfoRes>(new ChatServerInfoReq());
        var listener = new Listener(player, info.chatServer);
        listener.Send(
            new PROTOCOL_CHAT_LOGIN_REQ
            {
                nUserNo = player.UserNo,
                nLoginKey = info.nLoginKey,
                nChannelId = channel,
            }
        );
        listener.Hear<PROTOCOL_CHAT_LOGIN_RES>();
        return listener;
    }

    public static Listener GuildChat(Player player)
    {
        var info = player.Ask<ChatServerInfoRes>(new ChatServerInfoReq());
        var listener = new Listener(player, info.guildChatServer);
        listener.Send(
            new PROTOCOL_GUILD_CHAT_LOGIN_REQ
            {
                UserNo = player.UserNo,
                LoginKey = info.nLoginKey,
                Region = "",
            }
        );
        listener.Hear<PROTOCOL_GUILD_CHAT_LOGIN_RES>();
        return listener;
    }

    public static Listener War(Player player)
    {
        var war = player.Ask<GuildDominationEnterRes>(new GuildDominationEnterReq());
        var listener = new Listener(player, war.dominationServer);
        listener.Send(
            new PROTOCOL_GUILD_DOMINATION_LOGIN_REQ
            {
                UserNo = player.UserNo,
                GuildNo = player.Load().GuildNo,
                MapKey = war.mapKey,
            }
        );
        listener.Hear<PROTOCOL_GUILD_DOMINATION_LOGIN_RES>();
        return listener;
    }

    public void Send(byte[] bytes) => socket.Send(bytes);

    /// <summary>Sends no more; the server reads what it has got and closes.</summary>
    public void Finish()
    {
        try
        {
            socket.Shutdown(SocketShutdown.Send);
        }
        catch (SocketException)
        {
            // The server was quicker.
        }
    }

    /// <summary>
    /// The message claims a foreign name and, by default, the user number 0, while Send gives the
    /// writer the player's real number.
    /// </summary>
    public void Say(string text, long userNo = 0) =>
        Send(
            new PROTOCOL_CHAT_SEND_MESSAGE
            {
                chatInfo = new _CHAT_INFO
                {
                    nUserNo = userNo,
                    szUserName = "somebody else",
                    nGainType = 7,
                    szMessage = text,
                },
            }
        );

    public void Send(Protocol message) => socket.Send(new DataWriter(message, player.UserNo).GetStream());

    /// <summary>The next message of a kind; others that come before it are passed over.</summary>
    public T Hear<T>()
        where T : Protocol
    {
        while (true)
        {
            // The buffer is emptied before the next read, because one read may bring several
            // messages or a part of one. Messages of another kind are dropped, so a test has to
            // hear them in the order in which they arrive.
            while (buffer.TryTake(out var content))
                if (Frames.ReadAnswer(content).Protocol is T message)
                    return message;
            Assert.True(Receive(), $"the server closed the connection before a {typeof(T).Name} came");
        }
    }

    /// <summary>
    /// Both an orderly end, a read of zero bytes, and a reset count as closed. On a connection that
    /// is still open the read times out with another error code, which gives false.
    /// </summary>
    public bool IsClosed()
    {
        try
        {
            while (socket.Receive(new byte[1 << 16]) > 0) { }
            return true;
        }
        catch (SocketException e)
        {
            return e.SocketErrorCode == SocketError.ConnectionReset;
        }
    }

    public void Dispose() => socket.Dispose();

    bool Receive()
    {
        var count = socket.Receive(buffer.WritableArraySegment);
        buffer.OnWrite(count);
        return count > 0;
    }
}
