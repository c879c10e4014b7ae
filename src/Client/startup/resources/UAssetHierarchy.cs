/*
 * Reads the local asset hierarchy file, QuickLz-compressed UTF-8 JSON, into two dictionaries that
 * are filled together from each entry. An entry's key joins a bundle's name and its size with a
 * semicolon, and its value lists the assets. GetTotalMByte then adds up the sizes of a set of
 * bundles by looking up their names.
 */
using System.Collections;
using System.Globalization;
using System.Text;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Which assets lie in which bundle, and how large the bundles are: a packed list that comes with every patch.</summary>
public static class UAssetHierarchy
{
    public const string AssetHierarchyFileName = "assethierarchy";

    /// <summary>By the bundles' names.</summary>
    public sealed class FAssetHierarchyInfo
    {
        public readonly Dictionary<string, string[]> dicAssetHierarchy = [];
        public readonly Dictionary<string, long> dicFileKByte = [];

        /// <summary>
        /// A bundle that is not listed counts as 0. Sizes of 1536 and 512 give 1.5 + 0.5 = 2.
        /// </summary>
        public float GetTotalMByte(IEnumerable<FDownloadInfoExt> bundles) =>
            bundles.Sum(bundle => dicFileKByte.GetValueOrDefault(bundle.assetBundleName) / 1024f);
    }

    /// <summary>Nothing when the file is missing or damaged.</summary>
    public static FAssetHierarchyInfo? LoadAssetHierarchy()
    {
        if (UStatices.ReadLocalFile(AssetHierarchyFileName) is not { } file)
            return null;
        try
        {
            var hierarchy = new FAssetHierarchyInfo();
            foreach (
                var (key, assets) in Json.ReadMap(Encoding.UTF8.GetString(QuickLz.Decompress(file)))
                    ?? throw new FormatException("it is no list")
            )
            {
                // "a.bundle;2048" gives "a.bundle" and "2048"; a key with no semicolon, or with
                // two, rejects the whole file.
                var (name, size) = key.Split(';') is [var first, var second]
                    ? (first, second)
                    : throw new FormatException($"'{key}' has no size");
                // A name that occurs again replaces the earlier entry in both dictionaries.
                hierarchy.dicAssetHierarchy[name] = [.. ((IList)assets!).Cast<string>()];
                hierarchy.dicFileKByte[name] = long.Parse(size, CultureInfo.InvariantCulture);
            }
            return hierarchy;
        }
        catch (Exception e) when (e is FormatException or InvalidDataException or InvalidCastException)
        {
            Log.Warn($"{AssetHierarchyFileName} is damaged: {e.Message}");
            return null;
        }
    }
}
