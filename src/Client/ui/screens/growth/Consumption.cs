using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Growth;

/// <summary>A consumed hero, with the numbers of the orbs and emblems that it wore when the request was sent.</summary>
public readonly record struct logSelectUnitData(UNetworkUnitData unitData, long[] equipOrbNoList, long[] equipEmblemNoList);

/// <summary>The heroes that a request consumes and the gold before it. It is taken when sending: the answer replaces all records.</summary>
public sealed class Consumption(List<UNetworkUnitData> heroes)
{
    public List<logSelectUnitData> logSelectUnitDataList { get; } =
        heroes.ConvertAll(hero => new logSelectUnitData(hero, [.. hero.EquipOrb], [.. hero.EquipEmblem]));
    public List<UNetworkUnitData> Heroes => heroes;
    public int OldGold { get; } = Player.playerWallet.GetUserReource(EWalletType.Gold);
    public List<long> UnitNos => heroes.ConvertAll(hero => hero.unitNo);

    /// <summary>Takes the heroes out of the wave teams that are saved on this device.</summary>
    public void LeaveSavedTeams() => UnitNos.ForEach(UIBaseCtrl.SaveLocalGoAndStopTeamEdit);
}
