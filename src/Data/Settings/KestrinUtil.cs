using System.Security.Cryptography;
using System.Text;

namespace Kestrin.Data;

/// <summary>Key and vector of enciphered downloads, as 32 hexadecimal digits each; they are made from the settings' phrases.</summary>
public static class KestrinUtil
{
    public static string GetBundleIV() => MD5Hash(GameSettings.Current.bundleVectorPhrase);

    public static string GetBundleKey()
    {
        var table = GameSettings.Current.bundleKeyTable;
        return MD5Hash(GameSettings.Current.bundleKeyPhrase.Replace(table[0], table[2]).Replace(table[1], table[3]));
    }

    public static string MD5Hash(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(text)));
}
