using System.Diagnostics;
using System.Net.Sockets;
using System.Threading.Channels;

namespace Kestrin.Server;

/// <summary>One player's connection to a chat or territory war server.</summary>
public sealed class Link(Socket socket)
{
    /// <summary>Frames that may wait to be sent. A client that reads more slowly is disconnected.</summary>
    const int LargestBacklog = 1024;

    // Whoever sends more than this is read slowly, so that a flood fills nobody else's backlog.
    const double MessagesASecond = 10;
    const double MessagesAtOnce = 50;

    readonly Channel<byte[]> outgoing = System.Threading.Channels.Channel.CreateBounded<byte[]>(LargestBacklog);

    /// <summary>Seconds after the opening up to which the messages so far have used the allowance.</summary>
    double usedUntil;

    /// <summary>A time stamp of the <see cref="Stopwatch"/>.</summary>
    public long Opened { get; } = Stopwatch.GetTimestamp();

    /// <summary>It was asked whether it is still there, and nothing has come since.</summary>
    public volatile bool IsSilent;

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

    /// <summary>Counts a received message, and says how long it has to wait.</summary>
    internal TimeSpan WaitBeforeNextMessage()
    {
        IsSilent = false;
        var now = Stopwatch.GetElapsedTime(Opened).TotalSeconds;
        usedUntil = Math.Max(usedUntil, now) + 1 / MessagesASecond;
        return TimeSpan.FromSeconds(Math.Max(0, usedUntil - now - MessagesAtOnce / MessagesASecond));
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
