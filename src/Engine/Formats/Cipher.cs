using System.Security.Cryptography;
using System.Text;

namespace Kestrin.Engine;

/// <summary>AES with 128-bit keys (CBC, PKCS7), and digests as text.</summary>
public static class Cipher
{
    public static byte[] Encrypt(ReadOnlySpan<byte> plain, byte[] key, byte[] vector)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        return aes.EncryptCbc(plain, vector);
    }

    /// <summary>
    /// As long as the enciphered bytes: the plain ones, then zeros where the padding stood, as readers of bundles and of
    /// configuration files expect.
    /// </summary>
    /// <exception cref="CryptographicException">The bytes were not enciphered with this key, or are damaged.</exception>
    public static byte[] Decrypt(ReadOnlySpan<byte> enciphered, byte[] key, byte[] vector)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        var plain = new byte[enciphered.Length];
        plain.AsSpan(aes.DecryptCbc(enciphered, vector, plain)).Clear();
        return plain;
    }

    /// <summary>32 digits, small letters.</summary>
    public static string Md5(ReadOnlySpan<byte> bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    public static string Md5(string ascii) => Md5(Encoding.ASCII.GetBytes(ascii));
}
