/*
 * Carries a stage battle from entry to payout, along with revivals, clears without a battle and
 * the rankings of clear times. Enter checks the team and the stage, takes the stamina and starts
 * the battle in the account's StageProgress, which Clear and Revive then check their requests
 * against. Clear uses up the token, lets IsVictory judge the result and goes on to Pay or Defeat.
 * ClearAtOnce skips the battle but goes through the same RefuseUnlessOpen and Pay. Guild raids
 * branch off to GuildRaidFight after the common checks, and HeadStart shares CountGoals.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class StageOperations
{
    /// <summary>
    /// Three bits, one for each star. It serves both as the mask for the rank a client sends and as
    /// the value a stage must have for ClearAtOnce.
    /// </summary>
    const int AllStars = 7;

    /// <summary>Points for the secret stages' gauge.</summary>
    const int GaugeForClear = 2;

    /// <summary>The gauge holds more than one opening costs: only beyond that the map points to it.</summary>
    const int GaugeHolds = 2;

    /// <summary>Battle time that no zone is crossed in, however strong the team.</summary>
    const double ShortestZone = 1;

    /// <summary>
    /// Refusals come before the battle is started, and the stage is known to be open before stamina
    /// is taken. The token in the answer has to come back with the request that ends the battle.
    /// </summary>
    static StageEnterRes Enter(Call call, StageEnterReq request)
    {
        var stage = Find(call, request.nStageId);
        // Empty places and repeated numbers drop out before the size is checked: 5, 0, 5, 8
        // becomes 5, 8.
        var team = request.listTeamUnitNo.Where(no => no != 0).Distinct().ToList();
        Refusal.Unless(team.Count <= (int)UGameDefine.ETeamSlotType.TeamSlot_Max, Refusal.Senseless);
        Refusal.Unless(team.TrueForAll(no => call.Account.FindHero(no) is not null), ResultCode.eTITLE_NOT_FOUND_UNIT);
        var progress = call.Get<StageProgress>();
        // A raid has to branch off here, since RefuseUnlessOpen refuses that type. It also passes
        // by the stamina price and the friend's help below.
        if ((eStageType)stage.stage_type == eStageType.Raid)
        {
            var health = GuildRaidFight.Enter(call, stage, request);
            progress.Enter(stage.id, team, call.Now);
            var entered = Entered(call, progress.Token);
            entered.GuildRaidBossHP = health;
            return entered;
        }
        RefuseUnlessOpen(call, stage);
        // The price is looked up first so that a shortage can be answered with the current
        // staminas; PayStamina then takes it for the same opener.
        var (stamina, price) = StageRules.PriceOf(call, stage, request.nOpenerNo);
        // The client shows the true staminas after this refusal, without a word.
        if (call.Staminas[stamina].Qty < price)
            throw new Refusal(ResultCode.eSTAGE_NOT_ENOUGH_STAMINA, Entered(call, ""));
        StageRules.PayStamina(call, stage, request.nOpenerNo);
        if (request.nFriendNo > 0)
            FriendOperations.TakeAlong(call, request.nFriendNo);

        // Fixes who is fighting. Entrants later admits just the heroes of this team, so a hero who
        // stayed out earns no experience from the battle.
        progress.Enter(stage.id, team, call.Now);
        // Depends on the friend's leader, not on nFriendNo, which decides about TakeAlong. Clear
        // reads it to count the goal for a battle with a friend.
        progress.IsHelped = request.nFriendLeaderUnitNo != 0;
        return Entered(call, progress.Token);
    }

    /// <summary>The end of every stage battle, also of a lost one.</summary>
    static StageClearRes Clear(Call call, StageClearReq request)
    {
        var progress = call.Get<StageProgress>();
        // The request must name the stage that was entered and bring its token; a stage without a
        // running battle fails at the second check.
        Refusal.Unless(progress.Stage == request.nStageId, ResultCode.eSTAGECLEAR_DIFF_ENTER_STAGE);
        Refusal.Unless(progress.Token != "" && progress.Token == request.szToken, ResultCode.eSTAGE_TOKEN_NOT_MATCHING);
        var stage = Find(call, request.nStageId);
        // The token is used up before the outcome is judged, so a defeat ends the battle just as a
        // victory does, and one entry can't be paid twice.
        progress.Token = "";
        if ((eStageType)stage.stage_type == eStageType.Raid)
            return GuildRaidFight.Finish(call, request);

        if (!IsVictory(call, stage, request))
            return Defeat(call);

        // The tag place may hold a friend's hero, whose number means nothing in this account.
        var tag = Entrants(call, [request.strikerUnitInfo._nUnitNo])
            .Find(hero => hero._nUnitId == request.strikerUnitInfo._nUnitId);
        // The tag hero is taken out of the party in case the request lists them in both places;
        // otherwise Pay would train them twice. Without a tag hero the party stays whole.
        var party = Entrants(call, request.listTeamUnitNo).FindAll(hero => hero != tag);
        List<_UNIT_INFO> team = tag is null ? party : [.. party, tag];
        // Remembered before Pay adds the new stars, so that the difference afterwards is what this
        // clear brought. The rank is cut down to the three star bits: 13 becomes 5.
        var stars = progress.TotalStars;
        var answer = new StageClearRes();
        (answer.Gold, answer.Rewards) = Pay(call, stage, team, request.nRank & AllStars, answer.UnitMaxLevelReward);
        answer.nGetStarCount = progress.TotalStars - stars;
        if (progress.IsHelped)
            call.Goals.Did(Goal.FriendBattle);
        if (call.Get<Friendships>().Find(request.nFriendUserNo) is { } friend)
            answer.targetFriendBaseInfo = friend;
        if (IsTimed(stage))
        {
            // Without an earlier time the comparison is with the largest double, so a first timed
            // clear is a record.
            answer.bNewRecord = request.fClearTime < progress.BestTimes.GetValueOrDefault(stage.id, double.MaxValue);
            if (answer.bNewRecord)
                progress.BestTimes[stage.id] = request.fClearTime;
            var ranking = StageRanking.Of(call, stage.id);
            ranking.Add(call, party, tag, request.fClearTime);
            ranking.RewardTheBest(call, stage);
        }
        // Gathered after the goals of Pay, the friend's battle and the ranking, so that the answer
        // can include them.
        answer.listAchieveInfo = call.Goals.Changed();
        answer.listExAchieveInfo = call.Info._listExAchieveInfo;
        answer.bUnitBookUnitAchieveComplete = new BookRewards(call).HasReadyCollection();
        answer.userInfo = call.Snapshot();
        return answer;
    }

    /// <summary>The first defeat is consoled at once. Only then does the answer name that goal, which makes the client show it.</summary>
    static StageClearRes Defeat(Call call)
    {
        call.Goals.Did(Goal.FirstDefeat);
        var goals = call.Goals.Changed();
        var consolations = call.Info._listExAchieveInfo.FindAll(goal =>
            goal.progressType == (byte)eAchieveType.ACHIEVE_TYPE_READY_REWARD
            && (Goal?)call.Tables.GetExAchieveTable(goal.exAchieveId)?.exachieve_condition_type == Goal.FirstDefeat
        );
        // The consolations are a list of their own, so claiming may change the account's list
        // during the loop. The snapshot is taken afterwards and shows what was given.
        foreach (var goal in consolations)
            call.Goals.ClaimEx(goal.exAchieveId);
        return new StageClearRes
        {
            userInfo = call.Snapshot(),
            listAchieveInfo = goals,
            listExAchieveInfo = consolations,
        };
    }

    /// <summary>Replays bring no new stars, so a victory shows in its time and in the zones that were crossed.</summary>
    /// <exception cref="Refusal">Nobody wins so quickly.</exception>
    static bool IsVictory(Call call, UTable_StageAttribute stage, StageClearReq request)
    {
        // Infinity would otherwise be cut down to the longest possible time below and go on into
        // the ranking.
        Refusal.Unless(double.IsFinite(request.fClearTime), Refusal.Senseless);
        var zones = UTable_StageScene.GetLinkSceneIDs(stage.id, call.Tables);
        // A missing zone means defeat, not refusal, since lost battles are reported through the
        // same request.
        if (!zones.All(request.listClearedZoneId.Contains))
            return false;
        if (!IsTimed(stage))
            return true;
        if (request.fClearTime <= 0)
            return false;
        // The claimed time counts up to the limit reckoned from the moment of entry. With three
        // zones, a claim of 40 seconds and a limit of 2, the result is 2, less than the 3 needed,
        // and the request is refused.
        var seconds = Math.Min(request.fClearTime, StageRules.MostBattleSeconds(call, call.Get<StageProgress>().Entered));
        Refusal.Unless(seconds >= ShortestZone * zones.Count(), Refusal.Senseless);
        return true;
    }

    /// <summary>In the first tutorial's stage, which is of no type, the battle's clock stands still.</summary>
    static bool IsTimed(UTable_StageAttribute stage) => (eStageType)stage.stage_type != eStageType.None;

    /// <summary>Those of some heroes who went into the running battle.</summary>
    static List<_UNIT_INFO> Entrants(Call call, List<long> heroes) =>
        [.. heroes.Intersect(call.Get<StageProgress>().Team).Select(call.Account.FindHero).OfType<_UNIT_INFO>()];

    /// <summary>Clears a stage without a battle: a tower floor that was cleared before, or a stage with all its stars.</summary>
    static StageAutoClearRes ClearAtOnce(Call call, StageAutoClearReq request)
    {
        var stage = Find(call, request.nStageId);
        var progress = call.Get<StageProgress>();
        // An entry in Stars is enough for a tower floor, even one without stars. Other stages need
        // all three bits. Either way Pay sees a repeated clear, so the first clear's reward isn't
        // paid again.
        Refusal.Unless(
            progress.Stars.TryGetValue(stage.id, out var stars)
                && ((eStageType)stage.stage_type == eStageType.InfinityTower || stars == AllStars),
            ResultCode.eSTAGE_ACCESS_DENIED
        );
        RefuseUnlessOpen(call, stage);
        StageRules.PayStamina(call, stage);
        var team = call
            .Info._listTeamInfo.Where(slot => slot.TeamType == (byte)eTeamType.STAGE_1)
            .Select(slot => call.Account.FindHero(slot.UnitNo))
            .OfType<_UNIT_INFO>()
            .ToList();
        // No new stars are passed, so the stored ones stay as they are. The presents for top
        // levels go into a list that the answer leaves out.
        var (gold, rewards) = Pay(call, stage, team, 0, []);
        call.Goals.Did(Goal.AutoClear);
        return new StageAutoClearRes
        {
            Gold = gold,
            Rewards = rewards,
            listAchieveInfo = call.Goals.Changed(),
            userInfo = call.Snapshot(),
        };
    }

    /// <summary>
    /// Needs a running battle in the same stage. A stage without a row in the enter table allows no
    /// revival.
    /// </summary>
    static StageRevivalRes Revive(Call call, StageRevivalReq request)
    {
        var progress = call.Get<StageProgress>();
        Refusal.Unless(progress.Token != "" && progress.Stage == request.StageId, ResultCode.eSTAGECLEAR_DIFF_ENTER_STAGE);
        Refusal.Unless(
            progress.Revivals < (call.Tables.GetStageEnterTable(request.StageId)?.revive_count ?? 0),
            ResultCode.eSTAGE_ACCESS_DENIED
        );
        progress.Revivals++;
        // The count has been raised already, so the first revival is charged as number 1.
        // TellPriceOfRevival adds one for the same reason; the two must agree.
        call.Purse.Pay(eShopPriceType.RUBY, PriceOfRevival(call, progress.Revivals), ResultCode.eSTAGE_NOT_ENOUGH_RUBY);
        if ((eStageType)Find(call, request.StageId).stage_type == eStageType.Raid)
            GuildRaidFight.GoOn(call, request.StageId);
        return new StageRevivalRes
        {
            RubyQty = call.Info.Ruby,
            FreeRubyQty = call.Info.FreeRuby,
            RevivalCount = progress.Revivals,
        };
    }

    static StageRevivalCostRes TellPriceOfRevival(Call call, StageRevivalCostReq request) =>
        new() { RevivalCount = request.RevivalCount, RequireRubyQty = PriceOfRevival(call, request.RevivalCount + 1) };

    static StageRecordRankingRes ListRanking(Call call, StageRecordRankingReq request)
    {
        var records = StageRanking.Of(call, Find(call, request.StageId).id).Records;
        // Some have taken a new name since.
        foreach (var record in records)
            record.UserName = call.Store.NameOf(record.UserNo) ?? record.UserName;
        return new StageRecordRankingRes { listStageRecord = records };
    }

    /// <summary>Only the quickest may say something.</summary>
    static StageRecordRankingCommentRes Comment(Call call, StageRecordRankingCommentReq request)
    {
        // With no records there is no best, and the comparison with the account's number fails, so
        // the refusal comes before the comment is written.
        var best = StageRanking.Of(call, Find(call, request.StageId).id).Records.FirstOrDefault();
        Refusal.Unless(
            best?.UserNo == call.Account.No && request.Comment.Length <= UGameDefine.Const_MaxPVPMessageEditLength,
            ResultCode.eCOMMENT_WRITE_FAIL
        );
        best!.Comment = request.Comment;
        return new StageRecordRankingCommentRes();
    }

    /// <summary>
    /// Lists for each hero how often they stood in each of the four places; a hero missing from the
    /// unit table gets category 0.
    /// </summary>
    static StageRecordUseHistoryRes ListUses(Call call, StageRecordUseHistoryReq request) =>
        new()
        {
            listStageUnitHistory =
            [
                .. StageRanking
                    .Of(call, Find(call, request.StageId).id)
                    .Uses.Select(use => new _STAGE_UNIT_HISTORY_INFO
                    {
                        StageId = request.StageId,
                        UnitId = use.Key,
                        CategoryId = call.Tables.GetUnitTable(use.Key)?.max_level_category_id ?? 0,
                        TeamSlot0 = use.Value[0],
                        TeamSlot1 = use.Value[1],
                        TeamSlot2 = use.Value[2],
                        TeamSlot3 = use.Value[3],
                    }),
            ],
        };

    static UTable_StageAttribute Find(Call call, int id) =>
        call.Tables.GetStageAttributeTable(id) ?? throw new Refusal(ResultCode.eSTAGE_NOT_FOUND_ID);

    /// <summary>
    /// Enter and ClearAtOnce both ask this before taking stamina. Each type has its own gate, and a
    /// type without a case is refused, so a new one stays closed until it is added here.
    /// </summary>
    static void RefuseUnlessOpen(Call call, UTable_StageAttribute stage)
    {
        switch ((eStageType)stage.stage_type)
        {
            case eStageType.None:
                break;
            case eStageType.Adventure:
                StageRules.RefuseUnlessReached(call, stage);
                break;
            case eStageType.InfinityTower:
                Refusal.Unless(
                    StageRules.IsUnlocked(call, UGameDefine.CONTENTS_LOCK.PromiseTower),
                    ResultCode.eSTAGE_ACCESS_DENIED
                );
                StageRules.RefuseUnlessFloorIsReached(call, stage);
                break;
            case eStageType.Secret:
                // The group may have been opened by the player, a friend or the guild.
                Refusal.Unless(
                    SecretStageOperations.Open(call).Exists(open => open.StageGroupId == stage.stage_group_id),
                    ResultCode.eSTAGECLEAR_INVALID_SECRET_NO
                );
                StageRules.RefuseUnlessNextInGroup(call, stage);
                break;
            // The group must be open with a clear left today, and the stage must also be next in
            // its group.
            case eStageType.Daily or eStageType.Weekly or eStageType.Gigant or eStageType.Event:
                new OpenStages(call).RefuseUnlessOpen(stage);
                StageRules.RefuseUnlessNextInGroup(call, stage);
                break;
            // Other raids and waves have requests of their own.
            default:
                throw new Refusal(ResultCode.eSTAGE_ACCESS_DENIED);
        }
    }

    /// <summary>
    /// Reads the account as it stands, so after a payment it shows what is left. Enter also sends
    /// it along with the refusal for missing stamina.
    /// </summary>
    static StageEnterRes Entered(Call call, string token)
    {
        var info = call.Info;
        return new StageEnterRes
        {
            szToken = token,
            nStageStamina = info.StageStamina,
            dtStageStamina = info.StageStaminaDateTime,
            nPVPStamina = info.PvpStamina,
            dtPVPStamina = info.PvpStaminaDateTime,
            nTowerStamina = info.TowerStamina,
            dtTowerStamina = info.TowerStaminaDateTime,
            Stamina = info._listStaminaInfo,
            UserWealth = info.GetWealth(),
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    /// <summary>Gold, experience, progress and loot of a clear.</summary>
    static (int Gold, List<_REWARD_ITEM> Rewards) Pay(
        Call call,
        UTable_StageAttribute stage,
        List<_UNIT_INFO> team,
        int newStars,
        List<_OBTAIN_ITEM> topLevels
    )
    {
        var info = call.Info;
        var progress = call.Get<StageProgress>();
        var type = (eStageType)stage.stage_type;
        var enter = call.Tables.GetStageEnterTable(stage.id)!;
        // Must be read before Stars is written below. The entry itself marks a clear, even one
        // with no stars.
        var isFirst = !progress.Stars.ContainsKey(stage.id);
        // What costs nothing could be repeated without end.
        if (!isFirst && stage.stamina_count == 0)
            return (0, []);

        // The upper bound of Next is exclusive, hence the added 1. The boosts are summed, not
        // multiplied, and fractions are cut off: 105 gold with boosts of 0.1 and 0.2 gives 136.
        var gold = (int)(
            call.Random.Next(stage.gold_min, stage.gold_max + 1)
            * (
                1
                + call.Boosts.Guild(eGuildBonus.INCREASE_STAGE_CLEAR_GOLD)
                + call.Boosts.Yield(eBoostOption.INCREASE_GOLD_PER_CLEAR_STAGE)
            )
        );
        call.Purse.AddGold(gold);
        var exp = (int)(
            stage.unit_exp
            * (
                1
                + call.Boosts.Guild(eGuildBonus.INCREASE_STAGE_CLEAR_EXP)
                + call.Boosts.Yield(eBoostOption.INCREASE_EXP_PER_UNIT_CLEAR_STAGE)
            )
        );
        // Each hero gets the full experience; it isn't divided among the team. The reward for a
        // top level is asked for just when Train returns true.
        foreach (var hero in team)
            if (Levels.Train(call.Tables, hero, exp) && TopLevel.Reward(call, hero) is { ItemId: not 0 } present)
                topLevels.Add(present);
        StageRules.TrainAccount(call, stage.account_exp);

        // Stars from different clears add up bit by bit: 5 stored and 2 new make 7. The total for
        // the account is refreshed right after.
        progress.Stars[stage.id] = progress.Stars.GetValueOrDefault(stage.id) | newStars;
        info.StageRankMaxCount = progress.TotalStars;
        // Keeps the highest stage of the group, so replaying an earlier one doesn't set the player
        // back.
        info._dicClearedStage[stage.stage_group_id] = Math.Max(
            info._dicClearedStage.GetValueOrDefault(stage.stage_group_id),
            stage.id
        );
        // Does nothing for a group that has no daily limit or isn't open at this moment, such as
        // one that closed during the battle.
        new OpenStages(call).CountClear(stage.stage_group_id);
        // The limit is twice the price of an opening: with a gauge of 50 it is 100.
        Purse.Add(
            ref info.StagePoint,
            GaugeForClear,
            GaugeHolds * call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.SECRET_STAGE_GAUGE_MAX_COUNT)
        );

        // The second preview table pays on each clear that gets this far, the first one in
        // addition on the first clear.
        var rewards = StageRules.Pay(call, enter.preview_table_id_2);
        if (isFirst)
            rewards.AddRange(StageRules.Pay(call, enter.preview_table_id_1));
        rewards.AddRange(TokenEvent.Drop(call, call.Tables.GetStageGroupTable(stage.stage_group_id)!.stage_thema_group_id));
        CountGoals(call, stage, type);
        return (gold, rewards);
    }

    /// <summary>
    /// HeadStart calls this too, so that an account made for tests has its goals counted like a
    /// played one.
    /// </summary>
    internal static void CountGoals(Call call, UTable_StageAttribute stage, eStageType type)
    {
        call.Goals.Did(Goal.ClearStage, stage.id);
        call.Goals.Did(Goal.ClearStages, stage.stage_type);
        if (type == eStageType.Event)
            call.Goals.Did(Goal.EventStage, stage.stage_group_id);
        // A floor's number is the distance of its id from the group's: stage 512 in group 500 is
        // floor 12.
        if (type == eStageType.InfinityTower)
            call.Goals.Reached(Goal.TowerFloor, stage.id - stage.stage_group_id);
        var group = call.Tables.GetStageGroupTable(stage.stage_group_id)!;
        // The boss counts with the last stage of a group; earlier stages end here.
        if (group.GetStageSceneIDs()[^1] != stage.id)
            return;
        call.Goals.Did(Goal.BeatBoss, group.GetStageBossUnitID(stage.id));
        call.Goals.Did(Goal.BeatBosses, stage.stage_type);
    }

    /// <summary>Each revival of a battle costs more, up to the last row.</summary>
    static int PriceOfRevival(Call call, int number)
    {
        // Steps down to the nearest row that exists: if the table ends at 10, revival 12 costs
        // what row 10 says. A number below 1 costs nothing.
        for (; number > 0; number--)
            if (call.Tables.GetReviveTable(number) is { } row)
                return row.value;
        return 0;
    }
}
