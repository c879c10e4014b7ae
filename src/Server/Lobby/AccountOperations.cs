using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class AccountOperations
{
    static LoadUserInfoRes Load(Call call, LoadUserInfoReq request)
    {
        var account = request.UserNo == call.Account.No ? call.Account : call.Store.FindAccount(request.UserNo);
        Refusal.Unless(account is not null, ResultCode.eUSER_SEARCH_NOT_FOUND_USER);
        return new LoadUserInfoRes { _userInfo = account!.Info };
    }

    static KestrinTimeSyncRes SyncTime(Call call, KestrinTimeSyncReq request) => new() { KestrinDateTime = call.Now };

    /// <summary>Heroes and items that aren't released yet: there are none.</summary>
    static UnitBlackListRes BlackList(Call call, UnitBlackListReq request) => new();

    static SyncUserRubyRes SyncRuby(Call call, SyncUserRubyReq request) =>
        new() { BalanceRuby = call.Info.Ruby, BalanceFreeRuby = call.Info.FreeRuby };

    static SyncUnitRes SyncHeroes(Call call, SyncUnitReq request) =>
        new() { UnitInfo = call.Info._listUnitInfo, StaminaInfo = call.Info._listStaminaInfo };

    static LoadSelectingPacketRes Several(Call call, LoadSelectingPacketReq request)
    {
        var answers = new List<Protocol>();
        foreach (var packet in request.LoadingPacketList)
        {
            // Some clients name the answers that they want instead of the requests.
            var inner = call.Server.Operations.NewRequest(packet) ?? call.Server.Operations.NewRequest(packet - 1);
            // An answer that is missing does no harm, and a refused one would be taken for a success.
            if (inner is null or LoadSelectingPacketReq) continue;
            call.Store.Commit();
            var (result, answer) = call.Server.Operations.Answer(call.Server, call.Account.No, inner);
            if (result == ResultCode.Success) answers.Add(answer);
        }
        return new LoadSelectingPacketRes { LoadingProtocolList = answers };
    }

    static ClientLogRes TakeLog(Call call, ClientLogReq request)
    {
        Engine.Log.Warn($"the client of {call.Info.UserName}: {request.log}");
        return new ClientLogRes();
    }

    static SynchronizeChannelInfoRes SyncChannel(Call call, SynchronizeChannelInfoReq request) => new();
}
