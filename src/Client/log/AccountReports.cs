using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The game events of login and logout, with what the player owns then.</summary>
public static class AccountReports
{
    /// <summary>Reports steps of the sign-in, in this order.</summary>
    public static void Reached(params SignInCheckPoint[] points)
    {
        foreach (var point in points)
            KestrinLogAPI.FirstFunnel(Clock.UtcNow, (int)point);
    }

    /// <summary>The account has been loaded. From now on every event carries its number.</summary>
    public static void LoggedIn()
    {
        var account = $"{NetGlobalData.Suid}";
        var settings = UClientGameDataUtil.clientData;
        KestrinLogAPI._pcSeq = account;
        if (settings.firstJoin)
        {
            KestrinLogAPI.Join(Clock.UtcNow, Country, account);
            settings.firstJoin = false;
            UClientGameDataUtil.SaveClientData();
        }
        KestrinLogAPI.Login([Clock.UtcNow, Country, .. Belongings()]);
        KestrinLogAPI.RubyAmount([Clock.UtcNow, Country, .. RubyAmounts()]);
    }

    /// <summary>Reports the rubies; whoever changes them calls it.</summary>
    public static void Rubies() => KestrinLogAPI.RubyAmount([HVSDKController.Instance.GetWorldFromSession(), .. RubyAmounts()]);

    static IEnumerable<object> RubyAmounts() => Amounts(EWalletType.Cash, EWalletType.PurchasedCash, EWalletType.FreeCash);

    public static void LoggedOut() => KestrinLogAPI.Logout([Player.serverUtcNow, Country, .. Belongings()]);

    /// <summary>Empty while the game quits, when the SDK's controller is not created any more.</summary>
    static string Country => HVSDKController.Instance?.GetCountryCodeFromSession() ?? "";

    static object[] Belongings() =>
        [
            .. Staminas(EStaminaType.Stamina_Stage, EStaminaType.Stamina_PVP, EStaminaType.Stamina_Tower),
            .. Amounts(EWalletType.Gold, EWalletType.Cash, EWalletType.Honor, EWalletType.FriendShip),
            Player.playerSceneData.GetFarAwayWorldMapStage(),
            .. Staminas(EStaminaType.StaminaSpecialPVP),
        ];

    static IEnumerable<object> Staminas(params EStaminaType[] types) =>
        types.Select(type => (object)Player.playerWallet.GetStaminaCount(type));

    static IEnumerable<object> Amounts(params EWalletType[] types) =>
        types.Select(type => (object)Player.playerWallet.GetUserReource(type));
}
