/*
 * Builds, orders and counts the cells for one hero, or for a kind of hero whose number is 0.
 * MakeContent makes the cells anew and selects one, while UpdateContent refreshes the same cells
 * after a purchase or a change of costume. Both end in the same sorting, which depends on the sort
 * type, so that must be set before the first Sort.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Costume.Shop;

/// <summary>The hero's own look and its costumes, and how many of these the player has.</summary>
public sealed class CostumeListCtrl : UIBaseCtrl
{
    public enum SORT_TYPE
    {
        None,
        Shop,
        Management,
    }

    /// <summary>
    /// The order of these members is itself the layout for an owned hero, since Sort casts them to
    /// int; moving one moves its cells.
    /// </summary>
    enum Bucket
    {
        Default,
        Worn,
        Owned,
        Limited,
        Regular,
        Ended,
    }

    /// <summary>
    /// The order for a kind of hero: Owned is 2 in the enum but comes at place 4 here, behind
    /// Limited and Regular. A bucket left out would get -1 from IndexOf and jump to the front.
    /// </summary>
    static readonly Bucket[] shopOrder =
    [
        Bucket.Default,
        Bucket.Worn,
        Bucket.Limited,
        Bucket.Regular,
        Bucket.Owned,
        Bucket.Ended,
    ];

    public MainCtrl mainCtrl;
    public SceneObject preCostumeSlot;
    public ScrollView scrollView;
    public Grid grid;
    public Label collectedCountLabel,
        heroNameLabel;

    /// <summary>Says that the hero has no costumes.</summary>
    public SceneObject emptyNote;

    readonly List<CostumeSlot> costumeSlotList = [];
    SORT_TYPE sortType;

    public void InitComponent()
    {
        collectedCountLabel.Text = "";
        heroNameLabel.Text = "";
        emptyNote.SetActive(true);
    }

    public void MakeContent(UNetworkUnitData hero, int linkID)
    {
        MakeSlotList(hero, linkID);
        SetSortType(hero);
        var sorted = Sort();
        scrollView.ResetPosition();
        SetCollectedCount();
        heroNameLabel.Text = Tables.GetUnitTable(hero.unitTableID)?.GetUnitName() ?? "";
        FirstSelection(hero, sorted)?.OnBtnSelect();
    }

    void MakeSlotList(UNetworkUnitData hero, int linkID)
    {
        costumeSlotList.DestroyCells();
        // A kind of hero has no look of its own to go back to, so it gets no default cell.
        if (hero.unitNo != 0)
            costumeSlotList.AddCell(grid.Object, preCostumeSlot).MakeDefaultSlot(hero, mainCtrl);
        foreach (var costume in Wardrobe.CostumesOf(Tables.GetCostumeLinkTable(linkID)))
            costumeSlotList.AddCell(grid.Object, preCostumeSlot).MakeSlot(hero, costume, mainCtrl, false);
    }

    /// <summary>What the hero wears; for a kind of hero, its costume of the theme that the player came from.</summary>
    static CostumeSlot? FirstSelection(UNetworkUnitData hero, List<CostumeSlot> sorted)
    {
        if (hero.EquipCostumeNo != 0)
            return sorted.Find(slot => slot.CostumeData.costumeNo == hero.EquipCostumeNo);
        // For an owned hero without a costume the theme stays 0, and the choice falls to the first
        // cell, which is its own look in either order.
        var theme = hero.unitNo == 0 ? GetLobbyMenuData().SelectCostumeGroupID : 0;
        return sorted.Find(slot => theme != 0 && slot.CostumeInfoTable.costume_group_id == theme) ?? sorted.FirstOrDefault();
    }

    public void UpdateContent()
    {
        // The cells must be refreshed first, because Sort and the count read their state.
        costumeSlotList.ForEach(slot => slot.UpdateSlot());
        Sort();
        SetCollectedCount();
    }

    public void UpdateSelectSlot(CostumeSlot selected)
    {
        // Compares table ids, because the costume number is 0 for whatever isn't owned and would
        // mark those cells together.
        foreach (var slot in costumeSlotList)
            slot.SetSelectMark(slot.CostumeData.costumeTableID == selected.CostumeData.costumeTableID);
    }

    public void SetSortType(UNetworkUnitData hero) => sortType = hero.unitNo != 0 ? SORT_TYPE.Management : SORT_TYPE.Shop;

    /// <summary>Lays the cells out: what is owned stands in front for an owned hero, behind the offers otherwise.</summary>
    public List<CostumeSlot> Sort()
    {
        // The second key is compared within one bucket, so ticks and ids never meet: limited
        // offers go by the nearest end, the others by table id.
        var sorted = costumeSlotList
            .OrderBy(slot => sortType == SORT_TYPE.Shop ? Array.IndexOf(shopOrder, BucketOf(slot)) : (int)BucketOf(slot))
            .ThenBy(slot => BucketOf(slot) == Bucket.Limited ? slot.Goods?.BuyEndTime.Ticks : slot.CostumeInfoTable.id)
            .ToList();
        foreach (var (index, slot) in sorted.Index())
            slot.Object.Name = $"{index + 1:0000}";
        grid.Reposition();
        return sorted;
    }

    /// <summary>
    /// The order of the cases matters. The hero's own look also has HasCostume set, and a worn
    /// costume is owned too, so the narrower case comes first; ownership comes before the offer, so
    /// a bought limited costume counts as Owned.
    /// </summary>
    static Bucket BucketOf(CostumeSlot slot) =>
        slot switch
        {
            { IsDefaultSlot: true } => Bucket.Default,
            { IsWearingSlot: true } => Bucket.Worn,
            { HasCostume: true } => Bucket.Owned,
            { Goods.ShowLimitYn: true } => slot.IsLimitedFinish ? Bucket.Ended : Bucket.Limited,
            _ => Bucket.Regular,
        };

    void SetCollectedCount()
    {
        // The hero's own look is left out, as it would count as owned: with it and three costumes,
        // one of them bought, the label reads "1/3".
        var costumes = costumeSlotList.FindAll(slot => !slot.IsDefaultSlot);
        collectedCountLabel.Text = $"{costumes.Count(slot => slot.HasCostume)}/{costumes.Count}";
        emptyNote.SetActive(costumes.Count == 0);
    }

    public override void OnDisabled()
    {
        sortType = SORT_TYPE.None;
        costumeSlotList.DestroyCells();
    }
}
