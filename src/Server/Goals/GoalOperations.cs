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
        call.Snapshot();
        // The claimed ones, and all that opened through them or counts them.
        answer.listAchieveInfo = call.Info._listAchieveInfo;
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
