namespace Kestrin.Studio.Bundles;

/// <summary>What lies beside the game's program on a player's computer.</summary>
public static class Installation
{
    /// <summary>
    /// Files and folders of the built content that the game has before its first download: the title's screens and the dialogs
    /// are made of them.
    /// </summary>
    public static IReadOnlyList<string> BeforeDownloads { get; } =
    [
        "Table",
        "ConfigAsset",
        "Config",
        "scenes/startup",
        "templates",
        "clips",
        "atlas",
        "textures/title",
        "textures/particles",
        "sound/fx",
        "music/lobby.ogg",
    ];

    /// <summary>The game's own server reads these.</summary>
    static readonly string[] tables = ["CSVTable", "CSVTable_Localize"];

    /// <summary>Makes the folders "content" and "patch" in the target, from what has been built and packed.</summary>
    public static void Copy(string outDir, string patchDir, string target)
    {
        foreach (var part in BeforeDownloads.Concat(tables).Where(part => Path.Exists(Path.Combine(outDir, part))))
            CopyPart(Path.Combine(outDir, part), Path.Combine(target, "content", part));
        CopyPart(patchDir, Path.Combine(target, "patch"));
    }

    static void CopyPart(string from, string to)
    {
        if (!Directory.Exists(from))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(from, to, overwrite: true);
            return;
        }
        foreach (var entry in Directory.EnumerateFileSystemEntries(from).Where(entry => !Path.GetFileName(entry).StartsWith('.')))
            CopyPart(entry, Path.Combine(to, Path.GetFileName(entry)));
    }
}
