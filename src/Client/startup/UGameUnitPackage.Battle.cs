using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>Turns a fresh copy of a unit into a hero or a monster of the battle. Its phases are for the caller to send.</summary>
public sealed partial class UGameUnitPackage
{
    /// <summary>Set on a template that brings its battle components along.</summary>
    public bool IsBuildComplete;

    /// <summary>False, and nothing changed, for a unit that the tables don't know.</summary>
    public bool BuildRemotePawn(
        UNetworkUnitData? inUnitData,
        int inUnitVisualTableID,
        ESpawnActorType inSpawnType,
        ETeamSlotType inTeamType
    )
    {
        if (inUnitData == null)
            return false;
        if (IsBuildComplete)
            return true;
        if (
            Tables.GetUnitTable(inUnitData.unitTableID) == null
            || Tables.GetUnitVisualTable(inUnitVisualTableID) is not { } visual
        )
            return false;

        var isLeader = inTeamType == ETeamSlotType.TeamSlot_Leader;
        Transform.LocalScale = new Vector3(visual.game_scale);
        Object.Add<NavAgent>();
        var hero = isLeader ? Object.Add<ARemoteLeaderPawn>() : Object.Add<ARemotePawn>();
        hero.StaticVar(inUnitData, inUnitVisualTableID, inSpawnType, inTeamType);
        Object.Add<UVuzuAI_Remote>();
        Object.Add(isLeader ? typeof(UInputNavMovement) : typeof(UNavMovement));
        if (hero.IsTagRemote)
            Object.Add<UTagRemoteController>();
        UGameplayInfo.instance?.StaticVar_AddRemotePawn(hero);
        return true;
    }

    /// <summary>False, and nothing changed, for a monster or a grade that the tables don't know.</summary>
    public bool BuildMonsterPawn(int inMobTableID, ESpawnActorType inType)
    {
        if (Tables.GetMonsterTable(inMobTableID) is not { } row || Tables.GetUnitTable(row.unit_id) == null)
            return false;
        var pawnClass = row.monster_grade switch
        {
            EMonsterGradeType.Normal or EMonsterGradeType.Elite or EMonsterGradeType.Gimmick => typeof(AMonsterPawn),
            EMonsterGradeType.Boss => typeof(ABossMonsterPawn),
            EMonsterGradeType.Gigantes => typeof(AGigantesMonsterPawn),
            _ => null,
        };
        if (pawnClass == null)
            return false;

        Transform.LocalScale = new Vector3(row.scale);
        Object.Add<NavAgent>();
        ((AMonsterPawn)Object.Add(pawnClass)).StaticVar(row.unit_id, inMobTableID, inType);
        Object.Add(row.monster_grade == EMonsterGradeType.Gigantes ? typeof(UVuzuAI_GigantesMonster) : typeof(UVuzuAI_Monster));
        Object.Add<UNavMovement>();
        return true;
    }
}
