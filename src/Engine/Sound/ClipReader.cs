using NVorbis;

namespace Kestrin.Engine;

/// <summary>Reads a clip's frames one after the other: a left and a right sample each, 1 being full scale.</summary>
abstract class ClipReader : IDisposable
{
    /// <summary>The number of samples that were read; 0 at the end.</summary>
    internal abstract int Read(Span<float> into);

    internal abstract void Seek(long frame);

    public virtual void Dispose() { }
}

sealed class SampleReader(short[] samples) : ClipReader
{
    int at;

    internal override int Read(Span<float> into)
    {
        var count = Math.Min(into.Length, samples.Length - at);
        for (var i = 0; i < count; i++)
            into[i] = samples[at + i] * (1f / short.MaxValue);
        at += count;
        return count;
    }

    internal override void Seek(long frame) => at = (int)Math.Clamp(frame * AudioClip.Channels, 0, samples.Length);
}

sealed class OggReader(byte[] file) : ClipReader
{
    VorbisReader reader = Open(file);
    float[] raw = [];

    internal override int Read(Span<float> into)
    {
        if (reader.Channels == AudioClip.Channels)
            return reader.ReadSamples(into);
        var frames = into.Length / AudioClip.Channels;
        if (raw.Length != frames * reader.Channels)
            raw = new float[frames * reader.Channels];
        frames = reader.ReadSamples(raw) / reader.Channels;
        var right = Math.Min(1, reader.Channels - 1);
        for (var i = 0; i < frames; i++)
        {
            into[i * 2] = raw[i * reader.Channels];
            into[i * 2 + 1] = raw[i * reader.Channels + right];
        }
        return frames * AudioClip.Channels;
    }

    internal override void Seek(long frame)
    {
        // Near the end, and in files with small flaws, the reader refuses a place: then it starts earlier and skips the rest.
        for (var from = Math.Min(frame, reader.TotalSamples - 1); from > 0; from -= reader.SampleRate / 2)
            try
            {
                reader.SeekTo(from);
                Skip(frame - from);
                return;
            }
            catch (InvalidDataException) { }
        reader.Dispose();
        reader = Open(file);
        Skip(frame);
    }

    void Skip(long frames)
    {
        var rest = new float[4096];
        for (
            int count;
            frames > 0 && (count = Read(rest.AsSpan(0, (int)Math.Min(rest.Length, frames * AudioClip.Channels)))) > 0;

        )
            frames -= count / AudioClip.Channels;
    }

    static VorbisReader Open(byte[] file) => new(new MemoryStream(file, writable: false));

    public override void Dispose() => reader.Dispose();
}
