using Kestrin.Data;

namespace Kestrin.Client.Battle;

/// <summary>One action with its notifies, in stored order.</summary>
public sealed record UAnimSequence(AnimSetSequenceData Data, UAnimNotify[] Notifies)
{
    public string Name => Data.name;

    /// <summary>It follows itself.</summary>
    public bool Loops => Data.nextActionName == Data.name;
}

/// <summary>The actions of a unit as they are played.</summary>
public sealed class UAnimSet
{
    readonly Dictionary<string, UAnimSequence> byName = [];

    internal UAnimSet(AnimSetData record, bool ignoresNotifies)
    {
        foreach (var action in record.sequenceDataList)
        {
            var notifies = ignoresNotifies ? [] : action.notifyList.Select(UAnimNotifySystem.CreateNotify).OfType<UAnimNotify>();
            byName.TryAdd(action.name, new UAnimSequence(action, [.. notifies]));
        }
    }

    public IReadOnlyCollection<UAnimSequence> ActionSequences => byName.Values;

    public UAnimSequence? GetActionSequenceByName(string name) => byName.GetValueOrDefault(name);
}
