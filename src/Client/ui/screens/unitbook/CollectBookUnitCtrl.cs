/*
 * Fills the collection's list of hero sets and claims their rewards. Gather pairs each table row
 * with its state and sorts the pairs; UpdateFunction then fills the CollectUnitSlot it is handed,
 * by position in that sorted list. A slot keeps its row and state, which OnBtnReward reads at a
 * click. A claim holds collectBookCtrl.IsClaiming until the request for a fresh list has ended.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.UnitBook;

public readonly record struct unitCollectRewardData(UTable_UnitCollectReward unitCollectRewardTable, eAchieveType achieveType);

/// <summary>The sets of heroes: ready ones first, claimed ones last.</summary>
public sealed class CollectBookUnitCtrl : CollectBookListCtrl
{
    public ScrollView scrollView;

    List<unitCollectRewardData> unitCollectRewardDatas = [];

    protected override CollectBookCtrl.CategoryType Type => CollectBookCtrl.CategoryType.Unit;

    protected override int Gather(UnitBookAchieveListRes progress)
    {
        // False sorts before true, so the first key brings ready sets to the top. The second goes
        // by the enum's number, where 0 is in progress, and the third by id: ready 9, in progress
        // 2, in progress 5, claimed 1 come out in just that order.
        unitCollectRewardDatas =
        [
            .. Tables
                .GetUnitCollectRewardList()
                .Select(row => new unitCollectRewardData(row, CollectBookCtrl.StateOf(progress.UnitCollectAchieveList, row.id)))
                .OrderBy(set => set.achieveType != eAchieveType.ACHIEVE_TYPE_READY_REWARD)
                .ThenBy(set => set.achieveType)
                .ThenBy(set => set.unitCollectRewardTable.id),
        ];
        return unitCollectRewardDatas.Count;
    }

    public override void UpdateFunction(SceneObject item, int wrapIndex, int realIndex)
    {
        if (realIndex < 0 || realIndex >= unitCollectRewardDatas.Count || item.Get<CollectUnitSlot>() is not { } slot)
            return;
        var (row, state) = unitCollectRewardDatas[realIndex];
        slot.MakeSlot(row, state);
        // Has to follow MakeSlot, which may add hero cells: only the drags that exist below the
        // grid by now are given the view.
        slot.SetUnitScrollView(scrollView);
        slot.rewardBtn.Clicked.Set(() => OnBtnReward(slot));
    }

    public void OnBtnReward(CollectUnitSlot slot)
    {
        // The click handler is set whatever the state, so the state is checked here.
        if (slot.GetProgressType() != eAchieveType.ACHIEVE_TYPE_READY_REWARD || collectBookCtrl.IsClaiming)
            return;
        // Read before the request: the slot may be refilled with another set while the answer is
        // on its way, and Claimed must log and show the one that was claimed.
        var row = slot.UnitCollectRewardTable;
        collectBookCtrl.IsClaiming = true;
        UGameProtocol.instance.RequestCollectBookUnitReward(Claimed, () => collectBookCtrl.IsClaiming = false, row.id);

        void Claimed(object result)
        {
            var answer = (UnitBookUnitCollectAchieveRewardRes)result;
            var wallet = BookClaim.Apply(answer.User);
            collectBookCtrl.RequestAchievementList();
            KestrinLogAPI.HeroPartyReward([row.id, BookClaim.Describe(answer.Reward), .. wallet]);
            BookClaim.LogRubies();
            collectBookCtrl
                .rewardPopupCtrl.Alive()
                ?.OpenWindow(row.unit_collect_reward_type, row.unit_collect_reward_id, row.unit_collect_reward_count);
        }
    }
}

/// <summary>A set of up to five heroes, and its reward.</summary>
public sealed class CollectUnitSlot : UIBaseCtrl
{
    public Label titleLabel,
        subTitleLabel,
        stateLabel,
        illuOpenLabel;
    public UIItemStatInform reward;
    public Button rewardBtn;
    public SceneObject preUnitSlot,
        illuOpen,
        rewardBtnWhiteBG,
        rewardBtnGrayBG;
    public Grid grid;

    readonly List<UIScrollUnitItem> unitSlotList = [];
    eAchieveType progressType;

    public UTable_UnitCollectReward UnitCollectRewardTable { get; private set; } = new();

    public eAchieveType GetProgressType() => progressType;

    /// <summary>A drag that begins on a hero moves this list.</summary>
    public void SetUnitScrollView(ScrollView view)
    {
        foreach (var drag in grid.Object.AllBelow<DragScroll>())
            drag.View = view;
    }

    public void MakeSlot(UTable_UnitCollectReward row, eAchieveType state)
    {
        UnitCollectRewardTable = row;
        progressType = state;
        row.UpdateTitle(titleLabel);
        row.UpdateSubTitle(subTitleLabel);
        reward.SetItemStat((eTableType)row.unit_collect_reward_type, row.unit_collect_reward_id, row.unit_collect_reward_count);
        row.UpdateRewardCount(reward.itemCountValue);

        rewardBtnWhiteBG.SetActive(state == eAchieveType.ACHIEVE_TYPE_READY_REWARD);
        rewardBtnGrayBG.SetActive(state != eAchieveType.ACHIEVE_TYPE_READY_REWARD);
        stateLabel.Text = Tables.GetGameStringTableText(
            state switch
            {
                eAchieveType.ACHIEVE_TYPE_READY_REWARD => TextKey.GetReward,
                eAchieveType.ACHIEVE_TYPE_CLEAR => TextKey.Complete,
                _ => TextKey.Ing,
            }
        );

        // Ids for which GetUnitTable gives null drop out: five ids with one such give four cells,
        // paired with their heroes without a gap.
        var heroes = row.GetCollectUnitTableIdList().Select(Tables.GetUnitTable).OfType<UTable_Unit>().ToList();
        foreach (var (cell, hero) in WidgetPool.Take(unitSlotList, heroes.Count, grid.Object, preUnitSlot).Zip(heroes))
        {
            // Built from the table's row, not from a unit of the player's; the fourth value
            // repeats the grade only for a hero with IsUltimateUp.
            cell.SetScrollUnitItem(new UNetworkUnitData(0, hero.id, hero.grade, hero.IsUltimateUp() ? hero.grade : 0, 0), null);
            cell.CheckHaveUnit();
        }
        grid.Reposition();

        var picture = Tables.GetGalleryIllustList().Find(picture => picture.unit_collect_reward_id == row.id);
        // A set that no gallery picture refers to hides illuOpen, and its label is looked up with
        // string id 0.
        illuOpen.SetActive(picture != null);
        illuOpenLabel.Text = Tables.GetGameStringTableText(picture?.illust_collect_string ?? 0);
    }
}
