using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>Beside each value stands what the hero gets from orbs, emblems, title and costumes.</summary>
public sealed class UICharacterTotalStatInform : UICharacterStatInform
{
    public Label addHpLabel,
        addAttackLabel,
        addDefenceLabel,
        addCriticalLabel;

    protected override void ShowValues(HeroValues values)
    {
        base.ShowValues(values);
        Show(addHpLabel, values.Health.Change(values.Health.Bonus));
        Show(addAttackLabel, values.Attack.Change(values.Attack.Bonus));
        Show(addDefenceLabel, values.Defence.Change(values.Defence.Bonus));
        Show(addCriticalLabel, values.Critical.Change(values.Critical.Bonus));
    }
}
