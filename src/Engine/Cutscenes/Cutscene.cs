namespace Kestrin.Engine;

/// <summary>Once stops at the end, Loop starts over, PingPong turns round.</summary>
public enum CutsceneWrap
{
    Once,
    Loop,
    PingPong,
}

/// <summary>A place in a cut-scene that has a name.</summary>
[AuthoredRecord]
public sealed class CutsceneSection
{
    public string Name = "";
    public float Time;
}

/// <summary>Where a clip lies in its cut-scene.</summary>
public sealed class TimePointer(CutsceneClip clip, string trackName)
{
    public CutsceneClip Clip { get; } = clip;
    public string TrackName { get; } = trackName;
    public float Start => Clip.Start;
    public float End => Clip.Start + Clip.Length;
    internal bool Inside;

    internal bool Holds(float time) => Start == time || Start <= time && time < End;
}

/// <summary>
/// Plays the clips on the tracks below it. It runs on real time, as the game stands meanwhile. Objects below are groups with an
/// actor, tracks, and clips on the tracks; a clip may stop, pause or unload the cut-scene that it stands in.
/// </summary>
public class Cutscene : Motion
{
    public CutsceneSection[] Sections = [];
    public CutsceneWrap Wrap;
    public bool PlayAutomatically;

    /// <summary>What camera clips move. It is on while one of them runs.</summary>
    public Camera? Director;

    /// <summary>Played to its end.</summary>
    public EventList Finished = new();

    /// <summary>The next update jumps to <see cref="skipTime"/>, ends a pause, and clears both.</summary>
    public bool isSkip;
    public float skipTime;

    /// <summary>Parts of a second add up here without loss, so that clips end when waits of their length do.</summary>
    double time;
    float from,
        to;
    CutsceneWrap wrap;
    bool forwards = true,
        prepared;
    long startedIn = -1;

    /// <summary>Changes with each start, stop and jump, so that a walk over the clips notices when one of them has caused it.</summary>
    int run;

    /// <summary>All clips by their start: the order in which they begin.</summary>
    public List<TimePointer> SortedPointers { get; } = [];

    /// <summary>All clips as they are authored: the order in which they are updated, so that later tracks win.</summary>
    public List<TimePointer> Pointers { get; } = [];

