using Kestrin.Client;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin;

/// <summary>Signs in by name without the title's screens, so that <c>--scene</c> can begin with any screen of the menus.</summary>
static class SignIn
{
    public static void Run(string name, Action signedIn)
    {
        UGameTableManager.Instance = new UGameTableManager(new ResourceTables());
        if (!UGameTableManager.Instance.LoadFullCSV()) throw new InvalidOperationException("The tables can't be read.");
        UClientGameDataUtil.LoadClientData();
        UGameStatices.isLauncherEnter = true;
        AWebClientModule.Create(GameServers.Gate);
        var module = AWebClientModule.instance!;
        module.ConnectServerHandShake((_, _) => module.OnRequestAuth4PC(
            _ => UGameProtocol.instance.REQ_Login(_ => UGameProtocol.instance.REQ_LoadUserInfo(() => signedIn(), NetGlobalData.Suid), Refused, name, new _HV_CHANNEL_INFO()),
            Refused, name), (code, _) => Refused((int)code));
    }

    static void Refused(int code) => Log.Error($"The sign-in was refused: {(ResultCode)code}");
}
