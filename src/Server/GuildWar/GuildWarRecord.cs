using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A guild's part in the territory wars, kept under its number.</summary>
[Stored("GuildWarRecord")]
public sealed class GuildWarRecord
{
    public const int WarsADay = 3;
    const int FirstScore = 1000;
    const int Stake = 50;
    const int HistoryLength = 20;

    /// <summary>The running war, or the last one; 0 for none.</summary>
    public long War { get; set; }
    public long WarBefore { get; set; }

    public int Score { get; set; } = FirstScore;
    public int Wins { get; set; }
    public int Losses { get; set; }
    public int Draws { get; set; }

    /// <summary>No rival was free, and the lobby says so until then.</summary>
    public DateTime WonByDefaultUntil { get; set; }

    public DateTime Day { get; set; }
    public int Today { get; set; }

    /// <summary>Finished wars, newest first.</summary>
    public List<_Guild_Domination_History> History { get; set; } = [];

    /// <summary>Number of the season to which the score belongs.</summary>
    public int Season { get; set; }
    public int LastRank { get; set; }
    public int LastSeason { get; set; }
    public eGuildDominationLeague LastLeague { get; set; } = eGuildDominationLeague.BRONZE_2;

    /// <summary>Members who haven't taken their share of the last war or season yet.</summary>
    public Dictionary<long, _Guild_Domination_Reward_Daily> DailyRewards { get; set; } = [];
    public HashSet<long> SeasonRewards { get; set; } = [];

    public static GuildWarRecord Of(Call call, long guildNo)
    {
        var record = AsStored(call.Store, guildNo);
        record.TurnDay(call.Now);
        if (record.IsToTurn(call))
            TurnSeason(call, guildNo);
        return record;
    }

    /// <summary>
    /// The same without a turn to a new day or season. A war is settled with it, maybe long after its end: its season mustn't begin
    /// anew for that.
    /// </summary>
    public static GuildWarRecord AsStored(Store store, long guildNo) => store.Open(guildNo).Get<GuildWarRecord>();

    void TurnDay(DateTime now)
    {
        if (!Calendar.IsNewDay(Day, now))
            return;
        Day = now.Date;
        Today = 0;
    }

    /// <summary>A clock that is set back by some days brings no old season back, whichever guild is looked at first.</summary>
    bool IsToTurn(Call call) => Season != SeasonOf(call) && Day <= call.Now;

    /// <summary>All guilds turn together, since each one's last rank depends on the scores of the others.</summary>
    static void TurnSeason(Call call, long asking)
    {
        var season = SeasonOf(call);
        var neighbours = Neighbours.Of(call.Store);
        WarRivals.EndUnwatched(call, BeginOf(SeasonRow(call)));
        var ranks = Guild.All(call.Store).Union([asking]).ToDictionary(no => no, no => RankOf(call, no));
        foreach (var (no, rank) in ranks)
        {
            var record = AsStored(call.Store, no);
            record.TurnDay(call.Now);
            if (!record.IsToTurn(call))
                continue;
            if (record.Season != 0 && record.Wins + record.Losses + record.Draws > 0)
            {
                var guild = Guild.Of(call.Store, no);
                // Who hasn't come since the season before would lose its reward.
                foreach (var late in record.SeasonRewards.Where(member => !neighbours.Contains(member)).ToList())
                    record.SendSeasonReward(call, guild, call.Store.FindAccount(late)!);
                record.LastRank = rank;
                record.LastLeague = LeagueOf(call, record.Score);
                record.LastSeason = record.Season;
                record.SeasonRewards = [.. guild.Members.Select(member => member.No)];
            }
            var league = call.Tables.GetDominionLeagueTable((int)LeagueOf(call, record.Score));
            record.Score = league is { league_point_reset: > 0 } ? league.league_point_reset : FirstScore;
            record.Season = season;
            record.Wins = record.Losses = record.Draws = 0;
        }
    }

    /// <summary>Counts a war that has ended, and tells how the score has changed.</summary>
    /// <param name="enemy">None for a war that was won by default.</param>
    public int Note(Call call, eDominationDailyResultType result, Guild? enemy, int points, int enemyPoints)
    {
        var change = Stake / 5;
        if (result == eDominationDailyResultType.WIN)
        {
            change = Stake;
            Wins++;
        }
        else if (result == eDominationDailyResultType.DEFEAT)
        {
            change = -Stake / 2;
            Losses++;
        }
        else
            Draws++;
        Score = Math.Max(0, Score + change);
        var line = new _Guild_Domination_History
        {
            EnemyGuildNo = enemy?.Info.GuildNo ?? 0,
            EnemyGuildName = enemy?.Info.Name ?? "",
            EnemyLevel = enemy?.Level(call) ?? 0,
            EnemyEmblemId = [.. enemy?.Info.EmblemId ?? []],
            Score = points,
            EnemyScore = enemyPoints,
        };
        History = [line, .. History.Take(HistoryLength - 1)];
        return change;
    }

