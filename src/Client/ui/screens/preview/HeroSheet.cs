using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Preview;

/// <summary>A hero in flesh and figures, for windows that introduce one: who it is, what it can do, and how it looks from all sides.</summary>
public sealed class HeroSheet : UIBaseCtrl
{
    public UICharacterStatInform unitInform;
    public UIChattingPreviewUnit unitPreview;

    /// <summary>What heroes that never fight lack.</summary>
    public SceneObject[] hideObjects;

    /// <summary>As it joins. False for a hero that the tables don't know.</summary>
    public bool Show(int unitTableID) =>
        Tables.GetUnitTable(unitTableID) is { } row && Show(new UNetworkUnitData(0, row.id, row.grade, 0, 0), row.id);

    /// <param name="visualID">Its costume.</param>
    public bool Show(UNetworkUnitData hero, int visualID)
    {
        if (Tables.GetUnitTable(hero.unitTableID) is not { } row)
            return false;
        unitInform.SetCharacterStatByData(hero);
        unitPreview.SetUnitTebleID(row.id, visualID);
        foreach (var part in hideObjects)
            part.SetActive(row.Use == EUnitUse.Hero);
        return true;
    }
}
