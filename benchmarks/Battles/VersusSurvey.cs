/*
 * Lets the player's stage team fight copies of itself in versus battle and turns the share of wins
 * into an exit code. Run signs in with a new seed for each match, PlayMirrorMatch gives the
 * opponent the player's own heroes and orbs and steps the world, and Run then reads victory and
 * clock from the finished battle. A match that doesn't end stops the whole survey, after
 * ShowStandstill has printed where it hangs.
 */
using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using Kestrin.Server;

namespace Kestrin.Benchmarks;

/// <summary>Shows whether a side of a versus battle is favoured: teams from all over the adventure fight their own copies.</summary>
static class VersusSurvey
{
    const int FairFrom = 40,
        FairTo = 60;

    /// <summary>Per cent. A match that the clock ends is a dull one.</summary>
    const int MostByClock = 25;

    /// <summary>Steps of the adventure whose teams take turns.</summary>
    static readonly int[] steps = [20, 45, 70, 95, 120];

    /// <summary>Seconds from the loading page to the result; the clock alone has 90.</summary>
    const double LongestMatch = 240;

    /// <summary>
    /// Needs at least one match, since the shares are divided by the count.
    /// </summary>
    public static int Run(int matches)
    {
        using var playground = new Playground();
        using var errors = new ErrorWatch();
        var wins = 0;
        var timeOvers = 0;
        var seconds = 0f;
        for (var seed = 1; seed <= matches; seed++)
        {
            // The seed picks the step as well: seed 1 takes step 45, seed 4 takes 120 and seed 5
            // is back at 20.
            playground.SignInBefore(AdventureRules.StageAt(UGameTableManager.Instance, steps[seed % steps.Length]), seed);
            if (PlayMirrorMatch() is not { } battle || UInGamePlayerData.instance is not { } stage)
            {
                Console.Error.WriteLine($"The match with the seed {seed} doesn't end.");
                ShowStandstill();
                return 1;
            }
            wins += battle.isLocalplayerVictory ? 1 : 0;
            timeOvers += stage.saveInGameplayRemainTime <= 0 ? 1 : 0;
            seconds += stage.inGameplayRemainTimeInitValue - stage.saveInGameplayRemainTime;
        }
        var percent = wins * 100 / matches;
        Console.WriteLine(
            $"The player won {wins} of {matches} ({percent} %); {seconds / matches:0} s a match, {timeOvers} by the clock."
        );
        // Whole-number division drops the fraction, so 121 wins of 200 count as 60 per cent and
        // still pass.
        return percent is >= FairFrom and <= FairTo && timeOvers * 100 / matches <= MostByClock && errors.Verdict == null ? 0 : 1;
    }

    static void ShowStandstill()
    {
        var battle = UGameplayInfo.instance;
        Console.Error.WriteLine(
            $"{World.Active?.Name}: {UInGamePlayerData.instance?.saveInGameplayRemainTime:0} s left, "
                + $"speed {battle?.ActorSpeed}, chain skill {battle?.isTagChainSkill}"
        );
        foreach (var hero in World.FindAll<ARemotePawn>())
            Console.Error.WriteLine($"{hero.Name} {hero.MyVuzuAI?.currentAIState}, health {hero.MyActorStat?.Union_HealthPoint}");
    }

    static UGameplayInfo_PVP? PlayMirrorMatch()
    {
        var account = ULocalPlayer.Instance.netPlayerData;
        var opponent = ULocalPlayer.Instance.netOtherPVPUserData;
        // The heroes keep their numbers on the other side, because its defence team is set from
        // the player's stage team below.
        foreach (var hero in Playground.Team)
            opponent.unitDatas[hero.unitNo] = hero;
        foreach (var (number, orb) in account.orbDatas)
            opponent.orbDatas[number] = orb;
        account.CurrPVPTeamData!.SetUnits(account.CurrStageTeamData);
        opponent.pvpDefenseTeamData.SetUnits(account.CurrStageTeamData);
        opponent.pvpData.isFriendMatch = true;
        UGameplayInfo_PVP.Enter();
        // The back button counts as the sign that the match is over. Null means that it wasn't
        // enabled in time.
        for (var end = Clock.RealTime + LongestMatch; Clock.RealTime < end; World.Step())
            if (UGameplayInfo.instance is UGameplayInfo_PVP battle && battle.IsEnableBackButton())
                return battle;
        return null;
    }
}
