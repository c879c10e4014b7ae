namespace Kestrin.Server;

/// <summary>This week's scores in a league or an event, and how the last season ended. Seasons begin on Mondays.</summary>
public sealed class Ladder
{
    // Ladders that aren't those of leagues.
    public const int RegionRaid = -1;
    public const int Puzzle = -2;

    public DateTime Season { get; set; }
    public Dictionary<long, long> Scores { get; set; } = [];

    /// <summary>The final scores of the season before, best first.</summary>
    public List<(long UserNo, long Score)> Last { get; set; } = [];
    public DateTime LastSeason { get; set; }

    /// <param name="number">A league's number, or one of the constants.</param>
    /// <param name="neighbour">What a neighbour reaches in a new season, by account and by the way that lies behind; 0 for who takes no part.</param>
    public static Ladder Of(Call call, int number, Func<long, int, long> neighbour)
    {
        var ladders = call.Store.World.Get<Ladders>().All;
        if (!ladders.TryGetValue(number, out var ladder))
            ladders[number] = ladder = new Ladder();
        if (!Calendar.IsNewWeek(ladder.Season, call.Now))
            return ladder;
        ladder.LastSeason = ladder.Season;
        ladder.Last = [.. ladder.Best().Select(no => (no, ladder.Scores[no]))];
        ladder.Season = Tally.Week(call.Now);
        ladder.Scores = Neighbours
            .Of(call.Store)
            .Steps.Select(other => (No: other.Key, Score: neighbour(other.Key, other.Value)))
            .Where(other => other.Score > 0)
            .ToDictionary(other => other.No, other => other.Score);
        return ladder;
    }

    /// <summary>The ladder of this season, or a copy of the last one's; none for a season before that.</summary>
    public Ladder? Find(DateTime season) =>
        season == Season ? this
        : season == LastSeason && season != default
            ? new Ladder { Season = season, Scores = Last.ToDictionary(old => old.UserNo, old => old.Score) }
        : null;

    /// <summary>All who take part, the best first.</summary>
    public IEnumerable<long> Best() => Scores.OrderByDescending(score => score.Value).Select(score => score.Key);

    /// <summary>Place from 1; 0 for those who take no part.</summary>
    public int RankOf(long userNo) =>
        Scores.TryGetValue(userNo, out var score) ? Scores.Values.Count(other => other > score) + 1 : 0;

    /// <summary>The same for the season before: equal scores share the place that they shared to its end.</summary>
    public int LastRankOf(long userNo) =>
        Last.Find(old => old.UserNo == userNo) is { UserNo: not 0, Score: var score }
            ? Last.FindIndex(old => old.Score == score) + 1
            : 0;

    /// <summary>Keeps the better of the old and the new score.</summary>
    public void Raise(long userNo, long score) => Scores[userNo] = Math.Max(Scores.GetValueOrDefault(userNo), score);
}

/// <summary>All ladders, kept with the world.</summary>
[Stored("Ladders")]
public sealed class Ladders
{
    public Dictionary<int, Ladder> All { get; set; } = [];
}
