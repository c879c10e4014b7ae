/*
 * Runs the window between two waves, from the server's report of a clear to the player's choice
 * and its answer. Make resets the window and fills it; the reveal of the rewards then starts the
 * countdown and opens the choice. A button, the end of the countdown or the final wave's timer
 * leads to Choose, which asks the server, and the answer leads to PlayOn, ShowResult or a reopened
 * choice. Two flags guard this path: enableGoAndStop refuses a choice that comes too early, and
 * isSelectedGoAndStop a second one. CountDownAnimationCall passes the clip's events on to the
 * window.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.GoAndStop.InGame.Confirm;

/// <summary>After a cleared wave: what the run has gathered, and the choice between playing on and taking it home.</summary>
public sealed partial class MainCtrl : WavePanel
{
    /// <summary>Percent from which a wave's multiple is a jackpot.</summary>
    const int JackpotMultiple = 200;

    /// <summary>
    /// Also the number of CountDown events the clip has to send for the label to reach 0.
    /// </summary>
    const int CountDownSteps = 10;

    const string WAVE_NUMBER_IMG_NAME = "UI_GoandStop_Confirm_Bonus_",
        COUNTDOWN_ANI_NAME = "UI_Animation_GoAndStop_TimeCount",
        INTRO_ANI_NAME = "UI_Animation_GoAndStop_Intro",
        RESULT_ANI_NAME = "UI_Animation_GoAndStop_Result",
        JackpotClip = "UI_Animation_GoAndStop_Jackpot";

    public ClipPlayer animationRoot,
        countDownAni,
        jackpotValueRoot;
    public Button goBtn,
        stopBtn,
        jackpotBtn;
    public Label currentWaveLabel,
        stopDescLabel,
        goAndJackpotDescLabel,
        timeCountLabel,
        jackpotValueLabel;
    public Sprite mutipleSprite;
    public SceneObject jackPotImg,
        fireWorkEffect;

    /// <summary>The team on the stage, by place.</summary>
    public UICharacterStatInform[] heroes;

    int countDown = CountDownSteps;

    /// <summary>Choices are taken, once the rewards have been shown. Until then the buttons look it.</summary>
    bool enableGoAndStop
    {
        get;
        // Sets the buttons along with the value. The value itself is still checked on a choice,
        // since the countdown's end arrives without a button.
        set
        {
            field = value;
            foreach (var button in (Button[])[goBtn, stopBtn, jackpotBtn])
                button.IsEnabled = value;
        }
    }

    public StageWaveEndRes? ClearServerData { get; private set; }

    /// <summary>A choice is made, or on its way to the server.</summary>
    public bool isSelectedGoAndStop { get; private set; }
    /// <summary>
    /// Set by ForceStop and taken back if the request fails.
    /// </summary>
    public bool isSelectedStop { get; private set; }

    /// <summary>
    /// Without server data the wave counts as one without a jackpot.
    /// </summary>
    int Multiple => ClearServerData?.Multiple ?? WaveRun.NoJackpot;
    bool IsJackpot => Multiple >= JackpotMultiple;

    static UInGamePlayerData? Run => UInGamePlayerData.instance;
    static UGamePlayInfo_GoAndStop? Battle => UGameplayInfo.instance as UGamePlayInfo_GoAndStop;

    public void Make(StageWaveEndRes serverData)
    {
        // The last wave's jackpot may still be on its way to the screen.
        StopAllTasks();
        // Tasks and delayed calls are stopped separately: StartJackPotAni is a task, while
        // ActiveJackpotValue and ForceStop are calls.
        CancelCalls();
        // Must come before the steps below, which read the rewards and the multiple from it.
        ClearServerData = serverData;
        goldMonsterGetEffect.SetActive(false);
        rubyMonsterGetEffect.SetActive(false);
        Battle?.gameplayHUD?.isEnableGameplayTime = false;
        Battle?.gameplayHUD?.SetHideDefaultUI(EPanelLock.Result, true);
        enableGoAndStop = false;
        UGameStatices.Play2DSound(ESoundID.Guild_CreateDone);
        SetShow(true);
        timeCountLabel.Object.SetActive(false);
        countDownAni.Sample(COUNTDOWN_ANI_NAME, 0);
        fireWorkEffect.SetActive(false);
        jackPotImg.SetActive(false);
        UpdateAnimation(INTRO_ANI_NAME);
        // Pairs each figure with a place of the party and stops at the shorter of the two. Without
        // a run each gets the id 0.
        foreach (var (figure, slot) in heroes.Zip(WaveRun.Places))
            figure.SetCharacterStatByUID(Run?.enterInGameplayPartySet[slot] ?? 0);
        // Starts the reveal, whose first wait leaves the rest of this method time to finish before
        // the choice opens.
        MakeRewardSlot();
        UpdateWaveCount();
        UpdateWaveMultiple();
        CheckJackpot();
        SetBonusMonster();
        // Has to follow CheckJackpot, which switches on one of the buttons that the final wave
        // hides.
        CheckFinal();
        CheckBonusMonsterWidgetAlpha();
        Run?.nextTeamMainCtrl?.SetShow(false);
        WaveReports.WaveEnd(WaveReports.End.Cleared, serverData.Rewards, WaveReports.UsedSkills());
    }

    public void UpdateAnimation(string clip) => animationRoot.Replay(clip);

    public void UpdateWaveCount() => currentWaveLabel.Text = $"{Player.currentWaveCount:00}";

    public void UpdateWaveMultiple()
    {
        // The division drops the remainder, so a multiple of 250 takes the image that ends in 2.
        // From 200 on it is also drawn a third larger.
        mutipleSprite.SpriteName = $"{WAVE_NUMBER_IMG_NAME}{Multiple / 100}";
        mutipleSprite.Transform.LocalScale = new(IsJackpot ? 4 / 3f : 1);
    }

    public void CheckJackpot()
    {
        // One of the two buttons takes the other's place, so a jackpot wave offers no plain go
        // button.
        goBtn.Object.SetActive(!IsJackpot);
        jackpotBtn.Object.SetActive(IsJackpot);
        jackpotValueRoot.Object.SetActive(false);
        goAndJackpotDescLabel.Text = Tables.GetGameStringTableText(IsJackpot ? TextKey.CarollDescJackpot : TextKey.CarollDescGo);
        if (!IsJackpot)
            return;
        jackpotValueLabel.Text = $"x{Multiple}%";
        // Comes about half a second after the jackpot image, which appears 0.5 + 2 seconds into
        // the reveal. It is called by name so that ShowResult can cancel it.
        CallLater(nameof(ActiveJackpotValue), 3);
    }

    public void ActiveJackpotValue()
    {
        jackpotValueRoot.Object.SetActive(true);
        jackpotValueRoot.Replay(JackpotClip);
    }

    IEnumerator StartJackPotAni()
    {
        yield return Wait.Seconds(2);
        // Checked after the wait, as the player may have chosen or the window closed in the
        // meantime.
        if (isSelectedGoAndStop || !IsShown)
            yield break;
        jackPotImg.SetActive(true);
        UGameStatices.Play2DSound(ESoundID.CarollBattle_00);
    }

    public void CheckFinal()
    {
        var isFinal = WaveRun.IsFinalWave;
        stopDescLabel.Text = Tables.GetGameStringTableText(isFinal ? TextKey.CarollStopDesc_01 : TextKey.CarollStopDesc_00);
        if (!isFinal)
            return;
        foreach (var choice in (Component[])[goBtn, stopBtn, jackpotBtn, countDownAni, goAndJackpotDescLabel])
            choice.Object.SetActive(false);
        // It no longer explains a button, but stands alone.
        stopDescLabel.Pivot = Pivot.Center;
        stopDescLabel.Width = 600;
        stopDescLabel.Transform.LocalPosition = countDownAni.Transform.LocalPosition;
        // There is nothing to choose after the final wave, so the run is stopped by itself after
        // two seconds.
        CallLater(nameof(ForceStop), 2);
    }

    // --- the countdown ---

    public void StartCountDown()
    {
        // The final wave has no choice to time, and skips the monsters' effects along with the
        // ring.
        if (WaveRun.IsFinalWave)
            return;
        countDown = CountDownSteps;
        timeCountLabel.Text = $"{countDown}";
        timeCountLabel.Object.SetActive(true);
        countDownAni.Replay(COUNTDOWN_ANI_NAME);
        BonusMonsterGetEffect();
    }

    public void CountDown()
    {
        // Counts down before it writes: StartCountDown has shown 10, so the first event shows 9
        // and the tenth 0.
        timeCountLabel.Text = $"{--countDown}";
        UGameStatices.Play2DSound(ESoundID.CarollBattle_02);
    }

    /// <summary>
    /// Letting the time run out counts as stopping. The checks in OnBtnStop ignore it if a choice
    /// has already been made.
    /// </summary>
    public void CountDowndEnd() => OnBtnStop();

    // --- the choice ---

    public void OnBtnGo()
    {
        if (enableGoAndStop && !isSelectedGoAndStop)
            Choose(isGo: true);
    }

    public void OnBtnStop()
    {
        if (enableGoAndStop && !isSelectedGoAndStop)
            ForceStop();
    }

    /// <summary>
    /// Skips the checks of OnBtnStop, so that the final wave's timer can stop the run without a
    /// button.
    /// </summary>
    public void ForceStop()
    {
        isSelectedStop = true;
        fireWorkEffect.SetActive(true);
        RestartTask(nameof(ResultSoundFirework));
        Choose(isGo: false);
    }

    void Choose(bool isGo)
    {
        // Set before the request, so that a second press while the answer is awaited sends
        // nothing. The countdown stops for the same reason: its end would count as a choice.
        isSelectedGoAndStop = true;
        countDownAni.Stop();
        UGameProtocol.instance.RequestGoAndStopConfirm(OnResponseGoAndStopSuccess, OnResponseGoAndStopFail, isGo);
    }

    /// <summary>
    /// The first sound comes after 2.5 to 3.5 seconds. The loop has no end of its own: a failed
    /// request stops it, and so does the next Make.
    /// </summary>
    IEnumerator ResultSoundFirework()
    {
        yield return Wait.Seconds(1.5);
        while (true)
        {
            yield return Wait.Seconds(Rng.Float(1, 2));
            UGameStatices.Play2DSound((ESoundID)Rng.Int((int)ESoundID.CarollBattle_03, (int)ESoundID.CarollBattle_08 + 1));
        }
    }

    void OnResponseGoAndStopSuccess(object answer)
    {
        // Kept for the next wave, until SelectItemAni puts it back after that wave's clear.
        Player.goAndStopJackPotMultipleValue = Multiple;
        // The server's answer decides, not the button: any answer that does not continue the run
        // shows the result.
        if (answer is StageWaveGoOrStopRes { IsContinueNextWave: true } next)
            PlayOn(next);
        else
            ShowResult();
        Battle?.IsCalledClear = false;
    }

    void PlayOn(StageWaveGoOrStopRes next)
    {
        Player.goAndStopStageToken = next.NewToken;
        Player.currentWaveCount++;
        Player.currentGoCount++;
        Player.goAndStopWaveHistory.Add(next.NextWaveLevel);
        // Emptied before each entry, so this list holds just the coming wave's level while the
        // other keeps the whole run.
        Player.goAndStopWaveHistoryDescOnly.Clear();
        Player.goAndStopWaveHistoryDescOnly.Add(next.NextWaveLevel);
        Battle?.StartNextScene();
        SetShow(false);
        // Released for the next wave's choice, as Make does not reset it.
        isSelectedGoAndStop = false;
    }

    void ShowResult()
    {
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.pvp_VictoryBGM_ID, isLoop: false);
        Player.netPlayerData.isHasMail = true;
        Run?.IsGameplayOver = true;
        // A jackpot only pays in a next wave.
        CancelCalls(nameof(ActiveJackpotValue));
        // Cancelling the call is not enough, as the value and the image may already be on the
        // screen.
        jackpotValueRoot.Object.SetActive(false);
        jackPotImg.SetActive(false);
        UpdateAnimation(RESULT_ANI_NAME);
        WaveReports.RunEnd(WaveReports.End.Cleared, ClearServerData?.Rewards ?? []);
    }

    /// <summary>The choice is open again, also after the last wave, where it had no button.</summary>
    void OnResponseGoAndStopFail(object code)
    {
        isSelectedGoAndStop = isSelectedStop = false;
        fireWorkEffect.SetActive(false);
        StopTask(nameof(ResultSoundFirework));
        // The final wave had hidden it. The countdown stays stopped, so the next try waits for the
        // player.
        stopBtn.Object.SetActive(true);
        // The server knows no such run any more, so no choice would ever be taken.
        if (code is ResultCode.eSTAGE_TOKEN_NOT_MATCHING)
            StartTask(LeaveAfterDialog());
    }

    IEnumerator LeaveAfterDialog()
    {
        // Waits a frame before the first look, which gives the dialog time to open, and then until
        // no popup is left.
        do yield return null;
        while (GetActivePopup() != null);
        OnBtnGoAndStopLobby();
    }

    public void OnBtnMainLobby() => Battle?.LeaveTo(UPlayerSceneData.EReturnLobbyType.Lobby);

    public void OnBtnGoAndStopLobby() => Battle?.LeaveTo(UPlayerSceneData.EReturnLobbyType.GoAndStopLobby);
}

/// <summary>Takes the events of the countdown's clip.</summary>
public sealed class CountDownAnimationCall : UIBaseCtrl
{
    /// <summary>For clips that bring the ring in before it runs. The countdown itself begins with the first step.</summary>
    public void IntroEnd() { }

    /// <summary>
    /// The clip's events arrive on this component, so it looks up the window above it; without one
    /// the event is dropped.
    /// </summary>
    public void CountDown() => Above<MainCtrl>()?.CountDown();

    public void CountDownEnd() => Above<MainCtrl>()?.CountDowndEnd();
}
