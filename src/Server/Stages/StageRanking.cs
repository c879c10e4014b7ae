/*
 * Keeps a stage's 50 quickest clears, one per player, and counts which heroes were used in which
 * slot. Of opens the ranking and fills it with the neighbours on first use. The public Add turns a
 * party into records and hands them to the private Add, which does the counting, replacing,
 * sorting and numbering for players and neighbours alike. RewardTheBest reads the first record, so
 * it must come after an Add.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>The quickest clears of a stage and who took part in it, kept by the store under the stage's negative number.</summary>
[Stored("StageRanking")]
public sealed class StageRanking
{
    const int Places = 50;
    const int TagSlot = 3;

    /// <summary>
    /// Sorted by ClearTime, quickest first, with Ranking equal to the index plus one; the private
    /// Add restores this after each change.
    /// </summary>
    public List<_STAGE_RECORD_INFO> Records { get; set; } = [];

    /// <summary>How often each hero stood in each of the four slots.</summary>
    public Dictionary<int, int[]> Uses { get; set; } = [];

    /// <summary>The neighbours who have been there stand in it from the beginning.</summary>
    public bool HasNeighbours { get; set; }

    /// <summary>The players who have received the stage's reward for the best time.</summary>
    public List<long> Rewarded { get; set; } = [];

    public static StageRanking Of(Call call, int stage)
    {
        var ranking = call.Store.Open(-stage).Get<StageRanking>();
        if (ranking.HasNeighbours)
            return ranking;
        ranking.HasNeighbours = true;
        var group = call.Tables.GetStageAttributeTable(stage)!.stage_group_id;
        // Only neighbours whose highest cleared stage in the group reaches this one join. Their
        // time is made up but repeatable: number 7 in stage 101 gives 707 % 110 = 47, so 45 + 47 =
        // 92 seconds, and step 20 shortens that by a tenth to 82.8.
        foreach (var (no, step) in Neighbours.Of(call.Store).Steps)
            if (call.Store.FindAccount(no)!.Info._dicClearedStage.GetValueOrDefault(group) >= stage)
                ranking.Add(
                    new Portrait(call, no),
                    [.. new Portrait(call, no).Team(eTeamType.STAGE_1).Select((hero, slot) => Record(call, hero, slot))],
                    (45 + no * stage % 110) * (1 - step / 200.0)
                );
        return ranking;
    }

    public void Add(Call call, List<_UNIT_INFO> party, _UNIT_INFO? tag, double seconds)
    {
        // Slots follow the party's order, 0 to 2; members after the third are left out, and the
        // tag hero takes slot 3.
        var team = party.Take(TagSlot).Select((hero, slot) => Record(call, hero, slot)).ToList();
        if (tag is not null)
            team.Add(Record(call, tag, TagSlot));
        Add(new Portrait(call, call.Account), team, seconds);
    }

    /// <summary>A player who holds the best time gets the stage's reward by mail, once.</summary>
    public void RewardTheBest(Call call, UTable_StageAttribute stage)
    {
        var player = call.Account.No;
        if (Records[0].UserNo != player || Rewarded.Contains(player))
            return;
        // Without a reward row nothing is noted in Rewarded, so the player can still receive one
        // later.
        if (call.Tables.GetPlayerStageRankRewardTable(stage.rank_reward_id) is not { } reward)
            return;
        Rewarded.Add(player);
        call.Post.Send(
            call.Account,
            eMailRecv.DYNAMIC_STAGE_RANK,
            (eTableType)reward.reward_table_type,
            reward.reward_item_id,
            reward.reward_item_count
        );
    }

    void Add(Portrait player, List<_UNIT_RECORD> team, double seconds)
    {
        // Uses grow with each clear, even one too slow to change the records. TeamSlot indexes the
        // four counters, so it must be 0 to 3.
        foreach (var hero in team)
        {
            if (!Uses.TryGetValue(hero.UnitId, out var uses))
                Uses[hero.UnitId] = uses = new int[TagSlot + 1];
            uses[hero.TeamSlot]++;
        }
        var old = Records.Find(record => record.UserNo == player.Info.UserNo);
        // An equal time keeps the old record with its team and place.
        if (old is not null && old.ClearTime <= seconds)
            return;
        if (old is not null)
            Records.Remove(old);
        Records.Add(
            new _STAGE_RECORD_INFO
            {
                UserNo = player.Info.UserNo,
                UserName = player.Info.UserName,
                UserLevel = player.Level,
                ClearTime = seconds,
                Comment = old?.Comment ?? "",
                GuildName = player.GuildName,
                listUnit = team,
            }
        );
        // The sort is stable and the new record was appended last, so on a tie the earlier holder
        // stays ahead.
        Records = [.. Records.OrderBy(record => record.ClearTime).Take(Places)];
        for (var place = 0; place < Records.Count; place++)
            Records[place].Ranking = place + 1;
    }

    public static _UNIT_RECORD Record(Call call, _UNIT_INFO hero, int slot) =>
        new()
        {
            UnitId = hero._nUnitId,
            TeamSlot = slot,
            UnitLevel = hero._nLevel,
            UnitGrade = hero._nGrade,
            UltimateGrade = hero._nUltimateGrade,
            CategoryId = call.Tables.GetUnitTable(hero._nUnitId)!.max_level_category_id,
        };
}
