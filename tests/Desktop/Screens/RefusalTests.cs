/*
 * Refuses requests on many screens, one after another, and shows that the player can go on from
 * there. AskTwice does the common case: it prepares the screen, presses under refusal, checks that
 * nothing blocks, then presses again and looks for the outcome. RefuseRequest is used directly
 * where the request comes from opening a page or the second press isn't the same. The steps of a
 * test build on each other, each starting on the screen the last one left, so they can't be
 * reordered freely.
 */
using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>A refused request leaves the screen as it was: what the player has chosen stays, and the same press asks again.</summary>
public sealed class RefusalTests : MapTest
{
    /// <summary>
    /// The table id of a hero added just for this test, which ends up being sent off.
    /// </summary>
    const int Spare = 221;

    /// <param name="asks">The press that sends the request. It is made twice: refused, and then answered.</param>
    void AskTwice(string way, string asks, string then, Packet? only = null)
    {
        // The way is taken only once. The press must therefore still be possible on the screen
        // that a refusal leaves behind. An empty way merely gives the screen half a second to
        // settle.
        Play($"{way}\nsleep 0.5");
        RefuseRequest(() => Play(asks), only);
        AssertNothingBlocks();
        // What is expected stands after the second press only, so it proves that the answered
        // request took effect.
        Play($"{asks}\n{then}\nsleep 0.5");
    }

    [Fact]
    public void OnAHeroesPage()
    {
        Open("HeroManagement1", call => call.Gifts.AddHero(Spare));
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        // The hero is found by its table id, because its own number is given out when it is added.
        var hero = Player.netPlayerData.unitDatas.Values.First(hero => hero.unitTableID == Spare);
        // Must be set before the page opens, since this is the hero it shows.
        LobbyMenuData.Shared.CurrentTargetUnitUID = hero.unitNo;
        Menus.GoTo(SceneName.HeroInfomation);
        // Locks the hero, after which the button offers to unlock; the next step undoes it, so the
        // hero is unlocked when it is to be sent off.
        AskTwice("wait detailBtn\nsleep 1", "click unitLockButton", "expect Unlock");
        AskTwice("", "click unitLockButton", "expect not Unlock");
        // The confirmation belongs to the press, so after a refusal the question has to come up
        // and be answered a second time.
        AskTwice(
            "",
            "click unitSellButton\nsleep 0.3\nclick Send off",
            "expect Postcards\nsleep 0.5\nkey escape\nwait teamFightingPowerLabel"
        );
        AskTwice(
            "sleep 0.5\nclick partner1\nwait teamLiftButton\nsleep 1",
            "click teamLiftButton",
            "wait teamFightingPowerLabel"
        );
    }

    [Fact]
    public void OnTheExpedition()
    {
        Open("Expedition", progress: 30051);
        AskTwice("wait upgradeBtn", "click 1/upgradeBtn", "expect Lv.1 Button Mint");
        // An hour must pass so that there is something to gather; +0 then shows that it has been
        // collected.
        AskTwice("later 1h\nsleep 1.1", "click 1/getheringBtn", "expect +0");
        AskTwice("click 1/upgradeBtn\nsleep 0.3", "click buyLevelBtn", "expect Lv.3\nsleep 0.5\nkey escape");

        // One drag over six points of a grid, 203 pixels apart across and 148 down: three columns
        // along the first row, then down, right and down again to 793,566.
        const string path =
            "press 184,270\nmove 387,270\nmove 590,270\nmove 590,418\nmove 793,418\nmove 793,566\nrelease\nsleep 0.6\n";
        const string team = "click 001\nclick 002\nclick readyToExploreBtn\n" + path;
        AskTwice("click airshipToggle\nclick AreaAdventureCard0\n" + team, "click startBtn", "wait AreaAdventureCard0");
        AskTwice("", "click AreaAdventureCard0", "wait nowDoneNeedRubyBtn");
        AskTwice("", "click nowDoneNeedRubyBtn", "wait hurryBtn");
        AskTwice("", "click hurryBtn", "wait confirmBtn\nsleep 2\nkey escape");

        AskTwice("sleep 0.5\nclick searchToggle\nclick AirshipCard5", "click departBtn", "wait exploreCancelBtn");
        // Recalling makes the ship free, so that the next step can send it out again and let eight
        // hours complete the search.
        AskTwice("click exploreCancelBtn", "click recallBtn", "wait AirshipCard5");
        AskTwice(
            "click AirshipCard5\nsleep 0.3\nclick departBtn\nwait exploreCancelBtn\nlater 8h\nwait completeSearchCardBtn\nsleep 1",
            "click completeSearchCardBtn",
            "wait doneBtn\nsleep 0.5\nkey escape"
        );
        Assert.Null(UIBaseCtrl.GetActivePopup());
    }

