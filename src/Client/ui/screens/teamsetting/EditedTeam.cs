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
            var data = LobbyMenuData.Shared;
            if (
                Player.playerSceneData.adventureType == EAdventureType.RegionRaidMode
                && data.regionRaidView == REGION_RAID_VIEW.TeamSetting
            )
                return new(account.regionRaidTeamData, eTeamType.DRAGON_RAID_1);
            if (data.CurrentPVPPageType == EPVPPageType.TeamSetting && Pvp.PvpParts.LoadedLobby?.pvpTeamSetting is { } versus)
                return new(Player.GetTeamDataFromType(versus.CurrentSelectTeam), versus.CurrentSelectTeam);
            if (data.CurrentGuildDominionViewType is VIEW_TYPE.TeamSetting_Attack or VIEW_TYPE.TeamSetting_Defense)
                return new(account.CurrGuildDominionTeamData, account.CurrGuildDominionTeamType);
            return new(account.CurrStageTeamData, TeamUpdate.TypeOf(account.currStageTeamType));
        }
    }
}
