using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// Plays the clips of one object, in scaled time unless told otherwise. Figures are posed anew from their rest pose in every frame, also when
/// nothing moves, so that code may add to bones in late hooks.
/// </summary>
public class ClipPlayer : Component
{
    static readonly Roster roster = new();

    /// <summary>In stored order; the first and second are also addressed by position.</summary>
    public List<Clip> Clips = [];

    /// <summary>What plays when none is named; the first without it.</summary>
    public Clip? DefaultClip;

    /// <summary>Plays the default clip whenever the object appears.</summary>
    public bool PlayAutomatically = true;

    /// <summary>Keeps its pace while the game runs faster, slower or not at all.</summary>
    public bool RealTime;

    readonly List<ClipState> states = [];
    readonly List<ValueTarget> targets = [];
    readonly List<ClipState> queue = [];
    Figure? figure;
    bool isBound;
    int place;

    public ClipState? this[string name]
    {
        get
        {
            foreach (var state in All)
                if (state.Name == name)
                    return state;
            return null;
        }
    }

    public ClipState? this[int index] => index >= 0 && index < All.Count ? states[index] : null;

    /// <summary>The states follow the clips, which code and copies may have changed meanwhile.</summary>
    List<ClipState> All
    {
        get
        {
            for (var i = 0; i < Clips.Count; i++)
            {
                if (i < states.Count && states[i].Clip == Clips[i])
                    continue;
                var known = i;
                while (known < states.Count && states[known].Clip != Clips[i])
                    known++;
                var state = known < states.Count ? states[known] : new ClipState(Clips[i], this);
                if (known < states.Count)
                    states.RemoveAt(known);
                states.Insert(i, state);
            }
            if (states.Count > Clips.Count)
                states.RemoveRange(Clips.Count, states.Count - Clips.Count);
            return states;
        }
    }

    /// <summary>Adds a clip, or replaces the one of this name.</summary>
    public void AddClip(Clip clip, string? name = null)
    {
        clip = clip.Named(name ?? clip.Name);
        var old = Clips.FindIndex(other => other.Name == clip.Name);
        if (old < 0)
            Clips.Add(clip);
        else
            Clips[old] = clip;
    }

    /// <summary>Any clip, or this one. False for a clip that doesn't exist, and while the object is off: nobody shall wait for it.</summary>
    public bool IsPlaying(string? name = null)
    {
        if (!IsActive)
            return false;
        foreach (var state in states)
            if (state.Enabled && (name == null || state.Name == name))
                return true;
        return name == null && queue.Count > 0;
    }

    /// <summary>Ends the others and starts this one, at its end when its speed is below 0. What already plays goes on.</summary>
    public bool Play(string? name = null) => CrossFade(name, 0);

    /// <summary>Blends over from the present pose.</summary>
    public bool CrossFade(string? name, float seconds)
    {
        var state = name == null ? Default : this[name];
        if (state == null)
        {
            if (name != null)
                Log.Info($"{Object.Path} has no clip '{name}'");
            return false;
        }
        queue.Clear();
        Start(state, seconds);
        return true;
    }

    /// <summary>Plays it when everything that plays now has ended.</summary>
    public void Queue(string name)
    {
        if (this[name] is not { } state)
            return;
        if (IsPlaying())
            queue.Add(state);
        else
            Start(state, 0);
    }

    /// <summary>Shows its object and plays a clip from the start.</summary>
    public void Replay(string? name = null)
    {
        Object.SetActive(true);
        Stop();
        Play(name);
    }

    public void Stop()
    {
        queue.Clear();
        foreach (var state in states)
            Stop(state);
    }

    public void Stop(string name)
    {
        if (this[name] is { } state)
            Stop(state);
    }

    /// <summary>Poses the object at once as it stands at this time of the clip, without playing it.</summary>
    public void Sample(string name, float time)
    {
        if (this[name] is not { } state)
            return;
        Bind();
        time = Math.Clamp(time, 0, state.Length);
        if (!state.Enabled)
            state.Advance(time);
        if (!IsPlaying())
        {
            foreach (var other in states)
            {
                other.Holds = false;
                other.Share = 0;
            }
            state.Holds = true;
            state.Share = 1;
            state.Goal = 1;
        }
        if (figure != null)
        {
            Rest(figure, ref pose);
            Bones(state, time, pose);
            Apply(figure, pose);
            figure.Dimmed = Dimmed(state, time);
        }
        Values(state, time, 1);
        foreach (var target in targets)
            target.Write();
    }

