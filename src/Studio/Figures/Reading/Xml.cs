/*
 * Reads typed values from attributes, each element method passing its text to the plain text
 * method of the same kind. A missing attribute gives the fallback, but one that is present and
 * malformed throws.
 */
using System.Globalization;

namespace Kestrin.Studio.Figures;

/// <summary>Short ways to read words, numbers and vectors from attributes.</summary>
public static class Xml
{
    public static string Text(this XElement element, string name, string otherwise = "") =>
        element.Attribute(name)?.Value ?? otherwise;

    public static string[] Words(this XElement element, string name) => Words(element.Text(name));

    public static bool Flag(this XElement element, string name) => element.Text(name) == "1";

    public static float Number(this XElement element, string name, float otherwise = 0) =>
        element.Attribute(name) is { } attribute ? Number(attribute.Value) : otherwise;

    /// <summary>
    /// Cuts towards zero: 2.9 gives 2 and -2.9 gives -2.
    /// </summary>
    public static int Whole(this XElement element, string name, int otherwise = 0) =>
        (int)element.Number(name, otherwise);

    public static Vector3 Vector(this XElement element, string name, Vector3 otherwise = default) =>
        element.Attribute(name) is { } attribute ? Vector(attribute.Value) : otherwise;

    /// <summary>
    /// A null separator splits at any white space, line breaks included, so blank text gives no
    /// words.
    /// </summary>
    public static string[] Words(string text) => text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// The decimal mark is a point on every machine; a comma passes as a thousands separator, so
    /// 1,5 gives 15.
    /// </summary>
    public static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    public static float[] Numbers(string text) => Words(text).Select(Number).ToArray();

    /// <summary>Rows of numbers with semicolons between them.</summary>
    public static float[][] Rows(string text) =>
        text.Split(';').Select(Numbers).Where(row => row.Length > 0).ToArray();

    /// <summary>Three numbers, or one that counts for all three.</summary>
    public static Vector3 Vector(string text)
    {
        var numbers = Numbers(text);
        // Numbers after the third are ignored; two or none fail on the index.
        return numbers.Length == 1 ? new(numbers[0]) : new(numbers[0], numbers[1], numbers[2]);
    }
}
