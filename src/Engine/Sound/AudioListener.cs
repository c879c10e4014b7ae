using System.Numerics;

namespace Kestrin.Engine;

/// <summary>The point from which sounds are heard. Of several the one that has been enabled longest counts.</summary>
public sealed class AudioListener : Component
{
    static readonly List<AudioListener> listening = [];

    /// <summary>Where the listener is now, and the direction to its right.</summary>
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
