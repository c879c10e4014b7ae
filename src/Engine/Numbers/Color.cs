/*
 * Holds a colour as four floats and converts it from and to hex text, bytes and a packed number.
 * Text goes through TryParse and FromBytes, and Hex turns a failure there into an exception. On
 * the way out, Packed, Code and ToString share Byte, the one place where parts are clamped; the
 * operators leave sums and products as they come.
 */
using System.Globalization;

namespace Kestrin.Engine;

/// <summary>Each part from 0 to 1; not multiplied by alpha.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    /// <summary>
    /// Palette collects the public static fields of this type by reflection and casts each to
    /// Color, so a new one becomes a name in scene files, and one of another type breaks that
    /// lookup.
    /// </summary>
    public static readonly Color White = new(1, 1, 1),
        Black = new(0, 0, 0),
        Clear = new(0, 0, 0, 0);
    public static readonly Color Red = new(1, 0, 0),
        Yellow = new(1, 0.92f, 0.016f);

    /// <summary>"RRGGBB" or "RRGGBBAA", with or without "#".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // What the caller gets along with false.
        color = White;
        if (text.StartsWith("#"))
            text = text[1..];
        if (
            text.Length is not (6 or 8)
            || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var v)
        )
            return false;
        // Six digits lack alpha, so they move up and get a full one: FF8000 becomes FF8000FF, with
        // red in the highest byte.
        if (text.Length == 6)
            v = v << 8 | 0xFF;
        color = FromBytes((byte)(v >> 24), (byte)(v >> 16), (byte)(v >> 8), (byte)v);
        return true;
    }

    public static Color Hex(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is no colour");

    public static Color FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>Bytes in the order red, green, blue, alpha, red lowest.</summary>
    public uint Packed => Byte(R) | (uint)Byte(G) << 8 | (uint)Byte(B) << 16 | (uint)Byte(A) << 24;

    /// <summary>"[RRGGBB]": gives the rest of a label's text this colour, up to "[-]".</summary>
    public string Code => $"[{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}]";

    /// <summary>The text in this colour, for a label.</summary>
    public string Paint(string text) => $"{Code}{text}[-]";

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color a, Color b, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return new Color(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);
    }

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Alpha is scaled too; WithAlpha changes it alone.
    /// </summary>
    public static Color operator *(Color a, float f) => new(a.R * f, a.G * f, a.B * f, a.A * f);

    public static Color operator +(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);

    public override string ToString() => $"#{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    /// <summary>
    /// Clamping first keeps the cast in range: 1.2 gives 255, and 0.5 gives 128.
    /// </summary>
    static byte Byte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}
