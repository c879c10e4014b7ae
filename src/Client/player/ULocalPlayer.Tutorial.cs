using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// Tutorials: a chain in which each names the next, and single ones that start when their moment comes and then give way to the
/// chain again.
/// </summary>
public sealed partial class ULocalPlayer
{
    public int currentTutorialID,
        currentTutorialFlowID;
    public bool isTutorialRunning,
        isFirstTutorialRun;

    /// <summary>For developers: the key Q ends the running step of a battle's tutorial.</summary>
    public bool isTutorialStepKeyOn;

    /// <summary>Tutorials still to come.</summary>
    public readonly HashSet<int> remainTutorialList = [],
        remainTutorialConditionTypeList = [];

    /// <summary>Where the chain goes on after a single tutorial.</summary>
    int historyTutorialID;

    // For the screens around a tutorial.
    public bool isShowSystemMessageToTutorialEnd,
        isInfiniTowerEnterTutorial;
    public string? tutorialEndScene;
    public int firstDieTutorialUnitTableID;

    /// <summary>Steps that the server has stored, and tutorials whose start is in the log since the login.</summary>
    public readonly List<int> savedTutorialStepIdList = [],
        startedTutorialIDList = [];

    static UTable_TutorialCondition? TutorialOf(int id) => Tables.GetTutorialConditionTable(id);

    /// <summary>The server keeps a list too, but to this game all tutorials count as done.</summary>
    public void SetTutorialDataFromServer(List<_TUTORIAL_CLEAR> tutorials) { }

    public void EndTutorialAndSetNextTutorial() => EndTutorialAndSetNextTutorialForce(currentTutorialID);

    /// <summary>Goes on behind the given tutorial, whichever ran.</summary>
    public void EndTutorialAndSetNextTutorialForce(int ended)
    {
        isTutorialRunning = false;
        if (IsSingle(currentTutorialID))
        {
            remainTutorialConditionTypeList.Remove(currentTutorialID);
            ReturnToChain();
            return;
        }
        remainTutorialList.Remove(ended);
        var next = TutorialOf(TutorialOf(ended)?.tutorial_next_id ?? 0);
        currentTutorialID = next?.id ?? 0;
        currentTutorialFlowID = next?.tutorial_flow ?? 0;
        if (next != null && ended == (int)TUTORIAL_ID.adventureStart)
            isFirstTutorialRun = false;
    }

    static bool IsSingle(int id) =>
        (TUTORIAL_ID)id
            is >= TUTORIAL_ID.ConditionTutoFourStarHeroSummon
                and <= TUTORIAL_ID.ConditionAwaken
                and not TUTORIAL_ID.ConditionTutoStarRankReward;

    void ReturnToChain()
    {
        currentTutorialID = historyTutorialID;
        if (TutorialOf(currentTutorialID) is { } tutorial)
            currentTutorialFlowID = tutorial.tutorial_flow;
    }

    /// <summary>Starts a single tutorial if it is still to come.</summary>
    public bool EnableCondtionTypeTutorial(TUTORIAL_ID type)
    {
        if (!CheckCondtionTypeTutorial(type) || TutorialOf((int)type) is not { } tutorial)
            return false;
        historyTutorialID = currentTutorialID;
        currentTutorialID = tutorial.id;
        currentTutorialFlowID = tutorial.tutorial_flow;
        return true;
    }

    public bool CheckCondtionTypeTutorial(TUTORIAL_ID type) => remainTutorialConditionTypeList.Contains((int)type);

    public void RevertCondtionTypeTutorial(TUTORIAL_ID type)
    {
        if (currentTutorialID == (int)type)
            ReturnToChain();
    }

    public bool IsClearTutorial(int id) =>
        !(
            TutorialOf(id)?.tutorial_start_scene == (int)TUTORIAL_TYPE.TUTORIAL_TYPE_CONDITION
                ? remainTutorialConditionTypeList
                : remainTutorialList
        ).Contains(id);

    public int GetCurrentTutorialFlowStepID() => Tables.GetTutorialFlowTable(currentTutorialFlowID)?.tutorial_step ?? 0;

    public bool HasSavedTutorialId(int step) => savedTutorialStepIdList.Contains(step);
}
