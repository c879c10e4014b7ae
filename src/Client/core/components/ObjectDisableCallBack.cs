using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Runs a list of handlers whenever its object is hidden.</summary>
public sealed class ObjectDisableCallBack : Component
{
    public EventList callBack = new();

    public override void OnDisabled() => callBack.Fire();
}
