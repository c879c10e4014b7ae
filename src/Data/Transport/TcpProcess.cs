using Kestrin.Engine;

namespace Kestrin.Data;

/// <summary>A connection that sends requests and hands each message to the receiver of its id.</summary>
public class TcpProcess : TcpClient
{
    /// <summary>One table for all connections: it doesn't matter which of them brings a message.</summary>
    static readonly Dictionary<Packet, Action<Protocol, ResultCode>> receivers = [];

    /// <summary>Registers the receiver for the messages of one class; others are passed over.</summary>
    public static void Receive<T>(Action<T, ResultCode> receiver)
        where T : Protocol, new() => receivers[new T().Packet] = (message, result) => receiver((T)message, result);

    /// <summary>Sends a request; one that is too large for a frame ends the connection.</summary>
    public void SendRequest(Protocol message, long userNo)
    {
        try
        {
            SendData(new DataWriter(message, userNo));
        }
        catch (InvalidOperationException e)
        {
            Log.Error($"{message.Packet} to {Host}:{Port}", e);
            Disconnect();
        }
    }

    protected override void OnProcess(ResultCode result, ProtocolRes answer)
    {
        if (answer.Protocol is null)
            throw new InvalidDataException("an unknown message");
        if (receivers.TryGetValue(answer.Protocol.Packet, out var receiver))
            receiver(answer.Protocol, result);
    }
}
