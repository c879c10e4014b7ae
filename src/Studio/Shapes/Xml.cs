/*
 * Reads typed values from the attributes of an element and from plain text. The methods on
 * elements deal with a missing attribute by giving a fallback, and most pass the text of a present
 * one to the methods that parse. Text that is present but malformed is not replaced by the
 * fallback: parsing it throws.
 */
using System.Globalization;

namespace Kestrin.Studio;

/// <summary>Short ways to read words, numbers and vectors from attributes.</summary>
public static class Xml
{
    /// <summary>
    /// An attribute that is present but empty gives the empty text, not the fallback.
    /// </summary>
    public static string Text(this XElement element, string name, string otherwise = "") =>
        element.Attribute(name)?.Value ?? otherwise;

    public static string[] Words(this XElement element, string name) => Words(element.Text(name));

    /// <summary>
    /// Only "1" sets a flag; "true" doesn't.
    /// </summary>
    public static bool Flag(this XElement element, string name) => element.Text(name) == "1";

    public static float Number(this XElement element, string name, float otherwise = 0) =>
        element.Attribute(name) is { } attribute ? Number(attribute.Value) : otherwise;

    /// <summary>
    /// The fraction is cut off towards zero, so "2.9" gives 2.
    /// </summary>
    public static int Whole(this XElement element, string name, int otherwise = 0) => (int)element.Number(name, otherwise);

    public static Vector3 Vector(this XElement element, string name, Vector3 otherwise = default) =>
        element.Attribute(name) is { } attribute ? Vector(attribute.Value) : otherwise;

    /// <summary>Two numbers, or one that counts for both.</summary>
    public static Vector2 Pair(this XElement element, string name, Vector2 otherwise = default)
    {
        if (element.Attribute(name) is not { } attribute)
            return otherwise;
        var numbers = Numbers(attribute.Value);
        // Takes the first and the last number, which are the same one if there is only one.
        return new(numbers[0], numbers[^1]);
    }

    /// <summary>
    /// A null separator splits at any white space, line breaks included.
    /// </summary>
    public static string[] Words(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// The decimal sign is a point whatever the machine's language.
    /// </summary>
    public static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    public static float[] Numbers(string text) => Words(text).Select(Number).ToArray();

    /// <summary>Rows of numbers with semicolons between them.</summary>
    public static float[][] Rows(string text) => WordRows(text).Select(row => row.Select(Number).ToArray()).ToArray();

    /// <summary>
    /// Empty rows are dropped, so a semicolon at the end does no harm and an empty text gives no
    /// rows.
    /// </summary>
    public static string[][] WordRows(string text) => text.Split(';').Select(Words).Where(row => row.Length > 0).ToArray();

    /// <summary>Gives an element the attributes that it lacks.</summary>
    public static XElement WithDefaults(this XElement element, params ReadOnlySpan<(string Name, string Value)> defaults)
    {
        foreach (var (name, value) in defaults)
            if (element.Attribute(name) == null)
                element.SetAttributeValue(name, value);
        return element;
    }

    /// <summary>Three numbers, or one that counts for all three.</summary>
    public static Vector3 Vector(string text)
    {
        var numbers = Numbers(text);
        // Two numbers are too few and throw; those after the third are ignored.
        return numbers.Length == 1 ? new(numbers[0]) : new(numbers[0], numbers[1], numbers[2]);
    }
}
