namespace Kestrin.Server;

/// <summary>The scores of a league in the running season, and how the last one ended.</summary>
public sealed class Ladder
{
    public const int FirstScore = 1000;

    /// <summary>Monday on which the season began.</summary>
    public DateTime Season { get; set; }

    public Dictionary<long, int> Scores { get; set; } = [];

    /// <summary>Final scores, best first, with the day on which that season began.</summary>
    public List<(long UserNo, int Score)> Last { get; set; } = [];
    public DateTime LastSeason { get; set; }

    /// <summary>Place from 1; 0 for those who haven't played.</summary>
    public int RankOf(long userNo) => Scores.TryGetValue(userNo, out var score) ? Scores.Values.Count(other => other > score) + 1 : 0;

    public int ScoreOf(long userNo) => Scores.GetValueOrDefault(userNo, FirstScore);

    /// <summary>Ends a season that is over. Everybody keeps half of what was won, and the neighbours go on playing.</summary>
    public void TurnTo(DateTime season, Neighbours neighbours)
    {
        if (Season == season) return;
        (LastSeason, Last) = (Season, [.. Scores.OrderByDescending(score => score.Value).Select(score => (score.Key, score.Value))]);
        Season = season;
        Scores = neighbours.Steps.ToDictionary(neighbour => neighbour.Key,
            neighbour => FirstScore + neighbour.Value * 11 + (int)((neighbour.Key * 31 + season.DayOfYear) % 90));
    }

    public int Opening(long userNo) => Last.Find(old => old.UserNo == userNo) is { UserNo: not 0, Score: var score } ? (score + FirstScore) / 2 : FirstScore;
}

/// <summary>All leagues by their number, kept with the world.</summary>
public sealed class Ladders
{
    public Dictionary<int, Ladder> Leagues { get; set; } = [];
}
