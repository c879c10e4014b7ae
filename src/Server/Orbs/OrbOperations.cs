/*
 * Handles a player's orbs: wearing them, taking them off, building them up, changing an option and
 * clearing the marks of new ones. An orb stays in the account's _listOrbInfo while worn; UnitNo
 * names its wearer and is 0 when nobody wears it. Operations with a price check the request first,
 * then pay, and change the orb last, so a Refusal on the way leaves the orb as it was. Option
 * holds ids of prefix rows: 0 is an empty place, and a negative id is an option that has grown, so
 * lookups go through Math.Abs.
 */
using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Orbs are worn in the slots 1 to 4, emblems in 5 to 8.</summary>
[Operations]
static class OrbOperations
{
    const int Options = 4;

    static EquipOrbRes Equip(Call call, EquipOrbReq request)
    {
        var hero = call.Hero(request.unitNo, ResultCode.eTITLE_NOT_FOUND_UNIT);
        var orb = call.Orb(request.orbNo, ResultCode.eITEMSELL_INVALID_ID);
        // The orb must be unworn, belong by its table row in the requested slot, and that slot
        // must be open for the hero.
        Refusal.Unless(
            orb.UnitNo == 0 && Slot(call, orb) == request.slotId && IsOpen(call, hero, request.slotId),
            ResultCode.eITEMSELL_INVALID_ID
        );
        // Equipping destroys the orb that was in the slot; to keep it, the player takes it off first.
        var old = call.Info._listOrbInfo.Find(worn => worn.UnitNo == hero._nUnitNo && Slot(call, worn) == request.slotId);
        if (old is not null)
            call.Info._listOrbInfo.Remove(old);
        // Set after the search for the old orb, which could otherwise find this one and remove it.
        orb.UnitNo = hero._nUnitNo;
        return new EquipOrbRes
        {
            equipOrb = orb,
            removeOrbNo = old?.OrbNo ?? 0,
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    static UnequipOrbRes Unequip(Call call, UnequipOrbReq request)
    {
        var orb = call.Orb(request.orbNo, ResultCode.eITEMSELL_INVALID_ID);
        Refusal.Unless(orb.UnitNo != 0, ResultCode.eITEMSELL_INVALID_ID);
        // Kept for the answer, since UnitNo is cleared before the answer is built.
        var wearer = orb.UnitNo;
        call.Purse.Pay(
            call.Boosts.Price(
                call.Tables.GetOrbTable(orb.OrbID)!.unequip_cost,
                eGuildBonus.ORB_UNEQUIP_COST_DOWN,
                eWorldEvent.REDUCE_GOLD_ORB_UNEQUIP
            ),
            ResultCode.eENCHANT_ORB_NOT_ENOUGH_GOLD
        );
        orb.UnitNo = 0;
        return new UnequipOrbRes
        {
            unequipOrb = orb,
            unitNo = wearer,
            balanceGold = call.Info.Gold,
        };
    }

    /// <summary>A build-up that fails is paid for too, and makes the next one likelier.</summary>
    static EnchantOrbRes Enchant(Call call, EnchantOrbReq request)
    {
        var orb = call.Orb(request.orbNo, ResultCode.eENCHANT_ORB_TABLE_ORB);
        Refusal.Unless(orb.EnchantGrade < UGameDefine.Const_MaxOrbUpgrade, ResultCode.eENCHANT_CANNOT_ENCHANT);
        // The row belongs to the level to be reached: an orb at grade 3 pays the cost and has the
        // chance of the row for level 4.
        var step = StepTo(call, orb, orb.EnchantGrade + 1) ?? throw new Refusal(ResultCode.eENCHANT_ORB_TABLE_ORB_ENCHANT);
        call.Purse.Pay(
            call.Boosts.Price(step.cost, eGuildBonus.ORB_REINFORCE_COST_DOWN, eWorldEvent.REDUCE_GOLD_ORB_POWERUP),
            ResultCode.eENCHANT_ORB_NOT_ENOUGH_GOLD
        );

        // Worked out before EnchantBonusRate changes below, so this attempt is drawn with what
        // earlier failures left on the orb.
        var chance =
            OrbRules.EnchantChance(step, call.Boosts.Event(eWorldEvent.INCREASE_RATE_ORB_POWERUP)) + OrbRules.BonusChance(orb);
        var isSuccess = call.Chance(chance);
        if (isSuccess)
        {
            orb.EnchantGrade++;
            orb.EnchantBonusRate = 0;
            if (step.HasAddOption())
                AddOption(call, orb, step.prefix_group_id, call.Random);
            // Runs after AddOption, so an option won by this same step can also be the one that
            // grows.
            if (orb.EnchantGrade == UGameDefine.Const_MaxOrbUpgrade)
                UpgradeOption(call, orb);
        }
        else
        {
            // Failures add up until a success sets the rate to 0: two failures at a
            // compensation_ratio of 5 leave 10.
            orb.EnchantBonusRate += step.compensation_ratio;
        }
        // Counts the attempt whether it succeeded or not, and comes before Changed() so that the
        // answer can include it.
        call.Goals.Did(Goal.OrbBuild);
        return new EnchantOrbRes
        {
            isSuccess = isSuccess,
            enchantOrb = orb,
            balanceGold = call.Info.Gold,
            listAchieveInfo = call.Goals.Changed(),
        };
    }

    /// <summary>Once an option was changed, only that one can be changed again.</summary>
    static ChangeOrbOptionRes ChangeOption(Call call, ChangeOrbOptionReq request)
    {
        var orb = call.Orb(request.OrbNo, ResultCode.eENCHANT_ORB_TABLE_ORB);
        var slot = (int)request.OptionSlot;
        // Slots count from 1 and the array from 0. An empty place can't be changed, and a
        // ChangedOptionSlot of 0 means that none has been changed yet.
        Refusal.Unless(
            slot is >= 1 and <= Options
                && orb.Option[slot - 1] != 0
                && (orb.ChangedOptionSlot == 0 || orb.ChangedOptionSlot == slot),
            ResultCode.eENCHANT_ORB_OPTION_OVERFLOW
        );
        // Any PriceItemId other than the ticket is charged in rubies.
        if (request.PriceItemId == Items.OptionTicket)
            call.Purse.Take(
                Items.OptionTicket,
                call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.ORB_OPTION_CHANGE_POINT_COST),
                ResultCode.eCOST_NOT_ENOUGH
            );
        else
            call.Purse.Pay(
                eShopPriceType.RUBY,
                call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.ORB_OPTION_CHANGE_RUBY_COST)
            );

        var old = orb.Option[slot - 1];
        // Leaves out the present option, so a draw brings a different one; a grown option is
        // stored negative and needs Abs to match its row.
        var choices = OrbRules.OptionChoices(call.Tables, orb, slot).FindAll(row => row.id != Math.Abs(old));
        // Each row weighs the same. The new option takes over the sign: when 310 is drawn for
        // -205, -310 is stored.
        if (call.Draw(choices, _ => 1) is { } option)
            orb.Option[slot - 1] = old < 0 ? -option.id : option.id;
        orb.ChangedOptionSlot = (byte)slot;
        var tickets = call.Purse.Count(Items.OptionTicket);
        return new ChangeOrbOptionRes
        {
            UserWealth = call.Info.GetWealth(),
            Orb = orb,
            Achieve = call.Goals.Changed(),
            OrbOptionTicket = new _COLLECT_ITEM_INFO
            {
                Id = Items.OptionTicket,
                Qty = tickets,
                CateId = eItemType.ORB_OPTION_CHANGE_TICKET,
            },
        };
    }

