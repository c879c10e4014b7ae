using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>The team whose editor has opened a hero's page, and what the server calls it.</summary>
public readonly record struct EditedTeam(UNetworkTeamData Team, eTeamType Type)
{
    public static EditedTeam Current
    {
        get
        {
            var account = Player.netPlayerData;
            return LobbyMenuData.Shared.editedTeamType is { } type && account.FindTeamData(type) is { } team
                ? new(team, type)
                : new(account.CurrStageTeamData, TeamUpdate.TypeOf(account.currStageTeamType));
        }
    }
}
