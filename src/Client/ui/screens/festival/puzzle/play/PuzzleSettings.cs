using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Festival.Puzzle.Play;

/// <summary>The numbers of a game. As they stand here they hold for the launcher's, which has no tables yet.</summary>
public sealed record PuzzleSettings
{
    public float TIME_OUT { get; init; } = 30;
    public float UPDATE_PLUS_TIME { get; init; } = 0.1f;
    public int touchCount { get; init; } = 100;

    /// <summary>The lines' label warns at three tenths of this.</summary>
    public float MAX_TOUCH_COUNT { get; init; } = 40;
    public float SHUFFLE_COOL_TIME { get; init; } = 5;
    public float GUIDE_COOL_TIME { get; init; } = 5;

    /// <summary>From so many blocks on a line is better than good, and better than great.</summary>
    public int CLEAR_BLOCK_COUNT_GOOD { get; init; } = 10;
    public int CLEAR_BLOCK_COUNT_GREAT { get; init; } = 20;

    /// <summary>From each of these seconds on, a line has one more chance of bringing a bomb.</summary>
    public float[] timeBoomAppearPlayTime { get; init; } = [10, 20, 30];
    public float timeBoomAppearPercent { get; init; } = 30;
    public int boomMaxCount { get; init; } = 3;
    public float boomTime { get; init; } = 10;
    public float timeBreakingCount { get; init; } = 3;

    /// <summary>A bomb stops counting as soon as a line has caught it.</summary>
    public bool isTimeBoomLock { get; init; } = true;

    public static PuzzleSettings FromTable() =>
        new()
        {
            TIME_OUT = Define(1),
            timeBoomAppearPlayTime = [Define(2), Define(9), Define(10)],
            boomTime = Define(3),
            timeBreakingCount = Define(4),
            UPDATE_PLUS_TIME = Define(5),
            boomMaxCount = (int)Define(6),
            touchCount = (int)Define(7),
            MAX_TOUCH_COUNT = Define(7),
            SHUFFLE_COOL_TIME = Define(8),
            timeBoomAppearPercent = Define(11),
            CLEAR_BLOCK_COUNT_GOOD = (int)Define(16),
            CLEAR_BLOCK_COUNT_GREAT = (int)Define(17),
            GUIDE_COOL_TIME = Define(18),
            isTimeBoomLock = (int)Define(19) == 1,
        };

    static float Define(int id) => Tables.GetFestivalPuzzleDefine(id)?.defineValue ?? 0;
}
