/*
 * Gives the field's panels one entrance to the popups, and holds the base class that those popups
 * share. OpenWindow matches a type and its loose arguments to the popup's own typed method, while
 * Follow hands a changed tile to the popups that are open. FieldPopup.Ask lets one request run at
 * a time and passes its answer to the popup's handler, or its refusal code to mainCtrl. Handlers
 * that spend manas and stamina then call TakeBalance.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.UGameProtocol;

namespace Kestrin.Client.Dominion.Field;

/// <summary>Opens the field's nine popups for all of its panels.</summary>
public sealed class PopupCtrl : Component
{
    public enum TYPE
    {
        ReChargeStamina,
        ContributionInfo,
        ItemConfirm,
        Management,
        Reap,
        LimitClear,
        End,
        MVP,
        Ranking,
    }

    public ReChargeStaminaCtrl reChargeStaminaCtrl;
    public ContributionInfoCtrl contributionInfoCtrl;
    public ItemConfirmCtrl itemConfirmCtrl;
    public ManagementCtrl managementCtrl;
    public ReapCtrl reapCtrl;
    public LimitClearCtrl limitClearCtrl;
    public EndCtrl endCtrl;
    public MVPCtrl mvpCtrl;
    public RankingCtrl rankingCtrl;

    /// <summary>
    /// Filled at the first use of All and kept from then on, so the popup fields must be set before
    /// that.
    /// </summary>
    FieldPopup[]? all;

    FieldPopup[] All =>
        all ??= [
            reChargeStaminaCtrl,
            contributionInfoCtrl,
            itemConfirmCtrl,
            managementCtrl,
            reapCtrl,
            limitClearCtrl,
            endCtrl,
            mvpCtrl,
            rankingCtrl,
        ];

    /// <summary>
    /// StatusCtrl asks this before it requests the ranking.
    /// </summary>
    public bool HasActiveWindow() => Array.Exists(All, popup => popup.IsActivePopup());

    public void Follow(GUILD_DOMINATION_MAP tile)
    {
        foreach (var popup in All.Where(popup => popup.IsActivePopup()))
            popup.Follow(tile);
    }

    /// <summary>
    /// Number, order and exact type of the arguments must fit a case, or nothing opens. LimitClear
    /// needs a long: a boxed int does not match it. ItemConfirm takes y before x.
    /// </summary>
    public void OpenWindow(TYPE type, params object?[] args)
    {
        switch (type, args)
        {
            case (TYPE.ReChargeStamina, _):
                reChargeStaminaCtrl.OpenWindow();
                break;
            case (TYPE.ContributionInfo, [_Guild_Domination_Current_Rank member]):
                contributionInfoCtrl.OpenWindow(member);
                break;
            case (TYPE.ItemConfirm, [int y, int x]):
                itemConfirmCtrl.OpenWindow(y, x);
                break;
            case (TYPE.Management, [GUILD_DOMINATION_MAP tile]):
                managementCtrl.OpenWindow(tile);
                break;
            case (TYPE.Reap, [GUILD_DOMINATION_MAP tile]):
                reapCtrl.OpenWindow(tile);
                break;
            case (TYPE.LimitClear, [long hero]):
                limitClearCtrl.OpenWindow(hero);
                break;
            case (TYPE.End, [GuildDominationEndInfoRes result]):
                // The result popups are left out because closing one of them opens its successor.
                foreach (var popup in All.Where(popup => popup is not ResultPopup && popup.IsActivePopup()))
                    popup.CloseWindow();
                endCtrl.OpenWindow(result);
                break;
            case (TYPE.MVP, [GuildDominationEndInfoRes result]):
                mvpCtrl.OpenWindow(result);
                break;
            case (TYPE.Ranking, [GuildDominationEndInfoRes result]):
                rankingCtrl.OpenWindow(result);
                break;
        }
    }
}

public abstract class FieldPopup : UIPopupCtrl
{
    public MainCtrl mainCtrl;

    /// <summary>While its request is under way, a second press buys nothing.</summary>
    protected bool IsAsking { get; private set; }

    public void OnBtnClose() => CloseWindow();

    /// <summary>
    /// A popup that is switched off during a request would otherwise keep the flag and refuse
    /// presses when it is opened again.
    /// </summary>
    public override void OnDisabled()
    {
        base.OnDisabled();
        IsAsking = false;
    }

    /// <summary>The tile has changed, maybe by another member's hand.</summary>
    public virtual void Follow(GUILD_DOMINATION_MAP tile) { }

    /// <param name="send">Sends the request with these callbacks for success and refusal.</param>
    protected void Ask<TAnswer>(Action<OnParamDelegate, OnParamDelegate> send, Action<TAnswer> succeeded)
    {
        if (IsAsking)
            return;
        IsAsking = true;
        send(
            answer =>
            {
                // Cleared before the handler runs, so the popup is ready for the next request even
                // if it stays open. An answer of another type frees the popup too, but does not
                // reach the handler.
                IsAsking = false;
                if (answer is TAnswer expected)
                    succeeded(expected);
            },
            code =>
            {
                IsAsking = false;
                mainCtrl.CheckResultCode(code);
            }
        );
    }

    /// <summary>Takes over the manas and the stamina that an action has left.</summary>
    protected void TakeBalance(_Guild_Domination_User user, _STAMINA_INFO stamina)
    {
        // The user record is replaced before the top bar is redrawn, so that the bar is not drawn
        // from the old balance.
        WarField.War.userInfo = user;
        WarField.SetStamina(stamina);
        mainCtrl.topBarCtrl.UpdateWallet();
    }
}
