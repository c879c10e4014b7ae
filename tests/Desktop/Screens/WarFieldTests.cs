/*
 * Plays a guild's territory war in the client and checks that map, panels, battles and the war's
 * end agree with what the server holds. Enter opens the field and waits for the war's data; after
 * it the tests mix Play, which acts as the user, with OnWar and Change, which alter the war on the
 * server. Change also sends the news and waits until the map has it, while OnWar alone leaves the
 * client with outdated data, which is how many refusals are brought about. Tiles are named x first
 * and counted from 1.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Dominion.Field;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;
using SequenceMissionSlot = Kestrin.Client.Missions.SequenceMissionSlot;
using Tile = Kestrin.Client.Dominion.Field.Tile;

namespace Kestrin.Desktop.Tests;

/// <summary>The field of a territory war, against the real server and its channel. The neighbours keep still.</summary>
public sealed class WarFieldTests : ScreenTest
{
    /// <summary>The first two heroes of the list go into the first two places.</summary>
    const string FormTeam = "wait TeamPanel\nsleep 0.3\ncarry 90,490 112,246\nsleep 0.3\ncarry 182,490 250,246\nsleep 0.3\n";

    /// <summary>The refusal is read and closed.</summary>
    const string Told = "\nwait oneBtn_Dialog\nsleep 0.5\nkey escape\nsleep 0.5\n";

    static UGameTableManager Rows => UGameTableManager.Instance;
    /// <summary>
    /// Searched anew at each access, so it follows the field when a test leaves and reopens it.
    /// During a battle there may be none; use World.Find with a null check there.
    /// </summary>
    static MainCtrl Field => World.Find<MainCtrl>()!;
    static UPlayerGuildDominionData WarData => Player.playerGuildDominionData;
    static int Stamina => Player.playerWallet.GetStaminaCount(EStaminaType.Stamina_GuildDominion);
    static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);

    /// <summary>
    /// FindTile takes the row first, so the two coordinates change places here.
    /// </summary>
    static Tile At(int x, int y) => Field.FindTile(y, x)!;

    /// <summary>
    /// Tile objects are named by row and column, counted from 0 with four digits: Tap(5, 3) clicks
    /// 0002_0004. The closing line break lets further commands be appended directly.
    /// </summary>
    static string Tap(int x, int y) => $"click {y - 1:0000}_{x - 1:0000}\n";

    /// <summary>
    /// For taps that are meant to open the panel. Where an answer is held back or a refusal is due,
    /// Tap alone is used, since this would wait for a panel that doesn't come.
    /// </summary>
    static string Look(int x, int y) => Tap(x, y) + "wait TilePanel\nsleep 0.6\n";

    /// <param name="before">What happens before the war, which begins at noon.</param>
    void Enter(string before = "")
    {
        Open("WarField", call => call.Info.Gold = 50_000, progress: 30091);
        Play($"{before}click Enter\nwait StartBanner");
        // An hour past the end, so the next move of the neighbours doesn't fall within the war.
        OnWar((_, war) => war.NextMove = war.End.AddHours(1));
        Play("check texts\nsleep 3.2");
        // The count stays at zero until the war's data has come; a test that went on earlier would
        // read empty records.
        Until(() => WarData.playerCount > 0);
    }

    /// <summary>
    /// Tells the client nothing by itself: without war.Changed, the map keeps showing the old state
    /// until it asks again. A war must exist already, so this can't be called before the field was
    /// entered.
    /// </summary>
    void OnWar(Action<Call, War> act) => OnServer(call => act(call, War.Of(call)!));

    /// <summary>Changes a tile on the server, and waits until the push has arrived.</summary>
    void Change(int x, int y, Action<Call, WarTile> change)
    {
        // Kept from before the change, because the push is recognised by the tile's record no
        // longer being equal to this one. A change that does nothing works as well, if only the
        // news is wanted.
        var shown = At(x, y).MapData;
        OnWar(
            (call, war) =>
            {
                change(call, war.Tile(x, y));
                war.Changed(call, war.Tile(x, y), eDominationMessageType.None, call.Account.No);
            }
        );
        Until(() => At(x, y).MapData != shown);
    }

    [Fact]
    public void TheAssistantKeepsTheChannelUntilThePlayerLeaves()
    {
        // Walks from the map through the assistant and its shortcuts to the guide missions. It's
        // played twice: once to come back to the map, once to leave by a mission's link.
        const string Missions =
            "click javisBtn\nwait shortCutBtn\nsleep 0.6\nclick shortCutBtn\nsleep 0.5\n"
            + "click shortcuts/guideMissionBtn\nwait previousBtn\nsleep 0.7\n";
        Enter();
        Play(Missions + "key escape\nsleep 0.5");
        // Popups over the map must neither cut the channel nor keep the camera locked once they
        // are closed.
        Assert.True(AGuildDominionModule.instance!.IsConnected());
        Assert.False(World.Find<CameraCtrl>()!.isActivePopup);
        Play(Missions);
        // The slot is found by where its mission leads, not by its place in the list. First throws
        // if no mission shown leads to that scene.
        World.FindAll<SequenceMissionSlot>().First(slot => slot.AchieveTable?.operator_short_cut == "Scene_Buddy").OnBtnLink();
        Play("sleep 2\nwait btnGoBack");
        Assert.Equal(SceneName.Buddy, CommonSceneManager.Instance.CurrentActiveScene());
        Assert.False(AGuildDominionModule.instance!.IsConnected());
    }

    [Fact]
    public void TheMapIsLaidOutDraggedAndMarked()
    {
        Enter();
        // Rows lie 90 apart, and the first begins 55 further left than the second. That is why (2,
        // 2) touches columns 2 and 3 in the rows above and below it, and the corner (1, 1) has two
        // neighbours only.
        Assert.Equal(new Vector3(-55, 0, 0), At(1, 1).Transform.LocalPosition);
        Assert.Equal(new Vector3(0, -90, 0), At(1, 2).Transform.LocalPosition);
        Assert.Equal([(1, 2), (3, 2), (2, 1), (2, 3), (3, 1), (3, 3)], Around(2, 2));
        Assert.Equal([(2, 1), (1, 2)], Around(1, 1));

        var eye = Field.cameraCtrl.cam;
        var start = eye.Transform.LocalPosition;
        Play("drag 640,400 740,400");
        // The map follows the pointer, so the camera goes the other way: 100 to the right on the
        // screen lowers its X by about as much.
        Assert.InRange(start.X - eye.Transform.LocalPosition.X, 90, 120);
        // A drag ends with a release over a tile, and that must not count as a tap that opens its
        // panel.
        Assert.Equal(VIEW_TYPE.Map, Field.ViewType);
        Play("drag 740,400 640,400");
        start = eye.Transform.LocalPosition;
        // Unlike the two drags before, this one begins at a height of 110, and the camera must not
        // follow it.
        Play("drag 640,110 800,400");
        Assert.Equal(start, eye.Transform.LocalPosition);
        // Rolling up narrows the field of view, which enlarges the map; rolling as far down widens
        // it again.
        Assert.Equal(27, RollWheel(20));
        Assert.Equal(54, RollWheel(-20));

        Play(Tap(5, 3) + "expect Mountains don't change hands\nclick markingBtn\nclick attackMark2\n" + Tap(6, 2));
        Play("click attackMark4\n" + Tap(7, 4) + "check texts");
        Until(() => At(7, 4).markingRoot.ActiveSelf);
        // Number 2 stands on (6, 2) by now. Setting it on (6, 4) has to take it away there,
        // because a number marks one tile at a time.
        Play("click attackMark2\n" + Tap(6, 4));
        Until(() => At(6, 4).markingLabel.Text == "2");
        Assert.False(At(6, 2).markingRoot.ActiveSelf);
        // Once to the smaller row and once back, so the outcome can't depend on which tile is
        // handled first. The mark ends on (6, 4), where the steps below look for it.
        MoveMark(4, 2);
        MoveMark(2, 4);

        // The first press of autoSelectBtn opens the tile with mark 2, the press further down the
        // one with mark 4.
        Play(
            "key escape\nclick autoSelectBtn\nwait TilePanel\nexpect X:6, Y:4\nclick tileAttackBtn\nexpect Attack from next door"
        );
        Assert.True(Field.standing.ActiveInHierarchy, "The scores stay in sight beside the panel.");
        Play("check texts\nkey escape\nclick autoSelectBtn\nwait TilePanel\nexpect X:7, Y:4\nkey escape\nkey escape");
        Assert.False(AGuildDominionModule.instance!.IsConnected());
        Until(() => CommonSceneManager.Instance.CurrentActiveScene() == SceneName.GuildDominionLobby);

        // The server tells both in one frame: the island's record still has the mark that goes away after it.
        void MoveMark(int from, int to)
        {
            OnWar(
                (call, war) =>
                {
                    war.Changed(call, war.Tile(6, from), eDominationMessageType.None, call.Account.No);
                    // Indexing by guild needs a mark to be there, so from must be the tile that
                    // holds it at the moment.
                    var (kind, number) = war.Tile(6, from).Marks[call.Info.GuildNo];
                    call.Server.War.Mark(war, call.Info.GuildNo, war.Tile(6, to), kind, number, isSet: true);
                }
            );
            Until(() => At(6, to).markingRoot.ActiveSelf);
            // Read without waiting: once the new mark shows, the old one must be gone in the same
            // frame.
            Assert.False(At(6, from).markingRoot.ActiveSelf);
        }

        float RollWheel(int notches)
        {
            var usual = Input.Source;
            // Replaces the input for two frames only. The usual source has to return, or the
            // scripts that follow would act on this one.
            Input.Source = new ScriptedInput().Roll(notches);
            Steps(2);
            Input.Source = usual;
            return eye.FieldOfView;
        }

        static (int, int)[] Around(int x, int y) =>
            [.. Field.GetNearbyTiles(At(x, y).MapData).Select(tile => (tile.MapData.X, tile.MapData.Y))];
    }

    [Fact]
    public void FingersDragAndZoomTheMap()
    {
        Enter();
        Input.HasTouch = true;
        var eye = Field.cameraCtrl.cam;
        var start = eye.Transform.LocalPosition;
        var view = eye.FieldOfView;
        // One row is one frame. The finger covers 100, like the mouse in the test of dragging, and
        // must move the camera by the same range.
        Touch(
            [(1, TouchPhase.Began, 640)],
            [(1, TouchPhase.Moved, 690)],
            [(1, TouchPhase.Moved, 740)],
            [(1, TouchPhase.Ended, 740)]
        );
        Assert.InRange(start.X - eye.Transform.LocalPosition.X, 90, 120);
        Assert.Equal(VIEW_TYPE.Map, Field.ViewType);

        start = eye.Transform.LocalPosition;
        // The fingers go from 100 apart to 200 apart, which has to narrow the view by 2 to 20 and
        // leave the camera's position alone.
        Touch([(1, TouchPhase.Began, 600), (2, TouchPhase.Began, 700)], [(1, TouchPhase.Moved, 550), (2, TouchPhase.Moved, 750)]);
        Assert.InRange(eye.FieldOfView, view - 20, view - 2);
        // The finger that stays must not make the map jump.
        Touch([(1, TouchPhase.Ended, 550)], [(2, TouchPhase.Moved, 850)], [(2, TouchPhase.Ended, 850)]);
        Assert.Equal(start, eye.Transform.LocalPosition);
        // Now the fingers close from 100 to 20 apart and the second is lifted first, so both
        // orders of letting go are covered.
        Touch(
            [(1, TouchPhase.Began, 600), (2, TouchPhase.Began, 700)],
            [(1, TouchPhase.Moved, 640), (2, TouchPhase.Moved, 660)],
            [(1, TouchPhase.Moved, 640), (2, TouchPhase.Ended, 660)],
            [(1, TouchPhase.Moved, 640)],
            [(1, TouchPhase.Ended, 640)]
        );
        Assert.Equal(start, eye.Transform.LocalPosition);

        // Each inner array holds the events of one frame, at a fixed height of 320. A finger that
        // isn't named in a frame sends no event in it.
        static void Touch(params (int Finger, TouchPhase Phase, float X)[][] frames)
        {
            var usual = Input.Source;
            var hand = new ScriptedInput();
            foreach (var frame in frames)
                hand.Then(events =>
                {
                    foreach (var (finger, phase, x) in frame)
                        events.Touch(finger, phase, new Vector2(x, 320));
                });
            Input.Source = hand;
            // One frame more than scripted, so the last events are dealt with before the usual
            // source returns.
            Steps(frames.Length + 1);
            Input.Source = usual;
        }
    }

    [Fact]
    public void WhatHappensWhileAnAnswerIsOnItsWayIsShown()
    {
        Enter();
        var ours = Player.netPlayerData.guildNo;
        // Hiding the field and activating it again makes it ask for the whole map anew, and that
        // answer is the one held back below.
        Field.Hide();
        CommonSceneManager.Instance.GetSceneMainCtrl(SceneName.GuildDominionField)!.Active();
        // The tile changes hands between the request and its answer. The push is then newer than
        // the answer that comes after it, and the older owner must not win.
        HoldAnswer(Packet.GuildDominationMapReq, () => Take(3, 4, ours));
        // Tiles is null until the map has been built from the answer, and At can't be used before
        // that.
        Until(() => Field.Tiles != null);
        Play("sleep 0.5");
        Assert.True(At(3, 4).IsPlayerSort());

        // The same after the line was lost, and with the panel of one island.
        Field.CallBackReConnect();
        HoldAnswer(Packet.GuildDominationMapReq, () => Take(4, 4, ours));
        Play("sleep 0.5");
        Assert.True(At(4, 4).IsPlayerSort());
        // Tap and not Look, because the panel can't open before its answer, which is held in the
        // next step.
        Play(Tap(5, 4));
        HoldAnswer(Packet.GuildDominationMapXYReq, () => Take(5, 4, ours));
        Play("wait TilePanel\nsleep 0.6");
        Assert.True(Field.tileInfoCtrl.IsPlayerGuildTile());
        Play("click defenseTeamBtn");
        // The island is lost while its defence panel is still being fetched, so the panel has to
        // offer the attack instead.
        HoldAnswer(Packet.GuildDominationTeamArrangementReq, () => Take(5, 4, WarData.enemyGuildInfo!.GuildNo));
        Play("wait attackBtn 1");

        void Take(int x, int y, long guild)
        {
            OnWar(
                (call, war) =>
                {
                    war.Tile(x, y).GuildNo = guild;
                    war.Changed(call, war.Tile(x, y), eDominationMessageType.None, call.Account.No);
                }
            );
            // The thread's sleep gives the push real time to cross the channel. The play after it
            // gives the client frames to take the push in, before the held answer is let go.
            Thread.Sleep(50);
            Play("sleep 0.5");
        }
    }

    [Fact]
    public void EachWarBeginsWithTheWholeMapInSight()
    {
        Enter();
        var eye = Field.cameraCtrl.cam;
        var start = eye.Transform.LocalPosition;
        Play("drag 640,400 340,300");
        // Without this check, a drag that moved nothing would let the last assertion pass for the
        // wrong reason.
        Assert.NotEqual(start, eye.Transform.LocalPosition);
        // The next war has another key.
        UClientGameDataUtil.clientData.guildDominionMapKey = "an earlier war";
        // Opened again under a key that doesn't match, the field must not put the camera back
        // where it was dragged to.
        Field.Hide();
        CommonSceneManager.Instance.GetSceneMainCtrl(SceneName.GuildDominionField)!.Active();
        Play("wait StartBanner\nsleep 3.2");
        Assert.Equal(start, eye.Transform.LocalPosition);
    }

    [Fact]
    public void InJapanTheRubiesAreToldApart()
    {
        Enter();
        Client.HalvornS.Bridge.Use(new StoreTests.RegionalSdk("JP", "Japan"));
        try
        {
            Client.HalvornS.Session.CreateSession();
            Play($"click rubyInfoBtn\nsleep 0.4\nexpect {Player.playerWallet.GetUserReource(EWalletType.FreeCash)}\ncheck texts");
            Assert.Equal(SceneName.GuildDominionField, CommonSceneManager.Instance.CurrentActiveScene());
        }
        finally
        {
            // The bridge is static, so it's taken back even when an assertion fails. Otherwise
            // later tests would still be played in Japan.
            Client.HalvornS.Bridge.Use(null);
        }
    }

    [Fact]
    public void TheFallOfAStartingBaseEndsTheWarAtOnce()
    {
        Enter();
        // An attack needs an own tile next door: (8, 4) becomes ours so that the enemy's base at
        // (9, 4) can be reached.
        Change(8, 4, (call, tile) => tile.GuildNo = call.Info.GuildNo);
        Play(Look(9, 4) + "click tileAttackBtn\n" + FormTeam);
        var leader = Player.netPlayerData.FindUnitData(
            Player.netPlayerData.CurrGuildDominionTeamData[ETeamSlotType.TeamSlot_Leader]
        )!;
        var realm = (int)Rows.GetUnitTable(leader.unitTableID)!.unit_group;
        const GUILD_DOMINION_ROLE_TYPE Barred = GUILD_DOMINION_ROLE_TYPE.AttackLimit_Region;
        // Picks the item that shuts out the realm of the very hero who leads. Single throws if the
        // table has none or several for that realm.
        var ban = Rows.GetDominionItemTableList().Single(item => item.HasRoleType(Barred) && item.GetRoleValue(Barred) == realm);
        Change(9, 4, (call, tile) => tile.Put(ban, call.Now));
        Play("click attackBtn\nexpect One realm isn't welcome");
        // The ban ends at this moment, so the same team and the same button must now get through
        // to the battle.
        Change(9, 4, (call, tile) => tile.ItemEnds = call.Now);
        Play("click attackBtn\nwait GameLoading");
        // The battle's time runs only after loading. The enemy's leader then loses int.MaxValue
        // health, which decides the fight in one blow.
        Until(() => UGameplayInfo.instance is PartyBattle { gameplayHUD.isEnableGameplayTime: true });
        ((PartyBattle)UGameplayInfo.instance!).MatchLeaderRemote!.SubtractHealthPoint(int.MaxValue);
        Play("wait endWindow 60\nsleep 1\ncheck texts");
        Assert.True(Field.popupCtrl.endCtrl.winRoot.ActiveSelf);
        Assert.NotNull(World.Find("SoundFxGuildDominion_Win"));
        // The war ends before its time is up, which has a text of its own.
        Play($"expect {Rows.GetGameStringTableText(TextKey.GuildDominion_End_Fast_Win)}");
    }

    [Fact]
    public void APlotIsBuiltOnReapedAndShielded()
    {
        Enter();
        Play(
            Look(2, 3)
                + "click buildBtn\nclick plans/003\nclick acceptBtn\nexpect need more flour, paper, brick or war stamina to build"
        );
        Play("click plans/000\ncheck texts\nclick acceptBtn\nwait levels\nexpect Lv.2\ncheck texts");
        // What is left after plans/000 was paid. If the refused plans/003 had been charged too,
        // the sums would be lower.
        Assert.Equal((20, 20, 18), (WarData.userInfo!.WisdomMana, WarData.userInfo.AspireMana, Stamina));
        Play("click acceptBtn\nexpect war stamina to upgrade\nkey escape");
        Until(() => Field.tileInfoCtrl.buildingRoot.ActiveSelf);

        // What there is to collect grows with the time since Harvested: just now means nothing, a
        // day ago brings up the sign over the island.
        Change(2, 3, (call, tile) => tile.Harvested = call.Now);
        Play("click reapBtn\nexpect nothing to collect yet");
        Change(2, 3, (call, tile) => tile.Harvested = call.Now.AddDays(-1));
        Assert.True(At(2, 3).reapRoot.ActiveSelf);
        // What hangs over the island behind is pressed, not that island.
        Play("key escape\nsleep 0.6\nclick 0002_0001/Standing/reap\nwait TilePanel\nsleep 0.6");
        // The object 0002_0001 in the click is row 3, column 2, hence the island (2, 3).
        Assert.Equal((2, 3), (Field.tileInfoCtrl.MapData!.X, Field.tileInfoCtrl.MapData.Y));
        Play("click reapBtn\ncheck texts");
        // Another member upgrades the mill meanwhile.
        Change(2, 3, (_, tile) => tile.Id = 232);
        // The window was open before the upgrade came and must show the new amount without being
        // opened again.
        Assert.Equal("Gives 20 flour each time.", Field.popupCtrl.reapCtrl.descLabel.Text);
        Play("click collectBtn");
        Until(() => WarData.userInfo.LifeMana > 40 && !At(2, 3).reapRoot.ActiveSelf);

        var rubies = Rubies;
        // The first try is made without choosing rubies and fails for want of means; the second,
        // with byRuby, goes through.
        Play("click tileItemBtn\nclick acceptBtn\nclick confirmBtn\nexpect can't pay for this item\nkey escape");
        Play("click byRuby\nclick acceptBtn\ncheck texts\nclick confirmBtn");
        Until(() => At(2, 3).shieldRoot.ActiveSelf);
        // The shield is gone 16 minutes later. The 1.1 seconds leave the open panel time to notice
        // that by itself.
        Play(
            "expect No way in (shield)\nexpect Time left: 1\ncheck texts\nlater 16m\nsleep 1.1\nexpect not No way in\nexpect No item is at work"
        );
        // Ten for the shield that was bought, nothing for the try that was refused.
        Assert.Equal(rubies - 10, Rubies);
        Assert.False(At(2, 3).shieldRoot.ActiveSelf);

        Play("click staminaBtn\nwait rechargeBtn\ncheck texts\nclick rechargeBtn");
        Until(() => Stamina == 20);
        // The recharge has its own price on top of the ten rubies for the shield.
        Assert.True(Rubies < rubies - 10);
    }

    [Fact]
    public void AMeteorKeepsAwayFromBasesAndStrikesAllAround()
    {
        Enter();
        Change(
            6,
            4,
            (call, tile) =>
            {
                tile.GuildNo = WarData.enemyGuildInfo!.GuildNo;
                tile.Put(call.Tables.GetDominionItemTable((int)eGuildDominationItem.DamageReceivedReduced)!, call.Now);
            }
        );
        Change(5, 4, (_, tile) => tile.GuildNo = WarData.enemyGuildInfo!.GuildNo);
        Play("click itemBtn");
        // Chosen through the slot's own handler, so the test doesn't depend on where the item
        // stands in the list.
        World.FindAll<Item_ItemSlot>().Single(slot => slot.DominionItemTable!.id == 32).OnBtnSelect();
        // Two targets are refused and the choice stays open: (7, 4) lies too near a base, and (5,
        // 3) is a mountain. The tap on (5, 4) afterwards needs no new choice of item.
        Play(
            "click byRuby\nclick acceptBtn\n"
                + Tap(7, 4)
                + "expect too close to a base\n"
                + Tap(5, 3)
                + "expect doesn't work on this island"
        );
        // This tile is never tapped. If its record changes, the strike has reached the neighbours
        // of its target.
        var beside = At(6, 4).MapData;
        Play(Tap(5, 4) + "click confirmBtn");
        Until(() => At(6, 4).MapData != beside);
        Assert.Equal(SELECT_TYPE.None, Field.SelectType);
        // The war's log comes by its own channel. The item beside it was used before.
        Until(() => WarData.messageList.Exists(line => line.type == eDominationMessageType.ItemUse));
        // Gives a second line of this type time to arrive, which Assert.Single would then catch.
        Play("sleep 0.5");
        Assert.Single(WarData.messageList, line => line.type == eDominationMessageType.ItemUse);
    }

    [Fact]
    public void ATeamStandsGuardAndItsHeroesServeNowhereElse()
    {
        Enter();
        // The first deployment is tried with an empty team and refused; only then are the two
        // heroes carried to their places.
        Play(Look(2, 3) + "click defenseTeamBtn\nwait TeamPanel\nclick deploymentBtn\nexpect A team needs a leader\n" + FormTeam);
        Play("sleep 0.5\nclick partner1\nsleep 1.5\nexpect Hero details\nkey escape");
        // After the hero's details the panel is set up again, and until it has its tile back, a
        // click on deployment would come too early.
        Until(() => World.Find<TeamCtrl>() is { MapData: not null } panel && panel.IsActive());
        Play("sleep 1\nclick deploymentBtn\nwait onGuard1\ncheck texts");
        Until(() => At(2, 3).statusRoot.ActiveSelf);
        // Copied, so the comparison below is with the team as it stood and not with a list that
        // has changed along with it.
        var guards = Player.netPlayerData.CurrGuildDominionTeamData.AllUnitNos.ToArray();
        Play("carry 250,246 182,490\nexpect is on guard. Call them back first");
        Assert.Equal(guards, Player.netPlayerData.CurrGuildDominionTeamData.AllUnitNos);
        // The second team isn't posted anywhere, so there is no place to go to, and a hero of the
        // first team can't join it.
        Play("click teamTab2\nclick goToBtn\nexpect nowhere to look\ncarry 90,490 112,246\nexpect serves in another war team");
        // One of the two places is taken. The first shows the player's name, and turning to the
        // right must show the other place without it.
        Play("key escape\nwait TilePanel\nexpect Defence teams 1/2\nexpect Ada\nclick defenseTeamRightBtn\nexpect not Ada");
        Play("click defenseTeamLeftBtn\nclick guard1\nwait TeamPanel\nsleep 0.3\nclick releaseBtn\nsleep 0.3");
        // The team has to vanish from both the map's record and the panel's own list.
        Until(() => At(2, 3).MapData.ListTeam.Count == 0 && Field.teamCtrl.ArrangementList.Count == 0);

        // The tile falls while its team is looked at.
        Play("click deploymentBtn\nwait onGuard1");
        Until(() => At(2, 3).MapData.ListTeam.Count > 0);
        Change(
            2,
            3,
            (_, tile) =>
            {
                tile.Teams.Clear();
                tile.GuildNo = WarData.enemyGuildInfo!.GuildNo;
            }
        );
        // The open panel must turn from defence to attack by itself, without a return to the map.
        Play("wait attackBtn 1");
        Assert.Empty(Field.teamCtrl.ArrangementList);
    }

    [Fact]
    public void TheAttackOpensWhenTheProtectionAfterAConquestEnds()
    {
        Enter();
        Protect();
        Play(Look(3, 4) + "expect No way in (shield)");
        Assert.True(Field.tileInfoCtrl.attackBtnDisableMark.ActiveSelf);
        // The protection lasts one minute, so two are past its end, and the panel that stayed open
        // has to open the attack itself.
        Play("later 2m\nsleep 1.1\nexpect not No way in");
        Assert.False(Field.tileInfoCtrl.attackBtnDisableMark.ActiveSelf);

        Play("click tileAttackBtn\nwait TeamPanel");
        // The same once more with the team panel in front: the news must shut its attack button,
        // and the passing of time must open it.
        Protect();
        Until(() => Field.teamCtrl.attackBtnDisableMark.ActiveSelf);
        Play("later 2m\nsleep 1.1");
        Assert.False(Field.teamCtrl.attackBtnDisableMark.ActiveSelf);

        void Protect() =>
            Change(
                3,
                4,
                (call, tile) =>
                {
                    tile.GuildNo = WarData.enemyGuildInfo!.GuildNo;
                    // Counted from the server's present time, so a second call begins a full
                    // minute again after the clock was moved.
                    tile.ProtectedUntil = call.Now.AddMinutes(1);
                }
            );
    }

    [Fact]
    public void ATileThatFellWhileAHeroWasLookedAtIsGuardedNotAttacked()
    {
        Enter();
        Play(Look(3, 4) + "click tileAttackBtn\n" + FormTeam + "sleep 0.5\nclick leader\nsleep 1.5\nexpect Hero details");
        // No news is sent, so the client can learn of the new owner only when it comes back from
        // the hero's details.
        OnWar((call, war) => war.Tile(3, 4).GuildNo = call.Info.GuildNo);
        // The panel was opened for an attack and must now post the same team as a guard.
        Play("key escape\nwait deploymentBtn\nsleep 0.5\nclick deploymentBtn\nwait onGuard1");
    }

    [Fact]
    public void AnIslandUnderAttackNamesItsAttackerAndKeepsItsGuards()
    {
        Enter();
        var attacker = "";
        // The push tells of something else that has happened there since.
        Change(
            2,
            3,
            (call, tile) =>
            {
                tile.Attacker = Guild.Of(call.Store, WarData.enemyGuildInfo!.GuildNo).Members[0].No;
                tile.AttackedSince = call.Now;
                // The team is put on the tile directly, with the player's first hero, so it
                // needn't be formed and deployed first.
                tile.Teams.Add(
                    new()
                    {
                        UserNo = call.Account.No,
                        Type = eTeamType.GUILD_DOMINATION_TEAM_1,
                        Heroes = [call.Info._listUnitInfo[0]._nUnitNo],
                    }
                );
                // The name is looked up on the server, because the panel has to turn the
                // attacker's number into this name.
                attacker = call.Store.FindAccount(tile.Attacker)!.Info.UserName;
            }
        );
        Play(Look(2, 3) + $"expect {attacker} is fighting here for them");
        // While the island is being fought over, its guards can't be called back.
        Play("click guard1\nwait TeamPanel\nsleep 0.3\nclick releaseBtn\nexpect in a battle. Call it back afterwards");
    }

    [Fact]
    public void ATeamStaysAtItsPostWhenOtherNewsComesBeforeTheMaps()
    {
        Enter();
        Play(Look(2, 3) + "click defenseTeamBtn\n" + FormTeam);
        // With the channel cut, the map's news of the new guard can't come, and only the answer to
        // the deployment tells of it.
        AGuildDominionModule.instance!.Disconnect();
        Play("click deploymentBtn\nwait onGuard1");
        // Nor does it matter that the team is changed meanwhile.
        Player.netPlayerData.InitGuildDominionTeamDatas();
        // Handed to the field directly as the other news. It concerns the player, so the open
        // panel may well refresh, and the posted team must survive that.
        Field.CallBackUnitLimit(new() { ListUserLimit = [new() { UserNo = Player.netPlayerData.userNo }] });
        Steps(3);
        Assert.Single(Field.teamCtrl.ArrangementList);
        Assert.NotEmpty(At(2, 3).MapData.ListTeam);
    }

    [Fact]
    public void WhatTheWarRefusesWorksAtTheNextTry()
    {
        Enter();
        // The tap is refused, so no panel may open and the view must remain the map, ready for the
        // next tap.
        RefuseRequest(() => Play(Tap(2, 3)));
        Assert.Equal(VIEW_TYPE.Map, Field.ViewType);
        Play(Look(2, 3) + "click tileItemBtn\nclick byRuby\nclick acceptBtn");
        // The protection is known to the server only. The client still offers the purchase, so the
        // refusal comes from the server.
        OnWar((call, war) => war.Tile(2, 3).ProtectedUntil = call.Now.AddMinutes(1));
        Play("click confirmBtn" + Told);
        OnWar((_, war) => war.Tile(2, 3).ProtectedUntil = default);
        // The same window is used again: the refusal must have left its button working.
        Play("click confirmBtn");
        Until(() => At(2, 3).shieldRoot.ActiveSelf);
        Play("sleep 0.5");

        RefuseRequest(() => Play("click defenseTeamBtn"));
        Play(Look(2, 3) + "click defenseTeamBtn\n" + FormTeam);
        // The tile is given away and later given back without a push, so the panel stays in
        // defence and only the deployment in between is refused.
        OnWar((_, war) => war.Tile(2, 3).GuildNo = WarData.enemyGuildInfo!.GuildNo);
        Play("click deploymentBtn" + Told);
        OnWar((call, war) => war.Tile(2, 3).GuildNo = call.Info.GuildNo);
        Play("click deploymentBtn\nwait onGuard1\nsleep 0.5");
        OnWar(
            (call, war) =>
            {
                war.Tile(2, 3).Attacker = Guild.Of(call.Store, WarData.enemyGuildInfo!.GuildNo).Members[0].No;
                war.Tile(2, 3).AttackedSince = call.Now;
            }
        );
        Play("click releaseBtn" + Told);
        // Zero means that nobody is attacking, which lets the guards be released again.
        OnWar((_, war) => war.Tile(2, 3).Attacker = 0);
        Play("click releaseBtn\nsleep 0.5");
        Until(() => Field.teamCtrl.ArrangementList.Count == 0);
        Play("key escape\nsleep 1\nkey escape\nsleep 0.5");
        // Two steps back must be enough; a refused request may not leave a panel or a lock behind.
        Assert.Equal(VIEW_TYPE.Map, Field.ViewType);

        // The ranking is refused once. The second click on the same tab has to ask again and not
        // show an empty list.
        RefuseRequest(() => Play("click statusBtn\nsleep 0.5\nclick rankTab"));
        Play("click rankTab\nsleep 0.5\nexpect Ada");
    }

    [Fact]
    public void ARefusedAttackBeginsAtTheNextTryAndARefusedOutcomeLeadsToTheGuild()
    {
        Enter();
        Play(Look(3, 4) + "click tileAttackBtn\n" + FormTeam);
        // Set without news, so the attack button stays open and the server is the one to refuse.
        OnWar((call, war) => war.Tile(3, 4).ProtectedUntil = call.Now.AddMinutes(1));
        Play("click attackBtn" + Told);
        OnWar((_, war) => war.Tile(3, 4).ProtectedUntil = default);
        Play("click attackBtn\nwait GameLoading");
        Until(() => UGameplayInfo.instance is PartyBattle { gameplayHUD.isEnableGameplayTime: true });
        // The packet named here picks what is refused: the outcome of the battle, reported after
        // the enemy's leader has fallen.
        RefuseRequest(
            () => ((PartyBattle)UGameplayInfo.instance!).MatchLeaderRemote!.SubtractHealthPoint(int.MaxValue),
            Packet.GuildDominationBattleEndRes
        );
        Play("wait raidBtn\nsleep 1\nkey escape");
        // After the refused outcome the way leads to the guild's screen, and one step back from
        // there is the lobby.
        Until(() => CommonSceneManager.Instance.CurrentActiveScene() == SceneName.Lobby);
    }

    /// <summary>The war's own connection is lost, too, and its question would stand over the battle.</summary>
    [Fact]
    public void AnAttackThatWaitedForTheLineIsFoughtWithoutAnotherQuestion()
    {
        Enter();
        Play(Look(3, 4) + "click tileAttackBtn\n" + FormTeam);
        LoseRequest(Field.teamCtrl.OnBtnAttack);
        // One answer must serve both the lost attack and the lost channel. The battle then loads
        // with no further question.
        Play("sleep 3\nclick Try again\nwait GameLoading");
        Until(() => UGameplayInfo.instance is PartyBattle { gameplayHUD.isEnableGameplayTime: true });
        Assert.False(UISystemDialog.instance!.IsActivePopup());
    }

    [Fact]
    public void WhatOthersDoToTheTileReachesItsOpenWindowAndAnExpelledMemberLeavesTheWar()
    {
        Enter();
        Play(Look(2, 3) + "click buildBtn\nwait acceptBtn\nsleep 0.5");
        // Another member was quicker, and the news of it is slower than the refusal.
        OnWar((_, war) => war.Tile(2, 3).Id = 231);
        Play("click acceptBtn\nexpect Something stands here already" + Told);
        // Changes nothing on the tile. It only sends the news that OnWar above left out, and waits
        // for it.
        Change(2, 3, (_, _) => { });
        Play("expect Gives 20 flour each time");
        Change(2, 3, (_, tile) => tile.GuildNo = WarData.enemyGuildInfo!.GuildNo);
        // The island no longer belongs to the guild, so a window for building or upgrading there
        // has to be gone as soon as the news is in.
        Assert.False(Field.popupCtrl.HasActiveWindow());

        // The player is removed on the server while still in the field; the next refusal leads to
        // the search for a guild.
        OnServer(call => Guild.Of(call).Remove(call, Guild.Of(call).Require(call)));
        Play("expect You don't belong to this guild any more" + Told + "wait searchInput");
    }

    [Fact]
    public void WhoeverIsMadeAnOfficerDuringTheWarMayMark()
    {
        Enter();
        // As it was when the field was opened.
        Field.PlayerGuildMemberInfo!.Position = eGuildPosition.Member;
        // Only the client's record says Member, while the server still lets the player mark. The
        // client must therefore not refuse because of what it knew at the opening.
        Play("click markingBtn\nclick attackMark2\n" + Tap(6, 2));
        Until(() => At(6, 2).markingRoot.ActiveSelf);
    }

    [Fact]
    public void StaminaThatAnotherMemberGaveMeanwhileIsThere()
    {
        Enter();
        // All the stamina is spent on the server, and the next line puts the client at the same
        // zero, since nothing tells it of this.
        OnServer(call => call.Staminas.Pay(eStaminaType.GuildDomination, Stamina, ResultCode.Fail));
        Player.playerWallet.SetStaminaCount(EStaminaType.Stamina_GuildDominion, 0);
        Play("key escape\nwait enterBtn 10\nsleep 1");
        // Another popup may or may not greet the player here, and it would cover the button for
        // entering.
        if (UIBaseCtrl.GetActivePopup() != null)
            Play("key escape\nsleep 0.5");
        OnServer(call => call.Staminas.Add(eStaminaType.GuildDomination, 3));
        Play("click enterBtn\nwait markingBtn 20\nsleep 1");
        // The client still believed in zero, so the three can only have come from entering the
        // field again.
        Assert.Equal(3, Stamina);
    }

    [Fact]
    public void TheMasterSendsAnotherMembersTeamHome()
    {
        Enter();
        Change(
            2,
            3,
            (call, tile) =>
            {
                // The player's own team would open the team panel; another member's team brings
                // the question whether to call it back.
                var member = Guild.Of(call.Store, call.Info.GuildNo).Members.First(member => member.No != call.Account.No);
                tile.Teams.Add(
                    new()
                    {
                        UserNo = member.No,
                        Type = eTeamType.GUILD_DOMINATION_TEAM_1,
                        Heroes = [0],
                    }
                );
            }
        );
        Play(
            Look(2, 3)
                + "expect Defence teams 1/2\nclick guard1\nexpect Call this team back?\nsleep 0.3\nclick OK\nexpect team is back"
        );
        // The open panel has to lose the team, too, and then show what guards an island without
        // one.
        Until(() => Field.tileInfoCtrl.MapData!.ListTeam.Count == 0);
        Play("expect Stand-ins keep watch");
    }

    [Fact]
    public void AnAttackTakesTheTileAndTiresTheHeroes()
    {
        Enter();
        // This item limits the stars a team may have. The leader's grade is raised below to go
        // beyond that limit.
        Change(3, 4, (call, tile) => tile.Put(call.Tables.GetDominionItemTable(11)!, call.Now));
        Play(Look(3, 4) + "click tileAttackBtn\n" + FormTeam);
        var leader = Player.netPlayerData.FindUnitData(
            Player.netPlayerData.CurrGuildDominionTeamData[ETeamSlotType.TeamSlot_Leader]
        )!;
        // Raised in the client's data only, where the refusal has to come from; the server still
        // knows the lower grade. It's put back before the real attack.
        leader.unitGrade += 12;
        Play("click attackBtn\nexpect too many stars");
        leader.unitGrade -= 12;
        Change(3, 4, (call, tile) => tile.ItemEnds = call.Now);
        Play("click attackBtn\nwait GameLoading");
        Until(() => UGameplayInfo.instance is PartyBattle { gameplayHUD.isEnableGameplayTime: true });
        ((PartyBattle)UGameplayInfo.instance!).MatchLeaderRemote!.SubtractHealthPoint(int.MaxValue);
        Play("wait Event 30\nexpect x 2\nwait autoSelectBtn\nsleep 1\nexpect +10%");
        Assert.Equal(2, Player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OperationEventMoney));
        Assert.True(At(3, 4).IsPlayerSort());
        // The stamina left after one attack.
        Assert.Equal(16, Stamina);

        var rubies = Rubies;
        // The next island is attacked with the same team, whose heroes have just fought and can't
        // go again without rest.
        Play(
            Look(4, 4) + "click tileAttackBtn\nwait TeamPanel\nsleep 0.3\nclick attackBtn\nexpect Someone in this team is tired"
        );
        Play("click leader\nwait restBtn\ncheck texts");
        // Read from the window before the click that closes it, so the test follows the table's
        // price.
        var price = int.Parse(Field.popupCtrl.limitClearCtrl.costLabel.Text);
        Play("click restBtn");
        Until(() => !Field.popupCtrl.HasActiveWindow());
        Assert.Equal(rubies - price, Rubies);
        // The team has two heroes and only the leader was given rest, so exactly one is still
        // tired.
        Assert.Single(Player.netPlayerData.unitDatas.Values, UGameStatices.IsGuildDominionLimitUnit);
    }

    /// <summary>
    /// The first case waits with the team panel in front. The second has the window for paid rest
    /// open as midnight passes, and presses its button afterwards.
    /// </summary>
    [Theory]
    [InlineData("later 16m\nsleep 8\n")]
    [InlineData("click leader\nwait restBtn\nlater 16m\nsleep 6\nclick restBtn\nsleep 2\n")]
    public void AtMidnightTiredHeroesMayFightAgainForNothing(string midnight)
    {
        // From noon, 705 minutes lead to 23:45, and the 16 minutes of the cases then go past
        // midnight.
        Enter("later 705m\n");
        // The heroes count as used today on the server alone, so the client learns of it from the
        // refused attack.
        OnServer(call => call.Info._listUnitInfo.ForEach(hero => hero._dtGuildDominationUseDatetime = call.Now));
        Play(Look(3, 4) + "click tileAttackBtn\n" + FormTeam + "click attackBtn\nexpect Someone in this team is tired");
        var rubies = Rubies;
        Play($"sleep 3\nexpect Tired\n{midnight}expect not Tired");
        // Holds for the second case as well: a rest button pressed after midnight must not take
        // rubies.
        Assert.Equal(rubies, Rubies);
        Play("click attackBtn\nwait GameLoading");
    }

    [Fact]
    public void PushesCountOnlyWhenTheyAreNewerAndACutChannelCatchesUp()
    {
        Enter();
        var enemy = WarData.enemyGuildInfo!.GuildNo;
        Play("click statusBtn\nsleep 0.5");
        // Both pushes are reckoned from the time of the record shown, and none is taken in before
        // Steps. The second is therefore a second older than the first and must be ignored.
        Push(seconds: 2, enemy, eDominationMessageType.Arrangement, [new() { OrderNo = 1 }]);
        Push(seconds: 1, 0, eDominationMessageType.Occupation, []);
        Steps(2);
        Assert.Equal(enemy, At(4, 4).MapData.GuildNo);
        Assert.Equal("1", Field.statusCtrl.enemyCountLabels[(int)StatusCtrl.COUNT_TYPE.DefenseTeam].Text);
        Play("key escape");
        Push(seconds: 1, enemy, eDominationMessageType.AttackRemove, []);
        Steps(2);
        // This push is newer than the record and brings its message type, but its empty list must
        // not wipe out the team that stands there.
        Assert.Equal((eDominationMessageType.AttackRemove, 1), (At(4, 4).MapData.MessageType, At(4, 4).MapData.ListTeam.Count));

        // The warning belongs to the last base: losing (1, 2) doesn't bring it, losing (1, 6) as
        // well does.
        Change(1, 2, (_, tile) => tile.GuildNo = enemy);
        Play("expect not One base left");
        Change(1, 6, (_, tile) => tile.GuildNo = enemy);
        Play("expect One base left\nsleep 5.2\nexpect not One base left\n" + Look(5, 4));

        var startAgain = StopServer();
        Until(() => UISystemDialog.instance!.IsActivePopup());
        startAgain();
        // The tile changes while the channel is down and no news is sent, so the client has to
        // fetch the map after reconnecting.
        OnWar((call, war) => war.Tile(5, 4).GuildNo = call.Info.GuildNo);
        Play("sleep 0.5\nclick Try again");
        Until(() => At(5, 4).IsPlayerSort());
        Play("expect Our island");
        // The enemy's hold on (4, 4) came from the invented pushes alone. The server's map
        // replaces it with its own owner, nobody.
        Assert.Equal(0, At(4, 4).MapData.GuildNo);

        // Gives the field an invented record directly, past the server. The seconds are added to
        // the time of the record now shown, so they decide what counts as newer.
        static void Push(int seconds, long guild, eDominationMessageType what, List<_Guild_Domination_Defense_Team> teams)
        {
            var record = new GUILD_DOMINATION_MAP
            {
                X = 4,
                Y = 4,
                TileId = At(4, 4).MapData.TileId,
                GuildNo = guild,
                MessageType = what,
                ListTeam = teams,
                UpdateDateTime = At(4, 4).MapData.UpdateDateTime.AddSeconds(seconds),
            };
            Field.CallBackUpdate(new() { TargetMap = record }, null);
        }
    }

    [Fact]
    public void MailChatAndAssistantHoldTheMapAndTheAssistantLeadsOutOfTheWar()
    {
        Enter();
        var chatMark = Field.topBarCtrl.chattingNewMark;
        OnServer(call => call.Server.Chat.SayToGuild(call.Info.GuildNo, call.Account, "To the mill"));
        Until(() => chatMark.ActiveSelf);
        // Each of the three must lock the camera while it's open and release it when closed, or
        // the map would move beneath them or stay stuck.
        foreach (
            var (button, text) in new[] { ("mailBtn", "Collect all"), ("chattingBtn", "To the mill"), ("javisBtn", "Shortcuts") }
        )
        {
            Play($"click {button}\nsleep 1\nexpect {text}");
            Assert.True(Field.cameraCtrl.isActivePopup, button);
            Play("key escape\nsleep 0.5");
            Assert.False(Field.cameraCtrl.isActivePopup, button);
        }
        // The chat was opened in the loop, so its message counts as read.
        Assert.False(chatMark.ActiveSelf);

        Play("click javisBtn\nsleep 1\nclick Lobby\nwait guildBtn");
        Assert.False(AGuildDominionModule.instance!.IsConnected());
    }

    [Fact]
    public void AClockThatIsAheadWaitsForTheServersOutcome()
    {
        Enter();
        // Only the client takes the war for finished. No result may show until the server has
        // ended it, too.
        WarData.isGameEnd = true;
        Play("sleep 2");
        Assert.False(Field.popupCtrl.HasActiveWindow());
        OnWar((call, war) => war.End = call.Now);
        Play("wait endWindow 10");
        // Neither side had gained on the other, so it's a draw.
        Assert.True(Field.popupCtrl.endCtrl.drawRoot.ActiveSelf);
    }

    [Fact]
    public void TheOutcomeWaitsUntilMailAndDialogsAreClosed()
    {
        Enter();
        // The war lasts an hour: 61 minutes are past its end, but the open mail holds the result
        // back.
        Play("click mailBtn\nsleep 1\nlater 61m\nsleep 3");
        Assert.False(Field.popupCtrl.HasActiveWindow());

        var startAgain = StopServer();
        Until(() => UISystemDialog.instance!.IsActivePopup());
        startAgain();
        // Once the dialog has been answered the mail is still there; only closing it lets the
        // result appear.
        Play("sleep 0.5\nclick Try again\nsleep 1\nkey escape\nwait endWindow 5");
    }

    [Fact]
    public void AnAttackThatFailsAtTheSecondGuardCreditsThatGuardAndGoesBackToTheField()
    {
        Enter();
        List<long> guards = [];
        Change(
            3,
            4,
            (call, tile) =>
            {
                tile.GuildNo = WarData.enemyGuildInfo!.GuildNo;
                // The order matters: the teams are fought in this sequence, and the last assertion
                // counts the defences by it.
                guards = [.. Guild.Of(call.Store, tile.GuildNo).Members.Take(3).Select(member => member.No)];
                tile.Teams = guards.ConvertAll(no => new PlacedTeam
                {
                    UserNo = no,
                    Type = eTeamType.GUILD_DOMINATION_TEAM_1,
                    Heroes = [.. call.Store.FindAccount(no)!.Info._listUnitInfo.Take(4).Select(hero => hero._nUnitNo)],
                });
            }
        );
        // The other guild's Shrine of Naps sends its keeper.
        Change(8, 3, (_, tile) => tile.Id = 291);
        Play(Look(3, 4) + "click tileAttackBtn\n" + FormTeam + "click attackBtn");
        Round(1).MatchLeaderRemote!.SubtractHealthPoint(int.MaxValue);
        var second = Round(2);
        // guards counts from 0, so the opponent of round 2 is guards[1].
        Assert.Equal(guards[1], second.Opponent!.userNo);
        Assert.InRange(second.Opponent.userLevel, 2, 60);
        // The keeper from the shrine is the only monster looked for here, and must be in the fight
        // before it's given up.
        Until(() => World.Find<AMonsterPawn>() != null);
        second.OnUserGiveupGameplay();
        // The field may not exist yet on the way back from the battle, hence the null check in
        // place of Field.
        Until(() => World.Find<MainCtrl>()?.ViewType == VIEW_TYPE.Map);
        Assert.False(At(3, 4).IsPlayerSort());
        // The next island opens with its first team, whichever was attacked here.
        Assert.Equal(0, WarData.selectTeamIndex);
        // The first guard was beaten, the second held, and the third wasn't reached.
        OnWar((_, war) => Assert.Equal([0, 1, 0], guards.Select(no => war.Warrior(no).Actions.DefenseSuccess)));

        static PartyBattle Round(int number)
        {
            // The last condition passes over a round that is decided already but hasn't been
            // replaced by the next one yet.
            Until(() =>
                WarData.curEnemyUserDataIndex == number
                && UGameplayInfo.instance is PartyBattle { gameplayHUD.isEnableGameplayTime: true, loserLeader: null }
            );
            return (PartyBattle)UGameplayInfo.instance!;
        }
    }

    [Fact]
    public void AWarThatIsGoneLeadsToTheGuild()
    {
        Enter();
        // The guild's record no longer points to a war, though the client still stands on its map.
        // The next tap finds that out.
        OnServer(call => GuildWarRecord.Of(call, call.Info.GuildNo).War = 0);
        Play(Tap(2, 3) + "wait oneBtn_Dialog\nsleep 0.5\nkey escape\nwait Guild");
        Assert.Null(WarData.mapKey);
    }

    [Fact]
    public void AnItemRefreshesTheGuildAndDecliningToReconnectLeavesTheField()
    {
        Enter();
        // Building uses up war stamina, so the item at the end has something to fill up to 20 of
        // 20.
        Play(Look(2, 3) + "click buildBtn\nclick acceptBtn\nwait levels\nkey escape\nsleep 0.3\nkey escape\nclick itemBtn");
        // Whoever thinks better of a star that falls anywhere can't aim it instead: the next tap looks at an island.
        World.FindAll<Item_ItemSlot>().Single(slot => slot.DominionItemTable!.id == 31).OnBtnSelect();
        Play("click acceptBtn\nwait confirmBtn\nsleep 0.3\nkey escape\nsleep 0.3");
        // The purchase was broken off at its confirmation, so this tap must open the panel and not
        // be taken for a target.
        At(7, 4).OnBtnSelect();
        Play("wait TilePanel\nsleep 0.6\nkey escape\nsleep 0.3\nclick itemBtn");
        World.FindAll<Item_ItemSlot>().Single(slot => slot.DominionItemTable!.id == 42).OnBtnSelect();
        Play("click byRuby\nclick acceptBtn\nclick confirmBtn\nexpect Ada used\nexpect 20/20");

        var startAgain = StopServer();
        Until(() => UISystemDialog.instance!.IsActivePopup());
        startAgain();
        Play("sleep 0.5\nclick Cancel");
        // Declining goes back to the entrance of the war and doesn't leave the player on a map
        // without a channel.
        Until(() => CommonSceneManager.Instance.CurrentActiveScene() == SceneName.GuildDominionLobby);
    }

    [Fact]
    public void ARefusedEntryLeadsBackAfterItsDialog()
    {
        Enter();
        // The player's guild is taken away on the server only; the field learns of it when it's
        // opened again below.
        OnServer(call => call.Info.GuildNo = 0);
        Field.Hide();
        CommonSceneManager.Instance.GetSceneMainCtrl(SceneName.GuildDominionField)!.Active();
        Play("wait oneBtn_Dialog\nsleep 0.5");
        // The channel is kept as long as the dialog stands and is cut only when the player has
        // closed it.
        Assert.True(AGuildDominionModule.instance!.IsConnected());
        Play("key escape");
        Until(() => !AGuildDominionModule.instance.IsConnected());
    }

    [Fact]
    public void TheEndClosesPopupsAndLeadsThroughTheResultsToTheGuildInKorean()
    {
        ChooseLanguage("Korean");
        Enter();
        // One tile more than the enemy decides the war for the player's guild when time runs out.
        Change(3, 4, (call, tile) => tile.GuildNo = call.Info.GuildNo);
        Play(
            "click itemBtn\ncheck texts\nclick statusBtn\nsleep 0.3\ncheck texts\nlater 51m\nsleep 1.1\nclick messageTab\ncheck texts"
        );
        Assert.Single(WarData.messageList);
        // With the 51 minutes before, ten more go past the hour. The contribution window is open
        // at that moment and must give way to the result.
        Play(
            "click rankTab\nclick members/000\nwait contributionWindow\ncheck texts\nlater 10m\nwait endWindow\nsleep 1\nwait Won 1"
        );
        Assert.False(Field.popupCtrl.contributionInfoCtrl.IsActivePopup());
        // The result, the best fighters and the ranking come in this order, each after the one
        // before it was closed.
        Play(
            "check texts\nclick confirmBtn\nwait mvpWindow\nsleep 0.3\ncheck texts\nkey escape\nwait rankingWindow\nsleep 0.3\ncheck texts"
        );
        Play("click confirmBtn\nwait Guild\nsleep 1.5");
        // Both are cleared on the way out, so the next war doesn't start with this one's key or as
        // one that has already ended.
        Assert.Equal((null, false), (WarData.mapKey, WarData.isGameEnd));
    }
}
