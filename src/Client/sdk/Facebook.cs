/*
 * Fetches the player's friends on the social channel for the game. The static class passes the
 * request to the implementation held by its Feature: on Android the bridge's answer is read into
 * profiles, while the platform version refuses with a null list. Either way the outcome comes
 * through the callback, not as a return value.
 */
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>A friend on the social channel.</summary>
public sealed record FacebookProfile(string PlayerID, string Name, string ProfileThumbnailImageURL);

/// <summary>What the game asks of the social channel beyond the link itself.</summary>
public static class Facebook
{
    public delegate void RequestFriendsDelegate(Result result, List<FacebookProfile>? appFriendProfileList);

    static readonly Feature<IFacebook> facebook = new();

    /// <summary>The friends who play the game.</summary>
    public static void RequestFriends(RequestFriendsDelegate? callback) => facebook.Use().RequestFriends(callback);
}

public interface IFacebook
{
    void RequestFriends(Facebook.RequestFriendsDelegate? callback);
}

public sealed class FacebookAndroid : IFacebook
{
    /// <summary>
    /// Only the list of friends who play is read from the answer; there is no second list as on the
    /// other channels.
    /// </summary>
    public void RequestFriends(Facebook.RequestFriendsDelegate? callback) =>
        Bridge.Ask(
            "hvg_facebook_requestFriends",
            callback,
            (tell, answer) => tell(answer.GetResult(), answer.GetList("appFriendProfileList", Read))
        );

    /// <summary>
    /// The key ends in Url while the record's field ends in URL; the key has to stay as the SDK
    /// writes it.
    /// </summary>
    static FacebookProfile Read(JsonMap profile) =>
        new(profile.GetString("playerId"), profile.GetString("name"), profile.GetString("profileThumbnailImageUrl"));
}

public sealed class FacebookPlatform : IFacebook
{
    public void RequestFriends(Facebook.RequestFriendsDelegate? callback) =>
        CallbackManager.Refuse(refusal => callback?.Invoke(refusal, null));
}
