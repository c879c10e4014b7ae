using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>An account's running session. It is stored, so a client goes on when the server was started anew.</summary>
[Stored("Session")]
public sealed class Session
{
    const int KeptKeys = 8;
    const int KeptRequests = 16;

    public uint[] Key { get; set; } = [];

    /// <summary>Keys of the logins that this one has replaced, the newest first.</summary>
    public List<uint[]> EarlierKeys { get; set; } = [];

    /// <summary>When the player was last heard of.</summary>
    public DateTime Since { get; set; }

    /// <summary>Opens the chat.</summary>
    public uint ChannelKey { get; set; }

    /// <summary>The name or address under which this player reached the server: the channels are there, too.</summary>
    public string Host { get; set; } = "";

    /// <summary>The last request that changed something, by its number and its digest, and the body that answered it.</summary>
    public uint PacketNo { get; set; }
    public byte[] Request { get; set; } = [];
    public byte[] Answer { get; set; } = [];

    /// <summary>Digests of the requests that changed something before the last one, the newest first.</summary>
    public List<byte[]> EarlierRequests { get; set; } = [];

    public XXTEA? Cipher => CipherOf(Key);

    /// <summary>Words that are never 0, as the client expects of a key.</summary>
    public static uint[] NewKey()
    {
        var words = MemoryMarshal.Cast<byte, uint>(RandomNumberGenerator.GetBytes(16));
        return [words[0] | 1, words[1] | 1, words[2] | 1, words[3] | 1];
    }

    /// <summary>The player has done or said something. What was noted under a clock that has been set back since doesn't count.</summary>
    public void Hear(DateTime time, DateTime now)
    {
        if (time > Since || Since > now)
            Since = time;
    }

    /// <summary>
    /// A client that got no answer sends the same request again under the same number. True when that was answered already.
    /// </summary>
    public bool Repeats(uint packetNo, byte[] request) => packetNo == PacketNo && request.AsSpan().SequenceEqual(Request);

    /// <summary>True for a copy of a request that the network has held up until later ones were carried out.</summary>
    public bool WasOvertaken(uint packetNo, byte[] request) =>
        packetNo < PacketNo && EarlierRequests.Exists(earlier => earlier.AsSpan().SequenceEqual(request));

    public void Remember(uint packetNo, byte[] request, byte[] answer)
    {
        EarlierRequests = [Request, .. EarlierRequests.Take(KeptRequests - 1)];
        PacketNo = packetNo;
        Request = request;
        Answer = answer;
    }

    /// <summary>The client's numbers start again with each load of the account: what was answered before can't be asked again.</summary>
    public void Forget()
    {
        Remember(0, [], []);
        EarlierRequests = [];
    }

    /// <summary>A new login takes the account over.</summary>
    public void Begin(uint[] key)
    {
        Forget();
        if (Key.Length > 0)
            EarlierKeys = [Key, .. EarlierKeys.Take(KeptKeys - 1)];
        Key = key;
    }

    /// <summary>Whether a body comes from a client whose login has been replaced.</summary>
    public bool IsFromEarlierLogin(byte[] body) => EarlierKeys.Exists(key => CanRead(body, key));

    static bool CanRead(byte[] body, uint[] key)
    {
        try
        {
            return WebBody.ReadRequest(body, CipherOf(key)).Protocol is not null;
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    static XXTEA? CipherOf(uint[] key) => key is [var a, var b, var c, var d] ? new XXTEA(a, b, c, d) : null;
}
