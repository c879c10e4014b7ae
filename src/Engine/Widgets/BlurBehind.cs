namespace Kestrin.Engine;

/// <summary>
/// On a sprite: blurs everything that is drawn before the sprite, also on its own page. A <see cref="BlurEffect"/> reaches only
/// what lower cameras have drawn.
/// </summary>
public sealed class BlurBehind : Component
{
    public override void OnCreated()
    {
        if (Get<Sprite>() is { Material: { } plain } sprite)
            sprite.OwnMaterial = new Material(Shaders.WidgetOverBlur) { MainPicture = plain.MainPicture };
    }
}
