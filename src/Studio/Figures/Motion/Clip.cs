namespace Kestrin.Studio.Figures;

public readonly record struct Key(float Frame, string Ease, Pose Pose);

/// <summary>One action as it is written: keys for the whole body, or a layer for the arms alone.</summary>
public sealed class Clip
{
    static readonly HashSet<string> NotChannels = ["f", "ease", "name", "pose"];

    public string Name { get; }

    /// <summary>The kinds of figure or weapon that use this clip; empty = all that have none of their own.</summary>
    public string[] For { get; }

    /// <summary>Length and moment of the strike in frames, 30 a second; 0 = not said.</summary>
    public int Frames { get; }
    public int Strike { get; }

    public bool Loops { get; }

    /// <summary>Is added to the stand pose instead of replacing it.</summary>
    public bool Adds { get; }

    /// <summary>Holds its last pose.</summary>
    public bool Stays { get; }

    /// <summary>Aims are given in the figure's space, not the chest's.</summary>
    public bool IsLevel { get; }

    /// <summary>Begins where this clip of the same kind ends.</summary>
    public string After { get; }

    public Key[] Keys { get; }

    /// <summary>Where it is written.</summary>
    public XElement Text { get; }

    /// <summary>Whether the game waits for a blow in it.</summary>
    public bool MustStrike => !Loops && (Name.StartsWith("Attack") || Name.StartsWith("Skill") || Name.StartsWith("Chain"));

    public Clip(XElement element, Dictionary<string, Pose> poses)
    {
        Text = element;
        Name = element.Text("name", element.Text("clip"));
        For = element.Words("for");
        Frames = element.Whole("frames");
        Strike = element.Whole("strike");
        Loops = element.Flag("loop");
        Adds = element.Flag("add");
        Stays = element.Flag("stay");
        IsLevel = element.Flag("level");
        After = element.Text("after");
        Keys = element
            .Elements("key")
            .Select(key => new Key(key.Number("f"), key.Text("ease", element.Text("ease")), ReadPose(key, poses)))
            .ToArray();
    }

    public static Pose ReadPose(XElement element, Dictionary<string, Pose> poses)
    {
        var pose = new Pose();
        foreach (var name in element.Words("pose"))
        foreach (var (channel, value) in poses[name])
            pose[channel] = value;
        var own = new Pose(element.Attributes().Where(a => !NotChannels.Contains(a.Name.LocalName)));
        foreach (var (channel, value) in own)
            pose[channel] = value;
        foreach (var side in Human.Sides)
            side.Complete(pose, own, isKey: element.Name.LocalName == "key");
        return pose;
    }

    public IEnumerable<string> Channels => Keys.SelectMany(key => key.Pose.Keys).Distinct();
}
