namespace Kestrin.Server;

/// <summary>Rules about days that hold up when somebody sets the machine's clock.</summary>
static class Calendar
{
    /// <summary>A stored date that lies further ahead was written under a wrong clock; nobody should have to wait for it.</summary>
    static readonly TimeSpan LongestWait = TimeSpan.FromDays(7);

    /// <summary>Counts the weeks for what takes turns; negative before 2026.</summary>
    public static int WeekNumber(DateTime time) => (Tally.Week(time) - new DateTime(2026, 1, 5)).Days / 7;

    /// <summary>The place from 0 that has its turn, also for a negative turn.</summary>
    public static int InTurn(int turn, int places) => (turn % places + places) % places;

    public static bool IsFromWrongClock(DateTime stored, DateTime now) => stored - now > LongestWait;

    /// <summary>Whether something that comes once a day is due again. Going back to yesterday brings nothing.</summary>
    public static bool IsNewDay(DateTime last, DateTime now) => last.Date < now.Date || IsFromWrongClock(last, now);

    /// <summary>The same for what comes once a week; the stored date is a Monday.</summary>
    public static bool IsNewWeek(DateTime monday, DateTime now) => IsNewDay(monday, Tally.Week(now));

    /// <summary>The time to store for something that is limited by the day: a day that has begun is not left again.</summary>
    public static DateTime Latest(DateTime stored, DateTime now) => HasCome(stored, now) ? now : stored;

    public static bool HasCome(DateTime time, DateTime now) => time <= now || IsFromWrongClock(time, now);

    /// <summary>For a wait of known length: what lies further ahead was written before the clock was set back.</summary>
    public static bool HasCome(DateTime time, DateTime now, TimeSpan wait) => time <= now || time - now > wait;

    /// <summary>Seconds of a game that began at a stored time. When the clock was set back meanwhile, it counts as long enough.</summary>
    public static double SecondsSince(DateTime begin, DateTime now) =>
        now < begin ? double.PositiveInfinity : (now - begin).TotalSeconds;
}
