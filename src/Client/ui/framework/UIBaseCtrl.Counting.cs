using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Numbers that run to their new value.</summary>
public abstract partial class UIBaseCtrl
{
    /// <summary>
    /// Shows number after number, ever faster, and the last one before the time is over. Held in single precision, so very large
    /// numbers end a little beside themselves.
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
