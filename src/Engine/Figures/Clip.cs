using System.Numerics;

namespace Kestrin.Engine;

public enum WrapMode
{
    Once,
    Loop,
}

/// <summary>Calls a method on the components of the animated object when the clip reaches this time.</summary>
public sealed record ClipEvent(float Time, string Method, object? Argument = null);

/// <summary>
/// A movement with a name: bones of a figure frame by frame, and values of objects and widgets along curves.
/// </summary>
public sealed class Clip : EngineObject
{
    public const int FramesPerSecond = 30;

    public float Length { get; init; }
    public WrapMode Wrap { get; init; }
    public BoneTrack[] Bones { get; init; } = [];
    public ValueTrack[] Values { get; init; } = [];

    /// <summary>Sorted by time.</summary>
    public ClipEvent[] Events { get; init; } = [];

    /// <summary>How brightly the glowing parts of a figure shine, frame by frame; always fully when empty.</summary>
    public float[] Glow { get; init; } = [];

    /// <summary>The same movement under another name.</summary>
    public Clip Named(string name) =>
        name == Name
            ? this
            : new Clip
            {
                Name = name,
                Length = Length,
                Wrap = Wrap,
                Bones = Bones,
                Values = Values,
                Events = Events,
                Glow = Glow,
            };
}

/// <summary>A bone, found by its name, frame by frame; an array of one stands for all frames, none leaves the bone at rest.</summary>
public sealed record BoneTrack(string Bone, Vector3[]? Positions, Quaternion[]? Turns, Vector3[]? Scales);

/// <summary>
/// A value below the animated object: "position", "angles", "scale", "active", or whatever a component of the object at this
/// path calls so ("alpha", "color", "size"). One curve for each part of the value.
/// </summary>
public sealed record ValueTrack(string Path, string Value, Curve[] Curves);
