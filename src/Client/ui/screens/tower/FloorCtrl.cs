/*
 * Builds the scrolling column of floors and decides which floor is in view and which is enlarged.
 * Floors converts between floor numbers and stage ids for the whole tower. MakeContent makes a
 * slot for each floor, scrolls to the fitting one and, after a return, chooses the floor played.
 * Choosing a floor only changes its look; entering it stores the floor and its cost in Player and
 * then swaps the screen to the boss view, which reads them.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.InfinityTower;

/// <summary>Floors and their stages: a floor's stage is its number above the tower's theme.</summary>
static class Floors
{
    public const int Theme = StageInfoMapIconSlot.INFINITI_TOWER_THEME_ID;

    public static int Count => Tables.GetDefineTableValue(DEFINE_VALUE.INFINITY_TOWER_FLOOR_MAX_COUNT);
    public static int ChosenStage => StageOf(Player.selectInfinityTowerFloor);

    /// <summary>The highest cleared floor; 0 for none.</summary>
    public static int Cleared => Math.Max(0, Of(Progress.GetStageClearID(Theme)));

    public static int StageOf(int floor) => Theme + floor;

    /// <summary>
    /// Negative for an id below Theme. Cleared clamps that to 0, which makes floor 1 the one to
    /// try.
    /// </summary>
    public static int Of(int stage) => stage - Theme;

    public static string NameOf(int floor) => Text(TextKey.InfinityTower_floor, floor);

    public static int CostOf(int stage) => UGameStatices.GetStageStaminaCount(Theme, stage, out _);
}

/// <summary>The column of floors, the first at the bottom. It stands on an object that stays on while a floor's steps are shown.</summary>
public sealed class FloorCtrl : UIBaseCtrl
{
    /// <summary>
    /// Set by FloorSlot.SetState from the highest cleared floor.
    /// </summary>
    public enum STATE
    {
        Lock,
        Clear,
        NowTry,
    }

    /// <summary>How far below the middle of the view a floor is put.</summary>
    const float FocusDrop = 60;

    /// <summary>The highest place of the background.</summary>
    const float BackgroundTop = -30;

    public MainCtrl screen;
    public SceneObject preNormalFloorSlot,
        towerBG;
    public ScrollView scrollView;
    public Panel scrollViewPanel;
    public float floorHeight = 132;

    /// <summary>The background sinks by the last two together while the column scrolls by the first.</summary>
    public float scrollMax = 11404,
        accelator = 610,
        sellHeight = 190;

    readonly List<FloorSlot> floorSlotList = [];

    /// <summary>
    /// Null once the top floor is cleared, as the next one has no slot; callers then fall back to
    /// the top floor.
    /// </summary>
    FloorSlot? CurrentSlot => floorSlotList.Find(slot => slot.currentState == STATE.NowTry);

    public IEnumerator MakeContent()
    {
        MakeFloor();
        yield return null;
    }

    /// <summary>
    /// The slots go with the view, so MakeContent has to run again before the column can be used.
    /// </summary>
    public override void OnDisabled() => floorSlotList.DestroyCells();

    void MakeFloor()
    {
        floorSlotList.DestroyCells();
        for (var floor = 1; floor <= Floors.Count; floor++)
        {
            var slot = floorSlotList.AddSlot(scrollView, preNormalFloorSlot, "0");
            // With a floorHeight of 132, floor 1 stands at 0, floor 2 at 132 and floor 3 at 264.
            slot.Transform.LocalPosition = new Vector3(0, (floor - 1) * floorHeight, 0);
            slot.MakeSlot(floor);
            // Each copy of the slot starts with the same tutorial name, so the slot's own name
            // goes in front.
            slot.tutorialName.Name = slot.Name + slot.tutorialName.Name;
            // The slot variable is new in each round, so each handler keeps its own floor.
            slot.enterBtn.Clicked.Set(() => OnBtnEnter(slot));
            foreach (var button in new[] { slot.floorSelectBtn, slot.repeatBtn, slot.firstBtn })
                button.Clicked.Set(() => OnBtnSelectFloor(slot));
        }
        scrollViewPanel.ClipMoved = _ => MoveBackground();

        // The floor to choose again after a return; the first arm that fits wins. After floor 12,
        // Retry gives 12 and NextStage gives 13. Otherwise the played floor counts only if the
        // player left from the team view. GetFloorSlot gives null for a locked floor or one above
        // the top, and the column then opens at the floor to try.
        var played = Player.selectInfinityTowerFloor;
        var isReturning = Progress.IsReturningTo(STAGE_THEME_GROUP_ID.Infinity);
        var again = Progress.stageReturnType switch
        {
            _ when played == 0 => null,
            EReturnLobbyType.Retry when isReturning => GetFloorSlot(played),
            EReturnLobbyType.NextStage when isReturning => GetFloorSlot(played + 1),
            _ => GetLobbyMenuData().infinityTowerView == INFINITY_TOWER_VIEW.TeamSetting ? GetFloorSlot(played) : null,
        };
        Focus((again ?? CurrentSlot)?.floor ?? Floors.Count);
        if (again != null)
            OnBtnSelectFloor(again);
    }

    /// <summary>The top floor is seen from the one below it.</summary>
    void Focus(int floor)
    {
        // With 100 floors, floor 100 gives index 98, the place of floor 99. Max keeps the index at
        // 0 when there are fewer than two slots.
        var index = Math.Max(0, Math.Min(floor - 1, floorSlotList.Count - 2));
        // A spring still at work would go on moving the panel after it is placed.
        scrollView.Get<SpringPanel>()?.Enabled = false;
        // The view's present height is subtracted, so the result doesn't depend on where it stood
        // before. Floor 3 aims at -(2 * 132 + 60) = -324.
        scrollViewPanel.Scroll(new Vector2(0, -(index * floorHeight + FocusDrop) - scrollView.Transform.LocalPosition.Y));
        scrollView.RestrictNow();
        MoveBackground();
    }

    void MoveBackground()
    {
        // With the default values an offset of 0 gives -800 and an offset of 11404 gives -1600.
        // Min then keeps the background from rising above BackgroundTop.
        var y = -(scrollViewPanel.ClipOffset.Y / scrollMax + 1) * (sellHeight + accelator);
        towerBG.Transform.LocalPosition = towerBG.Transform.LocalPosition with { Y = Math.Min(BackgroundTop, y) };
    }

    /// <summary>Nothing for a locked floor.</summary>
    public FloorSlot? GetFloorSlot(int inFloor) => floorSlotList.Find(slot => slot.floor == inFloor && slot.IsOpen);

    public void OnBtnEnter(FloorSlot slot)
    {
        if (!slot.IsOpen)
            return;
        // Both values must be stored before SwapView, which reads the chosen floor for its title,
        // boss and team.
        Player.selectInfinityTowerFloor = slot.floor;
        Player.selectInfinityTowerStamina = slot.NeedStaminaCount;
        screen.SwapView(INFINITY_TOWER_VIEW.BossInfo);
    }

    public void OnBtnSelectFloor(FloorSlot chosen)
    {
        if (!chosen.IsOpen)
            return;
        // The other open slots shrink in the same pass, so one floor at a time is enlarged.
        foreach (var slot in floorSlotList.Where(slot => slot.IsOpen))
            slot.SetSelectSlotView(slot == chosen);
    }

    public void OnBtnCurrentFloor() =>
        SetScrollViewSortOnTop(scrollView, (CurrentSlot ?? floorSlotList.LastOrDefault())?.Object, 0.02f);
}
