namespace Kestrin.Client;

/// <summary>Where the game's servers are. The program says so before the first scene; tests name their own.</summary>
public static class GameServers
{
    static Lazy<string> gate = new("");

    /// <summary>Host and port of the game server. The first question may take a moment: the game's own server starts with it.</summary>
    public static string Gate => gate.Value;

    public static void Use(string address) => gate = new(address);

    public static void Use(Func<string> start) => gate = new(start);
}
