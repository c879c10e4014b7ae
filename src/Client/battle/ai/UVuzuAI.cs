using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public class UVuzuAI : Component
{
    EVuzuAIState currentAIState;

    public AAIPawn? MyPawn { get; private set; }
    public UNavMovement? NavMovement { get; private set; }
    public bool IsAIStop => currentAIState == EVuzuAIState.VuzuAI_None;
    public EVuzuAIState NextAIState { get; set; }
    public EVuzuAIState ForceNextAIState
    {
        get => NextAIState;
        set => currentAIState = NextAIState = value;
    }

    public bool IsAIState(EVuzuAIState state) => currentAIState == state;

    public virtual void PreStart()
    {
        MyPawn = Get<AAIPawn>();
        NavMovement = Get<UNavMovement>();
    }

    public virtual void InitializeCSV() => RestartAI();

    public virtual void RestartAI() => ForceNextAIState = EVuzuAIState.VuzuAI_Idle;

    public void StopAI() => ForceNextAIState = EVuzuAIState.VuzuAI_None;

    public virtual void UpdateAI() => currentAIState = NextAIState;

    public virtual APawn? FindEnemy() => null;

    protected virtual void Enter_Idle(EVuzuAIState inPrevState) { }

    protected virtual void Update_Idle() { }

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

    protected virtual void Enter_SkillDashFollowEnemy(EVuzuAIState inPrevState) { }

    protected virtual void Update_SkillDashFollowEnemy() { }

    protected virtual void Leave_SkillDashFollowEnemy(EVuzuAIState inNextState) { }

    protected virtual void Enter_Skill(EVuzuAIState inPrevState) { }

    protected virtual void Update_Skill() { }

    protected virtual void Leave_Skill(EVuzuAIState inNextState) { }

    protected virtual void Enter_UncontrolDebuffState(EVuzuAIState inPrevState) { }

    protected virtual void Update_UncontrolDebuffState() { }

    protected virtual void Leave_UncontrolDebuffState(EVuzuAIState inNextState) { }

    protected virtual void Enter_Dead(EVuzuAIState inPrevState) { }

    protected virtual void Update_Dead() { }

    protected virtual void Leave_Dead(EVuzuAIState inNextState) { }

    protected virtual void Enter_DeadWait(EVuzuAIState inPrevState) { }

    protected virtual void Update_DeadWait() { }

    protected virtual void Leave_DeadWait(EVuzuAIState inNextState) { }

    protected virtual void Enter_Cinematic(EVuzuAIState inPrevState) { }

    protected virtual void Update_Cinematic() { }

    protected virtual void Leave_Cinematic(EVuzuAIState inNextState) { }

    protected virtual void Enter_Anim(EVuzuAIState inPrevState) { }

    protected virtual void Update_Anim() { }

    protected virtual void Leave_Anim(EVuzuAIState inNextState) { }

    protected virtual void Enter_Delay(EVuzuAIState inPrevState) { }

    protected virtual void Update_Delay() { }

    protected virtual void Leave_Delay(EVuzuAIState inNextState) { }

    protected virtual void Enter_Escape(EVuzuAIState inPrevState) { }

    protected virtual void Update_Escape() { }

    protected virtual void Leave_Escape(EVuzuAIState inNextState) { }
}
