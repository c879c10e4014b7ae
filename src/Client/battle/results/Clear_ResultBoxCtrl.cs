/*
 * Plays the opening of a reward box between the result of a victory and its rewards. OnActive
 * copies the box actor from the adventure mode's resources, turns the battle camera off and starts
 * BoxAnimation, which holds the closed box for a moment before it lets it open and offers the skip
 * button. The box's own callback and SkipAnimation both lead to ActiveRewardItem, which brings the
 * battle camera back and moves the screen to the reward state.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The box of rewards opens. It brings its own camera, and stays behind the rewards.</summary>
public sealed class Clear_ResultBoxCtrl : UIBaseCtrl
{
    const float ClosedSeconds = 0.6f;

    public SceneObject rootResultBox;
    public Button skipBtn;

    public AResultBoxActor? resultBoxActor { get; private set; }

    static UGameplayInfo_Adventrue? Battle => UGameplayInfo.instance as UGameplayInfo_Adventrue;

    public void OnActive()
    {
        if (Battle?.MODERESOURCE_ADVENTRUE?.object_ResultBox is { } template)
            resultBoxActor = World.Copy(template).Below<AResultBoxActor>();
        resultBoxActor?.Object.Send(nameof(AActor.PreStart));
        resultBoxActor?.Object.Send(nameof(AActor.PreStart_InitializeCSV));
        // A box that can't open must not keep the rewards from the player.
        if (resultBoxActor is not { } box || !box.IsExistAnim(box.openAnimName))
        {
            ActiveRewardItem();
            return;
        }
        // Past this point the battle camera stays off until ActiveRewardItem turns it on again.
        Battle?.localCamera?.Object.SetActive(false);
        rootResultBox.SetActive(true);
        // Held closed until BoxAnimation resumes it after ClosedSeconds.
        box.PauseAnim();
        StartTask(BoxAnimation(box));
    }

    public void OnInactive()
    {
        rootResultBox.SetActive(false);
        skipBtn.Object.SetActive(false);
    }

    IEnumerator BoxAnimation(AResultBoxActor box)
    {
        UGameStatices.Play2DSound(USoundDefine.ESoundID.Stage_Clear_Reward_Start);
        yield return Wait.Seconds(ClosedSeconds);
        box.StartBoxAnimation(ActiveRewardItem);
        box.ResumePauseAnim();
        skipBtn.Clicked.Set(OnBtnSkip);
        skipBtn.Object.SetActive(true);
    }

    /// <summary>The lid is open.</summary>
    public void ActiveRewardItem()
    {
        Battle?.localCamera?.Object.SetActive(true);
        Get<UIStageClearCtrl>()?.OnChangeState(UIStageClearCtrl.EStageClearState.EState_Reward);
    }

    public void OnBtnSkip()
    {
        // Once the finishing clip runs there is no opening left to hurry.
        if (resultBoxActor is not { } box || box.IsPlayingAnim(box.finishAnimName))
            return;
        // A second tap would take the quick speed for the usual one.
        skipBtn.Clicked.Clear();
        StartTask(SkipAnimation(box));
    }

    IEnumerator SkipAnimation(AResultBoxActor box)
    {
        // The usual speed is read before it is replaced, and put back when the opening clip ends,
        // so the quick speed covers the opening alone.
        var speed = box.GetActorAnimSpeedRate();
        box.SetActorAnimSpeedRate(box.skipSpeed);
        while (box.IsPlayingAnim(box.openAnimName))
            yield return null;
        box.SetActorAnimSpeedRate(speed);
        ActiveRewardItem();
    }
}
