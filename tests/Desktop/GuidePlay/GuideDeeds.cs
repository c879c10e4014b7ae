/*
 * Turns a guide mission into the clicks, drags and waits that fulfil it, played through GuideGame
 * as lines of a drive script. Do first looks the goal up in a table of fixed scripts and otherwise
 * branches to a method that looks at the world between its steps. These methods count on the page
 * that the mission's button opens, and return early when something is lacking, so success shows in
 * the mission's progress and not in a result. GuideCrew picks the heroes and knows whether gold
 * and materials suffice. A group mission goes back through Do with one goal of its list at a time.
 */
using Kestrin.Client;
using Kestrin.Client.Achievements;
using Kestrin.Client.Battle;
using Kestrin.Client.Expedition;
using Kestrin.Client.Festival.Puzzle.Play;
using Kestrin.Client.Growth;
using Kestrin.Client.HowToGet;
using Kestrin.Client.Pvp;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Client.Expedition.ExpeditionLinePlayCtrl.ExpeditionLinePlayPlace;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Tests;

/// <summary>
/// How each kind of guide mission is done, on the page to which its button leads. What can't be done yet is left alone: whoever
/// asks looks at the mission's progress.
/// </summary>
sealed class GuideDeeds(GuideGame game, GuideCrew crew)
{
    /// <summary>Grandmother Bramble's, whose guard is broken more than once in a battle.</summary>
    const int BossStage = 10091;

    /// <summary>The deeds that are the same few clicks each time.</summary>
    static readonly Dictionary<Goal, string> scripts = new()
    {
        [Goal.Summon] = "wait summonRubyBtn\nsleep 1\nclick summonRubyBtn\nwait confirmBtn\nsleep 1\nclick confirmBtn\nsleep 1",
        [Goal.AskFriend] = "wait 001/friendReqeustButton\nsleep 0.5\nclick 001/friendReqeustButton\nsleep 1",
        [Goal.VisitFriend] = "wait visitButton\nsleep 0.5\nclick visitButton\nwait buddyProfileBtn\nsleep 1",
        [Goal.OrbLevel] = BuildUpOrb,
        [Goal.OrbBuild] = BuildUpOrb,
        [Goal.Like] = Opinions + "click 0000/Like\nsleep 1",
        [Goal.Comment] = Opinions + "type Lights on\nclick Send\nsleep 1",
        [Goal.GuildSignIn] = "wait raidBtn\nsleep 2",
    };

    /// <summary>The daily and weekly goals that neither stamina nor the errands bring along.</summary>
    static readonly Goal[] ownDeeds =
    [
        Goal.Versus,
        Goal.VersusWin,
        Goal.BreakGuard,
        Goal.BeatBosses,
        Goal.Reinforce,
        Goal.ClassUp,
    ];

    /// <summary>
    /// Serves both orb goals. The long sleep at the end leaves the automatic build-ups time to run
    /// before the next script begins.
    /// </summary>
    const string BuildUpOrb =
        "wait detailBtn\nsleep 1\nclick equipOrb1\nsleep 0.5\nclick upgradeBtn\nsleep 0.5\nclick autoBuildUpBtn\nclick step2\nclick startBtn\nsleep 12";

    /// <summary>The window with what others think of the leader.</summary>
    const string Opinions = "wait evaluteButton\nsleep 1\nclick evaluteButton\nwait goodVoteButton\nsleep 1\n";

    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UNetworkPlayerData Account => Player.netPlayerData;

    /// <summary>
    /// The table goes first, so a goal with an entry there doesn't reach the switch. The condition
    /// type is a plain number cast to Goal: one that neither the table nor a case knows ends in the
    /// default, which throws.
    /// </summary>
    public void Do(UTable_Achieve mission)
    {
        if (scripts.TryGetValue((Goal)mission.achieve_condition_type, out var script))
            game.Play(script);
        else
            DoByHead(mission);
    }

