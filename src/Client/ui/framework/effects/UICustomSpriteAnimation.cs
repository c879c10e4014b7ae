using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>A flip-book that tells once when it has been shown to its end.</summary>
public sealed class UICustomSpriteAnimation : SpriteFrames
{
    Action? onEnd;

    /// <param name="inIndex">Handed on, for those who wait for several.</param>
    public void SetEndEvent(Action<int> inEvent, int inIndex) => onEnd = () => inEvent(inIndex);

    protected override void OnLastFrame()
    {
        var end = onEnd;
        onEnd = null;
        end?.Invoke();
    }
}
