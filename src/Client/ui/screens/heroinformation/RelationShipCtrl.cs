using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HeroInformation;

/// <summary>The relationship window: the heroes related to one hero, and which of them the player owns.</summary>
public sealed class RelationShipCtrl : UIWindowCtrl
{
    /// <summary>Of a related kind of hero; of a hero that the player has.</summary>
    public SceneObject relationShipPrefab,
        object_MyUnitSlot;
    public Grid uiTable,
        grid;
    public Label ownTitleLabel;
    public SceneObject nobodyMark;

    /// <summary>The hero is taken over from the screen that opened the window, once.</summary>
    public override void OnStarted()
    {
        var data = GetLobbyMenuData();
        var hero = Player.GetCurrentNetWorkTypeInUnitData(data.CurrentTargetUnitUID);
        data.CurrentTargetUnitUID = 0;
        data.CurrentSlotType = UGameDefine.ETeamSlotType.TeamSlot_INVALID;
        SetUnitRelationShip(hero?.unitTableID ?? 0);
    }

    public void SetUnitRelationShip(int inUnitTableID)
    {
        var kinds = Tables.GetUnitTable(inUnitTableID)?.GetRelationIDs() ?? [];
        // Of each kind the form that stands first in the table.
        var related = Tables
            .GetUnitTableList()
            .Where(row => kinds.Contains(row.unit_category_ID))
            .DistinctBy(row => row.unit_category_ID)
            .ToList();
        nobodyMark.SetActive(related.Count == 0);
        foreach (var row in related)
            UGameStatices
                .AddWidgetChild<UIUnitRelationshipItem>(uiTable.Object, relationShipPrefab)!
                .SetUnitSlotItem(row, OwnOf(row).Any(), () => ShowMyUnitList(row));
        uiTable.Reposition();
        Write(ownTitleLabel, "");
        if (related.Find(row => OwnOf(row).Any()) is { } first)
            ShowMyUnitList(first);
    }

    static IEnumerable<UNetworkUnitData> OwnOf(UTable_Unit kind) =>
        Player.netPlayerData.unitDatas.Values.Where(unit =>
            Tables.GetUnitTable(unit.unitTableID)?.unit_category_ID == kind.unit_category_ID
        );

    void ShowMyUnitList(UTable_Unit kind)
    {
        foreach (var card in grid.Object.Children.ToArray())
        {
            card.SetActive(false);
            World.Destroy(card);
        }
        foreach (var unit in OwnOf(kind).OrderByDescending(unit => unit.unitGrade).ThenByDescending(unit => unit.unitLevel))
            UGameStatices.AddWidgetChild<UICharacterStatInform>(grid.Object, object_MyUnitSlot)!.SetCharacterStatByData(unit);
        grid.Reposition();
        Write(ownTitleLabel, Tables.GetGameStringTableText(kind.ui_string));
    }
}

/// <summary>A related kind of hero; a press shows those that the player has.</summary>
public sealed class UIUnitRelationshipItem : UIBaseCtrl
{
    public UICharacterStatInform unitInform;
    public SceneObject disableMarkImg;

    Action? click;

    public void SetUnitSlotItem(UTable_Unit row, bool isPossessionUnit, Action onClick)
    {
        click = isPossessionUnit ? onClick : null;
        unitInform.SetCharacterStatByTableID(row.id);
        disableMarkImg.SetActive(!isPossessionUnit);
    }

    public void OnMyUnitShowBtn() => click?.Invoke();
}