    /// <summary>
    /// For goals whose steps depend on what the screen or the account shows. The meaning of the
    /// mission's numbers changes with the goal: a stage comes from the condition value, a tower
    /// floor from the amount.
    /// </summary>
    void DoByHead(UTable_Achieve mission)
    {
        switch ((Goal)mission.achieve_condition_type)
        {
            case Goal.ClearStage:
                ClearStage(mission.achieve_condition_value);
                break;
            case Goal.BreakGuard or Goal.BeatBosses:
                game.Fight(BossStage);
                break;
            case Goal.ClearStages:
                ClearOtherStages();
                break;
            case Goal.TowerFloor:
                ClimbTower(mission.achieve_qty);
                break;
            case Goal.AutoClear:
                ClearFloorAgain();
                break;
            case Goal.SendGift or Goal.GiftDays or Goal.GiftFriends:
                SendGifts();
                break;
            case Goal.FriendBattle or Goal.FriendsBeside:
                FightBesideFriend();
                break;
            case Goal.WearOrbs:
                WearOrbs();
                break;
            case Goal.WearEmblem:
                WearEmblem();
                break;
            // A level at a high grade comes with the team's growth.
            case Goal.HeroLevel when mission.achieve_condition_value > 0:
                break;
            // HeroLevel gets here with a condition value of 0 or less, since the guarded case
            // above takes the rest: a value of 5 does nothing, a value of 0 reinforces. The
            // guarded case has to stay first.
            case Goal.HeroLevel or Goal.Reinforce:
                Reinforce();
                break;
            case Goal.ClassUp:
                ClassUp();
                break;
            case Goal.TrainSkill:
                TrainSkill();
                break;
            case Goal.Awaken:
                Awaken();
                break;
            case Goal.ConsumeHero:
                SendOnLeave();
                break;
            case Goal.Swap:
                Swap();
                break;
            case Goal.Versus or Goal.VersusWin:
                FightVersus();
                break;
            case Goal.Airship:
                FlyOut();
                break;
            case Goal.Card:
                CollectFromHouse();
                break;
            case Goal.JoinGuild:
                JoinGuild();
                break;
            case Goal.RaidJoin:
                FightGuildRaid();
                break;
            case Goal.RegionRaid:
                FightRegionRaid();
                break;
            case Goal.Encore:
                PlayEncore();
                break;
            case Goal.Puzzle:
                PlayPuzzle();
                break;
            case Goal.TimeShop:
                BuyInTimeShop();
                break;
            case Goal.Secret:
                OpenSecretStage();
                break;
            case Goal.Explore:
                ExploreArea();
                break;
            case Goal.GuildMission:
                FinishGuildMission();
                break;
            case Goal.GuildChat:
                GreetGuild();
                break;
            case Goal.Territory:
                VisitSpareIslands();
                break;
            case Goal.SpecialLeague:
                FightSpecialLeague();
                break;
            case Goal.Recruit:
                Recruit();
                break;
            case Goal.AllOfGroup:
                DoGroup(mission);
                break;
            // The first comes with the days, the others with the team's growth.
            case Goal.SignIn or Goal.HeroGrade or Goal.WearSet:
                break;
            default:
                Look();
                break;
        }
    }

    /// <summary>
    /// A goal without a case ends loudly: after a moment for the page to settle, the exception
    /// tells which screen its button led to, which is what is needed for writing the new case.
    /// </summary>
    void Look()
    {
        game.Play("sleep 2");
        throw new DeadEnd($"look {GuideGame.Screen()}");
    }

    // --- battles ---

    void WaitForMap()
    {
        // The controller can exist before the map is ready or while another scene is active, so
        // all of it is asked for. A missing controller fails the pattern, and the waiting goes on.
        game.Until(
            () =>
                CommonSceneManager.Instance?.GetSceneMainCtrl(SceneName.WorldMap)
                    is Client.WorldMap.MainCtrl { IsReady: true } map
                && map.IsActiveScene(),
            "the map"
        );
        // Messages are closed first, as one that lies over the map would take the clicks that
        // follow.
        game.CloseMessages();
        // A realm that opens tells its beginning.
        while (GuideGame.IsOffered("skipBtn"))
            game.Play("click skipBtn\nsleep 2");
    }

    /// <summary>With all stages on the way there.</summary>
    void ClearStage(int stage)
    {
        // Each round fights one stage and goes on until the wanted one counts as cleared. With two
        // uncleared stages before it and no defeat, that makes three rounds: two lead on, the
        // third breaks out and returns to the lobby. When Fight gives false the method returns at
        // once, without these last clicks.
        while (true)
        {
            WaitForMap();
            // Not each round begins at the same step, so this button is clicked if it is there,
            // while nextBtn has to come either way.
            if (GuideGame.IsOffered("nextStepBtn"))
                game.Play("click nextStepBtn\nwait nextBtn\nsleep 0.5");
            game.Play("click nextBtn\nsleep 0.5\nclick enterBtn");
            if (!game.Fight())
                return;
            // Asked after the battle, so one battle is fought even for a stage that was cleared
            // before.
            if (Player.playerSceneData.IsClearStage(stage))
                break;
            if (GuideGame.IsOffered("nextStageButton"))
                game.Play("click nextStageButton");
            else
            {
                // The mission's button leads on to the next realm.
                game.Play("click goLobbyButton\nsleep 2");
                game.GoHome();
                game.Play("click guideMissionBtn\nsleep 1");
            }
        }
        game.Play("click goLobbyButton\nsleep 2");
    }

    /// <summary>On the back of the map.</summary>
    void ClearOtherStages()
    {
        WaitForMap();
        game.Play(
            "click reward001/selectBtn\nwait nextStepBtn\nsleep 0.5\nclick nextStepBtn\nwait nextBtn\nsleep 0.5\nclick nextBtn\nsleep 0.5\nclick enterBtn"
        );
        if (game.Fight())
            game.Play("click goLobbyButton\nsleep 2");
    }

