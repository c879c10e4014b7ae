using Kestrin.Client.Chat;
using Kestrin.Client.Friends;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The top bar's buttons.</summary>
public sealed partial class CommonTopMenuCtrl
{
    /// <summary>A screen may replace its handler while it is shown.</summary>
    public Button btnGoBack;
    public Button staminaChargeBtn,
        goldChargeBtn,
        rubyChargeBtn;
    public Button mailBtn,
        chattingBtn,
        optionBtn,
        riruVivCallBtn,
        buddyProfileBtn;

    void BindButtons()
    {
        SetTopBarBackBtnEvent();
        Bind(staminaChargeBtn, () => GoToCashStore(CASH_STORE_DIRECT_CATEGORY.Charge));
        Bind(goldChargeBtn, () => GoToCashStore(CASH_STORE_DIRECT_CATEGORY.Charge));
        Bind(rubyChargeBtn, () => GoToCashStore(CASH_STORE_DIRECT_CATEGORY.Ruby));
        Bind(mailBtn, OnBtnMailBox);
        Bind(chattingBtn, () => UIChattingManager.instance?.OpenChattingWindow());
        Bind(optionBtn, OnBtnOption);
        Bind(riruVivCallBtn, OnBtnRiruVivCall);
        Bind(buddyProfileBtn, OnBtnBuddyProfile);
    }

    static void Bind(Button? button, Action clicked) => button.Alive()?.Clicked.Set(clicked);

    void GoToCashStore(CASH_STORE_DIRECT_CATEGORY category)
    {
        SetTopBarBackBtnEvent();
        Player.goToCashStoreCategory = category;
        Menus.GoTo(SceneName.Shop, backTo: SceneName.Lobby);
    }

    void OnBtnMailBox() =>
        UGameProtocol.instance.Res_LoadMailListReq(
            () => OpenWindowOnce(UGameStatices.CONST_MailBox, UGameStatices.CONST_TAG_MailBoxCtrl),
            null
        );

    void OnBtnOption()
    {
        if (IsVisit)
            return;
        Player.gameOptionCategory = GAME_OPTION_CATEGORY.Account;
        OpenWindowOnce(UGameStatices.CONST_Option, UGameStatices.CONST_TAG_GameOptionCtrl);
    }

    void OnBtnRiruVivCall()
    {
        if (!IsVisit && !Player.playerSceneData.isRiruVivRunning)
            OpenWindowOnce(UGameStatices.CONST_RiruViv, UGameStatices.CONST_TAG_RiruViv);
    }

    void OnBtnBuddyProfile()
    {
        if (!IsVisit || GetUIBaseChildComponent<BuddyInfoCtrl>() is not { } profile)
            return;
        if (profile.isOpend)
            profile.CloseWindow();
        else
            profile.OpenWindow();
    }
}
