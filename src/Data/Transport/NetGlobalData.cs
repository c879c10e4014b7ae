namespace Kestrin.Data;

/// <summary>What the client's connections know of the session. The keys are replaced as a whole, so any thread may read them.</summary>
public static class NetGlobalData
{
    /// <summary>The handshake's cipher.</summary>
    public static XXTEA xxtea1 { get; private set; } = XXTEA.Random();

    /// <summary>The session's cipher, from the login on.</summary>
    public static XXTEA xxtea2 { get; private set; } = XXTEA.Random();

    /// <summary>The account's number, 0 before the login.</summary>
    public static long Suid;

    /// <summary>The number that the next request carries.</summary>
    public static int PacketNo;

    public static uint Hash { get; private set; }

    public static void SetHandshakeKey(XXTEA key) => xxtea1 = key;

    /// <summary>Starts a session: its key comes from the handshake's key and this hash.</summary>
    public static void SetHash(uint hash)
    {
        Hash = hash;
        xxtea2 = xxtea1.With(hash);
    }
}
