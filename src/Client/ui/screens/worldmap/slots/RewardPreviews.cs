/*
 * Shows reward previews in grids whose slots are reused from one call to the next. Both subclasses
 * hand their rows to ShowRows, which adds missing slots, fills the needed ones, hides the surplus
 * and lays out the grid. The stage slot cuts its list into two pages and pages through the copy it
 * stored; the window passes on the list it is given and keeps nothing of it.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.WorldMap;

/// <summary>Shows preview rows in a grid. Its slots are kept, hidden, for the next rows.</summary>
public abstract class RewardPreviewList : UIBaseCtrl
{
    public Grid grid;
    public SceneObject object_PreviewItemSlot;

    readonly List<UIPreviewRewardSlot> slots = [];

    protected void ShowRows(List<UTable_StagePreview> rows)
    {
        // Slots are added but not removed: after seven rows, a call with three refills slots 0 to
        // 2 and hides 3 to 6.
        while (slots.Count < rows.Count)
            slots.AddSlot(grid, object_PreviewItemSlot);
        for (var i = 0; i < slots.Count; i++)
        {
            slots[i].Object.SetActive(i < rows.Count);
            if (i < rows.Count)
                slots[i].SetPreviewSlot(rows[i].id);
        }
        // Comes last, once the number of slots and their visibility are settled.
        RepositionItemList();
    }

    public void RepositionItemList() => grid.Reposition();
}

/// <summary>A stage's rewards on two pages: five, and the rest.</summary>
public sealed class UIStageWeekSlot : RewardPreviewList
{
    public enum EShowType
    {
        Page1,
        Page2,
    }

    const int FirstPage = 5;

    public Button btn_RightMove,
        btn_LeftMove;

    List<UTable_StagePreview> previewItemList = [];

    public void SetWeakSkillSlot(int stageId)
    {
        // An unknown stage gives an empty list, which hides both arrows and all slots.
        previewItemList = Tables.GetStageEnterTable(stageId)?.GetStageRewardList() ?? [];
        Show(EShowType.Page1);
    }

    public void OnMoveRightBtn() => Show(EShowType.Page2);

    public void OnMoveLeftBtn() => Show(EShowType.Page1);

    void Show(EShowType page)
    {
        // Five rewards fit on one page, so neither arrow shows. Eight make two pages, of five and
        // three.
        var hasTwoPages = previewItemList.Count > FirstPage;
        btn_RightMove.Object.SetActive(hasTwoPages && page == EShowType.Page1);
        btn_LeftMove.Object.SetActive(hasTwoPages && page == EShowType.Page2);
        ShowRows([.. page == EShowType.Page1 ? previewItemList.Take(FirstPage) : previewItemList.Skip(FirstPage)]);
    }
}

/// <summary>A window with given rewards; an arrow tells when there are more than it shows.</summary>
public sealed class UIStageInformPreviewWindow : RewardPreviewList
{
    const int InSight = 4;

    public ScrollView scrollView;
    public SceneObject object_WindowRoot,
        object_NonItemMark,
        object_ActiveArrow,
        object_NonActiveArrow;
    public Button btn_Confirm;

    public void Init()
    {
        btn_Confirm.Clicked.Set(OnConfirmBtn);
        object_WindowRoot.SetActive(false);
    }

    public void ShowRewardWindow(List<UTable_StagePreview> rows)
    {
        object_WindowRoot.Transform.LocalPosition = Vector3.Zero;
        object_WindowRoot.SetActive(true);
        object_NonItemMark.SetActive(rows.Count == 0);
        object_ActiveArrow.SetActive(rows.Count > InSight);
        object_NonActiveArrow.SetActive(rows.Count <= InSight);
        ShowRows(rows);
        // Follows ShowRows, so that a list scrolled earlier doesn't leave the new rows at its old
        // position.
        scrollView.ResetPosition();
    }

    public void OnConfirmBtn() => object_WindowRoot.SetActive(false);
}