    /// <summary>Sends a member's boxes of the last wars, once. Gives the whole reward; none when there is nothing to take.</summary>
    public _Guild_Domination_Reward_Daily? SendBoxes(Call call, Account member)
    {
        if (!DailyRewards.Remove(member.No, out var reward))
            return null;
        foreach (var item in reward.ListRewardItem)
            call.Post.Send(member, eMailRecv.GUILD_DOMINATION_DAILY, item.TableType, item.ItemId, item.ItemQty);
        return reward;
    }

    /// <summary>Sends a member's share of the last season, once. Gives it; none when there is nothing to take.</summary>
    public _Guild_Domination_Reward_Season? SendSeasonReward(Call call, Guild guild, Account member)
    {
        if (!SeasonRewards.Remove(member.No))
            return null;
        var reward = SeasonReward(call, guild, member);
        foreach (var item in reward.ListRewardItem)
            call.Post.Send(member, eMailRecv.GUILD_DOMINATION_SEASON, item.TableType, item.ItemId, item.ItemQty);
        return reward;
    }

    /// <summary>The rank's goods and its mark for the crest, and the league's costume for those who lack it.</summary>
    _Guild_Domination_Reward_Season SeasonReward(Call call, Guild guild, Account member)
    {
        var reward = new _Guild_Domination_Reward_Season { SeasonRank = LastRank };
        guild.Info.EmblemId.RemoveAll(id => GuildOfficeOperations.KindOf(call, id) == UGameDefine.GUILD_EMBLEM_TYPE.Dominion);
        var rank = call.Tables.GetDominionRankTableList().Find(row => row.min_rank <= LastRank && LastRank <= row.max_rank);
        if (rank == null)
            return reward;
        reward.RankEmblem = rank.reward_season_emblem;
        guild.Info.EmblemId.Add(reward.RankEmblem);
        guild.Emblems = [.. guild.Emblems.Union([reward.RankEmblem])];
        foreach (var item in call.Tables.GetRewardGroupList().Where(item => item.group_id == rank.reward_id))
            Add((eTableType)item.table_type, item.item_id, item.item_count);
        var costume = call.Tables.GetCostumeInfoTable(
            call.Tables.GetDominionLeagueTable((int)LastLeague)!.reward_season_costume_id
        );
        if (costume != null && !member.Info._listCostumeInfo.Exists(owned => owned.CostumeId == costume.costume_id))
            Add(eTableType.ITEM, costume.item_id, 1);
        return reward;

        void Add(eTableType table, int id, int count) =>
            reward.ListRewardItem.Add(
                new()
                {
                    TableType = table,
                    ItemId = id,
                    ItemQty = count,
                }
            );
    }

    public static int SeasonOf(Call call) => SeasonRow(call).season_number;

    /// <summary>The first one before all seasons, and the last one after them.</summary>
    public static UTable_DominionSeason SeasonRow(Call call)
    {
        var seasons = call.Tables.GetDominionSeasonTableList();
        return seasons.FindLast(row => BeginOf(row) <= call.Now) ?? seasons[0];
    }

    public static DateTime BeginOf(UTable_DominionSeason season) => DayOf(season.season_start_day);

    public static DateTime EndOf(UTable_DominionSeason season) => DayOf(season.season_end_day).AddDays(1);

    static DateTime DayOf(string text) => DateOnly.ParseExact(text, "O").ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc);

    public static eGuildDominationLeague LeagueOf(Call call, int score) =>
        (eGuildDominationLeague)(
            call.Tables.GetDominionLeagueTableList()
                .Find(row => row.league_point_min <= score && score <= row.league_point_max)
                ?.id
            ?? 1
        );

    /// <summary>Of two guilds with the same score the older one comes first.</summary>
    public static int RankOf(Call call, long guildNo)
    {
        var own = ScoreOf(guildNo);
        return Guild.All(call.Store).Count(no => ScoreOf(no) > own || ScoreOf(no) == own && no < guildNo) + 1;

        int ScoreOf(long no) => AsStored(call.Store, no).Score;
    }
}
