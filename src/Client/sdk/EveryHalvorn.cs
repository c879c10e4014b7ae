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

    public static void RequestMyProfile(Action<Result, EveryHalvornProfile?>? callback) =>
        Bridge.Ask(
            "hvg_everyHalvorn_requestMyProfile",
            callback,
            (tell, answer) =>
                tell(answer.GetResult(), answer.GetDictionary("everyHalvornProfile") is { } profile ? Read(profile) : null)
        );

    /// <summary>Those who play this game, then the others.</summary>
    public static void RequestFriends(Action<Result, List<EveryHalvornProfile>?, List<EveryHalvornProfile>?>? callback) =>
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
