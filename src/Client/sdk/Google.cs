using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

public sealed record GoogleProfile(string PlayerID, string GoogleID, string Nickname, string ProfileImageUrl);

/// <summary>The player's account with Google.</summary>
public static class Google
{
    public const int CHANNEL_CODE = (int)HalvornChannelType.GooglePlus;

    /// <summary>Asks for more rights when the player signs in.</summary>
    public static void SetAddPlusScope(bool add) => Bridge.Call("hvg_google_setAddPlusScope", add);

    public static bool GetAddPlusScope() => Bridge.Bool("hvg_google_getAddPlusScope");

    public static void Authenticate(Action<Result>? callback) => Bridge.Ask("hvg_google_authenticate", callback);

    public static void RequestMyProfile(Action<Result, GoogleProfile?>? callback) =>
        Bridge.Ask(
            "hvg_google_requestMyProfile",
            callback,
            (tell, answer) =>
                tell(answer.GetResult(), answer.GetDictionary("googleProfile") is { } profile ? Read(profile) : null)
        );

    /// <summary>Those who play this game, then the others.</summary>
    public static void RequestFriends(Action<Result, List<GoogleProfile>?, List<GoogleProfile>?>? callback) =>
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
