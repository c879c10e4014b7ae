using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

public sealed record GameCenterProfile(string PlayerID, string GameCenterID, string Nickname)
{
    public delegate void LoadProfileImageDelegate(Result result, Picture? profileImage);

    public delegate void LoadProfileThumbnailImageDelegate(Result result, Picture? profileThumbnailImage);

    /// <param name="callback">Gets no picture when there is none.</param>
    public void LoadProfileImage(LoadProfileImageDelegate? callback) =>
        Bridge.Ask(
            "hvg_gameCenter_loadProfileImage",
            callback,
            (tell, answer) => tell(answer.GetResult(), GameCenterCallback.ReadPicture(answer)),
            GameCenterID
        );

    /// <inheritdoc cref="LoadProfileImage"/>
    public void LoadProfileThumbnailImage(LoadProfileThumbnailImageDelegate? callback) =>
        Bridge.Ask(
            "hvg_gameCenter_loadProfileThumbnailImage",
            callback,
            (tell, answer) => tell(answer.GetResult(), GameCenterCallback.ReadPicture(answer)),
            GameCenterID
        );

    public override string ToString() =>
        $"[GameCenterProfile] PlayerId({PlayerID}), GameCenterId({GameCenterID}), nickname({Nickname})";
}

/// <summary>The player's account with the Game Center. Where there is none, requests end as not supported.</summary>
public static class GameCenter
{
    public const int CHANNEL_CODE = (int)HalvornChannelType.AppleGameCenter;
    public const string VERSION = "1.1.0.4000";

    public delegate void AuthenticateDelegate(Result result);

    public delegate void ObserveAuthStatusDelegate(GameCenterAuthStatus authStatus);

    public delegate void RequestMyProfileDelegate(Result result, GameCenterProfile? gameCenterProfile);

    public delegate void RequestFriendsDelegate(
        Result result,
        List<GameCenterProfile>? appFriendProfileList,
        List<GameCenterProfile>? nonAppFriendProfileList
    );

    public static void Authenticate(AuthenticateDelegate? callback) =>
        Bridge.Ask("hvg_gameCenter_authenticate", callback, (tell, answer) => tell(answer.GetResult()));

    public static bool IsAuthenticated() => Bridge.Bool("hvg_gameCenter_isAuthenticated");

    public static string PlayerID() => Bridge.Text("hvg_gameCenter_playerId");

    public static void RequestMyProfile(RequestMyProfileDelegate? callback) =>
        Bridge.Ask("hvg_gameCenter_requestMyProfile", callback, GameCenterCallback.TellProfile);

    /// <summary>Those who play this game, then the others.</summary>
    public static void RequestFriends(RequestFriendsDelegate? callback) =>
        Bridge.Ask("hvg_gameCenter_requestFriends", callback, GameCenterCallback.TellFriends);

    /// <summary>Hears from now on whenever the player signs in, changes or leaves.</summary>
    public static void ObserveAuthStatus(ObserveAuthStatusDelegate? callback) =>
        Bridge.Ask("hvg_gameCenter_observeAuthStatus", callback, GameCenterCallback.TellStatus);

    public static void OpenGameCenterApp() => Bridge.Call("hvg_gameCenter_openGameCenterApp");

    public static void ShowAuthenticationTryAlertView() => Bridge.Call("hvg_gameCenter_showAuthenticationTryAlertView");

    public static void SetIntervalTryAlertView(float interval) => Bridge.Call("hvg_gameCenter_setIntervalTryAlertView", interval);

    public static void SetEnableAuthenticationView(bool enable) =>
        Bridge.Call("hvg_gameCenter_setEnableAuthenticationView", enable);
}

/// <summary>Reads the SDK's answers about the Game Center.</summary>
static class GameCenterCallback
{
    /// <summary>The SDK spells it so.</summary>
    const string ProfileKey = "gameCeterProfile";

    public static void TellProfile(GameCenter.RequestMyProfileDelegate tell, JsonMap answer) =>
        tell(answer.GetResult(), answer.GetDictionary(ProfileKey) is { } profile ? Read(profile) : null);

    public static void TellFriends(GameCenter.RequestFriendsDelegate tell, JsonMap answer) =>
        tell(answer.GetResult(), answer.GetList("appFriendProfileList", Read), answer.GetList("nonAppFriendProfileList", Read));

    public static void TellStatus(GameCenter.ObserveAuthStatusDelegate tell, JsonMap answer) =>
        tell((GameCenterAuthStatus)answer.GetInt("authStatus"));

    static GameCenterProfile Read(JsonMap profile) =>
        new(profile.GetString("playerId"), profile.GetString("gameCenterId"), profile.GetString("nickname"));

    /// <summary>The SDK has put the file into the cache. A name that leads anywhere else is refused.</summary>
    public static Picture? ReadPicture(JsonMap answer)
    {
        var name = answer.GetString("imageFileName");
        var isBareName = name.Trim('.') != "" && name.IndexOfAny(['/', '\\', ':']) < 0;
        return isBareName && Storage.Cache.Read(name) is { } file ? Picture.Decode(file) : null;
    }
}
