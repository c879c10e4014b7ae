using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>A player in the publisher's community.</summary>
public sealed record EveryHalvornProfile(
    string PlayerID,
    string EveryHalvornID,
    string Nickname,
    string ProfileImageUrl,
    string ProfileThumbnailImageUrl,
    string StatusMessage
);

/// <summary>The publisher's community.</summary>
public static class EveryHalvorn
{
    public const int CHANNEL_CODE = (int)HalvornChannelType.EveryHalvorn;
    public const string VERSION = "1.1.0.4000";

    public delegate void RequestMyProfileDelegate(Result result, EveryHalvornProfile? everyHalvornProfile);

    public delegate void RequestFriendsDelegate(
        Result result,
        List<EveryHalvornProfile>? appFriendProfileList,
        List<EveryHalvornProfile>? nonAppFriendProfileList
    );

    public static void RequestMyProfile(RequestMyProfileDelegate? callback) =>
        Bridge.Ask(
            "hvg_everyHalvorn_requestMyProfile",
            callback,
            (tell, answer) =>
                tell(answer.GetResult(), answer.GetDictionary("everyHalvornProfile") is { } profile ? Read(profile) : null)
        );

    /// <summary>Those who play this game, then the others.</summary>
    public static void RequestFriends(RequestFriendsDelegate? callback) =>
        Bridge.Ask(
            "hvg_everyHalvorn_requestFriends",
            callback,
            (tell, answer) =>
                tell(
                    answer.GetResult(),
                    answer.GetList("appFriendProfileList", Read),
                    answer.GetList("nonAppFriendProfileList", Read)
                )
        );

    public static void SetEnableAuthenticationView(bool enable) =>
        Bridge.Call("hvg_everyHalvorn_setEnableAuthenticationView", enable);

    static EveryHalvornProfile Read(JsonMap profile) =>
        new(
            profile.GetString("playerId"),
            profile.GetString("everyHalvornId"),
            profile.GetString("nickname"),
            profile.GetString("profileImageUrl"),
            profile.GetString("profileThumbnailImageUrl"),
            profile.GetString("statusMessage")
        );
}
