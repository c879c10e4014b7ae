namespace Kestrin.Engine;

/// <summary>A clip of a player, and where it stands.</summary>
public sealed class ClipState
{
    internal readonly ClipBinding Binding;
    internal bool Written,
        Fresh,
        Holds;
    internal float Share,
        Goal = 1,
        Fade;

    /// <summary>Counts its starts and stops, so that a step notices when an event's handler has changed it.</summary>
    internal int Runs;
    readonly ClipPlayer player;
    float time;
    bool enabled;

    internal ClipState(Clip clip, ClipPlayer player)
    {
        this.player = player;
        Clip = clip;
        Wrap = clip.Wrap;
        Binding = new ClipBinding(clip, player);
    }

    public Clip Clip { get; }
    public string Name => Clip.Name;
    public float Length => Clip.Length;
    public float Speed { get; set; } = 1;
    public WrapMode Wrap { get; set; }

    /// <summary>
    /// It plays. A clip that plays once switches this off at its end. Switched on here, it plays beside the others, as strongly as
    /// its <see cref="Weight"/> says.
    /// </summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            if (value)
            {
                Begin();
                player.Join();
            }
            else
                End(false);
        }
    }

    /// <summary>Its share of the pose, from 0 to 1.</summary>
    public float Weight
    {
        get => Share;
        set => Share = Goal = value;
    }

    /// <summary>In seconds. A time that is written is shown exactly so in this frame, and held when it lies past the end.</summary>
    public float Time
    {
        get => time;
        set
        {
            time = value;
            Written = true;
        }
    }

    public float NormalizedTime
    {
        get => Length > 0 ? time / Length : 0;
        set => Time = value * Length;
    }

    internal void Advance(float to) => time = to;

    internal void Begin()
    {
        if (!Written)
            time = Speed < 0 ? Length : 0;
        enabled = Fresh = true;
        Holds = false;
        Runs++;
    }

    internal void End(bool holds)
    {
        enabled = false;
        Holds = holds;
        Written = false;
        Runs++;
    }
}
