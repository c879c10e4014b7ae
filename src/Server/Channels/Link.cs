using System.Net.Sockets;
using System.Threading.Channels;

namespace Kestrin.Server;

/// <summary>One player's connection to a chat or territory war server.</summary>
public sealed class Link(Socket socket)
{
    /// <summary>Frames that may wait. Who reads so much slower is as good as gone.</summary>
    const int LargestBacklog = 1024;

    readonly Channel<byte[]> outgoing = System.Threading.Channels.Channel.CreateBounded<byte[]>(LargestBacklog);

    /// <summary>0 until the login.</summary>
    public long UserNo { get; set; }

    /// <summary>Guild whose chat or war this player follows; 0 for none.</summary>
    public long GuildNo { get; set; }

    /// <summary>Territory war that this player is in; 0 for none.</summary>
    public long WarNo { get; set; }

    /// <summary>Channel of the public chat; 0 for none.</summary>
    public int Channel { get; set; }

    public void Send(byte[] frame)
    {
        if (!outgoing.Writer.TryWrite(frame))
            Close();
    }

    public void Close()
    {
        outgoing.Writer.TryComplete();
        socket.Dispose();
    }

    internal async Task SendAll()
    {
        try
        {
            await foreach (var frame in outgoing.Reader.ReadAllAsync())
                for (var sent = 0; sent < frame.Length; )
                    sent += await socket.SendAsync(frame.AsMemory(sent));
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // The receiving side notices it, too, and tidies up.
        }
    }
}
