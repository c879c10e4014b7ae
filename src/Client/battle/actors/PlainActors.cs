namespace Kestrin.Client.Battle;

/// <summary>A hero in the awakening cinematic.</summary>
public sealed class AHeroUltimateActor : AAnimActor;

/// <summary>Something in the way of a battle.</summary>
public sealed class AObstacleActor : AAnimActor;
