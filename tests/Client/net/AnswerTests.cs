/*
 * Checks what the client does with the server's answers. Some tests log in or send a request and
 * feed its answer in with Answer, others hand Game.Receive an answer that nobody asked for. The
 * outcome is read from the account, the game or a counter.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class AnswerTests : OnlineTest
{
    sealed class Achievements : Component, ITakesRefusal<UnitGradeAchieveListRes>
    {
        public int Refusals;

        public void TakeRefusal(UnitGradeAchieveListRes answer, ResultCode code) => Refusals++;
    }

    [Fact]
    public void The_account_knows_its_own_number_after_the_login()
    {
        LogIn();
        Assert.NotEqual(0, Account.userNo);
        Assert.Equal(NetGlobalData.Suid, Account.userNo);
    }

    [Fact]
    public void A_refusal_reaches_the_screen_only_when_nobody_waits()
    {
        var screen = new SceneObject("Screen").Add<Achievements>();
        // The waiting request takes the first refusal through its own callback, so the component
        // hears nothing. The second has no request before it and goes to the component.
        Game.RequestUnitBookInformationAchievement(null, () => { }, 1);
        Answer(new UnitGradeAchieveListRes(), ResultCode.Fail);
        Assert.Equal(0, screen.Refusals);
        Game.Receive(new UnitGradeAchieveListRes(), ResultCode.Fail);
        Assert.Equal(1, screen.Refusals);
    }

    [Fact]
    public void A_stone_that_the_account_lacks_is_not_asked_for()
    {
        var refusals = 0;
        Game.Req_EquipOrbReq(_ => { }, () => refusals++, 1, 404, 0);
        Game.Req_UnequipOrbReq(_ => { }, () => refusals++, 404);
        // Both calls are refused on the spot, and no request is left waiting for an answer.
        Assert.Equal((2, false), (refusals, Game.IsUsingDelegate));
    }

    [Fact]
    public void The_versus_record_forgets_the_last_match_s_token()
    {
        Account.pvpData.token = "old";
        Game.Receive(new PvpUserRes { Pvp = new() { Score = 5 } }, ResultCode.Success);
        Assert.Equal(("", 5), (Account.pvpData.token, Account.pvpData.pvpScore));
    }

    [Fact]
    public void Claimed_achievements_are_reported_even_when_the_screen_fails()
    {
        ExpectError("the screen fails");
        var answer = new AchieveRewardRes();
        // The callback's exception ends up as a logged error and doesn't keep the answer from
        // being stored in achieveRewardRes.
        Game.Req_AchieveReward([1], _ => throw new InvalidOperationException("the screen fails"), null);
        Answer(answer, ResultCode.Success);
        Assert.Same(answer, Game.achieveRewardRes);
    }
}
