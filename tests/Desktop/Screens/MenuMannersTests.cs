/*
 * Plays with the lobby and the screens around it by mouse and keyboard, and checks what opens,
 * what closes and where the Escape and Enter keys lead. Many tests begin with OpenLobby, which
 * clears away the windows that greet the player. Seen and IsSeen ask the driver for visible
 * widgets, while World finds objects whether or not they can be seen. Until waits for something
 * that has no fixed moment, such as an answer or a loaded scene. Scripts name widgets, or give
 * points where a click has to land beside them.
 */
using Kestrin.Client;
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Desktop.Tests;

/// <summary>The small ways in which the menus answer a person with a mouse and a keyboard.</summary>
public sealed class MenuMannersTests : ScreenTest
{
    /// <summary>
    /// Two greeting windows come one after the other, and the second is waited for after the first
    /// is closed. Without this they would lie over the lobby and take the clicks and keys of the
    /// test.
    /// </summary>
    void OpenLobby()
    {
        Open("Lobby");
        Play("wait weekWindow\nkey escape\nwait monthWindow\nexpect 6 days to go\ncheck texts\nkey escape\nsleep 1");
    }

    /// <summary>
    /// First throws if no such widget is visible, so a missing one fails here and not in the sums
    /// that use its place and size.
    /// </summary>
    static SeenWidget Seen(string name) => Driver.Seen().First(widget => widget.Object.Name == name);

    /// <summary>The screen that has asked for it may be left before it comes.</summary>
    [Fact]
    public void TheTopBarStaysHiddenUntilAScreenFillsIt()
    {
        Open("Preparing");
        UResourceDelegator.Instance.StartTask(
            UIBaseCtrl.OpenWindowScene(UGameStatices.CONST_CommonMenuTop, UGameStatices.CONST_TAG_CommonTopMenu)
        );
        // The bar has arrived, but the scene that is open doesn't fill it, so its root must still
        // be inactive. The world map then fills and shows it.
        Until(() => World.Find<CommonTopMenuCtrl>() != null);
        Assert.False(World.Find<CommonTopMenuCtrl>()!.topMenuRoot.ActiveInHierarchy);
        Menus.GoTo(SceneName.WorldMap);
        Play("wait btnGoBack\nexpect World map");
    }

    /// <summary>Films and the scenes of new heroes hide it.</summary>
    [Fact]
    public void AScreenShowsTheTopBarAgain()
    {
        Open("Achievements");
        Play("wait btnGoBack");
        var bar = World.Find<CommonTopMenuCtrl>()!;
        // The camera is switched off by hand, and nothing here switches it on again: the next
        // screen has to do that.
        bar.SetCameraShow(false);
        Menus.GoTo(SceneName.HeroManagement1);
        Until(() => bar.uiCamera.Enabled);
    }

    [Fact]
    public void OneLightStaysForTheMenus()
    {
        const string light = UGameStatices.CONST_TAG_OutGameLight;
        Open("Preparing");
        World.KeepOverLoads(new SceneObject("first") { Tag = light });
        World.KeepOverLoads(new SceneObject("second") { Tag = light });
        Menus.GoTo(SceneName.Lobby);
        // Both objects outlast the change of scene and carry the same tag. One of them must go,
        // and the one that was there first stays.
        Until(() => World.FindAllByTag(light).Count() == 1);
        Assert.Equal("first", World.FindByTag(light)!.Name);
    }

    [Fact]
    public void TheBackKeyClosesWhatHasFoldedOutFirst()
    {
        OpenLobby();
        // One press closes one layer: the quick phrases go while the chat beneath them stays open.
        // The question about leaving must not appear while something is still unfolded.
        Play(
            """
            click etcBtn
            expect Hero book
            key escape
            expect not Hero book
            expect not Leave the game?
            click chattingBtn
            click quickChatBtn
            expect Who's ready for supper?
            key escape
            expect not Who's ready for supper?
            expect Change channel
            """
        );
    }

