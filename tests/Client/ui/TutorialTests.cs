/*
 * Checks when a tutorial may begin and what becomes of one whose window is missing. Take resets
 * the player and makes the first matching tutorial row the current one; the tests then ask whether
 * it starts.
 */
using Kestrin.Data;

namespace Kestrin.Client.Tests;

public sealed class TutorialTests : MenuFixture
{
    static ULocalPlayer Player => ULocalPlayer.Instance;

    UTable_TutorialCondition Take(Predicate<UTable_TutorialCondition> wanted)
    {
        ULocalPlayer.Reset();
        var tutorial = UGameTableManager.Instance.GetTutorialConditionTableList().Find(wanted)!;
        Player.currentTutorialID = tutorial.id;
        Player.currentTutorialFlowID = tutorial.tutorial_flow;
        return tutorial;
    }

    [Fact]
    public void ATutorialBeginsOnItsScreenOnly()
    {
        Take(tutorial => tutorial.id != 2 && tutorial.tutorial_start_scene != 1 && tutorial.tutorial_condition_type == 7);
        Assert.False(UIBaseCtrl.EnableTutorial());
        // Only the scene being loaded changes between the two checks, so it alone decides.
        Player.loadingToNextSceneMode = UGameDefine.ESceneModeType.Scene_WorldMap;
        Assert.True(UIBaseCtrl.EnableTutorial());
    }

    [Fact]
    public void ATutorialWithoutAWindowKeepsNobody()
    {
        ExpectError("has no window tagged");
        var tutorial = Take(tutorial => tutorial.id != 2);
        // A flow one past the tutorial's first leads to the expected error; the tutorial must then
        // end and count as started, or the player would be stuck in it.
        Player.currentTutorialFlowID = tutorial.tutorial_flow + 1;
        Assert.True(Dialogs.TutorialCheck());
        Step(0.2);
        Assert.False(Player.isTutorialRunning);
        Assert.Contains(tutorial.id, Player.startedTutorialIDList);
    }
}
