using System.Globalization;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Data;

/// <summary>Values written as pieces between slashes. A piece that can't be read counts as 0, in a colour as full.</summary>
public static class CellText
{
    /// <summary>Empty, or the word that stands for it.</summary>
    public static bool IsNone(string? text) => text is null or "" or UGameTableManager.INVALID_STRING;

    /// <summary>Whole numbers; an empty text holds one 0.</summary>
    public static int[] Ints(string text) =>
        IsNone(text)
            ? [0]
            : Array.ConvertAll(
                text.Split('/'),
                piece => int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0
            );

    /// <exception cref="FormatException">Fewer than three pieces.</exception>
    public static Vector3 Vector(string text)
    {
        var parts = Floats(text, 0, 3, out var pieces);
        if (pieces is 1 or 2)
            throw new FormatException($"'{text}' has no x, y and z");
        return new Vector3(parts[0], parts[1], parts[2]);
    }

    /// <summary>Red, green, blue and alpha from 0 to 255; what is missing is 255.</summary>
    /// <exception cref="FormatException">More than four pieces.</exception>
    public static Color Color(string text)
    {
        var parts = Floats(text, 255, 4, out var pieces);
        if (pieces > 4)
            throw new FormatException($"'{text}' has more than red, green, blue and alpha");
        return new Color(parts[0] / 255, parts[1] / 255, parts[2] / 255, parts[3] / 255);
    }

    /// <param name="pieces">How many the text has; none when it is empty.</param>
    static float[] Floats(string text, float missing, int count, out int pieces)
    {
        pieces = 0;
        var numbers = new float[count];
        Array.Fill(numbers, missing);
        if (IsNone(text))
            return numbers;
        foreach (var piece in text.AsSpan().Split('/'))
        {
            if (pieces < count && float.TryParse(text.AsSpan()[piece], CultureInfo.InvariantCulture, out var number))
                numbers[pieces] = number;
            pieces++;
        }
        return numbers;
    }
}
