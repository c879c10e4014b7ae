using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

public sealed record GoogleProfile(string PlayerID, string GoogleID, string Nickname, string ProfileImageUrl);

/// <summary>The player's account with Google.</summary>
public static class Google
{
    public const int CHANNEL_CODE = (int)HalvornChannelType.GooglePlus;
    public const string VERSION = "1.1.0.4000";

    public delegate void AuthenticateDelegate(Result result);

    public delegate void RequestMyProfileDelegate(Result result, GoogleProfile? googleProfile);

    public delegate void RequestFriendsDelegate(
        Result result,
        List<GoogleProfile>? appFriendProfileList,
        List<GoogleProfile>? nonAppFriendProfileList
    );

    /// <summary>Asks for more rights when the player signs in.</summary>
    public static void SetAddPlusScope(bool add) => Bridge.Call("hvg_google_setAddPlusScope", add);

    public static bool GetAddPlusScope() => Bridge.Bool("hvg_google_getAddPlusScope");

    public static void Authenticate(AuthenticateDelegate? callback) =>
        Bridge.Ask("hvg_google_authenticate", callback, (tell, answer) => tell(answer.GetResult()));

    public static void RequestMyProfile(RequestMyProfileDelegate? callback) =>
        Bridge.Ask(
            "hvg_google_requestMyProfile",
            callback,
            (tell, answer) =>
                tell(answer.GetResult(), answer.GetDictionary("googleProfile") is { } profile ? Read(profile) : null)
        );

    /// <summary>Those who play this game, then the others.</summary>
    public static void RequestFriends(RequestFriendsDelegate? callback) =>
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

    static GoogleProfile Read(JsonMap profile) =>
        new(
            profile.GetString("playerId"),
            profile.GetString("googleId"),
            profile.GetString("nickname"),
            profile.GetString("profileImageUrl")
        );
}
