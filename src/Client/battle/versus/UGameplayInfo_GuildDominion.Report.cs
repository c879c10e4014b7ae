/*
 * Settles an attack once the camera has finished with its last battle. One request gives the
 * server the verdict on the defending teams; when the answer comes, the war and the heroes are
 * updated, the result panel opens and a single report goes to the event log. The count of beaten
 * teams and the tile's owner are noted before the request, because the report is built after the
 * answer and still needs them. The report also reads the skill counts gathered round by round, so
 * these must be closed and filled up first. A refusal leads to the guild without panel or report.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Tells the server and the event log how the whole attack went.</summary>
public partial class UGameplayInfo_GuildDominion
{
    /// <summary>The event has room for so many defenders, however many there were.</summary>
    const int LoggedRounds = 3;

    /// <summary>
    /// Roles counts these by tiles and writes them in this order.
    /// </summary>
    static readonly GUILD_DOMINION_ROLE_TYPE[] loggedBuffs =
    [
        GUILD_DOMINION_ROLE_TYPE.Buff_DmgUp,
        GUILD_DOMINION_ROLE_TYPE.Buff_TakenDmgDown,
        GUILD_DOMINION_ROLE_TYPE.Buff_HPUp,
    ];

    /// <summary>
    /// Counted by monsters sent, not by tiles, and written after the buffs.
    /// </summary>
    static readonly GUILD_DOMINION_ROLE_TYPE[] loggedGimmicks =
    [
        GUILD_DOMINION_ROLE_TYPE.Gimmick_Freeze,
        GUILD_DOMINION_ROLE_TYPE.Gimmick_ReflectShield,
    ];

    /// <summary>What became of a defending team, as the server counts it.</summary>
    enum Defence : byte
    {
        /// <summary>
        /// The number goes to the server as a byte, so the order of the names matters: Beaten is 0,
        /// Held 1 and NotFought 2.
        /// </summary>
        Beaten,
        Held,
        NotFought,
    }

    /// <summary>A team as the event tells it; all is empty or 0 for one that wasn't there.</summary>
    public sealed class Log_TeamInfo
    {
        /// <summary>
        /// Stays null until SetData gets both a user and a team; the averages and texts below fall
        /// back to 0 or empty on that.
        /// </summary>
        TeamReport? heroes;

        public long userNO { get; private set; }
        public int log_teamAttack => Average(hero => hero.strengthPower);
        public int log_teamHealth => Average(hero => hero.health);
        public int log_teamArmor => Average(hero => hero.defencePower);

        /// <summary>
        /// The mean over the team without its fraction, so 100.5 becomes 100.
        /// </summary>
        int Average(Func<UNetworkUnitData, int> value) => (int)(heroes?.Mean(value) ?? 0);

        /// <summary>
        /// A missing user or team is no error: an attack on one defender still logs three, and the
        /// other two keep their defaults.
        /// </summary>
        public void SetData(UNetworkUserData? user, UNetworkTeamData? team)
        {
            if (user == null || team == null)
                return;
            userNO = user.userNo;
            heroes = new TeamReport(team, user);
        }

        /// <summary>
        /// The prefix keeps the teams apart in one flat map: "DefenseTeam2" gives
        /// DefenseTeam2UserId and so on. The Character keys take their text from TeamReport, the
        /// last three hold the averages.
        /// </summary>
        internal void WriteTo(JsonMap report, string team)
        {
            report[$"{team}UserId"] = userNO;
            report[$"{team}CharacterInfo"] = heroes?.Info ?? "";
            report[$"{team}CharacterAttack"] = heroes?.Attack ?? "";
            report[$"{team}CharacterHealthPoint"] = heroes?.Health ?? "";
            report[$"{team}CharacterArmorPoint"] = heroes?.Armor ?? "";
            report[$"{team}CharacterBattleType"] = heroes?.BattleType ?? "";
            report[$"{team}Attack"] = $"{log_teamAttack}";
            report[$"{team}HealthPoint"] = $"{log_teamHealth}";
            report[$"{team}ArmorPoint"] = $"{log_teamArmor}";
        }
    }

    /// <summary>
    /// Filled in the order of the defenders, so index 0 is the team of round 1; LogAttack uses the
    /// same index for the skill counts.
    /// </summary>
    readonly List<Log_TeamInfo> logDefenseTeamInfo = [];
    readonly Log_TeamInfo logAttackTeamInfo = new();

    /// <summary>How many defending teams were beaten.</summary>
    int logWinCount;

    /// <summary>Who owned the tile before the attack was settled.</summary>
    long logTileOwnedGuildNo;

    /// <summary>
    /// Without map data each read makes a fresh empty map, so callers get its default values
    /// instead of failing, and nothing written to it would last.
    /// </summary>
    static GUILD_DOMINATION_MAP Tile => War.mapData ?? new();

    // --- the server ---

    public override void OnFinished_MatchOverCamAnim()
    {
        base.OnFinished_MatchOverCamAnim();
        Req_GuildDominationBattleEnd();
    }

    /// <summary>
    /// Judges each defender by its order against the number of teams beaten. With three defenders
    /// and a defeat in round 2, logWinCount is 1: order 1 gives 0 and is Beaten, order 2 gives 1
    /// and has Held, order 3 gives 2 and was NotFought. After a victory in round 3 the count is 3
    /// and nobody held.
    /// </summary>
    public void Req_GuildDominationBattleEnd()
    {
        // The present round counts only after a victory, so a defeat in round 1 gives 0.
        logWinCount = HasPlayerWon ? Round : Round - 1;
        logTileOwnedGuildNo = Tile.GuildNo;
        List<_Guild_Domination_DefenseTeam_Battle_Result> results = [];
        // The first event tells of the whole attack and bears the user name on the tile; one for
        // each defender found follows.
        List<_Guild_Domination_Battle_End_Event> events =
        [
            EventOf(HasPlayerWon ? eDominationMessageType.Occupation : eDominationMessageType.AttackFail, Tile.UserName),
        ];
        for (var order = 1; order <= War.enemyUserDataDic.Count; order++)
        {
            // A gap is skipped but keeps its number, so the teams after it are still judged by
            // their own round.
            if (War.GetEnemyUserData(order) is not { } user)
                continue;
            var (result, message) = (order - logWinCount) switch
            {
                <= 0 => (Defence.Beaten, eDominationMessageType.DefensiveFail),
                1 => (Defence.Held, eDominationMessageType.DefensiveSuccess),
                _ => (Defence.NotFought, eDominationMessageType.None),
            };
            results.Add(
                new()
                {
                    UserNo = user.userNo,
                    TeamId = user.pvpData.teamID,
                    Result = (byte)result,
                }
            );
            events.Add(EventOf(message, user.userNick));
        }
        // Empty slots of the team have the hero number 0 and are left out of the heroes sent.
        UGameProtocol.instance.Req_GuildDominationBattleEnd(
            Res_GuildDominationBattleEnd_Success,
            Res_GuildDominationBattleEnd_Fail,
            isWin: (byte)(HasPlayerWon ? 1 : 0),
            Tile.UserNo,
            Tile.GuildNo,
            [.. PlayerTeam.AllUnitNos.Where(hero => hero != 0)],
            results,
            events,
            new GUILD_DOMINATION_SIMPLE_MAP
            {
                MapKey = War.mapKey ?? "",
                X = Tile.X,
                Y = Tile.Y,
            }
        );
    }

    /// <summary>
    /// The attacker comes from the player's account, the place from the tile. BeforeGuildNo is read
    /// while the request is being built, so it is the owner before this attack was settled.
    /// </summary>
    static _Guild_Domination_Battle_End_Event EventOf(eDominationMessageType type, string defender) =>
        new()
        {
            MessageType = type,
            AttackUserName = Player.netPlayerData.userNick,
            DefenseUserName = defender,
            GuildNo = Player.netPlayerData.guildNo,
            BeforeGuildNo = Tile.GuildNo,
            TileId = Tile.TileId,
            X = Tile.X,
            Y = Tile.Y,
        };

    public void Res_GuildDominationBattleEnd_Success(object inResponse)
    {
        if (inResponse is not GuildDominationBattleEndRes answer)
            return;
        // Either the server's answer or the end time can finish the war; the mark is set here but
        // not taken back.
        if (answer.IsGameEnd || Player.IsPassedDateTime(War.endTime))
            War.isGameEnd = true;
        // A hero that the account doesn't have is passed over.
        foreach (var used in answer.ListUnit)
            Player.netPlayerData.FindUnitData(used._nUnitNo)?.guildDominionLimitDay = used._dtGuildDominationUseDatetime;
        GAMEPLAYHUD_GUILDDOMINION?.OnActiveResultUI(HasPlayerWon, true, answer);

        // NextSceneGameplay closes the earlier rounds, but no next scene follows the last one, so
        // it is closed here. The log is then filled up to three rounds, as LogAttack reads an
        // entry for each, however early the attack ended.
        CloseRoundInLog();
        var log = Player.gameplayBattleLog;
        while (log.guildDominionOurRoundUseSkillCount.Count < LoggedRounds)
            log.SetGuildDominionUseSkillCountNextRound();
        for (var order = 1; order <= LoggedRounds; order++)
        {
            var user = War.GetEnemyUserData(order);
            logDefenseTeamInfo.Add(new Log_TeamInfo());
            logDefenseTeamInfo[^1].SetData(user, user?.CurrGuildDominionTeamData);
        }
        logAttackTeamInfo.SetData(Player.netPlayerData, PlayerTeam);
        LogAttack(answer.BonusReward);
    }

    /// <summary>No panel will open, so every refusal leads out of the battle.</summary>
    public void Res_GuildDominationBattleEnd_Fail(object inCode) => ShowRefusal(inCode, OnGotoGuildLobby);

    // --- the event log ---

    void LogAttack(_REWARD_ITEM bonus)
    {
        var account = Player.netPlayerData;
        var log = Player.gameplayBattleLog;
        var time = StageData?.saveFlowInGameplayTime ?? default;
        var cost = Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_COST_ATTACK);
        // The balances are read after the server's answer, and the earlier ones are worked out
        // backwards: 4 stamina left at a cost of 1 logs 5 before, and 120 event money with 20
        // gained logs 100.
        var stamina = Player.playerWallet.GetStaminaCount(EStaminaType.Stamina_GuildDominion);
        var money = account.GetCollectItemInfoCount((int)EItemID.OperationEventMoney);
        var gained = bonus.ItemID == (int)EItemID.OperationEventMoney ? bonus.ItemQty : 0;
        // Uses the owner noted before the request, not the tile's present one. Guild number 0
        // doesn't count as a match, nor does a missing enemy guild.
        var wasEnemys = logTileOwnedGuildNo != 0 && logTileOwnedGuildNo == War.enemyGuildInfo?.GuildNo;
        // Victory is asked first. Running into the limit of the whole attack is logged as giving
        // up, since OnContinueGameplay takes that way too.
        var end =
            HasPlayerWon ? END_TYPE.Stage_Clear
            : isGiveUp ? END_TYPE.Stage_GiveUp
            : END_TYPE.Stage_Fail;
        var report = new JsonMap
        {
            ["GuildName"] = War.playerGuildInfo?.GuildName,
            ["GuildSN"] = War.playerGuildInfo?.GuildNo,
            ["DominionSN"] = War.mapKey,
            ["Stage"] = StageData?.FirstStageSceneTableID,
            ["DominionTile"] = $"{Tile.TileId},{Tile.X},{Tile.Y}",
            ["PlayTime"] = $"{time.Minute * 60 + time.Second}",
            ["EndType"] = (int)end,
            ["RoundClear"] = logWinCount,
            ["SeizeSuccess"] = HasPlayerWon ? 1 : 0,
            ["AttackLimit"] = new TeamReport(PlayerTeam).Each(hero => UGameStatices.IsGuildDominionLimitUnit(hero) ? "1" : "0"),
            ["UseStamina_Dominion"] = cost,
            ["BefStamina_Dominion"] = stamina + cost,
            ["MyStamina_Dominion"] = stamina,
            ["Total_Uncontrol"] = log.total_my_uncontrol,
            ["Total_Uncontrol_No_Brake"] = log.total_my_uncontrol_no_brake,
            ["Dominion_RoleCount_Attack"] = Roles(War.GetOurGuildRoleTypeCount, log.guildDominionOurGimmickMonsterSummonInfo),
            ["Dominion_RoleCount_Defense"] = Roles(
                role => wasEnemys ? War.GetEnemyGuildRoleTypeCount(role) : 0,
                log.guildDominionEnemyGimmickMonsterSummonInfo
            ),
            ["GetEventMoney"] = gained,
            ["BefEventMoney"] = money - gained,
            ["MyEventMoney"] = money,
            ["PlayKey"] = War.battleToken,
        };
        log.WriteTotalsTo(report);
        logAttackTeamInfo.WriteTo(report, "AttackTeam");
        // The player's heroes stay the same through the rounds, so one list of their skills serves
        // all. The defenders change, and their IDs come from the entry that CloseRoundInLog stored
        // for the round.
        var ownSkills = TeamReport.SkillIDs(playerRemotes);
        foreach (var (i, defenders) in logDefenseTeamInfo.Index())
        {
            var theirs = log.guildDominionEnemyRoundUseSkillCount[i];
            defenders.WriteTo(report, $"DefenseTeam{i + 1}");
            report[$"MyUseSkillInfo{i + 1}"] = TeamReport.Skills(
                ownSkills,
                log.guildDominionOurRoundUseSkillCount[i].skillUseCount
            );
            report[$"EnemyUseSkillInfo{i + 1}"] = TeamReport.Skills(theirs.skillTableID, theirs.skillUseCount);
        }
        KestrinLogAPI.DominionAttackEnd(report);
    }

    /// <summary>How many tiles of each role strengthened a side, and how many monsters they sent.</summary>
    static string Roles(Func<int, int> tileCount, List<UGamePlay_BattleLog.GuildDominionGimmickMonsterRoleTypeInfo> sent)
    {
        // A role numbered 7 on 2 tiles becomes "7-2". A role with none is still written with 0, so
        // the text has five entries in every case.
        var tiles = loggedBuffs.Select(role => $"{(int)role}-{tileCount((int)role)}");
        var monsters = loggedGimmicks.Select(role => $"{(int)role}-{sent.Count(monster => monster.roleType == (int)role)}");
        return string.Join(',', tiles.Concat(monsters));
    }
}
