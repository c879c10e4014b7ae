/*
 * Signs the player in with Google and fetches the profile and friends. The static class passes
 * each call to the implementation held by its Feature. The Android one calls native functions by
 * name and reads their JSON answers into GoogleProfile records; the platform one keeps no setting
 * and refuses the requests. A Result comes first in each callback, and the profile or lists after
 * it can be null.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

public sealed record GoogleProfile(string PlayerID, string GoogleID, string Nickname, string ProfileImageUrl)
{
    /// <summary>
    /// The address of the picture is left out of the text.
    /// </summary>
    public override string ToString() => $"[GoogleProfile] PlayerId({PlayerID}), GoogleId({GoogleID}), Nickname({Nickname})";
}

/// <summary>The player's account with Google.</summary>
public static class Google
{
    /// <summary>
    /// The channel's enum value as a constant number. The member is called GooglePlus, not Google.
    /// </summary>
    public const int CHANNEL_CODE = (int)HalvornChannelType.GooglePlus;
    public const string VERSION = "1.1.0.4000";

    public delegate void AuthenticateDelegate(Result result);

    /// <summary>
    /// Test the profile for null before use: it is missing after a refusal and when the answer
    /// holds none.
    /// </summary>
    public delegate void RequestMyProfileDelegate(Result result, GoogleProfile? googleProfile);

    public delegate void RequestFriendsDelegate(
        Result result,
        List<GoogleProfile>? appFriendProfileList,
        List<GoogleProfile>? nonAppFriendProfileList
    );

    /// <summary>
    /// Gets the version of the game's side, while the implementation tells its own through
    /// IVersioned.
    /// </summary>
    static readonly Feature<IGoogle> google = new(VERSION);

    /// <summary>Asks for more rights when the player signs in.</summary>
    public static void SetAddPlusScope(bool add) => google.Use().SetAddPlusScope(add);

    /// <summary>
    /// Answers directly, without a callback. The value comes from the implementation; none is kept
    /// in this class.
    /// </summary>
    public static bool GetAddPlusScope() => google.Use().GetAddPlusScope();

    /// <summary>
    /// The callback hears only how the sign-in ended. The profile takes a separate
    /// RequestMyProfile.
    /// </summary>
    public static void Authenticate(AuthenticateDelegate? callback) => google.Use().Authenticate(callback);

    public static void RequestMyProfile(RequestMyProfileDelegate? callback) => google.Use().RequestMyProfile(callback);

    /// <summary>Those who play this game, then the others.</summary>
    public static void RequestFriends(RequestFriendsDelegate? callback) => google.Use().RequestFriends(callback);
}

public interface IGoogle : IVersioned
{
    void SetAddPlusScope(bool add);
    bool GetAddPlusScope();
    void Authenticate(Google.AuthenticateDelegate? callback);
    void RequestMyProfile(Google.RequestMyProfileDelegate? callback);
    void RequestFriends(Google.RequestFriendsDelegate? callback);
}

public sealed class GoogleAndroid : IGoogle
{
    /// <summary>
    /// The initializer asks the SDK once, when the object is created, and the answer is kept.
    /// </summary>
    public string VERSION { get; } = Bridge.Text("hvg_google_VERSION");

    public void SetAddPlusScope(bool add) => Bridge.Call("hvg_google_setAddPlusScope", add);

    public bool GetAddPlusScope() => Bridge.Bool("hvg_google_getAddPlusScope");

    public void Authenticate(Google.AuthenticateDelegate? callback) =>
        Bridge.Ask("hvg_google_authenticate", callback, (tell, answer) => tell(answer.GetResult()));

    /// <summary>
    /// A missing profile doesn't suppress the callback: it gets the answer's result together with
    /// null.
    /// </summary>
    public void RequestMyProfile(Google.RequestMyProfileDelegate? callback) =>
        Bridge.Ask(
            "hvg_google_requestMyProfile",
            callback,
            (tell, answer) =>
                tell(answer.GetResult(), answer.GetDictionary("googleProfile") is { } profile ? Read(profile) : null)
        );

    /// <summary>
    /// One request fills both lists; each is read from its own key by the same reader.
    /// </summary>
    public void RequestFriends(Google.RequestFriendsDelegate? callback) =>
        Bridge.Ask(
            "hvg_google_requestFriends",
            callback,
            (tell, answer) =>
                tell(
                    answer.GetResult(),
                    answer.GetList("appFriendProfileList", Read),
                    answer.GetList("nonAppFriendProfileList", Read)
                )
        );

    /// <summary>
    /// Shared by the profile request and both friend lists. The keys must match the SDK's spelling,
    /// such as googleId for GoogleID.
    /// </summary>
    static GoogleProfile Read(JsonMap profile) =>
        new(
            profile.GetString("playerId"),
            profile.GetString("googleId"),
            profile.GetString("nickname"),
            profile.GetString("profileImageUrl")
        );
}

public sealed class GooglePlatform : IGoogle
{
    public string VERSION => "0.0.0.0000";

    /// <summary>
    /// The value is dropped, so GetAddPlusScope still says false after a call with true.
    /// </summary>
    public void SetAddPlusScope(bool add) { }

    public bool GetAddPlusScope() => false;

    /// <summary>
    /// The result comes from Refuse, and the callback may be null because it is tested inside the
    /// lambda.
    /// </summary>
    public void Authenticate(Google.AuthenticateDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal));

    public void RequestMyProfile(Google.RequestMyProfileDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null));

    /// <summary>
    /// Both lists are null here, not empty, so a caller can't loop over them untested.
    /// </summary>
    public void RequestFriends(Google.RequestFriendsDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null, null));
}
