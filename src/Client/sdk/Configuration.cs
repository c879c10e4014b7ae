/*
 * Passes the SDK's settings between the game and the native side, one native function for each
 * operation, chosen by its name. Apart from the bridge version, which is a constant, no value is
 * held here: a getter asks the bridge anew at each call, and a setter hands its argument over
 * unchecked. Calls go straight to Bridge, without the Feature object and the separate
 * implementations that the sign-in channels use.
 */
using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>The SDK's settings. What is set without an SDK is not kept.</summary>
public static class Configuration
{
    /// <summary>Of the game's side of the bridge.</summary>
    public const string VERSION = "4.3.0.1";

    public static string GetBridgePluginVersion() => VERSION;

    /// <summary>
    /// Comes from the native side, so it can differ from the VERSION constant above, which needs no
    /// bridge.
    /// </summary>
    public static string GetNativePluginVersion() => Bridge.Text("hvg_configuration_VERSION");

    public static string GetSDKVersion() => Bridge.Text("hvg_configuration_getSDKVersion");

    public static string GetGameCode() => Bridge.Text("hvg_configuration_getGameCode");

    public static void SetGameCode(string code) => Bridge.Call("hvg_configuration_setGameCode", code);

    public static string GetZone() => Bridge.Text("hvg_configuration_getZone");

    public static void SetZone(string zone) => Bridge.Call("hvg_configuration_setZone", zone);

    public static string GetMarket() => Bridge.Text("hvg_configuration_getMarket");

    public static void SetMarket(string market) => Bridge.Call("hvg_configuration_setMarket", market);

    /// <summary>
    /// Read with CallUnlogged, not with Bridge.Bool like the other switches. The pattern accepts
    /// nothing but true, so a null answer counts as false.
    /// </summary>
    public static bool GetUseLog() => Bridge.CallUnlogged("hvg_configuration_getUseLog") is true;

    public static void SetUseLog(bool use) => Bridge.Call("hvg_configuration_setUseLog", use);

    public static bool GetUsePush() => Bridge.Bool("hvg_configuration_getUsePush");

    public static void SetUsePush(bool use) => Bridge.Call("hvg_configuration_setUsePush", use);

    public static int GetHttpTimeOutSec() => Bridge.Int("hvg_configuration_getHttpTimeOutSec");

    /// <summary>
    /// Whole seconds. Zero and negative numbers are passed on as they are.
    /// </summary>
    public static void SetHttpTimeOutSec(int seconds) => Bridge.Call("hvg_configuration_setHttpTimeOutSec", seconds);

    /// <summary>
    /// The native side answers with a number, and the cast doesn't check it: the members of
    /// Language must keep the numbers the SDK uses, and a number without a member comes out as an
    /// unnamed value.
    /// </summary>
    public static Language GetLanguage() => (Language)Bridge.Int("hvg_configuration_getLanguage");

    public static void SetLanguage(Language language) => Bridge.Call("hvg_configuration_setLanguage", language);

    public static string GetCustomLanguage() => Bridge.Text("hvg_configuration_getCustomLanguage");

    /// <summary>
    /// Free text with its own pair of native functions, apart from the Language value above.
    /// </summary>
    public static void SetCustomLanguage(string language) => Bridge.Call("hvg_configuration_setCustomLanguage", language);

    public static bool GetUseFixedPlayerID() => Bridge.Bool("hvg_configuration_getUseFixedPlayerId");

    /// <summary>
    /// The native name ends in Id where the C# name has ID. The native names are looked up as text,
    /// so a renaming here must leave them alone.
    /// </summary>
    public static void SetUseFixedPlayerID(bool use) => Bridge.Call("hvg_configuration_setUseFixedPlayerId", use);

    public static string GetGMC2Url() => Bridge.Text("hvg_configuration_getGMC2Url");

    public static void SetGMC2Url(string url) => Bridge.Call("hvg_configuration_setGMC2Url", url);

    public static string GetLocalizedLevel() => Bridge.Text("hvg_configuration_getLocalizedLevel");

    public static void SetLocalizedLevel(string level) => Bridge.Call("hvg_configuration_setLocalizedLevel", level);

    // One-time passwords for moving an account: their length, how long they last, and how far back their history goes.
    public static int GetOTPLength() => Bridge.Int("hvg_configuration_getOTPLength");

    public static void SetOTPLength(int length) => Bridge.Call("hvg_configuration_setOTPLength", length);

    public static int GetOTPLifeCycle() => Bridge.Int("hvg_configuration_getOTPLifeCycle");

    /// <summary>
    /// Takes a bare number, and unlike the HTTP time-out its name gives no unit.
    /// </summary>
    public static void SetOTPLifeCycle(int time) => Bridge.Call("hvg_configuration_setOTPLifeCycle", time);

    public static int GetOTPHistoryPeriod() => Bridge.Int("hvg_configuration_getOTPHistoryPeriod");

    public static void SetOTPHistoryPeriod(int period) => Bridge.Call("hvg_configuration_setOTPHistoryPeriod", period);

    public static bool GetIsHiddenNoticeTitleBar() => Bridge.Bool("hvg_configuration_getIsHiddenNoticeTitleBar");

    public static void SetIsHiddenNoticeTitleBar(bool hidden) =>
        Bridge.Call("hvg_configuration_setIsHiddenNoticeTitleBar", hidden);

    // Only the SDKs of some platforms know these two; the others answer false and keep nothing.
    public static bool GetUseFacebookLoginViewInApp() => Bridge.Bool("hvg_configuration_getUseFacebookLoginViewInApp");

    public static void SetUseFacebookLoginViewInApp(bool use) =>
        Bridge.Call("hvg_configuration_setUseFacebookLoginViewInApp", use);

    public static bool GetIsInReview() => Bridge.Bool("hvg_configuration_getIsInReview");

    public static void SetIsInReview(bool isInReview) => Bridge.Call("hvg_configuration_setIsInReview", isInReview);
}
