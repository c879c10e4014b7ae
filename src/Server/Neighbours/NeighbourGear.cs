using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>What the heroes of a neighbour's team wear, by how far the neighbour has come.</summary>
static class NeighbourGear
{
    const int Wearers = 4;
    const int OrbsFromStep = 11;
    const int EmblemsFromStep = 45;
    const int OrbSlots = 4;

    /// <summary>The awakening that opens the first two places for emblems.</summary>
    const byte Awakening = 2;
    const int EmblemSlots = 2;

    /// <summary>Adds what is missing; the same neighbour always makes the same choices.</summary>
    public static void Complete(Call call, int step)
    {
        if (step < OrbsFromStep)
            return;
        var chance = new Random(step);
        foreach (var hero in call.Info._listUnitInfo.Take(Wearers))
        {
            var slots = OrbSlots + (step >= EmblemsFromStep && Awaken(call, hero) ? EmblemSlots : 0);
            for (var slot = 1; slot <= slots; slot++)
                if ((Worn(call, hero, slot) ?? PutOn(call, hero, slot, step, chance)) is { } orb)
                    OrbOperations.AddOptionsOfLevel(call, orb, chance);
        }
    }

    static bool Awaken(Call call, _UNIT_INFO hero)
    {
        var id = call.Tables.GetRemoteStatTable(hero._nUnitId)?.GetUnitUltimateUpTableID(Awakening) ?? 0;
        if (call.Tables.GetUnitUltimateUpTable(id) is not { slot_open: > 0, unit_id: 0 })
            return false;
        hero._nUltimateGrade = Awakening;
        return true;
    }

    static _ORB_INFO? Worn(Call call, _UNIT_INFO hero, int slot) =>
        call.Info._listOrbInfo.Find(orb => orb.UnitNo == hero._nUnitNo && call.Tables.GetOrbTable(orb.OrbID)?.slot == slot);

    static _ORB_INFO? PutOn(Call call, _UNIT_INFO hero, int slot, int step, Random chance)
    {
        var fitting = call.Tables.GetOrbTableList().Rows.Where(orb => orb.slot == slot && orb.grade == 1 + step / 28).ToList();
        if (fitting.Count == 0)
            return null;
        // Mostly the set that suits the hero, so that the statistics show favourites.
        var choice = chance.Next(3) > 0 ? hero._nUnitId / 10 : chance.Next();
        var orb = call.Gifts.AddOrb(fitting[choice % fitting.Count].id, chance);
        orb.UnitNo = hero._nUnitNo;
        orb.EnchantGrade = (byte)Math.Min(15, step / 9);
        orb.IsNew = false;
        return orb;
    }
}
