/*
 * Lists a country's heroes in groups and leads from a hero to its page. UnitCtrl.MakeSlot builds
 * one UnitGroupSlotSpec per group id, which in turn builds a UnitSlotSpec per book row and sets
 * its own height; UnitCtrl needs that height to place the next group and to limit the scrolling. A
 * click saves the scroll offset and a flag on Player, and the next MakeSlot uses them to restore
 * the place. Later redraws touch only the covers and dots of the standing cells.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UnitBook;

/// <summary>The heroes of one country, a panel for each group.</summary>
public sealed class UnitCtrl : UIBaseCtrl
{
    public enum TITLE_TYPE
    {
        Normal,
        Ribbon1,
    }

    const int Gap = 16;

    /// <summary>With a ribbon, and without.</summary>
    public SceneObject preGroupSlot,
        preGroupSlotNormal;
    public ScrollView scrollView;
    public Panel scrollPanel;
    public SceneObject table;
    public NoticeMarkCtrl noticeMarkCtrl;

    readonly List<UnitGroupSlotSpec> groupSlotList = [];

    public void MakeSlot(CategorySlotSpec country)
    {
        groupSlotList.DestroyCells();
        var height = 0f;
        foreach (var id in country.UnitBookList.Select(page => page.group_id).Distinct())
        {
            // A group without a table row gives null here, which equals no ribbon number, so it
            // takes the plain slot.
            var hasRibbon = Tables.GetUnitBookGroupTable(id)?.title_icon == (int)TITLE_TYPE.Ribbon1;
            var group = groupSlotList.AddCell(table, hasRibbon ? preGroupSlot : preGroupSlotNormal);
            group.MakeSlot(id, country, noticeMarkCtrl);
            group.Transform.LocalPosition = new Vector3(0, -height, 0);
            // Groups hang downward from 0. Eight heroes give a plate of 140 + 60 = 200, so the
            // next group stands at -216; with nine heroes in that one, 280 + 60 = 340, the total
            // is 572.
            height += group.plate.Height + Gap;
        }
        scrollView.ResetPosition();

        // The last gap does not count: 572 - 16 in a view 400 high leaves 156 to scroll. Max keeps
        // it at 0 for a short or empty list, as Clamp throws when its upper limit is below the
        // lower.
        var room = MathF.Max(0, height - Gap - scrollPanel.ViewSize.Y);
        // The offset falls as the list scrolls down, so start minus saved offset is the distance:
        // 0 - (-100) gives 100. ResetPosition must have run first, as the distance counts from the
        // start.
        var wanted = Player.isUnitBookToInformation
            ? scrollPanel.ClipOffset.Y - Player.unitBookSelectedScrollPos.Y
            : AdjustNoticeUnit();
        var way = Math.Clamp(wanted, 0, room);
        // The panel moves up and its clip offset down by the same amount, so the visible window
        // stays put while the heroes pass through it.
        scrollPanel.Transform.LocalPosition += new Vector3(0, way, 0);
        scrollPanel.ClipOffset -= new Vector2(0, way);
    }

    /// <summary>How far to scroll to bring the first hero with a reward near the top, or else the one of the highest grade.</summary>
    float AdjustNoticeUnit()
    {
        // Descending order puts true first, so cells with a dot lead, then higher grades; the sort
        // is stable, so ties keep the order of the list. Cells without a unit row drop out at the
        // pattern.
        var first = groupSlotList
            .SelectMany(group => group.UnitSlotList)
            .Where(cell => cell.UnitTable is { unit_group: not 0, ExclusiveType: EXCLUSIVE_TYPE.None })
            .OrderByDescending(cell => cell.IsNoticeMarkOn())
            .ThenByDescending(cell => cell.UnitTable?.grade)
            .FirstOrDefault();
        const float aboveTheMiddle = 0.4f;
        // A hero 270 below the top in a view 400 high gives 270 - 160 = 110. The result may be
        // negative for the first rows; MakeSlot clamps it.
        return first == null
            ? 0
            : -table.Transform.FromWorld(first.Transform.Position).Y - scrollPanel.ViewSize.Y * aboveTheMiddle;
    }

    public override void ReDrawRunningPlayerResource()
    {
        foreach (var cell in groupSlotList.SelectMany(group => group.UnitSlotList))
        {
            cell.ShowWhetherMet();
            noticeMarkCtrl.UpdateNoticeUnitSlot(cell);
        }
    }

    public override void OnDisabled() => groupSlotList.DestroyCells();
}

/// <summary>A group of a country's heroes, eight in a row. Its place is the middle of its upper edge.</summary>
public sealed class UnitGroupSlotSpec : UIBaseCtrl
{
    const int PerRow = 8,
        RowWidth = 880,
        RowHeight = 140,
        TitleHeight = 60;

    public Grid childGrid;
    public Label groupDescLabel;
    public Sprite plate,
        groupBgSprite,
        countrySprite;
    public SceneObject preUnitSlotSpec;

    public int GroupID { get; private set; }
    public List<UnitSlotSpec> UnitSlotList { get; } = [];
    public List<int> UnitTableIdList { get; } = [];

    public void MakeSlot(int groupId, CategorySlotSpec country, NoticeMarkCtrl marks)
    {
        GroupID = groupId;
        var group = Tables.GetUnitBookGroupTable(groupId);
        groupDescLabel.Text = Tables.GetGameStringTableText(group?.group_string ?? 0);
        UGameStatices.SetImage(
            group is { title_group_icon: not 0 } ? group.title_group_icon : country.CountryData.icon_id,
            countrySprite
        );

        // False sorts first, so hidden heroes go to the end and the others keep the book's order.
        foreach (var page in country.UnitBookList.Where(page => page.group_id == groupId).OrderBy(page => page.IsHideUnit()))
        {
            var cell = UnitSlotList.AddCell(childGrid.Object, preUnitSlotSpec);
            cell.MakeSlot(page);
            cell.selectBtn.Clicked.Set(() => SelectUnitSlot(cell));
            marks.UpdateNoticeUnitSlot(cell);
            if (cell.UnitTable != null)
                UnitTableIdList.Add(page.id);
        }
        childGrid.Reposition();
        // Rounds up to whole rows: 8 heroes give 15 / 8 = 1, 9 give 16 / 8 = 2.
        groupBgSprite.Size = new Vector2(RowWidth, RowHeight * ((UnitSlotList.Count + PerRow - 1) / PerRow));
        plate.Height = groupBgSprite.Height + TitleHeight;
    }

    public void SelectUnitSlot(UnitSlotSpec cell)
    {
        if (cell.UnitBookTable.IsHideUnit())
            UISystemDialog.ShowSlideMessage(TextKey.Str_CommingSoon);
        else if (cell.UnitTable is { } unit && GetUIBaseChildComponent<UnitCtrl>() is { } list)
        {
            GetLobbyMenuData().SelectUnitTableID = unit.id;
            Player.unitBookSelectedScrollPos = list.scrollPanel.ClipOffset;
            Player.isUnitBookToInformation = true;
            Menus.GoTo(SceneName.HeroBookInfomation, backTo: SceneName.HeroBook);
        }
    }
}

/// <summary>A hero of the book: covered until the player has met it, a question mark until it is released.</summary>
public sealed class UnitSlotSpec : UIBaseCtrl
{
    public Sprite gradeSprite,
        battleTypeSprite;
    public TextureWidget unitIconTexture;

    /// <summary>Stays empty: the name stands on the hero's page.</summary>
    public Label nameLabel;
    public SceneObject disableMark,
        newMarkObj,
        questionIconObj;
    public Button selectBtn;

    public UTable_Unit? UnitTable { get; private set; }
    public UTable_UnitBook UnitBookTable { get; private set; } = new();

    public static bool IsMet(int unit) => Player.netPlayerData.IsAcquiredUnit(unit) || Player.netPlayerData.IsNewUnit(unit);

    /// <summary>An awakened form shows all its stars as awakened ones.</summary>
    public static void ShowStars(Sprite sprite, int grade, bool isAwakened)
    {
        if (isAwakened)
            UGameStatices.SetUnitGradeAwaken(grade, sprite, GRADE_WIDTH_TYPE.Big);
        else
            UGameStatices.SetUnitGradeNormal(grade, sprite, GRADE_WIDTH_TYPE.Big);
    }

    public void MakeSlot(UTable_UnitBook row)
    {
        UnitBookTable = row;
        nameLabel.Text = "";
        UnitTable = Tables.GetUnitTable(row.id);
        if (UnitTable is not { } unit)
            return;
        var isHidden = row.IsHideUnit();
        ShowStars(gradeSprite, unit.grade, unit.IsUltimateUp());
        questionIconObj.SetActive(isHidden);
        unitIconTexture.Object.SetActive(!isHidden);
        unitIconTexture.Picture = isHidden ? null : unit.GetUnitIconTexture();
        battleTypeSprite.Object.SetActive(!isHidden);
        battleTypeSprite.SpriteName = "";
        UGameStatices.SetImage(Tables.GetUnitBattleTypeTable(unit.battle_type + 1)?.icon_id ?? 0, battleTypeSprite);
        ShowWhetherMet();
        newMarkObj.SetActive(false);
    }

    public void ShowWhetherMet() => disableMark.SetActive(UnitBookTable.IsHideUnit() || !IsMet(UnitBookTable.id));

    /// <summary>
    /// Without a unit row the comparison with null is false, so the dot stays off.
    /// </summary>
    public void UpdateNoticeMark(bool show) =>
        newMarkObj.SetActive(show && !UnitBookTable.IsHideUnit() && UnitTable?.ExclusiveType == EXCLUSIVE_TYPE.None);

    /// <summary>
    /// Depends on the parents too: under a hidden root it is false although the mark itself is on.
    /// </summary>
    public bool IsNoticeMarkOn() => newMarkObj.ActiveInHierarchy;
}
