using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Shows the days, hours and minutes until a time of the server, and goes on when it is shown again.</summary>
public sealed class UICountdown : Component
{
    public Label label;

    /// <summary>Empties as the time runs out.</summary>
    public ProgressBar? bar;

    DateTime? end;
    double length;
    Action? ended;

    /// <param name="serverEnd">As the server sends it.</param>
    /// <param name="seconds">The whole time, for the bar.</param>
    /// <param name="onEnded">Runs once, at the first tick that finds the time over.</param>
    public void Begin(DateTime serverEnd, double seconds = 0, Action? onEnded = null)
    {
        end = Player.GetServerUtcTimeToNow(serverEnd);
        length = seconds;
        ended = onEnded;
        if (Object.ActiveInHierarchy)
            OnEnabled();
    }

    public void Stop()
    {
        end = null;
        label.Text = "";
    }

    public override void OnEnabled() => RestartTask(nameof(CheckEndTime));

    IEnumerator CheckEndTime()
    {
        while (end is { } time)
        {
            var left = Math.Max(0, (time - Player.GetNowTime()).TotalSeconds);
            label.Text = UIBaseCtrl.MakeTimeLeftStr(left).Trim();
            bar?.Value = length > 0 ? (float)(left / length) : 0;
            yield return Wait.Seconds(1);
            if (left > 0 || end != time)
                continue;
            end = null;
            ended?.Invoke();
        }
    }
}
