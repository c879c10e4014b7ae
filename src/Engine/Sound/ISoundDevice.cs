namespace Kestrin.Engine;

/// <summary>Where sounds go: loudspeakers, or nowhere.</summary>
public interface ISoundDevice : IDisposable
{
    /// <summary>A voice begins. From now on the device follows what it says of itself.</summary>
    void Play(Voice voice);
}

/// <summary>Plays nothing and remembers what began last, for tests. Times are the same as with loudspeakers.</summary>
public sealed class NoSound : ISoundDevice
{
    const int Most = 1000;

    /// <summary>No voices: each holds on to its source, and so to a whole scene.</summary>
    public List<AudioClip> Played { get; } = [];

    public void Play(Voice voice)
    {
        if (Played.Count == Most)
            Played.RemoveRange(0, Most / 2);
        Played.Add(voice.Clip);
    }

    public void Dispose() { }
}
