using System.Xml.Linq;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Turns one animation set from its XML form into the stored form, among the player's data, and reads it back for a look. It keeps
/// only the notifies of an actor's state; the Studio builds the game's own sets, with all kinds.
/// </summary>
public sealed class MakeBinary : Component
{
    public const string OutputFile = "Resources/char_animset.bin";

    public Button? makeBtn,
        loadBtn;
    public TextAsset? textAsset;

    /// <summary>Lists the set's actions.</summary>
    public Label? resultLabel;

    /// <summary>What was made or loaded last.</summary>
    public AnimSetData? animSetData { get; private set; }

    public override void OnCreated()
    {
        makeBtn?.Clicked.Set(Make);
        loadBtn?.Clicked.Set(Load);
    }

    public void Make()
    {
        animSetData = textAsset is { Text: not "" } ? Convert(XElement.Parse(textAsset.Text)) : new();
        BinarySerialize(animSetData, OutputFile);
        Report();
    }

    static AnimSetData Convert(XElement text)
    {
        var set = AnimSetText.FromXml(text, unknownKind: _ => { });
        // The set's count is what its last action says of its notifies.
        set.count = (int?)AnimSetText.ActionsOf(text).LastOrDefault()?.Elements().FirstOrDefault()?.Attribute("Count") ?? 0;
        foreach (var action in set.sequenceDataList)
            action.notifyList.RemoveAll(notify =>
                notify is not (NotifyState or NotifyMovable or NotifyHittable or NotifyRotateSpeed)
            );
        return set;
    }

    public void Load()
    {
        animSetData = BinaryDeserialize(OutputFile);
        Report();
    }

    void Report()
    {
        var actions = animSetData?.sequenceDataList.Select(action => $"{action.name}: {action.notifyList.Count} notifies") ?? [];
        resultLabel?.Text = string.Join('\n', actions.Prepend(OutputFile));
    }

    public static void BinarySerialize(AnimSetData record, string path) => Storage.Data.Write(path, AnimSetFile.Write(record));

    /// <summary>Null for a file that is missing or holds no whole set.</summary>
    public static AnimSetData? BinaryDeserialize(string path) =>
        Storage.Data.Read(path) is { } file ? AnimSetFile.Read(file) : null;
}
