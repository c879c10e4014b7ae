/*
 * Checks that goals pay once, start again in time and lead to the right screen, and that the
 * assistant and its balloon pick, repeat and hold back their cards as expected. Most tests prepare
 * the account on the server through a callback given to Open, OpenLobby or OpenMap, drive the
 * client with Play scripts, and then compare Shown, Rubies or a controller's state. Several tests
 * walk through the rows of the game's own tables, so new rows are covered without a change here.
 * State that is set directly on Player must be in place before the script that depends on it.
 */
using Kestrin.Client;
using Kestrin.Client.Achievements;
using Kestrin.Client.Assistant;
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;
using FriendsTab = Kestrin.Client.Friends.MainCtrl.TOP_TOGGLE_TYPE;

namespace Kestrin.Desktop.Tests;

/// <summary>Achievements, guide missions, event goals, the assistant and the help.</summary>
public sealed class GoalTests : MapTest
{
    /// <summary>
    /// Ends in a newline so that further steps can be written straight after it. The pause lets the
    /// assistant's window settle before its first click.
    /// </summary>
    const string AskTock = "click riruVivCallBtn\nwait shortCutBtn\nsleep 0.6\n";

    static SceneName Shown => CommonSceneManager.Instance.CurrentActiveScene();
    static UGameTableManager Rows => UGameTableManager.Instance;

    /// <summary>
    /// The seven seconds give the lobby time to bring up its messages, so that CloseMessages finds
    /// them and none covers a button that a test clicks later.
    /// </summary>
    void OpenLobby(Action<Call>? given = null, int? progress = null)
    {
        Open("Lobby", given, progress);
        Play("sleep 7");
        CloseMessages();
    }

    [Fact]
    public void AchievementsPayOnceStartAgainAndLeadToTheirPlace()
    {
        Open(
            "Achievements",
            call =>
            {
                call.Goals.Did(Goal.ClearStages, times: 5);
                call.Goals.Did(Goal.Reinforce);
                call.Goals.Did(Goal.SendGift, times: 5);
            }
        );
        var before = Rubies;
        Play("wait takeRewardButton\nsleep 0.6\ncheck texts");
        // The claim is lost on its way, so the client can't know whether it was paid. After that
        // the screen must be free again, and the restart reads the state anew.
        LoseRequest(() => Play("click 0001/takeRewardButton"));
        Play("key escape\nsleep 1");
        CloseMessages();
        AssertNothingBlocks();
        Restart("Achievements");
        Play(
            "wait takeRewardButton\nsleep 0.6\nclick receiveAllButton\nwait rewardsConfirmBtn\nsleep 0.3\ncheck texts\nkey escape"
        );
        // Three goals were reached above. The lost claim and the collecting after the restart must
        // together pay each of them once: 3 + 3 + 2 = 8 rubies.
        Assert.Equal(before + 3 + 3 + 2, Rubies);
        Assert.False(Player.achieveManager.isNoticeLobby);
        Play("sleep 0.3\nclick receiveAllButton\nexpect There's nothing to collect yet.");
        // The list ends with the daily tab, so that this is the page in view when the day changes
        // below.
        foreach (var tab in (string[])["weekly", "continue", "achievement", "title", "day"])
            Play($"click {tab}Toggle\nsleep 0.2\ncheck texts");

        Play("later 1d\nsleep 4");
        // Goal 1001 was cleared before the day changed. Now it is open again, so row 0001 offers
        // directLinkBtn where it offered takeRewardButton before.
        Assert.False(GoalProgress.RecordOf(1001).IsCleared());
        Play("click 0001/directLinkBtn");
        WaitForMap();
        Play("key escape\nsleep 1");
        Assert.Equal(SceneName.Achievements, Shown);
    }

    [Theory]
    [InlineData("weekly")]
    [InlineData("title")]
    public void DailyGoalsStartAgainAtMidnightWhileAnotherTabIsOpen(string tab)
    {
        // The five stages make a daily reward ready. Midnight then passes while the daily page is
        // out of sight, and on the return nothing of the day before may still be collected.
        Open("Achievements", call => call.Goals.Did(Goal.ClearStages, times: 5));
        Play($"wait takeRewardButton\nsleep 0.6\nclick {tab}Toggle\nsleep 0.3\nlater 1d\nsleep 8\nclick dayToggle\nsleep 0.3");
        Assert.False(World.Find<AchievementsCtrl>()!.CanReceive());
    }

    /// <summary>
    /// The first case is a Sunday at 22:00, so the weekly reset is 2 hours away. Half an hour into
    /// Monday it is a whole week less that half hour, 168 - 0.5 = 167.5, while the daily one is 24
    /// - 0.5 = 23.5 hours away.
    /// </summary>
    [Theory]
    [InlineData("2024-03-03 22:00", true, 2)]
    [InlineData("2024-03-04 00:30", true, 167.5)]
    [InlineData("2024-03-04 00:30", false, 23.5)]
    public void GoalsStartAgainAtMidnightAndOnMonday(DateTime now, bool isWeekly, double hours) =>
        Assert.Equal(hours, (GoalProgress.NextReset(now, isWeekly) - now).TotalHours);

