global using static Kestrin.Client.Labels;
global using static Kestrin.Client.Overlays;
global using static Kestrin.Client.Shortcuts;
global using static Kestrin.Client.Visits;
global using TextKey = Kestrin.Data.TextKey;
using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>The two objects that nearly all of the game needs; every file of the client has them at hand.</summary>
public static class Shortcuts
{
    public static ULocalPlayer Player => ULocalPlayer.Instance;

    public static UGameTableManager Tables => UGameTableManager.Instance;
}
