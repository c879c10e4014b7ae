using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The boss that visits the sky for a week; everybody's best blow counts. Kept with the world.</summary>
[Stored("RegionRaid")]
public sealed class RegionRaid
{
    public DateTime Season { get; set; }
    public long TotalDamage { get; set; }

    public static Ladder Ladder(Call call) =>
        Server.Ladder.Of(
            call,
            Server.Ladder.RegionRaid,
            (no, step) => (long)(4_000 * Math.Pow(1.035, step)) * (90 + no % 20) / 100
        );

    public static RegionRaid Of(Call call)
    {
        var raid = call.Store.World.Get<RegionRaid>();
        var ladder = Ladder(call);
        // The neighbours have all been there on Monday morning.
        if (raid.Season != ladder.Season)
        {
            raid.Season = ladder.Season;
            raid.TotalDamage = ladder.Scores.Values.Sum() * 5;
        }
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
        if (record.Season != Tally.Week(call.Now))
        {
            record.Season = Tally.Week(call.Now);
            record.TotalDamage = 0;
            record.Fights = 0;
        }
        return record;
    }
}
