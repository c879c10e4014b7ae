using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What the triggers, events and points of a stage's script all ask of the battle.</summary>
static class StageScript
{
    public static AMonsterPawn[] Monsters => UGameplayInfo.instance?.SceneSpawnMonsters ?? [];

    /// <summary>The battle's time of this frame.</summary>
    public static float Delta => UGameplayInfo.instance?.ActorDeltaTime ?? (float)Clock.Delta;

    public static bool IsLeader(Collider collider) => collider.Get<ARemoteLeaderPawn>() != null;

    /// <summary>The first living monster that came from a point with this key.</summary>
    public static AMonsterPawn? FindLiving(int spawnKey)
    {
        foreach (var monster in Monsters)
            if (monster.Lives() && !monster.IsDeath && monster.spawnUniqueKey == spawnKey)
                return monster;
        return null;
    }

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

    /// <summary>Tells those of a list that take part. What they are told is handed in, so that no hit makes a closure.</summary>
    public static void Tell<TPart, TNews>(TPart?[] parts, TNews news, Action<TPart, TNews> tell)
        where TPart : Component
    {
        foreach (var part in parts)
            if (IsLive(part))
                tell(part, news);
    }

    /// <summary>A condition together with its second one, when it has one.</summary>
    public static bool Combine(bool own, bool? second, bool needsBoth) =>
        needsBoth ? own && second != false : own || second == true;

    public static bool HaveAllDied(int[] spawnKeys) =>
        ASpawnKismet.instance?.alreadyDeathMonsterKeys.IsSupersetOf(spawnKeys) == true;

    /// <summary>A notify that belongs to a point instead of an animation set.</summary>
    public static T? CreateNotify<T>(AnimSetNotifyData record)
        where T : UAnimNotify
    {
        record.notifyType = NotifyKinds.NameOf(record.GetType());
        return UAnimNotifySystem.CreateNotify(record) as T;
    }

    /// <summary>A hand above the ground below a position, where a circle can lie.</summary>
    public static Vector3 OverGround(Vector3 position)
    {
        var above = position + Vector3.UnitY * 10;
        return UGameStatices.RaycastBestBaseCollider(above, -Vector3.UnitY, float.PositiveInfinity, out var hit)
            ? hit.Point + Vector3.UnitY * 0.1f
            : above;
    }
}
