/*
 * Shows a tutorial's running mission with its count, and the help pages that explain that mission
 * or make up a step of their own. SetTutoGuide loads a mission, UpdateProgress counts towards its
 * goal, and GuideEnd shows the effect and then has the manager close the view. SetPopup loads the
 * help, PageMove turns its pages, and OnExit either lets the battle go on or moves to the next
 * step. Both views read a tutorial event row by its id, and both reset themselves before they
 * load, so one object can serve several rows.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Counts towards a tutorial's mission while the battle runs. Its button explains the mission.</summary>
public sealed class TutoGuide : Component
{
    /// <summary>
    /// The row's tutorial_task is cast straight to this, so the order must match the data: 2 means
    /// UseChainSkill.
    /// </summary>
    public enum TutoQuestTYpe
    {
        None,
        FullBreak,
        UseChainSkill,
        UseBreak,
    }

    public Label lblDesc;
    public SceneObject clearEffect;
    public Button btnGuide;

    UTable_TutorialEvent? table;
    int useCount,
        curUseCount;
    TutoQuestTYpe type;

    /// <summary>The mission is done. A chain skill hides the view, and its ending begins anew when it comes back.</summary>
    bool isGuideEnd;

    public override void OnCreated() => clearEffect.SetActive(false);

    /// <summary>
    /// Also catches a mission whose last count came while the view was hidden, for which
    /// UpdateProgress starts no task.
    /// </summary>
    public override void OnEnabled()
    {
        if (isGuideEnd)
            StartTask(nameof(GuideEnd));
    }

    public void SetTutoGuide(int tableID)
    {
        Reset();
        table = Tables.GetTutorialEventTable(tableID);
        useCount = table?.tutorial_task_count ?? 0;
        type = (TutoQuestTYpe)(table?.tutorial_task ?? 0);
        SetDesc();
    }

    public void SetDesc() =>
        lblDesc.Text = string.Format(Tables.GetGameStringTableText(table?.tutorial_task_string ?? 0), curUseCount, useCount);

    public void UpdateProgress(TutoQuestTYpe questType)
    {
        // Without a row the goal is 0, so nothing counts. Once the goal is reached, further
        // reports can't start the ending again.
        if (questType != type || curUseCount >= useCount)
            return;
        // Runs on the last count as well, but not for chain skills.
        if (type is TutoQuestTYpe.FullBreak or TutoQuestTYpe.UseBreak)
            UIGTutoMgr.Instance?.ResetSkillCoolTime();
        curUseCount++;
        SetDesc();
        // Equality is enough, as the count grows by one and stops at the goal: with a goal of 3,
        // the third report ends it.
        isGuideEnd = curUseCount == useCount;
        if (isGuideEnd && Object.ActiveInHierarchy)
            StartTask(nameof(GuideEnd));
    }

    IEnumerator GuideEnd()
    {
        clearEffect.SetActive(true);
        yield return Wait.Seconds(UIGTutoMgr.Instance?.guideEndTime ?? 0);
        UIGTutoMgr.Instance?.CloseGuide();
    }

    public void OnClick()
    {
        if (table != null)
            UIGTutoMgr.Instance?.OpenTutoPopup(table.id, isGuide: true);
    }

    public void Reset()
    {
        table = null;
        useCount = curUseCount = 0;
        type = TutoQuestTYpe.None;
        isGuideEnd = false;
        clearEffect.SetActive(false);
    }
}

/// <summary>Up to three pages of help: a step of its own, or the explanation of a running mission.</summary>
public sealed class TutoPopup : Component
{
    /// <summary>The pages that the rows of tutorial_event choose from.</summary>
    public enum ContentsType
    {
        SkillDrag,
        Adventage_1,
        Adventage_2,
        BreakSpotOpen,
        Break_1,
        Break_2,
        breakPoin,
        ChainSkill_1,
        ChainSkill_2,
        ChainSkill_3,
    }

    public Label lblTitle;
    public Button btnPrev,
        btnNext,
        btnClose;
    public Grid grid;

    /// <summary>The dot of one page.</summary>
    public SceneObject stackObj;
    public SceneObject center;

    readonly List<SceneObject> contents = [],
        stackList = [],
        stackImgList = [];
    UTable_TutorialEvent? table;
    /// <summary>
    /// Reset leaves this as it is, so OnExit can still read it after closing the popup.
    /// </summary>
    bool isGuide;
    int pageCount,
        curPage;

    public override void OnCreated()
    {
        foreach (var page in (UGameplayInfo.instance as UGameplayInfo_Tutorial)?.MODERESOURCE_TUTORIAL?.popupContents ?? [])
            contents.Add(UGameStatices.AddWidgetChild(center, page, isApplyPrefabPos: true));
    }

    public void SetPopup(int tableID, bool isGuide)
    {
        Reset();
        this.isGuide = isGuide;
        if (isGuide)
            UIGTutoMgr.HoldBattle(true);
        table = Tables.GetTutorialEventTable(tableID);
        // At least one page, so that the first is also the last and the close button shows even
        // without a row.
        pageCount = Math.Max(1, table?.tutorial_popup_count ?? 0);
        lblTitle.Text = Tables.GetGameStringTableText(table?.tutorial_popup_string ?? 0);
        SetContents(0);
        InitGrid();
    }

    /// <summary>
    /// The buttons follow curPage and the picture follows the argument, so callers must set curPage
    /// first. With three pages, page 1 offers back and next, page 2 back and close. The row's
    /// numbers are indexes into contents; a missing entry counts as 0 and shows the first.
    /// </summary>
    public void SetContents(int page)
    {
        int[] pages = table == null ? [] : [table.tutorial_popup_1, table.tutorial_popup_2, table.tutorial_popup_3];
        var isLast = curPage >= pageCount - 1;
        btnPrev.Object.SetActive(curPage > 0);
        btnNext.Object.SetActive(!isLast);
        btnClose.Object.SetActive(isLast);
        grid.Object.SetActive(pageCount > 1);
        foreach (var (i, content) in contents.Index())
            content.SetActive(i == pages.ElementAtOrDefault(page));
    }

    public void InitGrid()
    {
        for (var i = 0; i < pageCount; i++)
        {
            var dot = UGameStatices.AddWidgetChild(grid.Object, stackObj);
            // The template is switched off below, so from the second popup on its copies would
            // start hidden.
            dot.SetActive(true);
            dot.Name = $"{i:000}";
            stackList.Add(dot);
            if (dot.FindBelow("Sprite (Check)") is { } check)
                stackImgList.Add(check);
        }
        SetStackImg(curPage);
        stackObj.SetActive(false);
        grid.Reposition();
    }

    public void PageMove(int delta)
    {
        // The inner Max matters after a Reset: a pageCount of 0 would give an upper bound of -1,
        // and Clamp throws when that lies below the lower one.
        curPage = Math.Clamp(curPage + delta, 0, Math.Max(0, pageCount - 1));
        SetStackImg(curPage);
        SetContents(curPage);
    }

    public void SetStackImg(int page)
    {
        foreach (var (i, check) in stackImgList.Index())
            check.SetActive(i == page);
    }

    public void OnPrev() => PageMove(-1);

    public void OnNext() => PageMove(1);

    public void OnExit()
    {
        UIGTutoMgr.Instance?.ClosePopup();
        if (isGuide)
            UIGTutoMgr.HoldBattle(false);
        else
            UIGTutoMgr.Instance?.NextStep();
    }

    public void Reset()
    {
        table = null;
        pageCount = curPage = 0;
        // The checks are children of the dots and go with them, so they only need forgetting.
        stackImgList.Clear();
        stackList.ForEach(World.Destroy);
        stackList.Clear();
    }

    public override void OnDestroyed() => OnDistroy();

    /// <summary>Forgets the pages, too.</summary>
    public void OnDistroy()
    {
        Reset();
        contents.Clear();
    }
}
