/*
 * Answers a guild member's requests about the guild raid: the list of bosses, the ranking of
 * members, and who is fighting a boss. Each handler goes through GuildRaid.Of, which first brings
 * season, neighbours' rounds and bosses up to date. Only the list pays for a finished season,
 * through PaySeason.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class GuildRaidOperations
{
    static StageGuildRaidListRes List(Call call, StageGuildRaidListReq request)
    {
        var guild = Guild.Of(call);
        // This may turn the season, so it must come before Tell, which reads the ranking that the
        // turn leaves behind.
        var raid = GuildRaid.Of(call, guild);
        // Who looks at the list has left the fight that still seems to run, by closing the game for instance: others may fight now.
        raid.BreakOff(call.Account.No);
        var answer = new StageGuildRaidListRes
        {
            RaidStage = raid.Bosses.ConvertAll(boss => new _GUILD_RAID_STAGE_INFO
            {
                Id = boss.Stage,
                StageNo = boss.No,
                StageGroupId = GuildRaidFight.Row(call, boss.Stage).stage_group_id,
                BossHP = boss.Health,
                BeginDateTime = boss.Begin,
                EndDateTime = boss.End,
                PlayingUserName = boss.IsFought(call) ? call.Store.FindAccount(boss.Fighter)!.Info.UserName : "",
            }),
            TotalStarCount = raid.Stars,
            SuppressionPoint = raid.Points,
            SeasonEndDateTime = DateTime.SpecifyKind(raid.Season.AddDays(7), DateTimeKind.Utc),
        };
        // Tell marks the result as told or removes it, so a season is paid once. It gives one
        // season per call, missed ones first.
        if (raid.Tell(call.Account.No) is { } result)
            PaySeason(call, guild, result, answer);
        return answer;
    }

    /// <summary>Points for the place among the members, and a box for the stars of the whole guild.</summary>
    static void PaySeason(Call call, Guild guild, GuildRaidResult result, StageGuildRaidListRes answer)
    {
        answer.ShowRewardYN = true;
        answer.SeasonRewardRank = result.Rank;
        answer.SeasonRewardStarCount = result.Stars;
        // A place without a row in the reward table brings 0 points.
        answer.SeasonRewardGuildPoint = call.Tables.GetGuildRaidRankRewardTable(result.Rank)?.reward_point ?? 0;
        // These go to the member's own points, not to the guild's.
        Purse.Add(ref guild.Require(call).Points, answer.SeasonRewardGuildPoint);
        // With too few stars no box is sent, and the answer holds an empty item.
        answer.SeasonRewardStar = result.SendBox(call, call.Account) ?? new();
    }

    static StageGuildRaidRankingRes Rank(Call call, StageGuildRaidRankingReq request)
    {
        var guild = Guild.Of(call);
        return new StageGuildRaidRankingRes { Ranking = GuildRaid.Of(call, guild).Rank(call, guild) };
    }

    static StageGuildRaidPlayingUserRes TellFighter(Call call, StageGuildRaidPlayingUserReq request)
    {
        var boss = GuildRaid.Of(call, Guild.Of(call)).Find(request.StageId);
        // Also true for the caller's own fight and for one that has outlasted its time.
        if (!boss.IsFought(call))
            return new StageGuildRaidPlayingUserRes();
        throw new Refusal(
            ResultCode.eGUILD_RAID_NOT_YET_FINISH,
            new StageGuildRaidPlayingUserRes
            {
                szPlayingUserName = call.Store.FindAccount(boss.Fighter)!.Info.UserName,
                dtPlayingBeginTime = boss.Since,
            }
        );
    }
}
