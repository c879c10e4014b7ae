using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Something to pick up: it is thrown to the ground, rests a moment, flies to the hero who collects it, and takes effect.</summary>
public class ADropItem : Component
{
    /// <summary>The ground is looked for from so far above.</summary>
    const float GroundSearchHeight = 10;

    /// <summary>Seconds between its vanishing and its end.</summary>
    const float Afterlife = 0.5f;

    /// <summary>The throw: metres a second over the ground, and how far it goes.</summary>
    public float flySpeed = 6,
        minFallDistance = 3,
        maxFallDistance = 4;

    /// <summary>How steeply it rises and falls, for each metre of its way.</summary>
    public float startTensionRate = 2,
        endTensionRate = 1;

    /// <summary>Seconds of its rest, and of its flight to the hero.</summary>
    public float landedWaitTime = 0.2f,
        moveTime = 0.4f;

    UTable_MonsterDrop? dropItemTable;
    SphereCollider? myCollider;
    Vector3 startPosition,
        endPosition,
        startDegree,
        endDegree;
    float curveTime,
        flowCurveTime,
        remainingWaitTime,
        flowMoveTime;
    Action? updateDelegate;
    bool isApplyDropItem;

    protected ARemotePawn? targetPawn { get; private set; }

    /// <summary>Where its flight ends.</summary>
    protected Vector3 destTargetPos { get; private set; }

    float Radius => myCollider?.Radius ?? 0.5f;
    bool HasCollector => targetPawn.Lives() && !targetPawn.IsDeath;

    /// <summary>Nothing without the row, or when its template is missing or no drop.</summary>
    public static ADropItem? Throw(UTable_MonsterDrop? row, Vector3 position, Quaternion rotation, ARemotePawn? collector)
    {
        if (row == null || UGameStatices.IsNullString(row.drop_item_prefeb))
            return null;
        if (Templates.Find(row.drop_item_prefeb) is not { } template)
        {
            Log.ErrorOnce($"The template {row.drop_item_prefeb} of a drop is missing");
            return null;
        }
        var thrown = World.Copy(template, null, position, rotation);
        if (thrown.Get<ADropItem>() is { } drop && drop.InitDropItem(collector, row))
            return drop;
        World.Destroy(thrown);
        return null;
    }

    public override void OnCreated()
    {
        myCollider = Get<SphereCollider>();
        myCollider?.IsTrigger = true;
        myCollider?.Enabled = false;
    }

    public override void OnDestroyed()
    {
        dropItemTable = null;
        myCollider = null;
        targetPawn = null;
    }

    public virtual bool InitDropItem(ARemotePawn? inTargetPawn, UTable_MonsterDrop? inTable)
    {
        targetPawn = inTargetPawn;
        dropItemTable = inTable;
        if (inTable == null)
            return false;

        var direction = Vectors.Unit(Vector3.Transform(Vector3.UnitZ, Rng.Rotation()).Flat());
        var distance = Rng.Float(minFallDistance, maxFallDistance);
        startPosition = Transform.Position;
        endPosition = startPosition + direction * distance;
        var above = endPosition + Vector3.UnitY * GroundSearchHeight;
        if (UGameStatices.RaycastBestBaseCollider(above, -Vector3.UnitY, float.PositiveInfinity, out var ground))
            endPosition = ground.Point + Vector3.UnitY * Radius;

        var length = Vector3.Distance(startPosition, endPosition);
        startDegree = Vector3.UnitY * (length * startTensionRate);
        endDegree = Vector3.UnitY * (-length * endTensionRate);
        flowCurveTime = 0;
        curveTime = distance / flySpeed;
        remainingWaitTime = landedWaitTime;

        if (!UGameStatices.IsNullString(inTable.effect) && Templates.Find(inTable.effect) is { } effect)
            UGameStatices.SpawnAttachEffect(effect, Object, "", Vector3.Zero, Quaternion.Identity, effect.Transform.LocalScale);
        updateDelegate = Delegate_Drop;
        return true;
    }

    public override void OnFrame()
    {
        if (targetPawn.Lives())
        {
            if (FindGoal(targetPawn) is not { } goal)
                return;
            destTargetPos = goal;
            updateDelegate?.Invoke();
        }
        if (!HasCollector)
            Vanish();
    }

    /// <summary>Where it is to fly; without a place it stays as it is.</summary>
    protected virtual Vector3? FindGoal(ARemotePawn collector) => collector.ActorCenterPosition;

    protected virtual void Delegate_Drop()
    {
        flowCurveTime += (float)Clock.Delta;
        var hasLanded = flowCurveTime >= curveTime;
        if (hasLanded)
            Rest();
        var share = hasLanded ? 1 : flowCurveTime / curveTime;
        Transform.Position = UGameStatices.CubicInterp(startPosition, startDegree, endPosition, endDegree, share);
    }

    protected void Rest()
    {
        updateDelegate = Delegate_Wait;
        myCollider?.Enabled = true;
    }

    protected virtual void Delegate_Wait()
    {
        remainingWaitTime -= (float)Clock.Delta;
        if (remainingWaitTime >= 0)
            return;
        updateDelegate = Delegate_Move;
        startPosition = Transform.Position;
    }

    protected virtual void Delegate_Move()
    {
        if (!HasCollector)
            return;
        flowMoveTime += (float)Clock.Delta;
        Transform.Position = Vectors.Lerp(startPosition, destTargetPos, moveTime > 0 ? flowMoveTime / moveTime : 1);
        TraceOverlap();
    }

    protected virtual void TraceOverlap()
    {
        if (Vector3.Distance(Transform.Position, destTargetPos) >= Radius)
            return;
        DestroyApplyDrop();
        updateDelegate = null;
        Vanish();
    }

    /// <summary>Takes effect now, wherever it is, so that nothing is lost when the party leaves the zone. Only once.</summary>
    public void DestroyApplyDrop()
    {
        if (isApplyDropItem || !HasCollector || dropItemTable == null)
            return;
        isApplyDropItem = true;
        targetPawn?.ApplyDropItemEfficacy(dropItemTable);
    }

    void Vanish()
    {
        Object.SetActive(false);
        World.Destroy(Object, Afterlife);
    }
}

/// <summary>Flies to the hero's body, as a drop does unless it knows better.</summary>
public sealed class ADropItem_HP : ADropItem;

/// <summary>
/// Doesn't fall: it hovers where it appeared and then flies into the chain gauge on the screen, or to the hero while the party has
/// no tag hero and so no gauge.
/// </summary>
public sealed class ADropItem_ChainGauge : ADropItem
{
    const float DistanceFromCamera = 10;

    public override bool InitDropItem(ARemotePawn? inTargetPawn, UTable_MonsterDrop? inTable)
    {
        if (!base.InitDropItem(inTargetPawn, inTable))
            return false;
        Rest();
        return true;
    }

    protected override Vector3? FindGoal(ARemotePawn collector)
    {
        var gauge = collector.LeaderPawnForRemote?.ChainGaugeUI.Alive();
        if (gauge is { IsDisableChainGauge: true })
            return base.FindGoal(collector);
        if (
            gauge?.progressBar is not { } bar
            || UGameplayInfo.instance is not { uiMainCamera: { } ui, localCamera.WorldCamera: { } world }
        )
            return null;
        var onScreen = world.ViewportToScreen(ui.WorldToViewport(bar.Transform.Position));
        return world.ScreenRay(new Vector2(onScreen.X, onScreen.Y)).At(DistanceFromCamera);
    }
}