    /// <summary>
    /// Floor n is kept as stage 1000 + n, and the lowest uncleared one is fought until the wanted
    /// floor is reached. With floors 1 to 4 cleared and 6 wanted, it fights 5, clicks on to the
    /// next floor, fights 6 and goes to the lobby. If the wanted floor is cleared already, one
    /// higher floor is still fought.
    /// </summary>
    void ClimbTower(int floor)
    {
        const int MostFloors = 30;

        for (var next = 0; next < floor; )
        {
            game.CloseMessages();
            // The lambda's floor is the one being tested and hides the parameter. First throws
            // when it finds nothing, so at least one of the floors up to MostFloors has to be
            // uncleared.
            next = Enumerable.Range(1, MostFloors).First(floor => !Player.playerSceneData.IsClearStage(1000 + floor));
            if (!GuideGame.IsOffered($"enterBtn{next}"))
                game.Play("click goToCurrentFloor\nsleep 1");
            game.Play($"click enterBtn{next}\nsleep 1\nclick nextBtn\nsleep 0.5\nclick gameStartBtn");
            if (!game.Fight())
                return;
            game.Play(next < floor ? "click Next floor\nsleep 2" : "click goLobbyButton\nsleep 2");
        }
    }

    /// <summary>
    /// Repeats the first floor through quickPlayBtn, so there is no battle to wait for. The
    /// acceptBtn is clicked if it turns up.
    /// </summary>
    void ClearFloorAgain()
    {
        game.CloseMessages();
        game.Play("click enterBtn1\nsleep 0.5\nclick quickPlayBtn\nclick YesButton\nsleep 1");
        if (GuideGame.IsOffered("acceptBtn"))
            game.Play("click acceptBtn\nsleep 0.5");
    }

    /// <summary>Each friend helps once a day.</summary>
    void FightBesideFriend()
    {
        WaitForMap();
        game.Play(
            "click goOnBtn\nwait nextStepBtn\nsleep 0.5\nclick nextStepBtn\nwait nextBtn\nsleep 0.5\nclick nextBtn\nsleep 0.5"
        );
        // Rows with FriendNO 0 or with UseFriendUnit set are passed over. If no other is left, the
        // method returns before the battle and the progress stays as it is.
        if (
            World.FindAll<UIAdventureFriendSlot>().FirstOrDefault(row => row is { FriendNO: not 0, UseFriendUnit: false })
            is not { } helper
        )
            return;
        // The row's name before the slash picks this friend's hero1 among rows whose parts share
        // their names.
        game.Play($"click {helper.Name}/hero1\nclick teamMountBtn\nsleep 0.5\nclick enterBtn");
        if (game.Fight())
            game.Play("click goLobbyButton\nsleep 2");
    }

    void FightVersus() => FightRival("click normalBanner/selectBtn", eTeamType.PVP_DEFENSE);

    /// <summary>The first of three leagues; its list shows only heroes whom it takes.</summary>
    void FightSpecialLeague() =>
        FightRival("click specialBanner/selectBtn\nwait enterBtn\nsleep 1\nclick 0001/enterBtn", eTeamType.PVP_DEFENSE_LEAGUE_1);

    /// <summary>
    /// The way holds the script lines from the league page to the list of rivals, and defence is
    /// the team that has to be valid before an attack. Messages are closed on both pages, since
    /// either may open with some.
    /// </summary>
    void FightRival(string way, eTeamType defence)
    {
        game.Play("wait normalBanner\nsleep 1");
        game.CloseMessages();
        game.Play($"{way}\nwait readyBtn\nsleep 1");
        game.CloseMessages();
        // One refresh is tried when there is nobody to fight. If that brings nobody either, the
        // visit ends here.
        if (!GuideGame.IsOffered("fightBtn"))
            game.Play("click refreshVersusList\nsleep 1");
        if (!GuideGame.IsOffered("fightBtn"))
            return;
        // Skipped once the account holds a valid defence team, so later visits go straight to the
        // fight.
        if (!IsChosen(defence))
        {
            game.Play("click defenseTeamRegBtn\nwait saveTeamBtn\nsleep 0.5");
            ChooseVersusTeam();
            game.Play("click saveTeamBtn\nsleep 0.5\nkey escape\nwait fightBtn\nsleep 0.5");
        }
        game.Play("click fightBtn\nwait startBtn\nsleep 0.5");
        // The type of the attack team is read from the open page, because it differs between the
        // leagues that share this method.
        var attack = World.Find<UIPVPTeamSetting>()!.CurrentSelectTeam;
        if (!IsChosen(attack))
            ChooseVersusTeam();
        // The crew may have nobody whom the league takes. The next visit's summons bring somebody.
        if (!IsChosen(attack))
            return;
        game.Play("click startBtn\nsleep 1");
        // A GetOperatorPopupCtrl on top after the start is taken to mean that no battle began, so
        // there is no end to wait for.
        if (UIBaseCtrl.GetActivePopup() is not GetOperatorPopupCtrl)
            game.Play("wait button_Go_PVPLobby 400\nsleep 1\nclick button_Go_PVPLobby\nwait readyBtn\nsleep 5");
    }

    /// <summary>
    /// FindTeamData may give null, and null compared with true is false: a team that is missing and
    /// one that isn't valid come out alike.
    /// </summary>
    static bool IsChosen(eTeamType team) => Account.FindTeamData(team)?.IsValid() == true;

