using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(notifies)
public sealed class UStiffenComponent : Component
{
    public APawn? owner { get; set; }

    public void StartStiffen(float inDuration, float inBlendInTime, float inSpeedRate) { }
}
