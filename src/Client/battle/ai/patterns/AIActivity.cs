namespace Kestrin.Client.Battle;

/// <summary>
/// What a monster is doing. It is made when an action begins, and dropped when that has ended or is broken off, together with the
/// group that it belongs to: so nothing of it can pass for a part of what the monster does next.
/// </summary>
sealed class AIActivity(AMonsterPawn pawn)
{
    /// <summary>The action whose custom list is running.</summary>
    public AIActBase? Custom { get; set; }

    /// <summary>The assault or random group that the running action belongs to.</summary>
    public AIActBase? Master { get; set; }
    public AssaultSession? Assault { get; private set; }
    public APawn? AssaultTarget { get; private set; }

    public void BeginAssault(AssaultSession assault, APawn? target)
    {
        Assault = assault;
        AssaultTarget = target;
        pawn.RateAISpeed = assault.Speed;
        if (!string.IsNullOrEmpty(assault.MoveActionName))
            pawn.MyAnimComp?.moveActionName = assault.MoveActionName;
    }

    public void EndAssault()
    {
        Assault = null;
        AssaultTarget = null;
        Master = null;
        pawn.RateAISpeed = 1;
        pawn.MyAnimComp?.SetDefaultMoveActionName();
    }

    /// <summary>Leaves the monster as it was before.</summary>
    public void End()
    {
        EndAssault();
        if (pawn.MyMovementForNav is { } movement)
            movement.isAutoFocusDirection = movement.isAutoFocusDirectionDefault;
    }
}
