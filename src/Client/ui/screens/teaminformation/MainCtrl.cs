/*
 * Sets up one toggle for each team and has teamInfoCtrl show the team whose toggle is switched on.
 * OnStarted takes the teams and the preselected one from the active scene, then goes through the
 * toggles by index, so the order of the team arrays is the order on the screen. The chosen mode is
 * also handed to MakeContents, which needs it to look up the PVP team.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamInformation;

/// <summary>
/// The window with a team's total values. On the versus screen its teams are shown, otherwise those for stages.
/// </summary>
public sealed class MainCtrl : UIWindowCtrl
{
    public Toggle[] topToggle;
    public TeamInfoCtrl teamInfoCtrl;

    public override void OnStarted()
    {
        var isPVPMode = CommonSceneManager.Instance.CurrentActiveScene() == SceneName.PVPInterMission;
        var (teams, shown) = isPVPMode
            ? (VersusTeams(), Player.selectedPVPTeamInfoType)
            : (StageTeams(), Player.selectedTeamInfoType);
        for (var i = 0; i < topToggle.Length; i++)
        {
            var toggle = topToggle[i];
            // Toggles without a team are hidden: on the versus screen those from index 4 on.
            toggle.Object.SetActive(i < teams.Length);
            if (i >= teams.Length)
                continue;
            var (team, name) = teams[i];
            Write(toggle.Below<Label>(inactive: true), Tables.GetGameStringTableText(name));
            toggle.Changed.Set(() =>
            {
                if (toggle.Value)
                    teamInfoCtrl.MakeContents(team, isPVPMode);
            });
            // Set after the handler, so that a change raised here already reaches MakeContents. If
            // shown is not among the teams, no toggle is switched on here.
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
        // League 0 means no special PVP. Attack groups are keyed from zero but defending teams are
        // offset by the league itself: league 2 reads key 1 and defends with PVP_DEFENSE + 2. A
        // league without a group falls back to the three ordinary PVP teams; a group needs at
        // least three entries.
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
}
