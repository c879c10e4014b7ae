using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamInformation;

/// <summary>
/// The window with a team's total values. On the versus screen its teams are shown, otherwise those for stages.
/// </summary>
public sealed class MainCtrl : UIWindowCtrl
{
    const double CountTime = 0.7; // seconds

    public Toggle[] topToggle;
    public UITeamSettingInform teamSettingInform;
    public Label teamFightingPowerLabel,
        teamAmountHpLabel,
        teamAmountDefenseLabel,
        teamAmountResUpLabel;

    /// <summary>How hard the team hits heroes of a battle style.</summary>
    public Label teamAmountBattleTypeAttackLabel,
        teamAmountBattleTypeDefenseLabel,
        teamAmountBattleTypeSupportLabel;

    static UNetworkPlayerData Account => Player.netPlayerData;

    static bool IsVersus => CommonSceneManager.Instance.CurrentActiveScene() == SceneName.PVPInterMission;

    public override void OnStarted()
    {
        var (teams, shown) = IsVersus
            ? (VersusTeams(), Player.selectedPVPTeamInfoType)
            : (StageTeams(), Player.selectedTeamInfoType);
        for (var i = 0; i < topToggle.Length; i++)
        {
            var toggle = topToggle[i];
            toggle.Object.SetActive(i < teams.Length);
            if (i >= teams.Length)
                continue;
            var (team, name) = teams[i];
            Write(toggle.Below<Label>(inactive: true), Tables.GetGameStringTableText(name));
            toggle.Changed.Set(() =>
            {
                if (toggle.Value)
                    MakeContents(team);
            });
            toggle.Value = team == shown;
        }
    }

    static (eTeamType Team, int Name)[] StageTeams() =>
        [
            (eTeamType.STAGE_1, 49),
            (eTeamType.STAGE_2, 50),
            (eTeamType.STAGE_3, 51),
            (eTeamType.STAGE_4, TextKey.NormalTeam4),
            (eTeamType.STAGE_5, TextKey.Team5),
            (eTeamType.STAGE_6, TextKey.Team6),
            (eTeamType.PVP, 47),
        ];

    /// <summary>Three teams to attack with, and one that defends.</summary>
    static (eTeamType Team, int Name)[] VersusTeams()
    {
        var league = Player.selectSpecialPVPTable is { } row && row.IsSpecialPVP() ? row.sp_league_number : 0;
        var attack =
            UNetworkUserData.specialPVPTeamTypeGroup.GetValueOrDefault(league - 1)
            ?? [eTeamType.PVP, eTeamType.PVP_2, eTeamType.PVP_3];
        return
        [
            (attack[0], TextKey.Tactics_AttackTeam_1),
            (attack[1], TextKey.Tactics_AttackTeam_2),
            (attack[2], TextKey.Tactics_AttackTeam_3),
            (eTeamType.PVP_DEFENSE + (byte)league, TextKey.DefenseTeam),
        ];
    }

    static UNetworkTeamData TeamOf(eTeamType type) =>
        type <= eTeamType.STAGE_6 ? Player.GetCurrentNetWorkTypeInTeamData((ETeamArray)type)
        : IsVersus ? Player.GetTeamDataFromType(type)
        : Player.GetNetPlayerPVPTeamData();

    void MakeContents(eTeamType type)
    {
        StopAllTasks();
        var units = TeamOf(type).AllUnitNos.Select(Player.GetCurrentNetWorkTypeInUnitData).ToArray();
        teamSettingInform.SettingTeamSettingInform(units);
        // The tag hero doesn't count.
        var team = units
            .Take((int)ETeamSlotType.TeamSlot_TagForLeader)
            .OfType<UNetworkUnitData>()
            .Select(unit => (unit, Values: HeroValues.Of(unit)))
            .ToList();
        Count(teamFightingPowerLabel, GetUpdatedTeamFightingPower([.. units]));
        Count(teamAmountHpLabel, team.Sum(hero => (int)hero.Values.Health.Total));
        Count(teamAmountDefenseLabel, team.Count == 0 ? 0 : team.Sum(hero => (int)hero.Values.Defence.Total) / team.Count);
        Count(teamAmountResUpLabel, team.Sum(hero => (int)MathF.Round(hero.Values.Resistance)), "%");
        Count(teamAmountBattleTypeAttackLabel, AttackOn(EUnitBattleStyleType.Attack));
        Count(teamAmountBattleTypeDefenseLabel, AttackOn(EUnitBattleStyleType.Defence));
        Count(teamAmountBattleTypeSupportLabel, AttackOn(EUnitBattleStyleType.Support));

        int AttackOn(EUnitBattleStyleType other) =>
            (int)
                team.Sum(hero =>
                    hero.Values.Attack.Total
                    * UGameStatices.GetAttributeDamageRate(
                        (EUnitBattleStyleType)(Tables.GetUnitTable(hero.unit.unitTableID)?.battle_type ?? 0),
                        other
                    )
                );
    }

    void Count(Label? label, int value, string unit = "") =>
        StartTask(CountUp(0, value, CountTime, shown => Write(label, $"{shown:N0}{unit}")));
}
