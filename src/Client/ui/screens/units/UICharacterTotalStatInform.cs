using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>Beside each value stands what the hero gets from orbs, emblems, title and costumes.</summary>
public sealed class UICharacterTotalStatInform : UICharacterStatInform
{
    /// <summary>The realms' large badges, by the hero's group. The first is for all that have none of their own.</summary>
    static readonly int[] countryImages = [3486, 3481, 3482, 3483, 3485, 3484, 3486, 3498];

    public Label addHpLabel,
        addAttackLabel,
        addDefenceLabel,
        addCriticalLabel;
    public Label hpBracketLabel,
        attackBracketLabel,
        defenceBracketLabel,
        criticalBracketLabel;

    protected override void SetCharacterCountry(UTable_Unit row)
    {
        base.SetCharacterCountry(row);
        var group = (int)row.unit_group;
        if (countryTypeImg.Lives())
            UGameStatices.SetImage(countryImages[group < countryImages.Length ? group : 0], countryTypeImg);
    }

    protected override void ShowValues(HeroValues values)
    {
        base.ShowValues(values);
        ShowChange(addHpLabel, hpBracketLabel, values.Health, values.Health.Bonus);
        ShowChange(addAttackLabel, attackBracketLabel, values.Attack, values.Attack.Bonus);
        ShowChange(addDefenceLabel, defenceBracketLabel, values.Defence, values.Defence.Bonus);
        ShowChange(addCriticalLabel, criticalBracketLabel, values.Critical, values.Critical.Bonus);
    }
}
