/*
 * Fills the collection's list of realms and lets the player claim milestone rewards. Gather picks
 * one table row per realm, UpdateFunction gives it to the CollectNationSlot at that position, and
 * the slot fills a CollectNationInSlot for each milestone of the realm. Progress and states are
 * read from the book's UnitBookAchievementRes. A claim blocks others through the book's
 * IsClaiming, and its success asks the server for the whole list anew.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.UnitBook;

/// <summary>The realms, each with its rewards for so many heroes met.</summary>
public sealed class CollectBookNationCtrl : CollectBookListCtrl
{
    List<UTable_GroupCollectReward> groupCollectRewards = [];

    protected override CollectBookCtrl.CategoryType Type => CollectBookCtrl.CategoryType.Nation;

    protected override int Gather(UnitBookAchieveListRes progress)
    {
        // The strict bounds leave out None and UnderCity themselves. Sorting before DistinctBy
        // lets the row with the lowest id stand for its realm: of ids 4, 5 and 6 in one realm, 4
        // stays.
        groupCollectRewards =
        [
            .. Tables
                .GetGroupCollectRewardList()
                .Where(row => (ERealmType)row.unit_group is > ERealmType.None and < ERealmType.UnderCity)
                .OrderBy(row => row.id)
                .DistinctBy(row => row.unit_group),
        ];
        return groupCollectRewards.Count;
    }

    public override void UpdateFunction(SceneObject item, int wrapIndex, int realIndex)
    {
        // An index outside the list yields null, and the cell keeps what it showed.
        if (groupCollectRewards.ElementAtOrDefault(realIndex) is { } row)
            item.Get<CollectNationSlot>()?.MakeSlot(row, collectBookCtrl);
    }
}

/// <summary>A realm: its picture, the way to its last milestone, and the milestones.</summary>
public sealed class CollectNationSlot : UIBaseCtrl
{
    public TextureWidget bgTexture;
    public ProgressBar progressBar;
    public Label progressLabel,
        desc;
    public Grid grid;
    public SceneObject preAchievementSlot;

    readonly List<CollectNationInSlot> childSlotList = [];

    public UTable_GroupCollectReward? GroupCollectRewardTable { get; private set; }

    public void MakeSlot(UTable_GroupCollectReward row, CollectBookCtrl book)
    {
        GroupCollectRewardTable = row;
        bgTexture.Picture = Tables.GetGameImgTable(row.unit_group_img)?.GetImgTexture();
        desc.Text = Tables.GetGameStringTableText(row.unit_group_string);

        var milestones = Tables.GetGroupCollectRewardList().FindAll(other => other.unit_group == row.unit_group);
        // The milestone with the highest id counts as the last, and its record's qty as the
        // realm's progress; without a record that is 0. With a qty of 7 and a condition of 20, the
        // bar stands at 0.35 and the label reads 7/20.
        var last = milestones.MaxBy(milestone => milestone.id) ?? row;
        var met = book.UnitBookAchievementRes?.NationCollectAchieveList.Find(record => record.tableId == last.id)?.qty ?? 0;
        progressBar.Value = (float)met / last.group_collect_condition;
        progressLabel.Text = $"{met}/{last.group_collect_condition}";

        grid.Object.Name = $"Grid_{row.unit_group}";
        foreach (var (index, cell) in WidgetPool.Take(childSlotList, milestones.Count, grid.Object, preAchievementSlot).Index())
        {
            cell.MakeSlot(milestones[index], book);
            cell.Object.Name = $"Reward_{row.unit_group}_{index + 1:0000}";
        }
        grid.Reposition();
    }
}

/// <summary>A milestone of a realm: its condition, its reward, and whether that can be collected.</summary>
public sealed class CollectNationInSlot : UIBaseCtrl
{
    public Label descLabel;
    public UIItemStatInform reward;
    public Button rewardBtn;

    /// <summary>In progress, ready, done.</summary>
    public SceneObject[] stateRoot;

    public void MakeSlot(UTable_GroupCollectReward row, CollectBookCtrl book)
    {
        // The state's number is the index into stateRoot, so the array's order must follow
        // eAchieveType.
        stateRoot.ShowOnly((int)CollectBookCtrl.StateOf(book.UnitBookAchievementRes?.NationCollectAchieveList, row.id));
        row.UpdateDesc(descLabel);
        reward.SetItemStat(
            (eTableType)row.group_collect_reward_type,
            row.group_collect_reward_id,
            row.group_collect_reward_count
        );
        row.UpdateRewardCount(reward.itemCountValue);
        rewardBtn.Clicked.Set(() => OnBtnRequestReward(row, book));
    }

    /// <summary>
    /// Works on the row and book passed in, not on the cell, which may show another milestone by
    /// the time the answer comes. A failure frees IsClaiming at once; after a success it stays set
    /// until the request for the new list is answered or fails.
    /// </summary>
    static void OnBtnRequestReward(UTable_GroupCollectReward row, CollectBookCtrl book)
    {
        if (book.IsClaiming)
            return;
        book.IsClaiming = true;
        UGameProtocol.instance.RequestCollectBookNationReward(Claimed, () => book.IsClaiming = false, row.id);

        void Claimed(object result)
        {
            var answer = (UnitBookNationCollectAchieveRewardRes)result;
            BookClaim.Apply(answer.User);
            book.RequestAchievementList();
            KestrinLogAPI.HeroGroupReward(row.unit_group, row.id, BookClaim.Describe(answer.Reward));
            book.rewardPopupCtrl.Alive()
                ?.OpenWindow(row.group_collect_reward_type, row.group_collect_reward_id, row.group_collect_reward_count);
        }
    }
}
