using Kestrin.Data;

namespace Kestrin.Client;

public abstract partial class UIBaseCtrl
{
    static readonly (Func<TimeSpan, int> Part, int Unit)[] timeParts =
    [
        (t => t.Days, TextKey.Day),
        (t => t.Hours, TextKey.Hour),
        (t => t.Minutes, TextKey.Minute),
        (t => t.Seconds, TextKey.Second),
    ];

    /// <summary>A length of time in words, with a space before each part; parts that are 0 or not wanted are left out.</summary>
    public static string MakeTimeStrFromSeconds(
        double inTotalSeconds,
        bool isViewDay,
        bool isViewHour,
        bool isViewMinute,
        bool isViewSecond
    )
    {
        var time = TimeSpan.FromSeconds(Math.Truncate(inTotalSeconds));
        bool[] wanted = [isViewDay, isViewHour, isViewMinute, isViewSecond];
        return string.Concat(
            timeParts
                .Where((part, i) => wanted[i] && part.Part(time) > 0)
                .Select(part => $" {part.Part(time)}{Tables.GetGameStringTableText(part.Unit)}")
        );
    }

    /// <summary>A wait in days, hours and minutes, and its last minute in seconds: there is always a time to read.</summary>
    public static string MakeTimeLeftStr(double inSeconds) =>
        MakeTimeStrFromSeconds(inSeconds is > 0 and < 1 ? 1 : inSeconds, true, true, true, isViewSecond: inSeconds < 60);
}
