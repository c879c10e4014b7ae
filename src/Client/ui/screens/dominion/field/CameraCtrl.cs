using Kestrin.Engine;

namespace Kestrin.Client.Dominion.Field;

// UNBUILT(territory war): only the flag that the assistant clears.
/// <summary>The camera over the territory war's map.</summary>
public sealed class CameraCtrl : Component
{
    /// <summary>A window lies over the map, which can't be dragged meanwhile.</summary>
    public bool isActivePopup;
}
