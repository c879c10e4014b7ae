/*
 * Gathers what a battle's loading has to bring in beforehand. The hero methods give pairs of a
 * unit's table ID and the table ID of its look, read from the player's current state, so the team
 * and the stage must be chosen before they are called. Saved teams go through OwnTeam or Team,
 * which turn unit numbers into such pairs. The monster methods instead hand scene IDs to the
 * loading page and return its task.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>Who is loaded before a battle's scene: heroes with their looks, and monsters. <see cref="BattleKind"/> chooses.</summary>
static class ScenePreloads
{
    /// <summary>The stages from which the festival draws its waves.</summary>
    const int WaveEventGroup = 600000;

    static UNetworkPlayerData Own => Player.netPlayerData;

    // --- heroes ---

    public static IEnumerable<(int, int)> StageTeam() => [.. OwnTeam(Own.CurrStageTeamData), .. JoinedFriend()];

    /// <summary>
    /// Story heroes have no saved unit, so the ID serves as its own look: 0, 101, 102 gives (101,
    /// 101) and (102, 102). Without a table row there are none.
    /// </summary>
    public static IEnumerable<(int, int)> StoryHeroes() =>
        Tables
            .GetChronicleSceneInfoTable(Player.playerSceneData.chronicleSceneInfoTableID)
            ?.GetChronicleUnitIDs()
            .Where(id => id != 0)
            .Select(id => (id, id))
        ?? [];

    public static IEnumerable<(int, int)> VersusTeams() =>
        [
            .. OwnTeam(UGameplayInfo_PVP.SpecialLeague == null ? UGameplayInfo_PVP.AttackTeam : Own.CurrSpecialPVPTeamData),
            .. Team(Player.netOtherPVPUserData, UGameplayInfo_PVP.DefenceTeam),
        ];

    public static IEnumerable<(int, int)> PreviewedHero() =>
        [(Player.playerSceneData.skillPreviewUnitTableID, Player.playerSceneData.skillPreviewUnitTableID)];

    /// <summary>
    /// An index without a team gives null, which OwnTeam turns into no heroes.
    /// </summary>
    public static IEnumerable<(int, int)> WaveTeam() =>
        OwnTeam(Player.goAndStopEnterTeamDic.GetValueOrDefault(Player.goAndStopcurrentTeamIndex));

    public static IEnumerable<(int, int)> RegionRaidTeam() => OwnTeam(Own.regionRaidTeamData);

    public static IEnumerable<(int, int)> WarTeams() =>
        [
            .. OwnTeam(Own.CurrGuildDominionTeamData, checkNonUltimate: false),
            .. Player.playerGuildDominionData.enemyUserDataDic.Values.SelectMany(enemy =>
                Team(enemy, enemy.CurrGuildDominionTeamData)
            ),
        ];

    /// <summary>
    /// Numbers without a unit are skipped, and a null team is empty. The query runs only when it is
    /// enumerated, and looks the units up then.
    /// </summary>
    static IEnumerable<(int, int)> OwnTeam(UNetworkTeamData? team, bool checkNonUltimate = true) =>
        from no in team?.AllUnitNos ?? []
        let unit = Own.FindUnitData(no)
        where unit != null
        select (unit.unitTableID, UGameStatices.GetUnitVisualTableID(unit, checkNonUltimate));

    /// <summary>
    /// Unit numbers are looked up in their owner's data, so the owner must belong to the team.
    /// Unlike in OwnTeam, the team must not be null.
    /// </summary>
    static IEnumerable<(int, int)> Team(UNetworkUserData owner, UNetworkTeamData team) =>
        from no in team.AllUnitNos
        let unit = owner.FindUnitData(no)
        where unit != null
        select (unit.unitTableID, UGameStatices.GetUnitVisualTableID(unit, owner));

    /// <summary>
    /// Gives one pair at most. The friend list comes first, then the experience friend; a unit with
    /// table ID 0 counts as none.
    /// </summary>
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

    // --- monsters ---

    /// <summary>The stage's zones, from the first one on.</summary>
    public static int[] Zones => UTable_StageScene.GetLinkSceneIDs(Player.playerSceneData.firstStageSceneTableID);

    public static IEnumerator StageMonsters(GameLoadingPage page) => page.GetSpawnLevelMonsterIDForSceneIDs(Zones);

    public static IEnumerator WaveMonsters(GameLoadingPage page) =>
        page.GetSpawnLevelMonsterIDForSceneIDs(Tables.GetThemaGroupTable(WaveEventGroup)?.GetThemaGroupSceneIDs() ?? []);

    /// <summary>
    /// Still runs the page's task, with an empty list, so callers can wait for it as for the
    /// others.
    /// </summary>
    public static IEnumerator NoMonsters(GameLoadingPage page) => page.GetSpawnLevelMonsterIDForSceneIDs([]);
}
