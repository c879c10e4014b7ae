using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Plays clips of its object in real time, also while the game stands or runs faster.</summary>
public sealed class TimeScaleIndependentAnimation : Component
{
    /// <summary>The clip waits while the game stands still.</summary>
    public bool pauseWhenGameIsPaused = true;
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
        if (current is not { } clip || pauseWhenGameIsPaused && Clock.Scale == 0)
            return;
        elapsed += (float)Clock.RealDelta;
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
