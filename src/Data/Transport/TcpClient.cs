using System.Collections.Concurrent;
using System.Net.Sockets;
using System.Threading.Channels;
using Kestrin.Engine;

namespace Kestrin.Data;

public enum TcpState
{
    Connecting,
    Connected,
    Disconnected,
}

/// <summary>
/// A lasting connection to a chat or territory war server. The network works in the background; received messages wait
/// until <see cref="Update"/> hands them over on the main thread.
/// </summary>
public class TcpClient
{
    /// <summary>Frames that may wait to be sent. A server that reads so much slower is as good as gone.</summary>
    const int LargestBacklog = 1024;
    const int KeepAliveIdleSeconds = 3;
    const int KeepAliveProbeSeconds = 1;

    /// <summary>One attempt to connect and all that follows, so that a late event of an old one cannot touch the next.</summary>
    sealed class Connection
    {
        public readonly Socket Socket = new(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        public readonly Channel<byte[]> Outgoing = Channel.CreateBounded<byte[]>(LargestBacklog);
    }

    readonly Lock gate = new();
    readonly ConcurrentQueue<ProtocolRes> received = [];
    volatile Connection? connection;
    volatile TcpState state = TcpState.Disconnected;

    /// <summary>Why the last attempt failed. The log tells it once, since a lost line is tried again every few seconds.</summary>
    string failure = "";

    public string Host { get; private set; } = "";

    public int Port { get; private set; }

    public TcpState State => state;

    public bool IsConnected() => state == TcpState.Connected;

    public bool IsDisconnected() => state == TcpState.Disconnected;

    /// <summary>Starts to connect; <see cref="OnConnect"/> tells the outcome. False when this client is not disconnected.</summary>
    /// <param name="port">Server lists carry it as a signed 16-bit number.</param>
    public bool Connect(string host, int port)
    {
        lock (gate)
        {
            if (state != TcpState.Disconnected)
                return false;
            Host = host;
            Port = (ushort)port;
            received.Clear();
            state = TcpState.Connecting;
            var started = connection = new Connection();
            Task.Run(() => Run(started, Host, Port));
            return true;
        }
    }

    public void Disconnect()
    {
        if (connection is { } current)
            Close(current);
    }

    /// <summary>Sends a frame behind those that still wait. Without a connection nothing happens.</summary>
    public void SendData(DataWriter dataWriter)
    {
        if (connection is { } current && !current.Outgoing.Writer.TryWrite(dataWriter.GetStream()))
            Close(current);
    }

    /// <summary>Once a frame: hands over what was received. A handler may send, connect and disconnect.</summary>
    public void Update()
    {
        while (received.TryDequeue(out var answer))
        {
            try
            {
                OnProcess(answer.Result, answer);
            }
            catch (Exception e)
            {
                Log.Error($"{answer.Protocol?.Packet} from {Host}:{Port}", e);
            }
        }
    }

    /// <summary>In the background. 0: connected; -1: no such server; -2: it did not answer.</summary>
    protected virtual void OnConnect(int error) { }

    /// <summary>After either side has ended the connection, on whichever thread noticed.</summary>
    protected virtual void OnDisconnect() { }

    protected virtual void OnProcess(ResultCode result, ProtocolRes answer) { }

    async Task Run(Connection current, string host, int port)
    {
        try
        {
            await current.Socket.ConnectAsync(host, port);
            current.Socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
            current.Socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, KeepAliveIdleSeconds);
            current.Socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, KeepAliveProbeSeconds);
            lock (gate)
            {
                if (connection != current)
                    return;
                state = TcpState.Connected;
                failure = "";
            }
        }
        catch (Exception e)
        {
            if (!Close(current))
                return;
            if (failure != e.Message)
                Log.Warn($"no connection to {host}:{port}: {failure = e.Message}");
            OnConnect(e is SocketException { SocketErrorCode: SocketError.HostNotFound or SocketError.NoData } ? -1 : -2);
            return;
        }
        OnConnect(0);
        _ = Send(current);
        await Receive(current);
    }

    async Task Receive(Connection current)
    {
        var buffer = new BufferStream();
        try
        {
            while (await current.Socket.ReceiveAsync(buffer.WritableArraySegment) is > 0 and var count)
            {
                buffer.OnWrite(count);
                while (buffer.TryTake(out var frame))
                    Keep(current, Frames.ReadAnswer(frame));
            }
        }
        catch (Exception e)
        {
            Log.Info($"{Host}:{Port}: {e.Message}");
        }
        Close(current);
    }

    void Keep(Connection current, ProtocolRes answer)
    {
        lock (gate)
        {
            if (connection == current)
                received.Enqueue(answer);
        }
    }

    async Task Send(Connection current)
    {
        try
        {
            await foreach (var frame in current.Outgoing.Reader.ReadAllAsync())
            {
                for (var rest = frame.AsMemory(); rest.Length > 0; )
                    rest = rest[await current.Socket.SendAsync(rest)..];
            }
        }
        catch (Exception e)
        {
            Log.Info($"{Host}:{Port}: {e.Message}");
            Close(current);
        }
    }

    /// <summary>Ends a connection once, whoever asks first. False when it was ended before.</summary>
    bool Close(Connection current)
    {
        bool wasConnected;
        lock (gate)
        {
            if (connection != current)
                return false;
            wasConnected = state == TcpState.Connected;
            connection = null;
            state = TcpState.Disconnected;
        }
        current.Outgoing.Writer.TryComplete();
        current.Socket.Dispose();
        if (wasConnected)
            OnDisconnect();
        return true;
    }
}
