using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class AccountOperations
{
    static LoadUserInfoRes Load(Call call, LoadUserInfoReq request)
    {
        if (request.UserNo != call.Account.No)
            return new LoadUserInfoRes { _userInfo = Shown(Host(call, request.UserNo)) };
        // The game has just started, so nobody plays on.
        call.Get<Encore>().Settle(call);
        ShopOperations.ForgetOldPurchases(call);
        League.DissolvePastTeams(call);
        return new LoadUserInfoRes { _userInfo = call.Snapshot() };
    }

    static VisitUserInfoRes Visit(Call call, VisitUserInfoReq request)
    {
        var host = Host(call, request.UserNo);
        var visited = new _VISIT_USER_INFO();
        visited.SetBaseInfo(host, call.Get<Friendships>().IsFriend(request.UserNo));
        if (host.GuildNo != 0)
        {
            visited._szGuildName = Guild.Of(call.Store, host.GuildNo).Info.Name;
            visited._listGuildEmblem = Guild.Of(call.Store, host.GuildNo).Info.EmblemId;
        }
        var ladder = League.LadderOf(call, 0);
        visited._nPvpRank = ladder.RankOf(request.UserNo);
        visited._nPvpScore = (int)ladder.Scores.GetValueOrDefault(request.UserNo);
        call.Goals.Did(Goal.VisitFriend);
        return new VisitUserInfoRes { VisitUser = visited };
    }

    static _USER_INFO Host(Call call, long userNo) =>
        call.Store.FindAccount(userNo)?.Info ?? throw new Refusal(ResultCode.eUSER_SEARCH_NOT_FOUND_USER);

    /// <summary>What a visitor sees: the heroes and what they wear, but no currencies.</summary>
    static _USER_INFO Shown(_USER_INFO host) =>
        new()
        {
            UserNo = host.UserNo,
            UserName = host.UserName,
            Exp = host.Exp,
            GuildNo = host.GuildNo,
            LeaderUnitNo = host.LeaderUnitNo,
            UnitSlotMaxCount = host.UnitSlotMaxCount,
            _listUnitInfo = host._listUnitInfo,
            _listTeamInfo = host._listTeamInfo,
            _listOrbInfo = host._listOrbInfo.FindAll(orb => orb.UnitNo != 0),
            _listCostumeInfo = host._listCostumeInfo,
            _dicClearedStage = host._dicClearedStage,
            _listAcquiredTitle = host._listAcquiredTitle,
            _listStaminaInfo = host._listStaminaInfo,
        };

    static BoostRes TellBoosts(Call call, BoostReq request) =>
        new()
        {
            ActiveBoost = call.Boosts.Running,
            ActiveBuffNation = call.Boosts.RealmOfTheWeek,
            ActiveWorldEvent = call.Boosts.WorldEvents,
            ActiveStageEvent = call.Boosts.StageEvents,
            ActiveGuildBonus = call.Boosts.GuildBonuses,
            ActiveOperationEvent = TokenEvent.Running(call),
        };

    static TutorialListRes ListTutorials(Call call, TutorialListReq request) =>
        new()
        {
            TutorialId =
            [
                .. call.Get<TutorialProgress>()
                    .Steps.Select(tutorial => new _TUTORIAL_CLEAR { nTutorialId = tutorial.Key, nTutorialStep = tutorial.Value }),
            ],
        };

    /// <summary>
    /// Never refused: the client can't go on without it. A tutorial pays with its first saved step, because its later steps use
    /// what it gives.
    /// </summary>
    static TutorialUpdateRes UpdateTutorial(Call call, TutorialUpdateReq request)
    {
        if (call.Tables.GetTutorialConditionTable(request.nTutorialId) is not { } tutorial)
            return new TutorialUpdateRes { userInfo = call.Snapshot() };
        var steps = call.Get<TutorialProgress>().Steps;
        var items = new List<_TUTORIAL_ITEM>();
        if (!steps.ContainsKey(request.nTutorialId))
        {
            foreach (
                var (table, item, count) in (ReadOnlySpan<(int, int, int)>)
                    [
                        (tutorial.tutorial_table_type_1, tutorial.tutorial_item_id_1, tutorial.tutorial_item_count_1),
                        (tutorial.tutorial_table_type_2, tutorial.tutorial_item_id_2, tutorial.tutorial_item_count_2),
                        (tutorial.tutorial_table_type_3, tutorial.tutorial_item_id_3, tutorial.tutorial_item_count_3),
                        (tutorial.tutorial_table_type_4, tutorial.tutorial_item_id_4, tutorial.tutorial_item_count_4),
                    ]
            )
            {
                if (table == 0 || count == 0)
                    continue;
                call.Gifts.Give((eTableType)table, item, count);
                items.Add(
                    new _TUTORIAL_ITEM
                    {
                        tableType = (eTableType)table,
                        nItemId = item,
                        nItemQty = count,
                    }
                );
            }
        }
        if (steps.GetValueOrDefault(request.nTutorialId) != TutorialProgress.Done)
            steps[request.nTutorialId] = request.nTutorialStep;
        return new TutorialUpdateRes { userInfo = call.Snapshot(), listItem = items };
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
        // Everybody waits meanwhile, so each kind comes once, and only as many as a screen may need.
        const int mostParts = 24;
        var asked = new HashSet<Packet>();
        foreach (var packet in request.LoadingPacketList.Distinct().Take(mostParts))
        {
            // Some clients name the answers that they want instead of the requests.
            var inner = call.Server.Operations.NewRequest(packet) ?? call.Server.Operations.NewRequest(packet - 1);
            // An answer that is missing does no harm, and a refused one would be taken for a success.
            if (inner is null or LoadSelectingPacketReq or ReTransmissionReq || !asked.Add(inner.Packet))
                continue;
            call.Store.Checkpoint();
            var (result, answer) = call.Server.Operations.Answer(call.Server, call.Account.No, inner);
            if (result == ResultCode.Success)
                answers.Add(answer);
        }
        return new LoadSelectingPacketRes { LoadingProtocolList = answers };
    }

    static ClientLogRes TakeLog(Call call, ClientLogReq request)
    {
        const int longest = 4000;
        // In one line, so that no client writes what looks like the server's own lines.
        var text = string.Concat(request.log.Take(longest).Select(letter => char.IsControl(letter) ? ' ' : letter));
        Engine.Log.Warn($"the client of {call.Info.UserName}: {text}");
        return new ClientLogRes();
    }

    /// <summary>A client that wants an answer again repeats the request itself; the gate recognises it.</summary>
    static ReTransmissionRes Repeat(Call call, ReTransmissionReq request) => new() { protocol = new EmptyRes() };

    /// <summary>The player has linked a channel.</summary>
    static SynchronizeChannelInfoRes SyncChannel(Call call, SynchronizeChannelInfoReq request)
    {
        ChannelPlayers.Of(call.Store).Link(call.Account.No, request.HalvornCID);
        return new SynchronizeChannelInfoRes();
    }
}

/// <summary>How far an account has come in each tutorial.</summary>
[Stored("Lessons")]
public sealed class TutorialProgress
{
    public const int Done = -1;

    public Dictionary<int, int> Steps { get; set; } = [];
}
