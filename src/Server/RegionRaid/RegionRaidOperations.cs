/*
 * Answers the client's requests about the weekly region raid: map, lobby, battle and season
 * reward. Start takes a stamina point and leaves a token in the account's RaidRecord; Finish
 * accepts that token once and books the damage in the record, the world's RegionRaid and the
 * week's Ladder. BossOf derives the boss from the week's number, so no boss is stored. In the last
 * half hour of a week the lobby and new battles are refused, while running ones may still end.
 * ClaimSeason later pays for the places that SeasonResults keeps.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class RegionRaidOperations
{
    const int Shown = 50;
    const int Performers = 3;
    const int LeastPearls = 5;
    /// <summary>
    /// Both bounds hold before the bonus, so a battle can bring more than this.
    /// </summary>
    const int MostPearls = 30;

    /// <summary>The end of each week, in which no battle begins: those that are running still count for their season.</summary>
    static readonly TimeSpan Settling = TimeSpan.FromMinutes(30);

    /// <summary>The present boss; none while the season is settled.</summary>
    public static _DRAGON_RAID_INFO OpenBoss(Call call) => IsSettling(call) ? new() : Describe(call, BossOf(call, call.Now));

    /// <summary>
    /// Refuses nothing, unlike the lobby: while the season is settled the map gets an empty boss.
    /// </summary>
    static StageDragonRaidWorldMapRes ShowOnMap(Call call, StageDragonRaidWorldMapReq request) =>
        new() { OpenDragon = OpenBoss(call), DragonRaidStamina = call.Staminas[eStaminaType.DragonRaid] };

    static StageDragonRaidLobbyRes Show(Call call, StageDragonRaidLobbyReq request)
    {
        RefuseUnlessOpen(call, request.nStageId);
        var season = RegionRaid.Ladder(call);
        // The ladder's best come first, so the top performers are simply the head of this list.
        // The range below would fail on fewer than three rows without the Min.
        var rank = season.Best().Take(Shown).Select(no => Rank(call, season, no)).ToList();
        return new StageDragonRaidLobbyRes
        {
            Rank = rank,
            ListTopPerformer = rank[..Math.Min(Performers, rank.Count)],
            Slayer = Slayer(call, season),
            SlayerRank = Rank(call, season, call.Account.No),
            Dragon = OpenBoss(call),
            ListAchieveInfo = call.Goals.Of(eAchieveGroupType.DRAGON_RAID),
        };
    }

    static StageDragonRaidStartRes Start(Call call, StageDragonRaidStartReq request)
    {
        // Both checks stand before the payment, so a refused start costs no stamina.
        RefuseUnlessOpen(call, request.nStageId);
        Refusal.Unless(League.HasLeader(call.Account, eTeamType.DRAGON_RAID_1), ResultCode.eSTAGE_ACCESS_DENIED);
        call.Staminas.Pay(eStaminaType.DragonRaid, 1, ResultCode.eDRAGON_RAID_STAMINA_IS_OVER);
        var record = RaidRecord.Of(call);
        // Replaces the token of a battle that was never ended, which can then no longer be
        // finished.
        record.Token = Guid.NewGuid().ToString("N");
        record.Stage = request.nStageId;
        return new StageDragonRaidStartRes
        {
            szToken = record.Token,
            DragonRaidStamina = call.Staminas[eStaminaType.DragonRaid],
            Slayer = Slayer(call, RegionRaid.Ladder(call)),
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    static StageDragonRaidEndRes Finish(Call call, StageDragonRaidEndReq request)
    {
        // A new week clears the sums in the record but leaves Token and Stage, so a battle begun
        // before the turn still matches here.
        var record = RaidRecord.Of(call);
        var season = RegionRaid.Ladder(call);
        Refusal.Unless(
            record.Token != "" && record.Token == request.Token && record.Stage == request.nStageId,
            ResultCode.eSTAGE_TOKEN_NOT_MATCHING
        );
        // Spent at once: the same request sent again is refused, since an empty token never
        // matches.
        record.Token = "";
        // Found by the stage of the battle and not by the date, so one that outlasted its week
        // keeps its own boss's damage limit and bonus.
        var boss = call.Tables.GetRegionRaidBossScheduleTableToStageID(record.Stage)!;
        var damage = Math.Clamp(request.Damage, 0, boss.max_damage);
        // Taken before the battle is booked, so the count of fights is still the old one; only the
        // rank is renewed after the ladder has changed.
        var slayer = Slayer(call, season);
        // The client adds this battle to the sum of those before it.
        slayer.DamagePoint = damage;
        slayer.TotalDamage = record.TotalDamage;
        // A battle that was paused beyond its season has not hurt the next boss.
        if (BossOf(call, call.Now)?.stage_id == record.Stage)
        {
            // The account's and the world's totals add up all battles, while the ladder is handed
            // this one alone.
            record.TotalDamage += damage;
            record.Fights++;
            RegionRaid.Of(call).TotalDamage += damage;
            season.Raise(call.Account.No, damage);
        }
        slayer.Rank = season.RankOf(call.Account.No);

        // Twice the damage is worth two pearls more.
        var pearls = Math.Clamp(2 * (int)Math.Log2(Math.Max(1, damage / 1000.0)), LeastPearls, MostPearls);
        // Damage of 100,000 gives Log2(100) = 6.6, cut to 6 and doubled to 12; a bonus of 20
        // percent adds 2.4, rounded up to 3, so 15 in all. The world's total already holds this
        // battle if it counted.
        pearls += (int)Math.Ceiling(pearls * BonusPercent(boss, RegionRaid.Of(call).TotalDamage) / 100.0);
        call.Goals.Did(Goal.RegionRaid);
        // The goal takes an int, so a larger sum is held at the highest int instead of
        // overflowing.
        call.Goals.Reached(Goal.RegionDamage, (int)Math.Min(record.TotalDamage, int.MaxValue));
        // A battle without damage drops no tokens, though it still earns the least pearls.
        var tokens = damage > 0 ? TokenEvent.Drop(call, (int)UGameDefine.STAGE_THEME_GROUP_ID.Region_Raid) : [];
        // The values are set in the order written: the gifts are given first, so the balances
        // below them are read afterwards.
        return new StageDragonRaidEndRes
        {
            Rewards = [.. call.Gifts.Give(eTableType.ITEM, Items.DragonCrystal, pearls), .. tokens],
            OperationEventMoney = TokenEvent.Owned(call),
            DragonCrystal = call.Info.DragonCrystal,
            Dragon = Describe(call, boss),
            Slayer = slayer,
            ListAchieveInfo = call.Goals.Changed(),
        };
    }

    /// <summary>Pays for the place in a past season, once. The client shows one at a time, and asks again at each visit.</summary>
    static StageDragonRaidRewardRes ClaimSeason(Call call, StageDragonRaidRewardReq request)
    {
        var record = RaidRecord.Of(call);
        var answer = new StageDragonRaidRewardRes { Dragon = OpenBoss(call) };
        if (Unpaid(call, record).FirstOrDefault() is not { Rank: var place } result)
            return answer;
        // Taken off the world's list before the mails go out, which is what makes the payment
        // happen once.
        call.Store.World.Get<SeasonResults>().Unpaid.Remove(result);
        record.Rewarded = result.Season;
        answer.Dragon = Describe(call, BossOf(call, result.Season));
        answer.History = new _DRAGON_RAID_HISTORY { Rank = place, Score = result.Score };
        // A place outside all rows gives null, which equals no group: nothing is mailed and
        // IsShowReward stays false, but the season counts as claimed.
        var reward = call
            .Tables.GetRegionRaidRankRewardList()
            .Find(row => row.min_rank <= place && place <= row.max_rank)
            ?.reward_id;
        foreach (var row in call.Tables.GetRewardGroupList().FindAll(row => row.group_id == reward))
        {
            // The mail carries the items; the answer only lists them for display.
            call.Post.Send(call.Account, eMailRecv.DRAGON_RAID_RANK, (eTableType)row.table_type, row.item_id, row.item_count);
            answer.Rewards.Add(
                new _REWARD_ITEM
                {
                    TableType = (eTableType)row.table_type,
                    ItemID = row.item_id,
                    ItemQty = row.item_count,
                }
            );
        }
        answer.IsShowReward = answer.Rewards.Count > 0;
        return answer;
    }

    /// <summary>The player's seasons whose reward waits, the oldest first.</summary>
    static List<SeasonResult> Unpaid(Call call, RaidRecord record)
    {
        // Called for its side effect: it has SeasonResults note the ladder, which must happen
        // before the list is read.
        RegionRaid.Ladder(call);
        var unpaid = call.Store.World.Get<SeasonResults>().Unpaid;
        var own = unpaid.FindAll(result => result.UserNo == call.Account.No && result.League == Ladder.RegionRaid);
        // In an older world the last season may have been paid before its results were noted here.
        if (own.Find(result => result.Season == record.Rewarded) is { } paid)
        {
            // FindAll made a new list, so the entry must leave the world's list too or it would be
            // back at the next call.
            own.Remove(paid);
            unpaid.Remove(paid);
        }
        return own;
    }

    /// <summary>The bosses that are in play take turns, a week each.</summary>
    static UTable_RegionRaidBossSchedule? BossOf(Call call, DateTime time)
    {
        var bosses = call.Tables.GetRegionRaidBossScheduleList().FindAll(row => row.isPlayOn);
        // The turn counts only rows in play. Switching one on or off can therefore change the boss
        // of other weeks, past ones included, which ClaimSeason looks up again.
        return bosses.Count == 0 ? null : bosses[Calendar.InTurn(Calendar.WeekNumber(time), bosses.Count)];
    }

    /// <summary>
    /// True from exactly 30 minutes before the turn of the week; once the new week has begun both
    /// sides agree again.
    /// </summary>
    static bool IsSettling(Call call) => Tally.Week(call.Now + Settling) != Tally.Week(call.Now);

    /// <summary>
    /// Reading the total through RegionRaid.Of first adds the neighbours' fights that are due by
    /// now.
    /// </summary>
    static _DRAGON_RAID_INFO Describe(Call call, UTable_RegionRaidBossSchedule? boss) =>
        boss is null
            ? new()
            : new()
            {
                Id = boss.stage_id,
                StageGroupId = boss.stage_group_id,
                TotalDamage = RegionRaid.Of(call).TotalDamage,
            };

    /// <summary>Each third of the goal that all players have reached together raises the rewards.</summary>
    static int BonusPercent(UTable_RegionRaidBossSchedule boss, long totalDamage) =>
        (3 * totalDamage / Math.Max(1, boss.max_damage)) switch
        {
            0 => 0,
            1 => boss.reward_boost_1,
            2 => boss.reward_boost_2,
            _ => boss.reward_boost_3,
        };

    /// <summary>
    /// With no boss in play the comparison is with null, so every stage is refused.
    /// </summary>
    static void RefuseUnlessOpen(Call call, int stage) =>
        Refusal.Unless(
            !IsSettling(call) && BossOf(call, call.Now)?.stage_id == stage,
            ResultCode.eDRAGON_RAID_SEASON_CALCULATE_TIME
        );

    /// <summary>
    /// More than a read: RaidRecord.Of may begin a new week in the record, and Unpaid may drop an
    /// entry that was already paid.
    /// </summary>
    static _DRAGON_RAID_USER_INFO Slayer(Call call, Ladder season)
    {
        var record = RaidRecord.Of(call);
        // Places count from 1 and Last is indexed from 0, so Last must stay sorted by place.
        // Without a place last season both late values are 0.
        var lastRank = season.LastRankOf(call.Account.No);
        return new _DRAGON_RAID_USER_INFO
        {
            UserNo = call.Account.No,
            StageGroupId = BossOf(call, call.Now)?.stage_group_id ?? 0,
            DamagePoint = season.Scores.GetValueOrDefault(call.Account.No),
            TotalDamage = record.TotalDamage,
            Rank = season.RankOf(call.Account.No),
            PlayCnt = record.Fights,
            PlayYn = (byte)(record.Fights > 0 ? 1 : 0),
            ShowRewardYn = (byte)(Unpaid(call, record).Count > 0 ? 1 : 0),
            LateRank = lastRank,
            LateDamagePoint = lastRank > 0 ? season.Last[lastRank - 1].Score : 0,
            listTeamUnit = call.Info._listTeamInfo.FindAll(slot => slot.TeamType == (byte)eTeamType.DRAGON_RAID_1),
        };
    }

    static _DRAGON_RAID_RANK Rank(Call call, Ladder season, long userNo)
    {
        // Serves the lobby's list and the caller's own row alike; a caller who has no score yet is
        // shown with 0.
        var player = new Portrait(call, userNo);
        return new _DRAGON_RAID_RANK
        {
            UserNo = userNo,
            UserName = player.Info.UserName,
            UserLevel = player.Level,
            Rank = season.RankOf(userNo),
            Score = season.Scores.GetValueOrDefault(userNo),
            LeaderUnitId = player.Leader._nUnitId,
            LeaderCostume = player.LeaderCostume,
            GuildName = player.GuildName,
            ListTeam = [.. player.Team(eTeamType.DRAGON_RAID_1).Select((hero, slot) => StageRanking.Record(call, hero, slot))],
        };
    }
}
