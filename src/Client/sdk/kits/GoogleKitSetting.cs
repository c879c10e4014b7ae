using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The keys of the sign-in through Google. They come from the game's settings and are empty without.</summary>
public sealed class GoogleKitSetting : Plugin
{
    static readonly GoogleKitSetting instance = new();

    public string gmsAppId => GameSettings.Current.gmsAppId;
    public string clientId => GameSettings.Current.googleClientId;
    public string clientSecret => GameSettings.Current.googleClientSecret;

    public static GoogleKitSetting getInstance() => instance;

    public override JsonMap GetStrings() =>
        new()
        {
            ["gms_app_id"] = gmsAppId,
            ["GOOGLE_CLIENT_ID"] = clientId,
            ["GOOGLE_CLIENT_SECRET"] = clientSecret,
        };
}