    [Fact]
    public void TheBackKeyAsksNothingWhileAPressedButtonLeadsAway()
    {
        OpenLobby();
        // The key comes right after the click, while the next screen is on its way. It may neither
        // ask about leaving at once nor undo the change of screen two seconds later.
        Play("click adventureBtn\nkey escape");
        Steps(3);
        Assert.Null(UIBaseCtrl.GetActivePopup());
        Play("sleep 2");
        Assert.Equal(Data.SceneName.WorldMap, CommonSceneManager.Instance.CurrentActiveScene());

        Play(
            "key escape\nwait unitBtn\nsleep 1\nclick unitBtn\nwait leader\nsleep 1\nclick leader\nwait reinforceButton\nsleep 1"
        );
        Play("click reinforceButton\nkey escape\nsleep 2");
        Assert.Equal(Data.SceneName.HeroUpgrade, CommonSceneManager.Instance.CurrentActiveScene());
        // Once the new screen is there, the same key leads back as usual.
        Play("key escape\nwait reinforceButton");
    }

    [Fact]
    public void AHastyBackKeyDoesNotHideWhatWasWon()
    {
        // Five cleared stages give the achievements a reward to take.
        Open("Achievements", call => call.Goals.Did(Kestrin.Server.Goal.ClearStages, times: 5));
        Play("wait takeRewardButton\nsleep 0.6\nclick receiveAllButton");
        Until(() => IsSeen("rewardsConfirmBtn"));
        // Two quick presses fall on a window that has just appeared, and it stays. The third comes
        // about 0.6 seconds after the first and closes it, without leaving the screen as well.
        Play("key escape\nsleep 0.1\nkey escape\nsleep 0.5");
        Assert.True(IsSeen("rewardsConfirmBtn"));
        Play("key escape\nsleep 0.5");
        Assert.False(IsSeen("rewardsConfirmBtn"));
        Assert.Equal(Data.SceneName.Achievements, CommonSceneManager.Instance.CurrentActiveScene());
    }

    [Fact]
    public void TheBackKeyEndsWritingBeforeItLeavesTheScreen()
    {
        Open("Guild");
        // Three presses have three effects: the first ends the writing and keeps the name, the
        // second closes the message about the name, and the third leaves the screen.
        Play(
            """
            wait searchInput
            click createTab
            click nameInput
            type Gulls
            key escape
            sleep 1
            expect Gulls
            click checkNameBtn
            wait oneBtn_Dialog
            sleep 0.3
            key escape
            sleep 0.3
            expect Gulls
            key escape
            sleep 2
            expect not Gulls
            """
        );
    }

    [Fact]
    public void AClickElsewhereFoldsInWhatHasFoldedOut()
    {
        OpenLobby();
        // The offers are closed in three ways: by a press elsewhere, by the Escape key and by
        // their own button. The last needs care, as a press on that button also lies outside the
        // list and must not close and reopen it. Bare press and release are used where the point
        // belongs to no named widget.
        Play(
            """
            click etcBtn
            expect Hero book
            click etcBtn
            expect not Hero book
            click etcBtn
            expect Hero book
            press 640,160
            release
            sleep 0.1
            expect not Hero book
            click eventBtn
            sleep 0.3
            expect Parcels
            press 1000,300
            release
            sleep 0.3
            expect not Parcels
            click eventBtn
            sleep 0.3
            expect Parcels
            key escape
            sleep 0.3
            expect not Parcels
            click eventBtn
            sleep 0.3
            expect Parcels
            click eventBtn
            sleep 0.3
            expect not Parcels
            click chattingBtn
            click channelSelectButton
            expect Which sky?
            press 200,300
            release
            sleep 0.1
            expect not Which sky?
            click closeButton
            click etcBtn
            click statisticsBtn
            wait bottom/open
            click bottom/open
            expect Inua
            press 1000,600
            release
            sleep 0.1
            expect not Inua
            """
        );
    }

