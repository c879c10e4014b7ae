namespace Kestrin.Engine;

/// <summary>The shaders by name, with the properties that materials may ask for. The graphics device holds their code.</summary>
public static class Shaders
{
    public const string Unlit = "Unlit";
    public const string Lit = "Lit";
    public const string Additive = "Additive";

    /// <summary>Widgets: picture times vertex colour, cut at the clip region.</summary>
    public const string Widget = "Widget";

    static readonly Dictionary<string, string[]> properties = new()
    {
        [Unlit] = ["_Color", "_MainTex"],
        [Lit] = ["_Color", "_MainTex"],
        [Additive] = ["_TintColor", "_MainTex"],
        [Widget] = ["_Color", "_MainTex"],
    };

    public static bool Exists(string shader) => properties.ContainsKey(shader);
    public static bool Has(string shader, string property) => properties.TryGetValue(shader, out var known) && known.Contains(property);
}
