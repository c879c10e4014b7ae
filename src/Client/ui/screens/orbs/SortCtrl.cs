/*
 * Holds the chosen categories and builds from them the list that OrbCtrl shows. The toggles'
 * handlers store a category, rebuild the list and reposition the view, while ApplySort rebuilds
 * under the same categories. Each kind has its own left category, but both share the top one.
 * Leaving a set also notes its listed new items as seen, which must happen before the list is
 * replaced.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs;

/// <summary>Narrows the inventory to a set (at the left) and a slot (on top). Every visit begins with all items.</summary>
public sealed class SortCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;

    /// <summary>The highlights of the left categories.</summary>
    public SceneObject[] orbCategorySelectAnimation,
        emblemCategorySelectAnimation;

    public MainCtrl.LEFT_CATEGORY_TYPE_ORB currentSortTypeLeftOrb { get; private set; }
    public MainCtrl.LEFT_CATEGORY_TYPE_EMBLEM currentSortTypeLeftEmblem { get; private set; }
    public MainCtrl.TOP_CATEGORY_TYPE currentSortTypeTop { get; private set; }
    public List<UNetworkOrbData> SortedOrbAndEmblemDatas { get; private set; } = [];

    /// <summary>
    /// Keeps a toggle that is being switched off from choosing its category.
    /// </summary>
    static bool IsSwitchedOn => Toggle.Current is { Value: true };

    public void ApplyOrbSortType()
    {
        Rebuild(EEquipItemType.Orb, (int)currentSortTypeLeftOrb, orbCategorySelectAnimation);
        // The marks come last, as items may just have been noted as seen.
        mainCtrl.UpdateNewMarkOrb();
    }

    public void ApplyEmblemSortType()
    {
        Rebuild(EEquipItemType.Emblem, (int)currentSortTypeLeftEmblem, emblemCategorySelectAnimation);
        mainCtrl.UpdateNewMarkEmblem();
    }

    /// <summary>After the items have changed. The list stays where it is scrolled to.</summary>
    public void ApplySort()
    {
        Rebuild();
        mainCtrl.orbCtrl.UpdateSlot();
    }

    /// <summary>
    /// ByKind picks one of the two methods and the trailing brackets call it.
    /// </summary>
    public void Rebuild() => Gear.ByKind<Action>(ApplyOrbSortType, ApplyEmblemSortType)();

    /// <param name="category">0 for all, else the set's place from 1.</param>
    void Rebuild(EEquipItemType kind, int category, SceneObject[] highlights)
    {
        var items = Gear.Unworn(kind);
        // Category 2 takes the set at index 1.
        if (category > 0)
            items = items.Where(item => item.Set == Gear.Sets(kind)[category - 1]);
        // SlotIndex counts from 0, so Slot_1 matches 0 and Slot_4 matches 3.
        if (currentSortTypeTop != MainCtrl.TOP_CATEGORY_TYPE.All)
            items = items.Where(item => item.SlotIndex == currentSortTypeTop - MainCtrl.TOP_CATEGORY_TYPE.Slot_1);
        SortedOrbAndEmblemDatas = [.. Gear.InOrder(items)];
        foreach (var (i, highlight) in highlights.Index())
            highlight.SetActive(i == category);
    }

    public void SortLeftOrb(MainCtrl.LEFT_CATEGORY_TYPE_ORB category)
    {
        if (!IsSwitchedOn)
            return;
        // Only a named set counts as looked through; leaving All notes nothing.
        if (currentSortTypeLeftOrb != MainCtrl.LEFT_CATEGORY_TYPE_ORB.All)
            MarkListedAsSeen();
        currentSortTypeLeftOrb = category;
        ApplyOrbSortType();
        Reposition();
    }

    public void SortLeftEmblem(MainCtrl.LEFT_CATEGORY_TYPE_EMBLEM category)
    {
        if (!IsSwitchedOn)
            return;
        if (currentSortTypeLeftEmblem != MainCtrl.LEFT_CATEGORY_TYPE_EMBLEM.All)
            MarkListedAsSeen();
        currentSortTypeLeftEmblem = category;
        ApplyEmblemSortType();
        Reposition();
    }

    public void SortTop(MainCtrl.TOP_CATEGORY_TYPE category)
    {
        if (!IsSwitchedOn)
            return;
        // A change of slot marks nothing as seen, unlike a change of set.
        currentSortTypeTop = category;
        Rebuild();
        Reposition();
    }

    public void Reposition() => mainCtrl.orbCtrl.Reposition();

    /// <summary>
    /// Covers only what is listed, so items hidden by the chosen slot stay unseen. The numbers go
    /// into a local list that hides the slots' new marks; the records stay new until the screen is
    /// left and the server is told.
    /// </summary>
    void MarkListedAsSeen() =>
        Player.playerSceneData.orbNewMarkHasNoList.AddRange(
            SortedOrbAndEmblemDatas.FindAll(item => item.IsUnseen).Select(item => item.itemNo)
        );

    /// <summary>
    /// MainCtrl.SetUp switches its toggles on to match these values at the next visit.
    /// </summary>
    public override void OnDisabled()
    {
        currentSortTypeLeftOrb = MainCtrl.LEFT_CATEGORY_TYPE_ORB.All;
        currentSortTypeLeftEmblem = MainCtrl.LEFT_CATEGORY_TYPE_EMBLEM.All;
        currentSortTypeTop = MainCtrl.TOP_CATEGORY_TYPE.All;
        SortedOrbAndEmblemDatas = [];
    }
}
