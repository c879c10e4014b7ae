/*
 * Exercises the local player's state without a login: it puts data straight into the player or
 * hands it a server's answer, then reads back what the game would show. The player is reached
 * through a static instance, so the constructor loads the tables and resets the player before each
 * test. Time comes from the engine's clock, which moves with World.Step, and the tests that wait
 * for a picture step the world in a loop until the callback has run.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

/// <summary>Clock, live events, other players, tutorials and scene changes.</summary>
public class PlayerTests : WorldTest
{
    const int Hero = 121;

    static ULocalPlayer Player => ULocalPlayer.Instance;

    public PlayerTests()
    {
        GameTables.Use();
        ULocalPlayer.Reset();
    }

    [Fact]
    public void The_games_clock_is_the_servers_in_the_players_zone()
    {
        var server = new DateTime(2024, 1, 1);
        // The second argument is an offset in hours: midnight plus 9 hours plus the one second
        // stepped below gives 09:00:01.
        Player.SetNowTimeDistance(server, 9);
        World.Step(1);
        Assert.Equal(new DateTime(2024, 1, 1, 9, 0, 1), Player.GetNowTime(), TimeSpan.FromMilliseconds(1));
        // Moments to compare are given in the server's time, without the 9 hours. One second has
        // gone by, so 0.99 lies behind and 1.01 still ahead.
        Assert.Equal(
            (true, false),
            (Player.IsPassedDateTime(server.AddSeconds(0.99)), Player.IsPassedDateTime(server.AddSeconds(1.01)))
        );
        // Adding hours to the largest date would throw, so this end of the range has to come out
        // as not yet passed.
        Assert.False(Player.IsPassedDateTime(DateTime.MaxValue));
    }

    [Fact]
    public void Any_other_stage_ends_the_secret_one()
    {
        var progress = Player.playerSceneData;
        var secret = UGameTableManager
            .Instance.GetStageAttributeTableList()
            .First(row => row.stage_type == (int)eStageType.Secret);
        progress.firstStageSceneTableID = secret.stage_id;
        // The numbers are set after the stage, because assigning a stage can clear them.
        progress.currentSecretStageNO = progress.currentSecretStageOpenerNo = 7;
        // Choosing the secret stage a second time must keep both numbers; it is the change to a
        // stage of another type that sets them to 0.
        progress.firstStageSceneTableID = secret.stage_id;
        Assert.Equal((7, 7), (progress.currentSecretStageNO, progress.currentSecretStageOpenerNo));
        progress.firstStageSceneTableID = 10011;
        Assert.Equal((0, 0), (progress.currentSecretStageNO, progress.currentSecretStageOpenerNo));
    }

    [Fact]
    public void What_has_ended_counts_for_nothing()
    {
        var now = Clock.UtcNow;
        var later = Clock.UtcNow.AddHours(1);
        // The third boost ends at the present moment and is over by the time it is asked for. That
        // leaves 10 + 15 percent, 0.25; with the 40 it would be 0.65.
        Player.boostList.AddRange([Boost(10, later), Boost(15, later), Boost(40, now)]);
        Player.guildBonusList.AddRange([
            new() { BonusType = eGuildBonus.UNIT_MELT_COST_DOWN, BonusPer = 10 },
            new() { BonusType = eGuildBonus.UNIT_MELT_COST_DOWN, BonusPer = 15 },
        ]);
        Player.stageEventList.AddRange([
            new()
            {
                StageThemeID = 10000,
                IncreaseGoldPer = 50,
                EndDateTime = later,
            },
            new() { StageThemeID = 20000, EndDateTime = later },
        ]);
        Assert.Equal(0.25f, Player.GetBoostValueAmount(eBoostOption.INCREASE_GOLD_PER_CLEAR_STAGE));
        // Guild bonuses of one type aren't added up as boosts are: 10 and 15 percent give 0.15,
        // not 0.25.
        Assert.Equal(0.15f, Player.GetGuildBonusValueAmount(eGuildBonus.UNIT_MELT_COST_DOWN), 0.0001f);
        // Theme 10000 raises gold alone, so 50 becomes 0.5 and stamina stays 0.
        Player.GetStageEventValueAmount(10000, out var stamina, out var gold, out _);
        Assert.Equal((0, 0.5f, 10000), (stamina, gold, Player.GetStageEventMaxValueData(EStageEventType.Gold)?.StageThemeID));
        // Both events are running, but neither raises experience, so there is no greatest one to
        // return.
        Assert.Null(Player.GetStageEventMaxValueData(EStageEventType.Exp));

        static _BOOST Boost(byte percent, DateTime end) =>
            new()
            {
                OptionType = eBoostOption.INCREASE_GOLD_PER_CLEAR_STAGE,
                OptionValuePer = percent,
                EndDateTime = end,
            };
    }

    [Fact]
    public void The_operation_event_names_its_money_while_it_runs()
    {
        // The event's name is picked by language, so the setting has to match the single entry in
        // listName.
        UClientGameDataUtil.clientData.gameLanguage = nameof(Language.English);
        var info = Player.operationEvent = new()
        {
            OnOff = 1,
            BeginDateTime = Clock.UtcNow.AddHours(1),
            EndDateTime = Clock.UtcNow.AddHours(3),
            listName = [new() { Lang = (byte)Language.English, MoneyName = "Shells" }],
            StageThemeIdList = [new() { StageThemeId = 10000 }],
        };
        // The event is switched on but begins in an hour. Until then it has no name, no time left
        // and no theme.
        Assert.Equal(
            ("", 0, false),
            (Player.OperationEventItemName, Player.OperationEventRemainTime, Player.IsOperationEventOnThemeGroup(10000))
        );
        // The player holds this same object, so moving its beginning takes effect without
        // assigning the event again.
        info.BeginDateTime = Clock.UtcNow;
        // Three hours are 10800 seconds. A little time passes between setting the end and reading
        // the rest, which the rounding takes up.
        Assert.Equal(
            ("Shells", 10800, true),
            (
                Player.OperationEventItemName,
                (int)Math.Round(Player.OperationEventRemainTime),
                Player.IsOperationEventOnThemeGroup(10000)
            )
        );
    }

    [Fact]
    public void Event_pictures_are_fetched_once_and_a_failure_still_calls_back()
    {
        // One callback below throws on purpose. Its message is announced here because the error
        // gets reported instead of reaching the test.
        ExpectError("a screen's mistake");
        var file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():n}.png");
        // A picture 2 wide and 1 high, with four bytes to a pixel, is recognised below by its
        // width. The banner's path adds an ending for which no file is written, so that fetch
        // fails.
        File.WriteAllBytes(file, new Picture(2, 1, new byte[8]).ToPng());
        Player.operationEvent = new()
        {
            OnOff = 1,
            EndDateTime = Clock.UtcNow.AddHours(1),
            Image = new Uri(file).AbsoluteUri,
            BannerImage = new Uri(file + ".jpg").AbsoluteUri,
        };
        var widget = new SceneObject("Banner").Add<TextureWidget>();
        var calls = 0;
        Player.SetOperationEventItemTexture(widget, () => calls++);
        // The fetch ends in its own time, so the world is stepped for at most 100 rounds of 5 ms
        // until the callback has counted.
        for (var i = 0; i < 100 && calls == 0; i++, Thread.Sleep(5))
            World.Step(0.02);
        Assert.Equal((1, 2), (calls, widget.Picture?.Width));
        File.Delete(file);
        // With the file deleted and the widget emptied, the picture can only come from what was
        // kept. It is there at once, without a step of the world, and the exception in the
        // callback doesn't take it away.
        widget.Picture = null;
        Player.SetOperationEventItemTexture(widget, () => throw new InvalidOperationException("a screen's mistake"));
        Assert.Equal(2, widget.Picture?.Width);
        Player.SetOperationEventBanner(widget, () => calls++);
        for (var i = 0; i < 100 && calls == 1; i++, Thread.Sleep(5))
            World.Step(0.02);
        // The failed fetch still calls back, so a waiting screen can go on, and leaves the widget
        // without a picture.
        Assert.Equal((2, null), (calls, widget.Picture));
        // Without a widget there is nothing to fill, and the callback runs before the call
        // returns.
        Player.SetOperationEventItemTexture(null, () => calls++);
        Player.SetOperationEventPopup(null, () => calls++);
        Assert.Equal(3, calls);
    }

    [Fact]
    public void Bots_bring_heroes_and_team_from_their_row()
    {
        var bot = UGameTableManager.Instance.GetSpecialPVPBotTableList()[0];
        // League 2 is chosen to match PVP_DEFENSE_LEAGUE_2, under which the team is looked up
        // below.
        Player.selectSpecialPVPTable = UGameTableManager.Instance.GetSpecialPVPTableList().Find(row => row.sp_league_number == 2);
        Player.WebClientMode_PVPMatchUserSetting(
            new PvpMatchRes
            {
                opponentUser = new()
                {
                    userNo = (1L << 32) + bot.id,
                    userName = "Bot",
                    isBot = true,
                    rank = 7,
                },
                token = "t",
            }
        );
        var rival = Player.netOtherPVPUserData;
        Assert.Equal(
            ("Bot", 7, true, "t"),
            (rival.userNick, rival.pvpData.pvpRank, rival.pvpData.isBot, Player.netPlayerData.pvpData.token)
        );
        var team = rival.GetSpecialPVPDefenseTeam(eTeamType.PVP_DEFENSE_LEAGUE_2);
        // Places count in this order: the leader, two more heroes, two empty places as 0, and the
        // striker in the sixth.
        Assert.Equal(
            [bot.bot_leader_unit_id, bot.bot_sub1_unit_id, bot.bot_sub2_unit_id, 0, 0, bot.bot_striker_unit_id],
            team.AllUnitTableIDs(rival)
        );
        // A team holds hero numbers, not table ids, so the number is looked up among the rival's
        // heroes first.
        Assert.Equal(bot.bot_leader_unit_lv, rival.FindUnitData(team[0])!.unitLevel);

        // The second match fills the same rival object, which is why the variable from above shows
        // the new name. The token must be emptied too, or the one of the earlier match would stay
        // with the player.
        Player.WebClientMode_PVPMatchUserSetting(new PvpFriendMatchRes { opponentUser = new() { userName = "Bea" } });
        Assert.Equal(("Bea", true, ""), (rival.userNick, rival.pvpData.isFriendMatch, Player.netPlayerData.pvpData.token));
    }

    [Fact]
    public void A_visited_account_is_shown_like_the_own()
    {
        Player.netPlayerData.currStageTeamType = ETeamArray.PVP;
        Player.SetVisitUserInfo(
            new()
            {
                _nUserNo = 5,
                _szUserName = "Cyn",
                _nPvpRank = 3,
                _listUnitInfo =
                [
                    new()
                    {
                        _nUnitNo = 8,
                        _nUnitId = Hero,
                        _nGrade = 3,
                        _nLevel = 1,
                    },
                ],
                _listTeamInfo = [new() { TeamType = (byte)eTeamType.PVP, UnitNo = 8 }],
            }
        );
        // The same number is looked up in different accounts depending on the network type. Before
        // the switch, hero 8 is sought where the visited account's heroes aren't, and the result
        // is null.
        Assert.Null(Player.GetCurrentNetWorkTypeInUnitData(8));
        Player.currentNetworkType = EUnitNetworkType.Friend;
        Assert.Equal(
            (Hero, 8, 3),
            (
                Player.GetCurrentNetWorkTypeInUnitData(8)?.unitTableID,
                Player.GetCurrentNetWorkTypeInTeamData()[0],
                Player.visitBuddyData?.pvpRank
            )
        );
        Player.SelectedTeamInfoType();
        Assert.Equal(eTeamType.STAGE_1, Player.selectedTeamInfoType);
    }

    [Fact]
    public void Friends_lend_their_heroes()
    {
        var friends = Player.friendDataManage;
        friends.SettingFriendList([Friend(1, eFriendState.FRIEND), Friend(2, eFriendState.REQUEST)]);
        // A changed friend moves to the end of the list, hence the order 2, 1. It also leaves the
        // FRIEND state, the only entry that had it, so the filtered list is empty.
        friends.ModifyFriendData(Friend(1, eFriendState.WAIT_ACCEPT));
        Assert.Equal([2, 1], friends.friendListDatas.Select(friend => friend.userNo));
        Assert.Empty(friends.GetFriendListByType(eFriendState.FRIEND));
        // The blank first unit keeps its place as 0, so the position in the array still tells
        // which leader is meant.
        Assert.Equal([0, 11], friends.FindFriendUserNo(2)!.teamLeaderUnitNos);
        // Heroes of a friend are marked as such when they are taken over.
        Assert.Equal(EUnitNetworkType.Friend, friends.FindFriendUserNo(2)!.unitDatas[11].networkType);
        friends.DeleteFriendData(new() { RemovedUserNo = 2 });
        Assert.Null(friends.FindFriendUserNo(2));

        friends.MakeExperienceFriendData();
        var made = friends.GetExperienceFriendData()!;
        Assert.Equal(3, made.unitDatas.Count);
        // The made-up friend's heroes get ten levels for each grade, so grade 3 means level 30,
        // and a first skill at level 5.
        Assert.All(made.unitDatas.Values, unit => Assert.Equal((unit.unitGrade * 10, 5), (unit.unitLevel, unit.skillLevels[0])));

        static _FRIEND_USER_INFO Friend(long no, eFriendState state) =>
            new()
            {
                nUserNo = no,
                nState = state,
                Unit =
                [
                    new(),
                    new()
                    {
                        NO = 11,
                        ID = Hero,
                        Grade = 3,
                    },
                ],
            };
    }

    [Fact]
    public void A_tutorial_in_between_gives_way_to_the_chain()
    {
        // The chain stands at InGame_2 while a conditional tutorial waits beside it.
        Player.currentTutorialID = (int)TUTORIAL_ID.InGame_2;
        Player.remainTutorialConditionTypeList.Add((int)TUTORIAL_ID.ConditionTutoFourStarHeroSummon);
        Assert.False(Player.IsClearTutorial((int)TUTORIAL_ID.ConditionTutoFourStarHeroSummon));
        Assert.True(Player.EnableCondtionTypeTutorial(TUTORIAL_ID.ConditionTutoFourStarHeroSummon));
        // The first end belongs to the conditional tutorial: it is marked as cleared and the chain
        // is back where it was interrupted. The second end, below, moves the chain itself on to
        // GuideMission.
        Player.EndTutorialAndSetNextTutorial();
        Assert.Equal(
            ((int)TUTORIAL_ID.InGame_2, true),
            (Player.currentTutorialID, Player.IsClearTutorial((int)TUTORIAL_ID.ConditionTutoFourStarHeroSummon))
        );
        Player.EndTutorialAndSetNextTutorial();
        Assert.Equal((int)TUTORIAL_ID.GuideMission, Player.currentTutorialID);
        // No tutorial follows from this number, so both the tutorial and its flow fall back to 0.
        Player.EndTutorialAndSetNextTutorialForce(999999);
        Assert.Equal((0, 0), (Player.currentTutorialID, Player.currentTutorialFlowID));
    }

    [Fact]
    public void Changing_scenes_ends_the_music_unless_the_war_goes_on()
    {
        var music = new SceneObject("Music");
        music.Add<AudioSource>();
        var player = music.Add<ABGMModuleComponent>();
        // The component is woken by hand, before it gets a clip to play.
        player.PostAwake();
        player.OnPlayBGMClip(new AudioClip(new short[1000]));
        // A request without a real scene is turned down and changes nothing that is checked here.
        Assert.False(Player.SetLoadingToNextScene(ESceneModeType.Scene_None, "Lobby"));
        // The lobby of the guild war keeps the music playing; the ordinary lobby below stops it.
        Assert.True(Player.SetLoadingToNextScene(ESceneModeType.Scene_GuildDominionLobby, "GuildDominionLobby"));
        Assert.True(player.IsPlayingBGM);
        Assert.True(Player.SetLoadingToNextScene(ESceneModeType.Scene_Lobby, "Lobby"));
        // The target is noted at once, but the current mode stays Scene_None, because asking for a
        // scene isn't the same as having arrived.
        Assert.Equal(
            (false, ESceneModeType.Scene_Lobby, ESceneModeType.Scene_None),
            (player.IsPlayingBGM, Player.loadingToNextSceneMode, Player.currentSceneMode)
        );
    }

    [Fact]
    public void The_way_out_is_noted_even_before_an_account_is_there()
    {
        Player.netPlayerData.userLevel = 3;
        World.Quit();
        // Quitting writes its entry last, and the level in it is kept as text.
        Assert.Equal(
            (1, 3, "3"),
            (GameEventLog.Events.Last().LogId, GameEventLog.Events.Last().DetailId, GameEventLog.Events.Last().Values["Level"])
        );
    }
}
