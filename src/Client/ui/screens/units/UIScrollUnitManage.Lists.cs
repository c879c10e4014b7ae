using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>Who is listed on which screen.</summary>
public sealed partial class UIScrollUnitManage
{
    static UNetworkUserData Account => ULocalPlayer.Instance.netPlayerData;

    static UTable_Unit? RowOf(UNetworkUnitData? unit) => unit == null ? null : UGameTableManager.Instance.GetUnitTable(unit.unitTableID);

    /// <summary>For teams, in the order that was kept when the player left for a hero's details.</summary>
    public void CreateScrollItemList(IEnumerable<UNetworkUnitData> units, Action<long> click)
    {
        var order = keptSortType == ESortType.None ? ESortType.TeamUp : keptSortType;
        keptSortType = ESortType.None;
        List(units, order, click, forGrowth: false);
    }

    /// <summary>Everybody whom this hero may train with.</summary>
    public void CreateReinforceItemList(long targetNo, Action<long> click, ESortType order) =>
        List(Others(targetNo, row => row.unit_exclusive < 2), order, click, forGrowth: true, RowOf(Account.FindUnitData(targetNo)));

    /// <summary>Heroes of the same grade, and helpers for the target's battle style.</summary>
    public void CreateClassUpItemList(long targetNo, Action<long> click)
    {
        var hero = Account.FindUnitData(targetNo);
        var target = RowOf(hero);
        List(Others(targetNo, row => row.unit_exclusive == 0 || row.unit_exclusive == 2 && row.battle_type == target?.battle_type)
            .Where(unit => unit.unitGrade == hero?.unitGrade), ESortType.Evolution, click, forGrowth: true, target);
    }

    public void CreateUnitSellItemList(Action<long> click) => List(Account.unitDatas.Values, ESortType.TeamDown, click, forGrowth: true);

    public void CreateComposePioneerItemList(Action<long> click) =>
        List(Others(0, row => row.unit_exclusive == 0), ESortType.TeamDown, click, forGrowth: true);

    public void CreateComposeChangeItemList(Action<long> click, int grade) =>
        List(Others(0, row => row.unit_exclusive == 0 && row.grade == grade), ESortType.TeamDown, click, forGrowth: true);

    static IEnumerable<UNetworkUnitData> Others(long targetNo, Func<UTable_Unit, bool> fits) =>
        Account.unitDatas.Values.Where(unit => unit.unitNo != targetNo && RowOf(unit) is { } row && fits(row));

    /// <summary>Before the details of a hero are opened: there the player goes on through the same heroes, and comes back to the same place.</summary>
    public void SaveCurrentSortType()
    {
        keptSortType = scrollSort!.currentSortType;
        GetLobbyMenuData().SetCurrentUnitList(heroes.Select(hero => hero.Unit.unitNo));
    }
}
