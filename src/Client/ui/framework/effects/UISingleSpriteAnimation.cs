using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Lets the picture of its object's renderer run past, in widths a second of game time.</summary>
public sealed class UISingleSpriteAnimation : Component
{
    public float loopSpeed = 1.5f,
        direction = -1;

    public override void OnFrame() =>
        Get<Renderer>()?.Material?.SetOffset("_MainTex", new Vector2((float)(Clock.GameTime * loopSpeed * direction % 1), 0));
}
