using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(stage)
public sealed class UICinematicFirstScene : Component;
