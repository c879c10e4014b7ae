using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Preview;

/// <summary>A hero's 3D figure, values and skills, for preview windows.</summary>
public sealed class HeroSheet : UIBaseCtrl
{
    public UICharacterStatInform unitInform;
    public UIChattingPreviewUnit unitPreview;

    /// <summary>Hidden for units that are only material.</summary>
    public SceneObject[] hideObjects;

    /// <summary>Stands in the place of what is hidden, and tells who such a unit is.</summary>
    public Label materialNote;

    /// <summary>Shows a kind of hero at its starting values. False for one that the tables don't know.</summary>
    public bool Show(int unitTableID) =>
        Tables.GetUnitTable(unitTableID) is { } row && Show(new UNetworkUnitData(0, row.id, row.grade, 0, 0), row.id);

    /// <param name="visualID">Its costume.</param>
    public bool Show(UNetworkUnitData hero, int visualID)
    {
        if (Tables.GetUnitTable(hero.unitTableID) is not { } row)
            return false;
        unitInform.SetCharacterStatByData(hero);
        unitPreview.SetUnitTebleID(row.id, visualID);
        var isMaterial = row.ExclusiveType != EXCLUSIVE_TYPE.None;
        foreach (var part in hideObjects)
            part.SetActive(!isMaterial);
        materialNote.Text = isMaterial ? Tables.GetGameStringTableText(row.note_ui_string) : "";
        return true;
    }
}
