using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>How a trigger or an event chooses among its groups and their points.</summary>
[AuthoredRecord]
public sealed class ASpawnTypeInfo
{
    public enum ESpawnGroupType
    {
        /// <summary>All groups.</summary>
        Normal,

        /// <summary>Some groups, drawn by lot.</summary>
        RandomGroup,

        /// <summary>Each group with a chance of its own.</summary>
        RandomExecute,

        /// <summary>Some points of every group, drawn by lot.</summary>
        RandomSpawn,
    }

    public ESpawnGroupType spawnType;
    public int randomGroupSpawnCount = 1;

    /// <summary>In percent, for the group at the same place of the list; a missing entry counts as 0.</summary>
    public List<float> randomExecuteValue = [];

    /// <summary>How many points to draw in the group at the same place of the list; a missing entry counts as 0.</summary>
    public List<int> randomSpawnMonsterCount = [];
}

/// <summary>Points that spawn together.</summary>
public class ASpawnGroup : Component
{
    /// <summary>How triggers and events name it.</summary>
    public int groupID;

    /// <summary>A note of the author; the count that is drawn comes from the trigger.</summary>
    public int randomCount = 1;
    public ASpawnPointBase?[] spawnPoins = [];

    public ASpawnPointBase?[] GetUseSpawnPoints(ASpawnTypeInfo.ESpawnGroupType processType, int randomCount) =>
        processType == ASpawnTypeInfo.ESpawnGroupType.RandomSpawn
            ? [.. Draw([.. spawnPoins.Where(point => point != null)], randomCount)]
            : spawnPoins;

    /// <summary>Takes up to so many out of the lot, in the order in which they are drawn.</summary>
    internal static List<T> Draw<T>(List<T> lot, int count)
    {
        var drawn = new List<T>();
        while (drawn.Count < count && lot.Count > 0)
        {
            var index = Rng.Int(0, lot.Count);
            drawn.Add(lot[index]);
            lot.RemoveAt(index);
        }
        return drawn;
    }
}
