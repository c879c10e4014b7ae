/*
 * Fills the rows of the raid's ranking and of its reward list. A rank slot stores the server's
 * entry first and then lets small setters copy parts of it to the widgets; the slot for the top
 * players runs fewer of them. The reward slot works from a table row instead, and marks the range
 * that holds the player's own place.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.RegionRaid;

/// <summary>A player's best damage of the season.</summary>
public class UIRegionRaidRankSlot : UIBaseCtrl
{
    public UIRankRow row;

    public _DRAGON_RAID_RANK RankSeverData { get; protected set; } = new();

    public virtual void Make(_DRAGON_RAID_RANK entry)
    {
        // Has to come first, because the setters below take no argument and read the entry from
        // here.
        RankSeverData = entry;
        SetThumnail();
        SetRank();
        SetNickName();
        SetDamage();
        SetMyRankMark();
        SetGuildName();
    }

    public virtual void SetThumnail() => row.ShowPortrait(RankSeverData.LeaderUnitId, RankSeverData.LeaderCostume.CostumeId);

    public virtual void SetRank() => row.rank.Show(RankSeverData.Rank);

    public virtual void SetNickName() => row.ShowName(RankSeverData.UserLevel, RankSeverData.UserName);

    public virtual void SetDamage() => row.scoreLabel.Text = $"{RankSeverData.Score:N0}";

    public virtual void SetMyRankMark() => row.MarkIfOwn(RankSeverData.UserNo);

    public virtual void SetGuildName() => row.ShowSecondLine(RankSeverData.GuildName);
}

/// <summary>One of the players who have done the most damage.</summary>
public sealed class UIRegionRaidUserAchieveSlot : UIRegionRaidRankSlot
{
    /// <summary>
    /// Leaves out the rank and the mark for the player's own row, which the base version also sets.
    /// </summary>
    public override void Make(_DRAGON_RAID_RANK entry)
    {
        RankSeverData = entry;
        SetThumnail();
        SetNickName();
        SetDamage();
        SetGuildName();
    }
}

/// <summary>The two rewards for a range of places.</summary>
public sealed class UIRegionRaidRankRewardSlot : UIBaseCtrl
{
    public Label rankLabel,
        reward1CountLabel,
        reward2CountLabel;
    public Sprite reward1IconSprite,
        reward2IconSprite;
    public SceneObject myRankMark;
    public ToolTipSender toolTipSenderRuby,
        toolTipSenderOrb;

    List<UTable_RewardGroup> rewardGroupList = [];

    /// <summary>
    /// Null until Make has run, so Make must come before the other methods.
    /// </summary>
    public UTable_RegionRaidRankReward RewardTable { get; private set; } = null!;

    public void Make(UTable_RegionRaidRankReward row)
    {
        RewardTable = row;
        // Collects the entries of the reward group in table order; the first two become the two
        // rewards.
        rewardGroupList = Tables.GetRewardGroupList().FindAll(reward => reward.group_id == row.reward_id);
        SetRank();
        SetReward1();
        SetReward2();
    }

    public void SetRank()
    {
        var last = UIRankMedal.Words(RewardTable.max_rank);
        // A range of one place shows a single rank. From 4 to 10 it shows the words for both,
        // joined by a tilde.
        rankLabel.Text =
            RewardTable.min_rank == RewardTable.max_rank ? last : $"{UIRankMedal.Words(RewardTable.min_rank)} ~ {last}";
    }

    public void SetReward1() => SetReward(0, reward1IconSprite, reward1CountLabel);

    public void SetReward2() => SetReward(1, reward2IconSprite, reward2CountLabel);

    void SetReward(int index, Sprite icon, Label count)
    {
        // Both rewards need a full pair: with fewer than two entries neither icon nor count is
        // changed.
        if (rewardGroupList.Count < 2)
            return;
        count.Text = $"x{rewardGroupList[index].item_count:N0}";
        Tables.GetItemTable(rewardGroupList[index].item_id)?.SetItemIcon(icon);
    }

    /// <summary>
    /// Both ends of the range count: from 4 to 10, rank 10 is marked and rank 11 isn't. No entry,
    /// or one with user number 0, hides the mark.
    /// </summary>
    public void SetMyRankMark(_DRAGON_RAID_RANK? own) =>
        myRankMark.SetActive(own is { UserNo: not 0 } && RewardTable.min_rank <= own.Rank && own.Rank <= RewardTable.max_rank);
}
