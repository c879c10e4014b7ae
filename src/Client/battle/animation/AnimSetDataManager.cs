using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Where a unit plays its actions; the table names a set for each.</summary>
public enum AnimSetType
{
    Character,
    Lobby,
    Monster,
}

/// <summary>Loads the units' stored animation sets, each once: a record is shared by all that play it, and nobody changes it.</summary>
public sealed class AnimSetDataManager : Singleton<AnimSetDataManager>
{
    readonly Dictionary<(AnimSetType, int), AnimSetData> loaded = [];

    /// <summary>Sets of actors that the table doesn't know.</summary>
    readonly Dictionary<string, AnimSetData> loadedByName = [];

    /// <summary>Nothing when the table or the resources lack the set, or when it can't be read; the next call tries again.</summary>
    public AnimSetData? GetAnimSet(AnimSetType type, int unitTableID) =>
        CheckHasAnimSetData(type, unitTableID) ?? GetAnimSetBinaryData(type, unitTableID);

    /// <summary>The set if it has been loaded already.</summary>
    public AnimSetData? CheckHasAnimSetData(AnimSetType type, int unitTableID) => loaded.GetValueOrDefault((type, unitTableID));

    /// <summary>Loads the set, and keeps it for all who ask later.</summary>
    public AnimSetData? GetAnimSetBinaryData(AnimSetType type, int unitTableID)
    {
        var row = Tables.GetAnimSetBinaryNameTable(unitTableID);
        var path = type switch
        {
            AnimSetType.Character => row?.character_anim,
            AnimSetType.Lobby => row?.lobby_anim,
            _ => row?.monster_anim,
        };
        if (Read(path) is not { } set)
            return null;
        set.unitTableID = unitTableID;
        return loaded[(type, unitTableID)] = set;
    }

    static AnimSetData? Read(string? path)
    {
        if (Resources.Load<TextAsset>($"{path}_Bin") is not { } asset)
        {
            if (path != null && !UGameStatices.IsNullString(path))
                Log.ErrorOnce($"The animation set {path} is missing");
            return null;
        }
        var set = AnimSetFile.Read(asset.Bytes);
        if (set == null)
            Log.ErrorOnce($"{path}_Bin is no animation set");
        return set;
    }

    /// <summary>By the set's own name, for actors that are no units: the last piece of its path.</summary>
    public AnimSetData? GetAnimSet(string name)
    {
        foreach (var row in Tables.GetAnimSetBinaryNameTableList())
        {
            if (row.GetCharacterAnimName() == name)
                return GetAnimSet(AnimSetType.Character, row.id);
            if (row.GetLobbyAnimName() == name)
                return GetAnimSet(AnimSetType.Lobby, row.id);
            if (row.GetMonsterAnimName() == name)
                return GetAnimSet(AnimSetType.Monster, row.id);
        }
        if (!loadedByName.TryGetValue(name, out var known) && (known = Read($"animset/{name}")) != null)
            loadedByName.Add(name, known);
        return known;
    }
}
