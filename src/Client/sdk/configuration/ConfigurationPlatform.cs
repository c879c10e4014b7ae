using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>Keeps nothing. The SDK's lines in the log are on.</summary>
public sealed class ConfigurationPlatform : IConfiguration
{
    public string VERSION => "0.0.0";

    public string GetSDKVersion() => "";

    public string GetGameCode() => "";

    public void SetGameCode(string code) { }

    public string GetZone() => "";

    public void SetZone(string zone) { }

    public string GetMarket() => "";

    public void SetMarket(string market) { }

    public bool GetUseLog() => true;

    public void SetUseLog(bool use) { }

    public bool GetUsePush() => true;

    public void SetUsePush(bool use) { }

    public int GetHttpTimeOutSec() => 0;

    public void SetHttpTimeOutSec(int seconds) { }

    public bool GetUseFacebookLoginViewInApp() => false;

    public void SetUseFacebookLoginViewInApp(bool use) { }

    public Language GetLanguage() => Language.None;

    public void SetLanguage(Language language) { }

    public string GetCustomLanguage() => "";

    public void SetCustomLanguage(string language) { }

    public bool GetUseFixedPlayerId() => false;

    public void SetUseFixedPlayerId(bool use) { }

    public string GetGMC2Url() => "";

    public void SetGMC2Url(string url) { }

    public string GetLocalizedLevel() => "";

    public void SetLocalizedLevel(string level) { }

    public int GetOTPLength() => 0;

    public void SetOTPLength(int length) { }

    public int GetOTPLifeCycle() => 0;

    public void SetOTPLifeCycle(int time) { }

    public int GetOTPHistoryPeriod() => 0;

    public void SetOTPHistoryPeriod(int period) { }

    public bool GetIsHiddenNoticeTitleBar() => false;

    public void SetIsHiddenNoticeTitleBar(bool hidden) { }

    public bool GetIsInReview() => false;

    public void SetIsInReview(bool isInReview) { }
}