    /// <summary>The list's first heroes, as far as the league's rules let them. The strongest come first.</summary>
    void ChooseVersusTeam()
    {
        (ETeamSlotType Place, string Point)[] places =
        [
            (ETeamSlotType.TeamSlot_Leader, "110,235"),
            (ETeamSlotType.TeamSlot_Secondary_1, "250,235"),
            (ETeamSlotType.TeamSlot_Secondary_2, "390,235"),
        ];
        // Cells that can't be clicked are left out and the rest run from left to right, so that an
        // index in this list is also a place on the screen. The carry below relies on that.
        var listed = World
            .FindAll<UIScrollUnitItem>()
            .Where(cell => Driver.CanClick(cell.Object))
            .OrderBy(cell => cell.Object.Transform.LocalPosition.X)
            .Select(cell => Account.FindUnitData(cell.scrollUnitNO))
            .ToList();
        foreach (var (place, point) in places)
        {
            // Takes the first hero whom the rules allow on this place. FindIndex gives -1 if
            // nobody fits: the place then stays empty and the next one is tried, which is why the
            // callers check the team themselves.
            var cell = listed.FindIndex(hero => hero != null && UIPVPTeamSetting.CheckTeamLimit([hero], place, false));
            if (cell < 0)
                continue;
            // A step from cell to cell is 92 wide and begins at 80, so index 2 is picked up at 80
            // + 2 * 92 = 264.
            game.Play($"carry {80 + cell * 92},530 {point}\nsleep 0.5");
            // Blanked and not removed: this keeps the hero from being chosen twice, while the
            // indices of the others still match their cells.
            listed[cell] = null;
        }
    }

    void FightGuildRaid()
    {
        WaitForGuild();
        game.Play("click raidBtn\nwait selectBtn\nsleep 1");
        game.CloseMessages();
        // The guild has beaten the boss, or all heroes have fought today.
        if (!GuideGame.IsOffered("selectBtn"))
            return;
        game.Play("click selectBtn\nsleep 1");
        // Another member is fighting this boss.
        if (!GuideGame.IsOffered("nextBtnTeamSetting"))
            return;
        game.Play("click nextBtnTeamSetting\nsleep 0.5\nclick startRaid\nsleep 3");
        // A hero fights one raid a day.
        if (UGameplayInfo.instance == null)
            return;
        game.FightUntil("goRetryButton");
        // The button leads back to the list of bosses and not into another fight, as the wait for
        // selectBtn shows.
        game.Play("click goRetryButton\nwait selectBtn");
    }

    /// <summary>Two giants take turns by the week.</summary>
    void FightRegionRaid()
    {
        // Whether goNextBtn appears tells if the giant just clicked is the one whose turn it is.
        // The second is tried after the first, and with neither the method returns.
        game.Play("sleep 3\nclick Button (1200001)\nsleep 3");
        if (!GuideGame.IsOffered("goNextBtn"))
            game.Play("click Button (1200002)\nsleep 3");
        if (!GuideGame.IsOffered("goNextBtn"))
            return;
        // A carry goes by points on the screen and not by names, so the page has to stand still
        // first. The wait for Linnet and the sleep see to that.
        game.Play("click goNextBtn\nwait Linnet\nsleep 1\ncarry 90,220 732,260\nsleep 0.5\nclick btn_RegionRaidStart");
        game.FightUntil("goRetryButton");
        game.Play("click goRetryButton\nsleep 3");
    }

    /// <summary>One wave, won or lost.</summary>
    void PlayEncore()
    {
        game.Play(
            "wait waveInterMissionBtn\nsleep 1\nclick waveInterMissionBtn\nwait Team1\nsleep 1\nclick regBtn\nsleep 0.5\nclick startReadBtn\nsleep 1"
        );
        // As in FightRival, this popup means that nothing has begun, and waiting for the wave's
        // end would be in vain.
        if (UIBaseCtrl.GetActivePopup() is GetOperatorPopupCtrl)
            return;
        // A wave can end in two ways: with stopBtn, which has to be clicked before
        // goAndStopLobbyBtn comes, or with goAndStopLobbyBtn at once. Waiting for one of them
        // alone would miss the other.
        game.Until(() => GuideGame.IsOffered("stopBtn") || GuideGame.IsOffered("goAndStopLobbyBtn"), "the wave's end", 400);
        if (GuideGame.IsOffered("stopBtn"))
            game.Play("sleep 2\nclick stopBtn");
        game.Play("wait goAndStopLobbyBtn 20\nsleep 2\nclick goAndStopLobbyBtn\nsleep 2");
    }

