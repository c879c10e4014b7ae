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
        Unreadable = new(EXCEPTION_OCCURE, "Exception occured");

    public bool IsSuccess => Response == OK;

    public string ToJsonString() => Json.Write(new JsonMap { ["code"] = Response, ["msg"] = Message });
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

    /// <summary>Who takes the text of an answer, by the method at which it arrives.</summary>
    static readonly Dictionary<string, Action<string>> waiting = [];

    static string mStoreType = "";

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
        Ask("createIAP", nameof(AndroidQuillet.onCreateIAP), listener.Invoke, type, debuggable);
        return true;
    }

    public static void setZone(string zone) => Bridge.Call("setZone", zone);

    public static void setUseHvsLog(bool isUsed) => Bridge.Call("setUseHvsLog", isUsed);

    public static void setUseSkuAlert(bool isUsed) => Bridge.Call("setUseSkuAlert", isUsed);

    public static void setHvsLogUrl(string url) => Bridge.Call("setHvsLogUrl", url);

    /// <summary>What the store sells: an empty list after a refusal, and none when the answer can't be read.</summary>
    public static void skuList(SkuData request, OnSkuDelegate listener) =>
        Ask(
            "skuList",
            nameof(AndroidQuillet.onSkuList),
            listener.Invoke,
            answer => answer.List("skulist", IAPSku.Read),
            refused: [],
            request.ToJsonString()
        );

    /// <param name="listener">Gets no purchase when it failed.</param>
    public static void purchase(PurchaseData request, OnPurchaseDelegate listener) =>
        Ask(
            "purchase",
            nameof(AndroidQuillet.onPurchase),
            listener.Invoke,
            answer => Purchase.Read(JSONParser.Object(answer.Text("purchase"))),
            refused: null,
            request.ToJsonString()
        );

    /// <summary>Tells the store that the player has got the goods.</summary>
    public static void consumeItems(ConsumeData request, OnConsumeItemsDelegate listener) =>
        Ask("consumeItems", nameof(AndroidQuillet.onConsumeItems), listener.Invoke, request.ToJsonString());

    /// <summary>What is paid, but not handed out yet: an empty list after a refusal, and none when the answer can't be read.</summary>
    public static void getRemainTransactions(OnGetRemainTransactionsDeleate listener) =>
        Ask(
            "getRemainTransactions",
            nameof(AndroidQuillet.onGetRemainTransactions),
            listener.Invoke,
            answer => answer.List("purchases", Purchase.Read),
            refused: []
        );

    /// <summary>Reports a transaction to the fraud detection.</summary>
    public static void antiFraud(TransactionData report, OnFraudDelegate listener) =>
        Ask("antiFraud", nameof(AndroidQuillet.onFraud), listener.Invoke, report.ToJsonString());

    /// <summary>For requests whose answer tells how they ended and nothing more.</summary>
    internal static void Ask(string operation, string reply, Action<IAPResult> listener, params object?[] arguments) =>
        Ask<JsonMap>(operation, reply, (result, _) => listener(result), answer => answer, refused: null, arguments);

    /// <param name="reply">Where the store's answer arrives.</param>
    /// <param name="read">Takes out what a success brings.</param>
    /// <param name="refused">What the listener gets in its place when the store refuses.</param>
    static void Ask<T>(
        string operation,
        string reply,
        Action<IAPResult, T?> listener,
        Func<JsonMap, T> read,
        T? refused,
        params object?[] arguments
    )
        where T : class
    {
        waiting[reply] = text =>
        {
            var (result, content) = Read(text, read, refused);
            listener(result, content);
        };
        Bridge.Call(operation, [.. arguments, AndroidQuillet.Instance.Name, reply]);
    }

    static (IAPResult, T?) Read<T>(string text, Func<JsonMap, T> read, T? refused)
        where T : class
    {
        try
        {
            var answer = JSONParser.Object(text);
            var result = new IAPResult(answer.Int("code"), answer.Text("msg"));
            Log.Debug($"result : code > {result.Response} , msg > {result.Message}");
            return (result, result.IsSuccess ? read(answer) : refused);
        }
        catch (FormatException e)
        {
            Log.Warning($"The store's answer can't be read: {e.Message}");
            return (IAPResult.Unreadable, null);
        }
    }

    internal static void Answer(string reply, string text) => waiting.GetValueOrDefault(reply)?.Invoke(text);
}
