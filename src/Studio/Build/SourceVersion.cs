using System.Reflection.Metadata;
using System.Security.Cryptography;

namespace Kestrin.Studio;

/// <summary>
/// The version of the code in a folder of this project, taken from the source checksums that the compiler leaves in the
/// symbol file. So nobody has to remember to raise a number, and a change to the icons' code leaves the figures alone.
/// </summary>
static class SourceVersion
{
    static readonly Lazy<(string Path, byte[] Hash)[]> sources = new(Read);

    public static string Of(IReadOnlyList<string> folders)
    {
        if (sources.Value.Length == 0)
            return typeof(SourceVersion).Module.ModuleVersionId.ToString();
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var (path, checksum) in sources.Value)
            if (folders.Any(f => path.Contains($"/Studio/{f}/", StringComparison.Ordinal)))
                hash.AppendData(checksum);
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    static (string, byte[])[] Read()
    {
        var symbols = Path.ChangeExtension(typeof(SourceVersion).Assembly.Location, ".pdb");
        if (!File.Exists(symbols))
            return [];
        using var provider = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(symbols));
        var reader = provider.GetMetadataReader();
        return
        [
            .. reader
                .Documents.Select(reader.GetDocument)
                .Select(d => (Path: reader.GetString(d.Name).Replace('\\', '/'), Hash: reader.GetBlobBytes(d.Hash)))
                .OrderBy(d => d.Path, StringComparer.Ordinal),
        ];
    }
}
