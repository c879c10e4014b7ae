/*
 * Answers the client's requests about guild wars: the lobby, signing up, entering, rankings, past
 * deeds, the end of a war and its rewards. PhaseOf derives where the guild stands from its war,
 * its record and the season, and the lobby, the state and the sign-up go by that phase. A sign-up
 * starts a War; after that, entering and the member ranking work on that war, while the end screen
 * looks up the member's latest one. Nothing is kept here between calls: what lasts lies in the
 * store, in the guild, its GuildWarRecord and the War. The lobby, the sign-up and the ranking also
 * let WarLadder catch up, so that the scores of guilds without players are of today.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What a guild sees and does before and after its wars.</summary>
[Operations]
static class WarLobbyOperations
{
    /// <summary>
    /// Guilds shown on either side of the own one, so a full range has 2 * 5 + 1 = 11 rows.
    /// </summary>
    const int Around = 5;
    const int Top = 50;
    /// <summary>
    /// The RewardType that asks for the daily reward. Claim takes any other value as a claim for
    /// the season's reward.
    /// </summary>
    const byte DailyReward = 0;

    /// <summary>
    /// For so long after a season begins PhaseOf answers SeasonCalculate, and nobody can sign up.
    /// The countdown at a season's end includes it as well, since sign-up doesn't open before it
    /// has passed.
    /// </summary>
    static readonly TimeSpan SeasonCounting = TimeSpan.FromMinutes(10);

    /// <summary>Where a guild stands, as the lobby tells it.</summary>
    /// <param name="Shown">The war whose sides and scores are shown.</param>
    /// <param name="Begins">When the next war begins or can be signed up for; in the past for no countdown.</param>
    sealed record Phase(
        eGuildDominationState State,
        bool IsJoined = false,
        War? Shown = null,
        eGuildDominationCurrentState Course = eGuildDominationCurrentState.None,
        DateTime Begins = default,
        bool IsWonByDefault = false
    )
    {
        /// <summary>
        /// The state alone isn't enough: a guild that has signed up is still told Apply during the
        /// first half of its wait, and only IsJoined keeps it from signing up twice.
        /// </summary>
        public bool MaySignUp => State == eGuildDominationState.Apply && !IsJoined;
    }

    static GuildDominationInfoRes TellState(Call call, GuildDominationInfoReq request)
    {
        // Asked for by those without a guild, too.
        if (call.Info.GuildNo == 0)
            return new GuildDominationInfoRes { SeasonNumber = GuildWarRecord.SeasonOf(call) };
        // Only reached with a guild, as PhaseOf reads the record that belongs to the caller's
        // guild number.
        var phase = PhaseOf(call);
        var record = GuildWarRecord.Of(call, call.Info.GuildNo);
        // The two reward flags say whether this account, not the guild, is listed in the record's
        // daily and season rewards.
        return new GuildDominationInfoRes
        {
            DominationState = phase.State,
            IsDominationJoin = phase.IsJoined,
            SeasonNumber = record.Season,
            DominationDailyRewardYn = record.DailyRewards.ContainsKey(call.Account.No),
            DominationRewardYn = record.SeasonRewards.Contains(call.Account.No),
        };
    }

    /// <summary>
    /// The order matters: first the ladder catches up, then a guild led by a neighbour may start
    /// its war, and only then is the phase taken from which the answer is made.
    /// </summary>
    static GuildDominationLobbyRes Show(Call call, GuildDominationLobbyReq request)
    {
        var guild = Guild.Of(call);
        WarLadder.CatchUp(call);
        // A guild that a neighbour leads goes to war when a member comes to look.
        var master = guild.Members.Find(member => member.Position == eGuildPosition.Master);
        // A guild without a master is looked up as number 0. MaySignUp is asked first, so a guild
        // that is already in a war, or has had its wars for today, doesn't start another.
        if (PhaseOf(call).MaySignUp && Neighbours.Of(call.Store).Contains(master?.No ?? 0))
            War.Start(call, guild);
        // Taken anew, since War.Start may just have moved the guild from an open sign-up to
        // waiting for its war.
        var phase = PhaseOf(call);
        // The rival stays unknown until the war begins.
        var war = phase.State == eGuildDominationState.Battle ? phase.Shown : null;
        // After the day's last war its outcome is shown, but nobody is on its islands.
        var fought = war is { IsSettled: false } ? war : null;
        var own = guild.Info.GuildNo;
        // While the guild waits for its war, the enemy's part stays empty, yet endTime is already
        // that war's end, because Shown holds the war from sign-up on. With no unsettled war,
        // endTime lies a year ahead so that the client stays in the lobby.
        return new GuildDominationLobbyRes
        {
            GuildInfo = Show(call, own, war),
            EnemyGuildInfo = war is null ? new() : Show(call, war.EnemyOf(own), war),
            State = phase.State,
            IsJoin = phase.IsJoined,
            IsUnearnedWin = phase.IsWonByDefault,
            IsCurrentState = phase.Course,
            CurrentEnterUser = fought is null ? 0 : call.Server.War.CountOf(call, fought, own),
            CurrentEnemyUser = fought is null ? 0 : call.Server.War.CountOf(call, fought, fought.EnemyOf(own)),
            SeasonNumber = GuildWarRecord.Of(call, own).Season,
            // The client leaves the lobby when this has passed, whatever the phase, also when its computer has slept for days.
            endTime = phase.Shown is { IsSettled: false } running ? running.End : call.Now.AddYears(1),
            // Far enough back for clocks that don't quite agree.
            startTime = phase.Begins == default ? call.Now.AddDays(-1) : phase.Begins,
        };
    }

    /// <summary>Officers take their guild into a war.</summary>
    static GuildDominationJoinRes Join(Call call, GuildDominationJoinReq request)
    {
        var guild = Guild.Of(call);
        // Ordinary members are refused before the phase is even looked at.
        if (guild.PositionOf(call.Account.No) is not (eGuildPosition.Master or eGuildPosition.DeputyMaster))
            throw new Refusal(ResultCode.eDOMINATION_ENTER_INVALID_AUTH);
        var phase = PhaseOf(call);
        // Must come before the next check. An unsettled war also makes MaySignUp false, so in the
        // other order the client would be told of a wrong date instead of a war that it already
        // has.
        Refusal.Unless(phase.Shown is not { IsSettled: false }, ResultCode.eDOMINATION_ENTER_OVERLAP);
        Refusal.Unless(phase.MaySignUp, ResultCode.eDOMINATION_ENTER_INVALID_DATE);
        // Comes after the refusals, so a request that is turned down neither fights the ladder's
        // wars nor starts one.
        WarLadder.CatchUp(call);
        War.Start(call, guild);
        return new GuildDominationJoinRes();
    }

    static GuildDominationEnterRes Enter(Call call, GuildDominationEnterReq request)
    {
        var war = War.Running(call);
        // The client forgets its war teams when it comes into a new war.
        if (!war.Warriors.ContainsKey(call.Account.No))
            call.Info._listTeamInfo.RemoveAll(slot =>
                slot.TeamType is >= (byte)eTeamType.GUILD_DOMINATION_TEAM_1 and <= (byte)eTeamType.GUILD_DOMINATION_TEAM_6
            );
        // Fetched only after the check above, which needs the warriors as they were before this
        // visit.
        var warrior = war.Warrior(call.Account.No);
        // Done before the answer is put together, so the points and mana in dominationUser are
        // those that hold afterwards.
        new WarBattles(call, war).EndLeftAttacks(call.Account.No);
        call.Goals.Did(Goal.Territory);
        return new GuildDominationEnterRes
        {
            mapKey = warrior.Key,
            dominationServer = ChannelOperations.Describe(call, call.Server.War, eChatServerType.Guild),
            dominationUser = Show(call, war),
            endTime = war.End,
        };
    }

    /// <summary>
    /// Gives the same server description as Enter, but without asking for a running war or touching
    /// the warrior.
    /// </summary>
    static GuildDominationTcpServerRes TellServer(Call call, GuildDominationTcpServerReq request) =>
        new() { dominationServer = ChannelOperations.Describe(call, call.Server.War, eChatServerType.Guild) };

    static GuildDominationUserInfoRes ShowOwn(Call call, GuildDominationUserInfoReq request) =>
        new() { DominationUser = Show(call, War.Running(call)) };

    /// <summary>
    /// Members are ranked by their total points, not by the WarPoints sent beside them. The sort is
    /// stable, so members with equal totals keep the guild's order and still get different ranks,
    /// such as 3 and 4.
    /// </summary>
    static GuildDominationHistoryRes ShowHistory(Call call, GuildDominationHistoryReq request)
    {
        var guild = Guild.Of(call);
        return new GuildDominationHistoryRes
        {
            GuildName = guild.Info.Name,
            MasterName = guild.Show(call).MasterName,
            Level = guild.Level(call),
            EmblemId = guild.Info.EmblemId,
            ListHistory = GuildWarRecord.Of(call, guild.Info.GuildNo).History,
            ListUserHistoryRank =
            [
                .. guild
                    .Members.OrderByDescending(member => member.TotalWarPoints())
                    .Select(
                        (member, place) =>
                        {
                            var player = new Portrait(call, member.No);
                            var leader = player.Leader;
                            return new _Guild_Domination_History_Rank
                            {
                                userNo = member.No,
                                userExp = player.Info.Exp,
                                userName = player.Info.UserName,
                                position = member.Position,
                                rank = place + 1,
                                dominionPoint = member.WarPoints,
                                totalDominationPoint = member.TotalWarPoints(),
                                leaderUnitId = leader._nUnitId,
                                leaderUnitLevel = leader._nLevel,
                                leaderUnitGrade = leader._nGrade,
                                leaderUnitUltimate = leader._nUltimateGrade,
                                leaderCostume = player.LeaderCostume,
                            };
                        }
                    ),
            ],
        };
    }

    static GuildDominationLobbyRankRes Rank(Call call, GuildDominationLobbyRankReq request)
    {
        // Has to run before the sorting, since the ladder's wars are noted in the records whose
        // scores are compared here.
        WarLadder.CatchUp(call);
        // Equal scores are ordered by guild number, so that the list comes out the same on every
        // request. It's made into a list because it is searched once and cut twice below.
        var places = Guild
            .All(call.Store)
            .OrderByDescending(no => GuildWarRecord.Of(call, no).Score)
            .ThenBy(no => no)
            .Select(no =>
            {
                var guild = Guild.Of(call.Store, no);
                return new _Guild_Domination_Rank
                {
                    GuildNo = no,
                    GuildName = guild.Info.Name,
                    Level = guild.Level(call),
                    ListGuildEmblem = guild.Info.EmblemId,
                    Rank = GuildWarRecord.RankOf(call, no),
                    Score = GuildWarRecord.Of(call, no).Score,
                };
            })
            .ToList();
        // The index counts from 0, and is -1 for a caller whose guild isn't listed.
        var own = places.FindIndex(place => place.GuildNo == call.Info.GuildNo);
        // With the own guild at index 20, the range skips 15 and shows 15 to 25. At index 2 it
        // would skip -3, which skips nothing, so indexes 0 to 10 are shown; -1 gives the same
        // rows. Near the end there are fewer: at index 98 of 100, only 93 to 99.
        return new GuildDominationLobbyRankRes
        {
            listTopRank = [.. places.Take(Top)],
            listRangeRank = [.. places.Skip(own - Around).Take(2 * Around + 1)],
        };
    }

    static GuildDominationUserHistoryRes ShowDeeds(Call call, GuildDominationUserHistoryReq request)
    {
        // A request without a number asks for the caller's own deeds.
        var member = request.UserNo == 0 ? call.Account.No : request.UserNo;
        // Null when the member has no latest war, or didn't take part in it. Only then are a
        // neighbour's deeds worked out, and only for one in the caller's guild who has points: for
        // others Find gives null, and null > 0 is false.
        var deeds = War.LatestOf(call, member)?.Warriors.GetValueOrDefault(member)?.Actions;
        // Its points are from the wars that the guild fought before it had players.
        if (
            deeds == null
            && Neighbours.Of(call.Store).Contains(member)
            && Guild.Own(call) is { } guild
            && guild.Find(member)?.TotalWarPoints() > 0
        )
            deeds = WarLadder.DeedsOf(call, guild, member);
        // Whoever has done nothing gets a record of zeros that still bears their number, not null.
        return new() { UserAction = deeds ?? new() { UserNo = member } };
    }

    /// <summary>
    /// Unlike ShowEnd, this lists the own guild's warriors alone, so the ranks count within the
    /// guild.
    /// </summary>
    static GuildDominationUserCurrentRankRes RankMembers(Call call, GuildDominationUserCurrentRankReq request)
    {
        var war = War.Known(call);
        return new GuildDominationUserCurrentRankRes
        {
            ListUserCurrent =
            [
                .. Warriors(call, war, call.Info.GuildNo)
                    .Select(
                        (warrior, place) =>
                            new _Guild_Domination_Current_Rank
                            {
                                UserName = call.Store.FindAccount(warrior.UserNo)!.Info.UserName,
                                Rank = place + 1,
                                UserAction = warrior,
                            }
                    ),
            ],
        };
    }

    /// <summary>Answered after the end, too: the client may have missed it elsewhere.</summary>
    static GuildDominationEndInfoRes ShowEnd(Call call, GuildDominationEndInfoReq request)
    {
        Guild.Of(call);
        // Looked up by member and not as the running war, which is what lets the answer be given
        // after the end.
        var war = War.LatestOf(call, call.Account.No) ?? throw new Refusal(ResultCode.eDOMINATION_ENTER_INVALID_DATE);
        var own = call.Info.GuildNo;
        var enemy = war.EnemyOf(call.Info.GuildNo);
        // Both guilds' warriors, sorted by points. The order serves twice: it gives the places in
        // ListRank and settles ties between the best below.
        var all = Warriors(call, war).ToList();
        (eGuildDominationPointType Type, Func<_Guild_Domination_User_Action, int> Value)[] titles =
        [
            (eGuildDominationPointType.None, deeds => deeds.Point),
            (eGuildDominationPointType.Clear, deeds => deeds.Clear),
            (eGuildDominationPointType.Item, deeds => deeds.Item),
            (eGuildDominationPointType.DefenseSuccess, deeds => deeds.DefenseSuccess),
        ];
        return new GuildDominationEndInfoRes
        {
            GameEndState = new WarEnd(call, war).StateFor(own),
            TeamScore = war.Score(call, own),
            EnemyTeamScore = war.Score(call, enemy),
            UserCount = Warriors(call, war, own).Count(),
            EnemyUserCount = Warriors(call, war, enemy).Count(),
            ListMvp =
            [
                .. titles
                    .Where(title => all.Exists(deeds => title.Value(deeds) > 0))
                    .Select(title =>
                    {
                        // MaxBy keeps the first of equals, and the list is sorted by points: if
                        // two have cleared 3 islands, one with 200 points and one with 150, the
                        // title goes to the one with 200. It can't be null, since a title is left
                        // out unless somebody has more than 0 in it. One warrior may win several
                        // titles.
                        var best = all.MaxBy(title.Value)!;
                        var player = new Portrait(call, best.UserNo);
                        return new _Guild_Domination_Game_End_Mvp
                        {
                            UserName = player.Info.UserName,
                            GuildNo = player.Info.GuildNo,
                            GuildName = player.GuildName,
                            Point = title.Value(best),
                            Type = title.Type,
                            leaderUnitId = player.Leader._nUnitId,
                            leaderUnitLevel = player.Leader._nLevel,
                            leaderCostume = player.LeaderCostume,
                        };
                    }),
            ],
            ListRank =
            [
                .. all.Select(
                    (deeds, place) =>
                    {
                        var player = new Portrait(call, deeds.UserNo);
                        return new _Guild_Domination_Game_End_Rank
                        {
                            UserName = player.Info.UserName,
                            UserLevel = player.Level,
                            GuildNo = player.Info.GuildNo,
                            GuildName = player.GuildName,
                            Rank = place + 1,
                            Point = deeds.Point,
                        };
                    }
                ),
            ],
        };
    }

    /// <summary>The own share of the last war, or of the last season.</summary>
    static GuildDominationRewardRes Claim(Call call, GuildDominationRewardReq request)
    {
        var guild = Guild.Of(call);
        // The member is needed twice: to be credited with the daily points, and to be shown in the
        // answer.
        var member = guild.Require(call);
        var record = GuildWarRecord.Of(call, guild.Info.GuildNo);
        // The league follows from the present score, which is right for the daily reward; the
        // season's reward replaces it below.
        var answer = new GuildDominationRewardRes
        {
            RewardType = request.RewardType,
            League = GuildWarRecord.LeagueOf(call, record.Score),
        };
        if (request.RewardType == DailyReward)
        {
            // No boxes means a refusal, thrown before any points are added, so a claim that is
            // turned down leaves the member's points as they were.
            answer.DailyReward =
                record.SendBoxes(call, call.Account) ?? throw new Refusal(ResultCode.eDOMINATION_NOT_HAVE_RECENT_RECORD);
            member.AddWarPoints(answer.DailyReward.DailyPoint);
        }
        else
        {
            answer.SeasonReward =
                record.SendSeasonReward(call, guild, call.Account)
                ?? throw new Refusal(ResultCode.eDOMINATION_NOT_HAVE_RECENT_RECORD);
            // The season's reward is for a season that is over, so the answer names the league
            // kept from then instead of the one that the present score gives.
            answer.League = record.LastLeague;
        }
        // Taken last, together with the member below, so that both already contain what the claim
        // has changed.
        answer.UserInfo = call.Snapshot();
        answer.GuildMember = guild.Show(call, member);
        return answer;
    }

    /// <summary>
    /// The caller's own standing in the war, for Enter and ShowOwn. DominationPoint counts this war
    /// alone, TotalDominationPoint what the member has gathered overall. The three manas are told
    /// apart only by their index in Manas.
    /// </summary>
    public static _Guild_Domination_User Show(Call call, War war)
    {
        var warrior = war.Warrior(call.Account.No);
        var member = Guild.Of(call).Require(call);
        return new _Guild_Domination_User
        {
            UserNo = call.Account.No,
            GuildNo = call.Info.GuildNo,
            DominationPoint = warrior.Actions.Point,
            TotalDominationPoint = member.TotalWarPoints(),
            LifeMana = warrior.Manas[0],
            WisdomMana = warrior.Manas[1],
            AspireMana = warrior.Manas[2],
            UnitReset = warrior.Resets,
            PlayYn = true,
        };
    }

    /// <summary>
    /// The cases are tried in order and the first that fits decides: an unsettled war, a win by
    /// default, the counting after a season's begin, the closing before its end, a free sign-up,
    /// and last the day's outcome. Moving one changes what the client is told when two fit at once.
    /// </summary>
    static Phase PhaseOf(Call call)
    {
        var war = War.Of(call);
        var record = GuildWarRecord.Of(call, call.Info.GuildNo);
        // An unsettled war goes before the season's limits, so a guild that has signed up keeps
        // its war whatever the calendar says.
        if (war is { IsSettled: false })
            return PhaseOfRunning(call, war);
        if (!Calendar.HasCome(record.WonByDefaultUntil, call.Now, WarEnd.DefaultWinShown))
            return new(eGuildDominationState.Battle, IsJoined: true, Begins: record.WonByDefaultUntil, IsWonByDefault: true);

        var season = GuildWarRecord.SeasonRow(call);
        // A season that begins at 00:00 is counted until 00:10; from 00:10 on the next cases
        // decide.
        var counted = GuildWarRecord.BeginOf(season) + SeasonCounting;
        // Sign-up closes once the matching and a whole war no longer fit in before this moment. If
        // matching took 10 minutes and a war 60, a guild could still sign up exactly 70 minutes
        // before the end, but not a second later.
        var seasonEnd = GuildWarRecord.EndOf(season);
        if (call.Now >= GuildWarRecord.BeginOf(season) && call.Now < counted)
            return new(eGuildDominationState.SeasonCalculate, Begins: counted);
        // No war reaches into the next season.
        if (call.Now < seasonEnd && call.Now + call.Server.Options.WarMatching + War.Length > seasonEnd)
            return new(eGuildDominationState.SeasonEnd, Begins: seasonEnd + SeasonCounting);
        // The only way to a phase in which MaySignUp holds: the other Apply, from PhaseOfRunning,
        // has IsJoined set.
        if (record.Today < GuildWarRecord.WarsADay)
            return new(eGuildDominationState.Apply);

        // After the day's last war its outcome stays in sight, and with it the lobby's other pages.
        var tomorrow = DateTime.SpecifyKind(call.Now.Date.AddDays(1), DateTimeKind.Utc);
        // Without a war, or with one whose Winner is 0, there's no side to show as winner, so the
        // lobby gets only the countdown to tomorrow.
        if (war is not { Winner: not 0 })
            return new(eGuildDominationState.Battle, Begins: tomorrow);
        var course =
            war.Winner == call.Info.GuildNo ? eGuildDominationCurrentState.FastWin : eGuildDominationCurrentState.FastLose;
        // The war shown here is settled, so Show counts nobody on its islands and doesn't use its
        // End, and Join doesn't take it for an overlap.
        return new(eGuildDominationState.Battle, IsJoined: true, war, course, tomorrow);
    }

    /// <summary>A guild that has signed up waits for half the time, and is matched in the other half.</summary>
    static Phase PhaseOfRunning(Call call, War war)
    {
        // Begin itself already belongs to the battle. It's also passed on as Begins, which then
        // lies in the past, so no countdown runs.
        if (war.Begin <= call.Now)
            return new(eGuildDominationState.Battle, IsJoined: true, war, eGuildDominationCurrentState.Battle, war.Begin);
        // With 60 seconds of matching, 40 seconds before Begin still give Apply, while 30 or fewer
        // give Match.
        var isMatching = war.Begin - call.Now <= call.Server.Options.WarMatching / 2;
        // The war is handed on even before it begins: Join needs it to refuse a second sign-up,
        // and Show to find the end. The rival is kept back by Show, which names an enemy only in
        // Battle.
        return new(
            isMatching ? eGuildDominationState.Match : eGuildDominationState.Apply,
            IsJoined: true,
            war,
            Begins: war.Begin
        );
    }

    /// <summary>
    /// One side of the lobby. It's called for the enemy too, so it goes by guildNo and must not
    /// read the caller's own guild.
    /// </summary>
    static _Guild_Domination_Lobby_Info Show(Call call, long guildNo, War? war)
    {
        var guild = Guild.Of(call.Store, guildNo);
        var record = GuildWarRecord.Of(call, guildNo);
        var master = guild.Members.Find(member => member.Position == eGuildPosition.Master);
        // A guild without a master gets an empty name and level 0. DailyPlayYn comes from the
        // record's count for today, but PlayYn only from whether a war was passed in, and without
        // one the game score is 0.
        return new _Guild_Domination_Lobby_Info
        {
            GuildNo = guildNo,
            GuildName = guild.Info.Name,
            GuildLevel = guild.Level(call),
            EmblemId = guild.Info.EmblemId,
            GuildMasterName = master is null ? "" : new Portrait(call, master.No).Info.UserName,
            GuildMasterLevel = master is null ? 0 : new Portrait(call, master.No).Level,
            League = GuildWarRecord.LeagueOf(call, record.Score),
            GuildRank = GuildWarRecord.RankOf(call, guildNo),
            Score = record.Score,
            WinCnt = record.Wins,
            LoseCnt = record.Losses,
            DailyPlayYn = (byte)(record.Today > 0 ? 1 : 0),
            PlayYn = (byte)(war is null ? 0 : 1),
            NowGameScore = war?.Score(call, guildNo) ?? 0,
        };
    }

    /// <summary>The records of those who have acted and are still members, the best first.</summary>
    static IEnumerable<_Guild_Domination_User_Action> Warriors(Call call, War war, long guildNo = 0) =>
        war
            .Warriors.Where(warrior =>
                call.Store.FindAccount(warrior.Key)!.Info.GuildNo is var own
                && (guildNo == 0 ? war.Guilds.Contains(own) : own == guildNo)
            )
            .Select(warrior =>
            {
                // Membership is judged by the account's present guild, so one who has left since
                // is no longer listed; guildNo 0 stands for both sides. The number and map key are
                // written into the war's own record, not a copy, each time the sequence is run
                // through. That does no harm when it's repeated, as the values are the same.
                warrior.Value.Actions.UserNo = warrior.Key;
                warrior.Value.Actions.MapKey = war.No.ToString();
                return warrior.Value.Actions;
            })
            .OrderByDescending(deeds => deeds.Point);
}
