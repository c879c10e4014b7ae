namespace Kestrin.Studio.Bundles;

/// <summary>
/// Which built file reaches the players in which bundle. The names say how the game treats them: "encrypt/" are enciphered,
/// "language-" and "voiceloc-" come in the chosen language only, "streaming-" are loaded when they are needed and all others at the start.
/// </summary>
static class BundlePlan
{
    /// <summary>Lies beside the program: it is needed before anything has been downloaded.</summary>
    static readonly string[] installed = ["Table/", "ConfigAsset/"];

    /// <summary>Served as they are, and only on request.</summary>
    static readonly string[] loose = ["streaming_movie/", "gallery/", "events/"];

    /// <summary>By the beginning of the path, first match. {0} is the next name in the path, up to a hyphen or its ending.</summary>
    static readonly (string Path, string Bundle)[] rules =
    [
        ("CSVTable_Localize/", "encrypt/language-{0}.bundle"),
        ("CSVTable/", "encrypt/tables.bundle"),
        ("monsterai/", "encrypt/tables.bundle"),
        ("figures/card", "outgameres.bundle"),
        ("figures/horn", "outgameres.bundle"),
        ("figures/", "streaming-figure/{0}"),
        ("places/", "streaming-place/{0}"),
        ("scenes/zones/", "streaming-zone/{0}"),
        ("music/", "streaming-music/{0}"),
        ("animset/", "ingameres.bundle"),
        ("fx/", "ingameres.bundle"),
        ("spawn/", "ingameres.bundle"),
        ("camera/", "ingameres.bundle"),
        ("sound/voice/", "voiceloc-{0}.bundle"),
        ("sound/", "ingameres.bundle"),
        ("textures/", "textures-{0}.bundle"),
        ("commonres/", "loading.bundle"),
        ("", "outgameres.bundle"),
    ];

    public static bool IsLoose(string path) => Array.Exists(loose, path.StartsWith);

    public static string? BundleOf(string path)
    {
        if (Array.Exists(installed, path.StartsWith) || path.EndsWith(".md") || IsLoose(path))
            return null;
        var (start, bundle) = rules.First(rule => path.StartsWith(rule.Path, StringComparison.Ordinal));
        return string.Format(bundle, path[start.Length..].Split('/', '-', '.')[0]).ToLowerInvariant();
    }

    /// <summary>How the game asks for it: without ending, scenes by their bare name.</summary>
    public static string AssetName(string path)
    {
        var name = path[..^Path.GetExtension(path).Length].ToLowerInvariant();
        return name.StartsWith("scenes/", StringComparison.Ordinal) ? name[(name.LastIndexOf('/') + 1)..] : name;
    }
}