    ClipState? Default
    {
        get
        {
            if (DefaultClip is not { } clip)
                return this[0];
            // It need not be listed with the others.
            if (this[clip.Name] == null)
                Clips.Add(clip);
            return this[clip.Name];
        }
    }

    void Start(ClipState state, float fade)
    {
        foreach (var other in states)
            if (other != state && (other.Enabled || other.Holds))
                if (fade > 0)
                {
                    other.Goal = 0;
                    other.Fade = fade;
                }
                else
                {
                    other.End(false);
                    other.Share = 0;
                }
        var alone = fade <= 0 || !states.Exists(other => other != state && other.Share > 0);
        if (!state.Enabled)
        {
            if (!state.Holds)
                state.Share = 0;
            state.Begin();
        }
        state.Goal = 1;
        state.Fade = fade;
        if (alone)
            state.Share = 1;
        Join();
    }

    internal void Join()
    {
        if (IsActive)
            roster.Add(this);
    }

    static void Stop(ClipState state)
    {
        // The pose stays until something else plays; the next start begins anew.
        if (state.Enabled)
            state.End(true);
        state.Goal = state.Share;
    }

    public override void OnEnabled()
    {
        Bind();
        if (!IsPlaying() && PlayAutomatically)
            Play();
        if (figure != null || IsPlaying())
            roster.Add(this);
    }

    public override void OnDisabled()
    {
        roster.Remove(this);
        Stop();
        // An object that is shown again starts from its rest pose.
        foreach (var state in states)
        {
            state.Holds = false;
            state.Share = 0;
        }
    }

    void Bind()
    {
        if (isBound)
            return;
        isBound = true;
        figure = Get<Figure>();
    }

    internal ValueTarget? Target(ValueTrack track)
    {
        var owner = track.Path == "" ? Object : Object.Child(track.Path) ?? Object.FindBelow(track.Path);
        var found = owner == null ? null : ValueTarget.Find(owner, track.Value);
        if (found == null)
        {
            Log.Warn($"{Object.Path}: a clip moves '{track.Value}' of '{track.Path}', which is not there");
            return null;
        }
        // Each clip would write its own value, and the last one would win over the blend.
        if (targets.Find(found.IsSameAs) is { } shared)
            return shared;
        targets.Add(found);
        return found;
    }

    internal static void StepAll() => roster.Walk();

    void Step()
    {
        var passed = (float)(RealTime ? Clock.RealDelta : Clock.Delta);
        for (var i = 0; i < states.Count; i++)
        {
            var state = states[i];
            if (state.Share != state.Goal && (state.Enabled || state.Holds))
                Blend(state, passed);
            if (!state.Enabled)
                continue;
            if (state.Written)
                state.Written = state.Fresh = false;
            else
                Advance(state, passed * state.Speed);
        }
        if (queue.Count > 0 && !states.Exists(static state => state.Enabled))
        {
            var next = queue[0];
            queue.RemoveAt(0);
            Start(next, 0);
        }
        Pose();
        if (figure == null && !IsPlaying())
            roster.Remove(this);
    }

    static void Blend(ClipState state, float passed)
    {
        state.Share = state.Fade <= 0 ? state.Goal : Vectors.Towards(state.Share, state.Goal, passed / state.Fade);
        if (state.Share == 0 && state.Goal == 0)
            state.End(false);
    }

    void Advance(ClipState state, float way)
    {
        var from = state.Time;
        var to = state.Time + way;
        var length = state.Length;
        var fresh = state.Fresh;
        state.Fresh = false;
        if (way == 0 && !fresh)
            return;
        var ends = way < 0 ? to <= 0 : to >= length;
        var runs = state.Runs;
        if (!ends || state.Wrap == WrapMode.Once)
        {
            to = Math.Clamp(to, 0, length);
            state.Advance(to);
            if (ends && way != 0)
                state.End(true);
            Fire(state, from, to, fresh, ends && way != 0 ? runs + 1 : runs);
            return;
        }
        // Each event fires once a pass; passes beyond the second of one frame are left out.
        var border = way < 0 ? 0 : length;
        var start = length - border;
        var rest = length > 0 ? (way < 0 ? length + to % length : to % length) : 0;
        state.Advance(rest);
        Fire(state, from, border, fresh, runs);
        if (state.Runs == runs)
            Fire(state, start, rest, true, runs);
    }

