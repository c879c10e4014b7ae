using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>What the menus share and hand on to each other; it stays over scene loads, tagged "LobbyMenuData".</summary>
public partial class LobbyMenuData : Component
{
    /// <summary>The shadow under heroes that stand in the lobby.</summary>
    public SceneObject? preCharacterShadow;
}
