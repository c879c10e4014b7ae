using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Lessons and stories that begin on ordinary screens.</summary>
public abstract partial class UIBaseCtrl
{
    /// <summary>Start scenes of lessons that don't begin from a screen, and of those that wait for a condition.</summary>
    const int NotFromScreen = 1,
        OnCondition = 100;

    /// <summary>Kinds of conditions, and the screens on which they hold. A lesson of the first kind belongs to a stage.</summary>
    const int StageLesson = 1;
    static readonly Dictionary<int, ESceneModeType[]> lessonScreens = new()
    {
        [StageLesson] =
        [
            ESceneModeType.Scene_InGameStage,
            ESceneModeType.Scene_InGameTutorial,
            ESceneModeType.Scene_InGameInfinityTower,
        ],
        [5] = [ESceneModeType.Scene_SummonCinematic],
        [6] = [ESceneModeType.Scene_InGameStage, ESceneModeType.Scene_InGameInfinityTower],
        [7] = [ESceneModeType.Scene_WorldMap],
    };

    static ULocalPlayer Student => Player;
    static UTable_TutorialCondition? Lesson => Tables.GetTutorialConditionTable(Student.currentTutorialID);
    static bool IsAdventureStart => Student.currentTutorialID == (int)TUTORIAL_ID.adventureStart;

    /// <summary>The story that the stage entered last begins.</summary>
    static UTable_ChronicleStory? StoryOfStage =>
        Tables
            .GetChronicleStoryTableList()
            .Find(story => story.start_event_stage_id == Student.playerSceneData.firstStageSceneTableID);

    /// <summary>Whether the present lesson may run here.</summary>
    public static bool EnableTutorial()
    {
        if (Lesson is not { } lesson || World.FindByTag(UGameStatices.CONST_TAG_OutGameTutorial) != null)
            return false;
        if (IsAdventureStart || Student.currentTutorialFlowID != lesson.tutorial_flow)
            return true;
        return lesson.tutorial_start_scene != NotFromScreen
            && (
                !lessonScreens.TryGetValue(lesson.tutorial_condition_type, out var screens)
                || screens.Contains(Student.loadingToNextSceneMode)
            );
    }

    /// <summary>For screens that are ready: true when a lesson takes over.</summary>
    public virtual bool TutorialCheck()
    {
        if (!EnableTutorial() || Lesson is not { } lesson)
            return false;
        if (Student.currentTutorialFlowID != lesson.tutorial_flow)
        {
            if (!Student.startedTutorialIDList.Contains(lesson.id))
            {
                Student.startedTutorialIDList.Add(lesson.id);
                KestrinLogAPI.TutorialStart(Student.serverUtcNow, lesson.id, "");
            }
            Student.isTutorialRunning = true;
            OpenLesson();
            return true;
        }
        if (IsAdventureStart)
        {
            BeginLesson();
            return false;
        }
        // A story of the same stage goes first.
        if (
            lesson.tutorial_condition_type != StageLesson
            || StoryOfStage != null
            || Student.playerSceneData.firstStageSceneTableID != lesson.tutorial_condition_value
        )
            return false;
        BeginLesson();
        return true;
    }

    /// <summary>Begins the present lesson whatever the tables say.</summary>
    public void AdditiveTutorial(Action? started = null) => BeginLesson(started);

    void BeginLesson(Action? started = null)
    {
        Student.isTutorialRunning = true;
        UGameProtocol.instance.RequestTutorialUpdate(
            answer =>
            {
                Student.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)answer).userInfo);
                if (IsAdventureStart || Lesson is { tutorial_start_scene: OnCondition } || Lesson != null && StoryOfStage == null)
                    OpenLesson(started);
            },
            () => Student.isTutorialRunning = false,
            Student.currentTutorialID,
            Student.GetCurrentTutorialFlowStepID(),
            true
        );
    }

    void OpenLesson(Action? started = null)
    {
        if (World.FindByTag(UGameStatices.CONST_TAG_Tutorial) == null)
            StartTask(ShowLesson(started));
    }

    /// <summary>Without its window a lesson doesn't run: nobody could end it, and the back key would only leave the game.</summary>
    IEnumerator ShowLesson(Action? started)
    {
        yield return OpenWindowScene(
            UGameStatices.CONST_OutGameTutorial,
            UGameStatices.CONST_TAG_Tutorial,
            then: _ => started?.Invoke()
        );
        if (World.FindByTag(UGameStatices.CONST_TAG_Tutorial) == null)
            Student.isTutorialRunning = false;
    }

    /// <summary>At the end of a battle: true when a story is offered before the player leaves. Each is offered once.</summary>
    public bool CheckChronicleStory()
    {
        var settings = UClientGameDataUtil.clientData;
        if (!UResourceDelegator.HasScene(UGameStatices.CONST_ChroniclePlayConfirm))
            return false;
        if (StoryOfStage is not { } story || settings.chronicleShowStoryId.Split(',').Contains($"{story.id}"))
            return false;
        if (story.tutorial_condition_id != 0)
        {
            if (Student.IsClearTutorial(story.tutorial_condition_id))
            {
                settings.chronicleShowStoryId += $",{story.id}";
                UClientGameDataUtil.SaveClientData();
                return false;
            }
            if (
                Lesson is not { tutorial_condition_type: StageLesson } lesson
                || lesson.tutorial_condition_value != Student.playerSceneData.firstStageSceneTableID
            )
                return false;
            Student.isTutorialRunning = true;
            UGameProtocol.instance.RequestTutorialUpdate(
                answer =>
                {
                    Student.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)answer).userInfo);
                    OfferStory();
                },
                () => Student.isTutorialRunning = false,
                Student.currentTutorialID,
                0,
                true
            );
            return true;
        }
        OfferStory();
        return true;
    }

    void OfferStory() =>
        StartTask(OpenWindowScene(UGameStatices.CONST_ChroniclePlayConfirm, UGameStatices.CONST_TAG_ChroniclePlayConfirm));
}
