/*
 * Drives the client's cut-scenes, realm intros, hero stories and tutorials by script and checks
 * both what the player reads and what state stays behind. A test first puts up a screen or world
 * with Open, OpenMap or StartWorld, then alternates Play scripts with Until conditions, and
 * asserts on the objects found in World. Much of the state is global, reached through Cutscenes,
 * Tables, Player and UGameplayInfo.instance, so ids and settings have to be in place before the
 * scene that reads them is loaded. WatchToTheEnd taps a cut-scene through and collects its lines;
 * EnterHerosBattle puts a hero's battle on screen for the tests that watch the fighting.
 */
using System.Reflection;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Story;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class StoryTests : MapTest
{
    /// <summary>
    /// Ends with a line break so that further commands can follow it directly, as in "{Tap}sleep
    /// 1".
    /// </summary>
    const string Tap = "press 640,200\nrelease\n";

    static UCutSceneManager Cutscenes => UCutSceneManager.Instance;
    static UGameTableManager Tables => UGameTableManager.Instance;

    /// <summary>Taps through the cut-scene that is playing or loading, and returns what was said.</summary>
    List<string> WatchToTheEnd()
    {
        // Holds each distinct text once, in the order of first appearance, because a line stays on
        // screen over several rounds of the loop.
        var said = new List<string>();
        // Waits for playing, not just for the manager to be active: the caller may only have
        // started the loading, and the loop below ends as soon as isActive is false.
        Until(() => Cutscenes.cutscene is { IsPlaying: true });
        for (var taps = 0; UCutSceneManager.isActive; taps++)
        {
            // Turns a hang into a failure: 200 rounds with sleep 0.2 give a cut-scene a total
            // sleep of 40 to finish.
            Assert.True(taps < 200, "The cut-scene doesn't end");
            if (World.Find<ChatBoxController>()?.scriptLabel.Text is { } line && !said.Contains(line))
                said.Add(line);
            // The script is put together before its sleep runs, so the text just recorded decides
            // whether to tap. Without a chat box, or without text in it, the round only sleeps and
            // nothing is tapped away unread.
            Play("sleep 0.2\n" + (World.Find<ChatBoxController>() is { } box && said.Contains(box.scriptLabel.Text) ? Tap : ""));
        }
        return said;
    }

    /// <summary>
    /// Plays the stories of the chronicle table one after another in the same world, so a line left
    /// over from one story would show up in the next comparison.
    /// </summary>
    [Fact]
    public void EveryStorySaysItsOwnLinesAndNoOthers()
    {
        Open("Preparing");
        // Of the columns split at the semicolons, 1 is compared with the spoken text, 4 with the
        // scene name and 5 with the section.
        var lines = File.ReadLines(Checkout.Path("content/texts/cutscene_string.csv")).Select(line => line.Split(';')).ToList();
        foreach (var story in Tables.GetChronicleStoryTableList().OrderBy(row => row.direct_cutscene_scene_name))
        {
            var scene = story.direct_cutscene_scene_name;
            var section = story.direct_cutscene_section;
            // Declared inside the loop, so the callback counts the endings of this story alone.
            var ends = 0;
            Cutscenes.Play(scene, section, () => ends++);
            // Compares whole sequences: a missing, additional or misplaced line fails. The rows of
            // the text file must therefore stand in the order in which they are spoken.
            Assert.Equal(lines.Where(line => line[4] == scene && line[5] == section).Select(line => line[1]), WatchToTheEnd());
            Assert.Equal(1, ends);
            Assert.Null(World.Find<Place>());
        }
    }

    [Fact]
    public void ASectionThatIsPlayedAgainEndsAgainAndTheGalleryUnloadsItsCopy()
    {
        Open("Preparing");
        // Two ordinary plays come first, then one from the gallery. The number of GameCutscene
        // objects afterwards must be 1, 1 and 0: the second play adds no second copy, and the
        // gallery's play leaves none.
        foreach (var isGallery in (bool[])[false, false, true])
        {
            Cutscenes.LoadCutScene("CutScene_Jin", "Dusk", isGallery);
            // Finding the same text again after sleep 3 shows that the section waits for the
            // player and doesn't move on by itself; skipBtn then ends it.
            Play(
                "wait nextMark\nexpect The festival needs light\nsleep 3\nexpect The festival needs light\nclick skipBtn\nsleep 0.2"
            );
            Assert.False(UCutSceneManager.isActive);
            Assert.Equal(isGallery ? 0 : 1, World.FindAll<GameCutscene>().Count);
        }
    }

    [Fact]
    public void AMissingCutsceneEndsAtOnceAndKeepsNoOtherFromPlaying()
    {
        Open("Preparing");
        // The message contains the scene name, so it has to match the name passed to Play below.
        ExpectError("There is no cut-scene Nowhere");
        var hasEnded = false;
        Cutscenes.Play("Nowhere", "", () => hasEnded = true);
        Until(() => hasEnded);

        // A second cut-scene, started the other way by message, shows that the failed one has left
        // the manager able to play.
        Cutscenes.SendMessageLoadCutScene("CutsceneClips");
        Play("wait silence\nclick silence\nclick Hush\nsleep 2.3");
        Assert.Null(World.Find<SampleParticleSystem2D>()!.particleObject);
        Until(() => Cutscenes.cutscene == null);
    }

    [Fact]
    public void ACutsceneSpeaksAndRepeatsItsMusic()
    {
        Open("Story");
        Play("click Clips\nwait silence\nsleep 0.7");
        var music = World.Find<PlayLoopBGM>()!.Speaker;
        Assert.True(Cutscenes.cutscene!.voiceAudioSource!.IsPlaying);
        Assert.True(music.IsPlaying);
        Play("sleep 1.8");
        // The sleeps add up to 2.5 since the silence button came up. Music that ran straight on
        // would be past 1.9 by now, so a position within the range means that it has started over.
        Assert.InRange(music.Time, 0.1f, 1.9f);
        Assert.True(World.Find<SampleParticleSystem2D>()!.particleObject!.Below<ParticleSystem>()!.Count > 0);
    }

    /// <summary>
    /// Runs once for each button of the story popup. Both answers must mark the story as shown and
    /// must end on a usable map.
    /// </summary>
    [Theory]
    [InlineData("Watch")]
    [InlineData("Hero book")]
    public void AClearedRealmOffersItsStoryOnce(string answer)
    {
        Open("Preparing", progress: 10091);
        var run = new StageRun(10091, playsAlone: true);
        run.Enter();
        // Waits for the cinematic to begin and only then for its end. The second condition alone
        // could be met before the cinematic has started.
        Until(() => UGameplayInfo.instance is { gameplayHUD.IsPlayingCinematic: true });
        Until(() => UGameplayInfo.instance is { gameplayHUD.IsPlayingCinematic: false });
        // Whoever was on the way to a secret stage sees the story first.
        UIStageClearCtrl.GoSecretStage();
        // Neither a second click nor a hasty back key leads past it.
        UIStageClearCtrl.GoSecretStage();
        // The first escape comes before the popup has its linkBtn, the second when it is there.
        // Neither may close it, as the next line still finds exactly one.
        Play("key escape\nwait linkBtn\nkey escape");
        Assert.Single(World.FindAll<StoryPlayConfirmCtrl>());
        Play($"wait linkBtn\nsleep 0.3\nexpect Waking Wood\ncheck texts\nclick {answer}");
        // Story 1 is stored with a leading comma. The check stands before the branch because the
        // entry is made whichever button was clicked.
        Assert.Equal(",1", UClientGameDataUtil.clientData.chronicleShowStoryId);
        if (answer == "Watch")
        {
            // The story begins as soon as the map is there.
            Until(() => World.Find<Client.WorldMap.MainCtrl>() is { IsReady: true });
            Play("sleep 0.5");
            Assert.True(Cutscenes.cutscene is { IsPlaying: true });
            // What could be told now waits: unseen below the story it would keep the taps.
            Player.isNoticeAchieveHeroBook = true;
            // Any achievement of the daily group will do; its id only serves to see whether the
            // notice is still waiting.
            var done = Tables.GetAchieveTableList().First(row => row.achieve_group_id == (int)eAchieveGroupType.DAILY).id;
            Player.achieveManager.noticeAchieveIDs.Add(done);
            Play($"wait nextMark\nexpect That tickled\nsleep 1.5\n{Tap}sleep 1\nexpect not That tickled");
            Assert.True(UCutSceneManager.isActive);
            // The id still being in the list shows that the notice was held back while the story
            // ran, not shown unseen and used up.
            Assert.Contains(done, Player.achieveManager.noticeAchieveIDs);
            Player.playerSceneData.showMapInformation.Add(new(true, 20000));
            // What the realm has opened is told after the story, before all else. The next realm isn't announced behind its picture.
            Play("expect not Daily stages\nclick skipBtn\nsleep 1.5\nexpect Daily stages\nexpect not Myers is open\nkey escape");
            // Checks the order of the news: the daily stages came first, now the opened realm, and
            // after it the banner and the question about the hero book.
            Play("sleep 1.2\nexpect Myers is open");
            Play("wait banner\nwait YesButton\nexpect The hero book\nsleep 0.5\nclick OK\nsleep 0.5");
        }
        else
            Play("wait tabVoyage\nsleep 1\nexpect Waking Wood");
        AssertNothingBlocks();
    }

    [Fact]
    public void ARealmByDuskHasItsIntroOnceAndThenItsStages()
    {
        OpenMap(50091);
        Play("click normalWorldDifficultyBtn\nclick difficultyHardBtn\nsleep 2\nclick Button (Selvas)\nsleep 4");
        Play("expect Firefly Hours\nclick skipBtn\nsleep 2\nexpect The sun goes down\ncheck texts");
        // The intro has to go away by itself here; nothing is clicked once its text has been
        // checked.
        Until(() => World.Find<ThemaIntroCtrl>() == null);
        Assert.Equal(INTERMISSION_STEP.SelectStage, Step);
        AssertNothingBlocks();
        // Leaves the realm and enters it again in the same session. The intro must stay away this
        // time.
        Play("sleep 1\nkey escape\nsleep 1\nclick Button (Selvas)\nsleep 1");
        Assert.Null(World.Find<ThemaIntroCtrl>());
    }

    [Fact]
    public void TheLoopingIntroGoesFromRealmToRealmAndBeginsAnew()
    {
        // Nothing but the launcher's own tables is there while the game is downloaded.
        StartWorld();
        World.Load("LoopingIntro");
        Play("sleep 4\nexpect Kestrin is a harbour town");
        // Selvas is both the starting value and the last name in the list, so the five rounds
        // close the circle. The first round waits for Myers and requires that Selvas is gone, the
        // last waits for Selvas and requires that Traga is gone.
        var before = "Selvas";
        foreach (var realm in (string[])["Myers", "Inua", "Jin", "Traga", "Selvas"])
        {
            Until(() => World.Find(realm) != null);
            Assert.Null(World.Find(before));
            before = realm;
        }
        Play("sleep 4\nexpect Kestrin is a harbour town");
    }

    [Fact]
    public void AHerosStoryIsToldAndGivingUpLeadsToTheLobby()
    {
        Open("HeroStory", progress: 20051);
        // The last battle was a region raid, whose giants never fall.
        Player.playerSceneData.stageGroupID = (int)STAGE_THEME_GROUP_ID.Region_Raid;
        var stamina = Stamina;
        Play("wait selvas1\nsleep 0.5\nclick myers1\nkey escape\nclick selvas5\nexpect Alder\ncheck texts");
        // Starting without an episode must be refused with a hint; the same button works once
        // item_001 is chosen.
        Play("click startBtn\nexpect Choose an episode first.\nclick item_001\nclick startBtn");
        for (var row = 0; row < 6; row++)
            Play("wait skipBtn\nclick skipBtn\nwait nextBtn\ncheck texts\nclick nextBtn");
        Play("wait buttonAuto\nsleep 4");
        var battle = (UGameplayInfo_Chronicle)UGameplayInfo.instance!;
        // Three heroes in front and one in the last place: the empty places have to stay null
        // instead of being closed up.
        Assert.Equal([true, true, true, false, false, true], battle.AllRemotePawns.Select(hero => hero != null));
        // Makes sure that the fight is on. Otherwise the later check that nobody strikes would
        // pass without proving anything.
        Until(SomebodyStrikes);
        battle.OnShowPauseMenu();
        battle.OnUserGiveupGameplay();
        // The leader is still alive, so the defeat expected next comes from giving up and not from
        // a lost fight.
        Assert.False(battle.LeaderRemotePawn!.IsDeath);
        Play("sleep 2\nexpect Defeat");
        // Steps the world itself instead of sleeping, so that the state of the pawns is checked in
        // all 600 frames and a single late blow is noticed.
        for (var frame = 0; frame < 600; frame++, World.Step())
            Assert.False(SomebodyStrikes());
        Assert.False(battle.GAMEPLAYHUD_CHRONICLE!.uiChronicleClear!.rootClearUI!.ActiveSelf);
        Play("key escape\nwait Lobby");
        // Compares with at least, not equal: the attempt may not cost stamina, but a gain in the
        // meantime is allowed.
        Assert.True(Stamina >= stamina);
    }

    static bool SomebodyStrikes() => World.FindAll<APawn>().Any(pawn => pawn.IsStateType(EStateType.State_Attack));

    [Fact]
    public void ALineBreakOfATalkIsNeverTypedByHalf()
    {
        const int firstRow = 1101;
        Open("Preparing");
        // The doubled backslashes put the two characters \ and n into the text, not a real line
        // break. The table row itself is changed, before the talk is loaded that reads it.
        Tables.GetGameStringTable(Tables.GetChronicleEpTable(firstRow)!.note_string)!.game_string = "One\\nTwo\\n";
        Player.playerSceneData.startChronicleEpisodeTableID = firstRow;
        Player.SetLoadingToNextScene(ESceneModeType.Scene_ChronicleTalk, "ChronicleTalk_1");
        Until(() => World.Find<UIChronicleScriptProcess>() is { isScripting: true });
        var talk = World.Find<UIChronicleScriptProcess>()!;
        // Looks at the label after every step of the world. From "One" the text must go to "One\n"
        // in one go, since a lone backslash at the end would be visible for a moment.
        for (; talk.isScripting; World.Step())
            Assert.False(talk.iTalkScript.Text.EndsWith('\\'));
        Assert.Equal("One\\nTwo\\n", talk.iTalkScript.Text);
        Play("wait nextBtn");
    }

    /// <summary>
    /// Starts the battle of a chronicle scene: its row names the theme scene, which gives the stage
    /// whose file is loaded. Both ids must be set before the loading begins. Returns when
    /// buttonAuto is there.
    /// </summary>
    void EnterHerosBattle(int id)
    {
        var zone = Tables.GetStageScene(Tables.GetChronicleSceneInfoTable(id)!.thema_scene_info_table_id)!;
        // Ends the battle that may still be running, as when one hero's battle follows another;
        // straight from the first screen there may be none.
        UGameplayInfo.instance?.OnLeaveStage();
        Player.playerSceneData.chronicleSceneInfoTableID = id;
        Player.playerSceneData.firstStageSceneTableID = zone.id;
        Player.SetLoadingToNextScene(ESceneModeType.Scene_InGameChronicle, zone.scene_file);
        // The loading screen is awaited first, because a battle still on screen could have a
        // buttonAuto of its own.
        Play("wait GameLoading\nwait buttonAuto");
    }

    [Fact]
    public void ACutsceneHoldsABattleStillAndTimeOverLosesAHerosStory()
    {
        Open("Preparing");
        EnterHerosBattle(11);
        Play("sleep 6");
        var battle = (UGameplayInfo_Chronicle)UGameplayInfo.instance!;
        Cutscenes.LoadCutScene("CutScene_Jin", "Dusk", inIsGalleryCutscene: true);
        Play("wait nextMark");
        // Place and health are taken once the cut-scene stands, then compared after sleep 10.
        // Equal values mean that neither walking nor blows went on behind it.
        var place = battle.LeaderRemotePawn!.Transform.Position;
        var health = battle.LeaderRemotePawn.MyActorStat!.Union_HealthPoint;
        Play("sleep 10");
        Assert.True(UInputNavMovement.DisableJoystickInput);
        Assert.Equal(place, battle.LeaderRemotePawn.Transform.Position);
        Assert.Equal(health, battle.LeaderRemotePawn.MyActorStat.Union_HealthPoint);
        WatchToTheEnd();
        Assert.False(UInputNavMovement.DisableJoystickInput);
        // The counterpart to the standstill: the health changes again, so the battle has really
        // resumed.
        Until(() => battle.LeaderRemotePawn.MyActorStat.Union_HealthPoint != health);

        // The warning near death doesn't go on behind the end.
        var warning = ((UIRemoteHealthGaugeBar)battle.gameplayHUD!.PlayerHealthBar!).object_HpWarningHud!;
        // Takes four fifths of what is left: of 1000 points, 800. Multiplying first matters, since
        // 4 / 5 in whole numbers would be 0.
        battle.LeaderRemotePawn.SubtractHealthPoint(battle.LeaderRemotePawn.MyActorStat.Union_HealthPoint * 4 / 5);
        Until(() => warning.ActiveSelf);
        battle.OnTimeOver();
        Play("wait gotoLobby\nexpect Defeat");
        Assert.False(warning.ActiveSelf);
        Play("click gotoLobby\nwait Lobby");
    }

    [Fact]
    public void ThePrologueAfterTheSignInLeadsIntoTheFirstTutorial()
    {
        Open("Preparing", tutorial: 1);
        // Switched off, so that the sign-in doesn't begin with its downloads.
        var signIn = new SceneObject("Sign-in");
        signIn.SetActive(false);
        // The method isn't public, so it is called by its name as text. Renaming it breaks this
        // test only when it runs, not when it is built.
        typeof(ULoginCtrl)
            .GetMethod("OnCompleteBaseSetting", BindingFlags.Instance | BindingFlags.NonPublic)!
            .Invoke(signIn.Add<ULoginCtrl>(), null);
        Play("wait skipBtn\nsleep 1\nexpect harbour town\nclick skipBtn");
        Until(() => Player.loadingToNextSceneMode == ESceneModeType.Scene_InGameTutorial);
    }

    [Fact]
    public void TheEpisodePanelShowsThePictureOfItsLanguage()
    {
        Open("GalleryEpisode");
        Play("click episodeTab");
        var panel = World.Find<Client.Gallery.GalleryBookEpisodeCtrl>()!;
        Assert.True(panel.enBG.ActiveSelf);
        GlobalFontManager.Instance!.CurrentLanguage = nameof(Language.TraditionalChinese);
        // The panel is built again after the change of language, and only then are its pictures
        // compared.
        panel.MakeContents(isReload: true);
        Assert.False(panel.enBG.ActiveSelf);
        Assert.True(panel.twBG.ActiveSelf);
    }

    [Fact]
    public void EveryHerosBattleIsWonWithoutTheHelpOfThePlayer()
    {
        Open("Preparing");
        foreach (var id in (int[])[11, 12, 13, 14, 15, 21, 22, 23, 71, 72, 201, 252])
        {
            EnterHerosBattle(id);
            Play("wait gotoLobby 300\nsleep 0.5");
            // The button gotoLobby also appears after a defeat, so the victory pose is what proves
            // the win.
            Assert.True(UGameplayInfo.instance!.GetLocalLeaderRemote()!.IsPlayingAnim("Victory"));
            // The margin keeps other seeds, and small changes of the fighting, from losing it.
            var leader = UGameplayInfo.instance!.GetLocalLeaderRemote()!.MyActorStat!;
            // The cast keeps the fraction: 450 of 1000 gives 0.45 and passes, while a division of
            // whole numbers would give 0.
            var left = (double)leader.Union_HealthPoint / leader.Union_HealthPointMax;
            Assert.True(left >= 0.4, $"The battle {id} left its party {left:P0} of the health");
        }
    }

    [Fact]
    public void TheIntroLeadsIntoTheBattleOfTheFirstTutorial()
    {
        Open("Preparing", tutorial: 1);
        World.Load("Intro");
        Until(() => Player.loadingToNextSceneMode == ESceneModeType.Scene_InGameTutorial);
        Assert.Equal(901, Player.playerSceneData.firstStageSceneTableID);
    }
}
