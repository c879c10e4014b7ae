using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public sealed class UTagRemoteController : Component
{
    public void SpawnTagRemote() { }

    public void EndAttackTagRemote() { }

    public void FinishedTagRemote() { }
}
