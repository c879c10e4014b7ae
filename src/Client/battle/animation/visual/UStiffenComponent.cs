using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The hit stop: slows a pawn's action for a moment when its blow lands. All times are seconds of the pawn's own time.</summary>
public sealed class UStiffenComponent : Component
{
    float blendInTime,
        flowBlendInTime,
        duration,
        speedRate = 1;

    public APawn? owner { get; set; }

    public void OnPreStart(APawn inOwner) => owner = inOwner;

    /// <summary>One that is running starts over.</summary>
    public void StartStiffen(float inDuration, float inBlendInTime, float inSpeedRate)
    {
        duration = inDuration;
        blendInTime = inBlendInTime;
        speedRate = inSpeedRate;
        flowBlendInTime = 0;
    }

    public void EndStiffen()
    {
        owner?.RateStiffenSpeed = 1;
        duration = 0;
    }

    public override void OnFrame()
    {
        if (owner == null || duration <= 0)
            return;
        var passed = owner.InGameActorDeltaTime;
        if (flowBlendInTime <= blendInTime)
        {
            flowBlendInTime += passed;
            owner.RateStiffenSpeed = Vectors.Lerp(1, speedRate, blendInTime > 0 ? flowBlendInTime / blendInTime : 1);
            return;
        }
        duration -= passed;
        if (duration <= 0)
            EndStiffen();
    }
}
