using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>The buttons that lead to the publisher's pages and to the device's game services.</summary>
public sealed partial class HUDCtrl
{
    /// <summary>Holds these buttons, as far as they are shown.</summary>
    public Grid serviceGrid;
    public SceneObject couponBtn,
        googleAchievementBtn,
        googleLeaderBoardBtn;

    /// <summary>Folds the game services out and in.</summary>
    public ClipPlayer googleSubBtnAnim;

    /// <summary>Lets the boosts step aside while the game services are folded out.</summary>
    public ClipPlayer boostIconAnim;
    bool areBoostsAside;

    public bool isShowGoogleSubBtn { get; private set; }

    static HVSDKController Sdk => HVSDKController.Instance;

    void SetHUDBtnState()
    {
        couponBtn.SetActive(SettingConfigScript.ActiveSetting is not { coupon: false });
        ShowGoogleSubBtn(false);
        // The lobby may have been left while they stood aside, or on their way.
        areBoostsAside = false;
        boostIconAnim.Sample("boosts-back", float.MaxValue);
    }

    public void OnBtnNotice() => Sdk.Send_ShowNoticeView(false);

    public void OnBtnCoupon() => Sdk.Send_ShowCouponView();

    public void OnBtnGooglePlus()
    {
        // Folded out first, so that the grid gives them their places.
        var folds = isShowGoogleSubBtn;
        ShowGoogleSubBtn(true);
        isShowGoogleSubBtn = !folds;
        googleSubBtnAnim.Play(folds ? "services-close" : "services-open");
        MoveBoosts();
    }

    /// <summary>After the game services have come into sight or gone, also with the window that holds them.</summary>
    void MoveBoosts()
    {
        var aside = isShowGoogleSubBtn && etcWindowRoot.ActiveSelf;
        if (areBoostsAside == aside)
            return;
        areBoostsAside = aside;
        // They turn round where they are.
        boostIconAnim.CrossFade(aside ? "boosts-aside" : "boosts-back", 0.1f);
    }

    void ShowGoogleSubBtn(bool isShow)
    {
        isShowGoogleSubBtn = isShow;
        googleAchievementBtn.SetActive(isShow);
        googleLeaderBoardBtn.SetActive(isShow);
        serviceGrid.Reposition();
    }

    public void OnBtnGoogleAchievement() => ShowGameService(Sdk.ShowAchievement);

    public void OnBtnGoogleLeaderBoard() => ShowGameService(Sdk.ShowLeaderboard);

    /// <summary>Without a link the press only links, and a link whose sign-in has lapsed is dropped; the player presses again.</summary>
    static void ShowGameService(Action show)
    {
        if (!Sdk.IsLinkedChannel(HalvornChannelType.GooglePlus))
            Sdk.TryConnectChannel(HalvornChannelType.GooglePlus, null);
        else if (Sdk.IsAuthenticated)
            show();
        else
            Sdk.DisconnectFromChannel(HalvornChannelType.GooglePlus, null);
    }
}
