namespace Kestrin.Client.Battle;

/// <summary>A hero who wakes up, in the film of it.</summary>
public sealed class AHeroUltimateActor : AAnimActor;

/// <summary>Something in the way of a battle.</summary>
public sealed class AObstacleActor : AAnimActor;
