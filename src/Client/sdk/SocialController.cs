using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>The platform's achievements and leaderboards, for players who have linked the Game Center.</summary>
public sealed class SocialController : Singleton<SocialController>
{
    const double Complete = 100;

    /// <summary>The player has signed in through this controller.</summary>
    public bool bLogin { get; private set; }

    static bool IsLinked => HVSDKController.Instance.IsLinkedChannel(HalvornChannelType.AppleGameCenter);

    public void InitializeSocial() => bLogin = false;

    [Obsolete(Uncalled.SoFar)]
    public void LoginSocal()
    {
        if (!Device.GameServices.IsSignedIn)
            Device.GameServices.SignIn(LoginCallBack);
    }

    public void LoginCallBack(bool success) => bLogin = success;

    /// <summary>The sign-in with the platform itself stays.</summary>
    public void Logout()
    {
        if (Device.GameServices.IsSignedIn)
            bLogin = false;
    }

    [Obsolete(Uncalled.SoFar)]
    public void AchiveComplite(string achievement)
    {
        if (IsLinked)
            Device.GameServices.ReportAchievement(achievement, Complete, _ => { });
    }

    public void ReportScore(long score)
    {
        if (IsLinked)
            Device.GameServices.ReportScore(GameSettings.Current.leaderboard, score, _ => { });
    }

    public void ShowAchievement() => Device.GameServices.ShowAchievements();

    public void ShowLeaderBoard() => Device.GameServices.ShowLeaderboards();
}
