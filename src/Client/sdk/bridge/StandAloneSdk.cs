using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>
/// Stands in where the publisher's SDK is missing: the player is a guest, views show nothing, and requests fail as unsupported.
/// Game events are kept on this device.
/// </summary>
public sealed class StandAloneSdk : INativeSdk
{
    /// <summary>All other pages have the number 0.</summary>
    const int SupportPage = 101,
        GuidePage = 102,
        NewsPage = 103,
        CouponPage = 104;

    /// <summary>The answers that are not an empty text, 0 or false.</summary>
    static readonly Dictionary<string, object> answers = new()
    {
        ["hvg_cs_get_home"] = SupportPage,
        ["hvg_cs_get_guide"] = GuidePage,
        ["hvg_notice_get_ingame"] = NewsPage,
        ["hvg_coupon_get_location"] = CouponPage,
        ["hvg_session_createSession"] = true,
        ["hvg_session_getRegion"] = "CN",
        ["hvg_session_getJoinedCountryCode"] = "CN",
        ["hvg_configuration_VERSION"] = "0.0.0",
        ["hvg_configuration_getUseLog"] = true,
        ["hvg_configuration_getUsePush"] = true,
        ["hvg_coupon_VERSION"] = "0.0.0.0000.0",
        ["hvg_terms_of_service_VERSION"] = "0.0.0.0000.0",
        ["hvg_terms_of_service_execute"] = -999,
        ["hvg_tcpsession_setTCPSessionListener"] = true,
        ["hvg_tcpsession_removeTCPSessionListener"] = true,
        ["hvg_tcpsession_disconnect"] = true,
        ["hvg_tcpsession_isConnected"] = true,
    };

    /// <summary>All that somebody may wait for. Listeners aren't among them: they have nothing to hear.</summary>
    static readonly HashSet<string> requests =
    [
        .. Of("session", "signIn", "connectToChannel", "selectChannelConnectOption", "disconnectFromChannel"),
        .. Of("session", "issueOTP", "requestOTPInfo", "copyPlayerIdWithOTP"),
        .. Of("everyHalvorn", "requestMyProfile", "requestFriends"),
        .. Of("facebook", "requestFriends"),
        .. Of("google", "authenticate", "requestMyProfile", "requestFriends"),
        .. Of("gameCenter", "authenticate", "requestMyProfile", "requestFriends"),
        .. Of("gameCenter", "loadProfileImage", "loadProfileThumbnailImage"),
        .. Of("push", "sendPushNotification", "sendPushNotificationWithNotificationId"),
        .. Of("push", "setUseLocalPushNotification", "getUseLocalPushNotificationList"),
        .. Of("push", "setAllowPushNotification", "getAllowPushNotification"),
        .. Of("push", "setWorldsAllowPushNotification", "getWorldsAllowPushNotification"),
    ];

    static readonly JsonMap notSupported = new()
    {
        ["domain"] = Result.HALVORNS_DOMAIN,
        ["code"] = Result.NOT_SUPPORTED,
        ["detailCode"] = -1,
        ["message"] = "Not supported channel",
    };

    public object? Call(string operation, params object?[] arguments)
    {
        switch (operation)
        {
            case "hvg_log_sendGameLog":
                GameEventLog.Write(
                    new((int)arguments[0]!, (int)arguments[1]!, (string)arguments[2]!, Json.ReadMap((string)arguments[3]!)!)
                );
                break;
            // The player has asked for these; other pages come unasked and aren't missed.
            case "hvg_uiview_show" when arguments[0] is SupportPage or GuidePage or NewsPage or CouponPage:
                UISystemDialog.ShowSlideMessage(TextKey.PageNotAvailable);
                break;
            case var request when requests.Contains(request):
                Answer(arguments[^1], "result", notSupported);
                break;
            case "hvg_gameCenter_observeAuthStatus":
                Answer(arguments[^1], "authStatus", (int)GameCenterAuthStatus.Logout);
                break;
            case "createIAP"
            or "initialize"
            or "skuList"
            or "purchase"
            or "consumeItems"
            or "getRemainTransactions"
            or "antiFraud":
                IAP.Answer((string)arguments[^1]!, IAPResult.NotSupported.ToJsonString());
                break;
        }
        return answers.GetValueOrDefault(operation);
    }

    static IEnumerable<string> Of(string feature, params string[] operations) =>
        operations.Select(operation => $"hvg_{feature}_{operation}");

    static void Answer(object? handler, string key, object value)
    {
        if (handler is not 0)
            CallbackManager.HalvornGameObject.CallbackNextFrame(
                Json.Write(new JsonMap { ["handlerNum"] = handler, [key] = value })
            );
    }
}
