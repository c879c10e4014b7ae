using Kestrin.Client.Pvp;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Opens the windows of versus that need values and that no screen opens.</summary>
public sealed class VersusBench : Component
{
    public PVPLeagueResultWindow leagueResult;
    public TacticsBuyConfirm buyConfirm;

    public void ShowLeagueResult() =>
        leagueResult.ShowLeagueResultWindow(ePvpLeagueType.GOLD_2, rank: 12, score: 1540, rewardCount: 200);

    public void OfferTactics() => buyConfirm.MakeContents(Tables.GetPVPTacticsInfoList()[^1]);
}
