/*
 * Tests how the client matches answers to requests: who is called back, what is sent again after a
 * loss, and what a refusal or a stale answer may change. Some tests let the server in the same
 * process answer; others make up the answer or drop a request with Lose, as if the line had
 * broken. They share static state, namely the protocol's callback slots, the request to be
 * retried, the packet number and the client's list of waiting requests. That list is read right
 * after a request, before waiting lets the answer in.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>
/// xUnit makes a new instance for each test and each row of data, so the base constructor gives
/// every case its own server and a reset player.
/// </summary>
public class RequestTests : OnlineTest
{
    /// <summary>Everything that the screens count, as the account has it now.</summary>
    static string Numbers =>
        string.Join(
            ' ',
            Account
                .unitDatas.Values.OrderBy(hero => hero.unitNo)
                .Select(hero => $"{hero.unitNo}:{hero.unitTableID}:{hero.unitGrade}:{hero.unitLevel}:{hero.isLockUnit}")
        )
        + $" | {string.Join(' ', Enum.GetValues<EWalletType>().Select(Player.playerWallet.GetUserReource))}"
        + $" | {string.Join(' ', Account.stageTeamDatas.Select(team => string.Join(',', team.AllUnitNos)))}"
        + $" | {Account.lastPlayTeamLeaderUnitNo}";

    /// <summary>What a client hears that loads the account anew.</summary>
    static void AgreesWithServer()
    {
        // Kept as text before loading, because the load writes over the account that Numbers
        // reads.
        var mine = Numbers;
        var loaded = false;
        Game.REQ_LoadUserInfo(() => loaded = true, NetGlobalData.Suid);
        Until(() => loaded);
        Assert.Equal(mine, Numbers);
    }

    [Fact]
    public void Both_sides_agree_after_each_step_and_after_a_break()
    {
        LogIn();
        Assert.Equal("Ada", Account.userNick);
        Assert.NotEmpty(Account.unitDatas);

        // The first hero is passed over, and the two taken go into places 0 and 1 of the team.
        var heroes = Account.unitDatas.Keys.Skip(1).Take(2).ToArray();
        var slots = heroes
            .Select(
                (hero, slot) =>
                    new _TEAM_INFO
                    {
                        TeamType = (byte)eTeamType.STAGE_6,
                        TeamSlot = (byte)slot,
                        UnitNo = hero,
                    }
            )
            .ToList();
        Assert.True(Ask((ok, no) => Game.REQ_UpdateTeamInfo(ok, no, slots, eTeamType.STAGE_6)));
        // The same team goes by STAGE_6 in the request and by Team_6 in the account.
        Assert.Equal(heroes[0], Account.GetStageTeamData(ETeamArray.Team_6)[0]);
        AgreesWithServer();

        Assert.True(Ask((ok, no) => Game.Req_UnitLockReq(ok, no, heroes[1], true)));
        Assert.True(Account.FindUnitData(heroes[1])!.isLockUnit);
        AgreesWithServer();

        var offers = Assert.IsType<SummonListRes>(Ask((ok, no) => Game.RequestSummonList(ok, no))).listSummon;
        Assert.NotEmpty(offers);

        // The new server gets the same folder and port, so the second login finds the account only
        // if it was stored.
        Restart();
        LogIn();
        AgreesWithServer();
        // Checked apart from the comparison, which would also hold if both sides had forgotten the
        // lock.
        Assert.True(Account.FindUnitData(heroes[1])!.isLockUnit);
    }

    [Fact]
    public void A_server_that_comes_back_goes_on_with_the_session()
    {
        LogIn();
        // No login follows: the request below goes out with the session from before the break.
        Restart();
        Assert.IsType<SummonListRes>(Ask((ok, no) => Game.RequestSummonList(ok, no)));
    }

    /// <summary>The lobby waits for it.</summary>
    [Theory]
    [InlineData(ResultCode.eNOT_EXIST_BILLING_GOODS, true)]
    [InlineData(ResultCode.Fail, false)]
    public void Every_refusal_of_packages_is_heard(ResultCode code, bool isOff)
    {
        var isHeard = false;
        // Set by hand, as this test doesn't log in. Missing goods then switch the packages off,
        // while a plain failure leaves them on; the failure callback is due in both cases.
        Player.IsCashProductOnOffCheck = true;
        Game.RequestPackageProductInfo(null, () => isHeard = true, ePackageCate.PACKAGE_MONTHLY_1);
        Answer(new ShopGoodsPackageRes(), code);
        Assert.Equal((true, isOff), (isHeard, Player.IsCashProductOff));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Different_requests_made_together_each_hear_their_own_answer(bool isLost)
    {
        LogIn();
        var heard = new List<string>();
        // Takes the category from a hero's table row, so the rating request names one that exists.
        var category = UGameTableManager.Instance.GetUnitTable(701)!.max_level_category_id;
        Game.RequestSummonList(answer => heard.Add($"summons {answer.GetType().Name}"), null);
        Game.Req_UnitRatingReq(answer => heard.Add($"rating {answer.GetType().Name}"), null, category);
        if (isLost)
        {
            // The oldest waiting request is the summon list, so the loss hits the first of the two
            // and the second has to keep its place behind it.
            Lose(AWebClientModule.instance!.client.Waiting.First());
            Game.REQ_Retry();
        }
        Until(() => !Game.AwaitsAnswer);
        Assert.Equal(["summons SummonListRes", "rating UnitRatingRes"], heard);
        // The slots have to be free again once both answers are in.
        Assert.False(Game.IsUsingDelegate);
    }

    /// <summary>Each of two like requests gets what it has asked for.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Like_requests_made_together_each_hear_their_own_answer(bool isLost)
    {
        // Both answers have the same type, so just the name inside shows whose answer reached
        // which callback.
        LogIn();
        var heard = new List<string>();
        Game.SearchUserRequest(answer => heard.Add(((UserSearchRes)answer).User.UserName), null, "Clover");
        Game.SearchUserRequest(answer => heard.Add(((UserSearchRes)answer).User.UserName), null, "Hazel");
        Assert.True(Game.IsUsingDelegate);
        if (isLost)
        {
            Lose(AWebClientModule.instance!.client.Waiting.First());
            Game.REQ_Retry();
        }
        Until(() => !Game.AwaitsAnswer);
        Assert.Equal(["Clover", "Hazel"], heard);
        Assert.False(Game.IsUsingDelegate);
    }

    [Fact]
    public void Who_waits_for_an_answer_goes_on_when_a_later_one_has_overtaken_it()
    {
        var overtaken = Game.RequestSummonList(null, null);
        Game.RequestWorldMapInfo(null, null);
        Assert.True(overtaken.KeepWaiting);
        // Answers the request made last, the map. The summon list gets no answer at all, yet
        // whoever waits for it has to be let go.
        Answer(new StageWorldMapRes(), ResultCode.Success);
        Assert.False(overtaken.KeepWaiting);
    }

    [Fact]
    public void An_answer_of_which_nobody_could_hear_is_an_error()
    {
        // Announced before the call that causes it. The answer comes without a request, so no
        // callback can be found for it.
        ExpectError("EmptyRes: it has no row");
        Game.Receive(new EmptyRes(), ResultCode.Fail);
    }

    [Fact]
    public void Tutorial_steps_saved_together_count_each_for_its_tutorial()
    {
        LogIn();
        // Both tutorials count as started, but just this one's step 5 is saved: its last argument
        // is true, while step 6 goes with false.
        Game.RequestTutorialUpdate(_ => { }, null, 1, 5, true);
        Game.RequestTutorialUpdate(null, null, 2, 6, false);
        Until(() => !Game.AwaitsAnswer);
        Assert.Equal([1, 2], Player.startedTutorialIDList);
        Assert.Equal([5], Player.savedTutorialStepIdList);
    }

    /// <summary>Screens may ask who waits, by the kind of callback.</summary>
    [Fact]
    public void The_callback_slots_tell_who_waits()
    {
        UGameProtocol.NonParamDelegate plain = () => { };
        UGameProtocol.OnParamDelegate one = _ => { };
        UGameProtocol.IParamDelegate number = _ => { };
        // The clock check has slots of its own and the login uses those for numbers; neither makes
        // IsUsingDelegate true.
        Game.RequestServerTime(one, plain);
        Game.REQ_Login(number, number, "Ada", new _HV_CHANNEL_INFO());
        Assert.Equal((one, plain), (Game.onSuccessOneRes_KestrinTimeSync, Game.onFailNoneRes_KestrinTimeSync));
        Assert.Equal((number, number), (Game.onSuccessOneIntRes, Game.onFailOneIntRes));
        Assert.False(Game.IsUsingDelegate);
        Game.Req_UnitCommentLikeReq(plain, one, 1);
        Assert.Equal((plain, one), (Game.onSuccessNoneRes, Game.onFailOneRes));
        Assert.True(Game.IsUsingDelegate);
        // Empties the slots that IsUsingDelegate looks at; the login's slot for numbers stays
        // filled.
        Game.ClearDelegate();
        Assert.False(Game.IsUsingDelegate);
        Assert.Equal(number, Game.onSuccessOneIntRes);
    }

    /// <summary>A tutorial saves its step right after the click that it asked for; the lobby's batch may come at any time.</summary>
    [Fact]
    public void What_comes_in_between_takes_nobodys_callback()
    {
        LogIn();
        var heard = new List<string>();
        Game.RequestSummonList(answer => heard.Add($"first {answer.GetType().Name}"), null);
        // An answer that nobody asked for arrives while the summon list is awaited. It must not
        // use up the waiting callback.
        Game.Receive(new GuideAchieveRes(), ResultCode.Success);
        Assert.Empty(heard);
        Game.RequestTutorialUpdate(null, null, 1, 2, false);
        Until(() => !Game.AwaitsAnswer);

        Game.RequestSummonList(_ => heard.Add("cleared"), null);
        // The request is still answered, but its callback is gone, so "cleared" must not turn up
        // in the list.
        Game.ClearDelegate();
        Until(() => !Game.AwaitsAnswer);
        Assert.Equal(["first SummonListRes"], heard);
        Assert.False(Game.IsUsingDelegate);
    }

    [Fact]
    public void A_lost_purchase_is_paid_once_and_what_is_asked_meanwhile_follows_it()
    {
        LogIn();
        _USER_INFO stored = null!;
        // Keeps the server's own record, so later reads see what the server has charged. The
        // client isn't told of the 200 rubies.
        Server.Game.Run(() => (stored = Server.Game.Store.FindAccount(NetGlobalData.Suid)!.Info).FreeRuby = 200);
        var heard = new List<string>();
        Game.REQ_SummonReq(_ => heard.Add("heroes"), null, 10, false, 0);
        // Lets the client work once by hand to send the purchase, without the waiting loop that
        // would also deliver the answer.
        AWebClientModule.instance!.client.Process();
        // The server has done it, but the line breaks before the player hears of that.
        Assert.True(SpinWait.SpinUntil(() => Server.Game.Run(() => stored.FreeRuby) == 150, 20_000));
        Lose(Assert.IsType<SummonReq>(Assert.Single(AWebClientModule.instance.client.Waiting)));
        var hero = Account.unitDatas.Keys.First();
        // Sent at once, the lock would take the purchase's number.
        Game.Req_UnitLockReq(() => heard.Add("lock"), null, hero, true);
        Game.RequestServerTime(_ => heard.Add("clock"), null);
        // The lock and the clock check are held back behind the lost purchase, so nothing is under
        // way.
        Assert.False(Game.AwaitsAnswer);
        Game.REQ_Retry();
        // A second retry must not send the purchase twice: it costs 50, so 200 rubies have to end
        // at 150 and not at 100.
        Game.REQ_Retry();
        Until(() => heard.Count == 3);
        Assert.Equal(["heroes", "lock", "clock"], heard);
        Assert.Equal(150, stored.FreeRuby);
        Assert.Null(Game.retryReqProtocol);
    }

    [Fact]
    public void After_a_request_was_given_up_others_are_sent_again()
    {
        LogIn();
        Game.RequestSummonList(null, null);
        Lose(Assert.Single(AWebClientModule.instance!.client.Waiting));
        // Clearing this gives the lost request up. If it still counted as pending, the lock below
        // would be held back behind it.
        Game.retryReqProtocol = null;
        Assert.True(Ask((ok, no) => Game.Req_UnitLockReq(ok, no, Account.unitDatas.Keys.First(), true)));
    }

    [Fact]
    public void A_lost_clock_check_that_nobody_waits_for_is_repeated_by_itself()
    {
        LogIn();
        // Puts the client's clock in the year 2000, so a year after 2010 proves that the server's
        // time has arrived.
        Player.SetNowTimeDistance(new DateTime(2000, 1, 1), 0);
        Game.RequestServerTime(null, null);
        // Without a callback nobody is kept waiting, so no indicator is due.
        Assert.False(Game.NeedsIndicator);
        Lose(Assert.Single(AWebClientModule.instance!.client.Waiting));
        Until(() => Player.GetNowTime().Year > 2010, "the server's time");
        Assert.Null(Game.retryReqProtocol);
    }

    [Fact]
    public void A_result_that_waited_behind_a_lost_clock_check_is_sent_again_by_itself()
    {
        LogIn();
        var client = AWebClientModule.instance!.client;
        Game.RequestServerTime(null, null);
        Game.RequestPuzzleEnd(null, null, new StagePuzzleEndReq());
        Lose(client.Waiting.First());
        // Nobody has called REQ_Retry, and yet both requests wait again in their first order, with
        // the clock check ahead of the result.
        Assert.Equal([Packet.KestrinTimeSyncReq, Packet.StagePuzzleEndReq], client.Waiting.Select(request => request.Packet));
    }

    /// <summary>
    /// Holds up each frame for at least 20 milliseconds.
    /// </summary>
    sealed class SlowFrame : Component
    {
        public override void OnFrame() => Thread.Sleep(20);
    }

    [Fact]
    public void What_an_answer_opens_has_begun_its_motion_when_it_is_drawn()
    {
        // Starts the world anew, so the player's reset and the connection made by the base
        // constructor have to be repeated.
        World.Start(new WorldSettings { Repeatable = false });
        ULocalPlayer.Reset();
        Connect();
        LogIn();
        // Long enough for the answer to come in the frame in which its request was made.
        new SceneObject("slow").Add<SlowFrame>();
        TweenPosition? opened = null;
        Vector3? drawn = null;
        // Keeps the value from the first drawing in which the window exists; later drawings don't
        // replace it.
        World.AddWork(Stage.Drawing, () => drawn ??= opened?.Value);
        Game.RequestSummonList(
            _ =>
            {
                opened = new SceneObject("window").Add<TweenPosition>();
                opened.From = Vector3.UnitX;
            },
            null
        );
        Until(() => drawn != null, "the window");
        // The window must first be drawn at the start of its motion, the From that the callback
        // has set.
        Assert.Equal(Vector3.UnitX, drawn);
    }

    /// <summary>
    /// Imitates a broken line. Reset has to come before the time-out is reported: a clock check is
    /// sent again from within that report, and a later Reset would wipe it out.
    /// </summary>
    static void Lose(Protocol request)
    {
        AWebClientModule.instance!.client.Reset();
        AWebClientModule.instance.OnProcessTimeOut(request);
    }

    [Fact]
    public void An_ended_session_reaches_no_callback()
    {
        // Success and failure set the same flag, so either callback would fail the test.
        var told = false;
        Game.RequestSummonList(_ => told = true, () => told = true);
        var request = Assert.Single(AWebClientModule.instance!.client.Waiting);
        AWebClientModule.instance.client.Reset();
        Answer(1, ResultCode.eSESSION_TIMEOUT, new SummonListRes(), request);
        Assert.False(told);
        // The callbacks stay in their slots; the end of a session doesn't clear them.
        Assert.True(Game.IsUsingDelegate);
    }

    [Fact]
    public void A_refused_account_ends_the_way_in()
    {
        LogIn();
        var heroes = Account.unitDatas.Count;
        var told = false;
        Game.REQ_LoadUserInfo(() => told = true, NetGlobalData.Suid);
        var request = Assert.Single(AWebClientModule.instance!.client.Waiting);
        AWebClientModule.instance.client.Reset();
        // Uses the expected packet number, so the refusal is handled and not dropped as stale.
        Answer(NetGlobalData.PacketNo, ResultCode.Fail, new LoadUserInfoRes(), request);
        Assert.False(told);
        Assert.False(Game.IsUsingDelegate);
        // The refused answer is empty, and the heroes loaded before must outlast it.
        Assert.Equal(heroes, Account.unitDatas.Count);
    }

    /// <summary>
    /// Goes through the web client module, where the packet number is checked. The inherited Answer
    /// hands its message straight to the protocol and takes no number.
    /// </summary>
    static void Answer(int number, ResultCode result, Protocol message, Protocol request) =>
        AWebClientModule.instance!.OnProcess(
            new ReqAndRes(new ProtocolReq { Protocol = request })
            {
                Res = new ProtocolRes
                {
                    PacketNo = (uint)number,
                    Result = result,
                    Protocol = message,
                },
            }
        );

    [Fact]
    public void A_request_made_in_a_callback_keeps_its_own_callbacks()
    {
        LogIn();
        var second = false;
        // The second request fills the slots while the first callback is still running. Clearing
        // them after that callback would lose the inner one.
        Game.RequestSummonList(_ => Game.RequestSummonList(_ => second = true, null), null);
        Until(() => second, "the second answer");
        Assert.False(Game.IsUsingDelegate);
    }

    [Fact]
    public void A_refusal_reaches_who_waits_and_changes_nothing()
    {
        LogIn();
        // Another player's hero: nothing may change.
        var before = Numbers;
        // False comes from the failure callback, so this also shows that the refusal was heard.
        Assert.False(Ask((ok, no) => Game.Req_UnitLockReq(ok, no, 1, true)));
        Assert.Equal(before, Numbers);
    }

    /// <summary>
    /// With 5 expected, answer 9 is taken and the next number is 6, one more than expected and not
    /// 10. Answer 4 is late: a clock check is still taken, anything else is dropped, and the number
    /// stays 5 in both cases.
    /// </summary>
    [Theory]
    [InlineData(5, 9, false, true, 6)]
    [InlineData(5, 4, true, true, 5)]
    [InlineData(5, 4, false, false, 5)]
    public void Stale_answers_are_dropped(int expected, int number, bool isClockCheck, bool taken, int after)
    {
        NetGlobalData.PacketNo = expected;
        // Serves as a marker: an answer that is taken clears it, and a dropped one leaves it in
        // place.
        Game.retryReqProtocol = new EmptyProtocol();
        if (isClockCheck)
            Answer(
                number,
                ResultCode.Success,
                new KestrinTimeSyncRes { KestrinDateTime = Clock.UtcNow },
                new KestrinTimeSyncReq()
            );
        else
            Answer(number, ResultCode.Success, new UpdateTeamInfoRes(), new UpdateTeamInfoReq());
        Assert.Equal(taken, Game.retryReqProtocol == null);
        Assert.Equal(after, NetGlobalData.PacketNo);
    }
}
