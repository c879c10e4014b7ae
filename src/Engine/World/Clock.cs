namespace Kestrin.Engine;

/// <summary>All times in seconds, as doubles: a wait and a tween of equal length that start together end together.</summary>
public static class Clock
{
    /// <summary>Below ten steps a second time slows down instead of jumping.</summary>
    public const double MaxDelta = 0.1;

    static DateTime start;
    static long skippedTicks;

    /// <summary>Time of this frame, scaled: battles, waits, clips, agents.</summary>
    public static double Delta { get; private set; }

    /// <summary>Time of this frame, unscaled and at most <see cref="MaxDelta"/>: menus, cameras, cut-scenes.</summary>
    public static double RealDelta { get; private set; }

    /// <summary>How many sixtieths of a second this frame lasts, for steps that are given for a frame: the player may choose 30.</summary>
    public static float UsualFrames => (float)(RealDelta * 60);

    /// <summary>True time since the world's start, never clamped: time-outs.</summary>
    public static double SinceStart { get; private set; }

    /// <summary>The sum of <see cref="Delta"/>.</summary>
    public static double GameTime { get; private set; }

    /// <summary>The sum of <see cref="RealDelta"/>.</summary>
    public static double RealTime { get; private set; }

    public static double Scale { get; set; } = 1;

    public static long Frame { get; private set; }

    public static DateTime UtcNow => start.AddSeconds(SinceStart) + Skipped;

    /// <summary>The sum of all <see cref="Skip"/>s. May be read on any thread.</summary>
    public static TimeSpan Skipped => new(Interlocked.Read(ref skippedTicks));

    /// <summary>Sets the date forward, as if the machine had slept. Waits and time-outs don't notice.</summary>
    public static void Skip(TimeSpan time) => Interlocked.Add(ref skippedTicks, time.Ticks);

    /// <summary>
    /// How often the machine's clock has been set, forward or back, or has gone on while the machine slept. The clocks of servers
    /// elsewhere didn't go with it.
    /// </summary>
    public static int TimesSet { get; private set; }

    /// <summary>So many seconds the machine's clock is behind the date, since somebody has set it back.</summary>
    static double setBack;

    /// <summary>
    /// Moves the date, and nothing else, up to the machine's. A slow frame or a sleeping machine loses steps, and without this every
    /// countdown would stay behind the server's by the time lost. The date itself never goes back.
    /// </summary>
    public static void KeepUpWith(DateTime machineTime)
    {
        const double noticed = 1,
            longestFrame = 10;
        var lost = machineTime - start.AddSeconds(SinceStart);
        if (lost.TotalSeconds > MaxDelta)
            start += lost;
        var behind = Math.Max(0, -lost.TotalSeconds);
        if (Math.Abs(behind - setBack) <= noticed && lost.TotalSeconds <= longestFrame)
            return;
        setBack = behind;
        TimesSet++;
    }

    internal static void Reset(DateTime startsAt)
    {
        start = startsAt;
        Delta = RealDelta = SinceStart = GameTime = RealTime = Frame = 0;
        Scale = 1;
        skippedTicks = 0;
        setBack = 0;
        TimesSet = 0;
    }

    internal static void Advance(double seconds)
    {
        seconds = Math.Max(0, seconds);
        Frame++;
        SinceStart += seconds;
        RealDelta = Math.Min(seconds, MaxDelta);
        RealTime += RealDelta;
        Delta = RealDelta * Scale;
        GameTime += Delta;
    }
}
