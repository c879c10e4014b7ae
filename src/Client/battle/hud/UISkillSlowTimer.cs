/*
 * Meters the slow motion of skill aiming. StartSkillSlowTime slows the game and drains
 * currentSlowTime frame by frame; EndSkillSlowTime restores the speed and lets it refill. Draining
 * and refilling are separate named tasks that change the same field, so starting one stops the
 * other. The state tells which task a skill tooltip has to halt and later restart. When the budget
 * runs out, Exhaust releases the button through the HUD and fills the budget at once.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;

namespace Kestrin.Client.Battle;

/// <summary>The battle slows down while a skill button is held. That time is a budget, in real seconds, which refills slowly.</summary>
public sealed class UISkillSlowTimer : Component
{
    public enum ECurrentState
    {
        None,
        Consum,
        Recovery,
        OverLoad,
    }

    /// <summary>At and below this share the budget looks urgent, and lasts twice as long.</summary>
    const float LowShare = 0.25f;

    public ProgressBar? skillSlowTimerBar,
        skillSlowTimerBar_OverLoad;

    /// <summary>Shown while the budget is spent; the second when it is low.</summary>
    public ProgressBar skillSlowInstantTimeBar,
        skillSlowInstantTimeBar_OverLoad;

    /// <summary>
    /// Defaults until OnStarted reads the tables. The speeds are budget seconds regained per real
    /// second: at 0.3, an empty budget of 10 needs about 33 seconds.
    /// </summary>
    float Max_SlowTime = 10,
        slowRecoverySpeed = 0.3f,
        oveloadRecoverySpeed = 3;
    bool isInit;

    public ECurrentState state { get; private set; }
    public float currentSlowTime { get; private set; }
    public bool isOverload { get; private set; }
    public bool isAbleSkillSlow => currentSlowTime > 0 && !isOverload;

    float Share => Max_SlowTime > 0 ? currentSlowTime / Max_SlowTime : 0;

    /// <summary>The task that belongs to the present state.</summary>
    string? StateTask =>
        state switch
        {
            ECurrentState.Consum => nameof(Cor_ConsumSlowTime),
            ECurrentState.Recovery => nameof(Cor_RecoverySlowTime),
            ECurrentState.OverLoad => nameof(Cor_OverloadCoolTimer),
            _ => null,
        };

    public override void OnStarted()
    {
        Max_SlowTime = Tables.GetClientDataToFloat(EClientGameDataID.SKILL_Max_SlowTime) / 1000;
        oveloadRecoverySpeed = Tables.GetClientDataToFloat(EClientGameDataID.SKILL_Overload_RecoverySpeed);
        slowRecoverySpeed = Tables.GetClientDataToFloat(EClientGameDataID.SKILL_Overload_Slow_RecoverySpeed);
        // SetSlowTimer sets isInit too, so a budget carried over before the start isn't
        // overwritten with a full one here.
        if (!isInit)
        {
            isInit = true;
            isOverload = false;
            currentSlowTime = Max_SlowTime;
        }
        skillSlowInstantTimeBar.Object.SetActive(false);
    }

    /// <summary>Goes on with what was left in the zone before.</summary>
    public void SetSlowTimer(float inSlowTime, bool inOverload)
    {
        isInit = true;
        isOverload = inOverload;
        SetBudget(inSlowTime);
        if (inOverload)
            Exhaust();
        else
            EndSkillSlowTime();
    }

    public void StartSkillSlowTime()
    {
        if (isOverload)
            return;
        state = ECurrentState.Consum;
        Switch(EPriorityType.DraggingSkill, true);
        // Otherwise the refill would go on adding to the budget that Cor_ConsumSlowTime drains.
        StopTask(nameof(Cor_RecoverySlowTime));
        RestartTask(nameof(Cor_ShowInstantTimeBar));
        RestartTask(nameof(Cor_ConsumSlowTime));
    }

    public void EndSkillSlowTime()
    {
        if (isOverload)
            return;
        state = ECurrentState.Recovery;
        StopSpending();
        RestartTask(nameof(Cor_RecoverySlowTime));
    }

    // Time stands still for a tooltip.

    public void OnShowSkillToolTip()
    {
        Switch(EPriorityType.SkillToolTip, true);
        if (StateTask is { } task)
            StopTask(task);
    }

    /// <summary>
    /// Changes the game speed only: unlike OnShowSkillToolTip it leaves the state's task running,
    /// so the budget keeps moving.
    /// </summary>
    public void OnShowBossSkillToolTip() => Switch(EPriorityType.SkillToolTip, true);

    public void OnDisableSkillToolTip()
    {
        Switch(EPriorityType.SkillToolTip, false);
        // Beginning the task anew loses nothing, since its progress is kept in currentSlowTime. In
        // state None there is no task to bring back.
        if (StateTask is { } task)
            RestartTask(task);
    }

    IEnumerator Cor_ConsumSlowTime()
    {
        while (true)
        {
            // Judged before this frame's time is taken off. With a maximum of 10, the first 7.5
            // seconds drain at full rate and the last 2.5 at half rate, which makes 12.5 real
            // seconds of aiming.
            var isLow = Share <= LowShare;
            skillSlowInstantTimeBar.Object.SetActive(!isLow);
            skillSlowInstantTimeBar_OverLoad.Object.SetActive(isLow);
            SetBudget(currentSlowTime - UICamera.RealDelta * (isLow ? 0.5f : 1));
            if (currentSlowTime < 0)
                break;
            yield return null;
        }
        // The last step went below zero. Setting it to 0 keeps isAbleSkillSlow false when Exhaust
        // calls the HUD.
        SetBudget(0);
        Exhaust();
    }

    IEnumerator Cor_ShowInstantTimeBar()
    {
        yield return Wait.Seconds(0.008);
        skillSlowInstantTimeBar.Object.SetActive(Share > LowShare);
    }

    IEnumerator Cor_RecoverySlowTime()
    {
        while (!Refill(slowRecoverySpeed))
            yield return null;
        state = ECurrentState.None;
    }

    IEnumerator Cor_OverloadCoolTimer()
    {
        skillSlowTimerBar_OverLoad?.Object.SetActive(isOverload);
        HideInstantBars();
        while (!Refill(oveloadRecoverySpeed))
            yield return null;
        isOverload = false;
        state = ECurrentState.None;
        skillSlowTimerBar_OverLoad?.Object.SetActive(false);
    }

    /// <summary>One frame's worth; true when the budget is full.</summary>
    bool Refill(float speed)
    {
        // The cap makes the budget land exactly on the maximum, which ends the calling loop and
        // keeps Share from passing 1.
        SetBudget(Math.Min(Max_SlowTime, currentSlowTime + UICamera.RealDelta * speed));
        return currentSlowTime >= Max_SlowTime;
    }

    /// <summary>Ends the aim as if the button had been released. That is all it costs: the budget is full again.</summary>
    void Exhaust()
    {
        state = ECurrentState.None;
        StopTask(nameof(Cor_RecoverySlowTime));
        StopSpending();
        UGameplayInfo.instance?.gameplayHUD?.OnRemoteCTRL_PressUP(null);
        // Comes after the release, so the budget ends full whatever the HUD's handler did to it.
        SetBudget(Max_SlowTime);
    }

    void StopSpending()
    {
        // Stopped before the bars are hidden, or its short wait could end afterwards and show one
        // again.
        StopTask(nameof(Cor_ShowInstantTimeBar));
        StopTask(nameof(Cor_ConsumSlowTime));
        HideInstantBars();
        Switch(EPriorityType.DraggingSkill, false);
    }

    void HideInstantBars()
    {
        skillSlowInstantTimeBar.Object.SetActive(false);
        skillSlowInstantTimeBar_OverLoad.Object.SetActive(false);
    }

    /// <summary>
    /// Keeps the bars in step with the budget. It doesn't clamp, so callers see to the range.
    /// </summary>
    void SetBudget(float seconds)
    {
        currentSlowTime = seconds;
        skillSlowTimerBar?.Value = Share;
        skillSlowTimerBar_OverLoad?.Value = Share;
        skillSlowInstantTimeBar.Value = Share;
        skillSlowInstantTimeBar_OverLoad.Value = Share;
    }

    static void Switch(EPriorityType speed, bool isOn) => UGameplayInfo.instance?.SetGameSpeed(speed, isOn);
}
