/*
 * Holds one volume and keeps bar, percentage and owner in step with it. Bind must come first: it
 * stores the owner's callback, shows the starting value and connects the controls. Dragging goes
 * through FollowBar and holding a button through the task Move; both call Show and then report to
 * the owner.
 */
using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.GameOptions;

/// <summary>A volume from 0 to 1, with a bar to drag and a button for each way.</summary>
public sealed class VolumeOption : UIBaseCtrl
{
    /// <summary>The change in a usual frame while a button is held.</summary>
    const float moveValue = 0.02f;

    public HoldButton down,
        up;
    public ProgressBar bar;
    public Label percentLabel;

    float volume;
    Action<float>? change;

    public void Bind(float now, Action<float> onChange)
    {
        change = onChange;
        Show(now);
        bar?.Changed.Set(FollowBar);
        foreach (var (button, way) in new[] { (down, -1), (up, 1) })
        {
            if (!button.Lives())
                continue;
            button.Pressed.Set(() => RestartTask(nameof(Move), way));
            button.Released.Set(() => StopTask(nameof(Move)));
        }
    }

    void FollowBar()
    {
        // Show sets the bar too. A change that comes from there already equals the volume and ends
        // here, so it isn't reported twice.
        if (bar == null || bar.Value == volume)
            return;
        Show(bar.Value);
        change?.Invoke(volume);
    }

    IEnumerator Move(int way)
    {
        // The first step comes before the test, or a volume resting at 0 or 1 could never leave
        // it. The clamp lands exactly on the ends, which stops the loop: from 0 to 1 takes about
        // 50 usual frames of 0.02.
        do
        {
            Show(Math.Clamp(volume + moveValue * Clock.UsualFrames * way, 0, 1));
            change?.Invoke(volume);
            yield return null;
        } while (volume is > 0 and < 1);
    }

    public void Show(float value)
    {
        // The volume is set before the bar, since FollowBar compares the two. The owner isn't
        // told.
        volume = value;
        bar.Value = value;
        Write(percentLabel, $"{value * 100:0}");
    }
}
