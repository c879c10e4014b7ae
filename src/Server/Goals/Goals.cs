using Kestrin.Data;
using static Kestrin.Data.eAchieveType;

namespace Kestrin.Server;

/// <summary>
/// Achievements, missions and quests of an account. Operations tell what the player did; how far each goal is follows from
/// these counts and from the account itself.
/// </summary>
public sealed class Goals
{
    readonly Call call;
    readonly Tally tally;
    readonly _USER_INFO info;
    readonly List<_ACHIEVE_INFO> changed = [];

    public Goals(Call call)
    {
        this.call = call;
        tally = call.Get<Tally>();
        info = call.Info;
        tally.TurnTo(call.Now);
    }

    /// <summary>The player has done it, with what the goal may ask for in particular: it also counts for goals that don't care.</summary>
    public void Did(Goal goal, int value = 0, int times = 1)
    {
        tally.Add(goal, 0, times);
        if (value != 0)
            tally.Add(goal, value, times);
        if (info.GuildNo != 0)
            GuildQuests.Count(call, goal, value, times);
    }

    /// <summary>The player has done it today; more than once a day doesn't count.</summary>
    public void DidToday(Goal goal)
    {
        if (tally.Count(goal, 0, eAchieveDailyType.ACHIEVE_DAILY_TYPE_DAY) == 0)
            Did(goal);
    }

    /// <summary>The player has come this far; less than before changes nothing.</summary>
    public void Reached(Goal goal, int height, int value = 0) => tally.Reach(goal, value, height);

    /// <summary>
    /// Brings all goals up to date and gives those that changed during the whole request, as the client wants to hear of them. It
    /// is one list, so that an answer names them all, whoever has asked before or asks later.
    /// </summary>
    public List<_ACHIEVE_INFO> Changed()
    {
        MeasureAccount();
        foreach (var row in call.Tables.GetAchieveTableList())
        {
            var state = Find(row.id);
            if (state is null)
                info._listAchieveInfo.Add(state = new _ACHIEVE_INFO { achieveId = row.id });
            var before = (state.qty, state.progressType, state.beginDateTime);
            Update(row, state);
            if (before != (state.qty, state.progressType, state.beginDateTime))
                Note(state);
        }
        foreach (var row in call.Tables.GetExAchieveTableList().Where(row => !ParcelRules.IsReward(row)))
            Update(row);
        return changed;
    }

    public List<_ACHIEVE_INFO> Of(params ReadOnlySpan<eAchieveGroupType> groups)
    {
        Changed();
        var found = new List<_ACHIEVE_INFO>();
        foreach (var state in info._listAchieveInfo)
            if (
                call.Tables.GetAchieveTable(state.achieveId) is { } row
                && groups.Contains((eAchieveGroupType)row.achieve_group_id)
            )
                found.Add(state);
        return found;
    }

    /// <summary>Takes over what only the client can see: guards broken, skills aimed, monsters beaten.</summary>
    public void TakeOver(IEnumerable<_ACHIEVE_INFO> seen)
    {
        foreach (var news in seen)
            if (
                call.Tables.GetAchieveTable(news.achieveId) is { server_check: not 1 } row
                && Find(row.id) is { progressType: (byte)ACHIEVE_TYPE_PROGRESS } state
            )
                state.qty = Math.Clamp(news.qty, state.qty, row.achieve_qty);
    }

