using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>How a request to the store ended.</summary>
public readonly record struct IAPResult(int Response, string Message)
{
    public const int OK = 0,
        INITIALIZE_FAIL = 1,
        PARAMETER_INVALIDATE = 2,
        MARKET_ERROR = 3,
        NO_SUPPORTED_API = 4,
        EXCEPTION_OCCURE = 6,
        NO_SUPPORTED_GOOGLEPLAY = 8,
        ITEM_INVALIDATE = 8,
        PURCHASE_INCOMPLETE = 9;

    public static readonly IAPResult NotSupported = new(NO_SUPPORTED_API, "This API is not supported in this market."),
        Incomplete = new(PARAMETER_INVALIDATE, "Invailid intent data on purchase request activity. Check your parameter."),
        Unreadable = new(EXCEPTION_OCCURE, "Exception occured");

    public bool IsSuccess => Response == OK;

    /// <summary>From a store's answer. One that can't be read is no success.</summary>
    public static IAPResult Read(string answer)
    {
        try
        {
            var map = JSONParser.Object(answer);
            var result = new IAPResult(map.Int("code"), map.Text("msg"));
            Log.Debug($"result : code > {result.Response} , msg > {result.Message}");
            return result;
        }
        catch (FormatException e)
        {
            Log.Warning($"The store's answer can't be read: {e.Message}");
            return Unreadable;
        }
    }

    public string toJSONString() => Json.Write(new JsonMap { ["code"] = Response, ["msg"] = Message });
}

/// <summary>
/// Purchases with real money, which the SDK makes in the device's store. Of each kind of request the last one is answered; a store
/// that is missing refuses them all.
/// </summary>
public static class IAP
{
    public const string VERSION = "4.1.2";

    public delegate void OnCreateIAPDelegate(IAPResult result);

    public delegate void OnInitializeDelegate(IAPResult result);

    public delegate void OnGetRemainTransactionsDeleate(IAPResult result, List<Purchase>? purchases);

    public delegate void OnConsumeItemsDelegate(IAPResult result);

    public delegate void OnPurchaseDelegate(IAPResult result, Purchase? purchase);

    public delegate void OnSkuDelegate(IAPResult result, List<IAPSku>? skuList);

    public delegate void OnFraudDelegate(IAPResult result);

    static readonly Response response = new();

    static string mStoreType = "";

    static IIAP Store => AndroidQuillet.Instance;

    /// <summary>Hears how <see cref="AndroidQuillet.initialize"/> has ended.</summary>
    public static OnInitializeDelegate? initializeListener { get; set; }

    /// <summary>The store that was last asked for.</summary>
    public static string getStoreType() => mStoreType;

    /// <summary>Empty: the application's id comes with each purchase.</summary>
    public static string getApplicationId() => "";

    public static string getVersion() => VERSION;

    public static bool createIAP(StoreType type, bool debuggable, OnCreateIAPDelegate listener) =>
        createIAP($"{type}", debuggable, listener);

    /// <returns>True: the request is on its way. The listener hears how it ends.</returns>
    public static bool createIAP(string type, bool debuggable, OnCreateIAPDelegate listener)
    {
        mStoreType = type;
        Store.createIAP(type, debuggable, Hearing(CallbackType.CREATE, listener.Invoke));
        return true;
    }

    public static void setZone(string zone) => Store.setZone(zone);

    public static void setUseHvsLog(bool isUsed) => Store.setUseHvsLog(isUsed);

    public static void setUseSkuAlert(bool isUsed) => Store.setUseSkuAlert(isUsed);

    public static void setHvsLogUrl(string url) => Store.setHvsLogUrl(url);

    /// <summary>What the store sells: an empty list after a refusal, none when the list can't be read.</summary>
    public static void skuList(SkuData skuData, OnSkuDelegate listener) =>
        Store.skuList(
            skuData,
            Hearing(CallbackType.SKULIST, listener.Invoke, answer => answer.List("skulist", IAPSku.Read), refused: [])
        );

    /// <param name="listener">Gets no purchase when it failed.</param>
    public static void purchase(PurchaseData purchaseData, OnPurchaseDelegate listener) =>
        Store.purchase(
            purchaseData,
            Hearing(
                CallbackType.PURCHASE,
                listener.Invoke,
                answer => Purchase.Read(JSONParser.Object(answer.Text("purchase"))),
                refused: null
            )
        );

    /// <summary>Tells the store that the player has got the goods.</summary>
    public static void consumeItems(ConsumeData consumeData, OnConsumeItemsDelegate listener) =>
        Store.consumeItems(consumeData, Hearing(CallbackType.CONSUME, listener.Invoke));

    /// <summary>What is paid, but not handed out yet: an empty list after a refusal, none when the list can't be read.</summary>
    public static void getRemainTransactions(OnGetRemainTransactionsDeleate listener) =>
        Store.getRemainTransactions(
            Hearing(CallbackType.GETREMAIN, listener.Invoke, answer => answer.List("purchases", Purchase.Read), refused: [])
        );

    /// <summary>Reports a transaction to the fraud detection.</summary>
    public static void antiFraud(TransactionData transactionData, OnFraudDelegate listener) =>
        Store.antiFraud(transactionData, Hearing(CallbackType.ANTIFRAUD, listener.Invoke));

    /// <summary>For requests whose answer tells how they ended and nothing more.</summary>
    static Response Hearing(CallbackType type, Action<IAPResult> listener) =>
        Hearing<JsonMap>(type, (result, _) => listener(result), answer => answer, refused: null);

    /// <param name="read">Takes out what a success brings.</param>
    /// <param name="refused">What the listener gets in its place when the store refuses.</param>
    static Response Hearing<T>(CallbackType type, Action<IAPResult, T?> listener, Func<JsonMap, T> read, T? refused)
        where T : class
    {
        response.listeners[type] = text =>
        {
            var (result, content) = Read(text, read, refused);
            listener(result, content);
        };
        return response;
    }

    static (IAPResult, T?) Read<T>(string text, Func<JsonMap, T> read, T? refused)
        where T : class
    {
        var result = IAPResult.Read(text);
        if (!result.IsSuccess)
            return (result, refused);
        try
        {
            return (result, read(JSONParser.Object(text)));
        }
        catch (FormatException e)
        {
            Log.Warning($"What the store has sent can't be read: {e.Message}");
            return (IAPResult.Unreadable, null);
        }
    }

    /// <summary>Hands each answer to whoever made the last request of its kind.</summary>
    sealed class Response : OnCallback
    {
        public readonly Dictionary<CallbackType, Action<string>> listeners = new()
        {
            [CallbackType.INITIALIZE] = text => initializeListener?.Invoke(IAPResult.Read(text)),
        };

        public void onResponse(CallbackType type, string response) => listeners.GetValueOrDefault(type)?.Invoke(response);
    }
}
