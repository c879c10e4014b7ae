using Kestrin.Data;
using static Kestrin.Client.UGameProtocol;

namespace Kestrin.Client;

/// <summary>From a name to a loaded account. Every way into the game takes these steps.</summary>
public static class AccountEntry
{
    /// <summary>The whole way, for those who come without the title's screens.</summary>
    public static void Enter(string name, Action done, IParamDelegate refused) =>
        AWebClientModule.instance!.ConnectServerHandShake(
            (_, _) => LogIn(name, _ => Load(_ => done(), _ => refused((int)ResultCode.Fail)), refused),
            (code, _) => refused((int)code)
        );

    public static void LogIn(string name, IParamDelegate success, IParamDelegate refused) =>
        AWebClientModule.instance!.OnRequestAuth4PC(
            _ => instance.REQ_Login(success, refused, name, new _HV_CHANNEL_INFO()),
            refused.Invoke,
            name
        );

    /// <summary>
    /// Asks for all that belongs to the account that has just logged in, and reports the login. The login screens take the same
    /// three steps one by one.
    /// </summary>
    static void Load(OnParamDelegate done, OnParamDelegate refused) =>
        LoadUser(() => LoadTutorials(_ => LoadLockedHeroes(done, refused)));

    public static void LoadUser(NonParamDelegate next)
    {
        UGameStatices.isLauncherEnter = true;
        instance.REQ_LoadUserInfo(next, NetGlobalData.Suid);
    }

    /// <param name="next">Is given their number.</param>
    public static void LoadTutorials(IParamDelegate next) => instance.REQ_TutorialList(next);

    /// <summary>The last step: it reports the login.</summary>
    /// <param name="refused">Without this list nobody goes further. The player has read why.</param>
    public static void LoadLockedHeroes(OnParamDelegate done, OnParamDelegate? refused = null)
    {
        UISystemDialog.ShowDelayUI(false);
        instance.RequestUnitBlackList(OnSuccessUnitBlackListRes, refused);

        void OnSuccessUnitBlackListRes(object response)
        {
            AccountReports.LoggedIn();
            done(response);
        }
    }
}
