using System.Text;

namespace Kestrin.Engine;

/// <summary>
/// The bundles that belong together, in order, with their hashes and what each needs. It is the asset
/// "AssetBundleManifest" of a bundle of its own: a line each, name, hash and needed bundles with tabs between.
/// </summary>
public sealed class BundleManifest : EngineObject
{
    public const string AssetName = "AssetBundleManifest",
        Extension = ".manifest";

    sealed record Entry(Hash128 Hash, string[] Needs);

    readonly OrderedDictionary<string, Entry> entries = [];

    public string[] Names => [.. entries.Keys];

    /// <summary>All zero for an unknown bundle.</summary>
    public Hash128 HashOf(string bundle) => entries.TryGetValue(bundle, out var entry) ? entry.Hash : default;

    /// <summary>What a bundle needs directly.</summary>
    public string[] NeedsOf(string bundle) => entries.TryGetValue(bundle, out var entry) ? entry.Needs : [];

    public void Add(string bundle, Hash128 hash, params string[] needs) => entries[bundle] = new Entry(hash, needs);

    public static BundleManifest Read(string text)
    {
        var manifest = new BundleManifest();
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
            if (line.TrimEnd('\r').Split('\t') is [var name, var hash, .. var needs])
                manifest.Add(name, Hash128.Parse(hash), needs);
            else
                throw new FormatException($"'{line}' should be a name and a hash");
        return manifest;
    }

    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var (name, entry) in entries)
            text.AppendJoin('\t', [name, entry.Hash.ToString(), .. entry.Needs]).Append('\n');
        return text.ToString();
    }

    /// <summary>The bundle that holds this manifest.</summary>
    public byte[] ToBundle() => Bundle.Write([(AssetName + Extension, Encoding.UTF8.GetBytes(ToString()))]);
}
