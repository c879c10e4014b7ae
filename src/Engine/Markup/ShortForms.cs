namespace Kestrin.Engine;

/// <summary>
/// Lower-case elements that stand for an object with certain components. Their attributes set the members of these components,
/// the first that has one of this name.
/// </summary>
/// <param name="Aliases">Other names of attributes, with the member they mean.</param>
sealed record ShortForm(string[] Components, params (string Attribute, string Member)[] Aliases)
{
    /// <summary>Members that are set unless the element says otherwise; "#this" is the object itself.</summary>
    public (string Member, string Value)[] Presets { get; init; } = [];

    static readonly (string, string) sprite = ("sprite", "source");

    public static readonly Dictionary<string, ShortForm> All = new()
    {
        ["object"] = new([]),
        ["camera"] = new(["Camera"]),
        ["root"] = new(["UIRoot", "Panel"]),
        ["panel"] = new(["Panel"]),
        ["widget"] = new(["Widget"]),
        ["sprite"] = new(["Sprite"], sprite, ("fill", "fillAmount")),
        ["texture"] = new(["TextureWidget"]),
        ["label"] = new(["Label"], ("outline", "outlineColor"), ("shadow", "shadowColor")),
        ["button"] = new(["Sprite", "BoxCollider", "Button"], sprite, ("click", "clicked")) { Presets = [("target", "#this")] },
        ["toggle"] = new(["Sprite", "BoxCollider", "Toggle"], sprite, ("change", "changed")),
        ["hold"] = new(["Sprite", "BoxCollider", "HoldButton"], sprite),
        ["area"] = new(["Widget", "BoxCollider"]),
        ["bar"] = new(["Sprite", "ProgressBar"], sprite),
        ["slider"] = new(["Sprite", "BoxCollider", "Slider"], sprite, ("change", "changed")),
        ["input"] = new(["Sprite", "BoxCollider", "TextInput"], sprite),
        ["scroll"] = new(["Panel", "ScrollView"], ("clip", "clipRegion")) { Presets = [("clipping", "Soft")] },
        ["cutscene"] = new(["Cutscene"]),
        ["group"] = new(["CutsceneGroup"]),
        ["track"] = new(["CutsceneTrack"]),
        ["grid"] = new(["Grid"], ("cell", "cellSize")),
        ["table"] = new(["Table"]),
    };
}
