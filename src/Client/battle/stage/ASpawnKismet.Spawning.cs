/*
 * Carries out a spawn order in stages. SpawnGroups lets GetSpawnGroupId pick groups and draw
 * counts, and OnSpawnGroup turns each group into points. With a delay, the points go through the
 * OnDelaySpawnPoint task, which shows circles and counts down before it calls SpawnPoint;
 * otherwise SpawnPoint runs at once. SpawnPoint then branches by kind of point into a pooled
 * monster, an explosion or a projectile. Two things link the stages: IsUpdatePosition on a point,
 * which carries a position from circle to monster, and waitingSpawns, which holds back the end of
 * a wave.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.ASpawnTypeInfo;

namespace Kestrin.Client.Battle;

/// <summary>How a trigger or an event wants its monsters to come.</summary>
/// <param name="TriggerUniqueKey">Written into every monster.</param>
/// <param name="IsInitialize">The zone is being set up: no circles and no effects.</param>
/// <param name="Delay">Seconds of battle time between the start circles and the monsters.</param>
public sealed record SpawnOrder(
    int TriggerUniqueKey,
    bool IsInitialize,
    float Delay,
    SceneObject? StartCircle,
    Vector3 StartScale,
    SceneObject? EndCircle
);

/// <summary>Turns the wish of a trigger or an event into monsters and fired skills.</summary>
public partial class ASpawnKismet
{
    /// <summary>
    /// Collects the circles of the delayed groups, because OnDisabled cannot reach the local list
    /// that each task keeps.
    /// </summary>
    readonly List<SceneObject?> summonCircles = [];

    /// <summary>Groups whose summon circles are showing.</summary>
    int waitingSpawns;

    /// <summary>
    /// LeaveIfNobodyIsLeft reads this, so a trigger does not take an empty field for a beaten wave
    /// while a group is still due.
    /// </summary>
    internal bool IsSummoning => waitingSpawns > 0;

    /// <summary>Chooses among the groups and spawns the chosen ones.</summary>
    internal void SpawnGroups(ASpawnTypeInfo rule, int[] groupIDs, SpawnOrder order)
    {
        // Both lists are read by the same index. A group id of 0 marks an empty place and is
        // skipped here, since the chance and point-draw rules leave it in the list.
        GetSpawnGroupId(rule, groupIDs, out var groups, out var counts);
        for (var i = 0; i < groups.Count; i++)
            if (groups[i] != 0)
                OnSpawnGroup(groups[i], rule.spawnType, counts[i], order);
    }

    /// <summary>The groups to spawn, and at the same places how many points to draw in each.</summary>
    public void GetSpawnGroupId(
        ASpawnTypeInfo spawnTypeInfo,
        int[] inGroupList,
        out List<int> spawnGroupList,
        out List<int> spawnCount
    )
    {
        var type = spawnTypeInfo.spawnType;
        if (type is ESpawnGroupType.Normal or ESpawnGroupType.RandomGroup)
        {
            List<int> named = [.. inGroupList.Where(id => id != 0)];
            // Must come before the draw, which removes entries from the named list. With ids 3, 0,
            // 5, 7 and two groups to draw, this gives three zeros for two groups; the surplus is
            // never read, and these two rules ignore the count anyway.
            spawnCount = [.. new int[named.Count]];
            spawnGroupList =
                type == ESpawnGroupType.Normal ? named : ASpawnGroup.Draw(named, spawnTypeInfo.randomGroupSpawnCount);
            return;
        }
        spawnGroupList = [];
        spawnCount = [];
        // Zero ids stay in so that index i still matches the authored chances and counts. The roll
        // runs from 0 to 99: a chance of 30 passes on 0 to 29, 0 never passes and 100 always does.
        // RandomSpawn skips the roll and takes every group.
        for (var i = 0; i < inGroupList.Length; i++)
        {
            if (
                type == ESpawnGroupType.RandomExecute
                && Rng.Int(0, 100) >= spawnTypeInfo.randomExecuteValue.ElementAtOrDefault(i)
            )
                continue;
            spawnGroupList.Add(inGroupList[i]);
            spawnCount.Add(spawnTypeInfo.randomSpawnMonsterCount.ElementAtOrDefault(i));
        }
    }

    /// <summary>
    /// Searches the groups collected in OnCreated; if several live ones share an id, the first
    /// wins.
    /// </summary>
    public ASpawnGroup? FindSpawnGroup(int groupID) =>
        Array.Find(mobSpawnGroups, group => StageScript.IsLive(group) && group.groupID == groupID);

    public void OnSpawnGroup(int inSpawnGroupID, ESpawnGroupType processType, int randomCount, SpawnOrder order)
    {
        // An unknown group and a draw of no points both end here, before any circle or report.
        if (FindSpawnGroup(inSpawnGroupID)?.GetUseSpawnPoints(processType, randomCount) is not { Length: > 0 } points)
            return;
        // Clears the mark of the previous spawn. Without this, an undelayed monster would reuse
        // the old position instead of choosing a new one.
        foreach (var point in points)
            point?.IsUpdatePosition = false;
        if (order.Delay > 0)
            StartTask(OnDelaySpawnPoint(inSpawnGroupID, points, order));
        else
            SpawnPoint(inSpawnGroupID, points, order);
    }

    IEnumerator OnDelaySpawnPoint(int groupID, ASpawnPointBase?[] points, SpawnOrder order)
    {
        var circles = new List<SceneObject?>();
        foreach (var point in Usable(points))
        {
            // Asked for in any case: this fixes where the monster is going to stand.
            var position = point.GetSpawnPosition(true);
            if (order.StartCircle is not { } circle || order.IsInitialize || UGameplayInfo.instance == null)
                continue;
            var scale = point.GetScale(true) * circle.Transform.LocalScale * order.StartScale;
            circles.Add(UGameStatices.SpawnEffect(circle, StageScript.OverGround(position), point.GetRotation(true), scale));
        }
        // Registered before the first yield, so that a shutdown during the wait finds them.
        summonCircles.AddRange(circles);
        waitingSpawns++;
        // Counts down by battle time, one step per frame: a delay of 1 with steps of 0.25 waits
        // four frames.
        for (var left = order.Delay; left > 0; )
        {
            left -= StageScript.Delta;
            yield return null;
        }
        // Must drop before LeaveIfNobodyIsLeft is called, which does nothing while a group is
        // still summoning. With several delayed groups, only the last to arrive can therefore end
        // the wave. The call is needed when no monster came, as no death would follow.
        waitingSpawns--;
        circles.ForEach(World.Destroy);
        SpawnPoint(groupID, points, order);
        currentTriggerComp?.LeaveIfNobodyIsLeft();
    }

    /// <summary>The summoning ends with the director's object; its circles must not stay behind.</summary>
    public override void OnDisabled()
    {
        summonCircles.ForEach(World.Destroy);
        summonCircles.Clear();
        // A task cut off during its delay never reaches its own decrement, and IsSummoning would
        // stay true.
        waitingSpawns = 0;
    }

    /// <summary>
    /// Evaluated anew on each pass, so a point that was valid for its circle can still drop out at
    /// arrival, for instance when tile ownership has changed.
    /// </summary>
    static IEnumerable<ASpawnPointBase> Usable(ASpawnPointBase?[] points) =>
        points.OfType<ASpawnPointBase>().Where(point => StageScript.IsLive(point) && !point.IsInvalidData());

    public void SpawnPoint(int groupID, ASpawnPointBase?[] points, SpawnOrder order)
    {
        if (UInGamePlayerData.instance is { IsGameplayOver: true } && !Object.ActiveInHierarchy)
            return;
        OnMonsterSpawnGroup(groupID);
        foreach (var point in Usable(points))
            switch (point)
            {
                case ASpawnMonsterPoint monster:
                    SpawnPoint_Monster(monster, order);
                    break;
                case ASpawnFireAreaExplosionPoint explosion:
                    SpawnPoint_FireAreaExplosion(explosion);
                    break;
                case ASpawnFireProjectilePoint projectile:
                    SpawnPoint_FireProjectile(projectile);
                    break;
            }
    }

    void SpawnPoint_Monster(ASpawnMonsterPoint point, SpawnOrder order)
    {
        // After a delay the mark is set, and the position under the circle is reused; without one,
        // a position is chosen now.
        var position = point.GetSpawnPosition(!point.IsUpdatePosition);
        if (
            AMonsterSpawnPool.instance?.OnLoadSpawnMonster(point.levelMonsterTableID, position, point.Transform.Rotation)
            is not { } monster
        )
            return;
        monster.IsGhostMode = false;
        monster.spawnCountKey = spawnCountKey++;
        monster.triggerUniqueKey = order.TriggerUniqueKey;
        monster.IsCheckDeathAct = false;
        monster.RelationType = point.isEnableCustomRelationType
            ? point.customRelationType
            : UGameDefine.ERelationType.PlayerEnemy;
        if (monster.MyVuzuAI is UVuzuAI_Monster ai)
            PrepareAI(ai, point.searchArea);
        var battle = UGameplayInfo.instance;
        battle?.AddMonsterList(monster);
        // Written even when it is 0, because IsKeyAlive compares it to tell whether a reused
        // monster still answers to an earlier key.
        monster.spawnUniqueKey = point.monsterUniqueKey;
        if (point.monsterUniqueKey > 0)
            uniqueKeyMonsters.TryAdd(point.monsterUniqueKey, monster);
        if (order.IsInitialize || battle == null)
            return;
        ShowArrival(monster, order.EndCircle);
        ShowArrival(monster, battle.gameplayRes.spawnMonsterFXPrefab);
    }

    static void PrepareAI(UVuzuAI_Monster ai, float searchArea)
    {
        if (ai.AiCtrl is { } controller)
            controller.isPlayDeathAct = controller.isEndDeathAct = controller.isSkipDeathAct = false;
        // Zero leaves the AI's own ranges untouched; any other value goes to both the controller
        // and the AI.
        if (searchArea == 0)
            return;
        ai.AiCtrl?.searchArea = searchArea;
        ai.findEnemyRadius = searchArea;
    }

    /// <summary>
    /// The effect grows with the monster: a prefab scale of 2 on a monster of scale 1.5 gives 3.
    /// </summary>
    static void ShowArrival(AMonsterPawn monster, SceneObject? effect)
    {
        if (effect != null)
            UGameStatices.SpawnEffect(
                effect,
                StageScript.OverGround(monster.ActorPosition),
                monster.ActorRotation,
                effect.Transform.LocalScale * monster.ActorScale
            );
    }

    static void SpawnPoint_FireAreaExplosion(ASpawnFireAreaExplosionPoint point)
    {
        var position = point.GetSpawnPosition(!point.IsUpdatePosition);
        // Without a living monster under the key there is nobody to fire, and the point does
        // nothing.
        if (StageScript.FindLiving(point.monsterUniqueKey) is not { } owner || point.NotifyFireAreaExplosion is not { } notify)
            return;
        // The notify itself knows which of the custom values it is to use.
        notify.CustomSpawnPosition = position;
        notify.CustomSpawnRotation = point.GetRotation(true);
        notify.CustomSpawnScaleRate = point.customSpawnScaleRate;
        notify.CustomActiveSkillTableID = point.activeSkillTableID;
        notify.Notify(owner);
    }

    static void SpawnPoint_FireProjectile(ASpawnFireProjectilePoint point)
    {
        // Chooses a position at the moment of firing, even if the delay had already fixed one.
        var position = point.GetSpawnPosition(true);
        if (StageScript.FindLiving(point.monsterUniqueKey) is not { } owner || point.NotifyFireProjectile is not { } notify)
            return;
        // The custom values have to be in place before Notify, which is handed only the owner.
        notify.CustomSpawnPosition = position;
        notify.CustomSpawnRotation = point.Transform.LocalRotation;
        notify.CustomSpawnScaleRate = point.customSpawnScaleRate;
        notify.CustomActiveSkillTableID = point.activeSkillTableID;
        notify.Notify(owner);
    }
}
