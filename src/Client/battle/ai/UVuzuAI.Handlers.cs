/*
 * Ties AI states to methods of the same object: for each state it lists, one method for entering,
 * one for updating and one for leaving. Bind takes a state and returns the three as delegates in a
 * Handlers record, or null for a state without an arm. The virtual methods below are the targets
 * of those delegates, and a subclass changes what a state does by overriding them; Bind itself is
 * private and stays as it is. Nothing here keeps the current state or runs a handler: whoever
 * calls Bind must do both.
 */
using static Kestrin.Client.Battle.EVuzuAIState;

namespace Kestrin.Client.Battle;

/// <summary>The three handlers of each state. Here they do nothing: heroes and monsters override those that they need.</summary>
public partial class UVuzuAI
{
    /// <summary>
    /// Enter and Leave share this shape. The argument is the state at the other end of the change,
    /// which the methods below call inPrevState on entering and inNextState on leaving. For a
    /// change from Idle to Attack, Leave_Idle would get VuzuAI_Attack and Enter_Attack would get
    /// VuzuAI_Idle.
    /// </summary>
    delegate void Change(EVuzuAIState inOtherState);

    /// <summary>
    /// The order of the arguments matters: Enter and Leave have the same type, so an arm of Bind
    /// that swapped them would still compile. Update has a type of its own and can't be mixed up
    /// with them. The three are set once, on creation, and each delegate holds on to the AI object
    /// it was made from.
    /// </summary>
    sealed record Handlers(Change Enter, FDelegateAIUpdate Update, Change Leave);

