namespace Kestrin.Engine;

/// <summary>A font that stands on a template's object and is drawn with the dynamic one it points at.</summary>
public sealed class BitmapFont : Component
{
    public DynamicFont? DynamicFont;
}