    /// <summary>Pays a goal's reward, once.</summary>
    public (_ACHIEVE_INFO State, List<_REWARD_ITEM> Rewards) Claim(int id)
    {
        var row = call.Tables.GetAchieveTable(id) ?? throw new Refusal(ResultCode.eACHIEVE_INVALID_ID);
        Changed();
        var state = Find(id)!;
        Refusal.Unless(state.progressType != (byte)ACHIEVE_TYPE_CLEAR, ResultCode.eACHIEVE_ALREADY_CLEAR);
        // Whoever was expelled meanwhile is told so.
        if (IsOfGuild(row))
            Guild.Of(call);
        Refusal.Unless(state.progressType == (byte)ACHIEVE_TYPE_READY_REWARD, ResultCode.eACHIEVE_NOT_PREREQUISITE);
        state.progressType = (byte)ACHIEVE_TYPE_CLEAR;
        Note(state);
        Purse.Add(ref info.AchievePoint, row.achieve_point);
        if (IsOfGuild(row))
            Did(Goal.GuildMission);
        if (row.guild_point > 0 && Guild.Own(call) is { } guild)
            Purse.Add(ref guild.Info.Point, row.guild_point);
        return (
            state,
            row.achieve_reward_type == 0
                ? []
                : call.Gifts.Give((eTableType)row.achieve_reward_type, row.achieve_reward_id, row.achieve_reward_count)
        );
    }

    /// <summary>The same for the goals with several rewards: stars and last stages.</summary>
    public (_EXACHIEVE_INFO State, List<_REWARD_ITEM> Rewards) ClaimEx(int id)
    {
        var row = call.Tables.GetExAchieveTable(id) ?? throw new Refusal(ResultCode.eEXACHIEVE_INVALID_ID);
        // A package's rewards come by mail.
        Refusal.Unless(!ParcelRules.IsReward(row), ResultCode.eEXACHIEVE_NOT_PREREQUISITE);
        Changed();
        var state = info._listExAchieveInfo.Find(state => state.exAchieveId == id)!;
        Refusal.Unless(state.progressType != (byte)ACHIEVE_TYPE_CLEAR, ResultCode.eEXACHIEVE_ALREADY_CLEAR);
        Refusal.Unless(state.progressType == (byte)ACHIEVE_TYPE_READY_REWARD, ResultCode.eEXACHIEVE_NOT_PREREQUISITE);
        state.progressType = (byte)ACHIEVE_TYPE_CLEAR;
        return (
            state,
            [
                .. row.GetRewardItemList()
                    .SelectMany(reward => call.Gifts.Give((eTableType)reward.ItemType, reward.ItemID, reward.RewardCount)),
            ]
        );
    }

    void Note(_ACHIEVE_INFO state)
    {
        if (!changed.Contains(state))
            changed.Add(state);
    }

    static bool IsOfGuild(UTable_Achieve row) =>
        (eAchieveGroupType)row.achieve_group_id is eAchieveGroupType.GUILD_DAILY or eAchieveGroupType.GUILD_WEEKEY;

    _ACHIEVE_INFO? Find(int id) => info._listAchieveInfo.Find(state => state.achieveId == id);

    void Update(UTable_Achieve row, _ACHIEVE_INFO state)
    {
        var period = (eAchieveDailyType)row.achieve_type;
        var begin = Tally.Begin(period, tally.Day);
        // A region raid's reward outlasts its season: the goal starts anew when the player has fetched it.
        if (
            (eAchieveGroupType)row.achieve_group_id == eAchieveGroupType.DRAGON_RAID
            && state.progressType == (byte)ACHIEVE_TYPE_READY_REWARD
        )
            return;
        if (state.beginDateTime != begin)
        {
            state.beginDateTime = begin;
            state.qty = 0;
            state.progressType = 0;
        }
        if (state.progressType == (byte)ACHIEVE_TYPE_CLEAR)
            return;

        var count = row.server_check == 1 ? Count(row, period) : state.qty;
        // A guild's missions wait for the player to be a member: nobody else can fetch their rewards.
        var isOpen =
            (info.GuildNo != 0 || !IsOfGuild(row))
            && (row.precede_achieve_id == 0 || Find(row.precede_achieve_id) is { progressType: (byte)ACHIEVE_TYPE_CLEAR });
        var isReady = isOpen && count >= row.achieve_qty;
        // Some screens tell a finished goal by its count alone, so a goal behind an open one stops just before its end.
        state.qty = isReady ? row.achieve_qty : Math.Min(count, Math.Max(0, row.achieve_qty - 1));
        state.progressType = (byte)(isReady ? ACHIEVE_TYPE_READY_REWARD : ACHIEVE_TYPE_PROGRESS);
    }

