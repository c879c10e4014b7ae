using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Data.UGameDefine;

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
    /// <param name="started">Hears whether the tutorial's window has opened.</param>
    public void AdditiveTutorial(Action<bool>? started = null) => BeginTutorial(started);

    void BeginTutorial(Action<bool>? started = null)
    {
        Player.isTutorialRunning = true;
        UGameProtocol.instance.RequestTutorialUpdate(
            answer =>
            {
                Player.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)answer).userInfo);
                if (
                    IsAdventureStart
                    || Tutorial is { tutorial_start_scene: OnCondition }
                    || Tutorial != null && StoryOfStage == null
                )
                    OpenTutorial(started);
                else
                    started?.Invoke(false);
            },
            () =>
            {
                Player.isTutorialRunning = false;
                started?.Invoke(false);
            },
            Player.currentTutorialID,
            Player.GetCurrentTutorialFlowStepID(),
            true
        );
    }

    void OpenTutorial(Action<bool>? started = null)
    {
        if (World.FindByTag(UGameStatices.CONST_TAG_Tutorial) == null)
            UResourceDelegator.Instance.StartTask(ShowTutorial(started));
        else
            started?.Invoke(true);
    }

    /// <summary>
    /// Without its window a tutorial doesn't run: nobody could end it, and the back key would only leave the game. Until the window
    /// is there, the player can't press anything that would lead past it.
    /// </summary>
    static IEnumerator ShowTutorial(Action<bool>? started)
    {
        UISystemDialog.ShowPushDelayUI();
        yield return OpenWindowScene(UGameStatices.CONST_OutGameTutorial, UGameStatices.CONST_TAG_Tutorial);
        UISystemDialog.ShowPopDelayUI();
        var isOpen = World.FindByTag(UGameStatices.CONST_TAG_Tutorial) != null;
        if (!isOpen)
            Player.isTutorialRunning = false;
        started?.Invoke(isOpen);
    }

    /// <summary>At the end of a battle: true when a story is offered before the player leaves. Each is offered once.</summary>
    public bool CheckChronicleStory()
    {
        var settings = UClientGameDataUtil.clientData;
        if (StoryOfStage is not { } story || settings.chronicleShowStoryId.Split(',').Contains($"{story.id}"))
            return false;
        // A condition without a flow is no tutorial: it only names the stage that opens the story.
        // Who has sailed on since then finds the story in the hero book.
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
            Player.isTutorialRunning = true;
            UGameProtocol.instance.RequestTutorialUpdate(
                answer =>
                {
                    Player.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)answer).userInfo);
                    OfferStory();
                },
                () => Player.isTutorialRunning = false,
                Player.currentTutorialID,
                0,
                true
            );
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
            return;
        UISystemDialog.SetNoTouch(true);
        UCutSceneManager.Instance.Play(
            story.direct_cutscene_scene_name,
            story.direct_cutscene_section,
            PlayStoryOnWorldMapFinished
        );
    }

    static void PlayStoryOnWorldMapFinished() => UISystemDialog.SetNoTouch(false);

    void OfferStory() =>
        StartTask(
            OpenWindowScene(
                UGameStatices.CONST_ChroniclePlayConfirm,
                UGameStatices.CONST_TAG_ChroniclePlayConfirm,
                then: AddChroniclePlayConfirm
            )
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
