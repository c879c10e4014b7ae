using System.Numerics;
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What an account has done in the stages, beyond the highest cleared one of each group.</summary>
[Stored("StageProgress")]
public sealed class StageProgress
{
    /// <summary>Star conditions that were met, by stage: bits 1, 2 and 4.</summary>
    public Dictionary<int, int> Stars { get; set; } = [];

    /// <summary>Shortest clears in seconds.</summary>
    public Dictionary<int, double> BestTimes { get; set; } = [];

    /// <summary>Clears of limited stage groups today, and how often that limit was lifted.</summary>
    public Dictionary<int, byte> ClearsToday { get; set; } = [];
    public Dictionary<int, byte> ResetsToday { get; set; } = [];
    public DateTime Day { get; set; }

    /// <summary>The battle that is going on, or the last one.</summary>
    public string Token { get; set; } = "";
    public int Stage { get; set; }
    public byte Revivals { get; set; }
    public DateTime Entered { get; set; }

    /// <summary>The own heroes who went in, the tag hero among them.</summary>
    public List<long> Team { get; set; } = [];

    /// <summary>A friend's hero or the day's guest went along.</summary>
    public bool IsHelped { get; set; }

    public int TotalStars => Stars.Values.Sum(Count);

    /// <summary>Those that count for the map's gifts.</summary>
    public int AdventureStars(UGameTableManager tables) =>
        Stars.Sum(stage =>
            tables.GetStageAttributeTable(stage.Key)?.stage_type == (int)eStageType.Adventure ? Count(stage.Value) : 0
        );

    static int Count(int bits) => BitOperations.PopCount((uint)bits);

    public void Enter(int stage, List<long> team, DateTime now)
    {
        Token = Guid.NewGuid().ToString("N");
        Stage = stage;
        Revivals = 0;
        Entered = now;
        Team = team;
        IsHelped = false;
    }

    public void TurnTo(DateTime now)
    {
        if (!Calendar.IsNewDay(Day, now))
            return;
        ClearsToday.Clear();
        ResetsToday.Clear();
        Day = now.Date;
    }
}
