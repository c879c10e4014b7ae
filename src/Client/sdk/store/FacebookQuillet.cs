using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The store of a game that is played on the web. It starts no payment itself: it checks the order, and describes a paid one.</summary>
public sealed class FacebookQuillet : Singleton<FacebookQuillet>
{
    string storeType = "",
        userId = "",
        itemId = "";
    long transactionId;

    public void createIAP(StoreType type, bool debuggable, Action<IAPResult> listener)
    {
        storeType = $"{type}";
        createIAP(storeType, debuggable, listener);
    }

    public void createIAP(string type, bool debuggable, Action<IAPResult> listener) => listener(IAPResult.NotSupported);

    /// <param name="listener">Hears only of an order that lacks something.</param>
    public void purchase(PurchaseData order, Action<IAPResult> listener)
    {
        transactionId = order.TransactionId;
        userId = order.AccountSeq;
        itemId = order.ProductId;
        if (transactionId == 0 || userId == "" || itemId == "")
            listener(
                new(IAPResult.PARAMETER_INVALIDATE, "Invailid intent data on purchase request activity. Check your parameter.")
            );
    }

    /// <summary>The last order as a purchase in JSON, from what the web's payment page has answered.</summary>
    public string makePurchaseData(JsonMap data)
    {
        var details = new JsonMap { [ItemKeys.APP_ID] = "", [ItemKeys.USER_ID] = userId };
        foreach (var key in (string[])["amount", "currency", "quantity", "status"])
            details[key] = data.GetString(key);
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
        }.ToJsonString();
    }
}
