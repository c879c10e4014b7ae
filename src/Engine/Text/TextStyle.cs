/*
 * Maps style names, in any letter case, to a font and size; Named falls back to the "label" style.
 */
namespace Kestrin.Engine;

/// <summary>Fonts and sizes by what a text is for, so that all screens look alike.</summary>
public sealed record TextStyle(string Font, int Size)
{
    const string Serif = "Averia Serif GWF Bold";

    public static readonly Dictionary<string, TextStyle> All = new(StringComparer.OrdinalIgnoreCase)
    {
        ["huge"] = new(Serif, 46),
        ["title"] = new(Serif, 28),
        ["name"] = new(Serif, 22),
        ["button"] = new(Serif, 22),
        ["number"] = new(Serif, 22),
        ["label"] = new("Lato Bold", 18),
        ["text"] = new("Lato", 18),
        ["note"] = new("Lato", 15),
        ["small"] = new("Lato Bold", 15),
    };

    /// <summary>
    /// Must stay below All: static fields are initialised in the order they are written.
    /// </summary>
    public static readonly TextStyle Default = All["label"];

    public static TextStyle Named(string name)
    {
        // An empty name means the default and logs nothing, unlike an unknown one.
        if (name == "")
            return Default;
        if (All.TryGetValue(name, out var style))
            return style;
        Log.Error($"There is no text style '{name}'");
        return Default;
    }
}
