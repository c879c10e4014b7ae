using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The end of a war: who has won, what both guilds' standing becomes, and what every member may take.</summary>
sealed class WarEnd(Call call, War war)
{
    public static readonly TimeSpan DefaultWinShown = TimeSpan.FromMinutes(10);

    /// <summary>War points for a member who took part in a victory, beside those for the own actions.</summary>
    const int PointsForVictory = 100;
    const int PointsForTry = 40;

    /// <param name="early">The guild that took the other's starting base; 0 when the time was up.</param>
    public void Settle(long early = 0)
    {
        var scores = war.Guilds.ConvertAll(no => war.Score(call, no));
        war.IsSettled = true;
        war.Winner =
            early != 0 ? early
            : scores[0] == scores[1] ? 0
            : war.Guilds[scores[0] > scores[1] ? 0 : 1];
        foreach (var tile in war.Tiles)
        {
            tile.Attacker = 0;
            foreach (var team in tile.Teams)
                new WarBattles(call, war).Release(team);
        }
        for (var side = 0; side < 2; side++)
            Settle(war.Guilds[side], war.Guilds[1 - side], scores[side], scores[1 - side]);
        call.Server.War.Tell(war, new PROTOCOL_GUILD_DOMINATION_GAME_END_RES());
    }

    public static eDominationDailyResultType ResultOf(int score, int enemyScore) =>
        score == enemyScore ? eDominationDailyResultType.DRAW
        : score > enemyScore ? eDominationDailyResultType.WIN
        : eDominationDailyResultType.DEFEAT;

    /// <summary>Every member is paid, since nobody could take part.</summary>
    public static void WinByDefault(Call call, Guild guild)
    {
        var record = GuildWarRecord.Of(call, guild.Info.GuildNo);
        record.Today++;
        record.WonByDefaultUntil = call.Now + DefaultWinShown;
        var earned = guild.Members.ToDictionary(member => member.No, _ => 0);
        Pay(call, guild, null, eDominationDailyResultType.WIN, (0, 0), earned);
    }

    void Settle(long guildNo, long enemyNo, int score, int enemyScore)
    {
        var result =
            war.Winner == 0 ? eDominationDailyResultType.DRAW
            : war.Winner == guildNo ? eDominationDailyResultType.WIN
            : eDominationDailyResultType.DEFEAT;
        // The history knows a result only by its scores, so the guild whose starting base fell has none.
        var scores =
            !war.IsDecidedEarly ? (score, enemyScore)
            : war.Winner == guildNo ? (score, 0)
            : (0, enemyScore);
        var earned = war.Warriors.ToDictionary(warrior => warrior.Key, warrior => warrior.Value.Actions.Point);
        Pay(call, Guild.Of(call.Store, guildNo), Guild.Of(call.Store, enemyNo), result, scores, earned);
    }

    /// <param name="earned">Who took part, with the points for their own actions.</param>
    static void Pay(
        Call call,
        Guild guild,
        Guild? enemy,
        eDominationDailyResultType result,
        (int Own, int Enemy) scores,
        Dictionary<long, int> earned
    )
    {
        var record = GuildWarRecord.AsStored(call.Store, guild.Info.GuildNo);
        var league = call.Tables.GetDominionLeagueTable((int)GuildWarRecord.LeagueOf(call, record.Score))!;
        var change = record.Note(call, result, enemy, scores.Own, scores.Enemy);
        var isWin = result == eDominationDailyResultType.WIN;
        var chest =
            isWin ? league.reward_win_chest_id
            : result == eDominationDailyResultType.DEFEAT ? league.reward_lose_chest_id
            : league.reward_draw_chest_id;
        var neighbours = Neighbours.Of(call.Store);
        foreach (var member in guild.Members.Where(member => earned.ContainsKey(member.No)))
        {
            var points = earned[member.No] + (isWin ? PointsForVictory : PointsForTry);
            if (neighbours.Contains(member.No))
            {
                member.AddWarPoints(points);
                continue;
            }
            // What the member hasn't taken of earlier wars comes along with this one.
            var waiting = record.DailyRewards.GetValueOrDefault(member.No) ?? new();
            var box = new _OBTAIN_ITEM
            {
                TableType = eTableType.ITEM,
                ItemId = call.Tables.GetChestInfoTable(chest)!.item_id,
                ItemQty = 1,
            };
            record.DailyRewards[member.No] = new _Guild_Domination_Reward_Daily
            {
                DominationScore = record.Score,
                DailyScore = change,
                DailyPoint = waiting.DailyPoint + points,
                DailyResult = result,
                EnemyGuildName = enemy?.Info.Name ?? "",
                EnemyGuildLevel = enemy?.Level(call) ?? 0,
                ListRewardItem = [box, .. waiting.ListRewardItem],
            };
            if (isWin)
                new Call(call.Server, call.Store.FindAccount(member.No)!).Goals.Did(Goal.TerritoryWin);
        }
    }

    public eGuildDominationEndState StateFor(long guildNo) =>
        !war.IsSettled ? eGuildDominationEndState.None
        : war.Winner == 0 ? eGuildDominationEndState.Draw
        : war.Winner == guildNo
            ? war.IsDecidedEarly ? eGuildDominationEndState.FastWin
                : eGuildDominationEndState.Win
        : war.IsDecidedEarly ? eGuildDominationEndState.FastLose
        : eGuildDominationEndState.Lose;
}
