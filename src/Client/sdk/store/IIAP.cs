using Kestrin.Data;

namespace Kestrin.Client.HalvornS;

/// <summary>Takes a store's answers, as JSON texts.</summary>
public interface OnCallback
{
    void onResponse(CallbackType type, string response);
}

/// <summary>A way to a store. Whoever gives a listener is answered there, at once or later.</summary>
public interface IIAP
{
    void setZone(string zone);
    void setUseHvsLog(bool isUsed);
    void setUseSkuAlert(bool isUsed);
    void setHvsLogUrl(string url);
    void createIAP(StoreType storeType, bool debuggable, OnCallback listener);
    void createIAP(string storeType, bool debuggable, OnCallback listener);
    void getRemainTransactions(OnCallback listener);
    void consumeItems(ConsumeData consumeData, OnCallback listener);
    void purchase(PurchaseData purchaseData, OnCallback listener);
    void skuList(SkuData skuData, OnCallback listener);
    void antiFraud(TransactionData transactionData, OnCallback listener);
}
