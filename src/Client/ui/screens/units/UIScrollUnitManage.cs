using System.Numerics;
using Kestrin.Client.TeamSetting;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Units;

/// <summary>
/// The one list of heroes that the screens share, from the scene "UnitScrollView". It stays over scene loads. A screen says who is
/// listed and what a click does, and lends it a place of its own.
/// </summary>
public sealed partial class UIScrollUnitManage : UIBaseCtrl, IEndsWithSession
{
    const int Margin = 4,
        Header = 72,
        BarWidth = 16,
        BarHeight = 432;

    public SceneObject object_Root,
        object_UnitList;
    public Widget background;
    public Panel panel;
    public ScrollView view;
    public UICustomWrapContent cells;
    public SceneObject scrollItemObject;

    /// <summary>Above the cells: the count at the left, the order at the right, and beside it battle styles where there is room.</summary>
    public SceneObject header,
        orders,
        styles;
    public ScrollBar scrollBar;
    public Label countLabel;
    public UIScrollUnitSort scrollSort;

    /// <summary>The card that follows a drag. It lies above all screens and takes no touches.</summary>
    public UICharacterStatInform carried;

    List<ScrollHero> heroes = [];
    Action<long>? slotClickEvent;
    bool isForGrowth;
    UTable_Unit? target;

    /// <summary>Where heroes are carried to from here; nothing when they stay.</summary>
    public IHeroDrag? Drag { get; private set; }

    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<ScrollHero> Heroes => heroes;

    /// <summary>For the next list of a team: the order and the place in the list before another screen was opened.</summary>
    ESortType keptSortType = ESortType.None;

    public override void OnCreated()
    {
        World.KeepOverLoads(object_Root);
        DisableUnitScroll();
    }

    /// <summary>Fills the place of this widget, in as many columns as it has room for.</summary>
    public void ShowUnitScroll(Widget place)
    {
        object_UnitList.SetActive(true);
        object_UnitList.Transform.Position = place.Transform.Position;
        background.Size = place.Size;
        var (right, top) = (place.Width / 2f, place.Height / 2f - 32);
        var isWide = place.Width > 700;
        header.Transform.LocalPosition = new Vector3(-right, top, 0);
        orders.Transform.LocalPosition = new Vector3(isWide ? right - 166 : right, top, 0);
        styles.Transform.LocalPosition = new Vector3(right, top, 0);
        styles.SetActive(isWide);
        var (width, height) = (place.Width - 2 * Margin, place.Height - Header);
        panel.Transform.LocalPosition = new Vector3(0, (Margin - Header) / 2f + Margin, 0);
        panel.ClipOffset = Vector2.Zero;
        // The bar at the right takes touches of its own.
        panel.ClipRegion = new Vector4(-BarWidth / 2f, 0, width - BarWidth, height);
        scrollBar.Transform.LocalPosition = new Vector3(width / 2f - Margin, panel.Transform.LocalPosition.Y, 0);
        scrollBar.Transform.LocalScale = new Vector3(1, (height - 4f * Margin) / BarHeight, 1);
        cells.maxPerLine = Math.Max(1, (width - 2 * Margin) / cells.itemWidth);
        cells.Transform.LocalPosition = new Vector3(
            (cells.itemWidth - width) / 2f + 2 * Margin,
            (height - cells.itemHeight) / 2f,
            0
        );
        Fill();
    }

    public void DisableUnitScroll()
    {
        scrollSort.CloseWindow();
        Carry(null);
        heroes = [];
        slotClickEvent = null;
        Drag = null;
        object_UnitList.SetActive(false);
    }

    public void DestroyScroll() => World.Destroy(object_Root);

    public void EndSession() => DestroyScroll();

    void List(IEnumerable<UNetworkUnitData> units, ESortType order, Action<long> click)
    {
        heroes = [.. units.Select(unit => new ScrollHero(unit))];
        slotClickEvent = click;
        Drag = null;
        isForGrowth = false;
        target = null;
        scrollSort.SortList(order);
        if (heroes.Count == 0)
            Fill();
    }

