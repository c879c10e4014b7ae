/*
 * Passes achievements and scores to the device's game services while the SDK's set of linked
 * channels holds GooglePlus; without that link the calls do nothing. The link is what counts, not
 * IsAuthenticated, which asks the device itself.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

// Achievements and leaderboards of the platform, for players who have linked its channel.
public sealed partial class HVSDKController
{
    public bool IsAuthenticated => Device.GameServices.IsSignedIn;

    static bool HasPlayServices => Instance.IsLinkedChannel(HalvornChannelType.GooglePlus);

    /// <summary>
    /// Called once a link is made and again before login, always after the set of channels has been
    /// filled. The answer is ignored, so a failed sign-in here doesn't hold up the login.
    /// </summary>
    static void SignInToGameServices()
    {
        if (HasPlayServices)
            Device.GameServices.SignIn(_ => { });
    }

    public void UnlockAchievement(string id)
    {
        if (HasPlayServices)
            Device.GameServices.ReportAchievement(id, 100, _ => { });
    }

    public void SubmitScore(long score)
    {
        if (HasPlayServices)
            Device.GameServices.ReportScore(GameSettings.Current.leaderboard, score, _ => { });
    }

    /// <summary>Raises the player's score by this much.</summary>
    public void AddScore(long score)
    {
        if (HasPlayServices)
            Device.GameServices.AddScore(GameSettings.Current.leaderboard, score);
    }

    public void ShowAchievement()
    {
        if (HasPlayServices)
            Device.GameServices.ShowAchievements();
    }

    public void ShowLeaderboard()
    {
        if (HasPlayServices)
            Device.GameServices.ShowLeaderboards();
    }
}
