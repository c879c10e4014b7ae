using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Stands at its parent's place in the game, wherever it stands in its scene file.</summary>
public sealed class UIAwakeZeroPositions : Component
{
    public override void OnCreated() => UGameStatices.ZeroTransform(Transform);
}
