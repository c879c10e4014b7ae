/*
 * Adapts the stage battle to a raid by replacing how the team is read and how its heroes are made;
 * the rest runs as in a stage.
 */
using System.Numerics;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A stage battle for damage, with the raid's own team of six and without a friend's hero.</summary>
public class UGameplayInfo_RegionRaid : UGameplayInfo_Adventrue
{
    public override bool HasLargeParty => true;

    public override void OnEnterStage()
    {
        // Goes past the parent's version, which would set up the stage team and mark friend slots.
        BaseOnEnterState();
        var progress = Player.playerSceneData;
        var team = Player.netPlayerData.regionRaidTeamData;
        Player.gameplayBattleLog.high_regionraid_attack_damage = progress.regionRaidHighDamageScore;
        UInGamePlayerData.instance?.PostAwake(team, progress.firstStageSceneTableID);
        // An empty slot keeps its earlier level.
        for (var slot = 0; slot < (int)ETeamSlotType.TeamSlot_Max; slot++)
            if (Player.netPlayerData.FindUnitData(team[slot]) is { } hero)
                progress.ingameStartUnitLevel[slot] = hero.unitLevel;
        progress.CollectStageAbilityData(progress.firstStageSceneTableID, team);
    }

    public override ARemotePawn? PostAwake_Adventrue_CreateRemotePawn(
        Vector3 inPosition,
        Quaternion inRotation,
        long inUnitNo,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamSlot,
        string inObjectName
    )
    {
        // Looks only among the account's own units; a number that isn't found there gives no pawn.
        if (Player.netPlayerData.FindUnitData(inUnitNo) is not { } unit)
            return null;
        var visual = UGameStatices.GetUnitVisualTableIDWithNonUltimateOption(unit, Player.netPlayerData);
        return CreateRemotePawn(unit, visual, inPosition, inRotation, inSpawnType, inTeamSlot, inObjectName);
    }
}
