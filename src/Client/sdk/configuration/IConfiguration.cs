using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

public interface IConfiguration : IVersioned
{
    string GetSDKVersion();
    string GetGameCode();
    void SetGameCode(string code);
    string GetZone();
    void SetZone(string zone);
    string GetMarket();
    void SetMarket(string market);
    bool GetUseLog();
    void SetUseLog(bool use);
    bool GetUsePush();
    void SetUsePush(bool use);
    int GetHttpTimeOutSec();
    void SetHttpTimeOutSec(int seconds);
    bool GetUseFacebookLoginViewInApp();
    void SetUseFacebookLoginViewInApp(bool use);
    Language GetLanguage();
    void SetLanguage(Language language);
    string GetCustomLanguage();
    void SetCustomLanguage(string language);
    bool GetUseFixedPlayerId();
    void SetUseFixedPlayerId(bool use);
    string GetGMC2Url();
    void SetGMC2Url(string url);
    string GetLocalizedLevel();
    void SetLocalizedLevel(string level);
    int GetOTPLength();
    void SetOTPLength(int length);
    int GetOTPLifeCycle();
    void SetOTPLifeCycle(int time);
    int GetOTPHistoryPeriod();
    void SetOTPHistoryPeriod(int period);
    bool GetIsHiddenNoticeTitleBar();
    void SetIsHiddenNoticeTitleBar(bool hidden);
    bool GetIsInReview();
    void SetIsInReview(bool isInReview);
}
