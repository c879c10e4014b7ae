/*
 * Joins a pawn to the AI on its object and to its movement. PreStart looks up the AI, OnFrame
 * drives it, and death and revival stop and restart it together with the pawn's power to block
 * others. Before PreStart and after OnDestroyed there is no AI; then the state questions answer
 * false and calls to it are skipped.
 */
using Kestrin.Data;

namespace Kestrin.Client.Battle;

/// <summary>A pawn that an AI on the same object steers. In a frame the AI runs after all else of the pawn.</summary>
public class AAIPawn : APawn
{
    public UVuzuAI_Pawn? MyVuzuAI { get; private set; }

    /// <summary>The higher number gives way.</summary>
    public int BlockingPriority
    {
        // Without movement it reads as 0, and setting it has no effect.
        get => MyMovementForNav?.BlockingPriority ?? 0;
        set => MyMovementForNav?.BlockingPriority = value;
    }

    public override bool ActiveBlocking => MyMovementForNav?.ActiveBlocking == true;

    public void SetPassable(EPassableType inType, bool isPassable) => MyMovementForNav?.SetPassable(inType, isPassable);

    /// <summary>It is stunned, thrown or the like, or will be at its next update.</summary>
    public bool IsAIUncontrolState =>
        MyVuzuAI is { } ai
        && (ai.IsAIState(EVuzuAIState.VuzuAI_UncontrolDebuffState) || ai.NextAIState == EVuzuAIState.VuzuAI_UncontrolDebuffState);

    /// <summary>
    /// Waiting for a chain skill counts as well. Only the current state is asked, not the next one
    /// as in IsAIUncontrolState.
    /// </summary>
    public bool IsAISkillState =>
        MyVuzuAI is { } ai
        && (
            ai.IsAIState(EVuzuAIState.VuzuAI_SkillDashFollowEnemy)
            || ai.IsAIState(EVuzuAIState.VuzuAI_Skill)
            || ai.IsAIState(EVuzuAIState.VuzuAI_ChainSkillWait)
            || ai.IsAIState(EVuzuAIState.VuzuAI_TagChainSkillWait)
        );

    /// <summary>
    /// As the next state counts too, the pawn is held from the moment the state is requested, not
    /// only from the AI's next update.
    /// </summary>
    public override bool IsDisableMovement => base.IsDisableMovement || IsAIUncontrolState;

    public override void PreStart()
    {
        base.PreStart();
        MyVuzuAI = Get<UVuzuAI_Pawn>();
    }

    public override void OnFrame()
    {
        base.OnFrame();
        MyVuzuAI?.UpdateAI();
        UpdateLated();
    }

    /// <summary>Every frame, after the AI.</summary>
    protected virtual void UpdateLated() { }

    /// <summary>
    /// Only combo attacks reach the AI; other types end here.
    /// </summary>
    public override void OnNextAction(string currentName, ENextActionType type)
    {
        if (type == ENextActionType.ComboAttack)
            MyVuzuAI?.OnNextAction(currentName);
    }

    public override void SetEnemy(APawn? newEnemy)
    {
        base.SetEnemy(newEnemy);
        // The focus follows the enemy, so null clears both.
        FocusActor = newEnemy;
    }

    public virtual void StopDestination() => MyMovementForNav?.StopDestination();

    public override void OnSetCinematicMode(bool active)
    {
        // Compared first, so the AI's property is only set when the mode really changes.
        if (MyVuzuAI != null && MyVuzuAI.IsPlayCinematicMode != active)
            MyVuzuAI.IsPlayCinematicMode = active;
    }

    public override void OnDie()
    {
        // The AI stops before anything else, so that it gives no new orders while the death is
        // handled. Then forced and ordinary movement end, and others may pass through the body.
        MyVuzuAI?.StopAI();
        base.OnDie();
        MyMovementForNav?.EndForceMoving(false);
        MyMovementForNav?.StopDestination();
        SetPassable(EPassableType.Death, true);
    }

    public override void OnRevivie()
    {
        base.OnRevivie();
        // Undoes OnDie: the AI runs again and the body blocks as before. A new effect of death
        // that lasts needs its counterpart here.
        MyVuzuAI?.RestartAI();
        SetPassable(EPassableType.Death, false);
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        // Let go only after the base has finished, so its cleanup still finds both.
        MyVuzuAI = null;
        FocusActor = null;
    }
}
