namespace Kestrin.Engine;

/// <summary>A glyph of some face, with its advance in shares of the size.</summary>
readonly record struct FontGlyph(FontFace? Face, ushort Number, float Advance);

/// <summary>
/// A font whose glyphs are drawn when they are needed. Characters that its own file lacks come from others: Hangul, kana and
/// Chinese from one that has them all.
/// </summary>
public sealed class DynamicFont : EngineObject
{
    static readonly Dictionary<string, DynamicFont> fonts = new(StringComparer.OrdinalIgnoreCase);

    readonly Dictionary<int, FontGlyph> glyphs = [];
    readonly List<FontFace> faces = [];
    readonly IEnumerator<FontFace> more;

    DynamicFont(string name)
    {
        Name = name;
        more = FontFiles.Installed.Faces(name).GetEnumerator();
    }

    /// <summary>By family and weight, such as "Lato Bold"; an unknown one looks like the closest font of the system.</summary>
    public static DynamicFont Named(string name)
    {
        if (!fonts.TryGetValue(name, out var font))
            fonts.Add(name, font = new DynamicFont(name));
        return font;
    }

    /// <summary>Nothing when neither the game nor this system knows the font.</summary>
    public static DynamicFont? Find(string name) => FontFiles.Installed.Exists(name) ? Named(name) : null;

    /// <summary>Its own comes first; the others are opened when a character needs them.</summary>
    FontFace? Face(int place)
    {
        while (place >= faces.Count && more.MoveNext())
            faces.Add(more.Current);
        return place < faces.Count ? faces[place] : null;
    }

    /// <summary>Above and below the baseline, in shares of the size.</summary>
    internal float Ascent => Face(0)?.Ascent ?? 0.95f;
    internal float Descent => Face(0)?.Descent ?? 0.25f;

    internal FontGlyph this[int character] =>
        glyphs.TryGetValue(character, out var known) ? known : glyphs[character] = Look(character);

    FontGlyph Look(int character)
    {
        for (var i = 0; Face(i) is { } face; i++)
            if (face.Glyph(character) is not 0 and var glyph)
                return new FontGlyph(face, glyph, face.Advance(glyph));
        if (FontFiles.Installed.Holding(character) is { } other)
            return new FontGlyph(other, other.Glyph(character), other.Advance(other.Glyph(character)));
        Log.Warn($"No font has the character U+{character:X4}");
        return new FontGlyph(Face(0), 0, Face(0)?.Advance(0) ?? 0.5f);
    }
}
