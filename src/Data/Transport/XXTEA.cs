/*
 * Enciphers bytes as 32-bit words, each changed by its two neighbours and the key. Encrypt puts
 * the length in front and pads; Decrypt undoes the same cycles backwards and cuts by that length.
 * Both rely on Cycles and Mix, so they must change together.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Kestrin.Data;

/// <summary>The cipher of the message bodies. A block is the length of the plain bytes as a 32-bit word, then the bytes.</summary>
public sealed class XXTEA(uint key1, uint key2, uint key3, uint key4)
{
    const uint Delta = 0x9E3779B9;

    readonly uint[] key = [key1, key2, key3, key4];

    public static XXTEA Random()
    {
        var words = MemoryMarshal.Cast<byte, uint>(RandomNumberGenerator.GetBytes(16));
        return new XXTEA(words[0], words[1], words[2], words[3]);
    }

    /// <summary>The session's cipher: each word of this key XOR the hash of the login.</summary>
    public XXTEA With(uint hash) => new(key[0] ^ hash, key[1] ^ hash, key[2] ^ hash, key[3] ^ hash);

    public byte[] Encrypt(ReadOnlySpan<byte> plain)
    {
        // The length word plus the bytes, in whole words, at least two: 5 bytes give 12, none give
        // 8.
        var block = new byte[Math.Max(8, (plain.Length + 7) & ~3)];
        BinaryPrimitives.WriteInt32LittleEndian(block, plain.Length);
        plain.CopyTo(block.AsSpan(4));

        var words = MemoryMarshal.Cast<byte, uint>(block.AsSpan());
        var last = words[^1];
        var sum = 0u;
        for (var cycle = Cycles(words); cycle > 0; cycle--)
        {
            sum += Delta;
            for (var i = 0; i < words.Length; i++)
                last = words[i] += Mix(sum, words[i + 1 < words.Length ? i + 1 : 0], last, i);
        }
        return block;
    }

    /// <exception cref="InvalidDataException">The bytes are no block under this key.</exception>
    public byte[] Decrypt(ReadOnlySpan<byte> block)
    {
        if (block.Length < 8)
            throw new InvalidDataException("a cipher block of less than two words");
        var words = new uint[(block.Length + 3) / 4];
        block.CopyTo(MemoryMarshal.AsBytes(words.AsSpan()));

        var next = words[0];
        // Starts at the sum that Encrypt ended with, wrapped to 32 bits.
        for (var sum = (uint)Cycles(words) * Delta; sum != 0; sum -= Delta)
        {
            // Last word first, so each step finds both neighbours as Encrypt had them.
            for (var i = words.Length - 1; i >= 0; i--)
                next = words[i] -= Mix(sum, next, words[i > 0 ? i - 1 : words.Length - 1], i);
        }

        // Three words leave room for 0 to 8 bytes; a larger length would overrun the slice.
        if (words[0] > (words.Length - 1) * 4)
            throw new InvalidDataException("a cipher block for another key");
        return MemoryMarshal.AsBytes(words.AsSpan(1))[..(int)words[0]].ToArray();
    }

    /// <summary>
    /// 2 words take 32 cycles, 53 or more take 6.
    /// </summary>
    static int Cycles(ReadOnlySpan<uint> words) => 6 + 52 / words.Length;

    /// <summary>
    /// Place and cycle choose the key word: in the first cycle word 0 takes key[2], word 1 key[3].
    /// </summary>
    uint Mix(uint sum, uint next, uint last, int i) =>
        ((last >> 5 ^ next << 2) + (next >> 3 ^ last << 4)) ^ ((sum ^ next) + (key[(uint)i & 3 ^ sum >> 2 & 3] ^ last));
}
