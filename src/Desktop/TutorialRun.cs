using System.Collections;
using Kestrin.Client;
using Kestrin.Client.Tutorial;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin;

/// <summary>Begins the tutorial of <c>--tutorial</c> at once, without the stage that leads to it.</summary>
static class TutorialRun
{
    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UGameTableManager Tables => UGameTableManager.Instance;

    /// <summary>When the player has signed in.</summary>
    public static void Begin(int id)
    {
        Player.isFirstTutorialRun = (TUTORIAL_ID)id is TUTORIAL_ID.InGame_1 or TUTORIAL_ID.adventureStart;
        var tutorial = Tables.GetTutorialConditionTable(id);
        if (tutorial is not { tutorial_flow: not 0 } || id == (int)TUTORIAL_ID.adventureStart)
            SignIn.Show($"{SceneName.Lobby}");
        else if (id == (int)TUTORIAL_ID.InGame_1)
            World.Load("Intro");
        else if (tutorial.tutorial_map_id != 0)
            new StageRun(tutorial.tutorial_condition_value, playsAlone: false).Enter();
        // This one is part of a summon's film, and waits for a hero of five stars.
        else if (id == (int)TUTORIAL_ID.ConditionTutoFourStarHeroSummon)
            SignIn.Show($"{SceneName.HeroSummon}");
        else
            BeginInLobby(tutorial);
    }

    static void BeginInLobby(UTable_TutorialCondition tutorial)
    {
        Player.EnableCondtionTypeTutorial((TUTORIAL_ID)tutorial.id);
        // The lobby holds its greeting and its messages back.
        Player.isTutorialRunning = true;
        if (Tables.GetTutorialFlowTable(tutorial.tutorial_flow) is not { next_step_condition: TutorialTargets.ToLobby } first)
        {
            SignIn.Show($"{SceneName.Lobby}");
            UResourceDelegator.Instance.StartTask(OpenWhenReady());
            return;
        }
        // The first row leads out of a battle. Its request brings the tutorial's gifts, and the lobby goes on with the second.
        UGameProtocol.instance.RequestTutorialUpdate(
            answer =>
            {
                Player.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)answer).userInfo);
                Player.currentTutorialFlowID = first.next_step_id;
                SignIn.Show($"{SceneName.Lobby}");
            },
            () => Log.Error($"The server didn't begin the tutorial {tutorial.id}"),
            tutorial.id,
            first.tutorial_step,
            true
        );
    }

    static IEnumerator OpenWhenReady()
    {
        yield return Wait.Until(() => World.Find<Client.Lobby.ServerCheckCtrl>() is { IsDone: true });
        World.Find<CommonTopMenuCtrl>()?.AdditiveTutorial();
    }
}
