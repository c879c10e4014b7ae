using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Aims one skill while its button is dragged over the field: it draws the reach on the ground, and reserves the skill when the finger
/// is lifted. Its subclasses light up those whom the skill would reach. Only one aim is active at a time.
/// </summary>
public class ADraggableSkill : Component
{
    /// <summary>Metres between the points that are tried on the way to a place that nobody can walk to.</summary>
    const float ReachStep = 0.2f;

    static readonly List<Collider> touched = [];

    readonly List<(SceneObject Effect, UTable_DragDecal Row)> decalList = [];
    UTable_RemoteSkillLevel? ownerSkillLevelTable;
    AimPiece? range,
        arrow;
    float maxDraggableDist;

    /// <summary>From the hero's middle to the arrow.</summary>
    float dirOffset = 0.5f;
    float texSpeed = 100;

    /// <summary>The leader's mark of a ready chain skill, while it follows this aim.</summary>
    SceneObject? tagUI;

    /// <summary>Nothing between two aims.</summary>
    public ARemotePawn? OwnerPawn { get; private set; }
    public int SkillTableID { get; private set; }

    /// <summary>The last point on the ground that was accepted.</summary>
    public Vector3 tracePosition { get; private set; }
    public Vector3 traceDirection { get; private set; }
    public Collider? traceCollider { get; private set; }

    /// <summary>How many enemies are in reach.</summary>
    public virtual int InBoundMonster => 0;

    protected AimPiece? line { get; private set; }
    protected float lineWidth { get; set; } = 1;

    /// <summary>Whether the range circle and the arrow are drawn.</summary>
    protected bool randerDir { get; set; } = true;

    /// <summary>It says what the skill reaches.</summary>
    protected UTable_DragDecal? FirstRow => decalList.Count > 0 ? decalList[0].Row : null;
    protected Transform FirstEffect => decalList[0].Effect.Transform;
    protected UTable_RemoteSkill? ActiveSkill => OwnerPawn?.MySkillSystemForRemote?.CurrentActiveSkill?.table;

    /// <summary>Aims are made while a battle starts and end with its stage.</summary>
    protected static UGameplayResourceDatas Res =>
        UGameplayInfo.instance?.gameplayRes ?? throw new InvalidOperationException("A skill is aimed outside a battle");

    // --- building ---

    public override void OnCreated()
    {
        maxDraggableDist = Res.maxDraggableDist;
        range = new AimPiece(Object, "RangeMesh", Res.draggable_RangeMAT, Res.draggable_MaxRangeColor);
        arrow = new AimPiece(Object, "DirMesh", Res.draggable_DirectionMAT, Res.draggable_DirArrowColor);
    }

    public void MakeDecal(int tableID, int levelTableID)
    {
        SkillTableID = tableID;
        ownerSkillLevelTable = Tables.GetRemoteSkillLevelTable(levelTableID);
        if (ownerSkillLevelTable is not { } level)
            return;
        MakeLine(level.drag_line);
        MakeEffect("effect1", level.drag_decal_id1);
        MakeEffect("effect2", level.drag_decal_id2);
        MakeEffect("effect3", level.drag_decal_id3);
    }

    void MakeLine(EDragLineType kind)
    {
        var (material, color) = kind switch
        {
            EDragLineType.Melee => (Res.draggable_Line_MeleeMAT, Res.draggable_ProjectileColor),
            EDragLineType.Range => (Res.draggable_Line_RangeMAT, Res.draggable_AreaColor),
            EDragLineType.Buff => (Res.draggable_Line_BufMAT, Res.draggable_BufColor),
            _ => (null, Color.White),
        };
        if (material == null)
            return;
        line = new AimPiece(Object, "LineMesh", material, color);
        lineWidth = kind == EDragLineType.Melee ? 2 : 0.5f;
        texSpeed *= kind == EDragLineType.Melee ? Res.meleeLineTexAniSpeed : Res.rangeLineTexAniSpeed;
    }

    /// <summary>How much of the aimed ground shows on the figures that hide it.</summary>
    const float ShownThrough = 0.4f;

    void MakeEffect(string name, int decalID)
    {
        if (decalID == 0)
            return;
        var row = Tables.GetDragDecalTable(decalID);
        if (row == null || UResourceDelegator.LoadResource<SceneObject>(row.drag_effect_prefab) is not { } template)
        {
            Log.Error($"The skill {SkillTableID} is aimed without its drag_decal {decalID}: the row or its effect is missing");
            return;
        }
        var effect = World.Copy(template, Object);
        effect.Name = name;
        effect.Transform.LocalScale = row.effect_scale;
        // A large enemy stands on most of the ground that is aimed at.
        foreach (var renderer in effect.AllBelow<Renderer>(inactive: true))
        foreach (var material in renderer.Materials)
            material.SetFloat(Shaders.Through, ShownThrough);
        decalList.Add((effect, row));
    }

