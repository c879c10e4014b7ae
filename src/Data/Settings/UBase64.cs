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
        using var aes = With(key);
        var start = GetBytesFromHexString(vector);
        try
        {
            var cipher = Convert.FromBase64String(text);
            var plain = aes.DecryptCbc(cipher, start);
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
        return Convert.ToBase64String(aes.EncryptCbc(plain, GetBytesFromHexString(vector)));
    }

    /// <summary>Two digits for each byte, the higher one first.</summary>
    public static byte[] GetBytesFromHexString(string hex)
    {
        if (hex.Length % 2 != 0)
            throw new ArgumentException("The binary key cannot have an odd number of digits");
        return [.. hex.Chunk(2).Select(digits => (byte)(GetHexVal(digits[0]) << 4 | GetHexVal(digits[1])))];
    }

    public static int GetHexVal(char digit) =>
        digit
        - (
            digit < ':' ? '0'
            : digit < 'a' ? 'A' - 10
            : 'a' - 10
        );

    static Aes With(string key)
    {
        var aes = Aes.Create();
        aes.Key = GetBytesFromHexString(key);
        return aes;
    }
}
