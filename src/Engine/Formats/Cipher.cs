using System.Security.Cryptography;

namespace Kestrin.Engine;

/// <summary>AES with 128-bit keys (CBC, PKCS7).</summary>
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
}
