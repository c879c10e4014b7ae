/*
 * Checks the odds, prices and limits of summons against a running server. xUnit builds the class
 * anew for each case, so each starts with its own server and a player set to 2000 free rubies.
 * Most tests go through real requests, while `server.Change` reaches into the account for what a
 * request would not give, such as tickets or tutorial steps.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class SummonTests : IDisposable
{
    readonly TestServer server = new();
    readonly Player player;

    public SummonTests()
    {
        player = server.LogIn();
        server.Change(player, call => call.Info.FreeRuby = 2000);
    }

    public void Dispose() => server.Dispose();

    List<_SUMMON> Offers() => player.Ask<SummonListRes>(new SummonListReq()).listSummon;

    SummonRes Summon(int id, bool again = false) => player.Ask<SummonRes>(new SummonReq { summonId = id, isReSummon = again });

    [Theory]
    [InlineData(10, new[] { 0, 0, 85, 13, 2 })]
    [InlineData(1, new[] { 35, 45, 18, 2, 0 })]
    [InlineData(3, new[] { 45, 40, 14, 1, 0 })]
    public void AHundredThousandSummonsKeepTheOdds(int id, int[] percent) =>
        server.Change(
            player,
            call =>
            {
                var grades = new int[5];
                // The draws are taken straight from `SummonDraws`, so nothing is paid or added to
                // the account here.
                foreach (var hero in SummonDraws.Heroes(call, id).Take(100_000))
                    grades[call.Tables.GetUnitTable(hero)!.grade - 1]++;
                // One percent is 1000 draws. The tolerance is a fifth of the expected count, at
                // most 800: 2 percent allows 1600 to 2400, 85 percent allows 84200 to 85800, and 0
                // percent allows none.
                foreach (var (count, share) in grades.Zip(percent))
                    Assert.InRange(count, share * 1000 - Math.Min(share * 200, 800), share * 1000 + Math.Min(share * 200, 800));
            }
        );

    [Fact]
    public void AnEventGivesABonusHeroIsCheaperOnlyWhenRepeatedAndEndsWithItsWeek()
    {
        var ten = Offers().Single(offer => offer is { summonType: 3, tryCount: 10 }).summonId;
        // The first summon costs the full 450 although it claims to be a repeat; the second costs
        // 405, a tenth less.
        var first = Summon(ten, again: true);
        Assert.Equal(11, first.ResultsNo.Count);
        Assert.Equal(1550, first.FreeRuby);
        Assert.Equal(1145, Summon(ten, again: true).FreeRuby);
        server.Pass(TimeSpan.FromDays(7));
        player.Refused(ResultCode.eSUMMON_FAIL, new SummonReq { summonId = ten });
    }

    [Fact]
    public void TheFirstTenAndATutorialsSummonComeOnce()
    {
        var ten = Summon(10011);
        Assert.True(ten.Unit[^1]._nGrade >= 4);
        player.Refused(ResultCode.eSUMMON_FAIL, new SummonReq { summonId = 10011 });
        player.Refused(ResultCode.eSUMMON_FAIL, new SummonReq { summonId = 2000 });
        // Summon 2000 is refused until this step is set, and then leaves the rubies as they were.
        server.Change(player, call => call.Get<TutorialProgress>().Steps[121] = 1);
        Assert.Equal(ten.FreeRuby, Summon(2000).FreeRuby);
        Assert.DoesNotContain(Offers(), offer => offer.summonId is 2000 or 109 or 10011);
    }

    [Theory]
    [InlineData(50, Items.OrbTicket, eSummonCate.Orb)]
    [InlineData(51, Items.EmblemTicket, eSummonCate.Orb)]
    [InlineData(52, Items.CrystalTicket, eSummonCate.Material)]
    public void ATicketBringsOneItem(int id, int ticket, eSummonCate category)
    {
        server.Change(player, call => call.Gifts.Give(eTableType.ITEM, ticket, 1));
        Assert.True(player.Ask<AlarmSummonTicktRes>(new AlarmSummonTicktReq()).IsExist);
        Assert.Equal(category, Summon(id).SummonCate);
        Assert.False(player.Ask<AlarmSummonTicktRes>(new AlarmSummonTicktReq()).IsExist);
        player.Refused(ResultCode.eCOST_NOT_ENOUGH, new SummonReq { summonId = id });
    }
}
