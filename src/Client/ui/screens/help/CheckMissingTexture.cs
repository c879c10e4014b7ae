using Kestrin.Engine;

namespace Kestrin.Client.Help;

/// <summary>For a picture of the help that has none of its own: shows the screen's stand-in.</summary>
public sealed class CheckMissingTexture : UIBaseCtrl
{
    /// <summary>Its own object's, unless the scene names another.</summary>
    public TextureWidget? texture;

    /// <summary>The open help, unless the scene names it.</summary>
    public MainCtrl? ctrl;

    public override void OnEnabled()
    {
        texture ??= Get<TextureWidget>();
        ctrl ??= GetUIBaseChildComponent<MainCtrl>();
        if (texture.Lives() && ctrl.Lives())
            texture.Picture = ctrl.missingTexture;
    }
}
