using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Steers a hero. It never chooses a skill: it carries out the one that the player or automatic play has reserved.</summary>
public partial class UVuzuAI_Remote : UVuzuAI_Pawn
{
    /// <summary>The acceleration of a dash.</summary>
    const float enemyDashSpeed = 200;

    /// <summary>The next walk to an enemy is a dash.</summary>
    bool isEnableFollowEnemyDash;

    /// <summary>Until its first fight in a zone the leader keeps to the road.</summary>
    bool isFirstIngnoreAuto = true;

    EAutoDestination autoDestinationType;
    APawn? autoFllowEnemy;

    USkillSystemBase.DelegateSkillVar? delegate_FinishedSkill,
        delegate_FinishedTagSkill;

    /// <summary>There from the first phase on; no state is entered before.</summary>
    public ARemotePawn MyPawnForRemote { get; private set; }

    ARemotePawn Hero => MyPawnForRemote;
    ARemoteLeaderPawn? Leader => Hero.LeaderPawnForRemote;
    USkillSystemRemote? Skills => Hero.MySkillSystemForRemote;
    static UGameplayInfo? Battle => UGameplayInfo.instance;
    static UGameplayHUD? Hud => Battle?.gameplayHUD;

    public override void PreStart()
    {
        base.PreStart();
        MyPawnForRemote = (ARemotePawn)MyPawn!;
        delegate_FinishedSkill = OnSkillFinished;
        delegate_FinishedTagSkill = OnTagSkillFinished;
    }

    public override void InitializeCSV()
    {
        base.InitializeCSV();
        SettingNormalAttackAI((int)MathF.Ceiling(Hero.ChangedNormalAttack?.ivalue1 ?? 0));
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        autoFllowEnemy = null;
        delegate_FinishedSkill = null;
        delegate_FinishedTagSkill = null;
    }

    /// <param name="inAITableID">0 for the hero's own row.</param>
    public void SettingNormalAttackAI(int inAITableID)
    {
        if (Tables.GetRemoteAITable(inAITableID == 0 ? Hero.UnitTableID : inAITableID) is not { } row)
            return;
        findEnemyRadius = row.enemy_search_area;
        distanceMaintenanceEnemy = row.attack_distance * Hero.ActorScale.X;
        slackEnemyDistance = constSlackDistance * Hero.ActorScale.X;
        minRemainingAttackTime = row.attack_cycle_time_min;
        maxRemainingAttackTime = row.attack_cycle_time_max;
        defaultAtkType = row.attack_mode;

        string[] names = [row.attack_anim_1, row.attack_anim_2, row.attack_anim_3, row.attack_anim_4, row.attack_anim_5];
        attackAnimNames.Clear();
        attackAnimNames.AddRange(names.Where(name => !UGameStatices.IsNullString(name)));
        currAttackAnimIndex = 0;
    }

    void LockJoystick(bool isLocked)
    {
        if (Hero.IsLeaderRemote)
            Battle?.LockJoystick(EJoystickLock.LeaderIsBusy, isLocked);
    }

    void PlayIfKnown(string? action)
    {
        if (action != null && Hero.IsExistAnim(action))
            Hero.PlayAnim(action, ActionBlend);
    }

    // --- without an enemy ---

    protected override void Update_Idle()
    {
        if (BeginSkillWithoutEnemy())
            return;
        if (Hero.IsLeaderRemote)
        {
            base.Update_Idle();
            if (Hero.GetEnemy() == null && Leader is { IsCanMoveGoalTarget: true })
                NextAIState = VuzuAI_PortalFollow;
        }
        else if (Leader is { IsAISkillState: false })
            NextAIState = Hero.GetEnemy() != null ? VuzuAI_EnemyFollow : VuzuAI_LeaderFollow;
    }

    /// <summary>Whom the leader seeks out on automatic play, however far away.</summary>
    APawn? FarEnemy =>
        !isFirstIngnoreAuto && Hud is not { IsPlayingCinematic: true } && UInGamePlayerData.instance is { isBestFindEnemy: true }
            ? Battle?.FindBestEnemy(Hero.ActorPosition)
            : null;

