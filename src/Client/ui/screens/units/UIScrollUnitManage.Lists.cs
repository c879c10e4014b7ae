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
        List(units, order, EScrollType.UnitManage, click, drag);
        LoadCurrentScrollViewPos();
    }

    /// <summary>Lists the heroes of the target's kind, which can raise its skills.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void CreateSkillLevelUpItemList(long targetNo, Action<long> click)
    {
        var kind = RowOf(Account.FindUnitData(targetNo))?.unit_category_ID;
        List(Others(targetNo, row => row.unit_category_ID == kind), ESortType.TeamDown, EScrollType.SkillUp, click, null);
    }

    /// <summary>Lists the reinforce materials for this hero.</summary>
    public void CreateReinforceItemList(long targetNo, Action<long> click, ESortType order)
    {
        target = RowOf(Account.FindUnitData(targetNo));
        ListMaterial(Others(targetNo, GrowthRules.IsReinforceMaterial), order, EScrollType.Reinforce, click);
    }

    /// <summary>
    /// Lists the class-up materials: heroes of the same grade, and material units of the target's battle style.
    /// </summary>
    public void CreateClassUpItemList(long targetNo, Action<long> click)
    {
        var hero = Account.FindUnitData(targetNo);
        var style = RowOf(hero)?.battle_type ?? -1;
        ListMaterial(
            Others(targetNo, row => GrowthRules.IsClassUpMaterial(row, style)).Where(unit => unit.unitGrade == hero?.unitGrade),
            ESortType.Evolution,
            EScrollType.ClassUp,
            click
        );
    }

    public void CreateUnitSellItemList(Action<long> click) => ListForTrade(Account.unitDatas.Values, click);

    public void CreateComposePioneerItemList(Action<long> click) =>
        ListForTrade(Others(0, row => row.ExclusiveType == EXCLUSIVE_TYPE.None), click);

    public void CreateComposeChangeItemList(Action<long> click, int grade) =>
        ListForTrade(Others(0, row => row.ExclusiveType == EXCLUSIVE_TYPE.None && row.grade == grade), click);

    void ListForTrade(IEnumerable<UNetworkUnitData> units, Action<long> click) =>
        ListMaterial(units, ESortType.TeamDown, EScrollType.UnitSell, click);

    static IEnumerable<UNetworkUnitData> Others(long targetNo, Func<UTable_Unit, bool> fits) =>
        Account.unitDatas.Values.Where(unit => unit.unitNo != targetNo && RowOf(unit) is { } row && fits(row));

    /// <summary>Keeps the order for a hero's page, which steps through the same heroes, and for the list after it.</summary>
    public void SaveCurrentSortType()
    {
        keptSortType = scrollSort.currentSortType;
        GetLobbyMenuData().SetCurrentUnitList(AllScrollUnitNOs());
    }
}