    [Fact]
    public void GuideMissionsAreClaimedInOrderAndLeadOn()
    {
        // Clearing stage 10011 on the server fulfils the first guide mission, which leaves it
        // ready to be claimed.
        OpenLobby(call => call.Goals.Did(Goal.ClearStage, 10011), progress: 10011);
        var before = Rubies;
        Play(
            "click closeMissionBtn\nsleep 0.3\nexpect not Clear Fern Gate\nclick openMissionBtn\nsleep 0.3\nexpect Clear Fern Gate"
        );
        World.Find<HUDCtrl>()!.OnBtnGuideMission();
        Play("wait ButtonRewardTuto1\nsleep 0.7\ncheck texts\nclick ButtonRewardTuto3\nexpect Finish the goals above it first.");
        // Going back from chapter 1 wraps round to the last one.
        Play("click previousBtn\nexpect Chapter 15 of 15");
        // The loop starts on chapter 15, so its first click wraps to 1 and its last ends on 15
        // again. That is why one more click on nextBtn is needed before the first reward can be
        // claimed.
        for (var chapter = 1; chapter <= 15; chapter++)
            Play($"click nextBtn\nexpect Chapter {chapter} of 15\ncheck texts");
        Play("click nextBtn\nclick ButtonRewardTuto1\nwait storyConfirm\nsleep 0.3\nclick storyConfirm\nsleep 1");
        Assert.Equal(before + 10, Rubies);

        // During a tutorial the row claims by itself.
        OnServer(call => call.Goals.Did(Goal.Summon));
        // The goal was reached on the server without the client's doing, so the open page is
        // activated again to take it up.
        World.Find<Client.Missions.MainCtrl>()!.Active();
        Play("sleep 0.5");
        Player.isTutorialRunning = true;
        Play("click ButtonRewardTuto2\nwait confirmButton\nsleep 0.3\nexpect Reward: Ruby");
        Player.isTutorialRunning = false;
        Play("click confirmButton\nsleep 0.5");
        // Only two missions of chapter 1 are claimed by now, so the message about chapter 2
        // wouldn't come by itself and is opened by hand. Its button leads to the chapter whose
        // third mission has a shortcut to the Buddy screen.
        World.Find<Client.Missions.MissionOpenCtrl>()!.OpenWindow(2);
        Play(
            "sleep 0.3\nexpect Chapter 2 is open.\ncheck texts\nclick selectBtn\nsleep 0.3\nclick ButtonShortcutsTuto3\nsleep 1.5"
        );
        // Both missions paid 10 rubies, the one claimed by hand and the one claimed during the
        // tutorial.
        Assert.Equal(before + 20, Rubies);
        Assert.Equal(SceneName.Buddy, Shown);
        Play("key escape\nsleep 3\nexpect Send a friendship point");
        AssertNothingBlocks();
    }

