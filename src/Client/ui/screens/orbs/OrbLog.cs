/*
 * Turns finished actions on orbs and emblems into log events with the item, its values and the
 * balances before and after. Callers pass in the old balances and, where needed, the old record,
 * and must call only once the player's data holds the new balances, because most events read those
 * live. Only Sold logs without a current hero. The text helpers at the end give all events the
 * same item and ability formats.
 */
using Kestrin.Data;

namespace Kestrin.Client.Orbs;

/// <summary>The game events of orbs and emblems.</summary>
public static class OrbLog
{
    /// <summary>Why an item is gone, as the event counts it.</summary>
    enum Loss
    {
        /// <summary>
        /// Sent as a number, 0 for a sale and 1 for a replacement, so reordering would change what
        /// the events say.
        /// </summary>
        Sale,
        Replaced,
    }

    static int Gold => Gear.Gold;
    static int TopClear => Player.playerSceneData.GetFarAwayWorldMapStage();

    public static void Equipped(EquipOrbRes answer, int oldGold)
    {
        if (Gear.Hero is not { } hero)
            return;
        var orb = answer.equipOrb;
        KestrinLogAPI.OrbEquip(hero.unitNo, hero.unitTableID, Slot(orb), ItemText(orb), AbilityText(orb), TopClear);
        // The number is 0 when the slot was empty. The lost item stood in the slot that the new
        // one takes, so that slot is logged for it. Here the difference is new minus old: 1000
        // falling to 900 gives -100.
        if (answer.removeOrbNo != 0)
            KestrinLogAPI.OrbDelete(
                (int)Loss.Replaced,
                $"{Slot(orb)}-{answer.removeOrbNo}",
                hero.unitNo,
                hero.unitTableID,
                Gold - oldGold,
                oldGold,
                Gold,
                TopClear
            );
    }

    /// <param name="worn">The record from before the request.</param>
    public static void TakenOff(_ORB_INFO worn, int oldGold)
    {
        // The difference is old minus new, so a cost counts as positive: 1000 falling to 900 gives
        // 100.
        if (Gear.Hero is { } hero)
            KestrinLogAPI.OrbRemove(
                hero.unitNo,
                hero.unitTableID,
                Slot(worn),
                ItemText(worn),
                oldGold - Gold,
                oldGold,
                Gold,
                TopClear
            );
    }

    public static void Sold(List<_ORB_INFO> items, int oldGold)
    {
        // Slot and item number for each item, such as "1-501,6-502".
        var numbers = string.Join(',', items.Select(orb => $"{Slot(orb)}-{orb.OrbNo}"));
        // A sale belongs to no hero, hence the two zeros.
        KestrinLogAPI.OrbDelete((int)Loss.Sale, numbers, 0, 0, Gold - oldGold, oldGold, Gold, TopClear);
    }

    public static void Enchanted(_ORB_INFO before, EnchantOrbRes answer, string chance, int oldGold)
    {
        if (Gear.Hero is not { } hero)
            return;
        // An item that nobody wears is logged with zeros for the hero, though a current hero is
        // still required above.
        var wearer = before.UnitNo != 0 ? hero : null;
        // The new balance comes from the answer here, not from Gold.
        KestrinLogAPI.OrbEnchant(
            wearer?.unitNo ?? 0,
            wearer?.unitTableID ?? 0,
            Slot(before),
            ItemText(before),
            AbilityText(before),
            chance,
            answer.isSuccess ? "S" : "F",
            oldGold - answer.balanceGold,
            oldGold,
            answer.balanceGold,
            ItemText(answer.enchantOrb),
            AbilityText(answer.enchantOrb),
            TopClear
        );
    }

    public static void OptionChanged(_ORB_INFO before, _ORB_INFO after, int oldRubies, int oldTickets)
    {
        if (Gear.Hero is not { } hero)
            return;
        var rubies = Popup.OptionChangeCtrl.Rubies;
        var tickets = Popup.OptionChangeCtrl.Tickets;
        // The changed option's slot is taken from the new record but appended to the old item's
        // text.
        KestrinLogAPI.OrbOptionChange(
            hero.unitNo,
            hero.unitTableID,
            Slot(before),
            $"{ItemText(before)}-{after.ChangedOptionSlot}",
            AbilityText(before),
            oldRubies - rubies,
            oldRubies,
            rubies,
            oldTickets - tickets,
            oldTickets,
            tickets,
            AbilityText(after),
            TopClear
        );
    }

    static string Slot(_ORB_INFO orb) => $"{Tables.GetOrbTable(orb.OrbID)?.slot}";

    static string AbilityText(_ORB_INFO orb) => AbilityText(orb, Tables.GetOrbPrefixTable(orb.PrefixID));

    /// <summary>
    /// Number 501 of OrbID 12, grade 4 and enchanted to 7 reads "501-12-4-7".
    /// </summary>
    public static string ItemText(_ORB_INFO orb) =>
        $"{orb.OrbNo}-{orb.OrbID}-{Tables.GetOrbTable(orb.OrbID)?.grade}-{orb.EnchantGrade}";

    /// <summary>Main value, options and prefix. Empty options are named only before a prefix, which must stand sixth.</summary>
    public static string AbilityText(_ORB_INFO orb, UTable_OrbPrefixTable? prefix)
    {
        // With options 7, 0, 0, 0 and a prefix, the list is the main value, option 7, three times
        // "0-0" and the prefix; without a prefix it ends after option 7. A negative option is one
        // fully enchanted: it is logged under its positive id with the upgraded value.
        var ability = Tables.GetOrbTable(orb.OrbID)?.GetAbilityTable();
        List<string> values = [$"{ability?.id}-{ability?.GetPoint(orb.EnchantGrade)}"];
        foreach (var option in orb.Option)
            if (option != 0)
                values.Add($"{Math.Abs(option)}-{Tables.GetOrbPrefixTable(Math.Abs(option))?.GetTrueValueString(option < 0)}");
            else if (prefix != null)
                values.Add("0-0");
        if (prefix != null)
            values.Add($"{prefix.id}-{prefix.GetTrueValueString(false)}");
        return string.Join(", ", values);
    }
}
