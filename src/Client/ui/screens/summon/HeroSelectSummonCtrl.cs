/*
 * Lets the player pick one hero from a list the server sends, and confirm the pick before the
 * summon is requested. MakeContent asks for the list, and its answer builds one cell per hero,
 * each of which reports its click to OnBtnSelectSlot. The chosen cell is shared state: it drives
 * the marks, the hero sheet and the confirmation. From there the request goes to MainCtrl, either
 * through a dialog or through the confirmation window, which hides the list and brings it back on
 * closing.
 */
using Kestrin.Client.Preview;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>The window in which the player chooses whom a summon brings.</summary>
public sealed class HeroSelectSummonCtrl : UIPopupCtrl
{
    public MainCtrl mainCtrl;
    public Grid grid;
    public ScrollView scrollView;
    public SceneObject preSelectSlot;
    public ClipPlayer animationRoot;
    public HeroSheet sheet;

    readonly List<SelectSummonSlotSpec> selectSummonSlotList = [];
    SelectSummonSlotSpec? selectSlot;

    public void MakeContent(_SUMMON offer) =>
        UGameProtocol.instance.RequestSelectSummonList(
            answer => CreateSelectSlot(((ChoiceSummonListRes)answer).listUnitId, offer),
            null,
            offer.summonId
        );

    void CreateSelectSlot(List<int> heroes, _SUMMON offer)
    {
        // The answer comes later than the request, and by then this control may no longer be
        // active.
        if (!IsActive)
            return;
        Open();
        // Cells of an earlier list go first, and the choice with them, since it would otherwise
        // point to a destroyed cell.
        selectSummonSlotList.DestroyCells();
        selectSlot = null;
        // Ids without a row in the unit table give null, which OfType drops, so they get no cell.
        var rows = heroes.Select(Tables.GetUnitTable).OfType<UTable_Unit>();
        foreach (var row in rows.OrderBy(row => row.unit_category_ID).ThenBy(row => row.unit_group))
        {
            var slot = selectSummonSlotList.AddSlot(grid, preSelectSlot);
            // The count already includes the new cell, so the names run 001, 002, 003 in the
            // sorted order.
            slot.Object.Name = $"{selectSummonSlotList.Count:000}";
            slot.MakeSlot(row.id, offer);
            slot.selectBtn.Clicked.Set(() => OnBtnSelectSlot(slot));
        }
        // Needs all cells in place, so it follows the loop.
        grid.Reposition();
        scrollView.ResetPosition();
        animationRoot.Replay();
        // The first hero is chosen from the start. An empty list leaves no choice, and the summon
        // button then does nothing.
        if (selectSummonSlotList is [var first, ..])
            OnBtnSelectSlot(first);
    }

    public void OnBtnSelectSlot(SelectSummonSlotSpec slot)
    {
        selectSlot = slot;
        // Goes over all cells, so the mark of the earlier choice goes out as the new one lights
        // up.
        selectSummonSlotList.ForEach(other => other.SetSelect(other == slot));
        sheet.Show(slot.UnitNo);
    }

    /// <summary>Comes back after the confirmation's popup has stood in its place.</summary>
    public void ShowAgain()
    {
        if (selectSlot == null)
            return;
        Open();
        OnBtnSelectSlot(selectSlot);
    }

    public void OnBtnLinkSummonPopup()
    {
        // The callback keeps the cell that was chosen when the dialog opened, even if selectSlot
        // changes before the answer.
        if (selectSlot is { } chosen)
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.SelectSummon,
                TextKey.Summon_Confirm,
                TextKey.Summon,
                TextKey.Cancel,
                () => mainCtrl.SelectSummonRequest(chosen)
            );
    }

    public override void CloseWindow()
    {
        Player.currentSummonType = SUMMON_TYPE.None;
        selectSummonSlotList.DestroyCells();
        selectSlot = null;
        base.CloseWindow();
    }
}

/// <summary>A hero that can be chosen.</summary>
public sealed class SelectSummonSlotSpec : UIBaseCtrl
{
    public TextureWidget unitIconTexture;
    public Sprite battleTypeSprite,
        gradeSprite;
    public Label nameLabel,
        levelLabel;
    public SceneObject selectMark;
    public Button selectBtn;

    public int UnitNo { get; private set; }
    public _SUMMON ServerData { get; private set; } = new();

    public void MakeSlot(int unitTableID, _SUMMON offer)
    {
        // Number and offer are set before the table is read, as the request needs them even where
        // a missing row leaves the cell without picture and name.
        UnitNo = unitTableID;
        ServerData = offer;
        levelLabel.Text = "Lv.1";
        if (Tables.GetUnitTable(unitTableID) is not { } row)
            return;
        unitIconTexture.Picture = UGameStatices.GetUnitTexture(row.id, 0);
        nameLabel.Text = row.GetUnitName();
        row.GetBattleTypeIcon(battleTypeSprite);
        UGameStatices.SetUnitGrade(row.grade, gradeSprite, 0, null, GRADE_WIDTH_TYPE.Small);
    }

    public void SetSelect(bool isChosen) => selectMark.SetActive(isChosen);
}

/// <summary>The chosen hero alone, with a button that summons at once.</summary>
public sealed class SelectSummonConfirmCtrl : UIPopupCtrl
{
    public MainCtrl mainCtrl;
    public HeroSheet sheet;
    public Button summonBtn;

    public void OpenWindow(SelectSummonSlotSpec slot)
    {
        // Hides only the list's root. Its cells and its choice stay, and ShowAgain relies on both.
        mainCtrl.popupCtrl.selectSummonCtrl.rootObj.SetActive(false);
        Open();
        sheet.Show(slot.UnitNo);
        summonBtn.Clicked.Set(() => mainCtrl.SelectSummonRequest(slot));
    }

    public void OnBtnCloseWindow() => CloseWindow();

    public override void CloseWindow()
    {
        Player.currentSummonType = SUMMON_TYPE.None;
        base.CloseWindow();
        // Follows the closing of this window, so that the list opens last. It returns with the
        // same hero chosen, or stays away if none is.
        mainCtrl.popupCtrl.selectSummonCtrl.ShowAgain();
    }
}
