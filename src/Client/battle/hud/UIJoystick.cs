using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public sealed class UIJoystick : Component
{
    public Vector2 position { get; private set; }
    public bool IsDragMoved { get; private set; }
}
