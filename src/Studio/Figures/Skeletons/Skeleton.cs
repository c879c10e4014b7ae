namespace Kestrin.Studio.Figures;

/// <summary>The bones of one figure. Their axes are never turned at rest.</summary>
public sealed class Skeleton
{
    readonly Dictionary<string, int> index = [];

    public List<string> Names { get; } = [];
    public List<int> Parents { get; } = [];

    /// <summary>Where the parts are modelled: the joints of the body before its proportions.</summary>
    public List<Vector3> Joints { get; } = [];
    public List<Vector3> Tips { get; } = [];

    /// <summary>Turns the frame in which clips turn a bone, so that legs can serve as wings.</summary>
    public List<Quaternion> Axes { get; } = [];

    /// <summary>The joints of this very figure, and how far each bone stretches what hangs on it.</summary>
    public Vector3[] Rest { get; }
    public Vector3[] Scale { get; }

    public int Count => Names.Count;

    public bool Has(string name) => index.ContainsKey(name);

    public int this[string name] =>
        index.TryGetValue(name, out int i) ? i : throw new FormatException($"There is no bone '{name}'.");

    /// <param name="bones">A line for each bone: name, parent, joint, tip. Names that end in .L are mirrored.</param>
    /// <param name="joints">What this figure moves: name, joint, [tip, [axis]].</param>
    public Skeleton(string bones, string? joints = null)
    {
        foreach (var words in Lines(bones))
            AddBone(words);
        if (joints != null)
        {
            var ownTips = new HashSet<int>();
            foreach (var words in Lines(joints))
                MoveJoint(words, ownTips);
            AimAtChildren(ownTips);
        }
        Rest = [.. Joints];
        Scale = [.. Joints.Select(_ => Vector3.One)];
    }

    /// <summary>The distance between two joints of this figure.</summary>
    public float Length(int from, int to) => (Rest[from] - Rest[to]).Length();

    public static string Mirrored(string bone) =>
        bone.EndsWith(".L") ? bone[..^1] + "R"
        : bone.EndsWith(".R") ? bone[..^1] + "L"
        : bone;

    /// <summary>The name without its side.</summary>
    public static string Kind(string bone) => bone.Split('.')[0];

    static IEnumerable<string[]> Lines(string text) => text.Split('\n', ';').Select(Xml.Words).Where(words => words.Length > 0);

    void AddBone(string[] words)
    {
        var name = words[0];
        var parent = words[1];
        var numbers = words[2..].Select(Xml.Number).ToArray();
        var joint = new Vector3(numbers[0], numbers[1], numbers[2]);
        var tip = joint + new Vector3(0, .05f, 0);
        if (numbers.Length >= 6)
            tip = new(numbers[3], numbers[4], numbers[5]);
        Add(name, parent, joint, tip);
        if (name.EndsWith(".L"))
            Add(Mirrored(name), Mirrored(parent), Flip(joint), Flip(tip));
    }

    void Add(string name, string parent, Vector3 joint, Vector3 tip)
    {
        index[name] = Names.Count;
        Parents.Add(parent == "-" ? -1 : index[parent]);
        Names.Add(name);
        Joints.Add(joint);
        Tips.Add(tip);
        Axes.Add(Quaternion.Identity);
    }

    static Vector3 Flip(Vector3 point) => point with { X = -point.X };

    void MoveJoint(string[] words, HashSet<int> ownTips)
    {
        var numbers = words[1..].Select(Xml.Number).ToArray();
        foreach (var name in words[0].EndsWith(".L") ? new[] { words[0], Mirrored(words[0]) } : [words[0]])
        {
            int bone = this[name];
            bool right = name.EndsWith(".R");
            Vector3 Read(int at)
            {
                var point = new Vector3(numbers[at], numbers[at + 1], numbers[at + 2]);
                return right ? Flip(point) : point;
            }
            var length = Tips[bone] - Joints[bone];
            Joints[bone] = Read(0);
            Tips[bone] = Joints[bone] + length;
            if (numbers.Length >= 6)
            {
                Tips[bone] = Read(3);
                ownTips.Add(bone);
            }
            if (numbers.Length < 9)
                continue;
            var axis = new Vector3(numbers[6], numbers[7], numbers[8]);
            Axes[bone] = Angles.Turn(right ? new(axis.X, -axis.Y, -axis.Z) : axis);
        }
    }

    /// <summary>Bones without a tip of their own end where the next bone of the chain begins.</summary>
    void AimAtChildren(HashSet<int> ownTips)
    {
        for (int bone = 0; bone < Count; bone++)
        {
            if (ownTips.Contains(bone))
                continue;
            int next = Enumerable.Range(0, Count).FirstOrDefault(i => Parents[i] == bone && Chains.Contains(Kind(Names[i])), -1);
            if (next >= 0)
                Tips[bone] = Joints[next];
        }
    }

    static readonly HashSet<string> Chains =
    [
        "chest",
        "head",
        "neck",
        "fore",
        "paw",
        "fist",
        "hand",
        "shin",
        "foot",
        "top",
        "belly",
        "tail2",
        "tail3",
        "wing2",
    ];
}
