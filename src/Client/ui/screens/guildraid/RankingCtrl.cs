/*
 * Fills the ranking tab with two lists: the members by place and the points that each place
 * brings. OnSelect shows the tab, builds the reward list from the tables and asks the server for
 * the ranking, whose answer goes to UpdateRanking. The rewards are built once and kept until
 * OnDisabled, while the members' slots are torn down and rebuilt with each answer. A slot gets its
 * data through MakeSlot and writes it to its own widgets.
 */
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.GuildRaid;

/// <summary>The tab of the members' ranking, beside what each place brings. It stands on the tab's root.</summary>
public sealed class RankingCtrl : UIBaseCtrl
{
    public MainCtrl screen;
    public Grid rankingGrid,
        rankingRewardGrid;
    public SceneObject raidRankingSlot,
        raidRankingRewardSlot;

    readonly List<RaidRankingSlot> attachedRankingList = [];
    readonly List<RaidRankingRewardSlot> attachedRankingRewardList = [];

    public void OnSelect()
    {
        screen.UpdateContentsView(MainCtrl.ContentsType.Ranking);
        UpdateRankingReward();
        UGameProtocol.instance.RequestGuildRaidRankingInfo(answer => UpdateRanking((StageGuildRaidRankingRes)answer), null);
    }

    public void UpdateRankingReward()
    {
        // The count itself tells whether the list is built. OnDisabled empties it, which lets the
        // next OnSelect build it again.
        if (attachedRankingRewardList.Count > 0)
            return;
        // The slot shows the row's id as the place, so this order lists the places from the lowest
        // number up.
        foreach (var row in Tables.GetGuildRaidRankRewardTableList().OrderBy(row => row.id))
            attachedRankingRewardList.AddSlot(rankingRewardGrid, raidRankingRewardSlot).MakeSlot(row);
        rankingRewardGrid.Reposition();
        rankingRewardGrid.Above<ScrollView>()?.ResetPosition();
    }

    public void UpdateRanking(StageGuildRaidRankingRes answer)
    {
        // The old slots go first, or a second answer would add its rows to those of the first.
        DestroyAttachedRankingList();
        // The slots stand in the order of the answer. Nothing is sorted here, and the place shown
        // is the Rank that the server sent.
        foreach (var member in answer.Ranking)
            attachedRankingList.AddSlot(rankingGrid, raidRankingSlot).MakeSlot(member);
        rankingGrid.Reposition();
        rankingGrid.Above<ScrollView>()?.ResetPosition();
    }

    public void DestroyAttachedRankingList() => attachedRankingList.DestroyCells();

    public override void OnDisabled()
    {
        DestroyAttachedRankingList();
        attachedRankingRewardList.DestroyCells();
    }
}

/// <summary>A member's place, with the leader of that member's team.</summary>
public sealed class RaidRankingSlot : UIBaseCtrl
{
    /// <summary>By the position in the guild, from 1.</summary>
    static readonly string[] memberIconName = ["guild-master", "guild-deputy", "guild-member"];

    public UIRankRow row;
    public UICharacterStatInform unitInfo;
    public Sprite memberIconSprite;

    _GUILD_MEMBER_RANK serverData = new();

    public void MakeSlot(_GUILD_MEMBER_RANK member)
    {
        // Has to be set before the calls below, as the Update methods read the member from this
        // field.
        serverData = member;
        UpdateUnit();
        UpdateName();
        UpdateGuildPoint();
        UpdateRaidPoint();
        UpdateRank();
        UpdateMemberIcon();
        row.MarkIfOwn(member.UserNo);
    }

    /// <summary>
    /// The unit is put together from the leader's fields in the answer, so nothing is looked up
    /// among the player's own units.
    /// </summary>
    void UpdateUnit() =>
        unitInfo.SetCharacterStatByData(
            new(0, serverData.LeaderUnitId, serverData.LeaderUnitGrade, serverData.LeaderUnitUltimate, 0)
            {
                unitLevel = serverData.LeaderUnitLevel,
                EquipCostumeNo = serverData.LeaderCostume.CostumeNo,
                EquipCostumeTableID = serverData.LeaderCostume.CostumeId,
            }
        );

    /// <summary>
    /// The answer carries experience rather than a level, so the level is worked out from it here.
    /// </summary>
    void UpdateName() => row.ShowName(UGameStatices.CalculUserLevel(serverData.UserExp).Level, serverData.UserName);

    void UpdateGuildPoint() => row.ShowSecondLine($"{Text(TextKey.Guild_Point)} : {serverData.GuildPoint:N0}");

    void UpdateRaidPoint() => row.scoreLabel.Text = $"{Text(TextKey.Guild_Raid_Point)} : {serverData.Score:N0}";

    void UpdateRank() => row.rank.Show(serverData.Rank);

    /// <summary>
    /// Position 1 gives index 0, the master, and 3 gives index 2, the plain member. Positions 0 and
    /// 4 fall outside the array, where ElementAtOrDefault yields null and the sprite name becomes
    /// empty instead of an exception being thrown.
    /// </summary>
    void UpdateMemberIcon() =>
        memberIconSprite.SpriteName = memberIconName.ElementAtOrDefault((int)serverData.Position - 1) ?? "";
}

/// <summary>The guild points for a place.</summary>
public sealed class RaidRankingRewardSlot : UIBaseCtrl
{
    public UIRankMedal rank;
    public Label rewardCountLabel;

    public void MakeSlot(UTable_GuildRaidRankReward row)
    {
        rank.Show(row.id);
        rewardCountLabel.Text = $"{row.reward_point:N0}";
    }
}
