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

    public static int TERMS_OF_SERVICE => Bridge.Int("hvg_terms_of_service_get_terms_of_service");
    public static int LOCATION_INFO => Bridge.Int("hvg_terms_of_service_get_location_info");
    public static int COPPA => Bridge.Int("hvg_terms_of_service_get_coppa");
    public static int BUY_LIMIT => Bridge.Int("hvg_terms_of_service_get_buy_limit");

    /// <returns>-999 without an SDK.</returns>
    public static int Execute(int action) => Bridge.Int("hvg_terms_of_service_execute", action, "{}");

    public static void SetTermsOfServiceDelegate(ReceivedDelegate received) =>
        Bridge.Ask("hvg_terms_of_service_setTermsOfServiceListener", received, Tell);

    public static void RemoveTermsOfServiceDelegate() => Bridge.Call("hvg_terms_of_service_removeTermsOfServiceListener");

    static void Tell(ReceivedDelegate received, JsonMap answer)
    {
        var type = answer.GetInt("responseType");
        if (type != BUY_LIMIT_LEVEL)
        {
            Log.Debug($"[TermsOfServiceCallback] TODO:Impl{type}");
            return;
        }
        var response = answer.GetDictionary("responseDictionary") ?? [];
        var info = new Dictionary<string, object>();
        if (response.ContainsKey("result"))
            info["result"] = response.GetResult();
        if (response.ContainsKey("buyLimitLevel"))
            info["buyLimitLevel"] = response.GetInt("buyLimitLevel");
        received(type, info);
    }
}
