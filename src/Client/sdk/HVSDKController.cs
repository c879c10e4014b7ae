using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// The player's account with the publisher, as the rest of the game sees it. Without the publisher's SDK the player is a guest, and
/// nothing that is asked here is ever left unanswered.
/// </summary>
public sealed partial class HVSDKController : Singleton<HVSDKController>
{
    /// <summary>A link with this in it makes the player sign in anew.</summary>
    const string ResetLink = "coppa/resetsession";

    /// <summary>Channels through which the player can sign in, and their marks in the log.</summary>
    static readonly (HalvornChannelType Channel, string Mark)[] marks =
    [
        (HalvornChannelType.Facebook, "1,"),
        (HalvornChannelType.GooglePlus, "2,"),
        (HalvornChannelType.AppleGameCenter, "3,"),
    ];

    /// <summary>As the game server knows them.</summary>
    readonly List<_HV_CHANNEL_INFO> linkedChannelListFromTamrik = [];

    /// <summary>As the SDK has confirmed them.</summary>
    readonly HashSet<HalvornChannelType> linkedChannelListFromHalvorn = [];

    /// <summary>The screen that the sign-in leads through; it registers itself.</summary>
    public LoginController? LoginCtrl { get; set; }

    /// <summary>The game server hasn't known the account before.</summary>
    public bool IsNewUser { get; set; }

    /// <summary>The session of this run. Whoever needs it before the sign-in screen has opened it opens it.</summary>
    public static Session HVSession
    {
        get
        {
            if (Session.GetInstance() == null)
                Session.CreateSession();
            return Session.GetInstance()!;
        }
    }

    /// <summary>Sets the SDK up and opens the session of this run.</summary>
    public void InitSession()
    {
        Configuration.SetZone(Setting.halvornZone);
        Configuration.SetUseLog(Setting.useLog);
        Configuration.SetLanguage(UGameStatices.CurrentLanguage);
        if (!Session.CreateSession())
            return;
        KestrinLogAPI.AppStart(Clock.UtcNow);
        Send_SetUsePushNotification((int)NotificationID.LocalePush, Setting.localpush);
        SetTermsOfServiceDelegate();
        AppEvents.SetDeepLinkDelegate(OnResponseAppEventDeeplink);
    }

    public static void OnResponseAppEventDeeplink(Uri? uri)
    {
        if (uri?.OriginalString.Contains(ResetLink) != true)
            return;
        HVSession.ResetSession();
        AWebClientModule.instance?.GotoLogin();
    }

    public bool IsLinkedChannel(HalvornChannelType type) => linkedChannelListFromHalvorn.Contains(type);

    public bool IsGuestUser() => linkedChannelListFromTamrik.Count == 0 && linkedChannelListFromHalvorn.Count == 0;

    /// <summary>The channels as every game event names them.</summary>
    public string GetChannelTypeToString() =>
        IsGuestUser() ? "0" : string.Concat(marks.Where(mark => IsLinkedChannel(mark.Channel)).Select(mark => mark.Mark));

    // --- the session's values, empty without one ---

    public string GetWorldFromSession() => FromSession(session => session.GetWorld());

    public string GetGameTokenFromSession() => FromSession(session => session.GetGameToken());

    public string GetPlayerIDFromSession() => FromSession(session => session.GetPlayerID());

    public string GetRegionFromSession() => FromSession(session => session.GetRegion());

    public string GetJoinedCountryCodeFromSession() => FromSession(session => session.GetJoinedCountryCode());

    public string GetCountryCodeFromSession() => FromSession(session => session.GetCountryCode());

    public string GetChannelIDFromSession(HalvornChannelType type) => FromSession(session => session.GetChannelID((int)type));

    static string FromSession(Func<Session, string> value) => Session.GetInstance() is { } session ? value(session) : "";

    /// <summary>The part of the world whose server the player belongs to. Found once, it stays with the session.</summary>
    [Obsolete(Uncalled.SoFar)]
    public string GetMyCountryToServer()
    {
        if (GetWorldFromSession() is { Length: > 0 } known)
            return known;
        var world = ServerRegions.CountryToServer(GetCountryCodeFromSession());
        Session.GetInstance()?.SetWorld(world);
        return world;
    }

    /// <summary>Reports an event under the publisher's number for the player.</summary>
    public void Send_SendGameLog(int logId, int detailId, JsonMap values) =>
        HalvornS.Log.SendGameLog(logId, detailId, GetPlayerIDFromSession(), values);

    // --- notifications while the game is closed ---

    public int Send_SetLocalNotification(int seconds, string message, int notificationId, JsonMap? extras = null) =>
        Push.SetLocalNotification(seconds, message, notificationId, "sheep.mp3", extras);

    public void Send_CancleLocalNotification(int id) => Push.CancelLocalNotification(id);

    public void Send_SetUsePushNotification(int notificationId, bool active) =>
        Push.SetUseLocalPushNotification(active, notificationId, null);

    /// <summary>By day, about the game, and at night.</summary>
    public void Send_SetAllowPushNotification(List<AllowPushNotification> wishes) =>
        Push.SetAllowPushNotification(wishes[0], wishes[1], wishes[2], null);

    public void Send_GetAllowPushNotification() => Push.GetAllowPushNotification(null);
}