    public float Time => (float)time;
    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }

    /// <summary>Where the last clip ends.</summary>
    public float Length
    {
        get
        {
            Prepare();
            var end = 0f;
            foreach (var pointer in Pointers)
                end = Math.Max(end, pointer.End);
            return end;
        }
    }

    /// <summary>Collects the clips. Playing does it when nobody has yet.</summary>
    public void Prepare()
    {
        if (prepared)
            return;
        prepared = true;
        foreach (var clip in Object.AllBelow<CutsceneClip>(inactive: true))
        {
            clip.Cutscene = this;
            Pointers.Add(new TimePointer(clip, clip.Track?.Name ?? clip.Name));
        }
        SortedPointers.AddRange(Pointers.OrderBy(pointer => pointer.Start));
    }

    public CutsceneSection? FindSection(string name) => Array.Find(Sections, section => section.Name == name);

    /// <summary>Backwards it begins at the end of the stretch.</summary>
    public void Play(float from = 0, float to = float.MaxValue, CutsceneWrap? wrap = null, bool forwards = true)
    {
        (this.from, this.to) = (from, Math.Min(to, Math.Max(from, Length)));
        this.wrap = wrap ?? Wrap;
        this.forwards = forwards;
        IsPlaying = true;
        IsPaused = false;
        startedIn = Clock.Frame;
        Jump(forwards ? from : this.to);
    }

    /// <summary>Clips go on being updated, at the same time again and again.</summary>
    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    /// <summary>Ends the clips that run.</summary>
    public void Stop()
    {
        run++;
        IsPlaying = IsPaused = false;
        foreach (var pointer in Pointers.ToArray())
            if (pointer.Inside)
                Leave(pointer, pointer.Clip.OnExit);
    }

    /// <summary>Takes out all clips of a track. Those that run end now: nothing would end them later.</summary>
    public void DisableTrack(string trackName)
    {
        foreach (var pointer in Pointers.FindAll(pointer => pointer.Inside && pointer.TrackName == trackName))
            Leave(pointer, pointer.Clip.OnExit);
        SortedPointers.RemoveAll(pointer => pointer.TrackName == trackName);
        Pointers.RemoveAll(pointer => pointer.TrackName == trackName);
    }

    /// <summary>The time has been shown: once a frame, also during a pause.</summary>
    protected virtual void OnSampled() { }

    /// <summary>A skip is carried out.</summary>
    protected virtual void OnSkipped() { }

    public override void OnEnabled()
    {
        base.OnEnabled();
        if (PlayAutomatically)
            Play();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        Stop();
    }

    protected override void Advance(double seconds)
    {
        if (!IsPlaying || startedIn == Clock.Frame)
            return;
        if (isSkip)
        {
            var goal = skipTime;
            isSkip = false;
            skipTime = 0;
            IsPaused = false;
            OnSkipped();
            Jump(goal);
        }
        else if (IsPaused)
            Update();
        else
            Go(seconds);
        OnSampled();
    }

    void Go(double seconds)
    {
        var end = forwards ? to : from;
        var next = forwards ? Math.Min(time + seconds, end) : Math.Max(time - seconds, end);
        var thisRun = run;
        if (forwards)
            Forwards((float)next);
        else
            Backwards((float)next);
        if (run != thisRun || IsPaused)
            return;
        time = next;
        Update();
        if (run != thisRun || IsPaused || Time != end)
            return;
        if (wrap == CutsceneWrap.Loop && to > from)
            Jump(forwards ? from : to);
        else if (wrap == CutsceneWrap.PingPong && to > from)
            forwards = !forwards;
        else
        {
            Stop();
            Finished.Fire();
        }
    }

    /// <summary>Begins and ends clips in the order in which time passes them, also those that are shorter than a frame.</summary>
    void Forwards(float next)
    {
        var thisRun = run;
        var before = Time;
        for (var i = 0; i < SortedPointers.Count; i++)
        {
            var pointer = SortedPointers[i];
            // One that begins where a pause began may still be waiting for its turn.
            if (pointer.Inside || pointer.Start > next || pointer.Start <= before && pointer.End <= before)
                continue;
            LeaveUpTo(pointer.Start);
            time = Math.Max(before, pointer.Start);
            if (run == thisRun)
                Enter(pointer);
            if (run != thisRun || IsPaused)
                return;
        }
        LeaveUpTo(next);

        void LeaveUpTo(float end)
        {
            for (var i = 0; i < Pointers.Count && run == thisRun; i++)
                if (Pointers[i] is { Inside: true } pointer && pointer.End <= end)
                    Leave(pointer, pointer.Clip.OnExit, pointer.Clip.Length);
        }
    }

    void Backwards(float next)
    {
        var thisRun = run;
        var before = Time;
        for (var i = SortedPointers.Count - 1; i >= 0; i--)
        {
            var pointer = SortedPointers[i];
            if (!pointer.Inside && pointer.End <= before && pointer.End >= next)
            {
                time = pointer.End;
                Enter(pointer);
            }
            if (run == thisRun && pointer.Inside && pointer.Start > next)
                Leave(pointer, pointer.Clip.OnReverse, 0);
            if (run != thisRun || IsPaused)
                return;
        }
    }

    /// <summary>Clips on the way neither begin nor end; those of the engine still leave things as they stand after them.</summary>
    void Jump(float to)
    {
        var thisRun = ++run;
        foreach (var pointer in Pointers.ToArray())
            if (pointer.Inside && !pointer.Holds(to) && run == thisRun)
                if (to < pointer.Start)
                    Leave(pointer, pointer.Clip.OnReverse);
                else
                    Leave(pointer, pointer.Clip.OnExit, pointer.Clip.Length);
        foreach (var pointer in SortedPointers.ToArray())
        {
            if (run != thisRun)
                return;
            time = to;
            if (pointer.Inside)
                continue;
            if (pointer.Holds(to))
                Enter(pointer);
            else if (pointer.End <= to)
                Call(pointer.Clip, pointer.Clip.OnPassed);
        }
        if (run != thisRun)
            return;
        time = to;
        Update();
    }

    void Update()
    {
        var thisRun = run;
        for (var i = 0; i < Pointers.Count && run == thisRun; i++)
            if (Pointers[i] is { Inside: true } pointer)
                Update(pointer.Clip, Math.Clamp(Time - pointer.Start, 0, pointer.Clip.Length));
    }

    static void Update(CutsceneClip clip, float time)
    {
        try
        {
            clip.OnUpdate(time);
        }
        catch (Exception e)
        {
            World.Report(clip, nameof(CutsceneClip.OnUpdate), e);
        }
    }

    static void Enter(TimePointer pointer)
    {
        pointer.Inside = true;
        Call(pointer.Clip, pointer.Clip.OnEnter);
    }

    /// <param name="last">Where in the clip it is left, for a last update.</param>
    static void Leave(TimePointer pointer, Action hook, float? last = null)
    {
        if (last is { } time)
            Update(pointer.Clip, time);
        pointer.Inside = false;
        Call(pointer.Clip, hook);
    }

    static void Call(CutsceneClip clip, Action hook)
    {
        if (clip.Lives())
            World.Guard(clip, hook.Method.Name, hook);
    }
}
