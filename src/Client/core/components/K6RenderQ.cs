using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Draws its object later than its materials say, and no other object that has them.</summary>
public sealed class K6RenderQ : Component
{
    public int addQueueValue = 1;

    public override void OnStarted()
    {
        foreach (var material in Get<Renderer>()?.Materials ?? [])
            material.Queue += addQueueValue;
    }
}
