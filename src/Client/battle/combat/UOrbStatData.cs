using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Orbs and emblems: their values, their options, and two or four of a set.</summary>
public sealed class UOrbStatData : UStatBonus
{
    readonly Dictionary<EItemAbilityType, float> sumSetItemValue = [];

    /// <summary>For a hero of the account that is being looked at.</summary>
    public UOrbStatData(long unitUID, Dictionary<long, UNetworkOrbData> orbs)
        : this(Player.GetCurrentNetWorkTypeInUnitData(unitUID), orbs) { }

    public UOrbStatData(UNetworkUnitData? unit, Dictionary<long, UNetworkOrbData> orbs)
        : base(unit)
    {
        if (unit == null)
            return;
        var tables = Tables;
        var worn = unit.EquipOrb.Concat(unit.EquipEmblem).Select(orbs.GetValueOrDefault).OfType<UNetworkOrbData>().ToList();
        foreach (var orb in worn)
        {
            Add(orb.itemAbilityType, orb.abilityAmount);
            foreach (var option in orb.itemAddAbilityID)
                if (tables.GetOrbPrefixTable(Math.Abs(option)) is { } row)
                    Add((EItemAbilityType)row.ability, UGameStatices.IsOrbPrefixMaxEnchant(option) ? row.upgrade : row.basic);
        }
        foreach (var (kind, count) in worn.CountBy(orb => orb.abilitySetType))
            if (IsKnown(kind) && tables.GetOrbSetAllTable().Find(row => row.ability == (int)kind) is { } set)
            {
                sumSetItemValue[kind] = count switch
                {
                    1 => set.set_ability1,
                    2 or 3 => set.set_ability2,
                    4 => set.set_ability4,
                    _ => 0,
                };
                Add(kind, sumSetItemValue[kind]);
            }
    }

    /// <summary>What the items' own values and options give of this kind.</summary>
    public float GetItem_NormalValue(EItemAbilityType inType) => SumOf(inType) - GetItem_SetValue(inType);

    /// <summary>What their sets give.</summary>
    public float GetItem_SetValue(EItemAbilityType inType) => sumSetItemValue.GetValueOrDefault(inType);

    public override void InitData()
    {
        base.InitData();
        sumSetItemValue.Clear();
    }
}
