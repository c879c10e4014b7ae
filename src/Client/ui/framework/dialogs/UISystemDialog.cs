using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// The system's dialogs, short messages, wait indicator and masks. It stands over all scenes; before the first scene has created
/// it, nothing is shown.
/// </summary>
public sealed partial class UISystemDialog : UIBasePopupCtrl
{
    /// <summary>Places in <see cref="dialogList"/>.</summary>
    public enum EPopupType
    {
        Popup_OneBtn,
        Popup_TwoBtn,
        Popup_TwoBtnEx,
        Popup_CommonCash,
        Popup_ThreeBtn,
        Max,
    }

    /// <summary>What a dialog says, and what each way out of it does.</summary>
    sealed record Question(EPopupType Kind, string Title, string Text, string Confirm, string Cancel = "")
    {
        public Action? OnConfirm { get; init; }
        public Action? OnCancel { get; init; }
        public Action? OnCross { get; init; }

        /// <summary>The back key.</summary>
        public Action? OnBack { get; init; }

        /// <summary>What comes over it only puts it off.</summary>
        public bool MustBeAnswered { get; init; }

        /// <summary>A task waits for the answer.</summary>
        public bool IsAwaited { get; init; }
    }

    static UISystemDialog? service;

    public static UISystemDialog? instance => service.Alive();

    public override bool CoversEverything => true;

    public Sprite fadeOutUI,
        noTouchSprite;

    /// <summary>Darkens the screen behind a dialog. The touch blocker alone is invisible, so animations play in full light.</summary>
    public SceneObject? dialogShade;
    public UISlideMessage sliderMessage,
        sliderMessageSkill;
    public UIContentsLockImgPopup contentsLockImgPopup;
    public UIDialog oneBtn_Dialog,
        twoBtn_Dialog,
        twoBtn_DialogEx,
        commonCash_Dialog;
    public UIDialogThreeButton threeBtn_Dialog;
    public GameExitPopupCtrl gameExitPopupCtrl;
    public BlackMaskCtrl blackMaskCtrl;
    public WhiteMaskCtrl whiteMaskCtrl;

    UIDialog?[] dialogList => [oneBtn_Dialog, twoBtn_Dialog, twoBtn_DialogEx, commonCash_Dialog, threeBtn_Dialog];
    UIDialog? currentDialog => open == null ? null : dialogList[(int)open.Kind].Alive();

    Question? open;

    /// <summary>They are asked again when those that came over them are answered.</summary>
    readonly Stack<Question> postponed = new();
    bool isNew;

    /// <summary>Sent by every scene that begins anew. An open dialog stays: it waits for its answer.</summary>
    public void PostAwake()
    {
        if (instance == null)
        {
            service = this;
            World.KeepOverLoads(Object);
        }
        Component?[] hidden = [fadeOutUI, sliderMessage, sliderMessageSkill];
        foreach (var one in hidden)
            one.Alive()?.Object.SetActive(false);
        foreach (var dialog in dialogList)
            dialog.Alive()?.Object.SetActive(dialog == currentDialog);
        SetBlocked(open != null);
        if (!IsWaitIndicatorShown)
            delayUI.Object.SetActive(false);
        contentsLockImgPopup.Init();
        blackMaskCtrl.Init();
        whiteMaskCtrl.Init();
        gameExitPopupCtrl.CloseWindow();
        TextInput.EnterTaken = TakeEnter;
    }

    /// <summary>Blocks all touches, also without a dialog.</summary>
    public static void SetNoTouch(bool isShow) => instance?.SetBlocked(isShow);

    /// <summary>An open dialog always blocks: a refused request's screen lifts its own block when the message is already there.</summary>
    void SetBlocked(bool on)
    {
        noTouchSprite.Object.SetActive(on || open != null);
        dialogShade?.SetActive(open != null);
    }

    public static void PlayBeginFadeout() => instance?.fadeOutUI.Object.SetActive(true);

    public static void ShowSlideMessage(GameText text) => Slide(instance?.sliderMessage, text);

