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
    protected static IEnumerator CountUp(int from, int to, double seconds, Action<int> show)
    {
        float shown = from,
            way = Math.Abs((float)from - to);
        for (var left = seconds; ; left -= Clock.Delta)
        {
            shown = left > 0 ? GetValueDistance(shown, to, (float)(way * Clock.Delta / left)) : to;
            show((int)shown);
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
