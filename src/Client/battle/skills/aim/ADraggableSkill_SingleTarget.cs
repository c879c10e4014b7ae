/*
 * Keeps one enemy locked while the finger moves, and reserves the skill for that enemy when it is
 * lifted. The base class drives it: Begin sets the search radius, Track looks for the nearest
 * enemy in each frame, then Release and End run in that order when the aim finishes. The lock
 * shows twice, as a tint on the pawn and as a mark from the pool, and LockOn changes both
 * together. End depends on what Release leaves in lockonTarget, because that decides which mark
 * stays behind to fade.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>For a skill that strikes one enemy: it locks on the one nearest to the finger, and without one nothing is reserved.</summary>
public class ADraggableSkill_SingleTarget : ADraggableSkill
{
    readonly UTargetSpritePool spritePool = new();
    FMarkEntry? uiSpriteEntry;
    bool isActiveChangeColor = true;
    float collisionRadius;

    public APawn? lockonTarget { get; private set; }
    public override int InBoundMonster => lockonTarget == null ? 0 : 1;

    public override void OnCreated()
    {
        base.OnCreated();
        spritePool.Initialize();
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        spritePool.Dispose();
        lockonTarget = null;
    }

    protected override void Begin(ARemotePawn hero)
    {
        isActiveChangeColor = ActiveSkill?.ai_type != ESkillAIType.Buff;
        // With an area_far_distance of 2 and a hero scaled to 1.5, the radius is 3 if the row
        // scales and 2 if not; without a row it is 0.
        collisionRadius = FirstRow is { } row ? row.area_far_distance * SizeOf(hero, row) : 0;
    }

    protected override void Track(ARemotePawn hero, bool hasPoint)
    {
        // Off the ground the last lock stays, while its mark still follows the moving enemy.
        if (hasPoint && isActiveChangeColor)
            LockOn(NearestEnemy(hero));
        spritePool.FollowTargets();
    }

    APawn? NearestEnemy(ARemotePawn hero)
    {
        APawn? nearest = null;
        var least = float.MaxValue;
        foreach (var collider in InSphere(tracePosition, collisionRadius))
        {
            if (EnemyOn(collider, hero) is not { } enemy)
                continue;
            // The sphere finds colliders, but nearness is measured flat to the pawn's position, so
            // a large enemy touched at its rim can lose to a small one further in. On a tie the
            // first found stays.
            var distance = UGameStatices.GetDistance2D(tracePosition, enemy.ActorPosition);
            if (distance >= least)
                continue;
            least = distance;
            nearest = enemy;
        }
        return nearest;
    }

    void LockOn(APawn? enemy)
    {
        if (enemy == lockonTarget)
            return;
        Unlock();
        if (uiSpriteEntry != null)
            spritePool.UnUseMark(uiSpriteEntry);
        lockonTarget = enemy;
        enemy?.PushMaterialColor(EMatPriorityImpactType.DraggableSkillTarget);
        uiSpriteEntry = enemy == null ? null : spritePool.CreateMark(enemy);
    }

    void Unlock()
    {
        lockonTarget.Alive()?.PopMaterialColor(EMatPriorityImpactType.DraggableSkillTarget);
        lockonTarget = null;
    }

    protected override void Release(ARemotePawn hero, bool isCancel)
    {
        if (!isCancel && lockonTarget != null)
        {
            // The enemy itself is the aim, so no place is passed. lockonTarget stays set for End,
            // which leaves the mark on it.
            Reserve(hero, lockonTarget, Vector3.Zero);
            return;
        }
        hero.UnReserveSkill(false);
        if (isCancel)
        {
            // The mark would never fade in a battle that stands still, as while a tutorial shows an aim again and again.
            if (Clock.Scale == 0)
                Unlock();
            return;
        }
        UISystemDialog.ShowSkillSlideMessage(TextKey.SingleTargetSkill_NeedTarget);
        UGameStatices.PlaySoundFX(Vector3.Zero, (int)USoundDefine.ESoundID.SingleTargetSkill_NeedTarget);
        if (hero.IsTagRemote)
            hero.MyVuzuAI?.NextAIState = EVuzuAIState.VuzuAI_TagRemoteHide;
    }

    protected override void End()
    {
        // Has to precede Unlock, which clears lockonTarget: with null here the chosen enemy's mark
        // would go back to the pool at once instead of fading on the enemy.
        spritePool.AllUnUseMark(lockonTarget);
        // A kept entry would be handed to UnUseMark again by the next aim's LockOn, and so land in
        // the pool twice.
        uiSpriteEntry = null;
        Unlock();
    }

    public sealed class FMarkEntry
    {
        public APawn? target;
        public SceneObject? markObj;
    }

    /// <summary>The marks on locked enemies. The one of the chosen enemy leaves the pool, and fades on it.</summary>
    public sealed class UTargetSpritePool
    {
        const string FadeCurve = "alp_fade";

        readonly List<FMarkEntry> marks = [];
        readonly Stack<FMarkEntry> unUseMark = [];
        SceneObject? rootObject,
            markPrefab;
        /// <summary>
        /// Taken from the first mark made, once it hangs below the root, and set again each time a
        /// mark is brought out.
        /// </summary>
        Vector3 markScale;

        public int MarksCount => marks.Count;

        public void Initialize()
        {
            markPrefab = UGameplayInfo.instance is { Kind.HasVersusRules: true }
                ? Res.draggable_PVP_SingleTarget_MarkUIPrefab
                : Res.draggable_SingleTarget_MarkUIPrefab;
            marks.Clear();
            unUseMark.Clear();
            rootObject = UGamePlayUILinkObject.Instance?.draggableSkillMarkListParent;
        }

        public FMarkEntry CreateMark(APawn target)
        {
            if (!rootObject.Lives())
                Initialize();
            if (!unUseMark.TryPop(out var entry))
                entry = new FMarkEntry { markObj = MakeMarkObject() };
            entry.target = target;
            marks.Add(entry);
            if (entry.markObj is not { } mark)
                return entry;
            mark.SetActive(true);
            mark.Transform.LocalScale = markScale;
            // The fade's first step makes the mark opaque, and so it stays.
            StartFade(mark);
            foreach (var fade in mark.AllBelow<CurveAnimation>())
                fade.Switch(FadeCurve, false);
            Spin(mark, false);
            return entry;
        }

        SceneObject? MakeMarkObject()
        {
            if (markPrefab == null)
                return null;
            var mark = World.Copy(markPrefab);
            mark.SetParent(rootObject);
            mark.Transform.LocalRotation = Quaternion.Identity;
            if (Vectors.IsZero(markScale))
                markScale = mark.Transform.LocalScale;
            return mark;
        }

        public void FollowTargets()
        {
            foreach (var entry in marks)
                if (entry.target.Lives())
                    entry.markObj?.Transform.Position = entry.target.ActorCenterPosition;
        }

        public void UnUseMark(FMarkEntry entry)
        {
            marks.Remove(entry);
            entry.target = null;
            entry.markObj.Alive()?.SetActive(false);
            unUseMark.Push(entry);
        }

        public void AllUnUseMark(APawn? ignoreTarget)
        {
            // Runs over a copy, since both branches remove from marks.
            foreach (var entry in marks.ToArray())
                if (ignoreTarget.Lives() && entry.target == ignoreTarget)
                    LeaveOn(ignoreTarget, entry);
                else
                    UnUseMark(entry);
        }

        /// <summary>
        /// The object passes to the enemy and the entry is dropped, not pooled, so a later lock
        /// can't take away a mark that is still fading.
        /// </summary>
        void LeaveOn(APawn target, FMarkEntry entry)
        {
            marks.Remove(entry);
            if (entry.markObj is { } mark && markPrefab != null)
            {
                StartFade(mark);
                foreach (var fade in mark.AllBelow<CurveAnimation>())
                    fade.AutoDestruct = true;
                Spin(mark, true);
                mark.SetParent(target.Object);
                // As a child the mark is multiplied by the pawn's scale, so an enemy at scale 2
                // gets half the prefab's scale and the mark looks as large as on one at scale 1.
                mark.Transform.LocalScale = markPrefab.Transform.LocalScale / target.ActorScale.X;
            }
            entry.target = null;
            entry.markObj = null;
        }

        static void StartFade(SceneObject mark)
        {
            foreach (var fade in mark.AllBelow<CurveAnimation>())
            {
                fade.Switch(FadeCurve, true);
                fade.Restart();
            }
        }

        static void Spin(SceneObject mark, bool isOn)
        {
            foreach (var rotation in mark.AllBelow<RotationAnimation>())
                rotation.Enabled = isOn;
        }

        public void Dispose()
        {
            // Puts the marks still in use on the stack first, so that the loop below destroys them
            // too. Marks left on enemies are in neither list and are not touched.
            AllUnUseMark(null);
            rootObject = markPrefab = null;
            while (unUseMark.TryPop(out var entry))
                World.Destroy(entry.markObj);
        }
    }
}
