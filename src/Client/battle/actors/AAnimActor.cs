using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UGameStruct;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>An actor that plays actions, with what the notifies of an action remember on it.</summary>
public class AAnimActor : AActor
{
    readonly HashSet<(UAnimNotify, AActor)> hittedActors = [];
    readonly HashSet<(int Skill, AActor)> stackCountings = [];
    readonly List<SceneObject> effectLifeList = [];
    readonly Dictionary<int, FEffectTimeLifeData> effectTimeLifes = [];
    readonly Queue<FMotionShotData> motionShots = new();
    float animSpeedRate = 1;

    public UAnimComponent? MyAnimComp { get; private set; }

    /// <summary>What kind of action it plays.</summary>
    public EStateType StateType { get; internal set; }
    public bool isNotifyMoveable { get; set; }
    public bool isNotifyHittable { get; set; } = true;
    public bool ignoreAnimRecoil { get; set; }
    public bool ignoreStatusBar { get; set; }

    /// <summary>The present action has struck somebody.</summary>
    public bool IsHitted { get; set; }

    /// <summary>Whose animation set and clips it uses, for units.</summary>
    public virtual (AnimSetType Type, int ID)? UnitSet => null;

    /// <summary>Whom it has in view.</summary>
    public AActor? FocusActor { get; set; }

    /// <summary>For whom its notifies strike, and with which skill; 0 for none.</summary>
    public virtual APawn? InstigatorPawn => null;
    public virtual int ActiveSkillTableID => 0;

    /// <summary>Nothing else is to be played, so it may stand or walk as its movement says.</summary>
    public virtual bool IsPlayDefaultAnimation =>
        MyAnimComp?.IsExistNextTickAction() == false && StateType is EStateType.State_Idle or EStateType.State_Move;

    public bool IsStateType(EStateType type) => StateType == type;

    public override void PreStart()
    {
        SetupAnimationClips();
        base.PreStart();
        MyAnimComp = Get<UAnimComponent>();
        if (MyAnimComp is { isNeedPreloadAsset: true })
            MyAnimComp.StartTask(MyAnimComp.Cor_Init());
        else
            MyAnimComp?.Init();
    }

    public override void PreStart_InitializeCSV()
    {
        animSpeedRate = 1;
        MyAnimComp?.PlayDefaultAction(true);
    }

    public override void OnFrame()
    {
        MyAnimComp?.UpdateAction();
        ApplyDefaultAnimation();
        UpdateEffectTimeLife();
    }

    public override void OnLate()
    {
        if (motionShots.TryDequeue(out var shot))
            Shoot(shot);
    }

    public override void OnDestroyed()
    {
        OnEndEffectLife();
        RmoveAllEffectTimeLife();
    }

    /// <summary>Lets it stand or walk when nothing else is to be played.</summary>
    protected virtual void ApplyDefaultAnimation() { }

    /// <summary>Gives the unit's clips to its own clip player.</summary>
    void SetupAnimationClips()
    {
        if (UnitSet is not { } unit || Tables.GetUnitVisualTable(unit.ID) is not { } visual)
            return;
        var path = unit.Type switch
        {
            AnimSetType.Lobby => visual.lobby_clip,
            AnimSetType.Character => visual.character_clip,
            _ => visual.monster_clip,
        };
        if (Templates.Find(path)?.Get<ClipPlayer>() is not { } source)
        {
            Log.Error(unit.Type == AnimSetType.Lobby ? "로비 유닛의 Clip 프리팹이 없습니다." : "Clip 프리팹이 없습니다.");
            return;
        }
        var player = Object.GetOrAdd<ClipPlayer>();
        foreach (var clip in source.Clips)
            player.AddClip(clip);
        player.DefaultClip = source.DefaultClip;
    }

    /// <summary>What a unit always wears, such as a flame or a glow.</summary>
    protected SceneObject? SpawnBaseEffect(UTable_UnitVisual visual)
    {
        if (UGameStatices.IsNullString(visual.fx_file) || Templates.Find(visual.fx_file) is not { } template)
            return null;
        var scale = template.Transform.LocalScale * visual.GetParsingFXScale();
        var effect = UGameStatices.SpawnAttachEffect(
            template,
            Object,
            visual.fx_attach_bone,
            visual.GetParingFXOffset(),
            visual.GetParingFXQuaternion(),
            scale
        );
        effect?.SetLayerBelow(mySkinnedMeshRenderer?.Object.Layer ?? Object.Layer);
        return effect;
    }

    /// <summary>Whether one of the set's actions plays this clip.</summary>
    public static bool HasAnimSetDataSequence(AnimSetData animSetData, string animName) =>
        animSetData.sequenceDataList.Exists(action => action.linkAnimName == animName);

    // --- actions ---

    /// <summary>Factor of its clips' speed, beside that of its time.</summary>
    public virtual void SetActorAnimSpeedRate(float rate) => animSpeedRate = rate;

    public virtual float GetActorAnimSpeedRate() => animSpeedRate;

    public void PlayAnim(string name, float blendTime) => MyAnimComp?.SetNextTickAction(name, blendTime);

    public void StopAnim(bool immediate) => MyAnimComp?.PlayDefaultAction(immediate);

    public void PauseAnim() => MyAnimComp?.StopPauseAction();

    public void ResumePauseAnim() => MyAnimComp?.ResumePauseAction();

