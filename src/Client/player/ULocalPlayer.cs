namespace Kestrin.Client;

/// <summary>
/// The player: the own account with everything that belongs to it, other accounts that are looked at, and what screens remember
/// for each other. Lives as long as the game and is stored nowhere; the server's records fill it.
/// </summary>
public sealed partial class ULocalPlayer : Singleton<ULocalPlayer>
{
    public readonly UNetworkPlayerData netPlayerData = new();
    public readonly UPlayerSceneData playerSceneData = new();
    public readonly UAchieveManager achieveManager = new();

    /// <summary>Empty until the account is loaded. Each time that is done there is a new one.</summary>
    public UPlayerRsourceWallet playerWallet { get; private set; } = new();

    /// <summary>The game begins anew at the login.</summary>
    public static void Reset() => ReinstanceSingleton();
}
