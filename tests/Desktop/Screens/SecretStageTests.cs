/*
 * Plays secret stages from the world map: a door is opened with a full gauge or with map pieces,
 * one of its stages is chosen, then come the team step, the friend step and the battle. The tests
 * prepare the account through OpenMap, drive the screens with scripts and read the step or the
 * player's data afterwards. Time is moved with the script's "later" command: a door is still open
 * after 31 minutes and closed after 61. Several tests take a door away at an awkward moment, by
 * the clock or on the server, and check what the screens do then.
 */
using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Server;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

public sealed class SecretStageTests : MapTest
{
    const int Progress = 50291;
    /// <summary>
    /// Starts at the team step and ends at the result of the battle. The closing line break lets a
    /// caller append further commands.
    /// </summary>
    const string Fight = "click nextBtn\nclick enterBtn\nwait retryButton 400\nsleep 1\n";

    [Fact]
    public void AFullGaugeOpensADoorThatIsPlayedUntilItCloses()
    {
        // The gauge's full count comes from the tables, so the 100% expected below holds whatever
        // that count is.
        OpenMap(
            Progress,
            call => call.Info.StagePoint = (short)call.Tables.GetDefineTableValue(DEFINE_VALUE.SECRET_STAGE_GAUGE_MAX_COUNT)
        );
        Play(
            "click secretStageBtn\nexpect 100%\ncheck texts\nclick createBtn\nclick twoBtn_Dialog/confirmButton\nexpect left a door open\ncheck texts"
        );
        // The entry secret1 must not lead to the team choice while secret0 is still unfought. The
        // battle's next-stage button then leads one stage further, which is why first is
        // remembered.
        Play("click secret1/selectBtn\nexpect not Choose team\nclick secret0/selectBtn\nclick secretNextBtn\nsleep 1");
        var first = ChosenStage;
        Play(Fight + "click nextStageButton\nwait GameLoading");
        WaitForMap();
        Assert.Equal((INTERMISSION_STEP.TeamSetting, first + 1), (Step, ChosenStage));

        Play("key escape\nsleep 0.5\nclick secret0/selectBtn\nclick secretNextBtn\nsleep 1\n" + Fight);
        // The door's time runs out while the result is on show, so the retry has to end on the map
        // with a message and no open step.
        Play("later 61m\nclick retryButton\nwait GameLoading\nwait oneBtn_Dialog\nexpect The secret stage has closed.");
        WaitForMap();
        Assert.Equal(INTERMISSION_STEP.None, Step);
        AssertNothingBlocks();
    }

    [Fact]
    public void MapPiecesOpenADoorAndTheBackKeyLeavesEveryStep()
    {
        // Exactly the pieces that one door costs are given. The gauge is left alone, so the first
        // button is refused and the pieces are the way in.
        OpenMap(Progress, call => call.Gifts.Give(eTableType.ITEM, 100, call.Tables.GetItemCombineTable(100)!.require_qty));
        Play("click secretStageBtn\nclick createBtn\nexpect The gauge isn't full yet.\nclick listTab\nexpect No door is open");
        Play("click createTab\nclick piece001/openBtn\ncheck texts\nclick YesButton\nexpect Opened by : Ada");
        Assert.Single(Player.playerSceneData.secretStageDatas);
        // The back key goes up one level at a time: from the team step to the door's stages, from
        // there to the map, and then to the lobby.
        Play(
            "click secret0/selectBtn\nclick secretNextBtn\nsleep 1\nkey escape\nwait secret0 1\nsleep 0.5\nkey escape\nwait secretStageBtn 1"
        );
        Play("sleep 0.5\nkey escape\nwait Lobby");
    }

    [Fact]
    public void ADoorThatClosesWhileItIsShownTakesItsStagesWithIt()
    {
        OpenMap(Progress, call => call.Gifts.Give(eTableType.ITEM, 100, call.Tables.GetItemCombineTable(100)!.require_qty));
        Play("click secretStageBtn\nclick piece001/openBtn\nclick YesButton\nclick secret0/selectBtn\nexpect Choose team");
        // Nothing is clicked after the jump in time, so the open window has to notice by itself
        // that the door is gone.
        Play("later 61m\nexpect No door is open\nexpect not Choose team");
    }

    /// <summary>As when the friend who has opened it is no longer one.</summary>
    [Fact]
    public void ADoorThatTheServerNoLongerKnowsIsNotOfferedAgain()
    {
        OpenMap(Progress, call => call.Gifts.Give(eTableType.ITEM, 100, call.Tables.GetItemCombineTable(100)!.require_qty));
        Play("click secretStageBtn\nclick piece001/openBtn\nclick YesButton\nclick secret0/selectBtn\nclick secretNextBtn");
        // The door goes only on the server, after the player has chosen it. The client still
        // believes in it until the server refuses the entry, and the list must be empty
        // afterwards.
        OnServer(call => call.Get<SecretStages>().Open.Clear());
        Play(
            "sleep 1\nclick nextBtn\nclick enterBtn\nexpect This door has closed\nsleep 0.3\nkey escape\nsleep 0.5\nkey escape\nsleep 0.5"
        );
        Play("key escape\nsleep 0.5\nclick listTab\nexpect No door is open");
    }

