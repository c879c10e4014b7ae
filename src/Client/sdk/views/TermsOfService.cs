/*
 * Gives out the locations of the terms pages, runs actions through the SDK and passes the SDK's
 * answers to the game. Calls go through Pages, which registers the listener first. An answer comes
 * back through TermsOfServiceAndroid.Tell, which picks out the known fields and hands them to the
 * one TermsOfServiceDelegate, whose Received the game sets. The manager's flag keeps the
 * registration from being repeated until Bridge.Replaced clears it.
 */
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The terms of service, and the purchase limits for minors.</summary>
public static class TermsOfService
{
    public const string VERSION = "2.0.0.4300.1";

    /// <param name="info">A <see cref="Result"/> under "result", a number under "buyLimitLevel".</param>
    public delegate void ReceivedDelegate(int responseType, Dictionary<string, object> info);

    /// <summary>Both the question for the level up to which a player may buy and the kind of its answer.</summary>
    public const int BUY_LIMIT_LEVEL = 1;

    static readonly Feature<ITermsOfService> termsOfService = new(VERSION);

    public static int TERMS_OF_SERVICE => Pages.TERMS_OF_SERVICE;
    public static int LOCATION_INFO => Pages.LOCATION_INFO;
    public static int COPPA => Pages.COPPA;
    public static int BUY_LIMIT => Pages.BUY_LIMIT;

    /// <summary>
    /// Each location getter and Execute come through here, so that the listener is in place before
    /// the SDK is asked for anything that may lead to an answer.
    /// </summary>
    static ITermsOfService Pages
    {
        get
        {
            TermsOfServiceDelegateManager.SetTermsOfServiceDelegate();
            return termsOfService.Implementation;
        }
    }

    /// <returns>-999 without an SDK.</returns>
    public static int Execute(int action, JsonMap parameters) => Pages.Execute(action, parameters);

    /// <summary>Who hears the SDK's answers about the terms.</summary>
    public sealed class TermsOfServiceDelegate
    {
        static readonly TermsOfServiceDelegate instance = new();

        public ReceivedDelegate? Received { get; set; }

        public static TermsOfServiceDelegate GetInstance()
        {
            // Whoever comes to set Received gets the listener registered on the way, even if no
            // location has been read yet.
            TermsOfServiceDelegateManager.SetTermsOfServiceDelegate();
            return instance;
        }

        public void ResponseReceived(int responseType, Dictionary<string, object> info)
        {
            // An answer that comes before the game has set Received is logged and dropped, not
            // kept for later.
            if (Received == null)
                Log.Debug("Received is null");
            Received?.Invoke(responseType, info);
        }
    }

    /// <summary>Has the SDK tell <see cref="TermsOfServiceDelegate"/>, once.</summary>
    static class TermsOfServiceDelegateManager
    {
        static bool isSetTermsOfServiceDelegate;

        /// <summary>
        /// Clears the flag when the bridge is replaced, so that the next call registers again. A
        /// static constructor runs once, before the first use of the manager, so the handler is
        /// added only once.
        /// </summary>
        static TermsOfServiceDelegateManager() => Bridge.Replaced += () => isSetTermsOfServiceDelegate = false;

        public static void SetTermsOfServiceDelegate()
        {
            if (isSetTermsOfServiceDelegate)
                return;
            // Set before the call: an answer that arrived during it would come back here through
            // Tell and GetInstance, and must not register a second time.
            isSetTermsOfServiceDelegate = true;
            termsOfService.Implementation.SetTermsOfServiceDelegate();
        }
    }
}

public interface ITermsOfService : IVersioned
{
    int TERMS_OF_SERVICE { get; }
    int LOCATION_INFO { get; }
    int COPPA { get; }
    int BUY_LIMIT { get; }
    void SetTermsOfServiceDelegate();
    void RemoveTermsOfServiceDelegate();
    int Execute(int action, JsonMap parameters);
}

public sealed class TermsOfServiceAndroid : ITermsOfService
{
    public string VERSION { get; } = Bridge.Text("hvg_terms_of_service_VERSION");
    public int TERMS_OF_SERVICE { get; } = Bridge.Int("hvg_terms_of_service_get_terms_of_service");
    public int LOCATION_INFO { get; } = Bridge.Int("hvg_terms_of_service_get_location_info");
    public int COPPA { get; } = Bridge.Int("hvg_terms_of_service_get_coppa");
    public int BUY_LIMIT { get; } = Bridge.Int("hvg_terms_of_service_get_buy_limit");

    public void SetTermsOfServiceDelegate() =>
        Bridge.Call("hvg_terms_of_service_setTermsOfServiceListener", CallbackManager.AddHandler(Tell));

    public void RemoveTermsOfServiceDelegate() => Bridge.Call("hvg_terms_of_service_removeTermsOfServiceListener");

    public int Execute(int action, JsonMap parameters) =>
        Bridge.Int("hvg_terms_of_service_execute", action, Utils.ToJson(parameters));

    static void Tell(JsonMap answer)
    {
        var type = answer.GetInt("responseType");
        if (type != TermsOfService.BUY_LIMIT_LEVEL)
        {
            Log.Debug($"[TermsOfServiceCallback] TODO:Impl{type}");
            return;
        }
        Log.Debug($"[TermsOfServiceCallback] responseType({type})");
        // A missing dictionary becomes an empty one, so Received is still called, with an empty
        // info.
        var response = answer.GetDictionary("responseDictionary") ?? [];
        var info = new Dictionary<string, object>();
        // Keys are copied only when the answer has them, so a receiver must test for each: an
        // answer with only a buyLimitLevel of 2 gives an info with that one entry.
        if (response.ContainsKey("result"))
            info["result"] = response.GetResult();
        if (response.ContainsKey("buyLimitLevel"))
            info["buyLimitLevel"] = response.GetInt("buyLimitLevel");
        TermsOfService.TermsOfServiceDelegate.GetInstance().ResponseReceived(type, info);
    }
}

/// <summary>Limits no purchases.</summary>
public sealed class TermsOfServicePlatform : ITermsOfService
{
    public string VERSION => "0.0.0.0000.0";
    public int TERMS_OF_SERVICE => 0;
    public int LOCATION_INFO => 0;
    public int COPPA => 0;
    public int BUY_LIMIT => 0;

    public void SetTermsOfServiceDelegate() { }

    public void RemoveTermsOfServiceDelegate() { }

    public int Execute(int action, JsonMap parameters) => -999;
}
