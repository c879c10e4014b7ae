/*
 * Turns scene text into an atlas and a sprite name, and throws FormatException if either cannot be
 * found, so a wrong name fails at parsing instead of drawing nothing.
 */
namespace Kestrin.Engine;

/// <summary>A sprite as scene files name it: "kit/panel" is the sprite "panel" of the atlas "kit".</summary>
public readonly record struct SpriteSource(Atlas? Atlas, string Name)
{
    public static SpriteSource Parse(string text)
    {
        if (text is "" or "-" or "none")
            return new SpriteSource(null, "");
        // Splitting at the last slash lets atlas names hold slashes: "ui/kit/panel" gives atlas
        // "ui/kit" and sprite "panel".
        var slash = text.LastIndexOf('/');
        if (slash < 0)
            throw new FormatException($"'{text}' should be an atlas and a sprite with '/' between");
        var name = text[..slash];
        var sprite = text[(slash + 1)..];
        var atlas =
            Resources.Load<Atlas>($"atlas/{name}")
            ?? Resources.Load<Atlas>(name)
            ?? throw new FormatException($"there is no atlas '{name}'");
        if (atlas.Find(sprite) == null)
            throw new FormatException($"the atlas '{name}' has no sprite '{sprite}'");
        return new SpriteSource(atlas, sprite);
    }
}
