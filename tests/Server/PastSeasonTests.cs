/*
 * Tests that rewards of finished raids and guild wars reach the player once, however late she
 * comes, and that old wars shrink in the store. Each test scores through server.Change while a
 * season runs, moves the clock past its end, and then sends ordinary requests, since the payment
 * shows in their answers or in the account's mails. Some restart the server in between, so what is
 * still owed has to survive that too.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>What stays of the weeks that are over.</summary>
public sealed class PastSeasonTests : IDisposable
{
    readonly TestServer server = new();
    readonly Player ada;

    /// <summary>
    /// xUnit runs this before each test, so every one starts with its own server and with Ada in a
    /// guild, which the guild raid and war calls below rely on.
    /// </summary>
    public PastSeasonTests()
    {
        ada = server.LogIn();
        server.Change(
            ada,
            call => Guild.Of(call.Store, call.Store.World.Get<Guilds>().Find("NightShift")).Add(call.Account, call.Now)
        );
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void RaidRewardsWaitForAPlayerWhoOnlyComesToTheGuild()
    {
        server.Change(
            ada,
            call =>
            {
                RegionRaid.Ladder(call).Raise(ada.UserNo, 5000);
                var guild = Guild.Of(call);
                GuildRaid.Of(call, guild).Score(guild.Require(call), 1000);
            }
        );
        for (var week = 0; week < 3; week++)
        {
            server.Pass(TimeSpan.FromDays(7));
            // Asks only about the guild, so neither raid's reward is collected while the weeks go
            // by.
            ada.Ask<GuildInfoRes>(new GuildInfoReq());
        }
        server.Restart();
        server.LogIn();

        // The restart makes a new handshake necessary; LogIn replaces both keys and sets the
        // packet number back, on the same Player.
        var region = ada.LogIn("Ada").Ask<StageDragonRaidRewardRes>(new StageDragonRaidRewardReq());
        Assert.Equal((true, 5000), (region.IsShowReward, region.History.Score));
        // The first answer has used up the reward, so the same question now shows none. The guild
        // raid below follows the same rule.
        Assert.False(ada.Ask<StageDragonRaidRewardRes>(new StageDragonRaidRewardReq()).IsShowReward);
        Assert.True(ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq()).ShowRewardYN);
        Assert.False(ada.Ask<StageGuildRaidListRes>(new StageGuildRaidListReq()).ShowRewardYN);
    }

    [Fact]
    public void WhoeverLeavesTheGuildGetsTheBoxOfTheLastRaid()
    {
        server.Change(
            ada,
            call =>
            {
                var guild = Guild.Of(call);
                var raid = GuildRaid.Of(call, guild);
                raid.Score(guild.Require(call), 1000);
                raid.Stars = 100;
            }
        );
        // Nobody has looked at the raid since it ended.
        server.Pass(TimeSpan.FromDays(7));
        // Leaving is the first request after the raid's end, so it has to settle the raid itself
        // while Ada's membership can still be found.
        ada.Ask<GuildEscapeRes>(new GuildEscapeReq());
        server.Change(ada, call => Assert.Single(call.Account.Mails, mail => mail.RecvType == eMailRecv.GUILD_RAID_REWARD));
    }

    [Fact]
    public void EachSeasonOfWarsIsPaidOnceAlsoToWhoIsAwayForTheNextOneOrLeavesTheGuild()
    {
        // Change takes a callback without a result, so the count comes out through a captured
        // variable.
        int Letters()
        {
            var count = 0;
            server.Change(
                ada,
                call =>
                    count = call.Account.Mails.Count(mail => mail is { RecvType: eMailRecv.GUILD_DOMINATION_SEASON, ItemId: 74 })
            );
            return count;
        }
        void FightASeason() =>
            server.Change(
                ada,
                call =>
                {
                    // The win has to be noted before the clock moves, so that it belongs to the
                    // season that is then ended. An hour past that end, the next call plays in the
                    // following season.
                    GuildWarRecord.Of(call, call.Info.GuildNo).Note(call, eDominationDailyResultType.WIN, null, 5, 0);
                    server.Clock.Now = GuildWarRecord.EndOf(GuildWarRecord.SeasonRow(call)).AddHours(1);
                }
            );
        FightASeason();
        FightASeason();
        // Two seasons are over, but the passing of time alone sends nothing; the letters come with
        // Ada's own requests.
        Assert.Equal(0, Letters());
        ada.Ask<GuildInfoRes>(new GuildInfoReq());
        Assert.True(ada.Ask<GuildDominationInfoRes>(new GuildDominationInfoReq()).DominationRewardYn);
        Assert.Equal(1, Letters());

        server.Restart();
        ada.LogIn("Ada").Ask<GuildEscapeRes>(new GuildEscapeReq());
        // The second letter comes with leaving the guild, after a restart, and the first is not
        // sent again.
        Assert.Equal(2, Letters());
    }

    [Fact]
    public void ARaidThatAnOlderServerHasPaidIsNotPaidAgain()
    {
        void Fight() => server.Change(ada, call => RegionRaid.Ladder(call).Raise(ada.UserNo, 5000));
        // Asks three times and counts the answers that show a reward, so 1 means paid once and not
        // repeated, and 0 means not paid at all.
        int Rewards() =>
            Enumerable.Range(0, 3).Count(_ => ada.Ask<StageDragonRaidRewardRes>(new StageDragonRaidRewardReq()).IsShowReward);
        Fight();
        server.Pass(TimeSpan.FromDays(7));
        server.Change(
            ada,
            call =>
            {
                // Marks the ended season as paid while its result still lies among the unpaid
                // ones. The mark has to win, which the 0 below shows; the next season's fight is
                // paid as usual.
                call.Get<RaidRecord>().Rewarded = RegionRaid.Ladder(call).LastSeason;
                Assert.Single(call.Store.World.Get<SeasonResults>().Unpaid);
            }
        );
        Assert.Equal(0, Rewards());
        Fight();
        server.Pass(TimeSpan.FromDays(7));
        Assert.Equal(1, Rewards());
    }

    [Fact]
    public void OldWarsDoNotFillTheSavedGames()
    {
        var wars = new List<long>();
        for (var day = 0; day < 12; day++)
        {
            ada.Ask<GuildDominationLobbyRes>(new GuildDominationLobbyReq());
            server.Change(ada, call => wars.Add(War.Of(call)!.No));
            server.Pass(TimeSpan.FromDays(1));
        }
        server.Change(
            ada,
            call =>
            {
                // Every war must still be found by its number, or this line throws; an old one
                // loses only its tiles. FindAll keeps the order of days, so the last two kept can
                // be compared with the last two played.
                var kept = wars.FindAll(no => War.Find(call.Store, no)!.Tiles.Count > 0);
                Assert.Equal(wars[^2..], kept.TakeLast(2));
                // Two for each of the rivals.
                Assert.InRange(kept.Count, 2, 2 * Guild.All(call.Store).Count());
            }
        );
    }
}
