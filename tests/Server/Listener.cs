using System.Net.Sockets;
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>A player's end of a chat or territory war connection.</summary>
sealed class Listener : IDisposable
{
    readonly Player player;
    readonly Socket socket = new(SocketType.Stream, ProtocolType.Tcp) { ReceiveTimeout = 5000 };
    readonly FrameBuffer buffer = new();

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

    public void Send(Protocol message) => socket.Send(Frames.Request(message, player.UserNo, 0));

    /// <summary>The next message of a kind; others that come before it are passed over.</summary>
    public T Hear<T>()
        where T : Protocol
    {
        while (true)
        {
            while (buffer.TryTake(out var content))
                if (Frames.ReadAnswer(content).Protocol is T message)
                    return message;
            Assert.True(Receive(), $"the server closed the connection before a {typeof(T).Name} came");
        }
    }

    public bool IsClosed()
    {
        while (Receive()) { }
        return true;
    }

    public void Dispose() => socket.Dispose();

    bool Receive()
    {
        var count = socket.Receive(buffer.Free().Span);
        buffer.Received(count);
        return count > 0;
    }
}
