using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The region raid's boss of the week; each player's best result counts. Kept with the world.</summary>
[Stored("RegionRaid")]
public sealed class RegionRaid
{
    const int NeighboursFightsADay = 5;

    public DateTime Season { get; set; }
    public long TotalDamage { get; set; }

    /// <summary>Days of the season on which the neighbours have fought.</summary>
    public int Days { get; set; }

    public static Ladder Ladder(Call call)
    {
        var ladder = Server.Ladder.Of(
            call,
            Server.Ladder.RegionRaid,
            (no, step) => (long)(4_000 * Math.Pow(1.035, step)) * (90 + no % 20) / 100
        );
        SeasonResults.Note(call, Server.Ladder.RegionRaid, ladder);
        return ladder;
    }

    public static RegionRaid Of(Call call)
    {
        var raid = call.Store.World.Get<RegionRaid>();
        var ladder = Ladder(call);
        if (raid.Season != ladder.Season)
        {
            raid.Season = ladder.Season;
            raid.TotalDamage = 0;
            raid.Days = 0;
        }
        // The neighbours fight each morning.
        for (; raid.Days <= (call.Now - raid.Season).Days; raid.Days++)
            raid.TotalDamage +=
                NeighboursFightsADay * Neighbours.Of(call.Store).Steps.Keys.Sum(no => ladder.Scores.GetValueOrDefault(no));
        return raid;
    }
}

/// <summary>An account's part in the region raid.</summary>
[Stored("RaidRecord")]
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
        if (Calendar.IsNewWeek(record.Season, call.Now))
        {
            record.Season = Tally.Week(call.Now);
            record.TotalDamage = 0;
            record.Fights = 0;
        }
        return record;
    }
}
