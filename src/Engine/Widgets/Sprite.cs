using System.Numerics;

namespace Kestrin.Engine;

public enum SpriteMode
{
    Simple,
    Sliced,
    Tiled,
    Filled,
}

/// <summary>How a filled sprite grows: along an axis, or around its middle.</summary>
public enum FillWay
{
    Horizontal,
    Vertical,
    Radial90,
    Radial180,
    Radial360,
}

/// <summary>One picture of an atlas. An empty or unknown name draws nothing.</summary>
public class Sprite : Widget
{
    [Authored]
    Atlas? atlas;

    [Authored]
    string spriteName = "";

    [Authored]
    SpriteMode mode;

    [Authored]
    float fillAmount = 1;

    [Authored]
    FillWay fillWay;

    [Authored]
    bool inverted;

    public Atlas? Atlas
    {
        get => atlas.Alive();
        set => Change(ref atlas, value);
    }
    public string SpriteName
    {
        get => spriteName;
        set => Change(ref spriteName, value ?? "");
    }

    /// <summary>Atlas and name at once.</summary>
    public SpriteSource Source
    {
        get => new(Atlas, spriteName);
        set => (Atlas, SpriteName) = value;
    }

    /// <summary>A simple sprite with borders is sliced.</summary>
    public SpriteMode Mode
    {
        get => mode;
        set => Change(ref mode, value);
    }

    /// <summary>Of a filled sprite, from 0 to 1; what is no number counts as 0.</summary>
    public float FillAmount
    {
        get => fillAmount;
        set => Change(ref fillAmount, value >= 0 ? Math.Min(value, 1) : 0);
    }
    public FillWay FillWay
    {
        get => fillWay;
        set => Change(ref fillWay, value);
    }

    /// <summary>Fills from the other end, or the other way round.</summary>
    public bool Inverted
    {
        get => inverted;
        set => Change(ref inverted, value);
    }

    public AtlasSprite? Shown => Atlas?.Find(spriteName);

    public override Material? Material => Shown == null ? null : OwnMaterial ?? atlas!.Material;

    internal override void Attend(bool present)
    {
        base.Attend(present);
        if (present)
            Prepare(Atlas?.Picture);
    }

    /// <summary>Takes the size in which the sprite was drawn.</summary>
    public void MakePixelPerfect()
    {
        if (Shown is { } sprite)
            Resize((int)MathF.Round(sprite.ShownWidth), (int)MathF.Round(sprite.ShownHeight));
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkChanged();
    }

    public override void Fill(List<Vector3> vertices, List<Vector2> uvs, List<uint> colors)
    {
        if (Shown is not { } sprite || Atlas?.Picture.Alive() is not { } picture)
            return;
        var painter = new SpritePainter(
            vertices,
            uvs,
            colors,
            FinalColor,
            Rect,
            sprite,
            new Vector2(picture.Width, picture.Height)
        );
        switch (mode)
        {
            case SpriteMode.Tiled:
                painter.Tile();
                break;
            case SpriteMode.Filled:
                painter.Fill(fillWay, fillAmount, inverted);
                break;
            default:
                painter.Slice();
                break;
        }
    }
}
