using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>Marks where somebody enters the battle.</summary>
public class ASpawnPoint : Component;

/// <summary>Where the party starts, and which way it faces.</summary>
public class ARemoteSpawnPoint : ASpawnPoint;

/// <summary>A spot that monsters may run to; their AI files name it by its id.</summary>
public class AEscapePoint : Component
{
    public int id;
}

public class AEscapePointGroup : Component
{
    public AEscapePoint[] escapePoints { get; private set; } = [];

    public override void OnCreated() => escapePoints = [.. Object.AllBelow<AEscapePoint>()];

    public List<AEscapePoint> FindEscapePoint(int index) => [.. escapePoints.Where(point => point.id == index)];
}
