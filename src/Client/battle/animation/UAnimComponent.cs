using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// Plays an actor's actions, one at a time, and fires their notifies. Whoever wants another action puts it down for the next
/// frame; only chains within a set change at once.
/// </summary>
public sealed partial class UAnimComponent : Component
{
    const float DefaultBlend = 0.1f;

    /// <summary>Loops end this much before their clip does, so that no frame shows its last pose twice.</summary>
    const float LoopMargin = 0.02f;

    /// <summary>Name of the set, for actors that are no units.</summary>
    public string actionXML = "";

    /// <summary>The ways that the unit's clips carry it. Without them the root bone isn't looked for either.</summary>
    public TextAsset? rootMotionMeta;
    public string defaultActionName = "Idle",
        moveActionName = "Run",
        stepActionName = "Step",
        dieActionName = "Die";

    /// <summary>For screens that present the unit.</summary>
    public string introName = "Intro",
        loopName = "Loop";
    public string rootBoneName = "Bip001";

    /// <summary>Off: actions play without their notifies, and their frames stand still.</summary>
    public bool isFireNotify = true;

    /// <summary>It starts only when the effects and sounds of its set have been loaded: for actors that no loading screen knew of.</summary>
    public bool isNeedPreloadAsset;

    readonly Dictionary<string, Transform?> bones = [];

    AAnimActor owner = null!;
    ClipPlayer? anim;
    UAnimSetInstance? actionSetInst;
    UAnimSequenceInstance? currentActionInst;
    URootMotionHolder rootMotionHolder = null!;
    string defaultMoveActionName = "",
        nextActionName = "";
    float nextActionBlend,
        prevAnimTime,
        prevFrame,
        currentFrame;

    /// <summary>0 while paused, else 1.</summary>
    float ignoreSpeedRate = 1;

    /// <summary>How far the figure still has to turn after its actor.</summary>
    Quaternion turnLeft = Quaternion.Identity;

    public Transform? rootBone { get; private set; }
    public bool IsInitialize { get; private set; }
    public float CurrentAnimTime { get; private set; }
    public string? PlayingAnimName => currentAction?.Name;

    UAnimSequence? currentAction => currentActionInst?.ActionSeq;

    /// <summary>Binds the actor to its set and starts the default action. Without a set the actor stands still.</summary>
    public void Init()
    {
        FindParts();
        // Blows and cries belong to battles.
        if (CheckAnimSetData() is { } record)
            Bind(record, ignoresNotifies: owner.UnitSet?.Type == AnimSetType.Lobby);
    }

    /// <summary>As <see cref="Init"/>, over some frames, after all that the set's notifies show has been loaded.</summary>
    public IEnumerator Cor_Init()
    {
        yield return null;
        FindParts();
        if (CheckAnimSetData() is not { } record)
            yield break;
        yield return UResourceDelegator.PreLoad_AnimSetXMLAsset(record, bIgnoreNotifyAssets: false);
        Bind(record, ignoresNotifies: false);
    }

    void FindParts()
    {
        owner = Get<AAnimActor>()!;
        anim = Get<ClipPlayer>();
        rootMotionHolder = URootMotionSystem.GetRootMotionHolder(rootMotionMeta);
        if (rootMotionMeta != null)
            rootBone = UGameStatices.FindChildrenGameObject(Object, rootBoneName);
    }

    void Bind(AnimSetData record, bool ignoresNotifies)
    {
        actionSetInst = UAnimNotifySystem.CreateAnimSetInstance(record, ignoresNotifies);
        SetAction(defaultActionName, DefaultBlend, 0);
        foreach (var action in actionSetInst.actionSeqInstances)
            if (Clip(action.ActionSeq) is { } clip)
                clip.Wrap = action.ActionSeq.Loops ? WrapMode.Loop : WrapMode.Once;
        defaultMoveActionName = moveActionName;
        IsInitialize = true;
    }

    /// <summary>The set of the owner's kind, or else the one that the action file names. Also works on a template.</summary>
    public AnimSetData? CheckAnimSetData()
    {
        var sets = AnimSetDataManager.Instance;
        return (Get<AAnimActor>()?.UnitSet is { } unit ? sets.GetAnimSet(unit.Type, unit.ID) : null)
            ?? (actionXML != "" ? sets.GetAnimSet(actionXML) : null);
    }