    void Update(UTable_ExAchieve row)
    {
        var state = info._listExAchieveInfo.Find(state => state.exAchieveId == row.id);
        if (state is null)
            info._listExAchieveInfo.Add(state = new _EXACHIEVE_INFO { exAchieveId = row.id });
        if (state.progressType == (byte)ACHIEVE_TYPE_CLEAR)
            return;
        state.qty = Math.Min(
            row.exachieve_qty,
            tally.Count((Goal)row.exachieve_condition_type, row.exachieve_condition_value, default)
        );
        var isOpen =
            row.exprecede_achieve_id == 0
            || info._listExAchieveInfo.Exists(before =>
                before.exAchieveId == row.exprecede_achieve_id && before.progressType != (byte)ACHIEVE_TYPE_PROGRESS
            );
        state.progressType = (byte)(isOpen && state.qty >= row.exachieve_qty ? ACHIEVE_TYPE_READY_REWARD : ACHIEVE_TYPE_PROGRESS);
    }

    int Count(UTable_Achieve row, eAchieveDailyType period) =>
        (Goal)row.achieve_condition_type switch
        {
            Goal.AllOfGroup => CountOfGroup(row, period),
            // It comes with the row before it, which has to be claimed first.
            Goal.WithLast => 1,
            Goal.Chapter => info._listAchieveInfo.Count(state =>
                state.progressType == (byte)ACHIEVE_TYPE_CLEAR
                && call.Tables.GetAchieveTable(state.achieveId)?.achieve_condition_type == (int)Goal.WithLast
            ),
            var goal => tally.Count(goal, row.achieve_condition_value, period),
        };

    int CountOfGroup(UTable_Achieve row, eAchieveDailyType period)
    {
        var group = row.achieve_condition_value;
        var finished = info._listAchieveInfo.Count(state =>
            state.progressType != (byte)ACHIEVE_TYPE_PROGRESS
            && state.achieveId != row.id
            && call.Tables.GetAchieveTable(state.achieveId)?.achieve_group_id == group
        );
        if (Tally.Begin(period, tally.Day) != default)
            return finished;
        // A goal that never starts again keeps the day or week on which all were finished. Until then it starts again with them,
        // so that it doesn't promise to need one more when it needs them all.
        Reached(Goal.AllOfGroup, finished, group);
        var best = tally.Count(Goal.AllOfGroup, group, period);
        return best >= row.achieve_qty ? best : finished;
    }

    /// <summary>What shows in the account itself, whichever way it came about.</summary>
    void MeasureAccount()
    {
        Reached(Goal.AccountLevel, call.Level);
        if (info.GuildNo != 0)
            Reached(Goal.JoinGuild, 1);
        Reached(Goal.OwnHeroes, call.Get<HeroBook>().Met.Count);
        Reached(Goal.Package, Parcels.DaysPaid(call));
        // Older saved games hold the stars of all stages, which are more.
        tally.Set(Goal.Stars, call.Get<StageProgress>().AdventureStars(call.Tables));
        foreach (var hero in info._listUnitInfo)
        {
            for (var grade = 0; grade <= hero._nGrade; grade++)
                Reached(Goal.HeroLevel, hero._nLevel, grade);
            Reached(Goal.TrainSkill, Math.Max(hero._nSkillLevel1, hero._nSkillLevel2));
            Reached(Goal.Awaken, hero._nUltimateGrade);
        }
        foreach (var worn in info._listOrbInfo.Where(orb => orb.UnitNo != 0).GroupBy(orb => orb.UnitNo))
        {
            var orbs = worn.Where(orb => orb.OrbType == eOrb.ORB).ToList();
            Reached(Goal.WearOrbs, orbs.Count);
            Reached(Goal.WearEmblem, worn.Count() - orbs.Count);
            foreach (var set in orbs.GroupBy(orb => call.Tables.GetOrbTable(orb.OrbID)?.set_category))
                Reached(Goal.WearSet, set.Count());
        }
        foreach (var orb in info._listOrbInfo)
            Reached(Goal.OrbLevel, orb.EnchantGrade);
    }
}
