using System.Globalization;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>What the game's log says of the SDK: the versions of a feature at its first use, each operation, and each answer.</summary>
static class BridgeLog
{
    /// <summary>By the word in a feature's operations. Not every feature has a version of its own.</summary>
    static readonly (string Word, string Name, string Version)[] features =
    [
        ("appEvents", nameof(AppEvents), ""),
        ("cipher", nameof(Cipher), ""),
        ("commonWebView", nameof(CommonWebView), CommonWebView.VERSION),
        ("configuration", nameof(Configuration), ""),
        ("coupon", nameof(Coupon), Coupon.VERSION),
        ("cs", nameof(CustomerSupport), CustomerSupport.VERSION),
        ("everyHalvorn", nameof(EveryHalvorn), EveryHalvorn.VERSION),
        ("facebook", nameof(Facebook), ""),
        ("gameCenter", nameof(GameCenter), GameCenter.VERSION),
        ("google", nameof(Google), Google.VERSION),
        ("notice", nameof(Notice), Notice.VERSION),
        ("promotion", nameof(Promotion), Promotion.VERSION),
        ("push", nameof(Push), ""),
        ("review", nameof(Review), Review.VERSION),
        ("session", nameof(Session), ""),
        ("tcpsession", nameof(TCPSession), ""),
        ("terms_of_service", nameof(TermsOfService), TermsOfService.VERSION),
        ("uiview", nameof(UIView), ""),
        ("util", nameof(Util), ""),
    ];

    /// <summary>
    /// Lines that aren't made from the operation's name, or that tell some arguments, too. All others tell none: there may be
    /// passwords and tokens among them.
    /// </summary>
    static readonly Dictionary<string, string> lines = new()
    {
        ["hvg_gameCenter_loadProfileImage"] = "[GameCenterProfile] LoadProfileImage",
        ["hvg_gameCenter_loadProfileThumbnailImage"] = "[GameCenterProfile] LoadProfileThumbnailImage",
        ["hvg_gameCenter_playerId"] = "[GameCenter] PlayerID",
        ["hvg_gameCenter_setIntervalTryAlertView"] = "[GameCenter] SetIntervalTryAlertView{0}",
        ["hvg_push_getWorldsAllowPushNotification"] = "[Push] getWorldsAllowPushNotification",
        ["hvg_push_sendPushNotification"] = "[Push] SendPushNotification message:{0}",
        ["hvg_push_sendPushNotificationWithNotificationId"] = "[Push] SendPushNotification message:{0} , notificationId : {1}",
        ["hvg_push_setAllowPushNotification"] = "[Push] SetAllowPushNotification  notice : {0} game : {1} nightNotice : {2}",
        ["hvg_push_setUseLocalPushNotification"] = "[Push] SetUseLocalPushNotification use:{0} , notificationId : {1}",
        ["hvg_push_setWorldsAllowPushNotification"] = "[Push] setWorldsAllowPushNotification",
        ["hvg_session_getChannelId"] = "[Session] GetChannelID. channel:{0}",
        ["hvg_session_getCipherData"] = "[Session] GetCipherData cipherType:{0}",
        ["hvg_session_getPlayerId"] = "[Session] GetPlayerID",
        ["hvg_session_setWorld"] = "[Session] SetWorld worldId:{0}",
        ["hvg_uiview_show"] = "[UIView] Show: {0}",
    };

    static readonly HashSet<string> used = [];

    /// <summary>For another SDK, whose features may have other versions.</summary>
    public static void Forget() => used.Clear();

    public static void Write(string operation, object?[] arguments)
    {
        if (!Configuration.GetUseLog())
            return;
        var (word, name, version) = features.FirstOrDefault(feature => operation.StartsWith($"hvg_{feature.Word}_"));
        if (word == null)
        {
            Log.Debug($"[{nameof(IAP)}] {operation}");
            return;
        }
        if (version != "" && used.Add(word))
            Log.Debug($"[{name}] HVG Version : {version}({Bridge.CallUnlogged($"hvg_{word}_VERSION") ?? "0.0.0.0000"})");
        var verb = operation[$"hvg_{word}_".Length..];
        Log.Debug(
            lines.TryGetValue(operation, out var line)
                ? string.Format(CultureInfo.InvariantCulture, line, arguments)
                : $"[{name}] {char.ToUpperInvariant(verb[0])}{verb[1..]}"
        );
    }

    /// <summary>An answer is called after the type of the callback that gets it.</summary>
    public static void WriteAnswer(Delegate callback, JsonMap answer)
    {
        var type = callback.GetType();
        var holdsPassword = callback is Session.IssueOTPDelegate or Session.RequestOTPInfoDelegate;
        Log.Debug(
            $"[{type.DeclaringType?.Name}Callback] {type.Name.Replace("Delegate", "Callback")}: "
                + (holdsPassword ? "" : Json.Write(answer))
        );
    }
}
