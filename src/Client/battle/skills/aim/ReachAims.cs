/*
 * Finds the enemies inside a skill's shape during an aim and keeps them lit. Track runs
 * TraceCollisionChangeColorPawn, which takes a rough set of colliders from Candidates, narrows it
 * with Reaches and compares the outcome with the pawns lit before. Circle and box rely on the
 * collider query alone, while sector and strip measure each enemy themselves. Begin must come
 * before the first trace, as it switches the lighting or builds the strip, and End dims whoever is
 * left.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>An aim that lights up all enemies within a shape.</summary>
public abstract class ADraggableSkill_Reach : ADraggableSkill
{
    /// <summary>Those who were lit up during this aim, and those who are in reach now.</summary>
    readonly List<APawn> changeColorPawns = [],
        tempPawns = [];

    /// <summary>
    /// Counts the latest trace; End doesn't empty the list, so the number outlasts the aim.
    /// </summary>
    public override int InBoundMonster => tempPawns.Count;

    protected bool isActiveChangeColor { get; set; } = true;

    /// <summary>What may be in reach.</summary>
    protected abstract List<Collider> Candidates(ARemotePawn hero, UTable_DragDecal row);

    protected virtual bool Reaches(ARemotePawn hero, UTable_DragDecal row, APawn enemy) => true;

    protected override void Track(ARemotePawn hero, bool hasPoint)
    {
        if (hasPoint && isActiveChangeColor)
            TraceCollisionChangeColorPawn();
    }

    public virtual void TraceCollisionChangeColorPawn()
    {
        // Leaves before anything is cleared, so the last trace's lights and count stay.
        if (OwnerPawn is not { } hero || FirstRow is not { } row)
            return;
        tempPawns.Clear();
        foreach (var collider in Candidates(hero, row))
        {
            if (EnemyOn(collider, hero) is not { } enemy || tempPawns.Contains(enemy) || !Reaches(hero, row, enemy))
                continue;
            // Whoever is still in reach leaves the old list, so that the dimming below hits just
            // those who dropped out. With A and B lit and B and C now in reach, A alone is dimmed.
            changeColorPawns.Remove(enemy);
            tempPawns.Add(enemy);
            enemy.PushMaterialColor(EMatPriorityImpactType.DraggableSkillTarget);
        }
        DimRemembered();
        changeColorPawns.AddRange(tempPawns);
    }

    protected override void End() => DimRemembered();

    void DimRemembered()
    {
        foreach (var pawn in changeColorPawns)
            if (pawn.Lives() && !pawn.IsDeath)
                pawn.PopMaterialColor(EMatPriorityImpactType.DraggableSkillTarget);
        // Forgets the dead too, and keeps a later call from popping a colour twice.
        changeColorPawns.Clear();
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        changeColorPawns.Clear();
        tempPawns.Clear();
    }
}

/// <summary>A full circle, round the hero or the aimed point.</summary>
public class ADraggableSkill_Area : ADraggableSkill_Reach
{
    /// <summary>
    /// A buff aim lights nobody; a missing skill isn't equal to Buff, so it leaves the lighting on.
    /// </summary>
    protected override void Begin(ARemotePawn hero) => isActiveChangeColor = ActiveSkill?.ai_type != ESkillAIType.Buff;

    protected override List<Collider> Candidates(ARemotePawn hero, UTable_DragDecal row) =>
        InSphere(AnchorOf(hero, row), row.area_far_distance * SizeOf(hero, row));
}

/// <summary>A sector that opens towards the aimed point.</summary>
public class ADraggableSkill_Angle : ADraggableSkill_Reach
{
    /// <summary>An enemy's middle and four points on its rim, in its radius.</summary>
    static readonly Vector3[] samples = [Vector3.Zero, -Vector3.UnitX, Vector3.UnitZ, Vector3.UnitX, -Vector3.UnitZ];

    protected override void Begin(ARemotePawn hero) => isActiveChangeColor = ActiveSkill?.ai_type != ESkillAIType.Buff;

    Vector3 Ahead(ARemotePawn hero) => UGameStatices.GetDirection(hero.ActorPosition, tracePosition);

    /// <summary>
    /// A positive area_offset moves the sector's tip back, away from the aimed point.
    /// </summary>
    Vector3 Tip(ARemotePawn hero, UTable_DragDecal row) => AnchorOf(hero, row) - Ahead(hero) * row.area_offset;

    protected override List<Collider> Candidates(ARemotePawn hero, UTable_DragDecal row) =>
        InSphere(Tip(hero, row), row.area_far_distance * SizeOf(hero, row));

    protected override bool Reaches(ARemotePawn hero, UTable_DragDecal row, APawn enemy)
    {
        var far = row.area_far_distance * SizeOf(hero, row);
        var near = row.area_near_distance * SizeOf(hero, row);
        foreach (var sample in samples)
        {
            // One sample must pass all three tests by itself, so an enemy whose middle lies
            // outside the angle can still count by a point on its rim. An area_angle of 60 admits
            // less than 30 to either side.
            var way = (enemy.ActorPosition + sample * enemy.HitRadius - Tip(hero, row)).Flat();
            var distance = way.Length();
            if (
                distance > near
                && distance - enemy.HitRadius < far - near
                && Vectors.Angle(way, Ahead(hero)) < row.area_angle / 2f
            )
                return true;
        }
        return false;
    }
}

/// <summary>A strip from the hero on, as far as it lies within a sphere round the first effect.</summary>
public class ADraggableSkill_Projectile : ADraggableSkill_Reach
{
    const float StripLength = 20;

    /// <summary>Seen from the hero, with z towards the aimed point.</summary>
    Bounds overlapBound;

    protected override void Begin(ARemotePawn hero)
    {
        if (FirstRow is { } row)
            lineWidth = row.linear_width * SizeOf(hero, row);
        // A centre at 10 and a half length of 10 make the strip run from 0 to 20 ahead of the
        // hero.
        overlapBound = Bounds.Around(new Vector3(0, 0, StripLength / 2), new Vector3(lineWidth / 2, 1, StripLength / 2));
    }

    protected override List<Collider> Candidates(ARemotePawn hero, UTable_DragDecal row) =>
        InSphere(FirstEffect.Position, row.linear_distance * SizeOf(hero, row));

    protected override bool Reaches(ARemotePawn hero, UTable_DragDecal row, APawn enemy) => TraceAABBOverlap(enemy.Transform);

    public bool TraceAABBOverlap(Transform inTarget)
    {
        if (OwnerPawn is not { ActorPosition: var from } || inTarget.Get<CapsuleCollider>() is not { } body)
            return false;
        // Turns the enemy's offset back by the aim instead of turning the strip, so that both
        // boxes share the same axes. When aiming along x, an enemy 5 along x ends up at z = 5.
        var aim = Angles.Look((tracePosition - from).Flat());
        var middle = Vector3.Transform((inTarget.Position - from).Flat(), Quaternion.Inverse(aim));
        var targetBound = Bounds.Around(middle, new Vector3(body.Radius, body.Height, body.Radius) / 2);
        return overlapBound.Meets(targetBound);
    }
}

/// <summary>A box round the first effect.</summary>
public class ADraggableSkill_ProjectileBox : ADraggableSkill_Projectile
{
    protected override List<Collider> Candidates(ARemotePawn hero, UTable_DragDecal row)
    {
        var size = SizeOf(hero, row);
        // Width is halved but distance isn't: width 2, distance 6 and size 1 give half sizes of 1,
        // 2 and 6.
        var halfSize = new Vector3(row.linear_width * size / 2, 2, row.linear_distance * size);
        return InBox(FirstEffect.Position, halfSize, FirstEffect.Rotation, hero.Object.Layer);
    }

    protected override bool Reaches(ARemotePawn hero, UTable_DragDecal row, APawn enemy) => true;
}
