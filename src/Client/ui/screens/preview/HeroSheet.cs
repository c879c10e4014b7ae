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

    /// <summary>Shows a kind of hero at its starting values. Does nothing for one that the tables don't know.</summary>
    public void Show(int unitTableID)
    {
        if (Tables.GetUnitTable(unitTableID) is not { } row)
            return;
        unitInform.SetCharacterStatByTableID(row.id);
        ShowFigure(row, row.id);
    }

    /// <param name="visualID">Its costume.</param>
    public void Show(UNetworkUnitData hero, int visualID)
    {
        if (Tables.GetUnitTable(hero.unitTableID) is not { } row)
            return;
        unitInform.SetCharacterStatByData(hero);
        ShowFigure(row, visualID);
    }

    void ShowFigure(UTable_Unit row, int visualID)
    {
        unitPreview.SetUnitTebleID(row.id, visualID);
        var isMaterial = row.ExclusiveType != EXCLUSIVE_TYPE.None;
        foreach (var part in hideObjects)
            part.SetActive(!isMaterial);
        materialNote.Text = isMaterial ? Tables.GetGameStringTableText(row.note_ui_string) : "";
    }
}
