using Kestrin.Engine;

namespace Kestrin.Client.Orbs;

/// <summary>What a hero wears, on its page: to be looked at, not changed.</summary>
public sealed class EquipOrbAndEmblemCtrl : UIBaseCtrl
{
    const int EmblemsPerGroup = 2;

    public GearRing orbRing,
        emblemRing;

    /// <summary>Behind the orbs while there are any.</summary>
    public SceneObject orbRingCircle;
    public SceneObject[] emblemLocks;

    /// <summary>Awakening opens the emblem slots two at a time.</summary>
    public void SetUnitOrbAndEmblem(UNetworkUnitData hero)
    {
        orbRing.Show(hero.EquipOrb);
        orbRingCircle.SetActive(!orbRing.IsEmpty);
        emblemRing.Show(hero.EquipEmblem);
        var step =
            hero.ultimateGrade > 0
                ? Tables.GetRemoteStatTable(hero.unitTableID)?.GetUnitUltimateUpTableID(hero.ultimateGrade)
                : 0;
        var open = (Tables.GetUnitUltimateUpTable(step ?? 0)?.slot_open ?? 0) * EmblemsPerGroup;
        foreach (var (slot, padlock) in emblemLocks.Index())
            padlock.SetActive(slot >= open);
    }
}
