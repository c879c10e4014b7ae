using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>An orb or an emblem.</summary>
public sealed class UNetworkOrbData
{
    public long itemNo;
    public int itemTableID;
    public EEquipItemType itemType = EEquipItemType.None;
    public EEquipItemGradeType itemGrade = EEquipItemGradeType.None;
    public EItemAbilityType itemAbilityType; // of the item
    public EItemAbilityType abilitySetType; // of its set
    public EEquipOrbType obSlotType = EEquipOrbType.OrbSlot_None; // an orb fits only this slot
    public EEmblemEquipSlot emblemEquipSlot = EEmblemEquipSlot.None;
    public int upgradeCount; // enchant level
    public float abilityAmount;
    public long useUnitNo; // the wearer, 0 for none

    /// <summary>The prefix, then the four options.</summary>
    public int[] itemAddAbilityID = new int[5];

    /// <summary>What it was made of; an item that only the client knows has none.</summary>
    public readonly _ORB_INFO? orbAndEmblemServerInfo;

    /// <summary>An item that is only shown.</summary>
    public UNetworkOrbData(long itemNo, int itemTableID)
    {
        this.itemNo = itemNo;
        this.itemTableID = itemTableID;
        var tables = Tables;
        if (tables.GetOrbTable(itemTableID) is not { } row)
            return;
        if (row.slot is >= 1 and <= 4)
        {
            itemType = EEquipItemType.Orb;
            obSlotType = (EEquipOrbType)(row.slot - 1);
        }
        else if (row.slot is >= 5 and <= 8)
        {
            itemType = EEquipItemType.Emblem;
            emblemEquipSlot = (EEmblemEquipSlot)(row.slot - 5);
        }
        itemGrade = (EEquipItemGradeType)row.grade;
        itemAbilityType = (EItemAbilityType)(row.GetAbilityTable()?.ability ?? 0);
        abilitySetType = (EItemAbilityType)(tables.GetOrbSetTable(row.set_category)?.ability ?? 0);
        SetItemAbilityAmount(0);
    }

    public UNetworkOrbData(_ORB_INFO info)
        : this(info.OrbNo, info.OrbID)
    {
        orbAndEmblemServerInfo = info;
        useUnitNo = info.UnitNo;
        SetItemAbilityAmount(info.EnchantGrade);
        SetAddItemAbility([info.PrefixID, .. info.Option]);
    }

    public void SetItemAbilityAmount(int enchantLevel)
    {
        upgradeCount = enchantLevel;
        abilityAmount = Tables.GetOrbTable(itemTableID)?.GetAbilityTable()?.GetPoint(enchantLevel) ?? 0;
    }

    public void SetAddItemAbility(int[] abilities) => itemAddAbilityID = abilities;
}
