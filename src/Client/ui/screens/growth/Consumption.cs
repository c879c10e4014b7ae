using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Growth;

/// <summary>The heroes that a request consumes and the gold before it. It is taken when sending: the answer replaces all records.</summary>
public sealed class Consumption(List<UNetworkUnitData> heroes)
{
    public List<UNetworkUnitData> Heroes { get; } = heroes;
    public int OldGold { get; } = Player.playerWallet.GetUserReource(EWalletType.Gold);
    public List<long> UnitNos => Heroes.ConvertAll(hero => hero.unitNo);

    /// <summary>Takes the heroes out of the wave teams that are saved on this device.</summary>
    public void LeaveSavedTeams() => UnitNos.ForEach(UIBaseCtrl.SaveLocalGoAndStopTeamEdit);
}
