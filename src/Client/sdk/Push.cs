/*
 * Turns each request about notifications into one named SDK operation, sent through Bridge.
 * Operations that are answered later go through Bridge.Ask, which puts a handler's number after
 * the listed arguments; the lambda given to it reads the JSON answer and passes typed values to
 * the caller's delegate. Setting and cancelling a local notification return at once instead, with
 * 0 or false when no SDK is in place. The class keeps no state of its own.
 */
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
    public delegate void SendPushNotificationDelegate(Result result);

    public delegate void SetUsePushNotificationDelegate(Result result);

    public delegate void GetUsePushNotificationDelegate(Result result, bool use);

    public delegate void SetAllowPushNotificationDelegate(Result result);

    /// <summary>
    /// The three wishes have the same type, so the compiler won't notice if they change places.
    /// Keep the order notice, game, nightNotice here and in the lambda that calls it.
    /// </summary>
    public delegate void GetAllowPushNotificationDelegate(
        Result result,
        AllowPushNotification notice,
        AllowPushNotification game,
        AllowPushNotification nightNotice
    );

    public delegate void SetWorldsAllowPushNotificationDelegate(Result result);

    /// <summary>
    /// The list may be null, so test it before going through it.
    /// </summary>
    public delegate void GetWorldsAllowPushNotificationDelegate(
        Result result,
        List<WorldAllowPushNotification>? worldAllowPushNotificationList
    );

    /// <summary>
    /// The player ids travel as one JSON text, not as separate arguments, so the handler's number
    /// stays in third place however many players there are.
    /// </summary>
    public static void SendPushNotification(string message, List<string> playerIds, SendPushNotificationDelegate? callback) =>
        Bridge.Ask(
            "hvg_push_sendPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            message,
            Json.Write(playerIds)
        );

    /// <summary>
    /// Has an operation name of its own, because the SDK is called by name and a list of arguments
    /// and can't see which C# overload was meant.
    /// </summary>
    public static void SendPushNotification(
        string message,
        int notificationId,
        List<string> playerIds,
        SendPushNotificationDelegate? callback
    ) =>
        Bridge.Ask(
            "hvg_push_sendPushNotificationWithNotificationId",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            message,
            notificationId,
            Json.Write(playerIds)
        );

    /// <summary>
    /// Switches one kind of notification, the one with this id. The answer brings only a result,
    /// not the new setting.
    /// </summary>
    public static void SetUseLocalPushNotification(bool use, int notificationId, SetUsePushNotificationDelegate? callback) =>
        Bridge.Ask(
            "hvg_push_setUseLocalPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            use,
            notificationId
        );

    /// <summary>
    /// Despite its name it yields a single flag: no id is sent, and beside the result only "use" is
    /// read from the answer.
    /// </summary>
    public static void GetUseLocalPushNotificationList(GetUsePushNotificationDelegate? callback) =>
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

    /// <summary>
    /// False also when no SDK is in place, so it doesn't prove that there was no such notification.
    /// </summary>
    public static bool CancelLocalNotification(int id) => Bridge.Bool("hvg_push_cancelLocalNotification", id);

    public static void DeleteAllNotification() => Bridge.Call("hvg_push_deleteAllNotification");

    /// <summary>
    /// The wishes can go out as enumerations because Bridge.Call turns each argument that is one
    /// into its number.
    /// </summary>
    public static void SetAllowPushNotification(
        AllowPushNotification notice,
        AllowPushNotification game,
        AllowPushNotification nightNotice,
        SetAllowPushNotificationDelegate? callback
    ) =>
        Bridge.Ask(
            "hvg_push_setAllowPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            notice,
            game,
            nightNotice
        );

    public static void GetAllowPushNotification(GetAllowPushNotificationDelegate? callback) =>
        Bridge.Ask(
            "hvg_push_getAllowPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult(), Wish(answer, "notice"), Wish(answer, "game"), Wish(answer, "nightNotice"))
        );

    /// <summary>
    /// The casts to int are needed here: Bridge.Call converts only the arguments themselves, and
    /// these values are already inside a JSON text by then. The four keys must stay the same as
    /// those that GetWorldsAllowPushNotification reads. A null list throws before anything is sent.
    /// </summary>
    public static void SetWorldsAllowPushNotification(
        List<WorldAllowPushNotification> wishes,
        SetWorldsAllowPushNotificationDelegate? callback
    ) =>
        Bridge.Ask(
            "hvg_push_setWorldsAllowPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult()),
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

    /// <summary>
    /// Rebuilds one record for each entry of the list, with the same keys that
    /// SetWorldsAllowPushNotification writes.
    /// </summary>
    public static void GetWorldsAllowPushNotification(GetWorldsAllowPushNotificationDelegate? callback) =>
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

    /// <summary>
    /// The cast checks nothing: a number without a named member passes through as it is, so a
    /// switch over the result needs a default.
    /// </summary>
    static AllowPushNotification Wish(JsonMap answer, string key) => (AllowPushNotification)answer.GetInt(key);
}