    public string? GetPlayingAnimName() => MyAnimComp?.PlayingAnimName;

    public bool IsPlayingAnim(string name) => MyAnimComp?.IsPlayingAction(name) == true;

    public bool IsExistAnim(string? name) => !UGameStatices.IsNullString(name) && MyAnimComp?.IsExist(name!) == true;

    public Transform? GetBoneTransform(string name) => MyAnimComp?.GetBone(name);

    /// <summary>Its own transform for no name, for "None" and for a bone that it lacks.</summary>
    public Transform GetBoneOrSelf(string name) =>
        (UGameStatices.IsNullString(name) ? null : GetBoneTransform(name)) ?? Transform;

    internal void BeginAction(EStateType state, bool isMoveable, bool isHittable)
    {
        StateType = state;
        isNotifyMoveable = isMoveable;
        isNotifyHittable = isHittable;
    }

    /// <summary>It is about to stand again.</summary>
    protected internal virtual void OnPlayDefaultAction() { }

    protected internal virtual void OnEndAnim(string endedName) => ClearHitNotifyToHittedActor();

    protected internal virtual void OnChangeAnim(string endedName, string currentName) => ClearHitNotifyToHittedActor();

    /// <summary>A notify lets the next blow of a combination begin.</summary>
    public virtual void OnNextAction(string currentName, ENextActionType type) { }

    // --- whom its notifies have struck ---

    /// <summary>A notify strikes each target once during an action.</summary>
    public bool IsHitNotifyToHittedActor(UAnimNotify notify, AActor target) => hittedActors.Contains((notify, target));

    public void AddHitNotifyToActor(UAnimNotify notify, AActor target) => hittedActors.Add((notify, target));

    public void ClearHitNotifyToHittedActor() => hittedActors.Clear();

    /// <summary>One use of a skill takes a stack of each target's guard once.</summary>
    public bool IsSubtractBreakStack(AActor actor, int skillId) => stackCountings.Contains((skillId, actor));

    public void AddSubtractBreakStack(AActor actor, int skillId) => stackCountings.Add((skillId, actor));

    public void ClearSubtractBreakStack() => stackCountings.Clear();

    public void ClearSubtractBreakStack(int skillId) => stackCountings.RemoveWhere(counted => counted.Skill == skillId);

    // --- effects that end with it ---

    /// <summary>Ends with the present action.</summary>
    public void OnNotifyEffectLife(SceneObject effect) => effectLifeList.Add(effect);

    public void OnEndEffectLife()
    {
        foreach (var effect in effectLifeList)
            World.Destroy(effect);
        effectLifeList.Clear();
    }

    public bool EffectTimeLifeContainsKey(int key) => effectTimeLifes.ContainsKey(key);

    /// <summary>Ends after this time. A second one under the same key only lengthens the first.</summary>
    public void OnNotifyEffectTimeLife(int key, SceneObject? effect, float time)
    {
        if (!effectTimeLifes.TryGetValue(key, out var timed))
            effectTimeLifes.Add(key, timed = new FEffectTimeLifeData(key, effect));
        timed.duration = time;
    }

    public void RmoveEffectTimeLife(int key)
    {
        if (effectTimeLifes.Remove(key, out var timed))
            World.Destroy(timed.prefab);
    }

    public void RmoveAllEffectTimeLife()
    {
        foreach (var timed in effectTimeLifes.Values)
            World.Destroy(timed.prefab);
        effectTimeLifes.Clear();
    }

    void UpdateEffectTimeLife()
    {
        if (effectTimeLifes.Count == 0)
            return;
        var passed = (float)Clock.RealDelta * InGameActorSpeed;
        foreach (var (key, timed) in effectTimeLifes)
            if ((timed.duration -= passed) <= 0)
                RmoveEffectTimeLife(key);
    }

    // --- afterimages ---

    /// <summary>Leaves an image of its pose behind, at the end of this frame or, when several wait, of a later one.</summary>
    public void OnMotionShot(SceneObject? template, float duration, Vector3 offset, Vector3 addRotation)
    {
        if (template.Lives() && mySkinnedMeshRenderer.Lives())
            motionShots.Enqueue(new FMotionShotData(template, duration, offset, Angles.Turn(addRotation)));
    }

    void Shoot(FMotionShotData shot)
    {
        if (!mySkinnedMeshRenderer.Lives() || MyAnimComp?.rootBone is not { } root || !shot.prefab.Lives())
            return;
        var place = root.Position;
        var pose = (root.LocalPosition, root.LocalRotation, root.LocalScale);
        // The image gets the place and turn of the root itself.
        root.LocalPosition = Vector3.Zero;
        root.LocalScale = Vector3.One;
        var mesh = mySkinnedMeshRenderer.Bake();
        (root.LocalPosition, root.LocalRotation, root.LocalScale) = pose;
        if (mesh == null)
            return;

        var turn = ActorRotation * shot.worldAddRotation;
        var image = World.Copy(shot.prefab, null, place + Vector3.Transform(shot.offset, turn), turn);
        image.Transform.LocalScale = ActorScale;
        var renderer = image.Add<MeshRenderer>();
        renderer.Meshes = [mesh];
        renderer.SharedMaterials = mySkinnedMeshRenderer.SharedMaterials;
        image.Get<MotionShotComponent>()?.PlayMotionEffect(shot.duration);
    }
}
