using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The end of a war: who has won, what both guilds' standing becomes, and what every member may take.</summary>
sealed class WarEnd(Call call, War war)
{
    const int Stake = 50;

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
                new WarBattles(call, war).Release(team).Count();
        }
        for (var side = 0; side < 2; side++)
            Settle(war.Guilds[side], war.Guilds[1 - side], scores[side], scores[1 - side]);
        call.Server.War.Tell(war, new PROTOCOL_GUILD_DOMINATION_GAME_END_RES());
    }

    void Settle(long guildNo, long enemyNo, int score, int enemyScore)
    {
        var record = GuildWarRecord.Of(call, guildNo);
        var enemy = Guild.Of(call.Store, enemyNo);
        var league = call.Tables.GetDominionLeagueTable((int)GuildWarRecord.LeagueOf(call, record.Score))!;
        var result =
            war.Winner == 0 ? eDominationDailyResultType.DRAW
            : war.Winner == guildNo ? eDominationDailyResultType.WIN
            : eDominationDailyResultType.DEFEAT;
        var change = result switch
        {
            eDominationDailyResultType.WIN => Stake,
            eDominationDailyResultType.DEFEAT => -Stake / 2,
            _ => Stake / 5,
        };
        record.Score = Math.Max(0, record.Score + change);
        if (result == eDominationDailyResultType.WIN)
            record.Wins++;
        else if (result == eDominationDailyResultType.DEFEAT)
            record.Losses++;
        record.History.Insert(
            0,
            new _Guild_Domination_History
            {
                EnemyGuildNo = enemyNo,
                EnemyGuildName = enemy.Info.Name,
                EnemyLevel = enemy.Level(call),
                EnemyEmblemId = enemy.Info.EmblemId,
                Score = score,
                EnemyScore = enemyScore,
            }
        );
        if (record.History.Count > 20)
            record.History.RemoveAt(20);

        var chest = call
            .Tables.GetChestInfoTable(
                result switch
                {
                    eDominationDailyResultType.WIN => league.reward_win_chest_id,
                    eDominationDailyResultType.DEFEAT => league.reward_lose_chest_id,
                    _ => league.reward_draw_chest_id,
                }
            )!
            .item_id;
        var neighbours = Neighbours.Of(call.Store);
        foreach (var member in Guild.Of(call.Store, guildNo).Members.Where(member => war.Warriors.ContainsKey(member.No)))
        {
            var points =
                war.Warriors[member.No].Actions.Point
                + (result == eDominationDailyResultType.WIN ? PointsForVictory : PointsForTry);
            if (neighbours.Contains(member.No))
            {
                member.WarPoints += points;
                continue;
            }
            record.DailyRewards[member.No] = new _Guild_Domination_Reward_Daily
            {
                DominationScore = record.Score,
                DailyScore = change,
                DailyPoint = points,
                DailyResult = result,
                EnemyGuildName = enemy.Info.Name,
                EnemyGuildLevel = enemy.Level(call),
                ListRewardItem =
                [
                    new _OBTAIN_ITEM
                    {
                        TableType = eTableType.ITEM,
                        ItemId = chest,
                        ItemQty = 1,
                    },
                ],
            };
            if (result == eDominationDailyResultType.WIN)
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
