/*
 * Sorts the unworn items of one kind and hands the result to the selling screen's list. A shared
 * table maps the names of sort types to a label text and a key; the generic class remembers the
 * present type, and the two classes at the end supply the types for orbs and emblems.
 * SortByDefault sets the first order, and Sort repeats the present one when the items have
 * changed.
 */
using Kestrin.Client.Orbs;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.OrbMultiSell.Popup;

/// <summary>Orders the selling screen's list. A slot or a set is moved to the front; nothing is left out.</summary>
public abstract class SortPopup : SalePopup
{
    /// <summary>An order's name, and the key by which it sorts from low to high.</summary>
    sealed record Ordering(int Text, Func<UNetworkOrbData, int> Key);

    /// <summary>By the names of the sort types; orbs and emblems share most of them.</summary>
    static readonly Dictionary<string, Ordering> orders = new()
    {
        ["LevelUp"] = new(TextKey.Level_OrderBy, item => -item.Record.EnchantGrade),
        ["LevelDown"] = new(TextKey.Level_OrderByDescending, item => item.Record.EnchantGrade),
        ["GradeUp"] = new(TextKey.Grade_OrderBy, item => -(int)item.itemGrade),
        ["GradeDown"] = new(TextKey.Grade_OrderByDescending, item => (int)item.itemGrade),
        ["Slot_1"] = First(TextKey.Slot_1, item => item.SlotIndex == 0),
        ["Slot_2"] = First(TextKey.Slot_2, item => item.SlotIndex == 1),
        ["Slot_3"] = First(TextKey.Slot_3, item => item.SlotIndex == 2),
        ["Slot_4"] = First(TextKey.Slot_4, item => item.SlotIndex == 3),
        ["Hp"] = First(TextKey.Sort_HelthPoint, item => item.Set == EItemSetAbilityType.HelthPoint),
        ["Attack"] = First(TextKey.Sort_AttackDamage, item => item.Set == EItemSetAbilityType.AttackDamage),
        ["Defense"] = First(TextKey.Sort_Armor, item => item.Set == EItemSetAbilityType.Armor),
        ["CriticalRate"] = First(TextKey.Sort_CriticalPer, item => item.Set == EItemSetAbilityType.CriticalPer),
        ["CriticalDamage"] = First(TextKey.Sort_CriticalDamage, item => item.Set == EItemSetAbilityType.CriticalDamage),
        ["CoolTimeDown"] = First(TextKey.Sort_CoolTimeDown, item => item.Set == EItemSetAbilityType.CoolTimeDown),
        ["ResUp"] = First(TextKey.Sort_ResUp, item => item.Set == EItemSetAbilityType.ResUp),
        ["AccuUp"] = First(TextKey.Sort_AccuUp, item => item.Set == EItemSetAbilityType.AccuUp),
        ["DebuffTime"] = First(TextKey.Sort_DebuffTime, item => item.Set == EItemSetAbilityType.DebuffTime),
        ["BuffTime"] = First(TextKey.Sort_BuffTime, item => item.Set == EItemSetAbilityType.BuffTime),
        ["Default"] = new(TextKey.Sort, _ => 0),
    };

    public Label sortLabel;

    public abstract void SortByDefault();

    /// <summary>Applies the present order again.</summary>
    public abstract void Sort();

    /// <summary>
    /// Fitting items get 0 and the rest 1, so Slot_2 puts items with slot index 1 before the
    /// others.
    /// </summary>
    static Ordering First(int text, Func<UNetworkOrbData, bool> fits) => new(text, item => fits(item) ? 0 : 1);

    protected void Apply(EEquipItemType kind, Enum type)
    {
        // The enum member's name is the key, so a new sort type needs an entry of the same name or
        // this throws. Keys sort from low to high; LevelUp negates the level, so that 15 becomes
        // -15 and comes before 3 as -3.
        var order = orders[$"{type}"];
        // Built from the unworn items instead of the old list, so items sold or put on since then
        // drop out.
        mainCtrl.sellItemCtrl.OrbDataList = [.. Gear.InOrder(Gear.Unworn(kind), order.Key)];
        mainCtrl.sellItemCtrl.Reposition();
        sortLabel.Text = Tables.GetGameStringTableText(order.Text);
        // This runs for a repeated sort as well, so a redraw of the screen closes an open sort
        // window.
        CloseWindow();
    }
}

/// <typeparam name="T">The kind's sort types, Default and None among them.</typeparam>
public abstract class SortPopup<T>(EEquipItemType kind) : SortPopup
    where T : struct, Enum
{
    /// <summary>
    /// A static field of a generic class exists once for each T, so orbs and emblems have their own
    /// value.
    /// </summary>
    static readonly T none = Enum.Parse<T>("None");

    /// <summary>
    /// None means that no order has been applied since the screen was last left.
    /// </summary>
    public T currentSortType { get; private set; } = none;

    public override void OpenWindow()
    {
        Open();
        SortChoice.Show(rootObj, currentSortType);
    }

    public override void SortByDefault() => Sort(Enum.Parse<T>("Default"));

    public override void Sort() => Sort(currentSortType);

    public void Sort(T type)
    {
        currentSortType = type;
        // None has no entry in the table of orders, so it is remembered but not applied, and the
        // list stays as it is.
        if (!type.Equals(none))
            Apply(kind, type);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        // The next visit starts without an order, until the screen's set-up asks for the default
        // one.
        currentSortType = none;
    }
}

public sealed class SortOrbCtrl() : SortPopup<SortOrbCtrl.SORT_TYPE>(EEquipItemType.Orb)
{
    /// <summary>
    /// Besides level, grade and slot, orbs sort by their own sets, Hp to CriticalDamage. Members
    /// are looked up by name, so renaming one means renaming its entry in orders.
    /// </summary>
    public enum SORT_TYPE
    {
        LevelUp,
        LevelDown,
        GradeUp,
        GradeDown,
        Slot_1,
        Slot_2,
        Slot_3,
        Slot_4,
        Hp,
        Attack,
        Defense,
        CriticalRate,
        CriticalDamage,
        Default,
        None,
    }
}

public sealed class SortEmblemCtrl() : SortPopup<SortEmblemCtrl.SORT_TYPE>(EEquipItemType.Emblem)
{
    /// <summary>
    /// Emblems have CoolTimeDown to BuffTime as sets instead; the names they share with orbs use
    /// the same entries.
    /// </summary>
    public enum SORT_TYPE
    {
        LevelUp,
        LevelDown,
        GradeUp,
        GradeDown,
        Slot_1,
        Slot_2,
        Slot_3,
        Slot_4,
        CoolTimeDown,
        ResUp,
        AccuUp,
        DebuffTime,
        BuffTime,
        Default,
        None,
    }
}
