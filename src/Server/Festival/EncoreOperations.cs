/*
 * Runs the festival's wave battles for an account, with the state of the run kept in its Encore.
 * Start takes the entry fee and opens a run, Finish reports the running wave as lost or cleared,
 * and after a cleared wave Choose either goes on or sends the rewards to the mailbox. Each wave
 * gets a token of its own, and Finish accepts only the current one, and only while no choice is
 * pending. Show and Start also settle a run that was left open.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class EncoreOperations
{
    const int EntryGold = 2000;

    /// <summary>Battle time that the opening, the monsters and the way to the portal take at the very least.</summary>
    const double ShortestWave = 6;

    /// <summary>
    /// This and MostTeams are keys into the define table, not amounts.
    /// </summary>
    const UGameDefine.DEFINE_VALUE PriceOfTeam = UGameDefine.DEFINE_VALUE.WAVE_TEAM_RUBY_COST;
    const UGameDefine.DEFINE_VALUE MostTeams = UGameDefine.DEFINE_VALUE.WAVE_TEAM_MAX_COUNT;

    static StageWaveInitRes Show(Call call, StageWaveInitReq request)
    {
        var encore = call.Get<Encore>();
        // Opening this screen ends a run left open: after a cleared wave its rewards are mailed,
        // while an unfinished fight is lost and keeps only the coins.
        encore.Settle(call);
        return new StageWaveInitRes
        {
            EntryGold = EntryGold,
            OpenTeamSlotRuby = call.Tables.GetDefineTableValue(PriceOfTeam),
            // How far the player has come; a raised beginning counts as reached.
            WaveCount = Math.Max(encore.FirstWave, encore.Best),
            UseUnitNos = encore.Raisers,
            OpenSlotCount = (byte)encore.OpenTeams,
            Ranker = Best(call),
        };
    }

    static StageWaveTeamSlotOpenRes OpenTeam(Call call, StageWaveTeamSlotOpenReq request)
    {
        var encore = call.Get<Encore>();
        Refusal.Unless(encore.OpenTeams < call.Tables.GetDefineTableValue(MostTeams), ResultCode.eSTAGE_WAVE_TEAM_SLOT_MAX);
        call.Purse.Pay(eShopPriceType.RUBY, call.Tables.GetDefineTableValue(PriceOfTeam));
        encore.OpenTeams++;
        return new StageWaveTeamSlotOpenRes { OpenSlotCount = (byte)encore.OpenTeams, UserWealth = call.Info.GetWealth() };
    }

    /// <summary>Heroes of high grades raise the wave at which the next run begins. Each can do it once.</summary>
    static StageWaveUpRes BeginLater(Call call, StageWaveUpReq request)
    {
        var encore = call.Get<Encore>();
        foreach (var no in request.listUnitNo)
        {
            var hero = call.Hero(no, ResultCode.eTITLE_NOT_FOUND_UNIT);
            Refusal.Unless(!encore.Raisers.Contains(no), ResultCode.eSTAGE_WAVE_UP_RESOURCE_UNIT_ALREADY_USE);
            // Added inside the loop, so a hero named twice in one request is refused at the second
            // mention.
            encore.Raisers.Add(no);
            // The highest value counts, they don't add up: from 5, a row with 10 gives 10, and a
            // later 7 changes nothing. A grade without a row counts as 1, which can't lower the
            // wave.
            encore.FirstWave = Math.Max(
                encore.FirstWave,
                call.Tables.GetGoAndStopWaveUpTableList().Find(row => row.unit_grade == hero._nGrade)?.wave_up_value ?? 1
            );
        }
        return new StageWaveUpRes { WaveCount = encore.FirstWave };
    }

    static StageWaveStartRes Start(Call call, StageWaveStartReq request)
    {
        var encore = call.Get<Encore>();
        Refusal.Unless(StageRules.IsUnlocked(call, UGameDefine.CONTENTS_LOCK.FestivalShop), ResultCode.eSTAGE_ACCESS_DENIED);
        // A number of 0 is an empty place in a team and is left out of the checks on heroes.
        var heroes = request.dicTeamUnitNo.Values.SelectMany(team => team).Where(no => no != 0).ToList();
        Refusal.Unless(request.dicTeamUnitNo.Count <= encore.OpenTeams, ResultCode.eSTAGE_WAVE_TEAM_SLOT_MAX);
        Refusal.Unless(
            heroes.Count > 0 && heroes.TrueForAll(no => call.Account.FindHero(no) is not null),
            ResultCode.eTITLE_NOT_FOUND_UNIT
        );
        Refusal.Unless(heroes.Distinct().Count() == heroes.Count, ResultCode.eSTAGE_WAVE_TEAM_UNIT_DUPLICATE);
        call.Purse.Pay(EntryGold, ResultCode.eSTAGE_WAVE_NOT_ENOUGH_GOLD);
        // Must run before Begin, which clears the rewards of the old run without mailing them.
        encore.Settle(call);
        encore.Begin(call);
        encore.Token = Guid.NewGuid().ToString("N");
        call.Goals.Did(Goal.Encore);
        return new StageWaveStartRes
        {
            szToken = encore.Token,
            UserWealth = call.Info.GetWealth(),
            WaveCount = encore.Wave,
            WaveHistory = encore.Levels,
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    static StageWaveEndRes Finish(Call call, StageWaveEndReq request)
    {
        var encore = call.Get<Encore>();
        // Clear sets IsChoosing, so a cleared wave can't be reported again for a second reward.
        Refusal.Unless(
            encore.Token != "" && !encore.IsChoosing && encore.Token == request.Token,
            ResultCode.eSTAGE_TOKEN_NOT_MATCHING
        );
        if (!request.IsClear)
        {
            encore.Lose(call);
            return new StageWaveEndRes();
        }
        // This code is the only one after which the client leaves the battle.
        Refusal.Unless(
            StageRules.MostBattleSeconds(call, encore.WaveStarted) >= ShortestWave,
            ResultCode.eSTAGE_TOKEN_NOT_MATCHING
        );
        // Clear caps the reported monsters and rolls the jackpot anew, so the answer is built
        // after it. Multiple therefore applies to the next wave's reward, while Rewards holds the
        // totals of the whole run.
        var selected = encore.Clear(call, request.ExMonsterIds);
        call.Goals.Reached(Goal.EncoreWave, encore.Wave);
        return new StageWaveEndRes
        {
            IsClear = true,
            Multiple = encore.Multiple,
            SelectedRewardItemId = selected,
            Rewards = encore.ShowRewards(),
            KilledExMonster = encore.BonusMonsters,
        };
    }

    static StageWaveGoOrStopRes Choose(Call call, StageWaveGoOrStopReq request)
    {
        var encore = call.Get<Encore>();
        // After the last wave only stopping is accepted.
        Refusal.Unless(
            encore.IsChoosing && !(request.IsContinueNextWave && encore.IsLast(call)),
            ResultCode.eSTAGE_TOKEN_NOT_MATCHING
        );
        var answer = new StageWaveGoOrStopRes
        {
            IsContinueNextWave = request.IsContinueNextWave,
            Rewards = encore.ShowRewards(),
            KilledExMonster = encore.BonusMonsters,
        };
        if (request.IsContinueNextWave)
        {
            encore.GoOn(call);
            // Replaces the token of the cleared wave. GoOn has already added the new wave's level,
            // which is why the last entry of Levels is the one to send.
            answer.NewToken = encore.Token = Guid.NewGuid().ToString("N");
            answer.NextWaveLevel = encore.Levels[^1];
        }
        // What the answer tells must not be emptied with the run.
        else
        {
            // TakeHome clears the very dictionary that the answer refers to, hence the copy.
            // Rewards needs none, because ShowRewards builds a new list.
            answer.KilledExMonster = new(encore.BonusMonsters);
            encore.TakeHome(call);
        }
        answer.Achieves = call.Goals.Changed();
        return answer;
    }

    /// <summary>The neighbour who came farthest, unless a player did. The own best may be older than the record.</summary>
    static _WAVE_RANKER_INFO Best(Call call)
    {
        var neighbours = Neighbours.Of(call.Store).Steps;
        var record = call.Store.World.Get<EncoreRecord>();
        (long UserNo, int Wave)[] candidates =
        [
            (neighbours.MaxBy(neighbour => neighbour.Value).Key, neighbours.Values.Max() / 6),
            (record.UserNo, record.Wave),
            (call.Account.No, call.Get<Encore>().Best),
        ];
        // MaxBy keeps the first of equals, so on a tie the neighbour goes before the record and
        // the record before the own best. The neighbour's wave comes from an integer division: 47
        // steps make wave 7.
        var (best, wave) = candidates.MaxBy(player => player.Wave);
        var player = new Portrait(call, best);
        var leader = player.Leader;
        return new _WAVE_RANKER_INFO
        {
            UserNo = best,
            UserName = player.Info.UserName,
            WaveCount = wave,
            GuildName = player.GuildName,
            LeaderUnitId = leader._nUnitId,
            LeaderUnitExp = leader._nExp,
            LeaderUnitGrade = leader._nGrade,
            LeaderUnitUltimateGrade = leader._nUltimateGrade,
            LeaderCostume = player.LeaderCostume,
        };
    }
}