    ClipState? Clip(UAnimSequence? action) => action == null ? null : anim?[action.Data.linkAnimName];

    // --- asking for actions ---

    public void SetNextTickAction(string name, float blend)
    {
        nextActionName = name;
        nextActionBlend = blend;
    }

    /// <param name="force">Also restarts it, without a blend.</param>
    public void PlayDefaultAction(bool force)
    {
        if (!force && IsPlayingAction(defaultActionName))
            return;
        Get<AAnimActor>()?.OnPlayDefaultAction();
        SetNextTickAction(defaultActionName, force ? 0 : DefaultBlend);
    }

    public void PlayMoveAction()
    {
        if (!IsPlayingAction(moveActionName))
            SetNextTickAction(moveActionName, DefaultBlend);
    }

    /// <summary>Who has no steps of its own, as monsters, walks on the spot when it is pushed.</summary>
    public string StepAction => IsExist(stepActionName) ? stepActionName : moveActionName;

    public void PlayStepAction()
    {
        if (!IsPlayingAction(StepAction))
            SetNextTickAction(StepAction, DefaultBlend);
    }

    public void PlayDieAction()
    {
        if (!IsPlayingAction(dieActionName))
            SetNextTickAction(dieActionName, DefaultBlend);
    }

    /// <summary>Holds the pose; an action that was put down is forgotten.</summary>
    public void StopPauseAction()
    {
        ignoreSpeedRate = 0;
        SetNextTickAction("", 0);
    }

    public void ResumePauseAction() => ignoreSpeedRate = 1;

    /// <summary>Jumps to this time of the action; the next frame fires what lies between, without the camera's effects.</summary>
    public void SkipChainSkillAnimation(float time)
    {
        if (owner is ARemotePawn hero)
        {
            hero.chainCameraEffect.ForEach(World.Destroy);
            hero.chainCameraEffect.Clear();
            hero.isChainSkillCameraSkip = true;
            hero.chainCameraSkipFrame = time * UAnimNotifySystem.ANIMATION_FPS;
        }
        CurrentAnimTime = time;
    }

    /// <summary>The actor has turned at once to aim; its figure follows quickly, in place of jumping round.</summary>
    public void TurnAfterActor(Quaternion before) => turnLeft *= before * Quaternion.Inverse(owner.ActorRotation);

    public void SetDefaultMoveActionName() => moveActionName = defaultMoveActionName;

    // --- looking ---

    public bool IsExistNextTickAction() => nextActionName != "";

    public bool IsExistNextTickDefaultOrMoveAction() =>
        nextActionName == defaultActionName || nextActionName == moveActionName || nextActionName == stepActionName;

    public bool IsNextTickActionStartWithMovable() =>
        IsExistNextTickAction() && Find(nextActionName) is { Data.startMovable: true };

    public bool IsExist(string name) => Find(name) != null;

    public bool IsPlayingAction(string name) => name != "" && name == currentAction?.Name;

    public bool IsPlayingDefaultOrMoveAction() =>
        IsPlayingAction(defaultActionName) || IsPlayingAction(moveActionName) || IsPlayingAction(stepActionName);

    /// <summary>In seconds; 0 without such an action or its clip.</summary>
    public float GetAnimationTime(string name) => Clip(Find(name))?.Length ?? 0;

    public bool IsApplyRootMotion() => rootBone.Lives() && currentAction is { Data.isApplyRootMotion: true };

    /// <summary>How far the action has carried the actor since the last frame, in its own axes.</summary>
    public Vector3 GetRootMotionDelta() =>
        IsApplyRootMotion()
            ? rootMotionHolder.GetRootMotionDelta(currentAction!.Data.linkAnimName, prevFrame, currentFrame)
            : Vector3.Zero;

    /// <summary>The first with this name on or below the actor; a name that was missed once stays missing.</summary>
    public Transform? GetBone(string name)
    {
        if (!bones.TryGetValue(name, out var bone))
            bones.Add(name, bone = UGameStatices.FindChildrenGameObject(Object, name));
        return bone.Alive();
    }

    UAnimSequence? Find(string name) => IsInitialize ? actionSetInst!.GetActionSequenceByName(name)?.ActionSeq : null;

    // --- playing ---