    /// <summary>Takes any line that there is.</summary>
    void PlayPuzzle()
    {
        game.Play("wait puzzleBtn\nsleep 1\nclick puzzleBtn\nwait enterBtn\nsleep 1\nclick enterBtn\nsleep 2");
        if (GuideGame.IsOffered("closeHelpBtn"))
            game.Play("click closeHelpBtn");
        game.Play("sleep 3");
        // The controller is looked up anew in each round, and the loop ends when it reports
        // GameOver or is gone. A round without a line just sleeps for a second, so it is the
        // game's own end that ends the playing.
        while (World.Find<PlayCtrl>() is { CurrentGameState: not PlayCtrl.GAME_STATE.GameOver })
        {
            var board = World.Find<BlockCtrl>()!;
            // The search is lazy and stops at the first rectangle of any type. Its corners are
            // pressed one after the other: the one at column 2, row 1 lies at 286 + 2 * 78 = 442
            // and 154 + 78 = 232.
            if (BlockCtrl.NormalTypes.SelectMany(board.Rectangles).FirstOrDefault() is { } corners)
                foreach (var corner in corners)
                    game.Play($"press {286 + corner.index.X * 78},{154 + corner.index.Y * 78}\nrelease");
            game.Play("sleep 1");
        }
        game.Play("wait retryBtn\nsleep 2\nclick lobbyBtn\nsleep 2");
    }

    // --- heroes ---

    /// <summary>The list may begin in its middle, where it was left: first it goes down, then up.</summary>
    void OpenPageOf(UNetworkUnitData hero)
    {
        const int Pages = 20;
        game.Play("sleep 0.5");
        // Sixty tries in all: the first 20 pull the list one way, the other 40 back again. The way
        // back is twice as long because it has to pass the starting point and then cover what lay
        // before it.
        for (var pages = 0; pages < 3 * Pages; pages++)
            if (
                World
                    .FindAll<UIScrollUnitItem>()
                    .FirstOrDefault(cell => cell.scrollUnitNO == hero.unitNo && Driver.CanClick(cell.Object)) is
                { } cell
            )
            {
                game.Play($"click {cell.Name}\nwait skillUpButton\nsleep 0.5");
                return;
            }
            else
                Pull(pages < Pages ? (560, 430) : (430, 560));
        // Thrown instead of returned, because the callers go on to click buttons of the hero's
        // page, which isn't open.
        throw new DeadEnd($"{hero.unitTableID} is not in the list on {GuideGame.Screen()}");
    }

    /// <summary>By a row. A hand that rests before it lets go doesn't fling the list past the next one.</summary>
    void Pull((int From, int To) height) =>
        game.Play($"press 1100,{height.From}\nmove 1100,{height.To}\nsleep 0.5\nrelease\nsleep 0.5");

    /// <summary>With the smallest of the others: heroes with many stars are worth more in a class-up.</summary>
    void Reinforce()
    {
        game.Play("wait teamInform\nsleep 1");
        // The hero with the highest level among those who can still grow. When all are grown MaxBy
        // gives null, and there is nobody to reinforce.
        if (GuideCrew.Team.Where(hero => !GuideCrew.IsGrown(hero)).MaxBy(hero => hero.unitLevel) is not { } nearest)
            return;
        OpenPageOf(nearest);
        game.Play("click reinforceButton\nwait autoSelectBtn\nsleep 1");
        var cells = World
            .FindAll<UIScrollUnitItem>()
            .Where(IsFree)
            .OrderBy(cell => Account.FindUnitData(cell.scrollUnitNO)!.unitGrade);
        // ToList settles which cells can be clicked before the first click changes the page. Take
        // comes before that test, so one of the three smallest that is out of view is dropped, not
        // replaced, and fewer than three may be chosen.
        foreach (var cell in cells.Take(3).Where(cell => Driver.CanClick(cell.Object)).ToList())
            game.Play($"click {cell.Name}\nsleep 0.5");
        // With nothing chosen there would be no reinforcement, and the script would wait in vain
        // for its closeBtn.
        if (World.Find<MaterialPicker>()?.Chosen is { Count: > 0 })
            game.Play("click reinforceBtn\nsleep 0.5\nclick confirmBtn\nwait closeBtn\nsleep 4\nclick closeBtn\nsleep 0.5");
    }

    /// <summary>The button leads to all heroes, since the small ones get there first.</summary>
    void ClassUp()
    {
        game.Play("wait teamInform\nsleep 1");
        // More than a question: the crew may pick a pupil here and reinforce it by requests until
        // it is grown. As long as this gives null, the crew goes on saving for that pupil, and its
        // Grow does nothing beyond filling the team.
        if (crew.ReadyForClassUp() is not { } hero)
            return;
        OpenPageOf(hero);
        game.Play(
            "click classUpButton\nwait autoSelectBtn\nsleep 1\nclick autoSelectBtn\nsleep 0.5\nclick classUpBtn\nsleep 0.5\nclick confirmBtn\nwait closeBtn\nsleep 3\nclick closeBtn"
        );
    }

    /// <summary>Two of a kind are needed. That is mostly a small hero, whom the list shows beside the team.</summary>
    void TrainSkill()
    {
        game.Play("wait teamInform\nsleep 1");
        // The crew gives a hero for whom both the gold and enough spare heroes are at hand, so the
        // click on Candidates/0000 has somebody to take.
        if (crew.ReadyForTraining() is not { } hero)
            return;
        OpenPageOf(hero);
        game.Play(
            "click skillUpButton\nwait levelUpBtn\nsleep 1\nclick Candidates/0000\nsleep 0.5\nclick levelUpBtn\nsleep 0.5\nclick confirmBtn\nwait closeBtn\nsleep 3\nclick closeBtn"
        );
    }

