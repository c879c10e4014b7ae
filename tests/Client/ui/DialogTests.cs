/*
 * Drives the popup dialogs through the static calls of UISystemDialog and checks which callbacks
 * ran, in what order, and what is left on screen. A test opens dialogs, answers them by a button
 * click or by Dialogs.CloseWindow, which stands for the back key, and compares the recorded
 * answers with those expected. Where a task, a fade or a timer is involved, the world has to be
 * stepped before the result can be seen. The last tests cover the wait indicator and the black
 * mask, which carry state from one call to the next.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class DialogTests : MenuFixture
{
    /// <summary>
    /// Holds the tags in the order the callbacks ran. xUnit makes a new instance for each test
    /// case, so it starts empty.
    /// </summary>
    readonly List<string> answers = [];

    /// <summary>
    /// The tag is added when the returned action runs, not when it is made, so a callback that ran
    /// twice would show twice.
    /// </summary>
    Action Note(string answer) => () => answers.Add(answer);

    void Ask(string text, Action? yes = null, Action? no = null) =>
        UISystemDialog.ShowPopupDialog_Two("Title", text, "Yes", "No", yes, no);

    UIDialog Question => Dialogs.twoBtn_Dialog;

    [Fact]
    public void AnAnswerMayShowTheNextDialog()
    {
        // The second question is opened from inside the first one's click. If the dialog were
        // hidden after the handler had run, the second question would vanish with it, so dialog
        // and touch blocker must both still be active.
        Ask("First", () => Ask("Second", Note("second")));
        Question.confirmButton.Click();
        Assert.True(Question.Object.ActiveSelf && Dialogs.noTouchSprite.Object.ActiveSelf);
        Assert.Equal("Second", Question.descLabel.Text);

        Question.confirmButton.Click();
        Assert.Equal(["second"], answers);
        Assert.False(Question.Object.ActiveSelf || Dialogs.noTouchSprite.Object.ActiveSelf || Dialogs.IsActivePopup());
    }

    [Fact]
    public void TheBackKeySaysNo()
    {
        // Both closings must take the no path: the first opens "Really not?", the second records
        // "no". A closing taken as yes would record "bought".
        Ask("Buy?", Note("bought"), () => Ask("Really not?", null, Note("no")));
        Dialogs.CloseWindow();
        Assert.Equal("Really not?", Question.descLabel.Text);
        Dialogs.CloseWindow();
        // This question has no handlers, so confirming it would add a tag only if a handler of an
        // earlier question had been left behind.
        Ask("Something else?");
        Question.confirmButton.Click();
        Assert.Equal(["no"], answers);
    }

    [Fact]
    public void AMessageThatIsReplacedKeepsItsAction()
    {
        // The first message is replaced without a click, yet "login" must be recorded exactly
        // once. The test leaves open whether that happens on replacement or on closing.
        UISystemDialog.ShowPopupDialog_One("Title", "Back to the login", "OK", Note("login"));
        UISystemDialog.ShowPopupDialog_One("Title", "Something else", "OK");
        Dialogs.CloseWindow();
        Assert.Equal(["login"], answers);
    }

    [Fact]
    public void ANoticePutsAnOpenQuestionOff()
    {
        Ask("Send it again?", Note("again"));
        // The notice hides the question without answering it. Confirming the notice brings the
        // question back with its text and its handler.
        UISystemDialog.ShowPopupDialog_One("Title", "Not so fast", "OK");
        Assert.False(Question.Object.ActiveSelf);
        Dialogs.oneBtn_Dialog.confirmButton.Click();
        Assert.Equal("Send it again?", Question.descLabel.Text);
        Question.confirmButton.Click();
        Assert.Equal(["again"], answers);
        Assert.False(Dialogs.IsActivePopup());
    }

    [Fact]
    public void AQuestionAboutALostRequestOutlivesWhateverComesOverIt()
    {
        UISystemDialog.ShowPopupDialog_Keep("Title", "Send it again?", "Retry", "Leave", Note("again"), Note("left"));
        // This ordinary question is dropped when the notice comes, so "bought" is not among the
        // answers, while the kept question returns.
        Ask("Buy it?", Note("bought"));
        UISystemDialog.ShowPopupDialog_One("Title", "Friend online", "OK", Note("read"));
        Dialogs.oneBtn_Dialog.confirmButton.Click();
        Assert.Equal("Send it again?", Dialogs.twoBtn_DialogEx.descLabel.Text);
        // For a kept question the back key means the first button: "again" is recorded, not
        // "left". A question from Ask takes it as no.
        Dialogs.CloseWindow();
        Assert.Equal(["read", "again"], answers);
        Assert.False(Dialogs.IsActivePopup());
    }

    [Fact]
    public void AQuestionAboutALostRequestOnlyPutsOffWhatItComesOver()
    {
        UISystemDialog.ShowPopupDialog_One("Title", "The battle is over", "OK", Note("lobby"));
        UISystemDialog.ShowPopupDialog_Keep("Title", "Send it again?", "Retry", "Leave", Note("again"), Note("left"));
        // The first closing answers the kept question, the second the message beneath it, hence
        // "again" before "lobby".
        Dialogs.CloseWindow();
        Dialogs.CloseWindow();
        Assert.Equal(["again", "lobby"], answers);

        UISystemDialog.ShowPopupDialog_Keep("Title", "Send it again?", "Retry", "Leave", Note("again"), Note("left"));
        Dialogs.EndSession();
        Assert.False(Dialogs.IsActivePopup());
    }

    [Fact]
    public void AnotherKindOfDialogHidesTheFirst()
    {
        UISystemDialog.ShowPopupDialog_One("Title", "Text", "OK", Note("read"));
        // Unlike a message replaced by its own kind, one hidden by another kind does not run its
        // action: after the Close press neither "read" nor "closed" is recorded.
        UISystemDialog.ShowPopupDialog_Three("Title", "Text", "Left", "Right", Note("left"), Note("right"), Note("closed"));
        Assert.False(Dialogs.oneBtn_Dialog.Object.ActiveSelf);
        Press(UIDialogThreeButton.BUTTON_TYPE.Close);
        Assert.Empty(answers);
        foreach (var side in new[] { UIDialogThreeButton.BUTTON_TYPE.Right, UIDialogThreeButton.BUTTON_TYPE.Left })
        {
            UISystemDialog.ShowPopupDialog_Three("Title", "Text", "Left", "Right", Note("left"), Note("right"));
            Press(side);
        }
        Assert.Equal(["right", "left"], answers);

        // The enum value is the index into the button array, so the two orders must agree.
        void Press(UIDialogThreeButton.BUTTON_TYPE button) => Dialogs.threeBtn_Dialog.eventLinkBtn[(int)button]!.Click();
    }

    [Fact]
    public void ATextThatTheTablesLackIsNamed()
    {
        UISystemDialog.ShowPopupDialog_ErrorCode(999_999);
        Assert.Equal("not found, game string id: 999999", Dialogs.oneBtn_Dialog.descLabel.Text);
    }

    [Fact]
    public void MaintenanceIsToldAfterALookAtTheConfiguration()
    {
        UISystemDialog.ShowPopupDialog_ErrorCode(1168, Note("read"));
        // The dialog does not open at once. The sleep gives work outside the world's steps real
        // time to finish, and the limit of 2000 rounds makes a dialog that stays away fail the
        // test instead of hanging it.
        var dialog = Dialogs.oneBtn_Dialog;
        // There is none here: the way leads back to the start.
        for (var i = 0; i < 2000 && !dialog.Object.ActiveSelf; i++, Thread.Sleep(1))
            Step();
        Assert.StartsWith("The line dropped", dialog.descLabel.Text);
        dialog.confirmButton.Click();
        // Confirming changes the scene instead of running the caller's action, so "read" is not
        // recorded.
        Step(3 * Frame);
        Assert.Equal("Logo", World.Active!.Name);
        Assert.Empty(answers);
    }

    [Theory]
    [InlineData(true, "yes")]
    [InlineData(false, "no")]
    public void ATaskWaitsForTheAnswer(bool confirms, string expected)
    {
        // Both slots now hold the same dialog, so the clicks below reach the question the task
        // opened.
        Dialogs.twoBtn_DialogEx = Question;
        Dialogs.StartTask(UISystemDialog.PopupDialog_Waiting_TwoBtnEX("Title", "Text", "Yes", "No", Note("yes"), Note("no")));
        Step(1);
        Assert.Empty(answers);
        (confirms ? Question.confirmButton : Question.xButton!).Click();
        Step();
        Assert.Equal([expected], answers);
    }

    [Fact]
    public void ATaskDoesNotWaitForTheQuestionThatItsOwnPutOff()
    {
        UISystemDialog.ShowPopupDialog_Keep("Title", "Send it again?", "Retry", "Leave", Note("again"), Note("left"));
        Dialogs.StartTask(UISystemDialog.PopupDialog_Waiting_TwoBtnEX("Title", "Text", "Yes", "No", Note("yes"), Note("no")));
        Step();
        // Cancel answers the task's question. The kept one is still unanswered, and the task must
        // end regardless.
        Dialogs.OnPushButton_Cancel();
        Step();
        Assert.Equal(["no"], answers);
    }

    [Fact]
    public void TheSignOfWorkStaysForAllWhoWait()
    {
        // The push and the on/off switch hold the indicator separately: switching off leaves the
        // push in force until it is popped.
        UISystemDialog.ShowPushDelayUI();
        UISystemDialog.ShowDelayUI(true);
        UISystemDialog.ShowDelayUI(false);
        Assert.True(UISystemDialog.IsWaitIndicatorShown);
        UISystemDialog.ShowPopDelayUI();
        Assert.False(UISystemDialog.IsWaitIndicatorShown);

        // One that nobody takes away. It would only flash if it were seen at once.
        UISystemDialog.ShowPushDelayUI();
        Step();
        Assert.False(Dialogs.delayUI.IsVisible);
        World.Step(20);
        Assert.True(Dialogs.delayUI.IsVisible);
        UISystemDialog.ShowDelayUI(true);
        World.Step(10.1);
        Assert.False(UISystemDialog.IsWaitIndicatorShown);
        // By now the forgotten push has lapsed. If it still counted, the indicator would stay on
        // after this pair.
        UISystemDialog.ShowDelayUI(true);
        UISystemDialog.ShowDelayUI(false);
        Assert.False(UISystemDialog.IsWaitIndicatorShown);
    }

    [Fact]
    public void AMaskFadesOutOnceEvenAfterASceneHasHiddenIt()
    {
        var mask = Dialogs.blackMaskCtrl;
        mask.StartFadeOut();
        Assert.False(mask.rootWindow.ActiveSelf);
        mask.StartTask(mask.StartFadeIn());
        Step(0.1);
        Dialogs.PostAwake();
        // The fade-in was cut short, yet the fade-out starts from full alpha. Halfway, at 0.05,
        // alpha must be near the middle, which a fade-in still running would upset.
        mask.StartFadeOut();
        Assert.Equal(1, mask.maskSprite.Alpha);
        Step(0.05);
        Assert.InRange(mask.maskSprite.Alpha, 0.3f, 0.7f);
        Step(0.1);
        Assert.False(mask.rootWindow.ActiveSelf || mask.IsVisible);
    }
}
