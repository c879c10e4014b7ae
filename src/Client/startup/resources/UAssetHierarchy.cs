using System.Collections;
using System.Globalization;
using System.Text;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Which assets lie in which bundle, and how large the bundles are: a packed list that comes with every patch.</summary>
public sealed class UAssetHierarchy
{
    public const string AssetHierarchyFileName = "assethierarchy";

    public readonly Dictionary<string, string[]> dicAssetHierarchy = [];
    public readonly Dictionary<string, long> dicFileKByte = [];

    /// <summary>Nothing when the file is missing or damaged.</summary>
    public static UAssetHierarchy? LoadAssetHierarchy()
    {
        if (Storage.Data.Read(AssetHierarchyFileName) is not { } file)
            return null;
        try
        {
            var hierarchy = new UAssetHierarchy();
            foreach (
                var (key, assets) in Json.ReadMap(Encoding.UTF8.GetString(QuickLz.Decompress(file)))
                    ?? throw new FormatException("it is no list")
            )
            {
                var (name, size) = key.Split(';') is [var first, var second]
                    ? (first, second)
                    : throw new FormatException($"'{key}' has no size");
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

    public float GetTotalMByte(IEnumerable<FDownloadInfoExt> bundles) =>
        bundles.Sum(bundle => dicFileKByte.GetValueOrDefault(bundle.assetBundleName) / 1024f);
}
