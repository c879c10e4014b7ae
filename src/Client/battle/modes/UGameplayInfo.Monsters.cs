using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The monsters that live in the scene, and what pawns, the script and the HUD ask about the scene.</summary>
public partial class UGameplayInfo
{
    const float FarthestEnemy = 9999;

    /// <summary>
    /// In the order in which they came. Each change makes a new array, so one that was read can be walked while monsters die, and
    /// reading costs nothing.
    /// </summary>
    public AMonsterPawn[] SceneSpawnMonsters { get; private set; } = [];
    public ABossMonsterPawn[] SceneSpawnBoss { get; private set; } = [];

    /// <summary>Agents that stand in the scene from its beginning; what one of them can walk to counts as reachable.</summary>
    public NavAgent[] Observers { get; set; } = [];

    /// <summary>False for one that is listed already.</summary>
    public virtual bool AddMonsterList(AMonsterPawn? inMonster)
    {
        if (!inMonster.Lives() || SceneSpawnMonsters.Contains(inMonster))
            return false;
        SceneSpawnMonsters = [.. SceneSpawnMonsters, inMonster];
        if (inMonster is ABossMonsterPawn { IsBossMonster: true } boss)
            SceneSpawnBoss = [.. SceneSpawnBoss, boss];
        return true;
    }

    public virtual bool DeleteMonsterList(AMonsterPawn? inMonster)
    {
        if (inMonster == null)
            return false;
        SceneSpawnMonsters = Array.FindAll(SceneSpawnMonsters, other => other != inMonster);
        if (inMonster is ABossMonsterPawn)
            SceneSpawnBoss = Array.FindAll(SceneSpawnBoss, other => other != inMonster);
        UpdateMonsterDelete(inMonster);
        return true;
    }

    /// <summary>A monster has left the list.</summary>
    public virtual void UpdateMonsterDelete(AMonsterPawn inMonster) { }

    /// <summary>The nearest on the ground that can be fought.</summary>
    public virtual AMonsterPawn? FindBestEnemy(Vector3 inPosition)
    {
        AMonsterPawn? best = null;
        var bestDistance = FarthestEnemy;
        foreach (var monster in SceneSpawnMonsters)
        {
            if (!monster.Lives() || monster.IsDeath || monster.IsGhostMode)
                continue;
            var distance = UGameStatices.GetDistance2D(inPosition, monster.ActorPosition);
            if (distance >= bestDistance)
                continue;
            best = monster;
            bestDistance = distance;
        }
        return best;
    }

    /// <summary>The first one that is fighting already.</summary>
    public AMonsterPawn? FindMonsterAtRemoteEnemy() =>
        Array.Find(SceneSpawnMonsters, static monster => monster.GetEnemy() != null);

    /// <summary>They die as from a blow, the last one first.</summary>
    public virtual void OnAllKillMonster(bool isKillBoss, bool isIgnoreGameOver)
    {
        var monsters = SceneSpawnMonsters;
        for (var i = monsters.Length - 1; i >= 0; i--)
        {
            var monster = monsters[i];
            // One death may take others with it.
            if (!SceneSpawnMonsters.Contains(monster) || monster.IsBossMonster && !isKillBoss)
                continue;
            monster.IsGhostMode = false;
            monster.IsGod = false;
            monster.SubtractHealthPoint(monster.MyActorStat?.Union_HealthPointMax ?? 0, isIgnoreGameOver, true);
        }
    }

    public bool IsReachedNavPositionToObserver(Vector3 inPosition)
    {
        foreach (var observer in Observers)
            if (observer.Lives() && observer.IsOnMesh && !observer.Ray(inPosition, out _))
                return true;
        return false;
    }

    /// <summary>An effect on a bone, as large as suits the pawn.</summary>
    public SceneObject? ShowUnitEffect(APawn inTarget, SceneObject? inEffectPrefab, string inEffectBoneName)
    {
        if (!inEffectPrefab.Lives())
            return null;
        var scale = inEffectPrefab.Transform.LocalScale * inTarget.ActorScale * (inTarget.UnitVisualTable?.attach_scale ?? 1);
        return UGameStatices.SpawnAttachEffect(
            inEffectPrefab,
            inTarget.Object,
            inEffectBoneName,
            Vector3.Zero,
            Quaternion.Identity,
            scale
        );
    }

    /// <summary>A monster shows its weak moment: the HUD marks the skills that can break it.</summary>
    public void CheckWeakBreakSkillType(AMonsterPawn inMobPawn)
    {
        for (var slot = ETeamSlotType.TeamSlot_Leader; slot <= ETeamSlotType.TeamSlot_Secondary_4; slot++)
            if (GetLocalRemotePawn(slot) is { IsDeath: false } hero)
                gameplayHUD?.PlayerSkillHUDs[(int)slot].Alive()?.CheckWeakBreakTypeSkill(hero, inMobPawn);
    }
}
