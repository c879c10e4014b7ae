/*
 * Checks that the open screen shows an answer for which it did not ask. One theory sends real
 * requests with null where the callbacks go and looks for the change on the screen; the other
 * skips the server and hands a ready answer to UGameProtocol.Receive. Both first bring the screen
 * to the right page and pick their request or answer by a string key, so each key in the
 * InlineData rows must exist in the matching dictionary.
 */
using Kestrin.Client;
using Kestrin.Client.Expedition;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>An answer for which no callback waits still reaches the screen that is open.</summary>
public sealed class UnaskedAnswerTests : ScreenTest
{
    const string ToOrb = "click OrbsOfLeader\nwait detailBtn\nsleep 0.5\nclick 0001thumnail\nsleep 0.5";

    const string ToHero = "wait teamFightingPowerLabel\nsleep 0.5\nclick leader\nwait titleButton";

    /// <summary>
    /// The entries are lambdas because Orb, Leader and Newest read the player's data, which is
    /// there only after Open. Evaluated while the dictionary is built, they would have no account
    /// to read.
    /// </summary>
    static readonly Dictionary<string, Action<UGameProtocol>> requests = new()
    {
        ["build up"] = game => game.Req_EnchantOrbReq(null, null, Orb),
        ["equip"] = game => game.Req_EquipOrbReq(null, null, Player.netPlayerData.CurrStageTeamData[0], Orb, 0),
        ["versus"] = game => game.Req_PvpUserReq(null, null),
        ["expedition"] = game => game.RequestExpeditionResourceCardOpen(null, null, (int)CARD_DETAIL_TYPE.Gold),
        ["reinforce"] = game => game.REQ_ReinForceUnit(null, null, Leader, [Newest(701)]),
        ["skill"] = game => game.Req_SkillLevelUpReq(null, null, Leader, [Newest(871)], false),
    };

    /// <summary>Answers that hold something which the server wouldn't say by itself.</summary>
    static readonly Dictionary<string, Protocol> answers = new()
    {
        ["comments"] = new UnitCommentReadRes { Comment = [new() { UserName = "Zed", Comment = "Seen at sea" }] },
        ["rivals"] = new PvpRankRes { pvpRank = [new() { userName = "Zed", rank = 1 }] },
        ["collection"] = new UnitBookAchieveListRes
        {
            NationCollectAchieveList =
            [
                .. Enumerable
                    .Range(1, 100)
                    .Select(row => new _UNITBOOK_ACHIEVE_INFO
                    {
                        tableId = row,
                        progressType = (byte)eAchieveType.ACHIEVE_TYPE_CLEAR,
                    }),
            ],
        },
        ["special league"] = new SpecialPvpScoreRes
        {
            listSpecialPvpLeagueScore =
            [
                .. Enumerable
                    .Range(1, 5)
                    .Select(number => new _SPECIAL_PVP_LEAGUE_SCORE_INFO { SpecialPvpLeagueNumber = number, Score = 4321 }),
            ],
        },
    };

    /// <summary>
    /// Takes the last match in the order of the dictionary's values, so a hero just given wins over
    /// an older one of the same unit. It throws if the account has no such unit.
    /// </summary>
    static long Newest(int unit) => Player.netPlayerData.unitDatas.Values.Last(hero => hero.unitTableID == unit).unitNo;

    static long Leader => Player.netPlayerData.CurrStageTeamData[0];

    /// <summary>
    /// Single throws unless the account holds exactly one orb, so a test that uses this must give
    /// one and no more.
    /// </summary>
    static long Orb => Player.netPlayerData.orbDatas.Keys.Single();

    [Theory]
    [InlineData("build up", "Ways", null, ToOrb + "\nclick upgradeBtn\nsleep 0.5", "sleep 3\nexpect Supper Orb +1")]
    [InlineData("equip", "Ways", null, ToOrb + "\nexpect 1/300", "sleep 1\nexpect 0/300")]
    [InlineData("versus", "PVPInterMission", 30091, "wait normalBanner\nsleep 0.5", "wait fightBtn")]
    [InlineData("expedition", "Expedition", 30091, "wait upgradeBtn\nsleep 0.5", "sleep 0.5\nexpect Lv.1 Button Mint")]
    [InlineData("reinforce", "Ways", null, "click ReinforceLeader\nwait heroListPlace\nsleep 0.5", "wait closeBtn")]
    [InlineData(
        "skill",
        "HeroManagement1",
        null,
        ToHero + "\nclick skillUpButton\nwait levelUpBtn\nsleep 0.5\nexpect not Lv.3",
        "sleep 0.5\nexpect Lv.3"
    )]
    public void TheOpenScreenShowsIt(string request, string scene, int? progress, string steps, string shown)
    {
        Open(
            scene,
            call =>
            {
                // Each case gets all the gifts, though it uses only some: the orb serves "build
                // up" and "equip", unit 701 is spent by "reinforce" and 871 by "skill".
                call.Gifts.AddOrb(1015);
                call.Gifts.AddHero(701);
                call.Gifts.AddHero(871);
            },
            progress
        );
        // The steps must end on the settled page before the request goes out. Some rows also look
        // at the old state first, as "equip" does with 1/300, so that 0/300 afterwards can only
        // come from the answer.
        Play(steps);
        requests[request](UGameProtocol.instance);
        Play(shown);
    }

    [Theory]
    [InlineData("comments", "HeroManagement1", ToHero + "\nclick evaluteButton\nexpect Nobody has written", "Seen at sea")]
    [InlineData("rivals", "PVPInterMission", "wait normalBanner\nsleep 0.5\nclick normalBanner/selectBtn\nwait fightBtn", "Zed")]
    [InlineData(
        "special league",
        "PVPInterMission",
        "wait normalBanner\nsleep 0.5\nclick specialBanner/selectBtn\nwait enterBtn",
        "4,321"
    )]
    [InlineData("collection", "HeroBook", "wait heroCard\nsleep 0.5\nclick collectCard\nwait Reward_1_0001", "Done")]
    public void TheOpenScreenShowsNews(string answer, string scene, string steps, string shown)
    {
        Open(scene, progress: 30091);
        // The text must be absent first; otherwise finding it later would prove nothing about the
        // answer.
        Play($"{steps}\nsleep 0.5\nexpect not {shown}");
        UGameProtocol.instance.Receive(answers[answer], ResultCode.Success);
        Play($"sleep 0.5\nexpect {shown}");
    }

    [Fact]
    public void TheSummonScreenTakesItsOffers()
    {
        Open("HeroSummon");
        Play("wait summonRubyBtn\nsleep 1");
        var screen = World.Find<Client.Summon.MainCtrl>()!;
        // Emptied by hand after the screen has loaded, so that a filled list can only come from
        // the request below, which has no callback to fill it.
        screen.ServerSummonList.Clear();
        UGameProtocol.instance.RequestSummonList(null, null);
        Until(() => screen.ServerSummonList.Count > 0, "the offers");
    }
}
