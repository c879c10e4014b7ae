/*
 * Advances the stage's clock frame by frame, counts a time limit down if there is one, and redraws
 * the labels. The times and the alarm flag live in the stage data; only the seconds last written
 * are kept here. CountDown raises isPlayingAlarm once and starts the CorPlayAlarm task, whose loop
 * runs while that flag is set and the stage is not over.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The stage's clock, and the alarm before its time runs out.</summary>
public partial class UGameplayHUD_Adventrue
{
    const string NormalAlarmClip = "UI_Animation_TimeLimit_Normal",
        LastAlarmClip = "UI_Animation_TimeLimit_Last",
        CalmClip = "UI_Animation_TimeLimit_Replay";

    // The labels are written only when their second changes: a frame makes no garbage.
    int shownElapsed = -1,
        shownRemaining = -1;

    public override void OnFrame()
    {
        if (isEnableGameplayTime && StageData is { IsGameplayOver: false } && !UCutSceneManager.isActive)
            UpdateTime();
    }

    public virtual void UpdateTime()
    {
        if (StageData is not { } stage || Controller is not { } battle)
            return;
        var seconds = battle.ActorDeltaTime;
        stage.saveFlowInGameplayTime = stage.saveFlowInGameplayTime.AddSeconds(seconds);
        stage.playTime += seconds;
        // An initial value of zero means a stage without a limit: nothing is counted down and the
        // label shows dashes.
        if (stage.inGameplayRemainTimeInitValue > 0)
            CountDown(stage, battle, seconds);
        ShowTime();
    }

    void CountDown(UInGamePlayerData stage, UGameplayInfo battle, float seconds)
    {
        // Clamped so that the test for exactly zero below works: 0.01 seconds left minus a frame
        // of 0.016 gives 0, not -0.006.
        stage.saveInGameplayRemainTime = Math.Max(0, stage.saveInGameplayRemainTime - seconds);
        // The flag lets the alarm start only once, although the condition stays true in later
        // frames.
        if (!stage.isPlayingAlarm && stage.saveInGameplayRemainTime <= stage.inGameplayAlarmTime)
        {
            stage.isPlayingAlarm = true;
            PlayAlarm();
        }
        if (stage.saveInGameplayRemainTime == 0)
            battle.OnTimeOver();
    }

    protected void ShowTime()
    {
        if (StageData is not { } stage || uiObjects_Adventrue is not { } widgets)
            return;
        var elapsed = stage.saveFlowInGameplayTime;
        if (shownElapsed != elapsed.Second)
        {
            shownElapsed = elapsed.Second;
            widgets.adventrueFlowTimeLabel?.Text = $"{elapsed.Minute:00}:{elapsed.Second:00}";
        }
        var limit = stage.inGameplayRemainTimeInitValue;
        // Rounded up, so 59.2 seconds show as 1:00 and 0.3 as 0:01; 0:00 appears only when the
        // time is really out.
        var remaining = (int)MathF.Ceiling(stage.saveInGameplayRemainTime);
        if (shownRemaining != remaining)
        {
            shownRemaining = remaining;
            widgets.adventureLimitTimeLabel?.Text = limit > 0 ? $"{remaining / 60:0}:{remaining % 60:00}" : "-:--";
        }
        // Fills up as time passes: with 30 of 120 seconds left it stands at 0.75.
        if (limit > 0)
            widgets.adventureLimitTimeSprite?.FillAmount = 1 - stage.saveInGameplayRemainTime / limit;
    }

    public void PlayAlarm()
    {
        // Never raises the flag itself, so callers may call it at any time to resume an alarm that
        // is due.
        if (StageData is { isPlayingAlarm: true })
            RestartTask(nameof(CorPlayAlarm));
    }

    public void StopAlarm()
    {
        // Leaves isPlayingAlarm as it is, so a later PlayAlarm can start the sound again.
        StopTask(nameof(CorPlayAlarm));
        uiObjects_Adventrue?.adventureLimitTimeAnim?.Play(CalmClip);
    }

    IEnumerator CorPlayAlarm()
    {
        if (StageRow is not { } row || uiObjects_Adventrue?.adventureLimitTimeAnim is not { } player)
            yield break;
        player.Stop();
        var hasRungLast = false;
        while (StageData is { isPlayingAlarm: true, IsGameplayOver: false } stage && Controller?.gameplayRes is { } tuning)
        {
            if (!isEnableGameplayTime)
                yield return null;
            var isLast = stage.saveInGameplayRemainTime <= tuning.inGameplayLastAlarmTIme;
            UGameStatices.Play2DSound(isLast ? tuning.lastAlramSoundClip : tuning.normalAlramSoundClip);
            if (isLast && !hasRungLast)
                UGameStatices.Play2DSound(USoundDefine.ESoundID.UI_StageClear_Star);
            hasRungLast |= isLast;
            // A running clip is not cut off, so the last alarm's clip may begin a little after its
            // sound.
            if (!player.IsPlaying())
                player.Play(isLast ? LastAlarmClip : NormalAlarmClip);
            // The table's tick is in milliseconds, so 800 gives 0.8 seconds, while the last
            // alarm's tick is already in seconds.
            yield return Wait.Seconds(isLast ? tuning.inGameplayLastAlarmTImeTick : row.alarm_tick / 1000.0);
        }
    }
}
