/*
 * Shows a hero's four main values and, beside each, how much the bonus part differs from that of a
 * second hero record. SetCharacterCompareStatByData keeps the second record's values and then
 * fills the card; the base class calls ShowValues on the way.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>A hero as it would be with another title; beside each value stands how that differs from now.</summary>
public sealed class UICharacterCompareTitleStatInform : UICharacterStatInform
{
    public Label plusHpLabel,
        plusAttackLabel,
        plusDefenseLabel,
        plusCriticalRateLabel;
    public Label plusHpBracketLabel,
        plusAttackBracketLabel,
        plusDefenseBracketLabel,
        plusCriticalBracketLabel;

    HeroValues? now;

    public void SetCharacterCompareStatByData(UNetworkUnitData inShowUnitData, UNetworkUnitData inCompareUnitData)
    {
        // Has to precede the fill, which runs ShowValues before it returns and compares against
        // this.
        now = HeroValues.Of(inCompareUnitData);
        SetCharacterStatByData(inShowUnitData);
    }

    protected override void ShowValues(HeroValues values)
    {
        base.ShowValues(values);
        Compare(plusHpLabel, plusHpBracketLabel, values.Health, now?.Health);
        Compare(plusAttackLabel, plusAttackBracketLabel, values.Attack, now?.Attack);
        Compare(plusDefenseLabel, plusDefenseBracketLabel, values.Defence, now?.Defence);
        Compare(plusCriticalRateLabel, plusCriticalBracketLabel, values.Critical, now?.Critical);
    }

    /// <summary>
    /// Leaves the hero's own part out: a bonus of 150 against 120 gives +30. Without values to
    /// compare with, the difference is 0 and both labels are hidden.
    /// </summary>
    static void Compare(Label label, Label brackets, HeroValue then, HeroValue? now) =>
        ShowChange(label, brackets, then, then.Bonus - (now?.Bonus ?? then.Bonus));
}