    public override void OnDestroyed()
    {
        OwnerPawn = null;
        traceCollider = null;
        tagUI = null;
        touched.Clear();
    }

    // --- aiming ---

    public virtual void OnActiveDraggableDecal(ARemotePawn instigator)
    {
        if (UGameplayInfo.instance is not { draggableSkill: null } battle)
            return;
        battle.draggableSkill = this;
        Object.SetActive(true);
        OwnerPawn = instigator;
        SkillTableID = ActiveSkill?.id ?? SkillTableID;

        var point = Raised(UGameStatices.RaycastBestBaseMesh(out var hit) ? hit.Point : instigator.ActorPosition, 0.03f);
        EnableTracePosition(ref point);
        tracePosition = point;

        tagUI = instigator.LeaderPawnForRemote is { IsEnableChainSkill: true } leader ? leader.TagUI : null;
        tagUI?.SetActive(true);
        range?.IsShown = randerDir;
        arrow?.IsShown = randerDir;
        dirOffset = instigator.NavRadius + Res.dirArrowOffset;
        Begin(instigator);
        Draw(instigator);
    }

    /// <summary>This aim has become the active one.</summary>
    protected virtual void Begin(ARemotePawn hero) { }

    public override void OnFrame()
    {
        if (OwnerPawn is not { } hero)
            return;
        if (IsCheckCancel())
        {
            OnFinishDraggableDecal(true);
            return;
        }
        var hasPoint = FollowFinger();
        if (hasPoint)
            Draw(hero);
        Track(hero, hasPoint);
    }

    /// <summary>In every frame of an aim, after the pieces have been placed.</summary>
    /// <param name="hasPoint">False while the finger is over the sky or a wall; the point of before stays.</param>
    protected virtual void Track(ARemotePawn hero, bool hasPoint) { }

    public virtual bool IsCheckCancel() =>
        UInGamePlayerData.instance is { IsGameplayOver: true }
        || OwnerPawn.Alive() is not { IsDeath: false, IsAIUncontrolState: false };

    bool FollowFinger()
    {
        if (!UGameStatices.RaycastBestBaseMesh(UISlot_Skill.draggingPosition, out var hit))
            return false;
        traceDirection = hit.Normal;
        traceCollider = hit.Collider;
        var point = hit.Point;
        if (!EnableTracePosition(ref point))
            return false;
        tracePosition = point;
        return true;
    }

    /// <summary>Pulls the point back into the hero's range and to the edge of where one can walk. False for one above the hero.</summary>
    public bool EnableTracePosition(ref Vector3 position)
    {
        if (OwnerPawn is not { } hero || UGameplayInfo.instance is not { } battle)
            return false;
        if (position.Y > hero.ActorCenterPosition.Y + hero.NavHalfHeight)
            return false;
        var from = hero.ActorPosition;
        if (hero.LeaderPawn != null && UGameStatices.GetDistance2D(from, position) > maxDraggableDist)
            position = (from + UGameStatices.GetDirection2D(from, position) * maxDraggableDist) with { Y = position.Y };
        if (battle.IsReachedNavPositionToObserver(position))
            return true;

        var direction = UGameStatices.GetDirection(from, position);
        var distance = Vector3.Distance(from, position);
        for (var step = 0; step * ReachStep < distance; step++)
        {
            var sample = from + direction * (step * ReachStep);
            if (battle.IsReachedNavPositionToObserver(sample))
                continue;
            position = sample;
            break;
        }
        return true;
    }

    // --- drawing ---

    void Draw(ARemotePawn hero)
    {
        var from = hero.ActorPosition;
        if (tagUI.Lives())
        {
            UInGameHUDText.PlaceOver(tracePosition, tagUI.Transform);
            tagUI.Transform.LocalPosition += Res.tagMarkPos;
            tagUI.Transform.LocalScale = Res.tagMarkScale;
        }
        if (randerDir)
        {
            range?.PlaceRound(Raised(from, Res.draggableRangeMaxHeight), 2 * maxDraggableDist);
            CalculatePlane(from, tracePosition, Res.dirArrowScale, dirOffset, out var position, out var rotation, out var scale);
            arrow?.Place(Raised(position, Res.directionArrowHeight), rotation, scale);
        }
        PlaceLine(hero);
        line?.Scroll(texSpeed * (UGameplayInfo.instance?.ActorDeltaTime ?? 0));
        foreach (var (effect, row) in decalList)
            PlaceEffect(hero, effect.Transform, row);
    }

