/*
 * Lets the player drag a path over an area's panels and sends the team along it. OpenWindow lays
 * out the panels and starts two tasks: one follows the pointer in every frame, the other moves a
 * guiding hand until the start is touched. CheckFirstTouch begins the path, CheckMapPlace adds
 * panels and takes their cost from the team's power, and reaching the end sets the state to Done,
 * which OnBtnStartExplore requires. Letting go too early or running out of power leads to
 * ResetPlacePoints. Path, lines, power and time belong together and are reset together.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Client.Expedition.ExpeditionLinePlayCtrl.ExpeditionLinePlayPlace;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Expedition;

/// <summary>The second step of an exploration: the player drags a path over the panels, from the start to the end.</summary>
public sealed class ExpeditionLinePlayCtrl : ExplorationStepPopup
{
    /// <summary>
    /// Run means that the path is not finished; Done means that it has reached the end panel.
    /// </summary>
    public enum PLACE_STATE
    {
        Run,
        Done,
    }

    /// <summary>What lies on a panel, as the path sees it.</summary>
    public sealed record ExpeditionLinePlayPlace(_EXPEDITION_PANEL Panel)
    {
        /// <summary>The tables' numbers.</summary>
        public enum PLACE_TYPE
        {
            /// <summary>
            /// The others count on from here, so End is 2 and Item is 7. Inserting a value would
            /// shift the meaning of the tables' numbers.
            /// </summary>
            Start = 1,
            End,
            Move,
            HighMove,
            Recovery,
            DontMove,
            Item,
        }

        public int panelID => Panel.PanelId;
        public int panelType => (int)Panel.Type;
        public int movePower => Panel.ActionPoint;
        public int itemID => Panel.ItemId;
        public int itemCount => Panel.ItemQty;

        /// <summary>An unknown type blocks the way.</summary>
        public PLACE_TYPE GetPlaceType() => Enum.IsDefined((PLACE_TYPE)panelType) ? (PLACE_TYPE)panelType : PLACE_TYPE.DontMove;

        /// <summary>
        /// The rule for the cost is shared through ExpeditionRules; a result below 0 means that the
        /// team can't enter.
        /// </summary>
        public int PowerAfter(int power) => ExpeditionRules.PowerAfter(power, Panel.Type, movePower);
    }

    /// <summary>
    /// The distances between the centres of neighbouring panels. From the first one at (-456, 90),
    /// the next column lies at x = -253 and the next row at y = -58.
    /// </summary>
    const int placePointWidth = 203,
        placePointHeight = 148;
    /// <summary>
    /// CountTime is how long the numbers take to count to a new value; BetweenLooks is how far the
    /// pointer may move before one more look is taken along its way.
    /// </summary>
    const float CountTime = 0.5f,
        BetweenLooks = 50;
    const string startEnableAnimationName = "UI_Animation_Expedition (StartMotion)";
    static readonly Vector3 firstPlacePoint = new(-456, 90, 0);

    public SceneObject prePlaceSlot,
        placeParent,
        guideHand,
        startBtnDisableMark;
    public ClipPlayer startBtnEnableMark;
    public Camera touchCamera;

    /// <summary>A segment's template, and what holds the segments: it lies a little below the panels' centres.</summary>
    public SceneObject effectLine,
        lineParent;
    public Label expLabel,
        exploreTimeLabel;
    public ProgressBar movePowerBar;
    public SceneObject preUnitSlot;
    public Grid teamGrid;

    /// <summary>
    /// All panels in the order of their index, row by row.
    /// </summary>
    readonly List<ExpeditionPlacePoint> placePointSpecList = [];
    /// <summary>
    /// The path so far, with the start panel first; it is empty when there is no path.
    /// </summary>
    readonly List<ExpeditionPlacePoint> touchPlaceList = [];
    /// <summary>
    /// Has as many lines as the path has panels. The last one begins at the newest panel and
    /// follows the pointer.
    /// </summary>
    readonly List<Sprite> effectLineList = [];
    readonly List<UICharacterStatInform> team = [];
    PLACE_STATE placeState;
    /// <summary>
    /// teamMovePoint is the full power and changedTeamMovePoint what the path leaves of it. The two
    /// old values are what the labels show at the moment, so a count that is interrupted goes on
    /// from there.
    /// </summary>
    int teamMovePoint,
        changedTeamMovePoint,
        oldChangedTeamMovePoint,
        oldAdventureTimeSum;
    /// <summary>
    /// True from the touch on the start until the path ends or is reset. While it is true,
    /// touchPlaceList and effectLineList are not empty.
    /// </summary>
    bool isTouchStarted;

    /// <summary>The panels after the start, counted from 1.</summary>
    List<int> selectedPanelList => [.. touchPlaceList.Skip(1).Select(cell => cell.placeIdx + 1)];

    /// <summary>
    /// Worked out from the current path at each read, with the guild's bonus; without an area it is
    /// 0.
    /// </summary>
    int adventureTimeSum =>
        expeditionExploreTable is { } area
            ? ExpeditionRules.TripSeconds(
                area,
                selectedPanelList.Count,
                Player.GetGuildBonusValueAmount(eGuildBonus.DECREASE_EXPEDITION_CARD)
            )
            : 0;

    public void OpenWindow(ExpeditionSlotBase inSlotBase)
    {
        OpenStep(inSlotBase);
        // Must be set before ResetPlacePoints, which copies it as the power left.
        teamMovePoint = inSlotBase.movePowerSum;
        expLabel.Text = Say(TextKey.ExplorationExp, expeditionExploreTable?.unit_exp ?? 0);
        team.DestroyCells();
        foreach (var unitNo in inSlotBase.regUnitServerIdList)
            team.AddCell(teamGrid.Object, preUnitSlot).SetCharacterStatByUID(unitNo);
        teamGrid.Reposition();
        MakePanel();
        ResetPlacePoints();
        guideHand.SetActive(false);
        RestartTask(nameof(TouchPlacePointCheck));
        RestartTask(nameof(CheckGuideHandTime));
    }

    void MakePanel()
    {
        // The old panels go even when there is no area, which leaves the board empty.
        placePointSpecList.DestroyCells();
        if (expeditionExploreTable is not { } area)
            return;
        foreach (var (index, panel) in ExpeditionRules.Panels(area).Index())
        {
            var cell = placePointSpecList.AddCell(placeParent, prePlaceSlot);
            // The quotient is the row and the remainder the column. Rows go downwards, hence the
            // minus sign in the position.
            var (row, column) = Math.DivRem(index, ExpeditionRules.Columns);
            cell.Transform.LocalPosition = firstPlacePoint + new Vector3(column * placePointWidth, -row * placePointHeight, 0);
            // Counted from 0, as AreNeighbours is given it; the list for the server adds 1.
            cell.placeIdx = index;
            // Type is read for the name below, so the panel's data has to be set before.
            cell.MakeSlot(new(panel));
            cell.Object.Name = cell.Type switch
            {
                PLACE_TYPE.Start => "StartPlace",
                PLACE_TYPE.End => "EndPlace",
                _ => $"Place{index + 1}",
            };
        }
    }

    /// <summary>
    /// Runs for as long as the window's task does. In a frame the movement is handled before the
    /// release, so a path that reaches the end just as the finger lifts still counts.
    /// </summary>
    IEnumerator TouchPlacePointCheck()
    {
        while (true)
        {
            if (isTouchStarted)
            {
                FollowPointer();
                SetEffectLineRotateAndScale();
            }
            // While a request is pending no new path can begin, so the one being sent is not
            // wiped.
            if (Input.ButtonDown() && !screen.Request.IsPending && PanelAt(Input.Pointer) is { } touched)
                CheckFirstTouch(touched);
            // Letting go before the end drops the path. After the end isTouchStarted is false, and
            // the finished path stays.
            if (Input.ButtonUp() && isTouchStarted)
                ResetPlacePoints();
            yield return null;
        }
    }

    /// <summary>Looks at the whole way since the last frame: a quick hand crosses a panel in less than that.</summary>
    void FollowPointer()
    {
        // A movement of 120 gives 1 + 2 = 3 looks, at 80, 40 and 0 behind the pointer, so panels
        // are entered in the order of the way. The loop stops as soon as a look ends or resets the
        // path.
        var looks = 1 + (int)(Input.Movement.Length() / BetweenLooks);
        for (var left = looks - 1; left >= 0 && isTouchStarted; left--)
            if (PanelAt(Input.Pointer - Input.Movement * left / looks) is { } entered)
                CheckMapPlace(entered);
    }

    /// <summary>
    /// Gives null when there is nothing under the point or what is there is no panel.
    /// </summary>
    static ExpeditionPlacePoint? PanelAt(Vector2 point) => UICamera.At(point)?.Get<ExpeditionPlacePoint>();

    /// <summary>
    /// A path can begin on a start panel alone. Touching it again after a finished path throws that
    /// away and begins anew.
    /// </summary>
    void CheckFirstTouch(ExpeditionPlacePoint cell)
    {
        if (cell.Type != PLACE_TYPE.Start)
            return;
        ResetPlacePoints();
        touchPlaceList.Add(cell);
        // The first line has to exist before isTouchStarted is set, because following the pointer
        // stretches the last line of the list.
        CreateEffectLine(cell);
        isTouchStarted = true;
        // The hand has done its work; it comes back when the window is opened again.
        StopTask(nameof(CheckGuideHandTime));
        guideHand.SetActive(false);
        cell.SetPanelAnimation();
    }

    static bool CanStep(ExpeditionPlacePoint from, ExpeditionPlacePoint to) =>
        to.Type != PLACE_TYPE.DontMove && ExpeditionRules.AreNeighbours(from.placeIdx, to.placeIdx);

    /// <summary>
    /// Passes over panels that are blocked, not next to the last one, or already on the path, so
    /// the path never crosses itself and the pointer may rest on a panel for many frames.
    /// </summary>
    void CheckMapPlace(ExpeditionPlacePoint cell)
    {
        if (!CanStep(touchPlaceList[^1], cell) || touchPlaceList.Contains(cell))
            return;
        changedTeamMovePoint = cell.placeData.PowerAfter(changedTeamMovePoint);
        // Exactly 0 left is allowed. Below that the whole path is dropped, not just the last step,
        // and the reset restores the full power.
        if (changedTeamMovePoint < 0)
        {
            ResetPlacePoints();
            DrawShortMovePower();
            return;
        }
        // The panel has to be on the path before the time is counted again, since adventureTimeSum
        // depends on the number of panels.
        touchPlaceList.Add(cell);
        FixEffectLinePosition(cell);
        RestartTask(nameof(SetMovePower));
        RestartTask(nameof(SetAdventureTime));
        cell.SetPanelAnimation();
        UGameStatices.Play2DSound(ESoundID.UI_Expedtion_PanelLine);
        if (cell.Type != PLACE_TYPE.End)
            return;
        // Ends the drag, so that neither further movement nor the release changes the finished
        // path.
        isTouchStarted = false;
        SetState(PLACE_STATE.Done);
        startBtnEnableMark.Replay(startEnableAnimationName);
        TutorialCheck();
    }

    static void DrawShortMovePower() => UISystemDialog.ShowSlideMessage(TextKey.Expedition_ShortMovePower);

    /// <summary>
    /// Shows one of the start button's two marks, in step with the state that OnBtnStartExplore
    /// checks.
    /// </summary>
    void SetState(PLACE_STATE state)
    {
        placeState = state;
        startBtnDisableMark.SetActive(state == PLACE_STATE.Run);
        startBtnEnableMark.Object.SetActive(state == PLACE_STATE.Done);
    }

    /// <summary>
    /// Also serves to prepare a fresh window, so it must work with an empty path.
    /// </summary>
    void ResetPlacePoints()
    {
        touchPlaceList.Clear();
        effectLineList.DestroyCells();
        isTouchStarted = false;
        // Both get the full power, so the bar jumps back instead of counting up.
        changedTeamMovePoint = oldChangedTeamMovePoint = teamMovePoint;
        oldAdventureTimeSum = 0;
        // Restarting ends a count that is still running towards the dropped path's values.
        RestartTask(nameof(SetMovePower));
        RestartTask(nameof(SetAdventureTime));
        foreach (var cell in placePointSpecList)
            cell.selectPanelMark.SetActive(false);
        SetState(PLACE_STATE.Run);
    }

    IEnumerator SetMovePower() =>
        CountUp(
            oldChangedTeamMovePoint,
            changedTeamMovePoint,
            CountTime,
            left =>
            {
                oldChangedTeamMovePoint = left;
                movePowerLabel.Text = $"{left}/{teamMovePoint}";
                // The divisor is at least 1, so a team without power shows an empty bar instead of
                // dividing by zero.
                movePowerBar.Value = (float)left / Math.Max(1, teamMovePoint);
            }
        );

    IEnumerator SetAdventureTime() =>
        CountUp(
            oldAdventureTimeSum,
            adventureTimeSum,
            CountTime,
            seconds =>
            {
                oldAdventureTimeSum = seconds;
                // An empty text would leave the label blank, so a zero with the word for minutes
                // takes its place.
                var time = MakeTimeStrFromSeconds(seconds, true, true, true, false).Trim();
                exploreTimeLabel.Text = time != "" ? time : $"0{Say(TextKey.Minute)}";
            }
        );

    void CreateEffectLine(ExpeditionPlacePoint cell)
    {
        var line = effectLineList.AddCell(lineParent, effectLine);
        // The new line starts at the panel's centre with no length; StretchLineTo gives it its
        // least width until the pointer moves.
        line.Transform.LocalPosition = cell.Transform.LocalPosition;
        StretchLineTo(line.Transform.LocalPosition);
    }

    /// <summary>
    /// Ends the loose line at the panel just entered and hangs a new one there, which keeps one
    /// line for each panel of the path.
    /// </summary>
    void FixEffectLinePosition(ExpeditionPlacePoint cell)
    {
        StretchLineTo(cell.Transform.LocalPosition);
        CreateEffectLine(cell);
    }

    void SetEffectLineRotateAndScale()
    {
        // FollowPointer ran just before and may have finished or reset the path. Then the last
        // line must stay fixed, or there is none at all.
        if (isTouchStarted)
            StretchLineTo(lineParent.Transform.FromWorld(touchCamera.ScreenRay(Input.Pointer).Origin));
    }

    /// <summary>
    /// Turns and lengthens the last line from its own position to the end. Towards (203, 0) it gets
    /// an angle of 0 and a width of 203, towards (0, -148) an angle of -90 and a width of 148. The
    /// width never falls below 2.
    /// </summary>
    void StretchLineTo(Vector3 end)
    {
        var line = effectLineList[^1];
        var way = end - line.Transform.LocalPosition;
        line.Transform.LocalAngles = new Vector3(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
        line.Width = Math.Max(2, (int)float.Hypot(way.X, way.Y));
    }

    /// <summary>Until the first touch, a hand shows the first steps that there are.</summary>
    IEnumerator CheckGuideHandTime()
    {
        // Without a start panel the task ends at once, and no hand appears.
        while (placePointSpecList.Find(cell => cell.Type == PLACE_TYPE.Start) is { } start)
        {
            yield return Wait.Seconds(2);
            guideHand.SetActive(true);
            guideHand.Transform.LocalPosition = start.Transform.LocalPosition;
            yield return Wait.Seconds(1);
            // Shows each step that CanStep would allow from the start, so the hand never points at
            // a blocked panel.
            foreach (var target in placePointSpecList.FindAll(cell => CanStep(start, cell)))
            {
                TweenPosition.Begin(guideHand, 1, target.Transform.LocalPosition);
                // The movement takes one second, so the hand rests on the target for half a second
                // before it jumps back.
                yield return Wait.Seconds(1.5);
                guideHand.Transform.LocalPosition = start.Transform.LocalPosition;
                yield return Wait.Seconds(0.5);
            }
        }
    }

    public void OnBtnStartExplore()
    {
        if (selectSlotBase is not { } slot)
            return;
        // The button can be pressed before the path is finished, so the state is checked here and
        // the player is told.
        if (placeState != PLACE_STATE.Done)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Err_Popup_Expedition_LinePlay);
            return;
        }
        // Worked out before the request is sent, so the log gets the time of the path that was
        // chosen, whatever has become of it when the answer arrives.
        var seconds = adventureTimeSum;
        screen.Request.Send<ExpeditionBeginAreaRes>(
            (done, failed) =>
                Requests.RequestExpeditionAreaExplore(
                    done,
                    failed,
                    slot.ServerCardData.CardNo,
                    selectedPanelList,
                    slot.regUnitServerIdList
                ),
            answer => ResponseExploreSuccess(answer, slot, seconds)
        );
    }

    void ResponseExploreSuccess(ExpeditionBeginAreaRes answer, ExpeditionSlotBase slot, int seconds)
    {
        // Heroes that the account doesn't hold give null, and OfType leaves them out. The query
        // runs inside the log call, before SetUserUnitData replaces the heroes' data.
        var heroes = slot.regUnitServerIdList.Select(Player.netPlayerData.FindUnitData).OfType<UNetworkUnitData>();
        KestrinLogAPI.ExpeditionAdventureSart(
            string.Join(",", heroes.Select(LogEntry)),
            slot.ServerCardData.CardId,
            expeditionExploreTable?.unit_exp ?? 0,
            seconds
        );
        screen.ServerCardListReset(answer.Card);
        Player.netPlayerData.SetUserUnitData(answer.Unit);
        ReturnToAreas();
        TutorialCheck();
    }

    /// <summary>
    /// The back button takes the same way as closing, so it returns to the team's selection, too.
    /// </summary>
    public override void OnBtnTopMenuBack() => CloseWindow();

    /// <summary>Leads back to the team, unless that is setting off.</summary>
    public override void CloseWindow()
    {
        // While the start request is pending the window stays, because its answer leads back to
        // the areas itself.
        if (selectSlotBase is not { } slot || screen.Request.IsPending)
            return;
        // This window goes before the former step opens again with the same slot.
        Vanish();
        screen.popupCtrl.expeditionUnitRegCtrl.Reopen(slot);
    }

    /// <summary>
    /// The path refers to panel cells that are destroyed here, so it is emptied with them.
    /// </summary>
    protected override void Vanish()
    {
        base.Vanish();
        touchPlaceList.Clear();
        placePointSpecList.DestroyCells();
        effectLineList.DestroyCells();
    }
}
