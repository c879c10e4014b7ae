/*
 * Lets the player build a team from the heroes they own and hands it to the path step.
 * HaveUnitList holds a cell for each hero on offer and RegUnitList a separate cell for each team
 * member; the two are matched by unitNo, not by cell. Adding or removing a member ends in
 * UpdateMovePower, which renumbers the owned cells and totals the power. OpenWindow starts with an
 * empty team, while Reopen keeps the one in RegUnitList.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;

namespace Kestrin.Client.Expedition;

/// <summary>The first step of an exploration: who goes.</summary>
public sealed class ExpeditionUnitSelectCtrl : ExplorationStepPopup
{
    /// <summary>
    /// The values index sortTexts and sortBtn, so all three must keep the same order. The realms
    /// must also stay together, as SortList turns them into row ids by their distance from Selvas.
    /// </summary>
    public enum SORT_TYPE
    {
        LevelUp,
        LevelDown,
        GradeUp,
        GradeDown,
        Selvas,
        Myers,
        Inua,
        Jin,
        Traga,
        MovePower,
    }

    static readonly int[] sortTexts =
    [
        TextKey.Level_OrderBy,
        TextKey.Level_OrderByDescending,
        TextKey.Grade_OrderBy,
        TextKey.Grade_OrderByDescending,
        TextKey.Selvas,
        TextKey.Myers,
        TextKey.Inua,
        TextKey.Jin,
        TextKey.Traga,
        TextKey.Movement,
    ];

    public SceneObject sortWindow,
        preUnitSlot;
    public SceneObject[] unitRegPos;
    public Grid unitGrid;
    public Label sortLabel,
        heroCountLabel;

    /// <summary>By <see cref="SORT_TYPE"/>.</summary>
    public Button[] sortBtn;

    int movePowerSum;

    /// <summary>
    /// Built anew at each read. Heroes whose row has a non-zero unit_exclusive are left out; one
    /// without a row stays in.
    /// </summary>
    static List<UNetworkUnitData> Heroes =>
        [
            .. Player.netPlayerData.unitDatas.Values.Where(hero =>
                Tables.GetUnitTable(hero.unitTableID) is not { unit_exclusive: not 0 }
            ),
        ];

    public List<ExpeditionRegUnitSlot> HaveUnitList { get; } = [];
    public List<ExpeditionRegUnitSlot> RegUnitList { get; } = [];

    public void OpenWindow(ExpeditionSlotBase inSlotBase)
    {
        OpenStep(inSlotBase);
        movePowerSum = 0;
        movePowerLabel.Text = "0";
        RegUnitList.DestroyCells();
        MakeUnitSlot();
        SetSortEventBtn();
    }

    /// <summary>Comes back from the path, with the team as it was.</summary>
    public void Reopen(ExpeditionSlotBase slot)
    {
        OpenStep(slot);
        movePowerLabel.Text = $"{movePowerSum}";
        ReDrawRunningPlayerResource();
    }

    /// <summary>A letter may have brought a hero.</summary>
    public override void ReDrawRunningPlayerResource()
    {
        // Only a changed number of heroes rebuilds the cells, since a rebuild also throws away the
        // chosen sorting.
        if (!IsActivePopup() || Heroes.Count == HaveUnitList.Count)
            return;
        MakeUnitSlot();
        // The new cells don't know the team yet; this gives them their numbers back.
        UpdateMovePower();
    }

    void MakeUnitSlot()
    {
        HaveUnitList.DestroyCells();
        foreach (var hero in Heroes)
        {
            var cell = HaveUnitList.AddCell(unitGrid.Object, preUnitSlot);
            cell.MakeSlot(hero);
            cell.selectBtn.Clicked.Set(() => OnBtnSelectHaveUnit(cell));
        }
        heroCountLabel.Text = $"{Say(TextKey.HeroBookHeroes)} {HaveUnitList.Count}";
        SortList(SORT_TYPE.MovePower);
        // Has to follow SortList, which has just put its own text on the label.
        SetSortLabel(TextKey.Sort);
    }

    void SetSortLabel(int text) => sortLabel.Text = Say(text);

    void SetSortEventBtn()
    {
        foreach (var type in Enum.GetValues<SORT_TYPE>())
            sortBtn[(int)type].Clicked.Set(() => SortList(type));
    }

    public void OpenSortWindow() => sortWindow.SetActive(true);

    public void CloseSortWindow() => sortWindow.SetActive(false);

    public void SortList(SORT_TYPE sortType)
    {
        // MovePower puts free heroes, with exploreCardNo 0, ahead of those on a card, and the
        // strongest first within each number. A realm is matched by row id, Selvas being 1 and
        // Traga 8 - 4 + 1 = 5; its heroes come first and the rest keep their order in
        // HaveUnitList.
        var sorted = sortType switch
        {
            SORT_TYPE.LevelUp => HaveUnitList.OrderByDescending(cell => cell.UnitData.unitLevel),
            SORT_TYPE.LevelDown => HaveUnitList.OrderBy(cell => cell.UnitData.unitLevel),
            SORT_TYPE.GradeUp => HaveUnitList.OrderByDescending(cell => cell.UnitData.unitGrade),
            SORT_TYPE.GradeDown => HaveUnitList.OrderBy(cell => cell.UnitData.unitGrade),
            SORT_TYPE.MovePower => HaveUnitList
                .OrderBy(cell => cell.UnitData.exploreCardNo)
                .ThenByDescending(cell => cell.movePower),
            // The realms stand in the order of their rows.
            _ => HaveUnitList.OrderByDescending(cell => cell.CountryTable?.id == sortType - SORT_TYPE.Selvas + 1),
        };
        // The order goes only into the object names, so they are set before Reposition; three
        // digits keep 010 behind 002 as text.
        foreach (var (index, cell) in sorted.Index())
            cell.Object.Name = $"{index + 1:000}";
        SetSortLabel(sortTexts[(int)sortType]);
        foreach (var (index, button) in sortBtn.Index())
            button.Get<SortChoice>()?.mark.SetActive(index == (int)sortType);
        unitGrid.Reposition();
        unitGrid.Above<ScrollView>()?.ResetPosition();
        CloseSortWindow();
    }

    public void OnBtnSelectHaveUnit(ExpeditionRegUnitSlot owned)
    {
        if (owned.isRegUnit)
            UnRegUnit(owned);
        else if (owned.IsEnableReg() && RegUnitList.Count < ExpeditionRules.MostHeroes)
        {
            // Count is read before the cell is added, so it is the index of the first free place.
            var cell = RegUnitList.AddCell(unitRegPos[RegUnitList.Count], preUnitSlot);
            cell.MakeSlot(owned.UnitData);
            cell.selectBtn.Clicked.Set(() => OnBtnRegUnitSelect(cell));
            UpdateMovePower();
        }
    }

    public void OnBtnRegUnitSelect(ExpeditionRegUnitSlot registered) => UnRegUnit(registered);

    void UnRegUnit(ExpeditionRegUnitSlot hero)
    {
        var leaving = RegUnitList.FindAll(cell => cell.UnitData.unitNo == hero.UnitData.unitNo);
        RegUnitList.RemoveAll(leaving.Contains);
        leaving.DestroyCells();
        // Closes the gap: when the second of three leaves, the third moves to index 1.
        foreach (var (place, cell) in RegUnitList.Index())
            cell.Object.SetParent(unitRegPos[place], keepWorld: false);
        UpdateMovePower();
    }

    void UpdateMovePower()
    {
        // FindIndex gives -1 for a hero outside the team, which becomes 0, none; the first member
        // gets 1.
        foreach (var owned in HaveUnitList)
            owned.SetReg(RegUnitList.FindIndex(cell => cell.UnitData.unitNo == owned.UnitData.unitNo) + 1);
        var sum = RegUnitList.Sum(cell => cell.movePower);
        // Ends a count still running, which would otherwise write to the same label as the new
        // one.
        StopAllTasks();
        StartTask(UpdateNumberingFromIntToString(sum, movePowerSum, 0.4f, text => movePowerLabel.Text = text));
        movePowerSum = sum;
        selectSlotBase?.movePowerSum = sum;
    }

    public void OnBtnStartLinePlay()
    {
        if (selectSlotBase is not { } slot)
            return;
        if (RegUnitList.Count == 0)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Err_Unit_Reg);
            return;
        }
        slot.regUnitServerIdList = RegUnitList.ConvertAll(cell => cell.UnitData.unitNo);
        // Vanish alone leaves the screen behind hidden, and RegUnitList isn't emptied, so Reopen
        // finds the team.
        Vanish();
        screen.popupCtrl.OpenWindow(Popup.POPUP_TYPE.ExpeditionLinePlay, slot);
    }

    public override void CloseWindow()
    {
        if (sortWindow.ActiveInHierarchy)
            CloseSortWindow();
        else
            OnBtnTopMenuBack();
    }

    public override void OnBtnTopMenuBack()
    {
        RegUnitList.DestroyCells();
        ReturnToAreas();
    }
}