    void Awaken()
    {
        // Place 0 of the stage team is the leader and has to be filled. CanAwaken has checked
        // stars, crystals and the gold beyond what is put aside, so the clicks run through without
        // further questions.
        if (crew.CanAwaken(Account.FindUnitData(Account.CurrStageTeamData[0])!))
            game.Play(
                "wait ultimateUpButton\nsleep 1\nclick ultimateUpButton\nwait wakeUpBtn\nsleep 1\nclick wakeUpBtn\nsleep 0.5\nclick confirmBtn\nsleep 6"
            );
    }

    /// <summary>
    /// Gives away one hero, the free one with the fewest stars on the list. If no cell is free,
    /// MinBy gives null and nothing is sent.
    /// </summary>
    void SendOnLeave()
    {
        game.Play("wait unitSell\nsleep 1\nclick unitSell\nwait sellBtn\nsleep 1");
        if (
            World.FindAll<UIScrollUnitItem>().Where(IsFree).MinBy(cell => Account.FindUnitData(cell.scrollUnitNO)!.unitGrade)
            is not { } cell
        )
            return;
        game.Play($"click {cell.Name}\nsleep 0.5\nclick sellBtn\nsleep 1");
        // A further question may come in between. The window's confirmBtn is clicked in either
        // case.
        if (GuideGame.IsOffered("goOnBtn"))
            game.Play("click goOnBtn\nsleep 1");
        game.Play("click Window/confirmBtn\nsleep 1");
    }

    /// <summary>
    /// The same test by which the crew finds its spare heroes, so clicks and requests agree on who
    /// may be given away.
    /// </summary>
    static bool IsFree(UIScrollUnitItem cell) => MaterialPicker.IsFree(cell.scrollUnitNO);

    void Swap()
    {
        game.Play("wait changeBtn\nsleep 1\nclick changeBtn\nsleep 0.5\nclick grade4Toggle\nsleep 1");
        // Up to three free heroes are taken, and fewer than LeastMixed can't be mixed, so then
        // nothing is clicked. The list is fixed before the clicks, which may change who counts as
        // free.
        var spare = World.FindAll<UIScrollUnitItem>().Where(IsFree).Take(3).ToList();
        if (spare.Count < ComposeRules.LeastMixed)
            return;
        foreach (var cell in spare)
            game.Play($"click {cell.Name}\nsleep 0.5");
        game.Play("click mixBtn\nsleep 1");
        // Where GetOperatorPopupCtrl comes up instead of the result, there is nothing to confirm.
        if (UIBaseCtrl.GetActivePopup() is not GetOperatorPopupCtrl)
            game.Play("click confirmBtn\nsleep 2");
    }

    /// <summary>
    /// Goes through the four places and puts on whatever the list shows first, without comparing.
    /// The first wait needs at least one orb on the list.
    /// </summary>
    void WearOrbs()
    {
        game.Play("wait Cells/0001thumnail\nsleep 1");
        for (var place = 1; place <= 4; place++)
            game.Play($"click top{place}\nsleep 0.5\nclick Cells/0001thumnail\nsleep 1\nclick equipBtn\nsleep 1.5");
    }

    /// <summary>Awakening opens the places.</summary>
    void WearEmblem()
    {
        game.Play("wait emblemButton\nsleep 1");
        // Done by request, not by clicks, and its result isn't looked at: if the awakening can't
        // be paid for, the places that were open before are still tried.
        crew.Awaken(Account.FindUnitData(Account.CurrStageTeamData[0])!);
        game.Play("click emblemButton\nsleep 2");
        // Read after the awakening, because ultimateGrade decides how many places are open.
        var leader = Account.FindUnitData(Account.CurrStageTeamData[0])!;
        var open = OrbRules.OpenEmblemSlots(UGameTableManager.Instance, leader.unitTableID, leader.ultimateGrade);
        for (var place = 1; place <= open; place++)
        {
            game.Play($"click top{place}\nsleep 0.5");
            // No emblem for this place, but there may be one for the next.
            if (!GuideGame.IsOffered("Cells/0001thumnail"))
                continue;
            game.Play("click Cells/0001thumnail\nsleep 1\nclick equipBtn\nsleep 1");
            if (GuideGame.IsOffered("regBtn"))
                game.Play("click regBtn\nsleep 1");
            // One emblem is enough for the mission, so the other places are left as they are.
            return;
        }
    }

    // --- places and people ---

    void SendGifts()
    {
        game.Play("wait tabReceive\nsleep 1\nclick tabReceive\nsleep 1");
        // The same row is asked for each time: an accepted gift leaves the list and the next one
        // moves up to 001, until none is left.
        while (GuideGame.IsOffered("001/acceptButton"))
            game.Play("click 001/acceptButton\nsleep 1");
        game.Play("click tabFriends\nsleep 1\nclick allFriendShipPointSendBtn\nsleep 2");
    }

