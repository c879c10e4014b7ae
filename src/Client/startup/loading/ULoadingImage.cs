using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Shows one of the pictures for the time of loading.</summary>
public sealed class ULoadingImage : Component
{
    public int Image_index;
    public TextureWidget loadingBG;

    public override void OnStarted()
    {
        if (Player.GetLoadingTexture(Image_index) is { } picture)
            loadingBG.Picture = picture;
    }
}
