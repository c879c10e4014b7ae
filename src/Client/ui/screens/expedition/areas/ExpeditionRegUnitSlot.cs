using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Expedition;

/// <summary>A hero in the list of those who can explore, or in the team.</summary>
public sealed class ExpeditionRegUnitSlot : UIBaseCtrl
{
    /// <summary>The realm of heroes whose row names none.</summary>
    const int HomeRealm = 7;

    /// <summary>Shows portrait, stars, level and battle style.</summary>
    public UICharacterStatInform card;
    public SceneObject exploreMark,
        selectMark;
    public Label movePowerLabel,
        selectNumberLabel;
    public Button selectBtn;

    public UNetworkUnitData UnitData { get; private set; } = null!;
    public UTable_UnitBookCountry? CountryTable { get; private set; }
    public int movePower { get; private set; }
    public bool isRegUnit { get; private set; }

    public void MakeSlot(UNetworkUnitData hero)
    {
        UnitData = hero;
        card.SetCharacterStatByData(hero);
        card.levelLabel?.Color =
            hero.unitLevel == LevelRules.MaxHeroLevel(Tables, hero.unitGrade) ? Palette.BrassLight : Palette.Parchment;
        var realm = Tables.GetUnitTable(hero.unitTableID)?.unit_group ?? 0;
        CountryTable = Tables.GetUnitBookCountryTable(realm == 0 ? HomeRealm : realm);
        movePower = ExpeditionRules.MovePower(hero.unitLevel, hero.unitGrade);
        movePowerLabel.Text = $"{movePower}";
        exploreMark.SetActive(!IsEnableReg());
    }

    public bool IsEnableReg() => UnitData.exploreCardNo == 0;

    /// <param name="number">The hero's place in the team, from 1; 0 for none.</param>
    public void SetReg(int number)
    {
        isRegUnit = number > 0;
        selectMark.SetActive(isRegUnit);
        selectNumberLabel.Text = $"{number}";
    }
}