    [Fact]
    public void AChaptersRewardOpensTheNextWhoseFirstMissionLeadsOnFromTheMap()
    {
        OpenMap(
            10091,
            call =>
            {
                // The records below 30007 are set to cleared directly, without any claim, so the
                // seventh mission is the one whose button can be used next.
                foreach (var goal in call.Goals.Of(eAchieveGroupType.GUIDE).Where(goal => goal.achieveId < 30007))
                    goal.progressType = (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;
            }
        );
        var before = Rubies;
        Map.hud.OnBtnGuideMission();
        Play("wait ButtonRewardTuto7\nsleep 0.7");
        Assert.True(World.Find<Client.Missions.MainCtrl>()!.CompleteRewardSlot.selectObj!.ActiveInHierarchy);
        Play("click ButtonRewardTuto7\nwait storyConfirm\nsleep 0.5\nclick storyConfirm");
        Play("sleep 1.5\nexpect Chapter 2 of 15\nkey escape\nsleep 1\nexpect Climb to floor 3");
        Assert.Equal(before + 100, Rubies);
        // The panel on the map must have moved on to the first mission of chapter 2 by itself.
        // Choosing it has to lead to the tower, the place named in its text.
        Map.guideMissionCtrl.OnBtnSelect();
        Until(() => Shown == SceneName.InfinityTowerInterMission);
    }

    [Fact]
    public void TheRecordsOfAFinishedChapterMarkTheFirstMissionOfTheNext()
    {
        Open("SequenceMission");
        Play("wait ButtonShortcutsTuto1\nsleep 0.5");
        // All of chapter 2 counts as cleared in the answer made up below, while the page was
        // opened on an account without progress. The controller must work out from these records
        // alone that chapter 3 is next.
        var finished = Client.Missions.GuideChapters.GetAchieveTableListInGroupSort(2);
        World
            .Find<Client.Missions.MainCtrl>()!
            .ResponseGuideAchieveSuccess(
                new GuideAchieveRes
                {
                    GuideAchieveList = finished.ConvertAll(row => new _ACHIEVE_INFO
                    {
                        achieveId = row.id,
                        progressType = (byte)eAchieveType.ACHIEVE_TYPE_CLEAR,
                    }),
                }
            );
        Play("expect Chapter 3 of 15\nclick ButtonShortcutsTuto1");
        // None is ruled out so that the wait can't end between two scenes. The missions page must
        // be gone as well, which shows that the shortcut really led away.
        Until(() => Shown != SceneName.None && World.Find<Client.Missions.MainCtrl>() == null);
    }

    [Fact]
    public void AGoalThatAnyHeroCanReachLetsThePlayerChooseTheHero()
    {
        const int Maud = 221;
        long chosen = 0;
        // The callback keeps the new hero's unit number, by which the hero is found in the list
        // later. The table id wouldn't tell two copies of one hero apart.
        OpenLobby(call => chosen = call.Gifts.AddHero(Maud)._nUnitNo, progress: 20051);
        // Many goals can share one target. Distinct leaves each pair of shortcut and page once, so
        // a link is followed a single time however many rows use it.
        foreach (
            var (shortcut, page) in Rows.GetAchieveTableList()
                .Where(row =>
                    (Goal)row.achieve_condition_type is Goal.Reinforce or Goal.HeroLevel or Goal.ClassUp or Goal.HeroGrade
                )
                .Select(row => (row.operator_short_cut, row.operator_short_cut_detail))
                .Distinct()
        )
        {
            GoalLinks.Follow(World.Find<CommonTopMenuCtrl>()!, shortcut, page, 0, SceneName.Lobby);
            Play("wait teamInform\nsleep 1");
            // The cell is looked up by unit number and clicked by its name, so the test doesn't
            // depend on how the list is sorted.
            Play($"click {World.FindAll<Client.Units.UIScrollUnitItem>().First(cell => cell.scrollUnitNO == chosen).Name}");
            Play("wait reinforceButton\nsleep 1\nclick reinforceButton\nwait autoSelectBtn\nsleep 1");
            // The choice must survive the way from the hero's page to the reinforcement screen,
            // which has to work on the same unit number.
            Assert.Equal(chosen, World.Find<Client.Reinforce.ReinforceCtrl>()!.targetUnitInform.UnitData!.unitNo);
        }
    }

    [Fact]
    public void NoGuideMissionComesBeforeTheStageThatOpensItsPlace()
    {
        // Holds how far the stage missions passed so far have brought the player. It starts at 0,
        // so a mission before the first stage mission may only lead to a place that is open from
        // the beginning.
        var step = 0;
        foreach (var row in Rows.GetAchieveTableList().Where(row => row.achieve_group_id == (int)eAchieveGroupType.GUIDE))
        {
            var goal = (Goal)row.achieve_condition_type;
            // These goals are tied to a lock of their own. For all others the lock follows from
            // the place their link leads to.
            var guard = goal switch
            {
                Goal.Summon => CONTENTS_LOCK.LobbySummon,
                Goal.WearOrbs or Goal.OrbLevel => CONTENTS_LOCK.Orb,
                Goal.WearEmblem => CONTENTS_LOCK.Emblem,
                Goal.Awaken => CONTENTS_LOCK.Awake,
                Goal.Swap or Goal.Recruit => CONTENTS_LOCK.Compose,
                Goal.RaidJoin => CONTENTS_LOCK.GuildRaid,
                _ => GoalLinks.LockOf(row.operator_short_cut, row.operator_short_cut_detail),
            };
            // A guard without a row in the lock table counts as having the condition 0.
            var opens = Rows.GetContentsLockTable((int)guard)?.contents_open_condition ?? 0;
            Assert.True(AdventureRules.StepOf(Rows, opens) <= step, $"{row.id} needs the stage {opens}");
            Assert.True(GoalLinks.HasShortcut(row) || goal is Goal.WithLast, $"{row.id} leads nowhere");
            // The step moves only after the row's own check, so a stage mission can't count the
            // stage it asks for as already cleared.
            if (goal == Goal.ClearStage)
                step = AdventureRules.StepOf(Rows, row.achieve_condition_value);
        }
    }

    [Fact]
    public void EventGoalsShowAllThreeViewsAndPayOnce()
    {
        OpenLobby(call => call.Goals.Did(Goal.EventStage, 1100010, times: 10), progress: 20051);
        var tokens = Player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OperationEventMoney);
        World.Find<HUDCtrl>()!.OnBtnEventAchievement();
        // The same row is clicked twice on purpose: once its first reward is taken, row 001 has a
        // second one to give. The two pay 20 and 50 tokens.
        Play(
            "wait rewardBtn\nsleep 0.7\ncheck texts\nclick rows/001/row/rewardBtn\nsleep 0.5\nclick rows/001/row/rewardBtn\nsleep 0.5"
        );
        Assert.Equal(20 + 50, Player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OperationEventMoney) - tokens);
        Assert.Empty(Player.achieveManager.noticeEventAchievementSet);
        // The slots are numbered from 1, so the count itself names the last page and the count
        // less one the page before it. Only the latter may show the sign-in goal, which proves
        // that the view changes with the page.
        var pages = World.Find<Client.EventAchievements.CategoryCtrl>()!.CategorySlotList.Count;
        Play(
            $"click events/00{pages - 1}\nsleep 0.3\nexpect Sign in on 5 days.\nclick events/00{pages}\nsleep 0.3\nexpect not Sign in on 5 days."
        );
        Play("key escape\nsleep 0.5");
        // Notices may not stay switched off once the window has been closed.
        Assert.False(Player.achieveManager.isDisableNotice);
        World.Find<HUDCtrl>()!.OnBtnEventAchievement();
        Play("wait directLinkBtn\nsleep 0.7\nclick rows/001/row/directLinkBtn");
        // The pattern is simply false while there is no map yet, so the wait can begin before the
        // map has been built.
        Until(() => Map is { currentWorldType: EAdventureType.ReverseMode });
    }

    [Fact]
    public void TheAssistantsShortcutsLeadWhereTheySay()
    {
        OpenLobby(progress: 40051);
        (string Button, SceneName Screen)[] shortcuts =
        [
            ("hero", SceneName.HeroManagement1),
            ("achievement", SceneName.Achievements),
            ("guild", SceneName.Guild),
            ("friend", SceneName.Buddy),
            ("book", SceneName.HeroBook),
            ("summon", SceneName.HeroSummon),
            ("shop", SceneName.Shop),
            ("expedition", SceneName.Expedition),
            ("pvp", SceneName.PVPInterMission),
            ("infinityTower", SceneName.InfinityTowerInterMission),
            ("timeStore", SceneName.TimeShop),
            ("compose", SceneName.Compose),
            ("help", SceneName.Help),
            ("adventure", SceneName.WorldMap),
        ];
        // Each shortcut is taken from the screen that the one before it opened, not from the
        // lobby. So the assistant must answer on each of these screens, and the order of the list
        // decides where it is called. The map comes last because the steps below need it.
        foreach (var (button, screen) in shortcuts)
        {
            Play($"{AskTock}click shortCutBtn\nsleep 0.3\nclick shortcuts/{button}Btn\nsleep 1");
            Assert.Equal(screen, Shown);
            CloseMessages();
        }
        // The assistant's window is also checked for the current gold, written with separators
        // between the thousands.
        Play($"{AskTock}click shortCutBtn\nsleep 1.2\nexpect {Gold:N0}\ncheck texts\nclick shortcuts/regionRaidBtn\nsleep 2.5");
        Assert.Equal(EAdventureType.RegionRaidMode, Map.currentWorldType);
        // These three open a window over the map instead of another screen. Each is recognised by
        // a button of its own and closed with escape, so that the next call finds the map
        // uncovered.
        foreach (
            var (button, window) in new[]
            {
                ("guideMission", "previousBtn"),
                ("event", "closeWindowBtn"),
                ("ultimateItem", "compositionToggle"),
            }
        )
            Play(
                $"{AskTock}click shortCutBtn\nsleep 0.3\nclick shortcuts/{button}Btn\nwait {window}\nsleep 0.7\nkey escape\nsleep 0.5"
            );
        // Called on the map, the help must open at the page about stages, not at its beginning.
        // From there the lobby button is tried.
        Play($"{AskTock}click helpHereBtn\nsleep 1\nexpect Stages and stars\n{AskTock}click lobbyBtn\nsleep 1");
        Assert.Equal(SceneName.Lobby, Shown);
        // The way to the lobby ends the journey: none of the screens visited before may be left to
        // go back to.
        Assert.Empty(LobbyMenuData.Shared.SceneStack);
        AssertNothingBlocks();
    }

    /// <summary>These screens' titles have other names than their scenes.</summary>
    [Theory]
    [InlineData(SceneName.Statistics)]
    [InlineData(SceneName.FestivalLobby)]
    public void TheMessageAboutAnAchievementLeadsThereAndBack(SceneName from)
    {
        OpenLobby(progress: 40051);
        Menus.GoTo(from);
        Play("sleep 2");
        // The same call that a click on the message would lead to needs the current screen's top
        // menu, and that menu must remember the screen for the way back.
        AchieveLinks.Go(World.Find<CommonTopMenuCtrl>()!, Rows.GetAchieveTableList().First(row => row.achieve_group_id == 1));
        Play("wait weeklyToggle\nsleep 1\nkey escape\nsleep 1");
        Assert.Equal(from, Shown);
    }

    /// <summary>The targets of achievements, missions, guild quests and the assistant's cards, each once.</summary>
    static IEnumerable<(string Shortcut, string Page, int Stage)> Links =>
        Rows.GetAchieveTableList()
            .Select(row => (row.operator_short_cut, row.operator_short_cut_detail, row.operator_short_cut_stage))
            .Concat(
                Rows.GetQuestTableList()
                    .Select(row => (row.operator_short_cut, row.operator_short_cut_detail, row.operator_short_cut_stage))
            )
            .Concat(Rows.GetRiruVivTableList().Select(row => (row.operator_short_cut, row.operator_short_cut_detail, 0)))
            .Where(link => link.Item1 is not ("None" or "Exception_Scene_Attendance"))
            .DistinctBy(link => (link.Item1, link.Item2, link.Item3 == 0));

    [Fact]
    public void EveryLinkOfTheTablesOpensItsPage()
    {
        // What shows that the page within the screen is open.
        Dictionary<string, Func<bool>> pages = new()
        {
            ["Scene_Buddy_Request"] = () => World.Find<Client.Friends.MainCtrl>()!.selectToggleType == FriendsTab.RequestBuddy,
            ["Scene_Buddy_Receive"] = () => World.Find<Client.Friends.MainCtrl>()!.selectToggleType == FriendsTab.Receive,
            ["Scene_Achievements_Weekly"] = () => World.Find<AchievementsCtrl>()!.weeklyToggle.Value,
            ["Scene_WorldMapRegionRaid"] = () =>
                Map.currentWorldType == EAdventureType.RegionRaidMode
                && World.Find<Client.WorldMap.ReverseStageIntermissionSelectStageCtrl>()?.rootWindow.ActiveInHierarchy != true,
            ["Scene_Summon_Piece"] = () =>
                World.Find<Client.Summon.MainCtrl>()!.listRoot[(int)Client.Summon.MainCtrl.LIST_TYPE.Piece].ActiveSelf,
            ["Scene_Expedition_Search"] = () =>
                World.Find<Client.Expedition.ExpeditionCardSearchCtrl>() is { Object.ActiveInHierarchy: true },
            ["Scene_Expedition_Area"] = () =>
                World.Find<Client.Expedition.ExpeditionCtrl>() is { Object.ActiveInHierarchy: true },
            ["Scene_Expedition_Resource"] = () =>
                World.Find<Client.Expedition.ResourceCtrl>() is { Object.ActiveInHierarchy: true },
            ["Scene_WorldMap_Weekly"] = () => Map.currentWorldType == EAdventureType.ReverseMode,
            ["Scene_WorldMap_Giant"] = () => Map.currentWorldType == EAdventureType.ReverseMode,
            ["Scene_WorldMap_advent"] = () => Map.currentWorldType == EAdventureType.ReverseMode,
            ["Scene_WorldMap_EventStage"] = () => Map.currentWorldType == EAdventureType.ReverseMode,
            ["Scene_WorldMap_Secret"] = () => UIBaseCtrl.GetActivePopup() is Client.WorldMap.Popup.SecretStageInfoCtrl,
            ["Scene_WorldMap_Secret_Create"] = () => UIBaseCtrl.GetActivePopup() is Client.WorldMap.Popup.SecretStageInfoCtrl,
            ["Scene_WorldMap_StageRankPopup"] = () => UIBaseCtrl.GetActivePopup() != null,
            ["Scene_WorldMap_Festival"] = () => Player.IsOpenFestivalContent(eCarolContentsType.PUZZLE),
        };
        // Some links come from guild quests, so the account joins the first guild before the lobby
        // opens. The high progress keeps locked places from turning links away.
        OpenLobby(call => Guild.Of(call.Store, Guild.All(call.Store).First()).Add(call.Account, call.Now), progress: 40051);
        // Links tells stages apart only as zero or not. A page is therefore tried at most twice:
        // once without a stage and once with the first stage that a row names.
        foreach (var (shortcut, page, stage) in Links)
        {
            // The festival's shortcut doesn't tell which screen opens, so for this one page the
            // screen is set by hand. For all others it is derived from the shortcut.
            var screen =
                page == "Scene_WorldMap_Festival"
                    ? SceneName.FestivalLobby
                    : CommonSceneManager.TransSceneName(GoalLinks.Mode(shortcut));
            // A page name is turned into its value and back into text. A name in the tables that
            // Detail can't read would come back as something else and fail here, before the link
            // is followed.
            Assert.Equal(page, $"{GoalLinks.Detail(page)}");
            Assert.True(GoalLinks.Follow(World.Find<CommonTopMenuCtrl>()!, shortcut, page, stage, SceneName.Lobby), shortcut);
            Play("sleep 2");
            // Pages without an entry in the dictionary are judged by their screen alone. The
            // others must also show the right tab, window or map side.
            Until(() => Shown == screen && (!pages.TryGetValue(page, out var isOpen) || isOpen()), $"{shortcut}, {page}");
            // Stage 0 means that the link names no stage, so there is none to compare.
            if (stage != 0)
                Assert.Equal(stage, ChosenStage);
            CloseMessages();
            AssertNothingBlocks();
        }
    }

    [Fact]
    public void TheAssistantDrawsOtherIdeasAndRespectsLocks()
    {
        OpenLobby();
        Play($"{AskTock}check texts");
        var window = World.Find<Client.Assistant.MainCtrl>()!;
        // The texts are copied out before the reset, because the window's cards will show other
        // ideas afterwards.
        var first = window.RecommendList.ConvertAll(card => card.descLabel.Text);
        Assert.Equal(3, first.Count);
        Play("click resetBtn\nsleep 0.5\ncheck texts");
        Assert.DoesNotContain(window.RecommendList, card => first.Contains(card.descLabel.Text));
        // More draws bring up more of the cards, so that their texts are checked for fit as well.
        for (var reset = 0; reset < 8; reset++)
            Play("click resetBtn\nsleep 0.6\ncheck texts");
        // Versus is still locked, so its button only brings up a message. The first escape closes
        // that message and the second the assistant, which must leave the lobby in view.
        Play(
            "click shortCutBtn\nsleep 0.3\nclick shortcuts/pvpBtn\nsleep 0.5\nexpect Versus opens after\nkey escape\nsleep 0.3\nkey escape\nsleep 0.3"
        );
        Assert.Equal(SceneName.Lobby, Shown);
        Assert.False(Player.playerSceneData.isRiruVivRunning);

        // Versus is proposed before it is open, and its card says what opens it.
        LeaveOnly(201);
        Play($"{AskTock}click group1/0002\nsleep 0.5\nexpect Versus opens after");
        Assert.True(World.Find<Client.Assistant.MainCtrl>()!.RecommendList.Exists(card => card.lockMark.ActiveSelf));
        Play("key escape\nsleep 0.3\nkey escape\nsleep 0.5");

        // The place behind this card is open. Following it must close the assistant, unlike the
        // locked card above, after which the window was still there.
        LeaveOnly(204);
        Play($"{AskTock}click group1/0002\nsleep 1");
        Assert.Equal(SceneName.Buddy, Shown);
        Assert.Null(World.Find<Client.Assistant.MainCtrl>());

        // With all others seen, this card comes up.
        void LeaveOnly(int card)
        {
            // The history is emptied first, so that a card drawn earlier in the test doesn't count
            // as seen when it is the one to be left.
            Player.riruVivHistoryInformationList.Clear();
            Player.riruVivHistoryInformationList.AddRange(
                Rows.GetRiruVivTableList().Select(row => row.id).Where(id => id != card)
            );
        }
    }

    [Fact]
    public void NewsSayWhereItIsAndEnterClosesThem()
    {
        OpenLobby();
        // Each lock that is announced when it opens needs an entry in Places, or its message
        // couldn't say where the new content is found.
        Assert.All(
            Rows.GetContentsLockTableList().Where(row => row.contents_lock_show == 1),
            row => Assert.Contains((CONTENTS_LOCK)row.id, UISystemMessage_OpenContent.Places.Keys)
        );
        // The flag stands in for a real rise in level, and the manager is asked at once instead of
        // waiting until it looks by itself.
        Player.netPlayerData.isAccountLevelUp = true;
        World.Find<UISystemMessageManager>()!.CheckMessageOtherScene();
        Play("sleep 0.5\nexpect A new level");
        // One press reads one message, though another lies below.
        UISystemDialog.ShowPopupDialog_One("Above", "It rains.", "OK", null);
        // The dialog opened last lies on top, so the first press closes that one and must leave
        // the message about the level for the second press.
        Play(
            "sleep 0.5\nkey enter\nsleep 0.5\nexpect not It rains\nexpect A new level\nkey enter\nsleep 0.5\nexpect not A new level"
        );
    }

    [Fact]
    public void AReachedGoalIsAnnouncedWhenTheWindowOverTheScreenIsClosed()
    {
        const int sendAnAirship = 1006;
        OpenLobby();
        // This is the manager's own list, not a copy, so what the client takes out of it later can
        // be seen here.
        var waiting = Player.achieveManager.noticeAchieveIDs;
        Play("click mailBtn\nsleep 1");
        waiting.Add(sendAnAirship);
        // Five seconds under the open mail window must not use up the notice. The same time after
        // closing it must be enough to announce the goal.
        Play("sleep 5");
        Assert.Contains(sendAnAirship, waiting);
        Play("key escape\nsleep 5");
        Assert.DoesNotContain(sendAnAirship, waiting);
    }

    [Fact]
    public void TheAssistantsCardAboutTheMapDoesntLeadToItsBack()
    {
        const int MapCard = 212;
        OpenLobby();
        // Makes the client remember the back of the map as its last view. A card that only
        // reopened the last view would end up there instead of in NormalMode.
        Player.playerSceneData.adventureType = EAdventureType.ReverseMode;
        // Marking all other cards as seen leaves this one to be proposed, so the script can click
        // it by its text.
        Player.riruVivHistoryContentsList.AddRange(Rows.GetRiruVivTableList().Select(row => row.id).Where(id => id != MapCard));
        Play($"{AskTock}click There is always one more spark on the map.\nsleep 2");
        Assert.Equal(EAdventureType.NormalMode, Map.currentWorldType);
    }

    [Fact]
    public void TheAssistantsCardAboutTheLeaderLeadsOnAtMaximumLevel()
    {
        const int LeaderCard = 203;
        OpenLobby(call =>
        {
            // The first hero in the list gets the highest experience that its grade allows. A
            // lesson is then of no more use, so the card has to lead to the page with the class-up
            // button.
            var leader = call.Info._listUnitInfo[0];
            Levels.Train(call.Tables, leader, LevelRules.MaxHeroExp(call.Tables, leader._nGrade)!.Value);
        });
        Player.riruVivHistoryInformationList.AddRange(
            Rows.GetRiruVivTableList().Select(row => row.id).Where(id => id != LeaderCard)
        );
        Play($"{AskTock}click The leader reads books between battles. Give them a lesson.\nwait classUpButton\nsleep 1");
        Play("click classUpButton\nwait classUpBtn");
    }

    [Fact]
    public void TheWayToAHeroOfTheMapDoesntLeadToItsBack()
    {
        const int FoundOnTheMap = 131;
        OpenLobby();
        Menus.GoTo(SceneName.HeroBook);
        Play("wait heroCard\nsleep 1");
        // Set only after the book is open, so that entering the book can't change it. As with the
        // assistant's card, the way to the hero must not follow this remembered view.
        Player.playerSceneData.adventureType = EAdventureType.ReverseMode;
        World
            .Find<CommonTopMenuCtrl>()!
            .OpenWindowOnce(
                UGameStatices.CONST_HeroAcquisition,
                UGameStatices.CONST_TAG_HeroAcquisitionCtrl,
                window => ((Client.HeroInformation.HeroAcquisitionCtrl)window).Init(FoundOnTheMap)
            );
        Play("wait go\nsleep 0.5\nclick go\nsleep 2");
        Assert.Equal(EAdventureType.NormalMode, Map.currentWorldType);
        // Escape on the map must return to the book, from which the window was opened, and not to
        // the lobby.
        Play("key escape\nsleep 1");
        Assert.Equal(SceneName.HeroBook, Shown);
    }

    [Fact]
    public void TheAssistantsCardFetchesTodaysPresent()
    {
        Open("Achievements");
        Play($"wait directLinkBtn\nsleep 1\n{AskTock}click Today's present is waiting.\nsleep 1");
        Assert.True(World.Find<UISystemMessage_Attendance>()!.IsShowAttendacnce());
        // The window alone could open without a request, so the server's tally is asked too. One
        // sign-in must be counted there, neither none nor two.
        OnServer(call => Assert.Equal(1, call.Get<Tally>().Count(Goal.SignIn, 0, default)));
    }

    [Fact]
    public void AGuildMissionLeadsToItsPlaceAndBack()
    {
        Open("Preparing", call => Guild.Of(call.Store, Guild.All(call.Store).First()).Add(call.Account, call.Now));
        // Set before the guild screen opens, so that the screen starts on its achievements page,
        // where the daily missions are.
        Player.guildAchieveHistory = MISS_KIM_LINK_SCENE_DETAIL.Scene_Guild_Achievements;
        Menus.GoTo(SceneName.Guild);
        Play("sleep 2");
        CloseMessages();
        Play("click Daily\nsleep 0.5\nclick Go there\nsleep 2");
        // The first daily mission may lead to either place, so both are accepted. What matters is
        // the way back, checked below.
        Assert.Contains(Shown, (SceneName[])[SceneName.Buddy, SceneName.WorldMap]);
        CloseMessages();
        Play("key escape\nsleep 2\nexpect Weekly");
        Assert.Equal(SceneName.Guild, Shown);
    }

    [Fact]
    public void WhatWasNotShownYetGoesBeforeAHigherPriority()
    {
        // Each card has only a priority and a mark for having been shown. The highest priority, 9,
        // has been shown, so 5 is the best that is left. Two cards share it, and the earlier one
        // must win. Comparing by reference tells these two apart.
        RiruVivDTO Card(int priority, bool used) => new(new UTable_RiruViv { operator_priority = priority }) { used = used };
        List<RiruVivDTO> cards = [Card(9, true), Card(2, false), Card(5, false), Card(5, false)];
        Assert.Same(cards[2], GroupBaseCtrl.GetElementOrder(cards));
    }

    [Fact]
    public void EveryHelpPageShowsItsOneBlock()
    {
        Open("Help");
        Play("wait (Pre)Help_1_1\nsleep 0.5\nclick Breaks\nwait (Pre)Help_1_3\nclick Fighting");
        var screen = World.Find<Client.Help.MainCtrl>()!;
        // ToList fixes the categories before the first click, so that changes the clicks make to
        // the tree can't disturb the walk through it.
        foreach (var category in screen.categoryTable.Object.AllBelow<Client.Help.HelpCategorySlot>().ToList())
        {
            screen.OnBtnCategorySlot(category);
            foreach (var (place, page) in category.HelpList.Index())
            {
                // A category opens with its first page, so only the later pages need a click on
                // their own slot.
                if (place > 0)
                    screen.OnBtnCategoryChildSlot(category.ChildList[place]);
                Play($"wait {page.prefab_url}\ncheck texts");
                Assert.Equal(page.prefab_url, screen.contentTable.GetChildList()[1].Name);
                // Exactly three children, with the page in the middle, show that the page before
                // was taken away and didn't pile up beside the new one.
                Assert.Equal(3, screen.contentTable.GetChildList().Count);
                Assert.All(screen.contentTable.Object.AllBelow<TextureWidget>(), texture => Assert.NotNull(texture.Picture));
            }
        }
        Assert.Null(World.Find<Client.Help.Additive.MainCtrl>());
    }

    [Fact]
    public void KoreanTextsFit()
    {
        // The language is chosen before the first screen opens, so that its texts are Korean from
        // the start.
        ChooseLanguage("Korean");
        Open("Achievements");
        Play($"wait directLinkBtn\nsleep 0.6\ncheck texts\n{AskTock}check texts\nclick shortCutBtn\nsleep 1\ncheck texts");
        Play("click shortcuts/guideMissionBtn\nwait ButtonShortcutsTuto1\nsleep 0.5\nexpect 고사리 문\ncheck texts\nkey escape");
        Play($"sleep 0.3\n{AskTock}click helpHereBtn\nwait (Pre)Help_1_1\nexpect 자동 전투가 열려요\ncheck texts");
    }

    [Fact]
    public void TheBalloonTheTestListAndTheAchievementPanelAreReady()
    {
        Open("GoalWidgets");
        // The panel must show at once and go away by itself within three seconds, without any
        // click.
        Play("click Achievement\nsleep 0.5\nexpect Clear 5 stages.\nsleep 2.5\nexpect not Clear 5 stages.");
        Play("click All cards\nsleep 0.3\nexpect Table ID : 1\nclick closeBtn\nclick riruVivBtn\nwait shortCutBtn\nsleep 0.6");
        World.Find<Client.Assistant.MainCtrl>()!.OnBtnTest();
        Play("sleep 0.3\nclick Tap a skill to read what it does. Hold the picture to turn it.\nsleep 1.5\nexpect Your team");
        Assert.Equal(SceneName.Help, Shown);
        // Here the assistant was called with riruVivBtn, not with the button that AskTock uses,
        // and the flag must still say so after the card has led to the help.
        Assert.True(Player.IsRiruVivCallFromNotice);
    }

    [Fact]
    public void TheAssistantCanTakeItsLeaveSlowly()
    {
        Open("Achievements");
        Play($"wait directLinkBtn\nsleep 0.6\n{AskTock}sleep 0.3");
        var assistant = World.Find<Client.Assistant.MainCtrl>()!;
        // The second call comes while the first is still under way. It must do no harm, and the
        // times checked below must stay the same.
        assistant.CloseSlowly();
        assistant.CloseSlowly();
        Play("sleep 0.25");
        // The farewell has two parts: after 0.25 s the cover is gone, but the assistant still
        // counts as running. Only 0.3 s later have both its window and the flag gone.
        Assert.False(assistant.cover.Lives());
        Assert.True(Player.playerSceneData.isRiruVivRunning);
        Play("sleep 0.3\nexpect not shortCutBtn");
        Assert.False(Player.playerSceneData.isRiruVivRunning);
    }

    [Fact]
    public void ATalkativeBalloonSaysWhatToDoOnceAndATipOncePerScreen()
    {
        const int Cabins = 108,
            PvpTip = 12;
        Open("GoalWidgets");
        // The screen holds more than one balloon at most with this setting off, so Single finds
        // the one that speaks by itself.
        var balloon = World.FindAll<Client.Assistant.Balloon.MainCtrl>().Single(one => one.isTalkative);
        JarvisListRes list = new()
        {
            listJarvis =
            [
                new()
                {
                    JarvisId = Cabins,
                    type = eJarvisType.STORAGE_PERCENT,
                    value1 = 38,
                    value2 = 40,
                },
                new() { JarvisId = -1 },
            ],
        };

        // Of the list only the entry about the cabins has something to say, with its two values
        // filled in as 38/40. The entry with the id -1 may not get in its way. After about six
        // seconds the balloon must be silent again.
        balloon.StartRiruViv(list);
        Play("sleep 2.5\nexpect Cabins: 38/40.\nsleep 4\nexpect not Cabins");
        // The same list again must stay unspoken, because this message has already been given.
        balloon.StartRiruViv(list);
        Play("sleep 2.5\nexpect not Cabins");
        // Coming back to the lobby or the map lets the balloon repeat itself, so with this flag
        // set the same list is spoken once more.
        Player.isReturnLobbyOrWorldMapEnter = true;
        balloon.StartRiruViv(list);
        Play("sleep 2.5\nexpect Cabins");

        // The tip is chosen for the screen named here, which is why it is set before the first
        // click on Tip.
        Player.loadingToNextSceneMode = ESceneModeType.Scene_PVPInterMission;
        var tip = Rows.GetGameStringTableText(Rows.GetRiruVivTable(PvpTip)!.operator_string_id);
        // The second click comes on the same screen and must not bring the same tip again.
        Play($"click Tip\nsleep 4\nexpect {tip}\nclick Tip\nsleep 4\nexpect not {tip}");
    }
}
