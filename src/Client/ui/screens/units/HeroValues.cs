using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>One of a hero's main values: its own part, and what everything that it wears adds.</summary>
public readonly record struct HeroValue(float Own, float Bonus, bool IsPercent = false)
{
    const string Unseen = "[00000000]";

    static readonly string Gain = Palette.Gain.Code,
        Loss = Palette.Warning.Code;

    public float Total => Own + Bonus;

    /// <summary>What has been gained, in whole points.</summary>
    public static int operator -(HeroValue now, HeroValue before) => (int)(now.Total - before.Total);

    public override string ToString() => Write(Total);

    /// <summary>"+12" or "-12" in the colour that fits; nothing for 0.</summary>
    public string Change(float by) =>
        by > 0 ? $"{Gain}+{Write(by)}[-]"
        : by < 0 ? $"{Loss}{Write(by)}[-]"
        : "";

    /// <summary>Brackets as far apart as the <see cref="Change"/> is wide, for a label that lies over it; nothing for 0.</summary>
    public string Brackets(float by) =>
        by == 0 ? "" : $"{(by > 0 ? Gain : Loss)}({Unseen}{(by > 0 ? "+" : "")}{Write(by)}[-])[-]";

    string Write(float value) => IsPercent ? $"{value:N1}%" : $"{value:N0}";
}

/// <summary>The values that every card shows, of a hero of the account that is shown.</summary>
public sealed class HeroValues
{
    public HeroValue Health { get; }
    public HeroValue Attack { get; }
    public HeroValue Defence { get; }
    public HeroValue Critical { get; }

    /// <summary>Percent, all of it from gear.</summary>
    public float Resistance { get; }

    public static HeroValues Of(UNetworkUnitData hero) => new(hero, Player.GetCurrentNetworkTypeInCostumeDatas());

    /// <summary>For a kind of hero: the costumes that the account owns add nothing.</summary>
    public static HeroValues Plain(UNetworkUnitData hero) => new(hero, []);

    HeroValues(UNetworkUnitData hero, Dictionary<long, UNetworkCostumeData> ownedCostumes)
    {
        var player = Player;
        var orbs = new UOrbStatData(hero, player.GetCurrentNetWorkTypeInOrbDatas());
        var title = new UTitleItemStatData(hero, hero.EquipTitle);
        var costumes = new UCostumeStatData(hero, ownedCostumes);
        Health = Points(hero.health, bonus => bonus.final_Add_HP);
        Attack = Points(hero.strengthPower, bonus => bonus.final_Add_Attack);
        Defence = Points(hero.defencePower, bonus => bonus.final_Add_Defence);
        Critical = new(hero.criticalChance, orbs.final_Add_CritPercent + title.final_Add_CritPercent, IsPercent: true);
        Resistance = orbs.final_ResistPercent + title.final_ResistPercent;

        HeroValue Points(int own, Func<UStatBonus, float> of) => new(own, MathF.Round(of(orbs) + of(title) + of(costumes)));
    }
}
