using System.Numerics;
using Kestrin.Client.TeamSetting;
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>Which heroes each screen lists.</summary>
public sealed partial class UIScrollUnitManage
{
    static UNetworkUserData Account => Player.netPlayerData;

    static UTable_Unit? RowOf(UNetworkUnitData? unit) => unit == null ? null : Tables.GetUnitTable(unit.unitTableID);

    /// <summary>For teams, in the order and at the place that were kept when the player left for a hero's page.</summary>
    /// <param name="drag">Takes the heroes that are carried out of the list.</param>
    public void CreateScrollItemList(IEnumerable<UNetworkUnitData> units, Action<long> click, IHeroDrag? drag = null) =>
        ListForTeam(units, ESortType.TeamUp, click, drag);

    /// <summary>Lists heroes for the festival's waves, without material units.</summary>
    public void CreateScrollItemListGoAndStop(IEnumerable<UNetworkUnitData> units, Action<long> click, IHeroDrag? drag = null) =>
        ListForTeam(units.Where(unit => RowOf(unit) is { ExclusiveType: EXCLUSIVE_TYPE.None }), ESortType.GoAndStop, click, drag);

    void ListForTeam(IEnumerable<UNetworkUnitData> units, ESortType usual, Action<long> click, IHeroDrag? drag)
    {
        var order = keptSortType == ESortType.None ? usual : keptSortType;
        keptSortType = ESortType.None;
        List(units, order, click);
        Drag = drag;
        var data = GetLobbyMenuData();
        if (data.CurrentScrollViewPosY != 0)
            view.MoveBy(new Vector2(0, data.CurrentScrollViewPosY + panel.ClipOffset.Y));
        data.CurrentScrollViewPosY = 0;
    }

    /// <summary>Lists the reinforce materials for this hero.</summary>
    public void CreateReinforceItemList(long targetNo, Action<long> click, ESortType order) =>
        ListMaterial(
            Others(targetNo, GrowthRules.IsReinforceMaterial),
            order,
            click,
            forGrowth: true,
            RowOf(Account.FindUnitData(targetNo))
        );

    /// <summary>
    /// Lists the class-up materials: heroes of the same grade, and material units of the target's battle style.
    /// </summary>
    public void CreateClassUpItemList(long targetNo, Action<long> click)
    {
        var hero = Account.FindUnitData(targetNo);
        var forWhom = RowOf(hero);
        ListMaterial(
            Others(targetNo, row => GrowthRules.IsClassUpMaterial(row, forWhom?.battle_type ?? -1))
                .Where(unit => unit.unitGrade == hero?.unitGrade),
            ESortType.Evolution,
            click,
            forGrowth: true,
            forWhom
        );
    }

    public void CreateUnitSellItemList(Action<long> click) => ListMaterial(Account.unitDatas.Values, ESortType.TeamDown, click);

    public void CreateComposePioneerItemList(Action<long> click) =>
        ListMaterial(Others(0, row => row.ExclusiveType == EXCLUSIVE_TYPE.None), ESortType.TeamDown, click);

    public void CreateComposeChangeItemList(Action<long> click, int grade) =>
        ListMaterial(Others(0, row => row.ExclusiveType == EXCLUSIVE_TYPE.None && row.grade == grade), ESortType.TeamDown, click);

    static IEnumerable<UNetworkUnitData> Others(long targetNo, Func<UTable_Unit, bool> fits) =>
        Account.unitDatas.Values.Where(unit => unit.unitNo != targetNo && RowOf(unit) is { } row && fits(row));

    /// <summary>Before a hero's page is opened: there the player goes on through the same heroes, and comes back to the same place.</summary>
    public void SaveCurrentSortType()
    {
        keptSortType = scrollSort.currentSortType;
        var data = GetLobbyMenuData();
        data.SetCurrentUnitList(heroes.Select(hero => hero.Unit.unitNo));
        data.CurrentScrollViewPosY = -panel.ClipOffset.Y;
    }
}