    [Fact]
    public void EnterReadsTheMessageThatItHasBrought()
    {
        OpenLobby();
        // Nothing has been typed, so the first Enter brings a message. The second has to close it
        // and must not send the empty line again, which would bring the message back.
        Play("click chattingBtn\nkey enter\nwait oneBtn_Dialog\nkey enter\nsleep 0.3");
        Assert.False(IsSeen("oneBtn_Dialog"));
        Play("click sendButton\nwait oneBtn_Dialog\nkey enter\nsleep 0.3");
        Assert.False(IsSeen("oneBtn_Dialog"));
    }

    [Fact]
    public void NothingOpensBelowTheQuestionWhetherToLeave()
    {
        Open("Lobby");
        // The lobby would open its week window by now, but it has to wait while the question is
        // up. Closing the question lets it come.
        Play("wait airshipIntroSkipBtn\nkey escape\nkey escape\nsleep 3\nexpect Leave the game?");
        Assert.False(IsSeen("weekWindow"));
        Play("key escape\nwait weekWindow\nexpect not Leave the game?");
    }

    [Fact]
    public void NothingElseOpensWhileAWindowIsOnItsWay()
    {
        OpenLobby();
        var bar = World.Find<CommonTopMenuCtrl>()!;
        Assert.True(Driver.CanClick(bar.mailBtn.Object));
        // The handler is called directly and no step runs after it, so the next line sees the
        // moment between asking for the window and its coming.
        bar.OnBtnOption();
        Assert.False(Driver.CanClick(bar.mailBtn.Object));
        var driver = new Driver();
        driver.Press(Key.Escape);
        driver.Step(5);
        // The Escape key is swallowed during that gap as well. After the window has come and been
        // closed, the mail button has to work again.
        Play("expect not Leave the game?");
        Play("wait btn_Confirm\nsleep 0.5\nclick btn_Confirm\nsleep 0.5\nclick mailBtn\nwait allReceiveBtn");
    }

    [Fact]
    public void AWindowThatFailsBlocksNothing()
    {
        OpenLobby();
        ExpectError("no such page");
        // The callback that prepares the window throws. The window must still be there to close,
        // and the option button must open it a second time, so no block may be left behind by the
        // failure.
        Overlays.OpenWindowOnce(
            UGameStatices.CONST_Option,
            UGameStatices.CONST_TAG_GameOptionCtrl,
            _ => throw new InvalidOperationException("no such page")
        );
        Play("wait btn_Confirm\nclick btn_Confirm\nsleep 0.5\nclick optionBtn\nwait btn_Confirm");
    }

    [Fact]
    public void ASecondBarNeverCoversTheFirst()
    {
        OpenLobby();
        // As two screens do that open at the same moment.
        World.LoadAdditive("CommonMenuTop");
        Play("sleep 0.5");
        // Single fails if both bars are left, and the name shows that the remaining one is filled.
        Assert.Equal("Ada", Assert.Single(World.FindAll<CommonTopMenuCtrl>()).nicknameLabel.Text);
    }

    [Fact]
    public void LongChatLinesWrapAndPushTheOthersUp()
    {
        OpenLobby();
        Play("click chattingBtn");
        foreach (var word in new[] { "WWWWWW", "MMMMMM" })
        {
            // Seven words of six wide letters and six spaces make 48 characters, too many for one
            // line of a bubble.
            var words = string.Join(' ', Enumerable.Repeat(word, 7));
            Play($"click chattingInput\ntype {words}\nclick sendButton");
            // The line comes back from the server in real time.
            Until(() => Driver.Seen().Any(widget => widget.Object.Name == "text" && widget.Text == words), "the own line");
        }
        Play("check texts");
        var bubbles = Driver.Seen().Where(widget => widget.Object.Name == "bubble").OrderBy(widget => widget.Y).ToList();
        Assert.Equal(2, bubbles.Count);
        Assert.InRange(bubbles[0].Height, 70, 80);
        // Y grows downwards, so this is the gap between the end of the upper bubble and the
        // beginning of the lower one. Below 0 they would overlap.
        Assert.InRange(bubbles[1].Y - bubbles[0].Y - bubbles[0].Height, 0, 10);
    }