    void SetAction(string name, float blend, float startTime)
    {
        var left = currentActionInst;
        var old = left?.ActionSeq;
        if (name == "")
        {
            CurrentAnimTime = 0;
            currentFrame = 0;
            left?.OnLeaveAnim(owner);
            currentActionInst = null;
            anim?.Stop();
            owner.OnEndAnim(old?.Name ?? "");
            return;
        }
        if (actionSetInst!.GetActionSequenceByName(name) is not { ActionSeq: var action } entered)
        {
            Log.ErrorOnce($"Class - UAnimComponent : currentActionInst == null, Pawn Name: {owner.Name}, Action: {name}");
            return;
        }
        currentActionInst = entered;
        CurrentAnimTime = prevAnimTime = startTime;
        var clip = Clip(action);
        currentFrame = prevFrame =
            startTime <= 0 ? 0
            : clip == null ? startTime * UAnimNotifySystem.ANIMATION_FPS
            : startTime / (clip.Length / action.Data.frameLength);
        if (clip != null)
        {
            clip.Time = startTime;
            // What the root bone had moved is on the actor now; blending would show it a second time.
            anim!.CrossFade(clip.Name, old is { Data.isApplyRootMotion: true } ? 0 : blend);
            clip.Wrap = action.Loops ? WrapMode.Loop : WrapMode.Once;
        }
        else if (anim != null)
            Log.Warn($"found not animationclip: {action.Data.linkAnimName}");
        owner.BeginAction((EStateType)action.Data.startActionState, action.Data.startMovable, action.Data.startHittable);
        // After the new action's flags: what ends here may overrule them.
        left?.OnLeaveAnim(owner);
        entered.OnEnterAnim(owner);
        owner.OnChangeAnim(old?.Name ?? "", action.Name);
    }

    /// <summary>One frame of the action. The actor calls it, before everything that depends on it.</summary>
    public void UpdateAction()
    {
        if (!IsInitialize)
            return;
        if (nextActionName != "")
        {
            SetAction(nextActionName, nextActionBlend, 0);
            SetNextTickAction("", 0);
        }
        if (currentAction is not { } action)
            return;
        var clip = Clip(action);
        var speed = owner.GetActorAnimSpeedRate() * owner.InGameActorSpeed * ignoreSpeedRate;
        var length = clip?.Length ?? action.Data.frameLength / UAnimNotifySystem.ANIMATION_FPS;
        prevAnimTime = CurrentAnimTime;
        CurrentAnimTime += (float)Clock.Delta * speed;
        if (clip != null)
        {
            clip.Speed = speed;
            clip.Time = CurrentAnimTime;
        }
        Chain(action, length);
        if (!isFireNotify || currentActionInst is not { } playing)
            return;
        prevFrame = currentFrame;
        currentFrame = CurrentAnimTime / (length / playing.ActionSeq.Data.frameLength);
        playing.IssueNotifies(owner, prevFrame, currentFrame);
    }

    void Chain(UAnimSequence action, float length)
    {
        var next = action.Data.nextActionName;
        var blend = action.Data.blendTime;
        if (next == "" || blend <= 0)
        {
            // Only code that turned the time back ends an action that has no end of its own.
            if (CurrentAnimTime < prevAnimTime)
                SetAction(
                    next,
                    blend,
                    action.Data.nextActionFrame > 0
                        ? action.Data.nextActionFrame / UAnimNotifySystem.ANIMATION_FPS
                        : CurrentAnimTime
                );
        }
        else if (!action.Loops)
        {
            if (CurrentAnimTime > length - blend)
                SetAction(next, blend, 0);
        }
        else if (CurrentAnimTime + LoopMargin >= length)
        {
            // Past frame 0: what opens there belongs to the first round only.
            currentFrame = 0.1f;
            CurrentAnimTime = LoopMargin;
        }
    }

    public override void OnLate()
    {
        if (IsApplyRootMotion())
            rootBone!.LocalPosition = rootBone.LocalPosition with { X = 0, Z = 0 };
        TurnFigure();
        UpdateBoneRotateTarget();
    }

    void TurnFigure()
    {
        const float degreesPerSecond = 720;
        if (turnLeft.IsIdentity || !rootBone.Lives())
            return;
        turnLeft = Angles.Towards(turnLeft, Quaternion.Identity, degreesPerSecond * owner.InGameActorDeltaTime);
        rootBone.Rotation = turnLeft * rootBone.Rotation;
    }

    public override void OnDestroyed() => IsInitialize = false;
}
