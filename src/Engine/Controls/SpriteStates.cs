namespace Kestrin.Engine;

/// <summary>
/// Sprites come in families, one for each state of a control: "row-normal", "row-hover", "row-selected". A control shows the
/// member that suits its state, as far as the atlas has it.
/// </summary>
static class SpriteStates
{
    static readonly string[] known = ["normal", "hover", "pressed", "disabled", "selected", "focus", "error", "on", "off"];

    static readonly Dictionary<(string Sprite, string State), string> names = [];

    /// <summary>The first of these states that there is a picture for; false when there is none.</summary>
    internal static bool Show(Sprite sprite, params ReadOnlySpan<string> states)
    {
        if (sprite.Atlas is not { } atlas)
            return false;
        foreach (var state in states)
            if (Name(sprite.SpriteName, state) is { Length: > 0 } name && atlas.Find(name) != null)
            {
                sprite.SpriteName = name;
                return true;
            }
        return false;
    }

    /// <summary>The member of the sprite's family for a state; empty when the sprite belongs to no family.</summary>
    static string Name(string sprite, string state)
    {
        if (names.TryGetValue((sprite, state), out var name))
            return name;
        var dash = sprite.LastIndexOf('-');
        var isMember = dash > 0 && known.Contains(sprite[(dash + 1)..]);
        return names[(sprite, state)] = isMember ? $"{sprite[..dash]}-{state}" : "";
    }
}