    public static void ShowSkillSlideMessage(GameText text) => Slide(instance?.sliderMessageSkill, text);

    static void Slide(UISlideMessage? message, GameText text)
    {
        if (text.ToString() != "")
            message.Alive()?.SetDecMessage(text);
    }

    public static void ContentsLockPopupOpen(UTable_ContentsLock row) => instance?.contentsLockImgPopup.OpenWindow(row);

    /// <summary>
    /// One button. Shown in place of an unanswered one without an action of its own, it keeps that one's.
    /// </summary>
    public static void ShowPopupDialog_One(GameText title, GameText text, GameText button, Action? confirmed = null)
    {
        if (text.Id == MaintenanceText)
            ShowMaintenance(title, button, confirmed);
        else
            instance?.Inform(title.Shown, text.Shown, button.Shown, confirmed);
    }

    /// <summary>The same with the launcher's texts, which are there before the game's tables are.</summary>
    public static void AppString_PopupDialog_One(GameText title, GameText text, GameText button, Action? confirmed = null)
    {
        if (text.Id == MaintenanceText)
            ShowMaintenance(title, button, confirmed);
        else
            instance?.Inform(title.ShownByLauncher, text.ShownByLauncher, button.ShownByLauncher, confirmed);
    }

    /// <summary>What the server refused: the text's id is its result code and 1000.</summary>
    public static void ShowPopupDialog_ErrorCode(int inStringTableID, Action? confirmed = null) =>
        ShowPopupDialog_One(UStringDefine.EStrID.Str_Notification, inStringTableID, UStringDefine.EStrID.Confirm, confirmed);

    public static void ShowPopupDialog_Two(
        GameText title,
        GameText text,
        GameText confirm,
        GameText cancel,
        Action? confirmed = null,
        Action? cancelled = null
    ) => instance?.Ask(new(EPopupType.Popup_TwoBtn, title.Shown, text.Shown, confirm.Shown, cancel.Shown), confirmed, cancelled);

    /// <summary>With room for a longer text.</summary>
    public static void ShowPopupDialog_TwoEX(
        GameText title,
        GameText text,
        GameText confirm,
        GameText cancel,
        Action? confirmed = null,
        Action? cancelled = null
    ) =>
        instance?.Ask(new(EPopupType.Popup_TwoBtnEx, title.Shown, text.Shown, confirm.Shown, cancel.Shown), confirmed, cancelled);

    /// <summary>
    /// For a no that can't be taken back: only its own button says it, while the cross and the back key say yes. Whatever is shown
    /// over it only puts it off, and it does the same to what it is shown over: that may be the only way on.
    /// </summary>
    public static void ShowPopupDialog_Keep(
        GameText title,
        GameText text,
        GameText keep,
        GameText drop,
        Action kept,
        Action dropped
    ) =>
        instance?.Show(
            new(EPopupType.Popup_TwoBtnEx, title.Shown, text.Shown, keep.Shown, drop.Shown)
            {
                OnConfirm = kept,
                OnCancel = dropped,
                OnCross = kept,
                OnBack = kept,
                MustBeAnswered = true,
            }
        );

    /// <summary>Its cross answers nothing; the back key runs the last action.</summary>
    public static void ShowPopupDialog_Three(
        GameText title,
        GameText text,
        GameText left,
        GameText right,
        Action? onLeft,
        Action? onRight,
        Action? onClose = null
    ) =>
        instance?.Show(
            new(EPopupType.Popup_ThreeBtn, title.Shown, text.Shown, left.Shown, right.Shown)
            {
                OnConfirm = onLeft,
                OnCancel = onRight,
                OnBack = onClose,
            }
        );

    /// <summary>With a price, or another amount.</summary>
    public static void ShowPopupDialog_CommonCash(
        GameText title,
        GameText text,
        GameText confirm,
        GameText cancel,
        int imageId,
        int amount,
        Action? confirmed,
        Action? cancelled = null
    )
    {
        instance?.Ask(new(EPopupType.Popup_CommonCash, $"{title}", $"{text}", $"{confirm}", $"{cancel}"), confirmed, cancelled);
        instance?.commonCash_Dialog.Alive()?.Get<UIDialog_CommonCash>()?.SetAmount(imageId, amount);
    }

