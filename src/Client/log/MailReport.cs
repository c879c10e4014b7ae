using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Reports received mail, with what the account had before and has now.</summary>
static class MailReport
{
    /// <summary>What the account has at this moment, in the report's order.</summary>
    public static int?[] Amounts()
    {
        var wallet = Player.playerWallet;
        return
        [
            wallet.GetStaminaCount(EStaminaType.Stamina_Stage),
            wallet.GetStaminaCount(EStaminaType.Stamina_PVP),
            wallet.GetStaminaCount(EStaminaType.Stamina_Tower),
            wallet.GetUserReource(EWalletType.Gold),
            wallet.GetUserReource(EWalletType.Cash),
            wallet.GetUserReource(EWalletType.Honor),
            wallet.GetUserReource(EWalletType.FriendShip),
            wallet.GetStaminaCount(EStaminaType.StaminaSpecialPVP),
            wallet.GetUserReource(EWalletType.Mileage),
            wallet.GetUserReource(EWalletType.DragonCrystal),
            Player.netPlayerData.GetCollectItemInfoCount((int)EItemID.OrbOptionChangeTicket),
        ];
    }

    /// <param name="has">An empty entry when nothing is known of it now.</param>
    public static void Write(UNetworkMailData mail, int?[] had, int?[] has)
    {
        var kind = Tables.GetItemTable(mail.mailItemID) is { } item ? $"{(int)item.type}-" : "";
        var text =
            $"{mail.mailNo}-{mail.fromUserNo}-{NetGlobalData.Suid}-{(int)mail.mailCategory}-{(int)mail.mailReceiveType}-"
            + $"{(int)mail.mailItemType}-{kind}{mail.mailItemID}-{mail.mailItemCount}-{mail.mailItemOption}-{mail.mailTitle}";
        KestrinLogAPI.MailBox([
            text,
            .. had.Zip(has)
                .SelectMany(amount => new object[] { amount.Second - amount.First ?? 0, amount.First ?? 0, amount.Second ?? 0 }),
        ]);
    }
}