    /// <summary>
    /// The methods are virtual, so each delegate points to the override of the object's real class.
    /// If a subclass overrides only Update_Attack, Bind(VuzuAI_Attack) gives that override between
    /// the empty Enter_Attack and Leave_Attack. Each call that finds an arm makes a new record and
    /// three new delegates. A state without an arm gives null instead of an exception, so the
    /// result must be checked before use. Because of the last arm the compiler doesn't report a
    /// state that was forgotten here.
    /// </summary>
    Handlers? Bind(EVuzuAIState state) =>
        state switch
        {
            VuzuAI_Idle => new(Enter_Idle, Update_Idle, Leave_Idle),
            VuzuAI_PortalFollow => new(Enter_PortalFollow, Update_PortalFollow, Leave_PortalFollow),
            VuzuAI_LeaderFollow => new(Enter_LeaderFollow, Update_LeaderFollow, Leave_LeaderFollow),
            VuzuAI_EnemyFollow => new(Enter_EnemyFollow, Update_EnemyFollow, Leave_EnemyFollow),
            VuzuAI_DashApproach => new(Enter_DashApproach, Update_DashApproach, Leave_DashApproach),
            VuzuAI_AttackWait => new(Enter_AttackWait, Update_AttackWait, Leave_AttackWait),
            VuzuAI_Attack => new(Enter_Attack, Update_Attack, Leave_Attack),
            VuzuAI_SkillDashFollowEnemy => new(
                Enter_SkillDashFollowEnemy,
                Update_SkillDashFollowEnemy,
                Leave_SkillDashFollowEnemy
            ),
            VuzuAI_TagChainSkillWait => new(Enter_TagChainSkillWait, Update_TagChainSkillWait, Leave_TagChainSkillWait),
            VuzuAI_ChainSkillWait => new(Enter_ChainSkillWait, Update_ChainSkillWait, Leave_ChainSkillWait),
            VuzuAI_Skill => new(Enter_Skill, Update_Skill, Leave_Skill),
            VuzuAI_Evasion => new(Enter_Evasion, Update_Evasion, Leave_Evasion),
            VuzuAI_UncontrolDebuffState => new(
                Enter_UncontrolDebuffState,
                Update_UncontrolDebuffState,
                Leave_UncontrolDebuffState
            ),
            VuzuAI_Dead => new(Enter_Dead, Update_Dead, Leave_Dead),
            VuzuAI_DeadWait => new(Enter_DeadWait, Update_DeadWait, Leave_DeadWait),
            VuzuAI_JoystickMoving => new(Enter_JoystickMoving, Update_JoystickMoving, Leave_JoystickMoving),
            VuzuAI_SecondEacape => new(Enter_SecondEacape, Update_SecondEacape, Leave_SecondEacape),
            VuzuAI_TagRemoteDashMove => new(Enter_TagRemoteDashMove, Update_TagRemoteDashMove, Leave_TagRemoteDashMove),
            VuzuAI_TagRemoteSpawn => new(Enter_TagRemoteSpawn, Update_TagRemoteSpawn, Leave_TagRemoteSpawn),
            VuzuAI_TagRemoteSkillWait => new(Enter_TagRemoteSkillWait, Update_TagRemoteSkillWait, Leave_TagRemoteSkillWait),
            VuzuAI_TagRemoteSkill => new(Enter_TagRemoteSkill, Update_TagRemoteSkill, Leave_TagRemoteSkill),
            VuzuAI_TagRemoteHide => new(Enter_TagRemoteHide, Update_TagRemoteHide, Leave_TagRemoteHide),
            VuzuAI_TagLeaderBackMove => new(Enter_TagLeaderBackMove, Update_TagLeaderBackMove, Leave_TagLeaderBackMove),
            VuzuAI_TagLeaderFrontMove => new(Enter_TagLeaderFrontMove, Update_TagLeaderFrontMove, Leave_TagLeaderFrontMove),
            VuzuAI_FeverGesture => new(Enter_FeverGesture, Update_FeverGesture, Leave_FeverGesture),
            VuzuAI_FeverGestureWait => new(Enter_FeverGestureWait, Update_FeverGestureWait, Leave_FeverGestureWait),
            VuzuAI_Cinematic => new(Enter_Cinematic, Update_Cinematic, Leave_Cinematic),
            VuzuAI_StageOverTargetMove => new(Enter_StageOverTargetMove, Update_StageOverTargetMove, Leave_StageOverTargetMove),
            VuzuAI_StageOverIdle => new(Enter_StageOverIdle, Update_StageOverIdle, Leave_StageOverIdle),
            VuzuAI_MatchOverTargetMove => new(Enter_MatchOverTargetMove, Update_MatchOverTargetMove, Leave_MatchOverTargetMove),
            VuzuAI_MatchOverIdle => new(Enter_MatchOverIdle, Update_MatchOverIdle, Leave_MatchOverIdle),
            VuzuAI_Anim => new(Enter_Anim, Update_Anim, Leave_Anim),
            VuzuAI_Delay => new(Enter_Delay, Update_Delay, Leave_Delay),
            VuzuAI_Escape => new(Enter_Escape, Update_Escape, Leave_Escape),
            _ => null,
        };

    /// <summary>
    /// The body is empty, so a direct subclass loses nothing by not calling base. An override
    /// further down does lose its parent's work if it leaves that call out.
    /// </summary>
    protected virtual void Enter_Idle(EVuzuAIState inPrevState) { }

    /// <summary>
    /// No elapsed time is handed in; an override that counts time has to get it elsewhere. A
    /// parameter added here would no longer fit FDelegateAIUpdate in Bind.
    /// </summary>
    protected virtual void Update_Idle() { }

    /// <summary>
    /// By inNextState an override can tell where the change leads, and clean up differently for
    /// different states.
    /// </summary>
    protected virtual void Leave_Idle(EVuzuAIState inNextState) { }

    protected virtual void Enter_PortalFollow(EVuzuAIState inPrevState) { }

    protected virtual void Update_PortalFollow() { }

    protected virtual void Leave_PortalFollow(EVuzuAIState inNextState) { }

    protected virtual void Enter_LeaderFollow(EVuzuAIState inPrevState) { }

    protected virtual void Update_LeaderFollow() { }

    protected virtual void Leave_LeaderFollow(EVuzuAIState inNextState) { }

    protected virtual void Enter_EnemyFollow(EVuzuAIState inPrevState) { }

    protected virtual void Update_EnemyFollow() { }

    protected virtual void Leave_EnemyFollow(EVuzuAIState inNextState) { }

    protected virtual void Enter_DashApproach(EVuzuAIState inPrevState) { }

