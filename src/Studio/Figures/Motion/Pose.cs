namespace Kestrin.Studio.Figures;

/// <summary>A bag of named channels: turns in degrees, targets in metres for the standard body.</summary>
public sealed class Pose : Dictionary<string, Vector3>
{
    static readonly Dictionary<string, Vector3> Defaults = new()
    {
        ["footL"] = new(.095f, .09f, 0),
        ["footR"] = new(-.095f, .09f, 0),
        ["L"] = new(.27f, .76f, .04f),
        ["R"] = new(-.27f, .76f, .04f),
        ["Laim"] = Vector3.UnitZ,
        ["Raim"] = Vector3.UnitZ,
        ["Lpole"] = new(.55f, -.3f, -1),
        ["Rpole"] = new(-.55f, -.3f, -1),
        ["kneeL"] = Vector3.UnitZ,
        ["kneeR"] = Vector3.UnitZ,
        ["hover"] = Vector3.One,
        ["glow"] = Vector3.One,
        ["spark.s"] = new(.001f), // asleep, and too small to see
    };

    public Pose() { }

    public Pose(Pose other)
        : base(other) { }

    public Pose(IEnumerable<KeyValuePair<string, Vector3>> channels)
        : base(channels) { }

    public Pose(IEnumerable<XAttribute> attributes)
    {
        foreach (var attribute in attributes)
            this[attribute.Name.LocalName] = Xml.Vector(attribute.Value);
    }

    /// <summary>The value of a channel, or what the standing standard body has there.</summary>
    public Vector3 Get(string channel) => TryGetValue(channel, out var value) ? value : Default(channel);

    /// <summary>The first number of a channel that needs only one.</summary>
    public float Amount(string channel) => Get(channel).X;

    public static Vector3 Default(string channel) =>
        Defaults.TryGetValue(channel, out var value) ? value
        : channel.EndsWith(".s") ? Vector3.One
        : default;
}