    static CheckNewOrbRes ClearNewMarks(Call call, CheckNewOrbReq request)
    {
        var orbs = call.Info._listOrbInfo.FindAll(orb => orb.OrbType == request.OrbType);
        foreach (var orb in orbs)
            orb.IsNew = false;
        return new CheckNewOrbRes { CheckOrb = orbs };
    }

    /// <summary>
    /// Reads the account named in the request, not the caller's. An unknown account gives an empty
    /// list, and the test for 0 keeps a request for hero 0 from listing unworn orbs.
    /// </summary>
    static LoadUnitOrbInfoRes OfHero(Call call, LoadUnitOrbInfoReq request) =>
        new()
        {
            listOrbInfo =
                call.Store.FindAccount(request.nUserNo)
                    ?.Info._listOrbInfo.FindAll(orb => orb.UnitNo != 0 && orb.UnitNo == request.nUnitNo)
                ?? [],
        };

    static int Slot(Call call, _ORB_INFO orb) => call.Tables.GetOrbTable(orb.OrbID)!.slot;

    /// <summary>
    /// With two emblem slots open the bound is 6: slots 5 and 6 pass, 7 does not.
    /// </summary>
    static bool IsOpen(Call call, _UNIT_INFO hero, int slot) =>
        slot <= 4 + OrbRules.OpenEmblemSlots(call.Tables, hero._nUnitId, hero._nUltimateGrade);

    /// <summary>The build-up that brings an orb to a level.</summary>
    public static UTable_OrbLevelProbabilityTable? StepTo(Call call, _ORB_INFO orb, int level)
    {
        var grade = call.Tables.GetOrbTable(orb.OrbID)!.grade;
        return OrbRules.EnchantSteps(call.Tables, orb.OrbType, grade).Find(row => row.enchant_level == level);
    }

    /// <summary>The options that building the orb up to its level has brought.</summary>
    public static void AddOptionsOfLevel(Call call, _ORB_INFO orb, Random chance)
    {
        // EnchantGrade has to be set beforehand. Levels without a row or without an option are
        // passed over, and a chance with the same seed repeats the same draws.
        for (var level = 1; level <= orb.EnchantGrade; level++)
            if (StepTo(call, orb, level) is { } step && step.HasAddOption())
                AddOption(call, orb, step.prefix_group_id, chance);
    }

    static void AddOption(Call call, _ORB_INFO orb, int group, Random chance)
    {
        // Fills the first empty place. When the places are full or the group has no new kind left,
        // the orb stays as it is.
        var place = Array.IndexOf(orb.Option, 0);
        if (place >= 0 && FreeOptions(call, orb, group) is { Count: > 0 } free)
            orb.Option[place] = free[chance.Next(free.Count)].id;
    }

    /// <summary>A negative number marks the option that grew with the last build-up.</summary>
    static void UpgradeOption(Call call, _ORB_INFO orb)
    {
        // Only positive ids qualify: 0 is empty, and negating a grown option would turn it back.
        var places = Enumerable.Range(0, Options).Where(place => orb.Option[place] > 0).ToList();
        if (places.Count > 0)
            orb.Option[call.Draw(places, _ => 1)] *= -1;
    }

    /// <summary>Options of a group whose kind the orb doesn't have yet.</summary>
    static List<UTable_OrbPrefixTable> FreeOptions(Call call, _ORB_INFO orb, int group)
    {
        // Compares by ability, not by id, so two rows of the same ability can't both be added.
        var taken = orb.Option.Where(id => id != 0).Select(id => call.Tables.GetOrbPrefixTable(Math.Abs(id))?.ability).ToList();
        return [.. call.Tables.GetOrbPrefixTableList().Rows.Where(row => row.group_id == group && !taken.Contains(row.ability))];
    }
}
