using Kestrin.Engine;

namespace Kestrin.Client.Help;

/// <summary>For a picture of the help that doesn't exist: shows the screen's stand-in.</summary>
public sealed class CheckMissingTexture : UIBaseCtrl
{
    public override void OnEnabled()
    {
        if (Get<TextureWidget>() is { } texture && GetUIBaseChildComponent<MainCtrl>()?.missingTexture is { } missing)
            texture.Picture = missing;
    }
}
