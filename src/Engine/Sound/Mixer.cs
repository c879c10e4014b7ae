namespace Kestrin.Engine;

/// <summary>Turns voices into samples for a loudspeaker. Voices are added by the game, samples fetched by one other thread.</summary>
public sealed class Mixer : IDisposable
{
    const float Loud = 0.8f;

    /// <summary>Of the sum. Below 1, so that music and the blows of a crowded fight fit under full scale together.</summary>
    public float Volume { get; init; } = 0.85f;

    readonly List<Voice> added = [];
    readonly List<MixedVoice> playing = [];
    bool isClosed;

    /// <summary>Once nobody fetches samples any more, it keeps no voice: each holds on to its source, and so to a whole scene.</summary>
    public void Add(Voice voice)
    {
        lock (added)
            if (!isClosed)
                added.Add(voice);
    }

    /// <summary>Fills in the next frames, a left and a right sample each.</summary>
    public void Mix(Span<float> frames)
    {
        frames.Clear();
        lock (added)
        {
            foreach (var voice in added)
                playing.Add(new MixedVoice(voice));
            added.Clear();
        }
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            if (playing[i].AddTo(frames))
                continue;
            playing[i].Dispose();
            playing.RemoveAt(i);
        }
        // Many sounds at once exceed full scale: they are compressed instead of clipped.
        foreach (ref var sample in frames)
        {
            sample *= Volume;
            if (MathF.Abs(sample) is > Loud and var high)
                sample = MathF.CopySign(Loud + (1 - Loud) * MathF.Tanh((high - Loud) / (1 - Loud)), sample);
        }
    }

    public void Dispose()
    {
        lock (added)
        {
            isClosed = true;
            added.Clear();
        }
        foreach (var voice in playing)
            voice.Dispose();
        playing.Clear();
    }
}

/// <summary>One voice on its way through the mixer.</summary>
sealed class MixedVoice(Voice voice) : IDisposable
{
    readonly float[] block = new float[2048];
    ClipReader? reader;
    int at,
        count,
        jumps = voice.Jumps;
    float left,
        right,
        nextLeft,
        nextRight;

    /// <summary>Where between two frames of the clip the next frame for the loudspeaker lies.</summary>
    double between;

    /// <summary>As loud as the end of the last block was; changes are spread over a block, as a step would click.</summary>
    float gainLeft = -1,
        gainRight;

    /// <summary>False when nothing more is to come.</summary>
    internal bool AddTo(Span<float> frames)
    {
        if (reader == null)
        {
            if (voice.IsStopped)
                return false;
            if (voice.IsPaused || (reader = voice.Take.Open()) == null)
                return true;
            if (voice.Time > 0.5 || jumps > 0)
                Jump();
            else if (!Next() || !Next())
                return false;
        }
        else if (jumps != voice.Jumps)
            Jump();

        var silent = voice.IsPaused || voice.IsStopped;
        if (silent && gainLeft <= 0 && gainRight <= 0)
            return !voice.IsStopped;
        var volume = silent ? 0 : voice.Volume;
        float toLeft = volume * Math.Min(1, 1 - voice.Pan),
            toRight = volume * Math.Min(1, 1 + voice.Pan);
        if (gainLeft < 0)
        {
            // A loop begins in the middle of the sound that it ends with, which would click out of silence.
            gainLeft = voice.Loops ? 0 : toLeft;
            gainRight = voice.Loops ? 0 : toRight;
        }
        float stepLeft = (toLeft - gainLeft) / frames.Length * 2,
            stepRight = (toRight - gainRight) / frames.Length * 2;
        var speed = Math.Max(0, voice.Pitch) * voice.Take.FrameRate / AudioClip.Rate;
        for (var i = 0; i < frames.Length; i += 2)
        {
            gainLeft += stepLeft;
            gainRight += stepRight;
            frames[i] += (left + (nextLeft - left) * (float)between) * gainLeft;
            frames[i + 1] += (right + (nextRight - right) * (float)between) * gainRight;
            for (between += speed; between >= 1; between--)
                if (!Next())
                    return false;
        }
        gainLeft = toLeft;
        gainRight = toRight;
        return true;
    }

    void Jump()
    {
        jumps = voice.Jumps;
        reader!.Seek((long)(voice.Time * voice.Take.FrameRate));
        at = count = 0;
        Next();
        Next();
    }

    bool Next()
    {
        if (at == count)
        {
            at = 0;
            count = reader!.Read(block);
            if (count == 0 && voice.Loops)
            {
                reader.Seek(0);
                count = reader.Read(block);
            }
            if (count == 0)
                return false;
        }
        (left, right) = (nextLeft, nextRight);
        nextLeft = block[at];
        nextRight = block[at + 1];
        at += 2;
        return true;
    }

    public void Dispose() => reader?.Dispose();
}
