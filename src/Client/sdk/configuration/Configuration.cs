using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>The SDK's settings. What is set without an SDK is not kept.</summary>
public static class Configuration
{
    /// <summary>Of the game's side of the bridge.</summary>
    public const string VERSION = "4.3.0.1";

    static readonly Feature<IConfiguration> configuration = new();

    static IConfiguration Settings => configuration.Implementation;

    public static string GetBridgePluginVersion() => VERSION;

    public static string GetNativePluginVersion() => Settings.VERSION;

    /// <summary>Of the game's side and, in brackets, the SDK's. For the log.</summary>
    internal static string Versions => $"{GetBridgePluginVersion()}({GetNativePluginVersion()})";

    public static string GetSDKVersion() => Settings.GetSDKVersion();

    public static string GetGameCode() => Settings.GetGameCode();

    public static void SetGameCode(string code) => Settings.SetGameCode(code);

    public static string GetZone() => Settings.GetZone();

    public static void SetZone(string zone) => Settings.SetZone(zone);

    public static string GetMarket() => Settings.GetMarket();

    public static void SetMarket(string market) => Settings.SetMarket(market);

    public static bool GetUseLog() => Settings.GetUseLog();

    public static void SetUseLog(bool use) => Settings.SetUseLog(use);

    public static bool GetUsePush() => Settings.GetUsePush();

    public static void SetUsePush(bool use) => Settings.SetUsePush(use);

    public static int GetHttpTimeOutSec() => Settings.GetHttpTimeOutSec();

    public static void SetHttpTimeOutSec(int seconds) => Settings.SetHttpTimeOutSec(seconds);

    public static bool GetUseFacebookLoginViewInApp() => Settings.GetUseFacebookLoginViewInApp();

    public static void SetUseFacebookLoginViewInApp(bool use) => Settings.SetUseFacebookLoginViewInApp(use);

    public static Language GetLanguage() => Settings.GetLanguage();

    public static void SetLanguage(Language language) => Settings.SetLanguage(language);

    public static string GetCustomLanguage() => Settings.GetCustomLanguage();

    public static void SetCustomLanguage(string language) => Settings.SetCustomLanguage(language);

    public static bool GetUseFixedPlayerID() => Settings.GetUseFixedPlayerId();

    public static void SetUseFixedPlayerID(bool use) => Settings.SetUseFixedPlayerId(use);

    public static string GetGMC2Url() => Settings.GetGMC2Url();

    public static void SetGMC2Url(string url) => Settings.SetGMC2Url(url);

    public static string GetLocalizedLevel() => Settings.GetLocalizedLevel();

    public static void SetLocalizedLevel(string level) => Settings.SetLocalizedLevel(level);

    // One-time passwords for moving an account: their length, how long they last, and how far back their history goes.
    public static int GetOTPLength() => Settings.GetOTPLength();

    public static void SetOTPLength(int length) => Settings.SetOTPLength(length);

    public static int GetOTPLifeCycle() => Settings.GetOTPLifeCycle();

    public static void SetOTPLifeCycle(int time) => Settings.SetOTPLifeCycle(time);

    public static int GetOTPHistoryPeriod() => Settings.GetOTPHistoryPeriod();

    public static void SetOTPHistoryPeriod(int period) => Settings.SetOTPHistoryPeriod(period);

    public static bool GetIsHiddenNoticeTitleBar() => Settings.GetIsHiddenNoticeTitleBar();

    public static void SetIsHiddenNoticeTitleBar(bool hidden) => Settings.SetIsHiddenNoticeTitleBar(hidden);

    public static bool GetIsInReview() => Settings.GetIsInReview();

    public static void SetIsInReview(bool isInReview) => Settings.SetIsInReview(isInReview);
}
