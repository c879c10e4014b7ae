using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Growth;

/// <summary>Reports who went on shore leave for whom. Records of heroes are those from before the request.</summary>
public static class GrowthLog
{
    /// <summary>How heroes go, as the records count it.</summary>
    public enum Way
    {
        Taught = 1,
    }

    static int Gold => Player.playerWallet.GetUserReource(EWalletType.Gold);
    static string Channel => HVSDKController.Instance.GetChannelTypeToString();
    static string Level => $"{Player.netPlayerData.userLevel}";
    static int TopClear => Player.playerSceneData.GetFarAwayWorldMapStage();

    public static string Of(IEnumerable<UNetworkUnitData> heroes) =>
        string.Join(',', heroes.Select(hero => $"{hero.unitNo}-{hero.unitTableID}-{hero.unitGrade}-{hero.unitLevel}"));

    /// <param name="expBonus">0 as promised, 1 good, 2 great.</param>
    public static void Reinforced(
        UNetworkUnitData before,
        UNetworkUnitData after,
        List<UNetworkUnitData> taught,
        int expBonus,
        int oldGold
    )
    {
        KestrinLogAPI.CharacterUpgragde(
            Player.GetNowTime(),
            Channel,
            Level,
            before.unitNo,
            before.unitTableID,
            $"{after.unitLevel}",
            $"{after.unitGrade}",
            Of(taught),
            $"{expBonus}",
            after.unitExp - before.unitExp,
            oldGold - Gold,
            oldGold,
            Gold,
            TopClear
        );
        Gone(taught, Way.Taught, orbWay: 3, oldGold);
    }

    /// <param name="orbWay">How what they wore goes: 2 sold, 3 reinforced, 4 class-up, 5 skill.</param>
    public static void Gone(List<UNetworkUnitData> heroes, Way way, int orbWay, int oldGold)
    {
        KestrinLogAPI.CharacterDelete(Player.GetNowTime(), Channel, Level, $"{(int)way}", Of(heroes), TopClear);
        foreach (var hero in heroes)
        {
            var worn = string.Join(
                ", ",
                hero.EquipOrb.Concat(hero.EquipEmblem)
                    .Select((item, slot) => (item, slot))
                    .Where(at => at.item != 0)
                    .Select(at => $"{at.slot + 1}-{at.item}")
            );
            if (worn.Length > 0)
                KestrinLogAPI.OrbDelete(
                    Player.GetNowTime(),
                    Channel,
                    $"{orbWay}",
                    Level,
                    worn,
                    hero.unitNo,
                    hero.unitTableID,
                    oldGold - Gold,
                    oldGold,
                    Gold,
                    TopClear
                );
        }
    }
}