    protected void PlaceLine(ARemotePawn hero)
    {
        CalculateLine(hero.ActorPosition, tracePosition, lineWidth, out var position, out var rotation, out var scale);
        line?.Place(Raised(position, Res.lineHeight), rotation, scale);
    }

    void PlaceEffect(ARemotePawn hero, Transform effect, UTable_DragDecal row)
    {
        var direction = UGameStatices.GetDirection2D(hero.ActorPosition, tracePosition);
        var rotation = Angles.Look(Vector3.Transform(direction, Angles.Turn(0, row.drag_effect_rotation, 0)));
        var growth = row.scale ? hero.ActorScale with { Y = 1 } : Vector3.One;
        var anchor = AnchorOf(hero, row) with { Y = hero.ActorPosition.Y };
        effect.Position = anchor + Vector3.Transform(row.effect_offset * growth, rotation);
        effect.Rotation = rotation;
        effect.LocalScale = row.effect_scale * growth;
    }

    /// <summary>For a square that is stretched from the start to the end, level with the start.</summary>
    public static void CalculateLine(
        Vector3 start,
        Vector3 end,
        float width,
        out Vector3 position,
        out Quaternion rotation,
        out Vector3 scale
    )
    {
        var way = (end - start).Flat();
        position = start + way / 2;
        rotation = Angles.Look(way);
        scale = new Vector3(width, 1, way.Length());
    }

    /// <summary>For a square that begins so far from the start and points to the end.</summary>
    public static void CalculatePlane(
        Vector3 start,
        Vector3 end,
        float width,
        float offset,
        out Vector3 position,
        out Quaternion rotation,
        out Vector3 scale
    )
    {
        var direction = UGameStatices.GetDirection2D(start, end);
        position = start + direction * (width / 2 + offset);
        rotation = Angles.Look(direction);
        scale = new Vector3(width, 1, width);
    }

    // --- ending ---

    public virtual void OnFinishDraggableDecal(bool bForceCancel)
    {
        if (OwnerPawn.Alive() is { } hero)
            Release(hero, bForceCancel);
        End();
        OwnerPawn = null;
        Object.SetActive(false);
        if (UGameplayInfo.instance is { } battle && battle.draggableSkill == this)
            battle.draggableSkill = null;
        tagUI.Alive()?.SetActive(false);
        tagUI = null;
    }

    /// <summary>Hands the aim's result to the hero.</summary>
    protected virtual void Release(ARemotePawn hero, bool isCancel)
    {
        if (isCancel)
            hero.UnReserveSkill(false);
        else
            Reserve(hero, null, tracePosition);
    }

    /// <summary>Takes back what was lit up.</summary>
    protected virtual void End() { }

    protected void Reserve(ARemotePawn hero, APawn? target, Vector3 position)
    {
        if (hero.MySkillSystemForRemote is not { } skills)
            return;
        hero.ReserveDragSkill(skills.GetSkillEnumType(SkillTableID), target, position);
        if (hero is { IsEnableReserveSkill: true, IsTagRemote: false })
            hero.MyVuzuAI?.NextAIState = EVuzuAIState.VuzuAI_SkillDashFollowEnemy;
    }

    // --- for the kinds of reach ---

    protected static Vector3 Raised(Vector3 point, float height) => point + new Vector3(0, height, 0);

    protected Vector3 AnchorOf(ARemotePawn hero, UTable_DragDecal row) =>
        row.drag_type == EDragableType.Character ? hero.ActorPosition : tracePosition;

    /// <summary>What the row's lengths are multiplied by.</summary>
    protected static float SizeOf(ARemotePawn hero, UTable_DragDecal row) => row.scale ? hero.ActorScale.X : 1;

    // Both lists last until the next question.

    protected static List<Collider> InSphere(Vector3 middle, float radius) =>
        Physics.OverlapSphere(middle, radius, into: touched);

    protected static List<Collider> InBox(Vector3 middle, Vector3 halfSize, Quaternion rotation, int layer) =>
        Physics.OverlapBox(middle, halfSize, rotation, 1 << layer, touched);

    protected static APawn? EnemyOn(Collider collider, ARemotePawn hero) =>
        collider.Get<APawn>() is { IsTakeHittable: true } pawn && pawn != hero && hero.IsEnemy(pawn) ? pawn : null;
}