    [Fact]
    public void NewChatLinesStayBelowWhatIsBeingRead()
    {
        OpenLobby();
        Play("click chattingBtn");
        var chat = World.Find<Client.Chat.UIChattingManager>()!;
        bool Shows(string line) => Driver.Seen().Any(widget => widget.Text == line);
        double Height(string line) => Driver.Seen().Single(widget => widget.Text == line).Y;
        // Sends a line and returns when the list has grown. The count is taken before sending, or
        // a quick answer could be missed, and waiting keeps the lines in their order.
        void Hear(string text)
        {
            var known = chat.chatGrid.Object.Children.Count;
            AChattingModule.instance!.REQ_PROTOCOL_CHAT_SEND_MESSAGE(
                new Data._CHAT_INFO { nGainType = (int)Data.UGameDefine.EChattingType.Normal, szMessage = text }
            );
            Until(() => chat.chatGrid.Object.Children.Count > known, text);
        }
        for (var i = 0; i < 12; i++)
            Hear($"line {i}");
        // Pulling the list down by 200 brings older lines into view, so the reader is no longer at
        // the end.
        Play("drag 300,300 300,500\nsleep 2");
        var read = Height("line 5");
        Hear("news");
        // The line being read may shift by 1 at most when another arrives, and the new one stays
        // out of sight below.
        Assert.Equal(read, Height("line 5"), 1.0);
        Assert.False(Shows("news"));

        // A line of one's own is different: it takes the view to the end, where the news that came
        // before it shows too.
        Play("click chattingInput\ntype mine\nclick sendButton");
        Until(() => Shows("mine"), "the own line");
        Assert.True(Shows("news"));
        Assert.True(chat.chattingInput.IsFocused);
    }

    /// <summary>
    /// Whichever way a list over the chat is closed, by a choice, by its button or by the Escape
    /// key, typing must go on without another click on the field.
    /// </summary>
    [Theory]
    [InlineData("quickChatBtn", "click Good night, everyone.")]
    [InlineData("quickChatBtn", "click quickChatCloseBtn")]
    [InlineData("channelSelectButton", "click groupsClose")]
    [InlineData("channelSelectButton", "key escape")]
    public void OneWritesOnAfterAListOfTheChat(string list, string end)
    {
        OpenLobby();
        Play($"click chattingBtn\nsleep 1\nclick {list}\nsleep 0.5\n{end}\nsleep 0.2");
        Assert.True(World.Find<Client.Chat.UIChattingManager>()!.chattingInput.IsFocused);
    }

    [Fact]
    public void ALineThatCameBeforeTheChatWasFirstOpenedIsShownWhole()
    {
        OpenLobby();
        var chat = World.Find<Client.Chat.UIChattingManager>()!;
        var shown = chat.chatGrid.Object.Children;
        // The greeting is waited for first. Otherwise it could be counted as the line that is sent
        // next.
        Until(() => shown.Count > 0, "the channel's greeting");
        var line = new Data._CHAT_INFO { nGainType = (int)Data.UGameDefine.EChattingType.Normal, szMessage = "Hello" };
        AChattingModule.instance!.REQ_PROTOCOL_CHAT_SEND_MESSAGE(line);
        Until(() => shown.Count > 1, "the own line");
        Play("click chattingBtn\nsleep 0.5");
        Assert.True(WidgetBounds.Around(chat.chatGrid.Object, chat.chatScrollView.Transform, out var lines));
        // The lines have to begin where the visible part of the list begins, give or take 1, so
        // that nothing is cut off at the top.
        Assert.Equal(chat.chatScrollView.Get<Panel>()!.ClipRect.Y, lines.Y, 1.0);
    }

