using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Beside a <see cref="UIRoot"/>: makes it as high as it takes for its 1280 units to span the screen's width.</summary>
public sealed class UIAdjustRoot : ScreenFit
{
    const float m_fTargetRate = ScreenRatio.Design;

    /// <summary>Not later: code that shows a page lays other things, such as the hero list, on its places at once.</summary>
    public override void OnEnabled() => Refit();

    protected override void Fit() =>
        Get<UIRoot>()?.DesignHeight =
            Graphics.DesignHeight + (int)MathF.Round((ScreenRatio.Current - m_fTargetRate) * Graphics.Width);
}
