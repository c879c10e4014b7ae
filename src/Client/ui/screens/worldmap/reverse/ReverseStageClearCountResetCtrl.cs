/*
 * Sells further clears for the group whose slot was last given to MakeContents. A press on the
 * button runs EnableResetCheck, then a confirmation, then RequestReset; the answer is logged and
 * announced, and the stage list is refreshed to show the group's new state. The group and the ruby
 * balance from before the request are kept in fields for the answer's handler.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>Sells a new day's clears for a group that has none left.</summary>
public sealed class ReverseStageClearCountResetCtrl : UIBaseCtrl
{
    static readonly Color refused = new(150 / 255f, 150 / 255f, 150 / 255f, 1);

    public ReverseStageIntermissionSelectStageCtrl selectStageCtrl;
    public Label clearCountLabel,
        needRubyLabel;
    public Button resetBtn;
    public Sprite resetBtnBG;

    /// <summary>
    /// Set by MakeContents, which must run before any of the other methods.
    /// </summary>
    UPlayerSceneData.OpenWeekStageData group = null!;
    int logBefRuby;

    static int Rubies => Player.playerWallet.GetUserReource(EWalletType.Cash);

    public void MakeContents(ReverseStageCategorySlot slot)
    {
        group = slot.StageData;
        clearCountLabel.Text = Text(TextKey.ReverseStageResetCount, group.currentResetCount, group.maxResetCount);
        needRubyLabel.Text = $"{group.needResetRubyCount:N0}";
        resetBtnBG.Color = group.isCanReset ? Color.White : refused;
        // A group whose maximum is 0 offers no resets, so both button and count are hidden. One
        // that merely cannot be reset now keeps a grey button that still answers a press.
        resetBtn.Object.SetActive(group.maxResetCount != 0);
        clearCountLabel.Object.SetActive(group.maxResetCount != 0);
    }

    public void OnBtnReset()
    {
        if (EnableResetCheck())
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.ReverseStageConfirm_1,
                TextKey.ReverseStageConfirm_2,
                TextKey.Yes,
                TextKey.Cancel,
                RequestReset
            );
    }

    /// <summary>Tells the player why not.</summary>
    public bool EnableResetCheck()
    {
        // Rubies are checked first: a player who is short of them is led to the ruby guide even if
        // the group could not be reset anyway.
        if (Rubies < group.needResetRubyCount)
            CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(GetOperatorContentType.GuideRubyCharge);
        else if (!group.isCanReset)
            UISystemDialog.ShowSlideMessage(TextKey.ReverseStageResetErr_2);
        else
            return true;
        return false;
    }

    public void RequestReset()
    {
        // Must be read before the request, as the log takes the price from the difference: 500
        // before and 450 after are logged as 50 spent.
        logBefRuby = Rubies;
        UGameProtocol.instance.RequestDynamicStageReset(OnResponseSuccess, null, group.dynamicID);
    }

    void OnResponseSuccess(object result)
    {
        KestrinLogAPI.ClearCountReset(
            group.dynamicGroupID,
            Progress.GetFarAwayWorldMapStage(),
            logBefRuby - Rubies,
            logBefRuby,
            Rubies
        );
        KestrinLogAPI.RubyAmount(
            HVSDKController.Instance.GetCountryCodeFromSession(),
            Rubies,
            Player.playerWallet.GetUserReource(EWalletType.PurchasedCash),
            Player.playerWallet.GetUserReource(EWalletType.FreeCash)
        );
        Notify(TextKey.Str_Notification, TextKey.ReverseStageConfirm_3);
        selectStageCtrl.Refresh();
    }
}
