using System.Buffers.Binary;

namespace Kestrin.Data;

/// <summary>
/// The compression of large answers. Behind a head with both sizes, a 32-bit control word says for each of the next 31
/// items whether it is a plain byte (0) or a match with earlier bytes (1); its top bit marks its end. Level 1 names a match
/// by a hash of its first three bytes, level 3 by its distance.
/// </summary>
public static class QuickLz
{
    const int LongHead = 9;

    /// <summary>The last bytes are always plain, so that a match can be read as a whole word.</summary>
    const int PlainEnd = 11;

    /// <summary>No match gives more than this for one byte of input.</summary>
    const int BestRatio = 90;
    const int Hashes = 4096;

    /// <exception cref="InvalidDataException">The bytes are damaged.</exception>
    public static byte[] Decompress(ReadOnlySpan<byte> packed)
    {
        if (packed.Length < 3)
            throw Damaged();
        var flags = packed[0];
        var isLong = (flags & 2) != 0;
        if (isLong && packed.Length < LongHead)
            throw Damaged();
        var packedSize = isLong ? BinaryPrimitives.ReadUInt32LittleEndian(packed[1..]) : packed[1];
        var size = isLong ? BinaryPrimitives.ReadUInt32LittleEndian(packed[5..]) : packed[2];
        var head = isLong ? LongHead : 3;
        if (packedSize < head || packedSize > packed.Length || size > (long)packed.Length * BestRatio)
            throw Damaged();

        var body = packed[head..(int)packedSize];
        if ((flags & 1) == 0)
            return size <= body.Length ? body[..(int)size].ToArray() : throw Damaged();
        return (flags >> 2 & 3) switch
        {
            1 => Unpack(body, new byte[size], new int[Hashes]),
            3 => Unpack(body, new byte[size], null),
            _ => throw Damaged(),
        };
    }

    /// <param name="places">Level 1: where the bytes of each hash were last seen.</param>
    static byte[] Unpack(ReadOnlySpan<byte> body, byte[] plain, int[]? places)
    {
        int from = 0,
            to = 0,
            hashed = 0;
        var control = 1u;
        while (to < plain.Length)
        {
            if (control == 1)
            {
                if (body.Length - from < 4)
                    throw Damaged();
                control = BinaryPrimitives.ReadUInt32LittleEndian(body[from..]);
                from += 4;
                if (control == 0)
                    throw Damaged();
            }
            var isMatch = (control & 1) != 0;
            control >>= 1;
            if (!isMatch)
            {
                if (from >= body.Length)
                    throw Damaged();
                plain[to++] = body[from++];
                continue;
            }

            if (body.Length - from < 4)
                throw Damaged();
            var token = BinaryPrimitives.ReadUInt32LittleEndian(body[from..]);
            int start,
                length;
            if (places is null)
            {
                var (distance, matched, used) = Match(token);
                start = to - distance;
                length = matched;
                from += used;
            }
            else
            {
                // All places that the packer had seen with all their three bytes.
                for (; hashed < to - 2; hashed++)
                    places[Hash(plain, hashed)] = hashed;
                start = places[token >> 4 & 0xFFF];
                var isShort = (token & 0xF) != 0;
                length = (int)(isShort ? (token & 0xF) + 2 : token >> 16 & 0xFF);
                from += isShort ? 2 : 3;
            }
            if (start < 0 || start >= to || length < 3 || length > plain.Length - to)
                throw Damaged();
            for (var i = 0; i < length; i++)
                plain[to + i] = plain[start + i];
            if (places is not null)
            {
                // Of a match only the first place counts.
                for (; hashed <= to; hashed++)
                    places[Hash(plain, hashed)] = hashed;
                hashed = to + length;
            }
            to += length;
        }
        return plain;
    }

    /// <summary>Level 3: five forms of a match, for short distances and lengths in fewer bytes.</summary>
    static (int Distance, int Length, int Bytes) Match(uint token) =>
        token switch
        {
            _ when (token & 3) == 0 => ((int)(token >> 2 & 0x3F), 3, 1),
            _ when (token & 2) == 0 => ((int)(token >> 2 & 0x3FFF), 3, 2),
            _ when (token & 1) == 0 => ((int)(token >> 6 & 0x3FF), (int)(token >> 2 & 0xF) + 3, 2),
            _ when (token & 0x7F) != 3 => ((int)(token >> 7 & 0x1FFFF), (int)(token >> 2 & 0x1F) + 2, 3),
            _ => ((int)(token >> 15), (int)(token >> 7 & 0xFF) + 3, 4),
        };

    static int Hash(ReadOnlySpan<byte> plain, int at)
    {
        var three = plain[at] | plain[at + 1] << 8 | plain[at + 2] << 16;
        return (three >> 12 ^ three) & (Hashes - 1);
    }

    /// <summary>Packs at level 3, with the two longest forms of a match.</summary>
    public static byte[] Compress(ReadOnlySpan<byte> plain)
    {
        var packed = new byte[LongHead + 8 + plain.Length + plain.Length / 31 * 4];
        var places = new int[Hashes]; // plus one; 0 is none
        int from = 0,
            to = LongHead,
            controlAt = 0,
            items = 31;
        var control = 0u;
        while (from < plain.Length)
        {
            if (items == 31)
            {
                if (controlAt != 0)
                    BinaryPrimitives.WriteUInt32LittleEndian(packed.AsSpan(controlAt), control | 1u << 31);
                controlAt = to;
                control = 0;
                items = 0;
                to += 4;
            }
            var length = 0;
            var start = 0;
            if (from < plain.Length - PlainEnd)
            {
                ref var place = ref places[Hash(plain, from)];
                start = place - 1;
                // A match reaches back at least three bytes; within a run of one byte the older place is kept for it.
                if (start < 0 || from - start > 2)
                    place = from + 1;
                if (start >= 0 && from - start is > 2 and < 1 << 17)
                    length = plain[start..].CommonPrefixLength(plain[from..Math.Min(plain.Length - 4, from + 258)]);
            }
            if (length < 4)
            {
                packed[to++] = plain[from++];
            }
            else
            {
                var distance = (uint)(from - start);
                var isShort = length <= 33;
                var token = isShort ? distance << 7 | (uint)(length - 2) << 2 | 3 : distance << 15 | (uint)(length - 3) << 7 | 3;
                BinaryPrimitives.WriteUInt32LittleEndian(packed.AsSpan(to), token);
                to += isShort ? 3 : 4;
                from += length;
                control |= 1u << items;
            }
            items++;
        }
        if (controlAt != 0)
            BinaryPrimitives.WriteUInt32LittleEndian(packed.AsSpan(controlAt), control | 1u << 31);
        packed[0] = 0b1001111; // format bit, level 3, long head, packed
        BinaryPrimitives.WriteInt32LittleEndian(packed.AsSpan(1), to);
        BinaryPrimitives.WriteInt32LittleEndian(packed.AsSpan(5), plain.Length);
        return packed[..to];
    }

    static InvalidDataException Damaged() => new("damaged compressed bytes");
}
