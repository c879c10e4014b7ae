namespace Kestrin.Client.HalvornS;

/// <summary>What reaches the game from outside while it runs.</summary>
public static class AppEvents
{
    public delegate void DeepLinkDelegate(Uri? uri);

    public delegate void RewardDelegate();

    static readonly Feature<IAppEvents> appEvents = new();

    /// <summary>Somebody has opened the game by a link. An address that can't be read is none.</summary>
    public static void SetDeepLinkDelegate(DeepLinkDelegate? callback) => appEvents.Use().SetDeepLinkDelegate(callback);

    public static void SetRewardDelegate(RewardDelegate? callback) => appEvents.Use().SetRewardDelegate(callback);
}

public interface IAppEvents
{
    void SetDeepLinkDelegate(AppEvents.DeepLinkDelegate? callback);
    void SetRewardDelegate(AppEvents.RewardDelegate? callback);
}

public sealed class AppEventsAndroid : IAppEvents
{
    public void SetDeepLinkDelegate(AppEvents.DeepLinkDelegate? callback) =>
        Bridge.Ask(
            "hvg_appEvents_setDeepLinkDelegate",
            callback,
            (tell, answer) => tell(Uri.TryCreate(answer.GetString("uri"), UriKind.Absolute, out var uri) ? uri : null)
        );

    public void SetRewardDelegate(AppEvents.RewardDelegate? callback) =>
        Bridge.Ask("hvg_appEvents_setRewardDelegate", callback, (tell, _) => tell());
}

/// <summary>Without an SDK nothing ever comes from outside.</summary>
public sealed class AppEventsPlatform : IAppEvents
{
    public void SetDeepLinkDelegate(AppEvents.DeepLinkDelegate? callback) { }

    public void SetRewardDelegate(AppEvents.RewardDelegate? callback) { }
}
