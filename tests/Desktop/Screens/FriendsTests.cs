/*
 * Plays the friends screen with its lists, gifts, ranks, requests, visits and friendly matches,
 * and compares what the client shows with what the server holds. A new player starts with three
 * neighbours whose requests are waiting. Tests that need friends call OpenWithFriends, which turns
 * these bonds into friendships before the scene opens. Some tests change the server through
 * OnServer without telling the client, to see how the screen takes a refusal or a change it didn't
 * know of. CleanUp removes the channel that one test plugs in.
 */
using System.Net;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Friends;
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class FriendsTests : ScreenTest
{
    static int Points => Player.playerWallet.GetUserReource(EWalletType.FriendShip);

    static int Count(eFriendState state) => Player.friendDataManage.GetFriendListByType(state).Count;

    /// <summary>
    /// Sorted by the object's name, because scripts address rows by that name, as in
    /// 001/deleteButton; index 0 of the friends' rows is row 001 there.
    /// </summary>
    static List<T> Rows<T>()
        where T : FriendRow => [.. World.FindAll<T>().OrderBy(row => row.Object.Name)];

    /// <summary>The three neighbours who greet a new player are friends already.</summary>
    void OpenWithFriends(Action<Call, List<_FRIEND_BASE_INFO>>? given = null)
    {
        Open(
            "Buddy",
            call =>
            {
                var bonds = Friendships.Of(call).Bonds;
                bonds.ForEach(bond => bond.nState = eFriendState.FRIEND);
                // Runs after the bonds have become friendships, so a test can still change their
                // experience or the account around them.
                given?.Invoke(call, bonds);
            }
        );
        Play("wait pointSendButton\nsleep 0.6");
    }

    /// <summary>
    /// Bridge.Use is static, and without this a later test could still talk to SociableSdk.
    /// </summary>
    protected override void CleanUp()
    {
        Bridge.Use(null);
        base.CleanUp();
    }

    [Fact]
    public void TheLongestNamesAndFullPursesCanBeRead()
    {
        OpenWithFriends(
            (call, bonds) =>
            {
                call.Store.Rename(call.Store.FindAccount(bonds[0].nUserNo)!, "가나다라마바사아자차카타");
                call.Info.Gold = 99_999_999;
                call.Info.FreeRuby = call.Info.HonorPoint = 900_000;
                call.Info.FriendshipPoint = 2_000;
                call.Staminas.Add(eStaminaType.Adventure, 900);
            }
        );
        Play("expect 가나다라마바사아자차카타\ncheck texts\nkey escape\nwait weekWindow\nexpect 900,000\ncheck texts");
    }

    [Fact]
    public void RequestsAreAnsweredSentAndTakenBack()
    {
        // The neighbours are left as they are, so three requests wait. Two are accepted and one is
        // declined: the count goes 3, 2, still 2 after the stray click, 1, then none.
        Open("Buddy");
        Play(
            """
            wait noBuddyRoot
            sleep 0.6
            click allFriendShipPointSendBtn
            expect No friend is left who could get a gift today
            click tabReceive
            expect 3/30
            click acceptButton
            expect 2/30
            # The second half of a double click lands on the row that has moved up.
            click deleteButton
            sleep 0.5
            expect 2/30
            click acceptButton
            expect 1/30
            sleep 0.5
            click deleteButton
            wait noReceiveRoot
            check texts
            click tabRequest
            wait friendReqeustButton
            """
        );
        Assert.Null(World.Find("receiveNewMark"));
        var recommended = Rows<UIFriendSearchItem>().ConvertAll(row => row.friendUserNo);
        Play("click friendReqeustButton\nexpect 1/30\nsleep 0.5\ncheck texts");
        Assert.Equal(recommended[1..], Rows<UIFriendSearchItem>().Select(row => row.friendUserNo));
        // The nickname is looked up while the request is still listed, since the search after
        // taking it back needs it.
        var asked = Player.friendDataManage.FindFriendUserNo(recommended[0])!.userNick;
        Play($"click deleteButton\nexpect 0/30\ntype {asked}\nclick searchBtn\nsleep 0.3");
        Assert.Equal(recommended[0], Assert.Single(Rows<UIFriendSearchItem>()).friendUserNo);
        // Two bonds are left on the server, so neither the declined request nor the one taken back
        // has left a trace.
        OnServer(call =>
            Assert.Equal([eFriendState.FRIEND, eFriendState.FRIEND], Friendships.Of(call).Bonds.Select(bond => bond.nState))
        );
        Play("click tabFriends\nexpect 2/60\nkey escape\nwait buddyBtn");
    }

    [Fact]
    public void GiftsStopAtTheCapAndAFullRankPaysItsReward()
    {
        OpenWithFriends(
            (call, bonds) =>
            {
                // A gift brings 10 points and the cap is 2,000, so 1990 has room for one: the gift
                // to all is refused, and the one to 002 goes through.
                call.Info.FriendshipPoint = 1990;
                // This friend has the whole experience of rank 1 and is row 001 in the script,
                // where a gift is refused while the reward is waiting.
                bonds[2].nUserFRankExp = call.Tables.GetFriendRankTable(1)!.exp_;
            }
        );
        Play(
            """
            click allFriendShipPointSendBtn
            expect Your friendship points are full
            click 001/pointSendButton
            expect A reward for this friendship is waiting
            click 002/rankRewardButton
            expect isn't quite there yet
            click 002/pointSendButton
            expect 2,000/2,000
            """
        );
        // The mark is cleared by hand, so that the one awaited below can come from the rank's
        // reward.
        Player.netPlayerData.isHasMail = false;
        UIBaseCtrl.RunningSceneInPlayerResourceUpdate();
        Assert.Null(World.Find("newMailMark"));
        Play("click 001/rankRewardButton\nclick confirmButton\nwait newMailMark\ncheck texts");
        Assert.Equal([1, 1, 2], Rows<UIFriendMineItem>().Select(row => row.friendData!.friendRankLevel).Order());
        Restart("Buddy");
        // Read after a restart, so the 2,000 points come from the server and are not left over in
        // the client.
        Assert.Equal(2000, Points);
    }

    [Fact]
    public void ARemovedFriendCountsForNoMoreGifts()
    {
        OpenWithFriends();
        Play(
            "click editBtn\nclick 001/deleteButton\nclick confirmButton\nexpect 2/60\nsleep 0.5\nclick allFriendShipPointSendBtn"
        );
        Play("expect 20/2,000\nsleep 0.5\nclick allFriendShipPointSendBtn\nexpect No friend is left who could get a gift today");
    }

    /// <summary>A month has 30 or 31 days: the same day of the next one is another day, too.</summary>
    [Theory]
    [InlineData("1d")]
    [InlineData("30d")]
    [InlineData("31d")]
    public void MidnightOpensTheGiftsAgainWhileTheListIsShown(string later)
    {
        OpenWithFriends();
        Play("click allFriendShipPointSendBtn\nexpect 30/2,000\nsleep 1.1");
        Assert.All(Rows<UIFriendMineItem>(), row => Assert.True(row.disableMark.ActiveSelf));
        // The clock moves while the list stays open: the marks must go without the tab being
        // opened again, and the next gift counts on from 30 to 40.
        Play($"later {later}\nsleep 1.1");
        Assert.All(Rows<UIFriendMineItem>(), row => Assert.False(row.disableMark.ActiveSelf));
        Play("click 001/pointSendButton\nexpect 40/2,000");
    }

    [Fact]
    public void AnOrderOutlivesTheTabAndRemovalTakesTheFriendWhoWasShown()
    {
        OpenWithFriends();
        // The order by last login is chosen twice, then the tab is left and opened again; the
        // latest login must still be on top.
        Play(
            "click sortBtn\nclick sortConnectTimeBtn\nclick sortBtn\nclick sortConnectTimeBtn\nclick tabReceive\nclick tabFriends"
        );
        var rows = Rows<UIFriendMineItem>();
        Assert.Equal(rows.OrderByDescending(row => row.loginTime), rows);
        var first = rows[0].friendUserNo;
        Play(
            "click editBtn\nclick 001/deleteButton\nclick confirmButton\nexpect 2/60\nclick editBtn\nclick allFriendShipPointSendBtn\nsleep 0.3"
        );
        // The friend in the first row of the sorted list must be the one who is gone, not whoever
        // stood there before sorting.
        OnServer(call => Assert.Null(Friendships.Of(call).Find(first)));
        Assert.Equal(20, Points);

        Play("click visitButton\nwait buddyProfileBtn\nsleep 1\nkey escape\nwait pointSendButton");
        Assert.Equal(EUnitNetworkType.Player, Player.currentNetworkType);
    }

    [Fact]
    public void AVisitedPlayerIsAskedForFriendshipOnce()
    {
        Open("Buddy");
        const string Visit = "click tabRequest\nclick friendVisitButton\nwait buddyProfileBtn\nsleep 1\n";
        Play($"wait noBuddyRoot\nsleep 0.6\n{Visit}click invateBuddyBtn\nsleep 0.5");
        Assert.Equal(1, Count(eFriendState.REQUEST));
        Assert.Null(World.Find("invateBuddyBtn"));
        Play("click buddyProfileBtn\nsleep 0.5\nclick buddyProfileBtn\nsleep 0.5");
        Assert.Null(World.Find("invateBuddyBtn"));
    }

    /// <summary>The other player takes a request back, or ends the friendship, while the list is shown.</summary>
    [Theory]
    [InlineData(eFriendState.WAIT_ACCEPT, "acceptButton", "This request was taken back", "Nobody is waiting for an answer")]
    [InlineData(eFriendState.WAIT_ACCEPT, "deleteButton", "isn't on your list any more", "Nobody is waiting for an answer")]
    [InlineData(eFriendState.FRIEND, "pointSendButton", "Only friends can get gifts", "No friends yet")]
    [InlineData(eFriendState.FRIEND, "allFriendShipPointSendBtn", "Only friends can get gifts", "No friends yet")]
    [InlineData(eFriendState.REQUEST, "deleteButton", "isn't on your list any more", "0/30")]
    public void WhoHasChangedTheirMindMeanwhileGoesFromTheList(eFriendState state, string button, string refusal, string news)
    {
        var tab = state switch
        {
            eFriendState.WAIT_ACCEPT => "tabReceive",
            eFriendState.REQUEST => "tabRequest",
            _ => "tabFriends",
        };
        Open(
            "Buddy",
            call =>
                Friendships
                    .Of(call)
                    .Bonds.ForEach(bond =>
                    {
                        bond.nState = state;
                        bond.regDateTime = call.Now;
                    })
        );
        Play($"wait tabFriends\nsleep 0.6\nclick {tab}\nwait {button}\nsleep 0.5");
        // The client isn't told and still shows the row, so the click asks for something the
        // server has to refuse. The refusal must appear, and the row must go.
        OnServer(call => Friendships.Of(call).Bonds.Clear());
        Play($"click {button}\nexpect {refusal}\nsleep 0.3\nkey escape\nexpect {news}\nsleep 0.5");
        Assert.Null(World.Find("receiveNewMark"));
    }

    [Fact]
    public void ARequestThatWasJustAcceptedCannotBeTakenBackAndTheFriendIsListed()
    {
        Open("Buddy");
        Play("wait noBuddyRoot\nsleep 0.6\nclick tabRequest\nwait friendReqeustButton\nclick friendReqeustButton\nexpect 1/30");
        // Within the two minutes the asked player accepts on the server, while the client still
        // lists the request. Taking it back is answered with that news, and afterwards the count
        // of requests is 0 and that of friends is 1.
        Play(
            "wait deleteButton\nsleep 0.5\nlater 2m\nsleep 0.5\nclick deleteButton\nsleep 0.3\nexpect just said yes\ncheck texts\nkey escape\nexpect 0/30\nclick tabFriends\nexpect 1/60"
        );
    }

    [Fact]
    public void WhoAsksSomebodyWhoHasAskedTooIsToldThatTheyAreFriends()
    {
        Open("Buddy");
        Play("wait noBuddyRoot\nsleep 0.6\nclick tabRequest\nwait friendReqeustButton");
        // The first entry is a neighbour whose own request is waiting, so asking here meets a
        // request from the other side and makes both friends at once.
        var friend = Player.friendDataManage.friendListDatas[0].userNick;
        Play($"type {friend}\nclick searchBtn\nsleep 0.5");
        Play("click friendReqeustButton\nexpect They had asked you, too\nsleep 0.5\nclick tabFriends\nexpect 1/60");

        // Friends can be found and visited, but not asked again. The player's own name finds nobody.
        Play($"click tabRequest\nsleep 0.5\ntype {friend}\nclick searchBtn\nsleep 0.5");
        // Upper case checks that the player's own name is recognised whatever its letters; the
        // earlier result stays on the screen.
        Play($"type {Name.ToUpperInvariant()}\nclick searchBtn\nsleep 0.5\nexpect {friend}\nwait friendVisitButton");
        Assert.Null(World.Find("friendReqeustButton"));
    }

    [Fact]
    public void NobodyIsAskedBeyondTheLimitOfSentRequests()
    {
        Open("Buddy");
        Play("wait noBuddyRoot\nsleep 0.6\nclick tabRequest\nwait friendReqeustButton");
        for (var sent = 0; sent < 30; sent++)
        {
            // Asked players leave the list, so it is refilled before the last row goes. That way
            // row 0 exists in each round and for the click after the loop.
            if (Rows<UIFriendSearchItem>().Count < 2)
                Play("click recommendListRefreshBtn\nsleep 0.2");
            Rows<UIFriendSearchItem>()[0].friendReqeustButton.Click();
            Play($"expect {sent + 1}/30\nsleep 0.4");
        }
        Rows<UIFriendSearchItem>()[0].friendReqeustButton.Click();
        Play($"expect {UGameTableManager.Instance.GetGameStringTableText(TextKey.Error_Over_Friend_Request_Count)}");
        Assert.Equal(30, Count(eFriendState.REQUEST));
    }

    [Fact]
    public void ALostFriendListIsAskedForAgain()
    {
        Open("Ways");
        // The list is requested on the way into the scene, and that request is the one lost; a new
        // try must bring the three waiting requests.
        LoseRequest(() => Menus.GoTo(SceneName.Buddy));
        Play("click Try again\nwait noBuddyRoot\nclick tabReceive\nexpect 3/30");
    }

    [Fact]
    public void AFriendlyMatchNeedsNoVersusTeamAndLeadsBackHere()
    {
        OpenWithFriends();
        // Refused what the match needs, the player stays here: no match begins behind the message.
        RefuseRequest(() => Play("click battleButton"), Packet.PvpUserRes);
        Play("sleep 1\nexpect not Enter_PVP_Preview\nclick battleButton\nwait myScore 60");
        // The versus lobby, which brings the player's score, was never opened.
        Assert.Equal("1,000", World.Find<UIObjects_PVP>()!.myScore.Text);
        Play("wait button_Go_PVPLobby 180\nsleep 2\nclick button_Go_PVPLobby\nwait pointSendButton");
        Play("sleep 1\nkey escape\nwait buddyBtn");
    }

    /// <summary>The account names a new guild by its number only, and the versus data was loaded before.</summary>
    [Fact]
    public void AFriendlyMatchNamesAGuildThatHasAcceptedThePlayerMeanwhile()
    {
        OpenWithFriends();
        var server = UGameProtocol.instance;
        // Loads the versus data while the player has no guild. The order matters: savedTactics
        // shows that the data has arrived, and after that the player is taken into a guild and the
        // account is loaded again, which brings guildNo but no name.
        server.Req_PvpUserReq(null, null);
        Until(() => Player.netPlayerData.savedTactics != null);
        OnServer(call => Guild.Of(call.Store, Guild.All(call.Store).First()).Add(call.Account, call.Now));
        server.REQ_LoadUserInfo(null, NetGlobalData.Suid);
        Until(() => Player.netPlayerData.guildNo != 0);
        Play("click battleButton\nwait Enter_PVP_Preview");
        Assert.NotEqual("", Player.netPlayerData.pvpData.guildName);
    }

    [Fact]
    public void AFriendlyMatchNeedsALeader()
    {
        OpenWithFriends();
        Player.netPlayerData.currStageTeamType = ETeamArray.Team_4; // still empty
        Play("click battleButton\nwait A team needs a leader. Put a hero in the first place.\nsleep 1\nclick battleButton");
    }

    [Fact]
    public void AFriendWhoIsGoneCannotBeFoughtAndTheNoticeLeadsToTheLobby()
    {
        const long Nobody = 987654;
        OpenWithFriends();
        // Changes the client's copies, not the server's; the rows are then rebuilt so that the
        // button sends the number that belongs to nobody.
        Player.friendDataManage.friendListDatas.ForEach(friend => friend.userNo = Nobody);
        World.Find<BuddyListCtrl>()!.CreateBuddyList(false, false);
        Play("click battleButton\nwait This opponent has gone home. Choose another one.\nsleep 0.5\nclick OK\nwait buddyBtn");
    }

    /// <summary>Links the channel, and knows one friend there.</summary>
    sealed class SociableSdk(string picture) : INativeSdk
    {
        /// <summary>
        /// Both operations get the same answer. The last argument is the handler's number and goes
        /// back in the reply, so that it reaches the waiting callback. The reply comes in the next
        /// frame, since the call itself returns null; other operations get no reply. In this $$
        /// string single braces are text and double ones insert values.
        /// </summary>
        public object? Call(string operation, params object?[] arguments)
        {
            if (operation is "hvg_session_connectToChannel" or "hvg_facebook_requestFriends")
                CallbackManager.HalvornGameObject.CallbackNextFrame(
                    $$"""{"result":{"code":0},"handlerNum":{{arguments[^1]}},"appFriendProfileList":[{"playerId":"p1","name":"Pat","profileThumbnailImageUrl":"{{picture}}"}]}"""
                );
            return null;
        }
    }

    [Fact]
    public void TheChannelsFriendsAreShownOnceItIsLinked()
    {
        Open("Buddy");
        Play("wait noBuddyRoot\nsleep 0.6");
        // Until a platform links accounts, neither tab promises anything.
        foreach (var tab in (string[])["tabInvite", "tabLinked"])
            Play($"click {tab}\nexpect Accounts can't be linked\nexpect not Each step brings a gift\nexpect not Link account");
        var picture = Convert.FromBase64String(
            "iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAIAAAB7QOjdAAAADUlEQVR4nGP43+AARAANvgN/C+LFgAAAAABJRU5ErkJggg=="
        );
        // Answers whatever is asked with the friend's picture. It must live until the picture has
        // been loaded, which the using declaration sees to.
        using var channel = new HttpServer(IPAddress.Loopback, 0, 0, _ => HttpAnswer.Ok(picture));
        Bridge.Use(new SociableSdk($"http://{channel.Address}/pat.png"));
        Play("click tabInvite\nexpect 0/10\nexpect Each step brings a gift\nexpect Link account\nclick tabLinked");
        // The channel knows Pat, but no account is linked to p1 yet, so none of its friends can be
        // listed.
        Play("expect Link an account\nclick faceBookBtn\nexpect None of your friends there");
        Assert.False(UISystemDialog.IsWaitIndicatorShown);

        // One who has asked for the player's friendship.
        var pat = Player.friendDataManage.friendListDatas[0].userNo;
        OnServer(call =>
            ChannelPlayers
                .Of(call.Store)
                .Link(pat, new _HV_CHANNEL_INFO { ChannelType = HalvornChannelType.Facebook, ChannelId = "p1" })
        );
        Play("click tabInvite\nsleep 0.5\nclick tabLinked\nexpect Pat");
        // The picture comes by a request of its own, so it is polled for; a width of 2 shows that
        // it is the one served above.
        Until(() => World.Find<FaceBookFriendSlot>()?.faceBookThumTexture.Picture?.Width == 2, "the friend's picture");
        Play("check texts\nclick friendRecevieCancelBtn\nsleep 0.5");
        // Of the three waiting requests one is declined, which leaves 2. Then the same player is
        // asked and the request is taken back, so the sent ones go to 1 and to 0.
        Assert.Equal(2, Count(eFriendState.WAIT_ACCEPT));
        Play("click friendRequestBtn\nsleep 0.5");
        Assert.Equal(1, Count(eFriendState.REQUEST));
        Play("click friendRequestCancelBtn\nsleep 0.5");
        Assert.Equal(0, Count(eFriendState.REQUEST));
    }
}
