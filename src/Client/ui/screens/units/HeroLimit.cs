using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Units;

/// <summary>Why a hero can't go into the battle that the present screen prepares.</summary>
static class HeroLimit
{
    const int Attacked = TextKey.Attack_Limit,
        InBattle = TextKey.During_Battle,
        Defending = TextKey.During_Deployment,
        RaidedToday = TextKey.Use_Limit;

    /// <summary>Empty when nothing stands against it.</summary>
    public static string TextOf(UNetworkUnitData unit) => IdOf(unit) is var id and not 0 ? Tables.GetGameStringTableText(id) : "";

    static int IdOf(UNetworkUnitData unit) =>
        Player.loadingToNextSceneMode switch
        {
            ESceneModeType.Scene_GuildDominionField => UGameStatices.IsGuildDominionLimitUnit(unit) ? Attacked
            : unit.isGuildDominionBattle ? InBattle
            : unit.isGuildDominionDefense ? Defending
            : 0,
            ESceneModeType.Scene_GuildIntermission => IsRaidedToday(unit) ? RaidedToday : 0,
            _ => 0,
        };

    public static bool IsRaidedToday(UNetworkUnitData unit)
    {
        var player = Player;
        return unit.raidUseDay != DateTime.MinValue
            && player.GetServerUtcTimeToNow(unit.raidUseDay).Date == player.GetNowTime().Date;
    }
}