    /// <summary>Lists heroes to be consumed. Those that are in use elsewhere are marked.</summary>
    /// <param name="forGrowth">Helpers come first in most orders.</param>
    void ListMaterial(
        IEnumerable<UNetworkUnitData> units,
        ESortType order,
        Action<long> click,
        bool forGrowth = false,
        UTable_Unit? forWhom = null
    )
    {
        heroes = [.. units.Select(unit => new ScrollHero(unit))];
        heroes.ForEach(hero => hero.MarkUse());
        slotClickEvent = click;
        Drag = null;
        isForGrowth = forGrowth;
        target = forWhom;
        scrollSort.SortList(order);
        if (heroes.Count == 0)
            Fill();
    }

    /// <summary>False when nobody is listed.</summary>
    internal bool SortBy(ESortType order)
    {
        if (heroes.Count == 0)
            return false;
        heroes.ForEach(hero => hero.IsInTeam = Player.GetCurrentNetWorkTypeRegistTeam(hero.Unit.unitNo));
        heroes = HeroOrder.Sort(heroes, order, isForGrowth, target);
        Fill();
        return true;
    }

    /// <summary>Puts the tutorial's hero first. Tutorials find that cell by its name.</summary>
    public void SortTutorialType(int tutorial)
    {
        heroes = TutorialOrder.Sort(heroes, tutorial);
        Fill();
        if (cells.Pool.Count > 0)
            cells.Pool[0].Name = "0001_tuto";
    }

    void Fill()
    {
        ShowCount();
        if (!object_UnitList.ActiveInHierarchy)
            return;
        if (cells.Count != heroes.Count || cells.Pool.Count == 0)
        {
            cells.RemoveChildren();
            cells.MakeChildren(scrollItemObject, Fill, heroes.Count);
        }
        cells.ResetPosition();
    }

    /// <summary>All heroes of the account, in red when there are more than places. How many places a friend has is unknown.</summary>
    void ShowCount()
    {
        var player = Player;
        var count = player.GetCurrentNetWorkTypeInUnitDatas().Count;
        var places = player.GetCurrentNetWorkTypeInvenMaxCount();
        Write(
            countLabel,
            player.currentNetworkType != UGameDefine.EUnitNetworkType.Player ? $"{count}"
                : count > places ? $"{Palette.Loss.Code}{count}/{places}[-]"
                : $"{count}/{places}"
        );
    }

    void Fill(SceneObject cell, int place, int number)
    {
        if (number >= 0 && number < heroes.Count)
            cell.Get<UIScrollUnitItem>()!.SetScrollUnitItem(heroes[number]);
    }

    public ScrollHero? FindScrollItem(long unitNo) => heroes.Find(hero => hero.Unit.unitNo == unitNo);

    /// <summary>Numbers the chosen ones, in this order.</summary>
    public void SetChosen(List<long> units)
    {
        foreach (var hero in heroes)
            hero.Chosen = units.IndexOf(hero.Unit.unitNo) + 1;
        Refresh();
    }

    /// <summary>Covers those who stand in the team that is shown.</summary>
    public void SetTeamSettingMark(Func<UNetworkUnitData, bool> isMember)
    {
        foreach (var hero in heroes)
            hero.Disabled = isMember(hero.Unit) ? EDisableMarkType.TeamSetting : EDisableMarkType.None;
        Refresh();
    }

    /// <summary>Marks the hero that is chosen for a slot; 0 for none.</summary>
    public void SetSelectMark(long unitNo)
    {
        foreach (var hero in heroes)
            hero.IsSelected = hero.Unit.unitNo == unitNo;
        Refresh();
    }

    /// <summary>Nothing when it has been dropped.</summary>
    public void Carry(UNetworkUnitData? unit) => carried.SetCharacterStatByData(unit);

    /// <summary>Whether a point of the widgets' world lies on the list.</summary>
    public bool Covers(Vector3 point)
    {
        var at = background.Transform.FromWorld(point);
        var rect = background.Rect;
        return at.X > rect.X && at.Y > rect.Y && at.X < rect.Z && at.Y < rect.W;
    }

    /// <summary>After marks have changed.</summary>
    public void Refresh() => cells.UpdateChildren();

    internal void OnScrollItemClick(long unitNo) => slotClickEvent?.Invoke(unitNo);
}
