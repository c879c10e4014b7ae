/*
 * Reports each claimed achievement as a Mission event and then the rubies. The amounts are read
 * once when the object is made and again in Send, which reports both and their difference, so Send
 * belongs after the wallet has been updated.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The game events of claimed achievements. It is made before the request, and so knows what the player had then.</summary>
public sealed class ClaimReport
{
    readonly Dictionary<string, int> before = Belongings();

    public void Send(AchieveRewardRes answer)
    {
        // OfType drops the nulls of achievements that have no row in the table.
        foreach (
            var row in answer.listRewardAchieve.Select(paid => Tables.GetAchieveTable(paid.achieveId)).OfType<UTable_Achieve>()
        )
        {
            var report = new JsonMap
            {
                ["MissionIdx"] = $"{row.achieve_group_id}-{row.id}",
                ["RewardList"] = RewardList(answer.dicRewards.GetValueOrDefault(row.id) ?? []),
                ["TopClear"] = Progress.GetFarAwayWorldMapStage(),
            };
            // The change is that of the whole answer, so two achievements in it report the same
            // amounts. Gold of 100 before and 150 now gives GetGold 50, BefGold 100 and MyGold
            // 150.
            foreach (var (what, now) in Belongings())
            {
                report[$"Get{what}"] = now - before[what];
                report[$"Bef{what}"] = before[what];
                report[$"My{what}"] = now;
            }
            KestrinLogAPI.Mission(report);
        }
        AccountReports.Rubies();
    }

    /// <summary>By their names in the game's events.</summary>
    static Dictionary<string, int> Belongings()
    {
        var wallet = Player.playerWallet;
        // These keys must be spelled like the signed amounts of KestrinLogAPI.Mission, or its
        // values count as missing.
        return new()
        {
            ["Stamina_Adventure"] = wallet.GetStaminaCount(EStaminaType.Stamina_Stage),
            ["Stamina_Pvp"] = wallet.GetStaminaCount(EStaminaType.Stamina_PVP),
            ["Stamina_Infinite"] = wallet.GetStaminaCount(EStaminaType.Stamina_Tower),
            ["Stamina_SpecialPvP"] = wallet.GetStaminaCount(EStaminaType.StaminaSpecialPVP),
            ["Gold"] = wallet.GetUserReource(EWalletType.Gold),
            ["Ruby"] = wallet.GetUserReource(EWalletType.Cash),
            ["HonorPoint"] = wallet.GetUserReource(EWalletType.Honor),
            ["FriendshipPoint"] = wallet.GetUserReource(EWalletType.FriendShip),
            ["DragonCrystal"] = wallet.GetUserReource(EWalletType.DragonCrystal),
        };
    }
}
