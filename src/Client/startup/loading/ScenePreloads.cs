using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The heroes to preload for a scene, by its mode.</summary>
static class ScenePreloads
{
    static UNetworkPlayerData Own => Player.netPlayerData;

    /// <summary>Heroes and their looks.</summary>
    public static IEnumerable<(int Unit, int Visual)> Heroes(ESceneModeType mode) =>
        mode switch
        {
            ESceneModeType.Scene_InGameTutorial or ESceneModeType.Scene_InGameStage or ESceneModeType.Scene_InGameInfinityTower =>
                [.. OwnTeam(Own.CurrStageTeamData), .. JoinedFriend()],
            ESceneModeType.Scene_InGameChronicle => Tables
                .GetChronicleSceneInfoTable(Player.playerSceneData.chronicleSceneInfoTableID)
                ?.GetChronicleUnitIDs()
                .Where(id => id != 0)
                .Select(id => (id, id))
                ?? [],
            ESceneModeType.Scene_InGamePVP => Player.selectSpecialPVPTable is { } league && league.IsSpecialPVP()
                ?
                [
                    .. OwnTeam(Own.CurrSpecialPVPTeamData),
                    .. Team(
                        Player.netOtherPVPUserData,
                        Player.netOtherPVPUserData.GetSpecialPVPDefenseTeam(league.sp_league_number - 1)
                    ),
                ]
                :
                [
                    .. OwnTeam(Battle.UGameplayInfo_PVP.AttackTeam),
                    .. Team(Player.netOtherPVPUserData, Player.netOtherPVPUserData.pvpDefenseTeamData),
                ],
            ESceneModeType.Scene_InGameSkillPreview =>
            [
                (Player.playerSceneData.skillPreviewUnitTableID, Player.playerSceneData.skillPreviewUnitTableID),
            ],
            ESceneModeType.Scene_InGameGoAndStop => OwnTeam(
                Player.goAndStopEnterTeamDic.GetValueOrDefault(Player.goAndStopcurrentTeamIndex)
            ),
            ESceneModeType.Scene_IngameRegionRaid => OwnTeam(Own.regionRaidTeamData),
            ESceneModeType.Scene_InGameGuildDominion =>
            [
                .. OwnTeam(Own.CurrGuildDominionTeamData, checkNonUltimate: false),
                .. Player.playerGuildDominionData.enemyUserDataDic.Values.SelectMany(enemy =>
                    Team(enemy, enemy.CurrGuildDominionTeamData)
                ),
            ],
            _ => [],
        };

    static IEnumerable<(int, int)> OwnTeam(UNetworkTeamData? team, bool checkNonUltimate = true) =>
        from no in team?.AllUnitNos ?? []
        let unit = Own.FindUnitData(no)
        where unit != null
        select (unit.unitTableID, UGameStatices.GetUnitVisualTableID(unit, checkNonUltimate));

    static IEnumerable<(int, int)> Team(UNetworkUserData owner, UNetworkTeamData team) =>
        from no in team.AllUnitNos
        let unit = owner.FindUnitData(no)
        where unit != null
        select (unit.unitTableID, UGameStatices.GetUnitVisualTableID(unit, owner));

    static IEnumerable<(int, int)> JoinedFriend()
    {
        var joined = Player.joinFriendUnitData;
        var friends = Player.friendDataManage;
        if (
            joined.IsValid()
            && (friends.FindFriendUserNo(joined.friendUserNo) ?? friends.GetExperienceFriendData()) is { } friend
            && friend.FindUnitData(joined.friendUnitNo) is { unitTableID: not 0 } unit
        )
            yield return (unit.unitTableID, UGameStatices.GetUnitVisualTableID(unit, friend));
    }
}
