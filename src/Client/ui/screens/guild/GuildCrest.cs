using Kestrin.Engine;

namespace Kestrin.Client.Guild;

/// <summary>A guild's crest: frame, sign and the mark won in the territory war.</summary>
public sealed class GuildCrest : Component
{
    public TextureWidget iconTexture,
        frameTexture,
        dominionTexture;

    public void Show(List<int> parts)
    {
        Clear();
        UGameStatices.SetGuildEmblem(parts, iconTexture, frameTexture, dominionTexture);
    }

    public void Clear()
    {
        iconTexture.Picture = null;
        frameTexture.Picture = null;
        dominionTexture.Picture = null;
    }
}