    /// <summary>The ship is back at a later visit.</summary>
    void FlyOut()
    {
        game.Play("wait searchToggle\nsleep 1");
        // One visit either fetches a ship that is back or sends one out, not both. If neither
        // button is offered, nothing is done.
        if (GuideGame.IsOffered("completeSearchCardBtn"))
            game.Play("click completeSearchCardBtn\nwait doneBtn\nsleep 0.5\nkey escape\nsleep 0.5");
        else if (GuideGame.IsOffered("AirshipCard4"))
            game.Play("click AirshipCard4\nsleep 0.5\nclick departBtn\nwait exploreCancelBtn");
    }

    void CollectFromHouse() => game.Play("wait upgradeBtn\nsleep 1\nclick 1/getheringBtn\nsleep 1");

    /// <summary>Open guilds take the player at once. The others answer later, and then their own page opens.</summary>
    void JoinGuild()
    {
        // Which of the two tabs appears depends on whether the player has a guild already, so
        // either one shows that the page has loaded.
        game.Until(() => GuideGame.IsOffered("searchTab") || GuideGame.IsOffered("infoTab"), "the guild");
        game.Play("sleep 1");
        if (GuideGame.IsOffered("0001/joinBtn"))
            game.Play("click 0001/joinBtn\nsleep 2");
    }

    /// <summary>Places are numbered from 001; their goods change every few hours.</summary>
    void BuyInTimeShop()
    {
        const int OpenPlaces = 7;

        game.Play("wait productRefreshBtn\nsleep 1");
        for (var place = 1; place <= OpenPlaces; place++)
        {
            game.Play($"click {place:000}\nsleep 0.5\nclick buyBtn\nsleep 1");
            // No popup after the click counts as bought, and the mission is done. Any popup counts
            // as a refusal: it is closed and the next place is tried, so 001 is followed by 002
            // and so on up to 007.
            if (UIBaseCtrl.GetActivePopup() == null)
                return;
            game.CloseMessages();
        }
    }

    /// <summary>Of the achievements screen's goals those that no errand brings along, each as often as it asks.</summary>
    void DoGroup(UTable_Achieve mission)
    {
        // Holds the goals whose progress didn't move. Each round thus either advances a goal or
        // takes it out of the choice, which brings the loop to its end: a lost VersusWin isn't
        // tried again in this visit, while one that was won may come up once more.
        HashSet<int> tried = [];
        while (OpenNextOfGroup(tried) is { } goal)
        {
            var before = ProgressOf(goal);
            // The way back through Do can't nest groups, since ownDeeds has no AllOfGroup.
            Do(goal);
            if (ProgressOf(goal) == before)
                tried.Add(goal.id);
            // The deed may have ended on any page, and guideMissionBtn is clicked from home.
            game.GoHome();
            // Then its button pays the reward, and no longer leads to the list.
            if (ProgressOf(mission) >= mission.achieve_qty)
                return;
            game.Play("click guideMissionBtn\nsleep 1");
        }
    }

    /// <summary>
    /// Asks the server for the list first, because the player's own copy may be older than the last
    /// deed. A goal that isn't in it counts as 0.
    /// </summary>
    int ProgressOf(UTable_Achieve goal)
    {
        game.Do((done, refused) => UGameProtocol.instance.Req_AchieveList(done, refused));
        return Player.achieveManager.progressIDToInfo.GetValueOrDefault(goal.id)?.qty ?? 0;
    }

    /// <summary>The list shows five rows at a time.</summary>
    UTable_Achieve? OpenNextOfGroup(HashSet<int> tried)
    {
        game.Play("wait weeklyToggle\nsleep 2");
        // A row counts if it shows its progress mark and its link, hasn't been tried and belongs
        // to ownDeeds. Sorting by name makes the choice the same each time, whatever order FindAll
        // gives.
        var next = World
            .FindAll<AchieveItem>()
            .Where(row =>
                row.achieveProgessMark.ActiveSelf && row.directLinkBtn.Object.ActiveSelf && !tried.Contains(row.Table!.id)
            )
            .OrderBy(row => row.Name)
            .FirstOrDefault(row => ownDeeds.Contains((Goal)row.Table!.achieve_condition_type));
        if (next == null)
            return null;
        // The row exists even where it is out of view, so the list is dragged until its button can
        // be clicked. After ten drags the click is played regardless, and the script then tells
        // what is wrong.
        for (var tries = 0; !Driver.CanClick(next.directLinkBtn.Object) && tries < 10; tries++)
            game.Play("drag 700,560 700,330\nsleep 0.5");
        game.Play($"click {next.Name}/directLinkBtn\nsleep 1");
        return next.Table;
    }

    /// <summary>Each clear fills the gauge a little.</summary>
    void OpenSecretStage()
    {
        game.Play("wait createBtn\nsleep 1\nclick createBtn\nsleep 1");
        if (GuideGame.IsOffered("twoBtn_Dialog/confirmButton"))
            game.Play("click twoBtn_Dialog/confirmButton\nsleep 1");
    }

