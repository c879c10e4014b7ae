using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A health gauge with a tail: what a blow took lingers behind the gauge for a moment, and then drains.</summary>
/// <param name="staysStruck">Keeps the colour of a blow until a heal reaches the tail.</param>
sealed class LingeringGauge(ProgressBar? gauge, ProgressBar tail, Color usual, Color struck, bool staysStruck = false)
{
    float tailValue = 1;

    /// <summary>Seconds until the tail drains.</summary>
    float waitingTime = -1;

    /// <summary>Without a blow: for a new target, or because the maximum has changed.</summary>
    public void Set(float ratio)
    {
        tail.Value = tailValue = ratio;
        waitingTime = -1;
    }

    public void Change(float from, float to)
    {
        if (to < from)
        {
            gauge?.Foreground?.Color = struck;
            tail.Object.SetActive(true);
            waitingTime = UGameplayInfo.instance?.gameplayUIRes.middleGaugeDecreaseWaitingTime ?? 0;
        }
        else if (to >= tailValue)
            Settle();
        tail.Value = tailValue = Math.Max(tailValue, to);
    }

    /// <summary>Called in every frame in which the battle goes on.</summary>
    public void Drain(float ratio)
    {
        if (!tail.Object.ActiveSelf || UGameplayInfo.instance is not { } battle)
            return;
        waitingTime -= battle.ActorDeltaTime;
        if (waitingTime >= 0)
            return;
        var step = battle.gameplayUIRes.middleGaugeDecreaseValue * Clock.UsualFrames;
        Set(Math.Max(ratio, tailValue - step));
        if (tailValue > ratio)
            return;
        if (staysStruck)
            HideTail();
        else
            Settle();
    }

    /// <summary>The gauge alone, in its own colour.</summary>
    public void Settle()
    {
        gauge?.Foreground?.Color = usual;
        HideTail();
    }

    void HideTail()
    {
        tail.Object.SetActive(false);
        gauge?.Object.SetActive(true);
    }
}
