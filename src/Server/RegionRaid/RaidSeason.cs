using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A week of the region raid: everybody's best blow against the boss, kept with the world.</summary>
public sealed class RaidSeason
{
    public DateTime Season { get; set; }
    public Dictionary<long, long> Scores { get; set; } = [];
    public long TotalDamage { get; set; }

    public DateTime LastSeason { get; set; }
    public List<(long UserNo, long Score)> Last { get; set; } = [];

    public static RaidSeason Of(Call call)
    {
        var (raid, season) = (call.Store.World.Get<RaidSeason>(), Tally.Week(call.Now));
        if (raid.Season == season) return raid;
        (raid.LastSeason, raid.Last) = (raid.Season, [.. raid.Scores.OrderByDescending(score => score.Value).Select(score => (score.Key, score.Value))]);
        raid.Season = season;
        // The neighbours have all been there on Monday morning.
        raid.Scores = Neighbours.Of(call.Store).Steps.ToDictionary(neighbour => neighbour.Key,
            neighbour => (long)(4_000 * Math.Pow(1.035, neighbour.Value)) * (90 + neighbour.Key % 20) / 100);
        raid.TotalDamage = raid.Scores.Values.Sum() * 5;
        return raid;
    }

    /// <summary>Place from 1; 0 for those who haven't fought.</summary>
    public int RankOf(long userNo) => Scores.TryGetValue(userNo, out var score) ? Scores.Values.Count(other => other > score) + 1 : 0;
}

/// <summary>An account's part in the region raid.</summary>
public sealed class RaidRecord
{
    public DateTime Season { get; set; }
    public long TotalDamage { get; set; }
    public int Fights { get; set; }

    /// <summary>The battle that is going on.</summary>
    public string Token { get; set; } = "";
    public int Stage { get; set; }

    public DateTime Rewarded { get; set; }

    public static RaidRecord Of(Call call)
    {
        var record = call.Get<RaidRecord>();
        if (record.Season != Tally.Week(call.Now)) (record.Season, record.TotalDamage, record.Fights) = (Tally.Week(call.Now), 0, 0);
        return record;
    }
}
