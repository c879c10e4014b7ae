using Kestrin.Engine;

namespace Kestrin.Studio.AnimSets;

/// <summary>The paths on which clips carry their actor along, a point a frame; in the game's axes x counts to the right.</summary>
static class RootMotion
{
    /// <summary>A clip that comes back to where it began only sways; it moves the figure, not the actor.</summary>
    public static bool Carries(ClipNote clip) => clip.Path.Length > 0 && clip.Path[^1].Length() > .05f;

    public static byte[] Write(IReadOnlyCollection<ClipNote> clips)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(clips.Count);
        foreach (var clip in clips)
        {
            writer.Write(clip.Name);
            writer.Write(clip.Path.Length);
            foreach (var point in clip.Path)
            foreach (var value in (ReadOnlySpan<float>)[-point.X, 0, point.Y])
                writer.Write(value);
        }
        return stream.ToArray();
    }
}
