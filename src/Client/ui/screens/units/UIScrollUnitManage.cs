using System.Collections;
using System.Numerics;
using Kestrin.Client.Growth;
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

    /// <summary>Of the scroll bar: the least part that its thumb covers, and how much of it appears or fades in a second.</summary>
    const float SmallestThumb = 0.2f,
        BarFade = 3;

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

    /// <summary>A sign in the header says what the heroes are listed for.</summary>
    public SceneObject object_MyUnitManageObject,
        object_ReinforceObject,
        object_ClassUpObject,
        object_SkillUpObject;
    public ScrollBar scrollBar;
    public Label countLabel;
    public UIScrollUnitSort scrollSort;

    /// <summary>The card that follows a drag. It lies above all screens and takes no touches.</summary>
    public UICharacterStatInform carried;

    /// <summary>Cells are named by their hero's place, from "0001"; tutorials and scripts find them so.</summary>
    static readonly List<string> cellNames = [];

    /// <summary>All listed heroes in their order, and those of them that have a cell.</summary>
    List<ScrollHero> heroes = [],
        shown = [];
    Func<ScrollHero, bool>? filter;
    Action<long>? slotClickEvent;
    IHeroDrag? drag;

    /// <summary>The hero for which material is listed.</summary>
    UTable_Unit? target;
    bool isTutorialOrder;

    /// <summary>Whom the screen wants in the list; asked anew when somebody may have joined.</summary>
    IEnumerable<UNetworkUnitData> candidates = [];

    /// <summary>In the order in which they are shown.</summary>
    public IReadOnlyList<ScrollHero> GetAllScrollItems() => heroes;

    public List<long> AllScrollUnitNOs() => heroes.ConvertAll(hero => hero.scrollUnitNO);

    /// <summary>It takes more than half of the screen's width.</summary>
    public bool IsWide => background.Width > 700;

    /// <summary>Nothing has room beside it.</summary>
    public bool FillsWidth => background.Width > 1000;

    /// <summary>For the next list of a team: the order and the place in the list before another screen was opened.</summary>
    ESortType keptSortType = ESortType.None;

    Widget? listPlace;
    ESceneType listScene;

    /// <summary>Where a taller window has brought the list back to because it ended there, and from where.</summary>
    (float To, float From) broughtBack;

    float scrollBarOldValue,
        scrollBarAlphaCnt;

    /// <summary>A notch of the wheel moves the list in one frame, and the bar still appears whole before it fades.</summary>
    bool isBarAppearing;

    public override void OnCreated()
    {
        World.KeepOverLoads(object_Root);
        scrollBar.SmallestSize = SmallestThumb;
        DisableUnitScroll();
        Object.Add<AfterFit>().Fitted = FollowPlace;
    }

    /// <summary>Fills the place of this widget, in as many columns as it has room for.</summary>
    public void ShowUnitScroll(Widget place, ESceneType scene = ESceneType.None)
    {
        (listPlace, listScene) = (place, scene);
        var cellScale = CellScaleOf(scene);
        cells.Transform.LocalScale = new Vector3(cellScale, cellScale, 1);
        object_UnitList.SetActive(true);
        object_UnitList.Transform.Position = place.Transform.Position;
        background.Size = place.Size;
        var (right, top) = (place.Width / 2f, place.Height / 2f - 32);
        header.Transform.LocalPosition = new Vector3(-right, top, 0);
        orders.Transform.LocalPosition = new Vector3(IsWide ? right - 166 : right, top, 0);
        styles.Transform.LocalPosition = new Vector3(right, top, 0);
        styles.SetActive(IsWide);
        var (width, height) = (place.Width - 2 * Margin, place.Height - Header);
        panel.Transform.LocalPosition = new Vector3(0, (Margin - Header) / 2f + Margin, 0);
        panel.ClipOffset = Vector2.Zero;
        // The bar at the right takes touches of its own.
        panel.ClipRegion = new Vector4(-BarWidth / 2f, 0, width - BarWidth, height);
        scrollBar.Transform.LocalPosition = new Vector3(width / 2f - Margin, panel.Transform.LocalPosition.Y, 0);
        scrollBar.Transform.LocalScale = new Vector3(1, (height - 4f * Margin) / BarHeight, 1);
        cells.maxPerLine = Math.Max(1, (int)((width - 2 * Margin) / (cells.itemWidth * cellScale)));
        cells.Transform.LocalPosition = new Vector3(
            (cells.itemWidth * cellScale - width) / 2 + 2 * Margin,
            (height - cells.itemHeight * cellScale) / 2,
            0
        );
        scrollSort.FollowList();
        RepositionList();
    }

    /// <summary>The scroll bar is seen while the list moves. It also shows itself to the mouse that would drag it.</summary>
    public override void OnLate()
    {
        if (!view.IsActive || heroes.Count == 0)
            return;
        isBarAppearing = scrollBar.Value != scrollBarOldValue || isBarAppearing && scrollBarAlphaCnt < 1;
        scrollBarOldValue = scrollBar.Value;
        var isWanted = isBarAppearing || UICamera.Hovered == scrollBar.Object || UICamera.IsPressed(scrollBar.Object);
        scrollBarAlphaCnt = Math.Clamp(scrollBarAlphaCnt + (isWanted ? BarFade : -BarFade) * UICamera.RealDelta, 0, 1);
        scrollBar.Alpha = scrollBarAlphaCnt;
    }

    /// <summary>The place has another size after the window has changed shape.</summary>
    void FollowPlace()
    {
        if (!object_UnitList.ActiveSelf || listPlace is not { IsActive: true } place || place.Size == background.Size)
            return;
        var scrolled = Scrolled == broughtBack.To ? broughtBack.From : Scrolled;
        ShowUnitScroll(place, listScene);
        ScrollTo(scrolled);
        broughtBack = (Scrolled, scrolled);
    }

    /// <summary>The waves and the war take more heroes than other battles, so more of them are in sight.</summary>
    static float CellScaleOf(ESceneType scene) =>
        scene switch
        {
            ESceneType.GoAndStop => 0.85f,
            ESceneType.GuildDominion => 0.93f,
            _ => 1,
        };

    public void DisableUnitScroll()
    {
        StopTask(nameof(WatchLimits));
        scrollSort.CloseWindow();
        Carry(null);
        candidates = [];
        heroes = [];
        shown = [];
        slotClickEvent = null;
        drag = null;
        object_UnitList.SetActive(false);
    }

    public void DestroyScroll() => World.Destroy(object_Root);

    public void EndSession() => DestroyScroll();

    void List(IEnumerable<UNetworkUnitData> units, ESortType order, EScrollType kind, Action<long> click, IHeroDrag? inDrag)
    {
        if (!object_UnitList.ActiveSelf)
            Log.Error("The hero list is filled before it has a place on the screen, and would lose how far it was scrolled");
        heroes = [.. units.Select(unit => new ScrollHero(unit))];
        candidates = units;
        filter = null;
        slotClickEvent = click;
        drag = inDrag;
        ShowScrollViewSubObject(kind);
        scrollSort.CloseWindow();
        scrollSort.SortSetting(order, kind);
        if (heroes.Count == 0)
            RepositionList();
        RestartTask(nameof(WatchLimits));
    }

    /// <summary>Heroes who have fought in a raid or a war can go again from midnight on.</summary>
    IEnumerator WatchLimits()
    {
        while (true)
        {
            yield return DailyEvents.NextDay(DailyEvents.ServerDay);
            heroes.ForEach(hero => hero.UpdateLimitMark());
            foreach (var place in World.FindAll<TeamSetting.UIUnitSlotButton>())
                place.unitInform.UpdateLimitMark();
        }
    }

    /// <summary>Lists heroes to be consumed. Those that are in use elsewhere are marked.</summary>
    void ListMaterial(IEnumerable<UNetworkUnitData> units, ESortType order, EScrollType kind, Action<long> click)
    {
        List(units, order, kind, click, null);
        heroes.ForEach(hero => hero.MarkUse());
    }

    void ShowScrollViewSubObject(EScrollType kind)
    {
        // The heading has room for one icon, so a list without one of its own takes the crew's.
        object_MyUnitManageObject.SetActive(kind is not (EScrollType.Reinforce or EScrollType.ClassUp or EScrollType.SkillUp));
        object_ReinforceObject.SetActive(kind == EScrollType.Reinforce);
        object_ClassUpObject.SetActive(kind == EScrollType.ClassUp);
        object_SkillUpObject.SetActive(kind == EScrollType.SkillUp);
    }

    public void SortBy(ESortType order) => scrollSort.SortSetting(order, EScrollType.None);

    /// <summary>False when nobody is listed.</summary>
    internal bool Sort(ESortType order, bool isForGrowth)
    {
        isTutorialOrder = false;
        if (heroes.Count == 0)
            return false;
        heroes.ForEach(hero => hero.IsInTeam = Player.GetCurrentNetWorkTypeRegistTeam(hero.scrollUnitNO));
        heroes = HeroOrder.Sort(heroes, order, isForGrowth, target);
        RepositionList();
        return true;
    }

    /// <summary>Puts the tutorial's hero first, in the cell "0001_tuto".</summary>
    public void SortTutorialType(int tutorial)
    {
        heroes = TutorialOrder.Sort(heroes, tutorial);
        isTutorialOrder = true;
        RepositionList();
    }

    /// <summary>Hides the heroes that don't fit, as under a league's rules. It holds through all sorts, until the next list.</summary>
    public void ShowOnly(Func<ScrollHero, bool>? fits)
    {
        filter = fits;
        RepositionList();
    }

    /// <summary>A hero who joins while the list is shown, as from a letter, comes into it. The others keep their marks.</summary>
    public override void ReDrawRunningPlayerResource()
    {
        List<ScrollHero> joined =
        [
            .. candidates.ExceptBy(AllScrollUnitNOs(), unit => unit.unitNo).Select(unit => new ScrollHero(unit)),
        ];
        if (joined.Count == 0)
        {
            // The account has them all the same, also those whom this screen has no use for.
            SetPossessUnitCount();
            return;
        }
        var scrolled = Scrolled;
        heroes = [.. heroes, .. joined];
        if (isTutorialOrder)
            RepositionList();
        else
            scrollSort.SortList(scrollSort.currentSortType);
        ScrollTo(scrolled);
    }

    /// <summary>Takes a hero off the list, which stays where it was scrolled to.</summary>
    public void DeleteItem(long unitNo)
    {
        var scrolled = Scrolled;
        heroes.RemoveAll(hero => hero.scrollUnitNO == unitNo);
        RepositionList();
        ScrollTo(scrolled);
    }

    /// <summary>Lays the cells out and goes back to the list's start.</summary>
    public void RepositionList()
    {
        broughtBack = default;
        SetPossessUnitCount();
        shown = filter == null ? heroes : [.. heroes.Where(filter)];
        while (cellNames.Count < shown.Count)
            cellNames.Add($"{cellNames.Count + 1:0000}");
        if (!object_UnitList.ActiveInHierarchy)
            return;
        if (cells.Count != shown.Count || cells.Pool.Count == 0)
            cells.MakeChildren(scrollItemObject, Fill, shown.Count);
        else
            cells.FillView(scrollItemObject);
        cells.ResetPosition();
    }

    float Scrolled => -panel.ClipOffset.Y;

    /// <summary>Not beyond the end: the list may have become shorter.</summary>
    void ScrollTo(float position)
    {
        view.MoveBy(new Vector2(0, position - Scrolled));
        view.RestrictNow();
    }

    public void SaveCurrentScrollViewPos() => GetLobbyMenuData().CurrentScrollViewPosY = Scrolled;

    /// <summary>A saved position counts once.</summary>
    public void LoadCurrentScrollViewPos()
    {
        var data = GetLobbyMenuData();
        if (data.CurrentScrollViewPosY != 0)
            ScrollTo(data.CurrentScrollViewPosY);
        data.CurrentScrollViewPosY = 0;
    }

    /// <summary>
    /// All heroes of the account, in red when there are more than places, and in versus as soon as all are taken. How many places a
    /// friend has is unknown.
    /// </summary>
    public void SetPossessUnitCount()
    {
        var player = Player;
        var count = player.GetCurrentNetWorkTypeInUnitDatas().Count;
        var places = player.GetCurrentNetWorkTypeInvenMaxCount();
        var isRed = listScene == ESceneType.PvP ? count >= places : count > places;
        Write(
            countLabel,
            player.currentNetworkType != UGameDefine.EUnitNetworkType.Player ? $"{count}"
                : isRed ? $"{Palette.Loss.Code}{count}/{places}[-]"
                : $"{count}/{places}"
        );
    }

    void Fill(SceneObject cell, int place, int number)
    {
        if (number < 0 || number >= shown.Count)
            return;
        cell.Name = isTutorialOrder && number == 0 ? "0001_tuto" : cellNames[number];
        cell.Get<UIScrollUnitItem>()!.SetScrollUnitItem(shown[number], slotClickEvent, drag);
    }

    /// <summary>Lets a tutorial's copy of a cell be dragged like the original, and not be clicked.</summary>
    public void SetTutorialSlot(UIScrollUnitItem cell) => cell.SetScrollUnitTutorialCallBack(null, drag);

    /// <summary>Ends all holds and drags of cells.</summary>
    public void InitDragEvent()
    {
        foreach (var cell in cells.Pool)
            cell.Get<UIScrollUnitItem>()?.InitDragEvent();
    }

    /// <summary>Shows the card that follows a drag; nothing hides it.</summary>
    public void Carry(UNetworkUnitData? unit, bool isAboveTutorial = false)
    {
        ChangeLayerChild(carried.Object.Parent!, isAboveTutorial ? "Tutorial" : "UI");
        carried.SetCharacterStatByData(unit);
    }

    /// <summary>Whether a point of the widgets' world lies on the list, if it is shown.</summary>
    public bool Covers(Vector3 point)
    {
        var at = background.Transform.FromWorld(point);
        var rect = background.Rect;
        return background.IsActive && at.X > rect.X && at.Y > rect.Y && at.X < rect.Z && at.Y < rect.W;
    }
}
