/*
 * Sends purchases and related store requests to the device and brings the answers back to a
 * listener. Instance creates the object on demand, and OnCreated fetches the activity that the
 * requests after createIAP pass along. Each request goes through Ask, which stores the listener
 * and sends the operation with this object's name and the name of a reply method. The answer
 * arrives at that method, which hands it to the stored listener with its own CallbackType. The
 * setters expect no answer, so they call Bridge directly and leave the listener as it is.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The way to the device's store, which answers by the names of this object and its methods. Without an SDK it refuses.</summary>
public sealed class AndroidQuillet : Component, IIAP
{
    static AndroidQuillet? current;

    /// <summary>Of the last request. Every answer goes there.</summary>
    OnCallback? callback;

    /// <summary>The game's window on a phone, above which the store shows its own.</summary>
    NativeHandle activity = NativeHandle.Empty;

    public static AndroidQuillet Instance
    {
        get
        {
            if (current.Alive() is { } present)
                return present;
            Log.Debug($"[{nameof(IAP)}] {IAP.VERSION}");
            var holder = new SceneObject(nameof(AndroidQuillet));
            // Answers are addressed by the object's name, so it has to outlive a change of scene
            // while a request is open.
            World.KeepOverLoads(holder);
            return current = holder.Add<AndroidQuillet>();
        }
    }

    public override void OnCreated() =>
        activity = NativeHandle.Class(GameSettings.Current.playerClass).AskHandle("currentActivity");

    public void setZone(string zone) => Bridge.Call("setZone", zone);

    public void setSkuZone(string zone) => Bridge.Call("setSkuZone", zone);

    public void setUseHvsLog(bool isUsed) => Bridge.Call("setUseHvsLog", isUsed);

    public void setUseSkuAlert(bool isUsed) => Bridge.Call("setUseSkuAlert", isUsed);

    public void setHvsLogUrl(string url) => Bridge.Call("setHvsLogUrl", url);

    /// <summary>
    /// Turns the store type into its text first, the form in which the device gets it.
    /// </summary>
    public void createIAP(StoreType storeType, bool debuggable, OnCallback listener) =>
        createIAP($"{storeType}", debuggable, listener);

    public void createIAP(string storeType, bool debuggable, OnCallback listener) =>
        Ask(CallbackType.CREATE, listener, "createIAP", nameof(onCreateIAP), storeType, debuggable);

    public void initialize(string applicationId, OnCallback listener) =>
        Ask(CallbackType.INITIALIZE, listener, "initialize", nameof(onInitialize), activity, applicationId);

    public void getRemainTransactions(OnCallback listener) =>
        Ask(CallbackType.GETREMAIN, listener, "getRemainTransactions", nameof(onGetRemainTransactions), activity);

    public void consumeItems(ConsumeData consumeData, OnCallback listener)
    {
        // Built once, so the log shows the same text that is sent.
        var request = consumeData.toJSONString();
        Log.Debug($"{nameof(AndroidQuillet)} : {request}");
        Ask(CallbackType.CONSUME, listener, "consumeItems", nameof(onConsumeItems), activity, request);
    }

    public void purchase(PurchaseData purchaseData, OnCallback listener) =>
        Ask(CallbackType.PURCHASE, listener, "purchase", nameof(onPurchase), activity, purchaseData.toJSONString());

    public void skuList(SkuData skuData, OnCallback listener) =>
        Ask(CallbackType.SKULIST, listener, "skuList", nameof(onSkuList), activity, skuData.toJSONString());

    public void antiFraud(TransactionData transactionData, OnCallback listener) =>
        Ask(CallbackType.ANTIFRAUD, listener, "antiFraud", nameof(onFraud), activity, transactionData.toJSONString());

    /// <summary>
    /// This and the following reply methods are reached by name with one text, so keep that shape.
    /// The null check covers an answer that comes before any request has set a listener.
    /// </summary>
    public void onCreateIAP(string answer) => callback?.onResponse(CallbackType.CREATE, answer);

    public void onInitialize(string answer) => callback?.onResponse(CallbackType.INITIALIZE, answer);

    public void onGetRemainTransactions(string answer) => callback?.onResponse(CallbackType.GETREMAIN, answer);

    public void onConsumeItems(string answer) => callback?.onResponse(CallbackType.CONSUME, answer);

    public void onPurchase(string answer) => callback?.onResponse(CallbackType.PURCHASE, answer);

    public void onSkuList(string answer) => callback?.onResponse(CallbackType.SKULIST, answer);

    public void onFraud(string answer) => callback?.onResponse(CallbackType.ANTIFRAUD, answer);

    /// <param name="reply">The method at which the answer arrives.</param>
    void Ask(CallbackType type, OnCallback listener, string operation, string reply, params object?[] arguments)
    {
        // Stored before the call, so an answer that arrives during it already finds its listener.
        callback = listener;
        // With an SDK, purchase for example sends the activity, the JSON text, this object's name
        // and "onPurchase"; the two reply names come last. Without one the listener is called
        // before the request returns, so it must be ready by then and can't be null.
        if (Bridge.HasSdk)
            Bridge.Call(operation, [.. arguments, Object.Name, reply]);
        else
            listener.onResponse(type, IAPResult.NotSupported.toJSONString());
    }
}
