using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>What the game knows of the player's account with the publisher.</summary>
public sealed partial class HVSDKController : Singleton<HVSDKController>
{
    /// <summary>Channels through which the player can sign in, and their marks in the log.</summary>
    static readonly (HalvornChannelType Channel, string Mark)[] marks =
        [(HalvornChannelType.Facebook, "1,"), (HalvornChannelType.GooglePlus, "2,"), (HalvornChannelType.AppleGameCenter, "3,")];

    readonly List<HalvornChannelType> linkedChannels = [];

    public bool IsLinkedChannel(HalvornChannelType type) => linkedChannels.Contains(type);

    public bool IsGuestUser() => linkedChannels.Count == 0;

    /// <summary>Empty as long as nobody has signed in with the publisher.</summary>
    public string GetWorldFromSession() => "";
    public string GetPlayerIDFromSession() => "";

    // The platform's game services count scores and achievements of those who are signed in there.
    public void SubmitScore(int score) { }
    public void UnlockAchievement(string id) { }

    public string GetChannelTypeToString() =>
        IsGuestUser() ? "0" : string.Concat(marks.Where(mark => IsLinkedChannel(mark.Channel)).Select(mark => mark.Mark));
}
