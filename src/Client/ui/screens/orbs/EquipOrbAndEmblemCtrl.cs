using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Orbs;

/// <summary>What a hero wears, on its page: to be looked at, not changed.</summary>
public sealed class EquipOrbAndEmblemCtrl : UIBaseCtrl
{
    public GearRing orbRing,
        emblemRing;

    /// <summary>Behind the orbs while there are any.</summary>
    public SceneObject orbRingCircle;
    public SceneObject[] emblemLocks;

    public void SetUnitOrbAndEmblem(UNetworkUnitData hero)
    {
        orbRing.Show(hero.EquipOrb);
        orbRingCircle.SetActive(!orbRing.IsEmpty);
        emblemRing.Show(hero.EquipEmblem);
        var open = OrbRules.OpenEmblemSlots(Tables, hero.unitTableID, hero.ultimateGrade);
        foreach (var (slot, padlock) in emblemLocks.Index())
            padlock.SetActive(slot >= open);
    }
}