    /// <summary>Calls the events between two times; a handler that starts or stops the clip ends the walk.</summary>
    void Fire(ClipState state, float from, float to, bool withStart, int runs)
    {
        var events = state.Clip.Events;
        var forwards = to >= from;
        for (var i = 0; i < events.Length && state.Runs == runs; i++)
        {
            var e = events[forwards ? i : events.Length - 1 - i];
            var time = Math.Min(e.Time, state.Length);
            var passed = forwards ? time > from && time <= to : time < from && time >= to;
            if (passed || withStart && time == from)
                Object.Send(e.Method, e.Argument);
        }
    }

    // --- poses ---

    /// <summary>Scratch, shared by all players: one thread poses them one after another.</summary>
    static Placement[] pose = new Placement[64],
        other = new Placement[64];

    void Pose()
    {
        float weights = 0,
            dimmed = 0;
        foreach (var state in states)
        {
            if (state.Share <= 0 || !state.Enabled && !state.Holds)
                continue;
            var time = Math.Clamp(state.Time, 0, state.Length);
            weights += state.Share;
            Values(state, time, state.Share);
            if (figure == null)
                continue;
            var isFirst = weights == state.Share;
            Rest(figure, ref isFirst ? ref pose : ref other);
            Bones(state, time, isFirst ? pose : other);
            var share = state.Share / weights;
            dimmed += (Dimmed(state, time) - dimmed) * share;
            if (!isFirst)
                Mix(figure.Bones.Length, share);
        }
        foreach (var target in targets)
            target.Write();
        if (figure == null)
            return;
        if (weights == 0)
            Rest(figure, ref pose);
        Apply(figure, pose);
        figure.Dimmed = dimmed;
    }

    static void Rest(Figure figure, ref Placement[] into)
    {
        if (into.Length < figure.Rest.Length)
            into = new Placement[figure.Rest.Length];
        figure.Rest.CopyTo(into, 0);
    }

    static void Bones(ClipState state, float time, Placement[] into)
    {
        var frame = time * Clip.FramesPerSecond;
        var first = (int)frame;
        var part = frame - first;
        var tracks = state.Clip.Bones;
        for (var i = 0; i < tracks.Length; i++)
        {
            var bone = state.Binding.Bones[i];
            if (bone < 0)
                continue;
            ref var to = ref into[bone];
            var track = tracks[i];
            if (track.Turns is { } turns)
                to.Turn = turns.Length == 1 ? turns[0] : Quaternion.Lerp(At(turns, first), At(turns, first + 1), part);
            if (track.Positions is { } places)
                to.Position = places.Length == 1 ? places[0] : Vector3.Lerp(At(places, first), At(places, first + 1), part);
            if (track.Scales is { } scales)
                to.Scale = scales.Length == 1 ? scales[0] : Vector3.Lerp(At(scales, first), At(scales, first + 1), part);
        }

        static T At<T>(T[] values, int i) => values[Math.Min(i, values.Length - 1)];
    }

    static void Values(ClipState state, float time, float share)
    {
        var tracks = state.Clip.Values;
        for (var i = 0; i < tracks.Length; i++)
            state.Binding.Values[i]?.Add(tracks[i].Curves, time, share);
    }

    static float Dimmed(ClipState state, float time) =>
        state.Clip.Glow is { Length: > 0 } glow ? 1 - glow[Math.Min((int)(time * Clip.FramesPerSecond), glow.Length - 1)] : 0;

    static void Mix(int bones, float share)
    {
        for (var i = 0; i < bones; i++)
        {
            ref var a = ref pose[i];
            ref var b = ref other[i];
            a = new Placement(
                Vector3.Lerp(a.Position, b.Position, share),
                Quaternion.Lerp(a.Turn, b.Turn, share),
                Vector3.Lerp(a.Scale, b.Scale, share)
            );
        }
    }

    static void Apply(Figure figure, Placement[] from)
    {
        for (var i = 0; i < figure.Bones.Length; i++)
            figure.Bones[i].SetLocal(from[i].Position, from[i].Turn, from[i].Scale);
    }

    sealed class Roster() : Roster<ClipPlayer>("clips")
    {
        protected override ref int Place(ClipPlayer player) => ref player.place;

        protected override void Turn(ClipPlayer player) => player.Step();
    }
}
