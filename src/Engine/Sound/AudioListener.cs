using System.Numerics;

namespace Kestrin.Engine;

/// <summary>The ears of the game. Of several the one that has listened for the longest time counts.</summary>
public sealed class AudioListener : Component
{
    static readonly List<AudioListener> listening = [];

    /// <summary>Where the ears are now, and what is to their right.</summary>
    internal static Vector3 Position { get; private set; }
    internal static Vector3 Right { get; private set; } = Vector3.UnitX;

    public static AudioListener? Current => listening.Count > 0 ? listening[0] : null;

    internal override void Attend(bool present)
    {
        if (!present)
            listening.Remove(this);
        else if (!listening.Contains(this))
            listening.Add(this);
        Place();
    }

    internal static void Place() =>
        (Position, Right) = Current is { } ears ? (ears.Transform.Position, ears.Transform.Right) : (Vector3.Zero, Vector3.UnitX);
}
