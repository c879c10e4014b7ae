using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class NeighbourTests
{
    [Theory]
    [InlineData("english", "Hazel")]
    [InlineData("korean", "헤이즐")]
    public void NeighboursMoveInWhereSomebodyLivesAlready(string language, string name)
    {
        var folder = Directory.CreateTempSubdirectory("kestrin-server-").FullName;
        try
        {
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
                Assert.False(Neighbours.Of(server.Game.Store).Contains(server.Game.Store.FindAccount(name)!.No));
                foreach (var captain in steps.Keys.Select(no => server.Game.Store.FindAccount(no)!.Info))
                {
                    Assert.Matches("^\\w{2,12}$", captain.UserName);
                    // The client drops heroes whose level doesn't fit their experience.
                    Assert.All(
                        captain._listUnitInfo,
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
            Directory.Delete(folder, true);
        }
    }
}
