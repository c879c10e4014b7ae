using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Count-up animations of numbers.</summary>
public abstract partial class UIBaseCtrl
{
    /// <summary>
    /// Counts ever faster and reaches the last number before the time is over. It counts in single precision, so very large
    /// numbers end slightly off.
    /// </summary>
    protected static IEnumerator CountUp(int from, int to, double seconds, Action<int> show) =>
        CountFractions(from, to, seconds, value => show((int)value));

    /// <summary>A task for the caller to start. The texts have one decimal.</summary>
    public static IEnumerator UpdateNumberingFromFloatToString(
        float inUpdateValue,
        float inOldValue,
        float inLimitTime,
        Action<string> inCallBack
    ) => CountFractions(inOldValue, inUpdateValue, inLimitTime, value => inCallBack($"{value:N1}"));

    public static IEnumerator UpdateNumberingFromIntToString(
        int inUpdateValue,
        int inOldValue,
        float inLimitTime,
        Action<string> inCallBack
    ) => UpdateNumberingFromIntToString(inUpdateValue, inOldValue, inLimitTime, false, inCallBack);

    public static IEnumerator UpdateNumberingFromIntToString(
        int inUpdateValue,
        int inOldValue,
        float inLimitTime,
        bool isShowComma,
        Action<string> inCallBack
    ) => CountUp(inOldValue, inUpdateValue, inLimitTime, value => inCallBack(value.ToString(isShowComma ? "N0" : "0")));

    static IEnumerator CountFractions(float from, float to, double seconds, Action<float> show)
    {
        float shown = from,
            way = Math.Abs(from - to);
        for (var left = seconds; ; left -= Clock.Delta)
        {
            shown = left > 0 ? GetValueDistance(shown, to, (float)(way * Clock.Delta / left)) : to;
            show(shown);
            if (left <= 0)
                yield break;
            yield return null;
        }
    }

    /// <summary>One step towards the end, never beyond.</summary>
    public static float GetValueDistance(float start, float end, float step) =>
        Math.Abs(start - end) < step ? end
        : start < end ? start + step
        : start > end ? start - step
        : end;
}
