using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What the triggers, events and points of a stage's script all ask of the battle.</summary>
static class StageScript
{
    /// <summary>The battle's own list: walk it without killing or spawning anybody.</summary>
    /// <summary>The battle's time of this frame.</summary>
    /// <summary>The first living monster that came from a point with this key.</summary>
    /// <summary>Makes the component's collider, when it has one, a volume that tells who walks in.</summary>
    public static Collider? PrepareVolume(Component owner, bool isOpen)
    {
        var volume = owner.Get<Collider>();
        volume?.IsTrigger = true;
        volume?.Enabled = isOpen;
        return volume;
    }

    /// <summary>Authored lists may have empty places, and what is switched off takes no part.</summary>
    public static bool IsLive([NotNullWhen(true)] Component? part) => part.Lives() && part.Object.ActiveSelf;

    /// <summary>A hand above the ground below a position, where a circle can lie.</summary>
    public static Vector3 OverGround(Vector3 position)
    {
        var above = position + Vector3.UnitY * 10;
        return UGameStatices.RaycastBestBaseCollider(above, -Vector3.UnitY, float.PositiveInfinity, out var hit)
            ? hit.Point + Vector3.UnitY * 0.1f
            : above;
    }
}
