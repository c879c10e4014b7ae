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
        ITEM_INVALIDATE = 8,
        PURCHASE_INCOMPLETE = 9;

    public bool IsSuccess => Response == OK;
}

/// <summary>
/// Purchases with real money, which the SDK makes in the device's store. Of each kind of request the last one is answered; a store
/// that is missing refuses them all.
/// </summary>
public static class IAP
{
    public const string VERSION = "4.1.2";

    static readonly Dictionary<string, Action<IAPResult, JsonMap>> waiting = [];

    public static void createIAP(StoreType type, bool debuggable, Action<IAPResult> listener) =>
        Ask("createIAP", nameof(AndroidQuillet.onCreateIAP), (result, _) => listener(result), $"{type}", debuggable);

    public static void setZone(string zone) => Bridge.Call("setZone", zone);

    public static void setUseHvsLog(bool isUsed) => Bridge.Call("setUseHvsLog", isUsed);

    public static void setUseSkuAlert(bool isUsed) => Bridge.Call("setUseSkuAlert", isUsed);

    public static void setHvsLogUrl(string url) => Bridge.Call("setHvsLogUrl", url);

    /// <summary>What the store sells.</summary>
    public static void skuList(SkuData request, Action<IAPResult, List<IAPSku>> listener) =>
        Ask(
            "skuList",
            nameof(AndroidQuillet.onSkuList),
            (result, answer) => listener(result, answer.GetList("skulist", IAPSku.Read) ?? []),
            request.ToJsonString()
        );

    /// <param name="listener">Gets no purchase when it failed.</param>
    public static void purchase(PurchaseData request, Action<IAPResult, Purchase?> listener) =>
        Ask(
            "purchase",
            nameof(AndroidQuillet.onPurchase),
            (result, answer) =>
                listener(
                    result,
                    result.IsSuccess && Json.ReadMap(answer.GetString("purchase")) is { } bought ? Purchase.Read(bought) : null
                ),
            request.ToJsonString()
        );

    /// <summary>Tells the store that the player has got the goods.</summary>
    public static void consumeItems(ConsumeData request, Action<IAPResult> listener) =>
        Ask("consumeItems", nameof(AndroidQuillet.onConsumeItems), (result, _) => listener(result), request.ToJsonString());

    /// <summary>Paid, but not handed out yet.</summary>
    public static void getRemainTransactions(Action<IAPResult, List<Purchase>> listener) =>
        Ask(
            "getRemainTransactions",
            nameof(AndroidQuillet.onGetRemainTransactions),
            (result, answer) => listener(result, answer.GetList("purchases", Purchase.Read) ?? [])
        );

    /// <summary>Reports a transaction to those who look for fraud.</summary>
    public static void antiFraud(TransactionData report, Action<IAPResult> listener) =>
        Ask("antiFraud", nameof(AndroidQuillet.onFraud), (result, _) => listener(result), report.ToJsonString());

    /// <param name="reply">Where the store's answer arrives.</param>
    static void Ask(string operation, string reply, Action<IAPResult, JsonMap> listener, params object?[] arguments)
    {
        waiting[reply] = listener;
        Bridge.Call(operation, [.. arguments, AndroidQuillet.Instance.Name, reply]);
    }

    internal static void Answer(string reply, string text)
    {
        var answer = Json.ReadMap(text);
        var result =
            answer?.ContainsKey("code") == true
                ? new IAPResult(answer.GetInt("code"), answer.GetString("msg"))
                : new IAPResult(IAPResult.EXCEPTION_OCCURE, "Exception occured");
        waiting.GetValueOrDefault(reply)?.Invoke(result, answer ?? []);
    }
}
