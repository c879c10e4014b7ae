using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>What a player of one world wants to be told while the game is closed.</summary>
public sealed record WorldAllowPushNotification(
    string WorldId,
    AllowPushNotification Notice,
    AllowPushNotification Game,
    AllowPushNotification NightNotice
);

/// <summary>Notifications while the game is closed: the publisher's, and those that the game orders for a later time.</summary>
public static class Push
{
    public static void SendPushNotification(string message, List<string> playerIds, Action<Result>? callback) =>
        Bridge.Ask("hvg_push_sendPushNotification", callback, message, Json.Write(playerIds));

    public static void SendPushNotification(
        string message,
        int notificationId,
        List<string> playerIds,
        Action<Result>? callback
    ) => Bridge.Ask("hvg_push_sendPushNotificationWithNotificationId", callback, message, notificationId, Json.Write(playerIds));

    public static void SetUseLocalPushNotification(bool use, int notificationId, Action<Result>? callback) =>
        Bridge.Ask("hvg_push_setUseLocalPushNotification", callback, use, notificationId);

    public static void GetUseLocalPushNotificationList(Action<Result, bool>? callback) =>
        Bridge.Ask(
            "hvg_push_getUseLocalPushNotificationList",
            callback,
            (tell, answer) => tell(answer.GetResult(), answer.GetBool("use"))
        );

    /// <returns>The number under which it can be cancelled.</returns>
    public static int SetLocalNotification(
        int seconds,
        string message,
        int notificationId,
        string sound,
        JsonMap? extras = null
    ) =>
        Bridge.Int(
            "hvg_push_setLocalNotification",
            seconds,
            message,
            notificationId,
            sound,
            extras == null ? null : Json.Write(extras)
        );

    public static bool CancelLocalNotification(int id) => Bridge.Bool("hvg_push_cancelLocalNotification", id);

    public static void DeleteAllNotification() => Bridge.Call("hvg_push_deleteAllNotification");

    public static void SetAllowPushNotification(
        AllowPushNotification notice,
        AllowPushNotification game,
        AllowPushNotification nightNotice,
        Action<Result>? callback
    ) => Bridge.Ask("hvg_push_setAllowPushNotification", callback, (int)notice, (int)game, (int)nightNotice);

    public static void GetAllowPushNotification(
        Action<Result, AllowPushNotification, AllowPushNotification, AllowPushNotification>? callback
    ) =>
        Bridge.Ask(
            "hvg_push_getAllowPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult(), Wish(answer, "notice"), Wish(answer, "game"), Wish(answer, "nightNotice"))
        );

    public static void SetWorldsAllowPushNotification(List<WorldAllowPushNotification> wishes, Action<Result>? callback) =>
        Bridge.Ask(
            "hvg_push_setWorldsAllowPushNotification",
            callback,
            Json.Write(
                wishes.Select(wish => new JsonMap
                {
                    ["worldId"] = wish.WorldId,
                    ["notice"] = (int)wish.Notice,
                    ["game"] = (int)wish.Game,
                    ["nightNotice"] = (int)wish.NightNotice,
                })
            )
        );

    public static void GetWorldsAllowPushNotification(Action<Result, List<WorldAllowPushNotification>?>? callback) =>
        Bridge.Ask(
            "hvg_push_getWorldsAllowPushNotification",
            callback,
            (tell, answer) =>
                tell(
                    answer.GetResult(),
                    answer.GetList(
                        "worldAllowPushNotificationList",
                        wish => new WorldAllowPushNotification(
                            wish.GetString("worldId"),
                            Wish(wish, "notice"),
                            Wish(wish, "game"),
                            Wish(wish, "nightNotice")
                        )
                    )
                )
        );

    static AllowPushNotification Wish(JsonMap answer, string key) => (AllowPushNotification)answer.GetInt(key);
}
