using Kestrin.Data;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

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
        if (ReasonToKeep(team, type) is { } reason)
        {
            UISystemDialog.ShowSlideMessage(reason);
            refused?.Invoke();
            return;
        }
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

    /// <summary>
    /// A war team that fights or keeps watch stays as it is. The island would keep a hero who was taken out, and no other team or
    /// screen could use it.
    /// </summary>
    static EStrID? ReasonToKeep(UNetworkTeamData team, eTeamType type)
    {
        if (type is < eTeamType.GUILD_DOMINATION_TEAM_1 or > eTeamType.GUILD_DOMINATION_TEAM_6)
            return null;
        var heroes = team.AllUnitNos.Select(Player.netPlayerData.FindUnitData).OfType<UNetworkUnitData>().ToList();
        return heroes.Exists(hero => hero.isGuildDominionBattle) ? EStrID.Change_Team_Fail_Has_Battle_Unit
            : heroes.Exists(hero => hero.isGuildDominionDefense) ? EStrID.Change_Team_Fail_Has_Deployment_Unit
            : null;
    }

    public static eTeamType TypeOf(ETeamArray team) => team == ETeamArray.PVP ? eTeamType.PVP : (eTeamType)team;
}
