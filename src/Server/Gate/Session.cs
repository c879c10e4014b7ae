using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text.Json.Serialization;
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>An account's running session. It is stored, so a client goes on when the server was started anew.</summary>
public sealed class Session
{
    public uint[] Key { get; set; } = [];

    /// <summary>When the player logged in.</summary>
    public DateTime Since { get; set; }

    /// <summary>Opens the chat.</summary>
    public uint ChannelKey { get; set; }

    /// <summary>The address under which this player reached the server.</summary>
    public string Host { get; set; } = "";

    /// <summary>The last request that changed something, by its number and its digest, and the body that answered it.</summary>
    public uint PacketNo { get; set; }
    public byte[] Request { get; set; } = [];
    public byte[] Answer { get; set; } = [];

    [JsonIgnore]
    public XXTEA? Cipher => Key is [var a, var b, var c, var d] ? new XXTEA(a, b, c, d) : null;

    /// <summary>Words that are never 0, as the client expects of a key.</summary>
    public static uint[] NewKey()
    {
        var words = MemoryMarshal.Cast<byte, uint>(RandomNumberGenerator.GetBytes(16));
        return [words[0] | 1, words[1] | 1, words[2] | 1, words[3] | 1];
    }

    /// <summary>
    /// A client that got no answer sends the same request again under the same number. True when that was answered already.
    /// </summary>
    public bool Repeats(uint packetNo, byte[] request) => packetNo == PacketNo && request.AsSpan().SequenceEqual(Request);

    public void Remember(uint packetNo, byte[] request, byte[] answer) =>
        (PacketNo, Request, Answer) = (packetNo, request, answer);

    /// <summary>The client's numbers start again: what was answered before can't be asked again.</summary>
    public void Forget() => Remember(0, [], []);
}
