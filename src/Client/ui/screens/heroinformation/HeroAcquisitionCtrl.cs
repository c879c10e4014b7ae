/*
 * Lists the ways to get a hero and leads to them. HeroAcquisitionCtrl.Init passes the hero's table
 * id to UIUnitCollectAcquire, which finds the book row and adds an item for each source. Each item
 * keeps its source and the window, and a press on it calls the window's Follow, which starts the
 * link and then closes the window.
 */
using Kestrin.Client.Achievements;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.HeroInformation;

/// <summary>What the book is handed when it opens the window of a hero's sources.</summary>
public sealed class HeroAcquisitionCtrl : UIBaseCtrl
{
    public UIUnitCollectAcquire acquireCtrl;

    public void Init(int inUnitTableID) => acquireCtrl.SetAcquirWindow(inUnitTableID);
}

/// <summary>The window that lists a hero's sources, with links to them.</summary>
public sealed class UIUnitCollectAcquire : UIWindowCtrl
{
    /// <summary>Two words that belong together: "Hero sources".</summary>
    const int TitleFirst = TextKey.Hero,
        TitleSecond = TextKey.Sources;

    public SceneObject acquirePrefab;
    public ScrollView scrollView;
    public Grid grid;
    public Label AcquisitionTitleLabel;

    /// <summary>A hero that the book doesn't know closes the window.</summary>
    public void SetAcquirWindow(int inUnitTableID)
    {
        var tables = Tables;
        if (tables.GetUnitBookTable(inUnitTableID) is not { } page)
        {
            CloseWindow();
            return;
        }
        Write(AcquisitionTitleLabel, $"{tables.GetGameStringTableText(TitleFirst)} {tables.GetGameStringTableText(TitleSecond)}");
        foreach (var way in page.GetUnitAcquireList())
            UGameStatices.AddWidgetChild<UIUnitCollectAcquireItem>(grid.Object, acquirePrefab)!.SetAcquireItem(way, this);
        // Laid out after the loop, when the items of all sources are in the grid.
        grid.Reposition();
        scrollView.ResetPosition();
    }

    internal void Follow(UTable_UnitBookAcquire way)
    {
        // Read before the link is followed, as that may change the active scene; it is where the
        // way back leads.
        var here = CommonSceneManager.Instance.CurrentActiveScene();
        GoalLinks.Follow(this, way.operator_short_cut, way.operator_short_cut_detail, stage: 0, backTo: here);
        CloseWindow();
    }
}

/// <summary>One source of a hero.</summary>
public sealed class UIUnitCollectAcquireItem : UIBaseCtrl
{
    public Label titleLabel,
        descLabel;
    public TextureWidget centerTexture;
    public SceneObject linkBtn;

    UTable_UnitBookAcquire acquireTable = new();
    /// <summary>
    /// Set by SetAcquireItem, which must run before OnBtnSelect can use it.
    /// </summary>
    UIUnitCollectAcquire? window;

    public void SetAcquireItem(UTable_UnitBookAcquire way, UIUnitCollectAcquire inWindow)
    {
        acquireTable = way;
        window = inWindow;
        var tables = Tables;
        Write(titleLabel, tables.GetGameStringTableText(way.title_string));
        Write(descLabel, tables.GetGameStringTableText(way.content_string));
        centerTexture.Picture = tables.GetGameImgTable(way.center_img)?.GetImgTexture();
        // The link shows only if the text names a known scene mode other than Scene_None. Empty or
        // unknown text fails to parse and hides it.
        linkBtn.SetActive(
            Enum.TryParse<ESceneModeType>(way.operator_short_cut, out var mode) && mode != ESceneModeType.Scene_None
        );
    }

    public void OnBtnSelect() => window!.Follow(acquireTable);
}
