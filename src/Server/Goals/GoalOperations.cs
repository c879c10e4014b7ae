using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class GoalOperations
{
    static AchieveListRes List(Call call, AchieveListReq request)
    {
        call.Goals.Changed();
        return new AchieveListRes { listAchieveInfo = call.Info._listAchieveInfo, nAchievePoint = call.Info.AchievePoint };
    }

    /// <summary>Of the guide missions only the chapter in progress shows: what is done, and the one to do.</summary>
    static GuideAchieveRes ListMissions(Call call, GuideAchieveReq request)
    {
        var chapters = call
            .Goals.Of(eAchieveGroupType.GUIDE)
            .GroupBy(goal => call.Tables.GetAchieveTable(goal.achieveId)!.achieve_group_sort)
            .OrderBy(chapter => chapter.Key)
            .Select(chapter => chapter.OrderBy(goal => goal.achieveId).ToList())
            .ToList();
        var current = chapters.Find(chapter => !IsClaimed(chapter[^1])) ?? chapters[^1];
        return new GuideAchieveRes
        {
            GuideAchieveList = current[..Math.Min(current.Count, current.TakeWhile(IsClaimed).Count() + 1)],
        };

        static bool IsClaimed(_ACHIEVE_INFO goal) => goal.progressType == (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;
    }

    /// <summary>The goals of whole chapters: stars and last stages.</summary>
    static AllClearListRes ListChapters(Call call, AllClearListReq request)
    {
        call.Goals.Changed();
        return new AllClearListRes { listAllCleardStage = call.Info._listExAchieveInfo };
    }

    static AchieveUpdateRes TakeOver(Call call, AchieveUpdateReq request)
    {
        call.Goals.TakeOver(request.listAchieveInfo);
        return new AchieveUpdateRes { listAchieveInfo = call.Goals.Changed() };
    }

    /// <summary>Goals of one request come in order: the second may open through the first.</summary>
    static AchieveRewardRes Claim(Call call, AchieveRewardReq request)
    {
        Refusal.Unless(request.listTableId.Count > 0, ResultCode.eACHIEVE_INVALID_ID);
        var answer = new AchieveRewardRes { userInfo = call.Info };
        foreach (var id in request.listTableId)
        {
            var (state, rewards) = call.Goals.Claim(id);
            answer.listRewardAchieve.Add(state);
            answer.dicRewards[id] = rewards;
        }
        // The claimed ones, and all that opened through them or counts them. The client announces each ready goal that it is sent.
        answer.listAchieveInfo = call.Goals.Changed();
        call.Snapshot();
        if (Guild.Own(call) is { } guild)
            answer.guildMemberInfo = guild.Show(call, guild.Require(call));
        return answer;
    }

    static ExAchieveRewardRes ClaimEx(Call call, ExAchieveRewardReq request)
    {
        Refusal.Unless(request.listTableId.Count > 0, ResultCode.eEXACHIEVE_INVALID_ID);
        var answer = new ExAchieveRewardRes { userInfo = call.Info };
        foreach (var id in request.listTableId)
        {
            var (state, rewards) = call.Goals.ClaimEx(id);
            answer.listRewardExAchieve.Add(state);
            answer.dicReward[id] = rewards;
        }
        call.Snapshot();
        return answer;
    }
}