    [Fact]
    public void TheMailboxSaysSoWhenItsLastLetterIsCollected()
    {
        OpenLobby();
        // The notice must not show while letters are left. Collecting them together doesn't take
        // the one with its own receive button, so it appears after that one has been collected
        // too.
        Play(
            """
            click mailBtn
            wait allReceiveBtn
            sleep 0.5
            check texts
            expect not No mail
            click allReceiveBtn
            click resultOk
            click 00001/receive
            click unitSummonBtn
            expect No mail
            """
        );
        // An empty list has nothing to scroll, so its bar must be gone as well.
        Assert.DoesNotContain(Driver.Seen(), widget => widget.Object.Name == "Track");

        // Next time the only letter lies under another tab.
        const int FriendshipPoint = 38;
        OnServer(call => call.Post.Send(call.Account, Data.eMailRecv.FRIEND, Data.eTableType.ITEM, FriendshipPoint, 10));
        // The window has to open on the tab where the letter lies, as the script chooses none.
        Play("click CloseButton\nsleep 0.5\nclick mailBtn\nwait allReceiveBtn\nexpect From a friend");
    }

    [Fact]
    public void OfTooManyFriendshipPointsThoseThatFitAreCollected()
    {
        OpenLobby();
        const int FriendshipPoint = 38;
        OnServer(call =>
        {
            // The account's own letters are removed so that the three below are the only ones to
            // count.
            call.Account.Mails.Clear();
            call.Info.FriendshipPoint = 1_985;
            for (var letter = 0; letter < 3; letter++)
                call.Post.Send(call.Account, Data.eMailRecv.FRIEND, Data.eTableType.ITEM, FriendshipPoint, 10);
        });
        Play(
            """
            click mailBtn
            wait allReceiveBtn
            sleep 0.5
            click allReceiveBtn
            click resultOk
            expect From a friend
            """
        );
        // One letter fits, 1,985 + 10 = 1,995. A second would make 2,005 and is left in the box
        // with the third.
        OnServer(call => Assert.Equal((1_995, 2), (call.Info.FriendshipPoint, call.Account.Mails.Count)));
    }

    [Fact]
    public void ALetterForGuildMembersSaysWhatItWaitsFor()
    {
        OpenLobby();
        const int WarPoints = 74;
        OnServer(call =>
        {
            call.Account.Mails.Clear();
            call.Post.Send(call.Account, Data.eMailRecv.GUILD_DOMINATION_SEASON, Data.eTableType.ITEM, WarPoints, 10);
        });
        // Without a guild nothing can be collected, so no window of rewards may open. The letter
        // stays, and its own button can still be pressed.
        Play(
            """
            click mailBtn
            wait allReceiveBtn
            sleep 0.5
            click allReceiveBtn
            sleep 0.3
            expect It waits until you join a guild.
            expect not Rewards
            click 00001/receive
            """
        );
    }

    [Fact]
    public void SettingsAnswerEveryPress()
    {
        OpenLobby();
        UIView.Show(Notice.INTRO, null);
        Assert.Null(Driver.Find("sliderMessage"));
        Play(
            """
            click optionBtn
            click Link store account
            expect Linking accounts isn't available
            key escape
            click information
            click btn_CustomerSupport
            expect This page isn't available
            sleep 3
            expect not This page isn't available
            click btn_Caffe
            expect This page isn't available
            click gamePlay
            click music/bar
            sleep 0.1
            """
        );
        // The click lands in the middle of the bar, which sets half the volume.
        Assert.Equal(0.5, UClientGameDataUtil.clientData.bgmVolume, 0.02);
    }

