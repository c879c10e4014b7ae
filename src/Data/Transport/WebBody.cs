using System.Buffers.Binary;

namespace Kestrin.Data;

/// <summary>Under which key a body travels.</summary>
public enum CipherMode : byte
{
    Plain,
    HandshakeKey,
    SessionKey,
}

/// <summary>The plain beginning of a request: who sends it, from which version of the game, and how the rest is enciphered.</summary>
public readonly record struct RequestHead(
    CipherMode Mode,
    long UserNo,
    short VersionMajor,
    short VersionBuild,
    short VersionPatch
);

/// <summary>The bodies of the game server's HTTP exchanges, for both sides.</summary>
public static class WebBody
{
    const int RequestHeadLength = 16;
    const int AnswerHeadLength = 2;

    /// <summary>Every request ends its head with this number.</summary>
    const byte HeadEnd = 4;
    const byte Compressed = 1;
    const int CompressFrom = 4096;

    /// <summary>What a server should accept at most. The largest requests carry teams and tactics texts.</summary>
    public const int LargestRequest = 1 << 20;

    /// <summary>What a client should accept at most. The largest answers carry a whole account.</summary>
    public const int LargestAnswer = 1 << 24;

    /// <param name="key">The key that the head's mode names; none when it is plain.</param>
    public static byte[] WriteRequest(RequestHead head, ProtocolReq request, XXTEA? key)
    {
        var envelope = Written(request);
        byte[] body = [.. new byte[RequestHeadLength], .. key is null ? envelope : key.Encrypt(envelope)];
        body[0] = (byte)head.Mode;
        BinaryPrimitives.WriteInt64LittleEndian(body.AsSpan(1), head.UserNo);
        BinaryPrimitives.WriteInt16LittleEndian(body.AsSpan(9), head.VersionMajor);
        BinaryPrimitives.WriteInt16LittleEndian(body.AsSpan(11), head.VersionBuild);
        BinaryPrimitives.WriteInt16LittleEndian(body.AsSpan(13), head.VersionPatch);
        body[15] = HeadEnd;
        return body;
    }

    /// <exception cref="InvalidDataException">The body is shorter than a head, or names an unknown mode.</exception>
    public static RequestHead ReadHead(ReadOnlySpan<byte> body)
    {
        if (body.Length < RequestHeadLength || body[0] > (byte)CipherMode.SessionKey)
            throw new InvalidDataException("a request without a head");
        return new RequestHead(
            (CipherMode)body[0],
            BinaryPrimitives.ReadInt64LittleEndian(body[1..]),
            BinaryPrimitives.ReadInt16LittleEndian(body[9..]),
            BinaryPrimitives.ReadInt16LittleEndian(body[11..]),
            BinaryPrimitives.ReadInt16LittleEndian(body[13..])
        );
    }

    /// <param name="key">The key that the head's mode names; none when it is plain.</param>
    /// <exception cref="InvalidDataException">The body is damaged or enciphered under another key.</exception>
    public static ProtocolReq ReadRequest(byte[] body, XXTEA? key)
    {
        ReadHead(body);
        return Protocol.Deserialize<ProtocolReq>(
            Wire.Reader(
                key is null ? new ArraySegment<byte>(body)[RequestHeadLength..] : key.Decrypt(body.AsSpan(RequestHeadLength))
            )
        );
    }

    /// <param name="key">The key that the mode names; none when it is plain.</param>
    public static byte[] WriteAnswer(ProtocolRes answer, CipherMode mode = CipherMode.Plain, XXTEA? key = null)
    {
        var payload = Written(answer);
        var isCompressed = payload.Length >= CompressFrom;
        if (isCompressed)
            payload = QuickLz.Compress(payload);
        if (key is not null)
            payload = key.Encrypt(payload);
        return [(byte)mode, isCompressed ? Compressed : (byte)0, .. payload];
    }

    /// <exception cref="InvalidDataException">The body is damaged or enciphered under another key.</exception>
    public static ProtocolRes ReadAnswer(byte[] body, XXTEA handshakeKey, XXTEA sessionKey)
    {
        if (body.Length < AnswerHeadLength)
            throw new InvalidDataException("an answer without a head");
        var payload = new ArraySegment<byte>(body)[AnswerHeadLength..];
        if (body[0] != (byte)CipherMode.Plain)
            payload = (body[0] == (byte)CipherMode.HandshakeKey ? handshakeKey : sessionKey).Decrypt(payload);
        if (body[1] == Compressed)
            payload = QuickLz.Decompress(payload);
        return ReadEnvelope(payload);
    }

    internal static ProtocolRes ReadEnvelope(ArraySegment<byte> envelope) =>
        Protocol.Deserialize<ProtocolRes>(Wire.Reader(envelope));

    static byte[] Written(Protocol envelope)
    {
        var wire = Wire.Writer();
        Protocol.Serialize(wire, envelope);
        return wire.Written.ToArray();
    }
}
