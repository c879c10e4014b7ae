using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Names clips on a template, so that they are loaded with it.</summary>
public sealed class ActorAnimationList : Component
{
    public Clip? defaultAnimClip;
    public Clip[] animClip = [];
}
