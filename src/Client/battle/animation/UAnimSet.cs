using System.Text.Json;
using System.Xml.Linq;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The actions of a unit as they are played. The game builds it from the stored form; tools also read and edit it.</summary>
public sealed partial class UAnimSet
{
    readonly List<UAnimSequence> actionSequences = [];

    /// <summary>The set was built without notifies.</summary>
    public bool isIgnoreNotifyAsset { get; private set; }

    public IReadOnlyList<UAnimSequence> ActionSequences => actionSequences;

    public int GetSequenceCount() => actionSequences.Count;

    public UAnimSequence? GetActionSequenceByIndex(int index) => actionSequences.ElementAtOrDefault(index);

    /// <summary>The first one of this name.</summary>
    public UAnimSequence? GetActionSequenceByName(string name) => actionSequences.Find(action => action.Name == name);

    public void LoadFromBinary(AnimSetData? animSetData, bool bIgnoreNotifyAssets)
    {
        isIgnoreNotifyAsset = bIgnoreNotifyAssets;
        foreach (var record in animSetData?.sequenceDataList ?? [])
        {
            var action = new UAnimSequence();
            LoadActionSequence(record, action);
            actionSequences.Add(action);
        }
    }

    /// <summary>From the XML form. A notify of an unknown kind is reported and left out.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void LoadFromFile(TextAsset textAsset, bool bIgnoreNotifyAssets)
    {
        isIgnoreNotifyAsset = bIgnoreNotifyAssets;
        if (textAsset.Text != "")
            LoadActions(XElement.Parse(textAsset.Text));
    }

    /// <summary>From the JSON form. A mistake is reported, and the actions before it stay.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void LoadFromFileJSON(TextAsset textAsset, bool bIgnoreNotifyAssets)
    {
        isIgnoreNotifyAsset = bIgnoreNotifyAssets;
        if (textAsset.Text == "")
            return;
        var set = AnimSetText.JsonAsXml(textAsset.Text, out JsonException? mistake);
        try
        {
            LoadActions(set);
        }
        catch (FormatException e)
        {
            Log.Warn(e.Message);
        }
        if (mistake != null)
            Log.Warn(mistake.Message);
    }

    void LoadActions(XElement set)
    {
        foreach (var element in AnimSetText.ActionsOf(set))
        {
            var action = new UAnimSequence();
            LoadActionSequence(element, action);
            actionSequences.Add(action);
        }
    }

    /// <summary>Reads one action from its XML form. The caller adds it to a set.</summary>
    public void LoadActionSequence(XElement element, UAnimSequence sequence)
    {
        var record = AnimSetText.ReadAction(element);
        if (!isIgnoreNotifyAsset)
            record.notifyList = AnimSetText.ReadNotifies(element, kind => Log.Warn($"found not anim notify class - {kind}"));
        LoadActionSequence(record, sequence);
    }

    /// <summary>Reads one action from its JSON form. A mistake throws, and leaves the action as it was.</summary>
    public void LoadActionSequenceJSON(string json, UAnimSequence sequence) =>
        LoadActionSequence(AnimSetText.JsonActionAsXml(json), sequence);

    void LoadActionSequence(AnimSetSequenceData record, UAnimSequence sequence)
    {
        sequence.LoadAnimSequenceValue(record);
        if (isIgnoreNotifyAsset)
            return;
        sequence.ReserveNotifyCountForLoad(record.notifyList.Count);
        foreach (var stored in record.notifyList)
            if (UAnimNotifySystem.CreateNotify(stored) is { } notify)
                sequence.AddNotifyForLoad(notify);
    }

    /// <summary>Appends an action that is named after its clip, with "_0" behind it as often as the name is taken.</summary>
    /// <param name="length">Seconds.</param>
    [Obsolete(Uncalled.SoFar)]
    public UAnimSequence AddActionSequence(string animName, float length)
    {
        var name = animName;
        while (GetActionSequenceByName(name) != null)
            name += "_0";
        var action = new UAnimSequence();
        action.Data.name = name;
        action.Data.linkAnimName = animName;
        action.Data.frameLength = (int)(length * UAnimNotifySystem.ANIMATION_FPS);
        actionSequences.Add(action);
        return action;
    }

    public bool RemoveActionSequence(UAnimSequence sequence) => actionSequences.Remove(sequence);

    /// <summary>False, and nothing changes, unless both actions exist.</summary>
    [Obsolete(Uncalled.SoFar)]
    public bool SwapAnimSequence(int indexA, int indexB)
    {
        if (GetActionSequenceByIndex(indexA) is not { } a || GetActionSequenceByIndex(indexB) is not { } b)
            return false;
        actionSequences[indexA] = b;
        actionSequences[indexB] = a;
        return true;
    }

    public void Dispose()
    {
        for (var i = actionSequences.Count - 1; i >= 0; i--)
            actionSequences[i].Dispose();
        actionSequences.Clear();
    }
}
