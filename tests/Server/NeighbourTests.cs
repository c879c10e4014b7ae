/*
 * Checks that the statistics and votes the server shows differ from place to place and from hero
 * to hero, and that its 41 neighbour accounts fit in beside an account and a guild that exist
 * already. The first test asks everything through a logged-in player. The second fills a store on
 * disk, closes it, starts a server on the same folder and inspects the game inside Run.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class NeighbourTests
{
    [Fact]
    public void StatisticsAndVotesVary()
    {
        using var server = new TestServer();
        var player = server.LogIn();
        var places = ((int[])[10101, 10102, 20010, 30201])
            .Select(id => player.Ask<RecommendTeamInfoRes>(new RecommendTeamInfoReq { StatisticsTableId = id }).RecommendTeamList)
            .ToList();
        foreach (var shares in places.Select(teams => teams.ConvertAll(team => team.Ratio)))
        {
            // Ten shares that equal their own distinct, descending order are strictly falling: 9,
            // 7, 7 would shrink to 9, 7 and fail.
            Assert.Equal(10, shares.Count);
            Assert.Equal(shares.Distinct().OrderDescending(), shares);
        }
        Assert.Distinct(places.Select(teams => string.Join(' ', teams.Select(team => team.RecommendTeam[0].UnitId))));

        var raid = player.Ask<RecommendTeamInfoRes>(new RecommendTeamInfoReq { StatisticsTableId = 40001 });
        // A raid's teams come in the second list, with six heroes in each, and the usual list
        // stays empty.
        Assert.Equal((0, 10), (raid.RecommendTeamList.Count, raid.RecommendExTeamList.Count));
        Assert.All(raid.RecommendExTeamList, team => Assert.Equal(6, team.RecommendExTeam.Count));

        // Several pages of the book can lead to the same category, so duplicates go before heroes
        // are counted.
        var heroes = server
            .Game.Tables.GetUnitBookList()
            .Select(page => server.Game.Tables.GetUnitTable(page.id)!.max_level_category_id)
            .Distinct()
            .ToList();
        var votes = heroes.ConvertAll(hero => player.Ask<UnitRatingRes>(new UnitRatingReq { UnitCateID = hero }));
        Assert.Contains(votes, hero => hero.VoteBadCount > hero.VoteGoodCount);
        Assert.Contains(votes, hero => hero.VoteGoodCount > 4 * hero.VoteBadCount);
        var worn = heroes.SelectMany(hero => Worn(hero, eUnitStatisticsType.Orb).OrbStatistics);
        Assert.Contains(worn, set => set.OrbOptionAbility.Count > 1);
        // Fifteen heroes can be awakened, and only those wear emblems.
        Assert.InRange(heroes.Count(hero => Worn(hero, eUnitStatisticsType.Orb_Ex).OrbExStatistics.Count > 0), 15, heroes.Count);

        UnitStatisticsListRes Worn(int hero, eUnitStatisticsType kind) =>
            player.Ask<UnitStatisticsListRes>(new UnitStatisticsListReq { StatisticsType = kind, UnitMaxLevelCateId = hero });
    }

    [Theory]
    [InlineData("english", "Hazel")]
    [InlineData("korean", "헤이즐")]
    public void NeighboursMoveInWhereSomebodyLivesAlready(string language, string name)
    {
        var folder = Directory.CreateTempSubdirectory("kestrin-server-").FullName;
        try
        {
            // The block commits and closes the store before the server opens the folder.
            using (var store = new Store(Path.Combine(folder, "accounts.db")))
            {
                store.NewAccount(name);
                Guild.Found(store, "NightShift");
                store.Commit();
            }
            using var server = LocalServer.Start(
                new ServerOptions
                {
                    Data = folder,
                    Tables = TestServer.Tables,
                    Language = language,
                }
            );
            server.Game.Run(() =>
            {
                var steps = Neighbours.Of(server.Game.Store).Steps;
                Assert.Equal(41, steps.Count);
                // The earlier account is found again, but isn't counted among the neighbours.
                Assert.False(Neighbours.Of(server.Game.Store).Contains(server.Game.Store.FindAccount(name)!.No));
                foreach (var player in steps.Keys.Select(no => server.Game.Store.FindAccount(no)!.Info))
                {
                    // In .NET \w also matches Korean letters, so one pattern serves both
                    // languages; a space would fail.
                    Assert.Matches("^\\w{2,12}$", player.UserName);
                    // The client drops heroes whose level doesn't fit their experience.
                    Assert.All(
                        player._listUnitInfo,
                        hero =>
                            Assert.Equal(
                                hero._nLevel,
                                server
                                    .Game.Tables.GetUnitExpTableList()
                                    .FindLast(row => row.grade == hero._nGrade && row.exp_min <= hero._nExp)!
                                    .level
                            )
                    );
                }
            });
        }
        finally
        {
            // The server is declared inside the try, so it is disposed before its folder is
            // deleted.
            Directory.Delete(folder, true);
        }
    }
}
