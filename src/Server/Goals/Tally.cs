/*
 * Counts sit in three dictionaries under a number that Key builds from goal and value. Add and
 * Reach write all three, Count reads the one for its period, and Set writes only Ever. None of
 * these looks at the date, so TurnTo has to run first to empty what has expired.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>How often an account has done what goals ask for: ever, today and this week.</summary>
[Stored("Tally")]
public sealed class Tally
{
    const long Values = 10_000_000;

    public Dictionary<long, int> Ever { get; set; } = [];
    public Dictionary<long, int> Today { get; set; } = [];
    public Dictionary<long, int> ThisWeek { get; set; } = [];
    public DateTime Day { get; set; }

    /// <summary>Monday of the week of a day.</summary>
    public static DateTime Week(DateTime day) => day.Date.AddDays(-(((int)day.DayOfWeek + 6) % 7));

    public static DateTime Begin(eAchieveDailyType period, DateTime now) =>
        period switch
        {
            eAchieveDailyType.ACHIEVE_DAILY_TYPE_DAY => now.Date,
            eAchieveDailyType.ACHIEVE_DAILY_TYPE_WEEK => Week(now),
            _ => default,
        };

    public void TurnTo(DateTime now)
    {
        if (!Calendar.IsNewDay(Day, now))
            return;
        // Needs the old Day, so it comes before Day is overwritten. Sunday to Monday clears both
        // dictionaries, Monday to Tuesday only Today.
        if (Week(Day) != Week(now))
            ThisWeek.Clear();
        Today.Clear();
        Day = now.Date;
    }

    public int Count(Goal goal, int value, eAchieveDailyType period) =>
        (
            period switch
            {
                eAchieveDailyType.ACHIEVE_DAILY_TYPE_DAY => Today,
                eAchieveDailyType.ACHIEVE_DAILY_TYPE_WEEK => ThisWeek,
                _ => Ever,
            }
        ).GetValueOrDefault(Key(goal, value));

    public void Add(Goal goal, int value, int times)
    {
        foreach (var counts in (Dictionary<long, int>[])[Ever, Today, ThisWeek])
            counts[Key(goal, value)] = counts.GetValueOrDefault(Key(goal, value)) + times;
    }

    /// <summary>
    /// Keeps a maximum, not a sum: after 7 yesterday, 5 today sets Today to 5 and leaves Ever at 7.
    /// </summary>
    public void Reach(Goal goal, int value, int height)
    {
        foreach (var counts in (Dictionary<long, int>[])[Ever, Today, ThisWeek])
            if (counts.GetValueOrDefault(Key(goal, value)) < height)
                counts[Key(goal, value)] = height;
    }

    /// <summary>What is measured anew each time, so that it can also sink.</summary>
    public void Set(Goal goal, int height) => Ever[Key(goal, 0)] = height;

    /// <summary>
    /// Unique while value stays within 0 to 9,999,999: goal 3 with value 25 gives 30,000,025.
    /// </summary>
    static long Key(Goal goal, int value) => (int)goal * Values + value;
}
