/*
 * Runs the help: lists the categories, loads a category's scene on demand and shows the chosen
 * page. SetUp builds the slots, chooses the wanted category and waits for its loading.
 * OnBtnCategorySlot either shows a category at once or starts LoadChosenCategory, which gathers
 * hidden copies of the scene's blocks in prefabList and then hands over to DistributionCategory.
 * Choose sets the page and the marks together. While a load runs, selectCategorySlot can be ahead
 * of what is on view, and OnDisabled drops all this state.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Help;

/// <summary>
/// The help screen: categories at the left, a page at the right. The pages' pictures lie in a scene for each category, which is
/// loaded when the category is first chosen.
/// </summary>
public sealed class MainCtrl : UIScreenCtrl
{
    const string CategoryTag = "HelpCategoryMainCtrl";

    /// <summary>How far above the list's middle the chosen category comes to rest, as a share of its height.</summary>
    const float ChosenHeight = 0.15f;
    const float SpringStrength = 6;

    public Color normalColor = Palette.Parchment,
        selectColor = Palette.BrassLight;
    public SceneObject preCategorySlot;

    /// <summary>Title and explanation; the table puts the page's block between them.</summary>
    public SceneObject preContentSlot,
        preContentExplainSlot;
    public ScrollView categoryScrollView,
        contentScrllView;
    public Table categoryTable,
        contentTable;
    public Label titleLabel,
        descLabel;

    /// <summary>Shown where a page's own picture isn't there.</summary>
    public Picture? missingTexture;

    readonly List<HelpCategorySlot> fakeList = [];
    /// <summary>
    /// Holds the blocks of all categories loaded so far. ShowContent finds a page's block by name
    /// alone, so two blocks of one name would appear together.
    /// </summary>
    readonly List<Transform> prefabList = [];
    readonly HashSet<int> loadedCategories = [];
    /// <summary>
    /// The category clicked last, which may still be loading. A slot's OldIsShow tells what is on
    /// view.
    /// </summary>
    HelpCategorySlot? selectCategorySlot;
    TaskHandle? loading;

    protected internal override int TitleKey => TextKey.Help;

    protected override IEnumerator SetUp()
    {
        Clear();
        CreateCategorySlot();
        ShowContent(null);
        var wanted = Player.selectHelpCategory;
        // None takes the first slot. If the wanted category has no slot, nothing is chosen and the
        // page stays blank.
        if (fakeList.Find(slot => wanted == HELP_CATEGORY.None || slot.Category == (int)wanted) is { } first)
            OnBtnCategorySlot(first);
        // A null task counts as done, so there is no wait when nothing had to be loaded.
        yield return Wait.Until(() => loading is not { IsDone: false });
    }

    void CreateCategorySlot()
    {
        var pages = Tables
            .GetHelpTableList()
            .Where(row => row.category_1 is >= (int)HELP_CATEGORY.Battle and <= (int)HELP_CATEGORY.Guild);
        // GroupBy keeps the order of the source, so the table decides the order of the categories
        // and of the pages within them.
        foreach (var category in pages.GroupBy(row => row.category_1))
        {
            var slot = fakeList.AddCell(categoryTable.Object, preCategorySlot);
            slot.MakeSlot([.. category], this);
            slot.selectBtn.Clicked.Set(() => OnBtnCategorySlot(slot));
        }
        categoryTable.Reposition();
        categoryScrollView.ResetPosition();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    void Clear()
    {
        // Stopped first, so that the task can't go on with slots that are destroyed below.
        loading?.Stop();
        loading = null;
        fakeList.DestroyCells();
        prefabList.DestroyCells();
        loadedCategories.Clear();
        selectCategorySlot = null;
    }

    public void OnBtnCategorySlot(HelpCategorySlot inSlot)
    {
        selectCategorySlot = inSlot;
        // While a load runs, a click on a category not yet loaded only changes selectCategorySlot,
        // which the running task reads again on its next round.
        if (loadedCategories.Contains(inSlot.Category))
            DistributionCategory(inSlot);
        else if (loading is not { IsDone: false })
            loading = StartTask(LoadChosenCategory());
    }

    /// <summary>One scene at a time, since all bear the same tag. The player may choose another category meanwhile.</summary>
    IEnumerator LoadChosenCategory()
    {
        // If B is chosen while A loads, A is finished first, then the loop sees B and loads it
        // too. If the player is back at A by then, the loop ends, as A is loaded.
        while (selectCategorySlot is { Category: var category } && !loadedCategories.Contains(category))
        {
            yield return OpenWindowScene($"HelpCategory_{category}", CategoryTag, then: AdditiveCategoryScene);
            loadedCategories.Add(category);
            yield return null;
        }
        if (selectCategorySlot != null)
            DistributionCategory(selectCategorySlot);
    }

    void AdditiveCategoryScene(UIBaseCtrl inBaseCtrl)
    {
        var scene = (Additive.MainCtrl)inBaseCtrl;
        foreach (var block in scene.GetHelpChildPrefabs())
        {
            var copy = UGameStatices.AddWidgetChild(contentTable.Object, block);
            copy.SetActive(false);
            // ShowContent compares this name with prefab_url, so the copy must bear exactly the
            // name of its block.
            copy.Name = block.Name;
            prefabList.Add(copy.Transform);
        }
        scene.Delete();
    }

    void DistributionCategory(HelpCategorySlot slot)
    {
        // A click on the category that is already on view keeps the open page instead of going
        // back to the first.
        if (slot.OldIsShow)
            return;
        if (slot.ChildList is [var first, ..])
            OnBtnCategoryChildSlot(first);
        else if (slot.HelpList is [var only])
            Choose(only);
        SetScrollViewSortOnTop(slot);
    }

    public void OnBtnCategoryChildSlot(HelpCategoryChildSlot inSlot) => Choose(inSlot.HelpTable!);

    void Choose(UTable_Help page)
    {
        ShowContent(page);
        foreach (var category in fakeList)
        {
            category.SetSelectMark(category.HelpList.Contains(page));
            foreach (var entry in category.ChildList)
                entry.SetSelectMark(entry.HelpTable == page);
        }
    }

    void ShowContent(UTable_Help? page)
    {
        titleLabel.Text = page == null ? "" : Tables.GetGameStringTableText(page.help_title_string);
        descLabel.Text = page == null ? "" : Tables.GetGameStringTableText(page.explanation_string);
        // Without a page the comparison is with null, which no named block equals, so the blocks
        // are all hidden.
        foreach (var block in prefabList)
            block.Object.SetActive(block.Name == page?.prefab_url);
        contentTable.Reposition();
        contentScrllView.ResetPosition();
    }

    /// <summary>Aims at where the row will stand when all other categories have folded up.</summary>
    void SetScrollViewSortOnTop(HelpCategorySlot slot)
    {
        if (categoryScrollView.Panel is not { } panel)
            return;
        var view = panel.ViewSize.Y;
        var rowHeight = slot.selectBtn.Get<Widget>()!.Height + 2 * categoryTable.Padding.Y;
        var listHeight = fakeList.Count * rowHeight + slot.ChildList.Count * slot.childAddZone.CellSize.Y;
        // The middle of the row, less 0.35 of the view. With rows of 60 and a view of 400, the
        // third slot gives 150 - 140 = 10, and the first gives 30 - 140 = -110, which is then
        // raised to 0.
        var way = (fakeList.IndexOf(slot) + 0.5f) * rowHeight - view * (0.5f - ChosenHeight);
        // A list of 300 in a view of 400 would make the upper limit -100, and Clamp throws when
        // the maximum is below the minimum. Max lifts it to 0, so a short list rests at its top.
        var goal = panel.Transform.LocalPosition with { Y = Math.Clamp(way, 0, Math.Max(0, listHeight - view)) };
        SpringPanel.Begin(panel.Object, goal, SpringStrength);
    }
}
