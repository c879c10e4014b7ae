using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs;

/// <summary>What the orb screens share: the kind on show, the items in the box, and their order.</summary>
public static class Gear
{
    /// <summary>From this grade on a sale asks twice.</summary>
    public const int HighGrade = 4;
    public const int SlotsPerKind = 4;

    /// <summary>The sets that can be filtered and sorted by. That of control time is not among them.</summary>
    static readonly EItemSetAbilityType[] orbSets =
    [
        EItemSetAbilityType.HelthPoint,
        EItemSetAbilityType.AttackDamage,
        EItemSetAbilityType.Armor,
        EItemSetAbilityType.CriticalPer,
        EItemSetAbilityType.CriticalDamage,
    ];
    static readonly EItemSetAbilityType[] emblemSets =
    [
        EItemSetAbilityType.CoolTimeDown,
        EItemSetAbilityType.ResUp,
        EItemSetAbilityType.AccuUp,
        EItemSetAbilityType.DebuffTime,
        EItemSetAbilityType.BuffTime,
    ];

    /// <summary>Orbs, unless the screen before has asked for emblems.</summary>
    public static EEquipItemType Kind =>
        LobbyMenuData.Shared.CurrentEquipType == EEquipItemType.Emblem ? EEquipItemType.Emblem : EEquipItemType.Orb;

    public static UNetworkUnitData? Hero => Player.netPlayerData.FindUnitData(LobbyMenuData.Shared.CurrentTargetUnitUID);

    public static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);

    public static T ByKind<T>(T forOrbs, T forEmblems) => Kind == EEquipItemType.Orb ? forOrbs : forEmblems;

    /// <summary>The one of two texts that belongs to the kind on show.</summary>
    public static string Text(int forOrbs, int forEmblems) => Tables.GetGameStringTableText(ByKind(forOrbs, forEmblems));

    public static IReadOnlyList<EItemSetAbilityType> Sets(EEquipItemType kind) =>
        kind == EEquipItemType.Orb ? orbSets : emblemSets;

    /// <summary>The items that nobody wears.</summary>
    public static IEnumerable<UNetworkOrbData> Unworn(EEquipItemType kind) =>
        Player.netPlayerData.orbDatas.Values.Where(item => item.itemType == kind && item.orbAndEmblemServerInfo is { UnitNo: 0 });

    /// <summary>"Health +4%".</summary>
    public static string SetBonus(UTable_OrbSetTable set, int pieces) =>
        $"{Tables.GetGameStringTableText(set.note_ui_string)} +{(pieces == SlotsPerKind ? set.set_ability4 : set.set_ability2)}%";

    /// <summary>By what the caller puts first, then by set, slot, grade, level and main value.</summary>
    public static IEnumerable<UNetworkOrbData> InOrder(
        IEnumerable<UNetworkOrbData> items,
        Func<UNetworkOrbData, int>? first = null
    ) =>
        items
            .OrderBy(item => first?.Invoke(item))
            .ThenBy(item => item.Set)
            .ThenBy(item => item.SlotIndex)
            .ThenByDescending(item => item.itemGrade)
            .ThenByDescending(item => item.Record.EnchantGrade)
            .ThenByDescending(item => Tables.GetOrbTable(item.itemTableID)?.orb_ability);

    extension(UNetworkOrbData item)
    {
        /// <summary>Every item of the player's own account has one.</summary>
        public _ORB_INFO Record => item.orbAndEmblemServerInfo!;

        public EItemSetAbilityType Set => (EItemSetAbilityType)(Tables.GetOrbTable(item.itemTableID)?.set_category ?? 0);

        /// <summary>From 0 to 3, for both kinds.</summary>
        public int SlotIndex => item.itemType == EEquipItemType.Orb ? (int)item.obSlotType : (int)item.emblemEquipSlot;

        /// <summary>New, and not looked at in its category since.</summary>
        public bool IsUnseen => item.Record.IsNew && !Player.playerSceneData.orbNewMarkHasNoList.Contains(item.itemNo);
    }
}
