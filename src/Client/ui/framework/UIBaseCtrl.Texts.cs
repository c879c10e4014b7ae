using Kestrin.Data;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client;

/// <summary>Texts that many screens write alike.</summary>
public abstract partial class UIBaseCtrl
{
    /// <summary>" 1 d 4 h": each part that is shown and not 0, after a space. What isn't shown is left out, not carried on.</summary>
    public static string MakeTimeStrFromSeconds(double inTotalSeconds, bool isViewDay, bool isViewHour, bool isViewMinute, bool isViewSecond)
    {
        var time = TimeSpan.FromSeconds(Math.Truncate(inTotalSeconds));
        return Part(isViewDay, time.Days, EStrID.Day) + Part(isViewHour, time.Hours, EStrID.Hour)
            + Part(isViewMinute, time.Minutes, EStrID.Minute) + Part(isViewSecond, time.Seconds, EStrID.Second);

        static string Part(bool isShown, int count, EStrID unit) =>
            isShown && count > 0 ? $" {count}{UGameTableManager.Instance.GetGameStringTableText(unit)}" : "";
    }
}
