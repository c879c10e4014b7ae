using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The way out of a zone, and the leader's goal. The battle keeps it hidden until the zone's script has ended.</summary>
public class APortalPoint : Component
{
    public SceneObject? FXPrefab;
    SceneObject? myFX;

    public override void OnEnabled()
    {
        if (myFX.Lives() || FXPrefab == null)
            return;
        myFX = World.Copy(FXPrefab, Object);
        UGameStatices.ZeroTransform(myFX.Transform);
    }

    public override void OnTriggerEnter(Collider other)
    {
        if (StageScript.IsLeader(other))
            UGameplayInfo.instance?.OnInGameScene_Finish();
    }
}
