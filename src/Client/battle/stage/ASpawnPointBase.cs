using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A spot of a stage's script where something comes into the battle. With a collider it is anywhere within that.</summary>
public class ASpawnPointBase : Component
{
    /// <summary>How far a monster from here looks for enemies; 0 leaves that to its AI.</summary>
    public float searchArea;

    /// <summary>The position for the spawn under way has been chosen.</summary>
    public bool IsUpdatePosition { get; set; }

    public override void OnCreated() => Get<Collider>()?.IsTrigger = true;

    public virtual Vector3 GetSpawnPosition(bool isRefresh)
    {
        if (Get<Collider>() is not { } area)
            return Transform.Position;
        var (min, max) = area.Bounds;
        return new Vector3(Rng.Float(min.X, max.X), Transform.Position.Y, Rng.Float(min.Z, max.Z));
    }

    public virtual Quaternion GetRotation(bool isRefresh) => Quaternion.Identity;

    public virtual Vector3 GetScale(bool isRefresh) => Vector3.One;

    public virtual bool IsInvalidData() => false;
}
