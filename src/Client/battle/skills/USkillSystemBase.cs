using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>
/// What heroes' and monsters' skills share: their target, and their course. A skill plays a first action, then perhaps a loop for
/// a given time and a last action; then it tells who started it, and that one ends it.
/// </summary>
public abstract class USkillSystemBase
{
    public delegate void DelegateSkillVar();

    /// <summary>The middle of a skill, in which its caster may rush forward.</summary>
    protected readonly record struct Loop(string Action, int Milliseconds, float RushSpeed, float RushAccel, float RushMaxSpeed);

    const float ActionBlend = 0.1f;

    DelegateSkillVar? delegateSkillFinished;
    Vector3 skillTargetPosition;
    APawn? skillTarget;
    Loop loop;
    float remainingLoopAnim = -1;
    string playingAnimName = "",
        skillEndAnimName = "";

    public EActiveSkillAnimType flowAnimState { get; private set; } = EActiveSkillAnimType.None;
    public bool IsFinishedActiveSkill => flowAnimState == EActiveSkillAnimType.Complete;
    public virtual int ActiveSkillTableID => 0;
    public virtual bool IsActiveSkill => false;

    protected abstract APawn? Caster { get; }

    public virtual bool InitializeCSV(AActor inOwner) => false;

    public virtual void Dispose()
    {
        skillTarget = null;
        delegateSkillFinished = null;
    }

    // --- the target ---

    /// <summary>Setting it also notes where it stands.</summary>
    public APawn? SkillTarget
    {
        get => skillTarget.Alive();
        set
        {
            skillTarget = value;
            skillTargetPosition = value?.ActorPosition ?? Vector3.Zero;
        }
    }

    /// <summary>Setting it aims at the ground instead of a pawn.</summary>
    public Vector3 SkillTargetPosition
    {
        get => skillTargetPosition;
        set
        {
            skillTargetPosition = value;
            skillTarget = null;
        }
    }

    public Vector3 SkillTargetDirection { get; set; }
    public int SkillTargetSpawnCountKey { get; set; }

    public void SetUpdateTargetSpawnCountKey() => SkillTargetSpawnCountKey = (SkillTarget as AMonsterPawn)?.spawnCountKey ?? 0;

    /// <summary>False for a monster that has died and come out of the pool as another.</summary>
    public bool IsSameTarget() =>
        SkillTarget is AMonsterPawn monster ? monster.spawnCountKey == SkillTargetSpawnCountKey : SkillTarget != null;

    // --- what its blows carry ---

    public virtual int GetProperties_ActiveAbilityTableID(int inSkillTableID, EAbilityGroupType inGroup) => 0;

    public virtual void GetProperties_AbilityConditionID(int inSkillTableID, out int conditionID1, out int conditionID2) =>
        conditionID1 = conditionID2 = 0;

    /// <param name="inArray">From 1 to 3.</param>
    public virtual int GetProperties_InstantAbilityID(int inSkillTableID, int inArray) => 0;

    public virtual void GetProperties_Draggable(int inSkillTableID, out EDraggableSkillType dragType) => dragType = default;

    // --- its course ---

    /// <param name="inFinished">Called once, when the skill has played or is cancelled.</param>
    public virtual bool StartSkill(DelegateSkillVar? inFinished) => false;

    public virtual bool StartSkill(int inSlotIndex, DelegateSkillVar? inFinished) => false;

    protected void BeginActions(string first, Loop middle, string last, DelegateSkillVar? finished)
    {
        loop = middle;
        skillEndAnimName = last;
        delegateSkillFinished = finished;
        flowAnimState = EActiveSkillAnimType.StartAnim;
        playingAnimName = first;
        if (Caster?.IsExistAnim(first) == true)
            Caster.PlayAnim(first, ActionBlend);
    }

    public virtual void EndSkill(bool isCancel)
    {
        flowAnimState = EActiveSkillAnimType.None;
        playingAnimName = skillEndAnimName = "";
        EndRush();
        if (!isCancel)
            return;
        Caster?.StopAnim(true);
        TellFinished();
    }

    public virtual void UpdateSystem()
    {
        if (!IsActiveSkill || Caster is not { } caster)
            return;
        switch (flowAnimState)
        {
            case EActiveSkillAnimType.StartAnim when !caster.IsPlayingAnim(playingAnimName):
                BeginLoop(caster);
                break;
            case EActiveSkillAnimType.LoopAnim:
                remainingLoopAnim -= (float)Clock.RealDelta * caster.InGameActorSpeed;
                if (remainingLoopAnim < 0)
                    EndLoop(caster);
                break;
            case EActiveSkillAnimType.EndAnim when !caster.IsPlayingAnim(playingAnimName):
                Complete();
                break;
        }
    }

    void BeginLoop(APawn caster)
    {
        if (!Play(caster, loop.Action, EActiveSkillAnimType.LoopAnim))
        {
            Complete();
            return;
        }
        remainingLoopAnim = loop.Milliseconds / 1000f;
        if (loop.RushSpeed > 0)
            caster.MyMovement?.StartSkillRush(loop.RushSpeed, loop.RushAccel, loop.RushMaxSpeed);
    }

    void EndLoop(APawn caster)
    {
        EndRush();
        if (Play(caster, skillEndAnimName, EActiveSkillAnimType.EndAnim))
            return;
        caster.StopAnim(false);
        Complete();
    }

    /// <summary>False without such an action; the skill must end then, or it would wait for ever.</summary>
    bool Play(APawn caster, string action, EActiveSkillAnimType phase)
    {
        if (!caster.IsExistAnim(action))
        {
            if (!UGameStatices.IsNullString(action))
                Log.ErrorOnce($"{caster.Name} lacks the action '{action}' of the skill {ActiveSkillTableID}");
            return false;
        }
        playingAnimName = action;
        flowAnimState = phase;
        caster.PlayAnim(action, ActionBlend);
        return true;
    }

    void EndRush()
    {
        if (Caster?.MyMovement is { isSkillRush: true } movement)
            movement.EndSkillRush();
    }

    void Complete()
    {
        flowAnimState = EActiveSkillAnimType.Complete;
        TellFinished();
    }

    void TellFinished()
    {
        var finished = delegateSkillFinished;
        delegateSkillFinished = null;
        finished?.Invoke();
    }

    /// <summary>The running skill goes on with this action, as its last one.</summary>
    public virtual void ReserveAnimForInstantBuff(string inAnimName)
    {
        if (!IsActiveSkill || Caster?.IsExistAnim(inAnimName) != true)
            return;
        flowAnimState = EActiveSkillAnimType.LoopAnim;
        OnNotify_TargetCheckImmedEndAnim(inAnimName);
    }

    /// <summary>Cuts the loop short; a name also replaces the last action.</summary>
    public virtual void OnNotify_TargetCheckImmedEndAnim(string inAnimName)
    {
        if (flowAnimState != EActiveSkillAnimType.LoopAnim)
            return;
        if (!UGameStatices.IsNullString(inAnimName))
            skillEndAnimName = inAnimName;
        remainingLoopAnim = -1;
    }
}
