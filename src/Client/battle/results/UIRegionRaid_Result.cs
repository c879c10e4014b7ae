/*
 * Takes a region raid from its end to its result screen. A give-up, a time-out or another state
 * change reaches OnChangeState, whose complete state hides the battle and sends the end request.
 * StageEnd takes the reply into fields and logs the outcome, ProtocolError takes a refusal, and
 * both hand over to the coroutine that counts the score up. The coroutine reads those fields as it
 * runs, so they must be filled before CountUp. IsReported is the latch: while it is set,
 * OnChangeState ignores further calls.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.UPlayerSceneData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The end of a region raid, however it came: reports the damage, counts it up and shows what it has earned.</summary>
public sealed class UIRegionRaid_Result : RaidResult
{
    public enum EStageResultState
    {
        EState_Inactive,
        EState_Move,
        EState_Complete,
        EState_Max,
    }

    /// <summary>
    /// The count takes this long whatever the score: 500,000 shows 125,000 after half a second.
    /// </summary>
    const float CountSeconds = 2;
    const int DragonCrystalItem = 70;

    public Label regionRaidDamageScoreText,
        regionRaidBestDamageScoreText,
        dragonSetCountLabel;
    public SceneObject obj_NewHighScore;

    /// <summary>
    /// Set before the request goes out and read when the reply comes, to choose the end type.
    /// </summary>
    bool isStageGiveUp;
    /// <summary>
    /// Stays 0 until a reply arrives, so after a refusal the count ends on its first pass.
    /// </summary>
    long currentRoundScore;
    int reward_DragonCrystalCount,
        log_befDragonCrystalCount,
        operationEventRewardCount;

    public static bool bUserCanGiveup { get; set; }
    public static bool bTimeOver { get; set; }
    /// <summary>
    /// Starts on EState_Max so that the first change, even to EState_Inactive, isn't dropped as a
    /// repeat.
    /// </summary>
    public EStageResultState State { get; private set; } = EStageResultState.EState_Max;

    static long Best => Player.playerSceneData.regionRaidHighDamageScore;

    public override void OnCreated()
    {
        goLobbyButton.Clicked.Set(GoLobby);
        goRetryButton.Clicked.Set(RetryStage);
    }

    public override void OnDestroyed()
    {
        // These are static and outlive the screen; a bTimeOver left set would make the next raid's
        // OnTimeOver return at once.
        bUserCanGiveup = false;
        bTimeOver = false;
    }

    public void OnChangeState(EStageResultState newState, bool isForceUpdate)
    {
        // Force overrides only the check for a repeated state; a raid that is already reported
        // stays closed to forced calls, too.
        if (IsReported || !isForceUpdate && newState == State)
            return;
        Reset(isShown: newState != EStageResultState.EState_Inactive);
        if (newState == EStageResultState.EState_Complete)
            OnActiveResult_Complete();
        else if (newState == EStageResultState.EState_Move)
            Get<Clear_MoveCtrl>()?.OnActive();
        // Written last, so the steps above still see the former state; IsReported, not State,
        // blocks a second report meanwhile.
        State = newState;
    }

    public override void OnInactive()
    {
        base.OnInactive();
        obj_NewHighScore.SetActive(false);
        regionRaidDamageScoreText.Text = "0";
        regionRaidBestDamageScoreText.Text = "0";
        dragonSetCountLabel.Text = "0";
    }

    public void OnGiveUp()
    {
        isStageGiveUp = true;
        OnChangeState(EStageResultState.EState_Complete, true);
    }

    public void OnTimeOver()
    {
        if (bTimeOver)
            return;
        bTimeOver = true;
        UIStageFailCtrl.EndAlarm();
        OnChangeState(EStageResultState.EState_Complete, false);
    }

    void OnActiveResult_Complete()
    {
        HideBattle();
        ProcessConditionPage();
    }

    void ProcessConditionPage()
    {
        IsReported = true;
        // Read before the request, so that the log gets the balance from before the rewards.
        log_befDragonCrystalCount = Player.playerWallet.GetUserReource(EWalletType.DragonCrystal);
        UGameProtocol.instance.Req_StageDragonRaidEndReq(StageEnd, ProtocolError);
    }

    void StageEnd(object? response)
    {
        // A reply can arrive after the screen is gone; then nothing is stored, logged or shown.
        if (response is not StageDragonRaidEndRes answer || !this.Lives())
            return;
        // Takes the first matching reward only, and 0 when there is none.
        reward_DragonCrystalCount = answer.Rewards.Find(reward => reward.ItemID == DragonCrystalItem)?.ItemQty ?? 0;
        currentRoundScore = answer.Slayer.DamagePoint;
        operationEventRewardCount = EventMoneyIn(answer.Rewards);
        // Giving up fells the leader, which must not make it a defeat.
        var end =
            isStageGiveUp ? END_TYPE.Stage_GiveUp
            : IsStageFail ? END_TYPE.Stage_Fail
            : END_TYPE.Stage_Clear;
        RegionRaidReports.Ended(end, answer.Slayer, log_befDragonCrystalCount);
        regionRaidBestDamageScoreText.Text = $"{Best:N0}";
        CountUp();
    }

    /// <summary>The screen counts to 0 and offers its buttons, behind the refusal's dialog.</summary>
    void ProtocolError()
    {
        if (this.Lives())
            CountUp();
    }

    void CountUp()
    {
        ShowSections(true);
        RestartTask(nameof(Cor_RewardCalulation));
    }

    IEnumerator Cor_RewardCalulation()
    {
        PlayScoreAnimation();
        // Starts the count shortly before the animation ends: a clip of 1 second gives 0.9, and no
        // clip gives no wait.
        yield return Wait.Seconds(0.9 * (animResultScore.Clips.FirstOrDefault()?.Length ?? 0));
        for (var time = 0f; ; time += (float)Clock.Delta)
        {
            // The cap at 1 makes the last value the score itself, which lets the loop end however
            // long a frame took.
            var shown = (long)(Math.Min(1.0, time / CountSeconds) * currentRoundScore);
            regionRaidDamageScoreText.Text = $"{shown:N0}";
            // Pulses again only once the last pulse is over, else each frame would restart it.
            if (obj_NewHighScore.ActiveSelf && regionRaidDamageScoreText.Get<TweenScale>() is not { Enabled: true })
                Pulse(regionRaidDamageScoreText);
            // Only a higher score is a record; equalling the best doesn't show the mark.
            obj_NewHighScore.SetActive(shown > Best);
            if (shown >= currentRoundScore)
                break;
            yield return null;
        }
        if (obj_NewHighScore.ActiveSelf)
            Pulse(regionRaidDamageScoreText);
        // The buttons come half a second after the count either way: 0.25 + 0.25 with an event
        // reward, 0.5 without.
        yield return Wait.Seconds(operationEventRewardCount > 0 ? 0.25 : 0.5);
        dragonSetCountLabel.Text = $"x {reward_DragonCrystalCount:N0}";
        Pulse(dragonSetCountLabel);
        if (operationEventRewardCount > 0)
        {
            ShowEventReward(operationEventRewardCount);
            Pulse(eventRewardCount);
            yield return Wait.Seconds(0.25);
        }
        SlideIn(tweenPosButtonGroupComplete);
    }

    static void Pulse(Label label)
    {
        // Reuses the label's tween, which is also the one that the counting loop checks.
        var pulse = label.Object.GetOrAdd<TweenScale>();
        pulse.From = new Vector3(1.3f);
        pulse.To = Vector3.One;
        pulse.Duration = 0.25f;
        pulse.RealTime = false;
        pulse.Replay();
    }

    public static void GoLobby() => StageResult.Leave(EReturnLobbyType.World);

    public static void RetryStage() => StageResult.Leave(EReturnLobbyType.Retry);
}
