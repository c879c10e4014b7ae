/*
 * Draws the hero book's collection, one category at a time. HeroBookCtrl calls Init once the
 * screen starts; from then on a toggle that turns on sets the category and redraws.
 * CreateCategoryGroup filters the book's rows, bundles them by group id and gives each bundle to a
 * UIUnitCollectGroupSlot, which fills its items and works out its own height, and the panel needs
 * that height to place the next group. A press on an item sends a request, whose callback stores
 * the hero's id and opens its page.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HeroBook;

/// <summary>Starts the collection's panel and lifts the masks.</summary>
public sealed class HeroBookCtrl : UIBaseCtrl
{
    public ULobbyMenu_UnitCollection unitCollectionCtrl;
    public SceneObject heroBookObject;

    public override void OnStarted()
    {
        unitCollectionCtrl.Init();
        UISystemDialog.instance?.blackMaskCtrl.StartFadeOut();
        UISystemDialog.instance?.whiteMaskCtrl.StartFadeOut();
    }

    public void SetActiveHeroBook(bool isShown) => heroBookObject.SetActive(isShown);
}

/// <summary>All kinds of heroes, owned or not, realm by realm and in groups.</summary>
public sealed class ULobbyMenu_UnitCollection : ULobbyMenu_Base
{
    /// <summary>As the book's table counts them: Traga and Jin stand the other way round than among the realms.</summary>
    public enum ECategory
    {
        /// <summary>
        /// The numbers are compared with category_id in the book's rows, so a change of order here
        /// would move heroes to another category.
        /// </summary>
        Selvas = 1,
        Myers,
        Inua,
        Traga,
        Jin,
        UnderCity,
        Else,
    }

    public ScrollView scrollView;
    public Toggle selvasToggle,
        myersToggle,
        inuaToggle,
        tragaToggle,
        jinToggle,
        elseToggle;
    public Label unitBookCountLabel;
    public SceneObject unitGroupSlotPrefab,
        unitItemPrefab;
    public int nextGroupOffset = 50;

    /// <summary>Those that a realm doesn't need are hidden and kept for the next.</summary>
    readonly List<UIUnitCollectGroupSlot> groups = [];

    public ECategory currentSelectCategory { get; set; } = ECategory.Selvas;

    /// <summary>
    /// Built anew at each read. UnderCity has no toggle, so a lookup by category must cope with a
    /// missing entry, as Init does.
    /// </summary>
    Dictionary<ECategory, Toggle> Toggles =>
        new()
        {
            [ECategory.Selvas] = selvasToggle,
            [ECategory.Myers] = myersToggle,
            [ECategory.Inua] = inuaToggle,
            [ECategory.Traga] = tragaToggle,
            [ECategory.Jin] = jinToggle,
            [ECategory.Else] = elseToggle,
        };

    public void Init()
    {
        // Drawing doesn't rely on this change reaching a handler: the handlers are bound after it,
        // and CreateCategoryGroup is called outright at the end.
        Toggles.GetValueOrDefault(currentSelectCategory)?.Value = true;
        PostAwake();
        CreateCategoryGroup();
    }

    public override void PostAwake()
    {
        base.PostAwake();
        foreach (var (category, toggle) in Toggles)
            toggle.Changed.Set(() =>
            {
                // Only the toggle that is now on may set the category; one that goes off would
                // otherwise select its own again.
                if (!toggle.Value)
                    return;
                currentSelectCategory = category;
                CreateCategoryGroup();
            });
    }

    void CreateCategoryGroup()
    {
        var book = Tables.GetUnitBookList();
        // Rows without a unit are dropped here, because SetUnitItem returns early for them and a
        // reused item would keep the previous hero's picture.
        var pages = book.Where(row => row.category_id == (int)currentSelectCategory && Tables.GetUnitTable(row.id) != null)
            .Where(row => row.group_id >= 1 && row.group_id <= Tables.GetUnitBookGroupLastGroupID())
            .GroupBy(row => row.group_id)
            .OrderBy(rows => rows.Key)
            .ToList();
        // Distance from the top to the next group. With an offset of 50 and groups 350 and 550
        // high, the first three stand at 0, -400 and -1000.
        var y = 0;
        foreach (var (group, rows) in WidgetPool.Take(groups, pages.Count, scrollView.Object, unitGroupSlotPrefab).Zip(pages))
        {
            group.SetUnitSlotPrefab(unitItemPrefab);
            // Has to run before groupHeight is read below, since it computes that height for the
            // present rows.
            group.InitGroupSlot([.. rows], rows.Key);
            group.Transform.LocalPosition = new Vector3(0, -y, 0);
            y += nextGroupOffset + group.groupHeight;
        }
        // Counts the whole book, including rows filtered out above, so it is the same for each
        // category.
        unitBookCountLabel.Text = $" / {book.Count}";
        RepositionGroupList();
    }

    public void RepositionGroupList() => scrollView.ResetPosition();
}

/// <summary>A group of the collection: its title and its heroes, in a frame as high as they need.</summary>
public sealed class UIUnitCollectGroupSlot : Component
{
    const int HeightOfOneRow = 350,
        HeightOfEachMore = 200;

    public int limititemWidthCount = 7,
        titleGradeWidth = 29;
    public Grid grid;
    public Sprite backGroundImg,
        bottomLineImg,
        titleGradeImg;
    public Sprite[] sideLineImg;
    public Label titleNameLabel;

    readonly List<UIUnitCollectItem> items = [];
    SceneObject unitSlotItemPrefab = null!;

    public int groupHeight { get; private set; }

    public void SetUnitSlotPrefab(SceneObject template) => unitSlotItemPrefab = template;

    public void InitGroupSlot(List<UTable_UnitBook> rows, int groupID)
    {
        foreach (var (item, row) in WidgetPool.Take(items, rows.Count, grid.Object, unitSlotItemPrefab).Zip(rows))
        {
            // Padding makes text order agree with number order up to 9999: 0012 comes before 0100.
            item.Object.Name = $"{row.number:0000}";
            // A stand-alone record for a hero that needn't be owned. SetUnitItem reads just the
            // table id and the grade, so the other values stay 0.
            item.SetUnitItem(new UNetworkUnitData(0, row.id, Tables.GetUnitTable(row.id)?.grade ?? 0, 0, 0));
        }
        RepositionList();
        SetTitle(Tables.GetUnitBookGroupTable(groupID));
        SetBackLineImg(rows.Count);
    }

    public void RepositionList() => grid.Reposition();

    public void DeactiveAllGroupSlot() => items.ForEach(item => item.Object.SetActive(false));

    void SetTitle(UTable_UnitBookGroup? group)
    {
        titleGradeImg.Object.SetActive(group?.title_icon > 0);
        // The icon's width grows with its number: at 29 per step, 3 gives 87. Without a group row
        // the icon is hidden and the width 0.
        titleGradeImg.Width = titleGradeWidth * (group?.title_icon ?? 0);
        titleNameLabel.Text = Tables.GetGameStringTableText(group?.group_string ?? 0);
    }

    void SetBackLineImg(int count)
    {
        // Subtracting 1 keeps a full row from counting as a further one. With 7 per row, 7 heroes
        // give 350, 8 give 550 and 15 give 750. A row width of 0 counts as a single row instead of
        // dividing by zero.
        var moreRows = limititemWidthCount == 0 ? 0 : (count - 1) / limititemWidthCount;
        groupHeight = HeightOfOneRow + moreRows * HeightOfEachMore;
        foreach (var side in sideLineImg.Append(backGroundImg))
            side.Height = groupHeight;
        bottomLineImg.Transform.LocalPosition = new Vector3(0, -groupHeight, 0);
    }
}

/// <summary>A kind of hero in the collection. A press leads to its page in the book.</summary>
public sealed class UIUnitCollectItem : UIBaseCtrl
{
    public TextureWidget unitTexture;
    public Sprite unitBattleType,
        unitGrade;
    public Label unitName,
        unitTitle;
    public int gradeImgWidth = 20;

    UTable_Unit? unitTable;

    public void SetUnitItem(UNetworkUnitData hero)
    {
        unitTable = Tables.GetUnitTable(hero.unitTableID);
        // The null row stays stored, which also makes OnUnitIconBtn ignore presses.
        if (unitTable == null)
            return;
        unitTexture.Picture = unitTable.GetUnitIconTexture();
        unitGrade.Width = gradeImgWidth * hero.unitGrade;
        unitName.Text = unitTable.GetUnitName();
        unitTitle.Text = Tables.GetGameStringTableText(unitTable.note_ui_string);
        unitTable.GetBattleTypeIcon(unitBattleType);
    }

    public void OnUnitIconBtn()
    {
        // The row is held in a local, so the callback opens the hero that was pressed even if this
        // item has been given another one by then.
        if (unitTable is not { } row)
            return;
        UGameProtocol.instance.Req_UnitRatingReq(
            _ =>
            {
                // Stored before the change of scene, so that the id is in place when the page
                // starts.
                GetLobbyMenuData().SelectUnitTableID = row.id;
                Menus.GoTo(SceneName.HeroBookInfomation, backTo: SceneName.HeroBook);
            },
            null,
            row.max_level_category_id
        );
    }
}
