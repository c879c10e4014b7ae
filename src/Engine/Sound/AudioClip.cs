using System.Buffers.Binary;

namespace Kestrin.Engine;

/// <summary>A sound or a piece of music: OGG Vorbis as it came from its file, or samples.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>The channels and frames per second of everything that is heard.</summary>
    public const int Channels = 2,
        Rate = 44100;

    /// <summary>Longer clips are decoded while they play, in seconds.</summary>
    const double LongestWhole = 12;

    readonly byte[] ogg = [];
    readonly short[]? samples;
    (double Length, int Rate)? measures;

    public AudioClip(byte[] ogg) => this.ogg = ogg;

    /// <summary>From frames of a left and a right sample.</summary>
    public AudioClip(short[] samples, int rate = Rate)
    {
        this.samples = samples;
        measures = ((double)samples.Length / Channels / rate, rate);
    }

    /// <summary>Further takes of the same sound. Chance chooses one whenever it begins, so that no two blows or clicks in a row are equal.</summary>
    public AudioClip[] Takes { get; init; } = [];

    int lastTake;

    /// <summary>In seconds, of several takes the longest; 0 for a damaged file.</summary>
    public double Length => Takes.Aggregate(Measures.Length, (longest, take) => Math.Max(longest, take.Length));

    /// <summary>Frames per second of this clip.</summary>
    public int FrameRate => Measures.Rate;

    (double Length, int Rate) Measures => measures ??= Measure();

    internal bool IsLong => Length > LongestWhole;

    /// <summary>Any take but the last one.</summary>
    internal AudioClip NextTake()
    {
        if (Takes.Length == 0)
            return this;
        // Not from the game's own chance: what is heard must not change how a seed's battle goes.
        lastTake = (lastTake + 1 + Random.Shared.Next(Takes.Length)) % (Takes.Length + 1);
        return lastTake == 0 ? this : Takes[lastTake - 1];
    }

    /// <summary>Reads the samples from the start on; nothing while they are still being decoded.</summary>
    internal ClipReader? Open()
    {
        if (samples != null)
            return new SampleReader(samples);
        if (Length == 0)
            return new SampleReader([]);
        if (IsLong)
            return new OggReader(ogg);
        return DecodedClips.Find(this) is { } whole ? new SampleReader(whole) : null;
    }

    /// <summary>All its frames, a left and a right sample each.</summary>
    public short[] Decode()
    {
        if (samples != null)
            return samples;
        using var reader = new OggReader(ogg);
        var all = new short[(int)(Measures.Length * FrameRate + 0.5) * Channels];
        var part = new float[8192];
        for (int at = 0, count; at < all.Length && (count = reader.Read(part)) > 0; at += count)
        for (var i = 0; i < count && at + i < all.Length; i++)
            all[at + i] = (short)(Math.Clamp(part[i], -1, 1) * short.MaxValue);
        return all;
    }

    /// <summary>
    /// The first page tells the rate, the last one the number of frames. No decoder has to start for that, as the length is asked
    /// for in the middle of a frame.
    /// </summary>
    (double, int) Measure()
    {
        const int page = 27;
        var mark = "OggS"u8;
        var last = ogg.AsSpan().LastIndexOf(mark);
        if (last >= 0 && last + 14 <= ogg.Length && ogg.Length > page && ogg.AsSpan().StartsWith(mark))
        {
            var head = ogg.AsSpan(Math.Min(ogg.Length, page + ogg[page - 1]));
            if (head.Length >= 16 && head[1..].StartsWith("vorbis"u8))
            {
                var rate = BinaryPrimitives.ReadInt32LittleEndian(head[12..]);
                var frames = BinaryPrimitives.ReadInt64LittleEndian(ogg.AsSpan(last + 6));
                if (rate > 0 && frames > 0)
                    return ((double)frames / rate, rate);
            }
        }
        if (ogg.Length > 0)
            Log.Error($"The sound '{Name}' is damaged");
        return (0, Rate);
    }
}