    protected override void Enter_PortalFollow(EVuzuAIState inPrevState)
    {
        autoFllowEnemy = FarEnemy;
        autoDestinationType = autoFllowEnemy == null ? EAutoDestination.PortalPoint : EAutoDestination.FarEnemy;
        var destination = autoFllowEnemy?.ActorPosition ?? Leader?.MoveGoalTargetPosition ?? Vector3.Zero;
        if (
            autoFllowEnemy == null
            || UGameStatices.GetDistance2D(Hero.ActorPosition, destination) > Battle?.gameplayRes.dashActiveDistance
        )
            isEnableFollowEnemyDash = true;
        NavMovement?.SetDestination(destination);
    }

    protected override void Update_PortalFollow()
    {
        if (BeginSkillWithoutEnemy())
            return;
        if (IsWayOutdated || Leader is not { IsCanMoveGoalTarget: true })
            NextAIState = VuzuAI_Idle;
        else if (FindEnemy() is { } found)
        {
            Hero.SetEnemy(found);
            NextAIState = VuzuAI_EnemyFollow;
        }
    }

    /// <summary>It also is when the leader has arrived where a far enemy once stood, or when the goal has moved.</summary>
    bool IsWayOutdated =>
        autoDestinationType == EAutoDestination.PortalPoint
            ? FarEnemy != null || NavMovement?.Destination != Leader?.MoveGoalTargetPosition
            : !autoFllowEnemy.Lives() || autoFllowEnemy.IsDeath || NavMovement?.IsReachedDestination(1) == true;

    protected override void Leave_PortalFollow(EVuzuAIState inNextState)
    {
        NavMovement?.StopDestination();
        autoFllowEnemy = null;
    }

    protected override void Enter_LeaderFollow(EVuzuAIState inPrevState)
    {
        Hero.StopAnim(false);
        Hero.SetPassable(EPassableType.Moving, true);
    }

    protected override void Update_LeaderFollow()
    {
        if (BeginSkillWithoutEnemy())
            return;
        if (Hero.GetEnemy() != null)
            NextAIState = VuzuAI_EnemyFollow;
        else if (Leader is not { IsActiveSkill: false } leader)
            NextAIState = VuzuAI_Idle;
        else
        {
            // A place behind a wall would send the hero off, along the other side.
            var place = Formation.WalkingPlace(leader, Hero.TeamSlotType);
            if (Navigation.Ray(leader.ActorPosition, place, out var beforeWall))
                place = beforeWall;
            NavMovement?.SetDestination(place);
            CatchUp(leader, place);
        }
    }

    /// <summary>
    /// Whose skill has outlasted the fight would else run after the others out of the picture, nearly as fast as they. When the leader
    /// turns round, the place swings far away, but the partner is still in sight.
    /// </summary>
    void CatchUp(ARemoteLeaderPawn leader, Vector3 place)
    {
        const float outOfSight = 7,
            arriving = 1.5f;
        if (UGameStatices.GetDistance2D(Hero.ActorPosition, leader.ActorPosition) > outOfSight)
            NavMovement?.BeginDashGroundSpeed(enemyDashSpeed);
        else if (UGameStatices.GetDistance2D(Hero.ActorPosition, place) < arriving)
            NavMovement?.EndDashGroundSpeed();
    }

    protected override void Leave_LeaderFollow(EVuzuAIState inNextState)
    {
        NavMovement?.EndDashGroundSpeed();
        NavMovement?.StopDestination();
        Hero.SetPassable(EPassableType.Moving, false);
    }

    protected override void Enter_JoystickMoving(EVuzuAIState inPrevState)
    {
        Hud?.EnemyTargetAim?.EndAimTarget();
        Hero.StopAnim(false);
        NavMovement?.StopDestination();
        Hero.SetEnemy(null);
    }

    /// <summary>Only moves the HUD's mark to whom the leader would attack.</summary>
    protected override void Update_JoystickMoving() => FindEnemy();

    // --- closing in ---

