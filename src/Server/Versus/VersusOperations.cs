/*
 * Answers the client's requests about versus: schedule, rivals, ranks, battles, season rewards and
 * tactics. A battle runs from Start, which notes it in the account's VersusRecord under a new
 * token, to Finish, which accepts that token once; both Finish and EndLeftBattle settle it through
 * End. An empty token means that no battle is open, so Show, Start and ClaimSeason first close one
 * that was left. ClaimSeason then pays the noted results of past seasons by way of PaySeason and
 * Pay. Friendly battles use the same Opponent but leave no token, so nothing is settled for them.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class VersusOperations
{
    const int Shown = 100;
    /// <summary>
    /// Places shown on either side of the player: at index 20 the list runs from 15 to 25, eleven
    /// entries with the player's own.
    /// </summary>
    const int Around = 5;
    const int LongestTactics = 4000;
    const int HonourForWin = 10;
    /// <summary>
    /// Paid for a battle that is reported as anything but a win. One that EndLeftBattle closes
    /// earns no honour, because only Finish pays it.
    /// </summary>
    const int HonourForTry = 3;

    /// <summary>With this answer the client dissolves the special leagues' teams of a past season, too.</summary>
    static PvpScheduleRes ShowSchedule(Call call, PvpScheduleReq request)
    {
        League.DissolvePastTeams(call);
        var season = Tally.Week(call.Now);
        // A season is named by the date of its week, and the end of one is the very moment at
        // which the next starts.
        return new PvpScheduleRes { nowSchedule = Schedule(season), nextSchedule = Schedule(season.AddDays(7)) };

        static _PVP_SCHEDULE Schedule(DateTime season) =>
            new()
            {
                Id = League.GroupOf(season),
                LeagueGroup = League.GroupOf(season),
                StartDate = DateTime.SpecifyKind(season, DateTimeKind.Utc),
                EndDate = DateTime.SpecifyKind(season.AddDays(7), DateTimeKind.Utc),
            };
    }

    static PvpUserRes Show(Call call, PvpUserReq request)
    {
        // Before the rivals are listed: that battle's rival can't be fought again.
        EndLeftBattle(call);
        var league = new League(call, request.League);
        // Must come before the counter of new attacks is read, or attacks that are still waiting
        // would be missing from the news.
        league.ReceiveAttacks();
        var standing = league.Standing;
        // The news is cut out before the counter goes back to zero; the other way round it would
        // be empty. ShowDefences leaves the counter alone.
        var news = Defences(standing, standing.NewAttacks);
        standing.NewAttacks = 0;
        return new PvpUserRes
        {
            Pvp = league.Show(),
            MatchList = league.ShowRivals(),
            HaveStrategy = league.Record.SavedTactics,
            ChangeMatchListTime = standing.RivalsChanged,
            NewPvpDefenseResult = news,
        };
    }

    static PvpRankRes Rank(Call call, PvpRankReq request)
    {
        var league = new League(call, request.League);
        var own = call.Account.No;
        var ladder = league.Ladder;
        var places = ladder.Best().ToList();
        // The player is left out here, so that an empty list means that no friend has a rank.
        var friends = places.FindAll(no => no != own && call.Get<Friendships>().IsFriend(no));
        var guild = Guild.Own(call);
        // Before the first match the player stands, without a rank, where the starting score belongs.
        if (request.rankType != eRankType.PVP_TOP_100 && !places.Contains(own))
            places.Insert(places.Count(no => league.ScoreOf(no) >= league.ScoreOf(own)), own);
        // Without ranked friends the friends' list is empty rather than showing the player alone,
        // and without a guild the guild's list is empty. Near the top the number to skip is
        // negative, which skips nothing, so eleven places are still taken from the first one on.
        var shown = request.rankType switch
        {
            eRankType.PVP_FRIENDS => places.Where(no => friends.Count > 0 && (no == own || friends.Contains(no))),
            eRankType.PVP_GUILD => places.Where(no => guild?.Find(no) is not null),
            eRankType.NONE => places.Skip(places.IndexOf(own) - Around).Take(2 * Around + 1),
            _ => places.Take(Shown),
        };
        return new PvpRankRes
        {
            rankType = request.rankType,
            pvpRank = [.. shown.Select(league.Show)],
            EndDateTime = DateTime.SpecifyKind(league.End, DateTimeKind.Utc),
        };
    }

    /// <summary>A new list is free every ten minutes, and costs rubies in between.</summary>
    static ChangePvpMatchListRes ChangeRivals(Call call, ChangePvpMatchListReq request)
    {
        var league = new League(call, request.League);
        // The table gives the wait in seconds, counted from the last change of this league's list.
        // The exact moment at which it ends is already free.
        var isFree =
            league.Standing.RivalsChanged.AddSeconds(
                call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.PVP_RIVAL_CHANGE_CYCLE)
            ) <= call.Now;
        // Paying is left out only when the wait is over and the client asked for a free list. A
        // free request that comes too early is refused instead of charged, so rubies are spent
        // only on a request that isn't marked as free.
        if (!isFree || !request.IsFree)
        {
            Refusal.Unless(!request.IsFree, ResultCode.eCOST_NOT_ENOUGH);
            call.Purse.Pay(
                eShopPriceType.RUBY,
                call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.PVP_RIVAL_CHANGE_RUBY_COST)
            );
        }
        league.ChangeRivals();
        return new ChangePvpMatchListRes
        {
            BalanceRuby = call.Info.Ruby,
            BalanceFreeRuby = call.Info.FreeRuby,
            NewMatchList = league.ShowRivals(),
            ChangeDateTime = call.Now,
        };
    }

    static PvpMatchRes Start(Call call, PvpMatchReq request)
    {
        var league = new League(call, request.League);
        EndLeftBattle(call);
        Refusal.Unless(League.HasLeader(call.Account, league.Defence), ResultCode.ePVP_DEFENSE_TEAM_NOT_FOUND);
        // Number and kind must both match, because a bot's row and an account may have the same
        // number.
        var rival = league.Standing.Rivals.Find(rival => rival.No == request.TargetUserNo && rival.IsBot == request.IsBot);
        // A rival who has left the list is null and fails the pattern, so CanFight isn't asked
        // about him. The status must still be None, which keeps a rival from being fought twice.
        Refusal.Unless(rival is { Status: eMatchStatus.None } && league.CanFight(rival), ResultCode.eINVALID_PVP_OPPONENT_USER);
        var team = new Portrait(call, call.Account).Team(request.SelectedTeamType);
        Refusal.Unless(
            League.HasLeader(call.Account, request.SelectedTeamType) && league.Fits(team),
            ResultCode.eSPECIAL_PVP_TEAM_JOIN_ERROR
        );
        // Comes after the refusals above, so a request that they turn down costs no stamina.
        call.Staminas.Pay(league.Stamina, 1, ResultCode.eSTAGE_NOT_ENOUGH_STAMINA);

        var record = league.Record;
        // From here on the battle counts as open. League, season, rival and score are stored with
        // the token because End works from the record alone, perhaps after the ladder has turned.
        record.Token = Guid.NewGuid().ToString("N");
        record.League = league.Number;
        record.Season = league.Season;
        record.Opponent = rival;
        record.Score = league.ScoreOf(call.Account.No);
        // Counts the battle when it starts, whatever its result; the goal for a win is counted in
        // End.
        call.Goals.Did(league.IsSpecial ? Goal.SpecialLeague : Goal.Versus);
        var opponent = new Opponent(call, league, rival!);
        return new PvpMatchRes
        {
            pvpStaminaQty = call.Info.PvpStamina,
            pvpStaminaDateTime = call.Info.PvpStaminaDateTime,
            stamina = [call.Staminas[eStaminaType.SpecialPvp]],
            token = record.Token,
            opponentUser = opponent.User,
            opponentTeam = opponent.Team,
            opponentUnit = opponent.Heroes,
            opponentOrb = opponent.Orbs,
            costume = opponent.Costumes,
            opponentUserComment = opponent.Comment,
            opponentTeamStrategy = opponent.Strategy,
            achieveList = call.Goals.Changed(),
        };
    }

    static PvpResultRes Finish(Call call, PvpResultReq request)
    {
        var record = call.Get<VersusRecord>();
        // The empty token is refused by itself, since it would otherwise equal an empty one in the
        // request while no battle is open. End clears the token, so a result sent twice is turned
        // down the second time.
        Refusal.Unless(record.Token != "" && record.Token == request.token, ResultCode.eINVALID_PVP_OPPONENT_USER);
        var isWin = request.resultType == ePvpResultType.WIN;
        // Settles first, so that the score, rank and streak read below already include this
        // battle.
        var league = End(call, isWin);
        Purse.Add(ref call.Info.HonorPoint, isWin ? HonourForWin : HonourForTry);
        var bonus = TokenEvent.DropForVictory(call, isWin);
        var now = league.Show();
        return new PvpResultRes
        {
            score = now.Score,
            rank = now.Rank,
            winCount = now.WinCount,
            defeatCount = now.DefeatCount,
            continueWinCount = now.ContinueWinCount,
            league = now.League,
            honorPoint = call.Info.HonorPoint,
            BonusReward = bonus,
            OperationEventMoney = TokenEvent.Owned(call),
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    /// <summary>
    /// A battle that was left without a result counts as lost, unless another whole season has passed since or an update has closed
    /// its league.
    /// </summary>
    static void EndLeftBattle(Call call)
    {
        var record = call.Get<VersusRecord>();
        // Null when the world has no ladder for the league; the battle is then dropped without a
        // loss.
        var ladder = call.Store.World.Get<Ladders>().All.GetValueOrDefault(record.League);
        var isOpen = call
            .Tables.GetSpecialPVPTableList()
            .Exists(row =>
                League.NumberOf(row.sp_league_group, row.sp_league_number) == record.League && row.sp_league_lock == 0
            );
        // All three must hold, or the battle is forgotten unsettled. Find returns null once the
        // ladder no longer keeps the battle's season.
        if (record.Token != "" && isOpen && ladder?.Find(record.Season) is not null)
            End(call, isWin: false);
        // Cleared in either case, so a late result for the dropped battle is refused by Finish.
        record.Token = "";
    }

    /// <summary>
    /// Settles the battle in the record and returns its league for the season in which it began.
    /// Callers must have checked that the token isn't empty: Start sets the opponent together with
    /// it, and only that makes the opponent certain here.
    /// </summary>
    static League End(Call call, bool isWin)
    {
        var record = call.Get<VersusRecord>();
        record.Token = "";
        // The stored number holds group and number as decimal digits: 43 is group 4, number 3.
        var league = new League(call, record.League / 10, record.League % 10, record.Season);
        // A player whose first battle of the season ends late isn't on the past ladder yet and
        // enters with the score from the start. A score that is already there stays.
        if (league.IsPast)
            league.Ladder.Scores.TryAdd(call.Account.No, record.Score);
        league.Settle(record.Opponent!, isWin);
        // After Settle, because the results are noted anew from the scores that it has just
        // changed.
        if (league.IsPast)
            SeasonResults.Correct(call, league.Number, league.Ladder);
        if (isWin)
            call.Goals.Did(league.IsSpecial ? Goal.SpecialWin : Goal.VersusWin);
        // After midnight the goals are those of the new week.
        if (league.IsSpecial && !Calendar.IsNewWeek(league.Season, call.Now))
            call.Goals.Reached(Goal.League, (int)league.Show().League);
        return league;
    }

    /// <summary>Without stamina, score and token. Who has no defence team yet sends the one for the stages.</summary>
    static PvpFriendMatchRes FightFriend(Call call, PvpFriendMatchReq request)
    {
        var league = new League(call, 0, 0);
        var friend = call.Store.FindAccount(request.targetUserNo);
        var team = League.HasLeader(friend, league.Defence) ? league.Defence : eTeamType.STAGE_1;
        // Refused when the player picks himself, or when the friend has a leader in neither the
        // defence team nor the first stage team.
        Refusal.Unless(friend != call.Account && League.HasLeader(friend, team), ResultCode.eINVALID_PVP_OPPONENT_USER);
        // The team is named outright, so its heroes and their slots come from the same team even
        // when it is the one for the stages.
        var opponent = new Opponent(call, league, new Rival(request.targetUserNo, false), team);
        return new PvpFriendMatchRes
        {
            opponentUser = opponent.User,
            opponentTeam = opponent.Team,
            opponentUnit = opponent.Heroes,
            opponentOrb = opponent.Orbs,
            costume = opponent.Costumes,
            opponentUserComment = opponent.Comment,
            opponentTeamStrategy = opponent.Strategy,
        };
    }

    static PvpDefenseResultRes ShowDefences(Call call, PvpDefenseResultReq request)
    {
        var standing = new League(call, request.League).Standing;
        return new PvpDefenseResultRes { PvpDefenseResult = Defences(standing, standing.Attacks.Count) };
    }

    /// <summary>
    /// Takes the last entries, as attacks are stored newest last: with five attacks and newest 2,
    /// those at index 3 and 4. Zero gives an empty list, and newest must not exceed the number of
    /// attacks. The totals are the standing's own counters, not counts of the entries sent.
    /// </summary>
    static _PVP_DEFENSE_RESULT Defences(Standing standing, int newest) =>
        new()
        {
            TotalWin = standing.AttacksWon,
            TotalLose = standing.AttacksLost,
            DefenseInfo = standing.Attacks[^newest..],
        };

    static PvpUserCommentRes Comment(Call call, PvpUserCommentReq request)
    {
        Refusal.Unless(request.comment.Length <= UGameDefine.Const_MaxPVPMessageEditLength, ResultCode.eCOMMENT_WRITE_FAIL);
        call.Get<VersusRecord>().Comment = request.comment;
        return new PvpUserCommentRes();
    }

    static PVPAchieveListRes ListMissions(Call call, PVPAchieveListReq request) =>
        new() { listAchieveInfo = call.Goals.Of(eAchieveGroupType.PVP_DAILY) };

    static SpecialPvpAchieveRes ListSpecialMissions(Call call, SpecialPvpAchieveReq request) =>
        new()
        {
            listSpecialPvpAchieveList = call.Goals.Of(
                eAchieveGroupType.SPECIAL_PVP_MISSION,
                eAchieveGroupType.SPECIAL_PVP_LEAGUE
            ),
        };

    /// <summary>
    /// Leaves out locked leagues and those in which the player has no rank yet, which Show reports
    /// as a rank that isn't above zero.
    /// </summary>
    static SpecialPvpScoreRes ShowScores(Call call, SpecialPvpScoreReq request) =>
        new()
        {
            listSpecialPvpLeagueScore =
            [
                .. call
                    .Tables.GetSpecialPVPTableList()
                    .Where(row => row.IsSpecialPVP() && row.sp_league_group == request.LeagueGroup && row.sp_league_lock == 0)
                    .Select(row => (row.sp_league_number, new League(call, row.sp_league_group, row.sp_league_number).Show()))
                    .Where(league => league.Item2.Rank > 0)
                    .Select(league => new _SPECIAL_PVP_LEAGUE_SCORE_INFO
                    {
                        SpecialPvpLeagueNumber = league.sp_league_number,
                        Score = league.Item2.Score,
                        Rank = league.Item2.Rank,
                        League = league.Item2.League,
                    }),
            ],
        };

    // Rewards of a season

    /// <summary>Pays what is due for past seasons, once.</summary>
    static PvpRewardRes ClaimSeason(Call call, PvpRewardReq request)
    {
        var record = call.Get<VersusRecord>();
        // Before the ladder turns and the reward is paid.
        EndLeftBattle(call);
        // A ladder that nobody has opened since is still that of its own season.
        foreach (var number in record.Standings.Keys.Append(0))
            League.LadderOf(call, number);
        var answer = new PvpRewardRes();
        var unpaid = call.Store.World.Get<SeasonResults>().Unpaid;
        // Results of the region raid lie in the same list but are left there, since they aren't
        // paid here.
        var own = unpaid.FindAll(result => result.UserNo == call.Account.No && result.League != Ladder.RegionRaid);
        foreach (var result in own.OrderBy(result => result.League))
        {
            // SeasonResults.Correct can put a season back among the unpaid after it was paid. The
            // date noted here then keeps it from being paid again, and the result is still removed
            // below.
            if (record.Rewarded.GetValueOrDefault(result.League) != result.Season)
                PaySeason(call, answer, result);
            record.Rewarded[result.League] = result.Season;
        }
        // Results are records and so compared by value; those of other players stay.
        unpaid.RemoveAll(own.Contains);
        // A season may add to the history without any reward, and then there is nothing to show.
        answer.IsShowReward = answer.Reward.Count > 0;
        return answer;
    }

    /// <summary>
    /// Pays twice for one result: for the class that its score reaches and for the rank within its
    /// league. A missing table row at either step gives reward 0 instead of an error.
    /// </summary>
    static void PaySeason(Call call, PvpRewardRes answer, SeasonResult result)
    {
        var group = result.League / 10;
        var league = League.Class(call, result.Score);
        answer.History.Add(new _PVP_HISTORY(group, result.Score, result.Rank, league));
        Pay(call, answer, group, ePvpReward.League, call.Tables.GetPVPTable((int)league)?.reward_id ?? 0);
        var rankGroup = call
            .Tables.GetSpecialPVPTableList()
            .Find(row => League.NumberOf(row.sp_league_group, row.sp_league_number) == result.League)
            ?.pvp_rank_group_id;
        // If the league has no row of its own, the group is null and matches no row of ranks.
        var ranks = call.Tables.GetPvPRankTableList().Find(row => row.pvp_rank_group == rankGroup && row.IsInclude(result.Rank));
        Pay(call, answer, group, ePvpReward.Rank, ranks?.reward_id ?? 0);
    }

    /// <summary>
    /// Each row of the reward group is both listed in the answer and sent by mail. The goods travel
    /// with the mail; the answer only tells the client what to show.
    /// </summary>
    static void Pay(Call call, PvpRewardRes answer, int group, ePvpReward kind, int reward)
    {
        // A group may have several rows, and each becomes a mail of its own.
        foreach (var row in call.Tables.GetRewardGroupList().FindAll(row => row.group_id == reward))
        {
            answer.Reward.Add(
                new _PVP_REWARD
                {
                    LeagueGroup = group,
                    RewardType = kind,
                    TableType = (eTableType)row.table_type,
                    ItemID = row.item_id,
                    ItemQty = row.item_count,
                }
            );
            call.Post.Send(
                call.Account,
                kind == ePvpReward.Rank ? eMailRecv.PVP_RANK : eMailRecv.PVP_LEAGUE,
                (eTableType)row.table_type,
                row.item_id,
                row.item_count
            );
        }
    }

    // Tactics

    static UsingTeamStrategyRes TellTactics(Call call, UsingTeamStrategyReq request) =>
        new() { TeamType = request.TeamType, StrategyId = call.Get<VersusRecord>().TacticsOf(request.TeamType) };

    static ApplyStrategyRes ApplyTactics(Call call, ApplyStrategyReq request)
    {
        // Only a row that the tactics table has can be chosen. Until a team has chosen one,
        // TellTactics answers with 1.
        Refusal.Unless(
            call.Tables.GetPVPTacticsInfoTable(request.StrategyId) is not null,
            ResultCode.eSPECIAL_PVP_TEAM_JOIN_ERROR
        );
        call.Get<VersusRecord>().Applied[request.TeamType] = request.StrategyId;
        return new ApplyStrategyRes();
    }

    /// <summary>The text is the client's own and comes back as it is.</summary>
    static SaveStrategyRes SaveTactics(Call call, SaveStrategyReq request)
    {
        Refusal.Unless(request.StrategyInfo.Length <= LongestTactics, ResultCode.eSPECIAL_PVP_TEAM_JOIN_ERROR);
        // Replaces an earlier text under the same number. Opponents are shown the text whose
        // number equals the type of the defence team, as VersusRecord.Show looks it up.
        call.Get<VersusRecord>().Tactics[request.StrategyId] = request.StrategyInfo;
        return new SaveStrategyRes();
    }
}
