using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>
/// The bonus monsters that a wave can bring, by the row of their loot. The client draws each wave's scene, so the server knows
/// the most that can have come.
/// </summary>
public static class WaveLoot
{
    const int Gold = 5;
    const int Ruby = 6;

    /// <summary>By scene, as the spawn groups have them.</summary>
    public static readonly IReadOnlyDictionary<int, int[]> InScene = new Dictionary<int, int[]>
    {
        [600001] = [Gold],
        [600002] = [Gold],
        [600003] = [Gold],
        [600004] = [Gold],
        [600005] = [Gold],
        [600006] = [],
        [600007] = [Gold, Gold, Gold, Gold, Gold, Ruby],
    };

    public static int MostIn(UGameTableManager tables, int wave, int loot) =>
        (tables.GetGoAndStopMapTableList().Find(row => row.wave == wave)?.Slots ?? [])
            .Select(slot => InScene.GetValueOrDefault(slot.Scene, []).Count(dropped => dropped == loot))
            .DefaultIfEmpty()
            .Max();
}
