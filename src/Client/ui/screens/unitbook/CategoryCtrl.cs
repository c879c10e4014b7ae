/*
 * Shows the heroes' book by country: a set of tabs, and for the chosen tab the pages of its
 * country. HeroBookCtrl only starts the build; CategoryCtrl makes one CategorySlotSpec per country
 * row, then selects the remembered tab, which hands that slot to unitCtrl. The chosen tab and the
 * scroll position are kept in Player, so they outlast the tabs. OnDisabled destroys the tabs, so
 * CreateCategory has to run again at the next visit.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.UnitBook;

/// <summary>The chapter of all heroes: countries at the left, their groups at the right.</summary>
public sealed class HeroBookCtrl : UIBaseCtrl
{
    public CategoryCtrl categoryCtrl;

    public void MakeContents() => categoryCtrl.CreateCategory();
}

/// <summary>The countries' tabs. Leaving a country counts its new heroes as seen.</summary>
public sealed class CategoryCtrl : UIBaseCtrl
{
    public SceneObject preCategorySlot;
    public ScrollView scrollView;
    public Grid grid;
    public UnitCtrl unitCtrl;
    public NoticeMarkCtrl noticeMarkCtrl;

    readonly List<CategorySlotSpec> categoryList = [];
    CategorySlotSpec? categorySlot;
    bool isCreated;

    public IReadOnlyList<CategorySlotSpec> CategoryList => categoryList;

    /// <summary>
    /// Does nothing while the tabs exist. Each slot goes through MakeSlot before its notice is
    /// updated, because MakeSlot hides the new mark and gathers NewUnitList.
    /// </summary>
    public void CreateCategory()
    {
        if (isCreated)
            return;
        foreach (var country in Tables.GetUnitBookCountryTableList().OrderBy(row => row.sort_no))
        {
            var slot = categoryList.AddCell(grid.Object, preCategorySlot);
            slot.MakeSlot(country);
            slot.selectBtn.Clicked.Set(() => OnBtnSelectCategory(slot));
            noticeMarkCtrl.UpdateNoticeUnitCategory(slot);
        }
        grid.Reposition();
        scrollView.ResetPosition();
        SelectRemembered();
        isCreated = true;
    }

    /// <summary>
    /// The remembered value is a position in categoryList, not a country's id. It is clamped to the
    /// list: with 5 tabs, a stored 7 selects the one at index 4.
    /// </summary>
    public void SelectRemembered()
    {
        if (categoryList.Count > 0)
            OnBtnSelectCategory(categoryList[Math.Clamp(Player.unitBookSelectedCountryID, 0, categoryList.Count - 1)]);
    }

    public void OnBtnSelectCategory(CategorySlotSpec slot)
    {
        if (!Player.isUnitBookToInformation)
            Player.unitBookSelectedScrollPos = new Vector2(0, -1);
        // Must run before categorySlot changes, since the ids belong to the tab being left. After
        // a fresh build categorySlot is null, and nothing is removed.
        RemoveNewUnitInCategory();
        categorySlot?.NewUnitList.Clear();

        categorySlot = slot;
        foreach (var tab in categoryList)
            tab.SetSelectMark(tab == slot);
        Player.unitBookSelectedCountryID = categoryList.IndexOf(slot);
        unitCtrl.MakeSlot(slot);
        // Cleared last, so the flag spares the stored scroll position for one selection; the next
        // one resets it to (0, -1).
        Player.isUnitBookToInformation = false;
    }

    public override void ReDrawRunningPlayerResource() => categoryList.ForEach(noticeMarkCtrl.UpdateNoticeUnitCategory);

    public void RemoveNewUnitInCategory() => categorySlot?.NewUnitList.ForEach(Player.netPlayerData.DeleteNewUnit);

    public override void OnDisabled()
    {
        // Without this, the first selection of the next visit would still work on a destroyed tab.
        categorySlot = null;
        categoryList.DestroyCells();
        isCreated = false;
    }
}

/// <summary>A country's tab, and the book's pages that belong to it.</summary>
public sealed class CategorySlotSpec : UIBaseCtrl
{
    public SceneObject newMarkObj,
        selectObj,
        unselectObj;
    public Sprite selectIconSprite,
        selectImgSprite,
        unselectIconSprite,
        unselectImgSprite;
    public Label nameLabel;
    public Button selectBtn;

    public UTable_UnitBookCountry CountryData { get; private set; } = new();
    public List<UTable_UnitBook> UnitBookList { get; private set; } = [];
    public List<int> NewUnitList { get; private set; } = [];

    /// <summary>In the book's order.</summary>
    public static IEnumerable<UTable_UnitBook> PagesOf(int country) =>
        Tables
            .GetUnitBookList()
            .Where(page => page.category_id == country)
            .OrderBy(page => page.group_id)
            .ThenBy(page => page.number);

    public void MakeSlot(UTable_UnitBookCountry row)
    {
        CountryData = row;
        UnitBookList = [.. PagesOf(row.id)];
        // A snapshot in page order: a hero who becomes new later isn't in it until MakeSlot runs
        // again.
        NewUnitList = [.. UnitBookList.Select(page => page.id).Where(Player.netPlayerData.IsNewUnit)];
        nameLabel.Text = Tables.GetGameStringTableText(row.name_string_id);
        UGameStatices.SetImage(row.category_icon_id, selectImgSprite);
        UGameStatices.SetImage(row.category_icon_id, unselectImgSprite);
        UGameStatices.SetImage(row.select_icon_id, selectIconSprite);
        UGameStatices.SetImage(row.icon_id, unselectIconSprite);
        SetSelectMark(false);
        SetNewMark(false);
    }

    public void SetSelectMark(bool isSelected)
    {
        selectObj.SetActive(isSelected);
        unselectObj.SetActive(!isSelected);
    }

    public void SetNewMark(bool isShown) => newMarkObj.SetActive(isShown);
}
