/*
 * Groups the build log's files into bundles, rewrites the bundles whose contents changed and
 * publishes them under a new version number. Run drives it all: it loads the saved state, plans
 * the bundles from the logged hashes, compares both, packs what differs and writes the lists. The
 * state file is written after the bundles and lists it describes, so it does not name a version
 * that is only half made. Loose files and the configuration are brought up to date on each run,
 * whether or not the version rises.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Studio.Bundles;

/// <summary>
/// Packs the built content into what a content server hands out: a folder for each version of the game's data with its bundles,
/// their manifest and the list of what lies in them. When a bundle has changed, it is a new version.
/// </summary>
sealed partial class Packer(ContentFolder content, string builtDir, string patchDir)
{
    /// <summary>
    /// Path inside the content folder, not the built one; the text there carries the placeholder
    /// {gameVersion}, which WriteConfiguration fills in.
    /// </summary>
    public const string Configuration = "config/kestrinconfig.xml";
    const string StateFile = ".packed.json",
        Program = "1.0";

    /// <param name="Key">Tells from which files it was made.</param>
    sealed record Packed(string Key, string Hash, long Size, string[] Needs);

    /// <summary>
    /// Patch is the number of the version folder that now exists, or -1 when nothing has been
    /// packed yet.
    /// </summary>
    sealed record State(int Patch, SortedDictionary<string, Packed> Bundles);

    /// <summary>
    /// Hashes come from the log, so planning need not read the built files. ToDictionary throws if
    /// two steps list the same output.
    /// </summary>
    readonly Dictionary<string, string> hashes = BuildLog
        .Load(builtDir)
        .Steps.Values.SelectMany(step => step.Outputs)
        .ToDictionary(file => file.Key, file => file.Value.Hash);

    /// <summary>The number of bundles that were packed anew.</summary>
    public int Run()
    {
        var old = Load();
        var folder = FolderOf(old.Patch);
        // Sorting first gives each bundle its files in a fixed order; without it the same files
        // could yield another key and be packed again for nothing.
        var plan = hashes
            .Keys.Order(StringComparer.Ordinal)
            .ToLookup(BundleOf)
            .Where(bundle => bundle.Key != null)
            .Select(files => (Name: files.Key!, Files: files.ToArray(), Key: KeyOf(files.Key!, files)))
            .ToArray();
        // A bundle is packed again when the state does not know it, its key differs, or its file
        // is missing or of another length.
        var stale = plan.Where(bundle =>
                !(
                    old.Bundles.TryGetValue(bundle.Name, out var known)
                    && known.Key == bundle.Key
                    && new FileInfo(Path.Combine(folder, bundle.Name)) is { Exists: true } file
                    && file.Length == known.Size
                )
            )
            .ToArray();
        var gone = old.Bundles.Keys.Except(plan.Select(bundle => bundle.Name)).ToArray();
        var patch = old.Patch;
        if (stale.Length + gone.Length > 0)
        {
            // Any change, even a mere removal, makes a new version: state 4 with one changed
            // bundle gives version 5, and a first run goes from -1 to 0.
            patch++;
            var next = FolderOf(patch);
            if (Directory.Exists(folder))
            {
                if (Directory.Exists(next))
                    Directory.Delete(next, recursive: true); // from a run that was cut short
                // Renaming the folder carries the unchanged bundles into the new version without
                // copying them; only stale and gone ones are touched afterwards.
                Directory.Move(folder, next);
            }
            folder = next;
            foreach (var name in gone)
                File.Delete(Path.Combine(folder, name));
            // Each task writes its own file and only reads shared data. ToArray waits for them
            // all, because the sorted dictionary changed below must not be used from several
            // threads.
            var made = stale
                .AsParallel()
                .Select(bundle => (bundle.Name, Packed: Pack(bundle.Name, bundle.Files, bundle.Key, folder)))
                .ToArray();
            foreach (var name in gone)
                old.Bundles.Remove(name);
            foreach (var (name, packed) in made)
                old.Bundles[name] = packed;
            // Needs the dictionary with gone names removed and new ones added, since each name in
            // it is looked up in the plan.
            WriteLists(folder, old.Bundles, plan.ToDictionary(bundle => bundle.Name, bundle => bundle.Files));
            Write(Path.Combine(patchDir, StateFile), JsonSerializer.SerializeToUtf8Bytes(new State(patch, old.Bundles)));
        }
        CopyLooseFiles();
        WriteConfiguration(patch);
        // Removed bundles are not counted, so this can be 0 although the version has risen.
        return stale.Length;
    }

    void CopyLooseFiles()
    {
        foreach (var file in hashes.Keys.Where(BundlePlan.IsLoose))
        {
            var (from, to) = (Path.Combine(builtDir, file), Path.Combine(patchDir, file));
            // A missing target reports a date in 1601 instead of throwing, so it counts as
            // different and is copied.
            if (File.GetLastWriteTimeUtc(from) == File.GetLastWriteTimeUtc(to))
                continue;
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(from, to, overwrite: true); // keeps the time
        }
    }

    State Load()
    {
        try
        {
            return JsonSerializer.Deserialize<State>(File.ReadAllBytes(Path.Combine(patchDir, StateFile)))!;
        }
        catch (Exception e) when (e is IOException or JsonException)
        {
            // A missing or unreadable state means starting afresh: no known bundles, so all are
            // stale.
            return new(-1, []);
        }
    }

    /// <summary>The units' templates are nothing without their figures, and go with them.</summary>
    string? BundleOf(string file) =>
        file.StartsWith("figures/unit_", StringComparison.Ordinal)
            ? BundlePlan.BundleOf(UsedTemplate().Match(File.ReadAllText(Path.Combine(builtDir, file))).Groups[1].Value + ".xml")
            : BundlePlan.BundleOf(file);

    string FolderOf(int patch) =>
        Path.Combine(patchDir, "android", "gamedatas", $"gamedata_version_{Program.Replace('.', '_')}_{patch}");

    string KeyOf(string name, IEnumerable<string> files)
    {
        var text = string.Join('\n', files.Select(file => $"{file} {hashes[file]}"));
        // A changed cipher key must make enciphered bundles stale even when their files are the
        // same.
        if (IsEnciphered(name))
            text += KestrinUtil.GetBundleKey() + KestrinUtil.GetBundleIV();
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
    }

    static bool IsEnciphered(string name) => name.StartsWith("encrypt/", StringComparison.Ordinal);

    /// <summary>
    /// Hash and size are taken after enciphering, because Run compares the size with the file on
    /// disk and the manifest describes that same file.
    /// </summary>
    Packed Pack(string name, string[] files, string key, string folder)
    {
        var bytes = Bundle.Write(files.Select(file => (file, File.ReadAllBytes(Path.Combine(builtDir, file)))));
        if (IsEnciphered(name))
            bytes = Encoding.ASCII.GetBytes(UBase64.EncryptBase64(bytes, KestrinUtil.GetBundleKey(), KestrinUtil.GetBundleIV()));
        Write(Path.Combine(folder, name), bytes);
        return new(key, Hash128.Of(bytes).ToString(), bytes.Length, NeedsOf(name, files));
    }

    /// <summary>Other bundles with templates that this one's templates use. Those loaded at the start are there anyway.</summary>
    string[] NeedsOf(string name, string[] files) =>
        [
            .. from file in files
            where file.EndsWith(".xml") && name.StartsWith("streaming-", StringComparison.Ordinal)
            from Match use in UsedTemplate().Matches(File.ReadAllText(Path.Combine(builtDir, file)))
            let bundle = BundlePlan.BundleOf(use.Groups[1].Value + ".xml")
            where bundle != name && bundle.StartsWith("streaming-", StringComparison.Ordinal)
            group bundle by bundle into needed
            select needed.Key,
        ];

    /// <summary>
    /// Group 1 is a path without ending, so callers append ".xml": "figures/wolf-red" becomes
    /// "figures/wolf-red.xml" and lands in "streaming-figure/wolf".
    /// </summary>
    [GeneratedRegex("template=\"([^\"]+)\"")]
    private static partial Regex UsedTemplate();

    static void WriteLists(string folder, SortedDictionary<string, Packed> bundles, Dictionary<string, string[]> files)
    {
        var manifest = new BundleManifest();
        var contents = new JsonMap();
        foreach (var (name, bundle) in bundles)
        {
            manifest.Add(name, Hash128.Parse(bundle.Hash), bundle.Needs);
            // The size is in kibibytes rounded up, so 1025 bytes give 2. Distinct is needed
            // because files that differ only in their ending share one asset name.
            contents[$"{name};{(bundle.Size + 1023) / 1024}"] = files[name].Select(BundlePlan.AssetName).Distinct().ToArray();
        }
        Write(Path.Combine(folder, Device.Platform), manifest.ToBundle());
        Write(Path.Combine(folder, "assethierarchy"), QuickLz.Compress(Encoding.UTF8.GetBytes(Json.Write(contents))));
    }

    /// <summary>Plain, so that a person can change it while the server runs; the server enciphers it.</summary>
    void WriteConfiguration(int patch)
    {
        var file = Path.Combine(
            patchDir,
            "android",
            "configs",
            $"config_version_{Program.Replace('.', '_')}",
            "kestrinconfig.xml"
        );
        Write(
            file,
            Encoding.UTF8.GetBytes(
                content.Text(Configuration).Replace("{gameVersion}", $"{Program}.{patch.ToString(CultureInfo.InvariantCulture)}")
            )
        );
    }

    static void Write(string file, byte[] bytes)
    {
        // Writing beside the target and then moving means that a reader, or a run cut short, does
        // not meet a half-written file under the real name.
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file + "~", bytes);
        File.Move(file + "~", file, overwrite: true);
    }
}
