/*
 * Answers push calls where no SDK does the work. Requests with a callback go to
 * CallbackManager.Refuse, and the refusal is passed on with neutral values in the callback's other
 * parameters. The direct calls return fixed values or do nothing, and no state is kept.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Orders no notifications; the number 0 stands for none.</summary>
public sealed class PushPlatform : IPush
{
    /// <summary>
    /// The callback may be null; the lambda checks that when the refusal arrives, as in the other
    /// requests here.
    /// </summary>
    public void SendPushNotification(string message, List<string> playerIds, Push.SendPushNotificationDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void SendPushNotification(
        string message,
        int notificationId,
        List<string> playerIds,
        Push.SendPushNotificationDelegate? callback
    ) => CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void SetUseLocalPushNotification(bool use, int notificationId, Push.SetUsePushNotificationDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void GetUseLocalPushNotificationList(Push.GetUsePushNotificationDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, false));

    /// <summary>
    /// LocalPushManager counts 0 as not accepted: if its three reminders all got 0, it would keep
    /// no numbers to cancel later.
    /// </summary>
    public int SetLocalNotification(int seconds, string message, int notificationId, string sound, JsonMap? extras) => 0;

    public bool CancelLocalNotification(int id) => false;

    public void DeleteAllNotification() { }

    public void SetAllowPushNotification(
        AllowPushNotification notice,
        AllowPushNotification game,
        AllowPushNotification nightNotice,
        Push.SetAllowPushNotificationDelegate? callback
    ) => CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    /// <summary>
    /// None fills all three wishes because the delegate needs values; it tells nothing about what
    /// the player chose.
    /// </summary>
    public void GetAllowPushNotification(Push.GetAllowPushNotificationDelegate? callback) =>
        CallbackManager.Refuse(refusal =>
            callback?.Invoke(refusal, AllowPushNotification.None, AllowPushNotification.None, AllowPushNotification.None)
        );

    public void SetWorldsAllowPushNotification(
        List<WorldAllowPushNotification> wishes,
        Push.SetWorldsAllowPushNotificationDelegate? callback
    ) => CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void GetWorldsAllowPushNotification(Push.GetWorldsAllowPushNotificationDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null));
}
