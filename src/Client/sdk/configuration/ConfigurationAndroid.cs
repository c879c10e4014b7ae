using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>The settings of the device's SDK, which knows neither a sign-in within the game nor a review.</summary>
public sealed class ConfigurationAndroid : IConfiguration
{
    public string VERSION { get; } = Bridge.Text("hvg_configuration_VERSION");

    public string GetSDKVersion() => Bridge.Text("hvg_configuration_getSDKVersion");

    public string GetGameCode() => Bridge.Text("hvg_configuration_getGameCode");

    public void SetGameCode(string code) => Bridge.Call("hvg_configuration_setGameCode", code);

    public string GetZone() => Bridge.Text("hvg_configuration_getZone");

    public void SetZone(string zone) => Bridge.Call("hvg_configuration_setZone", zone);

    public string GetMarket() => Bridge.Text("hvg_configuration_getMarket");

    public void SetMarket(string market) => Bridge.Call("hvg_configuration_setMarket", market);

    public bool GetUseLog() => Bridge.Bool("hvg_configuration_getUseLog");

    public void SetUseLog(bool use) => Bridge.Call("hvg_configuration_setUseLog", use);

    public bool GetUsePush() => Bridge.Bool("hvg_configuration_getUsePush");

    public void SetUsePush(bool use) => Bridge.Call("hvg_configuration_setUsePush", use);

    public int GetHttpTimeOutSec() => Bridge.Int("hvg_configuration_getHttpTimeOutSec");

    public void SetHttpTimeOutSec(int seconds) => Bridge.Call("hvg_configuration_setHttpTimeOutSec", seconds);

    public bool GetUseFacebookLoginViewInApp()
    {
        SayNotSupported();
        return true;
    }

    public void SetUseFacebookLoginViewInApp(bool use) => SayNotSupported();

    public Language GetLanguage() => (Language)Bridge.Int("hvg_configuration_getLanguage");

    public void SetLanguage(Language language) => Bridge.Call("hvg_configuration_setLanguage", language);

    public string GetCustomLanguage() => Bridge.Text("hvg_configuration_getCustomLanguage");

    public void SetCustomLanguage(string language) => Bridge.Call("hvg_configuration_setCustomLanguage", language);

    public bool GetUseFixedPlayerId() => Bridge.Bool("hvg_configuration_getUseFixedPlayerId");

    public void SetUseFixedPlayerId(bool use) => Bridge.Call("hvg_configuration_setUseFixedPlayerId", use);

    public string GetGMC2Url() => Bridge.Text("hvg_configuration_getGMC2Url");

    public void SetGMC2Url(string url) => Bridge.Call("hvg_configuration_setGMC2Url", url);

    public string GetLocalizedLevel() => Bridge.Text("hvg_configuration_getLocalizedLevel");

    public void SetLocalizedLevel(string level) => Bridge.Call("hvg_configuration_setLocalizedLevel", level);

    public int GetOTPLength() => Bridge.Int("hvg_configuration_getOTPLength");

    public void SetOTPLength(int length) => Bridge.Call("hvg_configuration_setOTPLength", length);

    public int GetOTPLifeCycle() => Bridge.Int("hvg_configuration_getOTPLifeCycle");

    public void SetOTPLifeCycle(int time) => Bridge.Call("hvg_configuration_setOTPLifeCycle", time);

    public int GetOTPHistoryPeriod() => Bridge.Int("hvg_configuration_getOTPHistoryPeriod");

    public void SetOTPHistoryPeriod(int period) => Bridge.Call("hvg_configuration_setOTPHistoryPeriod", period);

    public bool GetIsHiddenNoticeTitleBar() => Bridge.Bool("hvg_configuration_getIsHiddenNoticeTitleBar");

    public void SetIsHiddenNoticeTitleBar(bool hidden) => Bridge.Call("hvg_configuration_setIsHiddenNoticeTitleBar", hidden);

    public bool GetIsInReview()
    {
        SayNotSupported();
        return false;
    }

    public void SetIsInReview(bool isInReview) => SayNotSupported();

    static void SayNotSupported() => Log.Debug($"[{nameof(ConfigurationAndroid)}] not supported API");
}
