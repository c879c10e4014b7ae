using System.Security.Cryptography;
using System.Text;

namespace Kestrin.Data;

/// <summary>Key and vector of enciphered downloads, as 32 hexadecimal digits each; they are made from the settings' phrases.</summary>
public static class KestrinUtil
{
    static string CBundleKey => GameSettings.Current.bundleKeyPhrase;
    static string CBundleIV => GameSettings.Current.bundleVectorPhrase;

    /// <summary>Characters of the key's phrase, and what takes their places: the first becomes the third, the second the fourth.</summary>
    static string Decomp => GameSettings.Current.bundleKeyTable;

    public static string GetBundleIV() => MD5Hash(CBundleIV);

    public static string GetBundleKey() => MD5Hash(CBundleKey.Replace(Decomp[0], Decomp[2]).Replace(Decomp[1], Decomp[3]));

    public static string MD5Hash(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(text)));
}
