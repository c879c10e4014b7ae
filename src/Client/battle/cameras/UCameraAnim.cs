using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A camera rig: a bone that a clip moves, and that the battle camera rides while the rig plays.</summary>
public class UCameraAnim : Component
{
    public const string CONST_MoveableBoneName = "CamboneAnim";
    const string BossAction = "Mon_Skill";

    public ECameraAnimFinish eventFinishType;

    /// <summary>In seconds.</summary>
    public float cameraAnimDuration = 1,
        cameraAnimBlendInTime = 0.1f,
        cameraAnimBlendOutTime = 0.2f;

    /// <summary>Puts the camera farther out than the bone, seen from the rig's root.</summary>
    public float cameraOffsetDistance;

    /// <summary>The pawns stand by while it plays.</summary>
    public bool isCinematic;
    public Transform? targetBone;

    /// <summary>Whom the events of the clip speak to.</summary>
    public AAnimActor? eventAnimActor;

    ClipState? animState;

    public Transform MyTransform => Transform;
    public Transform? CameraBone { get; private set; }
    public Transform? TargetBone => targetBone;
    public ClipPlayer? CamAnimation { get; private set; }
    public Vector3 CameraBoneWorldPosition => (CameraBone ?? Transform).Position;
    public Quaternion CameraBoneWorldRotation => (CameraBone ?? Transform).Rotation;

    public override void OnCreated()
    {
        CameraBone = Object.FindBelow(CONST_MoveableBoneName)?.Transform;
        if (CameraBone == null || Below<ClipPlayer>() is not { } player)
            return;
        CamAnimation = player;
        animState = player.DefaultClip is { } clip ? player[clip.Name] : player[0];
        // The camera blends into the clip's first pose before the clip plays.
        if (animState != null)
            player.Sample(animState.Name, 0);
    }

    public void PlayCameraAnim(float speedRate)
    {
        if (animState == null)
            return;
        animState.Speed = speedRate;
        animState.Wrap = WrapMode.Once;
        CamAnimation?.Play(animState.Name);
    }

    public void SetClipSpeed(float speed) => animState?.Speed = speed;

    public void StopCameraAnim() => CamAnimation?.Stop();

    public bool IsPlayingCameraAnim() => animState != null && CamAnimation?.IsPlaying(animState.Name) == true;

    [Obsolete(Uncalled.SoFar)]
    public void OnAnimEvent_PlayBossMobAnim()
    {
        if (UGameplayInfo.instance?.gameplayHUD == null)
            return;
        if (eventAnimActor.Alive()?.Get<UAnimComponent>() is { } actions && actions.IsExist(BossAction))
            actions.SetNextTickAction(BossAction, 0.1f);
    }

    /// <summary>Clips may name it; the HUD times the boss's title by itself.</summary>
    public void OnAnimEvent_ShowBossMonsterUI() { }

    /// <summary>Clips may name it; the game's speed is the battle controller's business.</summary>
    public void OnAnimEvent_GameSpeed() { }
}