    protected override void Enter_EnemyFollow(EVuzuAIState inPrevState)
    {
        Hero.notifyDisableDefaultAnim = false;
        isFirstIngnoreAuto = false;
        if (Hero.IsEnableReserveSkill)
        {
            base.Enter_EnemyFollow(inPrevState);
            NextAIState = VuzuAI_SkillDashFollowEnemy;
            return;
        }
        if (isEnableFollowEnemyDash && Battle is not { Kind.HasTwoParties: true })
            NextAIState = VuzuAI_DashApproach;
        else
            base.Enter_EnemyFollow(inPrevState);
        isEnableFollowEnemyDash = false;
    }

    protected override void Enter_DashApproach(EVuzuAIState inPrevState)
    {
        NavMovement?.BeginDashGroundSpeed(enemyDashSpeed);
        if (Hero.IsLeaderRemote)
            foreach (var partner in Battle?.GetRemoteSecondarys(Hero) ?? [])
            {
                if (partner.MyVuzuAI is not { } ai || ai.IsAIState(VuzuAI_Skill))
                    continue;
                partner.SetEnemy(Hero.GetEnemy());
                ai.NextAIState = VuzuAI_DashApproach;
            }
        base.Enter_DashApproach(inPrevState);
    }

    protected override void Leave_DashApproach(EVuzuAIState inNextState)
    {
        NavMovement?.EndDashGroundSpeed();
        base.Leave_DashApproach(inNextState);
    }

    // --- normal attacks ---

    /// <summary>
    /// An enter handler only asks for the state that follows. One that it forced would never be left when a stun or the like
    /// came before the next update, and its dash speed and joystick lock would stay.
    /// </summary>
    protected override void Enter_AttackWait(EVuzuAIState inPrevState)
    {
        base.Enter_AttackWait(inPrevState);
        if (IsPlayingMeleeEscape())
        {
            NextAIState = VuzuAI_SecondEacape;
            return;
        }
        if (Hero is ARemoteLeaderPawn { IsActiveSkill: false } leader)
            leader.SetPassSecondaryEnemy(leader.GetEnemy());
        if (Hero.IsEnableReserveSkill)
            NextAIState = VuzuAI_SkillDashFollowEnemy;
    }

    protected override void Enter_Attack(EVuzuAIState inPrevState)
    {
        if (currAttackAnimIndex >= attackAnimNames.Count || Hero.remainingAtkContinue < 0)
            currAttackAnimIndex = 0;
        base.Enter_Attack(inPrevState);
    }

    protected override void Update_Attack()
    {
        if (Hero.GetEnemy() == null || !BeginReservedSkill())
            base.Update_Attack();
    }

    public override bool OnNextAction(string inCurrentName)
    {
        if (!base.OnNextAction(inCurrentName) || IsPlayingMeleeEscape() || attackAnimNames.Count == 0)
            return false;
        if (defaultAtkType == EDefaultAttackType.Random)
            currAttackAnimIndex = Rng.Int(0, attackAnimNames.Count);
        else if (currAttackAnimIndex >= attackAnimNames.Count)
            currAttackAnimIndex = 0;
        PlayNextBlow();
        return true;
    }

    // --- a partner backs away ---

    /// <summary>An enemy has come too near. A hero without an escape range never backs away, even from one that touches it.</summary>
    public bool IsPlayingMeleeEscape() =>
        Hero is { IsSecondaryRemote: true, isEnableEscape: true, escapeRage: > 0 }
        && Hero.GetEnemy() is { } enemy
        && NavMovement?.TargetDistance(enemy) <= Hero.escapeRage;

    protected override void Enter_SecondEacape(EVuzuAIState inPrevState)
    {
        if (Tables.GetRemoteAITable(Hero.UnitTableID) is not { } row)
        {
            Hero.isEnableEscape = false;
            OnFinishedEscape();
            return;
        }
        var away = UGameStatices.GetDirection2D(Hero.GetEnemy()?.ActorPosition ?? Vector3.Zero, Hero.ActorPosition);
        NavMovement?.StartForceMoving(Hero.ActorPosition + away * row.escape_distance, row.escape_time / 1000f, OnFinishedEscape);
        PlayIfKnown(row.escape_anim);
    }

