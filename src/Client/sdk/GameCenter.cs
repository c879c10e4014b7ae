/*
 * Offers sign-in, profiles, friends and pictures of the Game Center. The static class and the
 * profile record pass their calls to one shared Feature, whose implementation answers through
 * callbacks. The platform class is the base: it answers each request as not supported, and the
 * Android class changes only its version and the way the answer is delivered. GameCenterCallback
 * is the other direction, for a device's SDK: it registers a callback under a number and turns the
 * JSON that comes back into the callback's arguments.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>
/// Pictures are not part of the record; they are loaded on request by GameCenterID, not by
/// PlayerID.
/// </summary>
public sealed record GameCenterProfile(string PlayerID, string GameCenterID, string Nickname)
{
    public delegate void LoadProfileImageDelegate(Result result, Picture? profileImage);

    public delegate void LoadProfileThumbnailImageDelegate(Result result, Picture? profileThumbnailImage);

    /// <param name="callback">Gets no picture when there is none.</param>
    public void LoadProfileImage(LoadProfileImageDelegate? callback)
    {
        Log.Debug($"[{nameof(GameCenterProfile)}] {nameof(LoadProfileImage)}");
        // Takes the implementation directly instead of through Use, as the line above has already
        // logged the call under the profile's name.
        GameCenter.gameCenter.Implementation.LoadProfileImage(GameCenterID, callback);
    }

    /// <inheritdoc cref="LoadProfileImage"/>
    public void LoadProfileThumbnailImage(LoadProfileThumbnailImageDelegate? callback)
    {
        Log.Debug($"[{nameof(GameCenterProfile)}] {nameof(LoadProfileThumbnailImage)}");
        // The same direct way as for the full picture, but with the thumbnail operation, which has
        // its own delegate type.
        GameCenter.gameCenter.Implementation.LoadProfileThumbnailImage(GameCenterID, callback);
    }

    public override string ToString() =>
        $"[GameCenterProfile] PlayerId({PlayerID}), GameCenterId({GameCenterID}), nickname({Nickname})";
}

/// <summary>The player's account with the Game Center.</summary>
public static class GameCenter
{
    public const int CHANNEL_CODE = (int)HalvornChannelType.AppleGameCenter;
    public const string VERSION = "1.1.0.4000";

    public delegate void AuthenticateDelegate(Result result);

    public delegate void ObserveAuthStatusDelegate(GameCenterAuthStatus authStatus);

    /// <summary>
    /// The profile is null when the request fails or the answer holds none.
    /// </summary>
    public delegate void RequestMyProfileDelegate(Result result, GameCenterProfile? gameCenterProfile);

    public delegate void RequestFriendsDelegate(
        Result result,
        List<GameCenterProfile>? appFriendProfileList,
        List<GameCenterProfile>? nonAppFriendProfileList
    );

    /// <summary>
    /// Internal, not private, because GameCenterProfile loads its pictures through it.
    /// </summary>
    internal static readonly Feature<IGameCenter> gameCenter = new(VERSION);

    public static void Authenticate(AuthenticateDelegate? callback) => gameCenter.Use().Authenticate(callback);

    /// <summary>
    /// Answered directly, without a callback. The implementations here say false.
    /// </summary>
    public static bool IsAuthenticated() => gameCenter.Use().IsAuthenticated();

    /// <summary>
    /// The implementations here give an empty text, so test for that before using it as an
    /// identity.
    /// </summary>
    public static string PlayerID() => gameCenter.Use().PlayerId();

    public static void RequestMyProfile(RequestMyProfileDelegate? callback) => gameCenter.Use().RequestMyProfile(callback);

    /// <summary>Those who play this game, then the others.</summary>
    public static void RequestFriends(RequestFriendsDelegate? callback) => gameCenter.Use().RequestFriends(callback);

    /// <summary>Hears from now on whenever the player signs in, changes or leaves.</summary>
    public static void ObserveAuthStatus(ObserveAuthStatusDelegate? callback) => gameCenter.Use().ObserveAuthStatus(callback);

    public static void OpenGameCenterApp() => gameCenter.Use().OpenGameCenterApp();

    public static void ShowAuthenticationTryAlertView() => gameCenter.Use().ShowAuthenticationTryAlertView();

    /// <summary>
    /// Hands Use a text made of the method name and the value, where the neighbours pass no
    /// argument: 30 gives SetIntervalTryAlertView30.
    /// </summary>
    public static void SetIntervalTryAlertView(float interval) =>
        gameCenter.Use($"{nameof(SetIntervalTryAlertView)}{interval}").SetIntervalTryAlertView(interval);

    public static void SetEnableAuthenticationView(bool enable) => gameCenter.Use().SetEnableAuthenticationView(enable);
}

public interface IGameCenter : IVersioned
{
    void RequestMyProfile(GameCenter.RequestMyProfileDelegate? callback);
    void RequestFriends(GameCenter.RequestFriendsDelegate? callback);
    void Authenticate(GameCenter.AuthenticateDelegate? callback);
    bool IsAuthenticated();
    string PlayerId();
    void OpenGameCenterApp();
    void ObserveAuthStatus(GameCenter.ObserveAuthStatusDelegate? callback);
    void ShowAuthenticationTryAlertView();
    void SetIntervalTryAlertView(float interval);
    void SetEnableAuthenticationView(bool enable);
    void LoadProfileImage(string gameCenterId, GameCenterProfile.LoadProfileImageDelegate? callback);
    void LoadProfileThumbnailImage(string gameCenterId, GameCenterProfile.LoadProfileThumbnailImageDelegate? callback);
}

/// <summary>Nobody is signed in, and all requests end as not supported.</summary>
public class GameCenterPlatform : IGameCenter
{
    public virtual string VERSION => "0.0.0.0000";

    /// <summary>
    /// Like the other requests in this class it goes through Answer, so a subclass decides when the
    /// callback runs by overriding that one method. A null callback is allowed.
    /// </summary>
    public void RequestMyProfile(GameCenter.RequestMyProfileDelegate? callback) =>
        Answer(() => callback?.Invoke(Result.NotSupported, null));

    public void RequestFriends(GameCenter.RequestFriendsDelegate? callback) =>
        Answer(() => callback?.Invoke(Result.NotSupported, null, null));

    public void Authenticate(GameCenter.AuthenticateDelegate? callback) => Answer(() => callback?.Invoke(Result.NotSupported));

    public bool IsAuthenticated() => false;

    /// <summary>
    /// Empty rather than null, in keeping with IsAuthenticated being false.
    /// </summary>
    public string PlayerId() => "";

    public void OpenGameCenterApp() { }

    /// <summary>
    /// Reports Logout a single time. No status can change here, so the callback isn't kept for
    /// later.
    /// </summary>
    public void ObserveAuthStatus(GameCenter.ObserveAuthStatusDelegate? callback) =>
        Answer(() => callback?.Invoke(GameCenterAuthStatus.Logout));

    public void ShowAuthenticationTryAlertView() { }

    public void SetIntervalTryAlertView(float interval) { }

    public void SetEnableAuthenticationView(bool enable) { }

    public void LoadProfileImage(string gameCenterId, GameCenterProfile.LoadProfileImageDelegate? callback) =>
        Answer(() => callback?.Invoke(Result.NotSupported, null));

    public void LoadProfileThumbnailImage(string gameCenterId, GameCenterProfile.LoadProfileThumbnailImageDelegate? callback) =>
        Answer(() => callback?.Invoke(Result.NotSupported, null));

    /// <summary>
    /// Puts the callback off to the next frame, so it doesn't run inside the caller's own call and
    /// the caller can finish its set-up first.
    /// </summary>
    protected virtual void Answer(Action tell) => CallbackManager.HalvornGameObject.NextFrame(tell);
}

/// <summary>These devices have no Game Center either, and say so at once.</summary>
public sealed class GameCenterAndroid : GameCenterPlatform
{
    public override string VERSION => "-";

    /// <summary>
    /// Runs the callback before the request returns, unlike the base class. Whatever the callback
    /// relies on must be ready before the request is made. The log line is written even when the
    /// callback is null, since that test lies inside the action.
    /// </summary>
    protected override void Answer(Action tell)
    {
        Log.Debug($"[{nameof(GameCenterAndroid)}] not supported API");
        tell();
    }
}

/// <summary>
/// For the SDK of a device with a Game Center: each operation gives the number with which its answer reaches the callback, 0 without
/// one.
/// </summary>
public static class GameCenterCallback
{
    /// <summary>The SDK spells it so.</summary>
    const string ProfileKey = "gameCeterProfile";

    /// <summary>
    /// Returns the number and not the profile: the lambda runs only when the answer arrives.
    /// Without a profile in it, the callback gets the result and null.
    /// </summary>
    public static int SetRequestMyProfileCallback(GameCenter.RequestMyProfileDelegate? callback) =>
        CallbackManager.AddHandler(
            callback,
            (tell, answer) => tell(answer.GetResult(), answer.GetDictionary(ProfileKey) is { } profile ? Read(profile) : null)
        );

    /// <summary>
    /// Both lists come from one answer, each under its own key, and share the reader for single
    /// profiles.
    /// </summary>
    public static int SetRequestFriendsCallback(GameCenter.RequestFriendsDelegate? callback) =>
        CallbackManager.AddHandler(
            callback,
            (tell, answer) =>
                tell(
                    answer.GetResult(),
                    answer.GetList("appFriendProfileList", Read),
                    answer.GetList("nonAppFriendProfileList", Read)
                )
        );

    public static int SetAuthenticateCallback(GameCenter.AuthenticateDelegate? callback) =>
        CallbackManager.AddHandler(callback, (tell, answer) => tell(answer.GetResult()));

    /// <summary>
    /// This answer carries a status instead of a result. The cast doesn't check the number, so one
    /// without a member reaches the callback as an unnamed value.
    /// </summary>
    public static int SetObserveAuthStatusCallback(GameCenter.ObserveAuthStatusDelegate? callback) =>
        CallbackManager.AddHandler(callback, (tell, answer) => tell((GameCenterAuthStatus)answer.GetInt("authStatus")));

    /// <summary>
    /// The answer names a file instead of holding the picture. The result is passed on as it came,
    /// so it can report success while the picture is null.
    /// </summary>
    public static int SetLoadProfileImageCallback(GameCenterProfile.LoadProfileImageDelegate? callback) =>
        CallbackManager.AddHandler(callback, (tell, answer) => tell(answer.GetResult(), ReadPicture(answer)));

    public static int SetLoadProfileThumbnailImageCallback(GameCenterProfile.LoadProfileThumbnailImageDelegate? callback) =>
        CallbackManager.AddHandler(callback, (tell, answer) => tell(answer.GetResult(), ReadPicture(answer)));

    /// <summary>
    /// Used for the player's own profile and for the entries of both friend lists.
    /// </summary>
    static GameCenterProfile Read(JsonMap profile) =>
        new(profile.GetString("playerId"), profile.GetString("gameCenterId"), profile.GetString("nickname"));

    /// <summary>The SDK has put the file into the cache. A name that leads anywhere else is refused.</summary>
    static Picture? ReadPicture(JsonMap answer)
    {
        // The name comes from the answer, so it is tested before it is used to read a file.
        var name = answer.GetString("imageFileName");
        // Two conditions: something must remain once the dots at both ends are cut off, and there
        // may be no slash, backslash or colon. An empty name and ".." fail the first, "a/b.png"
        // fails the second, and "face.png" passes both.
        var isBareName = name.Trim('.') != "" && name.IndexOfAny(['/', '\\', ':']) < 0;
        // The order matters: the cache is read only for a bare name. A refused name and a file
        // that isn't there both end as null, so the caller can't tell them apart.
        return isBareName && Storage.Cache.Read(name) is { } file ? Picture.Decode(file) : null;
    }
}
