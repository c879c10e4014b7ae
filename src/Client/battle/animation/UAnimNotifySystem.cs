using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Turns stored sets into played ones, once for all their actors, and knows the kinds of notifies.</summary>
public static class UAnimNotifySystem
{
    /// <summary>In which all frames of actions are counted.</summary>
    public const float ANIMATION_FPS = 30;

    static readonly Dictionary<AnimSetData, UAnimSet> dicAnimSet = [];

    /// <summary>The assets that were loaded ahead for each set, and are released with it.</summary>
    static readonly Dictionary<AnimSetData, UAnimSet.FNotifyAssets> dicNotifyAssets = [];

    /// <summary>The class for each stored record.</summary>
    static readonly Dictionary<Type, Type> kinds = typeof(UAnimNotify)
        .Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(UAnimNotify)) && !type.IsAbstract)
        .ToDictionary(RecordOf);

    /// <summary>Whoever asks first decides whether the set carries notifies; those of lobby units don't.</summary>
    public static UAnimSet GetAnimSet(AnimSetData record, bool ignoresNotifies = false)
    {
        if (!dicAnimSet.TryGetValue(record, out var set))
        {
            set = CreateAnimSet();
            set.LoadFromBinary(record, ignoresNotifies);
            dicAnimSet.Add(record, set);
        }
        return set;
    }

    /// <summary>An empty one, which is not kept here.</summary>
    public static UAnimSet CreateAnimSet() => new();

    public static UAnimSetInstance CreateAnimSetInstance(AnimSetData record, bool ignoresNotifies = false) =>
        new(GetAnimSet(record, ignoresNotifies));

    /// <summary>Begins to load what the set's notifies show and play. Assets that no bundle holds are left out.</summary>
    public static FLoadAssetOperation[] PreLoadAnimSetAssetBundles(AnimSetData record, bool ignoresNotifies = false)
    {
        if (ignoresNotifies)
            return [];
        if (!dicNotifyAssets.TryGetValue(record, out var assets))
            dicNotifyAssets[record] = assets = new UAnimSet.FNotifyAssets(record);
        return assets.LoadNotifyAssets();
    }

    /// <summary>Nothing for a record without a kind, or of another one than it says.</summary>
    public static UAnimNotify? CreateNotify(AnimSetNotifyData record)
    {
        var stored = record.GetType();
        if (record.notifyType != NotifyKinds.NameOf(stored) || !kinds.TryGetValue(stored, out var kind))
            return null;
        var notify = (UAnimNotify)Activator.CreateInstance(kind)!;
        notify.LoadNotifyValue(record);
        return notify;
    }

    /// <summary>Gives up the played set and the assets that were loaded for it.</summary>
    public static void RemoveAtAnimSet(AnimSetData record)
    {
        if (dicAnimSet.Remove(record, out var set))
            set.Dispose();
        if (dicNotifyAssets.Remove(record, out var assets))
            assets.Dispose();
    }

    /// <summary>When a scene is left.</summary>
    public static void Reset()
    {
        foreach (var record in dicAnimSet.Keys.Union(dicNotifyAssets.Keys).ToArray())
            RemoveAtAnimSet(record);
    }

    static Type RecordOf(Type kind)
    {
        while (!kind.IsGenericType || kind.GetGenericTypeDefinition() != typeof(UAnimNotify<>))
            kind = kind.BaseType!;
        return kind.GetGenericArguments()[0];
    }
}
