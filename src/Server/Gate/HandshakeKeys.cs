using System.Net;
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// The keys of clients that are about to log in. Their requests don't say who sends them yet, so each key that was given to an
/// address lately is tried.
/// </summary>
sealed class HandshakeKeys
{
    const int Kept = 1000;

    /// <summary>Bytes. Each key costs one deciphering, so the body must be as small as real logins are.</summary>
    const int LargestLogin = 8 << 10;

    readonly LinkedList<(IPAddress Address, uint[] Key)> newest = [];

    public void Add(IPAddress address, uint[] key)
    {
        newest.AddFirst((address, key));
        if (newest.Count > Kept)
            newest.RemoveLast();
    }

    public bool Knows(IPAddress address) => newest.Any(known => known.Address.Equals(address));

    /// <exception cref="InvalidDataException">No key fits.</exception>
    public (ProtocolReq Request, uint[] Key) Read(byte[] body, IPAddress address)
    {
        if (body.Length > LargestLogin)
            throw new InvalidDataException($"a login of {body.Length} bytes");
        foreach (var (_, key) in newest.Where(known => known.Address.Equals(address)))
        {
            try
            {
                var request = WebBody.ReadRequest(body, new XXTEA(key[0], key[1], key[2], key[3]));
                // Under a wrong key the bytes may still look like a message now and then, but not like one that fits here.
                if (request.Protocol is { } message && RequestKind.Of(message.Packet).Cipher == CipherMode.HandshakeKey)
                    return (request, key);
            }
            catch (InvalidDataException)
            {
                // The key of another client on the same machine.
            }
        }
        throw new InvalidDataException("enciphered under a key that was never given");
    }
}
