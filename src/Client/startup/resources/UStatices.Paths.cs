namespace Kestrin.Client;

/// <summary>The pieces of an asset's path.</summary>
public static partial class UStatices
{
    const string MetaEnding = "meta";

    /// <summary>Endings of files that lie among the assets without being any.</summary>
    static readonly string[] foreignEndings = ["cs", "exr", "asset", "scene"];

    /// <summary>The ending in lower case, without its dot; the whole path when it has none.</summary>
    public static void GetFullPathToExc(string path, out string ending) =>
        ending = path.LastIndexOf('.') is >= 0 and var dot ? path[(dot + 1)..].ToLowerInvariant() : path;

    /// <summary>Without folders and ending.</summary>
    public static void GetFullPathToFileName(string path, out string name) => name = Path.GetFileNameWithoutExtension(path);

    public static bool IsOnlyGameAssetsFile(string? path) => IsGameAssetOrMetaFile(path) && EndingOf(path!) != MetaEnding;

    public static bool IsGameAssetOrMetaFile(string? path) =>
        !UGameStatices.IsNullString(path) && !foreignEndings.Contains(EndingOf(path!));

    static string EndingOf(string path)
    {
        GetFullPathToExc(path, out var ending);
        return ending;
    }
}
