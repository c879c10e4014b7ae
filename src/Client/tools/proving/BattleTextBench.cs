using Kestrin.Client.Battle;
using Kestrin.Engine;

namespace Kestrin.Client.Proving;

/// <summary>Lets short messages rise above a figure.</summary>
public sealed class BattleTextBench : Component
{
    public UIHUDTextFollowTarget follower;

    int said;

    public void Say() => follower.AddHUDText($"+{++said * 10}", Palette.Gain, 1);
}