    [Fact]
    public void OnTheOtherMaps()
    {
        OpenMap(
            50291,
            call =>
            {
                var progress = call.Get<StageProgress>();
                // The progress is brought to the present before it is filled, so that the clears
                // count for today. The loop then gives groups 10, 20 and so on to 70 three clears
                // each, which the reset can undo.
                progress.TurnTo(call.Now);
                for (var group = 10; group <= 70; group += 10)
                    progress.ClearsToday[group] = 3;
            }
        );
        AskTwice(
            "click reverseWorldBtn\nsleep 3\nclick Button (Weekly)",
            "click resetBtn\nclick Yes",
            "expect The stage is fresh again."
        );
        Play(
            "sleep 0.5\nkey escape\nsleep 0.5\nkey escape\nsleep 0.5\nkey escape\nsleep 3\nclick Button (InfinityTower)\nwait enterBtn1"
        );
        CloseMessages();
        AskTwice("", "click buddyRankBtn", "wait ranking");
    }

    [Fact]
    public void OnTheWorldMap()
    {
        const string Team = "click Button (Selvas)\nsleep 0.5\nclick nextStepBtn\nsleep 1\n";
        OpenMap(
            50291,
            call =>
            {
                // Gives stars to all daily stages, so that there is a reward to claim on the rank
                // page.
                foreach (
                    var stage in call.Tables.GetStageAttributeTableList().Where(row => row.stage_type == (int)eStageType.Daily)
                )
                    call.Get<StageProgress>().Stars[stage.id] = 7;
            }
        );
        AskTwice(
            "click stageRankBtn",
            "click rewardBtn201",
            "wait starResultCloseBtn\nsleep 0.5\nkey escape\nsleep 0.5\nkey escape"
        );
        // Drags from one place to another 138 pixels to its right. No outcome is looked for beyond
        // the screen staying usable.
        AskTwice(Team, "carry 728,258 866,258", "sleep 0.5");
        AskTwice("", "click goToRankBtn", "wait usesTab");
        AskTwice("", "click usesTab", "expect Used\nkey escape\nsleep 0.5\nkey escape\nsleep 0.5\nkey escape");
        Play(
            "sleep 1\nclick reverseWorldBtn\nsleep 3\nclick Button (Weekly)\nsleep 0.5\nclick reward001/selectBtn\nclick nextStepBtn"
        );
        AskTwice("sleep 1\nclick quickPlayBtn", "click YesButton", "wait acceptBtn\nclick acceptBtn");
    }

    [Fact]
    public void InTheWindowsOverTheLobby()
    {
        Open("Lobby", progress: 50091);
        Play("sleep 5");
        CloseMessages();
        // Only the guide's answer is refused while the map is being opened, and the map must come
        // up without it.
        RefuseRequest(() => Menus.GoTo(SceneName.WorldMap, backTo: SceneName.Lobby), Packet.GuideAchieveRes);
        WaitForMap();
        Play("key escape\nwait etcBtn\nsleep 2");
        CloseMessages();
        Play("click etcBtn");
        RefuseRequest(() => Play("click guideMissionsBtn"), Packet.GuideAchieveRes);
        AssertNothingBlocks();
        // The window asks when it opens, so it is closed and opened again. A filled chapter label
        // proves that the second answer arrived.
        Play("key escape\nsleep 0.5\nclick guideMissionsBtn\nsleep 1");
        Assert.NotEmpty(World.Find<Client.Missions.MainCtrl>()!.chapterLabel.Text);
        Play("key escape\nsleep 0.5\nkey escape\nsleep 0.5\nclick riruVivCallBtn\nwait shortCutBtn\nsleep 0.6");
        RefuseRequest(() => Play("click shortCutBtn"), Packet.JarvisUserInfoRes);
        AssertNothingBlocks();
        Play("click shortcuts/heroBtn\nwait teamFightingPowerLabel");
    }

