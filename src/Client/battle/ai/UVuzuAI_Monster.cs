/*
 * Turns the choices of AiCtrl into movement, animation and skills. While idle, the monster first
 * gets itself an enemy; then each idle update lets the controller choose, and the state that
 * follows walks, plays or casts. Controller and states share the current action, the assault
 * session, the targets and delayTime. A finished state tells the controller through EndAction,
 * which closes the action before the next choice. PreStart must come first, since it fetches the
 * pawn that the handlers use unchecked; InitializeCSV then loads the rules.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.AIDef;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A monster's states. They carry out what its <see cref="AIController"/> has chosen, and report when it is done.</summary>
public class UVuzuAI_Monster : UVuzuAI_Pawn
{
    USkillSystemBase.DelegateSkillVar? delegate_FinishedSkill;
    /// <summary>
    /// Set by PlayCurrentAction and polled by Update_Anim, which takes the action as over once this
    /// animation no longer plays.
    /// </summary>
    string curAnimName = "";

    public AIController AiCtrl { get; } = new();
    public AMonsterPawn myPawnForMonster { get; private set; } = null!;

    /// <summary>Seconds of the assault or the rest that is about to begin.</summary>
    public float delayTime { get; set; }

    bool HasEnemy => myPawnForMonster.GetEnemy() != null;

    public override void PreStart()
    {
        base.PreStart();
        myPawnForMonster = Get<AMonsterPawn>()!;
        delegate_FinishedSkill = OnSkillFinished;
    }

    public override void InitializeCSV()
    {
        // Comes before the row is looked up, so a monster without one still becomes active and
        // idle, with the search radius and distances it already had.
        RestartAI();
        if (myPawnForMonster.LevelMonsterTable.table is not { } row)
            return;
        if (Tables.AiLoader.LoadData(row.monster_ai) is { } file)
            AiCtrl.SetAI(file, this);
        foreach (var mistake in AiCtrl.Mistakes)
            Tables.AiLoader.Report(row.monster_ai, mistake.Message);
        findEnemyRadius = AiCtrl.searchArea;
        distanceMaintenanceEnemy = 1;
        // Grows with the body: at scale 2 the slack is 0.4 * 2 = 0.8, so with the distance of 1 an
        // enemy counts as in reach below 1.8 metres.
        slackEnemyDistance = constSlackDistance * myPawnForMonster.ActorScale.X;
        AiCtrl.IsFirstAttack = row.first_attack;
        // The table holds milliseconds: 2500 becomes 2.5 seconds.
        AiCtrl.AttackWaitTime = row.attack_wait_time / 1000f;
    }

    public override void RestartAI()
    {
        base.RestartAI();
        AiCtrl.ResetAI();
    }

    public override void UpdateAI()
    {
        base.UpdateAI();
        // Stands outside the base update, which returns early for a dead pawn, so cooldowns are
        // updated even then.
        AiCtrl.UpdateCoolTime();
    }

    /// <summary>It has been hurt: from now on it looks for enemies, as far as it would follow one.</summary>
    public void Alert()
    {
        AiCtrl.IsFirstAttack = true;
        findEnemyRadius = AiCtrl.MaxNearValue;
    }

    public void OnPlaySkillForKismet(int slot, bool immediate)
    {
        if (!immediate || !AiCtrl.OnPlaySkillForKismet(slot, immediate))
            return;
        if (myPawnForMonster.IsActiveSkill)
            myPawnForMonster.EndSkill(true);
        // Takes effect within this call. If a skill state was running, its leave handler closes
        // the controller's action here.
        ForceNextAIState = VuzuAI_Idle;
    }

    /// <summary>
    /// The second entry runs no leave handler, so an enter handler that can loop must clear up
    /// after itself, as RestartAssaultDuration does with its timer.
    /// </summary>
    void EndAction()
    {
        AiCtrl.EndAction();
        // A loop has asked for the state that is running, which enters nothing by itself.
        if (IsAIState(NextAIState))
            EnterState(NextAIState);
    }

    // --- between actions ---

    protected override void Update_Idle()
    {
        if (HasEnemy || AiCtrl.IsInDeathAct)
            AiCtrl.AIUpdate();
        else if (AiCtrl.IsFirstAttack)
            Engage(FindEnemy());
        else if (AiCtrl.AttackWaitTime > 0)
        {
            // Counts down only while there is no enemy. With 0.05 seconds left and frames of 0.02,
            // the third frame reaches -0.01 and sets IsFirstAttack, and the search starts at the
            // next idle update.
            AiCtrl.AttackWaitTime -= UGameplayInfo.instance?.ActorDeltaTime ?? 0;
            AiCtrl.IsFirstAttack = AiCtrl.AttackWaitTime <= 0;
        }
    }

    void Engage(APawn? enemy)
    {
        if (enemy == null)
            return;
        myPawnForMonster.SetEnemy(enemy);
        AiCtrl.Active = true;
        ASpawnKismet.instance?.OnMonsterBattle(myPawnForMonster.spawnUniqueKey);
        findEnemyRadius = AiCtrl.MaxNearValue;
    }

    protected override void Enter_Delay(EVuzuAIState inPrevState) => StartTask(DelayTime(), nameof(DelayTime));

    IEnumerator DelayTime()
    {
        yield return Wait.Seconds(delayTime);
        // If another state has been asked for meanwhile, this pause has no say any more: it must
        // neither override that request nor clear delayTime.
        if (NextAIState != VuzuAI_Delay)
            yield break;
        NextAIState = VuzuAI_Idle;
        delayTime = 0;
    }

    protected override void Enter_Cinematic(EVuzuAIState inPrevState)
    {
        base.Enter_Cinematic(inPrevState);
        AiCtrl.BreakOff();
    }

    protected override void Enter_UncontrolDebuffState(EVuzuAIState inPrevState)
    {
        base.Enter_UncontrolDebuffState(inPrevState);
        AiCtrl.BreakOff();
        AiCtrl.SetUnctrlStartApply();
    }

    protected override void Leave_UncontrolDebuffState(EVuzuAIState inNextState) => AiCtrl.SetUnctrlEndApply();

    // --- assaults ---

    protected override void Enter_EnemyFollow(EVuzuAIState inPrevState)
    {
        myPawnForMonster.notifyDisableDefaultAnim = false;
        // Heads for the controller's assault target, which need not be the pawn's enemy; the base
        // handler would run to the enemy.
        NavMovement?.SetDestination(AiCtrl.AssaultTargetPawn);
        RestartAssaultDuration();
    }

    protected override void Update_EnemyFollow()
    {
        if (HasEnemy)
            AiCtrl.AIUpdate();
        // The enemy is checked again because the controller has just run and may have changed it.
        // Losing the enemy or the session ends the assault just as arriving does.
        if (HasEnemy && AiCtrl.CurAssaultSession is { } assault && !HasArrived(assault))
            return;
        // The choice above may have started another action, which must not be ended before it has begun.
        if (NextAIState != VuzuAI_EnemyFollow)
            return;
        EndAction();
        delayTime = 0;
    }

    /// <summary>An assault with actions of its own goes on until one of them is chosen.</summary>
    bool HasArrived(AssaultSession assault) =>
        (assault.AssaultOnly || AiCtrl.CustomAction != null) && NavMovement?.IsReachedDestination(assault.ApproachDIst) == true;

    protected override void Leave_EnemyFollow(EVuzuAIState inNextState) => NavMovement?.StopDestination();

    protected override void Enter_Escape(EVuzuAIState inPrevState)
    {
        if (!Vectors.IsZero(AiCtrl.TargetPos))
            NavMovement?.SetDestination(AiCtrl.TargetPos);
        RestartAssaultDuration();
    }

    protected override void Update_Escape()
    {
        var offset = AiCtrl.CurAssaultSession?.ApproachDIst ?? AssaultSession.DefaultApproachDist;
        if (!HasEnemy || NavMovement?.IsReachedDestination(offset) == true)
            EndAction();
    }

    protected override void Leave_Escape(EVuzuAIState inNextState) => NavMovement?.StopDestination();

    void RestartAssaultDuration()
    {
        // Without this, the timer of an earlier assault could run out during the new one and cut
        // it short.
        StopTask(nameof(AssaultDuration));
        StartTask(AssaultDuration(), nameof(AssaultDuration));
    }

    IEnumerator AssaultDuration()
    {
        yield return Wait.Seconds(delayTime);
        // Leaving an assault does not stop the timer, so it may fire during a later state, whose
        // action it must not end.
        if (IsAIState(VuzuAI_EnemyFollow) || IsAIState(VuzuAI_Escape))
            EndAction();
    }

    // --- attacks ---

    protected override void Update_AttackWait()
    {
        // Unlike the base version, this ignores distance: an enemy that steps away does not send
        // the monster after it.
        if (myPawnForMonster.GetEnemy() is not { IsDeath: false, IsGhostMode: false })
            NextAIState = VuzuAI_Idle;
    }

    protected override void Enter_Attack(EVuzuAIState inPrevState) => PlayCurrentAction();

    protected override void Update_Attack()
    {
        if (myPawnForMonster.IsStateType(EStateType.State_Attack))
            return;
        AiCtrl.EndAction();
        // Asked for last, so it wins over any state requested while the action was being ended.
        NextAIState = VuzuAI_Idle;
    }

    public override bool OnNextAction(string inCurrentName)
    {
        var goesOn = base.OnNextAction(inCurrentName);
        // With three names and the index at 1, two calls play the second and third blow and leave
        // the index at 3. Further calls play nothing, yet still return true while the enemy is in
        // reach.
        if (goesOn && defaultAtkType == EDefaultAttackType.Cycle && currAttackAnimIndex < attackAnimNames.Count)
            myPawnForMonster.PlayAnim(attackAnimNames[currAttackAnimIndex++], ActionBlend);
        return goesOn;
    }

    protected override void Enter_Anim(EVuzuAIState inPrevState)
    {
        Aim();
        PlayCurrentAction();
    }

    protected override void Update_Anim()
    {
        if (myPawnForMonster.IsPlayingAnim(curAnimName))
            return;
        EndAction();
    }

    void PlayCurrentAction()
    {
        curAnimName = AiCtrl.CurAction?.ActName ?? "";
        myPawnForMonster.PlayAnim(curAnimName, ActionBlend);
    }

    protected override void Enter_Skill(EVuzuAIState inPrevState)
    {
        Aim();
        // A skill that can't start falls through to the idle request. The state is still left in
        // the normal way at the next update, so Leave_Skill closes the action in that case too.
        if (AiCtrl.CurAction is { } act && myPawnForMonster.MySkillSystem?.StartSkill(act.Slot, delegate_FinishedSkill) == true)
            ASpawnKismet.instance?.OnMonsterSkill(myPawnForMonster.spawnUniqueKey, act.Slot);
        else
            NextAIState = VuzuAI_Idle;
    }

    protected override void Leave_Skill(EVuzuAIState inNextState) => AiCtrl.EndAction();

    public void OnSkillFinished()
    {
        // A report that comes when no skill is active must not pull the monster out of whatever it
        // does now.
        if (!myPawnForMonster.IsActiveSkill)
            return;
        NextAIState = VuzuAI_Idle;
        myPawnForMonster.EndSkill(false);
    }

    void Aim()
    {
        // Must precede the reset below, because SetTarget reads IsIgnoreRotation too; the flag
        // holds for a single action.
        SetTarget();
        NavMovement?.isAutoFocusDirection = !AiCtrl.IsIgnoreRotation;
        AiCtrl.IsIgnoreRotation = false;
    }

    /// <summary>Turns the monster to what the action looks or aims at, and makes that its enemy.</summary>
    public void SetTarget()
    {
        if (AiCtrl.CurAction is not { Target: not GazeTarget.None and var target })
            return;
        var aimedAt = target == GazeTarget.Point ? AiCtrl.TargetPos : AiCtrl.TargetPawn.Alive()?.ActorPosition;
        // A living look target takes precedence over the aim. If neither gives a place, the
        // monster keeps its direction, but its enemy is still replaced below.
        if (!AiCtrl.IsIgnoreRotation && (AiCtrl.LookTarget.Alive()?.Position ?? aimedAt) is { } place)
        {
            // Read before the direction changes, since the animation component needs the old
            // rotation to turn from.
            var before = myPawnForMonster.ActorRotation;
            myPawnForMonster.ActorDirection = UGameStatices.GetDirection2D(myPawnForMonster.ActorPosition, place);
            myPawnForMonster.MyAnimComp?.TurnAfterActor(before);
        }
        myPawnForMonster.SetEnemy(AiCtrl.LookTarget != null ? AiCtrl.LookTargetPawn : AiCtrl.TargetPawn);
    }
}

public sealed class UVuzuAI_GigantesMonster : UVuzuAI_Monster;

public sealed class UVuzuAI_Gimmick : UVuzuAI_Monster;
