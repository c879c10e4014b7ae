using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>A hero runs to the target of its reserved skill and casts it.</summary>
public partial class UVuzuAI_Remote
{
    const float FarthestWeakMonster = 99999;

    /// <summary>False while there is no reservation that may be cast now.</summary>
    bool BeginReservedSkill()
    {
        if (!Hero.IsEnableReserveSkill)
            return false;
        ForceNextAIState = VuzuAI_SkillDashFollowEnemy;
        return true;
    }

    /// <summary>
    /// Only what was aimed by hand, or helps the party; other skills wait for an enemy. All wait for the end of an opening, before
    /// which a button can be pressed in the dark.
    /// </summary>
    bool BeginSkillWithoutEnemy() =>
        Hud is not { IsPlayingCinematic: true }
        && (Hero.IsDragReserveSkill || Skills?.CurrentActiveSkill is { NeedsTarget: false })
        && BeginReservedSkill();

    /// <summary>A skill that breaks goes for the nearest monster that shows its weak moment, any other for this pawn.</summary>
    public APawn? GetSkillTargetPawn(APawn? inEnemy)
    {
        if (Skills?.CurrentActiveSkill?.SkillAIType != ESkillAIType.Uncontrol)
            return inEnemy;
        var best = inEnemy;
        var bestDistance = FarthestWeakMonster;
        foreach (var monster in Battle?.SceneSpawnMonsters ?? [])
        {
            if (!monster.Lives() || monster.IsDeath || monster.IsGhostMode || !ShowsWeakMoment(monster))
                continue;
            var distance = UGameStatices.GetDistance2D(Hero.ActorPosition, monster.ActorPosition);
            if (distance >= bestDistance)
                continue;
            best = monster;
            bestDistance = distance;
        }
        return best;
    }

    static bool ShowsWeakMoment(AMonsterPawn monster) =>
        monster.IsSpotNCState
        || monster.IsBreakSpotState
        || monster.IsCancelSpot
        || monster.MyActiveSkillBuff is { IsBreakTime: true };

    /// <summary>The hero's own place stands in for a missing target.</summary>
    void AimAt(USkillSystemRemote skills, APawn? target)
    {
        skills.SkillTarget = target;
        if (target == null)
            skills.SkillTargetPosition = Hero.ActorPosition;
        skills.SetUpdateTargetSpawnCountKey();
    }

    /// <summary>How far from its target the reserved skill is cast.</summary>
    float SkillReach
    {
        get
        {
            if (Skills is not { CurrentActiveSkill.table: { } row } skills)
                return 0;
            var monsterAI = (skills.SkillTarget as AAIPawn)?.MyVuzuAI as UVuzuAI_Monster;
            return (skills.IsDragReserveSkill ? row.drag_distance : row.distance) + (monsterAI?.AiCtrl?.AddSkillDistance ?? 0);
        }
    }

    protected override void Enter_SkillDashFollowEnemy(EVuzuAIState inPrevState)
    {
        LockJoystick(true);
        NavMovement?.BeginDashGroundSpeed(enemyDashSpeed);
        Hero.SetPassable(EPassableType.Moving, true);
        if (Skills is not { } skills)
            return;
        if (!skills.IsDragReserveSkill)
            AimAt(skills, GetSkillTargetPawn(Hero.GetEnemy()));
        NavMovement?.SetDestination(skills.SkillTargetPosition);
        skills.SkillTargetDirection = UGameStatices.GetDirection2D(Hero.ActorPosition, skills.SkillTargetPosition);
        if (Leader?.TryPlayChainSkill(Hero) == true)
            skills.isPlayChainSkill = true;
    }

    protected override void Update_SkillDashFollowEnemy()
    {
        if (Skills is not { CurrentActiveSkill: not null } skills || NavMovement is not { } movement)
        {
            NextAIState = VuzuAI_Idle;
            return;
        }
        // A target beyond the walkable ground is struck from its edge.
        if (movement.IsReachedDestination(SkillReach) || movement.IsAtEndOfWay)
            NextAIState = VuzuAI_Skill;
        else if (movement.IsBound && skills.SkillTarget == null)
            NextAIState = VuzuAI_Skill;
        else if (movement.IsBound)
            GiveUpSkill();
    }

    void GiveUpSkill()
    {
        Hero.UnReserveSkill(true);
        NextAIState = VuzuAI_Idle;
    }

    protected override void Leave_SkillDashFollowEnemy(EVuzuAIState inNextState)
    {
        NavMovement?.EndDashGroundSpeed();
        NavMovement?.StopDestination();
        if (inNextState is VuzuAI_TagChainSkillWait or VuzuAI_ChainSkillWait or VuzuAI_Skill)
            return;
        LockJoystick(false);
        Hero.SetPassable(EPassableType.Moving, false);
    }

    protected override void Enter_Skill(EVuzuAIState inPrevState)
    {
        if (Skills is not { } skills)
            return;
        if (skills.IsDragReserveSkill && UInGamePlayerData.instance is { } stage)
            stage.Achieve_DraggableSkillCount++;
        Hero.ActorDirection =
            skills.SkillTarget != null
                ? UGameStatices.GetDirection2D(Hero.ActorPosition, skills.SkillTargetPosition)
                : skills.SkillTargetDirection;
        if (!Hero.StartSkill(delegate_FinishedSkill))
        {
            GiveUpSkill();
            return;
        }
        if (Hero is ARemoteLeaderPawn leader && FindEnemy() is { } found)
        {
            leader.SetEnemy(found);
            leader.SetPassSecondaryEnemy(found);
        }
        Hero.FocusActor = skills.SkillTarget;
    }

    /// <summary>
    /// What has interrupted the skill keeps the state that it asked for. The skill ends in any state: else its icons would stay
    /// locked.
    /// </summary>
    public void OnSkillFinished()
    {
        if (IsAIState(VuzuAI_Skill) && NextAIState == VuzuAI_Skill)
            NextAIState = VuzuAI_AttackWait;
        Hero.EndSkill(false);
    }

    protected override void Leave_Skill(EVuzuAIState inNextState)
    {
        LockJoystick(false);
        Hero.FocusActor = Hero.GetEnemy();
        Hero.SetPassable(EPassableType.Moving, false);
    }
}
