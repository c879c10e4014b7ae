/*
 * Fills a popup with one slot per reward of a stage-enter row. OpenWindow clears the slots of the
 * last showing before it builds new ones, and disabling the popup destroys them too, so slotList
 * matches what hangs under the grid.
 */
using Kestrin.Client.WorldMap;
using Kestrin.Engine;

namespace Kestrin.Client.GoAndStop.OutGame;

/// <summary>What a run may bring.</summary>
public sealed class RewardsInfoCtrl : UIPopupCtrl
{
    /// <summary>With more rewards an arrow says that the list goes on.</summary>
    const int RewardsInSight = 4;

    public SceneObject noRewardRoot,
        preSlot,
        arrow;
    public ScrollView scrollView;
    public Grid grid;

    readonly List<SceneObject> slotList = [];

    public void OpenWindow(int inStageEnterTableID)
    {
        Open();
        ClearSlots();
        var rewardList = Tables.GetStageEnterTable(inStageEnterTableID)?.GetStageRewardList() ?? [];
        foreach (var reward in rewardList)
        {
            var slot = UGameStatices.AddWidgetChild(grid.Object, preSlot);
            slot.Get<StageListInSlotInRewardItemSlot>()?.MakeSlot(reward);
            slotList.Add(slot);
            // The slot is counted after it was added, so names run 0001, 0002 and on; the padding
            // keeps name order equal to list order.
            slot.Name = $"{slotList.Count:0000}";
        }
        noRewardRoot.SetActive(rewardList.Count == 0);
        // 4 rewards leave the arrow hidden, 5 show it.
        arrow.SetActive(rewardList.Count > RewardsInSight);
        grid.Reposition();
        scrollView.ResetPosition();
    }

    public override void OnDisabled()
    {
        base.OnDisabled();
        ClearSlots();
    }

    void ClearSlots()
    {
        slotList.ForEach(slot => World.Destroy(slot));
        slotList.Clear();
    }
}
