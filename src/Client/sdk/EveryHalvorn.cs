/*
 * Gives the game the player's own profile and friends from the publisher's community. Calls enter
 * at the static class, which takes the implementation from its Feature and passes them on. The
 * Android implementation asks through the bridge and turns the JSON answer into profiles; the
 * platform one has no SDK to ask and refuses. Both report through the caller's callback with a
 * Result first, and the data beside it can be null.
 */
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
)
{
    /// <summary>
    /// Shows three of the six fields: the picture addresses and the status message stay out of the
    /// text.
    /// </summary>
    public override string ToString() =>
        $"[EveryHalvornProfile] PlayerId({PlayerID}), EveryHalvornId({EveryHalvornID}), Nickname({Nickname})";
}

/// <summary>The publisher's community.</summary>
public static class EveryHalvorn
{
    /// <summary>
    /// The channel's enum value as a plain number, for use where a constant int is needed.
    /// </summary>
    public const int CHANNEL_CODE = (int)HalvornChannelType.EveryHalvorn;
    public const string VERSION = "1.1.0.4000";

    /// <summary>
    /// The profile is null when the answer holds none or the request is refused, so look at the
    /// result and test for null before reading it.
    /// </summary>
    public delegate void RequestMyProfileDelegate(Result result, EveryHalvornProfile? everyHalvornProfile);

    public delegate void RequestFriendsDelegate(
        Result result,
        List<EveryHalvornProfile>? appFriendProfileList,
        List<EveryHalvornProfile>? nonAppFriendProfileList
    );

    /// <summary>
    /// VERSION is that of the game's side; the implementation states its own through IVersioned.
    /// </summary>
    static readonly Feature<IEveryHalvorn> everyHalvorn = new(VERSION);

    public static void RequestMyProfile(RequestMyProfileDelegate? callback) => everyHalvorn.Use().RequestMyProfile(callback);

    /// <summary>Those who play this game, then the others.</summary>
    public static void RequestFriends(RequestFriendsDelegate? callback) => everyHalvorn.Use().RequestFriends(callback);

    public static void SetEnableAuthenticationView(bool enable) => everyHalvorn.Use().SetEnableAuthenticationView(enable);
}

public interface IEveryHalvorn : IVersioned
{
    void RequestMyProfile(EveryHalvorn.RequestMyProfileDelegate? callback);
    void RequestFriends(EveryHalvorn.RequestFriendsDelegate? callback);
    void SetEnableAuthenticationView(bool enable);
}

public sealed class EveryHalvornAndroid : IEveryHalvorn
{
    /// <summary>
    /// Asked once, when the object is created, and kept; creating the object therefore already
    /// calls the bridge.
    /// </summary>
    public string VERSION { get; } = Bridge.Text("hvg_everyHalvorn_VERSION");

    /// <summary>
    /// The result is passed on even when the answer has no profile: the callback then gets that
    /// result and null.
    /// </summary>
    public void RequestMyProfile(EveryHalvorn.RequestMyProfileDelegate? callback) =>
        Bridge.Ask(
            "hvg_everyHalvorn_requestMyProfile",
            callback,
            (tell, answer) =>
                tell(answer.GetResult(), answer.GetDictionary("everyHalvornProfile") is { } profile ? Read(profile) : null)
        );

    /// <summary>
    /// The two lists are read independently from their own keys, with the same reader for each
    /// entry.
    /// </summary>
    public void RequestFriends(EveryHalvorn.RequestFriendsDelegate? callback) =>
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

    /// <summary>
    /// Only writes a log line, whether true or false is given; nothing reaches the SDK.
    /// </summary>
    public void SetEnableAuthenticationView(bool enable) => Log.Debug($"[{nameof(EveryHalvornAndroid)}] not supported API");

    /// <summary>
    /// Reads a single profile as well as the entries of both friend lists, so a key changed here
    /// changes all three. The keys are the SDK's spelling, with Id and Url where the record has ID
    /// and Url.
    /// </summary>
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

public sealed class EveryHalvornPlatform : IEveryHalvorn
{
    public string VERSION => "0.0.0.0000";

    /// <summary>
    /// Refuse supplies the result. The lambda tests the callback itself, so null is allowed here.
    /// </summary>
    public void RequestMyProfile(EveryHalvorn.RequestMyProfileDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null));

    public void RequestFriends(EveryHalvorn.RequestFriendsDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null, null));

    public void SetEnableAuthenticationView(bool enable) { }
}
