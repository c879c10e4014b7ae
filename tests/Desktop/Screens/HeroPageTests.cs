/*
 * Checks the page of a single hero and the ways into and out of it: joining and leaving a team,
 * selling, links to other screens, closed features, the rating, the turning figure, the orb ring
 * and the full picture. Most tests begin with OpenPage, which lets the server give what is needed,
 * opens the hero list and hands over to ShowPage, which picks the hero and goes to its page. From
 * there clicks and key presses act as the player, and the results are read from the screen, the
 * controllers or the client's account data. The chosen hero lives in shared lobby data, which is
 * why several tests ask whether it is still the same after a detour.
 */
using Kestrin.Client;
using Kestrin.Client.Achievements;
using Kestrin.Client.HeroBook;
using Kestrin.Client.HeroInformation;
using Kestrin.Client.Orbs;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class HeroPageTests : ScreenTest
{
    const int Maud = 221,
        Alder = 151,
        Linnet = 701,
        Apprentice = 811;

    static UIUnitInformation Page => World.Find<UIUnitInformation>()!;

    /// <summary>
    /// Takes the first hero of that kind and throws if there is none, so a kind the account does
    /// not begin with must be given before its page is opened.
    /// </summary>
    static UNetworkUnitData Hero(int kind) => Player.netPlayerData.unitDatas.Values.First(hero => hero.unitTableID == kind);

    /// <summary>
    /// The server's gifts must be in place before the scene opens, because ShowPage looks the hero
    /// up in the client's data.
    /// </summary>
    void OpenPage(int kind, Action<Call>? given = null, int? progress = null)
    {
        Open("HeroManagement1", given, progress);
        Play("wait teamFightingPowerLabel\nsleep 0.5");
        ShowPage(kind);
    }

    void ShowPage(int kind)
    {
        // The target is set before the change of scene, as the page that opens shows whichever
        // hero is chosen there. The id is the hero's own number, not its kind.
        LobbyMenuData.Shared.CurrentTargetUnitUID = Hero(kind).unitNo;
        Menus.GoTo(SceneName.HeroInfomation);
        Play("wait detailBtn\nsleep 1");
    }

    [Fact]
    public void AHeroJoinsTheTeamFromItsPageAndLeavesItAgain()
    {
        OpenPage(Maud, call => call.Gifts.AddHero(Maud));
        Play("click teamApplyButton\nwait teamFightingPowerLabel\nsleep 0.5\nclick tag\nexpect Tag hero:");
        // The click path and the account are both checked: the screen must name a tag hero, and
        // the slot must hold this very hero's number.
        Assert.Equal(Hero(Maud).unitNo, Player.netPlayerData.CurrStageTeamData[ETeamSlotType.TeamSlot_TagForLeader]);
        Play("click tag\nwait teamLiftButton\nsleep 1\nclick teamLiftButton\nexpect No tag hero yet");
        // The leader can be exchanged but not taken out, so its page offers the change without the
        // other choice.
        Play("sleep 0.5\nclick leader\nwait teamChangeButton\nexpect not Out of the team");
    }

    [Fact]
    public void TheBookLeadsBackToTheHeroAlsoAfterALookAtItsFriends()
    {
        OpenPage(Linnet);
        // The first escape leaves the friends and the second the book; the page must then still
        // point at the hero it was opened for.
        Play(
            """
            click heroBookInformation
            wait relationshipBtn
            sleep 2
            click relationshipBtn
            sleep 1
            key escape
            sleep 1
            key escape
            wait titleButton
            sleep 1
            """
        );
        Assert.Equal(Hero(Linnet).unitNo, World.Find<UnitInformationCtrl>()!.CurrentTargetUnitNO);
    }

    [Fact]
    public void WhoBuysGoldForAHeroComesBackToThatHero()
    {
        OpenPage(Linnet);
        Play("click skillUpButton\nwait All five levels\nsleep 1");
        // The gold window is opened directly instead of by running out of money. The way then
        // leads through the shop and back by two escapes to the skill window, and by a third to
        // the hero's page.
        CommonTopMenuPopupManager.getOperatorPopup!.OpenWindow(GetOperatorContentType.GuideGoldCharge);
        Play("wait goods3\nclick go2\nwait spot1\nsleep 0.6\nkey escape\nsleep 1\nkey escape\nwait All five levels 5");
        Play("sleep 1\nkey escape\nwait titleButton\nsleep 1");
        Assert.Equal(Hero(Linnet).unitNo, World.Find<UnitInformationCtrl>()!.CurrentTargetUnitNO);
    }

    [Theory]
    [InlineData("Scene_HeroManagement_Orb", "Scene_LeaderOrb", "detailBtn")]
    [InlineData("Scene_HeroBook", "None", "Hero book")]
    [InlineData("Scene_HeroInformation", "Scene_LeaderInfo", "titleButton")]
    [InlineData("Scene_HeroManagement_TeamSetting", "None", "teamInform")]
    public void ALinkLeadsBackToTheSameHero(string screen, string page, string shown)
    {
        OpenPage(Maud, call => call.Gifts.AddHero(Maud));
        // Each row names a target screen, its page and something that proves it has opened. The
        // escape is sent after that sign appears, since an earlier one could hit the screen being
        // left.
        GoalLinks.Follow(World.Find<CommonTopMenuCtrl>()!, screen, page, 0, backTo: SceneName.HeroInfomation);
        Play($"wait {shown}\nsleep 1\nkey escape\nwait titleButton\nsleep 1");
        Assert.Equal(Hero(Maud).unitNo, World.Find<UnitInformationCtrl>()!.CurrentTargetUnitNO);
    }

    [Fact]
    public void AHeroWhoHasLeftMeanwhileBlocksNoWayHome()
    {
        OpenPage(Maud, call => call.Gifts.AddHero(Maud));
        Play("click orbButton\nwait detailBtn\nsleep 1");
        GoalLinks.Follow(World.Find<CommonTopMenuCtrl>()!, "Scene_Buddy", "None", 0, backTo: SceneName.HeroOrb);
        Play("sleep 2");
        // The hero vanishes from the client's data while another screen is open. The way back to
        // its orbs then has no hero to show, so the first escape must end at the team screen and
        // the second in the lobby.
        Player.netPlayerData.unitDatas.Remove(Hero(Maud).unitNo);
        Play("key escape\nwait teamInform\nsleep 1\nkey escape");
        Until(() => CommonSceneManager.Instance.CurrentActiveScene() == SceneName.Lobby);
    }

    [Fact]
    public void TheFigureComesBackWhenItsStageWasHidden()
    {
        OpenPage(Linnet);
        var stage = World.Find<UnitInformationCtrl>()!.mainCameraRoot;
        // Nothing is clicked after hiding the stage: the page has to notice by itself and show it
        // again within 0.7 seconds.
        stage.SetActive(false);
        Play("sleep 0.7");
        Assert.True(stage.ActiveSelf);
    }

    [Fact]
    public void RemovingAHeroChangesTheTeamThatThePlayerCameFrom()
    {
        OpenPage(Maud, call => call.Gifts.AddHero(Maud));
        var account = Player.netPlayerData;
        account.regionRaidTeamData[0] = Hero(Linnet).unitNo;
        account.regionRaidTeamData[1] = Hero(Maud).unitNo;
        LobbyMenuData.Shared.editedTeamType = eTeamType.DRAGON_RAID_1;
        var stageTeam = account.CurrStageTeamData.AllUnitNos;
        // The page was opened before the raid team was chosen as the edited one, so it is
        // refreshed to take up the new team before the button is pressed.
        Page.RefleshUnitInform(Hero(Maud).unitNo);
        Play("click teamLiftButton\nwait teamFightingPowerLabel");
        // Maud's slot becomes 0 while Linnet keeps hers, and the stage team stays as it was read
        // before the click.
        Assert.Equal([Hero(Linnet).unitNo, 0, 0, 0, 0, 0], account.regionRaidTeamData.AllUnitNos);
        Assert.Equal(stageTeam, account.CurrStageTeamData.AllUnitNos);
    }

    [Theory]
    [InlineData(Apprentice, 1, false)]
    [InlineData(Maud, 3, true)]
    public void AHeroIsSoldOnlyUnlockedAndWithManyStarsOrOrbsOnlyAfterAWarning(int kind, int grade, bool isWarned)
    {
        OpenPage(
            kind,
            call =>
            {
                // The warned case has three stars and wears an orb, the other has one star and
                // none. Setting UnitNo on the orb is what puts it on the hero.
                var hero = call.Gifts.AddHero(kind, grade);
                if (isWarned)
                    call.Gifts.AddOrb(1011).UnitNo = hero._nUnitNo;
            }
        );
        var gold = Player.playerWallet.GetUserReource(EWalletType.Gold);
        // The first click locks the hero, and selling must then be refused; the second click
        // unlocks it and opens the way to the sale.
        Play("check texts\nclick unitLockButton\nexpect Unlock\nclick unitSellButton\nexpect locked and safe");
        Play("click unitLockButton\nexpect not Unlock\nsleep 2.5\nclick unitSellButton");
        // Escape at the warning must call the sale off, so the button has to be pressed again
        // before YesButton lets it go on.
        if (isWarned)
            Play("expect They shone\nkey escape\nexpect not They shone\nclick unitSellButton\nclick YesButton");
        // Becomes either "expect go with them" or "expect not go with them", so the note about the
        // orbs is also checked for being absent.
        Play($"expect {(isWarned ? "" : "not ")}go with them");
        Play(
            "expect for good?\nclick Send off\nexpect Postcards\nsleep 0.3\nkey escape\nwait teamFightingPowerLabel\nexpect 3/60"
        );
        // The price is looked up by stars, not by kind. The 3/60 above shows that the sold hero
        // has left the list.
        Assert.Equal(
            gold + UGameTableManager.Instance.GetUnitPriceTable(grade)!.price,
            Player.playerWallet.GetUserReource(EWalletType.Gold)
        );
        Play("sleep 0.5\nkey escape\nwait Lobby");
    }

    [Fact]
    public void AHelperSaysWhatItIsForAndLeadsNowhere()
    {
        OpenPage(Apprentice, call => call.Gifts.AddHero(Apprentice));
        // The two buttons are pressed to show that they do nothing here: the helper's text must
        // still be on screen a second later.
        Play(
            "expect Teaches the basics\nexpect not Chain\nclick reinforceButton\nclick titleButton\nsleep 1\nexpect Teaches the basics"
        );
    }

    [Fact]
    public void ClosedAwakeningSaysWhoAwakensAndInHowManySteps()
    {
        OpenPage(
            Linnet,
            call =>
            {
                call.Gifts.AddHero(Maud);
                var hero = call.Info._listUnitInfo.Find(hero => hero._nUnitId == Linnet)!;
                // One hero has both grades at 6 and the other is as it was given, yet both pages
                // must show the same explanation.
                hero._nGrade = hero._nUltimateGrade = 6;
            },
            progress: 50091
        );
        Play("click ultimateUpButton\nexpect awaken, in six steps\nkey escape\nsleep 1");
        ShowPage(Maud);
        Play("click ultimateUpButton\nexpect awaken, in six steps");
    }

    [Fact]
    public void ClosedWaysLeaveThePageAsItIs()
    {
        OpenPage(Linnet);
        // It stays long enough to be read, and its picture leaves the button free.
        Play("click orbButton\nsleep 4");
        var shown = UISystemDialog.instance!.contentsLockImgPopup;
        Assert.True(shown.root.ActiveSelf);
        Assert.True(shown.imgTexture.Corners[1].Y < shown.root.FindBelow("CloseButton")!.Get<Widget>()!.Corners[0].Y);
        // The press only closes the picture; the button below it leads to another screen.
        Play("press 1205,655\nrelease\nsleep 0.5");
        Assert.False(UISystemDialog.instance!.contentsLockImgPopup.root.ActiveSelf);
        // Nor does one that comes just too late, when the picture has gone by itself.
        Play("click orbButton\nsleep 5.4\npress 1205,655\nrelease\nsleep 0.5");
        Assert.False(UISystemDialog.instance!.contentsLockImgPopup.root.ActiveSelf);
        Play("click orbButton\nsleep 5.4\nkey escape\nsleep 0.5");
        // After the presses that were swallowed, an ordinary click must still open the orb screen,
        // and the way back must show the page fully visible with no waiting sign left over.
        Play("click titleButton\nwait equipBtn\nsleep 0.5\nkey escape\nwait detailBtn\nsleep 1\nexpect Linnet");
        Assert.Equal(1, World.Find("Right")!.Get<Widget>()!.Alpha);
        Assert.False(UISystemDialog.IsWaitIndicatorShown);
    }

    /// <summary>
    /// More good votes than bad give look 0, a tie look 1, and fewer look 2. The text is the share
    /// of good votes: 7 of 10 is 70%, 1 of 3 is cut to 33%, and no votes at all count as a tie with
    /// 0%.
    /// </summary>
    [Theory]
    [InlineData(7, 3, 0, "70%")]
    [InlineData(1, 1, 1, "50%")]
    [InlineData(0, 0, 1, "0%")]
    [InlineData(1, 2, 2, "33%")]
    public void TheRatingHasThreeLooks(int good, int bad, int look, string text)
    {
        OpenPage(Linnet);
        Assert.Single(Page.evaluationTypeObj, shown => shown.ActiveSelf);
        Page.SetUnitRating(good, bad);
        // Exactly one look may be active, and it must be the expected one; a look left on from
        // before would fail here as well.
        Assert.Same(Page.evaluationTypeObj[look], Assert.Single(Page.evaluationTypeObj, shown => shown.ActiveSelf));
        Assert.Equal(text, Page.evaluationPercentLabel[look].Text);
    }

    [Fact]
    public void ADragTurnsTheFigureAndTwoLoadsLeaveOne()
    {
        OpenPage(Linnet);
        var spot = Page.previewUnitModeling;
        var before = spot.PreviewUnit!.Transform.LocalRotation;
        Play("drag 480,300 570,300");
        // The dot product of two rotations is the cosine of half the angle between them, so 0.707
        // means a quarter turn for a drag of 90 pixels. The tolerance admits roughly 80 to 99
        // degrees. The absolute value is taken because a quaternion and its negative are the same
        // rotation.
        Assert.Equal(0.707f, MathF.Abs(System.Numerics.Quaternion.Dot(before, spot.PreviewUnit.Transform.LocalRotation)), 0.06f);

        // The second load starts without waiting for the first, so whichever finishes later, Maud
        // alone may remain. Her callback asks for an unknown action, which must not leave the
        // waiting sign on.
        spot.LoadLobbyUnitActor(Alder, Alder, () => spot.PlayeAnimation("Idle"));
        spot.LoadLobbyUnitActor(Maud, Maud, () => spot.PlayeAnimation("An action that nobody has"));
        Play("sleep 1");
        Assert.Equal(Maud, Assert.Single(spot.Object.AllBelow<Client.Battle.ALobbyPawn>()).UnitTableID);
        Assert.False(UISystemDialog.IsWaitIndicatorShown);
    }

    [Fact]
    public void OrbsOfOneSetAreJoined()
    {
        OpenPage(
            Linnet,
            call =>
            {
                var hero = call.Info._listUnitInfo.Find(hero => hero._nUnitId == Linnet)!;
                foreach (var (slot, set) in ((int, int)[])[(1, 1), (2, 2), (3, 1)])
                {
                    // Table slots count from 1 and the ring's from 0: set 1 lies in ring places 0
                    // and 2, set 2 alone in place 1, and place 3 stays empty. Circles and a line
                    // therefore appear for the first pair only.
                    var row = call.Tables.GetOrbTableList().Rows.First(orb => orb.slot == slot && orb.set_category == set);
                    call.Gifts.AddOrb(row.id).UnitNo = hero._nUnitNo;
                }
            }
        );
        var ring = World.Find<EquipOrbAndEmblemCtrl>()!.orbRing;
        Assert.Equal([true, true, true, false], ring.slots.Select(slot => slot.Object.ActiveSelf));
        Assert.Equal([true, false, true, false], ring.setCircles.Select(circle => circle.ActiveSelf));
        Assert.Same(ring.centreLines[0], Assert.Single(ring.centreLines, line => line.ActiveSelf));
        Play($"click (Pre)EquipOrbSlotSpec\nexpect {ring.slots[0].LocalData!.GetOrbSlotName()}");
    }

    [Fact]
    public void TheLineBetweenTwoOrbsOfASetEndsAtBoth()
    {
        OpenPage(
            Linnet,
            call =>
            {
                var hero = call.Info._listUnitInfo.Find(hero => hero._nUnitId == Linnet)!;
                foreach (var row in call.Tables.GetOrbTableList().Rows.Where(orb => orb is { set_category: 1, grade: 1 }))
                    call.Gifts.AddOrb(row.id).UnitNo = hero._nUnitNo;
            }
        );
        var ring = World.Find<EquipOrbAndEmblemCtrl>()!.orbRing;
        // The orb numbers are copied into a list before the loop, because Show is then given
        // changing selections of them. All four slots must be filled for the six pairs to cover
        // every combination.
        var worn = ring.slots.Select(slot => slot.ServerData.OrbNo).ToList();
        Assert.DoesNotContain(0, worn);
        foreach (var (first, second) in ((int, int)[])[(0, 1), (0, 2), (0, 3), (1, 2), (1, 3), (2, 3)])
        {
            // Zero stands for an empty slot: the pair (1, 3) is shown as 0, the second orb, 0, the
            // fourth orb.
            ring.Show([.. worn.Select((orb, slot) => slot == first || slot == second ? orb : 0)]);
            var line = Assert.Single(ring.centreLines, line => line.ActiveSelf);
            var (middle, half) = (line.Transform.LocalPosition.X, line.Get<Sprite>()!.Width / 2);
            // The line is placed by its middle, so half its width to either side must reach the
            // two slots, within one unit.
            Assert.Equal(ring.slots[first].Transform.LocalPosition.X, middle - half, 1f);
            Assert.Equal(ring.slots[second].Transform.LocalPosition.X, middle + half, 1f);
        }
    }

    [Fact]
    public void AHerosPictureMovesAndCloses()
    {
        OpenPage(Alder, call => call.Gifts.AddHero(Alder));
        Play("click illustButton\nwait orientationBtn\ndrag 600,300 700,300\nclick blackToggle\nclick orientationBtn");
        // The drag of 100 pixels must carry the picture about as far, and the two clicks after it
        // must not put it back.
        Assert.InRange(World.Find<HeroIllustCtrl>()!.characterTexture.Transform.LocalPosition.X, 85, 101);
        Play("key escape\nsleep 0.2\nexpect Alder");
        Assert.Null(World.Find<HeroIllustCtrl>());
    }
}
