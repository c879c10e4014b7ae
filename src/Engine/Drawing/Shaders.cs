namespace Kestrin.Engine;

/// <summary>The shaders by name, with the properties that materials may ask for. The graphics device holds their code.</summary>
public static class Shaders
{
    public const string Unlit = "Unlit";

    /// <summary>Two tones of light, rim light and, on meshes that say how wide, an ink outline.</summary>
    public const string Lit = "Lit";
    public const string Additive = "Additive";

    /// <summary>Picture times colour, see-through, unlit: particles, rings, shadows on the ground.</summary>
    public const string Blended = "Unlit/Blended";

    /// <summary>A property of <see cref="Blended"/>: how strongly it shines through what stands before it, from 0 to 1.</summary>
    public const string Through = "_Through";

    /// <summary>Widgets: picture times vertex colour, cut at the clip region.</summary>
    public const string Widget = "Widget";

    /// <summary>A widget that first blurs everything drawn before it: see <see cref="BlurBehind"/>.</summary>
    public const string WidgetOverBlur = "Widget/OverBlur";

    /// <summary>Figures. Without a main picture they are plain white, times "_Color".</summary>
    public const string RimLight = "Quorvin/Character/RimLight";
    public const string RimLightEmissive = "Quorvin/Character/RimLight (EmissiveMask)";

    /// <summary>
    /// A property of figures. At 1 their colours are those of a screen's lighting: mid grey leaves the figure as it is, and the
    /// rim light comes from behind instead of from all round.
    /// </summary>
    public const string ScreenLight = "_Screen_Light";

    /// <summary>Added bands of many colours, which move as the surface turns: see <see cref="Engine.Foil"/>.</summary>
    public const string Foil = "Foil";

    /// <summary>What stands between the camera and its hero, faded by the alpha of "_Color".</summary>
    public const string SeeThrough = "Mobile/Transparent/Diffuse";

    /// <summary>Takes shadows and pools of lamp light.</summary>
    public const string Ground = "Place/Ground";

    /// <summary>Silhouettes on the horizon, whose vertex alpha is the share of haze.</summary>
    public const string Horizon = "Place/Horizon";

    static readonly string[] figure =
    [
        "_Color",
        "_MainTex",
        "_Spec_Color",
        "_SpecTexG",
        "_Spec_Exp",
        "_Spec_Amp",
        "_Rim_Color",
        "_RimTexR",
        "_Rim_Exp",
        "_Rim_Amp",
        "_Diff_Power",
        "_Add_Color",
        ScreenLight,
    ];

    static readonly Dictionary<string, string[]> properties = new()
    {
        [Unlit] = ["_Color", "_MainTex"],
        [Lit] = ["_Color", "_MainTex"],
        [Additive] = ["_TintColor", "_MainTex"],
        [Blended] = ["_TintColor", "_MainTex", Through],
        [Widget] = ["_Color", "_MainTex"],
        [WidgetOverBlur] = ["_Color", "_MainTex"],
        [RimLight] = figure,
        [RimLightEmissive] = [.. figure, "_SpecR_EmissG", "_Emissive_Amp"],
        [SeeThrough] = ["_Color", "_MainTex"],
        [Foil] = ["_TintColor"],
        [Ground] = ["_Color", "_MainTex"],
        [Horizon] = ["_Color"],
    };

    /// <summary>When materials with this shader draw unless they say otherwise: opaque ones at 2000, transparent ones at 3000.</summary>
    public static int Queue(string shader) =>
        shader switch
        {
            Additive or Blended or Foil or Widget or WidgetOverBlur or SeeThrough => 3000,
            Horizon => 2400, // rings round the camera would count as near, though nearly all of them is hidden
            _ => 2000,
        };

    public static bool Exists(string shader) => properties.ContainsKey(shader);

    public static bool Has(string shader, string property) =>
        properties.TryGetValue(shader, out var known) && known.Contains(property);
}
