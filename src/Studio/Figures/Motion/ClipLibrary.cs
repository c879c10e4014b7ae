namespace Kestrin.Studio.Figures;

/// <summary>Which layers a hero uses, the nearest first.</summary>
/// <param name="Arms">Kinds of things in the hands.</param>
/// <param name="Body">Gait and temper.</param>
/// <param name="Keep">Sides whose arm stays as in the stand pose.</param>
/// <param name="Aim">Where the thing in the right hand points in all clips but Idle; zero = as they say.</param>
/// <param name="Text">The line as it is written.</param>
public sealed record Moves(string[] Arms, string[] Body, string Keep, Vector3 Aim, string Text);

/// <summary>All clips, and the choice among them.</summary>
public sealed class ClipLibrary
{
    readonly Dictionary<string, Pose> poses = [];
    readonly List<Clip> bodies = [],
        arms = [];

    public Dictionary<string, Moves> Heroes { get; } = [];

    public void Add(XElement element)
    {
        var name = element.Text("name");
        switch (element.Name.LocalName)
        {
            case "pose":
                poses[name] = Clip.ReadPose(element, poses);
                break;
            case "clip":
                bodies.Add(new(element, poses));
                break;
            case "arms":
                arms.Add(new(element, poses));
                break;
            case "hero":
                Heroes[name] = new(
                    element.Words("arms"),
                    element.Words("body"),
                    element.Text("keep"),
                    element.Vector("aimR"),
                    element.ToString()
                );
                break;
            default:
                throw new FormatException($"There is no element '{element.Name.LocalName}'.");
        }
    }

    /// <summary>Clips that say how long they last and must strike, but don't say when within that time.</summary>
    public IEnumerable<Clip> WithoutStrike =>
        bodies
            .Concat(arms.Where(layer => layer.Frames > 0))
            .Where(clip => clip.MustStrike && (clip.Strike <= 0 || clip.Strike >= clip.Frames));

    /// <summary>The actions that this kind of figure has, in the order in which they are written.</summary>
    public IEnumerable<string> Actions(string kind) =>
        bodies.Where(clip => kind == "" ? clip.For.Length == 0 : clip.For.Contains(kind)).Select(clip => clip.Name).Distinct();

    public Clip Body(string action, IEnumerable<string> kinds) =>
        Pick(bodies, action, kinds) ?? throw new FormatException($"There is no clip '{action}'.");

    /// <summary>The nearest layer that speaks of this arm.</summary>
    public Clip? Arm(string action, IEnumerable<string> kinds, Side side) =>
        Pick(arms.Where(layer => layer.Channels.Any(side.Moves)), action, kinds);

    static Clip? Pick(IEnumerable<Clip> clips, string action, IEnumerable<string> kinds)
    {
        var named = clips.Where(clip => clip.Name == action).ToArray();
        return kinds
            .Select(kind => named.LastOrDefault(clip => clip.For.Contains(kind)))
            .Append(named.LastOrDefault(clip => clip.For.Length == 0))
            .FirstOrDefault(clip => clip != null);
    }
}
