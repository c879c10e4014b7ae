/*
 * Answers the store requests of a game on the web without making a payment itself. Five kinds of
 * request end in Refuse, which answers the listener before the call returns. The purchase method
 * keeps the order's number, account and product in fields and answers when one of them is missing.
 * Later makePurchaseData joins these fields with the payment page's answer into one Purchase. So
 * purchase has to run first, and a second order replaces the first, since there is one set of
 * fields.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The store of a game that is played on the web. It starts no payment itself: it checks the order, and describes a paid one.</summary>
public sealed class FacebookQuillet : Singleton<FacebookQuillet>, IIAP
{
    string storeType = "",
        userId = "",
        itemId = "";
    long transactionId;

    public void setZone(string zone) { }

    public void setUseHvsLog(bool isUsed) { }

    public void setUseSkuAlert(bool isUsed) { }

    public void setHvsLogUrl(string url) { }

    public void createIAP(StoreType storeType, bool debuggable, OnCallback listener)
    {
        // Stored before the refusal goes out, because makePurchaseData writes it as the store's
        // type; StoreType.GooglePlay becomes "GooglePlay".
        this.storeType = $"{storeType}";
        createIAP(this.storeType, debuggable, listener);
    }

    public void createIAP(string storeType, bool debuggable, OnCallback listener) => Refuse(CallbackType.CREATE, listener);

    public void getRemainTransactions(OnCallback listener) => Refuse(CallbackType.GETREMAIN, listener);

    public void consumeItems(ConsumeData consumeData, OnCallback listener) => Refuse(CallbackType.CONSUME, listener);

    public void skuList(SkuData skuData, OnCallback listener) => Refuse(CallbackType.SKULIST, listener);

    public void antiFraud(TransactionData transactionData, OnCallback listener) => Refuse(CallbackType.ANTIFRAUD, listener);

    /// <param name="listener">Hears only of an order that lacks something.</param>
    public void purchase(PurchaseData purchaseData, OnCallback listener)
    {
        transactionId = purchaseData.TransactionId;
        userId = purchaseData.AccountSeq;
        itemId = purchaseData.ProductId;
        // When the server refused with, say, resCode 7, PurchaseData leaves TransactionId at 0, so
        // the order ends here with code 2. The fields already hold the new order by then.
        if (transactionId == 0 || userId == "" || itemId == "")
            listener.onResponse(CallbackType.PURCHASE, IAPResult.Incomplete.toJSONString());
    }

    /// <summary>The last order as a purchase in JSON, from what the web's payment page has answered.</summary>
    [Obsolete(Uncalled.SoFar)]
    public string makePurchaseData(JsonMap data)
    {
        var details = new JsonMap { [ItemKeys.APP_ID] = "", [ItemKeys.USER_ID] = userId };
        foreach (var key in (string[])["amount", "currency", "quantity", "status"])
            details[key] = data.GetString(key);
        // The details become a JSON text inside the purchase's own JSON, so a reader has to parse
        // twice. The page's signed_request fills both Receipt and Signature.
        return new Purchase
        {
            StoreType = storeType,
            TransactionId = transactionId,
            ProductId = itemId,
            TransactionIdOnMarket = data.GetString("payment_id"),
            PurchaseData = Json.Write(details),
            Receipt = data.GetString("signed_request"),
            Signature = data.GetString("signed_request"),
            PlatformId = userId,
        }.toJSONString();
    }

    static void Refuse(CallbackType type, OnCallback listener) =>
        listener.onResponse(type, IAPResult.NotSupported.toJSONString());
}
