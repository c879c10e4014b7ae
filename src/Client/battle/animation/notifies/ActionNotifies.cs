using Kestrin.Data;

namespace Kestrin.Client.Battle;

public sealed class UNotify_ChangeAnim : UAnimNotify<NotifyChangeAnim>
{
    public override void Notify(AAnimActor owner)
    {
        if (Data.changeAnimName != "")
            owner.PlayAnim(Data.changeAnimName, Data.blendFrame);
    }
}

/// <summary>The next blow of a combination may begin.</summary>
public sealed class UNotify_NextAction : UAnimNotify<NotifyNextAction>
{
    public override void Notify(AAnimActor owner) => owner.OnNextAction(owner.GetPlayingAnimName() ?? "", Data.nextActionType);
}

/// <summary>Turns a bone after whom the owner has in view.</summary>
public sealed class UNotify_RotateTarget : UAnimNotify<NotifyRotateTarget>
{
    public override void Notify(AAnimActor owner) =>
        owner.MyAnimComp?.TurnBone(Data.boneName, Data.rotateType, Data.rotateSpeedRate);

    public override void NotifyEnd(AAnimActor owner)
    {
        if (Data.isEnableNotifyEnd_RotateType)
            owner.MyAnimComp?.TurnBone(Data.notifyEnd_RotateType);
    }
}

public sealed class UNotify_SpiritSpeed : UAnimNotify<NotifySpiritSpeed>
{
    public override void Notify(AAnimActor owner) =>
        (owner as ASpiritPawn)?.SetttingSpeed(Data.speed, Data.accel, Data.minSpeed, Data.maxSpeed);
}

public sealed class UNotify_Die : UAnimNotify<NotifyDie>
{
    public override void Notify(AAnimActor owner) => owner.OnNotifyDie(Data.isSkipDeathAct);
}
