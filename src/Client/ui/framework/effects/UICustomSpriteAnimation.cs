using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A flip-book that tells once when it has been shown to its end.</summary>
public sealed class UICustomSpriteAnimation : SpriteFrames
{
    Action? onEnd;

    public string namePrefix
    {
        get => Prefix;
        set => Prefix = value;
    }

    public int framesPerSecond
    {
        get => FramesPerSecond;
        set => FramesPerSecond = value;
    }

    /// <summary>How many sprites the sequence has.</summary>
    public int frames => FrameCount;

    public void RebuildSpriteList() => FindAgain();

    public void Reset() => Restart();

    /// <param name="inIndex">Handed on, for those who wait for several.</param>
    public void SetEndEvent(Action<int> inEvent, int inIndex) => onEnd = () => inEvent(inIndex);

    protected override void OnLastFrame()
    {
        var end = onEnd;
        onEnd = null;
        end?.Invoke();
    }
}
