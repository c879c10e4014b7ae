/*
 * Carries each push call over Bridge to the device's SDK, under an operation name that begins with
 * hvg_push_. Requests go through Bridge.Ask, which gets the operation, the caller's callback, a
 * lambda that unpacks the answer into that callback's parameters, and last the operation's own
 * arguments. Ordering, cancelling and deleting local notifications take no callback and use
 * Bridge.Int, Bridge.Bool and Bridge.Call. The class keeps no state. Operation names, argument
 * order and JSON keys must match the other side, and the compiler notices no mismatch.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

public sealed class PushAndroid : IPush
{
    /// <summary>
    /// The ids travel as one JSON text, so the operation gets two arguments however many players
    /// are named.
    /// </summary>
    public void SendPushNotification(string message, List<string> playerIds, Push.SendPushNotificationDelegate? callback) =>
        Bridge.Ask(
            "hvg_push_sendPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            message,
            Utils.ToJson(playerIds)
        );

    public void SendPushNotification(
        string message,
        int notificationId,
        List<string> playerIds,
        Push.SendPushNotificationDelegate? callback
    ) =>
        Bridge.Ask(
            "hvg_push_sendPushNotificationWithNotificationId",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            message,
            notificationId,
            Utils.ToJson(playerIds)
        );

    public void SetUseLocalPushNotification(bool use, int notificationId, Push.SetUsePushNotificationDelegate? callback) =>
        Bridge.Ask(
            "hvg_push_setUseLocalPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            use,
            notificationId
        );

    /// <summary>
    /// Despite the name, a single flag is read, from the key "use", and no list.
    /// </summary>
    public void GetUseLocalPushNotificationList(Push.GetUsePushNotificationDelegate? callback) =>
        Bridge.Ask(
            "hvg_push_getUseLocalPushNotificationList",
            callback,
            (tell, answer) => tell(answer.GetResult(), answer.GetBool("use"))
        );

    public int SetLocalNotification(int seconds, string message, int notificationId, string sound, JsonMap? extras) =>
        Bridge.Int("hvg_push_setLocalNotification", seconds, message, notificationId, sound, Utils.ToJson(extras));

    public bool CancelLocalNotification(int id) => Bridge.Bool("hvg_push_cancelLocalNotification", id);

    public void DeleteAllNotification() => Bridge.Call("hvg_push_deleteAllNotification");

    public void SetAllowPushNotification(
        AllowPushNotification notice,
        AllowPushNotification game,
        AllowPushNotification nightNotice,
        Push.SetAllowPushNotificationDelegate? callback
    ) =>
        Bridge.Ask(
            "hvg_push_setAllowPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            notice,
            game,
            nightNotice
        );

    public void GetAllowPushNotification(Push.GetAllowPushNotificationDelegate? callback) =>
        Bridge.Ask(
            "hvg_push_getAllowPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult(), Wish(answer, "notice"), Wish(answer, "game"), Wish(answer, "nightNotice"))
        );

    /// <summary>
    /// Casting to int puts numbers under the keys, the form that Wish reads back with GetInt in
    /// GetWorldsAllowPushNotification. Both directions use the same four keys, so change them
    /// together.
    /// </summary>
    public void SetWorldsAllowPushNotification(
        List<WorldAllowPushNotification> wishes,
        Push.SetWorldsAllowPushNotificationDelegate? callback
    ) =>
        Bridge.Ask(
            "hvg_push_setWorldsAllowPushNotification",
            callback,
            (tell, answer) => tell(answer.GetResult()),
            Utils.ToJson(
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
    /// Each entry of the list becomes one record. Wish reads from the entry here, not from the
    /// whole answer as in GetAllowPushNotification.
    /// </summary>
    public void GetWorldsAllowPushNotification(Push.GetWorldsAllowPushNotificationDelegate? callback) =>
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
    /// The cast doesn't check its number: one without a member in AllowPushNotification passes
    /// through as an unnamed value instead of throwing.
    /// </summary>
    static AllowPushNotification Wish(JsonMap answer, string key) => (AllowPushNotification)answer.GetInt(key);
}
