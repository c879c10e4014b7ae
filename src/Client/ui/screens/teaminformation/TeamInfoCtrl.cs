/*
 * Shows a team's heroes and lets its total values count up from zero. MakeContents looks up the
 * team, fills the slots, works out each hero's values once and derives the sums from them. The
 * three attack sums are fields that AddAttackToPoint raises hero by hero, so they must be reset
 * before each team and read only after the last hero. Each label then gets its own counting task.
 */
using System.Numerics;
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamInformation;

/// <summary>One team: its heroes, what leader and tag hero do for it, and its total values. The tag hero doesn't count.</summary>
public sealed class TeamInfoCtrl : UIBaseCtrl
{
    const double CountTime = 0.7; // seconds

    public UITeamSettingInform teamSettingInform;

    /// <summary>Where the values of a tapped hero open.</summary>
    public Vector3 detailViewPosition;
    public Label teamFightingPowerLabel,
        teamAmountHpLabel,
        teamAmountDefenseLabel,
        teamAmountResUpLabel;

    /// <summary>How hard the team hits heroes of a battle style.</summary>
    public Label teamAmountBattleTypeAttackLabel,
        teamAmountBattleTypeDefenseLabel,
        teamAmountBattleTypeSupportLabel;

    float attackToAttack,
        attackToDefense,
        attackToSupport;

    /// <param name="isPVPMode">The versus screen shows the player's own teams; elsewhere a friend's may be shown.</param>
    public void MakeContents(eTeamType type, bool isPVPMode)
    {
        // Tasks still counting for the previous team would go on writing into the same labels.
        StopAllTasks();
        ResetAttackToPoint();
        var units = TeamOf(type, isPVPMode).AllUnitNos.Select(Player.GetCurrentNetWorkTypeInUnitData).ToArray();
        teamSettingInform.SettingTeamSettingInform(units);
        foreach (var place in teamSettingInform.Slots)
            place.SetEvent(OnTeamUnitClick, null);
        // Take has to come before OfType, as it counts places, not heroes. If empty places were
        // dropped first, the tag hero would move up and be counted.
        var team = units
            .Take((int)ETeamSlotType.TeamSlot_TagForLeader)
            .OfType<UNetworkUnitData>()
            .Select(unit => (unit, Values: HeroValues.Of(unit)))
            .ToList();
        // A hero without a table row is counted as battle style 0.
        foreach (var (unit, values) in team)
            AddAttackToPoint(
                (EUnitBattleStyleType)(Tables.GetUnitTable(unit.unitTableID)?.battle_type ?? 0),
                values.Attack.Total
            );
        // Gets the whole array, tag place included; the values below come from team alone.
        Count(teamFightingPowerLabel, GetUpdatedTeamFightingPower(units));
        // Each hero's value is cut to a whole number before adding: 100.9 and 100.9 give 200, not
        // 201.
        Count(teamAmountHpLabel, team.Sum(hero => (int)hero.Values.Health.Total));
        // An average, not a sum, in whole numbers: 100 and 101 give 100. The test for an empty
        // team avoids dividing by zero.
        Count(teamAmountDefenseLabel, team.Count == 0 ? 0 : team.Sum(hero => (int)hero.Values.Defence.Total) / team.Count);
        // Rounded for each hero, with halves going to the even number: 12.5 counts as 12.
        Count(teamAmountResUpLabel, team.Sum(hero => (int)MathF.Round(hero.Values.Resistance)), "%");
        Count(teamAmountBattleTypeAttackLabel, (int)attackToAttack);
        Count(teamAmountBattleTypeDefenseLabel, (int)attackToDefense);
        Count(teamAmountBattleTypeSupportLabel, (int)attackToSupport);
    }

    /// <summary>
    /// An empty place has no unit data, so tapping it does nothing.
    /// </summary>
    void OnTeamUnitClick(UIUnitSlotButton place)
    {
        if (place.unitInform.UnitData is { } hero)
            SetHeroStatPopup(detailViewPosition, hero);
    }

    /// <summary>
    /// Types up to STAGE_6 are cast by number, so both enums must agree there. After that the mode
    /// matters only for PVP; other types are looked up directly.
    /// </summary>
    static UNetworkTeamData TeamOf(eTeamType type, bool isPVPMode) =>
        type <= eTeamType.STAGE_6 ? Player.GetCurrentNetWorkTypeInTeamData((ETeamArray)type)
        : type == eTeamType.PVP && !isPVPMode ? Player.GetNetPlayerPVPTeamData()
        : Player.GetTeamDataFromType(type);

    public void ResetAttackToPoint()
    {
        attackToAttack = 0;
        attackToDefense = 0;
        attackToSupport = 0;
    }

    /// <summary>
    /// One hero adds to all three sums, weighted by how its own style fares against each: 1000
    /// attack at a rate of 1.5 adds 1500.
    /// </summary>
    void AddAttackToPoint(EUnitBattleStyleType style, float attack)
    {
        attackToAttack += attack * UGameStatices.GetAttributeDamageRate(style, EUnitBattleStyleType.Attack);
        attackToDefense += attack * UGameStatices.GetAttributeDamageRate(style, EUnitBattleStyleType.Defence);
        attackToSupport += attack * UGameStatices.GetAttributeDamageRate(style, EUnitBattleStyleType.Support);
    }

    void Count(Label? label, int value, string unit = "") =>
        StartTask(CountUp(0, value, CountTime, shown => Write(label, $"{shown:N0}{unit}")));
}
