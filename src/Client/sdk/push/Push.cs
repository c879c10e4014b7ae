/*
 * Gives the game one static entrance to notifications and hides which implementation does the
 * work. Each method of Push takes the IPush from the shared feature field and passes its arguments
 * on unchanged, some with a text describing the call. Outcomes of requests come back through the
 * delegates declared here, while ordering and cancelling a local notification answer by return
 * value. IPush uses the same delegates and WorldAllowPushNotification, so a changed signature
 * reaches PushAndroid and PushPlatform too.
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

    /// <summary>
    /// PushPlatform gives false for the flag together with its refusal, so read the result before
    /// the flag.
    /// </summary>
    public delegate void GetUsePushNotificationDelegate(Result result, bool use);

    public delegate void SetAllowPushNotificationDelegate(Result result);

    /// <summary>
    /// The three wishes come in the order notice, game, nightNotice. They share one type, so a
    /// swapped pair would still compile.
    /// </summary>
    public delegate void GetAllowPushNotificationDelegate(
        Result result,
        AllowPushNotification notice,
        AllowPushNotification game,
        AllowPushNotification nightNotice
    );

    public delegate void SetWorldsAllowPushNotificationDelegate(Result result);

    /// <summary>
    /// The list is null when PushPlatform refuses, so a listener checks it before going through it.
    /// </summary>
    public delegate void GetWorldsAllowPushNotificationDelegate(
        Result result,
        List<WorldAllowPushNotification>? worldAllowPushNotificationList
    );

    /// <summary>
    /// The methods below ask it for the IPush at each call rather than keeping one, so none of them
    /// holds on to an implementation.
    /// </summary>
    static readonly Feature<IPush> push = new();

    public static void SendPushNotification(string message, List<string> playerIds, SendPushNotificationDelegate? callback) =>
        push.Use($"SendPushNotification message:{message}").SendPushNotification(message, playerIds, callback);

    /// <summary>
    /// Differs from the overload above by notificationId, which stands between message and
    /// playerIds; PushAndroid sends it to a separate SDK operation.
    /// </summary>
    public static void SendPushNotification(
        string message,
        int notificationId,
        List<string> playerIds,
        SendPushNotificationDelegate? callback
    ) =>
        push.Use($"SendPushNotification message:{message} , notificationId : {notificationId}")
            .SendPushNotification(message, notificationId, playerIds, callback);

    public static void SetUseLocalPushNotification(bool use, int notificationId, SetUsePushNotificationDelegate? callback) =>
        push.Use($"SetUseLocalPushNotification use:{use} , notificationId : {notificationId}")
            .SetUseLocalPushNotification(use, notificationId, callback);

    public static void GetUseLocalPushNotificationList(GetUsePushNotificationDelegate? callback) =>
        push.Use().GetUseLocalPushNotificationList(callback);

    /// <returns>The number under which it can be cancelled.</returns>
    public static int SetLocalNotification(
        int seconds,
        string message,
        int notificationId,
        string sound,
        JsonMap? extras = null
    ) => push.Use().SetLocalNotification(seconds, message, notificationId, sound, extras);

    public static bool CancelLocalNotification(int id) => push.Use().CancelLocalNotification(id);

    public static void DeleteAllNotification() => push.Use().DeleteAllNotification();

    public static void SetAllowPushNotification(
        AllowPushNotification notice,
        AllowPushNotification game,
        AllowPushNotification nightNotice,
        SetAllowPushNotificationDelegate? callback
    ) =>
        push.Use($"SetAllowPushNotification  notice : {notice} game : {game} nightNotice : {nightNotice}")
            .SetAllowPushNotification(notice, game, nightNotice, callback);

    public static void GetAllowPushNotification(GetAllowPushNotificationDelegate? callback) =>
        push.Use().GetAllowPushNotification(callback);

    public static void SetWorldsAllowPushNotification(
        List<WorldAllowPushNotification> wishes,
        SetWorldsAllowPushNotificationDelegate? callback
    ) => push.Use("setWorldsAllowPushNotification").SetWorldsAllowPushNotification(wishes, callback);

    public static void GetWorldsAllowPushNotification(GetWorldsAllowPushNotificationDelegate? callback) =>
        push.Use("getWorldsAllowPushNotification").GetWorldsAllowPushNotification(callback);
}
