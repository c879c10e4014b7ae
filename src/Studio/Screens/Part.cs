namespace Kestrin.Studio.Screens;

enum PartKind
{
    Group,
    Piece,
    Text,
    Picture,
    Shape,
}

/// <summary>A rectangle of a drawing, counted from its upper left.</summary>
readonly record struct Box(float Left, float Top, float Width, float Height)
{
    public float Right => Left + Width;
    public float Bottom => Top + Height;
    public float X => Left + Width / 2;
    public float Y => Top + Height / 2;

    public Box With(Box other)
    {
        float left = Math.Min(Left, other.Left),
            top = Math.Min(Top, other.Top);
        return new(left, top, Math.Max(Right, other.Right) - left, Math.Max(Bottom, other.Bottom) - top);
    }

    /// <summary>Whether it covers the other but for a few units, as for a red dot on its corner.</summary>
    public bool Covers(Box other, float slack) =>
        Left <= other.Left + slack && Top <= other.Top + slack && Right >= other.Right - slack && Bottom >= other.Bottom - slack;
}

/// <summary>What a drawing shows in one place, with all transforms worked out.</summary>
sealed class Part(PartKind kind, Box box)
{
    public PartKind Kind => kind;
    public Box Box { get; set; } = box;

    /// <summary>The widget's name in the drawing, or nothing.</summary>
    public string Name { get; init; } = "";

    /// <summary>The piece, the picture or the text that it shows.</summary>
    public string Shows { get; set; } = "";

    /// <summary>RRGGBB, with two digits of alpha where it is not full.</summary>
    public string Color { get; init; } = "";
    public float Alpha { get; init; } = 1;
    public bool Serif { get; init; }
    public bool Bold { get; init; }
    public float FontSize { get; init; }

    /// <summary>The attribute that gives a text its shadow or outline, or nothing.</summary>
    public string Effect { get; init; } = "";

    /// <summary>-1 left, 0 centred, 1 right.</summary>
    public int Align { get; init; } = -1;

    /// <summary>The part of a group that can be seen.</summary>
    public Box? Clip { get; init; }
    public List<Part> Parts { get; } = [];
}
