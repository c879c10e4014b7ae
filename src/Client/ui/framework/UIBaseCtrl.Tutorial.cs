using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Data.UGameDefine;
using OutGameTutorial = Kestrin.Client.Tutorial.MainCtrl;

namespace Kestrin.Client;

/// <summary>Tutorials and stories that begin on ordinary screens.</summary>
public abstract partial class UIBaseCtrl
{
    /// <summary>Start scenes of tutorials that don't begin from a screen, and of those that wait for a condition.</summary>
    const int NotFromScreen = 1,
        OnCondition = 100;

    /// <summary>Kinds of conditions, and the screens on which they hold. A tutorial of the first kind belongs to a stage.</summary>
    const int StageTutorial = 1;
    static readonly Dictionary<int, ESceneModeType[]> tutorialScreens = new()
    {
        [StageTutorial] =
        [
            ESceneModeType.Scene_InGameStage,
            ESceneModeType.Scene_InGameTutorial,
            ESceneModeType.Scene_InGameInfinityTower,
        ],
        [5] = [ESceneModeType.Scene_SummonCinematic],
        [6] = [ESceneModeType.Scene_InGameStage, ESceneModeType.Scene_InGameInfinityTower],
        [7] = [ESceneModeType.Scene_WorldMap],
    };

    public delegate void OneBoolenParamDelegate(bool inSucess);

    /// <summary>Waits for the tutorial's window.</summary>
    OneBoolenParamDelegate? oneBoolenParam;

    static UTable_TutorialCondition? Tutorial => Tables.GetTutorialConditionTable(Player.currentTutorialID);
    static bool IsAdventureStart => Player.currentTutorialID == (int)TUTORIAL_ID.adventureStart;

    /// <summary>The story that begins at the stage entered last.</summary>
    static UTable_ChronicleStory? StoryOfStage =>
        Tables
            .GetChronicleStoryTableList()
            .Find(story => story.start_event_stage_id == Player.playerSceneData.firstStageSceneTableID);

    /// <summary>Whether the present tutorial may run here.</summary>
    public static bool EnableTutorial()
    {
        if (Tutorial is not { } tutorial || World.FindByTag(UGameStatices.CONST_TAG_OutGameTutorial) != null)
            return false;
        if (IsAdventureStart || Player.currentTutorialFlowID != tutorial.tutorial_flow)
            return true;
        return tutorial.tutorial_start_scene != NotFromScreen
            && (
                !tutorialScreens.TryGetValue(tutorial.tutorial_condition_type, out var screens)
                || screens.Contains(Player.loadingToNextSceneMode)
            );
    }

    /// <summary>For screens that are ready: true when a tutorial takes over.</summary>
    public virtual bool TutorialCheck()
    {
        if (!EnableTutorial() || Tutorial is not { } tutorial)
            return false;
        if (Player.currentTutorialFlowID != tutorial.tutorial_flow)
        {
            if (!Player.startedTutorialIDList.Contains(tutorial.id))
            {
                Player.startedTutorialIDList.Add(tutorial.id);
                KestrinLogAPI.TutorialStart(Player.serverUtcNow, tutorial.id, "");
            }
            Player.isTutorialRunning = true;
            OpenTutorial();
            return true;
        }
        if (IsAdventureStart)
        {
            BeginTutorial();
            return false;
        }
        // A story of the same stage goes first.
        if (
            tutorial.tutorial_condition_type != StageTutorial
            || StoryOfStage != null
            || Player.playerSceneData.firstStageSceneTableID != tutorial.tutorial_condition_value
        )
            return false;
        BeginTutorial();
        return true;
    }

    /// <summary>Begins the present tutorial whatever the tables say.</summary>
    /// <param name="inCallBack">Hears once whether the tutorial's window has opened.</param>
    public void AdditiveTutorial(OneBoolenParamDelegate? inCallBack = null)
    {
        oneBoolenParam = inCallBack ?? oneBoolenParam;
        BeginTutorial();
    }

    void BeginTutorial() => UpdateTutorial(ResponseTutorialUpdateSuccess, Player.GetCurrentTutorialFlowStepID());

    void UpdateTutorial(UGameProtocol.OnParamDelegate success, int step)
    {
        Player.isTutorialRunning = true;
        UGameProtocol.instance.RequestTutorialUpdate(success, ResponseTutorialUpdateFail, Player.currentTutorialID, step, true);
    }

