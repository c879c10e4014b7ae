using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Values in the texts of tables and data files; pieces that can't be read count as 0, in a colour as full.</summary>
public static partial class UGameStatices
{
    /// <summary>Missing, empty or the word "None".</summary>
    public static bool IsNullString(string? text) => CellText.IsNone(text);

    public static Color GetParsingColor(string text) => CellText.Color(text);

    public static Vector3 GetParsingVector3(string text) => CellText.Vector(text);

    public static int[] GetParsingNumberic(string text) => CellText.Ints(text);

    /// <summary>"[RRGGBB]" as labels write it, with or without brackets.</summary>
    public static Color HexToColor(string text) => Color.Hex(text.Trim('[', ']')[..6]);

    public static string ColorToHex(Color color) => color.ToString()[1..7];

    /// <summary>The attributes x, y and z of a child element.</summary>
    public static Vector3 GetParsingVector3(XElement node, string tag)
    {
        var child = node.Element(tag) ?? throw new FormatException($"<{node.Name}> has no <{tag}>");
        return new Vector3(Part("x"), Part("y"), Part("z"));

        float Part(string name) => float.Parse(child.Attribute(name)?.Value ?? "", CultureInfo.InvariantCulture);
    }

    /// <summary>One byte for two hexadecimal digits; an odd last one is left over.</summary>
    public static byte[] StringToArray(string text) => Convert.FromHexString(text.AsSpan(0, text.Length & ~1));

    /// <summary>The path as resources are asked for: without the folder that they are authored in and without extension.</summary>
    public static string SubStringAssetsPath(string path)
    {
        if (path.Contains(CONST_RootPath) || path.Contains(CONST_RootPath_CDN))
            path = path[CONST_RootPath.Length..];
        return path.LastIndexOf('.') is >= 0 and var end ? path[..end] : path;
    }

    public static BitArray ToBinary(int numeral) => new([numeral]);

    [Obsolete(Uncalled.SoFar)]
    public static int ToNumeral(BitArray binary)
    {
        ArgumentNullException.ThrowIfNull(binary);
        if (binary.Length > 32)
            throw new ArgumentException("must be at most 32 bits long");
        var numeral = new int[1];
        binary.CopyTo(numeral, 0);
        return numeral[0];
    }

    /// <summary>Whether a tutorial, from 1 to 32, is marked in a set of bits.</summary>
    public static bool GetTurorial(int tutorialData, int tutorialId) => (tutorialData >> (tutorialId - 1) & 1) != 0;
}
