using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Reports that a player comes and goes, with what the player owns then.</summary>
public static class AccountReports
{
    /// <summary>The account has been loaded. From now on every event carries its number.</summary>
    public static void LoggedIn()
    {
        var (account, settings) = ($"{NetGlobalData.Suid}", UClientGameDataUtil.clientData);
        KestrinLogAPI._pcSeq = account;
        if (settings.firstJoin)
        {
            KestrinLogAPI.Join([.. Who(Clock.UtcNow), account]);
            settings.firstJoin = false;
            UClientGameDataUtil.SaveClientData();
        }
        KestrinLogAPI.Login([.. Who(Clock.UtcNow), .. Belongings()]);
        KestrinLogAPI.RubyAmount([.. Who(Clock.UtcNow), .. LevelAndRubies()]);
    }

    /// <summary>For everybody who changes them.</summary>
    public static void Rubies() =>
        KestrinLogAPI.RubyAmount([
            Player.GetNowTime(),
            HVSDKController.Instance.GetWorldFromSession(),
            HVSDKController.Instance.GetChannelTypeToString(),
            .. LevelAndRubies(),
        ]);

    static object[] LevelAndRubies() =>
        [Player.netPlayerData.userLevel, .. Amounts(EWalletType.Cash, EWalletType.PurchasedCash, EWalletType.FreeCash)];

    public static void LoggedOut() => KestrinLogAPI.Logout([.. Who(Player.serverUtcNow), .. Belongings()]);

    /// <summary>While the game quits, a controller that nobody has needed is not made any more.</summary>
    static object[] Who(DateTime time) =>
        [
            time,
            HVSDKController.Instance?.GetCountryCodeFromSession() ?? "",
            HVSDKController.Instance?.GetChannelTypeToString() ?? "0",
        ];

    static object[] Belongings() =>
        [
            Player.netPlayerData.userLevel,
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
