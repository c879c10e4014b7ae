namespace Kestrin.Engine;

public enum TweenMethod
{
    Linear,
    EaseIn,
    EaseOut,
    EaseInOut,
    BounceIn,
}

public enum TweenStyle
{
    Once,
    Loop,
    PingPong,
}

/// <summary>Leads a value from one end to the other. It switches itself off on arrival; a loop never arrives.</summary>
public abstract class Tween : Motion
{
    public float Duration = 1,
        Delay;
    public TweenMethod Method;

    /// <summary>Over the method; nothing is the straight line.</summary>
    public Curve? Curve;
    public TweenStyle Style;

    /// <summary>Tweens of one number are played together.</summary>
    public int Group;

    /// <summary>Read on arrival.</summary>
    public EventList Finished = new();

    double progress,
        waiting;
    bool backward,
        begun,
        rewound = true;

    /// <summary>Goes on from where it is; after <see cref="Reset"/> from the start of this direction.</summary>
    public void Play(bool forward = true)
    {
        if (rewound)
            progress = forward ? 0 : 1;
        backward = !forward;
        Enabled = true;
    }

    /// <summary>Back to the start of the direction played last.</summary>
    public void Reset()
    {
        progress = backward ? 1 : 0;
        begun = false;
        rewound = true;
        Apply();
    }

    /// <summary>From the start, whatever it did before.</summary>
    public void Replay(bool forward = true)
    {
        backward = !forward;
        Reset();
        Play(forward);
    }

    protected override void Advance(double seconds)
    {
        if (!begun)
        {
            begun = true;
            waiting = Delay;
        }
        if (waiting > 0)
        {
            waiting -= seconds;
            if (waiting > 1e-9)
                return;
            seconds = -waiting;
            waiting = 0;
        }
        rewound = false;
        // Sums of frame times fall short of the duration by less than this.
        const double almost = 1e-6;
        var step = Duration > almost ? seconds / Duration : 1;
        progress += backward ? -step : step;
        var arrived = backward ? progress <= almost : progress >= 1 - almost;
        if (arrived && Style == TweenStyle.Loop)
            progress -= Math.Floor(progress);
        else if (arrived && Style == TweenStyle.PingPong)
        {
            progress = Math.Clamp(backward ? -progress : 2 - progress, 0, 1);
            backward = !backward;
        }
        else if (arrived)
            progress = backward ? 0 : 1;
        Apply();
        if (!arrived || Style != TweenStyle.Once)
            return;
        begun = false;
        Enabled = false;
        Finished.Fire();
    }

    void Apply()
    {
        var t = Ease((float)Math.Clamp(progress, 0, 1), Method);
        Show(Curve == null ? t : Curve.At(t));
    }

    /// <summary>Sets the value that lies this far on the way; curves may lead beyond both ends.</summary>
    protected abstract void Show(float t);

    /// <summary>A plain run from the beginning to the end, without what others have set.</summary>
    private protected void BeginAnew(float duration)
    {
        Duration = duration;
        Delay = 0;
        Method = TweenMethod.Linear;
        Curve = null;
        Style = TweenStyle.Once;
        RealTime = true;
        Finished.Clear();
        progress = 0;
        backward = false;
        begun = false;
        rewound = true;
        // Off and on, so that its time counts from now.
        Enabled = false;
        if (duration > 0)
            Enabled = true;
        else
        {
            progress = 1;
            Apply();
        }
    }

    public static float Ease(float t, TweenMethod method)
    {
        switch (method)
        {
            case TweenMethod.EaseIn:
                return 1 - MathF.Sin(MathF.PI / 2 * (1 - t));
            case TweenMethod.EaseOut:
                return MathF.Sin(MathF.PI / 2 * t);
            case TweenMethod.EaseInOut:
                return t - MathF.Sin(t * MathF.Tau) / MathF.Tau;
            case TweenMethod.BounceIn:
                return 1 - Bounce(1 - t);
            default:
                return t;
        }
    }

    /// <summary>A ball that falls to 1 and springs back three times, lower each time.</summary>
    static float Bounce(float t)
    {
        const float steep = 7.5625f,
            part = 2.75f;
        var back =
            t < 1 / part ? 0
            : t < 2 / part ? 1.5f
            : t < 2.5f / part ? 2.25f
            : 2.625f;
        var low =
            back == 0 ? 0
            : back == 1.5f ? 0.75f
            : back == 2.25f ? 0.9375f
            : 0.984375f;
        t -= back / part;
        return steep * t * t + low;
    }
}

/// <summary>A tween of one kind of value.</summary>
public abstract class Tween<T> : Tween
    where T : struct
{
    public T From,
        To;

    /// <summary>What it leads, as it is now.</summary>
    public abstract T Value { get; set; }

    protected abstract T Blend(T a, T b, float t);

    protected override void Show(float t) => Value = Blend(From, To, t);

    /// <summary>
    /// Leads the object's value from where it is to the new end. The object's tween of this kind is used again; what was to
    /// happen at its end is forgotten. Without a duration the value is there at once.
    /// </summary>
    protected static K Begin<K>(SceneObject o, float duration, T to)
        where K : Tween<T>, new()
    {
        K? tween = null;
        foreach (var component in o.Components)
            if (component is K { Group: 0 } known)
                tween ??= known;
        tween ??= o.Add<K>();
        tween.From = tween.Value;
        tween.To = to;
        tween.BeginAnew(duration);
        return tween;
    }
}
