using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The settings of one of the SDK's kits, for whoever packs the game for a phone. Each has a static "getInstance".</summary>
public abstract class Plugin
{
    /// <summary>Texts that the kit wants among the program's resources.</summary>
    public virtual JsonMap? GetStrings() => null;

    /// <summary>Adds what the kit wants in the program's description.</summary>
    public virtual JsonMap GetInfoPlists(JsonMap entries) => entries;
}
