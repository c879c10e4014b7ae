using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// The spinner in the corner of a loading picture. It takes the place of the dialogs' wait indicator, which would stand on a
/// hero's face in the picture's middle.
/// </summary>
public sealed class LoadingSpinner : Component
{
    public override void OnLate() => UISystemDialog.instance?.delayUI.Alpha = 0;
}
