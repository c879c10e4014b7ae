/*
 * Reads the XML files of the figures folder once, on construction, and sorts their top-level
 * elements by tag: figures, costumes, parts and skeletons go into dictionaries by name, pages are
 * skipped and the rest goes to Clips. What several figures may use is also kept as bytes in
 * shared. From these, KeyOf hashes whatever bears on one figure into a key. MistakeAt turns an
 * element back into a file and line for error messages.
 */
using System.Security.Cryptography;
using System.Text;

namespace Kestrin.Studio.Figures;

/// <summary>Everything written about figures. Any file may hold any of it.</summary>
public sealed class Library
{
    public const string Folder = "figures";

    /// <summary>What many figures are made of: parts, skeletons, poses and clips.</summary>
    readonly List<(XElement Element, string[] For, byte[] Bytes)> shared = [];

    /// <summary>
    /// Holds top-level elements only, compared by reference, so a lookup works for the very objects
    /// read here and not for copies.
    /// </summary>
    readonly Dictionary<XElement, string> files = [];

    public Dictionary<string, XElement> Figures { get; } = [];
    public Dictionary<string, XElement> Parts { get; } = [];
    public Dictionary<string, XElement> Skeletons { get; } = [];

    /// <summary>Other colours for the clothes of some heroes.</summary>
    public Dictionary<string, XElement> Costumes { get; } = [];

    public ClipLibrary Clips { get; } = new();

    /// <summary>All figures with their costumes and variants, which also wear shapes marked <c>only="…"</c>.</summary>
    public IEnumerable<string> AllNames =>
        Figures
            .SelectMany(figure =>
                figure
                    .Value.Descendants()
                    .Attributes("only")
                    .Select(only => $"{figure.Key}-{only.Value}")
                    .Distinct()
                    .Prepend(figure.Key)
            )
            .Concat(Costumes.SelectMany(costume => costume.Value.Words("for").Select(hero => $"{hero}-{costume.Key}")));

    public Library(ContentFolder content)
    {
        foreach (var file in content.Files(Folder, "*.xml"))
        foreach (var element in content.Xml(file).Elements())
        {
            // Noted before Add, because the catch below needs the entry to name the file.
            files[element] = file;
            try
            {
                // A name used twice within one kind makes Dictionary.Add throw an
                // ArgumentException, which is reported with its place like other mistakes.
                Add(element);
            }
            catch (Exception e) when (e is FormatException or ArgumentException or KeyNotFoundException)
            {
                throw new ContentException(MistakeAt(element, e.Message), e);
            }
        }
    }

    void Add(XElement element)
    {
        var name = element.Text("name");
        switch (element.Name.LocalName)
        {
            case "figure":
                Figures.Add(name, element);
                return;
            case "costume":
                Costumes.Add(name, element);
                return;
            case "hero":
                Clips.Add(element);
                return;
            case "part":
                Parts.Add(name, element);
                break;
            case "skeleton":
                Skeletons.Add(name, element);
                break;
            case "page":
                return; // for the contact sheets
            default:
                Clips.Add(element);
                break;
        }
        // Figures, costumes and heroes have returned by now; KeyOf looks them up by name instead.
        shared.Add((element, element.Words("for"), Bytes(element)));
    }

    /// <summary>Differs when anything has changed that this figure is made from.</summary>
    public string KeyOf(string name)
    {
        var words = name.Split('-', 2);
        var figure = Figures[words[0]];
        var hero = Clips.Heroes.GetValueOrDefault(words[0]);
        var kind = figure.Text("skeleton");
        string[] kinds = [kind, .. hero?.Arms ?? [], .. hero?.Body ?? []];

        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Bytes(figure));
        if (Costumes.TryGetValue(words[^1], out var costume))
            hash.AppendData(Bytes(costume));
        // Goes in reading order, so the order of files and elements counts too. A clip or arms
        // element with users counts if one of them is this figure's skeleton or among its hero's
        // Arms or Body; without users it counts for figures that name no skeleton. Other elements,
        // such as parts, count for every figure, so editing one part changes all keys.
        foreach (var (element, users, bytes) in shared)
            if (
                element.Name.LocalName switch
                {
                    "skeleton" => element.Text("name") == kind,
                    "clip" or "arms" => users.Length == 0 ? kind == "" : users.Any(kinds.Contains),
                    _ => true,
                }
            )
                hash.AppendData(bytes);
        return Convert.ToHexString(hash.GetHashAndReset()) + hero?.Text;
    }

    static byte[] Bytes(XElement element) => Encoding.UTF8.GetBytes(element.ToString(SaveOptions.DisableFormatting));

    /// <summary>A mistake in a figure or clip, with the place where it is written.</summary>
    public Mistake MistakeAt(XElement element, string reason)
    {
        // Climbs from a nested element to the top-level one that has a file; First throws for an
        // element that was not read here.
        var top = element.AncestorsAndSelf().First(files.ContainsKey);
        return new(files[top], ContentFolder.LineOf(element), reason);
    }

    public Mistake MistakeIn(string figure, string reason) => MistakeAt(Figures[figure.Split('-')[0]], $"{figure}: {reason}");
}
