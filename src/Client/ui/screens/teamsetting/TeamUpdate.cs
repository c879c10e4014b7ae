using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>A change of one of the player's own teams. The account has it when the server has answered.</summary>
static class TeamUpdate
{
    public static void Send(
        UNetworkTeamData team,
        eTeamType type,
        Action<UNetworkTeamData> change,
        Action done,
        Action? refused = null
    )
    {
        var wanted = new UNetworkTeamData();
        wanted.SetUnits(team);
        change(wanted);
        var slots = ULocalPlayer.ConvertToServerTeamInfoData(wanted, type);
        // A place that has become empty is named, too.
        for (var slot = ETeamSlotType.TeamSlot_Leader; slot < ETeamSlotType.TeamSlot_Max; slot++)
            if (team[slot] != 0 && wanted[slot] == 0)
                slots.Add(new() { TeamType = (byte)type, TeamSlot = UNetworkUserData.ServerSlotOf(slot, type) });
        UGameProtocol.instance.REQ_UpdateTeamInfo(() => done(), () => refused?.Invoke(), slots, type);
    }

    public static eTeamType TypeOf(ETeamArray team) => team == ETeamArray.PVP ? eTeamType.PVP : (eTeamType)team;
}
