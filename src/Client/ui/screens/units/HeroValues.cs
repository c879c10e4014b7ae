namespace Kestrin.Client;

/// <summary>What a hero has with everything that it wears.</summary>
public readonly record struct HeroValues(int Health, int Attack, int Defence, float Critical)
{
    public static HeroValues Of(UNetworkUnitData hero)
    {
        var player = ULocalPlayer.Instance;
        UStatBonus orbs = new UOrbStatData(hero, player.GetCurrentNetWorkTypeInOrbDatas()), title = new UTitleItemStatData(hero, hero.EquipTitle);
        var costumes = new UCostumeStatData(hero, player.GetCurrentNetworkTypeInCostumeDatas());
        return new HeroValues(
            hero.health + Whole(orbs.final_Add_HP + title.final_Add_HP + costumes.final_Add_HP),
            hero.strengthPower + Whole(orbs.final_Add_Attack + title.final_Add_Attack + costumes.final_Add_Attack),
            hero.defencePower + Whole(orbs.final_Add_Defence + title.final_Add_Defence + costumes.final_Add_Defence),
            hero.criticalChance + orbs.final_Add_CritPercent + title.final_Add_CritPercent);
    }

    static int Whole(float sum) => (int)MathF.Round(sum);
}
