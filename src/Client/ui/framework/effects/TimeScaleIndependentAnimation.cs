using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Measures the real time of each frame, also while the game runs faster or slower.</summary>
public class TimeScaleIndependentUpdate : Component
{
    /// <summary>No time passes while the game stands still.</summary>
    public bool pauseWhenGameIsPaused = true;

    protected float deltaTime { get; private set; }

    public override void OnFrame() => deltaTime = pauseWhenGameIsPaused && Clock.Scale == 0 ? 0 : (float)Clock.RealDelta;
}

/// <summary>Plays clips of its object in real time.</summary>
public sealed class TimeScaleIndependentAnimation : TimeScaleIndependentUpdate
{
    public bool playOnStart;
    public string playOnStartStateName = "";

    ClipState? current;
    Action? onEnd;
    float elapsed;

    public bool IsPlaying() => current != null;

    public override void OnEnabled()
    {
        if (playOnStart)
            Play(playOnStartStateName);
    }

    /// <param name="inCompletionHandler">Runs at the end of a clip that doesn't loop.</param>
    public void Play(string inStateName, Action? inCompletionHandler = null)
    {
        current = Get<ClipPlayer>()?[inStateName];
        if (current == null)
        {
            Log.Error($"{Object.Path} has no clip '{inStateName}'");
            return;
        }
        elapsed = 0;
        onEnd = inCompletionHandler;
        current.Enabled = true;
        current.Weight = 1;
        current.Time = 0;
    }

    public override void OnFrame()
    {
        base.OnFrame();
        if (current is not { } clip)
            return;
        elapsed += deltaTime;
        clip.Time = elapsed;
        if (elapsed < clip.Length)
            return;
        if (clip.Wrap == WrapMode.Loop)
        {
            Play(clip.Name);
            return;
        }
        current = null;
        onEnd?.Invoke();
    }
}
