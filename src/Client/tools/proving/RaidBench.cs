using Kestrin.Client.RegionRaid;
using Kestrin.Client.WorldMap.Popup;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Opens what the region raid has ready and no screen shows.</summary>
public sealed class RaidBench : Component
{
    public int stage;
    public RegionRaidBossInfoCtrl bossStep;
    public UIRegionRaidSessionOpenCtrl seasonOpening;

    public void ShowBoss()
    {
        bossStep.Object.SetActive(true);
        bossStep.Show(Tables.GetStageEnterTable(stage)!);
    }

    public void OpenSeason() => seasonOpening.OpenWindow(stage);
}