    /// <summary>A stun that comes in its last frame keeps the state that it asked for.</summary>
    public void OnFinishedEscape()
    {
        if (NextAIState == VuzuAI_SecondEacape)
            NextAIState = VuzuAI_EnemyFollow;
    }

    protected override void Leave_SecondEacape(EVuzuAIState inNextState)
    {
        if (Tables.GetRemoteAITable(Hero.UnitTableID) is { } row && Hero.IsPlayingAnim(row.escape_anim))
            Hero.StopAnim(false);
        if (inNextState != VuzuAI_SecondEacape && NavMovement is { isForceMove: true })
            NavMovement.EndForceMoving(true);
        Hero.isEnableEscape = false;
    }

    // --- being held ---

    protected override void Enter_UncontrolDebuffState(EVuzuAIState inPrevState)
    {
        base.Enter_UncontrolDebuffState(inPrevState);
        LockJoystick(true);
        if (Hero.IsLeaderRemote)
            Hero.PlayBeAttackedVoice();
    }

    protected override void Leave_UncontrolDebuffState(EVuzuAIState inNextState)
    {
        Hero.SetEnemyNull();
        // Else a partner that comes round after its leader would run back to it, until the leader strikes again.
        if (!Hero.IsLeaderRemote && Leader is { } leader)
            Hero.SetEnemy(leader.NextEnemy ?? leader.GetEnemy());
        LockJoystick(false);
    }

    protected override void Enter_Cinematic(EVuzuAIState inPrevState)
    {
        base.Enter_Cinematic(inPrevState);
        LockJoystick(true);
    }

    protected override void Leave_Cinematic(EVuzuAIState inNextState) => LockJoystick(false);

    // --- after a victory ---

    Transform? VictoryMark =>
        Hero.TeamSlotType switch
        {
            ETeamSlotType.TeamSlot_Leader => Battle?.leaderVictoryTarget,
            ETeamSlotType.TeamSlot_Secondary_1 or ETeamSlotType.TeamSlot_Secondary_3 => Battle?.secondary1VictoryTarget,
            _ => Battle?.secondary2VictoryTarget,
        };

    protected override void Enter_StageOverTargetMove(EVuzuAIState inPrevState)
    {
        NavMovement?.StopDestination();
        if (VictoryMark is { } mark)
        {
            Hero.ActorPosition = mark.Position;
            Hero.ActorRotation = mark.Rotation;
        }
        NextAIState = VuzuAI_StageOverIdle;
    }

    protected override void Leave_StageOverTargetMove(EVuzuAIState inNextState)
    {
        if (Hero.IsLeaderRemote)
            Battle?.OnFinished_MoveOver();
    }

    protected override void Enter_StageOverIdle(EVuzuAIState inPrevState)
    {
        if (VictoryMark is { } mark)
            Hero.ActorRotation = mark.Rotation;
        Hero.SetActorAnimSpeedRate(Battle?.gameplayUIRes.actorAnimSpeed ?? 1);
        Hero.ShowBottomRing(false);
    }

    protected override void Leave_StageOverIdle(EVuzuAIState inNextState)
    {
        Hero.SetActorAnimSpeedRate(1);
        Hero.ShowBottomRing(true);
    }

    protected override void Enter_MatchOverTargetMove(EVuzuAIState inPrevState)
    {
        if (VictoryMark is { } mark)
            NavMovement?.SetDestination(mark.Position);
    }

    /// <summary>It has also arrived when it can get no nearer: two heroes may share a mark.</summary>
    protected override void Update_MatchOverTargetMove()
    {
        const float near = 0.1f;
        if (NavMovement is not { IsAtEndOfWay: false } movement || movement.TargetDistance(movement.Destination, true) < near)
            NextAIState = VuzuAI_MatchOverIdle;
    }

    protected override void Leave_MatchOverTargetMove(EVuzuAIState inNextState)
    {
        NavMovement?.StopDestination();
        if (Battle?.rootVictoryMoveTarget is { } root)
            Hero.ActorRotation = root.Transform.Rotation;
        if (Hero.IsLeaderRemote)
            Battle?.OnFinished_MatchOverMove();
    }
}