    [Fact]
    public void AWindowWithoutAnOpenDoorTakesTheHintFromTheMap()
    {
        OpenMap(Progress, GiveTwoMaps);
        Play("click secretStageBtn\nclick piece001/openBtn\nclick YesButton\nsleep 0.5\nkey escape\nsleep 0.5");
        Assert.True(Map.hud.secretTaklRoot.ActiveSelf);
        // The map's hint stays up while a door is open. Once the door's time is over, opening and
        // closing the window must take the hint away.
        Play("later 61m\nclick secretStageBtn\nsleep 0.5\nkey escape\nsleep 0.5");
        Assert.False(Map.hud.secretTaklRoot.ActiveSelf);
    }

    [Fact]
    public void ADoorThatClosesLeavesTheStageChosenBehindAnother()
    {
        OpenMap(Progress, GiveTwoMaps);
        Play("click secretStageBtn\nclick piece001/openBtn\nclick YesButton\nsleep 1\nlater 30m");
        Play("click createTab\nclick piece002/openBtn\nclick YesButton\nsleep 1");
        var second = Player.playerSceneData.secretStageDatas[1];
        // A door's entry is named by a number of eleven digits: dungeon 2 with stage group 3 would
        // give 2 * 100000 + 3 * 10 = 200030, written 00000200030.
        Play(
            $"click {second.secretDungeonNo * 100000 + second.stageGroupID * 10:00000000000}/selectBtn\nclick secret0/selectBtn"
        );
        // The first door is now more than 61 minutes old and closes; the second is about 31
        // minutes old and stays. The list gets shorter, but the choice must not slip to another
        // door.
        Play("later 31m\nsleep 1\nclick secretNextBtn\nsleep 0.5");
        Assert.Equal(second.secretDungeonNo, Player.playerSceneData.currentSecretStageNO);
    }

    static void GiveTwoMaps(Call call)
    {
        foreach (var map in (int[])[100, 101])
            call.Gifts.Give(eTableType.ITEM, map, call.Tables.GetItemCombineTable(map)!.require_qty);
    }

    [Fact]
    public void TheHeroesLeadBackToTheFriendStepOfASecretStageAndABattleToItsTeamStep()
    {
        OpenMap(Progress, GiveTwoMaps);
        Play(
            "click secretStageBtn\nclick piece001/openBtn\nclick YesButton\nclick secret0/selectBtn\nclick secretNextBtn\nsleep 1"
        );
        // The visit to the heroes starts from the friend step, so the back key must return there
        // and not to the team step before it.
        Play("click nextBtn\nclick teamManagerBtn\nwait teamInform\nsleep 0.5\nkey escape\nwait enterBtn\nsleep 1");
        Assert.Equal(INTERMISSION_STEP.FriendSetting, Step);
        Play("click enterBtn\nwait retryButton 400\nsleep 1\nclick retryButton\nwait GameLoading");
        WaitForMap();
        Assert.Equal(INTERMISSION_STEP.TeamSetting, Step);
    }

    [Fact]
    public void ALinkChoosesTheTab()
    {
        Open("Preparing", progress: Progress);
        // The target must be set before the map is loaded, as the map picks its tab from it on
        // arrival.
        Player.currentRiruVivSceneDetail = MISS_KIM_LINK_SCENE_DETAIL.Scene_WorldMap_Secret;
        Menus.GoTo(SceneName.WorldMap);
        Play("wait listTab\nexpect No door is open");
    }

    [Fact]
    public void TheTextsOfSecretStagesTheMapsBackAndTheTowerFitInKorean()
    {
        // The language counts from the next sign-in, so it is chosen before OpenMap.
        ChooseLanguage("Korean");
        OpenMap(Progress, call => call.Gifts.Give(eTableType.ITEM, 100, 5));
        string[] clicks =
        [
            "secretStageBtn",
            "piece001/openBtn",
            "YesButton",
            "secrets/window/Window/CloseButton",
            "reverseWorldBtn",
            "Button (Giant)",
            "reward001/selectBtn",
            "nextStepBtn",
            "btnGoBack",
            "btnGoBack",
            "reverseWorldBtn",
        ];
        // Each click waits three seconds, so the texts are checked after the window has settled
        // and not while it moves.
        foreach (var name in clicks)
            Play($"click {name}\nsleep 3\ncheck texts");
        Menus.GoTo(SceneName.InfinityTowerInterMission);
        Play(
            "wait enterBtn1\nsleep 1\nexpect 입장\ncheck texts\nclick enterBtn1\nsleep 1\ncheck texts\nclick nextBtn\ncheck texts"
        );
    }
}
