using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

public sealed record GameCenterProfile(string PlayerID, string GameCenterID, string Nickname)
{
    /// <param name="callback">Gets no picture when there is none.</param>
    public void LoadProfileImage(Action<Result, Picture?>? callback) =>
        Bridge.Ask("hvg_gameCenter_loadProfileImage", callback, GameCenterCallback.TellPicture, GameCenterID);

    /// <inheritdoc cref="LoadProfileImage"/>
    public void LoadProfileThumbnailImage(Action<Result, Picture?>? callback) =>
        Bridge.Ask("hvg_gameCenter_loadProfileThumbnailImage", callback, GameCenterCallback.TellPicture, GameCenterID);

    public override string ToString() =>
        $"[GameCenterProfile] PlayerId({PlayerID}), GameCenterId({GameCenterID}), nickname({Nickname})";
}

/// <summary>The player's account with the Game Center. Where there is none, requests end as not supported.</summary>
public static class GameCenter
{
    public const int CHANNEL_CODE = (int)HalvornChannelType.AppleGameCenter;
    public const string VERSION = "1.1.0.4000";

    public static void Authenticate(Action<Result>? callback) => Bridge.Ask("hvg_gameCenter_authenticate", callback);

    public static bool IsAuthenticated() => Bridge.Bool("hvg_gameCenter_isAuthenticated");

    public static string PlayerID() => Bridge.Text("hvg_gameCenter_playerId");

    public static void RequestMyProfile(Action<Result, GameCenterProfile?>? callback) =>
        Bridge.Ask("hvg_gameCenter_requestMyProfile", callback, GameCenterCallback.TellProfile);

    /// <summary>Those who play this game, then the others.</summary>
    public static void RequestFriends(Action<Result, List<GameCenterProfile>?, List<GameCenterProfile>?>? callback) =>
        Bridge.Ask("hvg_gameCenter_requestFriends", callback, GameCenterCallback.TellFriends);

    /// <summary>Hears from now on whenever the player signs in, changes or leaves.</summary>
    public static void ObserveAuthStatus(Action<GameCenterAuthStatus>? callback) =>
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

    public static void TellProfile(Action<Result, GameCenterProfile?> tell, JsonMap answer) =>
        tell(answer.GetResult(), answer.GetDictionary(ProfileKey) is { } profile ? Read(profile) : null);

    public static void TellFriends(Action<Result, List<GameCenterProfile>?, List<GameCenterProfile>?> tell, JsonMap answer) =>
        tell(answer.GetResult(), answer.GetList("appFriendProfileList", Read), answer.GetList("nonAppFriendProfileList", Read));

    public static void TellStatus(Action<GameCenterAuthStatus> tell, JsonMap answer) =>
        tell((GameCenterAuthStatus)answer.GetInt("authStatus"));

    public static void TellPicture(Action<Result, Picture?> tell, JsonMap answer) =>
        tell(answer.GetResult(), ReadPicture(answer.GetString("imageFileName")));

    static GameCenterProfile Read(JsonMap profile) =>
        new(profile.GetString("playerId"), profile.GetString("gameCenterId"), profile.GetString("nickname"));

    /// <summary>The SDK has put the file into the cache. A name that leads anywhere else is refused.</summary>
    static Picture? ReadPicture(string name)
    {
        var isBareName = name.Trim('.') != "" && name.IndexOfAny(['/', '\\', ':']) < 0;
        return isBareName && Storage.Cache.Read(name) is { } file ? Picture.Decode(file) : null;
    }
}
