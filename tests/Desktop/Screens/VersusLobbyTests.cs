/*
 * Plays the versus screen through whole matches, days and seasons with scripted input, and checks
 * the result on the client through Lobby and Account and on the server through FromServer. Tests
 * start with Open, OpenWithTeams or, for the weekly special leagues, OpenSpecialGroup. The step
 * constants are then joined in the order ToRivals, ToTeam, since each starts on the page where the
 * one before ends. Battles are not fought out: Win takes the health of the rival's leader. Client
 * and server hold separate data, so many checks show that an edit reaches the server only when it
 * is saved.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Pvp;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>The versus screen with its server and battles.</summary>
public sealed class VersusLobbyTests : ScreenTest
{
    /// <summary>
    /// Starts on the hub and ends on the list of rivals. Like the other step constants it ends with
    /// a line break, so that more steps can be added directly behind it.
    /// </summary>
    const string ToRivals = "wait normalBanner\nsleep 0.5\ncheck texts\nclick normalBanner/selectBtn\nwait fightBtn\nsleep 0.5\n";
    const string ToTeam = "click fightBtn\nwait startBtn\nsleep 0.5\n";
    /// <summary>
    /// Drags a hero from the list at the bottom (y 530) to a place in the team (y 235). The list's
    /// first cell is at x 80 and the second near 170; the leader's place is at x 110 and the first
    /// partner's at 250.
    /// </summary>
    const string FirstToLeader = "carry 80,530 110,235\nsleep 0.5\n";
    const string SecondToPartner = "carry 170,530 250,235\nsleep 0.5\n";

    /// <summary>
    /// Needs the tactics editor to be open, since card1 is one of its cards.
    /// </summary>
    const string LookAtLeader = "click card1/hero/infoBtn\nsleep 0.5\nclick memberClose\nsleep 0.3\n";

    /// <summary>
    /// Looked up anew at each use, because a restart, a battle or a visit can replace the screen. A
    /// reference kept across one of these could point to the old screen.
    /// </summary>
    static PVPInterMissionCtrl Lobby => World.Find<PVPInterMissionCtrl>()!;
    static UNetworkPlayerData Account => Player.netPlayerData;
    static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);

    /// <summary>
    /// Gives the account an attack and a defence team with the heroes of its first stage team, so
    /// that a match can start without the question for a defence team. The given action runs last
    /// and therefore sees these teams.
    /// </summary>
    void OpenWithTeams(Action<Call>? given = null) =>
        Open(
            "PVPInterMission",
            call =>
            {
                // FindAll makes a list of its own. A lazy filter would still be reading
                // _listTeamInfo while AddRange adds to it, and would throw.
                var stageTeam = call.Info._listTeamInfo.FindAll(place => place.TeamType == (byte)eTeamType.STAGE_1);
                foreach (var team in (eTeamType[])[eTeamType.PVP, eTeamType.PVP_DEFENSE])
                    call.Info._listTeamInfo.AddRange(
                        stageTeam.Select(place => new _TEAM_INFO
                        {
                            TeamType = (byte)team,
                            TeamSlot = place.TeamSlot,
                            UnitNo = place.UnitNo,
                            UnitID = place.UnitID,
                        })
                    );
                given?.Invoke(call);
            },
            progress: 30091
        );

    /// <summary>
    /// Waits until the clock of a battle runs and nobody has lost yet. The second condition matters
    /// when battles follow each other: without it, a second Win could take hold of the battle that
    /// has just ended.
    /// </summary>
    static PartyBattle WaitForFight()
    {
        Until(() => UGameplayInfo.instance is PartyBattle { gameplayHUD.isEnableGameplayTime: true, loserLeader: null });
        return (PartyBattle)UGameplayInfo.instance!;
    }

    /// <summary>
    /// Ends the battle by the ordinary way of a defeated leader, so the result is still sent and
    /// paid as after a real fight.
    /// </summary>
    static void Win() => WaitForFight().MatchLeaderRemote!.SubtractHealthPoint(int.MaxValue);

    /// <summary>
    /// Carries a value out of OnServer through a captured variable, which holds only if the action
    /// has run by the time OnServer returns.
    /// </summary>
    T FromServer<T>(Func<Call, T> look)
    {
        T found = default!;
        OnServer(call => found = look(call));
        return found;
    }

    [Fact]
    public void AVersusTeamThatWasLeftForTheStageTeamsIsNoLongerEdited()
    {
        OpenWithTeams();
        Play(ToRivals + ToTeam + "click leader\nwait detailBtn\nsleep 1");
        // The assistant leads there from every screen.
        Menus.GoTo(SceneName.HeroManagement1);
        // By now the hero page has been opened for the versus team and then again by a link.
        // Lifting partner1 must therefore empty a place of the stage team and leave this one as it
        // is.
        var versusTeam = Account.pvpTeamData[0].AllUnitNos;
        Play(
            "wait teamFightingPowerLabel\nsleep 0.5\nclick partner1\nwait teamLiftButton\nsleep 1\nclick teamLiftButton\nsleep 2"
        );
        Assert.Equal(versusTeam, Account.pvpTeamData[0].AllUnitNos);
        Assert.Equal(0, Account.CurrStageTeamData[ETeamSlotType.TeamSlot_Secondary_1]);
    }

    [Fact]
    public void LookingAtTeamsLeavesThemEmpty()
    {
        Open("PVPInterMission", progress: 30091);
        // A list of value tuples, not of the server's own objects, so later changes to the places
        // cannot alter what is compared.
        var before = Saved();
        Play(ToRivals + ToTeam + "click teamTab2\nsleep 0.5\nclick teamTab3\nsleep 0.5");
        // Starting without a defence team leads to the page where one is formed. Neither looking
        // through the tabs nor going there may write a team.
        Play("click startBtn\nsleep 0.5\nexpect No defence team yet\nclick OK\nwait saveTeamBtn\nsleep 0.5");
        Assert.Equal(before, Saved());
        Assert.All(Account.pvpTeamData.SelectMany(team => team.AllUnitNos), hero => Assert.Equal(0, hero));

        List<(byte, long)> Saved() =>
            FromServer(call => call.Info._listTeamInfo.ConvertAll(place => (place.TeamType, place.UnitNo)));
    }

    /// <summary>
    /// Follows one account that starts without versus teams: it forms them, wins a match, claims
    /// the daily reward, is attacked while away and gets the season's result. Each part builds on
    /// the state that the one before has left.
    /// </summary>
    [Fact]
    public void AWeekLeadsFromTheFirstMatchToTheSeasonsReward()
    {
        Open("PVPInterMission", progress: 30091);
        Play(ToRivals + "check texts");
        // Several rivals of the game have the same leader.
        var bots = World.FindAll<VersusSlot>().Where(rival => rival.ServerData.IsBot).ToList();
        // Distinct names are what tells such rivals apart in the list.
        Assert.Distinct(bots.Select(rival => rival.guildNameLabel.Text));
        Play(ToTeam + FirstToLeader + SecondToPartner + "check texts");
        Play("click startBtn\nsleep 0.5\nexpect No defence team yet\nclick OK\nwait saveTeamBtn\nsleep 0.5");
        // Saving an empty team is refused. The leader is then put in place but not yet saved,
        // which is why the account's defence team still counts as invalid below.
        Play("click saveTeamBtn\nexpect Choose at least one hero\n" + FirstToLeader);
        Assert.False(Account.pvpDefenseTeamData.IsValid());
        // Refreshes the screen while the leader is placed but not saved. The save that follows
        // works only if the refresh has kept him there.
        UIBaseCtrl.RunningSceneInPlayerResourceUpdate();
        Play("click saveTeamBtn\nsleep 0.5\nexpect on watch\nkey escape\nwait fightBtn\nsleep 0.5\n" + ToTeam);
        Play("click startBtn\nwait Enter_PVP_Preview\nsleep 1\nexpect 1,000 points\ncheck texts");
        Win();
        // One match costs one of ten, hence 9/10, and a single win makes a rate of 100%.
        Play(
            "wait button_Go_PVPLobby\nsleep 1\nclick button_Go_PVPLobby\nwait fightBtn\nsleep 5\nexpect 9/10\nexpect 100%\nwait rewardsMark 1"
        );
        // MaxBy compares names as text, so this looks at the slot whose name sorts last, where the
        // beaten rival is expected.
        Assert.Equal(eMatchStatus.Win, World.FindAll<VersusSlot>().MaxBy(slot => slot.Name)!.ServerData.MatchStatus);

        var rubies = Rubies;
        // Only the first reward can be claimed after one win. It pays 2 rubies and clears the mark
        // on the tab, and a day later it is no longer shown as received.
        Play("click rewardsTab\nsleep 0.5\ncheck texts\nclick 0002/claim/receiveBtn\nexpect isn't ready yet");
        Play("click 0001/claim/receiveBtn\nwait rewardsConfirmBtn\nsleep 0.3\nkey escape\nsleep 0.3\nexpect Received");
        Assert.Equal(rubies + 2, Rubies);
        Assert.False(Lobby.pvpRank.rewardRank.newMarkMain.ActiveSelf);
        Play("later 1d\nsleep 3\nexpect not Received");

        // Six hours bring attacks by others. Their report must not appear on the hub but wait for
        // the list of rivals.
        Play(
            "later 6h\nkey escape\nwait normalBanner\nsleep 1\nexpect not While you were away\nclick normalBanner/selectBtn\nwait defencesCloseBtn"
        );
        Play("sleep 0.3\nexpect While you were away\ncheck texts\nkey escape\nsleep 0.3");
        // The week's end is met by a fresh start of the screen, which must first show the season's
        // result.
        Play("later 7d");
        Restart("PVPInterMission");
        Play(
            "wait seasonConfirmBtn\nsleep 1\nexpect x50\ncheck texts\nclick seasonConfirmBtn\nsleep 0.5\nexpect not The season is over"
        );
        Assert.True(Account.isHasMail);
    }

    [Fact]
    public void ASeasonThatEndsWhileItIsShownMakesWayForTheNext()
    {
        OpenWithTeams();
        // The first week ends on the hub and the second on the list of rivals. After both, the
        // pages must have taken over the new season, or the match could not be started.
        Play(
            "wait normalBanner\nsleep 1\nlater 7d\nsleep 3\nclick specialBanner/selectBtn\nwait enterBtn\nsleep 0.5\nkey escape\n"
        );
        Play(ToRivals + "later 7d\nsleep 3\n" + ToTeam + "click startBtn\nwait Enter_PVP_Preview");
    }

    [Fact]
    public void SeveralSeasonsShowInTurnAndTheGuildHasItsRanking()
    {
        OpenWithTeams(call =>
        {
            // The dates lie 14 and 7 days back, so all three results belong to seasons that are
            // over. The loop below expects the two with 0 first, by date, and then the one with
            // 11.
            var season = call.Now.Date.AddDays(-14);
            call.Store.World.Get<SeasonResults>()
                .Unpaid.AddRange([
                    new SeasonResult(call.Account.No, 0, season, 1250, 12),
                    new SeasonResult(call.Account.No, 0, season.AddDays(7), 1420, 3),
                    new SeasonResult(call.Account.No, 11, season, 1180, 5),
                ]);
            Guild.Of(call.Store, call.Store.World.Get<Guilds>().Find("NightShift")).Add(call.Account, call.Now);
        });
        foreach (var (points, rank) in new[] { ("1,250", 12), ("1,420", 3), ("1,180", 5) })
            Play(
                $"wait seasonConfirmBtn\nsleep 0.5\nexpect {points} points\nexpect Rank {rank}\ncheck texts\nclick seasonConfirmBtn\nsleep 0.5"
            );
        Play(ToRivals + "click friendsTab\nsleep 0.5\nclick guildToggle\nsleep 0.5\nexpect NightShift\ncheck texts");
        // The player has joined the guild above, so the ranking needs a row for each member, the
        // player included.
        Assert.Equal(
            FromServer(call => Guild.Of(call).Members.Count),
            Lobby.pvpRank.friendRank.ranking.grid.GetChildList().Count
        );

        // A refused motto must not reach the server. Nothing is typed before the second enter, so
        // the text stored then comes from the field itself.
        Play("click messageInput\nkey leftcontrol+a\ntype tea arse\nkey enter\nsleep 0.5\nexpect isn't welcome aboard");
        Assert.Equal("", FromServer(call => call.Get<VersusRecord>().Comment));
        Play("click OK\nsleep 0.5\nclick messageInput\nkey enter\nsleep 0.5");
        Assert.Equal("Rarely late", FromServer(call => call.Get<VersusRecord>().Comment));

        // The hero list's places are sold in a shop, which leads back to the team.
        Play(
            "click rivalsTab\nsleep 0.5\n"
                + ToTeam
                + "click storeBtn\nsleep 2\nexpect Eight More Places\nkey escape\nsleep 1\nkey escape\nwait startBtn"
        );
    }

    /// <summary>
    /// Runs two rounds in which something is pressed before the hub has its first answer. In the
    /// first it is a league whose week is over on the client's old data; in the second the player
    /// leaves for another screen, and the season's result must wait until he returns.
    /// </summary>
    [Fact]
    public void AHubThatOpensBeforeItsAnswersEntersNoPastLeagueAndLosesNoResult()
    {
        OpenWithTeams();
        // The week passes while the hub is open, so the client still knows last week's league when
        // the hub is opened again.
        Play("wait normalBanner\nsleep 1\nlater 7d");
        BackToLobby();
        EndSeason(weeksAgo: 3);
        // The press comes while the old league may still be on the banner. The result must show
        // all the same, no message about a season being counted may follow, and the player must
        // still be on the hub.
        OpenAndAtOnce(() => Lobby.contentHub.OnBtnSelectSlot(Lobby.contentHub.mainHubSlot[1]));
        Play(
            "wait seasonConfirmBtn\nsleep 0.5\nclick seasonConfirmBtn\nsleep 0.5\nexpect not counting the season\nwait normalBanner"
        );

        Play("later 6h");
        BackToLobby();
        EndSeason(weeksAgo: 2);
        // The result must not pop up over the guild screen. Back on the hub it comes first, and
        // the report of the attacks follows once the list of rivals opens.
        OpenAndAtOnce(() => Menus.GoTo(SceneName.Guild));
        Play("sleep 2\nexpect not The season is over\nkey escape\nwait seasonConfirmBtn\nsleep 0.5\nclick seasonConfirmBtn");
        Play("sleep 0.5\nclick normalBanner/selectBtn\nwait defencesCloseBtn\nsleep 0.5\nexpect While you were away");

        // Closes windows until none is left, with a second's pause after each, because the next
        // one may open only when the last has gone.
        void BackToLobby()
        {
            Play("key escape\nwait pvpBtn\nsleep 3");
            // The new day's presents.
            for (; UIBaseCtrl.GetActivePopup() is { } window; Play("sleep 1"))
                window.CloseWindow();
        }
    }

    /// <summary>
    /// Only adds an unpaid result and leaves the clock alone. The date is counted from today in
    /// whole weeks, so 3 means 21 days back.
    /// </summary>
    void EndSeason(int weeksAgo) =>
        OnServer(call =>
            call.Store.World.Get<SeasonResults>()
                .Unpaid.Add(new SeasonResult(call.Account.No, 0, call.Now.Date.AddDays(-7 * weeksAgo), 1250, 12))
        );

    /// <summary>The player does something on the hub before the first answer has come.</summary>
    static void OpenAndAtOnce(Action act)
    {
        // Uses Until instead of a script with sleeps, as the action must come at once. The
        // assertion makes sure that an answer is still due; if it had come already, the test would
        // pass without trying anything.
        Menus.GoTo(SceneName.PVPInterMission, SceneName.Lobby);
        Until(() => Lobby.contentHub.root.ActiveInHierarchy);
        Assert.True(UGameProtocol.instance.IsUsingDelegate);
        act();
    }

    [Fact]
    public void AWonMatchIsCountedOnceWhenItsResultIsLostOnTheWay()
    {
        OpenWithTeams();
        Play(ToRivals + ToTeam + "click startBtn");
        // Waits for the fight outside LoseRequest, so that the request which gets lost is the one
        // with the result and none that starts the battle.
        WaitForFight();
        LoseRequest(Win);
        // Without a result the match would count as lost.
        Play("expect its rewards may be lost\ncheck texts\nclick Try again\nwait button_Go_PVPLobby");
        // The repeated request must count the win once and leave no defeat behind.
        Assert.Equal((1, 0), (Account.pvpData.winCount, Account.pvpData.loseCount));
    }

    [Fact]
    public void AutomaticPlayFightsOnUntilTheStaminaRunsOut()
    {
        // Eight of the ten are spent beforehand, which leaves enough for two matches. After the
        // second win automatic play has to stop by itself and show where to get more.
        OpenWithTeams(call => call.Staminas.Pay(eStaminaType.Pvp, 8, ResultCode.eSTAGE_NOT_ENOUGH_STAMINA));
        Play(ToRivals + "click readyBtn\nwait autoPlayBtn\nclick autoPlayBtn\nsleep 0.3\ncheck texts\nclick startAutoBtn");
        Win();
        Win();
        Play("wait autoPlayCancelBtn\nwait Root HowToGet");
        Assert.Equal((2, false), (Account.pvpData.winCount, Player.playerSceneData.isAutoPlay));
    }

    [Fact]
    public void AVictoryPaysTheEventsTokensAndAVisitLeadsBackToVersus()
    {
        const int Token = (int)EItemID.OperationEventMoney;
        OpenWithTeams();
        Play(ToRivals);
        // The lobby, which is skipped here, would ask for the event.
        UGameProtocol.instance.Req_OperationEventReq(null, null);
        Until(() => Player.IsEnableOperationEvent);
        var before = Account.GetCollectItemInfoCount(Token);
        // Picks the rival in code, because the test needs one who is not a bot, while a click on
        // fightBtn does not say whom it takes.
        Lobby.pvpRank.topRank.versusCtrl.OnBtnStartVersus(World.FindAll<VersusSlot>().First(slot => !slot.ServerData.IsBot));
        Play("wait startBtn\nsleep 0.5\nclick startBtn");
        Win();
        Play($"wait button_Visit\nsleep 1\nexpect {Player.OperationEventItemName}\nexpect x 2\ncheck texts");
        // The tokens are checked on both sides: the client must show them without a reload, and
        // the server must have stored them.
        Assert.Equal(before + 2, Account.GetCollectItemInfoCount(Token));
        Assert.Equal(before + 2, FromServer(call => call.Info._listCollectItemInfo.Single(item => item.Id == Token).Qty));
        // Other events may have been logged since, so this takes the last one that has a
        // PvpFriend. Its 2 under GetEventMoney is the same 2 by which the tokens grew.
        var report = GameEventLog.Events.Last(report => report.Values.ContainsKey("PvpFriend")).Values;
        Assert.Equal(
            $"5 3 2 {Account.pvpData.pvpScore} {Player.netOtherPVPUserData.userNo}",
            $"{report["PlayMode"]} {report["EndType"]} {report["GetEventMoney"]} {report["PvpScore"]} {report["PvpFriend"]}"
        );

        Play("click button_Visit\nwait Lobby\nsleep 8\nkey escape\nwait normalBanner\nsleep 0.5\nexpect 100%");
        // The visit went to another player's lobby; the client must be back on its own account
        // before anything else is done.
        Assert.Equal(EUnitNetworkType.Player, Player.currentNetworkType);
        Play("key escape\nwait pvpBtn");
    }

    [Fact]
    public void AutomaticPlayStopsAtADefeatIfAskedTo()
    {
        OpenWithTeams();
        Play(ToRivals + ToTeam + "click autoPlayBtn\nsleep 0.3");
        // Set in code between opening the window and starting, since the choice has to be made
        // before the first battle.
        Lobby.popupCtrl.pvpAutoPlayPopupCtrl.pvpDefeatToggle.Value = true;
        Play("click startAutoBtn");
        // Takes the health of the player's own leader, the reverse of Win, so that the match is
        // lost.
        WaitForFight().PlayerLeaderRemote!.SubtractHealthPoint(int.MaxValue);
        Play(
            "wait oneBtn_Dialog\nsleep 0.5\ncheck texts\nkey escape\nsleep 4\nexpect Defeat\nexpect not x 2\nclick button_Go_PVPLobby\nwait fightBtn"
        );
        Assert.Equal((1, false), (Account.pvpData.loseCount, Player.playerSceneData.isAutoPlay));
    }

    [Fact]
    public void LinksAndLostRequestsLeaveTheScreenUsable()
    {
        OpenWithTeams();
        Play(ToRivals);
        // The request for the team page is lost. Trying again must open the page as if nothing had
        // happened.
        LoseRequest(() => Play("click fightBtn"));
        Play("click Try again\nwait startBtn\nsleep 0.5\nkey escape\nwait fightBtn\nsleep 0.5\nclick friendsTab\nsleep 0.5");
        Play(
            "click noFriends/linkBtn\nwait tabReceive\nsleep 2\nkey escape\nwait noFriends 5\nsleep 0.5\nclick guildToggle\nsleep 0.5"
        );
        Play("click noGuild/linkBtn\nsleep 3\nexpect not Top 100\nexpect not Choose team\nkey escape\nwait noGuild 5");

        // The friendship is made only on the server. Changing the toggle from guild to friends
        // must therefore ask for the list anew, which then has the friend and the player himself.
        var friend = Lobby.PvpServerUserRes!.MatchList.First(rival => !rival.IsBot);
        OnServer(call => call.Get<Friendships>().Bonds.Add(Friendships.Bond(call, friend.UserNo, eFriendState.FRIEND)));
        Lobby.pvpRank.friendRank.toggle[0].Value = true;
        Play($"sleep 1\nexpect {friend.UserName}\nexpect {Name}\nexpect not None of your friends\ncheck texts");
    }

    [Fact]
    public void AutomaticPlayEndsWithItsButton()
    {
        OpenWithTeams();
        Play(ToRivals + ToTeam);
        // Set directly, without the window that normally starts automatic play, so the page has to
        // offer the cancel button on account of this value alone.
        Player.playerSceneData.isAutoPlay = true;
        // Meanwhile others have attacked, of which nobody is told now or later.
        Play("later 6h\nkey escape\nwait autoPlayCancelBtn");
        // Holds the answer back while the inner steps run, which gives time to see that the screen
        // is covered. The answer comes only afterwards, and with it the start button.
        HoldAnswer(
            Packet.UsingTeamStrategyReq,
            () =>
            {
                Play("click autoPlayCancelBtn\nsleep 0.1");
                Assert.True(UISystemDialog.instance!.delayCover.ActiveSelf, "Nothing else can be pressed before the answer");
            }
        );
        Play("sleep 3\nwait startBtn 1");
        Assert.False(Player.playerSceneData.isAutoPlay);
        Play("key escape\nwait fightBtn\nsleep 1\nexpect not While you were away");
    }

    /// <summary>
    /// Edits the first team's tactics in all tabs, saves them on leaving, copies them to the second
    /// team, throws a reset away and finally fights with them. The stored tactics start with a
    /// place that is out of range, so the editor also has to put that right.
    /// </summary>
    [Fact]
    public void TacticsAreEditedOnACopySavedAndCopiedToAnotherTeam()
    {
        OpenWithTeams(call => call.Get<VersusRecord>().Tactics[(byte)eTeamType.PVP] = Twisted());
        Play(ToRivals + ToTeam + "expect Against\nclick tacticsBtn\nsleep 0.3\ncheck texts\n" + LookAtLeader);
        // Picking card 1 and then card 3 swaps them. From the order 0, 1, 2, 3 this makes 2, 1, 0,
        // 3, so the leader now stands third.
        Play(
            "click orderBtn\nclick card1/pick/selectBtn\nclick card3/pick/selectBtn\nclick heroes/wait/upBtn\nclick heroes/wait/upBtn\nclick heroes/wait/upBtn"
        );
        Play(
            "click card3/habitsBtn\nsleep 0.3\nclick mainSkill/switch\nclick mainSkill/condition1\ncheck texts\nclick choices/0003"
        );
        // The first condition is chosen a second time after the other one is set. The saved types
        // show that its last choice counts and that the second condition is left alone.
        Play("click mainSkill/condition2\nclick choices/0003\nclick mainSkill/condition1\nclick choices/0008");
        // Holding the button repeats the step, which brings the count to the 5 that is checked
        // below.
        Play(
            "press mainSkill/condition1/stepper/plusBtn\nsleep 1.5\nrelease\ncheck texts\nclick subFirst\nclick keepBtn\nsleep 0.3"
        );
        // Only the third card is marked, because the leader, whose habits were edited, has moved
        // there.
        Assert.Equal(
            [false, false, true, false],
            Lobby.pvpTeamSetting.tacticsPopup.unitInfos.Select(card => card.habitsMark.ActiveSelf)
        );
        // Switches step 1 on and shortens its wait before it is moved, so that the swap with step
        // 4 has settings to carry along.
        Play("click skillsTab\nclick step1/off/switchOnBtn\nclick step1/wait/downBtn\nclick strictly\ncheck texts");
        Play("click orderBtn\nclick step1/pick/selectBtn\nclick step4/pick/selectBtn");
        Play("key escape\nsleep 0.5\nexpect Save the tactics?\nclick OK\nsleep 1\nexpect not Order of skills");

        // Read from the server, so it shows what was really saved and not what the editor holds.
        var saved = SavedFor(eTeamType.PVP);
        // This data is kept by hero and not by place: the leader is still at index 0, although he
        // was edited on the third card.
        var leader = saved.basicAIData.unitSkillUseControlData[0];
        Assert.Equal([2, 1, 0, 3], saved.basicAIData.unitCollectSkillPriorityIndex);
        Assert.Equal(
            (5, 1, true),
            (saved.basicAIData.skillRemainTime, leader.slotPriorityIndex, leader.skillCondition_Main.isEnable)
        );
        Assert.Equal(
            [SkillUseConditionType.SkillStack_Count, SkillUseConditionType.MaxHP_Less, 0, 0],
            leader.skillCondition_Main.conditionType
        );
        Assert.Equal([5, 50, 0, 0], leader.skillCondition_Main.conditionValue);
        // Step 1 has changed places with step 4 and so stands at index 3, with its switch and its
        // shortened wait.
        var moved = saved.skillSequenceData.sequenceList[3];
        Assert.Equal((true, 0, 2), (moved.isEnable, (int)moved.skillArrayType, moved.skillRemainTime));
        Assert.Equal(SkillSequenceApplyType.PlayRepeat_Fixed, saved.skillSequenceData.applyType);
        Assert.Equal("Leader", Lobby.pvpTeamSetting.tacticsSlotNames[2].Text);

        Play(
            "click teamTab2\nclick tacticsBtn\nsleep 0.3\nclick loadBtn\nclick team1\nsleep 0.5\nclick OK\nsleep 0.5\nclick saveTacticsBtn\nsleep 0.5"
        );
        // False is expected here and below, just where the tactics should equal those of the first
        // team, so false means that no difference was found, whatever the name suggests. The copy
        // must still carry the id of its own team.
        Assert.False(SavedFor(eTeamType.PVP_2).IsExistsData(saved));
        Assert.Equal((byte)eTeamType.PVP_2, SavedFor(eTeamType.PVP_2).id);
        // The reset is confirmed but not saved, and Cancel drops it. The client's tactics for the
        // second team must then be as before, which shows that the editor works on a copy.
        Play(
            "click resetBtn\nsleep 0.5\nclick OK\nsleep 0.5\nkey escape\nsleep 0.5\nclick Cancel\nsleep 0.5\nexpect not Order of skills"
        );
        Assert.False(Lobby.GetHaveTacticsData((byte)eTeamType.PVP_2)!.IsExistsData(saved));

        Play("click teamTab1\nclick startBtn\nwait Enter_PVP_Preview");
        // The battle gets the tactics in their text form, the same that the server stores, so the
        // two strings can be compared.
        Assert.Equal(saved.OutData(), Account.pvpTeamStrategy.StrategyInfo);

        // The hero's window stays over the battle, and the editor comes anew.
        Win();
        Play("wait button_Go_PVPLobby\nsleep 1\nclick button_Go_PVPLobby\nwait fightBtn\nsleep 5\n" + ToTeam);
        Play("click tacticsBtn\nsleep 0.3\nclick heroesTab\nsleep 0.3\n" + LookAtLeader);

        // The leader has a place that does not exist.
        static string Twisted()
        {
            var tactics = new PVP_TacticsData();
            tactics.SetDefault();
            // A team has the places 0 to 3, so 7 points to none of them. The rest stays at its
            // default, and the check for 2, 1, 0, 3 can only hold if this is put back to 0.
            tactics.basicAIData.unitCollectSkillPriorityIndex[0] = 7;
            return tactics.OutData();
        }
    }

    [Fact]
    public void TacticsThatWereNotSavedOnLeavingCloseWithTheNextSave()
    {
        OpenWithTeams();
        Play(ToRivals + ToTeam + "click tacticsBtn\nsleep 0.3\nclick heroes/wait/upBtn\nkey escape\nsleep 0.5");
        // The save that goes with leaving is refused, so the editor must stay open with the change
        // in it. The next save that works then closes it, as the player had already asked to
        // leave.
        RefuseRequest(() => Play("click OK"));
        Play("expect Order of skills\nclick saveTacticsBtn\nsleep 0.5\nexpect not Order of skills");
        Assert.Equal(4, SavedFor(eTeamType.PVP).basicAIData.skillRemainTime);
    }

    PVP_TacticsData SavedFor(eTeamType team)
    {
        // Builds a separate object from the stored text, so nothing done with it touches the
        // server's or the client's tactics.
        var tactics = new PVP_TacticsData();
        tactics.SetData(FromServer(call => call.Get<VersusRecord>().Tactics[(byte)team]));
        return tactics;
    }

    void OpenSpecialGroup(int group, Action<Call>? given = null)
    {
        OpenWithTeams(given);
        Play("wait normalBanner\nsleep 0.5");
        var now = Lobby.contentHub.mainHubSlot[1].SpecilaPVPTable!.sp_league_group;
        // The leagues take turns in four groups, a week each. Adding 4 keeps the difference from
        // being negative, and the 28 days add a whole round, so time moves on even when the group
        // is already right. From group 3 to group 1 this gives (1 - 3 + 4) % 4 = 2 weeks, that is
        // 14 + 28 = 42 days.
        Play($"later {(group - now + 4) % 4 * 7 + 28}d");
        // Opens the screen anew so that it loads the league of the new week. A window may or may
        // not be waiting after such a jump, hence the conditional close below.
        Restart("PVPInterMission");
        Play("wait normalBanner\nsleep 1");
        UIBaseCtrl.GetActivePopup()?.CloseWindow();
        Play(
            "click nextBanner/selectBtn\nexpect opens next week\nclick specialBanner/selectBtn\nwait enterBtn\nsleep 0.3\ncheck texts"
        );
    }

    [Fact]
    public void ASpecialLeagueTakesOnlyItsLeaderAndPaysWhatIsReached()
    {
        OpenSpecialGroup(4);
        Play("click 0002/enterBtn\nwait fightBtn\nsleep 0.5\nclick defenseTeamRegBtn\nwait saveTeamBtn\nsleep 0.5");
        Play(FirstToLeader + "click saveTeamBtn\nsleep 0.5\nkey escape\nwait fightBtn\nsleep 0.5\n" + ToTeam);
        // The same second hero is refused as leader but accepted as partner, so the league's rule
        // is about the leader's place only.
        Play("carry 170,530 110,235\nexpect doesn't fit the rules\n" + FirstToLeader + SecondToPartner);
        // Forming the team has not written it to the server; that happens when the match starts.
        Assert.False(FromServer(call => call.Info._listTeamInfo.Exists(IsOfLeague)));
        // The answer for a letter brings the team as it fought before.
        OnServer(call =>
            call.Info._listTeamInfo.AddRange(
                Enumerable
                    .Range(0, 4)
                    .Select(slot => new _TEAM_INFO { TeamType = (byte)eTeamType.PVP_LEAGUE_2, TeamSlot = (byte)slot })
            )
        );
        // The server now holds four empty places for this team, and the next answer brings them
        // along. The team formed on the client must win over them, or the player would lose it
        // before the battle.
        var formed = Account.CurrSpecialPVPTeamData.AllUnitNos;
        ReceiveHero(441);
        Assert.Equal(formed, Account.CurrSpecialPVPTeamData.AllUnitNos);
        Play("click startBtn");
        Win();
        // Compares the first two places, the only ones that were filled.
        Assert.Equal(
            formed[..2],
            FromServer(call => call.Info._listTeamInfo.FindAll(IsOfLeague).ConvertAll(place => place.UnitNo))[..2]
        );
        Play(
            "wait button_Go_PVPLobby\nsleep 1\nclick button_Go_PVPLobby\nwait fightBtn\nsleep 5\nexpect 4/5\nexpect Ida Leads\nwait rewardsMark 1"
        );
        // The next key comes after two hours.
        Assert.StartsWith("11", World.Find<CommonTopMenuCtrl>()!.staminaTimeLabel!.Text);
        var honour = Player.playerWallet.GetUserReource(EWalletType.Honor);
        Play("click rewardsTab\nsleep 0.5\nexpect 3 special battles\nclick reachedToggle\nsleep 0.5\ncheck texts");
        Play("click 0001/claim/receiveBtn\nwait rewardsConfirmBtn\nsleep 0.3\nkey escape\nsleep 0.3");
        Assert.Equal(honour + 30, Player.playerWallet.GetUserReource(EWalletType.Honor));
        // The special match took one of its own five keys, so the ordinary versus count on the hub
        // is still full.
        Play(
            $"key escape\nwait enterBtn\nexpect {Account.pvpData.pvpScore:N0} points\nkey escape\nwait normalBanner\nsleep 0.5\nexpect 10/10"
        );

        static bool IsOfLeague(_TEAM_INFO place) => place.TeamType == (byte)eTeamType.PVP_LEAGUE_2;
    }

    /// <summary>
    /// Earns the second version of a hero as a reward, then shows that the league refuses a team
    /// with the first version alone and accepts both side by side.
    /// </summary>
    [Fact]
    public void AHerosSecondVersionIsEarnedAndFightsBesideTheFirst()
    {
        const int Ambrose = 2521,
            Guest = 2525;
        OpenSpecialGroup(
            1,
            call =>
            {
                call.Gifts.AddHero(Ambrose);
                // Counts 25 special wins at once, so that the first reward, which brings the
                // second version, can be claimed without fighting.
                call.Goals.Did(Goal.SpecialWin, times: 25);
            }
        );
        Play(
            "click 0003/enterBtn\nwait fightBtn\nsleep 5\nclick rewardsTab\nsleep 0.5\nclick 0001/claim/receiveBtn\nwait rewardsConfirmBtn\nsleep 0.3\nkey escape\nsleep 0.3"
        );
        Assert.Contains(Account.unitDatas.Values, hero => hero.unitTableID == Guest);
        Play("click defenseTeamRegBtn\nwait saveTeamBtn\nsleep 0.5");
        Play(Carry(Ambrose, 110) + "click saveTeamBtn\nexpect doesn't fit the rules");
        // The first version is still in the leader's place from the step before; adding the second
        // is all that makes the team valid.
        Play(Carry(Guest, 250) + "click saveTeamBtn\nsleep 0.5\nexpect on watch");
        Play("key escape\nwait readyBtn\nclick readyBtn\nwait startBtn\nsleep 0.5");
        Play(Carry(Ambrose, 110) + Carry(Guest, 250) + "click summary/partner1\nsleep 2\nkey escape\nsleep 1");
        // Sorted before comparing, since only the two heroes matter here and not who leads.
        Assert.Equal([Ambrose, Guest], Account.CurrSpecialPVPTeamData.AllUnitTableIDs(Account)[..2].Order());
        Play("click startBtn");
        WaitForFight();

        static string Carry(int unit, int toX)
        {
            // Finds the hero's cell in the order in which the list shows its heroes and turns it
            // into a position: cell 2 is at x 80 + 2 * 92 = 264. A hero who is not in the list
            // gives -1 and so a point outside it. When two of these are joined, both positions are
            // worked out before the first drag.
            var cell = Lobby
                .pvpTeamSetting.ScrollUnitManage.AllScrollUnitNOs()
                .FindIndex(hero => Account.FindUnitToTableID(hero) == unit);
            return $"carry {80 + cell * 92},530 {toX},235\nsleep 0.5\n";
        }
    }

    [Fact]
    public void ALeagueThatTakesNobodyAsksForNoDefenceTeam()
    {
        OpenSpecialGroup(3);
        Play("click 0002/enterBtn\nwait fightBtn\nsleep 0.5\n" + ToTeam + "expect None of your heroes");
        // No hero of the account fits this league, so asking for a defence team would lead to a
        // page where none can be formed.
        Play("click startBtn\nsleep 0.5\nexpect not No defence team yet");
    }

    [Fact]
    public void ALeagueOfOneStyleListsOnlyThatStyleAndLeadsOutWhenItCloses()
    {
        OpenSpecialGroup(2);
        Play("click 0002/enterBtn\nwait fightBtn\nsleep 0.5\n" + ToTeam + "expect Pipit\nexpect not Rook\nexpect not Linnet");
        Play(FirstToLeader);
        // The team must be valid now, or finding it empty after the league has closed would prove
        // nothing.
        Assert.True(Account.CurrSpecialPVPTeamData.IsValid());

        // The league closes while its page is open.
        Play("later 7d\nkey escape\nwait oneBtn_Dialog\nsleep 0.5\nexpect counting the season\nkey escape\nwait pvpBtn");

        // It pays nothing without a battle, and its team ends all the same.
        Menus.GoTo(SceneName.PVPInterMission, SceneName.Lobby);
        Play("wait normalBanner\nsleep 1");
        // Opening the hub again has cleared the teams of the special leagues, although no match
        // was fought and no reward was due.
        Assert.All(Account.specialPVPTeamData, team => Assert.False(team.IsValid()));
    }

    [Fact]
    public void ALeaguesListKeepsItsPlaceThroughAHerosPageAndANewWallet()
    {
        const int Pipit = 721;
        // Fifty more heroes of the listed style make the list long enough to scroll.
        OpenSpecialGroup(2, call => Enumerable.Range(0, 50).ToList().ForEach(_ => call.Gifts.AddHero(Pipit)));
        Play("click 0002/enterBtn\nwait fightBtn\nsleep 0.5\n" + ToTeam);
        var list = Lobby.pvpTeamSetting.ScrollUnitManage;
        list.SortBy(ESortType.LevelDown);
        list.view.MoveBy(new(0, 142));
        var scrolled = list.panel.ClipOffset.Y;
        Assert.NotEqual(0, scrolled);
        Assert.StartsWith($"{Account.unitDatas.Count}/", list.countLabel.Text);
        // Makes the inventory exactly full. After the refresh the count must therefore begin with
        // the colour code for a loss, while sorting and scroll position stay.
        Account.unitInvenMaxCount = Account.unitDatas.Count;
        UIBaseCtrl.RunningSceneInPlayerResourceUpdate();
        Assert.Equal((scrolled, ESortType.LevelDown), (list.panel.ClipOffset.Y, list.scrollSort.currentSortType));
        Assert.StartsWith(Palette.Loss.Code, list.countLabel.Text);
        Play("sleep 0.3\nclick 0020\nwait detailBtn\nsleep 1\nkey escape\nwait startBtn\nsleep 0.5");
        // Read through Lobby again, because the variable above may belong to the screen from
        // before the hero's page. The tolerance allows for rounding in the scroll position.
        Assert.Equal(scrolled, Lobby.pvpTeamSetting.ScrollUnitManage.panel.ClipOffset.Y, 1f);
    }

    [Fact]
    public void NewRivalsCostRubiesForTenMinutesAndTheMottoIsKept()
    {
        OpenWithTeams();
        // A motto of one letter is too short for the limit of 2 to 15. The next one contains what
        // looks like a colour code, which has to be kept as plain text.
        Play(
            "wait editMottoBtn\nsleep 0.5\nclick editMottoBtn\ntype x\nkey enter\nsleep 0.5\nwait oneBtn_Dialog 1\nsleep 0.3\nkey escape"
        );
        Play("sleep 0.5\ntype [FF0000]o\nclick saveMottoBtn\nsleep 0.5\nexpect not 2 to 15\n" + ToRivals);
        Assert.Equal("[FF0000]o", Lobby.pvpRank.informationCtrl.messageInput.Value);
        Play("click messageInput\nkey leftcontrol+a\ntype Tea first\nkey enter\nsleep 0.5");
        Assert.Equal("Tea first", FromServer(call => call.Get<VersusRecord>().Comment));

        // New rivals cost 5 rubies: one change makes 5, the second 10, and after that the price
        // stays at 10 because the last change is free.
        var rubies = Rubies;
        Play("click refreshVersusList\nsleep 0.3\ncheck texts\nclick payBtn\nsleep 0.5");
        Assert.Equal(rubies - 5, Rubies);
        // While another answer is due, a double press pays once, and not for nothing.
        var rivals = Lobby.PvpServerUserRes!.MatchList;
        Play("click refreshVersusList\nsleep 0.3");
        // The callback keeps this answer due while both presses come. The purchase must neither be
        // sent twice nor take rubies without bringing a new list, which the check for another list
        // object shows.
        UGameProtocol.instance.RequestSummonList(_ => { }, null);
        Lobby.pvpRank.topRank.changeConfirm.OnBtnConfirm();
        Lobby.pvpRank.topRank.changeConfirm.OnBtnConfirm();
        Play("sleep 0.5");
        Assert.Equal(rubies - 10, Rubies);
        Assert.NotSame(rivals, Lobby.PvpServerUserRes.MatchList);
        // Eleven minutes are past the ten for which a change costs rubies. Using the free one
        // makes the word vanish again.
        Play("later 11m\nsleep 0.2\nexpect Free\nclick refreshVersusList\nsleep 0.5\nexpect not Free");
        Assert.Equal(rubies - 10, Rubies);
    }

    [Fact]
    public void VisitsHeroPagesAndLinksLeadBackToTheirPlace()
    {
        OpenWithTeams();
        Play(ToRivals + "click topToggle\nsleep 0.5\ndrag 800,550 800,250\nsleep 2");
        var scrolled = Lobby.pvpRank.topRank.rankings[1].Position;
        // The short press opens a visit from the scrolled list. Coming back must restore the tab
        // and the position, not the top of the list.
        Play("press 800,400\nrelease\nwait Lobby\nsleep 3");
        Play("key escape\nwait best\nsleep 1");
        Assert.True(scrolled.Y < -200);
        Assert.Equal(scrolled.Y, Lobby.pvpRank.topRank.rankings[1].Position.Y, 1f);

        Play(
            "click friendsTab\nsleep 0.5\nclick guildToggle\nsleep 0.5\nexpect Join a guild\nclick defenseTeamRegBtn\nwait saveTeamBtn\nsleep 0.5"
        );
        // Drags the first partner out of the team and opens a hero's page before saving. The
        // account keeps him until the save, while the page must remember that he is gone.
        Play(
            "carry 250,235 640,540\nsleep 0.5\nclick summary/leader\nsleep 2\nexpect not Whose skill first\nkey escape\nwait saveTeamBtn\nsleep 1"
        );
        Assert.NotEqual(0, Account.pvpDefenseTeamData[1]);
        Play("click saveTeamBtn\nsleep 0.5");
        Assert.Equal(0, Account.pvpDefenseTeamData[1]);

        // What is changed after saving stays through a hero's page, too.
        var saved = Account.pvpDefenseTeamData.AllUnitNos;
        // Moves the hero from the third place (x 385) to the second (x 250), which the save before
        // has left empty. The account's team changes only with the next save.
        Play("carry 385,235 250,235\nsleep 0.5\nclick summary/leader\nsleep 2\nkey escape\nwait saveTeamBtn\nsleep 1");
        Assert.NotEqual(0, saved[2]);
        Assert.Equal(saved, Account.pvpDefenseTeamData.AllUnitNos);
        Play("click saveTeamBtn\nsleep 0.5");
        Assert.Equal((saved[2], 0), (Account.pvpDefenseTeamData[1], Account.pvpDefenseTeamData[2]));

        // This value makes the screen open on the daily rewards instead of the hub. One escape
        // then leads to the hub and a second one to the lobby.
        Player.currentRiruVivSceneDetail = MISS_KIM_LINK_SCENE_DETAIL.Scene_PVPInterMission_Daily;
        Menus.GoTo(SceneName.PVPInterMission, SceneName.Lobby);
        Play("wait dailyList\nsleep 0.5\nkey escape\nwait normalBanner\nsleep 0.5\nkey escape\nwait pvpBtn");
    }

    [Fact]
    public void FromTheLobbyVersusOpensOnItsHub()
    {
        OpenWithTeams();
        Play(ToRivals + ToTeam + "click leader\nwait detailBtn\nsleep 1\nclick rubyChargeBtn\nwait Shop\nsleep 2");
        UIBaseCtrl.GetActivePopup()?.CloseWindow();
        // The shop leads to the lobby, not back to the team.
        Play("sleep 1\nkey escape\nwait pvpBtn\nsleep 3");
        // Closes whatever windows the lobby opens one after another, since an open one would be in
        // the way of the versus button.
        for (; UIBaseCtrl.GetActivePopup() is { } window; Play("sleep 1"))
            window.CloseWindow();
        // The team page was left by way of the shop, so opening versus from the lobby must show
        // the hub and not go back to that team.
        Play("click pvpBtn\nwait normalBanner");
    }

    [Fact]
    public void TheWindowsThatNoScreenOpensWork()
    {
        Open("VersusWindows");
        Play(
            "click Offer\nsleep 0.3\nexpect 40%\ncheck texts\nkey escape\nsleep 0.3\nclick 0001/useBtn\nsleep 0.5\nclick 0002/useBtn\nsleep 0.5\ncheck texts"
        );
        // Single also proves that choosing the second card has taken the mark from the first. The
        // server must know the same choice.
        Assert.Equal("0002", World.FindAll<TacticsSlot>().Single(card => card.selectedMark.ActiveSelf).Name);
        Assert.Equal(2, FromServer(call => call.Get<VersusRecord>().TacticsOf(eTeamType.PVP)));
        Play(
            "key escape\nclick Result\nexpect Torch\nexpect Rank : 12\nkey escape\nclick Limits\nexpect Before a match\nkey escape\nclick Check\nexpect counting"
        );
    }
}