    /// <summary>The tutorial's window opens, unless a story of the same stage goes first.</summary>
    public void ResponseTutorialUpdateSuccess(object inResultData)
    {
        Player.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)inResultData).userInfo);
        if (IsAdventureStart || Tutorial is { tutorial_start_scene: OnCondition } || Tutorial != null && StoryOfStage == null)
            OpenTutorial();
        else
            TellStarter(false);
    }

    public void ResponseTutorialUpdateSuccessStory(object inResultData)
    {
        Player.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)inResultData).userInfo);
        OfferStory();
    }

    /// <summary>The player has been told why. Without its window no tutorial runs.</summary>
    public void ResponseTutorialUpdateFail()
    {
        Player.isTutorialRunning = false;
        TellStarter(false);
    }

    void OpenTutorial()
    {
        if (World.Find<OutGameTutorial>() is { } there)
            AddTutorialResult(there);
        else
            UResourceDelegator.Instance.StartTask(ShowTutorial());
    }

    /// <summary>
    /// Without its window a tutorial doesn't run: nobody could end it, and the back key would only leave the game. Until the window
    /// is there, the player can't press anything that would lead past it.
    /// </summary>
    IEnumerator ShowTutorial()
    {
        UISystemDialog.ShowPushDelayUI();
        yield return OpenWindowScene(
            UGameStatices.CONST_OutGameTutorial,
            UGameStatices.CONST_TAG_Tutorial,
            then: AddTutorialResult
        );
        UISystemDialog.ShowPopDelayUI();
        if (World.FindByTag(UGameStatices.CONST_TAG_Tutorial) == null)
            ResponseTutorialUpdateFail();
    }

    /// <summary>The tutorial's window is there. Two that were opened at the same moment become one.</summary>
    public void AddTutorialResult(UIBaseCtrl inBaseCtlr)
    {
        TellStarter(true);
        if (World.FindAll<OutGameTutorial>() is [var first, _, ..])
            World.Destroy(first.root);
    }

    void TellStarter(bool isOpen)
    {
        var starter = oneBoolenParam;
        oneBoolenParam = null;
        starter?.Invoke(isOpen);
    }

    /// <summary>At the end of a battle: true when a story is offered before the player leaves. Each is offered once.</summary>
    public bool CheckChronicleStory()
    {
        var settings = UClientGameDataUtil.clientData;
        if (StoryOfStage is not { } story || settings.chronicleShowStoryId.Split(',').Contains($"{story.id}"))
            return false;
        // A condition without a flow is no tutorial: it only names the stage that opens the story.
        // Whoever has cleared further stages since then finds the story in the hero book.
        if (Tables.GetTutorialConditionTable(story.tutorial_condition_id) is { tutorial_flow: 0 } opener)
        {
            if (
                Player.currentSceneMode != ESceneModeType.Scene_InGameStage
                || Player.playerSceneData.isAutoPlay
                || Player.playerSceneData.GetFarAwayWorldMapStage() != opener.tutorial_condition_value
            )
                return false;
        }
        else if (story.tutorial_condition_id != 0)
        {
            if (Player.IsClearTutorial(story.tutorial_condition_id))
            {
                settings.chronicleShowStoryId += $",{story.id}";
                UClientGameDataUtil.SaveClientData();
                return false;
            }
            if (
                Tutorial is not { tutorial_condition_type: StageTutorial } tutorial
                || tutorial.tutorial_condition_value != Player.playerSceneData.firstStageSceneTableID
            )
                return false;
            UpdateTutorial(ResponseTutorialUpdateSuccessStory, 0);
            return true;
        }
        OfferStory();
        return true;
    }

    /// <summary>Plays the story that the player has chosen to see at the end of the battle.</summary>
    public static void PlayStoryOnWorldMap()
    {
        Player.isChronicleStroyPlay = false;
        if (StoryOfStage is not { } story)
        {
            PlayStoryOnWorldMapFinished();
            return;
        }
        UISystemDialog.SetNoTouch(true);
        UCutSceneManager.Instance.Play(
            story.direct_cutscene_scene_name,
            story.direct_cutscene_section,
            PlayStoryOnWorldMapFinished
        );
    }

    /// <summary>The messages have waited for the end of the story.</summary>
    static void PlayStoryOnWorldMapFinished()
    {
        UISystemDialog.SetNoTouch(false);
        World.Find<CommonTopMenuCtrl>()?.systemMessageManager.CheckMessageOtherScene();
    }

    /// <summary>Until it is there, nothing leads past it: neither a second click nor the back key.</summary>
    static void OfferStory() =>
        Overlays.OpenWindowOnce(
            UGameStatices.CONST_ChroniclePlayConfirm,
            UGameStatices.CONST_TAG_ChroniclePlayConfirm,
            then: AddChroniclePlayConfirm
        );

    public static void AddChroniclePlayConfirm(UIBaseCtrl baseCtrl)
    {
        var offer = (StoryOffer)baseCtrl;
        if (StoryOfStage is { } story)
            offer.Make(story);
        offer.onSkipCallBack = Player.playerSceneData.stageReturnType switch
        {
            EReturnLobbyType.Lobby => UIStageClearCtrl.GoLobby,
            EReturnLobbyType.World => UIStageClearCtrl.GoWorldMap,
            EReturnLobbyType.Retry => UIStageClearCtrl.RetryStage,
            EReturnLobbyType.NextStage => UIStageClearCtrl.NextMission,
            _ => null,
        };
        offer.playBtn.Clicked.Set(() => OnPlayStory(offer));
    }

    /// <summary>Leaves for the world map, which plays the story. A running tutorial says itself where the way leads.</summary>
    public static void OnPlayStory(StoryOffer offer)
    {
        offer.Save();
        offer.Delete();
        if (!Player.isTutorialRunning)
        {
            Player.isChronicleStroyPlay = true;
            // The player may have been on the way to a secret stage, whose window would keep the story waiting.
            Player.currentRiruVivSceneDetail = MISS_KIM_LINK_SCENE_DETAIL.None;
            StageResult.Leave(EReturnLobbyType.World);
            return;
        }
        Action? leave = Tables.GetTutorialFlowTable(Player.currentTutorialFlowID)?.next_step_condition switch
        {
            "Button (Lobby)" => UIStageClearCtrl.GoLobby,
            "Button (WorldMap)" => UIStageClearCtrl.GoWorldMap,
            _ => null,
        };
        if (leave == null)
            return;
        Player.currentTutorialFlowID++;
        leave();
    }
}
