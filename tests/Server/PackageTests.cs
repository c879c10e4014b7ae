/*
 * Tests what goods packages pay out and how long a purchase limit lasts, by playing an account
 * through simulated days. Requests go through a Player, whose Ask fails the test unless the server
 * reports success, while server.Change works on the account directly, to prepare state or count
 * mails. After server.Pass has moved the clock, the player logs in anew before asking again.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class PackageTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    static List<_EXACHIEVE_INFO> Progress(Player player, ePackageCate package) =>
        player.Ask<ShopGoodsPackageRes>(new ShopGoodsPackageReq { ShopPackageCate = package }).ExAchieve;

    /// <summary>
    /// Nine visits are more than the parcel pays for. A day apart they earn seven presents and the
    /// last one, 8 in all; two days apart the gaps cost the last one, which leaves 7.
    /// </summary>
    [Theory]
    [InlineData(1, 8)]
    [InlineData(2, 7)]
    public void TheWeeksParcelPaysEachVisitOnceAndItsLastPresentOnlyWithoutGaps(int daysApart, int presents)
    {
        var player = server.LogIn();
        server.Change(player, call => call.Info._listPackageInfo.RemoveAll(held => held.GoodsId != 525));
        for (var visit = 0; visit < 9; visit++)
        {
            player = server.LogIn();
            player.Load();
            player.Ask<AttendanceInfoRes>(new AttendanceInfoReq());
            // Asked twice within one visit, because the repeat must not add a present to the
            // counts below.
            player.Ask<AttendanceInfoRes>(new AttendanceInfoReq());
            server.Pass(TimeSpan.FromDays(daysApart));
        }
        player = server.LogIn();
        Assert.Equal(
            presents,
            Progress(player, ePackageCate.PACKAGE_7_DAY)
                .Count(state => state.exAchieveId > 1300 && state.exAchieveId < 1400 && state.progressType == 2)
        );
        server.Change(
            player,
            call =>
            {
                Assert.Equal(presents, call.Account.Mails.Count(mail => mail.RecvType == eMailRecv.SHOP));
                call.Goals.Changed();
                // Seven in both cases: the additional present of the unbroken run does not raise
                // this tally.
                Assert.Equal(7, call.Get<Tally>().Count(Goal.Package, 0, eAchieveDailyType.ACHIEVE_DAILY_TYPE_NONE));
            }
        );
    }

    [Fact]
    public void AnAccountFromBeforeTheParcelsGetsThemAtItsNextVisit()
    {
        var player = server.LogIn();
        server.Change(player, call => call.Info._listPackageInfo.Clear());
        player.Ask<AttendanceInfoRes>(new AttendanceInfoReq());
        server.Change(player, call => Assert.Equal(2, call.Account.Mails.Count(mail => mail.RecvType == eMailRecv.SHOP)));
    }

    [Fact]
    public void TheLevelPackagePaysNothingToWhoDoesNotOwnIt()
    {
        var player = server.LogIn();
        server.Change(
            player,
            call =>
            {
                call.Info.Exp = 1_000_000;
                // The entry is planted by hand, so that only the missing package can stand in the
                // way of the claim.
                call.Info._listExAchieveInfo.Add(new _EXACHIEVE_INFO { exAchieveId = 501, progressType = 1 });
            }
        );
        player.Refused(ResultCode.eEXACHIEVE_NOT_PREREQUISITE, new ExAchieveRewardReq { listTableId = [501] });
        Assert.DoesNotContain(Progress(player, ePackageCate.PACKAGE_LEVEL_UP), state => state.exAchieveId == 501);
    }

    [Fact]
    public void APackagesLimitHoldsUntilTheMonthEnds()
    {
        var player = server.LogIn();
        var now = DateTime.MinValue;
        server.Change(
            player,
            call =>
            {
                call.Info.FreeRuby = 1000;
                now = call.Now;
            }
        );
        // Goes to noon on the first of next month: from 17 March 09:30 back to 1 March, on to 1
        // April 12:00, a span of 15 days and 2.5 hours. Twenty days later is then still the same
        // month, and 31 days later the next one, whatever the month's length.
        server.Pass(now.Date.AddDays(1 - now.Day).AddMonths(1).AddHours(12) - now);
        var buy = new ShopGoodsBuyResultReq { GoodsId = 514 };
        player = server.LogIn();
        for (var n = 0; n < 3; n++)
            player.Ask<ShopGoodsBuyResultRes>(buy);
        server.Pass(TimeSpan.FromDays(20));
        player = server.LogIn();
        player.Load();
        player.Refused(ResultCode.eSHOP_BUY_COUNT_OVER, buy);
        server.Pass(TimeSpan.FromDays(11));
        // Four purchases at 30 take 120 from the 1000, so the refused one has cost nothing.
        Assert.Equal(880, server.LogIn().Ask<ShopGoodsBuyResultRes>(buy).UserBase.FreeRuby);
    }
}
