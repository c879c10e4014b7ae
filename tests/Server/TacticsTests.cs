/*
 * Plays two accounts on one server to check that a friend match shows the challenger the tactics
 * its opponent saved for the defence team.
 */
using Kestrin.Data;

namespace Kestrin.Server.Tests;

public sealed class TacticsTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void OpponentsGetTheTacticsOfTheDefenceTeam()
    {
        var ada = server.LogIn();
        var ben = server.LogIn("Ben");
        var leader = new _TEAM_INFO { UnitNo = ben.Load()._listUnitInfo[0]._nUnitNo };
        ben.Ask<UpdateTeamInfoRes>(new UpdateTeamInfoReq { teamType = eTeamType.PVP_DEFENSE, updateTeam = [leader] });
        // Each team's tactics carry its own name as text, so an answer with those of `PVP` would
        // differ in both id and text.
        foreach (var team in (eTeamType[])[eTeamType.PVP_DEFENSE, eTeamType.PVP])
            ben.Ask<SaveStrategyRes>(new SaveStrategyReq { StrategyId = (byte)team, StrategyInfo = $"{team}" });

        var tactics = ada.Ask<PvpFriendMatchRes>(new PvpFriendMatchReq { targetUserNo = ben.UserNo }).opponentTeamStrategy;
        Assert.Equal(((byte)eTeamType.PVP_DEFENSE, "PVP_DEFENSE"), (tactics.StrategyId, tactics.StrategyInfo));
    }
}
