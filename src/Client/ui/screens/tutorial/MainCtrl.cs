using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Tutorial;

/// <summary>
/// The tutorial of the menus: it dims a screen, talks, and lets the player use one control only. The player's current row of the flow
/// lasts over a change of screens; the next screen opens this window again.
/// </summary>
public sealed partial class MainCtrl : UIBaseCtrl
{
    /// <summary>A row's enable_button_event.</summary>
    public enum TOUCH_EVENT_TYPE
    {
        /// <summary>The box goes on by itself.</summary>
        Disable,

        /// <summary>The real control gets the click.</summary>
        Enable,
    }

    /// <summary>Above the top bar and all windows, below the dialogs.</summary>
    public const int TUTORIAL_CAM_ORIGINAL_DEPTH = 50;

    /// <summary>The step that tells the server that a tutorial is over.</summary>
    public const int TUTORIAL_STEP_END_MARK = -1;

    /// <summary>
    /// Seconds for which a control may be missing. Then the server has probably refused what leads to it: the player is offered to
    /// skip, and may also try again or go back.
    /// </summary>
    const float Patience = 3;

    const float TalkDelay = 0.1f,
        DimOverCutscene = 0.01f;

    public Camera tutorialCamera;
    public SceneObject root,
        viewRoot,
        talkRoot;

    /// <summary>Keeps touches off everything that the tutorial doesn't point at.</summary>
    public SceneObject blocker;
    public Widget blackBG;
    public Color originalColor;
    public Button nextBtn;

    // Left and right.
    public SceneObject[] talkNameBG;
    public Label[] talkNameLabel;

    /// <summary>Figures beside the talk, by the names that the rows use.</summary>
    public SceneObject[] charList;

    /// <summary>
    /// At the lower edge; at the upper one for rows that point at something below; and right of the hero who is carried from there to
    /// the tag place.
    /// </summary>
    public SceneObject[] talkPosition;
    public Label talkLabel;
    public Typewriter talkTypewriter;

    public Button skipBtn,
        skipConfirmBtn,
        skipConfirmCancelBtn;
    public SceneObject skipConfirmRoot;
    public Label endTextLabel;

    UTable_TutorialFlow currentTutorialFlowTable = new();

    /// <summary>The last step is saved when the player's current tutorial is already the next one.</summary>
    int recordTutorialID;

    /// <summary>The row is on the screen. Between two rows a second click finds nothing to end.</summary>
    public bool IsShowingStep { get; private set; }

    /// <summary>The player may use everything, also the back key, to find the control again.</summary>
    public bool IsControlMissing { get; private set; }

    UTable_TutorialFlow Row => currentTutorialFlowTable;
    bool Forwards => (TOUCH_EVENT_TYPE)Row.enable_button_event != TOUCH_EVENT_TYPE.Disable;
    bool LeavesScreen => Row.switch_scene is 1 or 2;

    public override void OnCreated()
    {
        handAnimation.Object.SetActive(false);
        tutorialCamera.Depth = TUTORIAL_CAM_ORIGINAL_DEPTH;
        Object.Add<AfterFit>().Fitted = FollowTarget;
        EnableDialogs();
        recordTutorialID = Player.currentTutorialID;
        World.Find<HUDCtrl>()?.isActiveLobbyContent = true;
        OnBtnSkipClose();
        if (Tables.GetTutorialConditionTable(recordTutorialID) is { } tutorial)
        {
            endTextLabel.Text = tutorial.GetTutorialEndText();
            World.Find<UISystemMessage_Tutorial>()?.endTextLabel.Text = tutorial.GetTutorialGuideEndText();
        }
        viewRoot.SetActive(false);
        StartTask(nameof(DelayTimeCheck));
    }

    static void EnableDialogs() => World.FindByTag("UI Root (Dialog)")?.Below<UICamera>()?.Enabled = true;

    // --- showing a row ---

    IEnumerator DelayTimeCheck()
    {
        IsShowingStep = false;
        HideAllEventBtn();
        HideCopies();
        talkRoot.SetActive(false);
        skipBtn.Object.SetActive(false);
        if (Tables.GetTutorialFlowTable(Player.currentTutorialFlowID) is not { } row)
        {
            Log.Error($"The tutorial {recordTutorialID} has no row {Player.currentTutorialFlowID}");
            Finish();
            World.Destroy(root);
            yield break;
        }
        currentTutorialFlowTable = row;
        if (row.HasTarget)
            yield return ReadyToEventBtn();
        if (row.HasTarget || viewRoot.ActiveSelf)
            yield return Wait.Seconds(row.guide_delay_time);
        viewRoot.SetActive(true);
        StartTutorial();
    }

    IEnumerator ReadyToEventBtn()
    {
        var since = Clock.RealTime;
        while (TutorialTargets.Find(Row.next_step_condition) == null)
        {
            if (Clock.RealTime - since > Patience)
            {
                IsControlMissing = true;
                skipBtn.Object.SetActive(true);
                viewRoot.SetActive(false);
                blocker.SetActive(false);
            }
            yield return null;
        }
        IsControlMissing = false;
        blocker.SetActive(true);
    }

