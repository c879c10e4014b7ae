using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Keeps monsters that have fallen or are yet to come, by their row, out of sight and over all zones of a stage.</summary>
public sealed class AMonsterSpawnPool : BattleSingle<AMonsterSpawnPool>
{
    static readonly Vector3 parkingPlace = new(0, 500, 0);

    readonly Dictionary<int, FMonsterSpawnEntry> dicLevelMonsterFinder = [];

    sealed record FMonsterSpawnEntry(int levelMobTableID)
    {
        public readonly List<AMonsterPawn> activeMonsters = [];
        public readonly Stack<AMonsterPawn> unUseMonsters = [];
    }

    /// <summary>Builds one ahead, so that its first appearance costs no time.</summary>
    public void OnReservePool(int inLevelMobTableID, Vector3 inWorldPos)
    {
        if (
            !dicLevelMonsterFinder.ContainsKey(inLevelMobTableID)
            && GetMonsterPawn(EntryOf(inLevelMobTableID), inWorldPos) is { } pawn
        )
            OnReleaseMonsterPawn(pawn);
    }

    /// <summary>A monster that stands there, fresh from its tables; nothing, and a line in the log, when it can't be built.</summary>
    public AMonsterPawn? OnLoadSpawnMonster(int inLevelMobTableID, Vector3 inWorldPos, Quaternion inWorldRot)
    {
        if (GetMonsterPawn(EntryOf(inLevelMobTableID), inWorldPos) is not { } pawn)
            return null;
        // In play it belongs to the zone and ends with it, while the pool goes on.
        pawn.Object.SetParent(null);
        World.Active?.Take(pawn.Object);
        pawn.ActorPosition = inWorldPos;
        pawn.ActorRotation = inWorldRot;
        pawn.Object.SetActive(true);
        pawn.Object.Send(nameof(AActor.PreStart_InitializeCSV));
        return pawn;
    }

    /// <summary>One that is parked already is ignored.</summary>
    public void OnReleaseMonsterPawn(AMonsterPawn inPawn)
    {
        if (!dicLevelMonsterFinder.TryGetValue(inPawn.monsterTableID, out var entry) || !entry.activeMonsters.Remove(inPawn))
            return;
        Park(inPawn);
        entry.unUseMonsters.Push(inPawn);
    }

    FMonsterSpawnEntry EntryOf(int id)
    {
        if (!dicLevelMonsterFinder.TryGetValue(id, out var entry))
            dicLevelMonsterFinder.Add(id, entry = new FMonsterSpawnEntry(id));
        return entry;
    }

    AMonsterPawn? GetMonsterPawn(FMonsterSpawnEntry entry, Vector3 inPos)
    {
        entry.activeMonsters.RemoveAll(static monster => !monster.Lives());
        var pawn = entry.unUseMonsters.TryPop(out var parked) && parked.Lives() ? parked : Build(entry.levelMobTableID, inPos);
        if (pawn != null)
            entry.activeMonsters.Add(pawn);
        return pawn;
    }

    AMonsterPawn? Build(int id, Vector3 position)
    {
        var unit = UGameStatices.SpawnLevelMonsterPrefabToGameObject(id, position, Quaternion.Identity, "(Monster)");
        if (
            unit?.Get<UGameUnitPackage>()?.BuildMonsterPawn(id, ESpawnActorType.SPawn_Monster) != true
            || unit.Get<AMonsterPawn>() is not { } pawn
        )
        {
            Log.ErrorOnce($"The monster {id} can't be built: its rows or its figure are missing");
            World.Destroy(unit);
            return null;
        }
        unit.Send(nameof(AActor.PreStart));
        Park(pawn);
        return pawn;
    }

    void Park(AMonsterPawn pawn)
    {
        pawn.Object.SetActive(false);
        pawn.Object.SetParent(Object);
        pawn.Transform.LocalPosition = parkingPlace;
    }

    public override void OnDestroyed()
    {
        foreach (var entry in dicLevelMonsterFinder.Values)
        foreach (var pawn in entry.activeMonsters.Concat(entry.unUseMonsters))
            World.Destroy(pawn.Alive()?.Object);
        dicLevelMonsterFinder.Clear();
        base.OnDestroyed();
    }
}
