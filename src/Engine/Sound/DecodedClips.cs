namespace Kestrin.Engine;

/// <summary>
/// The samples of short clips, decoded beside the game when one is first heard. When there are too many, those go that have not
/// been heard for the longest time.
/// </summary>
static class DecodedClips
{
    const long MostSamples = 16 << 20;

    static readonly Lock gate = new();
    static readonly Dictionary<AudioClip, LinkedListNode<(AudioClip Clip, Task<short[]> Samples)>> known = [];
    static readonly LinkedList<(AudioClip Clip, Task<short[]> Samples)> byUse = new();
    static long held;

    /// <summary>Nothing until they are ready; asking starts the work.</summary>
    internal static short[]? Find(AudioClip clip)
    {
        lock (gate)
        {
            if (known.TryGetValue(clip, out var node))
                byUse.Remove(node);
            else
            {
                known.Add(clip, node = new((clip, Task.Run(clip.Decode))));
                held += Size(clip);
            }
            byUse.AddFirst(node);
            while (held > MostSamples && byUse.Count > 1)
            {
                var oldest = byUse.Last!.Value.Clip;
                byUse.RemoveLast();
                known.Remove(oldest);
                held -= Size(oldest);
            }
            var samples = node.Value.Samples;
            if (samples.IsFaulted)
                return [];
            return samples.IsCompleted ? samples.Result : null;
        }
    }

    static long Size(AudioClip clip) => (long)(clip.Length * clip.FrameRate) * AudioClip.Channels;
}
