namespace Kestrin.Client.HalvornS;

/// <summary>What reaches the game from outside while it runs.</summary>
public static class AppEvents
{
    public delegate void DeepLinkDelegate(Uri? uri);

    public delegate void RewardDelegate();

    /// <summary>Somebody has opened the game by a link. An address that can't be read is none.</summary>
    public static void SetDeepLinkDelegate(DeepLinkDelegate? callback) =>
        Bridge.Ask(
            "hvg_appEvents_setDeepLinkDelegate",
            callback,
            (tell, answer) => tell(Uri.TryCreate(answer.GetString("uri"), UriKind.Absolute, out var uri) ? uri : null)
        );

    public static void SetRewardDelegate(RewardDelegate? callback) =>
        Bridge.Ask("hvg_appEvents_setRewardDelegate", callback, (tell, _) => tell());
}
