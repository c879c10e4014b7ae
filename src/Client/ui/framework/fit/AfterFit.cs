using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Tells when the window has changed shape and everything else has followed: for what code has placed beside a widget of another
/// page. Also told once at the beginning.
/// </summary>
[Order(HookOrder.AfterFit)]
public sealed class AfterFit : ScreenFit
{
    public Action? Fitted { get; set; }

    protected override void Fit() => Fitted?.Invoke();
}
