/*
 * Collects the state of a run into maps of keys and values and passes them to KestrinLogAPI. The
 * maps are built in layers: Run names the run, Wave adds the team and the monsters' levels, Fight
 * adds the play time and battle totals, and Ended adds the rewards and the outcome. Nearly all of
 * it is read from Player and UInGamePlayerData at the moment of the call, so a report must be sent
 * before that state is cleared or replaced.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GoAndStop;

/// <summary>The game events of a run of waves.</summary>
static class WaveReports
{
    /// <summary>
    /// Sent as numbers, from 0 for FirstWave to 2 for NextTeam, so a new order would change the
    /// meaning of the reports.
    /// </summary>
    public enum Start
    {
        FirstWave,
        AfterGo,
        NextTeam,
    }

    /// <summary>
    /// Also sent as numbers: 0 for Cleared, 1 for Lost and 2 for GivenUp.
    /// </summary>
    public enum End
    {
        Cleared,
        Lost,
        GivenUp,
    }

    const int ReportedTeams = 10;

    public static void RunStart(int goldBefore)
    {
        // Read after the entry is paid: with 500 before and 400 now, UseGold is 100. A call before
        // the payment would report 0.
        var gold = Player.playerWallet.GetUserReource(EWalletType.Gold);
        var report = Run();
        report["StartWaveStageID"] = Player.playerSceneData.firstStageSceneTableID;
        report["StartWaveCount"] = Player.currentWaveCount;
        report["AutoSkillType"] = (int)UClientGameDataUtil.clientData.battleGameAutoType;
        report["UseGold"] = goldBefore - gold;
        report["BefGold"] = goldBefore;
        report["MyGold"] = gold;
        report["MyRuby"] = Player.playerWallet.GetUserReource(EWalletType.Cash);
        // Teams are stored from 0 but reported from 1, so index 0 becomes Team1. The keys of all
        // ten are written, with empty texts for the heroes of teams that were not entered.
        for (var i = 0; i < ReportedTeams; i++)
            AddTeam(report, Player.goAndStopEnterTeamDic.GetValueOrDefault(i), $"Team{i + 1}", $"Team{i + 1}");
        KestrinLogAPI.GoAndStopGameStart(report);
    }

    public static void WaveStart(Start kind)
    {
        var report = Wave();
        // A new team joins a wave that is already under way, so its levels are not listed again.
        report["WaveHistoryOnWave"] = kind == Start.NextTeam ? "" : History(Player.goAndStopWaveHistoryDescOnly);
        report["WaveStartType"] = (int)kind;
        KestrinLogAPI.GoAndStopWaveStart(report);
    }

    /// <summary>When the index has moved on, and the fallen team still lies on the field.</summary>
    public static void TeamChange()
    {
        var report = Fight(UsedSkills());
        // Replaces the index that Wave has written, which already means the successor. After the
        // first team falls these are 0 and 1. The heroes' values still belong to the fallen team,
        // as the party set changes only later.
        report["TeamIndex"] = Player.goAndStopcurrentTeamIndex - 1;
        report["NextTeamIndex"] = Player.goAndStopcurrentTeamIndex;
        KestrinLogAPI.GoAndStopWaveNextTeam(report);
    }

    /// <summary>
    /// The skills come from the caller, because the party may be gone by the time the server has
    /// answered.
    /// </summary>
    public static void WaveEnd(End kind, IEnumerable<_REWARD_ITEM> rewards, string skills)
    {
        var report = Fight(skills);
        report["MonsterHistory"] = UInGamePlayerData.instance?.goandstopBonusMonsterHistory.ToString();
        KestrinLogAPI.GoAndStopWaveEnd(Ended(report, kind, rewards));
    }

    public static void RunEnd(End kind, IEnumerable<_REWARD_ITEM> rewards) =>
        KestrinLogAPI.GoAndStopGameEnd(Ended(Run(), kind, rewards));

    public static string UsedSkills() => TeamReport.Skills(Player.gameplayBattleLog.mySkillUseCount);

    /// <summary>Also of the two slots that wave teams leave empty.</summary>
    public static string UsedSkillsOfAllSlots(ARemotePawn?[] party) =>
        string.Join(
            ", ",
            TeamReport
                .SkillIDs(party)
                .Zip(Player.gameplayBattleLog.mySkillUseCount, (skill, uses) => skill == 0 ? "0-0" : $"{skill}-{uses}")
        );

    /// <summary>
    /// Level 4 of category 2 followed by level 7 of category 3 gives 4-2,7-3.
    /// </summary>
    static string History(List<int> ids) => string.Join(',', WaveRun.Levels(ids).Select(row => $"{row.id}-{row.rise_category}"));

    static JsonMap Run() =>
        new()
        {
            ["WaveStageID"] = Player.playerSceneData.firstStageSceneTableID,
            ["WaveCount"] = Player.currentWaveCount,
            ["WaveHistory"] = History(Player.goAndStopWaveHistory),
            ["PlayKey"] = Player.goAndStopStageToken,
        };

    static JsonMap Wave()
    {
        var report = Run();
        // Levels that add fixed amounts are left out, since their values cannot be summed with
        // percentages. The sums are plain and not compounded: 120 and 150 give 270.
        var levels = WaveRun.Levels(Player.goAndStopWaveHistory).Where(row => row.value_type == WaveRun.PercentLevel).ToList();
        // With an empty prefix the heroes' keys are plain, such as CharacterInfo, while the
        // averages start with Team.
        AddTeam(report, UInGamePlayerData.instance?.enterInGameplayPartySet, heroes: "", averages: "Team");
        report["TeamIndex"] = Player.goAndStopcurrentTeamIndex;
        report["MonsterBalanceHealth"] = $"{levels.Sum(row => row.health):0}";
        report["MonsterBalanceAttack"] = $"{levels.Sum(row => row.attack):0}";
        report["MonsterBalanceArmor"] = $"{levels.Sum(row => row.armor):0}";
        return report;
    }

    static JsonMap Fight(string skills)
    {
        var report = Wave();
        var totals = Player.gameplayBattleLog;
        // Without run data the start counts as now, which gives a play time of 0. Fractions are
        // cut off, so 75.9 seconds become 75.
        var began = UInGamePlayerData.instance?.saveFlowInGameRoundPlayTime ?? Clock.UtcNow;
        report["PlayTime"] = (int)(Clock.UtcNow - began).TotalSeconds;
        report["MyUseSkillInfo"] = skills;
        totals.WriteTotalsTo(report);
        report["Total_Uncontrol"] = totals.total_my_uncontrol;
        report["Total_Uncontrol_No_Brake"] = totals.total_my_uncontrol_no_brake;
        return report;
    }

    /// <summary>
    /// Adds to the map it is given and returns the same one, so it serves both the wave's and the
    /// run's end.
    /// </summary>
    static JsonMap Ended(JsonMap report, End kind, IEnumerable<_REWARD_ITEM> rewards)
    {
        // Each reward reads type-id-quantity, joined by commas. No rewards give an empty text.
        report["RewardList"] = string.Join(',', rewards.Select(item => $"{(int)item.TableType}-{item.ItemID}-{item.ItemQty}"));
        report["EndType"] = (int)kind;
        return report;
    }

    /// <param name="heroes">What the keys of the single heroes' values begin with.</param>
    /// <param name="averages">The same for the team's averages.</param>
    static void AddTeam(JsonMap report, UNetworkTeamData? members, string heroes, string averages)
    {
        var team = new TeamReport(members);
        // A missing team still gets every key, so the reports keep the same shape.
        var isEntered = members != null;
        report[$"{heroes}CharacterInfo"] = isEntered ? team.Info : "";
        report[$"{heroes}CharacterAttack"] = isEntered ? team.Attack : "";
        report[$"{heroes}CharacterHealthPoint"] = isEntered ? team.Health : "";
        report[$"{heroes}CharacterArmorPoint"] = isEntered ? team.Armor : "";
        report[$"{heroes}CharacterBattleType"] = isEntered ? team.BattleType : "";
        report[$"{averages}Attack"] = team.Average(hero => hero.strengthPower);
        report[$"{averages}HealthPoint"] = team.Average(hero => hero.health);
        report[$"{averages}ArmorPoint"] = team.Average(hero => hero.defencePower);
    }
}
