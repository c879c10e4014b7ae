/*
 * Plays stages through a logged-in client and checks what the server allows, counts and pays, from
 * ordinary battles to the tower, secret stages and the weekly raid. xUnit builds a new instance
 * for each test case, so the constructor's server, player and stocked account are never shared
 * between cases. A battle takes two requests: entering yields a token, then the clock is moved,
 * and the report carries that token back. Tests prepare or inspect the account directly with
 * server.Change and otherwise speak in requests like a client. Time passes only when a test moves
 * the server's clock.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>Who may enter which stage, and what a result is worth. The clock begins on a Monday.</summary>
public sealed class StageTests : IDisposable
{
    readonly TestServer server = new() { TriesHostileVariants = true };
    readonly Player player;
    /// <summary>
    /// Loaded once, before the constructor changes the account. Tests take unit numbers from it and
    /// read later values, such as experience, from a fresh answer.
    /// </summary>
    readonly List<_UNIT_INFO> heroes;

    public StageTests()
    {
        player = server.LogIn();
        heroes = player.Load()._listUnitInfo;
        server.Change(
            player,
            call =>
            {
                foreach (var opener in (int[])[10061, 10091, 30031])
                    call.Get<StageProgress>().Stars[opener] = 0;
                call.Staminas.Add(eStaminaType.Adventure, 500);
                // The tower test alone enters 31 times (1001 to 1030, then 1002 again), so the
                // stock has to last for a long series.
                call.Staminas.Add(eStaminaType.InfinityTower, 50);
            }
        );
    }

    public void Dispose() => server.Dispose();

    /// <summary>Enters with the first two heroes and gives the report of their victory.</summary>
    StageClearReq Fight(int stage, double claimed = 60, double passed = 30, long guest = 0)
    {
        // The same list goes into the entry and the report; a test that wants them to differ
        // replaces the one in the report.
        List<long> team = [heroes[0]._nUnitNo, heroes[1]._nUnitNo];
        var token = player
            .Ask<StageEnterRes>(
                new StageEnterReq
                {
                    nStageId = stage,
                    listTeamUnitNo = team,
                    nFriendLeaderUnitNo = guest,
                }
            )
            .szToken;
        // The clock moves between entry and report, so the server can compare the claimed time
        // with its own. By default 60 seconds are claimed after 30 have passed, the same double
        // speed as 6 after 3 in VictoryTakesTime.
        server.Pass(TimeSpan.FromSeconds(passed));
        // The report is returned unsent so that a test can still alter it. It lists all linked
        // scenes as cleared, which makes it a victory; an empty list makes it a defeat.
        return new StageClearReq
        {
            nStageId = stage,
            szToken = token,
            nRank = 7,
            fClearTime = claimed,
            listTeamUnitNo = team,
            listClearedZoneId = [.. UTable_StageScene.GetLinkSceneIDs(stage, server.Game.Tables)],
        };
    }

    /// <summary>
    /// Uses the default times, so every win also moves the clock on by 30 seconds.
    /// </summary>
    StageClearRes Win(int stage) => player.Ask<StageClearRes>(Fight(stage));

    /// <summary>
    /// Names no team, so the refusal has to come from the stage's own condition and not from the
    /// heroes.
    /// </summary>
    void IsShut(int stage, ResultCode code = ResultCode.eSTAGE_ACCESS_DENIED) =>
        player.Refused(code, new StageEnterReq { nStageId = stage });

    StageWorldMapRes Map() => player.Ask<StageWorldMapRes>(new StageWorldMapReq());

    /// <summary>
    /// A claim must be finite and long enough, and some time must have passed on the server: 60
    /// claimed after 0 is refused. A negative span is let through, since a clock that was set back
    /// says nothing about the battle.
    /// </summary>
    [Theory]
    [InlineData(0.001, 60, false)]
    [InlineData(60, 0, false)]
    [InlineData(double.PositiveInfinity, 60, false)]
    [InlineData(double.NaN, 60, false)]
    [InlineData(6, 3, true)] // a strong team at double speed
    [InlineData(60, -3600, true)] // the clock was set back during the battle
    public void VictoryTakesTime(double claimed, double passed, bool counts)
    {
        var result = player.Send(Fight(10011, claimed, passed)).Result;
        Assert.Equal(counts ? ResultCode.Success : Refusal.Senseless, result);
        // Clears are kept by stage group, not by stage: 10011 appears under 10000, as 901 does
        // under 900.
        Assert.Equal(counts, player.Load()._dicClearedStage.ContainsKey(10000));
    }

    [Theory]
    [InlineData(eStageType.Daily, 30011)]
    [InlineData(eStageType.Gigant, 30044)]
    [InlineData(eStageType.Weekly, 30030)]
    [InlineData(eStageType.Event, 6001, 6004)]
    public void AVictoryOnTheBackOfTheMapCountsForItsGoal(eStageType type, params int[] goals)
    {
        // Adds two openers to the three from the constructor. An entry with zero stars is enough,
        // no victory is needed.
        server.Change(player, call => call.Get<StageProgress>().Stars[20051] = call.Get<StageProgress>().Stars[30061] = 0);
        var group = Map().DynamicStage.First(open => open.StageType == type).StageGroupID;
        Win(server.Game.Tables.GetStageGroupTable(group)!.GetStageSceneIDs()[0]);
        server.Change(
            player,
            call =>
            {
                // The condition's type and value come from the goal's own table row, so the test
                // asks the tally exactly what the goal asks.
                var rows = goals.Select(goal => call.Tables.GetAchieveTable(goal)!);
                // Where two goals are given, as for Event, a sum of one means that one of them
                // counted the victory and the other did not.
                Assert.Equal(
                    1,
                    rows.Sum(row =>
                        call.Get<Tally>().Count((Goal)row.achieve_condition_type, row.achieve_condition_value, default)
                    )
                );
            }
        );
    }

    /// <summary>Going in beside somebody isn't enough, and the day's guest is as good as a friend.</summary>
    [Fact]
    public void AHelpedVictoryCountsForItsGoal()
    {
        // Won alone, lost with a guest, won with a guest: three reports, of which the last must
        // count, hence the 1 below.
        foreach (var (guest, isWon) in ((long, bool)[])[(0, true), (7, false), (7, true)])
        {
            var report = Fight(10011, guest: guest);
            // Without cleared zones the report is a defeat, although the guest came along.
            report.listClearedZoneId = isWon ? report.listClearedZoneId : [];
            player.Send(report);
        }
        server.Change(player, call => Assert.Equal(1, call.Get<Tally>().Count(Goal.FriendBattle, 0, default)));
    }

    [Fact]
    public void TagHeroLearnsButNobodyWhoStayedAtHome()
    {
        var report = Fight(10011);
        // Heroes 0 and 1 entered, but the report names 0 and 2 and gives hero 1 as the striker.
        // Hero 2 never entered and must get nothing.
        report.listTeamUnitNo = [heroes[0]._nUnitNo, heroes[2]._nUnitNo];
        report.strikerUnitInfo = heroes[1];
        var after = player.Ask<StageClearRes>(report).userInfo._listUnitInfo;
        // The order is that of the account's heroes: the leader and the striker earn 120 each,
        // hero 2 stays at 0.
        Assert.Equal([120, 120, 0], after.Select(hero => hero._nExp));
        // The ranking shows the player's present name.
        server.Change(player, call => call.Store.Rename(call.Account, "Grace"));
        var ranking = player.Ask<StageRecordRankingRes>(new StageRecordRankingReq { StageId = 10011 }).listStageRecord;
        // The record holds the two who fought, the striker in slot 3; hero 2 has no place in it.
        Assert.Equal([0, 3], ranking.Find(record => record.UserName == "Grace")!.listUnit.Select(hero => hero.TeamSlot));
    }

    [Fact]
    public void TheBestTimeOfAStageWithARewardIsPaidOnce()
    {
        // The second number is the count of letters so far. 280 seconds are too slow, 8 earn the
        // letter, and 7 are a better time but bring no second one.
        foreach (var (seconds, paid) in ((int, int)[])[(280, 0), (8, 1), (7, 1)])
        {
            player.Ask<StageClearRes>(Fight(10091, seconds, passed: seconds));
            var letters = player.Ask<LoadMailListRes>(new LoadMailListReq()).mail;
            Assert.Equal(paid, letters.Count(letter => letter.RecvType == eMailRecv.DYNAMIC_STAGE_RANK));
        }
    }

    [Fact]
    public void FirstTutorialIsWonWithoutTimeAndPaysOnce()
    {
        // A claim of 0 seconds is accepted here, while VictoryTakesTime has 0.001 refused for
        // stage 10011.
        var first = player.Ask<StageClearRes>(Fight(901, claimed: 0));
        Assert.Equal(901, first.userInfo._dicClearedStage[900]);
        Assert.DoesNotContain(first.listExAchieveInfo, goal => goal is { exAchieveId: 101, progressType: > 0 });
        // A repeated win still succeeds but gives no rewards and no stage points, and clearing
        // automatically is no way round that.
        var again = player.Ask<StageClearRes>(Fight(901, claimed: 0));
        Assert.Empty(again.Rewards);
        Assert.Equal(first.userInfo.StagePoint, again.userInfo.StagePoint);
        Assert.Empty(player.Ask<StageAutoClearRes>(new StageAutoClearReq { nStageId = 901 }).Rewards);
    }

    [Fact]
    public void TutorialPaysAtItsFirstStepAndInventedOnesAreNotKept()
    {
        // The row is changed in the loaded tables before the first request, so that the tutorial
        // pays exactly one hero and nothing else.
        var row = server.Game.Tables.GetTutorialConditionTable(132)!;
        row.tutorial_table_type_1 = (int)eTableType.UNIT;
        row.tutorial_item_id_1 = 701;
        row.tutorial_item_count_1 = 1;
        row.tutorial_item_count_2 = 0;
        // The account begins with three heroes, so four after every step means that the first step
        // paid and the repeated 1, the 2 and the -1 did not.
        foreach (var step in (int[])[1, 1, 2, -1])
        {
            var answer = player.Ask<TutorialUpdateRes>(new TutorialUpdateReq { nTutorialId = 132, nTutorialStep = step });
            Assert.Equal(4, answer.userInfo._listUnitInfo.Count);
        }
        // An unknown number gets an ordinary answer, but the list below must still hold 132 alone.
        player.Ask<TutorialUpdateRes>(new TutorialUpdateReq { nTutorialId = 987654 });
        Assert.Equal(132, Assert.Single(player.Ask<TutorialListRes>(new TutorialListReq()).TutorialId).nTutorialId);
    }

    [Fact]
    public void TowerIsClimbedFloorByFloor()
    {
        // Each round first finds the next floor shut, then wins the present one, which must open
        // it for the next round.
        for (var floor = 1001; floor < 1030; floor++)
        {
            IsShut(floor + 1);
            Win(floor);
        }
        // The last floor is won outside the loop because the loop would ask for a floor 1031.
        // Floor 1002 then shows that lower floors stay open.
        Win(1030);
        Win(1002);
    }

    [Fact]
    public void DailyDifficultiesOpenInOrder()
    {
        IsShut(12);
        Win(11);
        IsShut(13);
        Win(12);
    }

    [Fact]
    public void OnlyStarsOfTheAdventureCountForTheMapsGifts()
    {
        // An older saved game has counted all stars.
        server.Change(player, call => call.Goals.Reached(Goal.Stars, 20));
        // This victory is worth three stars. The one in daily stage 11 must add none, and the old
        // count of 20 must give way, so 3 is expected and not 6 or 23.
        Win(10011);
        Win(11);
        var gifts = player.Load()._listExAchieveInfo.FindAll(IsForStars);
        // Needed because Assert.All passes on an empty list.
        Assert.NotEmpty(gifts);
        Assert.All(gifts, gift => Assert.Equal(3, gift.qty));

        bool IsForStars(_EXACHIEVE_INFO gift) =>
            server.Game.Tables.GetExAchieveTable(gift.exAchieveId)!.exachieve_condition_type == (int)Goal.Stars;
    }

    [Fact]
    public void GiantsShareTheClearsOfTheDay()
    {
        var giants = Map().DynamicStage.FindAll(open => open.StageType == eStageType.Gigant);
        Assert.Equal(2, giants.Count);
        Assert.Equal(giants[0].DynamicGroupID, giants[1].DynamicGroupID);
        Assert.NotEqual(0, giants[0].ClearStringID);
        // One win over the first giant and two over the second use up the common allowance, so the
        // first is refused after a single win of its own.
        foreach (var giant in (int[])[0, 1, 1])
            Win(giants[giant].StageGroupID + 1);
        IsShut(giants[0].StageGroupID + 1, Refusal.TooEarly);
        // The reset names the second giant and yet frees the first, because both belong to one
        // group. Paid runs before the request is sent and puts the rubies in place.
        player.Ask<DynamicStageClearResetRes>(Paid(new DynamicStageClearResetReq { DynamicID = giants[1].DynamicID }));
        Win(giants[0].StageGroupID + 1);

        Protocol Paid(Protocol request)
        {
            server.Change(player, call => call.Info.FreeRuby = 100);
            return request;
        }
    }

    [Fact]
    public void FriendsSecretStageStaysUntilItsTimeEnds()
    {
        var ben = server.LogIn("Ben");
        server.Change(ben, call => call.Purse.Put(100, 50));
        var opened = ben.Ask<SecretStageOpenRes>(new SecretStageOpenReq { openType = 1, stagePieceId = 100 }).OpenSecretStage;
        // Ben's open stage is not on the map until he is a friend.
        Assert.Empty(Map().SecretStage);
        Befriend(ben.UserNo);
        IsShut(500012);
        // The second stage was shut above; winning the first opens it. Winning the first twice
        // must not close the secret stage.
        foreach (var stage in (int[])[500011, 500011, 500012])
        {
            var report = Fight(stage);
            // Fight knows nothing of secret stages, so the report gets the number of the opened
            // one here.
            report.nSecretStageNo = opened.StageNo;
            player.Ask<StageClearRes>(report);
        }
        Assert.Equal("Ben", Assert.Single(Map().SecretStage).OwnerName);
        // The end itself is already too late: at exactly EndDateTime the stage is shut, and with a
        // different code than a locked one.
        server.Clock.Now = opened.EndDateTime;
        IsShut(500011, ResultCode.eSTAGECLEAR_INVALID_SECRET_NO);
    }

    [Fact]
    public void FriendsSecretStageCostsTheExtraStaminaThatTheClientShows()
    {
        var ben = server.LogIn("Ben");
        server.Change(ben, call => call.Purse.Put(100, 50));
        ben.Ask<SecretStageOpenRes>(new SecretStageOpenReq { openType = 1, stagePieceId = 100 });
        Befriend(ben.UserNo);
        // Ben enters his own stage with opener 0, the friend names Ben as opener and pays 3 more.
        Assert.Equal(Price(ben, openerNo: 0) + 3, Price(player, openerNo: ben.UserNo));

        static int Price(Player who, long openerNo)
        {
            // The price is the difference in stamina around one entry. The clock stands still
            // meanwhile, so no regained stamina blurs it.
            var before = who.Load().StageStamina;
            who.Ask<StageEnterRes>(new StageEnterReq { nStageId = 500011, nOpenerNo = openerNo });
            return before - who.Load().StageStamina;
        }
    }

    [Fact]
    public void NeighbourOpensASecretStageWithinADay()
    {
        Befriend(server.Game.Run(() => server.Game.Store.FindAccount("Hazel")!.No));
        // Goes on by the hour and stops as soon as a stage appears; if none has come after 24
        // hours, Assert.Single fails.
        for (var hour = 0; hour < 24 && Map().SecretStage.Count == 0; hour++)
            server.Pass(TimeSpan.FromHours(1));
        Win(Assert.Single(Map().SecretStage).StageGroupId + 1);
    }

    [Fact]
    public void SecretGaugeRisesBeyondOneOpening()
    {
        // The victory adds 2 to a gauge of 100, which must be neither capped nor emptied there.
        server.Change(player, call => call.Info.StagePoint = 100);
        Assert.Equal(102, Win(10011).userInfo.StagePoint);
    }

    [Fact]
    public void RaidIsSettledAtTheEndOfTheWeekAndTheNextBossComes()
    {
        // A Sunday, one minute before the half hour. Two minutes later, at 23:31 UTC, the season
        // is being settled; another 30 minutes lead to Monday 00:01 and the next boss.
        server.Clock.Now = new DateTime(2026, 3, 8, 23, 29, 0, DateTimeKind.Utc);
        var boss = Map().OpenDragon.Id;
        var token = StartRaid(boss);
        server.Pass(TimeSpan.FromMinutes(2));
        // An Id of 0 means that no raid is open.
        Assert.Equal(0, Map().OpenDragon.Id);
        player.Refused(ResultCode.eDRAGON_RAID_SEASON_CALCULATE_TIME, new StageDragonRaidLobbyReq { nStageId = boss });
        // A raid begun before the settlement may still be reported during it, and its 5000 damage
        // must show in the settled score below.
        player.Ask<StageDragonRaidEndRes>(
            new StageDragonRaidEndReq
            {
                nStageId = boss,
                Token = token,
                Damage = 5000,
            }
        );

        server.Pass(TimeSpan.FromMinutes(30));
        Assert.DoesNotContain(Map().OpenDragon.Id, (int[])[0, boss]);
        var settled = player.Ask<StageDragonRaidRewardRes>(new StageDragonRaidRewardReq());
        Assert.Equal((boss, 5000), (settled.Dragon.Id, settled.History.Score));
    }

    [Fact]
    public void ARaidThatWasPausedOverTheWeeksEndDoesNotHurtTheNextBoss()
    {
        server.Clock.Now = new DateTime(2026, 3, 8, 23, 29, 0, DateTimeKind.Utc);
        var boss = Map().OpenDragon.Id;
        // StartRaid runs while this object is built, before the clock moves, so the token belongs
        // to the old boss.
        var end = new StageDragonRaidEndReq
        {
            nStageId = boss,
            Token = StartRaid(boss),
            Damage = 5000,
        };
        server.Pass(TimeSpan.FromHours(1));
        // Read before the late report is sent, so that the comparison below shows whether the
        // report touched the new boss.
        var next = Map().OpenDragon;
        // The late raid still pays crystals, although it counts for nothing against the new boss.
        Assert.True(player.Ask<StageDragonRaidEndRes>(end).DragonCrystal > 0);

        var lobby = player.Ask<StageDragonRaidLobbyRes>(new StageDragonRaidLobbyReq { nStageId = next.Id });
        Assert.Equal(next.TotalDamage, lobby.Dragon.TotalDamage);
        Assert.Equal((0, 0, 0), (lobby.SlayerRank.Score, lobby.Slayer.TotalDamage, lobby.Slayer.PlayCnt));
        Assert.All(lobby.ListAchieveInfo, goal => Assert.Equal(0, goal.qty));
    }

    [Theory]
    [InlineData(0, 20)]
    [InlineData(34_000_000, 22)]
    [InlineData(67_000_000, 24)]
    [InlineData(100_000_000, 26)]
    public void RaidPaysMoreWithEachThirdOfTheGoal(long everybodys, int pearls)
    {
        var boss = Map().OpenDragon.Id;
        // Sets what the region has done so far. The pay is 20 and grows by 2 at each third of 100
        // million; the player's own 1,024,000 crosses no further third in any case.
        server.Change(player, call => RegionRaid.Of(call).TotalDamage = everybodys);
        var end = new StageDragonRaidEndReq
        {
            nStageId = boss,
            Token = StartRaid(boss),
            Damage = 1_024_000,
        };
        Assert.Equal(pearls, player.Ask<StageDragonRaidEndRes>(end).DragonCrystal);
    }

    string StartRaid(int boss)
    {
        // The start request names no heroes, so the raid team has to be in the account beforehand.
        server.Change(
            player,
            call =>
                call.Info._listTeamInfo.Add(
                    new _TEAM_INFO { TeamType = (byte)eTeamType.DRAGON_RAID_1, UnitNo = heroes[0]._nUnitNo }
                )
        );
        return player.Ask<StageDragonRaidStartRes>(new StageDragonRaidStartReq { nStageId = boss }).szToken;
    }

    /// <summary>
    /// Replaces the player's whole list, so a second call would drop the first friend.
    /// </summary>
    void Befriend(long userNo) =>
        server.Change(player, call => call.Get<Friendships>().Bonds = [Friendships.Bond(call, userNo, eFriendState.FRIEND)]);
}
