using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>One of the player's own heroes takes the camera.</summary>
public sealed class UNotify_CameraAnim : UAnimNotify<NotifyCameraAnim>
{
    public SceneObject? camAnimPrefab => Asset<SceneObject>(Data.camAnimPrefabName);

    public override void Notify(AAnimActor owner)
    {
        if (owner is not ARemotePawn { IsLocalPlayer: true } || camAnimPrefab == null || UGameplayInfo.instance is not { } battle)
            return;
        battle.localCamera?.CameraAnimMod.AddCameraAnim(this, owner.Transform, null);
        if (battle.isTagChainSkill)
            battle.isChainSkillCamera = true;
    }
}

/// <summary>Only heroes and bosses shake the camera, themselves or through their spirits.</summary>
public sealed class UNotify_CameraShake : UAnimNotify<NotifyCameraShake>
{
    public SceneObject? shakePrefab => Asset<SceneObject>(Data.shakePrefabName);

    public override void Notify(AAnimActor owner)
    {
        if (owner.InstigatorPawn is null or { IsDeath: true } or AMonsterPawn { IsBossMonster: false })
            return;
        if (shakePrefab?.Get<UCameraShake>() is { } shake)
            UGameplayInfo.instance?.localCamera?.CameraShakeMod.AddCameraShake(shake, Data.shakeScale);
    }
}

/// <summary>The colour stays when the window closes.</summary>
public sealed class UNotify_ChangeBgColor : UAnimNotify<NotifyChangeBgColor>
{
    public override void Notify(AAnimActor owner) =>
        LivingPawn(owner)?.OnChangeCameraBgStart(new Color(Data.r, Data.g, Data.b, Data.a));
}

/// <summary>All others are slowed while the window is open.</summary>
public sealed class UNotify_BulletTime : UAnimNotify<NotifyBulletTime>
{
    public override void Notify(AAnimActor owner) => LivingPawn(owner)?.ActiveBulletTime(UQuorvinGameSpeed.BulletTimeType.Notify);

    public override void NotifyEnd(AAnimActor owner) => LivingPawn(owner)?.DeactiveBulletTime();
}

/// <summary>Slows the whole world for a moment of a chain skill.</summary>
public sealed class UNotify_ChainSkillGameSpeed : UAnimNotify<NotifyChainSkillGameSpeed>
{
    public override void Notify(AAnimActor owner) => (LivingPawn(owner) as ARemotePawn)?.OnChainSkillGameSpeed(Data.duration);
}

/// <summary>Hides whoever stands between the camera and the hero.</summary>
public sealed class UNotify_ChainHiddenPicking : UAnimNotify<NotifyChainHiddenPicking>
{
    public override void Notify(AAnimActor owner) => (owner as ARemotePawn)?.StartPickingHidden();

    public override void NotifyEnd(AAnimActor owner) => (owner as ARemotePawn)?.EndPickingHidden();
}

/// <summary>A mark for authors; nothing reacts to it.</summary>
public sealed class UNotify_ChainTagSkill : UAnimNotify<NotifyChainTagSkill>;
