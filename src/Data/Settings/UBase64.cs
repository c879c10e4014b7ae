using System.Security.Cryptography;

namespace Kestrin.Data;

/// <summary>Enciphered downloads: Base64 text of AES-128 in CBC mode. Keys and vectors are hexadecimal digits.</summary>
public static class UBase64
{
    /// <summary>
    /// Nothing for a text that is empty or damaged. The plain bytes are followed by zeros up to the cipher's length, which neither
    /// texts nor bundles mind.
    /// </summary>
    public static byte[]? DescryptBase64(string? text, string key, string vector)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            var cipher = Convert.FromBase64String(text);
            using var aes = With(key);
            var plain = aes.DecryptCbc(cipher, Convert.FromHexString(vector));
            Array.Resize(ref plain, cipher.Length);
            return plain;
        }
        catch (Exception e) when (e is CryptographicException or FormatException)
        {
            return null;
        }
    }

    public static string EncryptBase64(byte[] plain, string key, string vector)
    {
        using var aes = With(key);
        return Convert.ToBase64String(aes.EncryptCbc(plain, Convert.FromHexString(vector)));
    }

    static Aes With(string key)
    {
        var aes = Aes.Create();
        aes.Key = Convert.FromHexString(key);
        return aes;
    }
}
