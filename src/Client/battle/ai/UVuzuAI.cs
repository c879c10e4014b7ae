using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;

namespace Kestrin.Client.Battle;

/// <summary>
/// The state machine that steers a pawn. A state that is asked for in one frame is entered at the next update, and has its first
/// update in the one after that. Of several requests in a frame the last one counts.
/// </summary>
public partial class UVuzuAI : Component
{
    public delegate void FDelegateAIUpdate();

    /// <summary>By state; each is bound when it is first needed.</summary>
    readonly Handlers?[] handlers = new Handlers?[(int)VuzuAI_Max];

    FDelegateAIUpdate? DelegateAIUpdate;
    EVuzuAIState nextAIState;
    bool isActive;

    /// <summary>A state has been asked for: the update handler rests until it is the present one.</summary>
    bool bWaitAIUpdate;

    public AAIPawn? MyPawn { get; private set; }
    public UNavMovement? NavMovement { get; private set; }
    public EVuzuAIState currentAIState { get; private set; }
    public bool IsAIStop => !isActive;

    /// <summary>The state for the next update.</summary>
    public EVuzuAIState NextAIState
    {
        get => nextAIState;
        set
        {
            nextAIState = value;
            bWaitAIUpdate = true;
        }
    }

    /// <summary>Changes at once. Set within an enter handler, it is entered a second time at the next update.</summary>
    public EVuzuAIState ForceNextAIState
    {
        get => nextAIState;
        set
        {
            nextAIState = value;
            UpdateAIState(value);
        }
    }

    public bool IsAIState(EVuzuAIState state) => currentAIState == state;

    public virtual void PreStart()
    {
        MyPawn = Get<AAIPawn>();
        NavMovement = Get<UNavMovement>();
    }

    public virtual void InitializeCSV() => RestartAI();

    public virtual void RestartAI()
    {
        isActive = true;
        NextAIState = VuzuAI_Idle;
        UpdateAIState(VuzuAI_Idle);
    }

    public void StopAI()
    {
        isActive = false;
        NextAIState = VuzuAI_None;
        UpdateAIState(VuzuAI_None);
    }

    public override void OnDestroyed()
    {
        MyPawn = null;
        NavMovement = null;
    }

    public virtual void UpdateAI()
    {
        if (MyPawn is not { IsDeath: false })
            return;
        UpdateAIState(nextAIState);
        if (!bWaitAIUpdate)
            DelegateAIUpdate?.Invoke();
    }

    public virtual APawn? FindEnemy() => null;

    public void UpdateAIState(EVuzuAIState state)
    {
        if (state == currentAIState)
        {
            bWaitAIUpdate = false;
            return;
        }
        LeaveState(currentAIState, state);
        EnterState(state);
        currentAIState = state;
    }

    void LeaveState(EVuzuAIState left, EVuzuAIState next) => HandlersOf(left)?.Leave(next);

    /// <summary>A state without handlers has no update either: a stopped pawn that lives must not go on with its last state.</summary>
    protected void EnterState(EVuzuAIState state)
    {
        var entered = HandlersOf(state);
        entered?.Enter(currentAIState);
        DelegateAIUpdate = entered?.Update;
    }

    Handlers? HandlersOf(EVuzuAIState state) =>
        state is > VuzuAI_None and < VuzuAI_Max ? handlers[(int)state] ??= Bind(state) : null;
}
