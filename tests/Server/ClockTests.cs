/*
 * Checks that moving the server's clock, and above all taking a move back, neither costs a player
 * anything nor pays twice. xUnit builds a new instance for every test case, so each has its own
 * server and logged-in player. Tests prepare state inside server.Change, where a Call reaches the
 * account directly, then move time with server.Pass and look again through player.Ask, as a client
 * would. Some questions change state themselves, such as the attendance one behind VisitPays, so
 * their order matters.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

/// <summary>The machine's clock is set forward and back.</summary>
public sealed class ClockTests : IDisposable
{
    readonly TestServer server = new();
    readonly Player player;

    public ClockTests() => player = server.LogIn();

    public void Dispose() => server.Dispose();

    int Mails() => player.Ask<LoadMailListRes>(new LoadMailListReq()).mail.Count;

    /// <summary>
    /// Asking is itself the visit: the first question of a new day can answer true, and a repeat on
    /// that day answers false. Each call therefore uses up the day's payment.
    /// </summary>
    bool VisitPays() =>
        player.Ask<AttendanceInfoRes>(new AttendanceInfoReq()).listAttendanceInfo.Exists(running => running.IsFirst);

    [Fact]
    public void LettersOfAnEarlierMomentExpireFromThenOn() =>
        server.Change(
            player,
            call =>
            {
                Send(call);
                Send(call.At(call.Now.AddDays(-10)));
                // The last two letters are the ones just sent, in sending order; the account may
                // hold others before them. Index 0 was sent now and index 1 ten days earlier, so
                // expiries counted from each call's own moment differ by exactly ten days.
                var expires = call.Account.Mails[^2..].ConvertAll(mail => mail.DelDateTime);
                Assert.Equal(TimeSpan.FromDays(10), expires[0] - expires[1]);

                static void Send(Call call) => call.Post.Send(call.Account, eMailRecv.EVENT, eTableType.ITEM, Items.Gold, 1);
            }
        );

    [Fact]
    public void YearThatIsTakenBackCostsNothing()
    {
        server.Pass(TimeSpan.FromDays(365));
        Assert.Equal(0, Mails());
        Assert.True(VisitPays());
        player.Ask<SummonRes>(new SummonReq { summonId = 30 });
        var asked = player.Ask<FriendSearchRes>(new FriendSearchReq()).RecommendUser[0].UserNo;
        player.Ask<FriendInviteRes>(new FriendInviteReq { RequestUserNo = asked });
        server.Change(
            player,
            call =>
            {
                // Both staminas are emptied while the clock is a year ahead. If they counted on
                // from that moment, nothing would refill for a year after the clock returns.
                foreach (var kind in (eStaminaType[])[eStaminaType.Adventure, eStaminaType.DragonRaid])
                    call.Staminas.Pay(kind, call.Staminas[kind].Qty, ResultCode.Fail);
            }
        );

        server.Pass(TimeSpan.FromDays(-365));
        Assert.Contains(player.Ask<LoadMailListRes>(new LoadMailListReq()).mail, mail => mail.RecvType == eMailRecv.NOTIFY);
        // The last paid visit now lies a year in the future. It must neither pay again at once nor
        // block payment until that date: one more day is enough, as asserted below.
        Assert.False(VisitPays());
        var friends = player.Ask<FriendListRes>(new FriendListReq()).Friends;
        Assert.Equal(eFriendState.FRIEND, friends.Find(friend => friend.nUserNo == asked)?.nState);
        server.Pass(TimeSpan.FromDays(1));
        Assert.Equal(61, player.Load().StageStamina);
        Assert.Equal(3, player.Ask<StageWorldMapRes>(new StageWorldMapReq()).DragonRaidStamina.Qty);
        Assert.True(VisitPays());
        player.Ask<SummonRes>(new SummonReq { summonId = 30 });
    }

    [Fact]
    public void AFullBoxKeepsItsPresentsWhenTheClockWasAhead()
    {
        server.Change(
            player,
            call =>
            {
                // The amount 77 marks this letter for the last assertion. It is sent first, so the
                // 300 letters after it are what could push it out.
                call.Post.Send(call.Account, eMailRecv.NOTIFY, eTableType.ITEM, Items.Ruby, 77);
                for (var letter = 0; letter < 300; letter++)
                    call.Post.Send(call.Account, eMailRecv.FRIEND, eTableType.ITEM, Items.FriendshipPoint, 10);
            }
        );
        server.Pass(TimeSpan.FromDays(100));
        Assert.Equal(0, Mails());
        // The restart happens while the clock is ahead, so the account is loaded at a moment when
        // its letters are out of date.
        server.Restart();
        player.LogIn("Ada");
        server.Pass(TimeSpan.FromDays(-100));
        Assert.Contains(player.Ask<LoadMailListRes>(new LoadMailListReq()).mail, mail => mail.ItemQty == 77);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(100)]
    public void ExpeditionsTakeNoLongerWhenTheClockIsSetBack(int days)
    {
        TimeSpan? left = null;
        server.Change(player, Check);
        server.Pass(TimeSpan.FromDays(-days));
        server.Change(player, Check);

        // The first run stores the remaining time and the second compares with it, which works
        // because left is captured from outside. The end must move with the clock: set back 100
        // days, it has to lie 100 days earlier too.
        void Check(Call call)
        {
            var area = Expedition.Of(call).Cards[^1];
            left ??= area.EndDateTime - call.Now;
            Assert.Equal(left, area.EndDateTime - call.Now);
        }
    }

    [Theory]
    [InlineData(1.99)]
    [InlineData(3)]
    public void WhatAnExpeditionHasFinishedStaysSoWhenTheClockIsSetBack(double days)
    {
        server.Change(
            player,
            call =>
            {
                var cards = Expedition.Of(call).Cards;
                cards[0].CardId = 1001;
                Expedition.Produce(call, cards[0]);
                var area = cards[^1];
                area.CardStatusType = eCardStatusType.EXPLORE;
                area.EndDateTime = call.Now.AddHours(1);
                call.Get<Expedition>().Trips[area.CardNo] = new Trip();
                call.Info.FreeRuby = 100;
            }
        );
        server.Pass(TimeSpan.FromDays(2));
        var full = player.Ask<ExpeditionCardRes>(new ExpeditionCardReq()).Card;
        Assert.Equal(
            (eCardStatusType.CREATE_COMPLETE, eCardStatusType.EXPLORE_COMPLETE),
            (full[0].CardStatusType, full[^1].CardStatusType)
        );
        // With 1.99 days the clock stands about 14 minutes after the start, before the area's hour
        // is over; with 3 it stands a day before the start. Either way the finished state has to
        // hold against the clock.
        server.Pass(TimeSpan.FromDays(-days));
        Assert.Equal(full[0].ResourceQty, player.Ask<ExpeditionCardRes>(new ExpeditionCardReq()).Card[0].ResourceQty);
        Assert.Equal(100, player.Ask<ExpeditionEndAreaRes>(new ExpeditionEndAreaReq { CardNo = full[^1].CardNo }).User.FreeRuby);
    }

    [Fact]
    public void WaitsOfHoursDontBecomeDaysWhenTheClockIsSetBack()
    {
        DateTime NextGoods() => player.Ask<TimeShopNextRenewalTimeRes>(new TimeShopNextRenewalTimeReq()).NextRenewalTime[1];

        var next = NextGoods();
        server.Pass(TimeSpan.FromDays(5));
        Assert.True(NextGoods() > next.AddDays(4));
        var asked = player.Ask<FriendSearchRes>(new FriendSearchReq()).RecommendUser[0].UserNo;
        player.Ask<FriendInviteRes>(new FriendInviteReq { RequestUserNo = asked });
        player.Ask<ChangePvpMatchListRes>(new ChangePvpMatchListReq { IsFree = true });
        // The boss is held by the test and not by the account, so the same object is asked before
        // and after the move.
        var boss = new GuildRaid.Boss { Fighter = asked };
        server.Change(
            player,
            call =>
            {
                boss.Since = call.Now;
                Assert.True(boss.IsFought(call));
            }
        );
        server.Pass(TimeSpan.FromDays(-5));
        Assert.Equal(next, NextGoods());
        server.Change(player, call => Assert.False(boss.IsFought(call)));
        Assert.Equal(server.Clock.Now, player.Ask<PvpUserRes>(new PvpUserReq()).ChangeMatchListTime);
        var friends = player.Ask<FriendListRes>(new FriendListReq()).Friends;
        Assert.Equal(eFriendState.FRIEND, friends.Find(friend => friend.nUserNo == asked)?.nState);
    }

    [Theory]
    [InlineData(10, 1)]
    [InlineData(40, 0)]
    public void TheMonthsEventIsAnnouncedOnceToWhoComesRegularly(int pause, int expected)
    {
        int Pictures() =>
            player
                .Ask<AttendanceInfoRes>(new AttendanceInfoReq())
                .listAttendanceInfo.Count(running => running.ExposureType == eExposureType.EXPOSURE_EXTRA);

        var now = server.Clock.Now;
        // Moves to the 25th of the next month: from 2 March, where Clock starts, that is 54 days,
        // to 25 April. Ten days more give 5 May and forty give 4 June. Both lie in a new month,
        // but the longer pause gets no announcement.
        server.Pass(new DateTime(now.Year, now.Month, 1).AddMonths(1).AddDays(24) - now.Date);
        Assert.Equal(0, Pictures());
        server.Pass(TimeSpan.FromDays(pause));
        Assert.Equal(expected, Pictures());
        server.Pass(TimeSpan.FromDays(1));
        Assert.Equal(0, Pictures());
    }

    [Fact]
    public void YesterdayPaysNoSecondTime()
    {
        Assert.True(VisitPays());
        var mails = Mails();
        // The steps add up to offsets of -1, 0, -2 and 0 days, so two earlier days are visited and
        // today is visited twice more.
        foreach (var days in (int[])[-1, 1, -2, 2])
        {
            server.Pass(TimeSpan.FromDays(days));
            Assert.False(VisitPays());
        }
        Assert.Equal(mails, Mails());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void GoingBackAndForthRefillsAndResetsNothing(int days)
    {
        server.Change(
            player,
            call =>
            {
                call.Goals.Did(Goal.SignIn, times: 5);
                Puzzle.Ladder(call).Raise(player.UserNo, 999);
                RaidRecord.Of(call).Fights = 2;
            }
        );
        server.Pass(TimeSpan.FromDays(-days));
        server.Change(
            player,
            call =>
            {
                // Paying 3 empties the stamina on the earlier day. The move forward merely returns
                // to the starting moment, so it must not count as time for refilling.
                call.Staminas.Pay(eStaminaType.DragonRaid, 3, ResultCode.Fail);
                AssertKept(call);
            }
        );
        server.Pass(TimeSpan.FromDays(days));
        server.Change(player, AssertKept);

        void AssertKept(Call call)
        {
            call.Snapshot();
            Assert.Equal(0, call.Staminas[eStaminaType.DragonRaid].Qty);
            Assert.Equal(5, call.Get<Tally>().Count(Goal.SignIn, 0, eAchieveDailyType.ACHIEVE_DAILY_TYPE_DAY));
            Assert.Equal(999, Puzzle.Ladder(call).Scores.GetValueOrDefault(player.UserNo));
            Assert.Equal(2, RaidRecord.Of(call).Fights);
        }
    }
}
