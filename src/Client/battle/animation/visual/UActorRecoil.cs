using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(notifies)
public sealed class UActorRecoil : Component
{
    public bool IsDisableScaleFactor { get; set; }

    public void OnPreStart() { }

    public void PlayActorRecoil() { }
}
