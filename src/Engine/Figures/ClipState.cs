namespace Kestrin.Engine;

/// <summary>A clip of a player, and where it stands.</summary>
public sealed class ClipState
{
    internal readonly ClipBinding Binding;
    internal bool Written, Fresh, Holds;
    internal float Goal = 1, Fade;

    /// <summary>Counts its starts and stops, so that a step notices when an event's handler has changed it.</summary>
    internal int Runs;
    float time;

    internal ClipState(Clip clip, ClipPlayer player)
    {
        Clip = clip;
        Wrap = clip.Wrap;
        Binding = new ClipBinding(clip, player);
    }

    public Clip Clip { get; }
    public string Name => Clip.Name;
    public float Length => Clip.Length;
    public float Speed { get; set; } = 1;
    public WrapMode Wrap { get; set; }

    /// <summary>It plays. A clip that plays once switches this off at its end.</summary>
    public bool Enabled { get; internal set; }

    /// <summary>Its share of the pose, from 0 to 1.</summary>
    public float Weight { get; set; }

    /// <summary>In seconds. A time that is written is shown exactly so in this frame, and held when it lies past the end.</summary>
    public float Time
    {
        get => time;
        set => (time, Written) = (value, true);
    }

    public float NormalizedTime
    {
        get => Length > 0 ? time / Length : 0;
        set => Time = value * Length;
    }

    internal void Advance(float to) => time = to;

    internal void Begin()
    {
        if (!Written) time = Speed < 0 ? Length : 0;
        Enabled = Fresh = true;
        Holds = false;
        Runs++;
    }

    internal void End(bool holds)
    {
        Enabled = false;
        Holds = holds;
        Written = false;
        Runs++;
    }
}
