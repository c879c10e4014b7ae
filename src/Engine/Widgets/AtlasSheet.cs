using System.Globalization;

namespace Kestrin.Engine;

/// <summary>What an atlas keeps when a sprite is stretched, in widget units from each edge; 0 stretches up to that edge.</summary>
public readonly record struct SpriteBorder(float Left, float Top, float Right, float Bottom)
{
    public bool IsEmpty => this == default;
}

/// <summary>
/// One picture of an atlas. <paramref name="X"/> to <paramref name="Height"/> are pixels from the upper left of the atlas;
/// the border and the size in which the sprite is shown unstretched are widget units.
/// </summary>
public sealed record AtlasSprite(
    string Name,
    int X,
    int Y,
    int Width,
    int Height,
    SpriteBorder Border,
    float ShownWidth,
    float ShownHeight
);

/// <summary>
/// The text beside an atlas picture: a line for each sprite with its name, rectangle, border (left, top, right, bottom) and shown size.
/// </summary>
public sealed class AtlasSheet(IReadOnlyList<AtlasSprite> sprites)
{
    private const int Cells = 11;

    private readonly Dictionary<string, AtlasSprite> byName = sprites.ToDictionary(sprite => sprite.Name);

    public IReadOnlyList<AtlasSprite> Sprites => sprites;

    public AtlasSprite? Find(string name) => byName.GetValueOrDefault(name);

    public static AtlasSheet Read(TextReader text)
    {
        var sprites = new List<AtlasSprite>();
        for (int number = 1; text.ReadLine() is { } line; number++)
        {
            if (line.Length == 0 || line[0] == '#')
                continue;
            string[] cells = line.Split(' ');
            var numbers = new float[Cells - 1];
            // A name may have spaces in it.
            int words = cells.Length - numbers.Length;
            bool good = words > 0;
            for (int i = 0; good && i < numbers.Length; i++)
                good = float.TryParse(cells[words + i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]);
            if (!good)
                throw new FormatException($"line {number} of the atlas sheet isn't a sprite: {line}");
            sprites.Add(
                new(
                    string.Join(' ', cells[..words]),
                    (int)numbers[0],
                    (int)numbers[1],
                    (int)numbers[2],
                    (int)numbers[3],
                    new(numbers[4], numbers[5], numbers[6], numbers[7]),
                    numbers[8],
                    numbers[9]
                )
            );
        }
        return new(sprites);
    }

    public void Write(TextWriter text)
    {
        text.Write("# name x y width height, border: left top right bottom, shown width height\n");
        foreach (AtlasSprite s in sprites)
            text.Write(
                FormattableString.Invariant(
                    $"{s.Name} {s.X} {s.Y} {s.Width} {s.Height} {s.Border.Left} {s.Border.Top} {s.Border.Right} {s.Border.Bottom} {s.ShownWidth} {s.ShownHeight}\n"
                )
            );
    }
}
