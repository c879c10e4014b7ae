/*
 * Shows the player's balances in the assistant and refreshes them each time the window is enabled.
 * The window asks the server first about the running event and then for the amounts, and hands the
 * answer to UserInfoCtrl, which writes the labels. The event's state is kept in Player and read
 * there, so the two requests can't change places. Separately, the ruby tooltip is rewired once at
 * the start for one region.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Assistant.Balances;

/// <summary>The assistant's window with what the player owns and the shortcuts.</summary>
public sealed class MainCtrl : AssistantWindow
{
    public UserInfoCtrl userInfoCtrl;

    /// <summary>
    /// Restarting, rather than starting, keeps two sequences from running side by side when the
    /// window is enabled again.
    /// </summary>
    public override void OnEnabled() => RestartTask(nameof(StateSequence));

    IEnumerator StateSequence()
    {
        SetActivePopupID();
        // The event's money is shown only while an event runs.
        yield return UGameProtocol.instance.Req_OperationEventReq(null, null);
        object? answer = null;
        yield return UGameProtocol.instance.RequestJarvisUserInfo(result => answer = result, null);
        // Without a usable answer the labels keep what they showed.
        if (answer is JarvisUserInfoRes balances)
            OnResponseUserInfo(balances);
    }

    void OnResponseUserInfo(JarvisUserInfoRes result) => userInfoCtrl.UpdateUserInfo(result);
}

/// <summary>Twelve amounts that count up, each with a tooltip.</summary>
public sealed class UserInfoCtrl : UIBaseCtrl
{
    /// <summary>Where bought and free rubies must be shown apart.</summary>
    const string RubyBreakdownRegion = "japan";
    const int RubyBreakdownToolTip = 9001;

    public Label adventureStamina,
        infinityTowerStamina,
        goldLabel,
        festivalCoinLabel,
        rubyLabel,
        friendLabel,
        honorLabel,
        dragonCrystalLabel,
        pvpStaminaLabel,
        orbOptionChangeLabel,
        specialPvpStaminaLabel,
        operationEventMoneyLabel;

    /// <summary>The tooltips that differ from what the scene says.</summary>
    public ToolTipSender ruby,
        operationEventMoney;
    public SceneObject operationEventMoneyRoot;
    public TextureWidget operationEventMoneyTexture;

    public override void OnStarted()
    {
        // The region is compared without regard to case. Elsewhere the ruby tooltip stays as the
        // scene sets it up.
        if (!HVSDKController.Instance.GetRegionFromSession().Equals(RubyBreakdownRegion, StringComparison.OrdinalIgnoreCase))
            return;
        ruby.toolTipID = RubyBreakdownToolTip;
        ruby.toolTipType = ToolTipCtrl.TOOLTIP_TYPE.Fixed;
        ruby.showType = ToolTipCtrl.SHOW_TYPE.TitleAndDesc;
        ruby.toolTipBtn.Clicked.Set(OnRubyToolTipAmount);
    }

    void OnRubyToolTipAmount() =>
        ruby.OnBtnToolTipCallBack(toolTip =>
        {
            // The tooltip's own text is the format: {0} takes the bought rubies and {1} the free
            // ones. Both come from the player's wallet, not from the answer behind the labels.
            toolTip.descLabel.Text = string.Format(
                toolTip.descLabel.Text,
                $"{Player.playerWallet.GetUserReource(EWalletType.PurchasedCash):N0}",
                $"{Player.playerWallet.GetUserReource(EWalletType.FreeCash):N0}"
            );
            // Arranged after the text is replaced, since the amounts change its length.
            toolTip.Arrange(ruby);
        });

    public void UpdateUserInfo(JarvisUserInfoRes res)
    {
        var has = res._userInfo;
        StartNumbering(has.StageStamina, 0, adventureStamina);
        StartNumbering(has.TowerStamina, 0, infinityTowerStamina);
        StartNumbering(has.Gold, 0, goldLabel);
        StartNumbering(has.FestivalCoint, 0, festivalCoinLabel);
        // One label holds both kinds: 300 bought and 50 free rubies count to 350.
        StartNumbering(has.Ruby + has.FreeRuby, 0, rubyLabel);
        StartNumbering(has.FriendshipPoint, 0, friendLabel);
        StartNumbering(has.HonorPoint, 0, honorLabel);
        StartNumbering(has.DragonCrystal, 0, dragonCrystalLabel);
        StartNumbering(has.PvpStamina, 0, pvpStaminaLabel);
        StartNumbering(has.OptionChangeTicket, 0, orbOptionChangeLabel);
        StartNumbering(has.SpecialPvpStamian, 0, specialPvpStaminaLabel);
        // Decided anew at each update, so the event's amount disappears once the event has ended;
        // its title, number and picture are then left alone.
        operationEventMoneyRoot.SetActive(Player.IsEnableOperationEvent);
        if (!Player.IsEnableOperationEvent)
            return;
        operationEventMoney.CustomToolTipTitle = Player.OperationEventItemName;
        StartNumbering(has.OperationEventMoney, 0, operationEventMoneyLabel);
        Player.SetOperationEventItemTexture(operationEventMoneyTexture);
    }
}
