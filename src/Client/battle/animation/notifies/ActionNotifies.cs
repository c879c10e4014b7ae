using Kestrin.Data;

namespace Kestrin.Client.Battle;

/// <summary>Its end restores the usual speed, not the one from before.</summary>
public sealed class UNotify_AnimSpeed : UAnimNotify<NotifyAnimSpeed>
{
    public override void Notify(AAnimActor owner) => LivingPawn(owner)?.SetActorAnimSpeedRate(Data.animSpeed);

    public override void NotifyEnd(AAnimActor owner) => (owner as APawn)?.SetActorAnimSpeedRate(1);
}

/// <summary>A pawn that an instant buff grants a further action plays this one during its skill.</summary>
public sealed class UNotify_BuffAddAnim : UAnimNotify<NotifyBuffAddAnim>
{
    public override void Notify(AAnimActor owner)
    {
        if (
            LivingPawn(owner) is { MySkillSystem: { IsActiveSkill: true } skills, MyInstantBuff: { } buffs }
            && !UGameStatices.IsNullString(Data.addAnimName)
            && buffs.IsAppliedInstantBuff(UGameDefine.EInstantBuff.AddAnim)
        )
            skills.ReserveAnimForInstantBuff(Data.addAnimName);
    }
}

/// <summary>How fast the pawn turns, until another one says otherwise.</summary>
public sealed class UNotify_RotateSpeed : UAnimNotify<NotifyRotateSpeed>
{
    public override void Notify(AAnimActor owner) => LivingPawn(owner)?.MyMovement?.rotationSpeedRate = Data.speedRate;
}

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
        LivingPawn(owner)?.MyAnimComp?.TurnBone(Data.boneName, Data.rotateType, Data.rotateSpeedRate);

    public override void NotifyEnd(AAnimActor owner)
    {
        if (Data.isEnableNotifyEnd_RotateType)
            LivingPawn(owner)?.MyAnimComp?.TurnBone(Data.notifyEnd_RotateType);
    }
}

public sealed class UNotify_SpiritSpeed : UAnimNotify<NotifySpiritSpeed>
{
    public override void Notify(AAnimActor owner) =>
        (owner as ASpiritPawn)?.SetttingSpeed(Data.speed, Data.accel, Data.minSpeed, Data.maxSpeed);
}

/// <summary>Ends a spirit, or a monster that is neither a boss nor a gimmick.</summary>
public sealed class UNotify_Die : UAnimNotify<NotifyDie>
{
    public override void Notify(AAnimActor owner)
    {
        if (owner is ASpiritPawn spirit)
            spirit.OnShutdown();
        else if (owner is AMonsterPawn { IsPlayDeathAct: false } monster && monster.GetType() == typeof(AMonsterPawn))
            Kill(monster);
    }

    void Kill(AMonsterPawn monster)
    {
        // Ghosts and gods lose no health.
        monster.IsGhostMode = false;
        monster.IsGod = false;
        (monster.MyVuzuAI as UVuzuAI_Monster)?.AiCtrl?.isSkipDeathAct = Data.isSkipDeathAct;
        monster.SubtractHealthPoint(monster.MyActorStat?.HealthPointMax ?? 0, isIgnoreGameOver: true, isIgnorePassiveBuff: true);
        if (ASpawnKismet.instance is not { } script)
            return;
        script.OnMonsterHealth(monster);
        script.OnAllMonsterHP();
        script.OnAllMonsterCurrentHP();
        script.OnTriggerMonsterHP();
    }
}
