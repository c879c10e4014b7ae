/*
 * Answers the presses on the bar's charge, mail, chat, option and profile buttons. The charge
 * buttons meet in GoToCashStore, which leaves the wanted category on the player and then changes
 * the screen. IsVisit divides some of the others: options and the RiruViv window stay shut during
 * a visit, while the buddy profile opens only then.
 */
using Kestrin.Client.Chat;
using Kestrin.Client.Friends;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The top bar's buttons.</summary>
public sealed partial class CommonTopMenuCtrl
{
    /// <summary>Where bought and free rubies must be shown apart.</summary>
    const string RubyBreakdownRegion = "japan";

    public Button staminaChargeBtn,
        goldChargeBtn,
        rubyChargeBtn,
        rubyInfoBtn;
    public Button mailBtn,
        chattingBtn,
        optionBtn,
        riruVivCallBtn,
        buddyProfileBtn;

    /// <summary>Its text has places for the bought and the free rubies.</summary>
    public ToolTipSender rubyInfoToolTip;

    public void SetRubyChargeBtn(bool isShow) => rubyChargeBtn.Object.SetActive(isShow);

    /// <summary>
    /// Letter case doesn't count, so "Japan" matches too.
    /// </summary>
    public static bool ShowsRubiesApart =>
        HVSDKController.Instance.GetRegionFromSession().Equals(RubyBreakdownRegion, StringComparison.OrdinalIgnoreCase);

    public void OnBtnRubyInfo()
    {
        if (ShowsRubiesApart)
            rubyInfoToolTip.OnBtnToolTipCallBack(OnRubyCallBack);
        else
            OnBtnGoToCashStoreCharge();
    }

    public void OnRubyCallBack(ToolTipCtrl toolTip) => WriteRubies(toolTip, rubyInfoToolTip);

    /// <summary>
    /// The label's own text is the format, so it must still hold its places: "{0} + {1}" with 120
    /// bought and 30 free becomes "120 + 30".
    /// </summary>
    public static void WriteRubies(ToolTipCtrl toolTip, ToolTipSender sender)
    {
        toolTip.descLabel.Text = string.Format(
            toolTip.descLabel.Text,
            Amount(EWalletType.PurchasedCash),
            Amount(EWalletType.FreeCash)
        );
        // The numbers change the text's size, and the place beside a button depends on the box's
        // size, so this comes after writing.
        toolTip.Arrange(sender);
    }

    /// <summary>For stamina.</summary>
    public void OnBtnGoToCashStoreFunction() => GoToCashStore(CASH_STORE_DIRECT_CATEGORY.Charge);

    public void OnBtnGoToCashStoreChargeGold() => GoToCashStore(CASH_STORE_DIRECT_CATEGORY.Charge);

    /// <summary>For rubies.</summary>
    public void OnBtnGoToCashStoreCharge() => GoToCashStore(CASH_STORE_DIRECT_CATEGORY.Ruby);

    public void OnBtnChatting() => UIChattingManager.instance?.OpenChattingWindow();

    void GoToCashStore(CASH_STORE_DIRECT_CATEGORY category)
    {
        // Set before the change of screen, so that the shop finds it however early it sets itself
        // up.
        Player.goToCashStoreCategory = category;
        Menus.GoTo(SceneName.Shop, backTo: SceneName.Lobby);
    }

    /// <summary>
    /// The window opens from the request's callback, not at the press itself.
    /// </summary>
    public void OnBtnMailBox() =>
        UGameProtocol.instance.Res_LoadMailListReq(
            () => OpenWindowOnce(UGameStatices.CONST_MailBox, UGameStatices.CONST_TAG_MailBoxCtrl),
            null
        );

    public void OnBtnOption()
    {
        if (IsVisit)
            return;
        // Written before the window opens, so that it can start from this category.
        Player.gameOptionCategory = GAME_OPTION_CATEGORY.Account;
        World.Find<Lobby.HUDCtrl>()?.isActiveLobbyContent = true;
        OpenWindowOnce(UGameStatices.CONST_Option, UGameStatices.CONST_TAG_GameOptionCtrl);
    }

    public void OnBtnRiruVivCall()
    {
        if (!IsVisit && !Player.playerSceneData.isRiruVivRunning)
            OpenWindowOnce(UGameStatices.CONST_RiruViv, UGameStatices.CONST_TAG_RiruViv);
    }

    /// <summary>
    /// A second press closes the profile again.
    /// </summary>
    public void OnBtnBuddyProfile()
    {
        if (!IsVisit || GetUIBaseChildComponent<BuddyInfoCtrl>() is not { } profile)
            return;
        if (profile.isOpend)
            profile.CloseWindow();
        else
            profile.OpenWindow();
    }
}
