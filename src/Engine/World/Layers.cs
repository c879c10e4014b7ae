namespace Kestrin.Engine;

/// <summary>The 32 layers. They exist before any code of the game runs, because masks are kept from then on.</summary>
public static class Layers
{
    static readonly string[] names = new string[32];

    public const int Everything = -1;

    static Layers()
    {
        string[] known =
        [
            "Default",
            "TransparentFX",
            "Ignore Raycast",
            "Actor",
            "Actor Skill",
            "Actor Preview",
            "BaseGroundMesh",
            "BG Object Meshs",
            "Level Round Collision",
            "Touch Event",
            "Tutorial",
            "UI",
            "UI Front",
            "UI Page Popup",
            "UI LobbyBackground",
            "UI Root Dialog",
            "UI Root BlackMask",
            "UI Root UnitScroll",
            "UI Root Hero Management",
            "UI Root Acquisition",
        ];
        known.CopyTo(names, 0);
    }

    /// <summary>-1 for an unknown name.</summary>
    public static int Named(string name) => Array.IndexOf(names, name);

    /// <summary>The bits of these layers; unknown names count as none.</summary>
    public static int Mask(params ReadOnlySpan<string> layers)
    {
        var mask = 0;
        foreach (var name in layers)
            if (Named(name) is >= 0 and var layer)
                mask |= 1 << layer;
        return mask;
    }

    public static bool Holds(int mask, int layer) => (mask >> layer & 1) != 0;
}
