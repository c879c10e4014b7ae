using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>With the experience of the chosen material. The bar runs from the last choice to the new one, through all levels between.</summary>
public sealed class UICharacterUpgradeCompareStatInfom : UICharacterCompareInform
{
    /// <summary>Seconds; the bar is there after two thirds of them.</summary>
    public float progessBarLimitTime = 0.8f;

    /// <summary>Level and share of it that the bar has been sent to; nothing when the card has just appeared.</summary>
    float? reached;

    protected override string LevelColor(int level, int highest) => CompareUnitData?.unitLevel < level ? Changed : Same;

    protected override void ShowProgress(float share) =>
        RestartTask(nameof(PlayExpAnimation), (UnitData?.unitLevel ?? 0) + share, share);

    IEnumerator PlayExpAnimation(float target, float share)
    {
        var position = reached ?? target;
        reached = target;
        var way = target - position;
        for (var left = progessBarLimitTime; left >= 0 && (target - position) * way > 0; left -= (float)Clock.Delta)
        {
            base.ShowProgress(position - MathF.Floor(position));
            yield return null;
            // By the time that is left, so that it grows faster and faster.
            position += way * (float)Clock.Delta / Math.Max(left, 0.001f);
        }
        base.ShowProgress(share);
    }

    public override void OnDisabled() => reached = null;
}
