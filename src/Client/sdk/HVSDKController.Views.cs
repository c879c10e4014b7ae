using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

// The publisher's pages above the game.
public sealed partial class HVSDKController
{
    /// <summary>The promotion shown to store reviewers before the game is published.</summary>
    const int LOC_PROMOTION_FAKEAD = 100;

    /// <summary>Where young players may buy only so much.</summary>
    const string BuyLimitRegion = "japan";
    const int NoLevelYet = -1;

    Action? onSelectAgeCallBack;

    /// <summary>What the player has last chosen.</summary>
    public int SelectedBuyLimitLevel { get; private set; }

    static FSetting Setting => SettingConfigScript.ActiveSetting ?? new();

    /// <param name="intro">At the start; offers follow then.</param>
    public void Send_ShowNoticeView(bool intro) =>
        UIView.Show(
            intro ? Notice.INTRO : Notice.INGAME,
            state =>
            {
                if (intro && state is (UIViewState.CLOSED or UIViewState.FAILED))
                    Send_ShowMainPromtionView();
            }
        );

    public void Send_ShowMainPromtionView() =>
        UIView.Show(Setting.type == "HV_Apple_Review" ? LOC_PROMOTION_FAKEAD : Promotion.MAIN, null);

    public void Send_ShowCouponView() => UIView.Show(Coupon.COUPON, null);

    public void Send_ShowCustomerSupportView() => UIView.Show(CustomerSupport.HOME, null);

    public void Send_ShowCustomerSupportGuideView() => UIView.Show(CustomerSupport.GUIDE, null);

    public void Send_ShowGameReviewView()
    {
        if (Setting.gameReview)
            UIView.Show(Review.REVIEW, OnShowGameReviewView);
    }

    static void OnShowGameReviewView(UIViewState state)
    {
        if (state is not (UIViewState.OPENED or UIViewState.CLOSED))
            return;
        UClientGameDataUtil.clientData.gameReviewOpened = state == UIViewState.OPENED ? 1 : 0;
        UClientGameDataUtil.SaveClientData();
    }

    /// <summary>Whatever becomes of the farewell page, the game ends.</summary>
    public void OnShowExitView(UIViewState state) => Device.Quit();

    /// <summary>The community's board, signed in; empty when this game has none.</summary>
    public string GetCorvellaURL()
    {
        var settings = GameSettings.Current;
        return settings.boardAddress == ""
            ? ""
            : $"{settings.boardAddress}/gateway/login?gameToken={Escaped(GetGameTokenFromSession())}&gameCode=kestrin"
                + $"&playerId={Escaped(GetPlayerIDFromSession())}&cafeId={Escaped(settings.boardPage)}&languageCd={Escaped(GlobalFontManager.Instance?.GetLanguageCode() ?? "")}";

        static string Escaped(string value) => Uri.EscapeDataString(value);
    }

    // --- how much a young player may buy ---

    /// <summary>The player has to tell an age before buying.</summary>
    public bool IsShowBuyLimitUI() =>
        GetRegionFromSession().Equals(BuyLimitRegion, StringComparison.OrdinalIgnoreCase) && SelectedBuyLimitLevel == NoLevelYet;

    public int GetBuyLimitLevel() => TermsOfService.Execute(TermsOfService.BUY_LIMIT_LEVEL, []);

    /// <summary>Asks for the age, then goes on with the purchase.</summary>
    public void ShowTermsOfServiceBuyLimit(Action callback) =>
        UIView.Show(
            TermsOfService.BUY_LIMIT,
            state =>
            {
                if (state != UIViewState.CLOSED)
                    return;
                onSelectAgeCallBack = callback;
                GetBuyLimitLevel();
            }
        );

    /// <summary>Hears from now on what the player has chosen.</summary>
    public void SetTermsOfServiceDelegate() => TermsOfService.TermsOfServiceDelegate.GetInstance().Received = OnBuyLimitLevel;

    void OnBuyLimitLevel(int response, Dictionary<string, object> info)
    {
        if (response != TermsOfService.BUY_LIMIT_LEVEL || info.GetValueOrDefault("buyLimitLevel") is not int chosen)
            return;
        SelectedBuyLimitLevel = chosen;
        var callback = onSelectAgeCallBack;
        onSelectAgeCallBack = null;
        callback?.Invoke();
    }
}
