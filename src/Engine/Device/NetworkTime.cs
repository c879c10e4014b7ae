using System.Buffers.Binary;
using System.Net.Sockets;

namespace Kestrin.Engine;

/// <summary>
/// The time as a time server tells it. It is asked in the background; until it has answered, and when no host is set, the
/// device's clock counts.
/// </summary>
public static class NetworkTime
{
    const int Port = 123,
        TimeOut = 3000;
    static readonly TimeSpan asksAgainAfter = TimeSpan.FromMinutes(1);
    static readonly DateTime Epoch = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    static Task<TimeSpan>? asking;
    static TimeSpan offset;
    static DateTime? asked;

    /// <summary>Name or address of the server; empty for none.</summary>
    public static string Host { get; set; } = "";

    public static DateTime UtcNow
    {
        get
        {
            if (asking is { IsCompleted: true })
            {
                if (asking.IsCompletedSuccessfully)
                    offset = asking.Result;
                asking = null;
            }
            if (Host != "" && asking == null && (asked == null || Clock.UtcNow - asked > asksAgainAfter))
            {
                asked = Clock.UtcNow;
                asking = Task.Run(() => Ask(Host));
            }
            return Clock.UtcNow + offset;
        }
    }

    /// <summary>Asks the server now, so that its answer is there when somebody wants the time.</summary>
    internal static void Start() => _ = UtcNow;

    internal static void Reset()
    {
        asking = null;
        offset = default;
        asked = null;
    }

    static TimeSpan Ask(string host)
    {
        var message = new byte[48];
        // No leap second, version 3, a client's question.
        message[0] = 0x1B;
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp)
        {
            SendTimeout = TimeOut,
            ReceiveTimeout = TimeOut,
        };
        socket.Connect(host, Port);
        socket.Send(message);
        if (socket.Receive(message) < message.Length)
            throw new InvalidDataException("The time server's answer is too short.");
        return Read(message) - DateTime.UtcNow;
    }

    /// <summary>The moment at which the server sent its answer, in whole milliseconds.</summary>
    /// <exception cref="InvalidDataException">The server doesn't know the time itself.</exception>
    public static DateTime Read(ReadOnlySpan<byte> answer)
    {
        ulong seconds = BinaryPrimitives.ReadUInt32BigEndian(answer[40..]),
            fraction = BinaryPrimitives.ReadUInt32BigEndian(answer[44..]);
        if (seconds == 0)
            throw new InvalidDataException("The time server has no time.");
        // The count began in 1900 and begins anew in 2036.
        if (seconds < 1UL << 31)
            seconds += 1UL << 32;
        return Epoch.AddMilliseconds(seconds * 1000 + (fraction * 1000 >> 32));
    }
}