    [Fact]
    public void InTheGuild()
    {
        Open("Guild", progress: 50091);
        CloseMessages();
        Play("wait searchInput\nclick searchInput\ntype SoupClub");
        // The same button is pressed three times: first the search itself is refused, then only
        // the member list, then only the bonus. After the last, the members must be there although
        // the bonus isn't.
        RefuseRequest(() => Play("click searchBtn"));
        // The details open, and keep what has come of them.
        RefuseRequest(() => Play("click searchBtn"), Packet.GuildMemberListRes);
        Play("expect SoupClub\nkey escape\nsleep 0.5");
        RefuseRequest(() => Play("click searchBtn"), Packet.GuildBonusRes);
        Play("wait otherMembers/0001");
        AskTwice("", "click joinRequestBtn", "wait pvpBtn\nsleep 3");
        CloseMessages();
        Play("click raidBtn\nwait selectBtn\nsleep 1");
        CloseMessages();
        RefuseRequest(() => Play("click rankingTab"));
        // Leaves the ranking for the boxes first, so that the tab is chosen anew.
        AskTwice("click boxesTab", "click rankingTab", "");
    }

    [Fact]
    public void BeforeATerritoryWar()
    {
        Open(
            "Guild",
            call =>
            {
                var guild = Guild.Of(call.Store, call.Store.World.Get<Guilds>().Find("SoupClub"));
                // Signing up for the war is the Master's business, so the player joins as Master
                // and the guild's first member is made an ordinary one.
                guild.Members[0].Position = eGuildPosition.Member;
                guild.Add(call.Account, call.Now).Position = eGuildPosition.Master;
            },
            progress: 50091
        );
        CloseMessages();
        Play("click pvpBtn\nwait helpWindow\nsleep 0.5\nkey escape\nsleep 0.5\nclick enterBtn\nwait joinConfirmBtn");
        AskTwice("", "click joinConfirmBtn", "wait Your guild is signed up. 2", Packet.GuildDominationJoinRes);
        // Entering is open only some time after signing up, hence the longer wait for the button.
        AskTwice("wait enterBtn 30", "click enterBtn", "wait StartBanner", Packet.GuildDominationEnterRes);
    }

    [Fact]
    public void AtTheFestival()
    {
        Open("Preparing", progress: 20071);
        RefuseRequest(() => Menus.GoTo(SceneName.PuzzleInterMission, backTo: SceneName.FestivalLobby));
        // Without an offer nothing can be drawn or begun; the next visit asks again.
        Play("wait enterBtn\nsleep 0.5\ncheck texts\nclick choiceBtn\nclick enterBtn\nsleep 0.5\nkey escape");
        Play("wait puzzleBtn\nsleep 1\nclick puzzleBtn\nwait enterBtn\nsleep 1");
        AskTwice("", "click choiceBtn", "sleep 0.5");
        AskTwice("", "click enterBtn", "wait closeHelpBtn");
        Restart("GoAndStopInterMission");
        AskTwice("wait Team1\nsleep 1\nclick regBtn", "click Team2/teamUnLockBtn", "sleep 0.5");
        // The step before only sleeps, so the vanished button is what proves that the second press
        // unlocked the team.
        Assert.Null(World.Find("Team2/teamUnLockBtn"));
        AskTwice("", "click startReadBtn", "wait nextTeamPanel");
    }

    [Fact]
    public void AtTheVersusList()
    {
        Open("PVPInterMission", progress: 30091);
        // Refreshing has to be paid for, so both clicks make up the press and are repeated
        // together after the refusal.
        AskTwice(
            "wait normalBanner\nsleep 0.5\nclick normalBanner/selectBtn\nwait fightBtn",
            "click refreshVersusList\nclick payBtn",
            ""
        );
    }
}