    [Fact]
    public void SharesOfTeamsFallAndTheScrollBarMovesTheList()
    {
        Open("Statistics");
        Play("expect Rank 4\nsleep 0.5\ncheck texts");
        var shares = Driver
            .Seen()
            .Where(widget => widget.Object.Name == "share")
            .OrderBy(widget => widget.Y)
            .Select(widget => double.Parse(widget.Text.TrimEnd('%')))
            .ToList();
        // Distinct also drops equal shares, so the list matches just when each share is smaller
        // than the one above it.
        Assert.Equal(shares.Distinct().OrderDescending(), shares);
        var track = Seen("Track");
        // The drag begins 3 inside the left edge and 20 below the top of the track, and ends at
        // its bottom.
        Play($"drag {track.X + 3},{track.Y + 20} {track.X + 3},{track.Y + track.Height}\nexpect Rank 10");
    }

    [Fact]
    public void TheTeamEditorKeepsItsHeroesInSight()
    {
        Open("HeroManagement1");
        Play("wait teamInform\nsleep 1\nclick tag\nwait sliderMessage\nclick SortButton\nexpect Knock back\ncheck texts");
        // The lower edge of the filter window may touch the upper edge of the hero list but not
        // pass it.
        Assert.True(Seen("wideWindow").Y + Seen("wideWindow").Height <= Seen("list").Y);
        Play("key escape\nclick goToStore\nsleep 3");
        // The store may have several windows open, so they are closed one at a time until none is
        // left. The next press then leads back to the team editor.
        while (UIBaseCtrl.GetActivePopup() != null)
            Play("key escape\nsleep 1");
        Play("key escape\nwait SortButton 5");
    }

    /// <summary>
    /// Unlike Seen this doesn't throw, so it can also be asked about what ought to be gone.
    /// </summary>
    static bool IsSeen(string name) => Driver.Seen().Any(widget => widget.Object.Name == name);

    [Fact]
    public void TheOffersAreFoldedInAfterAReturnToTheLobby()
    {
        OpenLobby();
        // The lobby is left while the offers are still unfolded. On the return they must be folded
        // in, and one click has to open them, not close them.
        Play("click eventBtn\nexpect 14 days\nclick unitBtn\nwait btnGoBack\nsleep 2\nkey escape\nwait unitBtn\nsleep 2");
        Play("expect not 14 days\nclick eventBtn\nsleep 1\nexpect 14 days");
    }

    [Fact]
    public void TheGameServicesFoldOutOfTheMoreWindow()
    {
        OpenLobby();
        Play("click etcBtn\nexpect Coupon\nexpect not Trophies\nclick googlePlusBtn\nsleep 0.3\nexpect Trophies\ncheck texts");
        // Here the buttons are pressed again before the last movement has ended, and the whole
        // window is closed and opened in the middle of it.
        Play("click googlePlusBtn\nsleep 0.3\nexpect not Trophies\nclick googlePlusBtn\nclick googlePlusBtn\nclick etcBtn");
        Play("sleep 0.3\nclick etcBtn\nexpect not Trophies\nclick googlePlusBtn\nclick etcBtn\nclick etcBtn");
        // A full scale shows that the broken-off movement didn't leave the button shrunk.
        Assert.Equal(1, World.Find("googleLeaderBoardBtn")!.Transform.LocalScale.X);
        Play("sleep 0.3\nclick googleLeaderBoardBtn");
        Play("expect Linking accounts isn't available\nsleep 0.5\nkey escape\nsleep 0.3");
        Assert.True(IsSeen("alarmMarkGuideAchievement"));
        Play("click noticeBtn\nexpect This page isn't available in this edition.\nclick closeEtcWindowBtn\nexpect not Coupon");
    }

    [Fact]
    public void TheRubiesCanBeToldApartAndLoseTheirPlusWhenNothingIsSold()
    {
        OpenLobby();
        var bar = World.Find<CommonTopMenuCtrl>()!;
        Assert.True(IsSeen("rubyChargeBtn"));
        Player.IsCashProductOff = true;
        // The bar is asked to show the menu it already shows, so that it reads the changed
        // setting.
        bar.ChangeTopMenu(bar.currentTopMenuType, false);
        Assert.False(IsSeen("rubyChargeBtn"));

        bar.rubyInfoToolTip.OnBtnToolTipCallBack(bar.OnRubyCallBack);
        var free = Player.playerWallet.GetUserReource(Data.UGameDefine.EWalletType.FreeCash);
        Assert.Contains($"{free:N0}", World.Find<ToolTipCtrl>()!.descLabel.Text);
        Play("expect Your rubies\ncheck texts");
    }

