using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(stage)
public sealed class UIEnemyTargetAim : Component
{
    public void StartAimTarget(APawn inTarget) { }

    public void EndAimTarget() { }
}
