using Kestrin.Client;
using Kestrin.Client.Expedition;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>An answer for which no callback waits still reaches the screen that is open.</summary>
public sealed class UnaskedAnswerTests : ScreenTest
{
    const string ToOrb = "click OrbsOfLeader\nwait detailBtn\nsleep 0.5\nclick 0001thumnail\nsleep 0.5";

    static readonly Dictionary<string, Action<UGameProtocol>> requests = new()
    {
        ["build up"] = game => game.Req_EnchantOrbReq(null, null, Orb),
        ["equip"] = game => game.Req_EquipOrbReq(null, null, Player.netPlayerData.CurrStageTeamData[0], Orb, 0),
        ["versus"] = game => game.Req_PvpUserReq(null, null),
        ["expedition"] = game => game.RequestExpeditionResourceCardOpen(null, null, (int)CARD_DETAIL_TYPE.Gold),
    };

    static long Orb => Player.netPlayerData.orbDatas.Keys.Single();

    [Theory]
    [InlineData("build up", "Ways", null, ToOrb + "\nclick upgradeBtn\nsleep 0.5", "sleep 3\nexpect Supper Orb +1")]
    [InlineData("equip", "Ways", null, ToOrb + "\nexpect 1/300", "sleep 1\nexpect 0/300")]
    [InlineData("versus", "PVPInterMission", 30091, "wait normalBanner\nsleep 0.5", "wait fightBtn")]
    [InlineData("expedition", "Expedition", 30091, "wait upgradeBtn\nsleep 0.5", "sleep 0.5\nexpect Lv.1 Button Mint")]
    public void TheOpenScreenShowsIt(string request, string scene, int? progress, string steps, string shown)
    {
        Open(scene, call => call.Gifts.AddOrb(1015), progress);
        Play(steps);
        requests[request](UGameProtocol.instance);
        Play(shown);
    }

    [Fact]
    public void TheSummonScreenTakesItsOffers()
    {
        Open("HeroSummon");
        Play("wait summonRubyBtn\nsleep 1");
        var screen = World.Find<Client.Summon.MainCtrl>()!;
        screen.ServerSummonList.Clear();
        UGameProtocol.instance.RequestSummonList(null, null);
        Until(() => screen.ServerSummonList.Count > 0, "the offers");
    }
}
