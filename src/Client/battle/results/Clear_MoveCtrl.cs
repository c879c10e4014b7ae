using System.Collections;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The first step of a victory: behind a black mask the heroes take their places for its picture.</summary>
public sealed class Clear_MoveCtrl : Component
{
    const float WidestAspect = 2;

    public void OnActive() => StartTask(nameof(MovePawn));

    public void OnInactive() { }

    IEnumerator MovePawn()
    {
        if (UGameplayInfo.instance is not UGameplayInfo_Adventrue battle)
            yield break;
        yield return Wait.Seconds(battle.gameplayUIRes.stayTime);
        yield return UISystemDialog.instance?.blackMaskCtrl.StartFadeIn(battle.gameplayUIRes.fadeInTime);
        if (battle.localCamera is { } camera)
            camera.CameraTransData.fov = FieldOfViewFor(camera.WorldCamera.FieldOfView, camera.WorldCamera.Aspect);
        foreach (var hero in battle.GetLocalGameplayingRemotes())
            if (hero != null)
                SendToMark(hero);
    }

    /// <summary>The vertical view, in degrees, with which a narrower screen shows as much to the sides as one of 16:9.</summary>
    public static float FieldOfViewFor(float usual, float aspect)
    {
        var halfWidth = MathF.Tan(float.DegreesToRadians(usual / 2)) * ALocalPlayerCamera.UsualAspect;
        return 2
            * float.RadiansToDegrees(MathF.Atan(halfWidth / (aspect < WidestAspect ? aspect : ALocalPlayerCamera.UsualAspect)));
    }

    static void SendToMark(ARemotePawn hero)
    {
        if (hero.IsLeaderRemote)
        {
            UGameplayInfo.instance?.LockJoystick(EJoystickLock.Victory, true);
            hero.PlayBeAttackedVoice();
        }
        hero.MyActiveSkillBuff?.Shutdown();
        if (hero.IsExistAnim("Idle"))
            hero.PlayAnim("Idle", 0.1f);
        hero.SetPassable(EPassableType.BattleOver, true);
        hero.MyVuzuAI?.ForceNextAIState = EVuzuAIState.VuzuAI_StageOverTargetMove;
    }
}
