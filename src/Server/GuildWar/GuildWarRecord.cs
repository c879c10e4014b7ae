using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A guild's part in the territory wars, kept under its number.</summary>
[Stored("GuildWarRecord")]
public sealed class GuildWarRecord
{
    public const int WarsADay = 3;
    const int FirstScore = 1000;

    /// <summary>The running war, or the last one; 0 for none.</summary>
    public long War { get; set; }

    public int Score { get; set; } = FirstScore;
    public int Wins { get; set; }
    public int Losses { get; set; }

    public DateTime Day { get; set; }
    public int Today { get; set; }

    /// <summary>Finished wars, newest first.</summary>
    public List<_Guild_Domination_History> History { get; set; } = [];

    /// <summary>Number of the season to which the score belongs.</summary>
    public int Season { get; set; }
    public int LastRank { get; set; }
    public int LastSeason { get; set; }

    /// <summary>Members who haven't taken their share of the last war or season yet.</summary>
    public Dictionary<long, _Guild_Domination_Reward_Daily> DailyRewards { get; set; } = [];
    public HashSet<long> SeasonRewards { get; set; } = [];

    public static GuildWarRecord Of(Call call, long guildNo)
    {
        var record = call.Store.Open(guildNo).Get<GuildWarRecord>();
        if (Calendar.IsNewDay(record.Day, call.Now))
        {
            record.Day = call.Now.Date;
            record.Today = 0;
        }
        var season = SeasonOf(call);
        if (record.Season == season || record.Day > call.Now)
            return record;
        if (record.Season != 0 && record.Wins + record.Losses > 0)
        {
            record.LastRank = RankOf(call, guildNo);
            record.LastSeason = record.Season;
            record.SeasonRewards = [.. Guild.Of(call.Store, guildNo).Members.Select(member => member.No)];
        }
        record.Score = call.Tables.GetDominionLeagueTable((int)LeagueOf(call, record.Score)) is { league_point_reset: > 0 } league
            ? league.league_point_reset
            : FirstScore;
        record.Season = season;
        record.Wins = 0;
        record.Losses = 0;
        return record;
    }

    public static int SeasonOf(Call call) =>
        call.Tables.GetDominionSeasonTableList()
            .FindLast(row =>
                DateTime.TryParse(row.season_start_day, System.Globalization.CultureInfo.InvariantCulture, out var begin)
                && begin <= call.Now
            )
            ?.season_number
        ?? 1;

    public static eGuildDominationLeague LeagueOf(Call call, int score) =>
        (eGuildDominationLeague)(
            call.Tables.GetDominionLeagueTableList()
                .Find(row => row.league_point_min <= score && score <= row.league_point_max)
                ?.id
            ?? 1
        );

    public static int RankOf(Call call, long guildNo)
    {
        var own = call.Store.Open(guildNo).Get<GuildWarRecord>().Score;
        return call.Store.World.Get<Guilds>().Names.Keys.Count(no => call.Store.Open(no).Get<GuildWarRecord>().Score > own) + 1;
    }
}