    protected virtual void Update_DashApproach() { }

    protected virtual void Leave_DashApproach(EVuzuAIState inNextState) { }

    protected virtual void Enter_AttackWait(EVuzuAIState inPrevState) { }

    protected virtual void Update_AttackWait() { }

    protected virtual void Leave_AttackWait(EVuzuAIState inNextState) { }

    protected virtual void Enter_Attack(EVuzuAIState inPrevState) { }

    protected virtual void Update_Attack() { }

    protected virtual void Leave_Attack(EVuzuAIState inNextState) { }

    /// <summary>
    /// Bound apart from DashApproach: an override for one dash has no effect on the other, so
    /// behaviour they share must be called from both.
    /// </summary>
    protected virtual void Enter_SkillDashFollowEnemy(EVuzuAIState inPrevState) { }

    protected virtual void Update_SkillDashFollowEnemy() { }

    protected virtual void Leave_SkillDashFollowEnemy(EVuzuAIState inNextState) { }

    protected virtual void Enter_TagChainSkillWait(EVuzuAIState inPrevState) { }

    protected virtual void Update_TagChainSkillWait() { }

    protected virtual void Leave_TagChainSkillWait(EVuzuAIState inNextState) { }

    /// <summary>
    /// TagChainSkillWait has its own three methods; overriding these leaves that state empty.
    /// </summary>
    protected virtual void Enter_ChainSkillWait(EVuzuAIState inPrevState) { }

    protected virtual void Update_ChainSkillWait() { }

    protected virtual void Leave_ChainSkillWait(EVuzuAIState inNextState) { }

    protected virtual void Enter_Skill(EVuzuAIState inPrevState) { }

    protected virtual void Update_Skill() { }

    protected virtual void Leave_Skill(EVuzuAIState inNextState) { }

    protected virtual void Enter_Evasion(EVuzuAIState inPrevState) { }

    protected virtual void Update_Evasion() { }

    protected virtual void Leave_Evasion(EVuzuAIState inNextState) { }

    protected virtual void Enter_UncontrolDebuffState(EVuzuAIState inPrevState) { }

    protected virtual void Update_UncontrolDebuffState() { }

    protected virtual void Leave_UncontrolDebuffState(EVuzuAIState inNextState) { }

    protected virtual void Enter_Dead(EVuzuAIState inPrevState) { }

    protected virtual void Update_Dead() { }

    protected virtual void Leave_Dead(EVuzuAIState inNextState) { }

    /// <summary>
    /// Dead and DeadWait are two states. What Enter_Dead sets up passes through Leave_Dead on a
    /// change to DeadWait, so clearing it there would take it from this one.
    /// </summary>
    protected virtual void Enter_DeadWait(EVuzuAIState inPrevState) { }

    protected virtual void Update_DeadWait() { }

    protected virtual void Leave_DeadWait(EVuzuAIState inNextState) { }

    protected virtual void Enter_JoystickMoving(EVuzuAIState inPrevState) { }

    protected virtual void Update_JoystickMoving() { }

    protected virtual void Leave_JoystickMoving(EVuzuAIState inNextState) { }

    /// <summary>
    /// The spelling is that of the enum member, and Bind and overrides use it too, so the names
    /// must change together. Escape, at the end, is another state.
    /// </summary>
    protected virtual void Enter_SecondEacape(EVuzuAIState inPrevState) { }

    protected virtual void Update_SecondEacape() { }

    protected virtual void Leave_SecondEacape(EVuzuAIState inNextState) { }

    /// <summary>
    /// The TagRemote states are bound one by one, and nothing here fixes an order among them; an
    /// override must not count on having come from a certain one without looking at inPrevState.
    /// </summary>
    protected virtual void Enter_TagRemoteDashMove(EVuzuAIState inPrevState) { }

    protected virtual void Update_TagRemoteDashMove() { }

    protected virtual void Leave_TagRemoteDashMove(EVuzuAIState inNextState) { }

    protected virtual void Enter_TagRemoteSpawn(EVuzuAIState inPrevState) { }

    protected virtual void Update_TagRemoteSpawn() { }

