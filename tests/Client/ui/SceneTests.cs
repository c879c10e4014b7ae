/*
 * Drives the menu screens through opening, going back, failed loading and links, and checks which
 * screen is active afterwards. Open goes through the system dialog's ChangeScene, which fades, has
 * the scene manager load or show the screen and keeps the way back from the name given as its
 * origin. The top bar's button and the back key then walk that way in reverse. Later tests call
 * the lobby's menu data directly, without loading scenes. The player and the menu data are reached
 * through statics, so tests that depend on a clean player reset it first.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tests;

public sealed class SceneTests : MenuFixture
{
    /// <summary>A screen that others are opened from.</summary>
    UIBaseCtrl Open(SceneName name, string? from = null)
    {
        Dialogs.ChangeScene(CommonSceneManager.TransSceneName(name), $"{name}", from);
        // A second covers the fade and the loading; the lookup below fails if the screen isn't
        // there by then.
        Step(1);
        return Scenes.GetSceneMainCtrl(name)!;
    }

    [Fact]
    public void ScreensAreLoadedOnceAndTakeTurns()
    {
        Dialogs.StartTask(Scenes.Load());
        Step(1);
        // Loading ahead shows no screen yet.
        Assert.Equal(SceneName.None, Scenes.CurrentActiveScene());
        var help = (Screen)Open(SceneName.Help);
        var guild = Open(SceneName.Guild);
        Assert.Equal((false, true), (help.IsActiveScene(), guild.IsActiveScene()));
        Assert.Equal(1, help.SetUps);
        Assert.Same(help, Open(SceneName.Help));
        // The screen object is kept, but its set-up runs again each time it is shown.
        Assert.Equal(2, help.SetUps);
        Assert.False(Dialogs.blackMaskCtrl.IsVisible);

        Scenes.DestoryAllScene(SceneName.WorldMap);
        Step();
        Assert.Null(Scenes.GetSceneMainCtrl(SceneName.Help));
        // The scene named in the call is there afterwards although this test never opened it,
        // while Help is gone.
        Assert.NotNull(Scenes.GetSceneMainCtrl(SceneName.WorldMap));
    }

    [Fact]
    public void AScreenThatNoLinkNamesIsShownByItsNameToo()
    {
        var unlinked = (SceneName)99;
        var screen = (Screen)Open(unlinked);
        Open(SceneName.Help);
        // The second opening must find the loaded screen again rather than build another, although
        // the number has no link.
        Assert.Same(screen, Open(unlinked));
        Assert.Equal((unlinked, 2), (Scenes.CurrentActiveScene(), screen.SetUps));
    }

    [Fact]
    public void BackLeadsThroughAllScreensToTheLobby()
    {
        Open(SceneName.Lobby);
        Open(SceneName.WorldMap, "Lobby");
        Open(SceneName.HeroManagement1, "WorldMap");
        Open(SceneName.HeroInfomation, "HeroManagement1");
        var seen = new List<SceneName>();
        for (var i = 0; i < 4; i++)
        {
            // Button and key take turns, to show that both walk the same way. The fourth step
            // back, by key, finds nothing before the lobby: the lobby stays and asks whether to
            // leave the game.
            if (i % 2 == 0)
                BackButton.Click();
            else
                PressBackKey();
            Step(0.5);
            seen.Add(Scenes.CurrentActiveScene());
        }
        Assert.Equal([SceneName.HeroManagement1, SceneName.WorldMap, SceneName.Lobby, SceneName.Lobby], seen);
        Assert.True(Dialogs.gameExitPopupCtrl.IsActivePopup());
    }

    [Fact]
    public void TheBackKeyClosesWhatLiesOnTopFirst()
    {
        Open(SceneName.Lobby);
        Open(SceneName.Help, "Lobby");
        UISystemDialog.ShowPopupDialog_Two("Title", "Text", "Yes", "No");
        PressBackKey();
        // The first press is used up by the dialog and leaves the screen below alone.
        Assert.Equal((false, SceneName.Help), (Dialogs.IsActivePopup(), Scenes.CurrentActiveScene()));
        PressBackKey();
        Assert.Equal(SceneName.Lobby, Scenes.CurrentActiveScene());
    }

    [Fact]
    public void TheScreenComesBackWithAnErrorWhenTheNextOneCannotBeLoaded()
    {
        // Announced beforehand, since the error is reported while the world steps.
        ExpectError("There is no scene 'Nowhere'");
        Open(SceneName.Lobby);
        var help = Open(SceneName.Help, "Lobby");
        Dialogs.ChangeScene(ESceneModeType.Scene_Guild, "Nowhere", "Help");
        Step(2);
        Assert.True(help.IsActiveScene());
        Assert.True(Dialogs.IsActivePopup());
        Assert.False(Dialogs.blackMaskCtrl.IsVisible);
        // The mode had already been set for the guild and must be put back, or it would name a
        // screen that never came.
        Assert.Equal(ESceneModeType.Scene_Help, ULocalPlayer.Instance.loadingToNextSceneMode);
        BackButton.Click();
        Step(0.5);
        // One step back reaches the lobby, so the failed change has left no entry of its own on
        // the way.
        Assert.Equal(SceneName.Lobby, Scenes.CurrentActiveScene());
    }

    [Fact]
    public void TheLobbyComesInPlaceOfAScreenThatCannotBeLoadedAfterABattle()
    {
        ExpectError("There is no scene 'Nowhere'");
        // Here no earlier screen is open to return to, so the lobby takes its place, together with
        // the error popup.
        Scenes.DelayFade(ESceneModeType.Scene_Guild, "Nowhere");
        Step(2);
        Assert.Equal("Lobby", World.Active!.Name);
        Assert.True(Dialogs.IsActivePopup());
    }

    [Fact]
    public void TheWayBackLeadsToTheScreenThatWasLeft()
    {
        Open(SceneName.Help);
        // No origin is passed; GoTo has to find out for itself that Help is the screen being left.
        Menus.GoTo(SceneName.Guild);
        Step(1);
        Assert.Equal(SceneName.Guild, Scenes.CurrentActiveScene());
        BackButton.Click();
        Step(1);
        Assert.Equal(SceneName.Help, Scenes.CurrentActiveScene());
    }

    [Fact]
    public void AScreenThatIsReadyStartsTheTutorialThatIsUnderWay()
    {
        // The bare test screen has no window for the tutorial to point at, so starting it reports
        // this error.
        ExpectError("has no window tagged");
        ULocalPlayer.Reset();
        var tutorial = UGameTableManager.Instance.GetTutorialConditionTableList().Find(row => row.id != 2)!;
        ULocalPlayer.Instance.currentTutorialID = tutorial.id;
        // One past the row's own flow, so that the tutorial counts as under way.
        ULocalPlayer.Instance.currentTutorialFlowID = tutorial.tutorial_flow + 1;
        Open(SceneName.Help);
        Step(0.2);
        Assert.Contains(tutorial.id, ULocalPlayer.Instance.startedTutorialIDList);
        // The player is shared; a tutorial left running would reach into later tests.
        ULocalPlayer.Reset();
    }

    [Fact]
    public void TheBackButtonListensToTheYoungestWhoHasTakenItAndIsStillShown()
    {
        Open(SceneName.Lobby);
        var help = Open(SceneName.Help, "Lobby");
        var window = new SceneObject("window", help.Object).Add<Sprite>();
        var bar = World.Find<CommonTopMenuCtrl>()!;
        var heard = new List<string>();
        // The screen takes the button first and the window after it, so the window is asked first.
        bar.SetBackBtnEvent(help, () => heard.Add("screen"));
        bar.SetBackBtnEvent(window, () => heard.Add("window"));
        // Who stops its tasks still has the button.
        window.StopAllTasks();
        BackButton.Click();
        PressBackKey();
        bar.SetTopBarBackBtnEvent(window);
        BackButton.Click();
        bar.SetBackBtnEvent(window, null);
        BackButton.Click();
        PressBackKey();
        window.Object.SetActive(false);
        ExpectError("is hidden and can't take the back button");
        bar.SetBackBtnEvent(window, () => heard.Add("hidden"));
        window.Object.SetActive(true);
        BackButton.Click();
        // Six presses, four heard: the first two go to the window, two of the others to the screen
        // beneath it. The action refused while the window was hidden stays unheard, even though
        // the window is shown again for the last press.
        Assert.Equal(["window", "window", "screen", "screen"], heard);

        // The next screen has the usual way back at once, and the one that was left has it, too, when it is shown again.
        Open(SceneName.Guild, "Help");
        BackButton.Click();
        Step(0.5);
        Assert.Equal(SceneName.Help, Scenes.CurrentActiveScene());
        BackButton.Click();
        Step(0.5);
        // The count is still 4, so neither press after the change of screen reached an action set
        // before it.
        Assert.Equal((4, SceneName.Lobby), (heard.Count, Scenes.CurrentActiveScene()));
    }

    [Fact]
    public void LinksNameAScreenAndItsPage()
    {
        Dialogs.SetLinkToScene("Scene_CashStore", "Scene_CashStore_Ruby");
        Dialogs.SetLinkToSceneDetail();
        Assert.Equal(
            ("Shop", CASH_STORE_DIRECT_CATEGORY.Ruby),
            (Dialogs.GetConstSceneName(), ULocalPlayer.Instance.goToCashStoreCategory)
        );
        Dialogs.SetLinkToScene("Scene_Nowhere", "Scene_Summon_Piece");
        Dialogs.SetLinkToSceneDetail();
        // An unknown scene name doesn't stop the link: the page alone still sets the summon type,
        // and the scene remains the shop.
        Assert.Equal(("Shop", SUMMON_TYPE.Piece), (Dialogs.GetConstSceneName(), ULocalPlayer.Instance.currentSummonType));
    }

    sealed class Window : UIBaseCtrl
    {
        public int PutAway;

        /// <summary>
        /// Counts the call and does nothing else, so the stack is seen as DeleteTopScene itself
        /// leaves it.
        /// </summary>
        public override void DeleteScene() => PutAway++;
    }

    [Fact]
    public void TheWindowOnTopIsToldToPutItselfAway()
    {
        var window = new SceneObject("Window").Add<Window>();
        var menus = UIBaseCtrl.GetLobbyMenuData();
        menus.AddSceneStack("Lobby", new SceneObject("Other").Add<Window>());
        menus.AddSceneStack("Help", window);
        menus.DeleteTopScene();
        // Both entries are still on the stack: DeleteTopScene only tells the window, and taking it
        // off is not part of that call.
        Assert.Equal((1, 2), (window.PutAway, menus.SceneStack.Count));
    }

    /// <summary>Whoever has left a linked screen by another way than back isn't led to the hero from before the link.</summary>
    [Fact]
    public void AHeroIsHandedBackOnTheWayOfItsLinkOnly()
    {
        var menus = UIBaseCtrl.GetLobbyMenuData();
        menus.CurrentTargetUnitUID = 1;
        menus.LeaveByLink();
        menus.AddSceneStack("HeroInfomation");
        menus.ArriveAt("HeroInfomation");
        menus.CurrentTargetUnitUID = 2;
        // The stack now has one entry more than at ArriveAt, so this is not the link's own way
        // back and hero 2 must stay.
        menus.AddSceneStack("HeroInfomation");
        menus.ReturnFromLink();
        Assert.Equal(2, menus.CurrentTargetUnitUID);
    }

    [Fact]
    public void TheLobbyGetsItsLightBack()
    {
        var deck = new SceneObject("Deck").Add<Atmosphere>();
        // A second atmosphere, added later, gives reconnecting something to choose wrongly.
        new SceneObject("Field").Add<Atmosphere>();
        ULocalPlayer.Instance.lobbyLightmapData = deck;
        UIBaseCtrl.LightmapDataReconnect();
        Assert.Same(deck, Atmosphere.Current);
    }

    [Fact]
    public void ALockedButtonDoesItsWorkOnceItsStageIsCleared()
    {
        ULocalPlayer.Reset();
        var pressed = 0;
        var button = new SceneObject("Versus").Add<Button>();
        button.Clicked.Set(() => pressed++);
        // The button keeps its action while locked; the click is merely held back.
        Assert.False(Dialogs.CheckOpenContents(CONTENTS_LOCK.PvP, button, null));
        button.Click();
        Assert.Equal(0, pressed);

        var tables = UGameTableManager.Instance;
        // The lock's condition names a stage. Clearing is stored per group, with the cleared
        // stage's id as value.
        var stage = tables.GetStageAttributeTable(tables.GetContentsLockTable((int)CONTENTS_LOCK.PvP)!.contents_open_condition)!;
        ULocalPlayer.Instance.playerSceneData.SetClearStages(new() { [stage.stage_group_id] = stage.id });
        Assert.True(Dialogs.CheckOpenContents(CONTENTS_LOCK.PvP, button, null));
        button.Click();
        // Exactly 1: asking again after unlocking gives the button its action back once, and the
        // earlier blocked click isn't made up for.
        Assert.Equal(1, pressed);
    }
}
