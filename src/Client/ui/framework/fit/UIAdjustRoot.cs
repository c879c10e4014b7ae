using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Beside a <see cref="UIRoot"/>: makes it as high as it takes for its 1280 units to span the screen's width.</summary>
public sealed class UIAdjustRoot : ScreenFit
{
    const float m_fTargetRate = ScreenRatio.Design;

    UIRoot? mRoot;

    public override void OnCreated()
    {
        mRoot = Get<UIRoot>();
        Refit();
    }

    protected override void Fit() =>
        mRoot?.DesignHeight = Graphics.DesignHeight + (int)MathF.Round((ScreenRatio.Current - m_fTargetRate) * Graphics.Width);
}
