/*
 * Plays player-versus-player matches and league seasons against a test server, as ada and in some
 * tests also as Ben. SetTeams has to come before a match; Start then returns a token, and Win or
 * End reports the result with it, while a test that drops the token leaves the match open. Moving
 * the server's clock past a week's end turns the season, after which the tests compare scores,
 * counts and rewards. xUnit builds a new instance for each test case, so server and ada aren't
 * shared between cases.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class VersusTests : IDisposable
{
    readonly TestServer server = new();
    readonly Player ada;

    public VersusTests() => ada = server.LogIn();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Puts all of ada's heroes into each given team, in slots 0, 1, 2 and so on. A hero gained
    /// later is missing until this runs again.
    /// </summary>
    void SetTeams(params eTeamType[] teams)
    {
        var heroes = ada.Load()._listUnitInfo;
        foreach (var team in teams)
            ada.Ask<UpdateTeamInfoRes>(
                new UpdateTeamInfoReq
                {
                    teamType = team,
                    updateTeam =
                    [
                        .. heroes.Select((hero, slot) => new _TEAM_INFO { TeamSlot = (byte)slot, UnitNo = hero._nUnitNo }),
                    ],
                }
            );
    }

    PvpUserRes Look(_PVP_LEAGUE? league = null) => ada.Ask<PvpUserRes>(new PvpUserReq { League = league ?? new() });

    /// <summary>
    /// Attacks the first rival who hasn't been fought yet; First throws when none is left. Callers
    /// pass a special team together with its league.
    /// </summary>
    string Start(eTeamType team = eTeamType.PVP, _PVP_LEAGUE? league = null)
    {
        var rival = Look(league).MatchList.First(rival => rival.MatchStatus == eMatchStatus.None);
        var match = new PvpMatchReq
        {
            League = league ?? new(),
            TargetUserNo = rival.UserNo,
            IsBot = rival.IsBot,
            SelectedTeamType = team,
        };
        return ada.Ask<PvpMatchRes>(match).token;
    }

    /// <summary>
    /// Fights in the ordinary league, so the PVP team has to be set. Returns ada's score after the
    /// win, not the points gained.
    /// </summary>
    int Win() => ada.Ask<PvpResultRes>(new PvpResultReq { token = Start(), resultType = ePvpResultType.WIN }).score;

    /// <summary>
    /// Moves the clock a week at a time until the group is on the schedule, and not at all if it's
    /// open already. The group has to come round, or the loop won't end. Seasons may pass in here.
    /// </summary>
    _PVP_LEAGUE WaitFor(int group, int number)
    {
        while (ada.Ask<PvpScheduleRes>(new PvpScheduleReq()).nowSchedule.LeagueGroup != group)
            server.Pass(TimeSpan.FromDays(7));
        return new() { LeagueGroup = group, LeagueNumber = number };
    }

    /// <summary>
    /// The token of the first match is dropped, so the next Look finds that rival marked Lose. Win
    /// has to find another one with status None.
    /// </summary>
    [Fact]
    public void AMatchThatWasLeftIsListedAsLostAndTheNextRivalCanBeFought()
    {
        SetTeams(eTeamType.PVP, eTeamType.PVP_DEFENSE);
        Start();
        Assert.Single(Look().MatchList, rival => rival.MatchStatus == eMatchStatus.Lose);
        Win();
        Assert.Equal((1, 1), (Look().Pvp.WinCount, Look().Pvp.DefeatCount));
    }

    [Fact]
    public void ASpecialWinCountsForBattlesWinsAndLeagues()
    {
        var league = WaitFor(4, 1);
        SetTeams(eTeamType.PVP_LEAGUE_1, eTeamType.PVP_DEFENSE_LEAGUE_1);
        ada.Ask<PvpResultRes>(
            new PvpResultReq { token = Start(eTeamType.PVP_LEAGUE_1, league), resultType = ePvpResultType.WIN }
        );
        var goals = ada.Ask<AchieveListRes>(new AchieveListReq()).listAchieveInfo;
        Assert.All((int[])[21001, 21003, 22001], id => Assert.Equal(1, goals.Find(goal => goal.achieveId == id)!.qty));
    }

    /// <summary>
    /// What happens first once the week has turned. Claim has no branch in Do, because the test's
    /// own claim then comes first.
    /// </summary>
    public enum First
    {
        Claim,
        Look,
        Visit,
        OthersClaim,
    }

    /// <summary>Both players are on a league's ladder, a minute before Monday.</summary>
    (eTeamType Team, _PVP_LEAGUE League, Player Ben, int Score) Enter(bool isSpecial)
    {
        var league = isSpecial ? WaitFor(4, 1) : new();
        var team = isSpecial ? eTeamType.PVP_LEAGUE_1 : eTeamType.PVP;
        SetTeams(eTeamType.PVP, eTeamType.PVP_DEFENSE, eTeamType.PVP_LEAGUE_1, eTeamType.PVP_DEFENSE_LEAGUE_1);
        var ben = server.LogIn("Ben");
        ben.Ask<PvpUserRes>(new PvpUserReq { League = league });
        // Ladders are keyed by group times ten plus number: league 4, 1 has ladder 41, and the
        // empty league has ladder 0.
        var number = 10 * league.LeagueGroup + league.LeagueNumber;
        server.Change(ben, call => call.Store.World.Get<Ladders>().All[number].Raise(ben.UserNo, 1100));
        // Stops in the last minute of the week, so that two more minutes reach the next season.
        // From Wednesday 10:00 UTC the step is 4 days, 13 hours and 59 minutes, to Sunday 23:59.
        server.Pass(Tally.Week(server.Clock.Now.UtcDateTime).AddDays(7).AddMinutes(-1) - server.Clock.Now.UtcDateTime);
        return (team, league, ben, End(Start(team, league), ePvpResultType.WIN));
    }

    int End(string token, ePvpResultType result) =>
        ada.Ask<PvpResultRes>(new PvpResultReq { token = token, resultType = result }).score;

    int Tries()
    {
        var tries = 0;
        server.Change(ada, call => tries = call.Staminas[eStaminaType.SpecialPvp].Qty);
        return tries;
    }

    /// <summary>What may turn a ladder before the player claims the season's reward.</summary>
    void Do(First first, Player ben)
    {
        if (first == First.Look)
            Look();
        if (first == First.Visit)
            ada.Ask<VisitUserInfoRes>(new VisitUserInfoReq { UserNo = ben.UserNo });
        if (first == First.OthersClaim)
            ben.Ask<PvpRewardRes>(new PvpRewardReq());
    }

    /// <summary>
    /// The match is left on Sunday at 23:59 and noticed at 00:01 on a Monday, that same night or
    /// three weeks later. Whichever request comes first, the defeat belongs to the closed season
    /// and the new one starts at zero.
    /// </summary>
    [Theory]
    [InlineData(false, First.Claim, 0)]
    [InlineData(false, First.Claim, 3)]
    [InlineData(false, First.Look, 0)]
    [InlineData(false, First.Visit, 0)]
    [InlineData(false, First.OthersClaim, 0)]
    [InlineData(true, First.Claim, 0)]
    [InlineData(true, First.Claim, 3)] // the same league is open again
    [InlineData(true, First.Look, 0)]
    [InlineData(true, First.Look, 3)]
    [InlineData(true, First.OthersClaim, 0)]
    [InlineData(true, First.OthersClaim, 3)]
    public void AMatchLeftBeforeMondayIsLostInItsOwnSeason(bool isSpecial, First first, int weeksLater)
    {
        var (team, league, ben, won) = Enter(isSpecial);
        Start(team, league);
        server.Pass(TimeSpan.FromDays(7 * weeksLater) + TimeSpan.FromMinutes(2));
        var tries = Tries();
        Do(first, ben);

        var score = ada.Ask<PvpRewardRes>(new PvpRewardReq()).History.Single().Score;
        // A defeat costs 1 to 40 points: after a win that led to 1020, the closed season has to
        // show 980 to 1019.
        Assert.InRange(score, won - 40, won - 1);
        Assert.Equal(tries, Tries());
        var now = Look(isSpecial ? WaitFor(4, 1) : league).Pvp;
        Assert.Equal((0, 0), (now.WinCount, now.DefeatCount));
        Assert.True(Win() > 1000);
        Assert.False(ada.Ask<PvpRewardRes>(new PvpRewardReq()).IsShowReward);
    }

    /// <summary>
    /// Here the token is kept and reported a minute after midnight. The win still raises the old
    /// season's score, even if Ben's claim came in between.
    /// </summary>
    [Theory]
    [InlineData(false, First.Claim)]
    [InlineData(false, First.OthersClaim)]
    [InlineData(true, First.Claim)]
    [InlineData(true, First.OthersClaim)]
    public void AMatchThatEndsAfterMidnightCountsForItsSeason(bool isSpecial, First first)
    {
        var (team, league, ben, before) = Enter(isSpecial);
        var token = Start(team, league);
        server.Pass(TimeSpan.FromMinutes(2));
        Do(first, ben);

        var won = End(token, ePvpResultType.WIN);
        Assert.InRange(won, before + 1, before + 40);
        var goals = ada.Ask<AchieveListRes>(new AchieveListReq()).listAchieveInfo;
        // The late win and the one in Enter both belong to last week, so this count stays at 0.
        Assert.Equal(0, goals.Find(goal => goal.achieveId == 22001)!.qty);
        Assert.Equal(won, ada.Ask<PvpRewardRes>(new PvpRewardReq()).History.Single().Score);
        Assert.Equal(0, Look().Pvp.WinCount);
        Assert.Equal(first != First.OthersClaim, ben.Ask<PvpRewardRes>(new PvpRewardReq()).IsShowReward);
    }

    /// <summary>
    /// The turn of the season takes ada from 2000 to 1500. She leaves her first match at that
    /// score, so the settled result lies 1 to 40 below 1500, although Ben claims before she is
    /// back.
    /// </summary>
    [Fact]
    public void ASeasonsFirstMatchThatEndsLateIsSettledFromTheScoreAtItsStart()
    {
        var (_, _, ben, _) = Enter(isSpecial: false);
        server.Change(ada, call => call.Store.World.Get<Ladders>().All[0].Raise(ada.UserNo, 2000));
        server.Pass(TimeSpan.FromDays(7));
        ada.Ask<PvpRewardRes>(new PvpRewardReq());
        Assert.Equal(1500, Look().Pvp.Score);
        Start();
        server.Pass(TimeSpan.FromMinutes(2));
        Do(First.OthersClaim, ben);
        Assert.InRange(ada.Ask<PvpRewardRes>(new PvpRewardReq()).History.Single().Score, 1460, 1499);
    }

    /// <summary>
    /// Ben claims every week while ada is away. Her open match is then dropped without a defeat:
    /// the score stays at what Enter won, the next season counts none, and reading the reward
    /// leaves her tries alone.
    /// </summary>
    [Fact]
    public void AMatchLeftSeasonsAgoBlocksNothing()
    {
        var (team, league, ben, won) = Enter(isSpecial: true);
        Start(team, league);
        for (var week = 0; week < 4; week++)
        {
            server.Pass(TimeSpan.FromDays(7));
            ben.Ask<PvpRewardRes>(new PvpRewardReq());
        }
        var tries = Tries();
        Assert.Equal(won, ada.Ask<PvpRewardRes>(new PvpRewardReq()).History.Single().Score);
        Assert.Equal(0, Look(WaitFor(4, 1)).Pvp.DefeatCount);
        Assert.Equal(tries, Tries());
    }

    public enum Update
    {
        LocksLeague,
        RemovesLeague,
        RemovesRivals,
    }

    /// <summary>
    /// The tables change while a match is open. Claiming, looking and fighting in the ordinary
    /// league have to go on working, though the match's league or rival is locked or can't be found
    /// any more.
    /// </summary>
    [Theory]
    [InlineData(true, Update.LocksLeague)]
    [InlineData(true, Update.RemovesLeague)]
    [InlineData(true, Update.RemovesRivals)]
    [InlineData(false, Update.RemovesRivals)]
    public void AMatchLeftBeforeAnUpdateBlocksNothing(bool isSpecial, Update update)
    {
        var (team, league, _, _) = Enter(isSpecial);
        // Two unfought bots are needed: the first is fought and left, the second is tried from the
        // outdated list after the update.
        var bots = Look(league).MatchList.FindAll(rival => rival is { IsBot: true, MatchStatus: eMatchStatus.None });
        PvpMatchReq Fight(_PVP_USER_FOR_MATCH_LIST rival) =>
            new()
            {
                League = league,
                TargetUserNo = rival.UserNo,
                IsBot = true,
                SelectedTeamType = team,
            };
        ada.Ask<PvpMatchRes>(Fight(bots[0]));
        var tables = server.Game.Tables;
        var row = tables.GetSpecialPVPTableList().Find(row => row.sp_league_group == 4 && row.sp_league_number == 1)!;
        if (update == Update.LocksLeague)
            row.sp_league_lock = 1;
        if (update == Update.RemovesLeague)
            row.sp_league_group = 9;
        if (update == Update.RemovesRivals)
            foreach (var bot in tables.GetPVPBotTableList().Concat<UTable_Bot>(tables.GetSpecialPVPBotTableList()))
                bot.id += 1000;

        // The player still sees the old list.
        if (update == Update.RemovesRivals)
            ada.Refused(ResultCode.eINVALID_PVP_OPPONENT_USER, Fight(bots[1]));
        ada.Ask<PvpRewardRes>(new PvpRewardReq());
        Look();
        // The clock hasn't moved since the match began, so the same season still counts the defeat
        // against a vanished rival.
        if (update == Update.RemovesRivals)
            Assert.Equal(1, Look(league).Pvp.DefeatCount);
        Win();
    }

    /// <summary>
    /// The guest hero stands in all three league teams and can still be sold, without the teams
    /// being lost. They go when the week turns, although no match was fought and no reward is due.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASpecialLeaguesTeamKeepsNoHeroAndEndsWithItsSeasonThoughNothingIsPaid(bool isNewLogin)
    {
        eTeamType[] teams = [eTeamType.PVP_LEAGUE_1, eTeamType.PVP_LEAGUE_1_2, eTeamType.PVP_DEFENSE_LEAGUE_1];
        Look(WaitFor(4, 1));
        var guest = 0L;
        server.Change(ada, call => guest = call.Gifts.AddHero(711)._nUnitNo);
        SetTeams(teams);
        ada.Ask<ItemSellRes>(new ItemSellReq { ItemType = 2, listItemNo = [guest] });
        Visit();
        Assert.Equal(teams, Kept());

        server.Pass(TimeSpan.FromDays(7));
        Visit();
        Assert.Empty(Kept());
        Assert.False(ada.Ask<PvpRewardRes>(new PvpRewardReq()).IsShowReward);

        // The season's end has to be noticed on loading the account as well as when a running game
        // asks for the schedule.
        void Visit()
        {
            if (isNewLogin)
                ada.Load();
            else
                ada.Ask<PvpScheduleRes>(new PvpScheduleReq());
        }

        List<eTeamType> Kept()
        {
            List<eTeamType> kept = [];
            server.Change(ada, call => kept = [.. call.Info._listTeamInfo.Select(place => (eTeamType)place.TeamType).Distinct()]);
            // Intersect keeps the order of its first list, so the comparison with teams checks the
            // stored order too.
            return [.. kept.Intersect(teams)];
        }
    }

    /// <summary>
    /// Three weeks with Ben's visits and a restart lie between the win and the claim. The first
    /// week's score has to survive both, and it's paid once.
    /// </summary>
    [Fact]
    public void ASeasonsRewardWaitsWhileTheLadderTurns()
    {
        SetTeams(eTeamType.PVP, eTeamType.PVP_DEFENSE);
        var score = Win();
        var ben = server.LogIn("Ben");
        for (var week = 0; week < 3; week++)
        {
            server.Pass(TimeSpan.FromDays(7));
            ben.Ask<PvpUserRes>(new PvpUserReq());
        }
        server.Restart();
        var later = server.LogIn();
        Assert.Equal(score, later.Ask<PvpRewardRes>(new PvpRewardReq()).History.Single().Score);
        Assert.False(later.Ask<PvpRewardRes>(new PvpRewardReq()).IsShowReward);
    }

    [Fact]
    public void ANewcomerStandsInTheRankingAndDefencesMoveTheScore()
    {
        var around = ada.Ask<PvpRankRes>(new PvpRankReq()).pvpRank;
        Assert.Equal(0, around.Single(line => line.userNo == ada.UserNo).rank);
        SetTeams(eTeamType.PVP, eTeamType.PVP_DEFENSE);
        var score = Win();
        server.Pass(TimeSpan.FromHours(6));
        var now = Look();
        var hasHeld = now.NewPvpDefenseResult.DefenseInfo.Single().PvpStatus == eMatchStatus.Win;
        // Either outcome is accepted, but the score has to follow it, up after a held defence and
        // down after a lost one. An unchanged score gives a sign of 0 and fails.
        Assert.Equal(hasHeld ? 1 : -1, Math.Sign(now.Pvp.Score - score));
    }

    /// <summary>
    /// The day without a defence team isn't made up for: the list is still empty right after the
    /// team is set, and holds one attack six hours later.
    /// </summary>
    [Fact]
    public void NobodyHasAttackedBeforeThereIsADefenceTeam()
    {
        Look();
        server.Pass(TimeSpan.FromDays(1));
        Look();
        SetTeams(eTeamType.PVP_DEFENSE);
        Assert.Empty(Look().NewPvpDefenseResult.DefenseInfo);
        server.Pass(TimeSpan.FromHours(6));
        Assert.Single(Look().NewPvpDefenseResult.DefenseInfo);
    }

    [Fact]
    public void AllRivalsKeepToTheirLeaguesRulesAndHaveTheirOwnNames()
    {
        UGameTableManager tables = null!;
        server.Change(ada, call => tables = call.Tables);
        foreach (var row in tables.GetSpecialPVPTableList())
        {
            var league = row.IsSpecialPVP() ? WaitFor(row.sp_league_group, row.sp_league_number) : new();
            if (row.sp_league_lock != 0)
            {
                ada.Refused(ResultCode.eSPECIAL_PVP_TEAM_JOIN_ERROR, new PvpUserReq { League = league });
                continue;
            }
            var rivals = Look(league).MatchList;
            Assert.True(rivals.Count >= 6);
            Assert.Distinct(rivals.Select(rival => rival.UserName));
            var teams = rivals.Select(rival =>
                rival.Unit.ConvertAll(hero => new LeagueHero(tables.GetUnitTable(hero._nUnitId)!, hero._nUltimateGrade))
            );
            Assert.All(teams, team => Assert.True(VersusRules.MayStart(VersusRules.Of(tables, row), team), $"league {row.id}"));
        }
    }

    /// <summary>
    /// The ids are slots in order, with the leader first: league 41 takes 701, 711 but not 711,
    /// 701. An id without a unit row, such as 0, becomes an empty slot, which is accepted in the
    /// middle but not in front.
    /// </summary>
    [Theory]
    [InlineData(11, true, 111, 0, 121)] // one realm
    [InlineData(11, false, 111, 211)]
    [InlineData(11, false, 0, 111)]
    [InlineData(13, true, 2521, 2525, 701)] // two versions of one hero
    [InlineData(13, false, 2521, 701)]
    [InlineData(13, false, 2521, 2522)]
    [InlineData(23, false, 702)] // fully awakened
    [InlineData(41, true, 701, 711)] // this leader
    [InlineData(41, false, 711, 701)]
    [InlineData(43, true, 701, 711)] // this hero anywhere
    [InlineData(43, false, 701, 721)]
    public void ATeamStartsOnlyUnderItsLeaguesRules(int league, bool mayStart, params int[] units) =>
        server.Change(
            ada,
            call =>
            {
                var rules = VersusRules.Of(call.Tables, call.Tables.GetSpecialPVPTable(league));
                var team = units.Select(id => call.Tables.GetUnitTable(id) is { } row ? new LeagueHero(row, 0) : null);
                Assert.Equal(mayStart, VersusRules.MayStart(rules, [.. team]));
            }
        );
}
