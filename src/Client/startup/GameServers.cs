namespace Kestrin.Client;

/// <summary>Where the game's servers are. The program says so before the first scene; tests name their own.</summary>
public static class GameServers
{
    static Lazy<string> gate = new("");

    /// <summary>Host and port of the game server. The first call may take a moment: it starts the game's own server.</summary>
    public static string Gate => gate.Value;

    /// <summary>The one that the configuration names, or the one that this device knows.</summary>
    public static string Of(FSetting? setting) =>
        setting is { serverAddress: not ("" or FSetting.NoAddress) }
            ? setting.serverAddress
            : AWebClientModule.serverURL.ElementAtOrDefault(ClientConfig.config.serverType) ?? Gate;

    public static void Use(string address) => gate = new(address);

    public static void Use(Func<string> start) => gate = new(start);
}
