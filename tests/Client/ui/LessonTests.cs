/*
 * Checks when a tutorial lesson may begin, and that one whose window is missing does not hold the
 * player, using lessons picked from the tutorial condition table.
 */
using Kestrin.Data;

namespace Kestrin.Client.Tests;

public sealed class LessonTests : MenuFixture
{
    static ULocalPlayer Player => ULocalPlayer.Instance;

    /// <summary>
    /// Resets the player before setting the lesson, so nothing carries over from an earlier one.
    /// The condition must match a row, since Find gives null otherwise.
    /// </summary>
    UTable_TutorialCondition Take(Predicate<UTable_TutorialCondition> wanted)
    {
        ULocalPlayer.Reset();
        var lesson = UGameTableManager.Instance.GetTutorialConditionTableList().Find(wanted)!;
        Player.currentTutorialID = lesson.id;
        Player.currentTutorialFlowID = lesson.tutorial_flow;
        return lesson;
    }

    [Fact]
    public void ALessonBeginsOnItsScreenOnly()
    {
        Take(lesson => lesson.id != 2 && lesson.tutorial_start_scene != 1 && lesson.tutorial_condition_type == 7);
        Assert.False(UIBaseCtrl.EnableTutorial());
        Player.loadingToNextSceneMode = UGameDefine.ESceneModeType.Scene_WorldMap;
        Assert.True(UIBaseCtrl.EnableTutorial());
    }

    [Fact]
    public void ALessonWithoutAWindowKeepsNobody()
    {
        ExpectError("has no window tagged");
        var lesson = Take(lesson => lesson.id != 2);
        // Moves on to a flow for which no window is found. The lesson must then stop running, yet
        // still count as started.
        Player.currentTutorialFlowID = lesson.tutorial_flow + 1;
        Assert.True(Dialogs.TutorialCheck());
        Step(0.2);
        Assert.False(Player.isTutorialRunning);
        Assert.Contains(lesson.id, Player.startedTutorialIDList);
    }
}