    /// <summary>A question that it has no part in is only put off: something may wait for the answer.</summary>
    void Inform(string title, string text, string button, Action? confirmed)
    {
        var replacesMessage = open is { Kind: EPopupType.Popup_OneBtn };
        var putsOff = confirmed == null && !replacesMessage;
        if (replacesMessage)
            confirmed ??= open!.OnBack;
        Show(new(EPopupType.Popup_OneBtn, title, text, button) { OnConfirm = confirmed, OnBack = confirmed }, putsOff);
    }

    void Ask(Question question, Action? confirmed, Action? cancelled) =>
        Show(question with { OnConfirm = confirmed, OnCancel = cancelled, OnCross = cancelled, OnBack = cancelled });

    void Show(Question question, bool putsOff = false)
    {
        if (dialogList[(int)question.Kind].Alive() is not { } dialog)
            return;
        if (open != null && (putsOff || open.MustBeAnswered || question.MustBeAnswered))
            postponed.Push(open with { IsAwaited = bWaitPopupDialog });
        if (currentDialog != dialog)
            currentDialog?.Object.SetActive(false);
        open = question;
        isNew = true;
        bWaitPopupDialog |= question.IsAwaited;
        dialog.Object.SetActive(true);
        dialog.Say(question.Title, question.Text, question.Confirm, question.Cancel);
        dialog.Link(OnPushButton_Confirm, OnPushButton_Cancel, OnBtnClosePop);
        SetBlocked(true);
        SetActivePopupID();
    }

    public void OnPushButton_Confirm() => Answer(true, open?.OnConfirm);

    public void OnPushButton_Cancel() => Answer(false, open?.OnCancel);

    /// <summary>The cross of any dialog.</summary>
    public void OnBtnClosePop() => Answer(false, open?.OnCross);

    /// <summary>The dialog is gone before the action runs: that may show the next one.</summary>
    void Answer(bool confirms, Action? then)
    {
        if (currentDialog is not { } dialog)
            return;
        dialog.Object.SetActive(false);
        open = null;
        SetBlocked(false);
        SetReleasePoupID();
        bWaitPopupDialog = false;
        bWaitResultConfirmClick = confirms;
        then?.Invoke();
        if (open == null && postponed.TryPop(out var question))
            Show(question);
    }

    /// <summary>Closes the open dialog without an answer, since what it asks about begins anew.</summary>
    public static void Withdraw()
    {
        instance?.postponed.Clear();
        instance?.Answer(false, null);
    }

    /// <summary>Answers the open question with no, if somebody waits for that answer.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void CancelEvent()
    {
        if (open is { Kind: not EPopupType.Popup_OneBtn, OnBack: { } no })
            Answer(false, no);
    }

    /// <summary>What the back key does: a question is answered with no, a message is read.</summary>
    public override void CloseWindow()
    {
        Answer(open?.Kind == EPopupType.Popup_OneBtn, open?.OnBack);
    }

    public override void OnFrame()
    {
        StepWaitIndicator();
        var wasThere = !isNew;
        isNew = false;
        if (IsWaitIndicatorShown || TextInput.Focused != null || !(Input.Down(Key.Enter) || Input.Down(Key.PadEnter)))
            return;
        // Enter reads a message, but not the one that it has just brought; a question may cost something, and wants its button.
        if (open == null)
            BackKey.CloseNotice();
        else if (wasThere && open.Kind == EPopupType.Popup_OneBtn)
            CloseByEnter();
    }

    void CloseByEnter()
    {
        BackKey.Sound();
        CloseWindow();
    }

    /// <summary>
    /// Enter in an entry closes the dialog that lies over it, or the same message would come again and again; and nothing is sent
    /// twice while the server is asked.
    /// </summary>
    static bool TakeEnter()
    {
        if (instance is not { } dialogs || !dialogs.IsActivePopup())
            return IsWaitIndicatorShown;
        dialogs.CloseByEnter();
        return true;
    }
}
