using Kestrin.Data;

namespace Kestrin.Client.Battle;

// What these set stays so until another notify or the next action changes it.

public sealed class UNotify_Hittable : UAnimNotify<NotifyHittable>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) => owner.IsNotifyHittable = true;
}

public sealed class UNotify_NotHittable : UAnimNotify<NotifyNotHittable>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) => owner.IsNotifyHittable = false;
}

public sealed class UNotify_Movable : UAnimNotify<NotifyMovable>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) => owner.IsNotifyMoveable = true;
}

public sealed class UNotify_NotMovable : UAnimNotify<NotifyNotMovable>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame) => owner.IsNotifyMoveable = false;
}

public sealed class UNotify_State : UAnimNotify<NotifyState>
{
    public override void NotifyTick(AAnimActor owner, float prevFrame, float currentFrame)
    {
        owner.StateType = Data.stateType;
        owner.IgnoreAnimRecoil = Data.ignoreRecoil;
        owner.IgnoreStatusBar = Data.ignoreStatusBar;
    }
}

/// <summary>The body is gone while the window is open.</summary>
public sealed class UNotify_HiddenCHA : UAnimNotify<NotifyHiddenCHA>
{
    public override void Notify(AAnimActor owner) => Show(owner, false);

    public override void NotifyEnd(AAnimActor owner) => Show(owner, true);

    static void Show(AAnimActor owner, bool on)
    {
        if (owner.MySkinnedMeshRenderer is { } body)
            body.Enabled = on;
    }
}
