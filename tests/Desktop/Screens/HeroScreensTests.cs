/*
 * Drives the team screen and the hero pages behind it with scripts of waits, clicks and drags,
 * then checks the client's account, the server's account or what is on view. Open takes an
 * optional callback that prepares the server's account, and OnServer looks at or changes that
 * account later. Play runs a script against the open screen, so the order of its lines is part of
 * what is tested. Several tests share the static Player, in which the teams hold unit numbers of
 * owned heroes and not numbers from the hero table.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.HeroInformation;
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>
/// Scripts aim at fixed points counted from the top left. The places of a team lie 240 down: 114
/// across is index 0, the leader, 250 is index 1, 386 is index 2 and 546 is the tag hero's place.
/// The cards of the list lie 490 down. If the layout moves, these numbers must move with it.
/// </summary>
public sealed class HeroScreensTests : ScreenTest
{
    /// <summary>
    /// These are table numbers, which name a kind of hero or a title. A client team holds unit
    /// numbers instead, and FindUnitToTableID leads from those back to these.
    /// </summary>
    const int Maud = 221,
        Ida = 2011,
        Linnet = 701,
        MostlyBrave = 6001;

    [Fact]
    public void TeamsAndTitlesAreThereAgainAfterARestart()
    {
        Open(
            "HeroManagement1",
            call =>
            {
                call.Gifts.AddHero(Maud, 4);
                call.Gifts.AddHero(Ida);
                call.Info._listAcquiredTitle.Add(MostlyBrave);
            }
        );
        Play(Script("heroes"));
        OnServer(call =>
        {
            var team = call.Info._listTeamInfo.FindAll(slot => slot.TeamType == (byte)eTeamType.STAGE_1);
            // The server's rows hold table numbers, and 0 marks the place that was left empty. The
            // script has to put Maud last for this to hold.
            Assert.Equal([Linnet, 711, 0, Maud], team.Select(slot => slot.UnitID));
            Assert.Equal(MostlyBrave, call.Info._listUnitInfo.Find(hero => hero._nUnitId == Linnet)!._nTitleId);
        });
        // The second script runs after a restart, so what it finds has to come from what was
        // stored and not from the screen that was left.
        Restart("HeroManagement1");
        Play(Script("heroes-again"));
    }

    [Fact]
    public void AnOpenTitleBookNoticesANewTitle()
    {
        Open("HeroManagement1");
        Play(
            """
            wait teamFightingPowerLabel
            sleep 1
            click leader
            wait titleButton
            sleep 0.5
            click titleButton
            wait 0001title
            sleep 0.5
            """
        );
        var book = World.Find<Client.Titles.UITitleScrollManage>()!;
        Assert.StartsWith("0/", book.countLabel.Text);
        // The title is set straight in the client's account while the book is open. The book has
        // to notice it by itself within 0.2 seconds, without being opened again.
        Player.netPlayerData.SetUserTitleData([MostlyBrave]);
        Play("sleep 0.2");
        Assert.StartsWith("1/", book.countLabel.Text);
        // The first entry was there before the title was won, and afterwards it is the one that
        // holds the title.
        Assert.Equal(MostlyBrave, World.Find("0001title")!.Get<Client.Titles.UITitleScrollItem>()!.TitleItemID);
    }

    static string Script(string name) => File.ReadAllText(Checkout.Path($"tests/drive/{name}.drive"));

    [Fact]
    public void TheSharedListGoesWithItsScreen()
    {
        Open("HeroManagement1");
        // The text 3/60 stands for the shared list here: it is absent on the hero's page, there on
        // the Reinforce screen, and gone again after the way back.
        Play(
            """
            wait teamFightingPowerLabel
            sleep 1
            click leader
            wait titleButton
            expect not 3/60
            sleep 1
            click Reinforce
            sleep 1
            expect Choose for me
            expect 3/60
            key escape
            wait titleButton
            sleep 1
            expect not 3/60
            """
        );
    }

    [Fact]
    public void TheBooksWindowsTellOfFriendsAndSources()
    {
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel");
        var screen = World.Find<HeroManageCtrl>()!;
        // This window takes its hero from the shared lobby data, so the leader's unit number is
        // set before the window opens. The acquisition window further down is told its hero
        // through a callback, by table number.
        LobbyMenuData.Shared.CurrentTargetUnitUID = Player.netPlayerData.CurrStageTeamData[0];
        screen.OpenWindowOnce("RelationShipWindow", UGameStatices.CONST_TAG_RelationShipCtrl);
        Play(
            """
            wait showMyUnitButton
            expect Rook
            expect Not aboard
            sleep 0.5
            click 4422/showMyUnitButton
            wait 4423/owned/001
            click 4442/showMyUnitButton
            wait 4443/owned/001
            click showCloseMyUnitButton
            expect not Close
            key escape
            expect not Not aboard
            """
        );
        screen.OpenWindowOnce(
            "AcquisitionWindow",
            UGameStatices.CONST_TAG_HeroAcquisitionCtrl,
            window => ((HeroAcquisitionCtrl)window).Init(Linnet)
        );
        Play(
            """
            expect On board from the start
            key escape
            expect not On board from the start
            """
        );
    }

    [Fact]
    public void TheTabsFollowTheOrderThatANewCommentBrings()
    {
        Open("HeroManagement1");
        Play(
            """
            wait teamFightingPowerLabel
            sleep 0.5
            click leader
            wait titleButton
            click evaluteButton
            expect Nobody has written
            type Always the first to wave.
            key enter
            expect Lv.1 Ada
            """
        );
        var tabs = World.Find<Client.HeroStatic.UIUnitCommentBoard>()!.orderToggles;
        Assert.Equal([false, true, false], tabs.Select(tab => tab.Value));
        // The refused request must leave the tabs as they were. The same click is then repeated
        // with requests allowed, and the third tab comes on, so it was the answer and not the
        // press that moved them.
        RefuseRequest(() => Play("click top"));
        Assert.Equal([false, true, false], tabs.Select(tab => tab.Value));
        Play("click top\nsleep 0.5\nexpect Lv.1 Ada");
        Assert.Equal([false, false, true], tabs.Select(tab => tab.Value));

        // The vote against is pressed twice, 3.5 seconds apart, and its mark is waited for after
        // the second press. By then the animation of the good vote has to be gone.
        Play("click goodVoteButton\nwait votedGood\nclick badVoteButton\nsleep 3.5\nclick badVoteButton\nwait votedBad");
        Assert.False(World.Find<Client.HeroStatic.EvaluateCtrl>()!.goodVoteAnimRoot.Object.ActiveSelf);
        Play("click 0000/Like\nwait liked\nclick remove\nsleep 0.5\nexpect not Lv.1 Ada");
    }

    [Fact]
    public void ACommentReachesItsHeroAlsoWhenTheVotesWereRefused()
    {
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel\nsleep 0.5\nclick leader\nwait titleButton\nsleep 0.5");
        // The request that opening the page sends is refused, yet the page has to know its hero
        // well enough for a comment to be written below.
        RefuseRequest(() => Play("click evaluteButton"));
        // One character more than the 150 that are allowed.
        var tooLong = new string('x', 151);
        Play($"type {tooLong}\nclick Write\nexpect 2 to 150 characters\nkey escape\nsleep 0.3");
        Assert.Equal(tooLong, World.Find<Client.HeroStatic.UIUnitCommentBoard>()!.commentInput.Value);
        // The refused text is still in the field, so it is selected whole first; otherwise the new
        // words would be added to the 151 letters. Going to the places and back to the votes shows
        // that the comment outlasts a change of tab.
        Play(
            "key leftcontrol+a\ntype Always the first to wave.\nclick Write\nexpect Lv.1 Ada\nclick places\nsleep 0.5\nclick votes\nexpect Lv.1 Ada"
        );
        // What its writer has taken back meanwhile can't be liked any more, and goes.
        OnServer(call => call.Store.World.Get<CommentPlaces>().Heroes.Clear());
        Play("click 0000/Like\nexpect taken this comment back\nkey escape\nexpect not Lv.1 Ada");
    }

    [Fact]
    public void WindowsTellOfTheTeamAndOfWhatOthersDoWithAHero()
    {
        Open("HeroManagement1", progress: 20051);
        // The cooldown line appears after a click on a card, and the Versus page has to cope with
        // a team that has no leader. On the hero's page, the tab for orbs must take the place of
        // the guild raid's figures.
        Play(
            """
            wait teamFightingPowerLabel
            sleep 0.5
            click teamInform
            wait TeamInfomationWindow
            sleep 1
            expect not Shorter cooldown
            click card
            expect Shorter cooldown
            key escape
            sleep 0.5
            click Versus
            expect No leader yet, so no leader skill.
            key escape
            sleep 0.5
            click leader
            wait titleButton
            click evaluteButton
            wait EvaluateWindow
            sleep 0.5
            click places
            expect Guild raid
            click orbs
            expect Updated
            expect not Guild raid
            """
        );
    }

    [Fact]
    public void OnlyWhoFitsComesIntoATeam()
    {
        // The account already has a Linnet in its team, so the one given here is a second hero of
        // the same kind with another unit number.
        Open(
            "HeroManagement1",
            call =>
            {
                call.Gifts.AddHero(Linnet, 5);
                call.Gifts.AddHero(811); // trains others and doesn't fight
            }
        );
        Play(
            """
            wait teamFightingPowerLabel
            sleep 0.5
            carry 358,490 546,240
            expect Two of the same hero
            click team2
            carry 450,490 114,240
            expect Helpers don't fight.
            """
        );
    }

    [Fact]
    public void AnEmptyTeamMayBeginWithAnybodyAndOnlyAStageAsksForItsLeader()
    {
        Open("HeroManagement1", call => call.Gifts.AddHero(Maud));
        var account = Player.netPlayerData;
        var leader = account.lastPlayTeamLeaderUnitNo;
        Play("wait teamFightingPowerLabel\nsleep 0.5\nclick team2\ncarry 358,490 250,240\nsleep 0.5");
        var team = account.stageTeamDatas[1];
        // Maud stands at index 1 and index 0 is empty: the team is kept like that, but it doesn't
        // count as valid.
        Assert.Equal((false, Maud), (team.IsValid(), account.FindUnitToTableID(team[1])));
        // A team without a leader must not overwrite the leader who was played last, neither in
        // the client nor on the server.
        Assert.Equal(leader, account.lastPlayTeamLeaderUnitNo);
        OnServer(call => Assert.Equal(leader, call.Info.LeaderUnitNo));

        // The request is sent directly, without the stage screen. It ends in a message about the
        // missing leader, and moving Maud from 250 to 114 then gives the team one.
        UGameProtocol.instance.Req_StageEnterReq(null, null, 10011, ESceneModeType.Scene_InGameStage);
        Play("expect A team needs a leader.\ncarry 250,240 114,240\nsleep 0.5");
        Assert.Equal((Maud, 0), (account.FindUnitToTableID(team[0]), account.FindUnitToTableID(team[1])));
    }

    [Fact]
    public void ATagHeroWhoseSkillIsLikeTheLeadersSaysSo()
    {
        Open("HeroManagement1", call => call.Gifts.AddHero(Ida));
        // Ida is first carried to the tag hero's place, where her skill repeats the leader's.
        // Pulling the hero at 250 onto the leader's place changes the leader, and the same tag
        // skill then has an effect to show.
        Play(
            """
            wait teamFightingPowerLabel
            sleep 0.5
            carry 358,490 546,240
            sleep 1
            expect Like the leader's, so it adds nothing.
            drag 250,240 114,240
            sleep 1
            expect not Like the leader's
            expect Attack of Attack heroes
            """
        );
    }

    [Fact]
    public void AQuickPullMovesAHeroFromOnePlaceToAnother()
    {
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        // ToArray makes a copy, so the later move can't change the numbers it is compared with.
        var before = Player.netPlayerData.CurrStageTeamData.AllUnitNos.ToArray();
        Play("drag 386,240 250,240\nsleep 1");
        var after = Player.netPlayerData.CurrStageTeamData.AllUnitNos;
        Assert.Equal((before[2], before[1]), (after[1], after[2]));
    }

    [Fact]
    public void AHeroIsHeardWhenItIsPickedUpAndPutDown()
    {
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel\nsleep 0.5\npress 386,240\nmove 386,560");
        // The sounds are found as objects by name. The second must be absent while the hero is
        // still held, and appear with the release.
        Assert.NotNull(World.Find("Sound Clip hero_picked"));
        Assert.Null(World.Find("Sound Clip hero_put_down"));
        Play("release");
        Assert.NotNull(World.Find("Sound Clip hero_put_down"));
    }

    /// <summary>
    /// others is how many more heroes are given, from is where across the list the press begins,
    /// and pull holds the moves before the release. With 60 more heroes the list is long enough to
    /// scroll, so a pull has to be told from a scroll by its direction.
    /// </summary>
    [Theory]
    [InlineData(0, 82, "move 114,240")]
    [InlineData(60, 82, "move 82,400\nmove 114,240\nsleep 0.2")] // scrolls the list, and another hero stands where it began
    [InlineData(60, 82, "move 110,480\nmove 114,240")]
    [InlineData(60, 542, "move 542,470\nmove 114,240")] // begins as if to scroll, and goes aside
    [InlineData(60, 266, "move 250,460\nmove 114,240")] // steeper, but not straight along the list
    [InlineData(0, 82, "move 180,240")] // between two places
    public void AQuickPullBringsAHeroFromTheListIntoATeam(int others, int from, string pull)
    {
        Open(
            "HeroManagement1",
            call =>
            {
                for (var i = 0; i < others; i++)
                    call.Gifts.AddHero(Linnet, 1);
            }
        );
        Play("wait teamFightingPowerLabel\nsleep 0.5\nclick team2\nsleep 0.5");
        // Scripts count down from the top and this lookup counts up from the bottom of a screen
        // 720 high, so 490 becomes 720 - 490 = 230.
        var cell = UICamera.At(new Vector2(from, 720 - 490))!.Get<UIScrollUnitItem>()!;
        // The number is read before the pull, because a scrolling list may show another hero in
        // the same cell afterwards.
        var pulled = cell.scrollUnitNO;
        Play($"press {from},490\n{pull}\nrelease\nsleep 1");
        Assert.Equal(pulled, Player.netPlayerData.stageTeamDatas[1].AllUnitNos.First());
        // Whatever the pull did to the list on its way, the list has to be back at its beginning.
        Assert.True(cell.Above<ScrollView>()!.ShowsStart);
    }

    [Fact]
    public void AListThatIsThrownOnAcrossTheTeamChangesNoTeam()
    {
        Open("HeroManagement1", call => Enumerable.Range(0, 60).ToList().ForEach(_ => call.Gifts.AddHero(Linnet, 1)));
        Play("wait teamFightingPowerLabel\nsleep 0.5\nclick team2\nsleep 0.5");
        var list = World.FindAll<UIScrollUnitItem>().First().Above<ScrollView>()!;
        // The pull goes straight up along the list and ends on the leader's place. Unlike the
        // slanted pulls that bring a hero into the team, it counts as scrolling.
        Play("drag 114,490 114,240\nsleep 1");
        Assert.All(Player.netPlayerData.stageTeamDatas[1].AllUnitNos, unitNo => Assert.Equal(0, unitNo));
        // Shows that the drag did move the list, so the empty team isn't merely the result of a
        // drag that missed.
        Assert.False(list.ShowsStart);
    }

    [Fact]
    public void AMemberWhoseCardIsNudgedInTheListStaysInTheTeam()
    {
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        var before = Player.netPlayerData.CurrStageTeamData.AllUnitNos.ToArray();
        // Place 1 has to be filled at the start, or its being empty at the end would prove
        // nothing.
        Assert.NotEqual(0, before[1]);
        // Three cards are moved 16 across and 4 down, too little to leave the list.
        Play("drag 82,490 98,494\ndrag 174,490 190,494\ndrag 266,490 282,494\nsleep 1");
        Assert.Equal(before, Player.netPlayerData.CurrStageTeamData.AllUnitNos);
        // Whoever pulls it from its place means it.
        Play("drag 250,240 700,560\nsleep 1");
        Assert.Equal(0, Player.netPlayerData.CurrStageTeamData.AllUnitNos[1]);
    }

    [Fact]
    public void LeavingWithAHeroInHandChangesNoTeam()
    {
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        var before = Player.netPlayerData.CurrStageTeamData.AllUnitNos.ToArray();
        Play("press 386,240\nsleep 0.5\nmove 700,560\nsleep 0.2");
        // The scene changes while the button is still down, and the release comes in the lobby.
        // The hero in hand must be neither dropped nor taken out of its team.
        Menus.GoTo(SceneName.Lobby);
        Play("sleep 2\nrelease\nsleep 1");
        Assert.Equal(before, Player.netPlayerData.CurrStageTeamData.AllUnitNos);
    }

    [Fact]
    public void TheBackKeyPutsAHeroInHandBack()
    {
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        var before = Player.netPlayerData.CurrStageTeamData.AllUnitNos.ToArray();
        // After the Escape key the pointer still moves and is released. Neither may take hold of
        // the hero again, and the text expected next shows that the key didn't leave the screen as
        // well.
        Play("press 386,240\nmove 400,260\nmove 700,560\nsleep 0.2\nkey escape\nmove 640,540\nrelease\nsleep 1");
        Play("expect Team details");
        Assert.Equal(before, Player.netPlayerData.CurrStageTeamData.AllUnitNos);
    }

    [Fact]
    public void TheTutorialOnTeamsTakesItsHeroOnlyAsTagHero()
    {
        Open("HeroManagement1", call => call.Gifts.AddHero(Ida));
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        var team = Player.netPlayerData.CurrStageTeamData;
        var before = team.AllUnitNos;
        // The tutorial is switched on by hand, and the list is told to sort for it. That brings up
        // the card 0001_tuto, which the script waits for before it pulls.
        Player.currentTutorialID = (int)TUTORIAL_ID.SummonAndTeamSetting;
        Player.isTutorialRunning = true;
        World.Find<Client.Units.UIScrollUnitManage>()!.SortTutorialType(Player.currentTutorialID);
        Play("wait 0001_tuto\ncarry 82,490 250,240\nsleep 0.5");
        Assert.Equal(before, team.AllUnitNos);
        Play("drag 82,490 546,240\nexpect Tag hero:");
    }

    [Fact]
    public void AFriendsHeroesCanBeLookedAtAndNotMoved()
    {
        Open("HeroManagement1");
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        var friend = Player.netOtherUserData;
        friend.SetUserUnitData([
            new()
            {
                _nUnitNo = 77,
                _nUnitId = Ida,
                _nGrade = 4,
                _nLevel = 1,
            },
            new()
            {
                _nUnitNo = 78,
                _nUnitId = Maud,
                _nGrade = 3,
                _nLevel = 1,
            },
        ]);
        // Ida leads the friend's team by her unit number, 77. Maud, 78, is owned but stands in no
        // place, so a move that went through would show in the team.
        friend.stageTeamDatas[0][0] = 77;
        Player.currentNetworkType = EUnitNetworkType.Friend;
        // The screen is loaded anew after the network type has changed, so that it is filled from
        // the friend's account and not from the player's.
        CommonSceneManager.Instance.ActiveScene(SceneName.HeroManagement1);
        Play(
            """
            sleep 0.5
            expect not Shore leave
            carry 174,490 250,240
            sleep 0.5
            click leader
            wait rightUnitButton
            expect Ida
            expect not Reinforce
            click rightUnitButton
            expect Maud
            sleep 1
            expect not Shore leave
            expect Try the skills
            click buddySkillPreview
            """
        );
        Play("wait Battle");
        Assert.Null(World.Find<CommonTopMenuCtrl>());
        // Trying the skills hands the battle both numbers: the table number says which kind of
        // hero, the unit number says which of the friend's heroes.
        Assert.Equal(Maud, Player.playerSceneData.skillPreviewUnitTableID);
        Assert.Equal(78, Player.buddySkillPreviewUnitNo);
        Assert.Equal([77, 0, 0, 0, 0, 0], friend.stageTeamDatas[0].AllUnitNos);
        // Coming back has to show Maud again, the hero whose skills were tried, and not the leader
        // Ida. The table number is cleared on the way.
        Play("sleep 2\nkey escape\nsleep 0.5\nclick Back\nwait buddySkillPreview\nsleep 1\nexpect Maud");
        Assert.Equal(0, Player.playerSceneData.skillPreviewUnitTableID);
    }
}