    protected virtual void Leave_TagRemoteSpawn(EVuzuAIState inNextState) { }

    protected virtual void Enter_TagRemoteSkillWait(EVuzuAIState inPrevState) { }

    protected virtual void Update_TagRemoteSkillWait() { }

    protected virtual void Leave_TagRemoteSkillWait(EVuzuAIState inNextState) { }

    protected virtual void Enter_TagRemoteSkill(EVuzuAIState inPrevState) { }

    protected virtual void Update_TagRemoteSkill() { }

    protected virtual void Leave_TagRemoteSkill(EVuzuAIState inNextState) { }

    protected virtual void Enter_TagRemoteHide(EVuzuAIState inPrevState) { }

    protected virtual void Update_TagRemoteHide() { }

    protected virtual void Leave_TagRemoteHide(EVuzuAIState inNextState) { }

    protected virtual void Enter_TagLeaderBackMove(EVuzuAIState inPrevState) { }

    protected virtual void Update_TagLeaderBackMove() { }

    protected virtual void Leave_TagLeaderBackMove(EVuzuAIState inNextState) { }

    protected virtual void Enter_TagLeaderFrontMove(EVuzuAIState inPrevState) { }

    protected virtual void Update_TagLeaderFrontMove() { }

    protected virtual void Leave_TagLeaderFrontMove(EVuzuAIState inNextState) { }

    protected virtual void Enter_FeverGesture(EVuzuAIState inPrevState) { }

    protected virtual void Update_FeverGesture() { }

    protected virtual void Leave_FeverGesture(EVuzuAIState inNextState) { }

    protected virtual void Enter_FeverGestureWait(EVuzuAIState inPrevState) { }

    protected virtual void Update_FeverGestureWait() { }

    protected virtual void Leave_FeverGestureWait(EVuzuAIState inNextState) { }

    protected virtual void Enter_Cinematic(EVuzuAIState inPrevState) { }

    protected virtual void Update_Cinematic() { }

    protected virtual void Leave_Cinematic(EVuzuAIState inNextState) { }

    protected virtual void Enter_StageOverTargetMove(EVuzuAIState inPrevState) { }

    protected virtual void Update_StageOverTargetMove() { }

    protected virtual void Leave_StageOverTargetMove(EVuzuAIState inNextState) { }

    /// <summary>
    /// StageOver and MatchOver each have a move state and an idle state, with no handler in common.
    /// </summary>
    protected virtual void Enter_StageOverIdle(EVuzuAIState inPrevState) { }

    protected virtual void Update_StageOverIdle() { }

    protected virtual void Leave_StageOverIdle(EVuzuAIState inNextState) { }

    protected virtual void Enter_MatchOverTargetMove(EVuzuAIState inPrevState) { }

    protected virtual void Update_MatchOverTargetMove() { }

    protected virtual void Leave_MatchOverTargetMove(EVuzuAIState inNextState) { }

    protected virtual void Enter_MatchOverIdle(EVuzuAIState inPrevState) { }

    protected virtual void Update_MatchOverIdle() { }

    protected virtual void Leave_MatchOverIdle(EVuzuAIState inNextState) { }

    protected virtual void Enter_Anim(EVuzuAIState inPrevState) { }

    protected virtual void Update_Anim() { }

    protected virtual void Leave_Anim(EVuzuAIState inNextState) { }

    /// <summary>
    /// The length of the delay isn't passed in, so an override must find it by itself, for instance
    /// starting a count here and checking it in Update_Delay.
    /// </summary>
    protected virtual void Enter_Delay(EVuzuAIState inPrevState) { }

    protected virtual void Update_Delay() { }

    protected virtual void Leave_Delay(EVuzuAIState inNextState) { }

    protected virtual void Enter_Escape(EVuzuAIState inPrevState) { }

    protected virtual void Update_Escape() { }

    /// <summary>
    /// A new state needs its enum member, three methods like these and an arm in Bind; without the
    /// arm the methods are never bound, though all compiles.
    /// </summary>
    protected virtual void Leave_Escape(EVuzuAIState inNextState) { }
}