    /// <summary>With the strongest three, by the way that costs least.</summary>
    void ExploreArea()
    {
        game.Play("wait areaToggle\nsleep 1");
        if (!GuideGame.IsOffered("AreaAdventureCard0"))
            return;
        game.Play("click AreaAdventureCard0\nsleep 1");
        // If this button is missing, no team can be sent now, and the page is left as it is.
        if (GuideGame.IsOffered("readyToExploreBtn"))
        {
            game.Play("click 001\nclick 002\nclick 003\nclick readyToExploreBtn\nsleep 1");
            // A Play of its own, because PathToGoal reads the panels from the world while the text
            // is put together. In one script with the clicks above it would run before they have
            // opened the area.
            game.Play($"{PathToGoal()}click startBtn\nsleep 1");
        }
    }

    /// <summary>A drag from the start to the goal by the fewest panels.</summary>
    static string PathToGoal()
    {
        var panels = World.FindAll<ExpeditionPlacePoint>().OrderBy(panel => panel.placeIdx).ToList();
        // Maps each panel that has been reached to the script lines that lead there from the
        // start, whose own way is empty.
        Dictionary<ExpeditionPlacePoint, string> ways = new() { [panels.Find(panel => panel.Type == PLACE_TYPE.Start)!] = "" };
        // Each pass goes one panel further from all that are reached. It walks over a copy, since
        // a dictionary can't be added to while it is enumerated, and TryAdd keeps the first way
        // found, which is therefore a shortest one. A way to the goal has to exist, as reaching it
        // is what ends the loop.
        while (!ways.Keys.Any(panel => panel.Type == PLACE_TYPE.End))
            foreach (var (from, way) in ways.ToList())
            foreach (
                var to in panels.Where(to =>
                    to.Type != PLACE_TYPE.DontMove && ExpeditionRules.AreNeighbours(from.placeIdx, to.placeIdx)
                )
            )
                ways.TryAdd(to, $"{way}move {PointOf(to)}\n");
        // One unbroken drag: pressed on the start, moved over each panel in turn and let go on the
        // goal.
        return $"press {PointOf(panels.Find(panel => panel.Type == PLACE_TYPE.Start)!)}\n{ways.First(way => way.Key.Type == PLACE_TYPE.End).Value}release\nsleep 1\n";

        // Panels are numbered row by row. Index 0 lies at 184,270, and the first of the second
        // row, whose index equals Columns, at 184 and 270 + 148 = 418.
        static string PointOf(ExpeditionPlacePoint panel) =>
            $"{184 + panel.placeIdx % ExpeditionRules.Columns * 203},{270 + panel.placeIdx / ExpeditionRules.Columns * 148}";
    }

    /// <summary>Who has come has signed in, which is one of the day's missions.</summary>
    void FinishGuildMission()
    {
        game.Play("wait questsTab\nsleep 2");
        game.CloseMessages();
        game.Play("click dayToggle\nsleep 1");
        if (GuideGame.IsOffered("missions/0001/rewardBtn"))
            game.Play("click missions/0001/rewardBtn\nwait claimedItem\nsleep 0.5\nclick confirmBtn\nsleep 0.5");
    }

    /// <summary>Its page may begin with the outcome of the last war.</summary>
    void WaitForGuild()
    {
        // Shared by the raid, the chat and the islands. The raidBtn shows that the guild's page
        // has loaded, and its messages are closed before anything on it is clicked.
        game.Play("wait raidBtn\nsleep 1");
        game.CloseMessages();
    }

    void GreetGuild()
    {
        WaitForGuild();
        game.Play(
            "click chattingBtn\nsleep 1\nclick guildTab\nsleep 0.5\nclick chattingInput\ntype Hello\nclick sendButton\nsleep 1"
        );
    }

    /// <summary>When the guild's war is on.</summary>
    void VisitSpareIslands()
    {
        WaitForGuild();
        game.Play("click pvpBtn\nsleep 2");
        // Messages may come up here as well and would cover the enterBtn.
        game.CloseMessages();
        game.Play("wait enterBtn\nclick enterBtn\nsleep 6");
    }

    /// <summary>Scouts have filled the gauge, for which one hero comes.</summary>
    void Recruit()
    {
        // Sends off even the heroes whom the crew otherwise keeps for class-ups, though not
        // helpers or the pupil. It works by requests, so the page isn't needed yet.
        crew.Scout(isAll: true);
        // Scout hatches before it melts a batch, so the points from its last batch are still there
        // to be spent by these clicks. If they don't suffice, nothing is clicked.
        if (Player.playerWallet.GetUserReource(EWalletType.PioneerPoint) >= ComposeRules.HatchPoints(UGameTableManager.Instance))
            game.Play(
                "wait pioneerBtn\nsleep 1\nclick pioneerBtn\nsleep 1\nclick hatchBtn\nwait confirmBtn\nsleep 1\nclick confirmBtn\nsleep 1"
            );
    }
}
