namespace Kestrin.Client.Battle;

/// <summary>
/// Keeps something away while there is a reason to. Each reason takes and gives back its own lock only, so that nobody can free
/// what somebody else still holds.
/// </summary>
public sealed class Locks<TReason>
    where TReason : struct, Enum
{
    readonly HashSet<TReason> held = [];

    public bool IsFree => held.Count == 0;

    public void Set(TReason reason, bool isHeld)
    {
        if (isHeld)
            held.Add(reason);
        else
            held.Remove(reason);
    }
}

/// <summary>Reasons for which the player can't steer the leader.</summary>
public enum EJoystickLock
{
    /// <summary>The leader uses a skill, is stunned, or takes part in a film.</summary>
    LeaderIsBusy,
    CutScene,

    /// <summary>In a battle of two parties both are steered by their AI.</summary>
    TwoParties,
    Victory,
}

/// <summary>Reasons for which the battle's whole panel is out of sight.</summary>
public enum EPanelLock
{
    Opening,
    ChainSkill,
    Result,
}

/// <summary>Reasons for which the boss's bar is out of sight.</summary>
public enum EBossBarLock
{
    /// <summary>The parts around it are out of sight too.</summary>
    Panel,
    BossIsDead,
}
