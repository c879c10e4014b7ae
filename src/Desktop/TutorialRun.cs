using System.Collections;
using Kestrin.Client;
using Kestrin.Client.Tutorial;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin;

/// <summary>Begins the tutorial of <c>--tutorial</c> at once, without the stage that leads to it.</summary>
static class TutorialRun
{
    static ULocalPlayer Player => ULocalPlayer.Instance;
    static UGameTableManager Tables => UGameTableManager.Instance;

    /// <summary>How far players have come when one of the single tutorials meets them, or later, so that its screens are open.</summary>
    static readonly Dictionary<TUTORIAL_ID, int> meetings = new()
    {
        [TUTORIAL_ID.ConditionTutoStarRankReward] = 10051,
        [TUTORIAL_ID.ConditionPromissTower] = 10061,
        [TUTORIAL_ID.ConditionDayDoungeon] = 10091,
        [TUTORIAL_ID.ConditionAwaken] = 20061,
    };

    /// <summary>The last stage that a new account must have cleared for this tutorial; nothing for the first ones.</summary>
    public static int? StageBefore(UGameTableManager tables, int id)
    {
        // Whoever has come further has had the summon that it teaches.
        if ((TUTORIAL_ID)id == TUTORIAL_ID.SummonAndTeamSetting)
            return null;
        if (meetings.TryGetValue((TUTORIAL_ID)id, out var stage))
            return stage;
        var tutorial = tables.GetTutorialConditionTable(id);
        var step = AdventureRules.StepOf(tables, tutorial?.tutorial_condition_value ?? 0);
        // One that has a map is a battle in the place of that stage.
        if (tutorial is { tutorial_map_id: not 0 })
            step--;
        return step > 0 ? AdventureRules.StageAt(tables, step) : null;
    }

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
            () =>
            {
                Log.Error($"The server didn't begin the tutorial {tutorial.id}");
                Player.isTutorialRunning = false;
                SignIn.Show($"{SceneName.Lobby}");
            },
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
