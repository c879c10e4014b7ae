using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A title, or abilities of a stage that count like one.</summary>
public sealed class UTitleItemStatData : UStatBonus
{
    /// <summary>For a hero of the account that is being looked at.</summary>
    public UTitleItemStatData(long unitUID, int titleTableID)
        : this(Player.GetCurrentNetWorkTypeInUnitData(unitUID), titleTableID) { }

    public UTitleItemStatData(UNetworkUnitData? unit, int titleTableID)
        : this(unit, AbilitiesOf(titleTableID)) { }

    public UTitleItemStatData(UNetworkUnitData? unit, IEnumerable<(EItemAbilityType Kind, float Amount)> abilities)
        : base(unit)
    {
        if (unit == null)
            return;
        foreach (var (kind, amount) in abilities)
            Add(kind, amount);
    }

    static IEnumerable<(EItemAbilityType, float)> AbilitiesOf(int titleTableID)
    {
        var title = new UNetworkTitleData(titleTableID);
        return title.itemAbilityTypes.Zip(title.itemAbillityAmount);
    }
}
