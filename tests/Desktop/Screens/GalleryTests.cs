/*
 * Drives the gallery and story pages of the hero book with scripted clicks, then checks what the
 * page controllers hold. Most tests enter through OpenChapter at a chosen progress, run
 * newline-separated steps with Play, and read a controller found in World. Each script goes on
 * from the screen that the one before it left, so the order of the steps matters. Tests that need
 * a state the clicks can't bring about set it on Player, on a controller or, through OnServer, on
 * the server.
 */
using System.Numerics;
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Client.Gallery;
using Kestrin.Client.Story;
using Kestrin.Client.UnitBook;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Desktop.Tests;

public sealed class GalleryTests : MapTest
{
    /// <summary>
    /// Waits for the card before clicking it, then gives the page a second to settle, so that
    /// callers can look up its controller as soon as this returns.
    /// </summary>
    void OpenChapter(string card, int progress)
    {
        Open("HeroBook", progress: progress);
        Play($"wait {card}\nsleep 0.5\nclick {card}\nsleep 1\ncheck texts");
    }

    [Fact]
    public void FilmsOpenWithTheirStagesAndEachKindComesBackToTheList()
    {
        OpenChapter("galleryCard", 10111);
        var films = World.Find<GalleryBookMovieCtrl>()!;
        // The ids are compared in the list's own order, not sorted: 20 stands between 1 and 2, and
        // 101 comes last. Inactive slots are left out, so the list may hold more slots than it
        // shows.
        Assert.Equal(
            [1, 20, 2, 3, 4, 5, 6, 101],
            films.attachedList.Where(slot => slot.IsActive).Select(slot => slot.movieTable.id)
        );

        // In a cut-scene the back key asks whether to leave the game. While one loads, it leaves the list where it is.
        Play(
            "click 0/playBtn\nkey escape\nsleep 3\nexpect Kestrin is a harbour town\nkey escape\nexpect Leave the game?\nkey escape"
        );
        // The last escape above answered the question, not the cut-scene, which must still be
        // running here to be ended by its own button.
        Play("sleep 0.5\nexpect not Leave the game?\nclick skipBtn\nsleep 0.5");
        Assert.Null(UCutSceneManager.Instance.cutscene);
        Assert.Equal(SceneName.HeroBook, CommonSceneManager.Instance.CurrentActiveScene());

        // One that ends below the question takes it along.
        Play("click 0/playBtn\nsleep 3\nkey escape\nexpect Leave the game?");
        // Ends the film without a click on skipBtn, so that it stops while the question still lies
        // over it.
        UCutSceneManager.Instance.OnSkipCutsceneEvent = true;
        Play("sleep 1\nexpect not Leave the game?");

        // The first escape falls while the intro loads and must not cancel it, as its title is
        // expected four seconds later. The second one closes it.
        films.attachedList.Single(slot => slot.movieTable.id == 101).OnBtnPlay();
        Play("key escape\nsleep 4\nexpect Firefly Hours\nkey escape\nsleep 0.2");
        Assert.Null(World.Find<ThemaIntroCtrl>());

        // Nothing serves the film here: its window closes by itself.
        Play("click 1/playBtn\nclick OK\nsleep 9\nclick tabMusic");
        Assert.Null(UIBaseCtrl.GetActivePopup());
        AssertNothingBlocks();
    }

    [Fact]
    public void OnePieceOfMusicPlaysAtATimeAndTheNextVisitBeginsWithTheFilms()
    {
        OpenChapter("galleryCard", 10021);
        Play("click tabMusic\ncheck texts\nclick 0003/playBtn\nclick 0004/playBtn");
        var music = World.Find<GalleryBookMusicCtrl>()!;
        // The slot that is playing has the state Stop, the one that offers stopBtn. Single also
        // fails if 0003 kept that state when 0004 began.
        Assert.Equal("0004", music.attachedList.Single(slot => slot.currentStateType == GalleryMusicSlot.StateType.Stop).Name);
        Play("click 0004/stopBtn");
        Assert.False(ABGMModuleComponent.instance!.IsPlayingBGM);
        // The gallery is left with the music tab open. A film's title must show on the return, so
        // the chosen tab may not be kept.
        Play("click chronicleTab\nclick galleryTab\nexpect The Night the Light Went Out");
    }

    [Fact]
    public void ATrackThatOutlastedAStopIsNotStartedAnew()
    {
        Open("HeroBook", progress: 10021);
        Play("sleep 1");
        var music = ABGMModuleComponent.instance!;
        // No time passes between these three calls: the lobby track starts at once, the change to
        // the expedition track begins, and the soft stop meets that change half-way.
        music.OnPlayBGM(music.lobbyBGM_ID, isImmedPlay: true);
        music.OnPlayBGM(music.expeditionBGM_ID);
        music.OnStopBGM(isImmedStop: false);
        Play("sleep 2");
        music.OnPlayBGM(music.expeditionBGM_ID);
        Play("sleep 0.5");
        Assert.True(music.IsPlayingBGM);
        // Playing alone isn't enough: the source must also be back at the module's volume, or the
        // fade of the earlier stop would still hold it down.
        Assert.Equal(music.CurrentVolume, music.MyAudioSource.Volume);
    }

