using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// The one list of heroes that the screens share, from the scene "UnitScrollView". It stays over scene loads. A screen says who is
/// listed and what a click does, and lends it a place of its own.
/// </summary>
public sealed partial class UIScrollUnitManage : UIBaseCtrl, IEndsWithSession
{
    const int Margin = 4, Header = 72;

    public SceneObject? object_Root, object_UnitList;
    public Widget? background;
    public Panel? panel;
    public UICustomWrapContent? cells;
    public SceneObject? scrollItemObject, header;
    public Sprite? scrollTrack, scrollThumb;
    public Label? countLabel;
    public UIScrollUnitSort? scrollSort;

    List<ScrollHero> heroes = [];
    Action<long>? slotClickEvent;
    bool isForGrowth;
    UTable_Unit? target;

    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<ScrollHero> Heroes => heroes;

    /// <summary>For the next list of a team: the order and the place in the list before another screen was opened.</summary>
    ESortType keptSortType = ESortType.None;

    public override void OnCreated()
    {
        if (object_Root.Lives()) World.KeepOverLoads(object_Root);
        DisableUnitScroll();
    }

    /// <summary>Fills the place of this widget, in as many columns as it has room for.</summary>
    public void ShowUnitScroll(Widget place)
    {
        object_UnitList!.SetActive(true);
        object_UnitList.Transform.Position = place.Transform.Position;
        background!.Size = place.Size;
        header!.Transform.LocalPosition = new Vector3(0, place.Height / 2f - 32, 0);
        var (width, height) = (place.Width - 2 * Margin, place.Height - Header);
        panel!.Transform.LocalPosition = new Vector3(0, (Margin - Header) / 2f + Margin, 0);
        panel.ClipOffset = Vector2.Zero;
        panel.ClipRegion = new Vector4(0, 0, width, height);
        scrollTrack!.Height = height - 4 * Margin;
        scrollTrack.Transform.LocalPosition = new Vector3(width / 2f - Margin, panel.Transform.LocalPosition.Y, 0);
        cells!.maxPerLine = Math.Max(1, (width - 2 * Margin) / cells.itemWidth);
        cells.Transform.LocalPosition = new Vector3((cells.itemWidth - width) / 2f + 2 * Margin, (height - cells.itemHeight) / 2f, 0);
        Fill();
    }

    public void DisableUnitScroll()
    {
        scrollSort.Alive()?.CloseWindow();
        (heroes, slotClickEvent) = ([], null);
        object_UnitList.Alive()?.SetActive(false);
    }

    public void DestroyScroll() => World.Destroy(object_Root);

    public void EndSession() => DestroyScroll();

    void List(IEnumerable<UNetworkUnitData> units, ESortType order, Action<long>? click, bool forGrowth, UTable_Unit? forWhom = null)
    {
        heroes = [.. units.Select(unit => new ScrollHero(unit))];
        (slotClickEvent, isForGrowth, target) = (click, forGrowth, forWhom);
        if (click != null && forGrowth) heroes.ForEach(hero => hero.MarkUse());
        scrollSort!.SortList(order);
    }

    /// <summary>False when nobody is listed.</summary>
    internal bool SortBy(ESortType order)
    {
        heroes = HeroOrder.Sort(heroes, order, isForGrowth, target);
        Fill();
        return heroes.Count > 0;
    }

    void Fill()
    {
        if (countLabel.Lives()) countLabel.Text = $"{heroes.Count}/{ULocalPlayer.Instance.GetCurrentNetWorkTypeInvenMaxCount()}";
        if (!object_UnitList!.ActiveInHierarchy) return;
        cells!.RemoveChildren();
        cells.MakeChildren(scrollItemObject!, (cell, _, number) =>
        {
            if (number >= 0 && number < heroes.Count) cell.Get<UIScrollUnitItem>()!.SetScrollUnitItem(heroes[number]);
        }, heroes.Count);
        cells.ResetPosition();
    }

    /// <summary>The bar tells of all heroes, not only of those that have a cell.</summary>
    public override void OnLate()
    {
        if (!object_UnitList!.ActiveInHierarchy) return;
        var view = panel!.ClipRegion.W;
        var all = (heroes.Count + cells!.maxPerLine - 1) / cells.maxPerLine * cells.itemHeight;
        var hidden = Math.Max(0, all - view);
        var way = hidden == 0 ? 0 : Math.Clamp(-panel.ClipOffset.Y / hidden, 0, 1);
        scrollThumb!.Height = (int)(scrollTrack!.Height * (hidden == 0 ? 1 : Math.Max(0.1f, view / all)));
        scrollThumb.Transform.LocalPosition = new Vector3(0, (0.5f - way) * (scrollTrack.Height - scrollThumb.Height), 0);
    }

    public ScrollHero? FindScrollItem(long unitNo) => heroes.Find(hero => hero.Unit.unitNo == unitNo);

    /// <summary>Numbers the chosen ones, in this order.</summary>
    public void SetChosen(List<long> units)
    {
        foreach (var hero in heroes) hero.Chosen = units.IndexOf(hero.Unit.unitNo) + 1;
        Refresh();
    }

    /// <summary>After marks have changed.</summary>
    public void Refresh() => cells!.UpdateChildren();

    internal void OnScrollItemClick(long unitNo) => slotClickEvent?.Invoke(unitNo);
}
