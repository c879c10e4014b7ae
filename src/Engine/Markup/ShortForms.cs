namespace Kestrin.Engine;

/// <summary>
/// Lower-case elements that stand for an object with certain components. Their attributes set the members of these components,
/// the first that has one of this name; an alias says where other names lead ("click" to "onClick").
/// </summary>
sealed record ShortForm(string[] Components, params (string Attribute, string Member)[] Aliases)
{
    public static readonly Dictionary<string, ShortForm> All = new()
    {
        ["object"] = new([]),
        ["camera"] = new(["Camera"]),
        ["root"] = new(["UIRoot", "Panel"]),
        ["panel"] = new(["Panel"]),
        ["widget"] = new(["Widget"]),
        ["sprite"] = new(["Sprite"], ("sprite", "source"), ("fill", "fillAmount")),
        ["texture"] = new(["TextureWidget"]),
        ["label"] = new(["Label"], ("outline", "outlineColor"), ("shadow", "shadowColor")),
        ["grid"] = new(["Grid"], ("cell", "cellSize")),
        ["table"] = new(["Table"]),
    };
}