    [Fact]
    public void AnAmountCountsUpInItsDialog()
    {
        OpenLobby();
        UISystemDialog.ShowPopupDialog_CommonCash("Sell", "Sure?", "Yes", "No", 1, 12345, null);
        var amount = World.Find<UIDialog_CommonCash>()!.cashNumber;
        // Right after opening the amount must still be on its way. A second later it has arrived,
        // so a number that is set at once would fail here.
        Assert.NotEqual("12,345", amount.Text);
        Play("sleep 1\nexpect 12,345");
    }

    [Fact]
    public void HeroesAtMaximumLevelAreShownOnTheirOwnCards()
    {
        OpenLobby();
        var account = Player.netPlayerData;
        var hero = account.unitDatas.Values.First();
        account.isUnitMaxLevel = true;
        // The second number belongs to no hero of the account. It must be passed over without a
        // card, and Single below checks that one card is all there is.
        account.unitMaxLevelUnitNoList.AddRange([hero.unitNo, long.MaxValue]);
        var messages = World.Find<CommonTopMenuCtrl>()!.systemMessageManager;
        messages.CheckMessageOtherScene();
        Play("wait maxWindow\nsleep 1\ncheck texts");
        var cards = messages.heroMaxLevelSystemMessage.unitGrid.Object.AllBelow<Client.Units.UICharacterStatInform>();
        Assert.Same(hero, Assert.Single(cards).UnitData);
    }

    [Fact]
    public void EachMessageOfTheLobbyFitsItsWindowAndTheNextOneFollows()
    {
        Open("Messages", progress: 10071);
        Play("wait Levels");
        static int ChatLines() => Client.Chat.UIChattingManager.instance!.chatGrid.Object.Children.Count;
        Until(() => ChatLines() == 1, "the channel's greeting");
        foreach (var (told, gain) in new[] { "TellHero", "TellOrb", "TellStage" }.Index())
        {
            Play($"click {gain}");
            // told counts from 0 and the greeting is already there: after TellOrb, with told at 1,
            // three lines are expected.
            Until(() => ChatLines() == told + 2, gain);
        }
        // The windows of the level message are closed one by one before the other messages are
        // called. Those go by themselves, so the pauses decide which text is on view: the second
        // map is looked for after the first has had its time.
        Play(
            """
            wait Levels
            sleep 1
            click Levels
            wait levelUpWindow
            sleep 0.5
            check texts
            key escape
            wait maxWindow
            sleep 0.5
            check texts
            key escape
            sleep 0.5
            click Opened
            expect Expedition
            check texts
            sleep 3
            click Maps
            sleep 1.6
            expect Myers is open
            expect You've got it
            check texts
            sleep 2.5
            expect Mushroom Steps is open
            sleep 3
            click Achievement
            sleep 1
            expect Out and About
            click HeroBook
            wait bookWindow
            check texts
            """
        );
    }

    [Fact]
    public void AGainInTheChatNamesItsChannelAndShowsTheHero()
    {
        OpenLobby();
        // The greeting comes first, so that the gain arrives in a chat that is already joined.
        Until(() => World.Find<Client.Chat.UIChattingManager>()!.chatGrid.Object.Children.Count > 0, "the channel's greeting");
        Play("click chattingBtn\nsleep 0.5");
        var rare = Data.UGameTableManager.Instance.GetUnitTableList().First(row => row.grade == 5).id;
        Player.SendUnitChatMsg(new List<int> { rare }, Data.TextKey.Summon);
        Play("wait gain/Type\nsleep 0.5\ncheck texts\nclick gain/button\nwait HeroPreview\nclick heroClose");
    }
}