    [Fact]
    public void PicturesOpenOnlyForHeroesThatWereMet()
    {
        OpenChapter("galleryCard", 10021);
        // The request behind the tab is refused once, and the same click must then work on the
        // next line.
        RefuseRequest(() => Play("click tabPictures"));
        Play("click tabPictures\nwait 0001\ncheck texts\nclick 0001\nexpect Meet all heroes");
        var pictures = World.Find<GalleryBookIlluCtrl>()!;
        pictures.OnBtnSelect(pictures.attachedList.First(slot => slot.currentStateType == GalleryIllustSlot.StateType.Open));
        // A touch hides the close button of the full picture. Escape must still lead out of it,
        // since tabHeroes is clicked right after.
        Play("click touchBtn");
        Assert.False(pictures.fullScreen.closeBtn.IsActive);
        Play("key escape\nclick tabHeroes\ncheck texts\nclick 0000\nexpect Meet this hero first");
        // The hero is added to the client's list only. Going to the music tab and back makes the
        // page look at that list again.
        Player.netPlayerData.acquiredUnitList.Add(152);
        Play("click tabMusic\nclick tabHeroes\nclick 0000\nexpect Voice: still practising\nkey escape");
        World.Find<GalleryBookHeroIllustCtrl>()!.attachedList[^1].OnBtnSelect();
        Play("expect This picture is still being painted");
    }

    [Fact]
    public void ACollectionThatIsCompletedBetweenTwoVisitsOpensItsPictureAndKeepsItsDot()
    {
        OpenChapter("galleryCard", 10021);
        OnServer(call =>
        {
            // Only the first picture's set is left.
            var book = call.Get<HeroBook>();
            book.RealmsClaimed.UnionWith(call.Tables.GetGroupCollectRewardList().Select(row => row.id));
            book.GroupsClaimed.UnionWith(call.Tables.GetUnitCollectRewardList().Skip(1).Select(row => row.id));
        });
        // This first visit comes while the set is incomplete, so the client has already seen the
        // pictures before the heroes arrive.
        Play("click tabPictures\nwait 0001\nkey escape\nwait Lobby\nsleep 3");
        OnServer(call =>
        {
            var set = call.Tables.GetUnitCollectReward(call.Tables.GetGalleryIllustList()[0].unit_collect_reward_id)!;
            set.GetCollectUnitTableIdList().ForEach(hero => call.Gifts.AddHero(hero));
        });
        // The answer that brings the last hero says so.
        Player.isNoticeCollectHeroBook = true;
        Menus.GoTo(SceneName.HeroBook);
        Play("wait galleryCard\nsleep 1");
        // Opening the book may not clear the notice. It is checked before the pictures are opened.
        Assert.True(Player.isNoticeCollectHeroBook);
        Play("click galleryCard\nsleep 1\nclick tabPictures\nwait 0001");
        Assert.Equal(GalleryIllustSlot.StateType.Open, World.Find<GalleryBookIlluCtrl>()!.attachedList[0].currentStateType);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    public void TheStoriesOpenAtTheNewestAndNotBeyondTheLast(int width, int height)
    {
        // The size is set before the screen opens, so the list is laid out once for 16:9 and once
        // for 4:3.
        Graphics.FitTo(width, height);
        OpenChapter("chronicleCard", 50291);
        Play("sleep 2\nreach 0015/playBtn");
        var view = World.Find<StoryCtrl>()!.attachedList[^1].Above<ScrollView>()!;
        Assert.True(view.Within(Vector2.Zero).Length() < 1, "Empty room follows the last story");
    }

    [Fact]
    public void AStoryIsReplayedOnceItsStageIsClearAndTheHeroesStoriesLieBesideIt()
    {
        OpenChapter("chronicleCard", 10091);
        // The second story is refused with a message, while the first one plays. Waiting for
        // nextMark makes sure that it runs before it is skipped.
        Play("click 0002/playBtn\nexpect Clear the last stage\nclick 0001/playBtn\nwait nextMark\nclick skipBtn\nsleep 0.3");
        Assert.Null(UCutSceneManager.Instance.cutscene);
        Play("click tabSaga\ncheck texts\nclick heroStoryBtn\nwait selvas1\nsleep 1\nkey escape\nwait chronicleCard\nsleep 1");
        AssertNothingBlocks();
    }
}
