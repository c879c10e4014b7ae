namespace Kestrin.Client.HalvornS;

/// <summary>
/// The publisher's SDK, by the names of its operations. Where the last argument is a handler's number, the answers come later, as
/// JSON texts to <see cref="HVGameObject.Callback"/>; with 0 nobody waits.
/// </summary>
public interface INativeSdk
{
    object? Call(string operation, params object?[] arguments);
}
