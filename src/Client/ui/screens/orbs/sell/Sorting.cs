using Kestrin.Client.Orbs;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.OrbMultiSell.Popup;

/// <summary>Orders the selling screen's list. A slot or a set is moved to the front; nothing is left out.</summary>
public abstract class SortPopup : SalePopup
{
    /// <summary>An order's name, and the key by which it sorts from low to high.</summary>
    protected sealed record Ordering(int Text, Func<UNetworkOrbData, int> Key);

    public Label sortLabel;

    public abstract void SortByDefault();

    /// <summary>Applies the present order again.</summary>
    public abstract void Sort();

    /// <summary>In the order of the sort types.</summary>
    /// <param name="setTexts">The names of the kind's sets.</param>
    protected static Ordering[] Orders(EEquipItemType kind, int[] setTexts) =>
        [
            new(TextKey.Level_OrderBy, item => -item.Record.EnchantGrade),
            new(TextKey.Level_OrderByDescending, item => item.Record.EnchantGrade),
            new(TextKey.Grade_OrderBy, item => -(int)item.itemGrade),
            new(TextKey.Grade_OrderByDescending, item => (int)item.itemGrade),
            .. ((int[])[TextKey.Slot_1, TextKey.Slot_2, TextKey.Slot_3, TextKey.Slot_4]).Select(
                (text, slot) => First(text, item => item.SlotIndex == slot)
            ),
            .. setTexts.Zip(Gear.Sets(kind), (text, set) => First(text, item => item.Set == set)),
            new(TextKey.Sort, _ => 0),
        ];

    static Ordering First(int text, Func<UNetworkOrbData, bool> fits) => new(text, item => fits(item) ? 0 : 1);

    protected void Apply(EEquipItemType kind, Ordering order)
    {
        mainCtrl.sellItemCtrl.OrbDataList = [.. Gear.InOrder(Gear.Unworn(kind), order.Key)];
        mainCtrl.sellItemCtrl.Reposition();
        sortLabel.Text = Tables.GetGameStringTableText(order.Text);
        CloseWindow();
    }
}

/// <typeparam name="T">The kind's sort types, which end with Default and None.</typeparam>
public abstract class SortPopup<T>(EEquipItemType kind, int[] setTexts) : SortPopup
    where T : struct, Enum
{
    static readonly T[] types = Enum.GetValues<T>();

    readonly Ordering[] orders = Orders(kind, setTexts);

    public T currentSortType { get; private set; } = types[^1];

    public override void OpenWindow()
    {
        Open();
        SortChoice.Show(rootObj, currentSortType);
    }

    public override void SortByDefault() => Sort(types[^2]);

    public override void Sort() => Sort(currentSortType);

    public void Sort(T type)
    {
        currentSortType = type;
        if (orders.ElementAtOrDefault(Array.IndexOf(types, type)) is { } order)
            Apply(kind, order);
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        currentSortType = types[^1];
    }
}

public sealed class SortOrbCtrl()
    : SortPopup<SortOrbCtrl.SORT_TYPE>(
        EEquipItemType.Orb,
        [
            TextKey.Sort_HelthPoint,
            TextKey.Sort_AttackDamage,
            TextKey.Sort_Armor,
            TextKey.Sort_CriticalPer,
            TextKey.Sort_CriticalDamage,
        ]
    )
{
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

public sealed class SortEmblemCtrl()
    : SortPopup<SortEmblemCtrl.SORT_TYPE>(
        EEquipItemType.Emblem,
        [TextKey.Sort_CoolTimeDown, TextKey.Sort_ResUp, TextKey.Sort_AccuUp, TextKey.Sort_DebuffTime, TextKey.Sort_BuffTime]
    )
{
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
