using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>A hero as it would be with another title; beside each value stands how that differs from now.</summary>
public sealed class UICharacterCompareTitleStatInform : UICharacterStatInform
{
    public Label plusHpLabel,
        plusAttackLabel,
        plusDefenseLabel,
        plusCriticalRateLabel;

    HeroValues? now;

    public void SetCharacterCompareStatByData(UNetworkUnitData inShowUnitData, UNetworkUnitData inCompareUnitData)
    {
        now = HeroValues.Of(inCompareUnitData);
        SetCharacterStatByData(inShowUnitData);
    }

    protected override void ShowValues(HeroValues values)
    {
        base.ShowValues(values);
        Compare(plusHpLabel, values.Health, now?.Health);
        Compare(plusAttackLabel, values.Attack, now?.Attack);
        Compare(plusDefenseLabel, values.Defence, now?.Defence);
        Compare(plusCriticalRateLabel, values.Critical, now?.Critical);
    }

    static void Compare(Label? label, HeroValue then, HeroValue? now) =>
        Show(label, then.Change(then.Bonus - (now?.Bonus ?? then.Bonus)));
}
