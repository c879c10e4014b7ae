using Kestrin.Data;

namespace Kestrin.Client.Battle;

// What these set stays so until another notify or the next action changes it.

public sealed class UNotify_Hittable : UAnimNotify<NotifyHittable>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) => owner.isNotifyHittable = true;
}

public sealed class UNotify_NotHittable : UAnimNotify<NotifyNotHittable>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) => owner.isNotifyHittable = false;
}

public sealed class UNotify_Movable : UAnimNotify<NotifyMovable>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) => owner.isNotifyMoveable = true;
}

public sealed class UNotify_NotMovable : UAnimNotify<NotifyNotMovable>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) => owner.isNotifyMoveable = false;
}

public sealed class UNotify_State : UAnimNotify<NotifyState>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame)
    {
        owner.StateType = Data.stateType;
        owner.ignoreAnimRecoil = Data.ignoreRecoil;
        owner.ignoreStatusBar = Data.ignoreStatusBar;
    }
}

/// <summary>The body is gone while the window is open.</summary>
public sealed class UNotify_HiddenCHA : UAnimNotify<NotifyHiddenCHA>
{
    public override void Notify(AAnimActor owner) => Show(owner, false);

    public override void NotifyEnd(AAnimActor owner) => Show(owner, true);

    static void Show(AAnimActor owner, bool on)
    {
        if (owner.mySkinnedMeshRenderer is { } body)
            body.Enabled = on;
    }
}

/// <summary>The pawn neither stands nor walks by itself, until its default action is asked for.</summary>
public sealed class UNotify_IgnoreIdle : UAnimNotify<NotifyIgnoreIdle>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) =>
        LivingPawn(owner)?.notifyDisableDefaultAnim = true;
}

/// <summary>Others walk through the pawn while the window is open.</summary>
public sealed class UNotify_NotBlocking : UAnimNotify<NotifyNotBlocking>
{
    public override void Notify(AAnimActor owner) => (owner as AAIPawn)?.SetPassable(EPassableType.Action, true);

    public override void NotifyEnd(AAnimActor owner) => (owner as AAIPawn)?.SetPassable(EPassableType.Action, false);
}

/// <summary>A monster is a ghost for the window, or becomes one, or stops being one.</summary>
public sealed class UNotify_GhostState : UAnimNotify<NotifyGhostState>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame)
    {
        if (owner is not AMonsterPawn monster)
            return;
        if (Data.GhostType == EGhostType.EndType)
            EndGhostMode(monster);
        else
            StartGhostMode(monster);
    }

    public override void NotifyEnd(AAnimActor owner)
    {
        if (Data.GhostType == EGhostType.NotifyType && owner is AMonsterPawn monster)
            EndGhostMode(monster);
    }

    static void StartGhostMode(AMonsterPawn monster)
    {
        if (monster.IsGhostMode)
            return;
        monster.IsGhostMode = true;
        if (StrongMonster(monster) != null)
            monster.BlockingPriority = UNavMovement.CNav_GhostModePriority;
    }

    static void EndGhostMode(AMonsterPawn monster)
    {
        if (StrongMonster(monster) != null)
            monster.BlockingPriority = monster.IsBossMonster
                ? UNavMovement.CNav_BossMobPriority
                : UNavMovement.CNav_ElitMobPriority;
        monster.IsGhostMode = false;
    }
}

/// <summary>Skills don't take hold of a strong monster while the window is open.</summary>
public sealed class UNotify_SkillImmune : UAnimNotify<NotifySkillImmune>
{
    public override void Notify(AAnimActor owner) => StrongMonster(LivingPawn(owner))?.SetSkillImmune(true, Data.rimColor);

    public override void NotifyEnd(AAnimActor owner) => StrongMonster(LivingPawn(owner))?.SetSkillImmune(false, Data.rimColor);
}
