using System.Security.Cryptography;
using System.Text;

namespace Kestrin.Studio.Figures;

/// <summary>Everything written about figures. Any file may hold any of it.</summary>
public sealed class Library
{
    public const string Folder = "figures";

    /// <summary>What all figures are made of, humans and each kind of creature apart: when it changes, they are built again.</summary>
    readonly Dictionary<string, string> common = [];

    readonly Dictionary<XElement, string> files = [];

    public Dictionary<string, XElement> Figures { get; } = [];
    public Dictionary<string, XElement> Parts { get; } = [];
    public Dictionary<string, XElement> Skeletons { get; } = [];

    /// <summary>Other colours for the clothes of some heroes.</summary>
    public Dictionary<string, XElement> Costumes { get; } = [];

    public ClipLibrary Clips { get; } = new();

    /// <summary>All figures with their costumes and variants, which also wear shapes marked <c>only="…"</c>.</summary>
    public IEnumerable<string> AllNames => Figures.SelectMany(figure => figure.Value.Descendants().Attributes("only")
        .Select(only => $"{figure.Key}-{only.Value}").Distinct().Prepend(figure.Key))
        .Concat(Costumes.SelectMany(costume => costume.Value.Words("for").Select(hero => $"{hero}-{costume.Key}")));

    public Library(ContentFolder content)
    {
        var texts = new List<XElement>();
        foreach (var file in content.Files(Folder, "*.xml"))
            foreach (var element in content.Xml(file).Elements())
            {
                files[element] = file;
                try
                {
                    Add(element, texts);
                }
                catch (Exception e) when (e is FormatException or ArgumentException or KeyNotFoundException)
                {
                    throw new ContentException(MistakeAt(element, e.Message), e);
                }
            }
        foreach (var kind in Skeletons.Keys.Append(""))
            common[kind] = Hash(texts.Where(text => ConcernsKind(text, kind)));
    }

    void Add(XElement element, List<XElement> texts)
    {
        var name = element.Text("name");
        switch (element.Name.LocalName)
        {
            case "figure": Figures.Add(name, element); return;
            case "costume": Costumes.Add(name, element); return;
            case "hero": Clips.Add(element); return;
            case "part": Parts.Add(name, element); break;
            case "skeleton": Skeletons.Add(name, element); break;
            case "page": return; // for the contact sheets
            default: Clips.Add(element); break;
        }
        texts.Add(element);
    }

    bool ConcernsKind(XElement text, string kind)
    {
        if (text.Name.LocalName == "skeleton") return text.Text("name") == kind;
        var kinds = text.Words("for");
        return kind == "" ? !kinds.Any(Skeletons.ContainsKey) : text.Name.LocalName is not ("clip" or "arms") || kinds.Contains(kind);
    }

    /// <summary>Differs when anything has changed that this figure is made from.</summary>
    public string KeyOf(string name)
    {
        var words = name.Split('-', 2);
        var figure = Figures[words[0]];
        return Hash([figure, .. Costumes.TryGetValue(words[^1], out var costume) ? [costume] : Array.Empty<XElement>()])
            + Clips.Heroes.GetValueOrDefault(words[0])?.Text + common[figure.Text("skeleton")];
    }

    static string Hash(IEnumerable<XElement> texts)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var text in texts) hash.AppendData(Encoding.UTF8.GetBytes(text.ToString(SaveOptions.DisableFormatting)));
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    /// <summary>A mistake in a figure or clip, with the place where it is written.</summary>
    public Mistake MistakeAt(XElement element, string reason)
    {
        var top = element.AncestorsAndSelf().First(files.ContainsKey);
        return new(files[top], ContentFolder.LineOf(element), reason);
    }

    public Mistake MistakeIn(string figure, string reason) => MistakeAt(Figures[figure.Split('-')[0]], $"{figure}: {reason}");
}
