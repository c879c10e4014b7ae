using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What an account has done in versus.</summary>
[Stored("VersusRecord")]
public sealed class VersusRecord
{
    public Dictionary<int, Standing> Standings { get; set; } = [];
    public string Comment { get; set; } = "";

    /// <summary>Edited tactics by the type of their team, and the row of the tactics table that each team has chosen.</summary>
    public Dictionary<byte, string> Tactics { get; set; } = [];
    public Dictionary<eTeamType, byte> Applied { get; set; } = [];

    /// <summary>The battle that is going on.</summary>
    public string Token { get; set; } = "";
    public int League { get; set; }
    public DateTime Season { get; set; }
    public Rival? Opponent { get; set; }

    /// <summary>The player's score at its start. The ladder no longer tells it when a season's first battle ends after the season.</summary>
    public int Score { get; set; } = Server.League.FirstScore;

    /// <summary>Seasons whose rewards were paid, by league.</summary>
    public Dictionary<int, DateTime> Rewarded { get; set; } = [];

    public List<_PVP_STRATEGY> SavedTactics =>
        [.. Tactics.Select(saved => new _PVP_STRATEGY { StrategyId = saved.Key, StrategyInfo = saved.Value })];

    public byte TacticsOf(eTeamType team) => Applied.GetValueOrDefault(team, (byte)1);

    /// <summary>The tactics of a team as its opponents get them. The client saves them under the team's type.</summary>
    public _PVP_STRATEGY Show(eTeamType team) =>
        new() { StrategyId = (byte)team, StrategyInfo = Tactics.GetValueOrDefault((byte)team, "") };
}

/// <summary>An account's season in one league.</summary>
public sealed class Standing
{
    public DateTime Season { get; set; }
    public short Wins { get; set; }
    public short Losses { get; set; }
    public short Streak { get; set; }

    public List<Rival> Rivals { get; set; } = [];
    public DateTime RivalsChanged { get; set; }

    /// <summary>Attacks on the defence team, newest last, and how many of them the player has seen.</summary>
    public List<_PVP_DEFENSE_INFO> Attacks { get; set; } = [];
    public int AttacksWon { get; set; }
    public int AttacksLost { get; set; }
    public int NewAttacks { get; set; }
    public DateTime LastAttack { get; set; }
}

/// <summary>Somebody in the list of opponents: a player by account, or a team that the tables describe by its row.</summary>
public sealed record Rival(long No, bool IsBot)
{
    public eMatchStatus Status { get; set; }
}

/// <summary>How players' seasons in versus and in the region raid have ended, kept with the world until they collect their rewards.</summary>
[Stored("VersusSeasonResults")]
public sealed class SeasonResults
{
    public List<SeasonResult> Unpaid { get; set; } = [];

    /// <summary>The last season whose results were noted, by league.</summary>
    public Dictionary<int, DateTime> Noted { get; set; } = [];

    /// <summary>Notes the players' results when a ladder has turned, because its next turn forgets them.</summary>
    public static void Note(Call call, int number, Ladder ladder)
    {
        var results = call.Store.World.Get<SeasonResults>();
        if (results.Noted.GetValueOrDefault(number) == ladder.LastSeason)
            return;
        results.Noted[number] = ladder.LastSeason;
        foreach (var (userNo, score) in ladder.Last)
            if (!Neighbours.Of(call.Store).Contains(userNo))
                results.Unpaid.Add(new SeasonResult(userNo, number, ladder.LastSeason, (int)score, ladder.LastRankOf(userNo)));
    }

    /// <summary>Notes a past season's results anew after a battle that ended late. Who has been paid isn't paid again.</summary>
    public static void Correct(Call call, int number, Ladder past)
    {
        var ladder = call.Store.World.Get<Ladders>().All[number];
        ladder.Last = [.. past.Best().Select(no => (no, past.Scores[no]))];
        var results = call.Store.World.Get<SeasonResults>();
        results.Unpaid.RemoveAll(result => result.League == number && result.Season == past.Season);
        results.Noted.Remove(number);
        Note(call, number, ladder);
    }
}

/// <param name="League">A league's number, or that of the region raid's ladder.</param>
public sealed record SeasonResult(long UserNo, int League, DateTime Season, int Score, int Rank);
