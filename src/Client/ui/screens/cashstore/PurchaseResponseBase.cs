/*
 * Holds the state and the closing steps that purchase windows share, and picks the texts for
 * success and failure. A derived window overrides the two response methods, which do nothing here,
 * and calls EndCashPurchase from its success response. That ends the running purchase, shows the
 * dialog and refreshes the resources on screen.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>What all controllers of a purchase share.</summary>
public abstract class PurchaseResponseBase : UIBasePopupCtrl
{
    public CashStoreSlotBase? selectProduct { get; protected set; }

    /// <summary>A purchase for money is under way.</summary>
    public bool isPurchaseRun { get; protected set; }

    public virtual void ResponsePurchaseSuccessCashItem(object? inResultData, object? inDirectItem) { }

    public virtual void ResponsePurchaseFailCashItem(int inErrorCode) { }

    /// <summary>
    /// Without goods the short text is shown, as for goods that don't come by mail.
    /// </summary>
    protected static void ShowBought(_GOODS? goods, Action confirmed) =>
        Notify(
            TextKey.Product_Purchase_Info,
            goods?.IsSendMail == true ? TextKey.Product_Purchase_End : TextKey.Product_Purchase_End_Short,
            confirmed
        );

    /// <summary>A purchase for money has gone well.</summary>
    protected void EndCashPurchase(_GOODS? goods, Action confirmed)
    {
        // Cleared before the dialog, so that the confirmed action finds no purchase under way.
        isPurchaseRun = false;
        ShowBought(goods, confirmed);
        Player.netPlayerData.isHasMail = true;
        RunningSceneInPlayerResourceUpdate();
    }

    public static string GetMarketType() => "";

    /// <summary>
    /// The code picks the text and is also its argument: 98 gives IAP_Err_2, an unlisted 5 gives
    /// IAP_Err_1.
    /// </summary>
    public static string GetPurchaseFailErrString(int inErrorCode) =>
        Text(
            inErrorCode switch
            {
                97 or 98 => TextKey.IAP_Err_2,
                99 => TextKey.IAP_Err_3,
                104 => TextKey.IAP_Err_4,
                9 or -1005 => TextKey.IAP_Err_5,
                _ => TextKey.IAP_Err_1,
            },
            inErrorCode
        );
}
