using System.Reflection;

namespace Kestrin.Data;

/// <summary>The stored record of each kind of notify, by the name that the game gives the kind.</summary>
public static class NotifyKinds
{
    const string Prefix = "UNotify_";

    static readonly Dictionary<string, Type> records = typeof(NotifyKinds)
        .Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(AnimSetNotifyData)) && !type.IsAbstract)
        .ToDictionary(NameOf);

    public static IReadOnlyDictionary<string, Type> Records => records;

    /// <summary>NotifyHit is UNotify_Hit; one kind has a second underscore.</summary>
    public static string NameOf(Type record) =>
        record == typeof(NotifyChangeMaterialLerp) ? Prefix + "ChangeMaterial_Lerp" : Prefix + record.Name["Notify".Length..];

    /// <summary>A new record of this kind with its type filled in, or null for a name that no kind has.</summary>
    public static AnimSetNotifyData? Create(string kind)
    {
        if (!records.TryGetValue(kind, out var type))
            return null;
        var record = (AnimSetNotifyData)Activator.CreateInstance(type)!;
        record.notifyType = kind;
        return record;
    }

    public static T Create<T>(int startFrame, int endFrame)
        where T : AnimSetNotifyData, new() =>
        new()
        {
            notifyType = NameOf(typeof(T)),
            startFrame = startFrame,
            endFrame = endFrame,
        };

    /// <summary>The assets that a notify names: each has to be loaded before it fires.</summary>
    public static IEnumerable<(UGameDefine.EPreLoadType Type, string Path)> AssetsOf(AnimSetNotifyData notify)
    {
        foreach (var field in notify.GetType().GetFields())
            if (
                field.GetCustomAttribute<AssetAttribute>() is { } asset
                && field.GetValue(notify) is { } value
                && value is not (0 or "" or "None")
            )
                yield return (asset.Type, value.ToString()!);
    }
}
