/*
 * Contract between the static Push class and the code that carries its calls out: PushAndroid
 * forwards them to the device's SDK, PushPlatform refuses them. Methods with a callback hand their
 * outcome to it; the others answer through their return value or not at all.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

public interface IPush
{
    void SendPushNotification(string message, List<string> playerIds, Push.SendPushNotificationDelegate? callback);
    void SendPushNotification(
        string message,
        int notificationId,
        List<string> playerIds,
        Push.SendPushNotificationDelegate? callback
    );
    void SetUseLocalPushNotification(bool use, int notificationId, Push.SetUsePushNotificationDelegate? callback);
    void GetUseLocalPushNotificationList(Push.GetUsePushNotificationDelegate? callback);
    /// <summary>
    /// The number returned is the one that CancelLocalNotification takes; 0 means that nothing was
    /// ordered.
    /// </summary>
    int SetLocalNotification(int seconds, string message, int notificationId, string sound, JsonMap? extras);
    bool CancelLocalNotification(int id);
    void DeleteAllNotification();
    void SetAllowPushNotification(
        AllowPushNotification notice,
        AllowPushNotification game,
        AllowPushNotification nightNotice,
        Push.SetAllowPushNotificationDelegate? callback
    );
    void GetAllowPushNotification(Push.GetAllowPushNotificationDelegate? callback);
    void SetWorldsAllowPushNotification(
        List<WorldAllowPushNotification> wishes,
        Push.SetWorldsAllowPushNotificationDelegate? callback
    );
    void GetWorldsAllowPushNotification(Push.GetWorldsAllowPushNotificationDelegate? callback);
}