    void StartTutorial()
    {
        IsShowingStep = true;
        UGameplayInfo.CloseChat();
        SetCurrentTutorialFlow();
        SetTalkName();
        SetGuideBox();
        RestartTask(nameof(SetTalk));
        SetNextEventBtn();
        if (Row.HasCutscene)
        {
            talkRoot.SetActive(false);
            UCutSceneManager.Instance.LoadCutScene(Row.cutscene_scene, Row.cutscene_section, false);
        }
        blackBG.Color = Row.HasCutscene ? originalColor with { A = DimOverCutscene } : originalColor;
        CheckSkip();
    }

    void SetTalkName()
    {
        foreach (var (side, plate) in talkNameBG.Index())
        {
            var speaks = Row.HasFigure && Row.IsFigureLeft == (side == 0);
            plate.SetActive(speaks);
            talkNameLabel[side].Text = speaks ? Tables.GetGameStringTableText(Row.title_string) : "";
        }
        foreach (var figure in charList)
            figure.SetActive(figure.Name == (Row.IsFigureLeft ? Row.img_left : Row.img_right));
    }

    IEnumerator SetTalk()
    {
        talkLabel.Text = "";
        if (Row.note_string == 0)
            yield break;
        talkTypewriter.Finish();
        talkLabel.Text = Tables.GetGameStringTableText(Row.note_string);
        talkLabel.Enabled = false;
        yield return Wait.Seconds(TalkDelay);
        talkTypewriter.Restart();
        talkLabel.Enabled = true;
    }

    void SetNextEventBtn() => nextBtn.Object.SetActive(!Row.HasTarget || !Forwards);

    // --- going on ---

    /// <summary>Of the talk box, and of whatever else completes a row: a hero that was placed, a cut-scene's end.</summary>
    public void OnBtnNextTutorial()
    {
        if (!IsShowingStep)
            return;
        IsShowingStep = false;
        if (Player.currentTutorialID == (int)TUTORIAL_ID.ConditionTutoFourStarHeroSummon && LeavesScreen)
        {
            // The summon's film waits for this, and opens the window again when its heroes come.
            Player.currentTutorialFlowID = Row.next_step_id;
            Player.isTutorialRunning = false;
            World.Destroy(root);
        }
        else
            GoOn(closes: false);
    }

    public void OnCutsceneLeft()
    {
        if (Row.HasCutscene)
            OnBtnNextTutorial();
    }

    /// <summary>Of the guide's boxes: the real control gets the click.</summary>
    public void OnBtnGuideEvent()
    {
        if (!Forwards)
        {
            OnBtnNextTutorial();
            return;
        }
        if (!IsShowingStep)
            return;
        IsShowingStep = false;
        if (LeavesScreen && Row.next_step_id != 0)
        {
            // A screen that is loaded already looks for the tutorial within the click, and must find the next row and no window.
            GoOn(closes: true);
            ClickTarget();
            return;
        }
        ClickTarget();
        GoOn(closes: false);
    }

    void ClickTarget()
    {
        if (originalButton.Lives())
            originalButton.Click();
        else
            originalToggle.Alive()?.OnClick();
    }

    void GoOn(bool closes)
    {
        var isLast = Row.next_step_id == 0;
        if (isLast)
            Finish();
        else
            Player.currentTutorialFlowID = Row.next_step_id;
        UpdateTutorialSave();
        if (isLast || closes)
            World.Destroy(root);
        else
            RestartTask(nameof(DelayTimeCheck));
    }

    void UpdateTutorialSave()
    {
        if (Row.tutorial_step != 0 && !Player.HasSavedTutorialId(Row.tutorial_step))
            Save(Row.tutorial_step);
    }

    void Save(int step) => UGameProtocol.instance.RequestTutorialUpdate(null, null, recordTutorialID, step, false);

    void Finish()
    {
        KestrinLogAPI.TutorialEnd(Player.currentTutorialID);
        Player.EndTutorialAndSetNextTutorial();
        EnableDialogs();
        Player.isShowSystemMessageToTutorialEnd = true;
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.systemMessageManager.TutorialEndCheckSystemMessage();
    }

    // --- skipping ---

    /// <summary>The first tutorials and the way out of a battle can't be skipped, unless their control is missing.</summary>
    void CheckSkip() =>
        skipBtn.Object.SetActive(
            Row.HasTarget && Target == null
                || Player.currentTutorialID > (int)TUTORIAL_ID.InGame_3 && !TutorialTargets.LeavesBattle(Row.next_step_condition)
        );

    public void OnBtnSkip() => AskToSkip(true);

    public void OnBtnSkipClose() => AskToSkip(false);

    void AskToSkip(bool asks)
    {
        skipConfirmRoot.SetActive(asks);
        UCutSceneManager.Instance.IsSkipPopup = asks;
    }

    public void OnConfirmSkip()
    {
        Save(TUTORIAL_STEP_END_MARK);
        Finish();
        UCutSceneManager.Instance.UnLoadCutScene();
        AskToSkip(false);
        World.Destroy(root);
    }
}
